#pragma once
// Where game code gets assets and scene objects. An asset is named by a resource id (a row of the resource table), by
// its path "bundle/asset", or by both parts apart.
//
// Each successful load holds one reference on the asset's bundle; who loads an asset releases it once with Unload.
// With `stay` the bundle survives the map change, which ends all others.
#include "engine/assets/Assets.h"
#include "game/core/resources/ABManager.h"
#include "game/core/resources/AssetPath.h"
#include "game/core/resources/GopoolMgr.h"

class ResMgr {
public:
    template <class T>
    static std::shared_ptr<T> LoadAsset(std::uint32_t id, bool stay = false) {
        AssetName at = FindName(id);
        return LoadAsset<T>(at.bundle, at.name, stay);
    }
    template <class T>
    static std::shared_ptr<T> LoadAsset(std::string_view path) {
        return LoadAsset<T>(GetBundlePath(path), GetAssetPath(path), false);
    }
    template <class T>
    static std::shared_ptr<T> LoadAsset(std::string_view bundle, std::string_view name, bool stay = false) {
        return std::static_pointer_cast<T>(ABManager::LoadObject(bundle, name, typeid(T), stay));
    }
    // The callback gets null when there is no such asset.
    template <class T>
    static void LoadAssetAsyn(std::string_view bundle, std::string_view name, bool stay,
                              std::function<void(std::shared_ptr<T>)> callback) {
        ABManager::LoadObjectAsyn(bundle, name, typeid(T), stay, [callback](const std::shared_ptr<Asset>& asset) {
            callback(std::static_pointer_cast<T>(asset));
        });
    }
    // Animators lie with the model: bundle "animations/wolf", asset "wolf" + tag.
    template <class T>
    static std::shared_ptr<T> LoadAnim(std::string_view model, std::string_view tag) {
        return LoadAsset<T>(Format("{0}/{1}", ABBelong::animation, model), Format("{0}{1}", model, tag));
    }
    static void Unload(const std::shared_ptr<Asset>& asset, bool immediately = false) {
        ABManager::Unload(asset, immediately);
    }

    // New nodes, below a parent or in the current scene. Empty when there is no such template.
    static Ref<Node> CreateGo(std::uint32_t id, bool stay = false, Node* parent = nullptr);
    static Ref<Node> CreateGo(std::string_view bundle, std::string_view name, bool stay = false,
                              Node* parent = nullptr);

    // Nodes from the pools, given back by UnloadCreate. Empty when there is no such template.
    static Ref<GopoolRes> CreateGoRes(std::uint32_t id, bool stay = false);
    static Ref<GopoolRes> CreateGoRes(std::uint32_t id, bool stay, Vec3 position, Vec3 forward);
    static Ref<GopoolRes> CreateGoRes(std::string_view bundle, std::string_view name, bool stay = false);
    static Ref<GopoolRes> CreateGoRes(std::string_view bundle, std::string_view name, Vec3 position, Vec3 forward);
    static Ref<GopoolRes> CreateGoRes(std::string_view path, Vec3 position, Vec3 forward);
    static Ref<GopoolRes> CreateRoleRes(std::string_view model);
    static void UnloadCreate(Ref<GopoolRes> object, bool immediately = false);

    // At a map change: all pooled objects, and all bundles but the resident ones.
    static void UnloadAll(bool withStay = false);

    static std::string_view GetBundlePath(std::string_view path);  // before the last "/"
    static std::string_view GetAssetPath(std::string_view path);   // after it

private:
    struct AssetName {
        std::string bundle, name;
    };
    static AssetName FindName(std::uint32_t id);
};
