#pragma once
// Drawings: SVG text into pixels, many pictures into one atlas.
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

// Where each picture went: its page and the left upper corner.
struct AtlasPlace {
    int page = 0, x = 0, y = 0;
};
struct Atlas {
    std::vector<Drawn> pages;
    std::vector<AtlasPlace> places;  // by picture
};
// Every picture is surrounded by a copy of its edge, so that scaled drawing does not mix in its neighbour.
Atlas MakeAtlas(const std::vector<Drawn>& pictures);
