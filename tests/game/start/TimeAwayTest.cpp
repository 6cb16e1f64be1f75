// Time away pays exactly once, in the whole game: whatever the clock does and wherever the program ends.
#include "engine/base/Files.h"
#include "engine/device/Device.h"
#include "engine/device/Preferences.h"
#include "game/core/framework/PlatformTime.h"
#include "game/core/records/SGShopRefreshCS.h"
#include "game/features/activities/ActivitySys.h"
#include "game/features/activities/events/Activity7DaySys.h"
#include "game/features/activities/events/TurnTableSys.h"
#include "game/features/activities/welfare/FreeBoxes.h"
#include "game/features/hosting/MapHostSys.h"
#include "game/features/modes/OfflineRewardSys.h"
#include "game/fight/maps/MapSceneSys.h"
#include "game/fight/maps/course/BattleCourse.h"
#include "game/fight/roles/Monster.h"
#include "game/fight/roles/RoleManager.h"
#include "game/fight/roles/data/RoleData.h"
#include "game/player/activities/ActivityEntries.h"
#include "game/player/ads/AdController.h"
#include "game/player/items/CDropTempCS.h"
#include "game/player/maps/TimeAway.h"
#include "game/start/GameStart.h"
#include "tests/game/core/records/FailingDisk.h"
#include "tests/game/support/FakeVideo.h"
#include "tests/game/support/GameTest.h"
#include "twins/account.h"
#include "twins/activities.h"

namespace {
constexpr double hour = 3600, day = 24 * hour;
constexpr std::uint32_t whetstone = 210001;  // one for each minute away
constexpr std::uint32_t whiteMap = 600011;
// Far more steps than a test uses up, so the disk does not fail until KillAfter lowers the number.
constexpr int neverFails = 1'000'000;

// Collecting once after the launch settles what that start owed, so a test begins with no unpaid
// minutes and can count from zero.
class TimeAwayTest : public GameTest {
protected:
    // The disk has to be in place before Launch, so that the game's own start already writes
    // through it.
    TimeAwayTest() {
        CNetSys::disk = &disk;
        deviceStart += 10 * hour;
        Launch(30);
        Collect();
    }
    // The game ends while the disk is still set; the pointer is cleared before the member it
    // points to is destroyed.
    ~TimeAwayTest() override {
        EndGame();
        CNetSys::disk = nullptr;
    }

    // Other open pages are closed first, so the page is opened afresh even if it was showing
    // already.
    static void OpenPage() {
        CGameRoot::CloseAllOverlapState();
        OfflineRewardSys::OpenOfflineSys(false);
    }
    // Each answers the minutes that were paid.
    static int Take() {
        // One whetstone is paid for each minute, so the growth of the stock is the number of
        // minutes: 120 more stones mean two hours.
        const int before = Net().GetItemNum(whetstone);
        OfflineRewardSys::Instance()->TakeRewards();
        return Net().GetItemNum(whetstone) - before;
    }
    static int Collect() { return OpenPage(), Take(); }

    // The maps are put in the bag before they are handed to hosting, so a test may start it
    // without owning any.
    static void StartHosting(int maps) {
        Net().AddItemOne(whiteMap, maps);
        Net().StartOfflineHostMaps({Rec<SGKeyValue>::Make(SGReward(whiteMap, maps, 1))}, {}, {}, {});
    }

    // The program is killed after so many steps of the disk, and started again. False when all was written by then.
    bool KillAfter(int steps, const std::function<void()>& action) {
        // Writes still waiting from earlier are flushed here, so the steps counted below belong to
        // the action alone.
        Net().SaveQueued();
        disk.SetLeft(steps);
        action();
        // Two frames and a flush let the action's delayed writes reach the disk inside the count.
        RunFrames(2);
        Net().SaveQueued();
        // Both the failure and the preferences are noted before EndGame, because an orderly end
        // writes the preferences too, which a killed program could not do. After a cut the noted
        // text is put back; otherwise the ending's own text stays.
        const bool cut = disk.HasFailed();
        const std::filesystem::path preferences = Device::GetDataFolder() / "preferences.txt";
        const std::string atTheKill = ReadFile(preferences).value_or("");
        EndGame();
        Preferences::Reload();
        if (cut) WriteFile(preferences, atTheKill);
        Preferences::Has("");  // the title reads them before a set is completed
        // The new start needs a working disk, so the limit is lifted before Restart and not after
        // it.
        disk.SetLeft(neverFails);
        Restart();
        return cut;
    }
    FailingDisk disk{FailingDisk::Killed, neverFails};
};
}  // namespace

