/*
 * Works out the sprite names of a bundle from its text file and its SVG files, and checks a sprite
 * path against them. CheckSprite cuts the path at its last slash and asks SpritesOf; both lower
 * their names, so case does not matter.
 */
#include "tools/packer/icons/SpriteNames.h"

#include "engine/base/Format.h"
#include "engine/base/Strings.h"

std::set<std::string> SpritesOf(PackJob& job, std::string_view bundle) {
    std::string folder = bundle == "uis/theme"
                             ? "theme"
                             : "icons/" + std::string(bundle.substr(std::min(bundle.size(), std::size_t(4))));
    std::string list = folder == "theme" ? "theme/theme.txt" : folder + ".txt";
    std::set<std::string> names;
    if (job.Has(list)) {
        std::string text = job.Read(list).value_or("");
        for (std::string_view line : Split(text, '\n')) names.insert(Lower(line.substr(0, line.find(' '))));
    }
    for (const std::string& drawing : job.List(folder, ".svg"))
        names.insert(Lower(std::filesystem::path(drawing).stem().string()));
    return names;
}

std::string CheckSprite(PackJob& job, std::string_view path) {
    std::size_t cut = path.rfind('/');
    // Without a slash cut is npos and cut + 1 wraps to 0, so bundle is the whole path and fails
    // the uis/ check.
    std::string bundle = Lower(path.substr(0, cut)), name = Lower(path.substr(cut + 1));
    if (!StartsWith(bundle, "uis/")) return Format("\"{0}\" is no sprite: those lie below uis/", path);
    if (SpritesOf(job, bundle).contains(name)) return {};
    return Format("there is no sprite \"{0}\"", path);
}
