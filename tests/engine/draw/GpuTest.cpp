/*
 * Draws a small picture into targets off the screen and reads the pixels back, which checks
 * textures, shaders, geometry, blending and the way up in one go. The fixture opens a window for
 * this and skips the test where that fails. The PNG test at the end needs no window.
 */
#include "engine/draw/Gpu.h"

#include <gtest/gtest.h>

#include "engine/device/Window.h"

namespace {
class GpuTest : public testing::Test {
protected:
    void SetUp() override {
        if (!Window::Open(Window::Mode::Offscreen, 64, 64)) GTEST_SKIP() << "no software GLES context here";
    }
    void TearDown() override { Window::Open(Window::Mode::NoDrawing); }
};

struct Corner {
    float x, y, u, v;
};
// The corners run clockwise and v grows upwards. The test draws with back faces culled, so another
// order could make the square vanish.
constexpr Corner square[] = {{-1, -1, 0, 0}, {-1, 1, 0, 1}, {1, 1, 1, 1}, {1, -1, 1, 0}};
constexpr std::uint16_t triangles[] = {0, 1, 2, 0, 2, 3};

// Gives the channels as int, to compare with arrays of plain numbers.
std::array<int, 4> At(const Picture& picture, int x, int y) {
    const std::uint8_t* p = picture.At(x, y);
    return {p[0], p[1], p[2], p[3]};
}
}  // namespace

// A picture drawn into a target of another size comes back upright, with its half transparent part blended.
TEST_F(GpuTest, DrawsATexturedSquareUpright) {
    // Red and green above, blue and a half transparent white below. The four colours differ, so a
    // picture turned or mirrored would show.
    Picture picture{2, 2, {255, 0, 0, 255, 0, 255, 0, 255, 0, 0, 255, 255, 255, 255, 255, 128}};
    // Without smoothing each quarter keeps its exact colour when the picture is stretched from 2x2
    // to 100x40.
    const auto plain = Texture::FromPng(picture.ToPng(), {.smooth = false}),
               levelled = Texture::FromPng(picture.ToPng(), {.smooth = false, .mips = true});
    ASSERT_TRUE(plain && levelled);
    auto shader = Shader::Make("square",
                               "layout(location=0) in vec4 corner; out vec2 at; void main() { at = corner.zw; "
                               "gl_Position = vec4(corner.xy, 0, 1); }",
                               "uniform sampler2D picture; uniform vec4 tint; in vec2 at; out vec4 color; void main() "
                               "{ color = texture(picture, at) * tint; }");
    Geometry geometry({sizeof(Corner), {{0, 4, VertexAttribute::Type::Float, 0}}});
    geometry.SetVertices(square);
    geometry.SetIndices(triangles);

    // Once plainly, once with 4 samples for each pixel, which must be merged before reading, and
    // once with smaller levels of the texture.
    for (const auto& [samples, texture] : {std::pair(1, plain), std::pair(4, plain), std::pair(1, levelled)}) {
        RenderTarget target(100, 40, {.samples = samples});
        target.Begin();
        Gpu::Clear(Color{0, 0, 0, 1}, true);
        Gpu::SetState({.blend = DrawState::Blend::Normal, .cull = DrawState::Cull::Back});
        texture->Bind(0);
        shader->Set("picture", 0);
        shader->Set("tint", Color{1, 1, 1, 1});
        geometry.Draw(0, 6);
        target.End();
        const Picture seen = target.Read();
        EXPECT_EQ(At(seen, 10, 5), (std::array{255, 0, 0, 255}));
        EXPECT_EQ(At(seen, 90, 5), (std::array{0, 255, 0, 255}));
        EXPECT_EQ(At(seen, 10, 35), (std::array{0, 0, 255, 255}));
        // White at alpha 128 over black gives 255 * 128 / 255 = 128, while the target itself stays
        // opaque.
        EXPECT_EQ(At(seen, 90, 35), (std::array{128, 128, 128, 255}));
    }
}

TEST(PictureTest, DamagedBytesGiveNothing) {
    // 3 pixels of 4 channels make 12 bytes.
    Picture picture{3, 1, std::vector<std::uint8_t>(12, 7)};
    const std::string bytes = picture.ToPng();
    EXPECT_EQ(Picture::FromPng(bytes)->pixels, picture.pixels);
    EXPECT_FALSE(Picture::FromPng(bytes.substr(0, bytes.size() / 2)));
    EXPECT_FALSE(Texture::FromPng("no picture", {}));
}
