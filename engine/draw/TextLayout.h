#pragma once
// Breaks a text into lines and places every character of it. Understands the tags <color=#rrggbb[aa]>, <color=NAME>,
// <size=N> and <b>, each closed by </…>; anything else in angle brackets is plain text.
#include <map>
#include <string>
#include <string_view>
#include <vector>

#include "engine/base/Math.h"
#include "engine/draw/Font.h"

enum class TextAlign {
    UpperLeft,
    UpperCenter,
    UpperRight,
    MiddleLeft,
    MiddleCenter,
    MiddleRight,
    LowerLeft,
    LowerCenter,
    LowerRight
};

// Small pictures that stand in a text for a tag such as "[smile]", each as high as a line's characters.
struct TextPictures {
    std::shared_ptr<Texture> texture;
    std::map<std::string, Area, std::less<>> places;  // by tag with its brackets, in texture coordinates
};

struct TextStyle {
    FontRole font = FontRole::Simplified;
    bool bold = false;
    float size = 24;        // all measures are pixels
    float unit = 1;         // pixels in one unit of the tag <size=N>
    float spacing = 0;      // added after each character
    float lineSpacing = 1;  // of the font's own line height
    bool wrap = true, tags = true;
    bool cutLines = false;  // leaves out lines that do not fit the height
    TextAlign align = TextAlign::MiddleCenter;
    const TextPictures* pictures = nullptr;
};

class TextLayout {
public:
    struct Character {  // one for each of the raw text, tags and blanks included, and a last one behind it
        char32_t code = 0;
        Vec2 pen{0};  // on its base line, from the box's upper left corner, y up; whole pixels
        float advance = 0;
        std::uint16_t size = 0;
        std::int16_t color = -1;  // in `colors`; -1 takes the text's own
        bool bold = false;
        bool drawn = false;
        const Area* picture = nullptr;  // shown instead of the character
    };
    struct Line {
        int first = 0, end = 0;  // characters, a break included
        float width = 0, height = 0;
        float base = 0;  // of its base line from the box's upper edge, y up
    };
    static constexpr float unlimited = 1e9f;

    void Arrange(std::string_view text, const TextStyle& style, Vec2 box);

    std::vector<Character> characters;
    std::vector<Line> lines;
    std::vector<Color> colors;
    Vec2 size{0};          // of the widest line, and of all lines together
    bool complete = true;  // all of it has its place inside the box

private:
    bool ReadPicture(std::string_view text, std::size_t& at, const TextStyle& style, float characterSize);
    void Read(std::string_view text, const TextStyle& style);
    void Break(const TextStyle& style, float width);
    void Align(const TextStyle& style, Vec2 box);
};
