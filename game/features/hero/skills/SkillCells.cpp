/*
 * Fills the cells that show skills: the sockets of a piece of equipment, the assists worn, and the
 * candidates for a replacement. Nothing is cached here; what a cell shows is read from SkillRules
 * and the network layer at the time of the call, so a cell has to be filled again after a change.
 * The press on a socket leads to a message, to the replacement list or to the skill's own window.
 */
#include "game/features/hero/skills/SkillCells.h"

#include "game/core/records/SGRoleSlotDataCS.h"
#include "game/core/records/SGSkillDataOneCS.h"
#include "game/core/resources/MessageTipSys.h"
#include "game/core/rules/SkillSteps.h"
#include "game/features/common/Widgets.h"
#include "game/features/common/names/TextId.h"
#include "game/features/hero/skills/SkillInfoSys.h"
#include "game/features/hero/skills/SkillReplaceSys.h"
#include "game/features/hero/skills/SkillRules.h"
#include "game/features/items/ItemCells.h"
#include "game/player/CNetSys.h"
#include "views/uibag/UIBagItem.h"
#include "views/uiskill/UISkillHole.h"
#include "views/uiskill/UISkillItemReplace.h"
#include "views/uiskill/UISkillItemWear.h"

namespace SkillCells {
namespace {
constexpr int breakthroughText = 10090;
constexpr int fewerSocketsText = 100051, idleAssistText = 100052, nothingWornText = 100053;

// An empty slot gives a null item instead of a null pointer, so callers can ask it for its holes
// or test IsNullData.
ItemBase PieceIn(int slot) {
    const auto piece = Net().GetCurrentSlotEquip(slot);
    return piece ? ItemBase(piece) : ItemBase();
}

// The order of the tests decides the answer: first a slot with nothing worn, then a socket the
// piece does not have, then an empty socket or a skill the player does not own. What remains is an
// owned skill in an open socket.
void PressHole(int slot, int hole) {
    const ItemBase piece = PieceIn(slot);
    const std::uint32_t skill = SkillRules::SkillIn(slot, hole)->id;
    if (piece.IsNullData()) return MessageTipSys::ShowMessage(nothingWornText);
    // Holes count from 0: a piece with 2 holes has sockets 0 and 1, and a press on 2 ends in a
    // message. The wording depends on whether a skill is left in the closed socket.
    if (hole >= piece.EquipHole())
        return MessageTipSys::ShowMessage(skill == 0 ? fewerSocketsText : idleAssistText,
                                          {ItemCells::ColoredName(piece), ItemCells::ColoredName(ItemBase(skill, 1))});
    // A skill that was only on loan has nothing to show any more, but it can be taken out.
    if (skill == 0 || !Net().GetRoleUnLockedSkillData(skill)) return SkillReplaceSys::OpenSkillReplace(slot, hole);
    // The last argument closes the other overlays; the one before it offers the replace button.
    SkillInfoSys::OpenSkillInfo(slot, hole, true, true, false);
}
}  // namespace

std::string StageOf(const SGSkillDataOneCS& skill) {
    return SkillSteps::NeedsBreakthrough(skill) ? PageText(breakthroughText)
                                                : PageText(TextId::skillLevelShort, skill.level);
}

void SetMainSkillItemInfoView(UISkillHoleView& cell, int slot, int hole) {
    const auto skill = SkillRules::SkillIn(slot, hole);
    // The two are independent and give four looks: open and empty shows the plus, closed and empty
    // the lock, closed and filled the invalid mark, open and filled the skill with its stage and
    // name.
    const bool open = hole < PieceIn(slot).EquipHole(), filled = skill->id != 0;
    SetPicture(cell.SkillColorImg, GameItemHelper::GetSkillColorBig(int(SkillRules::ColorOf(slot, hole))));
    cell.Plus->Show(open && !filled);
    cell.LockBtn->Show(!open && !filled);
    cell.InvalidBtn->Show(!open && filled);
    cell.NormalState->Show(filled);
    cell.StageImage->Show(open && filled);
    Show(cell.Skillname, open && filled);
    cell.Red->Show(open && SkillRules::CanImprove(slot, hole));
    // Bound before the return below, so empty and closed sockets answer a press too. Only slot and
    // hole are kept; the skill is looked up when the press comes.
    OnPress(cell.BtnClick, [slot, hole] { PressHole(slot, hole); });
    if (!filled) return;
    SetItemIcon(cell.SkillIcon, skill->id);
    cell.StageText->SetText(StageOf(*skill));
    cell.Skillname->SetText(ItemCells::ColoredName(ItemBase(skill->id, 1)));
}

void SetSkillItemWearInfoView(UISkillItemWearView& cell, const Rec<SGSkillDetailDataCS>& worn) {
    cell.NormalState->Show(bool(worn));
    cell.AddBtn->Show(!worn);
    // The test of worn comes first because an empty cell has no slot to ask about.
    cell.Red->Show(worn && SkillRules::CanImproveAny(worn->slot));
    if (!worn) return;
    const ItemBase skill(std::uint32_t(worn->main), 1);
    cell.OnFxBtn->Show(worn->isauto);
    SetItemIcon(cell.SkillIcon, skill.ItemID);
    cell.NameText->SetText(ItemCells::ColoredName(skill));
    cell.StageText->SetText(PageText(TextId::skillLevelShort, Net().GetRoleUnLockedSkillLv(skill.ItemID)));
}

void SetSkillItemReplaceView(UISkillItemReplaceView& cell, const ItemBase& skill) {
    ItemCells::Fill(*cell.UIBagItem, skill, {.showOne = false});
    const auto owned = Net().GetRoleUnLockedSkillData(skill.ItemID);
    const std::string name = owned ? Format("{0} Lv.{1}", skill.ItemName(), owned->level) : skill.ItemName();
    // The level is part of the name by now, so both take the color of the quality.
    cell.NameText->SetText(GameItemHelper::GetStringColorByQuality(name, int(skill.ItemQuality())));
    cell.DescText->SetText(skill.ItemDesc());
}

}  // namespace SkillCells
