// What scripts see of GameItemHelper: the rules that take and give plain values.
//     local text = GameItemHelper.GetPageValue(10265)
#include "engine/base/EnumNames.h"
#include "engine/base/Strings.h"
#include "engine/scene/Describe.h"
#include "game/core/rules/GameItemHelper.h"
#include "game/core/types/ScriptDates.h"

// Makes the members of both enums known to scripts by name, taken from the enums themselves.
DESCRIBED_ENUM(SkillHoleColor, EnumMembers<SkillHoleColor>());
DESCRIBED_ENUM(ConfirmTitleStr, EnumMembers<ConfirmTitleStr>());

namespace {
// A colour of the game by its number, or any by its six hexadecimal digits.
std::string Coloured(std::string text, std::string color) {
    // The length alone decides how the colour is read, and the digits are not checked. So "ff8800"
    // and also "123456" count as hexadecimal, while "7" is a number of TextColor.
    constexpr std::size_t hexDigits = 6;
    // The explicit string_view selects the overload for hexadecimal digits; the one below takes a
    // TextColor.
    if (color.size() == hexDigits) return GameItemHelper::GetStrWithColor(text, std::string_view(color));
    // Text that is no number falls back to TextColor 0 instead of failing, so "red" gives the same
    // colour as "0".
    return GameItemHelper::GetStrWithColor(text, TextColor(ParseInt(color).value_or(0)));
}

// Of an attribute and its value, or of a set and the attribute that is asked for.
Value AttributeText(void*, std::span<const Value> args) {
    // Both forms need two arguments; with fewer the script gets an empty value.
    if (args.size() < 2) return {};
    // The first argument's kind tells the two forms apart, and with it the meaning of the second
    // changes. Here the first is the attribute's id and the second its value, narrowed to float.
    if (args[0].Kind() != ValueKind::Record)
        return ToValue(GameItemHelper::GetAttrValueStr(SGAttrEnum(args[0].AsWhole()), float(args[1].AsNumber())));
    // Here the first argument is the whole set, and the second is the id of the attribute to be
    // read from it.
    const auto set = FromValue<Rec<SGAttrInfo>>(args[0]);
    return ToValue(GameItemHelper::GetAttrValueStr(*set, SGAttrEnum(args[1].AsWhole())));
}

// Runs while statics are set up, so no other code has to call it. The variable exists only to
// carry the registration, which is why it is marked as possibly unused.
[[maybe_unused]] const bool described =
    (Classes::Register("GameItemHelper", typeid(GameItemHelper),
                       [](ClassInfo& info) {
                           detail::DescribeInto<GameItemHelper>(info);
                           // GetAttrValueStr is missing from the list in Describe because its
                           // first argument may be a number or a record. It is added here as a
                           // function that receives the raw values.
                           info.methods.push_back({"GetAttrValueStr", &AttributeText, true});
                       }),
     true);
}  // namespace

