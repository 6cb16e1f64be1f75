/*
 * Keeps the sums of attribute groups and turns them into final values on demand. Changes go
 * through Open, which puts back the sums saved before the last pass and marks the final values as
 * old; CalattrFinal then saves the sums, converts damage and fills `data`.
 */
#include "game/core/rules/CAttr.h"

#include "game/core/rules/RoleDataHelper.h"
#include "game/core/types/SGAttrData.h"

void CAttr::Init(const SGAttrInfo& base, const std::function<void(SGAttrInfo&)>& adjust) {
    fixData = base;
    if (adjust) adjust(fixData);
    data = precent = convert = {};
    SGAttrData::ClearAttrInfo(more, 1);
    m_beforePass.reset();
    m_damageOf.reset();
    needReCal = true;
}

// Must come before any change to the sums. Otherwise a group would be added to converted sums and
// be lost when the saved ones return.
void CAttr::Open() {
    if (m_beforePass) AttrSums::operator=(*m_beforePass);
    m_beforePass.reset();
    needReCal = true;
}

void CAttr::CombineAffix(const GroupList& groups, std::span<const int> tags) {
    for (std::size_t i = groups.size(); i-- > 0;)
        if (groups[i]->id != 0) CombineAffix(*groups[i], tags);
}

void CAttr::CombineAffix(const ResGroupData& group, std::span<const int> tags) {
    CombineAffix(group, group.value, tags);
}

void CAttr::CombineAffix(const ResGroupData& group, float value, std::span<const int> tags) {
    CombineAffix(SGAttrEnum(group.id), value, group.valueType, group.is_more, group.impact_tags, tags);
}

void CAttr::CombineAffix(SGAttrEnum id, float value, BuffValueEnum valueType, bool isMore,
                         std::span<const int> impactTags, std::span<const int> tags) {
    Open();
    CAttrHelper::Combineone(*this, id, value, valueType, isMore, impactTags, tags);
}

void CAttr::RemoveAffix(const ResGroupData& group, std::span<const int> tags) {
    Open();
    CAttrHelper::Combineone(*this, SGAttrEnum(group.id), group.value, group.valueType, group.is_more, group.impact_tags,
                            tags, true);
}

void CAttr::SetDamageOf(std::uint32_t skillId) {
    m_damageOf = skillId;
    needReCal = true;
}

void CAttr::CalattrFinal() {
    if (!needReCal) return;
    Open();
    // Saved before the two steps below, because both write to the sums.
    m_beforePass = Sums();
    CAttrHelper::ConvertDam(*this, convert);
    CAttrHelper::CalattrFinal(data, *this, convert);
    if (m_damageOf) RoleDataHelper::ConvertAttrData(data, *m_damageOf);
    needReCal = false;
}

float CAttr::GetattrFinal(SGAttrEnum id) {
    // Only these kinds of damage need a pass. Other attributes are read straight from the sums,
    // without the final formatting.
    const bool isDamage = id == SGAttrEnum::E_dam || (id >= SGAttrEnum::E_fireDam && id <= SGAttrEnum::E_darkDam);
    if (!isDamage) return Getvalue(id);
    CalattrFinal();
    return SGAttrData::GetAttrValue(data, id);
}

float CAttr::Getvalue(float extra, SGAttrEnum id) const {
    const float flat = SGAttrData::GetAttrValue(fixData, id) + extra;
    // Percentages and multipliers have nothing to act on without a flat amount. With flat 100, 25
    // percent and multiplier 1.2 the result is 150.
    if (flat == 0) return 0;
    return SGAttrData::GetAttrValue(more, id) * flat * (1 + SGAttrData::GetAttrValue(precent, id) * 0.01f);
}
