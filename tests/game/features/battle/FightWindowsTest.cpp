// The windows that open over a fight: death, result, damage and chests.
#include "game/core/rules/AppHelper.h"
#include "game/core/tables/Maps.h"
#include "game/core/tables/TableResMgr.h"
#include "game/features/activities/StorySys.h"
#include "game/features/battle/BattleResultSys.h"
#include "game/features/battle/DeadSys.h"
#include "game/features/battle/MapBoxSys.h"
#include "game/features/common/names/Stages.h"
#include "game/features/hosting/MapHostWinSys.h"
#include "game/features/items/tip/ItemTipSys.h"
#include "game/fight/maps/MapBoxOffer.h"
#include "game/player/activities/YearMonster.h"
#include "game/player/items/CDropTempCS.h"
#include "tests/game/features/battle/BattleTest.h"
#include "tests/game/support/Echoes.h"
#include "tests/game/support/FakeVideo.h"

namespace {
// Brings the hero to his death and splits the window's first moments in two: Fall ends when the
// buttons have appeared, Die when they have also rested long enough to accept a press. Tests use
// Die unless those early moments are what they are about.
class FightWindowsTest : public BattleTest {
protected:
    void Fall() {
        WaitForHero();
        // Taking off exactly what he has left brings him to zero whatever his level is.
        GetHero().ChangeHP(-GetHero().m_roleData->HP);
        RunUntil([] { return IsOpen(SystemEnum::Dead); });
        EXPECT_FALSE(Sees("GiveUpBtn")) << "his fall is seen first";
        RunSeconds(fallSeconds);
    }
    void Die() {
        Fall();
        RunSeconds(BoundButtons::restSeconds);
    }
    static constexpr double fallSeconds = 0.95;
    static bool StandsAgain() { return !GetHero().mIsDead && !IsOpen(SystemEnum::Dead); }
};
}  // namespace

TEST_F(FightWindowsTest, TheFallenHeroPaysWithACoinBeforeDiamondsOrWithAVideo) {
    Launch();
    // Diamonds and revival coins are both brought to zero, so the first press has nothing to pay
    // with and must be refused.
    Net().ReduceMoney(CoinType::Diamond, Net().GetDiamond());
    Net().ReduceItemOne(AppHelper::reborn_coin, Net().GetItemNum(AppHelper::reborn_coin));
    Die();
    Picture("dead");
    GetHero().m_roleData->ChangeHp(10);
    RunFrames(3);
    EXPECT_EQ(TextOf("HPText"), "0.0%") << "whatever he regenerates while he lies";
    const int revives = Course().revives.lastRebornNum;
    Tap("DiamondBtn");
    EXPECT_TRUE(WasTold(100050));
    EXPECT_FALSE(StandsAgain());

    // He gets the price and one more, so a single diamond left over proves that exactly the price
    // was taken.
    Give(AppHelper::gold_stone, Revives::GetPrice() + 1);
    Tap("DiamondBtn");
    EXPECT_TRUE(StandsAgain());
    EXPECT_EQ(Net().GetDiamond(), 1u);

    // Now he could pay either way. The coin goes first: three become two, and the diamonds stay at
    // 1 + 1000 = 1001.
    Give(AppHelper::gold_stone, 1000);
    Give(AppHelper::reborn_coin, 3);
    Die();
    EXPECT_EQ(TextOf("ReviveItemNum"), "x1 (3)");
    Tap("DiamondBtn");
    EXPECT_EQ(Net().GetItemNum(AppHelper::reborn_coin), 2);
    EXPECT_EQ(Net().GetDiamond(), 1001u);

    Die();
    Tap("AdBtn");
    if (Sees("OkBtn_Button")) Tap("OkBtn_Button");
    EXPECT_TRUE(RunUntil(StandsAgain, 40));
    // He stood up three times, with diamonds, with a coin and by video, and each time used up one
    // revival.
    EXPECT_EQ(Course().revives.lastRebornNum, revives - 3);
}

