/*
 * Builds the texts shown to players: page texts by id, coloured names, shortened numbers and
 * attribute values with their limits. Most lookups turn a game value into a page text id and pass
 * it to GetPageValue, where id 0 stands for no text. Colour is added as a tag around finished
 * text. Attribute values are converted and given their unit in one place, GetAttrValueStr, which
 * the methods showing limits build on.
 */
#include <unordered_map>

#include "engine/base/Format.h"
#include "game/core/names/Qualities.h"
#include "game/core/rules/AppHelper.h"
#include "game/core/rules/GameItemHelper.h"
#include "game/core/rules/IdTables.h"
#include "game/core/rules/RoleDataHelper.h"
#include "game/core/tables/Attributes.h"
#include "game/core/tables/Items.h"
#include "game/core/tables/Resources.h"
#include "game/core/tables/TableResMgr.h"
#include "game/core/types/LogOnce.h"
#include "game/core/types/Rounding.h"
#include "game/core/types/SGAttrData.h"

namespace {
constexpr std::string_view red = "ff0000";
constexpr int itemTypeTexts = 499;  // plus the ItemType
constexpr int yesText = 10265;
constexpr int noText = 10266;

// The colours form two runs, one from 1 up to Quality_Red and one from Normal_Red on. A number in
// neither gives an empty text, which callers take as no colour.
std::string_view HexOf(TextColor color) {
    const int number = int(color);
    if (number <= int(TextColor::Quality_Red))
        return Pick<std::string_view>({"ffffff", "00ff57", "1e90ff", "DC02FF", "ff4500", "FB1146"}, number, 1, "");
    return Pick<std::string_view>({"ff0200", "02ff00", "15B1FF", "FFED00", "888888", "FFD700", "1B1B1B", "555555"},
                                  number, int(TextColor::Normal_Red), "");
}

// Numbers of up to `digits` digits are cut before their last `cut` ones and take the unit.
struct Unit {
    std::size_t digits, cut;
    std::string_view simplified, traditional;
};
constexpr Unit chineseUnits[] = {{8, 4, "万", "萬"}, {12, 8, "亿", "億"}, {16, 12, "兆", "兆"}, {20, 16, "京", "京"}};
constexpr Unit otherUnits[] = {{6, 3, "k", "k"}, {9, 6, "m", "m"}, {20, 9, "b", "b"}};

// The units must be sorted by `digits`, as the first that fits is taken. The last rows reach 20
// digits, the most a 64-bit number can have.
const Unit& UnitFor(std::size_t digits, std::span<const Unit> units) {
    for (const Unit& unit : units)
        if (digits <= unit.digits) return unit;
    return units.back();
}

// Zero stays uncoloured; the sign is taken from the value because the text may already hold a
// unit.
std::string InRed(std::string text, float value) {
    return value < 0 ? GameItemHelper::GetStrWithColor(text, red) : text;
}
}  // namespace

const std::string& GameItemHelper::GetPageValue(int id) {
    static const std::string none;
    if (id <= 0) return none;
    if (auto row = GetRecordById<ResPageValueData>(id)) return row->content();
    // A reference is returned, so the placeholder needs a lasting home; unordered_map keeps its
    // elements in place when it grows. The map also limits the log to the first request for an id.
    static std::unordered_map<int, std::string> missing;
    auto [entry, isNew] = missing.try_emplace(id, Format("#{0}", id));
    if (isNew) LogOnce("page text {0} is in no table", id);
    return entry->second;
}

// A missing row reads as 0, so callers that divide by a config value must check for it.
float GameItemHelper::GetConfigValue(std::uint32_t id) {
    if (auto row = GetRecordById<ResControlValData>(id)) return row->control_val;
    LogOnce("control value {0} is in no table", id);
    return 0;
}

int GameItemHelper::GetConfigValueInt(std::uint32_t id) { return FloatTruncate(GetConfigValue(id)); }

std::string GameItemHelper::GetStrWithColor(std::string_view text, TextColor color) {
    const std::string_view hex = HexOf(color);
    return hex.empty() ? std::string() : GetStrWithColor(text, hex);
}

std::string GameItemHelper::GetStrWithColor(std::string_view text, std::string_view hex) {
    return Format("<color=#{0}>{1}</color>", hex, text);
}

// Relies on the first TextColor values having the same numbers as the qualities. Other qualities
// leave the text plain, whereas an unknown TextColor above gives an empty text.
std::string GameItemHelper::GetStringColorByQuality(std::string_view text, int quality) {
    return quality >= Qualities::white && quality <= Qualities::red ? GetStrWithColor(text, TextColor(quality))
                                                                    : std::string(text);
}

std::string GameItemHelper::GetItemNameColorByItemId(std::uint32_t itemId) {
    auto item = AppHelper::GetItemData(itemId);
    return item ? GetStringColorByQuality(item->name(), int(item->quality)) : Format("#{0}", itemId);
}

