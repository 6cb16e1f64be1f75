#pragma once
// The program's four fonts and the texture that holds their characters at the sizes in use.
#include <cstdint>
#include <memory>
#include <string_view>

#include "engine/draw/Gpu.h"

// Titles have the characters of the region that the other texts are in.
enum class FontRole : std::uint8_t { Title, Simplified, Traditional, English, TraditionalTitle };

// An outline around characters and a shadow that falls from it, in one colour: readable on any ground. In pixels.
struct TextEdge {
    std::uint8_t width = 0, drop = 0;
    bool operator==(const TextEdge&) const = default;
};

// Which drawing of a character: fonts are cut for a size in whole pixels.
struct GlyphStyle {
    FontRole font = FontRole::Simplified;
    bool bold = false;
    std::uint16_t size = 24;
    TextEdge edge;
    bool operator==(const GlyphStyle&) const = default;
};

// A character in the texture: red is its body, green its edge with everything inside.
struct Glyph {
    Area box;  // in pixels from the pen's place on the base line, y up; empty for blanks
    Area uv;
};

class Fonts {
public:
    // In shares of the font's size. Lines are as high that Chinese characters and capitals stand in their middle.
    static constexpr float ascent = 1.0f, descent = 0.24f;
    static float GetAdvance(FontRole font, bool bold, char32_t character);

    // Drawn at the first use. Valid until the era changes.
    static Glyph Get(const GlyphStyle& style, char32_t character);
    static Texture& GetTexture();
    // Rises when the texture was full and begun anew: texts then fetch their characters again.
    static std::uint32_t GetEra();

    // Characters that will be needed soon are drawn one by one when frames have time left.
    static void Prepare(const GlyphStyle& style, std::string_view characters);
    static void DrawPrepared(double seconds);
};
