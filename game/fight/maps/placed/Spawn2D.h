#pragma once
// Where the hero starts. On a map with fog, the clear circle grows from here.
#include "engine/scene/Scene.h"
#include "game/fight/maps/placed/Plant2D.h"

class Spawn2D : public Plant2D {
public:
    static void Describe(Class<Spawn2D>& c);
    inline static float fogDist = 0;  // radius of the clear circle: fog-born monsters rise inside it

    void JoinMap() override;
    void Frame() override;

protected:
    void OnClear2D() override;

private:
    Ref<GopoolRes> fog;
    Ref<Node> splat;
    Surroundings clearAir;  // the scene's own, which comes back as the circle grows
};
