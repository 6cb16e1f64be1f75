/*
 * Gathers the attribute groups of a skill slot and decides which assists may join it.
 * GetSkillAffixs takes the main skill first, then the chosen assists and those granted by
 * equipment, and passes each that suits to CombineSkillAffix. That merges into the caller's list
 * and changes entries there in place, so the list should hold no groups that others rely on.
 */
#include "game/core/records/SGItemOneCS.h"
#include "game/core/records/SGRoleSlotDataCS.h"
#include "game/core/records/SGSkillDataOneCS.h"
#include "game/core/rules/AppHelper.h"
#include "game/core/rules/FindRow.h"
#include "game/core/rules/PlayerState.h"
#include "game/core/tables/Items.h"

namespace {
using Skill = Rec<SGSkillDataOneCS>;

// The assist skills that rerolled affixes of a piece grant: the skill, its level and its quality.
GroupList GrantedAssists(const PlayerState& player, int slot) {
    GroupList assists;
    auto item = player.GetCurrentSlotEquip(slot);
    // An id of 0 marks a slot without a piece.
    if (!item || item->id == 0) return assists;
    for (const auto& line : item->wash_attr)
        if (auto affix = FindRow<ResEquipAffixData>("affix", line->id))
            for (const auto& group : affix->buffGroup)
                if (AppHelper::GetTriggerIdEnum(group->id) == TriggerIdEnum::E_TriggerAssetSkill)
                    assists.push_back(group);
    return assists;
}

// Drops the fraction and turns negatives into 0, since converting a negative float to an unsigned
// number is undefined: 3.9 becomes 3, -1 becomes 0.
std::uint32_t Whole(float value) { return value > 0 ? std::uint32_t(value) : 0; }

// What a stone's group adds up with, whatever the tags of either.
Rec<ResGroupData> FindSame(const GroupList& groups, const ResGroupData& group) {
    // Only groups with frompool set can be added to. A group with is_more set, on either side,
    // stays an entry of its own.
    for (const auto& other : groups)
        if (other->frompool && other->id == group.id && other->valueType == group.valueType && !other->is_more &&
            !group.is_more)
            return other;
    return {};
}
}  // namespace

bool AppHelper::CheckMainSkillCanBeAssitedByAssetSkillWithTags(const ResSkillStoneData& assist,
                                                               const ResSkillStoneData& main) {
    // A main skill with tags 1, 2 and 3 takes an assist that asks for 1 and 2, but not if that
    // assist rules out 3.
    return CheckTagContain(main.tagList, assist.assistTagList) &&
           std::none_of(assist.noAssistTagList.begin(), assist.noAssistTagList.end(),
                        [&](int tag) { return CheckTagContain(main.tagList, tag); });
}

bool AppHelper::CheckMainSkillCanBeAssitedByAssetSkillWithId(int slot, std::uint32_t skillId) {
    const PlayerState& player = PlayerState::Current();
    auto detail = player.GetCurrentRoleSlotSkillData(slot);
    // Refuses a slot without a main skill and an assist that is already there, whether chosen or,
    // below, granted by the equipment. Tags are not compared here.
    if (!detail || detail->main < 1 || detail->array.Contains(int(skillId))) return false;
    const GroupList granted = GrantedAssists(player, slot);
    return std::none_of(granted.begin(), granted.end(), [&](const auto& group) { return group->id == skillId; });
}

void AppHelper::GetSkillAffixs(const SGSkillDetailDataCS& detail, GroupList& groups, List<std::uint32_t>& assists) {
    GetSkillAffixs(detail, groups, assists, PlayerState::Current());
}

void AppHelper::GetSkillAffixs(const SGSkillDetailDataCS& detail, GroupList& groups, List<std::uint32_t>& assists,
                               const PlayerState& player) {
    auto main = detail.main > 0 ? FindRow<ResSkillStoneData>("skill", std::uint32_t(detail.main)) : nullptr;
    if (!main) return;
    const Skill skill = player.GetRoleUnLockedSkillData(main->id);
    // A skill that the player has no data for still counts, at level 0 and quality 0.
    CombineSkillAffix(groups, *main, skill ? skill->level : 0, skill ? skill->quality : 0);

    auto add = [&](std::uint32_t id, std::uint32_t level, std::uint32_t quality) {
        auto stone = FindRow<ResSkillStoneData>("skill", id);
        // An assist that does not suit adds neither its groups nor its id.
        if (!stone || !CheckMainSkillCanBeAssitedByAssetSkillWithTags(*stone, *main)) return;
        assists.push_back(id);
        CombineSkillAffix(groups, *stone, level, quality);
    };
    for (int id : detail.array) {
        // Entries below 1 are empty places.
        if (id < 1) continue;
        const Skill assist = player.GetRoleUnLockedSkillData(std::uint32_t(id));
        add(std::uint32_t(id), assist ? assist->level : 0, assist ? assist->quality : 0);
    }
    // Granted assists take level and quality from the affix group's value and value1, not from
    // what the player has unlocked.
    for (const auto& group : GrantedAssists(player, detail.slot))
        add(group->id, Whole(group->value), Whole(group->value1));
}

void AppHelper::CombineSkillAffix(GroupList& groups, const ResSkillStoneData& stone, std::uint32_t level,
                                  std::uint32_t quality) {
    for (const auto& group : stone.buffGroup) {
        if (group->id == 0) continue;
        auto merged = FindSame(groups, *group);
        if (merged) {
            merged->value += group->value;
            merged->value2 += group->value2;
        } else {
            // A copy is stored, because growth is added to it below; on the table's own group it
            // would pile up with every call.
            merged = group->Clonenew();
            groups.push_back(merged);
        }
        // Runs for new and merged groups alike: a base of 10 with growth 4 gives 14, and a second
        // stone with base 5 and growth 1 raises that to 20.
        merged->value += group->Growth(int(level), int(quality));
        merged->value1 += group->GrowthPerLevel(int(quality));
    }
}

void AppHelper::CombineSkillAffix(GroupList& groups, std::uint32_t skillId, std::uint32_t level,
                                  std::uint32_t quality) {
    // An unknown skill id leaves the groups as they are.
    if (auto stone = FindRow<ResSkillStoneData>("skill", skillId)) CombineSkillAffix(groups, *stone, level, quality);
}