TEST_F(TimeAwayTest, AClaimThatIsCutShortAnywhereHasPaidOrCanBeMadeAgain) {
    std::set<bool> outcomes;
    // Each pass allows the disk one step more, from a kill at the first write up to the pass in
    // which all is written. That last pass is checked too, and then ends the loop.
    for (int steps = 0, cut = true; cut; ++steps) {
        session.Sleep(2 * hour);
        RunFrames(3);
        const int stones = Net().GetItemNum(whetstone);
        const std::uint64_t coins = Net().GetCoin();
        cut = KillAfter(steps, Collect);
        const bool paid = Net().GetItemNum(whetstone) >= stones + 120;
        // Coins and stones come from one claim, so one without the other would show a half-written
        // payment.
        EXPECT_EQ(Net().GetCoin() > coins, paid) << steps;
        // An unpaid claim must still be worth its 120 minutes and a paid one nothing. This also
        // settles the claim, so the next pass starts level.
        EXPECT_NEAR(Collect(), paid ? 0 : 120, 1) << steps;
        outcomes.insert(paid);
    }
    // Both outcomes must have occurred, or the kills did not fall on both sides of the moment of
    // payment.
    EXPECT_EQ(outcomes.size(), 2u);
}

TEST_F(TimeAwayTest, HostingThatIsCutShortAnywhereLosesAndDoublesNothing) {
    // Maps in the bag and maps in hosting are added up, so a move between the two leaves the sum
    // alone, while a loss or a double changes it. Reading the first row is enough, as StartHosting
    // hosts one kind.
    const auto countMaps = [] {
        const auto& hosted = Net().GetOfflineHostMaps(1);
        return Net().GetItemNum(whiteMap) + (hosted.empty() ? 0 : int(hosted[0]->value));
    };
    Net().AddItemOne(AppHelper::ticket_yuzhe, 50);
    Net().AddHomeHostCount(50);
    for (int steps = 0, cut = true; cut; ++steps) {
        // After a cut the hosting may still be there, and is then used again instead of starting a
        // second one.
        if (!Net().GetInOfflineHost()) StartHosting(3);
        Net().EndOfflineHost();
        // The ticket and the host count must fall together. With 50 tickets and 52 hosts left the
        // difference is -2, and 49 and 51 give -2 again; writing one alone would shift it.
        const int maps = countMaps(), spare = Net().GetItemNum(AppHelper::ticket_yuzhe) - Net().GetLastMapHostNum();
        cut = KillAfter(steps, [] {
            Net().TakeOutOfflineHostRewards();
            Net().ReduceHomeHostCount(AppHelper::ticket_yuzhe);
        });
        EXPECT_EQ(countMaps(), maps) << steps;
        EXPECT_EQ(Net().GetItemNum(AppHelper::ticket_yuzhe) - Net().GetLastMapHostNum(), spare) << steps;
    }
}