TEST_F(FightWindowsTest, AWindowThatOpensByItselfLiesAboveTheWorkbenchAndLeavesOutTapsThatWereMeantForIt) {
    Launch(30);
    GoToMap(firstLamp);
    // The item tip is open before he falls, and the death window has to come out on top of it.
    ItemTipSys::OpenItemTip(ItemBase(Net().GetCurrentRoleSlotData(int(ItemSlot::E_Weapon))), TipFlags::Worn());
    Fall();
    // This press comes before the buttons have rested and must do nothing; the same press after
    // restSeconds closes the window.
    Tap("GiveUpBtn");
    EXPECT_TRUE(IsOpen(SystemEnum::Dead));
    RunSeconds(BoundButtons::restSeconds);
    Tap("GiveUpBtn");
    EXPECT_FALSE(IsOpen(SystemEnum::Dead));
}

TEST_F(FightWindowsTest, HisDeathTollsAndTheLandIsSilentUntilHeStands) {
    constexpr std::uint32_t gong = 11300203;
    Launch();
    Give(AppHelper::reborn_coin, 1);
    const SoundSource& music = *AudioMgr::Instance()->GetNode().Find("Music")->Get<SoundSource>();
    WaitForHero();
    RunSeconds(5);  // the gong of the arrival ends
    // The count must begin at zero, or the one stroke expected after his death would prove
    // nothing.
    ASSERT_EQ(Echoes::Count(gong), 0);
    Die();
    EXPECT_EQ(Echoes::Count(gong), 1);
    RunSeconds(0.5);
    EXPECT_EQ(music.GetVolume(), 0);
    Tap("DiamondBtn");
    // The music is silent soon after his death and must be back at full volume within this time
    // after he stands up.
    RunSeconds(1.1);
    EXPECT_EQ(music.GetVolume(), 1);
}

TEST_F(FightWindowsTest, HeGivesUpByTheButtonOrWhenTheCountDownEnds) {
    Launch();
    // Five coins are more than he can use here, so the buttons missing at his second death are not
    // missing for want of coins.
    Give(AppHelper::reborn_coin, 5);
    GoToMap(firstLamp);
    Die();
    Tap("DiamondBtn");
    Die();
    EXPECT_FALSE(Sees("DiamondBtn"));
    EXPECT_FALSE(Sees("AdBtn"));
    Picture("dead-for-good");
    Tap("GiveUpBtn");
    EXPECT_TRUE(RunUntil([] { return Sees("LoseObj"); }));
    ASSERT_TRUE(ArrivesOn(firstRest));

    // The second round presses nothing: the countdown alone has to bring him to the same rest. The
    // lamp remains his main map, as losing there does not move him on.
    GoToMap(firstLamp);
    Die();
    EXPECT_TRUE(ArrivesOn(firstRest, 40));
    EXPECT_EQ(Net().GetMainMapId(), firstLamp);
}

TEST_F(FightWindowsTest, AVideoThatIsNotWatchedOnlyStopsTheCountDown) {
    Launch();
    GoToMap(firstLamp);
    FakeVideo video;
    Die();
    Tap("AdBtn");
    const std::string before = TextOf("LastDateTime");
    // The press leads either to a video shown at once or to a request to load one, and exactly one
    // of the two must have happened.
    ASSERT_EQ(video.shows + int(video.loads.size()), 1);
    // Thirty seconds pass with the video open. The time shown after it is closed must be the one
    // from before, and then the countdown goes on to its end.
    RunSeconds(30);
    EXPECT_TRUE(IsOpen(SystemEnum::Dead));
    video.Tell(VideoNews::Closed);
    RunFrames(2);
    EXPECT_EQ(TextOf("LastDateTime"), before);
    EXPECT_TRUE(ArrivesOn(firstRest, 40)) << "nobody is there to press a button";
}

