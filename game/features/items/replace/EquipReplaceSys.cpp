/*
 * Fills an overlay list with pieces of equipment and wires the buttons of its rows.
 * OpenEquipReplace stores the type, the slot and the pieces in the one instance before it switches
 * the overlay on, since drawing reads those fields. InitPanel then builds the list, sorts it and
 * puts the worn piece in front, and the looper has FillCell draw a row by its index into
 * m_cachelist. A press either puts the piece on and closes the list or opens the item tip.
 */
#include "game/features/items/replace/EquipReplaceSys.h"

#include "game/core/records/SGItemOneCS.h"
#include "game/core/records/SGRoleSlotDataCS.h"
#include "game/core/resources/MessageTipSys.h"
#include "game/core/rules/AppHelper.h"
#include "game/core/tables/Items.h"
#include "game/features/guide/GuideSteps.h"
#include "game/features/hero/RoleEquipSys.h"
#include "game/features/items/ItemCells.h"
#include "game/features/items/WeaponNotes.h"
#include "game/features/items/bag/BagLists.h"
#include "game/features/items/tip/ItemTipSys.h"
#include "game/player/CNetSys.h"
#include "game/player/ScriptValues.h"
#include "game/player/items/Wearing.h"
#include "views/uiequip/UIEquipReplaceCell.h"
#include "views/uiequip/UIEquipReplacePanel.h"

DESCRIBED(EquipReplaceSys);

namespace {
constexpr int sharedText = 10304;
constexpr int levelTooLowText = 100026;
constexpr const char* lossColor = "FF8070";
constexpr std::uint32_t putOnFirstStep = 2003;  // of the guide

// The pieces of other suits are listed whatever level they need.
List<ItemBase> CandidatesFor(ItemSlot slot) {
    // These pieces come first and skip the MayWear test of the loop, so PutOn has to test again.
    List<ItemBase> pieces = Net().GetOtherRolePlayerEquips(int(slot));
    for (const ItemBase& piece : BagLists::GetListByType(ItemType::E_Equip))
        if (piece.Slot() == slot && MayWear(piece)) pieces.Add(piece);
    return pieces;
}

void PutOn(const ItemBase& piece) {
    // The bag's pieces passed this test when they were listed, but those of other suits did not. A
    // refusal leaves the list open.
    if (!MayWear(piece)) return MessageTipSys::ShowMessage(levelTooLowText);
    Net().PutOnEquip(piece, true);
    EquipReplaceSys::Close();
}

void SetMainSkillCell(UITipHoleItemView& view, const ItemBase& piece) {
    // Id 0 stands for no skill, and is used as well when the piece has no record of its own.
    const ItemBase skill(piece.oneCS ? piece.oneCS->equip_skill : 0, 1);
    Show(view.GetNode(), GameItemHelper::JudgeCanPutSkill(piece.equipTab));
    Show(view.NormalState, !skill.IsNullData());
    view.SkillPart->Show(!skill.IsNullData());
    view.NoState->Show(skill.IsNullData());
    if (skill.IsNullData()) return;
    const SkillHoleColor color = GameItemHelper::GetSkillColorByQuality(int(skill.ItemQuality()));
    SetPicture(view.NormalState, GameItemHelper::GetSkillColorBig(int(color)));
    SetItemIcon(view.SkillIcon, skill.ItemID);
}

// What would be switched off by wearing the piece.
std::string DescribeLosses(const ItemBase& piece) {
    const std::string silenced = WeaponNotes::Silenced(piece), note = WeaponNotes::BehindSkill(piece);
    // Each part that is not empty ends in a line break, so that the affixes appended after it
    // start on their own line.
    const std::string losses = (note.empty() ? "" : ItemBase(piece.oneCS->equip_skill, 1).ItemName() + note + "\n") +
                               (silenced.empty() ? "" : silenced + "\n");
    return losses.empty() ? "" : GameItemHelper::GetStrWithColor(losses, lossColor);
}

std::string DescribeAffixes(const ItemBase& piece) {
    if (!piece.oneCS) return {};
    // Both lists are joined before the call, so one text covers fixed_attr and then equip_attr.
    AffixLines lines = piece.oneCS->fixed_attr;
    lines.insert(lines.end(), piece.oneCS->equip_attr.begin(), piece.oneCS->equip_attr.end());
    return AppHelper::CalAffixsToStr(lines);
}

void SetEquipReplaceCellView(UIEquipReplaceCellView& view, const ItemBase& piece, bool toWear) {
    const bool shared = piece.IsSuitSharedData();
    ItemCells::Fill(*view.UIBagItem, piece, {.showOne = false});
    view.SharedFlag->Show(shared);
    view.EquipNameText->SetText(GameItemHelper::GetStringColorByQuality(
        piece.ItemName() + (shared ? PageText(sharedText) : ""), int(piece.ItemQuality())));
    view.EquipCombatText->SetText(ToText(piece.EquipCombat()));
    view.AttrValue->SetText((toWear ? DescribeLosses(piece) : "") + DescribeAffixes(piece));
    SetMainSkillCell(*view.MainSkillCell, piece);
    ItemCells::SetHolePanel(*view.RightSkillHole, piece);
}
}  // namespace

