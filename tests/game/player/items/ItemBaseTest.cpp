/*
 * Checks what an ItemBase answers when it is built from a table id, an owned record or a worn
 * piece, and which skills SkillCatalogue lets a slot take. The tests prepare the player through
 * the fixture's helpers and Net(), then read the answers back. Level, owned skills and the worn
 * weapon sway the catalogue, so they are set before it is asked.
 */
#include "game/player/items/SkillCatalogue.h"
#include "tests/game/player/items/GoodsTest.h"

using ItemBaseTest = GoodsTest;

TEST_F(ItemBaseTest, AnIdWithoutARowIsEmptyButKeepsItsCount) {
    // The fractional count is cut, not rounded, so 5.9 gives 5.
    const ItemBase item(77, 5.9f);
    EXPECT_TRUE(item.IsNullData() && item.IsLocalData() && item.ItemName().empty());
    EXPECT_EQ(item.ItemNum(), 5);
    EXPECT_EQ(item.Type(), ItemType::E_All);
    EXPECT_EQ(item.ItemQuality(), white);
}

TEST_F(ItemBaseTest, OnlyEquipmentHasAQualityOfItsOwn) {
    EXPECT_EQ(ItemBase(sword, 1, pink).ItemQuality(), pink);
    EXPECT_EQ(ItemBase(sword, 1).ItemQuality(), white);
    // The orange asked for is ignored, and the stone stays green.
    EXPECT_EQ(ItemBase(stone, 1, orange).ItemQuality(), green);
    const ItemBase owned(Make(sword, blue));
    EXPECT_EQ(owned.ItemQuality(), blue);
    // The view shares its record, so a level written after construction shows at once.
    owned.oneCS->equip_level = 33;
    EXPECT_EQ(owned.ItemLevel(), 33u);
}

TEST_F(ItemBaseTest, ItKnowsWhereItsPieceIsAndForgetsAllWhenRebuilt) {
    // The index is one below the slot number. Strengthening comes before wearing, so that the item
    // built by Wear picks up level 4.
    Net().StrengthLevel(weaponSlot - 1, 4, true);
    ItemBase item = Wear(Make(sword));
    EXPECT_EQ(item.localEnhanceLv, 4u);
    EXPECT_FALSE(item.IsSuitSharedData());
    ChangeToNewSuit();
    Net().PutOnEquip(item);
    EXPECT_TRUE(item.IsSuitSharedData());
    item.RebuildData(420001, 2, 0);
    EXPECT_FALSE(item.oneCS || item.equipTab || item.IsWearEquip());
    EXPECT_EQ(item.selectPackage.Count(), 12);
}

TEST_F(ItemBaseTest, TheCatalogueOffersLockedSkillsOnlyUpToLevel75) {
    constexpr std::uint32_t quickfire = 3000004, lightOfTheWatch = 3300001, frailty = 3100001;
    const auto offered = [](ItemSlot slot) {  // of one skill of each kind
        List<std::uint32_t> ids;
        // Other ids are dropped, so the expected lists pin the catalogue's own order among these
        // six.
        for (const auto& skill : SkillCatalogue::GetSkillsByType(slot, SGAttrEnum::E_power, earthsplitter))
            for (std::uint32_t one : {earthsplitter, whirlwind, quickfire, lightOfTheWatch, frailty, AppHelper::dash1})
                if (skill->id == one) ids.Add(one);
        return ids;
    };
    Net().expCS->level = 75;
    EXPECT_EQ(offered(ItemSlot::E_Ring), (List<std::uint32_t>{whirlwind, lightOfTheWatch, frailty}));
    EXPECT_TRUE(offered(ItemSlot::E_Hand).empty());
    Net().expCS->level = 76;
    // Whirlwind is now owned, and above level 75 the weapon is offered it but not quickfire, which
    // was not given.
    Give(whirlwind, 1);
    EXPECT_EQ(offered(ItemSlot::E_Weapon), List<std::uint32_t>{whirlwind});
    EXPECT_EQ(offered(ItemSlot::E_Shoes), List<std::uint32_t>{AppHelper::dash1});
}

TEST_F(ItemBaseTest, AMainSkillMustSuitTheWeapon) {
    EXPECT_TRUE(SkillCatalogue::JudgeMainSkillValid(AppHelper::baseSkill));
    EXPECT_FALSE(SkillCatalogue::JudgeMainSkillValid(whirlwind));
    Wear(Make(sword));
    const std::pair<std::uint32_t, bool> cases[] = {
        {whirlwind, true}, {3000004, false}, {AppHelper::dash1, true}, {AppHelper::dash2, false}, {3100001, true}};
    for (const auto& [skill, valid] : cases) EXPECT_EQ(SkillCatalogue::JudgeMainSkillValid(skill), valid) << skill;
}
