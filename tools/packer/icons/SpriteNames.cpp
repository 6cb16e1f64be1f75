#include "tools/packer/icons/SpriteNames.h"

#include "engine/base/Format.h"
#include "engine/base/Strings.h"

namespace {
bool ListHas(PackJob& job, const std::string& file, std::string_view name) {
    if (!job.Has(file)) return false;
    std::string text = job.Read(file).value_or("");
    for (std::string_view line : Split(text, '\n'))
        if (Lower(line.substr(0, line.find(' '))) == name) return true;
    return false;
}
}  // namespace

std::string CheckSprite(PackJob& job, std::string_view path) {
    std::size_t cut = path.rfind('/');
    std::string bundle = Lower(path.substr(0, cut)), name = Lower(path.substr(cut + 1));
    if (!StartsWith(bundle, "uis/")) return Format("\"{0}\" is no sprite: those lie below uis/", path);
    std::string folder = bundle == "uis/theme" ? "theme" : "icons/" + bundle.substr(4);
    if (ListHas(job, folder == "theme" ? "theme/theme.txt" : folder + ".txt", name)) return {};
    for (const std::string& drawing : job.List(folder, ".svg"))
        if (Lower(std::filesystem::path(drawing).stem().string()) == name) return {};
    return Format("there is no sprite \"{0}\"", path);
}
