#pragma once
// The look of the whole game, from content/theme/theme.xml: named colours, three-step colour ramps for drawings, and
// named styles for the elements of pages, and the order in which pages lie upon each other.
#include <map>
#include <memory>
#include <string>
#include <vector>

#include "tools/packer/Packer.h"

struct ThemeStyle {
    std::string based;  // another style whose attributes come first
    std::vector<std::pair<std::string, std::string>> attributes;
};

class Theme {
public:
    // Complains with file and line and gives what is there.
    static std::shared_ptr<const Theme> Read(PackJob& job);

    // "{gold}" becomes its colour. Unknown names are complained about, counting lines from the one given.
    std::string FillIn(std::string_view text, const std::map<std::string, std::string>& more, PackJob& job,
                       std::string_view path, int line = 1) const;
    // light, middle and dark of a ramp, or of any single colour "#rrggbb"; empty when the name is unknown.
    std::vector<std::string> GetRamp(std::string_view name) const;

    std::map<std::string, std::string, std::less<>> colors;
    std::map<std::string, std::vector<std::string>, std::less<>> ramps;
    std::map<std::string, ThemeStyle, std::less<>> styles;
    std::map<std::string, std::string, std::less<>> orders;  // sorting orders by the name of a page
};
