/*
 * Plays the battle screen as a player would: each test of the fixture launches the game, brings it
 * to a certain lamp or map, taps nodes by name and compares what the page shows with the state
 * held by the network layer, the course and the hero. Much of it takes several frames, so the
 * steps wait with RunUntil, RunSeconds or ArrivesOn before they look. Two helpers give the hero a
 * sword with a skill, or a pet. The last test needs no game and checks the arithmetic of the boss
 * bar alone.
 */
#include "engine/script/Script.h"
#include "game/features/battle/UIBattleSys.h"

#include "engine/device/Preferences.h"
#include "game/core/resources/ConfirmWinSys.h"
#include "game/core/rules/AppHelper.h"
#include "game/core/tables/Buffs.h"
#include "game/core/tables/Pets.h"
#include "game/core/tables/TableResMgr.h"
#include "game/core/widgets/ItemLists.h"
#include "game/features/account/network/ArchiveSync.h"
#include "game/features/account/network/NetworkLite.h"
#include "game/features/battle/screen/BossBar.h"
#include "game/features/battle/screen/MapHeader.h"
#include "game/features/guide/GuideSys.h"
#include "game/fight/display/CameraMotion.h"
#include "game/fight/effects/FightSounds.h"
#include "game/fight/maps/MapDrops.h"
#include "game/fight/roles/Companions.h"
#include "game/fight/roles/mind/MoveInput.h"
#include "game/fight/skills/RoleSkill.h"
#include "game/fight/skills/SkillInstance.h"
#include "game/player/ads/AdInfo.h"
#include "game/player/items/CDropTempCS.h"
#include "game/player/items/ItemBase.h"
#include "game/player/platform/GameSettings.h"
#include "game/player/platform/RemoteSetControl.h"
#include "tests/game/features/battle/BattleTest.h"
#include "tests/game/support/Echoes.h"
#include "tools/pagecheck/Audit.h"
#include "tools/playtest/play/Finger.h"
#include "twins/maps.h"

namespace {
class UIBattleSysTest : public BattleTest {
protected:
    // Needs a launched game. The weapon just given is taken from the end of the bag, so nothing
    // else may be added in between. Skill and sword are both put on before it waits for the
    // skill's button. The result of the wait is not passed on, so a missing button shows up in the
    // caller's next step.
    void TakeUpSword() {
        Give(AppHelper::base_weapon, 1);
        const ItemBase sword(Net().bagEquipCS->array.back());
        Net().UnlockSkillBook(firstSkill);
        Net().PutOnEquip(sword);
        Net().PutOnSkill(int(ItemSlot::E_Weapon), -1, firstSkill);
        RunUntil([] { return Sees("ClickBtn"); });
    }
    // Takes the first pet in the table and sends it in by the id of the newest entry in the
    // player's list, then waits for its health bar.
    void TakePet() {
        Net().AddPetByID(GetAllRecord<ResPetData>()[0]->id);
        Net().PetFightComeIn(0, Net().GetPets().back()->id);
        RunUntil([] { return Sees("PetBlood"); });
    }
    static constexpr std::uint32_t firstSkill = 3000001;
};
}  // namespace

TEST_F(UIBattleSysTest, ANewPlayerLightsHisFirstLampAndFindsItBurningAfterARestart) {
    Launch(Guide::On);
    Picture("first-launch");
    Tap("Click_Button");
    ASSERT_TRUE(ArrivesOn(firstLamp));
    EXPECT_TRUE(Sees("EnterMapTip"));
    EXPECT_FALSE(Sees("BtnBossKill"));
    EXPECT_EQ(TextOf("MapWave"), PageText(10039, 1));
    Picture("map-entered");

    // Opens the card with the map's words on purpose, so that there is something to close when the
    // boss's bar comes up.
    Tap("MapWordBtn");
    // The boss comes after the hero has fought his way there by himself, hence the long limit of
    // 240 seconds.
    ASSERT_TRUE(RunUntil([] { return Sees("BossAppearAnimation"); }, 240));
    EXPECT_FALSE(Sees("EnterMapTip"));
    Picture("boss-arrives");
    ASSERT_TRUE(RunUntil([] { return Sees("PlayTime"); }));
    EXPECT_EQ(TextOf("BossHpNum"), "x1");
    EXPECT_FALSE(Sees("MapWordPanel")) << "the open card would lie over his bar";
    RunSeconds(4);
    Picture("boss-fight");
    ASSERT_TRUE(RunUntil([] { return Sees("BattleFinished"); }, 60));
    Picture("won");
    EXPECT_FALSE(Sees("BossHpImg"));

    ASSERT_TRUE(RunUntil([] { return Sees("WinObj"); }));
    Picture("result");
    ASSERT_TRUE(ArrivesOn(firstRest));
    EXPECT_EQ(TextOf("Capter"), PageText(10940, 1, 2));
    // Makes sure that the next line does not merely compare one zero with another.
    EXPECT_GT(Net().GetCoin(), 0u);
    EXPECT_EQ(TextOf("TextCoinTotal"), ShortNumber(std::int64_t(Net().GetCoin())));
    EXPECT_EQ(TextOf("ExpText"), Format("{0}/{1}", Net().GetExp(), Net().GetExpMax()));

    // The chapter must read the same after the restart, which shows that the won lamp was saved.
    Restart();
    CGameRoot::CloseAllOverlapState();
    EXPECT_TRUE(RunUntil([] { return GuideSys::IsShowing(2001); }));  // he has not yet followed it to his sword
    EXPECT_EQ(TextOf("Capter"), PageText(10940, 1, 2));
}

