/*
 * Create finds or makes the pool for a bundle and asset, takes an object from it and shows it.
 * Return gives the object back and, when the pool has none left in use, ends the pool at once or
 * starts its idle timer. TryClean checks again that the pool is idle before End clears it and
 * gives back its references on the bundle. UpdateImp has to be called regularly, or no idle pool
 * ever comes due.
 */
#include "game/core/resources/GopoolMgr.h"

#include "engine/base/Log.h"
#include "engine/base/Strings.h"
#include "engine/scene/Scene.h"
#include "game/core/resources/ABManager.h"
#include "game/core/resources/IdleTimer.h"

// Lives behind a unique_ptr, so its address holds while the map changes; objects point to it, and
// IdleTimer knows it by that address.
struct GopoolRes_PoolData {
    std::pair<std::string, std::string> key;
    NodePool<GopoolRes> objects;
    int loadedCount = 0;  // takes, each with a reference on the bundle
};

// ---- One object

void GopoolRes::AddChild(Ref<GopoolRes> attached) {
    if (attached && attached != this) child.push_back(attached);
}

void GopoolRes::Return(bool immediately) {
    // Returning a child may return this object too. The Ref then reads as empty, which prevents a
    // second return.
    Ref<GopoolRes> self = this;
    // The list is emptied before the walk, so two objects attached to each other do not call each
    // other forever.
    for (const Ref<GopoolRes>& attached : std::exchange(child, {}))
        if (attached) attached->Return(immediately);
    if (self) GopoolMgr::Instance().Return(*this, immediately);
}

// ---- All pools

GopoolMgr& GopoolMgr::Instance() {
    static Ref<GopoolMgr> instance;
    if (instance) return *instance;
    Node* node = Node::Create("GopoolMgr");
    Scenes::Keep(*node);
    instance = node->Add<GopoolMgr>();
    instance->cradle = Node::Create("New", node);
    instance->cradle->Show(false);
    return *instance;
}

GopoolRes_PoolData& GopoolMgr::PoolOf(std::string_view bundle, std::string_view name,
                                      const std::shared_ptr<Prefab>& prefab) {
    Key key{Lower(bundle), Lower(name)};
    // An existing pool keeps the template it was made with; the one passed now is not used.
    std::unique_ptr<GopoolRes_PoolData>& pool = poolPrefabDic[key];
    if (pool) return *pool;
    auto make = [this, prefab]() -> Node* {
        Node* made = prefab && cradle ? prefab->Make(cradle.Get()) : nullptr;
        if (!made) return nullptr;
        // Hidden before it leaves the hidden cradle, so it is not visible below the manager in
        // between.
        made->Show(false);
        made->SetParent(&GetNode(), false);
        return made;
    };
    pool.reset(new GopoolRes_PoolData{key, {GetNode(), make}});
    return *pool;
}

Ref<GopoolRes> GopoolMgr::Take(GopoolRes_PoolData& pool) {
    GopoolRes* object = pool.objects.Take();
    if (!object) return nullptr;
    object->pool = &pool;
    // Attachments of the previous user must not go back with the new one.
    object->child.clear();
    // Return does not lower this: one object taken three times counts 3, and End gives back 3
    // references.
    ++pool.loadedCount;
    IdleTimer::Stop(&pool);
    return object;
}

Ref<GopoolRes> GopoolMgr::Create(std::string_view bundle, std::string_view name,
                                 const std::shared_ptr<Prefab>& prefab) {
    Ref<GopoolRes> object = Take(PoolOf(bundle, name, prefab));
    if (object) object->obj()->Show(true);
    return object;
}

Ref<GopoolRes> GopoolMgr::Create(std::string_view bundle, std::string_view name, const std::shared_ptr<Prefab>& prefab,
                                 Vec3 position, Vec3 forward) {
    Ref<GopoolRes> object = Take(PoolOf(bundle, name, prefab));
    if (!object) return object;
    // Placed before it is shown, so it does not appear where its last user left it.
    object->obj()->SetPosition(position);
    object->obj()->SetForward(forward);
    object->obj()->Show(true);
    return object;
}

void GopoolMgr::Return(GopoolRes& object, bool immediately) {
    GopoolRes_PoolData* pool = object.pool;
    if (!pool || !pool->objects.Return(object)) return;
    if (pool->objects.GetUsedCount() > 0) return;
    // The key is copied here and in the timer's function, because both lead to the end of the pool
    // that owns it. The timer looks the pool up again by key when it comes due.
    if (immediately)
        TryClean(Key(pool->key));
    else
        IdleTimer::Start(pool, ObjMaxStayTime, [this, key = pool->key] { TryClean(key); });
}

void GopoolMgr::InsertPrefabDic(std::string_view bundle, std::string_view name, const std::shared_ptr<Prefab>& prefab,
                                int count) {
    PoolOf(bundle, name, prefab).objects.Fill(count);
}

void GopoolMgr::TryClean(const Key& key) {
    auto pool = poolPrefabDic.find(key);
    if (pool == poolPrefabDic.end() || pool->second->objects.GetUsedCount() > 0) return;
    // Out of the map before End runs, so whatever End sets off finds no half-ended pool under this
    // key.
    std::unique_ptr<GopoolRes_PoolData> ended = std::move(pool->second);
    poolPrefabDic.erase(pool);
    End(std::move(ended));
}

void GopoolMgr::End(std::unique_ptr<GopoolRes_PoolData> pool) {
    // A timer left behind would still carry this address as its owner after the memory is freed.
    IdleTimer::Stop(pool.get());
    pool->objects.Clear();
    ABManager::UnLoadGo(pool->key.first, pool->loadedCount, true);
    // One of its objects may be in the middle of its return, so the memory stays until the next frame.
    FrameLoop::Post([ended = std::shared_ptr<GopoolRes_PoolData>(std::move(pool))] {});
}

void GopoolMgr::Clean() {
    for (auto& [key, pool] : std::exchange(poolPrefabDic, {})) End(std::move(pool));
}

void GopoolMgr::CleanUnused() {
    // TryClean erases from the map, so the keys are gathered first.
    std::vector<Key> keys;
    for (const auto& [key, pool] : poolPrefabDic) keys.push_back(key);
    for (const Key& key : keys) TryClean(key);
}

void GopoolMgr::UpdateImp() {
    IdleTimer::Update();
    ABManager::UpdateImp();
}

void GopoolMgr::Destroyed() { Clean(); }
