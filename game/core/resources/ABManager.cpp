/*
 * Opens bundles under their lower-case names, loads assets from them and closes them again by
 * reference count. A load goes through LoadAbInfo, which registers the bundle and opens its
 * dependencies, and then to the bundle itself, which counts the references. When the count falls
 * to zero, the bundle lets go of its dependencies and closes at once or after a delay.
 * Asynchronous loads wait until UpdateImp, which has to be called again and again, delivers them.
 * All of this shares one BundleState.
 */
#include "game/core/resources/ABManager.h"

#include "engine/base/Log.h"
#include "engine/base/Strings.h"
#include "engine/scene/Describe.h"
#include "game/core/resources/AssetPath.h"
#include "game/core/resources/IdleTimer.h"

namespace {
struct BundleState {
    std::map<std::string, Rec<AssetBundleInfo>, std::less<>> LoadedAB;
    // Leads from a loaded asset back to its bundle, so that Unload needs no name. The pointers are
    // raw: Forget and AssetBundleInfo::Unload must remove an entry before its asset or bundle
    // goes.
    std::unordered_map<const Asset*, AssetBundleInfo*> holders;
    std::vector<Rec<AssetBundleInfo>> LoadAsynAB;
    std::shared_ptr<Manifest> manifest;
    bool manifestTried = false;
};
BundleState& Own() {
    static BundleState* state = new BundleState;
    return *state;
}

const Manifest* GetManifest() {
    // The flag is set before the attempt, so a manifest that failed to load is not tried again on
    // every call.
    if (!std::exchange(Own().manifestTried, true)) ABManager::TryReLoadManifest();
    return Own().manifest.get();
}

void AddLoading(const Rec<AssetBundleInfo>& info) {
    std::vector<Rec<AssetBundleInfo>>& loading = Own().LoadAsynAB;
    if (std::find(loading.begin(), loading.end(), info) == loading.end()) loading.push_back(info);
}

std::shared_ptr<Bundle> OpenFile(const std::string& name) { return Bundle::Open(AssetPath::GetBundlePath(name)); }
}  // namespace

// ---- One bundle

// One that a map change closed is counted on by the resident bundles that need it, and may go with them while it waits.
AssetBundleInfo::~AssetBundleInfo() { IdleTimer::Stop(this); }

std::shared_ptr<Asset> AssetBundleInfo::LoadAsset(std::string_view name, const std::type_info& type) {
    if (!bundle) return nullptr;
    Key key{Lower(name), type};
    auto known = loadObjDic.find(key);
    std::shared_ptr<Asset> asset = known != loadObjDic.end() ? known->second : bundle->Load(name, type);
    if (!asset) return nullptr;
    Keep(key, asset);
    // Counted for an asset known already as well: two loads of the same name need two releases.
    AddRef(1);
    return asset;
}

void AssetBundleInfo::Keep(const Key& key, const std::shared_ptr<Asset>& asset) {
    loadObjDic[key] = asset;
    Own().holders[asset.get()] = this;
}

void AssetBundleInfo::Forget(const Asset* asset) {
    std::erase_if(loadObjDic, [&](const auto& entry) { return entry.second.get() == asset; });
    Own().holders.erase(asset);
}

void AssetBundleInfo::LoadAssetAsyn(std::string_view name, const std::type_info& type,
                                    std::function<void(std::shared_ptr<Asset>)> callback) {
    Key key{Lower(name), type};
    if (!bundle) Log::Error("加载bundle失败:{0}", bundleName);
    // LoadAsset settles both cases: null without a bundle, else the known asset with its
    // reference.
    if (!bundle || loadObjDic.contains(key)) return callback(LoadAsset(name, type));
    for (AsynABObjects& loading : mAsynRequestList)
        if (loading.key == key) return loading.callback.push_back(std::move(callback));
    // Later callers for the same key join this request, so three of them cause one load and, in
    // UpdateLoad, three references.
    mAsynRequestList.push_back({key, bundle->LoadSlowly(name, type), {}});
    mAsynRequestList.back().callback.push_back(std::move(callback));
}

