/*
 * Turns the record of a suit into what cells, texts and model stands show. Cells carry an
 * EquipSlot, whose number leads through FindSlot to the slot's record, and from there to the
 * piece, gems and skill. The suit and its owner are passed separately, so the same code serves the
 * current player and a ranked one. Nothing is kept between calls; missing records lead to empty
 * cells, empty text or id 0.
 */
#include "game/features/hero/SuitCells.h"

#include <bit>

#include "game/core/records/SGRoleSlotDataCS.h"
#include "game/core/types/Lists.h"
#include "game/features/common/ModelSlot.h"
#include "game/features/common/Widgets.h"
#include "game/features/common/names/Wordings.h"
#include "game/features/items/ItemCells.h"
#include "game/features/items/WeaponNotes.h"
#include "game/fight/roles/RoleManager.h"
#include "game/player/heroes/HeroDataCache.h"
#include "game/player/items/ItemBase.h"
#include "views/uibag/UIBagItem.h"
#include "views/uibag/UITipHoleItem.h"
#include "views/uirole/SkillHoleCell.h"
#include "views/uirole/WearEquipCell.h"

DESCRIBED(EquipSlot);

namespace {
constexpr std::string_view firstSuitsName = "player";  // in the record of a new player
}  // namespace

// Pages set the field under the name "shows", so renaming the C++ member does not affect them.
void EquipSlot::Describe(Class<EquipSlot>& c) { c.base<Component>().field("shows", &EquipSlot::slot); }

// Gives 0 for a cell without the mark.
int EquipSlot::Of(const Component& cell) {
    const EquipSlot* mark = cell.GetNode().Get<EquipSlot>();
    return mark ? mark->slot : 0;
}

