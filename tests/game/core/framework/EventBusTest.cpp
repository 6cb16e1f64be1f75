/*
 * Checks the two event buses, the scope that ends listeners together, and the singleton that drops
 * its listeners when cleaned. Listeners belong to an owner object and are called at once by Fire,
 * or by the next Update after Firedelay. The buses are shared by the whole process, so tests must
 * end their listeners, and the order of delivery differs between the buses.
 */
#include <gtest/gtest.h>

#include "game/core/framework/Scope.h"
#include "game/core/framework/Singleton.h"

namespace {
struct BusTest : testing::Test {
    std::string calls;
    std::unique_ptr<Object> a = std::make_unique<Object>(), b = std::make_unique<Object>(),
                            c = std::make_unique<Object>();
    // The listener holds the fixture's address, so it must be removed before the fixture dies; the
    // destructor sees to that.
    auto Note(std::string name) {
        return [this, name] { calls += name; };
    }
    // Reading also empties the record, so each check sees only the calls since the one before.
    std::string Take() { return std::exchange(calls, ""); }
    ~BusTest() override {
        for (Object* owner : {a.get(), b.get(), c.get()}) StopListening(owner);
    }
};
constexpr int id = 77, other = 78;
}  // namespace

TEST_F(BusTest, DeliversInTheOrderOfItsBus) {
    for (auto [owner, name] : {std::pair(a.get(), "a"), {b.get(), "b"}, {c.get(), "c"}}) {
        Notify::Event::Register(id, owner, Note(name));
        NotifyNet::Event::Register(id, owner, Note(name));
    }
    Notify::Event::Register(id, a.get(), Note("2"));
    Notify::Event::Fire(id);
    // Owners are served newest first, but the listeners of one owner stay together in the order
    // they were added, so 2 follows a.
    EXPECT_EQ(Take(), "cba2");
    NotifyNet::Event::Fire(id);
    EXPECT_EQ(Take(), "cba");
    Notify::Event::Firedelay(id);
    NotifyNet::Event::Firedelay(id);
    EXPECT_EQ(Take(), "");
    Notify::Event::Update();
    NotifyNet::Event::Update();
    // NotifyNet serves its owners newest first when fired at once and oldest first when delayed.
    EXPECT_EQ(Take(), "cba2abc");
}

TEST_F(BusTest, MergesDelayedRequests) {
    Notify::Event::Firedelay(id);  // nobody listens yet: dropped
    Notify::Event::Register(id, a.get(), [this] {
        calls += "7";
        Notify::Event::Firedelay(id);  // belongs to the next pump
    });
    Notify::Event::Update();
    EXPECT_EQ(Take(), "");
    Notify::Event::Register(other, b.get(), Note("8"));
    Notify::Event::Firedelay(id);
    Notify::Event::Firedelay(other);
    Notify::Event::Firedelay(id);
    Notify::Event::Update();
    // The id asked for twice runs once, after the other one. The request its listener makes
    // meanwhile waits for the next Update, and Degister then drops it.
    EXPECT_EQ(Take(), "87");
    Notify::Event::Degister(a.get());
    Notify::Event::Update();
    EXPECT_EQ(Take(), "");
}

TEST_F(BusTest, PayloadArrivesAtOnceAsTheKindAsked) {
    Notify::Event::Register(GameMsgID::E_GroupTab, a.get(),
                            [this](const GameNotify* tab) { calls += tab ? ToText(tab->intContent) : "none"; });
    // With a payload the delayed form delivers straight away; no Update is called here. A payload
    // of another kind, or none, reaches the listener as null.
    Notify::Event::Firedelay(GameMsgID::E_GroupTab, GameNotify(5, 0, false, "", nullptr));
    Notify::Event::Fire(GameMsgID::E_GroupTab, NotifyOnlineHour(3));
    Notify::Event::Fire(20003);
    EXPECT_EQ(Take(), "5nonenone");
}

TEST_F(BusTest, OwnersMayLeaveComeAndFailDuringDelivery) {
    for (bool later : {false, true}) {
        Notify::Event::Register(id, a.get(), Note("a"));
        Notify::Event::Register(id, b.get(), [this] {
            calls += "b";
            // The listener goes on using its captures after removing itself, so the bus must keep
            // it alive until it returns.
            Notify::Event::Degister(b.get());
            Notify::Event::Register(id, b.get(), Note("new"));
            a.reset();
        });
        Notify::Event::Register(id, b.get(), Note("never"));
        Notify::Event::Register(id, c.get(), [this] {
            calls += "c";
            throw Error("listener failed");
        });
        Log::SetQuiet(true);
        later ? (Notify::Event::Firedelay(id), Notify::Event::Update()) : Notify::Event::Fire(id);
        // The failure of c does not stop b. In the same delivery b's second listener is already
        // gone, its new one is not yet heard, and a died before its turn.
        EXPECT_EQ(Take(), "cb");
        Notify::Event::Fire(id);
        Log::SetQuiet(false);
        EXPECT_EQ(Take(), "newc");
        a = std::make_unique<Object>();
        StopListening(b.get());
        StopListening(c.get());
    }
}

TEST_F(BusTest, ScopeEndsEveryListenerAtOnce) {
    Signal<int> clicked;
    Scope scope;
    scope.Listen(GameMsgID::E_Redpoint, Note("game"));
    scope.Listen(Pb::CNetMsgID::E_UpdateCoin, Note("net"));
    scope.Listen(clicked, [this](int) { calls += "click"; });
    auto raiseAll = [&] {
        Notify::Event::Fire(GameMsgID::E_Redpoint);
        NotifyNet::Event::Fire(Pb::CNetMsgID::E_UpdateCoin);
        clicked.Raise(1);
    };
    raiseAll();
    EXPECT_EQ(Take(), "gamenetclick");
    scope.End();
    raiseAll();
    EXPECT_EQ(Take(), "");
    // An ended scope can be used again, and only the new listener is heard.
    scope.Listen(GameMsgID::E_Redpoint, Note("again"));
    raiseAll();
    EXPECT_EQ(Take(), "again");
}

namespace {
struct PlainManager : TSingleton<PlainManager> {
    int heard = 0;
    void Listen() {
        Notify::Event::Register(id, this, [this] { ++heard; });
        NotifyNet::Event::Register(id, this, &PlainManager::Clean);  // ends itself while it is called
    }
};
}  // namespace

TEST(Singleton, CleanGivesAFreshOneWithoutTheOldListeners) {
    PlainManager::Instance()->Listen();
    Ref<PlainManager> old = PlainManager::Instance();
    NotifyNet::Event::Fire(id);
    EXPECT_FALSE(old);
    // The old listener would write into a destroyed object if Clean had left it on this bus.
    Notify::Event::Fire(id);
    EXPECT_EQ(PlainManager::Instance()->heard, 0);
    PlainManager::Instance()->Clean();
}
