/*
 * Turns PNG bytes into RGBA pixels and back through libpng's simplified interface, and can read a
 * size without decoding. Failures come back as an empty value, false or empty bytes; Save also
 * logs them.
 */
#include "engine/draw/Picture.h"

#include <png.h>

#include "engine/base/Files.h"
#include "engine/base/Log.h"

std::optional<Picture> Picture::FromPng(std::string_view bytes) {
    png_image image{};
    image.version = PNG_IMAGE_VERSION;
    if (!png_image_begin_read_from_memory(&image, bytes.data(), bytes.size())) return std::nullopt;
    // Set between the two reading steps, so that libpng converts to four bytes a pixel and
    // PNG_IMAGE_SIZE counts them so.
    image.format = PNG_FORMAT_RGBA;
    Picture picture{int(image.width), int(image.height), std::vector<std::uint8_t>(PNG_IMAGE_SIZE(image))};
    if (!png_image_finish_read(&image, nullptr, picture.pixels.data(), 0, nullptr)) return std::nullopt;
    return picture;
}

// Width and height stand behind the signature and the first chunk's head.
bool Picture::ReadSize(std::string_view png, int& width, int& height) {
    if (png.size() < 24 || png.substr(1, 3) != "PNG") return false;
    auto read = [&](std::size_t at) {
        int value = 0;
        // The highest byte comes first: 0, 0, 1, 44 give 300. A set top bit makes the value
        // negative, which is refused below.
        for (std::size_t i = 0; i < 4; ++i) value = value << 8 | std::uint8_t(png[at + i]);
        return value;
    };
    width = read(16);
    height = read(20);
    return width > 0 && height > 0;
}

std::string Picture::ToPng() const {
    png_image image{};
    image.version = PNG_IMAGE_VERSION;
    image.width = png_uint_32(width);
    image.height = png_uint_32(height);
    image.format = PNG_FORMAT_RGBA;
    // An upper bound; writing replaces it with the length used.
    png_alloc_size_t size = PNG_IMAGE_PNG_SIZE_MAX(image);
    std::string bytes(size, '\0');
    if (!png_image_write_to_memory(&image, bytes.data(), &size, 0, pixels.data(), 0, nullptr)) return {};
    bytes.resize(size);
    return bytes;
}

bool Picture::Save(const std::filesystem::path& file) const {
    const std::string bytes = ToPng();
    if (!bytes.empty() && WriteFileSafely(file, bytes)) return true;
    Log::Error("the picture {0} cannot be written", file.string());
    return false;
}
