#pragma once
// Drawings: SVG text into pixels, and those into PNG.
#include <cstdint>
#include <string>
#include <string_view>
#include <vector>

struct Drawn {  // premultiplied ARGB in the machine's byte order, rows from the top
    int width = 0, height = 0;
    std::vector<std::uint32_t> pixels;
};

// Draws the whole document into so many pixels; an empty picture and a reason in `why` when it is no SVG.
Drawn DrawSvg(std::string_view svg, int width, int height, std::string& why);
std::string ToPng(const Drawn& picture);
