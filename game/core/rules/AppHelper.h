#pragma once
// Fixed ids, and what every subsystem asks about items, skills, affixes and rewards. One source file for each section.
#include <map>
#include <span>
#include <string>

#include "engine/base/Math.h"
#include "game/core/tables/ResGroupData.h"
#include "game/core/types/SGAttrInfo.h"

template <class T>
class Class;
class PlayerState;
struct ResEquipAffixData;
struct ResEquipData;
struct ResExpData;
struct ResHeroSkinData;
struct ResItemData;
struct ResMapAffixData;
struct ResMapData;
struct ResSkillStoneData;
struct ResSlotAttrData;
struct ResTalentData;
struct SGItemOneCS;
struct SGSkillDataOneCS;
struct SGSkillDetailDataCS;

using AffixLines = List<Rec<SGKeyValue>>;  // the affixes of a piece of equipment, one line for each attribute group
using AffixList = List<Rec<ResEquipAffixData>>;

class AppHelper {
public:
#define ID(name, id) static constexpr std::uint32_t name = id;
#define TIERS(name, last) ID(name##_1, 210000 + last) ID(name##_2, 211000 + last) ID(name##_3, 212000 + last)
#include "game/core/rules/Ids.inc"
#undef TIERS
#undef ID
    static constexpr int OnlineDuration = 1;
    static constexpr int BackupFileDuration = 300, BackupFileDurationMax = 600;  // seconds between backups, at random
    static constexpr const char* DropPref = "DropCS";                            // preference of the temporary drop bag
    static constexpr const char* dropName = "dropItem";
    static constexpr const char* achieveRed = "achieveRed";
    static constexpr const char* dayTaskRed = "dayTaskRed";
    static constexpr float bossAppearDistance = 10, camRotateDistance = 10;
    static constexpr int skillEnhCoin = 10000;
    static constexpr int skillQualityStoneNum = 10, skillQualityBookNum = 5;  // materials of one step of skill quality
    static constexpr float ExSkillPointByKillMonster = 0.5f;
    static constexpr float LevelDamExRate = 0.1f;                   // damage per monster level
    static constexpr float ChapterGap2 = 0.4f, ChapterGap3 = 0.8f;  // drop rate lost 20 and 40 levels above the map
    static constexpr Color DamColor{1, 171 / 255.f, 67 / 255.f, 1};
    static constexpr Color mDamColor{69 / 255.f, 191 / 255.f, 239 / 255.f, 1};
    static const List<std::uint32_t> bossAreaIds;
    // Numbers of named layers.
    static int Layer_UI();
    static int Layer_UITop();
    static int Layer_Battled();
    static int Layer_Boss();
    static void Describe(Class<AppHelper>& c);

    // Kinds of ids (AppHelperTypes.cpp).
    static bool IsBaseSkill(std::uint32_t id) { return id == baseSkill; }
    static bool CheckIsSkillAttack(std::uint32_t id) { return id == baseSkill; }
    static bool IsCoinType(std::uint32_t id) { return id == coin_stone || id == exp_stone || id == gold_stone; }
    static TriggerIdEnum GetTriggerIdEnum(std::uint32_t groupId);  // for ids of attribute groups only
    static std::uint32_t GetTravelSkillByEquipType(SGAttrEnum heroKind);
    static bool CheckWeaponSkill(EquipType weapon, std::uint32_t skillId);
    static std::uint32_t GetConvertMapId(std::uint32_t mapId, int offset);
    static std::uint32_t GetMapId(const ResMapData& map);
    static int GetCurMapMonsterLevel();

    // Tag lists; order and repeats do not count (AppHelperTypes.cpp).
    static bool CheckTagContain(std::span<const int> tags, int tag);
    static bool CheckTagContain(std::span<const int> skillTags, std::span<const int> impactTags);  // all of them
    // The same, but anything acts on a skill without tags.
    static bool CheckImpactTags(std::span<const int> skillTags, std::span<const int> impactTags);
    static bool CheckTagEqual(std::span<const int> a, std::span<const int> b);

    // Records by id; empty when there is none (AppHelperTables.cpp).
    static Rec<ResItemData> GetItemData(std::uint32_t id);
    static Rec<ResEquipData> GetEquipData(std::uint32_t id);
    static Rec<ResEquipAffixData> GetEquipAffixData(std::uint32_t id);
    static Rec<ResExpData> GetExpData(std::uint32_t level);
    static Rec<ResMapAffixData> GetMapAffixData(std::uint32_t id);
    static Rec<ResTalentData> GetTalentData(std::uint32_t id);
    static Rec<ResSlotAttrData> GetSlotAttr(ItemSlot slot);
    static Rec<ResMapData> GetLastMainMapData(std::uint32_t mapId);  // the one before it on the main line
    static std::uint32_t GetLastMainMapId(std::uint32_t mapId);      // the first one when there is none

