/*
 * Plays through the hero's pages, from equipment, skills and talents to suits, skins, titles and
 * curses. A test launches the game, writes stock, sockets or levels straight into the player's
 * data, and presses widgets by name. It then compares the texts and marks on the page with the
 * stored data, the rules and the attributes of the hero in battle. Values that a press should
 * change are copied beforehand, since the helpers hand out the live data.
 */
#include "game/core/framework/LuaManager.h"
#include "game/core/records/SGRoleSlotDataCS.h"
#include "game/core/records/SGSkillDataOneCS.h"
#include "game/core/resources/ConfirmWinSys.h"
#include "game/core/rules/SkillSteps.h"
#include "game/features/battle/DescriptionSys.h"
#include "game/features/common/ModelSlot.h"
#include "game/features/guide/GuideSys.h"
#include "game/features/hero/ChooseRoleSkinSys.h"
#include "game/features/hero/RoleEquipSys.h"
#include "game/features/hero/SuitCells.h"
#include "game/features/hero/TitleData.h"
#include "game/features/hero/skills/SkillRules.h"
#include "game/features/hero/talents/TalentSys.h"
#include "game/features/hero/talents/TalentTree.h"
#include "game/fight/roles/Hero.h"
#include "game/fight/roles/RoleManager.h"
#include "game/fight/roles/RoleSys.h"
#include "game/fight/skills/RoleSkill.h"
#include "game/fight/skills/SkillInstance.h"
#include "game/player/ads/AdController.h"
#include "game/player/heroes/HeroDataCache.h"
#include "tests/game/support/GameTest.h"