TEST_F(UIBattleSysTest, TheHeroFollowsTheStickAsTheCameraSeesIt) {
    Launch();
    WaitForHero();
    // One stroke to the right and one up the screen, so that a mix-up of the axes or a wrong sign
    // is noticed.
    for (const Vec2 way : {Vec2(100, 0), Vec2(0, -100)}) {
        const Vec2 finger{375, 600};
        Window::Push({.kind = InputEvent::Kind::Press, .position = finger});
        RunFrame();
        MoveTo(finger + way);
        RunSeconds(0.8);  // a blow that was begun ends first
        const Vec3 from = GetHero().m_position;
        RunSeconds(0.3);
        const Camera& camera = *CameraMotion::Main();
        // Both places are projected with the camera as it stands now. A camera that moved along
        // with the hero would otherwise hide his steps or add its own.
        const Vec2 seen = Vec2(camera.WorldToScreen(GetHero().m_position) - camera.WorldToScreen(from));
        // The dot product of two unit vectors is the cosine between them; above 0.8 means less
        // than about 37 degrees off.
        EXPECT_GT(glm::dot(glm::normalize(seen), glm::normalize(way)), 0.8f);
        Picture("steering");
        Release(finger + way);
        EXPECT_FALSE(MoveInput::Isjoymove);
    }
    Aim("BtnBossKill");
    // The last argument keeps the finger down, so that steering can be checked in the middle of
    // the drag.
    Drag("", {0, 150}, false);
    EXPECT_FALSE(MoveInput::Isjoymove) << "a finger on a button does not steer";
    Release({0, 0});
    CGameRoot::SwitchState(SystemEnum::Pet);
    RunFrame();
    EXPECT_FALSE(Sees("Joystick"));
}

TEST_F(UIBattleSysTest, ASkillIsDescribedWhileHeldAndCastByAPress) {
    Launch();
    WaitForHero();
    EXPECT_FALSE(Sees("ClickBtn")) << "the plain attack has no button";
    TakeUpSword();
    const Ref<SkillInstance> skill = GetHero().m_roleSkill->GetUsedSkills()[0];
    const std::uint32_t id = skill->skillid;
    // Looks the skill up by its id on each call instead of holding on to one instance.
    const auto isAuto = [id] { return GetHero().m_roleSkill->GetSkillById(id)->isAuto(); };
    ASSERT_TRUE(isAuto());
    // Stores a distance far beyond the skill's range; holding the button must bring it back within
    // that range.
    Preferences::SetFloat(skill->id_str, 99);

    Aim("ClickBtn");
    // Holding opens the description, and letting go after it must leave the panel up for the
    // slider below.
    Hold("");
    RunSeconds(0.3);
    Release(MiddleOf(""));
    Picture("skill-held");
    EXPECT_LE(Preferences::GetFloat(skill->id_str), skill->skilldist + 0.1f) << "beyond its range";
    Aim("SliderDist");
    Drag("", {-200, 0});
    // Dragged as far left as it goes, the slider stops at 1, and the stored value follows at once.
    EXPECT_EQ(TextOf("TextDist"), "1");
    EXPECT_EQ(Preferences::GetFloat(skill->id_str), 1);
    // Moves the distance up again, so that the cast further down is not tied to the shortest
    // range.
    Drag("", {200, 0});
    Tap("AutoBg");
    EXPECT_FALSE(Sees("SkillDescPanel"));
    EXPECT_FALSE(isAuto());

    const auto isUsed = [id] { return GetHero().m_roleSkill->GetSkillById(id)->Isusing; };
    // The skill has to be idle and its cooldown over first. Otherwise the quiet frames that follow
    // would prove nothing about the automatic cast.
    RunUntil([&] { return !isUsed() && TextOf("CDTime").empty(); }, 30);
    // Looks at each of 120 frames in turn, so that even a short cast is caught.
    for (int step = 0; step < 120; ++step, RunFrame()) ASSERT_FALSE(isUsed()) << "he casts it by himself";
    Tap("ClickBtn");
    EXPECT_TRUE(RunUntil(isUsed, 20));
}