std::string GameItemHelper::GetColorStr(TextColor quality) {
    // The text for quality 1 comes after the others in the page table, so the ids can't be
    // computed from a base.
    const int page = Pick({10300, 10295, 10296, 10297, 10298, 10299}, int(quality), 1, 0);
    return page ? GetStrWithColor(GetPageValue(page), quality) : std::string();
}

// Shortens numbers from `limit` on, cutting instead of rounding: 123456789 becomes 1.2亿 in
// simplified Chinese and 123.4m in other languages.
std::string GameItemHelper::LongNumToStr(std::uint64_t number, std::uint64_t limit) {
    const std::string digits = std::to_string(number);
    const Language language = CurrentLanguage();
    const bool isChinese = language == Language::Chinese || language == Language::ComplexTaiWan;
    const Unit& unit = isChinese ? UnitFor(digits.size(), chineseUnits) : UnitFor(digits.size(), otherUnits);
    // Without the second test, a small number under a low limit would have no digits before the
    // point: 500 has 3 digits and the unit k cuts 3.
    if (number < limit || digits.size() <= unit.cut) return digits;
    const std::size_t point = digits.size() - unit.cut;
    return Format("{0}.{1}{2}", digits.substr(0, point), digits.substr(point, 1),
                  language == Language::ComplexTaiWan ? unit.traditional : unit.simplified);
}

// Returns the page text id, not the text; 0 for an unknown caption.
int GameItemHelper::GetConfirmTitleStr(ConfirmTitleStr caption) {
    return Pick({10676, 10838, 10839, 10821, 10840, 10825, 10841}, int(caption), 1, 0);
}

// Slot 0 has a text of its own, so the table starts there and not at 1.
std::string GameItemHelper::GetSlotStr(int slot) {
    return GetPageValue(Pick({2011, 2001, 2002, 2003, 2004, 2005, 2007, 2009, 2010}, slot, 0, 0));
}

std::string GameItemHelper::GetNameByType(ItemType type) {
    return GetPageValue(PickRange(itemTypeTexts, int(type), int(ItemType::E_All), int(ItemType::E_Map), 0));
}

// The sixth difficulty has an id outside the run, which rules out a simple base plus number.
std::string GameItemHelper::GetMapDifficultyName(int difficulty) {
    return GetPageValue(
        Pick({10184, 10185, 10186, 10187, 10188, 10351, 10189, 10190, 10191, 10192, 10193}, difficulty, 1, 0));
}

std::string GameItemHelper::GetAttrValueStr(SGAttrEnum id, float value) {
    // The value is converted here, so callers must pass it raw, or it would be converted twice.
    value = RoleDataHelper::FormatAttrValue(id, value);
    switch (RoleDataHelper::GetAttrValueType(id)) {
        case BuffValueEnum::E_Percent:
            return Format("{0}%", value);
        case BuffValueEnum::E_Permil:
            return Format("{0}‰", value);
        case BuffValueEnum::E_Bool:
            return GetPageValue(value > 0 ? yesText : noText);
        default:
            return ToText(value);
    }
}

std::string GameItemHelper::GetAttrValueStr(const SGAttrInfo& attr, SGAttrEnum id) {
    return GetAttrValueStr(id, SGAttrData::GetAttrValue(attr, id));
}

// A limit of 0 means none. If conversion changes nothing, value 5 with limits 3 and 8 reads
// 5【3】-【8】, and with only the upper one 5【8】. Just the value turns red, as the limits are added
// afterwards.
std::string GameItemHelper::GetAttrValueStrWithArea(SGAttrEnum id, float value) {
    std::string text = InRed(GetAttrValueStr(id, value), value);
    auto shown = RoleDataHelper::GetAttrUIData(id);
    if (!shown) return text;
    if (shown->min != 0) text += Format("【{0}】{1}", GetAttrValueStr(id, shown->min), shown->max != 0 ? "-" : "");
    if (shown->max != 0) text += Format("【{0}】", GetAttrValueStr(id, shown->max));
    return text;
}

std::string GameItemHelper::GetAttrValueStrWithArea2(SGAttrEnum id, float value, float min, float max) {
    // Limits given by the caller win; a 0 is filled in from the attribute's display data, if there
    // is any.
    if (auto shown = RoleDataHelper::GetAttrUIData(id)) {
        if (min == 0) min = shown->min;
        if (max == 0) max = shown->max;
    }
    const std::string raw = GetAttrValueStr(id, value);
    if (min == 0 && max == 0) return InRed(raw, value);
    // Shows the value held within the limits, followed by the real one: 12 with a maximum of 10
    // reads 10(12). The comparison uses raw numbers, before conversion for display.
    const float held = max != 0 && value > max ? max : min != 0 && value < min ? min : value;
    return InRed(Format("{0}({1})", GetAttrValueStr(id, held), raw), value);
}

AttrTypeEnum GameItemHelper::GetAttrType(SGAttrEnum id) {
    auto shown = RoleDataHelper::GetAttrUIData(id);
    return shown ? shown->attrType : AttrTypeEnum::E_NoneType;
}
