#pragma once
// Sits on the top node of a map scene and keeps the map's navigation mesh installed while the map stands, unless a
// surface below `root` brings its own.
#include <memory>
#include <string>

#include "engine/scene/Component.h"
#include "engine/scene/Describe.h"

class Mapmgr : public Component {
public:
    static void Describe(Class<Mapmgr>& c);
    void Started() override;
    void Destroyed() override;

    Ref<Node> root;
    bool needResetNav = false;  // this map installed a mesh of its own
    std::string navmeshData;    // path of the mesh data
};
