/*
 * Draws the two parts that both pages share: the head of a piece with its lock, and the panel that
 * shows the current main skill above a list of candidates. Bind stores the view and hooks up the
 * list, so it has to come before the other calls of the panel. Draw then rebuilds the slot and the
 * candidates, and Select, GuidedRow and Replace work on that list until the next Draw.
 */
#include "game/features/items/rebuild/Workbench.h"

#include "engine/base/Strings.h"
#include "game/core/records/SGItemOneCS.h"
#include "game/core/records/SGSkillDataOneCS.h"
#include "game/core/rules/AppHelper.h"
#include "game/core/rules/SkillSteps.h"
#include "game/core/tables/Items.h"
#include "game/core/tables/Skills.h"
#include "game/core/tables/TableResMgr.h"
#include "game/core/types/Lists.h"
#include "game/features/common/names/SoundId.h"
#include "game/features/common/names/TextId.h"
#include "game/features/common/names/Wordings.h"
#include "game/features/hero/SuitCells.h"
#include "game/features/hero/skills/SkillRules.h"
#include "game/features/items/ItemCells.h"
#include "game/features/items/WeaponNotes.h"
#include "game/player/CNetSys.h"
#include "game/player/items/SkillCatalogue.h"
#include "game/player/items/WornSkills.h"
#include "views/uiequiprebuild/UIEquipHead.h"
#include "views/uiequiprebuild/UIMainSkillPanel.h"
#include "views/uiequiprebuild/UISkillReplaceCell.h"

namespace {
constexpr int noCandidateText = 10077;
constexpr int noSkillText = 10080;
constexpr int emptiesSocketsText = 803662, emptiesSocketsOnLoanText = 803651;  // on loan: unlearned skills as well
constexpr float sheenOpacity = 0.35f;  // the name stands on it in the same colour

void DrawLock(UIEquipHeadView& head, const ItemBase& piece) {
    head.LockImg->Show(piece.IsLock());
    head.UnLockImg->Show(!piece.IsLock());
}

void FlipLock(const ItemBase& piece) {
    if (piece.IsWearEquip())
        Net().LockCurrentRoleEquip(piece, !piece.IsLock());
    else
        Net().LockBagEquip(piece, !piece.IsLock());  // finds it in the warehouse too
    PlayLockSound(piece.IsLock());
}

// The 0 for a piece without a record or skill leads FillCard to its empty text.
std::uint32_t MainSkillOf(const ItemBase& piece) { return piece.oneCS ? piece.oneCS->equip_skill : 0; }

// A worn piece takes the skills that suit the worn weapon, any other those of its own kind.
List<Rec<SGSkillDataOneCS>> CandidatesFor(const ItemBase& piece) {
    // Only the attribute type comes from the weapon; the slot and the current skill passed below
    // remain those of the piece. Without equipment data to suit, the list is empty.
    const ItemBase suited = piece.IsWearEquip() ? ItemBase(Net().GetCurrentSlotEquip(int(ItemSlot::E_Weapon))) : piece;
    if (!suited.equipTab) return {};
    return SkillCatalogue::GetSkillsByType(piece.Slot(), suited.EquipAttrType(), MainSkillOf(piece));
}

// A weapon brings the kind that its skill needs, and any other piece relies on the worn one. Boots may take each dash.
std::string NoteBehind(std::uint32_t skill, ItemSlot slot) {
    const bool works = slot == ItemSlot::E_Weapon || WornSkills::WorksNow(skill);
    return works ? "" : PageText(WeaponNotes::wrongWeaponText);
}

void FillCard(UIMainSkillCardView& card, std::uint32_t id, ItemSlot slot, int emptyText, bool withCooldown) {
    const ItemBase skill(id, 1);
    card.Skill->Show(!skill.IsNullData());
    Show(card.NullText, skill.IsNullData());
    card.NullText->SetText(PageText(emptyText));
    // The empty card stops here, with the skill part hidden and the text shown, because there is
    // no item to read an icon, name or level from.
    if (skill.IsNullData()) return;
    // Stays null for the card of the current skill, so that one shows the tags alone. For a
    // candidate, a cooldown of 0 is left out too.
    const Rec<ResSkillData> row = withCooldown ? GetRecordById<ResSkillData>(id) : nullptr;
    const std::string tags = skill.skillStoneTab ? SuitCells::TagWords(skill.skillStoneTab->tag()) : "";
    SetItemIcon(card.SkillIcon, id);
    SetPicture(card.SkillIType, GameItemHelper::GetSkillType(*skill.itemTab));
    const std::string name = skill.ItemName() + NoteBehind(id, slot);
    card.Skillname->SetText(GameItemHelper::GetStringColorByQuality(name, int(skill.ItemQuality())));
    card.SkillLevel->SetText(LevelLabel(Net().GetRoleUnLockedSkillLv(id)));
    card.SkillType->SetText(row && row->data.cd > 0 ? tags + " · " + PageText(TextId::cooldown, row->data.cd) : tags);
    card.SkillDesc->SetText(skill.ItemDesc());
}

UISkillReplaceCellView& ViewOf(const Ref<ScrollViewCell>& cell) {
    return *cell->GetNode().Get<UISkillReplaceCellView>();
}

void FillCell(UISkillReplaceCellView& cell, const SGSkillDataOneCS& skill, ItemSlot slot) {
    // The piece's own slot is passed along, and a skill without a holder hides the mark.
    const ItemSlot holder = WornSkills::FindHolder(skill.id, slot);
    cell.Holder->Show(holder != ItemSlot::E_Null);
    if (holder != ItemSlot::E_Null) SetPicture(cell.HolderIcon, GameItemHelper::GetSlotFlagStr(int(holder)));
    SetItemIcon(cell.IconImg, skill.id);
    if (const Rec<ResItemData> row = AppHelper::GetItemData(skill.id))
        SetPicture(cell.TypeImg, GameItemHelper::GetSkillType(*row));
    cell.ItemNum->SetText(LevelLabel(skill.level));
}
}  // namespace

