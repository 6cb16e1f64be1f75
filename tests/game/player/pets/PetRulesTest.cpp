/*
 * Checks the pet rules without a player, on a few table rows small enough to work out by hand.
 * Prices and returns are compared exactly. Draws are repeated many times, and their shares are
 * compared with the weights within about four standard deviations. The row of pet 1 also decides
 * which special talents it can draw.
 */
#include "game/player/pets/PetRules.h"

#include "game/core/records/SGPetOneCS.h"
#include "game/core/tables/Pets.h"
#include "tests/engine/Harness.h"
#include "tests/game/core/rules/TestTables.h"

namespace {
class PetRulesTest : public EngineTest {
protected:
    static const ResPetData& Fox() { return *PetRules::GetResPet(1); }
    // Talent 20 is listed twice, with 10 and then 80. Talent 10 is an ordinary one, so its listed
    // 500 must not count. Talent 21 is special but in no pet's list, and talent 1 is of a type
    // that is never drawn.
    TestTables tables{{{"ControlVal", "list { id: 2402 control_val: 10 }"},
                       {"Pet",
                        "list { id: 1 quality: 1 recruit_cost: 300 spc_talent_lst: '20,10;20,80;10,500' }"
                        "list { id: 3 quality: 3 }"},
                       {"PetProperty",
                        "list { id: 1 value_type: 1 } list { id: 10 value_type: 2 mutex_group: 7 }"
                        "list { id: 11 value_type: 2 mutex_group: 7 } list { id: 12 value_type: 2 }"
                        "list { id: 20 value_type: 3 } list { id: 21 value_type: 3 }"}}};
};

TEST_F(PetRulesTest, ALevelCostsMoreInEveryBandOfTen) {
    const struct {
        // For quality 1 the price rises by 40 a level up to level 10, then by 80, 120 and 160: 100
        // + 9 × 40 = 460, and 460 + 80 = 540 at level 11. For quality 4 the first step is 100.
        // Quality 5 costs twice as much as quality 4.
        int quality, level, stones;
    } cases[] = {{1, 1, 100},   {1, 10, 460},  {1, 11, 540}, {1, 21, 1380}, {1, 39, 3900}, {2, 10, 640},
                 {4, 10, 1000}, {4, 39, 9600}, {5, 1, 200},  {5, 11, 2400}, {5, 39, 19200}};
    for (const auto& one : cases) EXPECT_EQ(PetRules::LvupCostNum(one.quality, one.level), one.stones) << one.level;
}

TEST_F(PetRulesTest, APetGivesBackAShareOfWhatItCost) {
    SGPetOneCS pet;
    pet.pet_id = pet.quality = 1;
    pet.level = 10;  // 2340 stones
    // A reset gives back nine tenths, 2340 × 0.9 = 2106. Giving the pet up returns a tenth of its
    // 300 pet stones and 2340 × 0.4 = 936 level stones.
    EXPECT_EQ(PetRules::ResetReturnNum(pet), 2106);
    EXPECT_EQ(PetRules::GetReturns(pet, false),
              (List<SGReward>{{AppHelper::PetStone, 30}, {AppHelper::PetLvupStone, 10 + 936}}));
    pet.awaken = true;
    pet.awaken_level = 10;
    pet.pages.resize(3);
    // The larger share is four fifths: 240 of 300, 1872 of 2340, and 96 of the 120 stones that ten
    // awakenings cost.
    EXPECT_EQ(PetRules::GetReturns(pet, true), (List<SGReward>{{AppHelper::PetStone, 240},
                                                               {AppHelper::PetLvupStone, 10 + 1872},
                                                               {AppHelper::PetAwakenStone, 96},
                                                               {AppHelper::gold_stone, 19000}}));
}

TEST_F(PetRulesTest, TalentsComeByWeightAndSpecialOnesOnlyToWhoListsThem) {
    std::map<std::uint32_t, int> drawn;
    for (int i = 0; i < 10000; ++i) ++drawn[PetRules::GetRandomTalentOneWithWeight({}, Fox())];
    // This has to come before the lookups below, since indexing a map adds the keys it lacks.
    ASSERT_EQ(drawn.size(), 4u);
    // Four tenths for talent 20 with weight 80 leave two tenths for each ordinary one, as if each
    // weighed 40.
    for (std::uint32_t ordinary : {10, 11, 12}) EXPECT_NEAR(drawn[ordinary], 2000, 150);
    EXPECT_NEAR(drawn[20], 4000, 200) << "the last of its two entries counts";
}

TEST_F(PetRulesTest, ADrawEndsWhenTheTalentsRunOut) {
    for (int i = 0; i < 50; ++i) {
        // Eight are asked for, but only 10 or 11, then 12 and 20 can go together, so the draw must
        // end at three instead of searching on.
        const List<std::uint32_t> ids = PetRules::IdsOf(PetRules::GetNewPageTalent(8, Fox()));
        ASSERT_EQ(ids.Count(), 3);
        EXPECT_NE(ids.Contains(10), ids.Contains(11)) << "they share a group";
        EXPECT_FALSE(PetRules::GetOneTalent(ids, Fox()));
    }
}

TEST_F(PetRulesTest, AQualityWithoutPetsGivesWayToTheNearest) {
    EXPECT_EQ(PetRules::GetTopQualityPet(0)->id, 3u);
    EXPECT_EQ(PetRules::GetTopQualityPet(1)->id, 1u);
    int better = 0;
    for (int i = 0; i < 5000; ++i) better += PetRules::GetRandomPet()->id == 3;
    EXPECT_NEAR(better, 500, 80);
}

TEST_F(PetRulesTest, TheFirstAndTheLastNumberOfADrawBelongToTheirEntries) {
    // An entry of weight 0 between two others must never come up. A draw that is off by one at
    // either end would upset the even split or miss both entries. An empty list gives 1.
    const PetRules::Weight weights[] = {{5, 1}, {6, 0}, {7, 1}};
    std::map<int, int> drawn;
    for (int i = 0; i < 1000; ++i) ++drawn[PetRules::GetRandomInt(weights)];
    EXPECT_NEAR(drawn[5], 500, 70);
    EXPECT_EQ(drawn[5] + drawn[7], 1000);
    EXPECT_EQ(PetRules::GetRandomInt({}), 1);
}
}  // namespace