TEST_F(UIBattleSysTest, APressSwitchesAnAuraOnAndTheNextOneOff) {
    constexpr std::uint32_t lightOfTheWatch = 3300001;
    Launch();
    WaitForHero();
    TakeUpSword();
    Net().UnlockSkillBook(lightOfTheWatch);
    // The socket's record is changed in place, past the calls that would announce it. The update
    // event after it makes the game take the change in.
    const auto socket = Net().GetSkillListBySlot(int(ItemSlot::E_Weapon))->skill_lst;
    socket->main = lightOfTheWatch;
    socket->isauto = false;
    NotifyNet::Event::Fire(Pb::CNetMsgID::E_UpdateHero);
    RunSeconds(1.5);
    Tap("ClickBtn");
    RunSeconds(3);
    // An aura that is switched on has no end, so the button shows this sign where another skill
    // counts down.
    EXPECT_EQ(TextOf("CDTime"), "∞");
    EXPECT_TRUE(Sees("MgStayImg"));
    Tap("ClickBtn");
    RunSeconds(0.2);
    // Neither the hero nor the button may still hold on to the aura after the second tap.
    EXPECT_FALSE(GetHero().m_roleSkill->GetSkillById(lightOfTheWatch)->Isusing || Sees("MgStayImg"));
}

