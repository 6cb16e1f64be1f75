#pragma once
// Pooled scene objects: effects, damage numbers, head bars, drops, models. One pool for each template; an object that
// is given back is hidden and kept. A pool that nobody used for a while goes with its objects and its hold on the
// bundle. Game code takes them through ResMgr::CreateGoRes.
#include <map>
#include <memory>
#include <string>

#include "engine/assets/Assets.h"
#include "engine/scene/NodePool.h"

struct GopoolRes_PoolData;

// One object while somebody has it. A Ref to it reads as empty once it was returned, also when it was taken again.
class GopoolRes : public Lease {
public:
    const Ref<Node>& obj() const { return GetNode(); }  // empty when somebody destroyed it

    // Returns what is attached to it, then itself. With `immediately` an idle pool goes at once.
    void Return(bool immediately = false);
    void AddChild(Ref<GopoolRes> attached);  // goes back together with it

    template <class T>
    Ref<T> AddComponent() {
        return obj()->template GetOrAdd<T>();
    }
    template <class T>
    Ref<T> GetComponent() const {
        return obj() ? obj()->template Get<T>() : nullptr;
    }
    template <class T>
    Ref<T> GetComponentInChildren(bool includeInactive = false) const {
        return obj() ? obj()->template GetBelow<T>(includeInactive) : nullptr;
    }

private:
    friend class GopoolMgr;
    std::vector<Ref<GopoolRes>> child;
    GopoolRes_PoolData* pool = nullptr;
};

class GopoolMgr : public Component {
public:
    static constexpr int ObjMaxStayTime = 10;  // seconds that an idle pool is kept
    static GopoolMgr& Instance();

    // Below the manager's node where the pool left it, or at a place in the world with its face turned to `forward`;
    // shown. The template was just loaded: the pool takes over that reference. Null when it makes no node.
    Ref<GopoolRes> Create(std::string_view bundle, std::string_view name, const std::shared_ptr<Prefab>& prefab);
    Ref<GopoolRes> Create(std::string_view bundle, std::string_view name, const std::shared_ptr<Prefab>& prefab,
                          Vec3 position, Vec3 forward);
    void Return(GopoolRes& object, bool immediately);
    // Makes free objects in advance.
    void InsertPrefabDic(std::string_view bundle, std::string_view name, const std::shared_ptr<Prefab>& prefab,
                         int count);
    void Clean();        // all pools, with what is in use
    void CleanUnused();  // the idle ones

    // From the root's step: ends idle pools, bundles and atlases, and hands out what was loaded.
    static void UpdateImp();

    void Destroyed() override;

private:
    using Key = std::pair<std::string, std::string>;  // lower-case bundle and asset
    GopoolRes_PoolData& PoolOf(std::string_view bundle, std::string_view name, const std::shared_ptr<Prefab>& prefab);
    Ref<GopoolRes> Take(GopoolRes_PoolData& pool);
    void TryClean(const Key& key);
    void End(std::unique_ptr<GopoolRes_PoolData> pool);

    std::map<Key, std::unique_ptr<GopoolRes_PoolData>> poolPrefabDic;
    Ref<Node> cradle;  // hidden: what is made here waits with its hooks until it is taken
};