TEST_F(FightWindowsTest, ClosedFromOutsideAWindowActsOnceButNotDuringAMapChange) {
    Launch();
    int acted = 0;
    // Both windows carry an action for when they close. The death window's second callback must
    // not run at all, so it fails the test.
    const std::function<void()> windows[] = {[&] { DeadSys::OpenByHeroDie([&] { ++acted; }, [] { FAIL(); }, 3); },
                                             [&] { BattleResultSys::OpenBattleResult({}, true, [&] { ++acted; }); }};
    for (const auto& open : windows) {
        acted = 0;
        open();
        CGameRoot::CloseAllOverlapState();
        // Seven seconds give the window's own timer the chance to fire after it was closed from
        // outside; the action must not run a second time.
        RunSeconds(7);
        EXPECT_EQ(acted, 1);

        // A window open during a map change goes away without acting, both when moving to a map
        // and when loading the same one again. The count therefore stays at the 1 from above.
        open();
        GoToMap(firstRest);
        open();
        MapSceneSys::Instance()->ChangeMap(firstRest, EMapLoadType::E_Reload);
        ASSERT_TRUE(ArrivesOn(firstRest));
        EXPECT_FALSE(IsOpen(SystemEnum::Dead) || IsOpen(SystemEnum::BattleResult));
        EXPECT_EQ(acted, 1);
    }
}

TEST_F(FightWindowsTest, AHostedHeroGivesUpAndWalksOnWithoutWaiting) {
    Launch();
    Give(AppHelper::reborn_coin, 1);
    GoToMap(firstLamp);
    Give(600011, 1);
    Net().AddOnlineHostMaps({Rec<SGKeyValue>::Make(600011u, 1.f)}, {});
    MapHostWinSys::OpenMapHostWin();
    CGameRoot::CloseOverlapState(SystemEnum::MapInfo);  // he stays on this map
    Fall();
    // Nobody presses anything here: the result must come within 1.2 seconds and be gone half a
    // second later. The revival coin still in the bag shows that he gave up instead of standing
    // up.
    EXPECT_TRUE(RunUntil([] { return IsOpen(SystemEnum::BattleResult); }, 1.2));
    EXPECT_TRUE(RunUntil([] { return !IsOpen(SystemEnum::BattleResult); }, 0.5));
    EXPECT_EQ(Net().GetItemNum(AppHelper::reborn_coin), 1);
}

TEST_F(FightWindowsTest, WhoeverStopsAutoplayWhileTheHeroLiesThereIsAsked) {
    Launch();
    GoToMap(firstLamp);
    Give(600011, 1);
    Net().AddOnlineHostMaps({Rec<SGKeyValue>::Make(600011u, 1.f)}, {});
    MapHostWinSys::OpenMapHostWin();
    CGameRoot::CloseOverlapState(SystemEnum::MapInfo);
    // These steps repeat Fall only up to the opening of the window, because autoplay has to be
    // stopped before its buttons appear.
    WaitForHero();
    GetHero().ChangeHP(-GetHero().m_roleData->HP);
    RunUntil([] { return IsOpen(SystemEnum::Dead); });
    Tap("EndBtn");
    RunFrames(2);
    // A text that is not empty means that something keeps a press from reaching the bag button.
    EXPECT_NE(Screen::WhyNotReached("Button_Bag"), "") << "a second press there would give up";
    RunUntil([] { return Sees("GiveUpBtn"); }, 3);
    RunSeconds(BoundButtons::restSeconds);
    Tap("DiamondBtn");
    EXPECT_TRUE(WasTold(100050)) << "he has none";
    EXPECT_TRUE(IsOpen(SystemEnum::Dead));
}

