/*
 * Works out what crafting costs and yields, rolls new qualities and tells what the player has
 * unlocked. Most amounts stand in the tables: a method turns a quality, stage, count or item into
 * the id of a control value, and GetConfigValueInt reads it. An id of 0 means that there is
 * nothing to read, and the method then gives its own default. Chips and materials carry their
 * grade in the thousands of the item id and their kind in the last three digits, on which the
 * look-ups by item rest.
 */
#include "engine/base/Format.h"
#include "game/core/records/SGItemOneCS.h"
#include "game/core/records/SGRoleSlotDataCS.h"
#include "game/core/records/SGSkillDataOneCS.h"
#include "game/core/rules/AppHelper.h"
#include "game/core/rules/GameItemHelper.h"
#include "game/core/rules/IdTables.h"
#include "game/core/rules/PlayerState.h"
#include "game/core/rules/SkillSteps.h"
#include "game/core/tables/Growth.h"
#include "game/core/tables/Items.h"
#include "game/core/tables/Maps.h"
#include "game/core/tables/Stories.h"
#include "game/core/tables/TableResMgr.h"
#include "game/core/types/LogOnce.h"

namespace {
using App = AppHelper;

constexpr int lockedFunctionText = 100073;

// Runs of control values: the value for a quality, stage or count is so many after the named one.
constexpr std::uint32_t touchStonesByQuality = 115;
constexpr std::uint32_t gemCoinsByStage = 300;
constexpr std::uint32_t chipsByKind = 401;
constexpr std::uint32_t washStonesByQuality = 1700;
constexpr std::uint32_t blightStonesByBlights = 1801;
constexpr std::uint32_t socketStonesByBlights = 1901;
// The same control value as for touch quality 3, 115 + 3. Wash stones fall back on it as well.
constexpr std::uint32_t stonesOfOtherQualities = 118;
// Seconds that a hosted map takes.
constexpr std::uint32_t pinkMapSeconds = 1002;
constexpr std::uint32_t blueMapSeconds = 1003;
constexpr std::uint32_t greenMapSeconds = 1004;
constexpr std::uint32_t whiteMapSeconds = 1005;

// Materials: the same one of the next grade is `gradeStep` further on.
constexpr std::uint32_t gradeStep = 1000;
// Ids of the first grade. GetMaterialCompNum takes anything above the last one for the second
// grade.
constexpr std::uint32_t firstMaterial = 210001, lastMaterial = 210048;
// The pattern that lifts the limit of each slot, from the head on.
constexpr std::initializer_list<std::uint32_t> slotPatterns = {210041, 210044, 210045, 210046,
                                                               210048, 210047, 210043, 210042};

// Control values that hold for several materials.
struct MaterialConfig {
    std::uint32_t config;
    List<std::uint32_t> materials;
};
// The first entry that contains the material wins, so a material should stand in one entry only. 0
// means that none does.
std::uint32_t ConfigOf(std::span<const MaterialConfig> configs, std::uint32_t material) {
    for (const MaterialConfig& config : configs)
        if (config.materials.Contains(material)) return config.config;
    return 0;
}

// What compounding costs, by item.
const MaterialConfig materialCosts[] = {
    {1501, {App::ticket_guji_1, App::ticket_shenqi_1, App::ticket_wujin_1, App::ticket_yuzhe}},
    {1502, {App::ticket_guji_2, App::ticket_shenqi_2, App::ticket_wujin_2}},
    {1503, {App::enh_stone}},
    {1504, {App::enh_stone + gradeStep}},
    {1505,
     {App::map_wash_stone_1, App::chaos_stone_1, App::touch_stone_1, App::lock_stone_1, App::wave_stone_1,
      App::lock2_stone_1}},
    {1506,
     {App::map_wash_stone_2, App::chaos_stone_2, App::touch_stone_2, App::lock_stone_2, App::wave_stone_2,
      App::lock2_stone_2}},
    {1507, {App::hole_stone_1, App::color_stone_1}},
    {1508, {App::hole_stone_2, App::color_stone_2}},
    {1509, {App::enh_stone2}},
    {1510, {App::enh_stone2 + gradeStep}},
    {1511, {App::woer_stone_1}},
    {1512, {App::woer_stone_2}},
};

// How many make one of the next grade, by the distance from the first material of the grade.
const MaterialConfig materialCounts[] = {
    {1401, {4, 17, 18}},                           // passes
    {1402, {3, 8, 12, 14, 15, 20, 22, 33, 34}},    // stones
    {1403, {37, 40, 41, 42, 43, 44, 45, 46, 47}},  // blight stones and patterns
    {1404, {0}},                                   // whetstones
};

// The stones that chips make, by the last digits of the chip and its grade.
constexpr std::uint32_t firstChip = 24, lastChip = 33;
// Rows are kinds and columns are grades; 0 means that nothing can be made. Row 8 is empty but has
// to stay, since it keeps the last row at kind 9.
const std::uint32_t chipGoals[][3] = {
    {App::map_wash_stone_1, App::map_wash_stone_2, App::map_wash_stone_3},
    {App::gem_stone, 0, 0},
    {App::chaos_stone_1, App::chaos_stone_2, App::chaos_stone_3},
    {App::touch_stone_1, App::touch_stone_2, App::touch_stone_3},
    {App::recast_stone_1, App::recast_stone_2, App::recast_stone_3},
    {App::lock_stone_1, App::lock_stone_2, App::lock_stone_3},
    {App::wave_stone_1, App::wave_stone_2, App::wave_stone_3},
    {App::hole_stone_1, App::hole_stone_2, App::hole_stone_3},
    {0, 0, 0},
    {App::lock2_stone_1, App::lock2_stone_2, App::lock2_stone_3},
};

struct Chip {
    std::uint32_t kind, grade;  // both from 0
};
std::optional<Chip> ReadChip(std::uint32_t itemId) {
    // The numbers are unsigned, so an id below 210000 wraps round to a huge grade and fails the
    // same test as one that is too high. 211026 has grade 211 - 210 = 1 and last digits 26, which
    // is kind 2: the second chaos stone.
    const std::uint32_t grade = itemId / gradeStep - firstMaterial / gradeStep, last = itemId % gradeStep;
    if (grade > 2 || last < firstChip || last > lastChip) return {};
    return Chip{last - firstChip, grade};
}

// The quality that a touch gives: the first step whose control value reaches a roll of 1 to 100.
struct TouchStep {
    std::uint32_t config;
    int quality;
};
// `from` is the quality before the touch, and `otherwise` is the result when the roll lies above
// every step. The control values of the steps have to rise, or a later step could not be reached.
struct TouchRule {
    int from;
    std::initializer_list<TouchStep> steps;
    int otherwise;
};
// No rule here or in touchEquip names its own quality as a result, so a piece that has a rule
// always changes.
const TouchRule touchItem[] = {
    {1, {{1601, 2}, {1602, 3}, {1603, 4}}, 5},
    {2, {{1604, 1}, {1605, 3}, {1606, 4}}, 5},
    {3, {{1607, 2}, {1609, 4}}, 5},
};
const TouchRule touchEquip[] = {
    {1, {{1611, 2}, {1612, 3}}, 4},
    {2, {{1613, 1}, {1614, 3}}, 4},
    {3, {{1615, 2}}, 4},
};

// One roll serves all steps, so their control values are running totals and not single chances. If
// two steps held 40 and 70, a roll of 55 would miss the first and take the second, which thus has
// a chance of 30 in 100. A quality without a rule comes back unchanged.
int Touch(std::span<const TouchRule> rules, int quality) {
    const int roll = GameItemHelper::GetRandomNum(1, 100);
    for (const TouchRule& rule : rules) {
        if (rule.from != quality) continue;
        for (const TouchStep& step : rule.steps)
            if (roll <= GameItemHelper::GetConfigValueInt(step.config)) return step.quality;
        return rule.otherwise;
    }
    return quality;
}

std::uint64_t Price(std::uint32_t config) {
    // A negative control value is raised to 0 first, as the unsigned type would turn it into an
    // enormous price.
    return config ? std::uint64_t(std::max(0, GameItemHelper::GetConfigValueInt(config))) : 0;
}

constexpr ItemSlot bare[] = {ItemSlot::E_Head, ItemSlot::E_Hand, ItemSlot::E_Leg};  // slots without skills
}  // namespace