    // Made once at the start from the tables (AppHelperTables.cpp).
    using DayLimits = List<std::pair<std::uint32_t, int>>;  // item and its fortifyings a day, in the table's order
    struct HeroSkins {
        std::uint32_t hero;
        List<Rec<ResHeroSkinData>> skins;
    };
    inline static DayLimits fortItemOne, fortItemTwo, fortItemThree, fortMapOne, fortMapTwo, fortMapThree;
    inline static List<std::uint32_t> smeltMaterials, smeltMaps;
    inline static List<HeroSkins> heroSkinsDict;  // playable heroes in the order of their table
    static void CacheTab();
    static void CacheItemTab();
    static void CacheEquipaffix();
    static void CacheHeroModels();

    // Affixes of equipment: their lines, and which ones a piece may get (AppHelperAffixes.cpp).
    static Rec<ResGroupData> GetEquipBuffGroupCache(const ResEquipAffixData& affix, int index);
    static Rec<ResGroupData> GetEquipBuffGroupCache(std::uint32_t affixId, int index);
    static List<std::uint32_t> GetEquipAffixList(const AffixLines& lines);  // one id for each affix
    static Rec<SGKeyValue> GetEquipAffixByIndex(const AffixLines& lines, int index);
    static const AffixList& GetequipAffixBySlot(ItemSlot slot);
    static AffixList GetSlotEquipAffixs(ItemSlot slot, EquipType type, std::uint32_t level, int quality);
    // Candidates for a roll: affixes that suit another kind of hero come less often. `global` ignores the quality.
    static AffixList GetEquipAffixs(ItemSlot slot, EquipType type, SGAttrEnum heroKind, std::uint32_t level,
                                    std::uint32_t quality, AffixPosEnum position, bool global);
    static AffixList GetEquipAffixList(const ResEquipData& equip, std::uint32_t level, std::uint32_t quality,
                                       AffixPosEnum position, bool global);

    // The groups of a skill with its assists (AppHelperSkills.cpp).
    static bool CheckMainSkillCanBeAssitedByAssetSkillWithTags(const ResSkillStoneData& assist,
                                                               const ResSkillStoneData& main);
    static bool CheckMainSkillCanBeAssitedByAssetSkillWithId(int slot, std::uint32_t skillId);
    // Adds the groups of the slot's main skill and of the assists that suit it, and the ids of those.
    static void GetSkillAffixs(const SGSkillDetailDataCS& detail, GroupList& groups, List<std::uint32_t>& assists,
                               const PlayerState& player);
    static void GetSkillAffixs(const SGSkillDetailDataCS& detail, GroupList& groups, List<std::uint32_t>& assists);
    static void CombineSkillAffix(GroupList& groups, const ResSkillStoneData& stone, std::uint32_t level,
                                  std::uint32_t quality);
    static void CombineSkillAffix(GroupList& groups, std::uint32_t skillId, std::uint32_t level, std::uint32_t quality);

    // Groups in words, a line each (AppHelperTexts.cpp).
    static std::string GetbuffgroupDesc(const GroupList& groups, int level, int quality);
    static std::string GetSkillsDesc(const SGSkillDetailDataCS& detail);
    static std::string GetOneSkillDesc(std::uint32_t itemId, const Rec<SGSkillDataOneCS>& owned);
    struct Growth {
        std::string perLevel, perQuality;
    };
    static Growth GetSkillNextLvAttr(std::uint32_t itemId, const Rec<SGSkillDataOneCS>& owned);
    static std::string CalAffixsToStr(const AffixLines& lines);
    static std::string GetEquipAffixStr(const SGItemOneCS& item, const AffixLines& lines, std::uint32_t affixId);
    static std::string GetEquipWashAffixStr(const SGItemOneCS& item);

    // Random items and map affixes, and what packages hold (AppHelperRewards.cpp).
    static List<std::uint32_t> GetRandomAllItemPool(ItemType type, int minLevel, int maxLevel, std::uint32_t quality,
                                                    int bossEquip);
    static List<std::uint32_t> GetRandomItemsPool(ItemType type, int count, int minLevel, int maxLevel,
                                                  std::uint32_t quality, int bossEquip);
    static List<std::uint32_t> GetRandomMapsPool(ItemType type, int count, int minLevel, int maxLevel,
                                                 std::uint32_t quality);
    static std::uint32_t GetRandomOneItemPool(ItemType type, int minLevel, int maxLevel, std::uint32_t quality);
    static AffixLines GetMapAffixList(int mapLevel, std::uint32_t quality, int most, bool box, bool levelUp);
    static List<SGReward> Unpack(const ResItemData& item, std::int64_t count, std::uint32_t quality);
    static List<SGReward> UnpackRewards(const List<SGReward>& rewards);
    static List<SGReward> GetOnlineRewards(std::uint32_t begin, std::uint32_t end);  // minutes
    static List<SGReward> GetRandomRewards(std::uint32_t total);
    static List<SGReward> GetDailyAchieveRewards(std::uint32_t box);  // 0 to 4; rolled once in a run

private:
    inline static std::map<ItemType, List<Rec<ResItemData>>> itemDict;  // all that random pools may give
    inline static std::map<ItemSlot, AffixList> equipAffixDict;
    inline static List<List<SGReward>> dayRewards;
};
