/*
 * Packs a small island scene from XML written on the spot, then loads its layout from the packed
 * folder and looks at the nodes and rays in the world. Pack() wraps the layout text of a test in
 * the same ground, with a pond of radius 5 around the origin, against which reachable places are
 * judged. Assets::SetFolder has to point at the out folder after packing and before the prefab is
 * loaded.
 */
#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include <fstream>

#include "engine/assets/Assets.h"
#include "engine/draw/ModelView.h"
#include "engine/world/Collider.h"
#include "engine/world/Nav.h"
#include "tests/OwnFolder.h"
#include "tests/engine/Harness.h"
#include "tools/packer/Packer.h"

using testing::ElementsAre;
using testing::HasSubstr;

class SceneStepTest : public EngineTest {
protected:
    // The member folder is declared further down, but it is still initialized before this body
    // uses it.
    SceneStepTest() { std::filesystem::create_directories(folder / "content/scenes"); }
    ~SceneStepTest() override { std::filesystem::remove_all(folder); }
    PackResult Pack(const std::string& layout) {
        std::ofstream(folder / "content/scenes/isle.xml") << R"(<Scene>
            <Ground size="50" walk="20" cell="1"><Pond at="0 0" radius="5" depth="1"/></Ground>
            <Node name="map"><Land/></Node>
            <Layout name="isle_layout">)" + layout + "</Layout></Scene>";
        return Packer::Pack({folder / "content"}, folder / "out");
    }
    const std::filesystem::path folder = OwnFolder("scene-step");
};

TEST_F(SceneStepTest, ScattersWhatCanBeReached) {
    const PackResult result = Pack(R"(<Node name="start" at="0 -12" above="0.5"/>
        <Scatter name="roamer" count="20" to="19" apart="2"><Node name="inner"/></Scatter>)");
    ASSERT_THAT(result.messages, ElementsAre());
    Assets::SetFolder((folder / "out").string());
    Node* layout = Assets::Load<Prefab>("scenes/isle/isle_layout")->Make();
    // One start node and 20 scattered ones make 21 children.
    ASSERT_EQ(layout->GetChildCount(), 21);
    for (Node* one : layout->GetChildren()) {
        EXPECT_GT(glm::length(one->GetPosition()), 5) << "in the water";
        for (Node* other : layout->GetChildren())
            if (one != other) EXPECT_GE(glm::distance(one->GetPosition(), other->GetPosition()), 2);
    }
}

TEST_F(SceneStepTest, APlaceThatNobodyReachesFailsTheBuild) {
    // The start lies 12 from the middle, outside the pond; the boss stands in the middle of the
    // water.
    const PackResult result = Pack(R"(<Node name="start" at="0 -12"/><Node name="boss" at="0 0"/>)");
    EXPECT_FALSE(result.good);
    EXPECT_THAT(result.messages, ElementsAre(HasSubstr("nobody can walk to boss")));
}

TEST_F(SceneStepTest, ALandWithItsPropsCanStandAnywhere) {
    std::filesystem::create_directories(folder / "content/models/props");
    std::ofstream(folder / "content/models/props/post.xml") << R"(<Model solid="0.5"><Box size="1 4 1"/></Model>)";
    const PackResult result = Pack(R"(<Land walked="0"/><Node name="smith" at="0 9" model="props/post"/>)");
    ASSERT_THAT(result.messages, ElementsAre());
    Assets::SetFolder((folder / "out").string());
    Node* layout = Assets::Load<Prefab>("scenes/isle/isle_layout")->Make();
    layout->SetPosition({500, 0, 0});
    EXPECT_TRUE(layout->FindDeep("smith")->GetBelow<ModelView>()->GetModel());
    EXPECT_FALSE(Nav::HasMesh());
    RayHit hit;
    // The layout was moved by 500 along x, so its ground must be hit there and no longer at x = 0.
    // With z = -9 the ray passes outside the pond.
    ASSERT_TRUE(Rays::Cast({500, 20, -9}, {0, -1, 0}, 50, ~0u, &hit));
    EXPECT_EQ(hit.node->GetName(), "ground");
    EXPECT_FALSE(Rays::Cast({0, 20, -9}, {0, -1, 0}, 50, ~0u));
}