TEST_F(TimeAwayTest, LootThatIsCutShortOnItsWayLiesInExactlyOneBag) {
    constexpr std::uint32_t sword = 510106, pink = 4;
    const auto countIn = [](const List<SGReward>& bag, std::uint32_t id) {
        const auto row = std::ranges::find(bag, id, &SGReward::id);
        return row == bag.end() ? 0 : row->count;
    };
    // A sword is a piece of its own in the equipment bag but a counted row in the two temporary
    // lists, so pieces and row counts are added up.
    const auto countSwords = [&] {
        const CDropTempCS& temporary = CDropTempCS::Current();
        return std::ranges::count(Net().bagEquipCS->array, sword, [](const auto& piece) { return piece->id; }) +
               countIn(temporary.list, sword) + countIn(temporary.waiting, sword);
    };
    std::set<std::int64_t> outcomes;
    for (int steps = 0, cut = true; cut; ++steps) {
        // Each pass starts from the same two maps and two swords, saved before the kill so that
        // they are there after it.
        CDropTempCS::Current().Clean();
        CDropTempCS::Current().Merge({{whiteMap, 2}, {sword, 2, pink}});
        Preferences::Save();
        const int owned = Net().GetItemNum(whiteMap);
        const auto swords = countSwords();
        cut = KillAfter(steps, [] {
            // Room for one of two swords forces a split: one moves to the bag and the other has to
            // stay behind, and the sum must hold even then.
            Net().bagEquipCS->capacity = Net().bagEquipCS->array.Count() + 1;  // for one of the swords
            CDropTempCS::Current().TakeAll(false);
            Preferences::Save();  // as anything may, before the records are written
        });
        const auto left = countIn(CDropTempCS::Current().list, whiteMap);
        EXPECT_EQ(Net().GetItemNum(whiteMap) + left, owned + 2) << steps;
        EXPECT_EQ(countSwords(), swords) << steps;
        // Either both maps still lie there or both were taken, so the values seen are 2 and 0.
        outcomes.insert(left);
    }
    EXPECT_EQ(outcomes.size(), 2u);
}

TEST_F(TimeAwayTest, ASpinThatIsCutShortAnywhereLeavesTheTicketOrThePrize) {
    const auto countTickets = [] { return Net().GetItemNum(AppHelper::table_item); };
    std::set<bool> outcomes;
    Net().AddItemOne(AppHelper::table_item, 50);
    for (int steps = 0, cut = true; cut; ++steps) {
        CGameRoot::CloseAllOverlapState();
        TurnTableSys::OpenSys();
        // A prize left by the pass before is taken first, or it would be counted as the prize of
        // this spin.
        if (TurnTableSys::HasWaitingPrize()) RunFrames(2), Tap("TakeBtn");
        CGameRoot::CloseAllOverlapState();
        TurnTableSys::OpenSys();
        const int tickets = countTickets();
        Tap("GoBtn");
        RunSeconds(2.4);  // the ticket goes when the wheel stops
        // The steps are counted from just before the wheel stops, so the kills fall around the
        // exchange of ticket for prize.
        cut = KillAfter(steps, [this] { RunUntil(TurnTableSys::HasWaitingPrize); });
        // A waiting prize counts as one: of 50 tickets, either 50 remain and no prize waits, or 49
        // remain and one does.
        EXPECT_EQ(countTickets() + TurnTableSys::HasWaitingPrize(), tickets) << steps;
        outcomes.insert(TurnTableSys::HasWaitingPrize());
    }
    EXPECT_EQ(outcomes.size(), 2u);
}

