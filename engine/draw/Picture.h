#pragma once
// Pixels in memory, read from and written to PNG.
#include <cstdint>
#include <filesystem>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

struct Picture {
    int width = 0, height = 0;
    std::vector<std::uint8_t> pixels;  // red, green, blue, alpha; the top row first

    static std::optional<Picture> FromPng(std::string_view bytes);
    static bool ReadSize(std::string_view png, int& width, int& height);  // without unpacking it
    std::string ToPng() const;                                            // empty when it cannot be written
    bool Save(const std::filesystem::path& file) const;
    const std::uint8_t* At(int x, int y) const {
        return &pixels[(std::size_t(y) * std::size_t(width) + std::size_t(x)) * 4];
    }
};
