#pragma once
// Open bundles with the references that callers hold on them. Each successful load holds one until it is released; a
// bundle that nobody holds stays open for a while, in case it is wanted again. Resident ones survive every map change.
// Game code loads through ResMgr; pools, pages and atlases give back here.
#include <functional>
#include <map>
#include <memory>
#include <string>
#include <string_view>
#include <typeindex>
#include <vector>

#include "engine/assets/Bundle.h"
#include "engine/base/Rec.h"

class AssetBundleInfo {
public:
    AssetBundleInfo(std::string name, bool stay) : bundleName(std::move(name)), stay(stay) {}
    ~AssetBundleInfo();

    const std::string bundleName;
    const bool stay;                 // resident
    std::shared_ptr<Bundle> bundle;  // null when it did not open
    int refCount = 0;                // of callers, and one of each dependent that is held itself
    List<Rec<AssetBundleInfo>> dependAbList;

    // Adds a reference when the asset is there.
    std::shared_ptr<Asset> LoadAsset(std::string_view name, const std::type_info& type);
    void LoadAssetAsyn(std::string_view name, const std::type_info& type,
                       std::function<void(std::shared_ptr<Asset>)> callback);
    void AddRef(int count);
    void SubRef(int count, bool immediately);
    void Unload();  // whatever its references; the assets that somebody still holds stay usable

private:
    friend class ABManager;
    using Key = std::pair<std::string, std::type_index>;  // lower-case name and kind
    struct AsynABObjects {
        Key key;
        std::shared_ptr<AssetRequest> request;
        std::vector<std::function<void(std::shared_ptr<Asset>)>> callback;
    };
    void FindDependencies();
    void Keep(const Key& key, const std::shared_ptr<Asset>& asset);
    void Forget(const Asset* asset);
    bool UpdateLoad();  // whether requests remain

    std::map<Key, std::shared_ptr<Asset>> loadObjDic;
    std::vector<AsynABObjects> mAsynRequestList;
    bool m_knowsDependencies = false;
};

class ABManager {
public:
    static constexpr int ABMaxStayTime = 30;  // seconds that a released bundle stays open

    // Opens it with all that it depends on; adds no reference.
    static Rec<AssetBundleInfo> LoadAbInfo(std::string_view bundle, bool stay);
    static std::shared_ptr<Asset> LoadObject(std::string_view bundle, std::string_view name, const std::type_info& type,
                                             bool stay);
    // The callback comes at once when the asset is loaded already, else from a later step; with null when it fails.
    static void LoadObjectAsyn(std::string_view bundle, std::string_view name, const std::type_info& type, bool stay,
                               std::function<void(std::shared_ptr<Asset>)> callback);
    // Registers a bundle that the caller opened itself, with one reference.
    static Rec<AssetBundleInfo> AddLoadedAb(std::string_view name, std::shared_ptr<Bundle> bundle, bool stay);

    // Gives back one reference. With `immediately` asset and bundle go at once when nobody else holds them.
    static void Unload(const std::shared_ptr<Asset>& asset, bool immediately);
    // Gives back those of templates that nodes were made of.
    static void UnLoadGo(std::string_view bundle, int count, bool immediately);
    static void UnloadAll();
    static void UnloadUnStay();  // all but resident ones

    static void TryReLoadManifest();
    static void UpdateImp();                                    // hands out what was loaded meanwhile
    static Rec<AssetBundleInfo> Find(std::string_view bundle);  // null when it is not open

private:
    friend class AssetBundleInfo;
    static void UnloadWhere(const std::function<bool(const AssetBundleInfo&)>& chosen);
};
