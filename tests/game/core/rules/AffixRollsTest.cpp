/*
 * Checks the rolls and sums for the affixes of equipment: level and tier, range of values, the
 * rows offered for a piece, its score and the change to a hero's attributes. Affixes are built by
 * hand or parsed from small tables written in the test. Where a result is random it is rolled many
 * times and held against its bounds or its expected share.
 */
#include <gtest/gtest.h>

#include "engine/base/Random.h"
#include "game/core/rules/AppHelper.h"
#include "game/core/rules/RoleDataHelper.h"
#include "game/core/tables/Items.h"
#include "tests/game/core/rules/FakePlayer.h"
#include "tests/game/core/rules/TestTables.h"

namespace {
// Growth is added for each level up to the level in cap. With a cap of 0, growth is the upper end
// of the range itself.
ResGroupData Affix(float value, float growth, float cap) {
    ResGroupData affix;
    affix.id = 4, affix.value = value, affix.value1 = growth, affix.value2 = cap;
    return affix;
}
constexpr auto front = AffixPosEnum::E_AffixPosFront, base = AffixPosEnum::E_AffixBase,
               fixed = AffixPosEnum::E_AffixFixed;
}  // namespace

TEST(AffixRolls, LevelsAreStepsUpToTheCap) {
    EXPECT_EQ(RoleDataHelper::GetEquipAffixLevel(4, 5, Affix(1, 1, 100)), 1u);
    EXPECT_EQ(RoleDataHelper::GetEquipAffixLevel(60, 5, Affix(1, 1, 100)), 60u);
    EXPECT_EQ(RoleDataHelper::GetEquipAffixLevel(60, 5, Affix(1, 1, 40)), 40u);
    // At level 60 and quality 3 the levels are the ten multiples of 6 from 6 to 60. The start
    // values lie outside that range, and 500 rolls are meant to meet both ends.
    std::uint32_t lowest = 99, highest = 0;
    for (int i = 0; i < 500; ++i) {
        const std::uint32_t level = RoleDataHelper::GetEquipAffixLevel(60, 3, Affix(1, 1, 100));
        EXPECT_EQ(level % 6, 0u);
        lowest = std::min(lowest, level), highest = std::max(highest, level);
    }
    EXPECT_EQ(lowest, 6u);
    EXPECT_EQ(highest, 60u);
    // 45 lies 15 below 60, which is two whole steps of 6. A level above the limit gives tier 0
    // instead of an unsigned wrap.
    EXPECT_EQ(RoleDataHelper::GetEquipAffixTier(45, 60, Affix(1, 1, 100)), 2u);
    EXPECT_EQ(RoleDataHelper::GetEquipAffixTier(80, 60, Affix(1, 1, 100)), 0u);
}

TEST(AffixRolls, ValuesStayInTheirRange) {
    TestTables tables;
    // At level 20 the first affix is worth 10 + 2 * 20 = 50. Quality 1 spans 1.0 to 1.2 times that
    // and quality 5 spans 1.3 to 1.5; fixed and base start at the middle, 55 and 70. A cap of 5
    // gives 10 + 2 * 5 = 20.
    struct Case {
        ResGroupData affix;
        std::uint32_t quality;
        AffixPosEnum position;
        float min, max;
    } cases[] = {
        {Affix(10, 2, 100), 1, front, 50, 60}, {Affix(10, 2, 100), 1, fixed, 55, 60},
        {Affix(10, 2, 100), 5, front, 65, 75}, {Affix(10, 2, 100), 5, base, 70, 75},
        {Affix(10, 2, 5), 1, front, 20, 24},   {Affix(10, 30, 0), 5, front, 10, 30},
        {Affix(10, 0, 100), 5, front, 10, 10},
    };
    for (const Case& c : cases) {
        EXPECT_FLOAT_EQ(RoleDataHelper::GetEquipAffixMin(20, c.quality, c.affix, c.position), c.min);
        EXPECT_FLOAT_EQ(RoleDataHelper::GetEquipAffixMax(20, c.quality, c.affix), c.max);
        for (int i = 0; i < 50; ++i) {
            const float value = RoleDataHelper::GetEquipAffixValue(20, c.quality, c.affix, c.position);
            EXPECT_TRUE(value >= c.min && value <= c.max) << value;
        }
    }
}

