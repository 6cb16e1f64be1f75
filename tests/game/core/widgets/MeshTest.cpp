/*
 * Checks the geometry behind images and texts that are not plain rectangles. The first test calls
 * the polygon functions directly. The others open pages and look at the corners and triangles of a
 * shape, or ask which objects lie under a point, so drawing and hit testing are held to the same
 * outline.
 */
#include "game/core/widgets/TextEffects.h"
#include "game/core/widgets/spare/MeshImages.h"
#include "tests/engine/Harness.h"

TEST(PolygonsTest, CutsAndFillsPolygons) {
    const List<Vec2> square{{0, 0}, {4, 0}, {4, 4}, {0, 4}};
    // Two triangles, both running against the direction of the input corners. The exact indices
    // hold this order fixed.
    EXPECT_EQ(Triangulator(square).Triangulate(), (List<int>{3, 2, 1, 1, 0, 3}));
    // The left edge belongs to the square and the right one does not, so squares side by side
    // would not both claim a point on their border.
    EXPECT_TRUE(ImageUtil::Contains(square, {0, 2}));
    EXPECT_FALSE(ImageUtil::Contains(square, {4, 2}));
    List<Vec2> common;
    ASSERT_TRUE(ImageUtil::PolygonClip(square, {{2, 2}, {2, 6}, {6, 6}, {6, 2}}, common));
    float area = 0;
    // Adds up twice the signed area. There is no term from the last corner back to the first, so
    // the result is right only when the clipped polygon repeats its first corner at the end. The
    // overlap runs from 2 to 4 on both axes, an area of 4.
    for (std::size_t i = 0; i + 1 < common.size(); ++i)
        area += common[i].x * common[i + 1].y - common[i + 1].x * common[i].y;
    EXPECT_NEAR(std::abs(area) / 2, 4, 1e-4);
    EXPECT_FALSE(ImageUtil::PolygonClip(square, {{7, 7}, {7, 9}, {9, 9}}, common));
    EXPECT_EQ(EdgeUtil::CreateConvexOutside({{1, 1}, {1, 1}, {1, 1}}).size(), 1u) << "points in one place end the walk";
    // An L has one corner that points inwards.
    const List<Vec2> corner{{0, 0}, {4, 0}, {4, 1}, {1, 1}, {1, 4}, {0, 4}};
    const List<int> triangles = Triangulator(corner).Triangulate();
    // Six corners give 6 - 2 = 4 triangles of three indices.
    EXPECT_EQ(triangles.size(), 12u);
}

class MeshTest : public PageTest {};

TEST_F(MeshTest, ARingIsHitOnItsRimOnly) {
    Open(R"(<Node fill="0"><Node name="Ring" size="200 200"><CircleImage fill="0" thickness="20"/></Node></Node>)");
    auto& ring = Get<CircleImage>("Ring");
    ring.SetSprite(Sprite::Make(Texture::White(), {0, 0, 4, 4}, {}));
    EXPECT_TRUE(Pointers::HitsAt(MiddleOf("Ring")).empty());
    // The radius is 100 and the rim 20 thick, so 90 from the middle is on the ring while the
    // middle itself is open.
    EXPECT_EQ(Pointers::HitsAt(MiddleOf("Ring") + Vec2(90, 0)).size(), 1u);
    // Twenty segments, each with two triangles between the inner and outer edge.
    EXPECT_EQ(ring.GetShape().triangles.size(), 20u * 6);
    ring.fill = true;
    ring.fillPercent = 0.5f;
    // Fields are written directly, so the shape has to be told to build itself again. Half of the
    // 20 segments leaves 10, made from 11 corners.
    ring.MarkChanged();
    EXPECT_EQ(ring.GetShape().corners.size(), 11u);
    EXPECT_TRUE(Pointers::HitsAt(MiddleOf("Ring") - Vec2(0, 50)).empty()) << "the half that is not drawn";
}