bool AssetBundleInfo::UpdateLoad() {
    // Runs backwards, so that erasing an entry does not shift those still to be visited, and
    // requests that a callback appends wait for the next step.
    for (std::size_t i = mAsynRequestList.size(); i-- > 0;) {
        if (!mAsynRequestList[i].request->IsDone()) continue;
        AsynABObjects done = std::move(mAsynRequestList[i]);
        mAsynRequestList.erase(mAsynRequestList.begin() + std::ptrdiff_t(i));
        std::shared_ptr<Asset> asset = done.request->Get();
        // When the bundle was closed while the request ran, the callbacks still get the asset, but
        // it is neither kept nor counted.
        if (asset && bundle) {
            Keep(done.key, asset);
            // Counts for all callbacks before the first one runs; otherwise one that gives its
            // asset back at once could close the bundle under the others.
            AddRef(int(done.callback.size()));
        }
        for (auto& callback : done.callback) Guard("loaded asset", [&] { callback(asset); });
    }
    return !mAsynRequestList.empty();
}

void AssetBundleInfo::AddRef(int count) {
    bool first = refCount == 0;
    refCount += count;
    if (!first) return;
    IdleTimer::Stop(this);
    // A held bundle has one reference on each dependency, however high its own count: going from 0
    // to 3 adds 1 to each, from 3 to 5 nothing.
    for (const Rec<AssetBundleInfo>& depend : dependAbList) depend->AddRef(1);
}

void AssetBundleInfo::SubRef(int count, bool immediately) {
    // Without this a surplus release would take the references on the dependencies away a second
    // time.
    if (refCount == 0) return;
    refCount = std::max(refCount - count, 0);
    if (refCount > 0) return;
    // Copied, because Unload may drop the last holder of this object, and dependAbList with it.
    List<Rec<AssetBundleInfo>> depends = dependAbList;
    if (immediately)
        Unload();
    else
        IdleTimer::Start(this, ABManager::ABMaxStayTime, [this] { Unload(); });
    for (const Rec<AssetBundleInfo>& depend : depends) depend->SubRef(1, immediately);
}

void AssetBundleInfo::Unload() {
    IdleTimer::Stop(this);
    // Coming from SubRef the count is 0 and SubRef itself releases the dependencies; when closed
    // by force, a held bundle has to do it here.
    List<Rec<AssetBundleInfo>> held = refCount > 0 ? dependAbList : List<Rec<AssetBundleInfo>>();
    refCount = 0;
    for (const auto& [key, asset] : loadObjDic) Own().holders.erase(asset.get());
    loadObjDic.clear();
    bundle = nullptr;
    auto entry = Own().LoadedAB.find(bundleName);
    // The name may be gone from the map or belong to a newer object by now, which must stay
    // registered.
    if (entry == Own().LoadedAB.end() || entry->second.Get() != this) return;
    Rec<AssetBundleInfo> self = entry->second;  // may be the last one who holds it
    Own().LoadedAB.erase(entry);
    for (const Rec<AssetBundleInfo>& depend : held) depend->SubRef(1, false);
}

// A bundle that was opened for another's sake looks for its own dependencies when it is asked for itself; being held
// already, it holds them at once.
void AssetBundleInfo::FindDependencies() {
    if (std::exchange(m_knowsDependencies, true)) return;
    const Manifest* manifest = GetManifest();
    if (!manifest) return;
    for (const std::string& name : manifest->GetAllDependencies(bundleName)) {
        if (name == bundleName) continue;
        Rec<AssetBundleInfo>& depend = Own().LoadedAB[name];
        if (!depend) {
            depend = Rec<AssetBundleInfo>::Make(name, stay);
            depend->bundle = OpenFile(name);
        }
        dependAbList.Add(depend);
        if (refCount > 0) depend->AddRef(1);
    }
}

// ---- All of them

Rec<AssetBundleInfo> ABManager::Find(std::string_view bundle) {
    auto found = Own().LoadedAB.find(Lower(bundle));
    return found == Own().LoadedAB.end() ? nullptr : found->second;
}

Rec<AssetBundleInfo> ABManager::LoadAbInfo(std::string_view bundle, bool stay) {
    std::string name = Lower(bundle);
    Rec<AssetBundleInfo> info = Find(name);
    if (!info) {
        info = Rec<AssetBundleInfo>::Make(name, stay);
        Own().LoadedAB[name] = info;
        info->FindDependencies();
        info->bundle = OpenFile(name);
    }
    // Does nothing for a bundle made just above; it serves one that was open already as a
    // dependency or through AddLoadedAb.
    info->FindDependencies();
    return info;
}

std::shared_ptr<Asset> ABManager::LoadObject(std::string_view bundle, std::string_view name, const std::type_info& type,
                                             bool stay) {
    if (bundle.empty() || name.empty()) return nullptr;
    return LoadAbInfo(bundle, stay)->LoadAsset(name, type);
}

