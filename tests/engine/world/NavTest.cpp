/*
 * Checks path queries against small maps that TestGround bakes and installs as the process-wide
 * mesh behind the static Nav calls. Since that mesh outlives a test, each test removes what it
 * installed. Baked ground stops a little short of real edges, so the expected borders lie about
 * half a unit inside: 19.5 for ground that ends at 20.
 */
#include "engine/world/Nav.h"

#include <gtest/gtest.h>

#include "tests/engine/world/TestGround.h"

// A field of 40 units with a wall across its middle that leaves a gap at the right, and an island beyond a trench.
class NavTest : public testing::Test {
protected:
    void SetUp() override {
        TestGround ground;
        ground.Add({-20, -20}, {20, 20}).Add({26, -20}, {36, 20});
        // The wall spans x from -20 to 10 and z from -0.5 to 0.5, so the gap runs from 10 to 20.
        ground.obstacles.push_back({.foot = {-5, 0, 0}, .height = 3, .half = {15, 0.5f}});
        handle = ground.Install();
    }
    void TearDown() override { Nav::RemoveAll(); }
    int handle = 0;
    NavPath path;
};

TEST_F(NavTest, NearestPointWithinDistance) {
    EXPECT_NEAR(Nav::FindNearest({3, 0.3f, 8}, 0.5f).value().y, 0, 0.2f);
    EXPECT_FALSE(Nav::FindNearest({23, 0, 8}, 1));
    // The main field is 2.5 units away and the island 3.5, so the nearer shore wins.
    const Vec3 shore = Nav::FindNearest({22.5f, 0, 8}, 20).value();
    EXPECT_NEAR(shore.x, 19.5f, 0.5f);
    EXPECT_NEAR(shore.z, 8, 0.1f);
}

TEST_F(NavTest, NearestEdgeFromInsideAndOutside) {
    EXPECT_NEAR(Nav::FindEdge({17, 0, 10})->x, 19.5f, 0.4f);
    EXPECT_NEAR(Nav::FindEdge({100, 0, 10})->x, 35.5f, 0.4f);
}

TEST_F(NavTest, PathGoesRoundTheWall) {
    ASSERT_EQ(Nav::FindPath({-10, 0, -5}, {-10, 0, 5}, path), NavPath::Result::Full);
    EXPECT_EQ(path.corners.front(), Vec3(-10, path.corners.front().y, -5));
    EXPECT_EQ(path.corners.back(), Vec3(-10, path.corners.back().y, 5));
    float right = -100;
    for (Vec3 corner : path.corners) right = std::max(right, corner.x);
    EXPECT_NEAR(right, 10.5f, 0.5f);
    // Each way to the gap at x 10.5 covers 20.5 units across, so the whole path exceeds 40.
    EXPECT_GT(path.GetLength(), 40);
    EXPECT_NEAR(path.GetPoint(1000).z, 5, 0.01f);
    EXPECT_NEAR(glm::distance(path.GetPoint(3), path.corners[0]), 3, 0.01f);
}

TEST_F(NavTest, PathToAnIslandEndsAtTheShore) {
    ASSERT_EQ(Nav::FindPath({0, 0, 8}, {30, 0, 8}, path), NavPath::Result::Partial);
    EXPECT_NEAR(path.corners.back().x, 19.5f, 0.5f);
    // The goal lies in the trench, 3 units from either shore, so there is no path, not even a
    // partial one.
    EXPECT_EQ(Nav::FindPath({0, 0, 8}, {23, 0, 8}, path), NavPath::Result::None);
}

TEST_F(NavTest, LineStopsAtTheWall) {
    EXPECT_NEAR(Nav::FindLineEnd({-10, 0, -5}, {-10, 0, 5}).z, -0.9f, 0.3f);
    EXPECT_EQ(Nav::FindLineEnd({-10, 0, -5}, {-10, 0, -15}).z, -15);
}

TEST_F(NavTest, TheLastInstalledMeshAnswers) {
    const int other = TestGround().Add({100, 0}, {110, 10}).Install();
    EXPECT_TRUE(Nav::FindNearest({105, 0, 5}, 1));
    EXPECT_FALSE(Nav::FindNearest({0, 0, 8}, 1));
    Nav::Remove(other);
    EXPECT_TRUE(Nav::FindNearest({0, 0, 8}, 1));
    Nav::Remove(handle);
    EXPECT_FALSE(Nav::HasMesh());
    EXPECT_EQ(Nav::Install(NavData::Make("no mesh")), 0);
}

TEST(NavGroundTest, CornersFollowTheHills) {
    const auto height = [](float x, float) { return 1.5f * std::sin(x * 0.4f); };
    TestGround().Add({0, 0}, {40, 10}, height).Install();
    NavPath path;
    ASSERT_EQ(Nav::FindPath({1, height(1, 0), 5}, {39, height(39, 0), 5}, path), NavPath::Result::Full);
    // A path's corners need not touch the ground between them; this step fits the path to the
    // hills before heights are compared.
    Nav::FollowGround(path);
    for (float along = 0; along < 38; along += 0.5f) {
        const Vec3 point = path.GetPoint(along);
        EXPECT_NEAR(point.y, height(point.x, 0), 0.12f) << "at x " << point.x;
    }
    EXPECT_LT(path.corners.size(), 40u);
    Nav::RemoveAll();
}