TEST_F(MeshTest, AnImageIsCutToItsMask) {
    Open(
        R"(<Node fill="0"><Image name="A" size="100 100"><MeshImage mask="Mask" isRebuildMeshMask="1"/><MeshButton mask="Mask"/></Image><Node name="Mask" at="50 0"><MeshMask/></Node></Node>)");
    auto& mask = Get<MeshMask>("Mask");
    mask.vertices = {{-300, -300}, {300, -300}, {300, 300}, {-300, 300}};
    // The mask covers the whole image, so the plain rectangle comes through with its four corners.
    EXPECT_EQ(Get<Image>("A").GetShape().corners.size(), 4u);
    EXPECT_EQ(Get<Image>("A").GetShape().triangles.size(), 6u);
    // The mask node stands at 50, so this mask begins at x = 50, where the 100 wide image ends.
    // Nothing is left to hit at the image's middle.
    mask.vertices = {{0, -300}, {300, -300}, {300, 300}, {0, 300}};  // right of its middle
    Get<Image>("A").SetSprite(Sprite::Make(Texture::White(), {0, 0, 4, 4}, {}));
    EXPECT_TRUE(Pointers::HitsAt(MiddleOf("A")).empty());
}

TEST_F(MeshTest, AMaskCutsTheRawImagesBelowItWithTheirPartOfThePicture) {
    Open(
        R"(<Node fill="0"><Node name="Mask"><MeshMask/><RawImage name="A" size="100 100"><MeshRawImage/></RawImage></Node></Node>)");
    auto& mask = Get<MeshMask>("Mask");
    mask.vertices = {{-50, -50}, {50, -50}, {0, 50}};
    mask.triangles = {0, 1, 2};
    Get<RawImage>("Mask/A").SetTexture(Texture::White());
    const Shape2D& shape = Get<RawImage>("Mask/A").GetShape();
    ASSERT_EQ(shape.corners.size(), 3u);
    // The corner at (0, 50) lies halfway across and at the top of the 100 by 100 image: 50 / 100
    // and 100 / 100.
    EXPECT_EQ(shape.corners[2].uv, Vec2(0.5f, 1));
}

TEST_F(MeshTest, CharactersSpreadFromWhereTheTextIsAligned) {
    Open(
        R"(<Node fill="0"><Text name="T" size="400 80" text="一二三四\n五六七"><ETextSpacing Spacing="2" LineSpacing="5"/></Text></Node>)");
    auto& text = Get<Text>("T");
    // In the raw string above, \n is a backslash and an n. Here it is a real line break, which the
    // line spacing needs.
    text.SetText("一二三四\n五六七");
    // Measures how far the effect moves each character of the first line by building the shape
    // with it and without it. The first shape is copied before the second is built, and the effect
    // is switched on again for the next call.
    auto moved = [&] {
        std::vector<float> ways;
        const Shape2D spread = text.GetShape();
        Get<ETextSpacing>("T").SetEnabled(false);
        const Shape2D plain = text.GetShape();
        for (std::size_t i = 0; i < 4; ++i)
            ways.push_back(std::round(spread.corners[i * 4].at.x - plain.corners[i * 4].at.x));
        // Quad 5 is in the second line whether or not the line break has a quad of its own.
        ways.push_back(std::round(spread.corners[5 * 4].at.y - plain.corners[5 * 4].at.y));
        Get<ETextSpacing>("T").SetEnabled(true);
        return ways;
    };
    // Centred, the four characters move by (i - 1.5) * 2 to both sides. Aligned right, the last
    // one stays put and the others move by (i - 3) * 2.
    EXPECT_EQ(moved(), (std::vector<float>{-3, -1, 1, 3, -5}));
    text.SetAlign(TextAlign::MiddleRight);
    EXPECT_EQ(moved(), (std::vector<float>{-6, -4, -2, 0, -5}));
}