namespace {
// The script in the test of the skill list writes this slot as a plain 6, so both have to change
// together.
constexpr int weapon = 6;
constexpr std::uint32_t oldSword = 510000, sword = 510106, bow = 510109;
constexpr std::uint32_t stone = AppHelper::talent_forget_stone;

class HeroPagesTest : public GameTest {
protected:
    // This is the live record of the hero in battle. To compare before and after, copy the single
    // value and not the reference.
    static const SGAttrInfo& Hero() { return RoleSys::Instance()->mainRole->roleAttr(); }
    // Tests write through this reference into the worn piece, so a weapon must be in the slot.
    static SGItemOneCS& Weapon() { return *Net().GetCurrentSlotEquip(weapon); }
    // Brings the stock to exactly count, whatever was there: all of it is paid away and the wanted
    // number added. With 0 it only pays. The page that shows new items is closed, so it does not
    // cover the widgets pressed next.
    static void SetStock(std::uint32_t item, std::int64_t count) {
        if (Net().GetNum(item) > 0) Net().Pay({{item, Net().GetNum(item)}});
        if (count > 0) Net().AddItemOne(item, count, 0, true, true);
        CGameRoot::CloseOverlapState(SystemEnum::ItemShow);
    }
    // Leaves the weapon with empty sockets of one colour. Both lists must be as long as
    // equip_hole, and the slot's skill list is reset because the sockets were changed behind its
    // back. White is chosen because such a socket takes assists of all three colours.
    static void CutWhiteSockets(int count) {
        Weapon().equip_hole = count;
        Weapon().use_skill.assign(std::size_t(count), 0);
        Weapon().hole_color.assign(std::size_t(count), std::uint32_t(SkillHoleColor::white));
        Net().ResetCurrentSlotSkillLst(weapon);
    }
    void Press(std::initializer_list<std::string_view> widgets) {
        for (const std::string_view widget : widgets) {
            Tap(widget);
            int frames = 0;
            // The condition holds when it is asked for the fifth time, which gives the game a few
            // frames after each tap.
            RunUntil([&] { return ++frames > 4; });  // until the hero is worked out anew
        }
    }
};

TEST_F(HeroPagesTest, AssistsArePlacedRaisedAndTakenOutAndTheDamageFollows) {
    Launch(30);
    CutWhiteSockets(2);
    // Builds the expected line from the skill data at the time of the call, so it can be compared
    // after the level has changed.
    const auto damageLine = [] {
        const auto skill = RoleSys::Instance()->GetSkillData(weapon);
        return PageText(10006, ShortNumber(std::int64_t(skill->HURT)), ShortNumber(std::int64_t(skill->DPS)));
    };
    // The second socket is filled while the first stays empty, so that a socket's number and its
    // place among the filled ones differ.
    Press({"Button_Skills", "Hole1/BtnClick"});
    Picture("replace");
    Press({"BtnReplace"});
    const std::uint32_t assist = Weapon().use_skill[1];
    EXPECT_TRUE(RoleSys::Instance()->GetSkillData(weapon)->IsContain(assist));
    EXPECT_EQ(SkillRules::HoleOfPosition(weapon, 1), 1) << "the first filled socket, behind an empty one";
    // An assist that sits in one socket must not be offered for the other.
    EXPECT_FALSE(std::ranges::count(SkillRules::Candidates(weapon, 0), assist, &ItemBase::ItemID));

    const auto main = SkillRules::SkillIn(weapon, SkillRules::mainHole);
    // The level is set before the cost is asked for, as the cost is worked out from this record.
    // The stock then covers one step, from 1 to 2.
    main->level = 1;
    for (const SGReward& line : SkillSteps::GetLevelCost(*main)) SetStock(line.id, line.count);
    Press({"MainSkillSwap"});
    Picture("info");
    Press({"BtnLvUp", "CloseBtn"});
    EXPECT_EQ(main->level, 2u);
    EXPECT_EQ(TextOf("DPSText"), damageLine());
    Picture("skills");

    // After the assist has been taken out, it must also be gone from the skill data from which the
    // damage is shown.
    Press({"Hole1/BtnClick", "BtnReplace", "BtnPutoff"});
    EXPECT_FALSE(RoleSys::Instance()->GetSkillData(weapon)->IsContain(assist));
    Press({"Button_Role"});
    Picture("equip");
    EXPECT_EQ(TextOf("WeaponCell/UIBagItem/Enhance"), Format("+{0}", Net().GetRoleSlotEnhanceLv(weapon)));
    EXPECT_FALSE(Sees("WeaponCell/SlotIcon"));
    Press({"WearContent/Cell/BgImg"});
    EXPECT_TRUE(Sees("GoBtn"));
    EXPECT_FALSE(TextOf("DpsDesc").empty());
    Picture("equip-skill");
}

TEST_F(HeroPagesTest, ABurningAuraCountsOnceAlsoWhenItIsChosen) {
    constexpr int necklace = 8;
    constexpr std::uint32_t marchingSong = 3300002;
    Launch(90);
    Net().PutOnSkill(necklace, SkillRules::mainHole, marchingSong);
    // The aura has to burn before the attributes are read, otherwise the first listing would lack
    // its share and the comparison below would fail for the wrong reason.
    ASSERT_TRUE(RunUntil([] {
        const auto aura = RoleManager::Instance()->mainRole->m_roleSkill->GetSkillById(marchingSong);
        return aura && aura->Isusing;
    }));
    Press({"Button_Role"});
    // Joins the texts of all three grids, so that a change in any attribute shows up in one
    // comparison.
    const auto listed = [] {
        std::string all;
        for (const char* grid : {"AttackAttrGrid", "DefenceAttrGrid", "OtherAttrGrid"})
            all += Screen::CaptionOf(*Find(grid));
        return all;
    };
    const std::string ofTheHero = listed();
    const auto skills = Net().GetCurrentRoleUsedSkillLst(false, true);
    // Cells are numbered from 1, so a skill at index 0 is found in Cell#1.
    const auto cell = std::ranges::find(skills, int(marchingSong), &SGSkillDetailDataCS::main) - skills.begin() + 1;
    Press({Format("Cell#{0}/BgImg", cell)});
    Picture("equip-aura");
    EXPECT_EQ(TextOf("SkillName"), ItemBase(marchingSong, 1).ItemName());
    // The hero's attributes contain the aura already. Choosing it must not add its bonus a second
    // time.
    EXPECT_EQ(listed(), ofTheHero);
}

TEST_F(HeroPagesTest, AScriptsListOfSkillsIsOnlyLookedAtAndLeavesNothingInTheListOfAssists) {
    Launch(30);
    CutWhiteSockets(1);
    // Each pass adds one entry, so i is the next free place in the list. The weapon's entry goes
    // to place 1 and pushes the earlier ones back, and it alone is passed true as the last
    // argument.
    ASSERT_TRUE(LuaManager::Instance()->CallString(R"(
        local skills = {}
        for i, worn in ipairs(CNetSys.Instance():GetCurrentRoleUsedSkillLst(false, true)) do
            table.insert(skills, worn.slot == 6 and 1 or i, SkillReplaceInfo(worn.slot, worn, worn.slot == 6))
        end
        SkillReplaceSys.OpenSkillReplaceByList(skills, 6))",
                                                   "test"));
    Picture("skill-list");
    EXPECT_EQ(TextOf("DescText"), SuitCells::DamageLine(RoleSys::Instance()->GetSkillData(weapon)));
    EXPECT_TRUE(Sees("Equiped") && Sees("Cell/On"));
    // A list opened by a script is for looking, so it offers neither replacing nor taking out, and
    // the skill page opened from it offers no level.
    EXPECT_FALSE(Sees("BtnReplace") || Sees("BtnPutoff") || Sees("BtmNotice"));
    Press({"WatchBtn"});
    EXPECT_TRUE(IsOpen(SystemEnum::SkillInfo));
    EXPECT_FALSE(Sees("BtnLvUp"));

