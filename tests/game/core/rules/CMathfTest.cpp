/*
 * Checks the hit shapes of CMathf and the small helpers of CUtils. The shapes lie flat on the
 * ground: heights are passed in but do not count. Most pairs of checks sit just inside and just
 * outside a border, so a changed comparison or a halved size shows up at once.
 */
#include "game/core/rules/CMathf.h"

#include <gtest/gtest.h>

#include "game/core/rules/CUtils.h"

TEST(CMathfTest, Circles) {
    // The centres are 2 apart, exactly the sum of the radii, and touching counts as inside. The
    // height of 9 is ignored.
    EXPECT_TRUE(CMathf::IsCircleInsideCircle({0, 0, 0}, 1, {2, 9, 0}, 1));
    EXPECT_FALSE(CMathf::IsCircleInsideCircle({0, 0, 0}, 1, {2.01f, 0, 0}, 1));
}

TEST(CMathfTest, Sector) {
    // The radius of the circle lengthens the reach, 5.5 - 1 < 5, but does not widen the angle. The
    // centre at (3, 3) stands 45 degrees off and is refused, although its circle of 3 cuts into
    // the sector.
    const auto inside = [](Vec3 center, float radius) {
        return CMathf::IsCircleInsideSector(center, radius, {0, 0, 0}, 5, {0, 0, 1}, 30);
    };
    EXPECT_TRUE(inside({0, 0, 5.5f}, 1));
    EXPECT_FALSE(inside({0, 0, 6.1f}, 1));
    EXPECT_FALSE(inside({3, 0, 3}, 3));
    EXPECT_TRUE(inside({0, 2, 0}, 0));
}

TEST(CMathfTest, Rectangle) {
    // The rectangle starts at the origin and runs 10 forward with 1 to either side. A circle of
    // 0.5 at x = 1.4 reaches in to 0.9, one at 1.6 only to 1.1.
    const auto inside = [](Vec3 center) {
        return CMathf::IsCircleInsideRectangle(center, 0.5f, {0, 0, 0}, {0, 0, 1}, 10, 2);
    };
    EXPECT_TRUE(inside({1.4f, 0, 5}));
    EXPECT_FALSE(inside({1.6f, 0, 5}));
    EXPECT_TRUE(inside({0, 0, 10.4f}));
    EXPECT_FALSE(inside({0, 0, -0.6f}));
    EXPECT_TRUE(CMathf::IsPointInsideRectangle({0, 0, 0}, {-1, 0, 0}, 10, 2, {-5, 0, 0.9f}));
    EXPECT_FALSE(CMathf::IsPointInsideRectangle({0, 0, 0}, {-1, 0, 0}, 10, 2, {-5, 0, 1.2f}));
    // Four wide and one high, turned clockwise by 45 degrees: it reaches to the lower right, not to the upper right.
    EXPECT_TRUE(CMathf::CircleRectangleOverlap({1.3f, -1.3f}, 0.1f, {0, 0}, 4, 1, 45));
    EXPECT_FALSE(CMathf::CircleRectangleOverlap({1.3f, 1.3f}, 0.1f, {0, 0}, 4, 1, 45));
}

// Both inputs are exact in binary, so they are real ties: 212.5 goes to 212 and 237.5 to 238.
TEST(CUtilsTest, RoundsHalvesToEven) {
    EXPECT_FLOAT_EQ(CUtils::Float2(2.125f), 2.12f);
    EXPECT_FLOAT_EQ(CUtils::Float2(2.375f), 2.38f);
    EXPECT_FLOAT_EQ(CUtils::GetVectorLengthXZ({3, 7, 0}, {0, 0, 4}), 5);
}

// The middle comes first, then pairs to the left and right, ever further out. The list is filled
// anew by the second call: place 1 changes from -15 to -5.
TEST(CUtilsTest, FanOfDirections) {
    std::vector<Vec3> fan;
    const auto angles = [&] {
        std::vector<int> list;
        for (Vec3 way : fan) list.push_back(int(std::lround(std::atan2(way.x, way.z) * toDegrees)));
        return list;
    };
    CUtils::GetCastDirList(fan, {0, 0.3f, 1}, 5, 0, 15);
    EXPECT_EQ(angles(), std::vector<int>({0, -15, 15, -30, 30}));
    CUtils::GetCastDirList(fan, {0, 0, 1}, 36, 5, 15);
    EXPECT_EQ(angles()[1], -5);
    EXPECT_TRUE(CUtils::GetCastDirList(fan, {0, 0, 1}, 0, 0, 15).empty());
    // A direction that points straight up has no flat part to normalise, so the answer is the zero
    // vector.
    EXPECT_EQ(CUtils::GetCastDir({0, 1, 0}, 0), Vec3(0));
    EXPECT_EQ(CUtils::GetRight({0, 0, 1}), Vec3(1, 0, 0));
    EXPECT_EQ(CUtils::GetRight({1, 0, 0}), Vec3(0, 0, -1));
}

// The length is given because the text holds a zero byte: six bytes of name, the zero and four
// more make 11, and the result ends at the zero. Tag2list adds to the list, skipping empty pieces
// and numbers it already holds.
TEST(CUtilsTest, Texts) {
    EXPECT_EQ(CUtils::PbBytes2String(std::string_view("勇者\0rest", 11)), "勇者");
    EXPECT_EQ(CUtils::PbBytes2String({}), "");
    std::vector<int> tags{7};
    CUtils::Tag2list(tags, "7;;12;7");
    EXPECT_EQ(tags, std::vector<int>({7, 12}));
}
