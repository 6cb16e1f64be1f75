/*
 * Turns the attributes of a hero or skill into lines of text in three lists. AttrSheet::Of goes
 * through the attribute ids in order, leaves out what is zero, hidden or of no use to the skill,
 * and lets ListFor choose the list by the type in the table. InWords writes the value, with
 * `specials` telling which rows have bounds or a percentage against a monster of the given level.
 * Nothing is kept between calls.
 */
#include "game/features/hero/AttrSheet.h"

#include "game/core/rules/Calculator.h"
#include "game/core/rules/GameItemHelper.h"
#include "game/core/rules/RoleDataHelper.h"
#include "game/core/tables/Attributes.h"
#include "game/core/tables/TableResMgr.h"
#include "game/core/types/Rounding.h"
#include "game/core/types/SGAttrData.h"
#include "game/fight/skills/Damage.h"

namespace {
using enum SGAttrEnum;
constexpr int firstListed = 6;  // those before it stand apart on the page
constexpr float shortestAilment = 0.02f;

// Holds references to the hero's values and the monster's, so it must not outlive the call that
// builds it.
struct Context {
    float value;
    const SGAttrInfo &own, &monster;
};

// The share of a hit that the defence takes away, in percent: a ratio of 0.25 gives 25.
float Saved(float damage, float defence) {
    return Float0(100 * Calculator::CalDefOrmDef(damage, defence, mostArmourRatio));
}

// Rows that are more than their number.
struct Special {
    SGAttrEnum id;
    float (*percent)(const Context&) = nullptr;  // what it comes to in a fight
    SGAttrEnum cap = E_none;                     // the attribute that bounds it
    float floor = 0;
    bool lessIsBetter = false;  // below 0 is a gain, which does not stand in red
};
// An attribute that is not listed here has no percentage, cap or floor. Dodging is what the
// monster's aim leaves over: a hit rate of 80 shows as 20. For E_def the flat reduction is added
// before the upper bound applies.
constexpr Special specials[] = {
    {E_miss, [](const Context& c) { return Float0(100 - Calculator::CalAimRate(c.monster.aim, c.value)); }},
    {E_aim, [](const Context& c) { return Float0(Calculator::CalAimRate(c.value, c.monster.miss)); }},
    {E_def,
     [](const Context& c) { return std::min(mostPhysicalResistance, c.own.damSubPt + Saved(c.monster.dam, c.value)); }},
    {E_mDef, [](const Context& c) { return Saved(c.monster.mDam, c.value); }},
    {.id = E_fireDef, .cap = E_fireDefLimit},
    {.id = E_iceDef, .cap = E_iceDefLimit},
    {.id = E_lightningDef, .cap = E_lightningDefLimit},
    {.id = E_darkDef, .cap = E_darkDefLimit},
    {.id = E_bloodDur, .floor = shortestAilment},
    {.id = E_poisonDur, .floor = shortestAilment},
    {.id = E_burnDur, .floor = shortestAilment},
    {.id = E_mpUse, .lessIsBetter = true},
    {.id = E_skillCD, .lessIsBetter = true},
};

// "5%(5%)" says no more than "5%": the raw value stays only where a bound has changed it.
std::string WithoutRepeat(std::string text) {
    const std::size_t open = text.find('('), close = text.find(')');
    if (open == std::string::npos || close == std::string::npos) return text;
    // Without a tag rfind gives npos, and adding 1 to that wraps to 0, the start of the text.
    const std::size_t begin = text.rfind('>', open) + 1;  // behind a colour tag, else 0
    // In "5%(5%)" both parts are "5%", so the bracket goes. In "75%(90%)" they differ and it
    // stays.
    if (text.substr(begin, open - begin) == text.substr(open + 1, close - open - 1)) text.erase(open, close - open + 1);
    return text;
}

std::string InWords(SGAttrEnum id, const Context& context) {
    const auto found = std::ranges::find(specials, id, &Special::id);
    const Special rule = found != std::end(specials) ? *found : Special{id};
    if (rule.lessIsBetter) return GameItemHelper::GetAttrValueStr(id, context.value);
    // 0 is handed on for an attribute without a cap.
    const float cap = rule.cap == E_none ? 0 : SGAttrData::GetAttrValue(context.own, rule.cap);
    const std::string text =
        WithoutRepeat(GameItemHelper::GetAttrValueStrWithArea2(id, context.value, rule.floor, cap));
    // Added after WithoutRepeat, which would otherwise take a percentage equal to the value for a
    // repeat and delete it. A value of "120" that saves 35 reads "120(35%)".
    return rule.percent ? text + Format("({0}%)", rule.percent(context)) : text;
}

List<AttrSheet::Row>* ListFor(AttrSheet& sheet, AttrTypeEnum type) {
    switch (type) {
        case AttrTypeEnum::E_AtkType:
            return &sheet.attack;
        case AttrTypeEnum::E_DefType:
            return &sheet.defence;
        case AttrTypeEnum::E_OtherType:
            return &sheet.other;
        default:
            return nullptr;
    }
}
}  // namespace

// Relies on the order of the enum: an attribute inserted between these two would be read from the
// percentages as well.
const SGAttrInfo& AttrSheet::SetOf(const CAttr& attr, SGAttrEnum id) {
    return id >= E_mosnterNum && id <= E_dropRate ? attr.Sums().precent : attr.data;
}

// A level without a row gives a default SGAttrInfo, so the sheet can still be built.
SGAttrInfo AttrSheet::MonsterOf(std::uint32_t level) {
    const auto row = GetRecordById<ResAttrData>(level);
    return row ? row->attr : SGAttrInfo();
}

AttrSheet AttrSheet::Of(const CAttr& attr, std::uint32_t level, const List<int>* skillTags) {
    const SGAttrInfo monster = MonsterOf(level);
    AttrSheet sheet;
    for (int number = firstListed; number < int(E_AttrCount); ++number) {
        const auto id = SGAttrEnum(number);
        const float value = SGAttrData::GetAttrValue(SetOf(attr, id), id);
        // Empty for a value of 0 as well as for an attribute without display data, so one test
        // below drops both. Negative values stay.
        const auto shown = value != 0 ? RoleDataHelper::GetAttrUIData(id) : nullptr;
        if (!shown || shown->is_hide || (skillTags && !RoleDataHelper::CheckSkillAttrCanUse(shown, *skillTags)))
            continue;
        // An attribute of some other type has no list and is left out.
        if (List<Row>* rows = ListFor(sheet, shown->attrType))
            rows->Add({id, RoleDataHelper::GetAttrUIStr(id), InWords(id, {value, attr.data, monster})});
    }
    return sheet;
}
