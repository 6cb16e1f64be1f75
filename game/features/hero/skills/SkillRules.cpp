/*
 * Answers questions about the skills in the slots of the hero in use, by joining what Net() holds
 * with the game's rule tables. Nothing is kept here, so an answer holds only for the moment of the
 * call. Candidates builds on ColorOf and the main skill's id, and HoleCount bounds the walks over
 * a slot's sockets.
 */
#include "game/features/hero/skills/SkillRules.h"

#include "game/core/records/SGRoleSlotDataCS.h"
#include "game/core/records/SGSkillDataOneCS.h"
#include "game/core/types/Lists.h"
#include "game/features/items/bag/BagLists.h"
#include "game/player/CNetSys.h"
#include "game/player/items/SkillCatalogue.h"
#include "game/player/items/WornSkills.h"

namespace SkillRules {
namespace {
int IdIn(int slot, int hole) { return Net().GetCurrentRoleSlotSkillIDByHole(slot, hole); }

int HoleCount(int slot) {
    const auto layout = Net().GetCurrentRoleSlotSkillData(slot);
    return layout ? layout->array.Count() : 0;
}

// A socket without a colour, or a white one, takes an assist of any quality; for other colours the
// quality must match.
bool FitsColor(const ItemBase& assist, SkillHoleColor color) {
    return color == SkillHoleColor::none || color == SkillHoleColor::white ||
           int(assist.ItemQuality()) == GameItemHelper::GetEquialQualityColor(color);
}
}  // namespace

// An id without a learned record still yields a record, so callers read its fields without a null
// test.
Rec<SGSkillDataOneCS> SkillIn(int slot, int hole) {
    if (const auto skill = Net().GetCurrentRoleUsedSkill(slot, hole)) return skill;
    const auto unlearned = Rec<SGSkillDataOneCS>::Make();
    unlearned->id = std::uint32_t(IdIn(slot, hole));
    return unlearned;
}

// Levels are wasted while the worn weapon silences the main skill.
bool CanImprove(int slot, int hole) {
    const int id = IdIn(slot, hole);
    return id > 0 && WornSkills::WorksNow(IdIn(slot, mainHole)) &&
           GameItemHelper::JudegCanImproveSkill(std::uint32_t(id));
}

bool CanImproveAny(int slot) {
    // Starts at mainHole, so the main skill counts as well as its assists.
    for (int hole = mainHole; hole < HoleCount(slot); ++hole)
        if (CanImprove(slot, hole)) return true;
    return false;
}

SkillHoleColor ColorOf(int slot, int hole) {
    const auto piece = Net().GetCurrentSlotEquip(slot);
    const bool open = piece && hole < piece->equip_hole && HasIndex(piece->hole_color, hole);
    return open ? SkillHoleColor(piece->hole_color[std::size_t(hole)]) : SkillHoleColor::none;
}

List<ItemBase> Candidates(int slot, int hole) {
    const auto main = GetRecordById<ResSkillStoneData>(IdIn(slot, mainHole));
    List<ItemBase> fitting;
    if (hole == mainHole || !main) return fitting;
    for (const auto& row : SkillCatalogue::GetSkillItems(ItemType::E_SkillAssist)) {
        const ItemBase assist(row->id, 1);
        // The test of skillStoneTab must stay ahead of the tag check, which dereferences it.
        if (Net().GetRoleUnLockedSkillData(row->id) && assist.ItemLevel() <= Net().GetLevel() && assist.skillStoneTab &&
            FitsColor(assist, ColorOf(slot, hole)) &&
            AppHelper::CheckMainSkillCanBeAssitedByAssetSkillWithId(slot, row->id) &&
            AppHelper::CheckMainSkillCanBeAssitedByAssetSkillWithTags(*assist.skillStoneTab, *main))
            fitting.Add(assist);
    }
    BagLists::SortBagList(fitting, 1);
    return fitting;
}

// Empty sockets use up no position: with sockets 0 and 2 filled, position 2 gives socket 2.
// Position 0 never meets the test, as it is lowered before the comparison, and so ends at
// mainHole, like a position beyond the filled sockets.
int HoleOfPosition(int slot, int position) {
    for (int hole = 0; hole < HoleCount(slot); ++hole)
        if (IdIn(slot, hole) > 0 && --position == 0) return hole;
    return mainHole;
}

}  // namespace SkillRules