    CGameRoot::CloseAllOverlapState();
    // The usual list is opened after the script's one. Marks left over from there would show here,
    // and replacing must work again.
    Press({"Button_Skills", "Hole0/BtnClick"});
    EXPECT_FALSE(Sees("Equiped") || Sees("Cell/On"));
    Press({"BtnReplace"});
    EXPECT_NE(Weapon().use_skill[0], 0u);
}

TEST_F(HeroPagesTest, AnAssistIsLookedAtFromTheListAndBreaksThroughThere) {
    Launch(90);
    CutWhiteSockets(1);
    const auto assist = Net().GetRoleUnLockedSkillData(SkillRules::Candidates(weapon, 0).at(0).ItemID);
    // At level 10 and quality 0 the breakthrough is due, so the page must offer that and hold the
    // next level back.
    assist->level = 10, assist->quality = 0;
    for (const SGReward& line : SkillSteps::GetBreakthroughCost(*assist)) SetStock(line.id, line.count);
    Press({"Button_Skills", "Hole0/BtnClick", "WatchBtn"});
    EXPECT_FALSE(Sees("BtnLvUp"));
    Press({"BtnQualityUp"});
    EXPECT_EQ(assist->quality, 1u);
    EXPECT_FALSE(Sees("BtnQualityUp"));
    // The record is changed under the open page. With level and quality both at 0 a step down has
    // nothing to undo, so no question may appear.
    assist->level = 0, assist->quality = 0;
    Press({"BtnDown"});
    EXPECT_FALSE(IsOpen(SystemEnum::ConfirmWin)) << "there is no step to take back";
    // After the breakthrough level 10 can rise to 11. The list below the closed skill page has to
    // show the new number.
    assist->level = 10, assist->quality = 1;
    for (const SGReward& line : SkillSteps::GetLevelCost(*assist)) SetStock(line.id, line.count);
    Press({"BtnLvUp", "CloseBtn"});
    EXPECT_NE(TextOf("Cell/NameText").find("Lv.11"), std::string::npos) << "the list is drawn again";
}

TEST_F(HeroPagesTest, AStrengthenedSlotLightsUpAndCounts) {
    Launch(30);
    // The coins are emptied first and then each line of the cost is stocked exactly, so the press
    // has what one level takes and no more.
    SetStock(AppHelper::coin_stone, 0);
    for (const SGReward& line : Net().GetSlotStrengCost(weapon)) SetStock(line.id, line.count);
    const std::uint32_t level = Net().GetRoleSlotEnhanceLv(weapon);
    Press({"Button_Role"});
    EXPECT_FALSE(Sees("WeaponCell/ChangedFx"));
    const float damage = Hero().dam;
    Press({"WeaponCell/ImageClick", "BtnEnhance"});
    EXPECT_EQ(TextOf("WeaponCell/UIBagItem/Enhance"), Format("+{0}", level + 1));
    EXPECT_TRUE(Sees("WeaponCell/ChangedFx"));
    // The glow belongs to the slot that was strengthened and must not spread to its neighbours.
    EXPECT_FALSE(Sees("HeadCell/ChangedFx"));
    EXPECT_GT(Hero().dam, damage);
}

TEST_F(HeroPagesTest, SocketsOfEveryColorHaveAssistsOfTheirOwn) {
    Launch(30);
    CutWhiteSockets(1);
    // A white socket gives the full number of assists, against which the three colours are added
    // up. An assist that fitted two colours would raise the sum, and one that fitted none would
    // lower it.
    const int all = SkillRules::Candidates(weapon, 0).Count();
    int colored = 0;
    for (const SkillHoleColor color : {SkillHoleColor::red, SkillHoleColor::green, SkillHoleColor::blue}) {
        Weapon().hole_color[0] = std::uint32_t(color);
        const int fitting = SkillRules::Candidates(weapon, 0).Count();
        EXPECT_GT(fitting, 0) << int(color);
        colored += fitting;
    }
    EXPECT_EQ(colored, all) << "an assist without a color fits white sockets only";
}

TEST_F(HeroPagesTest, AnAssistOnLoanCanBeTakenOutAfterTheLoanEnds) {
    Launch(90);
    CutWhiteSockets(1);
    const std::uint32_t assist = SkillRules::Candidates(weapon, 0).at(0).ItemID;
    Net().PutOnSkill(weapon, 0, assist);
    // The assist is worn first and its record removed afterwards. The socket then holds a skill
    // that the player no longer has, as at the end of a loan.
    Net().GetRolePlayerCs()->get_skill.Remove(Net().GetRoleUnLockedSkillDataReal(assist));
    Press({"Button_Skills"});
    EXPECT_TRUE(Sees("Hole0/NormalState"));
    Press({"Hole0/BtnClick", "BtnPutoff"});
    EXPECT_EQ(Weapon().use_skill[0], 0u);
}