void PlayLockSound(bool locked) { PlayClick(locked ? SoundId::lock : SoundId::unlock); }

void FillEquipHead(UIEquipHeadView& head, const ItemBase& piece) {
    const int quality = int(piece.ItemQuality());
    SetPicture(head.TopGemFlag, GameItemHelper::GetQualityFlagStr(quality));
    Color sheen = GameItemHelper::GetImageColor(quality);
    sheen.a = sheenOpacity;
    head.Sheen->SetColor(sheen);
    ItemCells::Fill(*head.UIBagItem, piece, {.showTxtInfo = false});
    // The head shows the lock with its own two images, so the one inside the item cell stays
    // hidden.
    head.UIBagItem->Lock->Show(false);
    head.NameText->SetText(ItemCells::ColoredName(piece));
    head.PowerText->SetText(ToText(piece.EquipCombat()));
    head.LvText->SetText(PageText(TextId::itemLevel, piece.ItemLevel()));
    SetPicture(head.SlotImg, GameItemHelper::GetSlotFlagStr(int(piece.Slot())));
    ItemCells::SetHolePanel(*head.RightSkillHole, piece);
    DrawLock(head, piece);
    // The handler keeps its own copy of the piece but only a reference to the head, so the view
    // has to outlive it. Drawing again replaces the handler with one for the new piece.
    UIEventListener::Get(*head.LockClick)->onClick = [&head, piece] {
        FlipLock(piece);
        DrawLock(head, piece);
    };
}

void MainSkillPanel::Bind(Ref<UIMainSkillPanelView> view) {
    panel = view;
    m_selectIndex = 0;
    ScrollViewLooper& list = *panel->BookScrollLooper;
    list.onCellInit = [this](Ref<ScrollViewCell> cell, int) {
        FillCell(ViewOf(cell), *cell->GetData<Rec<SGSkillDataOneCS>>(), m_slot);
    };
    list.onCellSelected = [](Ref<ScrollViewCell> cell, int, bool on) { ViewOf(cell).CheckImg->Show(on); };
    list.onCellClick = [this](Ref<ScrollViewCell>, int index) {
        PlayClick();
        Select(index);
    };
}

void MainSkillPanel::Draw(const ItemBase& piece, bool backToStart) {
    // Set before the list is bound, because onCellInit reads it to find the holder of each skill.
    m_slot = piece.Slot();
    m_skillList = CandidatesFor(piece);
    FillCard(*panel->TopSkillPanel, MainSkillOf(piece), m_slot, noSkillText, false);
    panel->BtmNotice->SetText(
        PageText(Net().GetLevel() <= SkillSteps::lastLevelOnLoan ? emptiesSocketsOnLoanText : emptiesSocketsText));
    panel->SkillNullText->Show(m_skillList.empty());
    // The old mark is cleared before the new rows are bound; Select below sets it again.
    panel->BookScrollLooper->ClearSelectCell();
    panel->BookScrollLooper->BindDataSource(m_skillList, backToStart);
    // Keeps the row chosen before, so a redraw after a change does not throw the player back to
    // the top. It keeps the index, not the skill: another list may have a different skill there.
    Select(m_selectIndex);
}

void MainSkillPanel::Select(int index) {
    // With 3 rows, index 4 becomes 0. An empty list also gives 0, but then there is no record, and
    // the card below shows the text for no candidate.
    m_selectIndex = HasIndex(m_skillList, index) ? index : 0;
    const Rec<SGSkillDataOneCS> chosen = RecordAt(m_skillList, m_selectIndex);
    if (chosen) panel->BookScrollLooper->SelectCell(m_selectIndex, false);
    FillCard(*panel->BtmSkillPanel, chosen ? chosen->id : 0, m_slot, noCandidateText, true);
    const ItemSlot holder = chosen ? WornSkills::FindHolder(chosen->id, m_slot) : ItemSlot::E_Null;
    if (holder == ItemSlot::E_Null) return;
    Text& words = *panel->BtmSkillPanel->SkillDesc;
    // FillCard has just written the description afresh, so choosing the same row twice does not
    // put the holder's line there twice.
    words.SetText(WeaponNotes::HeldBy(holder) + "\n" + words.GetText());
}

// Only cells in use can be found, so a row scrolled out of sight gives the whole list as the
// widget instead.
Widget MainSkillPanel::FindCell(int index) const {
    for (const Ref<ScrollViewCell>& cell : panel->BookScrollLooper->GetCellsInUse())
        if (cell->dataIndex == index) return cell;
    return panel->BookScrollLooper;
}

int MainSkillPanel::GuidedRow() const {
    // Starts at the second row. If other pieces hold the skills of rows 1 and 2, the answer is 3;
    // if none is free, it is 1, even for a list that has no such row. Select and FindCell both
    // cope with that.
    for (int row = 1; row < m_skillList.Count(); ++row)
        if (WornSkills::FindHolder(m_skillList[std::size_t(row)]->id, m_slot) == ItemSlot::E_Null) return row;
    return 1;
}

void MainSkillPanel::Replace(const ItemBase& piece) const {
    // Reads the list of the last Draw, so the piece passed in should be the one drawn. With an
    // empty list the request goes out with skill 0.
    const Rec<SGSkillDataOneCS> chosen = RecordAt(m_skillList, m_selectIndex);
    Net().ChangeEquipMainSkill(piece, chosen ? chosen->id : 0);
}
