/*
 * Checks how WornSkills foresees the effect of wearing a piece: which skills of other pieces would
 * fall silent, whether its own would work, and whether it adds one. Both tests dress the hero in a
 * sword and a mail with different skills, then ask about pieces not yet worn.
 */
#include "game/player/items/WornSkills.h"

#include "tests/game/player/items/GoodsTest.h"

class WornSkillsTest : public GoodsTest {
protected:
    // Writes into the record it is given and returns the same one, so calls can be nested inside
    // Wear.
    static Piece Bearing(const Piece& piece, std::uint32_t skill) {
        piece->equip_skill = skill;
        return piece;
    }
};

TEST_F(WornSkillsTest, AWeaponOfAnotherKindIsKnownToSilenceTheSkillsOfOtherPieces) {
    const int mailSlot = int(ItemSlot::E_Body);
    Wear(Bearing(Make(sword), earthsplitter));
    Wear(Bearing(Make(mail), whirlwind));
    const ItemBase rival(Bearing(Make(bow), 3000003)), next(Make(lateSword));
    // Builds a new item at each call, so it shows what the slot holds at that moment.
    const auto worn = [&](int slot) { return ItemBase(Net().GetCurrentRoleSlotData(slot)); };

    // The sword's own skill is not listed, as the sword itself would be replaced.
    EXPECT_EQ(WornSkills::FindSilenced(rival), List<std::uint32_t>{whirlwind});
    EXPECT_TRUE(WornSkills::FindSilenced(next).empty());
    EXPECT_TRUE(WornSkills::WouldWork(worn(mailSlot)));
    EXPECT_EQ(WornSkills::FindHolder(whirlwind, ItemSlot::E_Weapon), ItemSlot::E_Body);
    // The slot passed in is left out of the search.
    EXPECT_EQ(WornSkills::FindHolder(whirlwind, ItemSlot::E_Body), ItemSlot::E_Null);

    Net().PutOnEquip(rival);
    EXPECT_FALSE(WornSkills::WouldWork(worn(mailSlot)));
    EXPECT_TRUE(WornSkills::WouldWork(ItemBase(Bearing(Make(sword), earthsplitter))));  // it brings its own kind
    EXPECT_TRUE(WornSkills::FindSilenced(next).empty());                                // silent already
}

TEST_F(WornSkillsTest, APieceAddsNoSkillThatAnotherWornOneHasOrThatNeedsAnotherWeapon) {
    constexpr std::uint32_t quickfire = 3000004;  // of bows
    Wear(Bearing(Make(sword), earthsplitter));
    Wear(Bearing(Make(mail), whirlwind));
    // Whirlwind has its twin on the worn mail. Quickfire has none but still adds nothing, because
    // the piece carrying it is a sword.
    const struct {
        std::uint32_t skill;
        ItemSlot twin;
        bool adds;
    } weapons[] = {{0, ItemSlot::E_Null, false},
                   {earthsplitter, ItemSlot::E_Null, true},  // the worn sword would go
                   {whirlwind, ItemSlot::E_Body, false},
                   {quickfire, ItemSlot::E_Null, false}};
    for (const auto& weapon : weapons) {
        const ItemBase piece(Bearing(Make(lateSword), weapon.skill));
        EXPECT_EQ(WornSkills::FindTwin(piece), weapon.twin) << weapon.skill;
        EXPECT_EQ(WornSkills::AddsSkill(piece), weapon.adds) << weapon.skill;
    }
}
