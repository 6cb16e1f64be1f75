/*
 * Drives the platform clock, the game's timers and the count-downs through time that the tests
 * make up. Clock reads the fixture's `real`, and Pass moves it, runs one frame and delivers the
 * queued events. Fetch plays a time server whose answer sets the game's date, and Enter plays a
 * player coming in; tests of new days and hours call them in that order. What the timers tell is
 * gathered in newDays and heard, while login, lastOnline and the lists are references into the
 * fake core, so writing to them changes what the timers see.
 */
#include <gtest/gtest.h>

#include "engine/device/Device.h"
#include "engine/device/Preferences.h"
#include "engine/device/Settings.h"
#include "engine/net/Http.h"
#include "engine/scene/Scene.h"
#include "game/core/framework/GameCountDown.h"
#include "game/core/framework/GameTimeGlobal.h"
#include "game/core/framework/PlatformTime.h"
#include "game/core/records/SGBaseTypeSignal.h"
#include "tests/OwnFolder.h"
#include "tests/game/support/FakeAboveCore.h"
#include "twins/account.h"
#include "twins/activities.h"

namespace {
DateTime At(std::string_view text) { return DateTime::Parse(text).value(); }

// A player in front of the game, on a clock that the test moves.
struct TimeTest : testing::Test {
    double real = 1000;
    bool& login = FakeCore().login;
    DateTime& lastOnline = FakeCore().lastOnline;
    List<Rec<SGEnrollRefreshOneCS>>& boxes = FakeCore().boxes;
    List<Rec<SGMedicineOneCS>>& medicines = FakeCore().medicines;
    int newDays = 0;
    int& resets = FakeCore().newDays;
    std::string heard;
    Object listener;
    Node* node = Node::Create("platform");
    PlatformTime* clock = node->Add<PlatformTime>();
    GameTimeGlobal* timers = node->Add<GameTimeGlobal>();

    // Read while the members are made, before the constructor body moves the device to a folder of
    // its own; the destructor needs it to go back.
    const std::filesystem::path dataBefore = Device::GetDataFolder();

    TimeTest() {
        // The folder comes first, so that Reload and Wipe work on this test's preferences and not
        // on those of the folder before.
        Device::SetDataFolder(OwnFolder("time"));
        Preferences::Reload();
        Preferences::Wipe();
        Clock::SetSources([this] { return real; }, {}, {});
        NotifyNet::Event::Register(Pb::CNetMsgID::E_Time_NewDay, &listener, [this] { ++newDays; });
        NotifyNet::Event::Register(Pb::CNetMsgID::E_Time_OneHour, &listener,
                                   [this](const SGBaseTypeSignal* hour) { heard += ToText(hour->signal_int) + " "; });
        NotifyNet::Event::Register(Pb::CNetMsgID::E_Time_NewWeak, &listener, [this](const SGBaseTypeSignal* weekday) {
            heard += "w" + ToText(weekday->signal_int) + " ";
        });
        Notify::Event::Register(GameMsgID::E_Newyear_Redrain, &listener, [this] { heard += "rain "; });
        Log::SetQuiet(true);
    }
    ~TimeTest() override {
        Log::SetQuiet(false);
        // The clock source holds `this`, and so does the web source after a Fetch. Both are
        // dropped here, since they would otherwise read `real` from a fixture that is gone.
        Clock::SetSources({}, {}, {});
        Http::SetSource({});
        Settings::Reload();
        FrameLoop::Clear();
        Device::SetDataFolder(dataBefore);
        Preferences::Reload();
    }
    // The time source says that it is this moment, and goes on from there.
    void Fetch(std::string_view text) {
        clock->SetSource(PlatformTime::SourceOf(0));
        Settings::Set("time.PlatformTime", "http://time.test");
        // `since` is fixed when Fetch is called, while `real` is read at each request. A server
        // set at 1000 and asked again at 1600 answers ten minutes later, so a repeated request
        // does not turn the clock back.
        Http::SetSource([this, date = At(text), since = real](const HttpRequest&) {
            return HttpAnswer{200, date.AddSeconds(real - since).Text()};
        });
        // ServerTime only starts the request; the frame in Pass(0) lets the answer arrive without
        // any time going by.
        clock->ServerTime();
        Pass(0);
    }
    // Calling it a second time plays a new start of the game, with whatever lastOnline then says.
    void Enter() {
        login = true;
        timers->InitData();
        Pass(0);
    }
    // The time moves before the frame, so the frame already sees it. However many seconds go by,
    // there is a single frame of 0.01 s, which makes a large value a jump, as after sleep. Both
    // queues are emptied before returning, so a test can check right away.
    void Pass(double seconds) {
        real += seconds;
        FrameLoop::Run(0.01);
        NotifyNet::Event::Update();
        Notify::Event::Update();
    }
    // How many new days were told since the last question; each runs the resets once.
    int NewDays() {
        EXPECT_EQ(resets, newDays);
        // `resets` is the fake core's own counter, so this sets it back there, in step with
        // newDays.
        resets = 0;
        return std::exchange(newDays, 0);
    }
    std::string Heard() { return std::exchange(heard, ""); }
};
}  // namespace