TEST_F(HeroPagesTest, TalentsAreLearnedForgottenAndResetOnTheirOwnPage) {
    Launch(30);
    Net().SetLockTalentAll(0);
    // One stone pays for the single talent forgotten below, and the diamonds are exactly the price
    // of the second page. Both are expected to end at zero, so a wrong or double charge shows.
    SetStock(stone, 1);
    SetStock(AppHelper::gold_stone, TalentSys::GetDiamondCountByUnlockTalent(1));
    Press({"Button_Role"});
    EXPECT_TRUE(Sees("BtnTalent/Red")) << "a point waits";
    Press({"BtnTalent"});
    // Copied before the first point is spent. After the reset the power must come back to
    // precisely this value.
    const float untrained = Hero().power;
    Press({"UITalentIdBase_1011/ClickBtn", "LearnBtn", "UITalentIdBase_1012/ClickBtn"});
    Picture("talent-node");
    Press({"LearnBtn"});
    EXPECT_GT(Hero().power, untrained);
    Picture("talents");
    // Two talents were learned and one is forgotten, which leaves one point in use.
    Press({"UITalentIdBase_1012/ClickBtn", "ForgetBtn"});
    EXPECT_EQ(Net().GetTalentUsedPoint(0), 1);
    EXPECT_EQ(Net().GetNum(stone), 0);

    Press({"UnlockPageBtn", "OkBtn_Button", "UITalentIdBase_1021/ClickBtn"});
    EXPECT_EQ(Net().GetDiamond(), 0u);
    EXPECT_EQ(Net().GetTalentPageIndex(), 0) << "a new page is shown, but not used";
    Press({"LearnBtn"});
    EXPECT_EQ(Net().GetTalentPageIndex(), 1) << "before it has a point";
    // Goes back to the first page and resets it. The last stone has been spent, so at this level
    // the reset has to be free.
    Press({"TalentPage/Tab/ClickBtn", "ClearPointBtn"});
    Picture("talent-reset");
    Press({"ItemBtn"});
    EXPECT_EQ(Hero().power, untrained);
    // The reset concerns the first page. The talent learned on the second one must survive it.
    EXPECT_TRUE(Net().GetIsunlock(1, 1021));

    // Opened in this way the page shows talents without letting anyone change them, so the buttons
    // for forgetting and resetting must be missing.
    TalentSys::Open({}, {}, true, 1);
    Press({"UITalentIdBase_1021/ClickBtn"});
    EXPECT_FALSE(Sees("ForgetBtn") || Sees("ClearPointBtn"));
    // A row added to the talent table without a node in the page's tree makes this loop fail.
    for (const auto& talent : GetAllRecord<ResTalentData>())
        EXPECT_TRUE(Sees(Format("UITalentIdBase_{0}", talent->id))) << "the page has no place for " << talent->id;
}

TEST_F(HeroPagesTest, PastTheFreeLevelsAResetTakesStonesOrAVideo) {
    Launch(90);
    Net().SetLockTalentAll(0);
    // Writes the talents directly into the first page, so it can be filled twice without going
    // through the buttons.
    const auto learnTwo = [] {
        for (const std::uint32_t talent : {1011, 1012}) Net().SetUnlockTalentOne(0, talent);
    };
    learnTwo();
    // One stone is too little for two talents. The refusal must leave both points in place, and
    // the reset window stays open for the next try.
    SetStock(stone, 1);
    Press({"Button_Role", "BtnTalent", "ClearPointBtn", "ItemBtn"});
    EXPECT_TRUE(WasTold(100135));
    EXPECT_EQ(Net().GetTalentUsedPoint(0), 2);
    // The reset takes two of the three stones. The one that is left must still be there at the
    // end, since the video pays for the second reset.
    SetStock(stone, 3);
    Press({"ItemBtn"});
    EXPECT_EQ(Net().GetTalentUsedPoint(0), 0);

    learnTwo();
    const int videos = AdController::Instance()->LastNum(AdType::TalentReset);
    // A video may still be barred for a while after the launch, so the wait has to run out before
    // the button can work.
    RunUntil([] { return Net().GetAdCDLastTime() <= 0; }, 120);
    Press({"ClearPointBtn", "AdBtn"});
    CGameRoot::CloseOverlapState(SystemEnum::Talent);  // the reward does not need the page
    EXPECT_TRUE(RunUntil([] { return Net().GetTalentUsedPoint(0) == 0; }, 60));
    EXPECT_EQ(AdController::Instance()->LastNum(AdType::TalentReset), videos - 1);
    EXPECT_EQ(Net().GetNum(stone), 1);
}

