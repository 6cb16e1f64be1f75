/*
 * Turns resource ids and paths into bundle and asset names and makes nodes from the templates
 * found there. Ids pass through FindName, paths are cut at their last slash, and the CreateGoRes
 * forms meet in TakePooled, which loads the template and asks GopoolMgr for an object. CreateGo
 * makes a new node without the pools.
 */
#include "game/core/resources/ResMgr.h"

#include "game/core/tables/Resources.h"
#include "game/core/tables/TableResMgr.h"

ResMgr::AssetName ResMgr::FindName(std::uint32_t id) {
    // Id 0 is not looked up; like an id without a row it gives two empty names, which the callers
    // pass on to the load.
    Rec<ResGameResData> row = id ? GetRecordById<ResGameResData>(id) : nullptr;
    return row ? AssetName{row->path, row->name} : AssetName();
}

std::string_view ResMgr::GetBundlePath(std::string_view path) {
    std::size_t cut = path.rfind('/');
    return cut == path.npos ? std::string_view() : path.substr(0, cut);
}
// Without a slash rfind gives npos, and npos + 1 wraps to 0, so the whole path is the asset name
// while GetBundlePath gives an empty one.
std::string_view ResMgr::GetAssetPath(std::string_view path) { return path.substr(path.rfind('/') + 1); }

Ref<Node> ResMgr::CreateGo(std::uint32_t id, bool stay, Node* parent) {
    AssetName at = FindName(id);
    return CreateGo(at.bundle, at.name, stay, parent);
}

Ref<Node> ResMgr::CreateGo(std::string_view bundle, std::string_view name, bool stay, Node* parent) {
    auto prefab = LoadAsset<Prefab>(bundle, name, stay);
    return prefab ? prefab->Make(parent) : nullptr;
}

namespace {
// `place` is nothing, or a position and a direction.
template <class... Place>
Ref<GopoolRes> TakePooled(std::string_view bundle, std::string_view name, bool stay, Place... place) {
    auto prefab = ResMgr::LoadAsset<Prefab>(bundle, name, stay);
    if (!prefab) return nullptr;
    Ref<GopoolRes> object = GopoolMgr::Instance().Create(bundle, name, prefab, place...);
    // The load took a reference on the bundle. With no object to show for it, the caller has
    // nothing to give back, so it is released here.
    if (!object) ResMgr::Unload(prefab);
    return object;
}
}  // namespace

Ref<GopoolRes> ResMgr::CreateGoRes(std::uint32_t id, bool stay) {
    AssetName at = FindName(id);
    return TakePooled(at.bundle, at.name, stay);
}
Ref<GopoolRes> ResMgr::CreateGoRes(std::uint32_t id, bool stay, Vec3 position, Vec3 forward) {
    AssetName at = FindName(id);
    return TakePooled(at.bundle, at.name, stay, position, forward);
}
Ref<GopoolRes> ResMgr::CreateGoRes(std::string_view bundle, std::string_view name, bool stay) {
    return TakePooled(bundle, name, stay);
}
Ref<GopoolRes> ResMgr::CreateGoRes(std::string_view bundle, std::string_view name, Vec3 position, Vec3 forward) {
    return TakePooled(bundle, name, false, position, forward);
}
Ref<GopoolRes> ResMgr::CreateGoRes(std::string_view path, Vec3 position, Vec3 forward) {
    return TakePooled(GetBundlePath(path), GetAssetPath(path), false, position, forward);
}
Ref<GopoolRes> ResMgr::CreateRoleRes(std::string_view model) {
    // For "wolf" this is the asset "wolf" in that model's own bundle.
    return CreateGoRes(Format("{0}/{1}", ABBelong::animation, model), model);
}
void ResMgr::UnloadCreate(Ref<GopoolRes> object, bool immediately) {
    if (object) object->Return(immediately);
}

void ResMgr::UnloadAll(bool withStay) {
    // Pooled objects go before the bundles that their templates were loaded from.
    GopoolMgr::Instance().Clean();
    withStay ? ABManager::UnloadAll() : ABManager::UnloadUnStay();
}