TEST_F(TimeTest, RunsWithRealTimeFromTheFetchedOne) {
    EXPECT_FALSE(clock->HasGotServerTime());
    Fetch("2024-05-03 12:00:00");
    EXPECT_TRUE(clock->HasGotServerTime());
    // Now() cuts to whole seconds but the rest is not lost: 2.6 shows as 2, and 0.5 more makes
    // 3.1, shown as 3. Had the 0.6 been dropped, it would still say 2.
    Pass(2.6);
    EXPECT_EQ(clock->Now(), At("2024-05-03 12:00:02"));
    Pass(0.5);
    EXPECT_EQ(clock->Now(), At("2024-05-03 12:00:03"));
}

TEST_F(TimeTest, MidnightIsToldOnceHoweverItPasses) {
    Fetch("2024-05-03 23:59:58");
    Enter();
    EXPECT_EQ(NewDays(), 1);  // the first day of a new player

    // Lands on 00:00:00 exactly, which already counts as the new day.
    Pass(2);  // while playing
    EXPECT_EQ(NewDays(), 1);
    EXPECT_EQ(clock->ZeroCloclTime(), At("2024-05-04 00:00:00"));
    Fetch("2024-05-03 23:59:50");  // corrected back: the same midnight comes again
    // 23:59:50 and 15 seconds is 00:00:05 on the 4th, a day that was told before the correction.
    Pass(15);
    EXPECT_EQ(NewDays(), 0);
    Fetch("2024-05-05 08:00:00");  // by a correction
    EXPECT_EQ(NewDays(), 1);
    // From 8:00 on the 5th to 8:00 on the 8th lie three midnights, told as one new day.
    Pass(3 * 86400);  // the device slept for days
    EXPECT_EQ(NewDays(), 1);

    // The program ends just after a midnight; the next start does not find it again.
    Pass(16 * 3600 + 1);
    // 8:00 on the 8th and 16 hours and a second make 00:00:01 on the 9th.
    EXPECT_EQ(NewDays(), 1);
    Enter();
    EXPECT_EQ(NewDays(), 0);

    lastOnline = At("2024-04-30 10:00");  // closed for days
    Enter();
    EXPECT_EQ(NewDays(), 1);
}

TEST_F(TimeTest, AFalseFutureDoesNotSwallowTheDaysToCome) {
    Fetch("2031-01-01 12:00:00");
    Enter();
    Fetch("2024-05-03 23:59:59");
    // Empties the counters of what the jump to 2031 and the way back have told, so that only the
    // midnight after it is counted below. That one must be told although 2031 was seen before it.
    NewDays();
    Pass(2);
    EXPECT_EQ(NewDays(), 1);
}

TEST_F(TimeTest, HoursAndWeeksAreToldWithTheirNumber) {
    Fetch("2024-05-03 19:59:59");  // a Friday
    Enter();
    // Drops what entering has told, so the next check sees the one hour alone.
    Heard();
    Pass(1);
    EXPECT_EQ(Heard(), "20 rain ");
    // After the game was closed there is no rain any more.
    lastOnline = At("2024-05-03 18:30");
    // Between 18:30 and 20:00 the hours 19 and 20 began, and both are made up for on entering.
    Enter();
    EXPECT_EQ(Heard(), "19 20 ");
    // A Monday, hence the 1. The jump tells hours as well, so the text is searched and not
    // compared.
    Fetch("2024-05-06 00:00:01");
    EXPECT_NE(Heard().find("w1 "), std::string::npos);
    // With nobody logged in a whole day goes by, midnight included, and nothing is told.
    login = false;
    Pass(86400);
    EXPECT_EQ(Heard(), "");
}

