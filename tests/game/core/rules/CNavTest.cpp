/*
 * Checks the walking and line queries of CNav on a small mesh that SetUp builds anew for each
 * test. Most cases ask the mesh, which ends about half a unit before the ground does, so an edge
 * at 20 is expected at 19.5. StopsInFrontOfAWall asks the colliders instead and brings its own
 * wall.
 */
#include "game/core/rules/CNav.h"

#include <gtest/gtest.h>

#include "engine/scene/Scene.h"
#include "engine/world/Collider.h"
#include "tests/engine/world/TestGround.h"

// An open field with a wall from (-20, 0) to (5, 0), and an island to the right.
class CNavTest : public testing::Test {
protected:
    void SetUp() override {
        TestGround ground;
        ground.Add({-20, -20}, {20, 20}).Add({26, -20}, {36, 20});
        ground.obstacles.push_back({.foot = {-7.5f, 0, 0}, .height = 3, .half = {12.5f, 0.3f}});
        ground.Install();
    }
    // Mesh and frame loop belong to the whole process, not to the fixture, so they would reach
    // into the next test.
    void TearDown() override {
        Nav::RemoveAll();
        FrameLoop::Clear();
    }
    // The wide tolerance allows for where the mesh builder puts its edges.
    static void Expect(Vec3 value, Vec3 wanted) {
        EXPECT_NEAR(value.x, wanted.x, 0.6f);
        EXPECT_NEAR(value.y, wanted.y, 0.25f);
        EXPECT_NEAR(value.z, wanted.z, 0.6f);
    }
};

// The way is 10 long. GetReachPosition keeps the distance from the end, 10 - 3 = 7, and stays at
// the start if the way is shorter than that. GetReachPosition_FromBegin walks the distance from
// the start and stops at the end.
TEST_F(CNavTest, StopsShortOfOrAlongTheWay) {
    const Vec3 begin{10, 0, 0}, end{10, 0, 10};
    EXPECT_NEAR(CNav::GetReachPosition(begin, end, 3).z, 7, 0.01f);
    EXPECT_EQ(CNav::GetReachPosition(begin, end, 12), begin);
    EXPECT_NEAR(CNav::GetReachPosition_FromBegin(begin, end, 3).z, 3, 0.01f);
    EXPECT_EQ(CNav::GetReachPosition_FromBegin(begin, end, 12), end);
    EXPECT_EQ(CNav::GetReachPosition_FromBegin(begin, end, 0), begin);
    Expect(CNav::GetReachPosition(begin, {23, 0, 0}, 1), {19.5f, 0, 0});  // off the mesh by more than the distance
    EXPECT_NEAR(CNav::GetPathDistance(begin, end), 10, 0.1f);
}

// The wall lies between the two points of the second charge, and a way around it would need a
// turn, so the charge does not leave its start. The third goal lies in the gap before the island
// and is cut off at the edge.
TEST_F(CNavTest, ChargeEndsWhereItWouldHaveToTurn) {
    Expect(CNav::GetLineDestination({10, 0, -5}, {10, 0, 8}), {10, 0, 8});
    Expect(CNav::GetLineDestination({-10, 0, -5}, {-10, 0, 5}), {-10, 0, -5});
    Expect(CNav::GetLineDestination({10, 0, 5}, {24, 0, 5}), {19.5f, 0, 5});
}

// A line to the island stops at the near edge, although its goal is on the mesh. Sampling from x =
// 500 still finds the island's outer edge, far beyond the 20 passed with it.
TEST_F(CNavTest, LineEndsWhereTheMeshEnds) {
    Expect(CNav::GetlineHitPos({10, 0, 5}, {23, 0, 5}), {19.5f, 0, 5});
    Expect(CNav::GetlineHitPos({10, 0, 5}, {30, 0, 5}), {19.5f, 0, 5});
    Expect(CNav::SampleNavPosition({500, 0, 5}, 20), {35.5f, 0, 5});
    EXPECT_TRUE(CNav::CheckOnNav({0, 0.2f, 5}));
    EXPECT_FALSE(CNav::CheckOnNav({0, 0, 0}));
}

TEST_F(CNavTest, StopsInFrontOfAWall) {
    // The mask has one bit for each layer, so bit 3 must match the layer given to the wall below.
    CNav::collisionLayer = 1u << 3;
    Node* wall = Node::Create("wall");
    wall->SetLayer(3);
    wall->SetPosition({0, 0, 5});
    wall->Add<BoxCollider>();
    // The box is 1 wide, so its front is at 4.5, and the radius of 0.5 stops the walker at 4.
    EXPECT_NEAR(CNav::GetReachablePoint({0, 0, 0}, {0, 0, 9}, 0.5f).z, 4, 0.01f);
    EXPECT_EQ(CNav::GetReachablePoint({0, 0, 0}, {9, 0, 0}, 0.5f), Vec3(9, 0, 0));
    EXPECT_TRUE(CNav::CheckCollider({0, 0, 0}, {0, 0, 9}, CNav::collisionLayer));
    EXPECT_FALSE(CNav::CheckCollider({0, 0, 0}, {0, 0, 4}, CNav::collisionLayer));
    // Above the box the height is its top plus the offset, 0.5 + 0.2. Beside it the point's own
    // height of 1 is kept.
    EXPECT_NEAR(CNav::GetHeight({0, 0, 5}, 0.2f).y, 0.7f, 0.01f);
    EXPECT_NEAR(CNav::GetHeight({4, 1, 5}, 0.2f).y, 1.2f, 0.01f);
}
