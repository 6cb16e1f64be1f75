// Paintings: large pictures of their own, drawn from SVG. content/paintings/uiloading/1.svg is the texture "1" of the
// bundle "uisprites/uiloading".
#include <pugixml.hpp>

#include "engine/base/Strings.h"
#include "tools/packer/Packer.h"
#include "tools/packer/icons/Picture.h"

namespace {
// Broad and soft, they need no pixel for each unit of a page.
constexpr double density = 0.8;

void PackPaintings(PackJob& job) {
    for (const std::string& path : job.GetSources()) {
        const std::string svg = job.Read(path).value_or("");
        pugi::xml_document document;
        document.load_string(svg.c_str());
        std::vector<std::string_view> box = Split(document.document_element().attribute("viewBox").value(), ' ');
        box.resize(4);
        const int width = int(double(ParseInt(box[2]).value_or(0)) * density);
        const int height = int(double(ParseInt(box[3]).value_or(0)) * density);
        if (width <= 0 || height <= 0) {
            job.Complain(path, 1, "a painting needs a viewBox");
            continue;
        }
        std::string why;
        Drawn picture = DrawSvg(svg, width, height, why);
        if (picture.pixels.empty())
            job.Complain(path, 1, why);
        else
            job.Add(std::filesystem::path(path).stem().string() + ".png", ToPng(picture));
    }
}

const bool known =
    Packer::AddStep({.folder = "paintings",
                     .ending = ".svg",
                     .bundleOf = [](std::string_view path) { return Packer::FolderBundle("uisprites", path); },
                     .pack = PackPaintings});
}  // namespace