void ABManager::LoadObjectAsyn(std::string_view bundle, std::string_view name, const std::type_info& type, bool stay,
                               std::function<void(std::shared_ptr<Asset>)> callback) {
    if (bundle.empty() || name.empty()) return callback(nullptr);
    Rec<AssetBundleInfo> info = LoadAbInfo(bundle, stay);
    // Harmless when the callback comes at once: the next UpdateImp finds no request and drops the
    // entry.
    AddLoading(info);
    info->LoadAssetAsyn(name, type, std::move(callback));
}

Rec<AssetBundleInfo> ABManager::AddLoadedAb(std::string_view name, std::shared_ptr<Bundle> bundle, bool stay) {
    // If the name is registered already, that bundle gets the reference and the one passed in is
    // let go.
    Rec<AssetBundleInfo> info = Find(name);
    if (!info) {
        info = Rec<AssetBundleInfo>::Make(Lower(name), stay);
        info->bundle = std::move(bundle);
        Own().LoadedAB[info->bundleName] = info;
    }
    info->AddRef(1);
    return info;
}

void ABManager::Unload(const std::shared_ptr<Asset>& asset, bool immediately) {
    auto holder = Own().holders.find(asset.get());
    if (holder == Own().holders.end()) return;
    Rec<AssetBundleInfo> info = Find(holder->second->bundleName);
    // Held by more than its bundle and the caller, it is still in use and will be given back again.
    if (immediately && asset.use_count() <= 2) info->Forget(asset.get());
    info->SubRef(1, immediately);
}

void ABManager::UnLoadGo(std::string_view bundle, int count, bool immediately) {
    Rec<AssetBundleInfo> info = Find(bundle);
    if (info && count > 0) info->SubRef(count, immediately);
}

void ABManager::UnloadWhere(const std::function<bool(const AssetBundleInfo&)>& chosen) {
    // Unload erases from LoadedAB, so the loop needs a list of its own, which also keeps the
    // objects alive meanwhile.
    std::vector<Rec<AssetBundleInfo>> all;
    for (const auto& [name, info] : Own().LoadedAB) all.push_back(info);
    for (const Rec<AssetBundleInfo>& info : all)
        if (chosen(*info)) info->Unload();
}
void ABManager::UnloadAll() {
    UnloadWhere([](const AssetBundleInfo&) { return true; });
}
void ABManager::UnloadUnStay() {
    UnloadWhere([](const AssetBundleInfo& info) { return !info.stay; });
    // The others stay open until they are used and released again, also those that only the unloaded ones held.
    for (const auto& [name, info] : Own().LoadedAB) IdleTimer::Stop(info.Get());
}

void ABManager::TryReLoadManifest() {
    std::string path = AssetPath::TryGetManifest(AssetPath::bundleConfig);
    std::shared_ptr<Bundle> bundle = Bundle::Open(path);
    if (!bundle) Log::Error("manifestBundle==null,{0}", path);
    Own().manifestTried = true;
    Own().manifest = bundle ? bundle->Load<Manifest>("AssetBundleManifest") : nullptr;
    if (!Own().manifest) Log::Error("manifest==null");
}

void ABManager::UpdateImp() {
    // Taken out first, because callbacks may start new loads, which add to LoadAsynAB during the
    // loop.
    std::vector<Rec<AssetBundleInfo>> loading = std::move(Own().LoadAsynAB);
    Own().LoadAsynAB.clear();
    for (const Rec<AssetBundleInfo>& info : loading)
        if (info->UpdateLoad()) AddLoading(info);
}

// ---- For scripts

namespace {
std::vector<std::string> AllBundles() {
    return GetManifest() ? GetManifest()->GetBundles() : std::vector<std::string>();
}

// Opens every bundle ahead of its use. Those that were not open yet become resident.
void CacheBundleList() {
    for (const std::string& name : AllBundles()) ABManager::LoadAbInfo(name, true);
}

bool IsBundleCacheOK() {
    // The manifest is asked for first, as all_of over an empty list would report success without
    // one.
    return GetManifest() && std::ranges::all_of(AllBundles(), [](const std::string& name) {
               const Rec<AssetBundleInfo> info = ABManager::Find(name);
               return info && info->bundle;
           });
}

void DescribeBundles(ClassInfo& info) {
    Class<ABManager>(info).function("CacheBundleList", &CacheBundleList).function("IsBundleCacheOK", &IsBundleCacheOK);
}
[[maybe_unused]] const bool described = (Classes::Register("ABManager", typeid(ABManager), DescribeBundles), true);
}  // namespace