TEST_F(HeroPagesTest, TheTreeIsSearchedAndStaysInSightWhenZoomedOutAtItsEnd) {
    Launch(30);
    SetLanguage(Language::English);
    Press({"Button_Role", "BtnTalent"});
    // Types a word and reports whether two chosen nodes are marked. The tap on the root node ends
    // the edit but also opens that node's panel, which is closed again before the marks are read.
    const auto search = [&](const char* word) {
        Press({"uiInputField"});
        Find("uiInputField")->Get<InputField>()->SetText(word);
        Press({"UITalentIdBase_1001/ClickBtn", "NodeCloseBtn"});  // any tap ends the edit
        return std::pair(Sees("UITalentIdBase_1011/SelectBg"), Sees("UITalentIdBase_1021/SelectBg"));
    };
    EXPECT_EQ(search("strength"), std::pair(true, false));
    Picture("talent-search");
    // Clearing the word has to remove the marks and not mark the whole tree.
    EXPECT_EQ(search(""), std::pair(false, false));

    Aim("Looper");
    // An empty name drags whatever Aim chose last. Three pulls bring the tree to its end, the
    // place where zooming out could push it out of sight.
    for (int i = 0; i < 3; ++i) Drag("", {0, 500});
    Aim("uiSlider");
    Drag("", {-400, 0});
    RunSeconds(1);
    Picture("talent-zoom");
    // The slider's left end stands for a scale of 0.3. Pressing nodes 1001 and 1028 afterwards
    // shows that both can still be reached.
    EXPECT_FLOAT_EQ(Find("Looper/Viewport/Content")->GetLocalScale().x, 0.3f);
    Press({"UITalentIdBase_1001/ClickBtn", "NodeCloseBtn", "UITalentIdBase_1028/ClickBtn"});
    EXPECT_TRUE(Sees("NodePanel"));
}

TEST_F(HeroPagesTest, ADraftOfTheTreeHasANodeForEveryTalentAndALineForEveryLink) {
    Launch(30);
    Press({"Button_Role", "BtnTalent"});
    TalentGroup& shown = *Aim("UITalentIdBase_1001").GetParent()->Get<TalentGroup>();
    const int talents = shown.talentIds.Count(), links = shown.lines.Count();
    TalentGroup& draft = *shown.GetNode().Copy(shown.GetNode().GetParent())->Get<TalentGroup>();
    // Building twice must replace the nodes and lines and not double them. That is why the counts
    // below are compared with those of the group on the page.
    for (int again = 0; again < 2; ++again) draft.CreateNodeAndLine();
    RunFrame();
    draft.GetNodeAndLine();
    EXPECT_EQ(draft.talentIds.Count(), talents);
    EXPECT_EQ(draft.lines.Count(), links);
    EXPECT_EQ(draft.talentIds[2]->GetNode().GetLocalPosition(), Vec3(-200, 100, 0));

    // The draft now has no nodes of its own, so updating makes one line for each link of the root
    // talent and ties it to a node found in the other group.
    draft.CleanNodeAndLine();
    draft.UpdateGroupLine();
    ASSERT_EQ(draft.lines.size(), AppHelper::GetTalentData(CNetSys::rootTalent)->linkDict.size());
    EXPECT_EQ(draft.lines[0]->back, shown.GetTalentItem(draft.lines[0]->back->id)) << "a node of the other group";
    // Updating the group on the page is expected to report an error that names it.
    shown.UpdateGroupLine();
    EXPECT_TRUE(TookError("UITalentGroup_1001"));
}

TEST_F(HeroPagesTest, ASlotIsRedWhileTheBagHoldsSomethingBetterAndTheHeroOutlastsAMapChange) {
    Launch();
    PassLamp(111004);
    Press({"Button_Role"});
    EXPECT_EQ(TextOf("RoleName"), GetRecordById<ResHeroData>(Net().GetCurrentRoleHeroID())->name());
    EXPECT_FALSE(Sees("WeaponCell/Red"));
    // The slot is empty of anything as good, so even the old sword lights it. The head slot has
    // nothing waiting and must stay dark.
    SetStock(oldSword, 1);
    RunUntil([] { return Sees("WeaponCell/Red"); });
    EXPECT_FALSE(Sees("HeadCell/Red"));
    Press({"WeaponCell/ImageClick"});
    // The call ends when the slot has been opened, although the sword is still in the bag.
    EXPECT_FALSE(RoleEquipSys::Instance()->RoleEquipRed()) << "he has seen what waits";

    CGameRoot::CloseAllOverlapState();
    constexpr std::uint32_t goodQuality = 3;
    Net().PutOnEquip(ItemBase(Net().bagEquipCS->array.at(0)), true);
    Net().AddItemOne(bow, 1, goodQuality);
    // Makes sure that the bow really has more points than the worn sword. Without that, a dark
    // slot would prove nothing about the weapon's kind.
    ASSERT_GT(ItemBase(Net().bagEquipCS->array.at(0)).EquipCombat(),
              ItemBase(Net().GetCurrentRoleSlotData(weapon)).EquipCombat());
    RunSeconds(1);
    EXPECT_FALSE(Sees("WeaponCell/Red")) << "more points, but his skills are those of a sword";
    // A better sword of the same quality suits his skills, so the slot must light up now.
    Net().AddItemOne(sword, 1, goodQuality);
    EXPECT_TRUE(RunUntil([] { return Sees("WeaponCell/Red"); }));

    GoToMap(111002);
    // The button is pressed only if the page did not outlast the map change, and the model has to
    // be back in either case.
    if (!IsOpen(SystemEnum::RoleEquip)) Press({"Button_Role"});
    EXPECT_TRUE(RunUntil([] { return bool(Find("model")->Get<ModelSlot>()->GetModel()); }));
}

