/*
 * Plays the life of pets through their page, from recruiting and deploying to raising, refining,
 * awakening and giving them up. The tests put pets and materials straight into Net(), open the
 * page, press its widgets and then compare records, texts and the roles in the fight. Adopt hands
 * out the live record, which lets a test both prepare a pet and watch the page change it; after a
 * Restart the pets are fetched anew. Press lets frames pass after each tap, and records changed
 * behind the page's back are announced with an event before the page is looked at.
 */
#include "game/features/pets/PetSys.h"

#include "engine/draw/Animator.h"
#include "game/core/records/SGPetOneCS.h"
#include "game/core/records/SGSkillDataOneCS.h"
#include "game/core/rules/AppHelper.h"
#include "game/core/tables/Pets.h"
#include "game/features/items/popups/ItemShowSys.h"
#include "game/features/pets/PetGainSys.h"
#include "game/fight/roles/Companions.h"
#include "game/fight/roles/Hero.h"
#include "game/fight/roles/RoleManager.h"
#include "game/fight/roles/data/RoleData.h"
#include "game/fight/skills/RoleSkill.h"
#include "game/fight/skills/SkillInstance.h"
#include "tests/game/support/GameTest.h"
#include "views/uipet/connpet2.h"

namespace {
constexpr std::uint32_t woodFox = 800001, greyOwl = 800002, marshFox = 800008, lampOwl = 800011;
// Numbers of the messages that the tests expect through WasTold.
constexpr int levelTooLow = 100238, cannotAwaken = 100191, cannotRefine = 100198, stillDeployed = 100205;
constexpr int starRose = 100219, lastUnlocked = 100221, speciesDeployed = 100272, incomplete = 100262;

class PetSysTest : public GameTest {
protected:
    PetSysTest() { Launch(); }
    static const UIPetView& View() { return *PetSys::Instance()->GetView(); }
    static int Stock(std::uint32_t item) { return int(Net().GetNum(item)); }
    static void Give(std::uint32_t item, int count) { Net().AddItems({SGReward(item, count)}, false); }
    // The new pet is the last in the list, so it must be fetched before another is added. With
    // stars at 0 the pet keeps the stars it was created with.
    static Rec<SGPetOneCS> Adopt(std::uint32_t species, int stars = 0) {
        Net().AddPetByID(species);
        const Rec<SGPetOneCS> pet = Net().GetPets().back();
        if (stars) pet->star = stars;
        return pet;
    }
    void Open() {
        PetSys::OpenSys(true);
        Settle();
    }
    // The condition holds at its third check (1, 2, then 3 > 2), which lets a few frames pass
    // without waiting for anything in particular.
    void Settle() {
        int frames = 0;
        RunUntil([&] { return ++frames > 2; });
    }
    // Takes the name of a widget or a reference to one. The choice is made at compile time,
    // because a name cannot go through Widget nor a reference become a string_view.
    template <class What>
    void Press(const What& what) {
        if constexpr (std::is_convertible_v<What, std::string_view>)
            Tap(std::string_view(what));
        else
            Tap(*Widget(what));
        Settle();
    }
    // The index counts the cells in use and not the entries of the data behind them.
    static Node& Cell(const Ref<ScrollViewLooper>& list, int index) { return list->GetCellsInUse()[index]->GetNode(); }
    void PressCell(const Ref<ScrollViewLooper>& list, int index) { Press(Ref(Cell(list, index))); }
    void OpenCard(int index) { Press(View().PetPanel->ComeIntoCards->Find(index)); }
    // Also checks that the rewards were shown at all, so calling it with none open fails the test.
    void CloseRewards() {
        EXPECT_TRUE(IsOpen(SystemEnum::ItemShow));
        ItemShowSys::Close();
    }
    // Expects the tab for raising stars to be open. It ends with the press on StarupBtn, after
    // which a valuable material still has to be confirmed by the caller.
    void FeedFirstMaterial() {
        Press("ModelNull");
        Picture("materials");
        PressCell(View().StarupChoosePetPanel->StarupPetsPool, 0);
        Picture("starup");
        Press("StarupBtn");
    }
    // What the skill of the pet beside the hero does.
    static std::string SkillInFight(std::uint32_t skill) {
        const Ref<RoleBase> pet = RoleManager::Instance()->mainRole->m_rolePet->petRole;
        const Ref<SkillInstance> instance = pet ? pet->m_roleSkill->GetSkillById(skill) : nullptr;
        return instance ? DescribeGroups(instance->buffGroups) : "";
    }
    // The models that stand anywhere in the page, seen or not.
    static int CountModels(const Node& page) {
        return int(std::ranges::count_if(page.GetAllBelow<ModelSlot>(),
                                         [](ModelSlot* slot) { return bool(slot->GetModel()); }));
    }
};

TEST_F(PetSysTest, ASecondTapDoesNotSendATopPetAwayUnseen) {
    Give(AppHelper::PetStone, 500);
    Open();
    Press("RecruitTab");
    Net().rolePlayerCS->pet->notoppet_num = PetRules::TopQuality_NumLimit;  // the next batch has one for sure
    // Returns how many batches were paid for by two quick taps, counted from the stones spent and
    // not from the offers.
    const auto tapTwice = [&] {
        const int before = Stock(AppHelper::PetStone);
        for (int tap = 0; tap < 2; ++tap) Press(View().RecruitPanel->MatRecuitBtn);
        return (before - Stock(AppHelper::PetStone)) / PetRules::RefreshCost();
    };
    // The first tap brings a top pet, and the second must not replace the batch while that pet has
    // hardly been seen.
    EXPECT_EQ(tapTwice(), 1);
    EXPECT_EQ(Net().GetRecruitPets().back()->one->quality, PetRules::Top_Quality);
    RunSeconds(1);
    // After a second the taps count again. One or two batches may be paid for, depending on
    // whether the first of them brings a top pet again.
    EXPECT_GE(tapTwice(), 1);
}

TEST_F(PetSysTest, ARecruitedPetIsDeployedLevelledAndFightsAfterARestart) {
    Give(AppHelper::PetStone, 500);
    Give(AppHelper::PetLvupStone, 5000);
    // Counted after the gifts, so that anything the player already owned is included in the later
    // differences.
    const int whistles = Stock(AppHelper::PetStone), berries = Stock(AppHelper::PetLvupStone);
    Open();
    EXPECT_TRUE(Sees("NoPets"));
    Picture("none");
    Press("MainPetClick");
    EXPECT_FALSE(Sees("StandupBtn"));
    Picture("deploy_none");
    Press("ClosePetFightDetailPanelBtn");

    Press("RecruitTab");
    Press("RecruitOneBgImg");
    PressCell(View().RecruitMustPanel->TopPetPool, 1);
    Picture("wish");
    Press("MustPetBtn");
    EXPECT_EQ(Net().GetMustPetId(), lampOwl);
    Press("RecruitInfoBtn");
    // The rate stands inside markup, hence the angle brackets around the number.
    EXPECT_NE(TextOf("RateTxt").find(">60%<"), std::string::npos) << TextOf("RateTxt");
    Picture("rates");
    Press("PetRecruitRateCloseBtn");
    Press("MatRecuitBtn");
    // The offer is held before it is bought, since its place is empty afterwards while its price
    // and skills are still needed.
    const Rec<SGFreshPetOneCS> offer = Net().GetRecruitPetByIndex(1);
    Press(View().RecruitPanel->Offers[1]->PetClick);
    Picture("offer");
    Press("BuyPetBtn");
    EXPECT_TRUE(Sees("Recruit2_Pos/Null"));
    Picture("recruit");
    Press("Mat");
    EXPECT_TRUE(IsOpen(SystemEnum::ItemTip));
    CGameRoot::CloseOverlapState(SystemEnum::ItemTip);
    // Two things were paid for: the batch and the pet itself. The wish and the looks at rates and
    // material cost nothing.
    const int whistlesLeft = whistles - PetRules::RefreshCost() - offer->cost;
    EXPECT_EQ(Stock(AppHelper::PetStone), whistlesLeft);

    Press("PetTab");
    Press("Assist1PetClick");
    EXPECT_TRUE(WasTold(levelTooLow));
    Press("MainPetClick");
    PressCell(View().PetDeployDetailPanel->StandByPetsCards, 0);
    Press("StandupBtn");
    EXPECT_FALSE(Sees("PetDeployDetailPanel"));
    Picture("one");
    OpenCard(0);
    const std::uint32_t firstSkill = offer->one->skills[0]->id;
    // Taken once the pet stands beside the hero, as a basis for what training changes.
    const std::string untrained = SkillInFight(firstSkill);
    int paid = 0;
    // Four presses lead from level 1 to 5, and each is priced by the level before it. The skill
    // rises with the last one, so only the step from level 4 shows it.
    for (int level = 1; level < 5; ++level) {
        paid += PetRules::LvupCostNum(offer->one->quality, level);
        Press("LevelupBtn");
        EXPECT_EQ(Sees("LevelupSkillafter"), level == 4);
        if (level == 4) Picture("levelled");
        Press("CloseBtn");
    }
    Press("Skill1");
    EXPECT_NE(TextOf("SkillViewNameTxt").find("Lv.2"), std::string::npos);
    Picture("skill");
    Press("SkillViewCloseBtn");
    Press("ExileBtn");
    EXPECT_TRUE(WasTold(stillDeployed));

    // Read before the restart, so the difference proves that the pet in the fight was updated at
    // once and not merely rebuilt on loading.
    const std::string trained = SkillInFight(firstSkill);
    EXPECT_NE(trained, untrained) << "the pet beside the hero learns at once";

    Restart();
    EXPECT_EQ(Stock(AppHelper::PetStone), whistlesLeft);
    EXPECT_EQ(Stock(AppHelper::PetLvupStone), berries - paid);
    ASSERT_TRUE(Net().GetPetMain());
    EXPECT_EQ(Net().GetPetMain()->level, 5);
    EXPECT_EQ(SkillInFight(firstSkill), trained);
}

TEST_F(PetSysTest, RefiningKeepsLockedTalentsAndADroppedResultStaysPaidFor) {
    // The stars of the two add up: 4 + 3 = 7. Refining is refused at four and open at seven.
    const Rec<SGPetOneCS> pet = Adopt(marshFox, 4);
    Adopt(marshFox, 3);
    Give(AppHelper::PetRefiningStone, 500);
    Open();
    OpenCard(0);
    Press("RefiningTab");
    EXPECT_TRUE(WasTold(cannotRefine));
    // The refused tab must not stay selected; the page remains on the one for levels.
    EXPECT_TRUE(View().LvupTab->GetNode().Get<Toggle>()->IsOn());
    Press("StarupTab");
    Picture("starup_empty");
    const float bonus = pet->bonus();
    FeedFirstMaterial();
    // The promised gain is read before the pet changes and compared with the real one after the
    // confirmation.
    const std::string announced = TextOf("StarAddPropertyTxt");
    EXPECT_EQ(pet->star, 4) << "three stars are worth a question";
    Press("OkBtn_Button");
    EXPECT_EQ(pet->star, 7);
    EXPECT_TRUE(announced.ends_with(Format("+{0:0.##}%", pet->bonus() - bonus))) << announced;
    Picture("starred");
    Press("CloseBtn");
    CloseRewards();

    Press("RefiningTab");
    const Ref<ScrollViewLooper> rows = View().PetRefiningPanel->RefiningPools;
    const PetTalents before = pet->Get_Talents();
    ASSERT_EQ(before.Count(), 4);
    // Locks slots 0, 1 and 2; the press on slot 3 is refused because one slot has to stay open.
    // Pressing slot 1 again frees it, which leaves 0 and 2 locked.
    for (int slot = 0; slot < 4; ++slot) PressCell(rows, slot);
    EXPECT_TRUE(WasTold(lastUnlocked));
    PressCell(rows, 1);
    Picture("refining");
    // The price depends on the number of locks, here two.
    const int combs = Stock(AppHelper::PetRefiningStone), price = PetRules::RefiningMatNum(2);
    Press("RefiningBtn");
    Picture("refined");
    // Dropping the result leaves the talents as they were but gives nothing back, so the stock
    // below is short of two prices.
    Press("CancelRefiningResultBtn");
    EXPECT_EQ(pet->Get_Talents(), before);
    Press("RefiningBtn");
    Press("KeepRefiningResultBtn");
    // The locked even slots must be unchanged and the odd ones must be new.
    for (int slot = 0; slot < 4; ++slot) EXPECT_EQ(pet->Get_Talents()[slot] == before[slot], slot % 2 == 0) << slot;
    EXPECT_EQ(Stock(AppHelper::PetRefiningStone), combs - 2 * price);

    Press("RefiningBtn");
    EXPECT_EQ(Stock(AppHelper::PetRefiningStone), combs - 3 * price) << "the locks outlast a kept result";
    // A change among the pets rebuilds the page, which drops both the open result and the locks.
    NotifyNet::Event::Firedelay(Pb::CNetMsgID::E_Pet);
    Settle();
    EXPECT_FALSE(Sees("afterrefining"));
    EXPECT_FALSE(Sees("LockTag"));
}

TEST_F(PetSysTest, AnAwakenedPetWearsItsSecondSkinThenIsResetAndGivenUp) {
    const Rec<SGPetOneCS> pet = Adopt(lampOwl, 5);
    pet->level = 10;
    Adopt(woodFox);
    // Eight stones are just enough for the two awakenings below, which leave none for the third.
    Give(AppHelper::PetAwakenStone, 8);
    Give(AppHelper::gold_stone, 20000);
    const int diamonds = Stock(AppHelper::gold_stone), berries = Stock(AppHelper::PetLvupStone);
    Open();
    // The second card is the wood fox, which may not be awakened; the first is the lamp owl
    // prepared above.
    OpenCard(1);
    Press("AwakenTab");
    EXPECT_TRUE(WasTold(cannotAwaken));
    Press("ClosePetDetailPanelBtn");
    OpenCard(0);
    Press("UnlockPageBtn");
    Press("OkBtn_Button");
    EXPECT_EQ(pet->pages.Count(), 2);
    Picture("level");
    Press("Talent1");
    Picture("talent");
    Press("TalentViewCloseBtn");
    Press("PetTalentInfoBtn");
    Picture("talents");
    Press("PettalentCloseBtn");

    Press("SkinTab");
    Press(View().PetSkinPanel->PetSkins->Find(1));
    Picture("skins");
    Press("GotoAwakenPanelBtn");
    EXPECT_FALSE(Sees("PetSkinPanel"));
    Press("AwakenBtn");
    Press("AwakenBtn");
    // None of the eight stones is left, and the next awakening would cost seven.
    EXPECT_EQ(TextOf("AwakenBtn/Price"), "<color=#FB1146>0/7</color>");
    Picture("awaken");
    Press("SkinTab");
    // Awakening opens the second skin but does not put it on, so the model changes only with the
    // press that follows.
    const std::uint32_t firstModel = PetRules::GetModelId(*pet);
    Press("ChangeSkinBtn");
    EXPECT_NE(PetRules::GetModelId(*pet), firstModel);
    EXPECT_TRUE(Sees("UsedBtn") && View().PetSkinPanel->Head->Model->GetModel());

    Press("LvupTab");
    Press("ResetBtn");
    Picture("reset");
    Press("ConfirmResetBtn");
    CloseRewards();
    // The way from level 1 to 10 costs 4500 berries, of which a reset returns nine tenths: 4050.
    constexpr int nineTenthsOfNineLevels = 4050;
    EXPECT_EQ(Stock(AppHelper::PetLvupStone), berries + nineTenthsOfNineLevels);
    Press("ExileBtn");
    EXPECT_EQ(TextOf("ExileReturnAwake"), "+6");
    Picture("exile");
    Press("ExileReturnAwake/Hollow");
    EXPECT_TRUE(IsOpen(SystemEnum::ItemTip));
    CGameRoot::CloseOverlapState(SystemEnum::ItemTip);
    Press("ConfirmExileBtn");
    CloseRewards();
    EXPECT_EQ(View().PetPanel->ComeIntoCards->Count(), 1);
    Restart();
    // Checks after loading that the exile was saved along with its returns: one pet left and six
    // of the eight stones back.
    EXPECT_EQ(Net().GetPets().Count(), 1);
    EXPECT_EQ(Stock(AppHelper::PetAwakenStone), 6);
    EXPECT_EQ(Stock(AppHelper::gold_stone), diamonds - PetRules::ResetCost(4)) << "the talent page is paid back";
}

TEST_F(PetSysTest, LeftWithAResultOpenItTellsTheReturnsOnceAndComesBackClean) {
    // Two of a kind, because one is the material for the other. Both are ordinary, so no question
    // comes between.
    Adopt(woodFox);
    Adopt(woodFox);
    Open();
    Node& page = View().GetNode();
    OpenCard(0);
    Press("StarupTab");
    FeedFirstMaterial();
    // Counted after the feeding: the returns are already in the stock, and showing them later must
    // not add them again.
    const int berries = Stock(AppHelper::PetLvupStone);
    EXPECT_GT(berries, 0);
    // Leaves while the result is still open. What it would have told must come as a message and a
    // list of rewards instead.
    CGameRoot::SwitchStateSington(SystemEnum::Battle);
    Settle();
    EXPECT_TRUE(WasTold(starRose));
    CloseRewards();
    EXPECT_EQ(Stock(AppHelper::PetLvupStone), berries);
    // A closed page must not keep its models, even though its node is still there to be searched.
    EXPECT_EQ(CountModels(page), 0);
    Open();
    EXPECT_FALSE(Sees("StarupSuccessPanel") || Sees("PetDetailPanel") || WasTold(starRose));

    Press("PetBookTab");
    Press("GetNoBtn");
    EXPECT_TRUE(WasTold(incomplete));
    // The owl completes the first entry of the book together with the fox. As it is added without
    // the page, the event has to tell the page about it.
    Adopt(greyOwl);
    NotifyNet::Event::Firedelay(Pb::CNetMsgID::E_Pet);
    Settle();
    const ConnPet2View& unfinished = *Cell(View().PetBookPanel, 1).Get<ConnPet2View>();
    EXPECT_EQ(unfinished.GetNode().GetAllBelow<Animator>().size(), 2u) << "one model for each of its pets";
    Picture("book");
    Press(unfinished.Models->Find(0));
    Picture("bookpet");
    Press("ClosePBPreviewPanelBtn");
    const int whistles = Stock(AppHelper::PetStone);
    Press("GetBtn");
    CloseRewards();
    EXPECT_EQ(Stock(AppHelper::PetStone), whistles + 5);
    EXPECT_TRUE(Sees("TakedObj") && !PetSys::RelateRed());

    PetGainSys::OpenPetGainSys(lampOwl);
    Settle();
    EXPECT_TRUE(PetGainSys::Instance()->GetView()->model->GetModel());
    Picture("gain");
    Press("CloseBtn");
    EXPECT_FALSE(IsOpen(SystemEnum::PetGain));
}

TEST_F(PetSysTest, SixtyPetsTakeThreePlacesOneOfAKind) {
    // Gives five pets of each of twelve kinds, with 1, 4, 7, 10 and 13 stars. The division comes
    // first: pet 59 is kind 11 with 1 + 4 * 3 = 13 stars.
    for (int i = 0; i < 60; ++i) Adopt(woodFox + i % 12, 1 + i / 12 * 3);
    // The second assistant's place opens at a certain level. The bound of 1000 rounds keeps the
    // test from hanging if the level stops rising.
    for (int i = 0; i < 1000 && Net().GetLevel() < PetRules::PetAssist2UnlockLevel; ++i) Net().SetExp(100000000, false);
    Open();
    const PetDeployView& window = *View().PetDeployDetailPanel;
    const auto deploy = [&](const char* place, int cell, const char* button) {
        Press(place);
        PressCell(window.StandByPetsCards, cell);
        Picture("deploy");
        Press(button);
    };
    deploy("MainPetClick", 0, "StandupBtn");
    // Cell 3 holds a pet of the kind already deployed, so it is refused. The window stays open,
    // and cell 1 is taken for the same place.
    deploy("Assist1PetClick", 3, "StandupBtn");
    EXPECT_TRUE(WasTold(speciesDeployed));
    PressCell(window.StandByPetsCards, 1);
    Press("StandupBtn");
    deploy("Assist2PetClick", 2, "StandupBtn");
    const PetList first = Net().GetFightPetQueue();
    ASSERT_EQ(first.Count(), 3);
    // The chosen pet already has a place, so the two change places and the third is untouched.
    deploy("MainPetClick", 1, "ExchangeBtn");
    EXPECT_EQ(Net().GetFightPetQueue(), PetList({first[1], first[0], first[2]}));
    EXPECT_EQ(View().PetPanel->ComeIntoCards->Count(), 12);
    // Both lists together hold all the pets: 12 + 48 = 60.
    EXPECT_EQ(View().PetPanel->ComeOutCards->Count(), 48);
    // The three deployed pets have models; sixty cards with a model each would be far more to
    // draw.
    EXPECT_EQ(CountModels(View().GetNode()), 3);
    Picture("sixty");
    Picture("sixty_tall", 1624);
    Press("PetSysInfoBtn");
    Picture("info");
}

TEST_F(PetSysTest, AKeptTalentCountsAtOnceForThePetOrForTheHero) {
    constexpr std::uint32_t bruteForce = 103, keepsWatch = 143;
    const Rec<SGPetOneCS> pet = Adopt(woodFox, 5);
    // Replaces the talents before the pet is deployed, so that the damage and armour measured
    // below contain nothing of the new ones.
    pet->Get_Talents()[0]->id = 111, pet->Get_Talents()[1]->id = 112;  // of aim and evasion
    pet->holeLevels = {10, 10};
    Net().PetFightComeIn(0, pet->id);
    Settle();
    const Hero& hero = *RoleManager::Instance()->mainRole;
    // References to the live attributes: the values are copied now and the same places are read
    // again after the change.
    const SGAttrInfo &ofPet = hero.m_rolePet->petRole->m_roleData->cattr->data, &ofHero = hero.m_roleData->cattr->data;
    const float damage = ofPet.dam, armour = ofHero.def;
    const auto talent = [](std::uint32_t id) {
        auto one = Rec<SGPetTalentOneCS>::Make();
        one->id = id, one->quality = 1;
        return one;
    };
    // Puts the new talents in the place of 111 and 112. The first has to raise the pet's own
    // damage and the second the hero's armour, both without a restart.
    Net().RefiningResultKeep(pet->id, {111, 112}, {talent(bruteForce), talent(keepsWatch)}, nullptr);
    Settle();
    EXPECT_GT(ofPet.dam, damage);
    EXPECT_GT(ofHero.def, armour);
}

TEST_F(PetSysTest, TheLastAwakeningHasOpenedEverySlotThatThePageShows) {
    const Rec<SGPetOneCS> pet = Adopt(lampOwl);
    // The fed pet's five stars lift the first one far enough to be awakened.
    Net().PetStarup(pet->id, Adopt(lampOwl, 5)->id);
    Give(AppHelper::PetAwakenStone, 1000);
    for (int i = 0; i < PetRules::awaken_level_max; ++i) Net().PetAwaken(pet->id);
    EXPECT_EQ(pet->Get_Talents().Count(), PetRules::TalentNumLimit2);
}

TEST_F(PetSysTest, BackLeadsToWhereThePlayerCameFrom) {
    PassLamp(116001);
    CGameRoot::CloseAllOverlapState();
    // Enters the pets from the hero's page, so the way back must lead there and not to a fixed
    // place.
    Press("Button_Role");
    Press("ButtonWear");
    Press("BackBtn");
    EXPECT_TRUE(IsOpen(SystemEnum::RoleEquip) && !IsOpen(SystemEnum::Pet));
    CGameRoot::SwitchStateSington(SystemEnum::MainCity);
    Settle();
    Open();
    Press("BackBtn");
    EXPECT_TRUE(IsOpen(SystemEnum::MainCity) && !IsOpen(SystemEnum::Pet));
    Picture("back_in_town");
}

// Needs no started game, as the rule looks at nothing but the record it is given.
TEST(PetSys, AMaterialIsValuableFromTheFirstStepBeyondTheOrdinary) {
    const auto valuable = [](int level, int pages, int stars, int awakening) {
        SGPetOneCS pet;
        pet.level = level, pet.star = stars, pet.awaken_level = awakening;
        pet.pages.resize(pages);
        return PetSys::HighValuePet(pet);
    };
    // Each value is at its limit here. Raising any single one of them by one, as below, is enough
    // to make the pet valuable.
    EXPECT_FALSE(valuable(10, 1, 1, 1));
    EXPECT_TRUE(valuable(11, 1, 1, 1) && valuable(10, 2, 1, 1) && valuable(10, 1, 2, 1) && valuable(10, 1, 1, 2));
}
}  // namespace
