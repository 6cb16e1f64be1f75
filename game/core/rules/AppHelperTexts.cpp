/*
 * Puts attribute groups, skill stones and equipment affixes into words for display. The functions
 * find the groups behind an id, work out the value for the level, quality or roll, let the group
 * phrase it, and mostly gather the results in Lines. Ids that lead to no row or group add nothing,
 * so an empty string means there is nothing to show. Only the affix texts go through the local
 * InWords, which adds colour.
 */
#include "engine/base/Format.h"
#include "game/core/names/Qualities.h"
#include "game/core/records/SGItemOneCS.h"
#include "game/core/records/SGRoleSlotDataCS.h"
#include "game/core/records/SGSkillDataOneCS.h"
#include "game/core/rules/AppHelper.h"
#include "game/core/rules/FindRow.h"
#include "game/core/rules/GameItemHelper.h"
#include "game/core/rules/RoleDataHelper.h"
#include "game/core/tables/Items.h"

namespace {
// Joins lines with a newline between them and none at the end. Text() moves the string out, so it
// is called once, after the last Add.
class Lines {
public:
    void Add(std::string_view line) {
        // The flag is kept apart from the text so that an empty first line still counts: adding ""
        // and then "a" gives a newline before the "a".
        if (!m_isEmpty) m_text += '\n';
        m_isEmpty = false;
        m_text += line;
    }
    std::string Text() { return std::move(m_text); }

private:
    std::string m_text;
    bool m_isEmpty = true;
};

// An affix with its rolled value in colour; all of it red when corrupting the piece wrote it.
std::string InWords(const ResGroupData& group, const SGKeyValue& line) {
    const std::string text = group.InWords(line.value, GameItemHelper::GetStrWithColor("{0}", "1accbd"));
    return line.is_rot ? GameItemHelper::GetStrWithColor(text, "ff0000") : text;
}

// A number that came to nothing is left out, but some texts name theirs themselves and have no place for one.
bool SaysSomething(const ResGroupData& group) {
    const std::string text = group.desc();
    // At value 0, a text with a place for the number is dropped and one without is kept. The
    // search is for "{0" without the closing brace, so a placeholder with a format after the 0 is
    // found too.
    return !text.empty() && (group.value != 0 || text.find("{0") == std::string::npos);
}

// The type is checked before the stone is looked up under the same id, so items of other types
// give null without a search.
Rec<ResSkillStoneData> StoneOf(std::uint32_t itemId) {
    auto item = AppHelper::GetItemData(itemId);
    return item && item->type == ItemType::E_Skill ? FindRow<ResSkillStoneData>("skill", itemId) : nullptr;
}

// Quality is asked first: from orange up the mark is the same wherever the affix sits, and below
// that the position chooses it.
std::string_view MarkOf(const SGItemOneCS& item, const ResEquipAffixData& affix) {
    if (item.quality >= Qualities::orange) return "●T";
    return affix.affixPosEnum == AffixPosEnum::E_AffixPosFront ? "△T" : "▼T";
}

// A random affix is rolled as one, also when its row is a base affix.
std::string DescribeRange(const SGItemOneCS& item, const ResGroupData& group, std::uint32_t level) {
    const float min = RoleDataHelper::GetEquipAffixMin(level, item.quality, group, AffixPosEnum::E_AffixPosFront);
    const float max = RoleDataHelper::GetEquipAffixMax(level, item.quality, group);
    // A roll that can have one result only has no range to show.
    return min == max ? std::string() : Format("({0}-{1})", min, max);
}
}  // namespace

// Level 0 gives no text at all. Unlike in GetSkillsDesc, a group whose value comes to 0 still gets
// its line.
std::string AppHelper::GetbuffgroupDesc(const GroupList& groups, int level, int quality) {
    Lines lines;
    if (level == 0) return {};
    for (const auto& group : groups)
        if (!group->desc().empty()) lines.Add(group->InWords(group->Getvalue(level, quality)));
    return lines.Text();
}

std::string AppHelper::GetSkillsDesc(const SGSkillDetailDataCS& detail) {
    GroupList groups;
    List<std::uint32_t> assists;
    // Fills `groups`, which the text is made from; the assists take no part in it.
    GetSkillAffixs(detail, groups, assists);
    Lines lines;
    for (const auto& group : groups)
        if (SaysSomething(*group)) lines.Add(group->InWords(group->value));
    return lines.Text();
}

