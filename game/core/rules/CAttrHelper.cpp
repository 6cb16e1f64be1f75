/*
 * Does the arithmetic behind an attribute state. Combineone checks the tags, spreads group ids
 * over the attributes they stand for, and lets Setvalue book the value as flat, percentage or
 * multiplier. For the final values ConvertDam runs first and moves damage between kinds, then
 * CalattrFinal folds in the general bonuses and multiplies everything out. Both change the sums
 * they are given, so a caller who wants to run them again must keep a copy from before.
 */
#include "game/core/rules/CAttrHelper.h"

#include <algorithm>
#include <array>
#include <bit>

#include "game/core/rules/AppHelper.h"
#include "game/core/rules/RoleDataHelper.h"
#include "game/core/types/Rounding.h"
#include "game/core/types/SGAttrData.h"

using enum SGAttrEnum;

namespace {
constexpr float percent = 0.01f;
float Factor(float value) { return 1 + value * percent; }

// Group ids that stand for several attributes, and those that shorten instead of lengthen.
struct FanOut {
    SGAttrEnum group;
    std::array<SGAttrEnum, 4> attributes;  // E_none ends the list
    float sign = 1;
};
constexpr FanOut fanOuts[] = {
    {E_eleDef, {E_fireDef, E_iceDef, E_lightningDef}},
    {E_eleDefLimit, {E_fireDefLimit, E_iceDefLimit, E_lightningDefLimit}},
    {E_defLimit, {E_fireDefLimit, E_iceDefLimit, E_lightningDefLimit, E_darkDefLimit}},
    {E_eleThr, {E_fireDefThr, E_iceDefThr, E_lightningDefThr}},
    {E_eleBearPt, {E_fireBearPt, E_iceBearPt, E_lightningBearPt}},
    {E_hurtBePt, {E_damBearPt, E_fireBearPt, E_iceBearPt, E_lightningBearPt}},
    {E_dotDef, {E_bloodDef, E_poisonDef, E_burnDef}},
    {E_block, {E_atkBlock, E_matkBlock}},
    {E_bloodDur, {E_bloodDur}, -1},
    {E_poisonDur, {E_poisonDur}, -1},
    {E_burnDur, {E_burnDur}, -1},
    {E_dotDamPt, {E_bloodDam, E_poisonDam, E_burnDam}},
    {E_dotDurPt, {E_bloodDur, E_poisonDur, E_burnDur}, -1},
};

// The table is built at compile time, with one entry per attribute id. Null means that the id
// stands for itself alone.
const FanOut* FindFanOut(SGAttrEnum id) {
    static constexpr auto byId = [] {
        std::array<const FanOut*, std::size_t(E_AttrCount)> table{};
        for (const FanOut& fan : fanOuts) table[std::size_t(fan.group)] = &fan;
        return table;
    }();
    return std::size_t(id) < byId.size() ? byId[std::size_t(id)] : nullptr;
}

// The kinds of damage in the order in which it can change, and for each pair the rate that adds damage of the later
// kind and the rate that turns damage into it.
constexpr int kinds = 5;
using Field = float SGAttrInfo::*;
// The position in this list is also the bit number in Amounts and the index into both rate tables,
// so the three must keep the same order.
constexpr Field damage[kinds] = {&SGAttrInfo::dam, &SGAttrInfo::lightningDam, &SGAttrInfo::iceDam, &SGAttrInfo::fireDam,
                                 &SGAttrInfo::darkDam};
// Rows are the source and columns the target. Damage moves only to a later kind, so MoveOn reads
// only right of the diagonal and never meets a nullptr.
constexpr Field extraRates[kinds - 1][kinds] = {
    {nullptr, &SGAttrInfo::damEx2LightningPt, &SGAttrInfo::damEx2IcePt, &SGAttrInfo::damEx2FirePt,
     &SGAttrInfo::damEx2DarkPt},
    {nullptr, nullptr, &SGAttrInfo::lightningEx2IcePt, &SGAttrInfo::lightningEx2FirePt,
     &SGAttrInfo::lightningEx2DarkPt},
    {nullptr, nullptr, nullptr, &SGAttrInfo::iceEx2FirePt, &SGAttrInfo::iceEx2DarkPt},
    {nullptr, nullptr, nullptr, nullptr, &SGAttrInfo::fireEx2DarkPt},
};
constexpr Field turnRates[kinds - 1][kinds] = {
    {nullptr, &SGAttrInfo::dam2LightningPt, &SGAttrInfo::dam2IcePt, &SGAttrInfo::dam2FirePt, &SGAttrInfo::dam2DarkPt},
    {nullptr, nullptr, &SGAttrInfo::lightning2IcePt, &SGAttrInfo::lightning2FirePt, &SGAttrInfo::lightning2DarkPt},
    {nullptr, nullptr, nullptr, &SGAttrInfo::ice2FirePt, &SGAttrInfo::ice2DarkPt},
    {nullptr, nullptr, nullptr, nullptr, &SGAttrInfo::fire2DarkPt},
};

// Amounts of damage by the set of kinds they have been, one bit each; the highest bit is what they are now.
using Amounts = std::array<float, 1 << kinds>;

// Sets the rate to 0 as it is read, so it cannot act a second time. A negative rate counts as 0
// and stays where it is.
float UseUp(SGAttrInfo& flat, Field rate) { return flat.*rate > 0 ? std::exchange(flat.*rate, 0.f) : 0; }

// Everything that is of this kind now, its own damage and what became it, gives shares of what it was at this moment.
void MoveOn(SGAttrInfo& flat, Amounts& amounts, int from) {
    float extra[kinds] = {}, turned[kinds] = {};
    float sum = 0, any = 0;
    for (int to = from + 1; to < kinds; ++to) {
        extra[to] = UseUp(flat, extraRates[from][to]);
        turned[to] = UseUp(flat, turnRates[from][to]);
        sum += turned[to];
        any += extra[to] + turned[to];
    }
    if (any == 0) return;
    // Turning rates that sum to more than 100 are scaled down so that no more leaves than there
    // is: 80 and 70 move 80/150 and 70/150. A single rate of 30 is divided by 100, and 70 percent
    // stays.
    const float whole = std::max(sum, 100.f);
    // These are the sets whose highest bit is `from`: for ice, kind 2, they are 4 to 7.
    for (std::size_t path = 1u << from; path < 2u << from; ++path) {
        const float amount = amounts[path];
        if (amount == 0) continue;
        // Extra damage is added without being taken from the source. An amount of 200 with 10
        // extra and 50 turned into fire gives fire 120 and itself loses 100.
        for (int to = from + 1; to < kinds; ++to)
            amounts[path | 1u << to] += amount * (extra[to] * percent + turned[to] / whole);
        amounts[path] -= amount * (sum / whole);
    }
}

// What a group of percentages and multipliers makes of damage that has been all these kinds.
float Raised(const AttrSums& sums, std::size_t path, float amount) {
    // Percentages are added up and multipliers multiplied. For damage that was physical (+20) and
    // is now fire (+30), with hurtPt 10 and multipliers of 1, an amount of 50 becomes 80.
    float percents = sums.precent.hurtPt + sums.precent.eleHurtPt;
    float more = sums.more.hurtPt * sums.more.eleHurtPt;
    for (int kind = 0; kind < kinds; ++kind) {
        if (!(path & 1u << kind)) continue;
        percents += sums.precent.*damage[kind];
        more *= sums.more.*damage[kind];
    }
    return amount * Factor(percents) * more;
}

// The general bonus to damage becomes part of each kind's own.
void FoldInto(AttrSums& sums, SGAttrEnum first, SGAttrEnum last, float percents, float more) {
    // Runs over the ids from first to last inclusive, so the order of the enum decides which
    // attributes get the bonus.
    for (int id = int(first); id <= int(last); ++id) {
        SGAttrData::AddAttrValue(sums.precent, SGAttrEnum(id), percents);
        SGAttrData::SetAttrValue(sums.more, SGAttrEnum(id), SGAttrData::GetAttrValue(sums.more, SGAttrEnum(id)) * more);
    }
}
}  // namespace