// Ties each quoted name to the function behind it. The quoted name is what scripts call: changing
// it breaks them, while the C++ function can be renamed freely as long as the string stays. Most
// entries hand over the function's address directly. GetPageValue goes through a lambda that fixes
// its parameter as one int, and GetStrWithColor leads to Coloured, which picks the overload from
// the text of the colour. A function that takes several kinds of argument under one name does not
// fit this list and belongs beside AttributeText in the registration above. The groups only order
// the text; scripts see them all under GameItemHelper.
void GameItemHelper::Describe(Class<GameItemHelper>& c) {
    // Texts and numbers.
    c.function(
         "GetPageValue", +[](int id) { return GetPageValue(id); })
        .function("GetStrWithColor", &Coloured)
        .function("GetConfigValue", &GetConfigValue)
        .function("GetConfigValueInt", &GetConfigValueInt)
        .function("GetStringColorByQuality", &GetStringColorByQuality)
        .function("GetItemNameColorByItemId", &GetItemNameColorByItemId)
        .function("GetColorStr", &GetColorStr)
        .function("LongNumToStr", &LongNumToStr)
        .function("GetConfirmTitleStr", &GetConfirmTitleStr)
        .function("GetSlotStr", &GetSlotStr)
        .function("GetNameByType", &GetNameByType)
        .function("GetMapDifficultyName", &GetMapDifficultyName)
        .function("GetAttrValueStrWithArea", &GetAttrValueStrWithArea)
        .function("GetAttrValueStrWithArea2", &GetAttrValueStrWithArea2)
        .function("GetAttrType", &GetAttrType);
    // Pictures and tints.
    c.function("GetQualityPath", &GetQualityPath)
        .function("GetShopQualityPath", &GetShopQualityPath)
        .function("GetQualityFlagStr", &GetQualityFlagStr)
        .function("GetQualityGemFlagStr", &GetQualityGemFlagStr)
        .function("GetSlotFlagStr", &GetSlotFlagStr)
        .function("GetNumImg", &GetNumImg)
        .function("GetMapDifficultyIcon", &GetMapDifficultyIcon)
        .function("GetPetStarStackColor", &GetPetStarStackColor)
        .function("GetPetTalentQualityStr", &GetPetTalentQualityStr)
        .function("GetPetTalentTagStr", &GetPetTalentTagStr)
        .function("GetPetQualityStr", &GetPetQualityStr)
        .function("GetPetTalentQualityFrameStr", &GetPetTalentQualityFrameStr)
        .function("GetAwakenStr", &GetAwakenStr)
        .function("GetPetQuality", &GetPetQuality)
        .function("GetPetQualityTag", &GetPetQualityTag)
        .function("GetSkillColorSmall", &GetSkillColorSmall)
        .function("GetSkillColorBig", &GetSkillColorBig)
        .function("GetEquipStageIcon", &GetEquipStageIcon)
        .function("GetImageColor", &GetImageColor)
        .function("GetPetQualityColor", &GetPetQualityColor)
        .function("GetSkillColorByQuality", &GetSkillColorByQuality)
        .function("GetEquialQualityColor", &GetEquialQualityColor)
        .function("GetEquialSkillColor", &GetEquialSkillColor)
        .function("Slot2SkillIndex", &Slot2SkillIndex);
    // Random picks, costs and what is unlocked.
    c.function("GetRandomNum", &GetRandomNum)
        .function("GetListTable", &GetListTable)
        .function("GetMapBoxRandom", &GetMapBoxRandom)
        .function("GetHoleByRate", &GetHoleByRate)
        .function("GetSkillHoleColor", &GetSkillHoleColor)
        .function("ItemMapToMap", &ItemMapToMap)
        .function("GetRandomCoin", &GetRandomCoin)
        .function("GetGemCostMoney", &GetGemCostMoney)
        .function("GetMaterialCostMoney", &GetMaterialCostMoney)
        .function("GetChipCompNum", &GetChipCompNum)
        .function("GetMaterialCompNum", &GetMaterialCompNum)
        .function("GetChipGoal", &GetChipGoal)
        .function("GetMaterialGoal", &GetMaterialGoal)
        .function("GetFitEnhanceStone", &GetFitEnhanceStone)
        .function("GetWoerStoneNum", &GetWoerStoneNum)
        .function("GetWoerColorHoleStoneNum", &GetWoerColorHoleStoneNum)
        .function("GetTouchStoneNumBuQuality", &GetTouchStoneNumBuQuality)
        .function("GetWashStoneNumBuQuality", &GetWashStoneNumBuQuality)
        .function("GetOfflineMapCostTime", &GetOfflineMapCostTime)
        .function("GetAffixNumByQuality", &GetAffixNumByQuality)
        .function("CheckFuncUnlock", &CheckFuncUnlock)
        .function("GetFuncUnlockTip", &GetFuncUnlockTip)
        .function("GetFuncUnlockStr", &GetFuncUnlockStr)
        .function("GetEquipSlotSkill", &GetEquipSlotSkill)
        .function("JudegCanImproveSkill", &JudegCanImproveSkill);
    // Dates.
    c.function("DateToStringDay", &DateToStringDay)
        .function("DateToString", &DateToString)
        .function("StringToDate", &StringToDate)
        .function("DateToSeconds", &DateToSeconds)
        .function("DateDiffSeconds", &DateDiffSeconds);
    // The rest.
    c.function("C2Fahrenheit", &C2Fahrenheit)
        .function("Fahrenheit2C", &Fahrenheit2C)
        .function("CheckIDRex", &CheckIDRex)
        .function("CheckNameRex", &CheckNameRex)
        .function("CalculateAge", &CalculateAge)
        .function("PlatMoneySymbol", &PlatMoneySymbol)
        .function("PlatMoneyStr", &PlatMoneyStr)
        .function("GetQQGroup", &GetQQGroup)
        .function("GetRandomKey", &GetRandomKey)
        .function("GetRandomString", &GetRandomString);
}
