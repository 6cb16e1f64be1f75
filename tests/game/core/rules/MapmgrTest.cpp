/*
 * Packs a one-scene folder into a real bundle, points the asset locator at it, and checks when a
 * map manager installs a navigation mesh and when that mesh is gone again. The first half uses a
 * bare node, the second the loaded scene, whose ground already brings a mesh. Locator and folder
 * outlive the test body, so its last lines put them back.
 */
#include "game/core/rules/spare/Mapmgr.h"

#include <fstream>

#include "engine/assets/Assets.h"
#include "engine/world/Nav.h"
#include "game/core/resources/AssetPath.h"
#include "tests/engine/Harness.h"
#include "tools/packer/Packer.h"

// A scene of the packer's brings its own surface; one without it relies on the mesh that the map's manager names.
TEST_F(EngineTest, AMapKeepsItsMeshInstalledWhileItStands) {
    // The process id keeps test processes that run side by side out of each other's folder.
    const auto folder = std::filesystem::temp_directory_path() / ("mapmgr" + std::to_string(getpid()));
    std::filesystem::create_directories(folder / "in/scenes");
    std::ofstream(folder / "in/scenes/field.xml")
        << R"(<Scene><Ground size="30" walk="10"/><Node name="map"><Node name="root"><Land/></Node></Node></Scene>)";
    EXPECT_TRUE(Packer::Pack({folder / "in"}, folder / "out").good);
    Assets::SetLocator([&](std::string_view bundle) { return folder / "out" / bundle; });

    Node* plain = Node::Create("map");
    Mapmgr* manager = plain->Add<Mapmgr>();
    manager->navmeshData = "scenes/field/field";
    RunFrame();
    EXPECT_TRUE(manager->needResetNav);
    EXPECT_TRUE(Nav::FindNearest({0, 0, 0}, 1));
    plain->Destroy();
    RunFrame();
    EXPECT_FALSE(Nav::HasMesh());

    Scenes::Load("field");
    RunFrame();
    manager = Scenes::Find("map")->Add<Mapmgr>();
    manager->root = Scenes::Find("map/root");
    // The folder holds no scene of this name, so the mesh found below is the one the scene
    // brought.
    manager->navmeshData = "scenes/field/other";
    RunFrame();
    EXPECT_FALSE(manager->needResetNav);
    EXPECT_TRUE(Nav::FindNearest({0, 0, 0}, 1));
    Scenes::Find("map")->Destroy();
    EXPECT_FALSE(Nav::HasMesh());

    Assets::SetLocator([](std::string_view bundle) { return AssetPath::GetBundlePath(bundle); });
    std::filesystem::remove_all(folder);
}
