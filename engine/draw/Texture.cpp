#include <epoxy/gl.h>

#include "engine/base/Log.h"
#include "engine/device/Window.h"
#include "engine/draw/Gpu.h"

namespace {
[[maybe_unused]] const bool known = AssetKind::Register<Texture>(".png", &Texture::Load);

constexpr struct {
    GLint inside;
    GLenum outside, type;
} formats[] = {{GL_RGBA8, GL_RGBA, GL_UNSIGNED_BYTE},
               {GL_R8, GL_RED, GL_UNSIGNED_BYTE},
               {GL_RG8, GL_RG, GL_UNSIGNED_BYTE},
               {GL_RGBA32F, GL_RGBA, GL_FLOAT},
               {GL_DEPTH_COMPONENT24, GL_DEPTH_COMPONENT, GL_UNSIGNED_INT}};

// Width and height stand behind the signature and the first chunk's head.
bool ReadPngSize(std::string_view bytes, int& width, int& height) {
    if (bytes.size() < 24 || bytes.substr(1, 3) != "PNG") return false;
    auto read = [&](std::size_t at) {
        int value = 0;
        for (std::size_t i = 0; i < 4; ++i) value = value << 8 | std::uint8_t(bytes[at + i]);
        return value;
    };
    width = read(16);
    height = read(20);
    return width > 0 && height > 0;
}
}  // namespace

std::shared_ptr<Texture> Texture::Load(Bundle&, std::string_view name, std::string bytes) {
    std::shared_ptr<Texture> texture = FromPng(bytes, {.mips = true});
    if (!texture) Log::Error("the picture {0} is damaged", name);
    return texture;
}

std::shared_ptr<Texture> Texture::FromPng(std::string_view bytes, Settings settings) {
    std::shared_ptr<Texture> texture = Make(0, 0, Format::Rgba, settings);
    if (!ReadPngSize(bytes, texture->width, texture->height)) return nullptr;
    if (!Gpu::IsOn()) {
        texture->packed = bytes;
        return texture;
    }
    std::optional<Picture> picture = Picture::FromPng(bytes);
    if (!picture) return nullptr;
    texture->Decode(std::move(*picture));
    return texture;
}

std::shared_ptr<Texture> Texture::FromPicture(Picture picture, Settings settings) {
    std::shared_ptr<Texture> texture = Make(picture.width, picture.height, Format::Rgba, settings);
    texture->Decode(std::move(picture));
    return texture;
}

std::shared_ptr<Texture> Texture::Make(int width, int height, Format format, Settings settings) {
    std::shared_ptr<Texture> texture(new Texture);
    texture->width = width;
    texture->height = height;
    texture->format = format;
    texture->settings = settings;
    return texture;
}

std::shared_ptr<Texture> Texture::White() {
    static const std::shared_ptr<Texture> white =
        FromPicture({4, 4, std::vector<std::uint8_t>(64, 255)}, {.repeat = true});
    return white;
}

Texture::~Texture() {
    if (id && Window::HasContext()) glDeleteTextures(1, &id);
}

// Lower row first, colours multiplied by alpha: neither filters nor blends show a fringe then.
void Texture::Decode(Picture picture) {
    unpacked.resize(picture.pixels.size());
    std::uint8_t* out = unpacked.data();
    for (int y = height - 1; y >= 0; --y) {
        const std::uint8_t* in = picture.At(0, y);
        for (int x = 0; x < width; ++x, in += 4, out += 4) {
            for (int c = 0; c < 3; ++c) out[c] = std::uint8_t((in[c] * in[3] + 127) / 255);
            out[3] = in[3];
        }
    }
}

void Texture::Apply() const {
    const GLint wrap = settings.repeat ? GL_REPEAT : GL_CLAMP_TO_EDGE;
    const GLint filter = settings.smooth ? GL_LINEAR : GL_NEAREST;
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_WRAP_S, wrap);
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_WRAP_T, wrap);
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MIN_FILTER, settings.mips ? GL_LINEAR_MIPMAP_LINEAR : filter);
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MAG_FILTER, filter);
    if (format != Format::Depth) return;
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_COMPARE_MODE, GL_COMPARE_REF_TO_TEXTURE);
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_COMPARE_FUNC, GL_LEQUAL);
}

void Texture::Upload() {
    if (!packed.empty()) {
        std::optional<Picture> picture = Picture::FromPng(packed);
        packed = {};
        if (picture) Decode(std::move(*picture));
    }
    const auto& kind = formats[int(format)];
    glGenTextures(1, &id);
    glBindTexture(GL_TEXTURE_2D, id);
    glPixelStorei(GL_UNPACK_ALIGNMENT, 1);
    const void* pixels = unpacked.empty() ? nullptr : unpacked.data();
    glTexImage2D(GL_TEXTURE_2D, 0, kind.inside, width, height, 0, kind.outside, kind.type, pixels);
    unpacked = {};
    // Neighbours in an atlas would run into each other in smaller levels than these.
    if (settings.mips) glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MAX_LEVEL, 2);
    if (settings.mips) glGenerateMipmap(GL_TEXTURE_2D);
    Apply();
}

void Texture::Update(int x, int y, int partWidth, int partHeight, const void* pixels) {
    if (!Gpu::IsOn()) return;
    Bind(0);
    const auto& kind = formats[int(format)];
    glPixelStorei(GL_UNPACK_ALIGNMENT, 1);
    glTexSubImage2D(GL_TEXTURE_2D, 0, x, y, partWidth, partHeight, kind.outside, kind.type, pixels);
}

void Texture::Bind(int unit) {
    if (!Gpu::IsOn()) return;
    glActiveTexture(GLenum(GL_TEXTURE0 + unit));
    if (id)
        glBindTexture(GL_TEXTURE_2D, id);
    else
        Upload();
}
