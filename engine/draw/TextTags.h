#pragma once
// Reads the tags of a text while it is laid out, and knows what holds at the present place.
#include <string_view>
#include <vector>

#include "engine/base/Math.h"

class TextTags {
public:
    TextTags(float unit, std::vector<Color>& colors) : unit(unit), colors(colors) {}
    // The end of the tag that begins at `at`, which then holds; `at` when there is none.
    std::size_t Read(std::string_view text, std::size_t at);

    int color = -1;  // index in the list of colours; -1 for none
    float size = 0;  // pixels; 0 for the text's own
    int bold = 0;

private:
    bool Open(std::string_view name, std::string_view value);
    bool Close(std::string_view name);
    float unit;
    std::vector<Color>& colors;
    std::vector<int> outerColors;
    std::vector<float> outerSizes;
};

// "#rrggbb", "#rrggbbaa" or one of the usual names, in quotes or not.
bool ReadTextColor(std::string_view text, Color& color);
