/*
 * Rolls the levels and values of equipment affixes, scores them, and applies and rounds attribute
 * values. GetEquipAffixLevel picks a level, and GetEquipAffixValue then rolls between the bounds
 * of Min and Max for it; all of them take the growth cap from Growth. CalculateAffixAttr sorts
 * groups and applies them one by one through SetAttrValue. Rounding follows the attribute's row in
 * the table of shown attributes.
 */
#include "engine/base/Random.h"
#include "game/core/records/SGItemOneCS.h"
#include "game/core/rules/AppHelper.h"
#include "game/core/rules/RoleDataHelper.h"
#include "game/core/tables/Attributes.h"
#include "game/core/tables/Items.h"
#include "game/core/tables/TableResMgr.h"
#include "game/core/types/Rounding.h"
#include "game/core/types/SGAttrData.h"

namespace {
constexpr std::uint32_t highQuality = 5;

// An affix grows up to its own level cap, in steps of 5 levels, from level 50 on of a tenth.
struct Growth {
    // Keep this order of fields: step is computed from level, which must be set first. Asked for
    // 73 with a cap of 100, level is 73 and step 7; with a cap of 60 they are 60 and 6. A negative
    // cap counts as 0.
    std::uint32_t level, step;
    Growth(std::uint32_t asked, const ResGroupData& affix)
        : level(std::min(asked, std::uint32_t(std::max(0, FloatTruncate(affix.value2))))),
          step(level < 50 ? 5 : level / 10) {}
};

float Grown(std::uint32_t level, const ResGroupData& affix) {
    return affix.value1 * float(Growth(level, affix).level) + affix.value;
}
}  // namespace

// For item level 73 under a high enough cap the step is 7 and 10 steps fit, so high quality gets
// level 70 and lower quality rolls how many of the 10 it gets.
std::uint32_t RoleDataHelper::GetEquipAffixLevel(std::uint32_t itemLevel, std::uint32_t quality,
                                                 const ResGroupData& affix) {
    if (itemLevel < 5) return 1;
    const Growth growth(itemLevel, affix);
    const std::uint32_t steps = growth.level / growth.step;
    // A cap below 5 leaves no full step, for example 3 / 5 = 0; without this the level would be 0
    // or the roll would have an empty range.
    if (steps == 0) return 1;
    return growth.step * (quality >= highQuality ? steps : std::uint32_t(Random::Range(1, int(steps) + 1)));
}

std::uint32_t RoleDataHelper::GetEquipAffixTier(std::uint32_t affixLevel, std::uint32_t itemLevel,
                                                const ResGroupData& affix) {
    if (affix.value1 == 0 || affix.value2 == 0) return 0;
    const Growth growth(itemLevel, affix);
    // The levels are unsigned, so the comparison must come first. With item level 73 and step 7,
    // an affix of level 56 is (73 - 56) / 7 = tier 2, and one of level 70 is tier 0.
    return affixLevel < growth.level ? (growth.level - affixLevel) / growth.step : 0;
}

float RoleDataHelper::GetEquipAffixMin(std::uint32_t level, std::uint32_t quality, const ResGroupData& affix,
                                       AffixPosEnum position) {
    const auto id = SGAttrEnum(affix.id);
    if (affix.value1 == 0 || affix.value2 == 0) return FormatAttrValue(id, affix.value);
    const bool isOwn = position == AffixPosEnum::E_AffixFixed || position == AffixPosEnum::E_AffixBase;
    // Fixed and base affixes start higher than rolled ones. With value1 2, value 10 and level 50,
    // Grown is 110, so a fixed affix of quality 5 rolls from 154 to 165, and a rolled one of low
    // quality from 110 to 132.
    const float factor = quality >= highQuality ? (isOwn ? 1.4f : 1.3f) : (isOwn ? 1.1f : 1.0f);
    return FormatAttrValue(id, std::max(factor * Grown(level, affix), affix.value));
}

float RoleDataHelper::GetEquipAffixMax(std::uint32_t level, std::uint32_t quality, const ResGroupData& affix) {
    const auto id = SGAttrEnum(affix.id);
    if (affix.value1 == 0) return FormatAttrValue(id, affix.value);
    // Without a level cap the affix doesn't grow: value and value1 are then the two ends of the
    // roll.
    if (affix.value2 == 0) return FormatAttrValue(id, affix.value1);
    return FormatAttrValue(id, (quality >= highQuality ? 1.5f : 1.2f) * Grown(level, affix));
}

