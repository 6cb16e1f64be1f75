#pragma once
// Texts, colours and pictures, drops, costs and dates: the rules that pages and the authority share. One source file
// for each section.
#include <optional>
#include <string>
#include <string_view>

#include "engine/base/Math.h"
#include "engine/base/Rec.h"
#include "game/core/types/DateTime.h"
#include "game/core/types/SGAttrInfo.h"
#include "game/core/types/SGReward.h"
#include "game/core/types/TableEnums.h"
#include "game/core/types/TextColor.h"

template <class T>
class Class;
struct ResDropData;
struct ResEquipData;
struct ResItemData;
struct ResMapData;
struct SGRoleSlotDataCS;

class GameItemHelper {
public:
    static void Describe(Class<GameItemHelper>& c);

    // Texts and numbers of the tables (GameItemHelperTexts.cpp). A text that is missing reads as "#id".
    static const std::string& GetPageValue(int id);
    static float GetConfigValue(std::uint32_t id);  // 0 when it is missing
    static int GetConfigValueInt(std::uint32_t id);
    static std::string GetStrWithColor(std::string_view text, TextColor color);  // empty when there is no such colour
    static std::string GetStrWithColor(std::string_view text, std::string_view hex);
    static std::string GetStringColorByQuality(std::string_view text, int quality);
    static std::string GetItemNameColorByItemId(std::uint32_t itemId);
    static std::string GetColorStr(TextColor quality);                           // the colour's name in that colour
    static std::string LongNumToStr(std::uint64_t number, std::uint64_t limit);  // shortened from the limit upwards
    static int GetConfirmTitleStr(ConfirmTitleStr caption);                      // page text id
    static std::string GetSlotStr(int slot);
    static std::string GetNameByType(ItemType type);
    static std::string GetMapDifficultyName(int difficulty);

    // Values of attributes in words (GameItemHelperTexts.cpp).
    static std::string GetAttrValueStr(SGAttrEnum id, float value);
    static std::string GetAttrValueStr(const SGAttrInfo& attr, SGAttrEnum id);
    static std::string GetAttrValueStrWithArea(SGAttrEnum id, float value);  // with the attribute's bounds behind it
    // The value held between the bounds, and the raw one behind it. A bound of 0 is that of the attribute.
    static std::string GetAttrValueStrWithArea2(SGAttrEnum id, float value, float min = 0, float max = 0);
    static AttrTypeEnum GetAttrType(SGAttrEnum id);

    // Pictures, by their game resource, and tints (GameItemHelperImages.cpp).
    static std::uint32_t GetQualityPath(int quality);
    static std::uint32_t GetShopQualityPath(int quality);
    static std::uint32_t GetQualityFlagStr(int quality);
    static std::uint32_t GetQualityGemFlagStr(int quality);
    static std::uint32_t GetSlotFlagStr(int slot);
    static std::uint32_t GetNumImg(int number);
    static std::uint32_t GetMapDifficultyIcon(int difficulty);
    static std::uint32_t GetPetStarStackColor(int stack);
    static std::uint32_t GetPetTalentQualityStr(int quality);
    static std::uint32_t GetPetTalentTagStr(int valueType);
    static std::uint32_t GetPetQualityStr(int quality);
    static std::uint32_t GetPetTalentQualityFrameStr(int quality);
    static std::uint32_t GetAwakenStr(bool unlocked);
    static std::uint32_t GetPetQuality(int quality);
    static std::uint32_t GetPetQualityTag(int quality);
    static std::uint32_t GetSkillColorSmall(int holeColor);
    static std::uint32_t GetSkillColorBig(int holeColor);
    static std::uint32_t GetSkillType(const ResItemData& skill);
    static std::uint32_t GetBattleSkillType(const ResItemData& skill);
    static std::uint32_t GetEquipStageIcon(bool isBoss, int stage);
    static Color GetImageColor(int quality);
    static Color GetPetQualityColor(int quality);
    static SkillHoleColor GetSkillColorByQuality(int quality);
    static int GetEquialQualityColor(SkillHoleColor color);
    static SkillHoleColor GetEquialSkillColor(std::uint32_t color) { return SkillHoleColor(color); }
    static int Slot2SkillIndex(int slot);

    // Drops and other random picks (GameItemHelperDrops.cpp). Every roll ends, also against rows that cannot be met.
    // `countRate` above 0 lets random counts begin at that share of the greatest one.
    static List<SGReward> GetOneDrop(std::uint32_t dropId, bool randomCount, float countRate);
    static List<SGReward> GetDropRoundTable(std::uint32_t dropId);
    static std::optional<SGDropItem> GetRoundTableIndex(const List<SGDropItem>& entries);  // by weight
    // What a monster or a map drops: each entry names a drop table, and at most `max` lines are kept. CalDrops rolls
    // once and ignores `min`, so it may give nothing; CalDropsLoop rolls until it has `min` lines.
    static List<SGReward> CalDrops(const List<SGDropItem>& drops, const ResMapData& map, float rate, int min, int max);
    static List<SGReward> CalDropsLoop(const List<SGDropItem>& drops, const ResMapData& map, float rate, int min,
                                       int max);
    static List<SGDropItem> CalDropTab(const ResMapData& map, const ResDropData& drop);
    static List<SGReward> CalDropTabWhile(const ResMapData& map, std::uint32_t dropId, bool randomCount);
    static List<SGReward> CallDropTabOne(const ResMapData& map, std::uint32_t dropId, bool randomCount);
    static bool CheckDropPeriodId(const ResDropData& drop);
    static void GetRandomItemInList(List<SGReward>& rewards, int goal);  // removes random ones down to the goal
    static List<SGReward> CombineList(const List<SGReward>& rewards);    // one line for each item that stacks
    static int GetRandomNum(int min, int max);                           // both included
    static int GetListTable(const List<int>& weights);                   // the picked weight itself, or -1
    static int GetMapBoxRandom();
    static int GetHoleByRate(int maxHoles);
    static List<std::uint32_t> GetSkillHoleColor(int holes, SGAttrEnum heroKind);
    static SkillHoleColor GetColorRate(SGAttrEnum heroKind);
    static std::uint32_t ItemMapToMap(std::uint32_t itemId);
    static int GetRandomCoin() { return 300; }  // not random, despite the name

