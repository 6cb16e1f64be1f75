/*
 * Plays the activity boards and their pages in the running game and checks what they show, what
 * they pay and when they leave. Tests start with LaunchOn, which empties the stocks of tickets,
 * red bags, scales and whiskers, so later counts of these can be compared with absolute numbers.
 * Time is then moved with Sleep or Restart, or state is written straight into the player's data
 * through Net(), before a page is opened and tapped. Payment is judged by the popup that TapPays
 * looks for and by Count before and after.
 */
#include "game/core/records/SGShopRefreshCS.h"
#include "game/core/rules/AppHelper.h"
#include "game/core/tables/Maps.h"
#include "game/features/activities/ActivitySys.h"
#include "game/features/activities/RewardRange.h"
#include "game/features/activities/events/Activity7DaySys.h"
#include "game/features/activities/events/ActivityRedRainSys.h"
#include "game/features/activities/events/FastRewardSys.h"
#include "game/features/activities/events/NewbieSys.h"
#include "game/features/activities/events/TurnTableSys.h"
#include "game/fight/display/CameraMotion.h"
#include "game/fight/maps/BattleBarSys.h"
#include "game/fight/roles/mind/RoleAI.h"
#include "game/player/maps/MapEccectItem.h"
#include "game/player/platform/RemoteSetControl.h"
#include "tests/game/features/activities/EventTest.h"
#include "twins/settings.h"

