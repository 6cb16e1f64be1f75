#pragma once
// A pool of plain objects with a limit and hooks: those that were given back last are taken first. Attribute sets need
// none, being plain values.
//
//     inline MerrowPool::ObjectPool<RoleAttackTrigger> triggers(10000, {.onRelease = &RoleAttack::OnClear});
#include <functional>
#include <memory>
#include <unordered_set>
#include <vector>

namespace MerrowPool {

template <class T>
class ObjectPool {
public:
    struct Hooks {
        std::function<std::unique_ptr<T>()> create = [] { return std::make_unique<T>(); };
        std::function<void(T&)> onGet = {};
        std::function<bool(T&)> tryOnRelease = {};  // false: the pool does not take it back, its holder keeps it
        std::function<void(T&)> onRelease = {};
    };
    // Keeps at most so many free objects; what comes above that is destroyed.
    explicit ObjectPool(std::size_t maxSize = 10000, Hooks hooks = {}) : hooks(std::move(hooks)), maxSize(maxSize) {}

    // Belongs to the taker until Release.
    T* Get() {
        std::unique_ptr<T> object;
        if (free.empty()) {
            object = hooks.create();
            ++countAll;
        } else {
            object = std::move(free.back());
            free.pop_back();
            inside.erase(object.get());
        }
        if (hooks.onGet) hooks.onGet(*object);
        return object.release();
    }
    // An object that is free already is passed over.
    void Release(T* object) {
        if (!object || inside.contains(object)) return;
        if (hooks.tryOnRelease && !hooks.tryOnRelease(*object)) return;
        if (hooks.onRelease) hooks.onRelease(*object);
        std::unique_ptr<T> back(object);
        if (free.size() >= maxSize) {
            --countAll;
            return;
        }
        inside.insert(object);
        free.push_back(std::move(back));
    }
    void Clear() {
        countAll -= CountInactive();
        inside.clear();
        free.clear();
    }
    int CountAll() const { return countAll; }  // made and not destroyed
    int CountInactive() const { return int(free.size()); }
    int CountActive() const { return countAll - CountInactive(); }

private:
    Hooks hooks;
    std::size_t maxSize;
    std::vector<std::unique_ptr<T>> free;
    std::unordered_set<T*> inside;
    int countAll = 0;
};

}  // namespace MerrowPool