    // Costs and counts of crafting, and what is unlocked (GameItemHelperCosts.cpp). 0 where nothing can be made.
    static std::uint64_t GetGemCostMoney(int gemStage);
    static std::uint64_t GetMaterialCostMoney(std::uint32_t itemId);
    static int GetChipCompNum(std::uint32_t itemId);
    static int GetMaterialCompNum(std::uint32_t itemId);
    static std::uint32_t GetChipGoal(std::uint32_t itemId);
    static std::uint32_t GetMaterialGoal(std::uint32_t itemId) { return itemId + 1000; }
    static std::uint32_t GetFitEnhanceStone(int slot);
    static int GetWoerStoneNum(int blights);           // stones for one use, by how often the piece was blighted
    static int GetWoerColorHoleStoneNum(int blights);  // the same for socket and dye stones
    static int GetTouchStoneNumBuQuality(int quality);
    static int GetWashStoneNumBuQuality(int quality);
    static int GetTouchItemQuality(int quality);  // a new quality at random
    static int GetTouchEquipQuality(int quality);
    static int GetOfflineMapCostTime(int quality);  // minutes
    static int GetAffixNumByQuality(int quality);
    static bool CheckFuncUnlock(std::uint32_t functionId);
    static std::string GetFuncUnlockTip(std::uint32_t functionId);
    static std::string GetFuncUnlockStr(std::uint32_t functionId, int pageId);
    static Rec<SGRoleSlotDataCS> CreateNewOne(int roleIndex, int slot);
    static bool JudgeCanPutSkill(const Rec<ResEquipData>& equip);
    static ItemType GetEquipSlotSkill(int slot);
    static bool JudegCanImproveSkill(std::uint32_t skillId);

    // Dates, and the checks of the identity form (GameItemHelperDates.cpp). A stored date is DateTime::ToBinary.
    static bool BeyondNow(DateTime now, std::int64_t lastDie, double spawnSeconds);  // the wait is over
    // Both: the seconds left of `spawnSeconds` counted from `lastDie`; below 0 when they have passed.
    static double GetLastSeconds(DateTime now, std::int64_t lastDie, double spawnSeconds);
    static double GetLaseSeconds(DateTime now, std::int64_t lastDie, double spawnSeconds);
    // Hours left, despite the name: whole ones, and a fraction in the last.
    static double GetLastSeconds(DateTime now, DateTime end);
    static std::string GetPartyLastTime(DateTime end);
    // Whether `now` lies between the two, neither included.
    static bool CompareDateTime(DateTime now, DateTime start, DateTime end) { return start < now && now < end; }
    static std::string DateToStringDay(DateTime date) { return date.DayText(); }
    static std::string DateToString(DateTime date) { return date.Text(); }
    static DateTime StringToDate(std::string_view text);  // no date when it is none
    static double DateToSeconds(DateTime date) { return date.Seconds(); }
    static double DateDiffSeconds(DateTime from, DateTime to) { return to - from; }
    // Seconds since 1970 give a date, but an int is a length of time.
    static DateTime SecondsToDate(double seconds) { return DateTime::FromSeconds(seconds); }
    static DateTime SecondsToDate(std::int64_t seconds) { return DateTime::FromSeconds(double(seconds)); }
    static DateTime SecondsToDate(std::uint32_t seconds) { return DateTime::FromSeconds(seconds); }
    static GameDateTime SecondsToDate(int seconds);
    static GameDateTime MinutesToDate(int minutes, bool showDays);
    static double CalDateDiff(DateTime a, DateTime b);  // hours
    static float C2Fahrenheit(float celsius) { return celsius * 1.8f + 32; }
    static float Fahrenheit2C(float fahrenheit) { return (fahrenheit - 32) * 0.5555556f; }
    static bool CheckIDRex(std::string_view text);
    static bool CheckNameRex(std::string_view text);
    static int CalculateAge(std::string_view birthDate);
    static std::string PlatMoneySymbol();
    static std::string PlatMoneyStr(float amount);
    static std::string GetQQGroup();

    // Random keys and the cipher of the save files (game/core/records/GameItemHelperCipher.cpp).
    static std::string GetRandomKey(int length);
    static std::string GetRandomString();
    static std::string EncryptString(std::string_view plain, std::string_view key);   // upper-case hexadecimal
    static std::string DecryptString(std::string_view cipher, std::string_view key);  // "error" when it fails
};
