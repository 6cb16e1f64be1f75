// The checks at the door: age, and the time of the network.
#include <gtest/gtest.h>

#include "engine/device/Settings.h"
#include "engine/scene/Scene.h"
#include "game/core/framework/AntiAddictionSys.h"
#include "game/core/framework/spare/DateTimeHelper.h"
#include "tests/engine/Harness.h"
#include "tests/engine/net/TestServer.h"
#include "tests/game/support/FakeAboveCore.h"
#include "tests/game/support/FakeAbovePlayer.h"

namespace {
struct EntryTest : EngineTest {
    // Settings are shared by the whole process, so the values set by a test are dropped here even
    // when it fails.
    ~EntryTest() override { Settings::Reload(); }
};
}  // namespace

TEST_F(EntryTest, OnlyAdultsMayPlay) {
    // The code decides first and the age only for some codes: 1095 lets 18 play and turns 8 away
    // with a message, while 1001 refuses without one.
    struct Case {
        const char *code, *age;
        bool plays, told;
    } cases[] = {{"500", "18", true, false},
                 {"1095", "18", true, false},
                 {"1095", "8", false, true},
                 {"1001", "18", false, false}};
    for (const Case& c : cases) {
        Settings::Set("agegate.code", c.code);
        Settings::Set("agegate.age", c.age);
        bool plays = false;
        FakeCore().verifiedAdult = false;
        FakePlayerPages().told.clear();
        // The flag starts as false, so an answer that never comes counts as a refusal.
        Node::Create("gate")->Add<AntiAddictionSys>()->StartAnti([&](bool may) { plays = may; });
        RunFrame();
        EXPECT_EQ(plays, c.plays) << c.code;
        EXPECT_EQ(FakeCore().verifiedAdult, c.plays) << c.code;
        EXPECT_EQ(FakePlayerPages().told.size(), c.told ? 1u : 0u) << c.code;
        FrameLoop::Clear();
    }
}

TEST_F(EntryTest, AsksTimeServersInTurn) {
    TestServer good([](TestServer::Connection& c) { c.Write("\n60433 24-05-03 15:59:58 50 0 0 541.1 UTC(NIST) *\n"); });
    int closedPort = 0;
    {
        // The temporary server is gone when the statement ends, which leaves a port number where
        // nobody listens.
        closedPort = TestServer([](TestServer::Connection&) {}).GetPort();
    }
    Settings::Set("time.daytime", Format("127.0.0.1:{0} 127.0.0.1:{1}", closedPort, good.GetPort()));
    // The closed port is skipped and the second server answers 15:59:58 UTC, which is eight hours
    // later in Beijing.
    EXPECT_EQ(DateTimeHelper::GetBeijingTime().Text(), "2024-05-03 23:59:58");
    // 58 seconds of the 60.5 have passed, and the remaining 2.5 are cut to 2.
    EXPECT_EQ(DateTimeHelper::GetSeconds(DateTime::Parse("2024-05-03 23:59:00")->Ticks(), 60.5), 2u);
    Settings::Set("time.daytime", "");
    EXPECT_EQ(DateTimeHelper::GetBeijingTime().Text(), "2016-01-01 00:00:00");
}