// Watched, or skipped with a card that has so many skips.
TEST_F(TimeAwayTest, AVideoThatIsCutShortAnywhereHasCostAndPaidOrNeither) {
    const auto ask = [] {
        AdController::Instance()->ShowPosAds(AdType::SignUp, [] { Net().AddMoney(CoinType::Diamond, 1000); });
    };
    const auto countChances = [] { return AdController::Instance()->adLastNum(); };
    FakeVideo video;
    // The round without a card comes first, because the card bought for the second round is not
    // taken away again.
    for (const bool hasCard : {false, true}) {
        std::set<bool> outcomes;
        if (hasCard) Net().BuyMonthCard(MonthCardType::CardForever);
        for (int steps = 0, cut = true; cut; ++steps) {
            session.Sleep(60);  // the pause after a video
            RunFrames(3);
            const std::uint64_t diamonds = Net().GetDiamond();
            const int chances = countChances(), skips = Net().GetMonthCardFreeNum();
            // Whether this one is free is asked beforehand, since the day's count that decides it
            // changes with the payment.
            const bool free = AdController::IsFree(AdController::Instance()->TotalDayAd());
            // The video is brought up to its loaded state before the counting, so the kill falls
            // on the reward and not on the loading.
            if (!hasCard && !free) {
                ask();
                video.Tell(VideoNews::Loaded);
                RunFrame(15);
            }
            cut = KillAfter(steps, [&] {
                hasCard || free ? ask() : video.Tell(VideoNews::Verified);
                RunFrames(4);
            });
            const bool paid = Net().GetDiamond() > diamonds;
            EXPECT_EQ(countChances(), chances - paid) << steps;
            // A skip is used up when there is a card, the turn was not free anyway and the
            // diamonds arrived; in the other cases the number stays.
            EXPECT_EQ(Net().GetMonthCardFreeNum(), skips - (hasCard && !free && paid)) << steps;
            outcomes.insert(paid);
        }
        EXPECT_EQ(outcomes.size(), 2u);
    }
}

TEST_F(TimeAwayTest, ALampsBossWhoFallsAsTheProgramEndsLeavesLightAndLootOrNeither) {
    const auto boss = [] { return BattleCourse::Instance()->GetBoss(); };
    std::set<bool> outcomes;
    for (int steps = 0, cut = true; cut; ++steps) {
        // The main map's number moves on when its boss falls, so it is read anew in each pass and
        // a later change means that the lamp was lit.
        const std::uint32_t lamp = Net().GetMainMapId();
        BattleCourse::Instance()->ChallengeMainMap();
        ASSERT_TRUE(RunUntil([lamp] { return IsPlaying() && MapSceneSys::Instance()->mapid == lamp; }));
        BattleCourse::Instance()->SearchBoss();
        ASSERT_TRUE(RunUntil([&] { return boss() && boss()->CanPicked() && !RoleManager::IsGamePause(); }));
        // The temporary bag is emptied and saved, so whatever lies in it after the restart was
        // dropped by this boss.
        CDropTempCS::Current().Clean();
        Preferences::Save();
        cut = KillAfter(steps, [&] {
            boss()->ChangeHP(-boss()->m_roleData->HP);
            RunFrames(3);
        });
        const bool isLit = Net().GetMainMapId() != lamp;
        EXPECT_EQ(!CDropTempCS::Current().list.empty(), isLit) << steps;
        outcomes.insert(isLit);
    }
    EXPECT_EQ(outcomes.size(), 2u);
}

TEST_F(TimeAwayTest, AKillOnThePageOrDuringItsVideoLosesNoHour) {
    Restart(3 * hour);
    // With no steps allowed, the first write already fails; neither opening the page nor starting
    // its video may use up the three hours.
    KillAfter(0, OpenPage);
    KillAfter(0, [this] {
        OpenPage();
        Tap("WatchAdBtn");
    });
    EXPECT_NEAR(Collect(), 180, 1);
}

TEST_F(TimeAwayTest, HoursThatTheDeviceSleepsWithThePageOpenArePaid) {
    Restart(hour);
    OpenPage();
    session.Sleep(2 * hour);
    RunFrame();
    // Take claims from the page that is already open: one hour from before it opened and two slept
    // through make 180 minutes.
    EXPECT_NEAR(Take(), 180, 1);
    EXPECT_EQ(Collect(), 0);
}

// Four hours bring two bundles, each needing one place. The first visit has room and opens both;
// the second finds one place for two pieces, and both bundles stay closed while the minutes are
// still paid.
TEST_F(TimeAwayTest, EquipmentThatFindsNoRoomStaysInItsBundles) {
    constexpr std::uint32_t blueBundle = 410009, sword = 510956, pink = 4;  // a bundle for two hours away
    const int bundles = Net().GetItemNum(blueBundle);
    Restart(4 * hour);
    const int room = Net().GetLastBagEquipCapacity();
    Collect();
    EXPECT_EQ(Net().GetLastBagEquipCapacity(), room - 2);
    Restart(4 * hour);
    Net().AddItemOne(sword, Net().GetLastBagEquipCapacity() - 1, pink);
    EXPECT_NEAR(Collect(), 240, 1);
    EXPECT_EQ(Net().GetItemNum(blueBundle), bundles + 2);
}