namespace {
class EventPages : public EventTest {
protected:
    // The way in is handed over as one function because Pictures may run it twice, once in each
    // language, with everything closed in between. It therefore has to start from the board each
    // time.
    void OpenEntry(PartyType group, const std::string& entry) {
        Pictures(entry, [&] {
            OpenBoard(group);
            Tap(entry + "/BgImg");
        });
    }
    static int Count(std::uint32_t item) { return int(Net().GetNum(item)); }
    // Touches a packet that is on the screen.
    bool CatchOne() {
        const Node* packets = Find("Packets");
        if (!packets) return false;
        for (Node* packet : packets->GetChildren()) {
            // A packet that is hidden, or more than 500 units above or below its parent's origin,
            // is passed over, as a press there would not count as a touch on the screen.
            if (!packet->IsShown() || std::abs(packet->GetLocalPosition().y) > 500) continue;
            const Vec2 point = Canvas::ToScreen(packet->GetPosition());
            Window::Push({.kind = InputEvent::Kind::Press, .position = point});
            // The press gets a frame of its own before the release. The result says only that a
            // packet was pressed, so callers read the counter to learn what was caught.
            RunFrame();
            Release(point);
            return true;
        }
        return false;
    }
};

// The first day is claimed through the callback itself, then the other days are judged by the
// marks they show as the clock moves on.
TEST_F(EventPages, AMissedDayOfTheFirstWeekCostsAVideoAndPaysOnce) {
    LaunchOn(3);
    Pictures("board-new", [this] { OpenBoard(PartyType::NewerParty); });
    const auto first = GetRecordById<ResRewardData>(10001);
    const std::uint32_t second = first->rewards[1].id;
    const int before = Count(second);
    // The same callback arrives twice. The gain has to be 20 and not 40, so the second call must
    // find the day already taken.
    for (int callback = 0; callback < 2; ++callback) Activity7DaySys::GetReward(1, first);
    EXPECT_EQ(Count(second) - before, 20) << "the row's offset is not paid, nor a second callback";

    Sleep(2 * day + 1800);
    EXPECT_EQ(Activity7DaySys::GetTimeLeft(), PageText(10581, 12)) << "until the last missed gift is gone";
    OpenEntry(PartyType::NewerParty, "Activity7DayItem");
    // Two days on, the third day is the current one: day 1 was taken, day 2 was missed and now
    // asks for a video, and day 3 is free to take. Day 4 is still ahead and shows none of the
    // three marks.
    EXPECT_TRUE(Sees("Day#1/SaleOut") && Sees("Day#2/AdGo") && Sees("Day#3/GetGo"));
    EXPECT_FALSE(Sees("Day#4/SaleOut") || Sees("Day#4/AdGo") || Sees("Day#4/GetGo"));

    Sleep(12 * day);
    RunSeconds(1.1);  // it looks at the date once a second
    // No day is current any more, so the free button is gone, yet the missed gifts still light the
    // dot. The remaining time has fallen below a day, hence the other text row with 11 in place of
    // 12 days.
    EXPECT_TRUE(Activity7DaySys::CheckRedpoint());
    EXPECT_FALSE(Sees("GetGo"));
    EXPECT_EQ(Activity7DaySys::GetTimeLeft(), PageText(10582, 11));
    Sleep(day);
    EXPECT_FALSE(Activity7DaySys::CheckOpen());
}

TEST_F(EventPages, AnUnopenedBoxKeepsTheNewcomersEventOnTheBoard) {
    LaunchOn(3);
    // The score is written directly, high enough for boxes to wait without a single term being
    // claimed.
    Net().gameCfg->newbie->score = 1000;
    Sleep(20 * day);
    ASSERT_TRUE(Net().IsNewbieOver() && NewbieSys::RedPoint());
    OpenEntry(PartyType::NewerParty, "Activity15DayItem");
    ClaimAll({"OpenTweenImage"});
    EXPECT_FALSE(NewbieSys::RedPoint());
    // The entry is judged on a freshly opened board: with the last box opened, nothing holds the
    // finished event there.
    OpenBoard(PartyType::NewerParty);
    EXPECT_FALSE(Sees("Activity15DayItem"));
}

TEST_F(EventPages, TheNewcomersEventSortsItsTermsRefusesTomorrowAndOpensItsBoxes) {
    LaunchOn(3);
    Sleep(day);
    Net().ReportProgress(AchieveEnum::E_KillMonster, 600);
    // A score of 28 is just short of a box. The one term taken below lifts the total to 30, and
    // that makes exactly one box claimable.
    Net().gameCfg->newbie->score = 28;
    OpenEntry(PartyType::NewerParty, "Activity15DayItem");
    EXPECT_FALSE(Sees("OpenTweenImage"));
    EXPECT_TRUE(Sees("Day1/Red"));
    EXPECT_TRUE(TapPays("TakeBtn"));
    EXPECT_EQ(TextOf("TotalNum"), "30");
    // Index 0 is the first day. Claimable terms sort to the front and taken ones to the back, so
    // the term just claimed has moved to the end.
    const List<DayEvent::Term> terms = DayEvent::newbie.GetTerms(0);
    EXPECT_EQ(terms.front().state, GoalState::Claimable);
    EXPECT_EQ(terms.back().state, GoalState::Taken);
    Picture("newbie-box");
    EXPECT_EQ(ClaimAll({"OpenTweenImage"}), 1);

    // One day after the launch the third day is still tomorrow. The tap must give the tip and also
    // put the toggles back, or the page would mark a day it does not show.
    Tap("Day3");
    EXPECT_TRUE(WasTold(100240));
    EXPECT_TRUE(Find("Day1")->Get<Toggle>()->IsOn());
    EXPECT_FALSE(Find("Day3")->Get<Toggle>()->IsOn());

    EXPECT_TRUE(NewbieSys::RedPoint());
    Sleep(15 * day);
    EXPECT_FALSE(NewbieSys::RedPoint()) << "terms light no dot after the end";
    // The box at 30 is already opened, so the raised score makes a further one claimable, and that
    // counts even after the event's end.
    Net().gameCfg->newbie->score = 60;
    EXPECT_TRUE(NewbieSys::RedPoint()) << "a box does";
}

TEST_F(EventPages, TheFestivalHasTabsOnlyForItsDays) {
    LaunchOn(3);
    OpenEntry(PartyType::HotParty, "ActivityFestivalItem");
    // Two comes before zero because shrinking keeps the remaining days as they are, while growing
    // the list again would append empty entries. With no days the page is still opened, but has
    // neither tabs nor cells.
    for (const std::size_t days : {2u, 0u}) {
        Net().gameCfg->festival->days.resize(days);
        OpenBoard(PartyType::HotParty);
        Tap("ActivityFestivalItem/BgImg");
        EXPECT_EQ(Sees("Day2"), days == 2);
        EXPECT_FALSE(Sees("Day3"));
        EXPECT_EQ(Sees("CellName"), days == 2);
    }
}

TEST_F(EventPages, EachTabShowsItsActivityAndThePageClosesWhenThatEnds) {
    LaunchOn(28);
    constexpr std::uint32_t wick = 210017;  // one of the exchanges takes these, and would keep the dot lit
    Net().ReduceItemOne(wick, Net().GetItemNum(wick));
    // The fourth exchange takes 40 of these 45 scales. The 5 left over are too few for another
    // one, which is why the tab's dot must be out afterwards.
    Net().AddItemOne(scale, 45);
    Pictures("board-hot", [this] { OpenBoard(PartyType::HotParty); });
    EXPECT_TRUE(Sees("ActivityDragonItem/RedNode"));
    Tap("ActivitySignItem/BgImg");
    EXPECT_TRUE(IsOpen(SystemEnum::Sign));
    OpenEntry(PartyType::NewerParty, "ActivityMainMapItem");
    // An entry opens the shared page on its own activity's tab, here the second, and the other
    // tabs can be reached from there.
    EXPECT_TRUE(Find("Tab#2")->Get<Toggle>()->IsOn());
    Tap("Tab#4");
    EXPECT_EQ(TextOf("RefreshTimeText"), PageText(10319, "2026.01.15", "01.28"));
    OpenEntry(PartyType::HotParty, "ActivityDragonItem");

    EXPECT_FALSE(TapPays("Cell#1/ExchangeRewardPanel/ExchangeButton"));
    EXPECT_TRUE(WasTold(100108));
    EXPECT_TRUE(TapPays("Cell#4/ExchangeRewardPanel/ExchangeButton"));
    EXPECT_EQ(Count(scale), 5);
    EXPECT_NE(TextOf("Cell#4/Desc").find("1/10"), std::string::npos);
    EXPECT_FALSE(Sees("Tab#4/Red"));

    // Sells through the welfare page's materials tab. It runs once while the exchange is open and
    // once after it has ended, and the 5 scales must survive both.
    const auto sellAll = [this] {
        CGameRoot::SwitchOverLapState(SystemEnum::Welfare);
        RunFrames(3);
        Tap("MaterialsTab");
        TapPays("TakeBackBtn");
    };
    sellAll();
    // The page has to be open again when the day passes, since the check that follows is about it
    // closing by itself.
    OpenEntry(PartyType::HotParty, "ActivityDragonItem");

    Sleep(day);
    EXPECT_FALSE(IsOpen(SystemEnum::Activity));
    sellAll();
    EXPECT_EQ(Count(scale), 5) << "the Nian comes back and gives more for them than a diamond";
    CloseAll();
    ActivitySys::OpenSys(ActivityType::GiftActivity, 77);
    EXPECT_FALSE(IsOpen(SystemEnum::Activity));
}

TEST_F(EventPages, AnExchangeHasItsDotOnceAllThatItTakesIsThere) {
    LaunchOn(20);
    constexpr std::uint32_t wick = 210017;
    Net().ReduceItemOne(wick, Net().GetItemNum(wick));
    // The gains add up from step to step: 30 red bags alone, then 9 scales with them, then the
    // tenth scale, which completes the price and lights the dot.
    struct {
        std::uint32_t item;
        int gained;
        bool lit;
    } constexpr steps[] = {{AppHelper::red_bag, 30, false}, {scale, 9, false}, {scale, 1, true}};
    for (const auto& [item, gained, lit] : steps) {
        Net().AddItemOne(item, gained);
        EXPECT_EQ(ActivitySys::GetActivityData(ActivityVersion::dragon)->redNode(), lit) << Net().GetItemNum(item);
    }
}

TEST_F(EventPages, BehindTheLastLampItsGiftsNameNoFurtherOne) {
    constexpr std::uint32_t lastLamp = 132010, behindIt = 132011;
    LaunchOn(3, 1);
    // The gift is built once and asked twice. Its text therefore has to follow the player's
    // current map at the time of the call.
    const ActivityOneData gift(ActivityVersion::mainMap, Net().GetActivityGiftData(ActivityVersion::mainMap)->items[0]);
    Net().SetMainMap(lastLamp);
    EXPECT_EQ(gift.current_condition(), PageText(10196, 22, 10));
    Net().SetMainMap(behindIt);
    EXPECT_EQ(gift.current_condition(), PageText(10943));
}

TEST_F(EventPages, AGiftWithoutARowIsNeverReachedAndNamesNoTab) {
    LaunchOn(3, 1);
    const auto stored = Net().GetActivityGiftData(ActivityVersion::newcomer);
    // No row has the number 199. The dot and the tab name must cope with the failed lookup instead
    // of relying on a row being there.
    stored->items[0]->id = 199;
    const ActivityData gifts(stored);
    EXPECT_FALSE(gifts.redNode());
    EXPECT_EQ(gifts.menu_txt(), 903001u);
}

TEST_F(EventPages, TheWheelStopsAtThePrizeThatItPaysForOneTicket) {
    LaunchOn(3);
    OpenEntry(PartyType::HotParty, "ActivityTurnTableItem");
    Tap("GoBtn");
    EXPECT_TRUE(WasTold(100150));
    Net().AddItemOne(AppHelper::table_item, 4);
    const auto rows = GetRewardRange(RewardRows::wheel);
    // The variable holds the tickets that remain after the spin, so four tickets give 3, 2, 1 and
    // 0, and the dot is still lit before the last spin.
    for (int left = 3; left >= 0; --left) {
        RunFrames(2);
        EXPECT_TRUE(TurnTableSys::RedNode());
        Tap("GoBtn");
        ASSERT_TRUE(RunUntil([] { return IsOpen(SystemEnum::ItemPreview); }));
        const auto cells = Find("TurnTabelImg")->GetChildren();
        // The prize is the field that ends highest on the screen. Its position among the children
        // serves as the index into the reward rows, so fields and rows must keep the same order.
        const auto top = std::ranges::max_element(cells, {}, [](const Node* cell) { return cell->GetPosition().y; });
        const SGReward prize = GetPaidRewards(*rows[std::size_t(top - cells.begin())])[0];
        // Counted after the wheel has stopped but before the prize is taken, so the difference is
        // the payment alone.
        const int before = Count(prize.id);
        EXPECT_TRUE(TapPays("TakeBtn"));
        EXPECT_EQ(Count(prize.id) - before, prize.count);
        EXPECT_EQ(TextOf("CoinNum"), ToText(left));
    }
    EXPECT_FALSE(TurnTableSys::RedNode());
}

TEST_F(EventPages, ASpinOutlivesItsPageAndItsPrizeWaitsUntilItIsTaken) {
    LaunchOn(3);
    Net().AddItemOne(AppHelper::table_item, 2);
    TurnTableSys::OpenSys();
    Tap("GoBtn");
    CloseAll();
    TurnTableSys::OpenSys();
    // The spin went on while the page was closed, and the reopened page must not offer a second
    // one.
    EXPECT_FALSE(Sees("GoBtn"));
    CloseAll();
    ASSERT_TRUE(RunUntil([] { return IsOpen(SystemEnum::ItemPreview); }));
    // Closing the popup does not give the prize up: it waits, and the wheel's page offers it
    // again.
    CloseAll();
    EXPECT_FALSE(IsOpen(SystemEnum::ItemPreview));
    TurnTableSys::OpenSys();
    EXPECT_TRUE(TapPays("TakeBtn"));
    EXPECT_FALSE(IsOpen(SystemEnum::ItemPreview));
    EXPECT_EQ(Count(AppHelper::table_item), 1);

    Tap("GoBtn");
    // The last ticket vanishes in mid-spin. The wheel then has to end without a prize and become
    // usable again, as the ticket is needed at the end and not just at the start.
    Net().ReduceItemOne(AppHelper::table_item, 1);
    RunSeconds(3);
    EXPECT_FALSE(IsOpen(SystemEnum::ItemPreview)) << "a prize without a ticket";
    EXPECT_TRUE(Sees("GoBtn"));
}

TEST_F(EventPages, AWonPrizeOutlastsARestartAndTheDiamondDays) {
    LaunchOn(14);
    Net().AddItemOne(AppHelper::table_item, 2);
    TurnTableSys::OpenSys();
    Tap("GoBtn");
    ASSERT_TRUE(RunUntil([] { return IsOpen(SystemEnum::ItemPreview); }));
    // The restart comes before the prize is taken and moves the date on a day, so the prize has to
    // come from the save. It alone keeps the entry on the board, as the spare ticket does not do
    // so later.
    Restart(day);
    CloseAll();
    OpenBoard(PartyType::HotParty);
    EXPECT_TRUE(Sees("ActivityTurnTableItem/RedNode"));
    Tap("ActivityTurnTableItem/BgImg");
    EXPECT_TRUE(TapPays("TakeBtn"));

    Restart();
    CloseAll();
    OpenBoard(PartyType::HotParty);
    EXPECT_FALSE(Sees("ActivityTurnTableItem"));
    EXPECT_EQ(Count(AppHelper::table_item), 1);
}

TEST_F(EventPages, ANumberThatNoFieldHasCostsNothingAndLeavesTheWheelFree) {
    LaunchOn(3, 1);
    const auto rows = GetRewardRange(RewardRows::wheel);
    List<std::uint32_t> shipped;
    // The rows belong to the shared table, so each number is kept while it is set to 0 and put
    // back in the same order right after the wheel has been set up. The spin then runs on what the
    // setup read.
    for (const auto& row : rows) shipped.Add(std::exchange(row->data.level, 0));
    TurnTableSys::Instance()->_SysInit(0);
    for (std::size_t i = 0; i < rows.size(); ++i) rows[i]->data.level = shipped[i];
    Net().AddItemOne(AppHelper::table_item, 1);
    TurnTableSys::OpenSys();
    Tap("GoBtn");
    RunSeconds(3);
    EXPECT_TRUE(Sees("GoBtn") && !Sees("MaskImage"));
    EXPECT_EQ(Count(AppHelper::table_item), 1);
}

TEST_F(EventPages, TheRainComesOnTheHourAndPaysWhatWasCaught) {
    LaunchOn(20);
    Sleep(8 * hour);
    ASSERT_TRUE(IsOpen(SystemEnum::ActivityRedRain));
    const double start = now;
    // Both must be off: the fight's minds and the fight's camera stand still as long as the rain
    // is open.
    EXPECT_FALSE(RoleAI::GlobalEnableAI || CameraMotion::Main()->GetNode().IsShown());
    EXPECT_TRUE(Sees("Countdown3"));
    Picture("rain-ready");
    RunUntil([] { return Sees("RainPanel"); });
    EXPECT_NEAR(now - start, 3, 0.1);
    EXPECT_EQ(TextOf("LastTime"), "10");
    RunSeconds(1.2);
    Picture("rain");
    // A packet is pressed on every step, then the counter is read. Stopping at 7 makes the payment
    // a known number, and the rest of the rain is left to fall untouched.
    RunUntil([this] { return CatchOne(), TextOf("PackageNum") == "7"; });
    RunUntil([] { return !IsOpen(SystemEnum::ActivityRedRain); });
    // Three seconds of countdown and ten of rain make 13 from the opening to the close.
    EXPECT_NEAR(now - start, 13, 0.1);
    EXPECT_EQ(Count(AppHelper::red_bag), 7);
    EXPECT_TRUE(RoleAI::GlobalEnableAI && CameraMotion::Main()->GetNode().IsShown());

    Sleep(hour);
    // This time the pressing goes on until the page closes. The second rain adds 15, for 22 in
    // all.
    RunUntil([this] { return CatchOne(), !IsOpen(SystemEnum::ActivityRedRain); }, 12);
    EXPECT_EQ(Count(AppHelper::red_bag), 7 + 15);
}

TEST_F(EventPages, TheRainTakesNoSecondOfABossFight) {
    LaunchOn(20);
    GoToMap(111001);
    RunSeconds(3);
    BattleBarSys& rules = *BattleBarSys::Instance();
    // The rain takes about 13 seconds, far more than the 5 on this clock. At least 4 must be left
    // afterwards, and the last line makes sure that the clock runs on again.
    rules.SetCountdown(5);
    ActivityRedRainSys::OpenSys();
    RunUntil([] { return !IsOpen(SystemEnum::ActivityRedRain); }, 20);
    EXPECT_GE(rules.mapCountdown, 4);
    EXPECT_TRUE(RunUntil([&] { return rules.mapCountdown < 4; }));
}

TEST_F(EventPages, LeavingTheRainForfeitsTheCatchAndKeepsAPauseThatWasThere) {
    LaunchOn(20);
    RunSeconds(3);  // the hero's entrance ends by letting the fight go on
    RoleAI::GlobalEnableAI = false;
    CameraMotion::Instance()->ShowMap(false);
    ActivityRedRainSys::OpenSys();
    // One packet must have been pressed first, or the zero below would not show that leaving costs
    // the catch.
    RunUntil([this] { return CatchOne(); });
    Tap("BackBtn");
    EXPECT_EQ(Count(AppHelper::red_bag), 0);
    // The fight and the camera were off before the rain and stay off, so it restores what it found
    // and does not simply switch them on.
    EXPECT_FALSE(RoleAI::GlobalEnableAI || CameraMotion::Main()->GetNode().IsShown());

    // A start time that cannot be read as one means no rain.
    RemoteSetControl::Instance()->RedrainBeginTime = "soon";
    EXPECT_FALSE(ActivityRedRainSys::IsredrainOpen());
}

TEST_F(EventPages, TheFastRewardPaysAnHourForDiamondsAndHalfAsMuchAgainForAVideo) {
    LaunchOn(3);
    RunSeconds(3);
    // With the minds off, no kills add coins to the sum that is measured below.
    RoleAI::GlobalEnableAI = false;
    Pictures("fast", [this] { Tap("FastRewardBtn"); });
    const int price = GameItemHelper::GetConfigValueInt(141),
              takes = Net().GetAdCounter(AdCounter::FreeRewardLastAdNum);
    const auto anHour = double(OfflineRewards::GetMostRewardData()->CoinEfficiency());
    Net().ReduceItemOne(AppHelper::gold_stone, Count(AppHelper::gold_stone));
    EXPECT_FALSE(TapPays("TakeBtn"));

    // The diamonds cover one take more than the day allows. The refusal at the end is then due to
    // the limit, and exactly one price is left over.
    Net().AddItemOne(AppHelper::gold_stone, price * (takes + 1));
    const auto coins = double(Net().GetCoin());
    for (int take = 0; take < takes; ++take) EXPECT_TRUE(TapPays("TakeBtn"));
    EXPECT_EQ(TextOf("FreeDayLast"), PageText(10404, 0));
    EXPECT_FALSE(TapPays("TakeBtn"));
    EXPECT_TRUE(WasTold(100154));
    EXPECT_EQ(Count(AppHelper::gold_stone), price);

    const int videos = Net().GetAdCounter(AdCounter::FastRewardLastAdNum);
    EXPECT_TRUE(TapPays("WatchAdBtn"));
    EXPECT_EQ(TextOf("AdDayLast"), PageText(10404, videos - 1));
    // Each paid take gives one hour's coins and the video one and a half. Two takes and a video,
    // for example, make 3.5 hours.
    EXPECT_NEAR(double(Net().GetCoin()) - coins, anHour * (takes + 1.5), 1);
}

TEST_F(EventPages, TheFastRewardTakesNothingWithoutAMap) {
    LaunchOn(3);
    Tap("FastRewardBtn");
    auto& chapter = AppHelper::GetLastMainMapData(Net().GetMainMapId())->data.chapter;
    // The chapter is 0 only while the panel refreshes and is put back at once, as the table is
    // shared. The panel has to remember that it found no map.
    const auto shipped = std::exchange(chapter, 0);
    FastRewardSys::Instance()->UpdatePanel();
    chapter = shipped;
    const auto spendable = [] {
        return std::tuple(Net().GetDiamond(), Net().GetAdCounter(AdCounter::FreeRewardLastAdNum),
                          Net().GetAdCounter(AdCounter::FastRewardLastAdNum));
    };
    // Diamonds and both daily counters are compared together, so a refused tap may cost neither
    // money nor a try.
    const auto before = spendable();
    EXPECT_FALSE(TapPays("TakeBtn"));
    EXPECT_FALSE(TapPays("WatchAdBtn"));
    EXPECT_EQ(spendable(), before);
}
}  // namespace
