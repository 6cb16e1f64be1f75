/*
 * Turns the text of a manifest entry into a sorted map from each bundle to its direct needs, which
 * the getters copy out.
 */
#include "engine/assets/Bundle.h"
#include "engine/base/Strings.h"

// One line for each bundle: its name, then the bundles it needs.
class ManifestReader {
public:
    static std::shared_ptr<Asset> Read(Bundle&, std::string_view, std::string text) {
        auto manifest = std::make_shared<Manifest>();
        for (std::string_view line : Split(text, '\n')) {
            std::vector<std::string_view> names = Split(line, ' ');
            // The line "ui fonts common" stores fonts and common under ui. The test keeps front()
            // off a blank line, and the last line for a name wins.
            if (!line.empty()) manifest->bundles[std::string(names.front())].assign(names.begin() + 1, names.end());
        }
        return manifest;
    }
};

namespace {
const bool known = AssetKind::Register<Manifest>(".manifest", ManifestReader::Read);
}

std::vector<std::string> Manifest::GetBundles() const {
    std::vector<std::string> names;
    for (const auto& [name, needs] : bundles) names.push_back(name);
    return names;
}

std::vector<std::string> Manifest::GetDependencies(std::string_view bundle) const {
    auto found = bundles.find(bundle);
    return found == bundles.end() ? std::vector<std::string>() : found->second;
}

std::vector<std::string> Manifest::GetAllDependencies(std::string_view bundle) const {
    std::vector<std::string> all = GetDependencies(bundle);
    // The list grows while it is walked, so an index is used where an iterator would go stale. If
    // a needs b, and b needs c and a, then b is followed by c and a is skipped, which also ends
    // circles.
    for (std::size_t i = 0; i < all.size(); ++i)
        for (std::string& next : GetDependencies(all[i]))
            if (next != bundle && std::find(all.begin(), all.end(), next) == all.end()) all.push_back(std::move(next));
    return all;
}
