#pragma once
// Turns a filled DrawList into draw calls: shadows, ground, marks on it, figures, sky, and what is see-through.
#include "engine/draw/DrawList.h"

struct WorldLight {                                         // light and air as shaders take them
    Vec3 toSun{0, 1, 0}, sun{1}, above{0.5f}, below{0.3f};  // colours are amounts of light, not as on the screen
    float shadow = 0, shadowReach = 0;
    Color fogColor;
    float fogStart = 0, fogEnd = 0;  // none when equal
    Vec4 watched{0};                 // a place that scenery must not hide, when its last number is 1

    static WorldLight OfScene();
    static const WorldLight& OfPages();
};

class WorldPainter {
public:
    // Into the current target.
    static void Draw(DrawList& list, const WorldLight& light, float alpha = 1, const Material* sky = nullptr);
    // The sun's view of what lies around a point, and the drawing of it. Draw uses the last one drawn.
    static CameraView PlaceShadows(const WorldLight& light, Vec3 focus);
    static void DrawShadows(DrawList& list);

private:
    class Pass;
};