TEST_F(HeroPagesTest, TheHeroTabCallsForABetterPieceUntilHeHasSeenIt) {
    constexpr std::uint32_t goodQuality = 3;
    Launch();
    PassLamp(111004);
    SetStock(oldSword, 1);
    Net().PutOnEquip(ItemBase(Net().bagEquipCS->array.at(0)), true);
    // Waits before looking, so that the dot on the tab has time to follow the data.
    const auto calls = [this] {
        RunSeconds(2);
        return Sees("RoleRed");
    };
    EXPECT_TRUE(calls()) << "a talent point waits";
    // Spends the waiting point, since otherwise the dot would stay lit for the talent and hide
    // what the equipment does.
    Net().SetUnlockTalentOne(0, 1021);
    ASSERT_FALSE(calls());
    Net().AddItemOne(sword, 1, goodQuality);
    EXPECT_TRUE(calls());
    Press({"Button_Role"});
    EXPECT_TRUE(Sees("WeaponCell/Red"));
    // The slot on the page is still red, but the tab stops calling once the page has been opened.
    EXPECT_FALSE(calls());
    Press({"Button_Battle"});
    EXPECT_FALSE(calls()) << "he left it in the bag";
    // What he has seen must be saved with the player, or the old piece would call again after each
    // start.
    Restart();
    CGameRoot::CloseAllOverlapState();
    EXPECT_FALSE(calls());
}

TEST_F(HeroPagesTest, ASecondHeroIsBoughtNamedAndSentToBattle) {
    Launch(90);
    const auto second = GetRecordById<ResHeroData>(70002);
    const std::string firstName = Net().GetRolePlayer()->role_name;
    SetStock(AppHelper::gold_stone, second->data.price);
    // One step to the right and one to the left lead back to the hero shown first, so the name
    // must not be that of the second.
    Press({"Button_Role", "BtnSwapEquip", "Place1/ClickBgImg", "HeroRightBtn", "HeroLeftBtn"});
    EXPECT_NE(TextOf("HeroName"), second->name());
    Press({"CreateBackBtn", "Place1/ClickBgImg", "HeroRightBtn"});
    // The tags are part of the typed name and must be stored as they are.
    Find("NewName")->Get<InputField>()->SetText("<b>Liv</b>");
    Picture("create");
    Press({"CreateRoleBtn"});
    EXPECT_EQ(Net().GetDiamond(), 0u);
    // Buying a hero does not send him to battle. The player's name changes only after BattleBtn
    // has been pressed below.
    EXPECT_EQ(Net().GetRolePlayer()->role_name, firstName);
    Picture("suits");
    Press({"Place1/ClickBgImg", "BattleBtn"});
    EXPECT_EQ(RoleSys::Instance()->mainRole->roleCS->hero_id, second->id);
    EXPECT_EQ(Net().GetRolePlayer()->role_name, "<b>Liv</b>");
    Picture("suits-new");

    // Whichever is pressed, the first that is locked is bought, since a new suit takes the first empty one.
    const std::uint32_t third = Net().GetRolePospRice(2);
    // The stock covers the third and the fourth place together. After one purchase the price of
    // the fourth must be left, which shows that the third was the one paid for.
    SetStock(AppHelper::gold_stone, third + Net().GetRolePospRice(3));
    Press({"Place3/ClickBgImg", "OkBtn_Button"});
    EXPECT_EQ(Net().GetDiamond(), Net().GetRolePospRice(3));
    Press({"Place2/ClickBgImg"});
    EXPECT_TRUE(Sees("CreateRolePanel"));
    Press({"PageBackBtn"});
    Picture("equip-empty");
    Press({"Button_Skills"});
    Picture("skills-empty");
    // The new place has no hero and no equipment, so raising everything at once has nothing to
    // work on and must say so.
    for (const char* button : {"BtnLvUpAll", "BtnQualityUpAll"}) {
        Press({button});
        EXPECT_TRUE(WasTold(803935)) << button;
    }
}