float RoleDataHelper::GetEquipAffixValue(std::uint32_t level, std::uint32_t quality, const ResGroupData& affix,
                                         AffixPosEnum position) {
    const auto id = SGAttrEnum(affix.id);
    if (affix.value1 == 0) return FormatAttrValue(id, affix.value);
    return FormatAttrValue(
        id, Random::Range(GetEquipAffixMin(level, quality, affix, position), GetEquipAffixMax(level, quality, affix)));
}

// Scores rolled and washed lines but not fixed_attr. The absolute value lets a negative line raise
// the score as well; lines without affix data count nothing.
int RoleDataHelper::CallEquipCombat(const SGItemOneCS& item) {
    float sum = 0;
    for (const auto* lines : {&item.equip_attr, &item.wash_attr})
        for (const Rec<SGKeyValue>& line : *lines)
            if (auto affix = AppHelper::GetEquipAffixData(line->id)) sum += affix->data.score * std::fabs(line->value);
    return FloatInt(sum);
}

void RoleDataHelper::SortAffix(GroupList& groups) {
    // Flat amounts get key 0, percentages their attribute id and multipliers a key after those,
    // even when a multiplier has a fixed value type.
    auto key = [](const ResGroupData& group) {
        if (group.is_more) return std::uint32_t(SGAttrEnum::E_AttrCount);
        return group.valueType == BuffValueEnum::E_Fixed ? 0 : group.id;
    };
    std::sort(groups.begin(), groups.end(), [&](const auto& a, const auto& b) { return key(*a) < key(*b); });
}

void RoleDataHelper::SortAffixById(GroupList& groups, bool reverse) {
    // Swapping the operands, rather than negating the result, keeps equal ids equal, which
    // std::sort needs.
    std::sort(groups.begin(), groups.end(),
              [&](const auto& a, const auto& b) { return reverse ? b->id < a->id : a->id < b->id; });
}

void RoleDataHelper::CalculateAffixAttr(SGAttrInfo& attr, GroupList& groups) {
    SortAffix(groups);
    // Each percentage acts on the value reached so far, hence the sort: 100 with 50 flat and then
    // 20 percent gives 180, the other way round 170. Two percentages of 10 compound to 121.
    for (const auto& group : groups) SetAttrValue(attr, SGAttrEnum(group->id), group->value, group->valueType);
}

void RoleDataHelper::SetAttrValue(SGAttrInfo& attr, SGAttrEnum id, float value, BuffValueEnum valueType) {
    SetAttrExValue(attr, attr, id, value, valueType);
}

// Writes base plus change over the target's old value, so with a separate base a second call for
// the same attribute replaces the first. A value of 0 leaves the target untouched, even where it
// differs from base.
void RoleDataHelper::SetAttrExValue(const SGAttrInfo& base, SGAttrInfo& target, SGAttrEnum id, float value,
                                    BuffValueEnum valueType) {
    if (value == 0) return;
    const float before = SGAttrData::GetAttrValue(base, id);
    const float change = valueType == BuffValueEnum::E_Fixed ? value : before * value * 0.01f;
    SGAttrData::SetAttrValue(target, id, before + change);
}

Rec<ResAttrUIData> RoleDataHelper::GetAttrUIData(SGAttrEnum id) { return GetRecordById<ResAttrUIData>(int(id)); }

std::string RoleDataHelper::GetAttrUIStr(SGAttrEnum id) {
    auto shown = GetAttrUIData(id);
    return shown ? shown->ui_show() : "-";
}

BuffValueEnum RoleDataHelper::GetAttrValueType(SGAttrEnum id) {
    auto shown = GetAttrUIData(id);
    return shown ? shown->affix_show : BuffValueEnum::E_Fixed;
}

// An attribute without a row is rounded like one with point_num 1.
float RoleDataHelper::FormatAttrValue(SGAttrEnum id, float value) {
    auto shown = GetAttrUIData(id);
    if (!shown || shown->point_num == 1) return Float1(value);
    return shown->point_num == 2 ? Float2(value) : Float0(value);
}

// A bound of 0 means no bound: with min 0 and max 75, 80 becomes 75 but -5 stays. Unlike
// FormatAttrValue, this returns the value unrounded when there is no row.
float RoleDataHelper::FormatAttrValueFinal(SGAttrEnum id, float value) {
    auto shown = GetAttrUIData(id);
    if (!shown) return value;
    if (value < shown->min && shown->min != 0) value = shown->min;
    if (value > shown->max && shown->max != 0) value = shown->max;
    if (shown->point_num == 1) return Float1(value);
    return shown->point_num == 2 ? Float2(value) : Float0(value);
}
