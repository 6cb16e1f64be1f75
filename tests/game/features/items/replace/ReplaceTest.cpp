/*
 * Checks the pages that list what can go into a slot: gear, gems, and the short notice of changed
 * attributes. The tests give the player pieces through Net(), open a list by its static call,
 * press buttons of a row found by index, and then read both the player's data and whether the page
 * is still open. The helpers reach each page through its system's current view, so a page has to
 * be opened before its rows are asked for.
 */
#include "game/core/types/SGAttrData.h"
#include "game/player/items/WornSkills.h"
#include "tests/game/features/items/ItemPagesTest.h"
#include "views/uiequip/RoleAttrItem.h"
#include "views/uiequip/UIEquipReplaceCell.h"
#include "views/uiequip/UIEquipReplacePanel.h"
#include "views/uiequip/UIEquipStrengPanel.h"
#include "views/uigem/UIGemItemReplace.h"
#include "views/uigem/UIGemReplacePanel.h"

namespace {
class ReplaceTest : public ItemPagesTest {
protected:
    static void OpenWeapons() { EquipReplaceSys::OpenEquipReplace(EquipReplaceSys::forSlot, ItemSlot::E_Weapon); }
    static Ref<ScrollViewLooper> Pieces() { return EquipReplaceSys::Instance()->GetView()->ScrollLooper; }
    static UIEquipReplaceCellView& PieceRow(int index) { return RowOf<UIEquipReplaceCellView>(Pieces(), index); }
    static UIGemItemReplaceView& GemRow(int index) {
        return RowOf<UIGemItemReplaceView>(GemReplaceSys::Instance()->GetView()->ScrollLooper, index);
    }
};

TEST_F(ReplaceTest, TheWornPieceLeadsThoseThatCanBeWornInItsSlot) {
    // Four pieces follow the worn one into the bag, but the list must end after index 2: the worn
    // sword in row 0 and two candidates.
    Net().PutOnEquip(Piece(sword));
    Piece(helm);
    Piece(lateSword);
    Piece(sword, green);
    const ItemBase best = Piece(sword, pink);
    // The raised combat value makes this piece the one expected in row 1, right after the worn
    // one.
    best.oneCS->combat = 99999;
    const int guid = best.ItemGuid();
    OpenWeapons();
    Picture("replace");
    EXPECT_TRUE(Pieces()->HasItem(2) && !Pieces()->HasItem(3));
    EXPECT_TRUE(Sees(PieceRow(0).Equiped) && !Sees(PieceRow(0).BtnReplace));
    Press(PieceRow(1).BtnReplace);
    EXPECT_EQ(Worn().ItemGuid(), guid);
    EXPECT_FALSE(IsOpen(SystemEnum::EquipReplace));
}

// Of all weapons, the one with the most lines of its own is offered to a hero whose mail needs a sword.
TEST_F(ReplaceTest, TheWordiestWeaponStillSaysWhatItTurnsOff) {
    constexpr std::uint32_t mail = 510102, whirlwind = 3000002;
    SetLanguage(Language::English);
    Net().expCS->level = 220;
    const ItemBase worn = Piece(mail);
    worn.oneCS->equip_skill = whirlwind;
    // The sword goes on before the mail, so a weapon is already worn when the mail arrives and row
    // 0 of the weapon list is taken.
    Net().PutOnEquip(Piece(sword));
    Net().PutOnEquip(worn);
    std::vector<ItemBase> rivals;
    for (const Rec<ResEquipData>& row : GetAllRecord<ResEquipData>()) {
        const ItemBase piece(Net().AddNewEquipMed(row->id, 1, orange, 220));
        // Only weapons that would silence a worn skill are kept, so the later texts all have a
        // reason to mention it.
        if (piece.Slot() == ItemSlot::E_Weapon && !WornSkills::FindSilenced(piece).empty()) rivals.push_back(piece);
        // Each rolled piece is dropped from the bag before the next one. The entries in rivals
        // still hold their records, which are used again below.
        Net().bagEquipCS->array.clear();
    }
    ASSERT_FALSE(rivals.empty());
    const auto lines = [](const ItemBase& piece) {
        return piece.oneCS->fixed_attr.size() + piece.oneCS->equip_attr.size();
    };
    // The bag is left with the single piece with most lines, which puts it in row 1 below the worn
    // sword.
    Net().bagEquipCS->array = {std::ranges::max(rivals, {}, lines).oneCS};
    OpenWeapons();
    const Ref<Text> text = PieceRow(1).AttrValue;
    EXPECT_NE(text->GetText().find("Turns off"), std::string::npos);
    EXPECT_TRUE(text->IsComplete()) << text->GetText();

    // In this mode the caller hands over the list and no slot is given, so row 0 is already a
    // rival. Each rival silences a skill when worn, so the missing words come from the mode and
    // not from the piece.
    EquipReplaceSys::OpenEquipReplace(EquipReplaceSys::forBook, ItemSlot::E_Null, rivals);
    EXPECT_EQ(PieceRow(0).AttrValue->GetText().find("Turns off"), std::string::npos) << "the book costs no skill";
}

TEST_F(ReplaceTest, TheGuidePutsOnTheFirstCandidate) {
    // Nothing is put on beforehand, so the guide's step has to fill the slot from the list itself.
    const int guid = Piece(sword).ItemGuid();
    OpenWeapons();
    TakeGuideStep(2003);
    EXPECT_EQ(Worn().ItemGuid(), guid);
    EXPECT_TRUE(Net().GuildIsDone(2003));
    EXPECT_FALSE(IsOpen(SystemEnum::EquipReplace));
}

TEST_F(ReplaceTest, APieceOfTheBooksListIsEnteredFromItsTip) {
    EquipReplaceSys::OpenEquipReplace(EquipReplaceSys::forBook, ItemSlot::E_Null, {Piece(sword)});
    Press(PieceRow(0).BtnActive);
    // The row's button only leads to the tip; the piece is entered by the second press, which also
    // has to close the list behind it.
    Press(Tip().BtnActive);
    EXPECT_TRUE(Net().GetEquipItemData(sword));
    EXPECT_FALSE(IsOpen(SystemEnum::EquipReplace));
}

TEST_F(ReplaceTest, AGemIsSetAndTakenOutAndOneAboveTheLevelHasNoButton) {
    const ItemBase small(gem, 1), great(gem + 9, 1);
    const ItemSlot slot = small.gemTab->slot.front();
    // The hero gets exactly the level of the small gem, so that one is allowed while the gem nine
    // ids further is not.
    Net().expCS->level = small.ItemLevel();
    Net().AddItems(List<SGReward>{{gem, 1}, {great.ItemID, 1}}, false);
    int told = 0;
    // Socket 7 is refused without opening the page. The later count of 1 also shows that this
    // refusal never ran the callback.
    GemReplaceSys::OpenGemReplace(slot, 7, [&] { ++told; });
    EXPECT_FALSE(IsOpen(SystemEnum::GemReplace));

    GemReplaceSys::OpenGemReplace(slot, 1, [&] { ++told; });
    // The gem that is too high stands in row 0, so the usable one is pressed in row 1.
    EXPECT_TRUE(Sees(GemRow(0).LvNoTxt) && !Sees(GemRow(0).BtnReplace));
    Picture("gems");
    Press(GemRow(1).BtnReplace);
    EXPECT_EQ(Net().GetCurrentRoleSlotData(int(slot))->gem_lst[1], gem);
    EXPECT_EQ(told, 1);
    // With the gem set, row 0 offers to take it out. No callback is given here, and the change
    // must still go through.
    GemReplaceSys::OpenGemReplace(slot, 1, nullptr);
    Press(GemRow(0).BtnPutoff);
    EXPECT_EQ(Net().GetItemNum(gem), 1);
}

TEST_F(ReplaceTest, ChangedAttributesShowForAMomentAfterTheLastOpening) {
    SGAttrInfo change;
    // A change without attributes opens nothing.
    EquipStrengSys::OpenEquipStreng(change);
    EXPECT_FALSE(IsOpen(SystemEnum::EquipStreng));
    for (const auto& [id, value] : {std::pair(1, 12.f), {2, -3.f}}) {
        // The same record is filled further, so the second opening shows both attributes and index
        // 1 below is the loss of 3.
        SGAttrData::SetAttrValue(change, SGAttrEnum(id), value);
        EquipStrengSys::OpenEquipStreng(change);
        RunSeconds(1);
    }
    ASSERT_TRUE(IsOpen(SystemEnum::EquipStreng));
    EXPECT_TRUE(Sees(EquipStrengSys::Instance()->GetView()->AttrGrid->Find(1)->Get<RoleAttrItemView>()->ArrayDownImg));
    // By now 1.6 seconds have passed since the second opening and 2.6 since the first. The page
    // was still there at 1 and 2 seconds, so the second opening must have started the time anew.
    RunSeconds(0.6);
    EXPECT_FALSE(IsOpen(SystemEnum::EquipStreng));
}
}  // namespace