TEST_F(HeroPagesTest, WhoeverKeepsTheSuggestedNameGoesByThatOfHisHero) {
    Launch(90);
    const auto second = GetRecordById<ResHeroData>(70002);
    SetStock(AppHelper::gold_stone, second->data.price);
    Press({"Button_Role", "BtnSwapEquip", "Place1/ClickBgImg", "HeroRightBtn", "CreateRoleBtn", "Place1/ClickBgImg"});
    EXPECT_EQ(Find("RolePagePanel/RoleName")->Get<InputField>()->GetText(), second->name());
    // A kept suggestion is not fixed as text. It must follow the language, and then the hero when
    // another one takes the suit.
    SetLanguage(Language::English);
    Press({"BattleBtn"});
    EXPECT_EQ(TextOf("Place1/NormalState/RoleName"), "Liv");
    Net().UseSkin(70001, 10001);
    RunSeconds(0.1);
    EXPECT_EQ(TextOf("Place1/NormalState/RoleName"), "Edwin");
}

TEST_F(HeroPagesTest, ASkillThatTheShownHerosWeaponSilencesHasNoDamage) {
    constexpr int body = int(ItemSlot::E_Body);
    Launch(30);
    for (const std::uint32_t skill : {3000001u, 3000004u}) {
        Net().PutOnSkill(body, SkillRules::mainHole, skill);
        const bool suits = AppHelper::CheckWeaponSkill(Net().GetsCurrentRoleWeaponType(), skill);
        Press({"Button_Role", "BtnSwapEquip"});
        Picture(suits ? "suits-served" : "suits-silenced");
        // The comparison works in both directions: the note must stand there for a skill that the
        // weapon silences and must be absent for one that it serves.
        EXPECT_EQ(TextOf("BodySkill/Words/DamText") == "（武器不合）", !suits);
        Press({"PageBackBtn"});
    }
}

TEST_F(HeroPagesTest, NoDotCallsForLevelsOfASkillThatTheWornWeaponSilences) {
    constexpr int body = int(ItemSlot::E_Body), main = SkillRules::mainHole;
    Launch(30);
    for (const std::uint32_t skill : {3000001u, 3000004u}) {
        Net().UnlockSkillBook(skill);
        Net().PutOnSkill(body, main, skill);
        for (const SGReward& line : SkillSteps::GetLevelCost(*SkillRules::SkillIn(body, main)))
            SetStock(line.id, line.count);
        // Book and stones are enough for a level, so if CanImprove still refuses, the weapon must
        // be the reason.
        ASSERT_TRUE(GameItemHelper::JudegCanImproveSkill(skill));
        EXPECT_EQ(SkillRules::CanImprove(body, main),
                  AppHelper::CheckWeaponSkill(Net().GetsCurrentRoleWeaponType(), skill));
    }
}

TEST_F(HeroPagesTest, ANameThatIsBeingTypedWhenTheGameClosesIsKept) {
    Launch(30);
    Press({"Button_Role", "BtnSwapEquip", "RolePagePanel/RoleName"});
    // The name is typed but never confirmed before the restart. The check looks at the end of the
    // name, since the typed letters may follow the old one.
    Type("Wren");
    Restart();
    EXPECT_TRUE(Net().GetRolePlayer()->role_name.ends_with("Wren")) << Net().GetRolePlayer()->role_name;
}

TEST_F(HeroPagesTest, ASkinIsBoughtAndWornButNotBeforeItsHero) {
    Launch(30);
    SetStock(AppHelper::gold_stone, 100000);
    // The cards of a row share their names, so they are picked by position. The card must exist,
    // as nothing here checks for null.
    const auto card = [](const char* row, int index) -> Node& { return *Find(row)->GetChild(index)->Find("BtmImg"); };
    ChooseRoleSkinSys::OpenSys();
    Press({"HeroContent/Card/BtmImg"});
    // The second hero has not been bought, so his skin is refused with a message and the diamonds
    // stay untouched.
    Tap(card("HeroContent", 1));
    Tap(card("SkinContent", 1));
    Press({"BuyBtn"});
    EXPECT_TRUE(WasTold(100184));
    EXPECT_EQ(Net().GetDiamond(), 100000u);
    Tap(card("HeroContent", 0));
    Tap(card("SkinContent", 1));
    Picture("skins");
    // Wearing the skin must reach the hero in battle, which is seen in this attribute.
    const float before = Hero().iceDef;
    Press({"BuyBtn", "UseBtn"});
    EXPECT_EQ(Net().GetCurrentRoleSkinID(), 10002u);
    EXPECT_EQ(Net().GetDiamond(), 100000u - GetRecordById<ResHeroSkinData>(10002)->data.price);
    EXPECT_GT(Hero().iceDef, before);
}