// Anything tagged as a role takes all groups; for others the tags decide.
bool CAttrHelper::Accepts(std::span<const int> tags, std::span<const int> impactTags) {
    return AppHelper::CheckTagContain(tags, int(SGTagEnum::E_TagRole)) || AppHelper::CheckImpactTags(tags, impactTags);
}

void CAttrHelper::Combineone(AttrSums& sums, SGAttrEnum id, float value, BuffValueEnum valueType, bool isMore,
                             std::span<const int> impactTags, std::span<const int> tags, bool isRemove) {
    if (!Accepts(tags, impactTags)) return;
    if (id == E_slay || id == E_beSlay) {  // the highest counts; they are never taken away
        float& best = id == E_slay ? sums.fixData.slay : sums.fixData.beSlay;
        // The fraction is cut off when stored: 12.7 against a best of 10 leaves 12.
        if (value > best) best = std::trunc(value);
        return;
    }
    // Percentages on physical damage also raise bleeding, unless the group is for something other
    // than attacks. Flat amounts need no such step, because CalattrFinal derives the flat bleeding
    // damage from the physical.
    if (id == E_dam && valueType != BuffValueEnum::E_Fixed &&
        (impactTags.empty() || AppHelper::CheckTagContain(impactTags, int(SGTagEnum::E_TagAtk))))
        Setvalue(sums, E_bloodDam, value, valueType, isMore, isRemove);
    const FanOut* fan = FindFanOut(id);
    if (!fan) return Setvalue(sums, id, value, valueType, isMore, isRemove);
    // The sign turns a shortening into a negative amount: 20 on E_dotDurPt books -20 on each of
    // its three durations.
    for (SGAttrEnum attribute : fan->attributes)
        if (attribute != E_none) Setvalue(sums, attribute, value * fan->sign, valueType, isMore, isRemove);
}

