#include "game/core/resources/AssetPath.h"

#include "engine/assets/Assets.h"
#include "engine/base/Format.h"
#include "engine/base/Strings.h"
#include "engine/device/Device.h"

std::map<std::string, std::string, std::less<>> AssetPath::lstlocalBundles;

namespace {
// Scenes and what templates refer to come from the same files as everything else.
[[maybe_unused]] const bool located = [] {
    Assets::SetLocator([](std::string_view bundle) { return AssetPath::GetBundlePath(bundle); });
    return true;
}();
}  // namespace

std::string AssetPath::PackageName() { return Device::GetIdentifier(); }

// The same for the whole run, whether the folder is there or not: what vanishes during play is written again there.
std::string AssetPath::PersistDataPath() { return Device::GetDataFolder().string(); }
std::string AssetPath::persistBundleCfgDataPath() { return Format("{0}/{1}", PersistDataPath(), bundleConfig); }
std::string AssetPath::loadPath() { return Format("{0}/{1}", Device::GetPackageFolder().string(), bundleConfig); }
std::string AssetPath::gameDBPath() { return PersistDataPath() + "/gameData"; }
std::string AssetPath::gameDBPathCache() { return PersistDataPath() + "/.gameDataCache"; }

// Of a phone, the storage that all applications share.
static std::string BackupsOf(std::string_view application) {
    constexpr const char* shared = "/storage/emulated/0";
    std::error_code error;
    if (std::filesystem::is_directory(shared, error)) return Format("{0}/AndroidCache/{1}/backup", shared, application);
    return Format("{0}-backup/{1}", AssetPath::PersistDataPath(), application);
}
std::string AssetPath::gameDBPathBackUp() { return BackupsOf(PackageName()); }
std::string AssetPath::oldbackupFolderPath() { return BackupsOf("important"); }

std::string AssetPath::GetBundlePath(std::string_view bundle) {
    std::string name = Lower(bundle);
    auto local = lstlocalBundles.find(name);
    if (local != lstlocalBundles.end()) return persistBundleCfgDataPath() + "/" + local->second;
    return loadPath() + "/" + name;
}

void AssetPath::InitBundlepath(const std::map<std::string, AssetHashCfg>& bundles) {
    lstlocalBundles.clear();
    for (const auto& [name, bundle] : bundles)
        if (bundle.isPersistPath)
            lstlocalBundles[name] = Format("{0}{1}{2}", bundle.abname, bundle_split_affix, bundle.version);
}
