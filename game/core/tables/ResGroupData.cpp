/*
 * Reads one effect group from its table message and turns it into text, copies or a key-value
 * line. Descriptions go through InWords, which adjusts the sign and puts the rounded number into
 * the template. Groups read from a table have frompool false; Clonenew returns a changeable copy
 * that still shares the description texts.
 */
#include "game/core/tables/ResGroupData.h"

#include <cmath>
#include <tuple>

#include "engine/base/Format.h"
#include "game/core/rules/GameItemHelper.h"
#include "game/core/tables/RowParts.h"
#include "game/core/types/SGAttrData.h"

// A rate of 0 is read as 100, so the effect is then certain. impact_tags is built from impactTags,
// which the header must therefore declare first.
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
    // A group without text in any language gets no text object, and desc() then returns an empty
    // string.
    if (!group.desc().empty() || !group.desc_ft().empty() || !group.desc_en().empty())
        descTexts = std::make_shared<AttrText>(AttrText{{group.desc(), group.desc_ft(), group.desc_en()}});
}

const std::string& ResGroupData::desc() const {
    static const std::string none;
    return descTexts ? (*descTexts)() : none;
}

std::string ResGroupData::Getdesc(int lv, int quality, bool takeColor) const {
    const float worth = Getvalue(lv, quality);
    return takeColor ? InWords(worth, GameItemHelper::GetStrWithColor("{0}", TextColor::Quality_Orange))
                     : InWords(worth);
}

std::string ResGroupData::InWords(float worth, std::string_view frame) const {
    std::string words = desc();
    const float rounded = Rounded(worth);
    if (std::size_t at = words.find("{0"); at != std::string::npos) {
        const bool hasPlus = at > 0 && words[at - 1] == '+';
        // With "+{0}%" and a worth of -5 the plus goes, giving "-5%". With a value of -20 and a
        // worth of 5, "{0}%" becomes "+5%". `at` moves along so that it still points to the brace.
        if (rounded < 0 && hasPlus) words.erase(--at, 1);
        if (rounded > 0 && value < 0 && !hasPlus) words.insert(at++, 1, '+');  // a level gives back some of a loss
        const std::size_t length = words.find('}', at) + 1 - at;               // with the pattern of its number
        // The frame goes around the placeholder, not the number, so the final Format can still
        // apply the number's own pattern.
        words.replace(at, length, Format(frame, words.substr(at, length)));
    }
    return Format(words, rounded);
}

float ResGroupData::Rounded(float worth) {
    // 9.200001 becomes 9.2, and 1234.56 becomes 1234.6.
    const double steps = std::abs(worth) < 1000 ? 1000 : 10;  // a float has seven digits
    return float(std::round(double(worth) * steps) / steps);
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

// impact_tags is left out, as the constructor derives it from impactTags.
bool ResGroupData::Compare(const ResGroupData& other) const {
    auto effect = [](const ResGroupData& g) {
        return std::tie(g.id, g.trigger, g.tgtType, g.tgtState, g.cd, g.valueType, g.last_time, g.value, g.rate,
                        g.value1, g.value2, g.is_more, g.equip_only, g.impactTags);
    };
    return effect(*this) == effect(other);
}

std::string DescribeGroups(const GroupList& groups) {
    std::string text;
    for (const Rec<ResGroupData>& group : groups) {
        // Groups without an id or a description add neither a line nor a line break.
        if (!group->id || group->desc().empty()) continue;
        if (!text.empty()) text += '\n';
        text += group->InWords(group->value);
    }
    return text;
}