TEST_F(TimeTest, SourcesReadTheirAnswers) {
    // An empty `expected` stands for an answer that must be refused.
    struct Case {
        const char *source, *answer, *expected;
    } cases[] = {
        {"PlatformTime", "2024-05-03 23:59:58\n", "2024-05-03 23:59:58"},
        {"PlatformTime_BJ", "{\"time\": \"2024/5/3 1:02:03\"}", "2024-05-03 01:02:03"},
        {"PlatformTime_SN", "{\"sysTime2\":\"2024-05-03 01:02:03\",\"sysTime1\":\"x\"}", "2024-05-03 01:02:03"},
        {"PlatformTime_TB", R"({"api":"a","v":"*","ret":["ok::1"],"data":{"t":"1714694400123"}})",
         "2024-05-03 02:00:00"},
        {"PlatformTime_SelfNet", "0", "1970-01-01 08:00:00"},
        {"PlatformTime", "", ""},
        {"PlatformTime", "2024-13-03 23:59:58", ""},
        {"PlatformTime", "<html>2024-05-03 23:59:58", ""},
        {"PlatformTime_BJ", "no quotes", ""},
        {"PlatformTime_SelfNet", "12x", ""},
    };
    // The third source sets the zone two hours ahead. 1714694400123 ms is midnight UTC on 3 May
    // 2024, which PlatformTime_TB therefore reads as 02:00. PlatformTime_SelfNet does not follow
    // this zone: its 0 becomes 08:00.
    Clock::SetSources([this] { return real; }, {}, [](double) { return 2 * 3600; });
    for (const Case& c : cases) {
        // Set anew for each case, so a refused answer shows by leaving 2020 in place.
        clock->SetNow(At("2020-01-01"));
        clock->SetSource(*PlatformTime::FindSource(c.source));
        EXPECT_EQ(clock->ParseXml(c.answer), *c.expected != 0) << c.source << " " << c.answer;
        EXPECT_EQ(clock->Now().Text(), *c.expected ? c.expected : "2020-01-01 00:00:00");
    }
    EXPECT_STREQ(PlatformTime::SourceOf(3).name, "PlatformTime_SelfNet");
    // A number that has no source falls back to PlatformTime.
    EXPECT_STREQ(PlatformTime::SourceOf(77).name, "PlatformTime");
}

TEST_F(TimeTest, AsksAgainLessAndLessOften) {
    std::vector<double> asked;
    bool answers = false;
    Device::SetReachable(true);
    Settings::Set("time.PlatformTime", "http://time.test");
    Http::SetSource([&](const HttpRequest&) {
        // The time of each request is noted, so the gaps between them can be measured; `answers`
        // is read anew each time, which lets the test bring the server back up midway.
        asked.push_back(real);
        return answers ? HttpAnswer{200, "2024-05-03 12:00:00"} : HttpAnswer{500, "down"};
    });
    for (double end = real + 1300; real < end;) Pass(10);
    EXPECT_EQ(asked.size(), 3u);  // every 600 s while nobody answers
    EXPECT_FALSE(clock->HasGotServerTime());
    answers = true;
    asked.clear();
    // The first request comes some 500 s in, when the last wait of 600 is over. Then 1800, 3600
    // and 7200 follow, which ends near 13100, so 14000 s hold just four. Steps of 10 s are why the
    // gaps are allowed to be 20 off.
    for (double end = real + 14000; real < end;) Pass(10);
    ASSERT_EQ(asked.size(), 4u);
    EXPECT_NEAR(asked[1] - asked[0], 1800, 20);
    EXPECT_NEAR(asked[2] - asked[1], 3600, 20);
    EXPECT_NEAR(asked[3] - asked[2], 7200, 20);
    Device::SetReachable({});
}

