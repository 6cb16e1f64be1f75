/*
 * Checks two pools for plain objects: what is reset on reuse, what a second return does and when
 * an object is dropped. ObpoolMgr keeps types apart and voids old handles on return, while
 * ObjectPool calls the functions it was given on get and release.
 */
#include "game/core/resources/ObjectPool.h"
#include "game/core/resources/ObpoolMgr.h"

#include <gtest/gtest.h>

namespace {
struct Buff : ObpoolBase {
    int layers = 0;
    void ClearPool() override {
        ObpoolBase::ClearPool();
        layers = 0;
    }
};
struct Slow : Buff {};
}  // namespace

TEST(ObpoolMgr, ReturnedObjectsAreGoneForTheirHolders) {
    Ref<Buff> buff = ObpoolMgr::Get<Buff>();
    Buff* object = buff.Get();
    int uid = buff->uid;
    buff->layers = 3;
    buff->ReleasePool();
    EXPECT_FALSE(buff);
    ObpoolMgr::Return(buff);
    // Stored twice, the object would be handed out to both of the Get<Buff> calls below.
    ObpoolMgr::Return(object);  // once too often
    EXPECT_NE(ObpoolMgr::Get<Slow>().Get(), object);
    Ref<Buff> again = ObpoolMgr::Get<Buff>();
    EXPECT_EQ(again.Get(), object);
    EXPECT_EQ(again->layers, 0);
    EXPECT_NE(again->uid, uid);
    EXPECT_FALSE(buff);
    EXPECT_NE(ObpoolMgr::Get<Buff>().Get(), object);
}

TEST(ObjectPool, KeepsUpToItsLimit) {
    std::string calls;
    MerrowPool::ObjectPool<int> pool(1, {.onGet = [&](int& number) { number = 1; },
                                         .tryOnRelease = [](int& number) { return number != 7; },
                                         .onRelease = [&](int&) { calls += "back "; }});
    int *a = pool.Get(), *b = pool.Get();
    EXPECT_EQ(pool.CountActive(), 2);
    pool.Release(a);
    pool.Release(a);
    EXPECT_EQ(calls, "back ");
    *b = 7;
    pool.Release(b);  // refused: it stays with its holder
    *b = 2;
    // The release is accepted and onRelease runs, but a already fills the pool of one, so CountAll
    // falls from 2 to 1.
    pool.Release(b);  // one too many is destroyed
    EXPECT_EQ(calls, "back back ");
    EXPECT_EQ(pool.CountAll(), 1);
    EXPECT_EQ(pool.Get(), a);
    EXPECT_EQ(*a, 1);
    pool.Release(a);
}
