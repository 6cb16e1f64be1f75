#pragma once
// Where the game's files lie: packaged and downloaded bundles, saves, their cache and their backups.
#include <map>
#include <string>
#include <string_view>

struct AssetHashCfg {  // one bundle, as the update list or the device has it
    std::string abname;
    std::string md5;
    std::int64_t length = 0;     // bytes
    bool isPersistPath = false;  // a downloaded copy
    std::string version;
};

class AssetPath {
public:
    static constexpr std::string_view bundle_split_affix = "#";  // between a downloaded bundle and its version
    static constexpr std::string_view bundleConfig =
        "gameassetbundle";  // the bundles' folder, and the manifest's bundle

    static std::string PackageName();
    static std::string PersistDataPath();
    static std::string persistBundleCfgDataPath();  // downloaded bundles
    static std::string loadPath();                  // packaged bundles
    static std::string gameDBPath();                // saves
    static std::string gameDBPathCache();
    // Outside the game's own data, so that it outlives a reinstallation.
    static std::string gameDBPathBackUp();
    static std::string oldbackupFolderPath();  // where older versions kept theirs

    // The file of a bundle: the downloaded one where there is one, else the packaged one.
    static std::string GetBundlePath(std::string_view bundle);
    static std::string TryGetManifest(std::string_view bundle) { return GetBundlePath(bundle); }
    // Takes over which bundles were downloaded; the others go back to their packaged files.
    static void InitBundlepath(const std::map<std::string, AssetHashCfg>& bundles);

private:
    static std::map<std::string, std::string, std::less<>> lstlocalBundles;  // bundle to file name
};

// Folders of the bundles by kind of asset. A bundle is named by a folder and further parts: "uiprefabs/uiheadbar".
struct ABBelong {
    static constexpr std::string_view lua = "luascripts", animation = "animations", data = "datas/comm",
                                      TMText = "prefabs/tmtext", TMPText = "prefabs/tmptext",
                                      prefabbattle = "prefabs/battle", prefabmap = "prefabs/map", map = "maps",
                                      material = "materials", texture = "textures", sprite = "sprites", skin = "skills",
                                      tables = "tableres", model = "models", audio = "audios", fxs = "fxs",
                                      buff = "buffs", scene = "scenes", skillJson = "datas/skill",
                                      uiprefab = "uiprefabs", uisprite = "uisprites", uiatlas = "uis/uiatlas",
                                      loading = "uis/loading", chipicon = "uis/chipicon", halficon = "uis/halficon",
                                      headicon = "uis/headicon", itemicon = "uis/itemicon";
};