void CAttrHelper::Setvalue(AttrSums& sums, SGAttrEnum id, float value, BuffValueEnum valueType, bool isMore,
                           bool isRemove) {
    // Multipliers are chained, so removal divides: 1.2 with a value of 25 becomes 1.5, and 1.5 /
    // 1.25 is 1.2 again. A fixed value is added even if isMore is set.
    if (valueType != BuffValueEnum::E_Fixed && isMore) {
        float before = SGAttrData::GetAttrValue(sums.more, id);
        SGAttrData::SetAttrValue(sums.more, id, isRemove ? before / Factor(value) : before * Factor(value));
        return;
    }
    SGAttrInfo& sum = valueType == BuffValueEnum::E_Fixed ? sums.fixData : sums.precent;
    SGAttrData::AddAttrValue(sum, id, isRemove ? -value : value);
}

void CAttrHelper::ConvertDam(AttrSums& sums, SGAttrInfo& converted) {
    Amounts amounts{};
    for (int kind = 0; kind < kinds; ++kind) amounts[1u << kind] = sums.fixData.*damage[kind];
    // Must go upwards: what a kind receives from earlier ones has to arrive before it passes on
    // its own shares. The last kind has nothing after it.
    for (int from = 0; from < kinds - 1; ++from) MoveOn(sums.fixData, amounts, from);
    converted = {};
    for (std::size_t path = 1; path < amounts.size(); ++path) {
        // The highest bit tells the present kind: set 9 is bits 0 and 3, physical that became
        // fire, and gives 3.
        const int now = std::bit_width(path) - 1;
        // Unconverted damage goes back to the flat sums and gets its percentages in CalattrFinal.
        // Converted damage is raised here with those of all its kinds.
        if (std::has_single_bit(path))
            sums.fixData.*damage[now] = amounts[path];
        else if (amounts[path] != 0)
            converted.*damage[now] += Raised(sums, path, amounts[path]);
    }
}

void CAttrHelper::CalattrFinal(SGAttrInfo& result, AttrSums& sums, const SGAttrInfo& converted) {
    // Has to follow ConvertDam, whose Raised adds the general bonus itself; folded in earlier, it
    // would count twice for converted damage.
    FoldInto(sums, E_dam, E_burnDam, sums.precent.hurtPt, sums.more.hurtPt);
    FoldInto(sums, E_fireDam, E_lightningDam, sums.precent.eleHurtPt, sums.more.eleHurtPt);
    SGAttrInfo& flat = sums.fixData;
    // Damage over time is set from the direct damage, replacing any flat amount booked for it.
    // With 100 physical, 50 dark and 50 converted to dark, poison starts at 20.
    flat.poisonDam = (flat.dam + flat.darkDam + converted.darkDam) * 0.1f;
    flat.burnDam = (flat.fireDam + converted.fireDam) * 0.4f;
    flat.bloodDam = flat.dam * 0.3f;

    result = {};
    for (int i = 1; i < int(E_AttrCount); ++i) {
        const auto id = SGAttrEnum(i);
        const float amount = SGAttrData::GetAttrValue(flat, id);
        // Without a flat amount the result stays 0, whatever the percentages say.
        if (amount == 0) continue;
        const float value =
            SGAttrData::GetAttrValue(sums.more, id) * (amount * Factor(SGAttrData::GetAttrValue(sums.precent, id)));
        SGAttrData::SetAttrValue(result, id, RoleDataHelper::FormatAttrValueFinal(id, value));
    }
    // Converted damage has its percentages and multipliers already, so it is added after the loop,
    // not before.
    for (Field kind : damage) result.*kind += converted.*kind;
}
