/*
 * Checks how pictures share large sheets: that their places do not overlap, that freed places are
 * used again, and that a picture drawn small takes no colour from its neighbours. A place belongs
 * to whoever holds the pointer from Add, and letting go of it frees the room. The last test needs
 * a window that can draw; the others look at places alone.
 */
#include "engine/draw/SpriteSheet.h"

#include <gtest/gtest.h>

#include <random>

#include "engine/device/Window.h"

namespace {
// White but for the red channel, which alone tells one picture from another.
std::string Plain(int width, int height, std::uint8_t red) {
    Picture picture{width, height, std::vector<std::uint8_t>(std::size_t(width * height) * 4, 255)};
    for (std::size_t i = 0; i < picture.pixels.size(); i += 4) picture.pixels[i] = red;
    return picture.ToPng();
}
}  // namespace

// Pictures come and go as pages do: none lies on another, and what is given back is used again.
TEST(SpriteSheetTest, PicturesNeverOverlapAndLeaveTheirPlace) {
    // A fixed seed, so a failure comes again with the same pictures in the same order.
    std::mt19937 dice(5);
    std::vector<std::unique_ptr<SpriteSheet::Place>> held;
    std::size_t mostSheets = 0;
    for (int i = 0; i < 3000; ++i) {
        // Drops a random place before the next is added, so at most 61 are held and gaps open all
        // over the sheets.
        if (held.size() > 60) held.erase(held.begin() + std::ptrdiff_t(dice() % held.size()));
        // Widths run from 20 to 120 in steps of 20, and half of the pictures are 30 higher than
        // wide.
        const int size = 20 + int(dice() % 6) * 20;
        held.push_back(SpriteSheet::Add(Plain(size, size + int(dice() % 2) * 30, 0)));
        ASSERT_TRUE(held.back());
        std::set<const SpriteSheet*> sheets;
        for (const auto& place : held) sheets.insert(place->GetSheet().get());
        mostSheets = std::max(mostSheets, sheets.size());
        const Area last = held.back()->GetArea();
        // Comparing the newest with the others is enough, since earlier rounds compared those with
        // each other.
        for (std::size_t j = 0; j + 1 < held.size(); ++j)
            ASSERT_FALSE(held[j]->GetSheet() == held.back()->GetSheet() && held[j]->GetArea().Overlaps(last));
    }
    // 3000 pictures pass through; without reuse of freed places the number of sheets would keep
    // growing.
    EXPECT_LE(mostSheets, 2u);
}

TEST(SpriteSheetTest, ALargePictureHasItsOwnSheetAndNoPictureHasNone) {
    const auto small = SpriteSheet::Add(Plain(30, 30, 0)), large = SpriteSheet::Add(Plain(900, 40, 0));
    EXPECT_NE(small->GetSheet(), large->GetSheet());
    // The sheet is cut to the picture, 40 high with little to spare.
    EXPECT_LT(large->GetSheet()->GetHeight(), 60);
    EXPECT_FALSE(SpriteSheet::Add("no picture"));
}

// Drawn at a quarter of its size, a picture still shows nothing of its neighbours.
TEST(SpriteSheetTest, SmallLevelsKeepToTheirPicture) {
    if (!Window::Open(Window::Mode::Offscreen, 64, 64)) GTEST_SKIP() << "no software GLES context here";
    {
        // Both neighbours have red 0, so any of their colour mixed in would pull the middle below
        // 200. The inner block ends before the window is opened anew, so what was made for drawing
        // is gone by then.
        const auto left = SpriteSheet::Add(Plain(41, 41, 0)), middle = SpriteSheet::Add(Plain(41, 41, 200)),
                   right = SpriteSheet::Add(Plain(41, 41, 0));
        ASSERT_EQ(left->GetSheet(), right->GetSheet());
        const auto shader = Shader::Make("sheet",
                                         "layout(location=0) in vec4 corner; out vec2 at; void main() { at = "
                                         "corner.zw; gl_Position = vec4(corner.xy, 0, 1); }",
                                         "uniform sampler2D picture; in vec2 at; out vec4 color; void main() "
                                         "{ color = texture(picture, at); }");
        const Area area = middle->GetArea();
        const float width = float(middle->GetSheet()->GetWidth()), height = float(middle->GetSheet()->GetHeight());
        // Areas count y from the top and textures count v from the bottom. In a sheet 100 high, a
        // picture 41 high at y = 0 spans v from 0.59 to 1.
        const float u = area.x / width, v = 1 - (area.y + area.height) / height, w = area.width / width,
                    h = area.height / height;
        const std::vector<Vec4> corners{{-1, -1, u, v}, {-1, 1, u, v + h}, {1, 1, u + w, v + h}, {1, -1, u + w, v}};
        const std::vector<std::uint16_t> triangles{0, 1, 2, 0, 2, 3};
        Geometry geometry({sizeof(Vec4), {{0, 4, VertexAttribute::Type::Float, 0}}});
        geometry.SetVertices(corners);
        geometry.SetIndices(triangles);
        // 41 pixels shrink to 10, so a smaller level of the sheet is read, where neighbours could
        // run together.
        RenderTarget target(10, 10, {});
        target.Begin();
        Gpu::Clear(Color{0, 0, 0, 1}, true);
        Gpu::SetState({});
        middle->GetSheet()->Bind(0);
        shader->Set("picture", 0);
        geometry.Draw(0, 6);
        target.End();
        const Picture seen = target.Read();
        // Red of all 10 * 10 pixels, the edges included, where a neighbour would show first.
        for (int i = 0; i < 100; ++i) EXPECT_EQ(seen.pixels[std::size_t(i) * 4], 200) << i;
    }
    Window::Open(Window::Mode::NoDrawing);
}