TEST_F(FightWindowsTest, TheTimerOfOneResultDoesNotCloseTheNext) {
    Launch();
    BattleResultSys::OpenBattleResult({}, true, nullptr);
    // The first result is closed by hand after 4 seconds. A timer left over from it would run out
    // about 2 seconds into the second one, which must still be open after 5 and closes by itself
    // before 6.1.
    RunSeconds(4);
    Tap("CloseBg");
    List<SGReward> loot;
    for (std::uint32_t quality = 1; quality <= 6; ++quality) loot.Add({AppHelper::base_weapon, 1, quality});
    // Six weapons of rising quality are followed by eight stacks of items, which makes 14 rows for
    // the picture.
    for (std::uint32_t item = AppHelper::enh_stone; loot.Count() < 14; ++item) loot.Add({item, 12});
    BattleResultSys::OpenBattleResult(loot, true, nullptr);
    Picture("result-full");
    RunSeconds(5);
    EXPECT_TRUE(IsOpen(SystemEnum::BattleResult));
    RunSeconds(1.1);
    EXPECT_FALSE(IsOpen(SystemEnum::BattleResult));
}

TEST_F(FightWindowsTest, AWonFightAsksNobodyToStandUp) {
    Launch();
    Give(AppHelper::gold_stone, 1000);
    // The hero falls either just before the boss or just after it. In both orders the victory has
    // to win: no death window, only the result, and he is alive again at the rest.
    for (const bool fallsFirst : {true, false}) {
        GoToMap(Net().GetMainMapId());
        if (fallsFirst) Die();
        NotifyNet::Event::Fire(Pb::CNetMsgID::E_BossKill);  // his pet has felled him
        if (!fallsFirst) GetHero().ChangeHP(-GetHero().m_roleData->HP);
        RunSeconds(1);
        EXPECT_TRUE(GetHero().mIsDead);
        EXPECT_FALSE(IsOpen(SystemEnum::Dead));
        ASSERT_TRUE(RunUntil([] { return Sees("WinObj"); }));
        Tap("CloseBg");
        EXPECT_TRUE(ArrivesOn(firstRest));
        EXPECT_FALSE(GetHero().mIsDead);
    }
    GoToMap(firstLamp);  // lit long ago: winning leads nowhere, and the fight goes on
    Die();
    NotifyNet::Event::Fire(Pb::CNetMsgID::E_BossKill);
    EXPECT_TRUE(RunUntil([] { return StandsAgain() && !RoleManager::IsGamePause(); }));
    // He was set on his feet without paying, so none of the diamonds are gone.
    EXPECT_EQ(Net().GetDiamond(), 1000u);
}

TEST_F(FightWindowsTest, ALostLampSaysWhyAndItsLootWaitsOnTheRoad) {
    Launch();
    GoToMap(firstLamp);
    const std::int64_t before = Net().GetItemNum(AppHelper::enh_stone);
    // The loot is put into the temporary store and the fight is then lost by its countdown. It is
    // not in the bag until TakeBtn is pressed at the rest, which adds the three stones.
    CDropTempCS::Current().Merge({{AppHelper::enh_stone, 3}});
    BattleBarSys::Instance()->SetCountdown(1);
    ASSERT_TRUE(RunUntil([] { return Sees("BattleFailed"); }));
    EXPECT_TRUE(WasTold(801749));
    ASSERT_TRUE(ArrivesOn(firstRest));
    Picture("left-loot");
    Tap("TakeBtn");
    EXPECT_EQ(Net().GetItemNum(AppHelper::enh_stone), before + 3);
}