namespace SuitCells {

Rec<SGRoleSlotDataCS> FindSlot(const SGRolePlayerOneCS& suit, int slot) {
    return RecordWith(suit.slot_lst, &SGRoleSlotDataCS::slot, slot);
}

std::uint32_t WeaponOf(const SGRolePlayerOneCS& suit) {
    const auto slot = FindSlot(suit, int(ItemSlot::E_Weapon));
    // A slot's record can exist without a piece in it, so both are tested before the id is read.
    return slot && slot->one ? slot->one->id : 0;
}

void SetSlotEquipView(WearEquipCellView& cell, const SGRolePlayerOneCS& suit, bool showEnhance,
                      const PlayerState& owner) {
    const int slot = EquipSlot::Of(cell);
    const auto record = FindSlot(suit, slot);
    const ItemBase piece = record ? ItemBase(record) : ItemBase();
    ItemCells::Fill(*cell.UIBagItem, piece, {.showOne = false, .showTxtInfo = false});
    // The level is drawn even for an empty slot, as it is kept by slot and not by piece.
    cell.UIBagItem->Enhance->Show(showEnhance);
    cell.UIBagItem->EnhanceLv_Text->SetText(Format("+{0}", owner.GetRoleSlotEnhanceLv(slot)));
    Show(cell.SlotIcon, piece.IsNullData());
    SetPicture(cell.SlotIcon, GameItemHelper::GetSlotFlagStr(slot));
    cell.SharedFlag->Show(!owner.IsRanked() && !piece.IsNullData() && piece.IsSuitSharedData());
    for (std::size_t place = 0; place < cell.GemIcons.size(); ++place) {
        // A list shorter than the row of icons reads as 0 for the rest. An id without item data, 0
        // or not, hides its icon, so one left from an earlier fill does not stay.
        const std::uint32_t gem = record && place < record->gem_lst.size() ? record->gem_lst[place] : 0;
        const bool known = bool(AppHelper::GetItemData(gem));
        Show(cell.GemIcons[place], known);
        if (known) SetItemIcon(cell.GemIcons[place], gem);
    }
}

void SetSkillHoleView(SkillHoleCellView& cell, const HeroDataCache& suit, const PlayerState& owner,
                      const SkillWords& words) {
    const auto record = suit.roleCS ? FindSlot(*suit.roleCS, EquipSlot::Of(cell)) : nullptr;
    // From here on, placed also vouches for roleCS, record and skill_lst, which are read below
    // without further checks.
    const bool placed = record && record->skill_lst && record->skill_lst->main > 0;
    const ItemBase piece = placed ? ItemBase(record) : ItemBase();
    for (std::size_t hole = 0; hole < cell.Holes.size(); ++hole) {
        ItemCells::SetHoleView(*cell.Holes[hole], piece, int(hole));
        // Has to follow SetHoleView, since the line copies the visibility that the hole has just
        // been given.
        cell.Lines[hole]->Show(cell.Holes[hole]->GetNode().IsShown());
    }
    Show(cell.NormalState, placed);
    if (!placed) {
        cell.DamText->SetText(words.noDamage ? PageText(words.noDamage) : "");
        return cell.SkillNameText->SetText(
            GameItemHelper::GetStrWithColor(PageText(words.noSkill), TextColor::Normal_Gray));
    }
    const ItemBase skill(std::uint32_t(record->skill_lst->main), 1), weapon(WeaponOf(*suit.roleCS), 1);
    // The damage is shown only when the skill suits the weapon of the same suit; otherwise a note
    // takes its place.
    cell.DamText->SetText(AppHelper::CheckWeaponSkill(weapon.EquipType(), skill.ItemID)
                              ? DamageLine(suit.GetSkillData(record->skill_lst), words)
                              : WeaponNotes::OnItsOwn());
    const auto owned = owner.GetRoleUnLockedSkillDataReal(skill.ItemID);
    const SkillHoleColor color = GameItemHelper::GetSkillColorByQuality(int(skill.ItemQuality()));
    SetPicture(cell.NormalState, GameItemHelper::GetSkillColorSmall(int(color)));
    SetItemIcon(cell.SkillIcon, skill.ItemID);
    // A skill that the owner has no data for is shown with level 0.
    cell.SkillNameText->SetText(PageText(words.name, skill.ItemName(), owned ? owned->level : 0));
}

void ShowTyped(Text& text, std::string typed, int mostLetters) {
    for (std::size_t at = 0; at < typed.size(); ++at) {
        // The leading one bits of a byte tell its role: 0 is ASCII, 2 to 4 start a character of
        // that many bytes, and 1 continues one.
        const int leadingOnes = std::countl_one(std::uint8_t(typed[at]));  // 1: within a character of UTF-8
        if (leadingOnes == 1) continue;
        // With 24 letters, 12 Chinese characters use up the allowance exactly and stay whole. A
        // 13th brings it to -2, and the text is cut before it. The cut falls on a first byte, so
        // no character is split.
        mostLetters -= leadingOnes >= 3 ? 2 : 1;
        if (mostLetters >= 0) continue;
        typed = typed.substr(0, at) + "…";
        break;
    }
    text.SetPlainText(std::move(typed));
}

std::string NameOf(const SGRolePlayerOneCS& suit) {
    // The default name counts as unnamed only in suit 0; a player who types it for another suit
    // keeps it. If the hero's record is missing, the stored name is used as it is.
    const bool unnamed = Trim(suit.role_name).empty() || (suit.index == 0 && suit.role_name == firstSuitsName);
    const auto hero = unnamed ? GetRecordById<ResHeroData>(suit.hero_id) : nullptr;
    return hero ? hero->name() : suit.role_name;
}

// For example, "a;b" becomes "a · b".
std::string TagWords(std::string tags) { return Replace(tags, ";", " · "); }

std::string DamageLine(const Rec<SkillCache>& skill, const SkillWords& words) {
    // One figure other than zero is enough for the line; it stays empty only when both are zero.
    if (!skill || (skill->HURT == 0 && skill->DPS == 0)) return {};
    return PageText(words.damage, ShortDamage(skill->HURT), ShortDamage(skill->DPS));
}

std::uint32_t ModelOf(const SGRolePlayerOneCS& suit) {
    // A skin that has a record decides, even if its model id is 0. The hero is asked only when
    // there is no such record.
    if (const auto skin = GetRecordById<ResHeroSkinData>(suit.skin_id)) return skin->data.model_id;
    const auto hero = GetRecordById<ResHeroData>(suit.hero_id);
    return hero ? hero->data.model_id : 0;
}

std::uint32_t PortraitOf(const SGRolePlayerOneCS& suit) {
    if (const auto skin = GetRecordById<ResHeroSkinData>(suit.skin_id)) return skin->data.icon;
    const auto hero = GetRecordById<ResHeroData>(suit.hero_id);
    return hero ? hero->data.head_icon : 0;
}

void ShowHero(ModelSlot& stand, std::uint32_t model, const SGRolePlayerOneCS& armedAs, bool withWing) {
    // The ids are worked out now and captured by value, so the builder holds no reference to the
    // suit and may run after it is gone.
    stand.Show([model, weapon = WeaponOf(armedAs), wing = withWing ? armedAs.wing_id : 0](Node& parent) {
        return RoleManager::BuildRoleModelUI(model, weapon, wing, parent);
    });
}

}  // namespace SuitCells
