/*
 * Casts rays at colliders of different shapes and watches a touch volume report its neighbours.
 * The fixture builds one node per collider and clears the frame loop afterwards, so no shape stays
 * for the next test. Casts see a moved collider at once, while touches are worked out in
 * World::Step and arrive through the entered and left signals.
 */
#include <gtest/gtest.h>

#include "engine/scene/Scene.h"
#include "engine/world/Collider.h"
#include "engine/world/TouchVolume.h"
#include "engine/world/World.h"

class RaysTest : public testing::Test {
protected:
    void TearDown() override { FrameLoop::Clear(); }
    template <class T>
    T* Make(std::string name, Vec3 position, int layer = 0) {
        Node* node = Node::Create(std::move(name));
        node->SetPosition(position);
        node->SetLayer(layer);
        return node->Add<T>();
    }
    RayHit hit;
};

TEST_F(RaysTest, NearestOfTheMaskedLayers) {
    BoxCollider* wall = Make<BoxCollider>("wall", {0, 0, 5}, 1);
    wall->GetNode().SetLocalScale({4, 2, 1});
    Make<RoundCollider>("ball", {0, 0, 9}, 2);

    // The direction has length 2, yet the distance is in world units: the wall's front face is at
    // 5 - 0.5 = 4.5.
    ASSERT_TRUE(Rays::Cast({0, 0, 0}, {0, 0, 2}, 20, ~0u, &hit));
    EXPECT_EQ(hit.node->GetName(), "wall");
    EXPECT_NEAR(hit.distance, 4.5f, 1e-4f);
    EXPECT_NEAR(hit.normal.z, -1, 1e-4f);
    ASSERT_TRUE(Rays::Cast({0, 0, 0}, {0, 0, 1}, 20, 1u << 2, &hit));
    EXPECT_EQ(hit.node->GetName(), "ball");
    EXPECT_NEAR(hit.point.z, 8.5f, 1e-4f);
    EXPECT_FALSE(Rays::Cast({0, 0, 0}, {0, 0, 1}, 4, ~0u));
    // Scaled to 4 wide, the wall ends at x 2, so a ray at x 3 passes it.
    EXPECT_FALSE(Rays::Cast({3, 0, 0}, {0, 0, 1}, 20, ~0u));
    wall->GetNode().SetPosition({3, 0, 5});
    EXPECT_TRUE(Rays::Cast({3, 0, 0}, {0, 0, 1}, 20, 1u << 1));
}

TEST_F(RaysTest, UprightPost) {
    Make<RoundCollider>("post", {0, 2, 0})->SetShape({0, 0, 0}, 0.5f, 4);
    ASSERT_TRUE(Rays::Cast({0, 9, 0}, {0, -1, 0}, 20, ~0u, &hit));
    EXPECT_NEAR(hit.point.y, 4, 1e-4f);
    ASSERT_TRUE(Rays::Cast({-5, 3, 0}, {1, 0, 0}, 20, ~0u, &hit));
    EXPECT_NEAR(hit.point.x, -0.5f, 1e-4f);
    // The post has a round top: its upper centre is at 3.5, so at height 3.9 the half width is
    // sqrt(0.25 - 0.16) = 0.3, and 0.45 misses.
    EXPECT_FALSE(Rays::Cast({-5, 3.9f, 0.45f}, {1, 0, 0}, 20, ~0u));
    EXPECT_FALSE(Rays::Cast({2, 9, 0}, {0, -1, 0}, 20, ~0u));
}

TEST_F(RaysTest, GroundMadeOfTriangles) {
    std::vector<Vec3> points;
    std::vector<std::uint32_t> triangles;
    const auto height = [](int x, int z) { return float(x % 3) + 0.5f * float(z % 2); };
    for (int z = 0; z < 20; ++z)
        for (int x = 0; x < 20; ++x) points.emplace_back(x, height(x, z), z);
    for (std::uint32_t z = 0; z < 19; ++z)
        for (std::uint32_t x = 0; x < 19; ++x)
            for (std::uint32_t at : {0u, 20u, 1u, 1u, 20u, 21u}) triangles.push_back(z * 20 + x + at);
    auto hull = Hull::Make(points, triangles);
    HullCollider* ground = Make<HullCollider>("ground", {100, 0, 0});
    ground->SetHull(hull);
    for (int x = 1; x < 19; ++x) {
        // The small offset keeps the ray off the shared corners and edges of the triangles.
        ASSERT_TRUE(Rays::Cast({100 + float(x) + 0.001f, 50, 7.001f}, {0, -1, 0}, 100, ~0u, &hit));
        EXPECT_NEAR(hit.point.y, height(x, 7), 0.01f);
    }
    // The nearest point need not lie straight below: the corner there is 2 high, but its neighbour
    // a row away is 2.5 high and closer.
    EXPECT_NEAR(ground->GetNearest({105, 90, 4}).y, height(5, 4), 1.01f);
}

TEST_F(RaysTest, AHullOfNothingIsNowhere) {
    Make<HullCollider>("walls", {0, 0, 0})->SetHull(Hull::Make({}, {}));
    EXPECT_FALSE(Rays::Cast({0, 9, 0}, {0, -1, 0}, 20, ~0u));
    TouchVolume* hero = Make<TouchVolume>("hero", {0, 0, 0});
    World::Step(0.1f);
    EXPECT_TRUE(hero->GetTouched().empty());
}

TEST_F(RaysTest, TouchVolumeReportsComingAndGoing) {
    TouchVolume* hero = Make<TouchVolume>("hero", {0, 0, 0});
    RoundCollider* box = Make<RoundCollider>("box", {3, 0, 0});
    std::vector<std::string> events;
    hero->entered.Add([&](Node* node) { events.push_back("+" + node->GetName()); });
    hero->left.Add([&](Node* node) { events.push_back("-" + node->GetName()); });
    World::Step(0.1f);
    EXPECT_TRUE(events.empty());
    hero->GetNode().SetPosition({2.2f, 0, 0});
    World::Step(0.1f);
    // A second step without a change must not report the box again.
    World::Step(0.1f);
    EXPECT_EQ(events, std::vector<std::string>({"+box"}));
    box->GetNode().Show(false);
    World::Step(0.1f);
    EXPECT_EQ(events, std::vector<std::string>({"+box", "-box"}));
    box->GetNode().Show(true);
    World::Step(0.1f);
    box->GetNode().Destroy();
    World::Step(0.1f);
    // Showing the box again added the third event; destroying it adds no fourth.
    EXPECT_EQ(events.size(), 3u);
}
