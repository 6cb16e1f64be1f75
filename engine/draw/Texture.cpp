/*
 * Holds a picture in main memory until it is first bound, and then makes the GL texture of it.
 * FromPng keeps the packed bytes while the GPU is off and unpacks at once otherwise; FromPicture
 * and Make begin with pixels or with nothing. Bind calls Upload as long as there is no id, and
 * Upload allots the storage, sends what is there and sets the filters. Colours of pictures are
 * multiplied by their alpha and their rows run from the bottom up.
 */
#include <epoxy/gl.h>

#include <algorithm>
#include <bit>

#include "engine/base/Log.h"
#include "engine/device/Window.h"
#include "engine/draw/Gpu.h"

namespace {
// Runs before main, so that ".png" assets find their loader without anyone calling this file.
[[maybe_unused]] const bool known = AssetKind::Register<Texture>(".png", &Texture::Load);

// Indexed by Format, so the order must be that of the enum. The inner formats have to be sized
// ones, as glTexStorage2D takes no others.
constexpr struct {
    GLint inside;
    GLenum outside, type;
} formats[] = {{GL_RGBA8, GL_RGBA, GL_UNSIGNED_BYTE},
               {GL_R8, GL_RED, GL_UNSIGNED_BYTE},
               {GL_RG8, GL_RG, GL_UNSIGNED_BYTE},
               {GL_RGBA32F, GL_RGBA, GL_FLOAT},
               {GL_DEPTH_COMPONENT24, GL_DEPTH_COMPONENT, GL_UNSIGNED_INT}};
}  // namespace

std::shared_ptr<Texture> Texture::Load(Bundle&, std::string_view name, std::string bytes) {
    std::shared_ptr<Texture> texture = FromPng(bytes, {.mips = true});
    if (!texture) Log::Error("the picture {0} is damaged", name);
    return texture;
}

std::shared_ptr<Texture> Texture::FromPng(std::string_view bytes, Settings settings) {
    std::shared_ptr<Texture> texture = Make(0, 0, Format::Rgba, settings);
    // The size is read even when the GPU is off, so callers can rely on it before anything is
    // unpacked.
    if (!Picture::ReadSize(bytes, texture->width, texture->height)) return nullptr;
    // Unpacking waits for Upload then, and the much smaller PNG is what is kept.
    if (!Gpu::IsOn()) {
        texture->packed = bytes;
        return texture;
    }
    std::optional<Picture> picture = Picture::FromPng(bytes);
    if (!picture) return nullptr;
    texture->unpacked = Premultiply(*picture);
    return texture;
}

std::shared_ptr<Texture> Texture::FromPicture(Picture picture, Settings settings) {
    std::shared_ptr<Texture> texture = Make(picture.width, picture.height, Format::Rgba, settings);
    texture->unpacked = Premultiply(picture);
    return texture;
}

std::shared_ptr<Texture> Texture::Make(int width, int height, Format format, Settings settings) {
    return std::shared_ptr<Texture>(new Texture(width, height, format, settings));
}

std::shared_ptr<Texture> Texture::White() {
    static const std::shared_ptr<Texture> white =
        FromPicture({4, 4, std::vector<std::uint8_t>(64, 255)}, {.repeat = true});
    return white;
}

Texture::~Texture() {
    // Without a context the textures are gone already and GL must not be called. This matters for
    // static ones such as the white picture, which end after main.
    if (id && Window::HasContext()) glDeleteTextures(1, &id);
}

std::vector<std::uint8_t> Texture::Premultiply(const Picture& picture) {
    std::vector<std::uint8_t> pixels(picture.pixels.size());
    std::uint8_t* out = pixels.data();
    // GL takes the lowest row first, while the picture begins with its uppermost.
    for (int y = picture.height - 1; y >= 0; --y) {
        const std::uint8_t* in = picture.At(0, y);
        for (int x = 0; x < picture.width; ++x, in += 4, out += 4) {
            // 127 rounds to nearest: 201 at alpha 128 gives (25728 + 127) / 255 = 101, where plain
            // division would give 100.
            for (int c = 0; c < 3; ++c) out[c] = std::uint8_t((in[c] * in[3] + 127) / 255);
            out[3] = in[3];
        }
    }
    return pixels;
}

// Works on whatever texture is bound to the active unit, so the caller binds this one first.
void Texture::Apply() const {
    const GLint wrap = settings.repeat ? GL_REPEAT : GL_CLAMP_TO_EDGE;
    const GLint filter = settings.smooth ? GL_LINEAR : GL_NEAREST;
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_WRAP_S, wrap);
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_WRAP_T, wrap);
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MIN_FILTER, settings.mips ? GL_LINEAR_MIPMAP_LINEAR : filter);
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MAG_FILTER, filter);
    if (format != Format::Depth) return;
    // Reading a depth texture then gives the result of a comparison, 1 where the asked depth is
    // not greater than the stored one, instead of the depth itself.
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_COMPARE_MODE, GL_COMPARE_REF_TO_TEXTURE);
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_COMPARE_FUNC, GL_LEQUAL);
}

void Texture::Upload() {
    if (!packed.empty()) {
        std::optional<Picture> picture = Picture::FromPng(packed);
        packed = {};
        // If the PNG turns out damaged, storage of the right size is still made below, only
        // without content.
        if (picture) unpacked = Premultiply(*picture);
    }
    const auto& kind = formats[int(format)];
    glGenTextures(1, &id);
    glBindTexture(GL_TEXTURE_2D, id);
    // Rows are packed tightly; GL's usual alignment of 4 would misread one-byte formats whose
    // width is no multiple of 4.
    glPixelStorei(GL_UNPACK_ALIGNMENT, 1);
    // All levels at once: the driver would take new memory for each that is added. A tiny picture has fewer.
    const int possible = std::bit_width(unsigned(std::max(width, height)));
    // A picture of 4 by 4 allows bit_width(4) = 3 levels: 4, 2 and 1. Asking for more would be a
    // GL error and leave no storage at all.
    glTexStorage2D(GL_TEXTURE_2D, settings.mips ? std::min(smallestLevel + 1, possible) : 1, kind.inside, width,
                   height);
    if (!unpacked.empty()) {
        glTexSubImage2D(GL_TEXTURE_2D, 0, 0, 0, width, height, kind.outside, kind.type, unpacked.data());
        if (settings.mips) glGenerateMipmap(GL_TEXTURE_2D);
        unpacked = {};
    }
    Apply();
}

void Texture::Update(int x, int y, int partWidth, int partHeight, const void* pixels) {
    if (!Gpu::IsOn()) return;
    // Named with its class so that an overriding Bind, like that of a sprite sheet with its
    // unpacking, is passed by. It makes unit 0 active and replaces what was bound there.
    Texture::Bind(0);
    Write(x, y, partWidth, partHeight, pixels);
}

// The texture must already be bound to the active unit and have its storage. Position and size
// count in pixels of the given level, from the lower left corner.
void Texture::Write(int x, int y, int partWidth, int partHeight, const void* pixels, int level) {
    const auto& kind = formats[int(format)];
    glPixelStorei(GL_UNPACK_ALIGNMENT, 1);
    glTexSubImage2D(GL_TEXTURE_2D, level, x, y, partWidth, partHeight, kind.outside, kind.type, pixels);
}

void Texture::Bind(int unit) {
    if (!Gpu::IsOn()) return;
    glActiveTexture(GLenum(GL_TEXTURE0 + unit));
    if (id)
        glBindTexture(GL_TEXTURE_2D, id);
    else
        Upload();
}
