// Slots and skill pages as earlier versions kept them.
#include <gtest/gtest.h>

#include "game/core/records/SGItemOneCS.h"
#include "game/core/records/SGSkillDataOneCS.h"
#include "game/core/records/SGSlotDataCS.h"

namespace {
// The same number goes into each field, so a check can tell from which slot a value came.
Rec<SGSlotDataCS> Slot(std::uint32_t number) {
    auto slot = Rec<SGSlotDataCS>::Make();
    slot->level = number;
    slot->one = Rec<SGItemOneCS>::Make();
    slot->one->id = number;
    slot->gem_lst = {number};
    slot->skill_lst = Rec<SGSkillDataCS>::Make();
    slot->skill_lst->suit_index = int(number);
    slot->skill_lst->main = Rec<SGSkillDataOneCS>::Make();
    slot->skill_lst->main->id = number;
    return slot;
}
}  // namespace

TEST(OldRoles, ASlotTakesOnlyWhatIsAskedForAndSharesNothing) {
    const auto own = Slot(1), other = Slot(2);
    const auto bare = other->Clone(false, false);
    EXPECT_TRUE(bare->gem_lst.empty());
    EXPECT_FALSE(bare->skill_lst);
    // With these flags the level and the gems are taken over, but the item stays the slot's own,
    // still 1.
    own->UpdateData(other, true, false);
    EXPECT_EQ(own->level, other->level);
    EXPECT_EQ(own->gem_lst, other->gem_lst);
    EXPECT_EQ(own->one->id, 1u);
    own->UpdateOneData(other, false);
    // Changed after both copies were taken; they stay at 2, so neither shares the item.
    other->one->id = 9;
    EXPECT_EQ(own->one->id, 2u);
    EXPECT_EQ(bare->one->id, 2u);
}

TEST(OldRoles, ASkillPageKeepsItsSuitAndTheHoldersOfItsMainSkill) {
    const auto page = Slot(1)->skill_lst;
    const auto held = page->main;
    page->UpdateData(Slot(2)->skill_lst);
    // The main skill is overwritten in place and not exchanged, so a pointer taken earlier sees
    // the new id.
    EXPECT_EQ(held->id, 2u);
    EXPECT_EQ(page->main, held);
    EXPECT_EQ(page->suit_index, 1);
    // A clone does not take the suit along; it starts at 0.
    EXPECT_EQ(page->Clone()->suit_index, 0);
}