TEST_F(UIBattleSysTest, AScriptReachesTheFightThroughTheScreen) {
    Launch();
    GoToMap(firstLamp);
    WaitForHero();
    // The script checks itself: a failed assert makes Run return false. The hero must be at full
    // health, as it compares HP with maxHP - 1 after a single blow. It flips the battle state
    // relative to what it finds, since the hero may or may not be fighting by then.
    EXPECT_TRUE(Script().Run(R"(
        local screen, hero = UIBattleSys.Instance(), RoleManager.Instance().mainRole
        assert(screen.CtrlUI and screen.CamAutoFollow and not screen.IsBossOk and not screen:CheckInOffMap(111001))
        screen.IsAutoBoss = true  assert(screen.IsAutoBoss and screen.adBuffInfo and screen.adDropInfo)
        hero:ChangeHP(-1)  assert(hero.HP == hero.maxHP - 1)
        local fights = hero.isInBattle  hero:StopMotion()  hero:ChangeBattleState()  assert(hero.isInBattle ~= fights)
        screen:SetmapDrop()  screen:BattleTween(1, hero.m_position)  assert(#screen:GetmapDroplist() == 0))",
                             "screen"));
    EXPECT_TRUE(Sees("MapDropPanel"));
    // These two are called with a dot, without an instance, unlike the calls with a colon above.
    EXPECT_TRUE(Script().Run("UIBattleSys.CleanmapDrop()  UIBattleSys.BtnExitPlayMap()", "leave"));
    EXPECT_FALSE(Sees("MapDropPanel"));
    EXPECT_TRUE(ArrivesOn(firstRest, 40));
}

TEST_F(UIBattleSysTest, TheWayOnOpensWithEnoughKills) {
    Launch();
    Net().SetOffMap(firstRest + 5);
    PassLamp(112001);
    const int needed = Course().GetKillsNeeded();
    // With a single kill needed, needed / 2 would be 0 and there would be no halfway to test.
    ASSERT_GT(needed, 1);
    while (Course().GetKills() < needed / 2) Course().CountKill();
    RunSeconds(0.5);
    Picture("half-charged");
    // Reads the count afresh, because the hero may have felled something himself during the half
    // second.
    EXPECT_EQ(TextOf("KillCount"), PageText(801720, Course().GetKills(), needed));
    EXPECT_FALSE(Sees("BossCoverTween"));
    Tap("BtnBossKill");
    EXPECT_TRUE(WasTold(100155));

    const int halfway = Course().GetKills();
    // Restarts and clears away whatever pages the launch puts on top, so that the battle screen
    // can be tapped.
    const auto comeBack = [this] {
        Restart();
        CGameRoot::CloseAllOverlapState();
    };
    comeBack();
    // At least as many, not exactly as many: the hero may go on killing after the restart.
    EXPECT_GE(Course().GetKills(), halfway) << "who plays a minute at a time gets on as well";
    while (Course().GetKills() < needed) Course().CountKill();
    EXPECT_TRUE(Sees("BossCoverTween"));
    Tap("BtnBossKill");
    EXPECT_TRUE(ArrivesOn(112002));

    // No kill is added before the next tap, so the button works only if the kills outlived a
    // restart in the middle of the fight.
    comeBack();  // from within the fight for the lamp
    Tap("BtnBossKill");
    ASSERT_TRUE(ArrivesOn(112002));
    // Giving up also counts as a decision, and after it the kills must be gathered anew.
    Tap("BtnGoOut");
    Tap("OkBtn_Button");
    ASSERT_TRUE(ArrivesOn(firstRest + 5, 40));
    EXPECT_LT(Course().GetKills(), needed) << "a fight that was decided has used them up";
}

TEST_F(UIBattleSysTest, ButtonsAppearAsTheyUnlockAndFoldAway) {
    Launch();
    for (const char* button : {"BtnAchieve", "BtnAdGift", "BtnAdBuff", "DiamondAddBtn", "BtnImgBg", "BtnGoOut"})
        EXPECT_FALSE(Sees(button)) << button;
    // These two are on the page from the start, but answer with a message until they unlock.
    for (const char* locked : {"BtnMapInfo", "FastRewardBtn"}) {
        Tap(locked);
        EXPECT_TRUE(WasTold(400104)) << locked;
    }
    PassLamp(111004);
    EXPECT_TRUE(Sees("BtnAchieve"));
    EXPECT_FALSE(Sees("BtnAdGift"));

    PassLamp(111006);
    // BtnAchieve is left out because it stays when the column folds. The up arrow is in the list
    // since it goes too and the down arrow takes its place.
    const char* const folding[] = {"BtnAdGift", "BtnAdBuff", "BtnAdDropBuff", "DiamondAddBtn", "ArrowUpBtn"};
    Tap("ArrowUpBtn");
    for (const char* button : folding) EXPECT_FALSE(Sees(button)) << button;
    EXPECT_TRUE(Sees("BtnAchieve"));
    Picture("folded");
    Tap("ArrowDownBtn");
    for (const char* button : folding) EXPECT_TRUE(Sees(button)) << button;
}

TEST_F(UIBattleSysTest, EveryWayToAnotherPageOpensIt) {
    Launch();
    PassLamp(111010);
    const std::pair<const char*, SystemEnum> ways[] = {{"OfflineRewardBtn", SystemEnum::OfflineReward},
                                                       {"FastRewardBtn", SystemEnum::ActivityFastReward},
                                                       {"BtnMapInfo", SystemEnum::Map},
                                                       {"BtnAchieve", SystemEnum::Achieve},
                                                       {"BtnAdGift", SystemEnum::Welfare},
                                                       {"DiamondAddBtn", SystemEnum::Welfare},
                                                       {"BtnAdBuff", SystemEnum::AdBuff},
                                                       {"BtnAdDropBuff", SystemEnum::AdBuff},
                                                       {"HeadImg", SystemEnum::Setting}};
    for (const auto& [button, system] : ways) {
        // Goes back to the bare battle page each round. Two buttons lead to Welfare and two to
        // AdBuff, so a page left open by the one would make the other pass.
        CGameRoot::SwitchStateSington(SystemEnum::Battle);
        Tap(button);
        EXPECT_TRUE(IsOpen(system)) << button;
    }
}

TEST_F(UIBattleSysTest, TheFightStandsStillOnlyWhileTheQuestionToLeaveIsUp) {
    Launch();
    GoToMap(firstLamp);
    // Four ways to be rid of the question without a yes: its cancel button, a tap beside it,
    // closing all pages, and another question in its place. Each of them must set the clock going
    // again.
    const std::function<void()> waysOut[] = {[this] { Tap("CancelBtn_Button"); }, [this] { Tap("CloseBG"); },
                                             [] { CGameRoot::CloseAllOverlapState(); },
                                             [] { ConfirmWinSys::OpenSys({.content = "Another question"}); }};
    for (const auto& wayOut : waysOut) {
        Tap("BtnGoOut");
        EXPECT_EQ(Clock::GetScale(), 0);
        wayOut();
        EXPECT_EQ(Clock::GetScale(), 1);
    }
    // The last way out left its own question standing.
    ConfirmWinSys::Close();
    EXPECT_EQ(Net().GetCurMapId(), firstLamp);

    Tap("BtnGoOut");
    // The download is expected to give up after the timeout. RunSeconds has to pass that time
    // although the clock's scale is 0.
    ArchiveSync::Instance()->StartDownload(1, {});
    RunSeconds(NetworkLite::NetworkTimeOut + 1);
    EXPECT_FALSE(ArchiveSync::Instance()->IsRunning());
    EXPECT_EQ(Clock::GetScale(), 0) << "what fails elsewhere does not answer the question";
    Tap("OkBtn_Button");
    ASSERT_TRUE(RunUntil([] { return Sees("LoseObj"); }));
    Picture("result-lost");
    Tap("CloseBg");
    EXPECT_TRUE(ArrivesOn(firstRest, 3));
    // A lost fight leaves the player's road where it was: the first lamp is still the next one.
    EXPECT_EQ(Net().GetMainMapId(), firstLamp);
}

TEST_F(UIBattleSysTest, TheSecondOfTwoTapsInASlowFrameDoesNotAnswerTheQuestionOfTheFirst) {
    Launch();
    GoToMap(firstLamp);
    Finger finger(session);
    // Both taps land before the page can react to the first one. The question opens under the
    // finger, and the second tap must not be taken as an answer to it.
    finger.Tap(finger.Aim("BtnGoOut"), 2);
    EXPECT_TRUE(IsOpen(SystemEnum::ConfirmWin));
    // A tap in a later frame does close it, so the question is not deaf for good.
    Tap("CloseBG");
    EXPECT_FALSE(IsOpen(SystemEnum::ConfirmWin));
}

TEST_F(UIBattleSysTest, AChangeOfMapClosesOnlyTheQuestionWhetherToLeaveIt) {
    Launch();
    GoToMap(firstLamp);
    // The flag tells whether the question outlives the change of map. The one that stays comes
    // last, so it does not stand in the way of another round.
    const std::pair<bool, std::function<void()>> questions[] = {
        {false, [this] { Tap("BtnGoOut"); }}, {true, [] { ConfirmWinSys::OpenSys({.content = "Sell it?"}); }}};
    for (const auto& [stays, ask] : questions) {
        ask();
        MapSceneSys::Instance()->ChangeMap(firstLamp, EMapLoadType::E_Reload);
        // The map is reloaded onto itself, so ArrivesOn could be true before the change has begun;
        // the short wait gives it time to start.
        RunSeconds(0.1);
        ASSERT_TRUE(ArrivesOn(firstLamp));
        EXPECT_EQ(IsOpen(SystemEnum::ConfirmWin), stays);
        // Holds for both: leaving the map lifts the pause, and a question about something else did
        // not stop the clock.
        EXPECT_EQ(Clock::GetScale(), 1);
    }
}

TEST_F(UIBattleSysTest, AFightThatEndsUnderAnotherPageLeavesNoBannerBehind) {
    Launch();
    GoToMap(firstLamp);
    // Leaves one second on the clock, so that the fight is lost without a blow.
    BattleBarSys::Instance()->SetCountdown(1);
    ASSERT_TRUE(RunUntil([] { return Sees("BattleFailed"); }));
    // Covers the battle page while its banner is still up. The return to the rest map then happens
    // out of sight, and the banner has to be gone when the page comes back.
    CGameRoot::SwitchState(SystemEnum::Pet);
    ASSERT_TRUE(ArrivesOn(firstRest));
    CGameRoot::SwitchState(SystemEnum::Battle);
    EXPECT_FALSE(Sees("BattleFailed"));
    EXPECT_TRUE(Sees("BtnBossKill"));
}

TEST_F(UIBattleSysTest, TheRulesOfAMapAreToldLineByLine) {
    Launch();
    GoToMap(openedMap);
    // Sets the player's level to the given number above that of the map's monsters and returns the
    // rules as they then read.
    const auto wordsAt = [](int gap) {
        Net().expCS->level = std::uint32_t(AppHelper::GetCurMapMonsterLevel() + gap);
        return MapHeader::GetMapWords();
    };
    const auto has = [](const std::string& words, int text, int percent) {
        return words.find(PageText(text, percent)) != words.npos;
    };
    EXPECT_EQ(wordsAt(0), "");
    // The whole text is compared here, so it also shows that the second rule is not there yet at
    // 20 levels. One level more brings it with 40, and level 41 with 80.
    EXPECT_EQ(wordsAt(20), PageText(10119, 100) + "\n");
    EXPECT_TRUE(has(wordsAt(21), 10122, 40));
    EXPECT_TRUE(has(wordsAt(41), 10122, 80));
    EXPECT_TRUE(has(wordsAt(60), 10119, 200));
    RemoteSetControl::Instance()->GlobalDropRate = 1.5f;
    RemoteSetControl::Instance()->GlobalDropNum = 1.004f;
    // A rate of 1.5 is told as 50 percent more. The 0.4 percent that 1.004 would give rounds to
    // nothing, so it gets no line.
    EXPECT_EQ(wordsAt(0), PageText(100075, 50) + "\n");

    // The text is built before the tap with the same level gap, and the card must show the same
    // lines without the final line break.
    const std::string words = wordsAt(30);
    Tap("MapWordBtn");
    EXPECT_EQ(TextOf("MapWrodText") + "\n", words);
    Picture("map-words");
    Tap("MapWordBtn");
    EXPECT_FALSE(Sees("MapWordPanel"));
}

TEST_F(UIBattleSysTest, AnAdBuffShowsItsTimeAndLeavesTheSaveWhenItIsOver) {
    Launch();
    PassLamp(111006);
    const AdInfo slot(AdBuffTypeEnum::E_AttrBuff);
    EXPECT_TRUE(Sees("BtnAdBuff/Press/Red"));
    // Gives the first offer a life of 4 seconds. The other buff keeps its red dot, which shows
    // that the two are counted apart.
    slot.SetBuffTime(*AdInfo::DrawOffer(slot.adType)[0], 4);
    RunSeconds(1.1);
    EXPECT_TRUE(TextOf("BtnAdBuff/Press/Time").starts_with("00:0"));
    EXPECT_FALSE(Sees("BtnAdBuff/Press/Red"));
    EXPECT_TRUE(Sees("BtnAdDropBuff/Press/Red"));
    // By now 5.6 seconds have passed, which is more than the 4 the buff had.
    RunSeconds(4.5);
    EXPECT_TRUE(Sees("BtnAdBuff/Press/Title"));
    // The slot reads the save on each call, so an id of 0 means that the ended buff was cleared
    // there and not just on the button.
    EXPECT_EQ(slot.id(), 0u);
}

TEST_F(UIBattleSysTest, TheBestMonthCardFramesThePortrait) {
    Launch();
    EXPECT_FALSE(Sees("AdCardBtn"));
    Net().BuyMonthCard(MonthCardType::CardOne);
    Net().BuyMonthCard(MonthCardType::CardThree);
    RunFrames(2);
    // Clears away any page that the purchases may have opened over the portrait.
    CGameRoot::CloseAllOverlapState();
    EXPECT_TRUE(Sees("CardFrameThree"));
    EXPECT_FALSE(Sees("CardFrameOne"));
    Tap("AdCardBtn");
    Picture("month-card");
    const DateTime three = Net().GetAdCardEndTimeThree(), one = Net().GetAdCardEndTimeOne();
    // The better card is told first, each with the day on which it ends, though the cards were
    // bought in the other order.
    EXPECT_EQ(TextOf("CardDescTxt"), PageText(10415, three.Year(), three.Month(), three.Day()) + "\n" +
                                         PageText(10430, one.Year(), one.Month(), one.Day()));
    Tap("CloseCardDesc");
    EXPECT_FALSE(Sees("CardDescTxt"));
}

TEST_F(UIBattleSysTest, TheListOfBuffsClosesWithTheLastOne) {
    constexpr std::uint32_t burning = 10004;
    Launch();
    WaitForHero();
    // Waits until the hero has no buff with an icon, so that the one added next is also the last
    // to go.
    RunUntil([] { return GetHero().m_buffMgr->GetIconBuff().empty(); });
    GetHero().m_buffMgr->AddHeroBuff(burning);
    Tap("BuffBtn");
    EXPECT_NE(TextOf("BuffName").find(GetRecordById<ResBuffData>(burning)->name()), std::string::npos);
    Picture("buffs");
    // Nobody closes the panel; it has to vanish by itself when the buff runs out.
    EXPECT_TRUE(RunUntil([] { return !Sees("BuffDescPanel"); }));
}

TEST_F(UIBattleSysTest, CoinsFlyOnEveryMapAndAllGoBack) {
    Launch();
    GoToMap(trainingYard);
    // Counts what is in flight by the children of the page's flight layer, so anything left behind
    // would keep the number above 0.
    const auto flying = [] { return UIBattleSys::Instance()->GetView()->ImageTween->GetChildCount(); };
    MapDrops::rewardFlies.Raise(MapDrops::expFlight, GetHero().m_position);
    // The training yard has no such button, so the first flight is dropped while the coin still
    // flies.
    EXPECT_EQ(flying(), 0) << "finds fly only to the challenge button";
    MapDrops::rewardFlies.Raise(MapDrops::coinFlight, GetHero().m_position);
    EXPECT_TRUE(Sees("ImageTween"));
    EXPECT_EQ(flying(), 1);
    Picture("coin");
    // Lets the coin get as far as its burst. The burst is a child of the same layer and must be
    // cleaned up too.
    RunUntil([] { return UIBattleSys::Instance()->GetView()->ImageTween->Find("burst") != nullptr; }, 2);
    EXPECT_TRUE(RunUntil([&] { return flying() == 0; }, 3));
}

TEST_F(UIBattleSysTest, TheCameraIsDraggedRoundAndFollowsAgainAfterwards) {
    Launch();
    PassLamp(111005);
    GoToMap(firstLamp);
    Aim("BtnCamera");
    const Vec3 before = CameraMotion::Main()->GetNode().GetForward();
    // The finger stays down, as the camera stops following only for as long as it is dragged.
    Drag("", {-300, 0}, false);
    EXPECT_FALSE(CameraMotion::Instance()->CamAutoFollow);
    // Below 0.9 means a turn of more than about 25 degrees.
    EXPECT_LT(glm::dot(before, CameraMotion::Main()->GetNode().GetForward()), 0.9f);
    Release({0, 0});
    EXPECT_TRUE(CameraMotion::Instance()->CamAutoFollow);
}

TEST_F(UIBattleSysTest, ALevelShinesAtTheHerosFeetForAWhile) {
    Launch();
    WaitForHero();
    const auto shines = [] { return GetHero().GetPos(E_RolePos::E_Foot).FindDeep("levelup") != nullptr; };
    // Exactly the experience that the level asks for, so the hero rises by one level and not
    // further.
    Give(AppHelper::exp_stone, std::int64_t(Net().GetExpMax()));
    RunFrames(2);
    EXPECT_EQ(TextOf("LevelText"), "2");
    EXPECT_TRUE(shines());
    // The effect has to be gone from the foot node after three seconds, not merely have faded.
    RunSeconds(3.1);
    EXPECT_FALSE(shines());
}

TEST_F(UIBattleSysTest, ADeathIsHeardAlsoWithoutHitEffects) {
    Launch();
    GameSettings::HitFxToggle.Set(false);
    const auto& monsters = RoleManager::Instance()->monsterRoles;
    ASSERT_TRUE(RunUntil([&] { return !monsters.empty(); }));
    // Zero before the blow, so that the one sound counted afterwards belongs to this death.
    EXPECT_EQ(Echoes::Count(FightSounds::death), 0);
    monsters[0]->Die();
    EXPECT_EQ(Echoes::Count(FightSounds::death), 1);
}

TEST_F(UIBattleSysTest, AFallenPetShowsWhenItWillBeBack) {
    Launch();
    EXPECT_FALSE(Sees("PetBlood"));
    TakePet();
    RoleBase& pet = *GetHero().m_rolePet->petRole;
    // A pet that cannot be picked yet is not fully in the fight, so its fall waits for that.
    RunUntil([&] { return pet.CanPicked(); });
    EXPECT_FALSE(Sees("PetDeadCD"));
    pet.ChangeHP(-pet.m_roleData->HP);
    RunSeconds(1.5);
    // Rounded up, so that with 8.2 seconds left the text reads 9 and does not reach 0 before the
    // pet is back.
    EXPECT_EQ(TextOf("PetDeadCD"), ToText(std::ceil(pet.reviveLeftTime)));
    EXPECT_EQ(Find("PetBloodImg")->Get<Image>()->GetFill(), 0);
}

TEST_F(UIBattleSysTest, ALegionMapListsAllItsLootUntilItIsLeft) {
    constexpr std::uint32_t legionCamp = 270001;
    Launch();
    GoToMap(legionCamp);
    // Three finds of two kinds: the second enh_stone joins the first, which makes two cells and
    // not three.
    for (std::uint32_t item : {AppHelper::enh_stone, AppHelper::skill_stone, AppHelper::enh_stone}) {
        CDropTempCS::Current().Merge({{item, 2}});
        // The merge only changes the store of drops; raising the event tells the page to show it.
        MapDrops::gathered.Raise();
    }
    EXPECT_EQ(UIBattleSys::Instance()->GetView()->MapDropGrid->Count(), 2);
    Picture("legion");
    GoToMap(firstLamp);
    EXPECT_FALSE(Sees("MapDropPanel"));
}

TEST_F(UIBattleSysTest, TheStairAndARecordFightLeadBackToTheirPages) {
    Launch(30);
    const std::uint32_t rest = MapId();
    for (const auto& [map, page] : {std::pair(250001u, SystemEnum::EndlessArea), {430001u, SystemEnum::OfflineMap}}) {
        CGameRoot::CloseAllOverlapState();
        GoToMap(map);
        EXPECT_FALSE(IsOpen(page));
        // Leaves by the same way as the exit button, and closing the result then leads back to the
        // map the player came from.
        Course().BtnExitPlayMap();
        Tap("CloseBg");
        ASSERT_TRUE(ArrivesOn(rest));
        // Nothing is tapped here: the page from which such a fight is entered opens by itself
        // within a second.
        EXPECT_TRUE(RunUntil([page = page] { return IsOpen(page); }, 1)) << map;
    }
}

TEST_F(UIBattleSysTest, EachCurseIsExplainedOnce) {
    Launch();
    for (const auto& [lamp, told] : {std::pair(115001u, false), {116001u, true}, {117001u, false}, {121001u, true}}) {
        const int known = bool(Net().GetCurseData(116001)) + bool(Net().GetCurseData(121001));
        PassLamp(lamp);
        // Counts how many of the two curses the player knows. Over the four lamps it goes 0, 1, 1,
        // 2, so a lamp in between adds nothing and a curse once told is not counted twice.
        EXPECT_EQ(bool(Net().GetCurseData(116001)) + bool(Net().GetCurseData(121001)), known + told) << lamp;
    }
}

TEST_F(UIBattleSysTest, WhereTheRoadEndsNothingAsksForMore) {
    Launch(220);
    // Follows next_id from lamp to lamp until one has no successor; the player's main map is then
    // the last of the road.
    for (Rec<ResMapData> lamp; (lamp = GetRecordById<ResMapData>(Net().GetMainMapId()))->next_id != 0;)
        Net().SetMainMap(lamp->next_id);
    Maps().ChangeMap(Net().GetCurMapId(), false);
    // Leaving the battle page and coming back makes it set itself up anew for the changed road.
    CGameRoot::SwitchStateSington(SystemEnum::Bag);
    CGameRoot::SwitchStateSington(SystemEnum::Battle);
    ASSERT_TRUE(RunUntil([] { return Sees("BtnBossKill"); }));
    // Even with all kills in hand the button must not light up, as there is no further lamp to
    // open.
    Net().mapCS->road_kills = Course().GetKillsNeeded();
    Course().killsChanged.Raise();
    RunFrames(2);
    EXPECT_FALSE(Sees("BossCoverTween"));
    Net().mapCS->road_kills = 0;
    Tap("BtnBossKill");
    // A different message from the 100155 told when kills are missing, since more of them would
    // not help here.
    EXPECT_TRUE(WasTold(100156));
    EXPECT_EQ(TextOf("ExpText"), PageText(805448));
}

TEST_F(UIBattleSysTest, TheFoldedColumnShowsTheDotOfAGiftOnItsArrow) {
    Launch(30);
    ASSERT_TRUE(RunUntil([] { return Sees("GiftRed"); }));
    EXPECT_FALSE(Sees("ArrowRed") || Sees("MapRed"));
    Tap("ArrowUpBtn");
    // The dot leaves the gift button together with the column and is shown on the arrow instead.
    EXPECT_TRUE(RunUntil([] { return Sees("ArrowRed") && !Sees("GiftRed"); }));
}

// The audit of the page's file cannot know what the game shows together.
TEST_F(UIBattleSysTest, WithEverythingOnItNothingIsInAnothersWay) {
    constexpr std::uint32_t bossGrounds = 260001;
    Launch();
    PassLamp(113001);
    // Large sums, the month card, sword, pet and buff fill the page as far as it goes, so that
    // long numbers and extra icons are tested side by side.
    Give(AppHelper::coin_stone, 123456789);
    Give(AppHelper::gold_stone, 98765);
    Net().BuyMonthCard(MonthCardType::CardForever);
    CGameRoot::CloseAllOverlapState();
    TakeUpSword();
    TakePet();
    AdInfo::UseAdBuff(AdBuffTypeEnum::E_DropBuff, AdInfo::DrawOffer(AdBuffTypeEnum::E_DropBuff)[0]);
    for (const Language language : {Language::Chinese, Language::English})
        for (const std::uint32_t map : {firstRest, bossGrounds, 430001u}) {
            SetLanguage(language);
            GoToMap(map);
            // Gives the banners and movements of the arrival time to end, so that the audit sees
            // the page at rest.
            RunSeconds(3.5);
            Picture(Format("full-{0}-{1}", int(language), map), language == Language::English ? 1624 : 1334);
            // The audit returns one text for each thing it objects to; comparing with an empty
            // list prints them all on a failure.
            EXPECT_EQ(AuditPage(UIBattleSys::Instance()->GetView()->GetNode()), std::vector<std::string>()) << map;
        }
}

TEST(BossLayers, CountsFillsAndColoursTheLayers) {
    constexpr Color red{1, 0, 0, 1};
    const struct {
        std::int64_t hp, maxHp, count;
        // A layer holds 10000, and the topmost holds what is left: of 35000 the fourth has 5000,
        // so 32500 fills it by half. At 29000 the third is at 0.9. Exactly 10000 of 35000 still
        // counts as the second layer, now empty, while a boss at full health shows a full one.
        // Below 10000 in all, the single layer is measured against maxHp: 300 of 1200 is a
        // quarter.
        float fill;
    } cases[] = {{35000, 35000, 4, 1},   {32500, 35000, 4, 0.5f}, {29000, 35000, 3, 0.9f}, {10000, 35000, 2, 0},
                 {5000, 35000, 1, 0.5f}, {30000, 30000, 3, 1},    {10000, 10000, 1, 1},    {300, 1200, 1, 0.25f}};
    for (const auto& each : cases) {
        const BossLayers layers = BossLayers::Of(each.hp, each.maxHp);
        EXPECT_EQ(layers.count, each.count) << each.hp;
        EXPECT_FLOAT_EQ(layers.fill, each.fill) << each.hp;
        // Red is kept for the last layer, which tells the player that nothing lies below it.
        EXPECT_EQ(layers.top == red, each.count == 1) << each.hp;
    }
    // What lay below comes to the top.
    for (const std::int64_t hp : {115000, 35000, 25000, 15000})
        EXPECT_EQ(BossLayers::Of(hp, 115000).below, BossLayers::Of(hp - 10000, 115000).top) << hp;
}