// Whichever closes first leaves the fight to the other.
TEST_F(FightWindowsTest, TheFightStandsStillUntilTheLastPageIsClosed) {
    constexpr int uid = 7;
    Launch();
    GoToMap(openedMap);
    // The checks below read the AI switch, so it has to be on before the first page is opened.
    RunUntil([] { return bool(RoleAI::GlobalEnableAI); });
    Net().SetMapBox(uid, GetAllRecord<ResMapBoxData>()[0]->tab.id);
    struct Holder {
        SystemEnum page;
        std::function<void()> open;
    };
    const Holder holders[] = {
        {SystemEnum::MapBox, [] { MapBoxSys::OpenMapBox(uid, {}); }},
        {SystemEnum::Story, [] { StorySys::OpenStory(2006, {}); }},
        {SystemEnum::ActivityRedRain, [] { CGameRoot::OverlapState(SystemEnum::ActivityRedRain); }},
    };
    const auto rulesRun = [] { return !BattleBarSys::Instance()->isBattlePause; };
    // Three pages give six ordered pairs, and each pair is closed in both orders, twelve rounds in
    // all. With one page left, both the AI and the rules must stand still; with none left, both
    // must run.
    for (const Holder& first : holders) {
        for (const Holder& second : holders) {
            if (first.page == second.page) continue;
            for (const bool inOrder : {true, false}) {
                first.open();
                second.open();
                CGameRoot::CloseOverlapState(inOrder ? first.page : second.page);
                EXPECT_FALSE(RoleAI::GlobalEnableAI || rulesRun());
                CGameRoot::CloseOverlapState(inOrder ? second.page : first.page);
                EXPECT_TRUE(RoleAI::GlobalEnableAI && rulesRun());
            }
        }
        // Here the page and the hero's death hold the fight together. Standing up does not start
        // the rules while the page is open. Closing the page brings back the AI, but the rules
        // wait until he stands.
        first.open();
        GetHero().ChangeHP(-GetHero().m_roleData->HP);
        GetHero().HeroRevive();
        EXPECT_FALSE(rulesRun()) << "he stands up under the page";
        GetHero().ChangeHP(-GetHero().m_roleData->HP);
        CGameRoot::CloseOverlapState(first.page);
        EXPECT_TRUE(RoleAI::GlobalEnableAI);
        EXPECT_FALSE(rulesRun()) << "he still lies there";
        GetHero().HeroRevive();
        EXPECT_TRUE(rulesRun());
        // The death window's state is cleared so that this hero's falls do not reach into the next
        // page's round.
        DeadSys::Instance()->Reset();
    }
}

TEST_F(FightWindowsTest, AResultStaysWhileThePlayerLooksAtAPieceOfIt) {
    Launch();
    BattleResultSys::OpenBattleResult({{AppHelper::base_weapon, 1, 3}}, true, nullptr);
    ItemTipSys::OpenItemTip({AppHelper::base_weapon, 1, 3}, TipFlags::Reward());
    // Fifteen seconds are far more than a result stays open by itself, so the open item tip must
    // be holding its timer. Once the tip is closed, the result goes within 6 seconds.
    RunSeconds(15);
    EXPECT_TRUE(IsOpen(SystemEnum::BattleResult));
    CGameRoot::CloseOverlapState(SystemEnum::ItemTip);
    RunSeconds(6);
    EXPECT_FALSE(IsOpen(SystemEnum::BattleResult));
}

TEST_F(FightWindowsTest, TheTrainingYardEndsWithTheDamageDealt) {
    Launch();
    GoToMap(trainingYard);
    ASSERT_TRUE(RunUntil([] { return IsOpen(SystemEnum::BattleDam); }, 120));
    Picture("damage");
    // The text may hold more than the number, so the shortened sum of the first row only has to
    // occur in it.
    EXPECT_NE(TextOf("AttrValue").find(ShortNumber(std::int64_t(Course().damage.GetRows()[0].sum))), std::string::npos);
    RunSeconds(10);
    EXPECT_FALSE(IsOpen(SystemEnum::BattleResult));
    Tap("CloseBG");
    EXPECT_TRUE(ArrivesOn(firstRest));
}

TEST_F(FightWindowsTest, TheStonesOfEveryLandSayWhatTheyDoToAChest) {
    Launch();
    for (const std::uint32_t first : {AppHelper::touch_stone_1, AppHelper::map_wash_stone_1})
        for (int stage = 1; stage <= Stages::count; ++stage)
            EXPECT_NE(MapBoxSys::GetTipText(Stages::ItemOf(first, stage)), "") << first << " of stage " << stage;
}

