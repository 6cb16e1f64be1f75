#include "game/player/items/WornSkills.h"

#include "tests/game/player/items/GoodsTest.h"

using WornSkillsTest = GoodsTest;

TEST_F(WornSkillsTest, AWeaponOfAnotherKindIsKnownToSilenceTheSkillsOfOtherPieces) {
    const auto bearing = [](const Piece& piece, std::uint32_t skill) {
        piece->equip_skill = skill;
        return piece;
    };
    const int mailSlot = int(ItemSlot::E_Body);
    Wear(bearing(Make(sword), earthsplitter));
    Wear(bearing(Make(mail), whirlwind));
    const ItemBase rival(bearing(Make(bow), 3000003)), next(Make(lateSword));
    const auto worn = [&](int slot) { return ItemBase(Net().GetCurrentRoleSlotData(slot)); };

    EXPECT_EQ(WornSkills::FindSilenced(rival), List<std::uint32_t>{whirlwind});
    EXPECT_TRUE(WornSkills::FindSilenced(next).empty());
    EXPECT_TRUE(WornSkills::WouldWork(worn(mailSlot)));
    EXPECT_EQ(WornSkills::FindHolder(whirlwind, ItemSlot::E_Weapon), ItemSlot::E_Body);
    EXPECT_EQ(WornSkills::FindHolder(whirlwind, ItemSlot::E_Body), ItemSlot::E_Null);

    Net().PutOnEquip(rival);
    EXPECT_FALSE(WornSkills::WouldWork(worn(mailSlot)));
    EXPECT_TRUE(WornSkills::WouldWork(ItemBase(bearing(Make(sword), earthsplitter))));  // it brings its own kind
    EXPECT_TRUE(WornSkills::FindSilenced(next).empty());                                // silent already
}