TEST_F(HeroPagesTest, ATitleIsRaisedForThePriceOfItsPresentLevelAndWorn) {
    Launch(30);
    // Enough progress is recorded to make the title ready for its next level, so that the coins
    // alone are missing.
    Net().TitleRecord(TitleEnum::E_TitleAd, 100000);
    const TitleData first = TitleData::ListAll()[0];
    ASSERT_TRUE(first.isLvUp());
    SetStock(AppHelper::coin_stone, 0);
    Press({"Button_Role", "ButtonStreng", "LevelupBtn"});
    EXPECT_TRUE(WasTold(100129));
    EXPECT_EQ(first.one->id, first.tab->id);
    Picture("titles");
    // The price is read from the row of the present level and not from nextTab.
    SetStock(AppHelper::coin_stone, std::int64_t(first.tab->data.consume_coin));
    Press({"LevelupBtn", "UseBtn"});
    // The title data was listed before the raise, so its nextTab is the level that has now been
    // reached.
    EXPECT_EQ(Net().GetTitleWearId(), first.nextTab->id);
    EXPECT_FALSE(Sees("UseBtn"));
    const std::string progress = TextOf("ProgressGo/SliderText");
    Net().TitleRecord(TitleEnum::E_TitleAd, 100000);
    RunSeconds(0.1);
    EXPECT_NE(TextOf("ProgressGo/SliderText"), progress) << "the open page follows";
}

TEST_F(HeroPagesTest, TheGuideLeadsFromTheFirstWeaponToItsTwoAssists) {
    Launch(Guide::On);
    Tap("JumpBtn");
    // The first step is marked as done by hand, so that it does not get in the way of the chains
    // below.
    Net().RecordGuidID(1001);
    PassLamp(111009);
    const auto sword = *std::ranges::find_if(
        GetAllRecord<ResItemData>(), [](const auto& row) { return ItemBase(row).Slot() == ItemSlot::E_Weapon; });
    // One of each is enough for the chains to put the weapon on, open a second socket and dye it.
    for (const std::uint32_t item : {sword->id, AppHelper::hole_stone_1, AppHelper::color_stone_1})
        Net().AddItemOne(item, 1);
    for (const auto& [first, last] : {std::pair(2001u, 2003u), {4001u, 4006u}, {5001u, 5014u}, {5015u, 5020u}}) {
        CGameRoot::SwitchStateSington(SystemEnum::Battle);
        GuideSys::OpenGuidePage(first);
        // The limit of twenty taps keeps a chain that never finishes from running on. Reaching it
        // fails nothing by itself, so the sockets are checked after the loop.
        for (int taps = 0; taps < 20 && !Net().GuildIsDone(last); ++taps) {
            ASSERT_TRUE(RunUntil([] { return IsOpen(SystemEnum::Guide); }, 3)) << first << " after " << taps;
            Picture(Format("guide-{0}-{1}", first, taps));
            Press({"Click_Button"});
        }
    }
    EXPECT_EQ(Weapon().use_skill.at(0), 3200042u);
    EXPECT_EQ(Weapon().use_skill.at(1), 3200011u);
}

TEST_F(HeroPagesTest, ACurseIsToldOnceAndGoesByItself) {
    Launch();
    DescriptionSys::OpenCurse(116001);
    EXPECT_TRUE(IsOpen(SystemEnum::Curse));
    Picture("curse");
    // Nothing is pressed, so the page has to close by itself within the time limit. The second
    // call for the same curse must then open nothing.
    RunUntil([] { return !IsOpen(SystemEnum::Curse); }, 4);
    DescriptionSys::OpenCurse(116001);
    EXPECT_FALSE(IsOpen(SystemEnum::Curse));
}

TEST_F(HeroPagesTest, ACurseIsNotToldUnderAVideosCoverButOnALaterMap) {
    constexpr std::uint32_t cursed = 116001;
    Launch();
    // The cover lies over the game while the cursed map is passed. The curse must not be recorded
    // as told then, or the player would never get to see it.
    CGameRoot::OverlapState(SystemEnum::AdMask);
    PassLamp(cursed);
    GoToMap(111002);
    EXPECT_FALSE(Net().GetCurseData(cursed));
    CGameRoot::CloseOverlapState(SystemEnum::AdMask);
    // With the cover gone, the next change of map must make up for it, even though this map is not
    // the cursed one.
    GoToMap(111001);
    EXPECT_TRUE(Net().GetCurseData(cursed));
}
}  // namespace
