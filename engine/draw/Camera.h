#pragma once
// Looks at the world from its node along z. Cameras draw to the screen, below the pages, or into a texture.
#include <memory>

#include "engine/draw/DrawList.h"
#include "engine/scene/Component.h"
#include "engine/scene/Describe.h"

struct Ray {
    Vec3 from{0}, direction{0, 0, 1};
};

class Camera : public Component {
public:
    static void Describe(Class<Camera>& c);
    // The first active one that draws to the screen; null when there is none.
    static Camera* GetMain();

    bool orthographic = false;
    float fieldOfView = 40;  // degrees from the lower to the upper edge
    float size = 5;          // orthographic: half the height of what is seen
    float nearest = 0.2f, farthest = 200;
    std::uint32_t layers = ~0u;
    int order = 0;       // smaller ones draw first
    bool clears = true;  // with the sky, or with `background` when it has none
    Color background{0, 0, 0, 0};
    bool showsShadows = true;
    Ref<Node> watched;  // stays in sight: scenery before it is drawn in dots

    void SetTarget(std::shared_ptr<RenderTarget> value) { target = std::move(value); }  // null: the screen
    const std::shared_ptr<RenderTarget>& GetTarget() const { return target; }
    void SetSky(std::shared_ptr<Material> value) { sky = std::move(value); }  // null: the scene's own
    const std::shared_ptr<Material>& GetSky() const { return sky; }

    // Pixels from the lower left corner of its target; z is the distance ahead, negative behind the camera.
    Vec3 WorldToScreen(Vec3 place) const;
    Vec3 ScreenToWorld(Vec3 point) const;
    Ray GetRay(Vec2 point) const;
    bool IsInView(Vec3 place, float radius = 0) const;
    CameraView GetView() const;
    Vec2 GetTargetSize() const;

    void Enabled() override;
    void Disabled() override;
    static void DrawAll();  // part of each drawn frame
    // All that it sees, and what casts shadows there: the processor's part of drawing.
    void Fill(DrawList& list) const;

private:
    std::shared_ptr<RenderTarget> target;
    std::shared_ptr<Material> sky;
    std::string skyAsset;
};

// The one light that casts shadows. It shines along its node's z; without one, the sun stands high on the left.
class Sun : public Component {
public:
    static void Describe(Class<Sun>& c);
    static const Sun* GetCurrent();

    Color color{1, 0.93f, 0.8f, 1};
    float strength = 1;
    float shadow = 1;        // 0 leaves shadows out
    float shadowReach = 22;  // units around what the camera looks at

    void Enabled() override;
    void Disabled() override;
};