// Without an owned skill, level and quality count as 0, so the text shows the stone's values at
// that starting point.
std::string AppHelper::GetOneSkillDesc(std::uint32_t itemId, const Rec<SGSkillDataOneCS>& owned) {
    Lines lines;
    auto stone = StoneOf(itemId);
    if (!stone) return {};
    const int level = owned ? int(owned->level) : 0, quality = owned ? int(owned->quality) : 0;
    for (const auto& group : stone->buffGroup) lines.Add(group->InWords(group->GrownValue(level, quality)));
    return lines.Text();
}

// Tells what the next level and the next quality would add, as two separate texts. A group can
// appear in both, in one or in neither, since gains of 0 are left out.
AppHelper::Growth AppHelper::GetSkillNextLvAttr(std::uint32_t itemId, const Rec<SGSkillDataOneCS>& owned) {
    Lines perLevel, perQuality;
    auto stone = StoneOf(itemId);
    if (!stone) return {};
    const int level = owned ? int(owned->level) : 0, quality = owned ? int(owned->quality) : 0;
    for (const auto& group : stone->buffGroup) {
        const float byLevel = group->GrowthPerLevel(quality);
        // The gain is the difference between two qualities at the same level: growth of 9 now and
        // 12 at the next quality gives 3.
        const float byQuality = group->Growth(level, quality + 1) - group->Growth(level, quality);
        if (byLevel != 0) perLevel.Add(group->InWords(byLevel));
        if (byQuality != 0) perQuality.Add(group->InWords(byQuality));
    }
    return {perLevel.Text(), perQuality.Text()};
}

std::string AppHelper::CalAffixsToStr(const AffixLines& affixes) {
    Lines lines;
    for (const auto& line : affixes) {
        auto group = GetEquipBuffGroupCache(line->id, line->id2);
        if (group && !group->desc().empty()) lines.Add(InWords(*group, *line));
    }
    return lines.Text();
}

std::string AppHelper::GetEquipAffixStr(const SGItemOneCS& item, const AffixLines& affixes, std::uint32_t affixId) {
    std::string text;
    auto affix = FindRow<ResEquipAffixData>("affix", affixId);
    if (!affix) return text;
    for (const auto& line : affixes) {
        // Lines of other affixes get no group and are skipped, so the whole list of an item can be
        // passed in.
        auto group = line->id == affixId ? GetEquipBuffGroupCache(*affix, line->id2) : nullptr;
        if (!group) continue;
        // id2 counts the groups of an affix from 0; the first opens the text and the later ones
        // start a new line.
        if (line->id2 > 0) text += '\n';
        text += MarkOf(item, *affix);
        const std::uint32_t tier = RoleDataHelper::GetEquipAffixTier(line->level, item.equip_level, *group);
        // The number of the group, counted from 1, is shown only if the affix has several: tier 3
        // with id2 1 reads "3(2).", and a single group reads "3.".
        text += affix->buffGroup.size() > 1 ? Format("{0}({1}).", tier, line->id2 + 1) : Format("{0}.", tier);
        text += InWords(*group, *line);
        text += DescribeRange(item, *group, line->level);
    }
    return text;
}

// Adds up washed lines of the same kind before wording them: rolls of 5 and 7 become one line with
// 12. The merged line keeps the place of the first one and its is_rot, which decides the colour.
std::string AppHelper::GetEquipWashAffixStr(const SGItemOneCS& item) {
    struct Merged {
        Rec<ResGroupData> group;
        // A copy, so that the adding up leaves the item's own lines as they are.
        SGKeyValue line;
    };
    std::vector<Merged> merged;
    for (const auto& line : item.wash_attr) {
        auto group = GetEquipBuffGroupCache(line->id, line->id2);
        if (!group) continue;
        auto same = std::find_if(merged.begin(), merged.end(), [&](const Merged& other) {
            return other.group->equip_only == group->equip_only &&
                   RoleDataHelper::IsSameKind(*other.group, *group, false);
        });
        if (same != merged.end())
            same->line.value += line->value;
        else
            merged.push_back({group, *line});
    }
    Lines lines;
    for (const Merged& one : merged) lines.Add(InWords(*one.group, one.line));
    return lines.Text();
}
