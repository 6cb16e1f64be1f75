/*
 * Takes pets through their whole life as the player does it: recruiting, levels, stars, awakening,
 * talents, places in the fight and giving up. The helpers hand out the exact price and then call
 * the net object, so a wrong charge shows in what is left. Handles from Own stay tied to the saved
 * pet, while a restart loads the pets again and needs a fresh lookup. Talents have their levels in
 * the pet's list of holes, which all its pages must match. Refusals are read from the text the
 * player was told, changes from the notices that were raised.
 */
#include "engine/script/Script.h"
#include "game/core/framework/Scope.h"
#include "game/core/records/SGPetOneCS.h"
#include "game/core/records/SGSkillDataOneCS.h"
#include "game/core/rules/AppHelper.h"
#include "game/core/tables/Pets.h"
#include "game/core/tables/TableResMgr.h"
#include "game/player/pets/PetTexts.h"
#include "tests/game/support/PlayerTest.h"

namespace {
constexpr std::uint32_t woodFox = 800001, greyOwl = 800002, redtail = 800004, stoneOwl = 800007;
using enum Pb::CNetMsgID;

class Pets : public PlayerTest {
protected:
    // Adds the pet in the regular way and then writes its star directly, so a material can have
    // any number of stars. EXPECT is used because ASSERT cannot return from a function that gives
    // back a value.
    static Rec<SGPetOneCS> Own(std::uint32_t species, int star = 0) {
        EXPECT_TRUE(Net().AddPetByID(species));
        Net().GetPets().back()->star = star;
        return Net().GetPets().back();
    }
    static void Give(std::uint32_t item, std::int64_t count) { Net().AddItemOne(item, count); }
    static std::int64_t Has(std::uint32_t item) { return Net().GetNum(item); }
    static void LevelTo(const SGPetOneCS& pet, int level) {
        while (pet.level < level) {
            // Pays for exactly one level, so no stones are left at the end. The ASSERT also ends
            // the loop: a refused level would otherwise repeat forever.
            Give(AppHelper::PetLvupStone, PetRules::LvupCostNum(pet.quality, pet.level));
            ASSERT_TRUE(Net().PetLevelup(pet.id));
        }
    }
    static void Awaken(const SGPetOneCS& pet, int times) {
        for (int i = 0; i < times; ++i) {
            // The price is handed out even when the awakening is then refused, and those stones
            // stay with the player.
            Give(AppHelper::PetAwakenStone, PetRules::AwakenMatNum(pet.awaken_level));
            Net().PetAwaken(pet.id);
        }
    }
    static void BuyPage(const SGPetOneCS& pet) {
        // The price depends on the number the new page will have, hence the + 1. The call after it
        // only asks the player, and sure() gives the answer that buys.
        Give(AppHelper::gold_stone, PetRules::AddTalentPageCost(pet.pages.Count() + 1));
        Net().AddPetTalentPage(pet.id);
        FakePlayerPages().sure();
    }
    static std::pair<int, int> SkillLevels(const SGPetOneCS& pet) {
        return {pet.skills[0]->level, pet.skills[1]->level};
    }
    // Compares the talents of each page, in order, with the levels of the holes. A page that was
    // bought, raised or refined without taking over the levels fails here.
    static void ExpectPagesFitHoles(const SGPetOneCS& pet) {
        for (const Rec<SGPetTalentPageCS>& page : pet.pages) {
            List<int> levels;
            for (const Rec<SGPetTalentOneCS>& talent : page->talents) levels.Add(talent->level);
            EXPECT_EQ(levels, pet.holeLevels);
        }
    }
    static bool Raises(Pb::CNetMsgID notice, const std::function<void()>& operation) {
        // Delivers notices still waiting from earlier calls, which would otherwise count as raised
        // by this operation. The second pump delivers its own. The listener ends with the scope.
        Pump();
        bool raised = false;
        Scope scope;
        scope.Listen(notice, [&] { raised = true; });
        operation();
        Pump();
        return raised;
    }
    // Leaves the game only so many ordinary talents, and no special ones.
    static void KeepTalents(int count) {
        for (const Rec<ResPetPropertyData>& talent : PetRules::showupPropertrices()) {
            // Without groups no talent shuts out another, so the number left is the number that
            // can be drawn.
            talent->mutex_group = 0;
            if (count-- <= 0) talent->value_type = 0;
        }
    }
};

TEST_F(Pets, AnOfferIsPaidOnceAndItsPetStays) {
    ASSERT_EQ(Net().GetRecruitPets().Count(), 3);
    const Rec<SGFreshPetOneCS> offer = Net().GetRecruitPetByIndex(1);
    // One stone short is refused. With the next gift the player holds twice the price, so a second
    // payment for the same offer would be possible and would show.
    Give(AppHelper::PetStone, offer->cost - 1);
    Net().RecruitPet(1);
    EXPECT_TRUE(WasTold(PetText::noMaterial));
    Give(AppHelper::PetStone, offer->cost + 1);
    // The offers are 0 to 2: the second 1 is already taken, and 3 and -1 lie outside.
    for (int index : {1, 1, 3, -1}) Net().RecruitPet(index);
    Restart();
    EXPECT_EQ(Has(AppHelper::PetStone), offer->cost);
    ASSERT_EQ(Net().GetPets().Count(), 1);
    EXPECT_EQ(Net().GetPets()[0]->id, offer->one->id);
    EXPECT_TRUE(Net().PetUnlock(offer->one->pet_id));
    EXPECT_TRUE(Net().GetRecruitPetByIndex(1)->taked);
}

TEST_F(Pets, NewOffersCostStonesOrAVideo) {
    const auto first = [] { return Net().GetRecruitPetByIndex(0)->one->id; };
    std::int64_t before = first();
    Net().FreshPetRecruitPool(false, AppHelper::PetStone, 3);
    EXPECT_EQ(first(), before);
    Give(AppHelper::PetStone, 4);
    Net().FreshPetRecruitPool(false, AppHelper::PetStone, 3);
    // The exchange hands over the old id for the comparison and keeps the new one for the next
    // step.
    EXPECT_NE(std::exchange(before, first()), first());
    // One stone is left of four, too few for the price of 3, so the video has to be free.
    Net().FreshPetRecruitPool(true, AppHelper::PetStone, 3);
    EXPECT_NE(first(), before);
    EXPECT_EQ(Has(AppHelper::PetStone), 1);
}

TEST_F(Pets, OffersKeepTheirWeightsAndBothPromises) {
    Net().MustPet(woodFox);
    SGPetCS& record = *Net().rolePlayerCS->pet;
    std::map<int, int> qualities;
    int longestWithoutTop = 0, chosen = 0;
    for (int seed = 1; seed <= 20; ++seed) {
        Random::Seed(seed);
        // The saved counters start again with each seed, as the local ones do. Otherwise the
        // seventh top offer would be expected at the wrong refresh.
        record.top_num = record.notoppet_num = 0;
        for (int refresh = 0, withoutTop = 0, withTop = 0; refresh < 200; ++refresh) {
            Net().FreshPetRecruitPoolOnly();
            const auto& offers = Net().GetRecruitPets();
            ASSERT_EQ(offers.Count(), 3);
            ++qualities[offers[0]->one->quality];
            // The counter of refreshes without a top pet is back at 0 exactly when this refresh
            // had one.
            const bool hadTop = record.notoppet_num == 0;
            withoutTop = hadTop ? 0 : withoutTop + 1;
            longestWithoutTop = std::max(longestWithoutTop, withoutTop);
            // Each seventh refresh with a top pet puts the wished one in the third place. That pet
            // may be of lower quality, so the check for quality 4 holds only for the other
            // refreshes.
            if (hadTop && ++withTop % 7 == 0) {
                ASSERT_EQ(offers[2]->one->pet_id, woodFox);
                ++chosen;
            } else {
                ASSERT_EQ(hadTop, std::ranges::any_of(offers, [](auto& offer) { return offer->one->quality == 4; }));
            }
            for (const auto& offer : offers) {
                ASSERT_EQ(offer->cost, PetRules::GetResPet(offer->one->pet_id)->cost);
                ASSERT_EQ(offer->one->holeLevels, (List<int>{1, 1}));
            }
        }
    }
    // Twenty refreshes in a row may go without a top pet, and the next one must bring it. The runs
    // are long enough to reach that limit.
    EXPECT_EQ(longestWithoutTop, 20);
    EXPECT_GT(chosen, 20);
    // 20 seeds × 200 refreshes make 4000 draws, 40 for each point of a weight out of 100. Only the
    // first offer is counted, as the wished pet goes to the third. The margin is about four
    // standard deviations.
    for (const auto& [quality, weight] : PetRules::petqualityweightMap)
        EXPECT_NEAR(qualities[quality], 40 * weight, 4 * std::sqrt(40.0 * weight)) << quality;
}

TEST_F(Pets, EveryFifthLevelRaisesOneSkillUpToTheLastLevel) {
    const Rec<SGPetOneCS> pet = Own(woodFox);
    EXPECT_FALSE(Net().PetLvupRed(pet->id));
    EXPECT_FALSE(Net().PetLevelup(pet->id));
    EXPECT_TRUE(WasTold(PetText::noMaterial));
    // Level 5 raised the first skill. Level 10 is the second skill's turn, and its price from
    // level 9 is 100 + 8 × 40 = 420.
    LevelTo(*pet, 9);
    EXPECT_EQ(SkillLevels(*pet), std::pair(2, 1));
    Give(AppHelper::PetLvupStone, 420);
    EXPECT_TRUE(Net().PetLvupRed(pet->id));
    const Rec<PetGrowth> growth = Net().PetLevelup(pet->id);
    EXPECT_EQ(growth->skillIndex, 1);
    // The growth keeps its own picture of the pet before the level, so the raise must not show in
    // it.
    EXPECT_EQ(SkillLevels(*growth->before), std::pair(2, 1));
    EXPECT_EQ(SkillLevels(*growth->after), std::pair(2, 2));
    LevelTo(*pet, 40);
    // Eight steps of five levels up to 40 give each skill four raises: 1 + 4 = 5.
    EXPECT_EQ(SkillLevels(*pet), std::pair(5, 5));
    EXPECT_EQ(Has(AppHelper::PetLvupStone), 0);
    EXPECT_FALSE(Net().PetLevelup(pet->id));
    EXPECT_TRUE(WasTold(PetText::highestLevel));
}

TEST_F(Pets, LevelsAndResetsKeepWhatAwakeningPaidFor) {
    const Rec<SGPetOneCS> pet = Own(stoneOwl);
    Awaken(*pet, 1);
    LevelTo(*pet, 10);
    // The 6 comes from the awakening alone, since it still stands after the reset to level 1. The
    // second skill got its 2 at level 10 and falls back to 1.
    EXPECT_EQ(SkillLevels(*pet), std::pair(6, 2));
    Net().PetResetLv(pet->id);
    EXPECT_TRUE(WasTold(PetText::noDiamonds));
    // Read before the reset, because the amount depends on the level that is about to go.
    const int stones = PetRules::ResetReturnNum(*pet);
    Give(AppHelper::gold_stone, PetRules::ResetCost(3));
    Net().PetResetLv(pet->id);
    Restart();
    EXPECT_EQ(Net().GetPets()[0]->level, 1);
    EXPECT_EQ(SkillLevels(*Net().GetPets()[0]), std::pair(6, 1));
    EXPECT_EQ(Has(AppHelper::PetLvupStone), stones);
    EXPECT_EQ(Net().GetDiamond(), 0u);
}

TEST_F(Pets, StarsOpenTalentsThenRaiseThemAndTheReturnsAreSavedAtOnce) {
    const Rec<SGPetOneCS> pet = Own(redtail), material = Own(redtail, 3);
    BuyPage(*pet);
    BuyPage(*material);
    // Worked out while the material still exists. The star-up uses it up.
    const List<SGReward> returns = PetRules::GetReturns(*material, false);
    Pump();
    // Pages opened by the setup are cleared after the pump, so the check below sees only what the
    // star-up itself shows.
    FakePlayerPages().shown.clear();
    EXPECT_EQ(Net().PetStarup(pet->id, material->id)->returns, returns);
    EXPECT_TRUE(FakePlayerPages().shown.empty());
    // Nothing is pumped or confirmed before the restart, so the returns must have been saved
    // within the call.
    Restart();
    ASSERT_EQ(Net().GetPets().Count(), 1);
    const SGPetOneCS& grown = *Net().GetPets()[0];
    // The material's three stars are added. Two open the third and fourth talent, and the last
    // raises one of the four by a level. Which one is chance, so the order of the levels is not
    // compared.
    EXPECT_EQ(std::tie(grown.star, grown.extra_bonus_star, grown.talentNum), std::tuple(3, 3, 4));
    EXPECT_TRUE(std::ranges::is_permutation(grown.holeLevels, List<int>{1, 1, 1, 2}));
    ExpectPagesFitHoles(grown);
    for (const SGReward& line : returns) EXPECT_EQ(Has(line.id), line.count);
}

TEST_F(Pets, StarsThatFindNothingToRaiseGiveMoreBackAndStopAtTheLimit) {
    const Rec<SGPetOneCS> pet = Own(redtail), strong = Own(redtail, 50), last = Own(redtail);
    // The 50 stars are cut at the limit of 40. Four talents can use only 2 + 4 × 9 = 38 of them,
    // so some stars find nothing to raise and the larger share comes back.
    EXPECT_EQ(Net().PetStarup(pet->id, strong->id)->returns, PetRules::GetReturns(*strong, true));
    EXPECT_EQ(pet->star, 40);
    EXPECT_TRUE(CNetSys::FullTalentFullLevel(*pet));
    EXPECT_FALSE(Net().PetStarupRed(pet->id));
    EXPECT_TRUE(Net().GetStarupMaterialPet(last->id).empty());
    EXPECT_EQ(Net().PetStarup(pet->id, last->id)->returns, PetRules::GetReturns(*last, false));
    EXPECT_EQ(pet->star, 40);
}

TEST_F(Pets, ABigMealGivesNoLessThanManySmallOnes) {
    const Rec<SGPetOneCS> pet = Own(stoneOwl);
    // Of 60 stars two open talents and 36 bring four talents from level 1 to 10. The other 22 are
    // kept for talents that awakening opens later.
    Net().PetStarup(pet->id, Own(stoneOwl, 60)->id);
    EXPECT_EQ(pet->holeLevels, List<int>(4, 10));
    Awaken(*pet, 3);
    // The fifth talent takes 9 of the 22 waiting stars and is at level 10 at once.
    EXPECT_EQ(pet->holeLevels, List<int>(5, 10)) << "stars were waiting for the new talent";
    Awaken(*pet, 7);
    // Starting from minus the number of holes leaves only the raised levels in the sum: 36 + 9 +
    // the last 13 = 58.
    const int raised = std::accumulate(pet->holeLevels.begin(), pet->holeLevels.end(), -pet->holeLevels.Count());
    EXPECT_EQ(raised, 60 - 2) << "two stars opened a talent, each other raised one";
    ExpectPagesFitHoles(*pet);
}

TEST_F(Pets, NoDotCallsForStarsBeyondTheLimit) {
    const Rec<SGPetOneCS> pet = Own(woodFox);
    Own(woodFox);
    EXPECT_TRUE(Net().PetStarupRed(pet->id));
    // The second fox is still there as material, so only the limit can put the dot out.
    pet->star = PetRules::StarLimit(pet->quality);
    EXPECT_FALSE(Net().PetStarupRed(pet->id));
}

TEST_F(Pets, AWishThatHasLeftTheTableIsNone) {
    // No row has this id. The wish must read as none, and a refresh must still fill all three
    // places.
    Net().rolePlayerCS->pet->must_petid = 899999;
    EXPECT_EQ(Net().GetMustPetId(), 0u);
    // A top pet comes at least once in 21 refreshes, so 300 bring at least 14 and the wish's turn
    // comes up twice.
    for (int i = 0; i < 300; ++i) {
        Net().FreshPetRecruitPoolOnly();
        for (int offer = 0; offer < 3; ++offer) ASSERT_TRUE(Net().GetRecruitPetByIndex(offer));
    }
}

TEST_F(Pets, NoPetEatsItselfAStrangerOrAFighter) {
    const Rec<SGPetOneCS> pet = Own(woodFox), stranger = Own(greyOwl), fighter = Own(woodFox);
    Net().PetFightComeIn(2, fighter->id);
    // Refused are the pet itself, another species, a pet that is fighting and an id that no pet
    // has.
    for (std::int64_t material : {pet->id, stranger->id, fighter->id, std::int64_t(0)})
        EXPECT_FALSE(Net().PetStarup(pet->id, material));
    EXPECT_EQ(Net().GetPets().Count(), 3);
    // The only other fox is fighting and cannot be used up. The other way round it works, because
    // the fighter may eat the idle pet.
    EXPECT_FALSE(Net().PetStarupRed(pet->id));
    EXPECT_TRUE(Net().PetStarupRed(fighter->id));
}

TEST_F(Pets, AMainPetThatIsGivenUpLeavesItsPlaceAndItsReturns) {
    const Rec<SGPetOneCS> pet = Own(stoneOwl);
    Awaken(*pet, 2);
    Net().PetFightComeIn(0, pet->id);
    int called = 0;
    EXPECT_TRUE(Raises(E_UpdatePet, [&] { Net().PetExile(pet->id, [&] { ++called; }); }));
    // The pet is already gone, so this call neither pays nor runs its callback.
    Net().PetExile(pet->id, [&] { ++called; });
    Restart();
    EXPECT_EQ(called, 1);
    EXPECT_FALSE(Net().GetPetMain());
    EXPECT_EQ(Has(AppHelper::PetStone), PetRules::GetResPet(stoneOwl)->cost * 4 / 5);
    // The two awakenings cost 3 + 5 = 8 stones, and four fifths of that, 6.4, are cut to 6.
    EXPECT_EQ(Has(AppHelper::PetAwakenStone), 6);
    EXPECT_TRUE(Net().PetUnlock(stoneOwl));
}

TEST_F(Pets, DeployedPetsSwapPlacesAndASpeciesFightsOnce) {
    const Rec<SGPetOneCS> fox = Own(woodFox), owl = Own(greyOwl), otherFox = Own(woodFox);
    EXPECT_TRUE(Raises(E_UpdatePet, [&] { Net().PetFightComeIn(0, fox->id); }));
    // E_UpdatePet tells of the main place only, so filling place 2 does not raise it.
    EXPECT_FALSE(Raises(E_UpdatePet, [&] { Net().PetFightComeIn(2, owl->id); }));
    Net().PetFightComeIn(1, otherFox->id);
    EXPECT_TRUE(WasTold(PetText::speciesDeployed));
    // Place 2 is taken, so the two change places and the owl becomes the main pet.
    EXPECT_TRUE(Raises(E_UpdatePet, [&] { Net().PetFightComeIn(2, fox->id); }));
    EXPECT_EQ(Net().GetFightPetQueue(), (PetList{owl, fox}));
    EXPECT_TRUE(Raises(E_UpdatePet, [&] { Net().PetFightComeIn(1, owl->id); })) << "the main place is empty now";
    // The same species may come in where it replaces its own fighter, so the first fox leaves.
    // Place 3 does not exist, and the call after this one does nothing.
    Net().PetFightComeIn(2, otherFox->id);
    Net().PetFightComeIn(3, fox->id);
    // The saved position is 9 for place 1, 8 for place 2 and 0 for a pet that is not fighting.
    EXPECT_EQ(std::tie(fox->pos, owl->pos, otherFox->pos), std::tuple(0, 9, 8));
}

TEST_F(Pets, EachSpeciesLendsTheBonusOfItsFighterOrElseOfItsBest) {
    EXPECT_EQ(Net().PetAdd(), (List<SGKeyValue>{{1, 0}, {2, 0}, {3, 0}}));
    const Rec<SGPetOneCS> weak = Own(woodFox), strong = Own(woodFox);
    Own(stoneOwl);
    LevelTo(*strong, 6);
    // The stronger fox lends 1.5 and the owl 3. The weaker fox adds nothing, since a species
    // counts once.
    EXPECT_FLOAT_EQ(Net().PetAdd()[0].value, 1.5f + 3);
    EXPECT_EQ(Net().PetSplit().comeout_other, PetList{weak});
    Net().PetFightComeIn(0, weak->id);
    // As a fighter the weak fox now stands for its species, although the other one is better: 1
    // instead of 1.5.
    EXPECT_FLOAT_EQ(Net().PetAdd()[2].value, 1 + 3);
    EXPECT_EQ(Net().PetSplit().comeout_nofight, PetList{strong});
    EXPECT_EQ(Net().GetMainPetInHerit()[1].value, 75);
}

TEST_F(Pets, ACompleteConnectionLightsItsDotAndPaysOnce) {
    Own(woodFox);
    // The first connection needs both the fox and the owl, so one of them neither lights the dot
    // nor pays.
    Net().GetPetConnRewards(0);
    EXPECT_TRUE(WasTold(PetText::connectionIncomplete));
    EXPECT_FALSE(Net().PetrelationRed());
    Own(greyOwl);
    EXPECT_TRUE(Net().PetrelationRed());
    Net().GetPetConnRewards(0);
    Restart();
    // After the restart the reward must still be marked as taken, or it would be paid twice.
    Net().GetPetConnRewards(0);
    EXPECT_TRUE(WasTold(PetText::connectionTaken));
    EXPECT_FALSE(Net().PetrelationRed());
    for (const SGReward& line : PetRules::resPetConns()[0]->rewards) EXPECT_EQ(Has(line.id), line.count);
}

TEST_F(Pets, ATalentPageIsBoughtAtThePriceThatWasShown) {
    const Rec<SGPetOneCS> pet = Own(redtail);
    Net().PetStarup(pet->id, Own(redtail, 9)->id);
    Net().AddPetTalentPage(pet->id);
    // The player agrees without any diamonds, so no page is added. The question stays open, and
    // the next press can still pay.
    FakePlayerPages().sure();
    EXPECT_EQ(pet->pages.Count(), 1);
    Give(AppHelper::gold_stone, 30000);
    // The first press buys the page for 8000 of the 30000. The second must not buy another.
    for (int press = 0; press < 2; ++press) FakePlayerPages().sure();
    EXPECT_EQ(Net().GetDiamond(), 22000u);
    EXPECT_EQ(pet->page_index, 1);
    BuyPage(*pet);
    Net().AddPetTalentPage(pet->id);
    EXPECT_TRUE(WasTold(PetText::mostPages));
    ExpectPagesFitHoles(*pet);
    // Page 0 is chosen, while 3 and -1 are outside the three pages and leave it chosen.
    for (int index : {0, 3, -1}) Net().ChangePetTalentPage(pet->id, index);
    EXPECT_EQ(pet->page_index, 0);
}

TEST_F(Pets, RefiningChangesThePageOnlyWhenItsResultIsKept) {
    const Rec<SGPetOneCS> pet = Own(redtail);
    Net().PetStarup(pet->id, Own(redtail, 9)->id);
    BuyPage(*pet);
    // The bought page is now the current one. The first page is noted too, to show that refining
    // leaves it alone.
    const List<std::uint32_t> first = PetRules::IdsOf(pet->pages[0]->talents),
                              old = PetRules::IdsOf(pet->Get_Talents());
    const List<std::uint32_t> locked = {old[0], old[2]}, refreshed = {old[1], old[3]};
    Give(AppHelper::PetRefiningStone, 5);
    // Each talent of the page has to be either locked or refreshed; old[3] is missing here. The
    // next call asks for 6 stones where 5 are owned. Neither may charge anything, or the third
    // could not pay.
    EXPECT_FALSE(Net().PetRefining(pet->id, locked, {old[1]}, 5)) << "a talent is in neither list";
    EXPECT_FALSE(Net().PetRefining(pet->id, locked, refreshed, 6));
    // The stones are spent on the draw itself. The page stays as it was until the result is kept.
    const PetTalents result = Net().PetRefining(pet->id, locked, refreshed, 5).value();
    EXPECT_EQ(Has(AppHelper::PetRefiningStone), 0);
    EXPECT_EQ(PetRules::IdsOf(pet->Get_Talents()), old);
    EXPECT_TRUE(Raises(E_UpdatePet, [&] { Net().RefiningResultKeep(pet->id, refreshed, result); }));
    // The refreshed talents have left the page, so keeping the same result again finds nothing to
    // replace.
    EXPECT_FALSE(Raises(E_Pet, [&] { Net().RefiningResultKeep(pet->id, refreshed, result); }));
    Restart();
    const SGPetOneCS& kept = *Net().GetPets()[0];
    // The new talents take the places of the refreshed ones, second and fourth, and the locked
    // ones do not move.
    EXPECT_EQ(PetRules::IdsOf(kept.Get_Talents()), (List<std::uint32_t>{old[0], result[0]->id, old[2], result[1]->id}));
    EXPECT_EQ(PetRules::IdsOf(kept.pages[0]->talents), first);
    ExpectPagesFitHoles(kept);
}

TEST_F(Pets, WithoutTalentsLeftNothingIsChargedAndNoEmptyOneStored) {
    // Set before the pet is added, so that its first two talents are the only two there are.
    KeepTalents(2);
    const Rec<SGPetOneCS> pet = Own(woodFox);
    Net().PetStarup(pet->id, Own(woodFox, 2)->id);
    // Awakening would open another talent, but there is none left to put into it.
    Awaken(*pet, 3);
    EXPECT_EQ(pet->holeLevels.Count(), 2);
    EXPECT_EQ(pet->holeLevels[0] + pet->holeLevels[1], 4) << "the stars raised the two that there are";
    // A page needs two talents and only one can still be drawn, so the purchase is refused after
    // the player has agreed, and the 8000 stay.
    KeepTalents(1);
    BuyPage(*pet);
    EXPECT_TRUE(WasTold(PetText::noTalentLeft));
    EXPECT_EQ(Net().GetDiamond(), 8000u);
    Give(AppHelper::PetRefiningStone, 5);
    EXPECT_FALSE(Net().PetRefining(pet->id, {}, PetRules::IdsOf(pet->Get_Talents()), 5));
    EXPECT_EQ(Has(AppHelper::PetRefiningStone), 5);
}

TEST_F(Pets, TenAwakeningsGiveSkillsTalentsAndSkins) {
    // The list belongs to the species' table row. It is cut to one skin and gets two more, which
    // open at the second and the third awakening.
    List<PetSkinData>& skins = PetRules::GetSkin(stoneOwl)->skins;
    skins.resize(1);
    for (int index : {1, 2}) skins.Add({index, std::uint32_t(index), false, 1, index + 1, {}, {}});
    const Rec<SGPetOneCS> pet = Own(stoneOwl, 5);
    Net().PetAwaken(pet->id);
    EXPECT_TRUE(WasTold(PetText::noAwakenStones));
    Give(AppHelper::PetAwakenStone, 3);
    EXPECT_TRUE(Net().PetAwakenRed(pet->id));
    Net().PetAwaken(pet->id);
    Awaken(*pet, 1);
    // After two awakenings skin 1 is open, skin 2 is not, and -1 does not exist. The model must
    // stay that of skin 1.
    for (int skin : {1, 2, -1}) Net().ChangeSkin(pet->id, skin);
    EXPECT_EQ(PetRules::GetModelId(*pet), 1u);
    // Two awakenings are done and eight remain, so the ninth pass is refused. Its 23 stones are
    // what is left: the price starts at 3 and rises by 2 each time.
    Awaken(*pet, 9);
    EXPECT_TRUE(WasTold(PetText::fullyAwake));
    EXPECT_FALSE(Net().PetAwakenRed(pet->id));
    EXPECT_EQ(Has(AppHelper::PetAwakenStone), 23);
    // Two of the eight talents came with the pet, two were opened by its five stars and the other
    // four by awakening.
    EXPECT_EQ(std::tie(pet->talentNum, pet->extra_bonus_awaken, pet->skin_unlock_topnum), std::tuple(8, 20, 3));
    EXPECT_EQ(pet->holeLevels.Count(), 8);
    EXPECT_EQ(SkillLevels(*pet), std::pair(10, 10));
}

TEST_F(Pets, AScriptRaisesAPet) {
    Give(AppHelper::PetStone, 100);
    Give(AppHelper::PetLvupStone, 100);
    Script script;
    // Lists count from 1 in the script, while offers and places keep the 0 of the C++ side. The
    // 100 level stones pay for one level, so the second call gives nil. Refining at a price of 0
    // needs no stones, and the callback shows that the result was kept.
    EXPECT_TRUE(script.Run(R"(
        local net = CNetSys.Instance()
        net:RecruitPet(0)
        local pet = net:GetPets()[1]
        assert(net:PetRed(pet.id) and PetRules.LvupCostNum(pet.quality, 1) == 100)
        assert(net:PetLevelup(pet.id).after.level == 2 and net:PetLevelup(pet.id) == nil)
        net:PetFightComeIn(1, pet.id)
        assert(net:IsAssist1Pet(pet.id) and #net:PetSplit().comeinto_fight == 1 and net:PetAdd()[1].value > 1)
        assert(PetRules.GetResPet(pet.pet_id).cost > 0)
        local talents = pet.pages[1].talents
        local drawn = net:PetRefining(pet.id, { talents[1].id }, { talents[2].id }, 0).talents
        local kept
        net:RefiningResultKeep(pet.id, { talents[2].id }, drawn, function() kept = true end)
        assert(kept and pet.pages[1].talents[2].id == drawn[1].id)
        assert(AdController.Instance().petFreeLastNum > 0 and AccountMag.Instance().Level == 1)
        GameSettings().DamToggle = false
        assert(GameSettings().DamToggle == false and AdInfo(1).leftTime == 0))",
                           "pets"));
}
}  // namespace
