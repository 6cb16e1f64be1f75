#include "game/core/tables/ResGroupData.h"

#include <tuple>

#include "engine/base/Format.h"
#include "game/core/rules/GameItemHelper.h"
#include "game/core/tables/RowParts.h"
#include "game/core/types/SGAttrData.h"

ResGroupData::ResGroupData(const Res_Table::BuffGroup& group, Cells& cells)
    : frompool(false),
      id(group.id()),
      trigger(SGAttrData::ParseTrigger(group.trigger())),
      tgtType(SkillTargetTypeEnum(group.tgt_type())),
      tgtState(SGAttrData::ParseTrigger(group.tgt_state())),
      cd(float(group.cd())),
      valueType(BuffValueEnum(group.value_type())),
      last_time(group.last_time()),
      value(group.value()),
      rate(group.rate() ? float(group.rate()) : 100.0f),
      value1(group.lvup_value()),
      value2(group.enhance_value()),
      is_more(group.is_more()),
      equip_only(group.equip_only()),
      impactTags(SGAttrData::ParseTagType(group.impact_tags())),
      impact_tags(TagsOf(impactTags)) {
    if (!group.desc().empty() || !group.desc_ft().empty() || !group.desc_en().empty())
        descTexts = std::make_shared<AttrText>(AttrText{{group.desc(), group.desc_ft(), group.desc_en()}});
}

const std::string& ResGroupData::desc() const {
    static const std::string none;
    return descTexts ? (*descTexts)() : none;
}

std::string ResGroupData::Getdesc(int lv, int quality, bool takeColor) const {
    std::string text = ToText(Getvalue(lv, quality));
    return Format(desc(), takeColor ? GameItemHelper::GetStrWithColor(text, TextColor::Quality_Orange) : text);
}

Rec<ResGroupData> ResGroupData::Clonenew() const {
    auto copy = Rec<ResGroupData>::Make(*this);
    copy->frompool = true;
    return copy;
}

Rec<SGKeyValue> ResGroupData::Clonekvnew() const {
    auto line = Rec<SGKeyValue>::Make(id, value);
    line->level = 1;
    line->fixed_value = valueType == BuffValueEnum::E_Fixed;
    line->is_more = is_more;
    line->equip_only = equip_only;
    line->impact_tags.assign(impact_tags.begin(), impact_tags.end());
    return line;
}

bool ResGroupData::Compare(const ResGroupData& other) const {
    auto effect = [](const ResGroupData& g) {
        return std::tie(g.id, g.trigger, g.tgtType, g.tgtState, g.cd, g.valueType, g.last_time, g.value, g.rate,
                        g.value1, g.value2, g.is_more, g.equip_only, g.impactTags);
    };
    return effect(*this) == effect(other);
}

std::string DescribeGroups(const GroupList& groups, float divisor) {
    std::string text;
    for (const Rec<ResGroupData>& group : groups) {
        if (!group->id || group->desc().empty()) continue;
        if (!text.empty()) text += '\n';
        text += Format(group->desc(), group->value / divisor);
    }
    // The wordings carry a plus sign, which a negative value replaces.
    for (std::size_t at; (at = text.find("+-")) != std::string::npos;) text.erase(at, 1);
    return text;
}