EquipReplaceSys::EquipReplaceSys() = default;
EquipReplaceSys::~EquipReplaceSys() = default;

void EquipReplaceSys::Describe(Class<EquipReplaceSys>& c) {
    c.base<CGameSystem>().function("OpenEquipReplace", &OpenEquipReplace);
}

void EquipReplaceSys::OpenEquipReplace(int type, ItemSlot slot, const List<ItemBase>& datas) {
    const Ref<EquipReplaceSys> list = Instance();
    if (!list) return;
    // Makes a list that is already open start anew with the fields set below.
    Close();
    list->sysType = type;
    // Kept as it is for the book. For a slot InitPanel replaces it with its own candidates.
    list->m_cachelist = datas;
    // A book's list leaves the slot of an earlier call in place, and InitPanel reads the slot only
    // for forSlot.
    if (type == forSlot) {
        RoleEquipSys::ClearEquipRed(int(slot));
        list->slot = slot;
    }
    CGameRoot::OverlapState(SystemEnum::EquipReplace);
}

void EquipReplaceSys::BindFunc() {
    Bind({{CtrlUI->CloseBtn, ClickSound::Close, Close}, {CtrlUI->CloseBG, ClickSound::Close, Close}});
    CtrlUI->ScrollLooper->onCellInit = [this](Ref<ScrollViewCell> cell, int index) {
        FillCell(*cell->GetNode().Get<UIEquipReplaceCellView>(), index);
    };
    // Falls back to the close button while there is no first row to put on: the list is empty, no
    // cell is in use yet, or the worn piece leads.
    const auto firstButton = [this]() -> Widget {
        const List<Ref<ScrollViewCell>> cells = CtrlUI->ScrollLooper->GetCellsInUse();
        if (m_cachelist.empty() || cells.empty() || IsWornRow(0)) return CtrlUI->CloseBtn;
        return cells.front()->GetNode().Get<UIEquipReplaceCellView>()->BtnReplace;
    };
    // The step ends with a closed window in each case. PutOn closes after a success, and the Close
    // below covers its refusal and a list with nothing to put on.
    const auto putOnFirst = [this] {
        if (sysType == forSlot && !m_cachelist.empty() && !IsWornRow(0)) PutOn(m_cachelist.front());
        Close();
    };
    GuideSteps::Offer(scope, {{putOnFirstStep, firstButton, putOnFirst}});
}

void EquipReplaceSys::InitPanel(bool backToStart) {
    // The tip opened from a row calls this when it is left, by which time the list may have lost
    // its view.
    if (!CtrlUI) return;
    // Gathered again at each call, so that a change made in the tip shows. The book's pieces stay
    // those handed over at opening.
    if (sysType == forSlot) m_cachelist = CandidatesFor(slot);
    BagLists::SortBagList(m_cachelist, 1);
    const ItemBase worn = sysType == forSlot ? ItemBase(Net().GetCurrentRoleSlotData(int(slot))) : ItemBase();
    leadsWithWorn = !worn.IsNullData();
    // Goes in after the sorting, so that it stays at index 0, where IsWornRow looks for it. With 4
    // candidates and a worn piece there are 5 rows, and the first candidate is at index 1.
    if (leadsWithWorn) m_cachelist.insert(m_cachelist.begin(), worn);
    CtrlUI->Empty->Show(m_cachelist.empty());
    CtrlUI->ScrollLooper->BindDataSource(this, m_cachelist, backToStart);
}

void EquipReplaceSys::FillCell(UIEquipReplaceCellView& view, int index) {
    const ItemBase& piece = m_cachelist[index];
    // The flag goes by the type of the list alone, so the worn row gets its losses described too.
    SetEquipReplaceCellView(view, piece, sysType == forSlot);
    const bool candidate = sysType == forSlot && !IsWornRow(index);
    view.Equiped->Show(IsWornRow(index));
    view.BtnReplace->Show(candidate);
    view.SeeDetail->Show(candidate);
    view.BtnActive->Show(sysType == forBook);
    // The handlers hold their own copy of the piece, so a rebuilt m_cachelist cannot change what a
    // button acts on.
    OnPress(view.BtnReplace, [piece] { PutOn(piece); });
    OnPress(view.SeeDetail,
            [this, piece] { ItemTipSys::OpenItemTip(piece, TipFlags::Candidate(), [this] { InitPanel(false); }); });
    OnPress(view.BtnActive, [piece] { ItemTipSys::OpenItemTip(piece, TipFlags::ForBook()); });
}
