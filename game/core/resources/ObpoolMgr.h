#pragma once
// Plain objects that are used again instead of being made anew: skills in progress, buffs, head bars, count-downs.
// A Ref to one reads as empty once it was returned, also when it has been taken again since.
//
//     class BuffBase : public ObpoolBase { … };
//     Ref<BuffBase> buff = ObpoolMgr::Get<BuffBase>();
//     ObpoolMgr::Return(buff);
#include <deque>

#include "engine/base/Object.h"

class ObpoolBase : public Object {
public:
    int uid = 0;  // while it is in use; 0 in the pool

    virtual void Init();       // at every taking
    virtual void ClearPool();  // at every return: let go here of what it holds
    virtual void ReleasePool();

private:
    friend class ObpoolMgr;
    std::deque<ObpoolBase*>* m_pool = nullptr;  // of its exact class
};

class ObpoolMgr {
public:
    template <class T>
    static Ref<T> Get() {
        static std::deque<ObpoolBase*> pool;  // those that were free for the longest time come first
        T* object = pool.empty() ? new T : static_cast<T*>(pool.front());
        if (!pool.empty()) pool.pop_front();
        object->m_pool = &pool;
        object->Init();
        return object;
    }
    // An object that is not in use is passed over.
    static void Return(Ref<ObpoolBase> object);
    static int CountInUse();  // of all classes
};