TEST_F(TimeTest, BoxesAndMedicinesRunOut) {
    Fetch("2024-05-03 12:00:00");
    const auto stamp = [](std::string_view text) { return At(text).ToBinary(); };
    boxes.Add(Rec<SGEnrollRefreshOneCS>::Make());
    boxes[0]->type = 3;
    boxes[0]->spawn_interval = 600;
    // Gone at 11:55 with an interval of 600 s, the box is due at 12:05, which is 300 s after the
    // start.
    boxes[0]->last_die_time = stamp("2024-05-03 11:55:00");
    const auto medicine = [&](std::uint32_t seconds) {
        auto line = Rec<SGMedicineOneCS>::Make();
        line->id = 7;
        line->spawn_interval = seconds;
        line->last_die_time = stamp("2024-05-03 12:00:00");
        return line;
    };
    medicines.Add(medicine(60));
    timers->InitData();
    std::string news;
    Notify::Event::Register(GameMsgID::E_UpdateEnroll, &listener,
                            [&](const NotifyEnrollRefresh* box) { news += "box" + ToText(box->type) + " "; });
    Notify::Event::Register(GameMsgID::E_UpdateMedicine, &listener, [&] { news += "medicine "; });

    timers->RemoveMedicineRefresh(7);
    EXPECT_EQ(timers->GetMedicineLeftTime(7), 0);
    timers->AddMedicineRefresh(medicine(60));
    EXPECT_EQ(timers->GetMedicineLeftTime(7), 60);
    timers->AddMedicineRefresh(medicine(90));  // renewed, not doubled
    // Leaves 300 - 30 = 270 for the box and 90 - 30 = 60 for the medicine. Had the new 90 been
    // added to the old 60, 120 would be left.
    Pass(30);
    EXPECT_EQ(timers->GetEnrollRefreshLeftTime(3), 270);
    EXPECT_EQ(timers->GetMedicineLeftTimeStr(7), "00:01:00");
    news.clear();
    // 91 s after the start: the medicine ended at 90, and the box still has 209 to go, so the next
    // 210 end it.
    Pass(61);
    EXPECT_EQ(news, "medicine ");
    EXPECT_EQ(timers->GetMedicineLeftTime(7), 0);
    EXPECT_EQ(timers->GetMedicineLeftTimeStr(7), "");
    Pass(210);
    EXPECT_EQ(news, "medicine box3 ");
    Pass(1000);
    EXPECT_EQ(news, "medicine box3 ");
}

TEST_F(TimeTest, CountDownsEndOnceInGameTime) {
    auto* countDown = node->Add<GameCountDown>();
    std::string told;
    const auto note = [&](std::string name) {
        // The name is copied, since the callback lives on after note has returned; `told` is
        // shared, so all the callbacks write in one line. A plus means that the time ran out, a
        // minus that the timer was interrupted.
        return [&told, name](bool over) { told += name + (over ? "+ " : "- "); };
    };
    auto owner = std::make_unique<Object>();
    countDown->AddTimer(2, false, note("long"));
    countDown->AddTimer(1, false, [&](bool) {
        told += "short ";
        // Added from inside a callback with no time to wait, it still has to be left for the next
        // update: the first run tells "short " alone.
        countDown->AddTimer(0, true, note("new"));
    });
    countDown->AddTimer(1, false, owner.get(), note("never"));
    countDown->AddTimer(9, true, note("broken"));
    // The timer tied to this owner must stay silent from now on, though its second is still to
    // pass.
    owner.reset();
    const auto run = [&](double seconds) {
        FrameLoop::Run(seconds);
        countDown->UpdateImp();
        return std::exchange(told, "");
    };
    // With the scale at 0, five seconds of frames are no game time, so even the timers of one
    // second stay.
    Clock::SetScale(0);
    EXPECT_EQ(run(5), "");
    Clock::SetScale(1);
    EXPECT_EQ(run(1), "short ");
    EXPECT_EQ(run(0), "new+ ");
    // Ends only "broken", which was added with true. "long" was added with false and goes on to
    // its second second.
    countDown->Interrupt();
    EXPECT_EQ(run(0), "broken- ");
    EXPECT_EQ(run(1), "long+ ");
}
