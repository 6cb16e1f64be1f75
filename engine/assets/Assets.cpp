/*
 * Turns asset paths into bundles and assets: Load cuts the path, Open finds the bundle's file and
 * the bundle does the rest. When the program starts, this code also registers the loader for
 * prefabs and gives the scenes theirs, which goes through Load like any other request.
 */
#include "engine/assets/Assets.h"

#include "engine/base/Clock.h"
#include "engine/base/Log.h"
#include "engine/base/Strings.h"
#include "engine/scene/Scene.h"

namespace {
std::filesystem::path& Folder() {
    static std::filesystem::path folder;
    return folder;
}
std::function<std::filesystem::path(std::string_view)>& Locator() {
    static std::function<std::filesystem::path(std::string_view)> locator;
    return locator;
}

// The name handed to the template is the bundle's file name and the asset, such as "fxs/fire". A
// tree that cannot be read gives null, which the bundle reports as a broken asset.
std::shared_ptr<Asset> LoadPrefab(Bundle& bundle, std::string_view name, std::string xml) {
    std::string file = bundle.GetFile().filename().string() + "/" + std::string(name);
    std::shared_ptr<Template> tree = Template::Read(xml, file);
    return tree ? std::make_shared<Prefab>(std::move(tree)) : nullptr;
}
[[maybe_unused]] const bool prefabKnown = AssetKind::Register<Prefab>(".xml", LoadPrefab);

// The scene "T1_Forest" is the asset of that name in the bundle "scenes/t1_forest".
[[maybe_unused]] const bool scenesLoad = [] {
    Scenes::SetLoader([](std::string_view scene) {
        auto prefab = Assets::Load<Prefab>(Format("scenes/{0}/{0}", scene));
        return prefab ? prefab->GetTemplate() : nullptr;
    });
    return true;
}();
}  // namespace

void Assets::SetFolder(std::filesystem::path folder) { Folder() = std::move(folder); }
void Assets::SetLocator(std::function<std::filesystem::path(std::string_view)> locator) {
    Locator() = std::move(locator);
}

// Opening asks the disk whether the file was replaced. A page names the same bundle hundreds of times, so that is asked
// once a frame.
std::shared_ptr<Bundle> Assets::Open(std::string_view bundle) {
    struct Opened {
        std::weak_ptr<Bundle> bundle;
        std::int64_t frame = 0;
    };
    static std::map<std::string, Opened> opened;
    const std::string name = Lower(bundle);
    // The memory below is keyed by this full path and not by the bundle's name, so a new folder or
    // locator takes effect at once, even within a frame.
    const std::filesystem::path file = Locator() ? Locator()(name) : Folder() / name;
    Opened& last = opened[file.string()];
    std::shared_ptr<Bundle> found = last.frame == Clock::FrameCount() ? last.bundle.lock() : nullptr;
    if (!found) found = Bundle::Open(file);
    // Only a weak pointer is kept, so this memory holds no bundle open. A failed opening leaves it
    // empty, and the next call tries again.
    last = {found, Clock::FrameCount()};
    return found;
}

std::shared_ptr<Asset> Assets::Load(std::string_view path, const std::type_info& type) {
    // The last slash divides bundle and asset: "uis/uiatlas/panel" gives "uis/uiatlas" and
    // "panel".
    std::size_t cut = path.rfind('/');
    if (cut == path.npos) {
        Log::Error("the asset path {0} names no bundle", path);
        return nullptr;
    }
    std::shared_ptr<Bundle> bundle = Open(path.substr(0, cut));
    return bundle ? bundle->Load(path.substr(cut + 1), type) : nullptr;
}
