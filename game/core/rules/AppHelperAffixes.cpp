/*
 * Finds the groups behind an affix and picks the affixes that a piece of equipment may get. Both
 * searches start from the list of the slot in equipAffixDict, so they find nothing until that is
 * filled. GetSlotEquipAffixs tells what is possible and gives the same answer each time for the
 * same player state, while GetEquipAffixs also rolls for each affix, so its result varies between
 * calls.
 */
#include "engine/base/Random.h"
#include "game/core/names/Qualities.h"
#include "game/core/records/ProtoHelper.h"
#include "game/core/rules/AppHelper.h"
#include "game/core/rules/FindRow.h"
#include "game/core/rules/PlayerState.h"
#include "game/core/tables/Items.h"

namespace {
// Whether the piece itself may carry the affix, whatever its quality.
bool Fits(const ResEquipAffixData& affix, ItemSlot slot, EquipType type, std::uint32_t level) {
    // A negative priority shuts an affix out altogether. An empty list of slots or types sets no
    // limit.
    return affix.priority >= 0 && level >= affix.data.need_level &&
           (affix.need_slot.empty() || affix.need_slot.Contains(slot)) &&
           (affix.need_equipType.empty() || affix.need_equipType.Contains(type));
}

bool HasPosition(const ResEquipAffixData& affix, AffixPosEnum asked, std::uint32_t quality) {
    // A position of zero or less accepts any affix. Asked for the front, an orange piece also
    // takes one from the back, a lesser piece does not.
    if (int(asked) <= 0 || asked == affix.affixPosEnum) return true;
    const bool isRandom = asked == AffixPosEnum::E_AffixPosFront || asked == AffixPosEnum::E_AffixPosBack;
    return isRandom && quality >= Qualities::orange;  // orange and red pieces take every kind
}

// Chance in percent by the kind of the hero and that of the affix: power, agility, intelligence.
int ChanceFor(const ResEquipAffixData& affix, SGAttrEnum heroKind) {
    static constexpr int chances[3][3] = {{100, 50, 20}, {50, 100, 50}, {20, 50, 100}};
    const int hero = int(heroKind);
    // An affix without types, or a hero without a kind, is not held back.
    if (affix.types.empty() || hero < 1) return 100;
    // The best match counts: hero kind 1 with affix types 2 and 3 gets the larger of 50 and 20, so
    // 50.
    int best = 0;
    for (int type : affix.types)
        if (hero <= 3 && type >= 1 && type <= 3) best = std::max(best, chances[hero - 1][type - 1]);
    return best;
}
}  // namespace

Rec<ResGroupData> AppHelper::GetEquipBuffGroupCache(const ResEquipAffixData& affix, int index) {
    return index >= 0 && index < affix.buffGroup.Count() ? affix.buffGroup[std::size_t(index)] : nullptr;
}

Rec<ResGroupData> AppHelper::GetEquipBuffGroupCache(std::uint32_t affixId, int index) {
    auto affix = FindRow<ResEquipAffixData>("affix", affixId);
    return affix ? GetEquipBuffGroupCache(*affix, index) : nullptr;
}

List<std::uint32_t> AppHelper::GetEquipAffixList(const AffixLines& lines) { return ProtoHelper::GetAffixIdList(lines); }

Rec<SGKeyValue> AppHelper::GetEquipAffixByIndex(const AffixLines& lines, int index) {
    return ProtoHelper::GetAffixByIndex(lines, index);
}

const AffixList& AppHelper::GetequipAffixBySlot(ItemSlot slot) {
    static const AffixList none;
    // Searched with find, so that asking for an unknown slot adds no entry; the static empty list
    // keeps the returned reference valid.
    auto found = equipAffixDict.find(slot);
    return found == equipAffixDict.end() ? none : found->second;
}

AffixList AppHelper::GetSlotEquipAffixs(ItemSlot slot, EquipType type, std::uint32_t level, int quality) {
    // The level is capped by the player state's monster limit: a level 90 piece under a limit of
    // 80 is tested as level 80. A negative limit counts as 0.
    const auto highest = std::uint32_t(std::max(0, PlayerState::Current().GetVersionMonsterLimit()));
    AffixList allowed;
    for (const auto& affix : GetequipAffixBySlot(slot))
        if (Fits(*affix, slot, type, std::min(level, highest)) && quality >= int(affix->need_quality))
            allowed.push_back(affix);
    return allowed;
}

AffixList AppHelper::GetEquipAffixs(ItemSlot slot, EquipType type, SGAttrEnum heroKind, std::uint32_t level,
                                    std::uint32_t quality, AffixPosEnum position, bool global) {
    AffixList candidates;
    // The level is not capped here. The roll comes last, so affixes that fail another test use up
    // no random number. A chance of 100 passes every roll, one of 20 only rolls up to 20.
    for (const auto& affix : GetequipAffixBySlot(slot))
        if (Fits(*affix, slot, type, level) && HasPosition(*affix, position, quality) &&
            (global || quality >= std::uint32_t(affix->need_quality)) &&
            ChanceFor(*affix, heroKind) >= Random::Range(0, 100))
            candidates.push_back(affix);
    return candidates;
}

AffixList AppHelper::GetEquipAffixList(const ResEquipData& equip, std::uint32_t level, std::uint32_t quality,
                                       AffixPosEnum position, bool global) {
    return GetEquipAffixs(equip.slot, equip.equipType, equip.attrType, level, quality, position, global);
}