TEST_F(FightWindowsTest, AChestIsChangedAtThePriceShownAndOpenedOnlyByItsButton) {
    constexpr int uid = 7;
    Launch();
    GoToMap(openedMap);
    const auto& boxes = GetAllRecord<ResMapBoxData>();
    // Starts from the first chest of quality 1, which leaves room for improvement by touch stones.
    Net().SetMapBox(uid, (*std::ranges::find(boxes, 1u, [](const auto& box) { return box->quality; }))->tab.id);
    int opened = 0;
    MapBoxSys::OpenMapBox(uid, [&] { ++opened; });
    RunSeconds(BoundButtons::restSeconds);
    EXPECT_FALSE(RoleAI::GlobalEnableAI);
    Tap("BtnRebuild");
    EXPECT_TRUE(WasTold(10036));

    Give(AppHelper::touch_stone_1, 500);
    Tap("Stone");
    Picture("chest");
    // The offer lists two stones while touch stones still work. Price and stock are read before
    // the press, since the press changes both. Each round must show that price and take exactly
    // that many.
    while (MapBoxOffer(uid).stones.Count() == 2) {  // until it is too good for touch stones
        const std::int64_t price = MapBoxOffer(uid).stones[0].count, owned = Net().GetItemNum(AppHelper::touch_stone_1);
        EXPECT_EQ(TextOf("Stone/Count"), PageText(10045, price, owned));
        Tap("BtnChange");
        RunFrame();
        ASSERT_EQ(Net().GetItemNum(AppHelper::touch_stone_1), owned - price);
    }
    Picture("chest-changed");
    EXPECT_TRUE(Sees("BtnRebuild"));
    Tap("CloseBG");
    // Closing the window by its background must not open the chest, but it does let the fight go
    // on. Only BtnEnter calls the action, once.
    EXPECT_EQ(opened, 0);
    EXPECT_TRUE(RoleAI::GlobalEnableAI);

    MapBoxSys::OpenMapBox(uid, [&] { ++opened; });
    RunSeconds(BoundButtons::restSeconds);
    Tap("BtnEnter");
    EXPECT_EQ(opened, 1);
    EXPECT_FALSE(IsOpen(SystemEnum::MapBox));
}

TEST_F(FightWindowsTest, TheYearMonsterWaitsOnItsMapsUntilItFallsOrTheFallenHeroLetsItGo) {
    Launch(60);
    Net().RefreshActivitySwap("25000|2025-12-31 00:00|2026-1-3 00:00");
    YearMonster::RefreshYear(14);
    const List<std::uint32_t> maps = Net().GetYearmaps();
    ASSERT_GE(maps.size(), 2);
    // Finds the year monsters among the roles on the map. Empty references are dropped first, so
    // that m_resId is not read through one.
    const auto beasts = [] {
        RoleList found = RoleManager::Instance()->monsterRoles;
        std::erase_if(found,
                      [](const Ref<RoleBase>& role) { return !role || role->m_resId != YearMonster::monsterId; });
        return found;
    };
    GoToMap(maps[0]);
    WaitForHero();
    ASSERT_EQ(beasts().size(), 1);
    const Ref<RoleBase> beast = beasts()[0];
    GetHero().SetPosition(beast->m_position + Vec3(2, 0, 0));
    RunSeconds(2);
    Picture("year-monster");
    // Felling the beast puts its loot into the temporary store and takes this map off the list of
    // its maps.
    beast->ChangeHP(-beast->m_roleData->HP);
    EXPECT_FALSE(CDropTempCS::Current().list.empty());
    EXPECT_FALSE(YearMonster::IsyearMap(maps[0]));

    GoToMap(maps[1]);
    Die();
    Picture("dead-year");
    // On the second map the hero loses instead. Giving up by this button also takes the map off
    // the list, so coming back finds no beast there.
    Tap("GiveUpDragonBtn");
    EXPECT_FALSE(YearMonster::IsyearMap(maps[1]));
    EXPECT_TRUE(ArrivesOn(Net().GetOfflineMap(), 40));
    GoToMap(maps[1]);
    EXPECT_TRUE(beasts().empty());
}