TEST_F(TimeAwayTest, NoHourIsPaidTwiceOrWithheldByTurningTheClock) {
    const int limit = Net().GetMaxOfflineTime();
    // The first turns put the clock at 10, 0 and 15 minutes; ten were paid, so five are new. Then
    // 195, 15 and 255 follow, of which 60 lie beyond 195. With T as the time before the jumps by
    // days, the visits are at T+3d, T+6d, T, T+2h, T+3d and T+6d+1h: the days' ends stay paid, yet
    // the two hours after T count.
    const struct {
        double turn;
        // The minutes due at this visit; a negative number means that the page is not opened at
        // all.
        int minutes;
        const char* what;
    } visits[] = {
        {600, 10, "ten minutes ahead"},
        {-600, 0, "back"},
        {900, 5, "five of these are new"},
        {3 * hour, 180, "hours ahead"},
        {-3 * hour, 0, "back"},
        {4 * hour, 60, "one hour is new"},
        {3 * day, limit, "days ahead"},
        {3 * day, limit, "and further"},
        {-6 * day, 0, "back"},
        {2 * hour, 120, "he earns from now on"},
        {3 * day - 2 * hour, 0, "the first of those days again"},
        {3 * day + hour, 60, "and an hour beyond the second"},
        {3000 * day, limit, "a clock that is years ahead"},
        {-3000 * day, -1, "is put right, and he does not open the page"},
        {2 * hour, 120, "he earns from then on"},
        {-400 * day, 0, "a clock that is far behind"},
        {400 * day + hour, 60, "is put right"},
    };
    for (const auto& visit : visits) {
        Restart(visit.turn);
        if (visit.minutes >= 0) EXPECT_NEAR(Collect(), visit.minutes, 1) << visit.what;
    }
}

TEST_F(TimeAwayTest, ADaysHostingAllowancesAreGivenOnce) {
    // Answers which of the two allowances had been refilled, and empties both so that the next
    // refill can be seen.
    const auto spend = [] {
        SGEnrollRefreshCS& left = *Net().enrollRefreshCS;
        const std::pair refilled(left.last_home_count > 0, left.offline_day_last_minutes > 0);
        left.last_home_count = left.offline_day_last_minutes = 0;
        Net().LocalSaveEnrollRefreshCS();
        return refilled;
    };
    spend();
    // The days reached are 3, 0, 3, 0, 1 and 4. Days 0 and 3 have been given when they return,
    // while 1 and 4 are new, even though 1 is earlier than 3.
    const std::pair<int, bool> visits[] = {{3, true}, {-3, false}, {3, false}, {-3, false}, {1, true}, {3, true}};
    for (const auto& [days, refills] : visits) {
        Restart(days * day);
        EXPECT_EQ(spend(), std::pair(refills, refills)) << days;
    }
    session.Sleep(11 * hour);  // over the evening's refill
    RunFrames(3);
    EXPECT_TRUE(spend().second);
    Restart();
    EXPECT_FALSE(spend().second);
}

TEST_F(TimeAwayTest, HostingBegunInAFalseFutureGoesOnWhenTheClockIsPutRight) {
    Restart(3000 * day);
    StartHosting(5);
    const int whole = MapHostSys::GetOfflineLeftTime();
    Restart(120);
    Restart(-3000 * day);
    // Two minutes passed in the false future, and the turn back must cost nothing more; ten
    // seconds are allowed for the restarts.
    EXPECT_NEAR(MapHostSys::GetOfflineLeftTime(), whole - 120, 10);
    session.Sleep(whole);
    RunFrame();
    EXPECT_EQ(MapHostSys::GetOfflineLeftTime(), 0);
}