TEST(AffixRolls, OfferWhatFitsThePiece) {
    TestTables tables({{"EquipAffix",
                        "list { id: 1 t_id: 1 need_slot: 'E_Ring' affix_pos: 'E_AffixPosFront' }"
                        "list { id: 2 t_id: 2 need_slot: 'E_Ring' affix_pos: 'E_AffixPosBack' type: 'E_power' }"
                        "list { id: 3 t_id: 3 need_slot: 'E_Ring' affix_pos: 'E_AffixLegend' need_quality: 4 }"
                        "list { id: 4 t_id: 4 need_slot: 'E_Ring' need_level: 496 }"
                        "list { id: 5 t_id: 5 need_slot: 'E_Ring' need_equip_type: 'E_Bow' }"
                        "list { id: 6 t_id: 6 need_slot: 'E_Head' }"
                        "list { id: 7 t_id: 7 need_slot: 'E_Ring' priority: 4294967295 }"}});
    const FakePlayer player;
    auto ids = [](const AffixList& list) {
        std::vector<std::uint32_t> result;
        for (const auto& affix : list) result.push_back(affix->id);
        return result;
    };
    using Ids = std::vector<std::uint32_t>;
    const auto ring = ItemSlot::E_Ring;
    auto offered = [&](std::uint32_t quality, AffixPosEnum position, SGAttrEnum hero) {
        return ids(AppHelper::GetEquipAffixs(ring, EquipType::E_Nil, hero, 100, quality, position, false));
    };
    // Row 4 is left out even at level 999, row 5 wants a bow, row 6 another slot, and row 7 has
    // the largest priority 32 bits can hold.
    EXPECT_EQ(ids(AppHelper::GetSlotEquipAffixs(ring, EquipType::E_Nil, 999, 4)), Ids({1, 2, 3}));
    EXPECT_EQ(offered(4, AffixPosEnum::E_AffixPosBack, SGAttrEnum::E_power), Ids({2}));
    EXPECT_EQ(offered(5, AffixPosEnum::E_AffixPosBack, SGAttrEnum::E_power), Ids({1, 2, 3}));
    int strange = 0;
    for (int i = 0; i < 1000; ++i)
        strange += int(offered(4, AffixPosEnum::E_AffixPosBack, SGAttrEnum::E_intelligence).size());
    // With a chance near 0.2 the standard deviation over 1000 tries is about 13, so a margin of 60
    // leaves room for luck.
    EXPECT_NEAR(strange, 210, 60);  // affixes of power suit one wise hero in five
}

TEST(AffixRolls, ScoreCountsRandomAndBaseAffixes) {
    TestTables tables({{"EquipAffix", "list { id: 1 t_id: 1 score: 0.5 }"}});
    SGItemOneCS item;
    item.equip_attr = {Rec<SGKeyValue>::Make(1u, 5.f), Rec<SGKeyValue>::Make(99u, 5.f)};
    // Fixed affixes are left out of the score; this one would add 50. Affix 99 has no row and adds
    // nothing.
    item.fixed_attr = {Rec<SGKeyValue>::Make(1u, 100.f)};
    EXPECT_EQ(RoleDataHelper::CallEquipCombat(item), 2);  // 2.5 to the even neighbour
    // The size counts, not the sign: 2.5 + 2 * 0.5 = 3.5, which rounds to the even 4.
    item.wash_attr = {Rec<SGKeyValue>::Make(1u, -2.f)};
    EXPECT_EQ(RoleDataHelper::CallEquipCombat(item), 4);
}

TEST(AffixRolls, AmountsCountBeforePercentagesWhateverTheirOrder) {
    const auto group = [](float value, BuffValueEnum type) {
        auto made = Rec<ResGroupData>::Make(Affix(value, 0, 0));
        made->valueType = type;
        return made;
    };
    GroupList groups{group(50, BuffValueEnum::E_Percent), group(100, BuffValueEnum::E_Fixed)};
    SGAttrInfo attr;
    attr.hp = 100;
    RoleDataHelper::CalculateAffixAttr(attr, groups);
    // (100 + 100) * 1.5 = 300; taken in list order it would be 100 * 1.5 + 100 = 250.
    EXPECT_EQ(attr.hp, 300);
}