std::uint64_t GameItemHelper::GetGemCostMoney(int gemStage) {
    // Stage 4 reads control value 304. Stages outside 1 to 19 get id 0 and so a price of 0.
    return Price(PickRange(gemCoinsByStage, gemStage, 1, 19, 0u));
}
std::uint64_t GameItemHelper::GetMaterialCostMoney(std::uint32_t itemId) {
    return Price(ConfigOf(materialCosts, itemId));
}

int GameItemHelper::GetChipCompNum(std::uint32_t itemId) {
    auto chip = ReadChip(itemId);
    if (!chip || !chipGoals[chip->kind][chip->grade]) return 0;
    constexpr std::uint32_t unusedKind = 8;  // has no control value
    // Kinds behind the gap move down by one: kind 7 reads 408 and kind 9 reads 409.
    return GetConfigValueInt(chipsByKind + chip->kind - (chip->kind > unusedKind ? 1 : 0));
}

std::uint32_t GameItemHelper::GetChipGoal(std::uint32_t itemId) {
    auto chip = ReadChip(itemId);
    return chip ? chipGoals[chip->kind][chip->grade] : 0;
}

int GameItemHelper::GetMaterialCompNum(std::uint32_t itemId) {
    // Brings both grades to the same place: 210004 and 211004 both give 3. A third grade such as
    // 212004 gives 1003, and an id below the first material wraps round to a huge number; neither
    // is in a list, so the result is 0.
    const std::uint32_t place = itemId - firstMaterial - (itemId > lastMaterial ? gradeStep : 0);
    const std::uint32_t config = ConfigOf(materialCounts, place);
    return config ? GetConfigValueInt(config) : 0;
}

std::uint32_t GameItemHelper::GetFitEnhanceStone(int slot) { return Pick(slotPatterns, slot, 1, 0u); }