// The clock of the running game is put right, and the device's with it.
TEST_F(TimeAwayTest, EveryStoredWaitFollowsAClockThatIsPutRight) {
    Net().accountCS->medicine_lst.Add(Rec<SGMedicineOneCS>::Make(
        SGMedicineOneCS{.id = 1, .last_die_time = PlatformTime::Now().ToBinary(), .spawn_interval = 60}));
    Net().SetAdBuffEndTime(AdBuffTypeEnum::E_AttrBuff, 1, PlatformTime::Now().AddSeconds(hour));
    Net().SetEnrollRefresh(1);
    Net().SetAdCDAndCount();
    StartHosting(5);
    PlatformTime::Instance()->SetNow(PlatformTime::Now().AddDays(-3000));
    deviceStart -= 3000 * day;
    // The first call must find a wait to move and the second nothing left to do. So each entry of
    // Waits needs a wait set going above, and a new entry needs one as well.
    for (const TimeAway::Wait& wait : TimeAway::Waits()) {
        EXPECT_TRUE(wait.followClock(Net())) << wait.name;
        EXPECT_FALSE(wait.followClock(Net())) << wait.name;
    }
}

TEST_F(TimeAwayTest, VideosBoxesAndFirstGiftsWaitNoLongerThanTheirTime) {
    // Answers false when the activity has no gift data, so a missing activity does not crash the
    // check.
    const auto canTake = [](std::size_t gift) {
        const auto gifts = Net().GetActivityGiftData(ActivityVersion::newcomer);
        return gifts && ActivityOneData(ActivityVersion::newcomer, gifts->items[gift]).reach_condition();
    };
    Net().SetEnrollRefresh(1);
    Net().SetAdCDAndCount();
    Net().SetActivity7Day(1);
    // The first gift is marked as taken, to see further down that turning the clock does not give
    // it out again.
    Net().GetActivityGiftData(ActivityVersion::newcomer)->items[0]->has_take_normal = 1;
    Net().LocalSaveShopData();

    Restart(-20 * hour);  // to the evening before the first day, which may be right
    EXPECT_FALSE(ActivitySys::GetActivityIsOpen(ActivityVersion::newcomer));
    Restart(12 * hour);
    EXPECT_TRUE(ActivitySys::GetActivityIsOpen(ActivityVersion::newcomer));

    Restart(-3000 * day);
    EXPECT_LE(Net().GetAdCDLastTime(), AdController::Instance()->adCdNum);
    EXPECT_TRUE(Activity7DaySys::CheckOpen() && Net().CheckActivity7DaysOne(1));
    EXPECT_TRUE(ActivitySys::GetActivityIsOpen(ActivityVersion::newcomer));
    EXPECT_EQ(Net().GetActivityGiftData(ActivityVersion::newcomer)->items[0]->has_take_normal, 1u);
    // After the turn back the count begins at the first day: the first gift is due and the second
    // is not until a day later.
    EXPECT_TRUE(canTake(0) && !canTake(1));
    Restart(hour);
    EXPECT_FALSE(FreeBoxes::IsReady(0));
    Restart(hour);
    EXPECT_TRUE(FreeBoxes::IsReady(0)) << "a start does not begin the two hours again";
    Restart(day);
    EXPECT_TRUE(canTake(1) && !canTake(2));
    EXPECT_EQ(Net().GetActivity7DaysPassedDays(), 2);
}

TEST_F(TimeAwayTest, LootOfTheLastSecondIsKeptWhenTheWindowIsClosed) {
    // Nothing is saved by hand after these two, so the ending itself has to write them. The second
    // one is looked for, as it came last.
    CDropTempCS::Current().Merge({{whetstone, 1}});
    CDropTempCS::Current().Merge({{whiteMap, 1}});
    EndGame();
    EXPECT_NE(ReadFile(Device::GetDataFolder() / "preferences.txt")->find(ToText(whiteMap)), std::string::npos);
}
