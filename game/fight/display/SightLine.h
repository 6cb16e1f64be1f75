#pragma once
// Keeps the hero in sight: a monster or pet that stands between him and the camera is drawn in dots for as long as it
// does. Scenery opens by itself (Camera::watched).
#include <vector>

#include "engine/scene/Node.h"

class ModelView;
class RoleBase;

class SightLine {
public:
    void Update(const RoleBase& hero, Vec3 eye);  // each frame

private:
    struct Thinned {
        Ref<ModelView> model;
        bool hides = false;  // in this frame
    };
    void Thin(const RoleBase& monster);

    std::vector<Thinned> thinned;  // until they are solid again, also after they went back to their pool
};