int GameItemHelper::GetWoerStoneNum(int blights) {
    // Counts outside 0 to 2 read the value for 0 blights; the socket stones below do the same
    // outside 0 to 3.
    return GetConfigValueInt(PickRange(blightStonesByBlights, blights, 0, 2, blightStonesByBlights));
}
int GameItemHelper::GetWoerColorHoleStoneNum(int blights) {
    return GetConfigValueInt(PickRange(socketStonesByBlights, blights, 0, 3, socketStonesByBlights));
}
int GameItemHelper::GetTouchStoneNumBuQuality(int quality) {
    return GetConfigValueInt(PickRange(touchStonesByQuality, quality, 1, 3, stonesOfOtherQualities));
}
int GameItemHelper::GetWashStoneNumBuQuality(int quality) {
    return GetConfigValueInt(PickRange(washStonesByQuality, quality, 1, 5, stonesOfOtherQualities));
}
int GameItemHelper::GetTouchItemQuality(int quality) { return Touch(touchItem, quality); }
int GameItemHelper::GetTouchEquipQuality(int quality) { return Touch(touchEquip, quality); }

int GameItemHelper::GetOfflineMapCostTime(int quality) {
    const std::uint32_t config =
        Pick({whiteMapSeconds, greenMapSeconds, blueMapSeconds, pinkMapSeconds}, quality, 1, 0u);
    // The division drops the rest, so 1799 seconds give 29 minutes. A quality outside the list
    // takes 1 minute.
    return config ? GetConfigValueInt(config) / 60 : 1;
}

// The list starts at quality 2: 2 gives two affixes, 3 gives four, and 4 to 6 give six. Other
// qualities get one.
int GameItemHelper::GetAffixNumByQuality(int quality) { return Pick({2, 4, 6, 6, 6}, quality, 2, 1); }

bool GameItemHelper::CheckFuncUnlock(std::uint32_t functionId) {
    auto function = GetRecordById<ResFuncUnlockData>(functionId);
    const std::uint32_t map = function ? function->tab_data.unlock_map : 0;
    // Map ids are compared as numbers, so they have to rise in the order of play. The player must
    // be past the unlocking map; standing on it is not enough. Without a row for the function or
    // its map, the function stays locked.
    return map != 0 && GetRecordById<ResMapData>(map) && PlayerState::Current().GetMainMapId() > map;
}

std::string GameItemHelper::GetFuncUnlockTip(std::uint32_t functionId) {
    auto function = GetRecordById<ResFuncUnlockData>(functionId);
    return function ? GetFuncUnlockStr(functionId, int(function->tab_data.message_tip)) : std::string();
}

std::string GameItemHelper::GetFuncUnlockStr(std::uint32_t functionId, int pageId) {
    auto function = GetRecordById<ResFuncUnlockData>(functionId);
    if (!function) return {};
    auto map = GetRecordById<ResMapData>(function->tab_data.unlock_map);
    // The page text is a pattern that takes the map's chapter and gate. Without a map row there is
    // nothing to put in, so a fixed text is used.
    return map ? Format(GetPageValue(pageId), map->data.chapter, map->data.gate) : GetPageValue(lockedFunctionText);
}

Rec<SGRoleSlotDataCS> GameItemHelper::CreateNewOne(int roleIndex, int slot) {
    // Each call makes its own item and skill records, so that changing one slot does not change
    // another.
    auto created = Rec<SGRoleSlotDataCS>::Make();
    created->index = roleIndex;
    created->slot = slot;
    created->one = Rec<SGItemOneCS>::Make();
    created->gem_lst = {0, 0, 0};
    created->skill_lst = Rec<SGSkillDetailDataCS>::Make();
    SGSkillDetailDataCS& skills = *created->skill_lst;
    skills.slot = slot;
    // Slot 1 starts with the base skill. Slots 3 and 4, and numbers outside 1 to 8, get -1; the
    // remaining slots get 0.
    skills.main = Pick({int(AppHelper::baseSkill), 0, -1, -1, 0, 0, 0, 0}, slot, 1, -1);
    skills.array = List<int>(6, -1);
    skills.isauto = slot == int(ItemSlot::E_Head);
    return created;
}

bool GameItemHelper::JudgeCanPutSkill(const Rec<ResEquipData>& equip) {
    // The null test has to come first, as the slot is read through the handle.
    return equip && std::find(std::begin(bare), std::end(bare), equip->slot) == std::end(bare);
}

ItemType GameItemHelper::GetEquipSlotSkill(int slot) {
    using enum ItemType;
    // The list starts at slot 2, so slot 5 gives E_SkillTravel and slot 8 gives E_SkillHole.
    return Pick({E_SkillNormal, E_None, E_None, E_SkillTravel, E_SkillNormal, E_SkillCurse, E_SkillHole}, slot, 2,
                E_None);
}

bool GameItemHelper::JudegCanImproveSkill(std::uint32_t skillId) {
    const auto skill = PlayerState::Current().GetRoleUnLockedSkillDataReal(skillId);
    // A skill that is not found among the player's unlocked ones cannot be improved; the test also
    // guards the dereference.
    return skill && SkillSteps::CanRise(*skill);
}
