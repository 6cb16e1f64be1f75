// What scripts see of the rules: the fixed ids, attribute sets by the names of their attributes, and the rules of
// AppHelper. Those of GameItemHelper stand in ScriptsItems.cpp.
//     local price = AppHelper.coin_stone; local ids = AppHelper.GetEquipAffixList(piece.equip_attr)
#include "engine/base/EnumNames.h"
#include "engine/scene/Describe.h"
#include "game/core/records/SGItemOneCS.h"
#include "game/core/records/SGRoleSlotDataCS.h"
#include "game/core/records/SGSkillDataOneCS.h"
#include "game/core/rules/AppHelper.h"
#include "game/core/tables/Attributes.h"
#include "game/core/tables/Growth.h"
#include "game/core/tables/Heroes.h"
#include "game/core/tables/Items.h"
#include "game/core/tables/Maps.h"
#include "game/core/types/TextColor.h"

// These three enums supply their own member names, so a new member needs no second entry here.
// SGAttrEnum below takes its names from a list instead.
DESCRIBED_ENUM(SGTriggerEnum, EnumMembers<SGTriggerEnum>());
DESCRIBED_ENUM(SGTagEnum, EnumMembers<SGTagEnum>());
DESCRIBED_ENUM(TextColor, EnumMembers<TextColor>());

namespace {
// Built from the same attribute list as the fields of SGAttrInfo below, so the two stay in step.
// An entry named dam becomes the constant E_dam here and the field dam there. E_none and
// E_AttrCount are written by hand after the included entries. The list stands above the
// DESCRIBED_ENUM that uses it, because statics of one file are set up from top to bottom.
const std::vector<std::pair<std::string, std::int64_t>> attributeIds = {
#define ATTRIBUTE(id, name, type) {"E_" #name, id},
#include "game/core/types/Attributes.inc"
#undef ATTRIBUTE
    {"E_none", int(SGAttrEnum::E_none)},
    {"E_AttrCount", int(SGAttrEnum::E_AttrCount)},
};
DESCRIBED_ENUM(SGAttrEnum, attributeIds);

// The lambda is called on the spot, so the registration happens while statics are set up. The bool
// only gives that call a variable to initialise.
const bool attributes = [] {
    Classes::Register("SGAttrInfo", typeid(SGAttrInfo), [](ClassInfo& info) {
        Class<SGAttrInfo> c(info);
        c.constructor<>();
// One field for each attribute, under its bare name without the E_ prefix. Adding an attribute to
// the included list is enough to make it visible to scripts.
#define ATTRIBUTE(id, name, type) c.field(#name, &SGAttrInfo::name);
#include "game/core/types/Attributes.inc"
#undef ATTRIBUTE
    });
    return true;
}();

// Rules work on plain rewards while scripts hold records, so each reward gets a record of its own,
// in the same order.
List<Rec<SGReward>> AsRecords(const List<SGReward>& rewards) {
    List<Rec<SGReward>> records;
    for (const SGReward& reward : rewards) records.Add(Rec<SGReward>::Make(reward));
    return records;
}
// The way back. Null entries from a script are passed over, so the result can be shorter than the
// list: a reward, a null and a reward give two.
List<SGReward> AsRewards(const List<Rec<SGReward>>& records) {
    List<SGReward> rewards;
    for (const Rec<SGReward>& record : records)
        if (record) rewards.Add(*record);
    return rewards;
}

// Items with how often each can be fortified a day, as lines with `id` and `value`.
List<Rec<SGKeyValue>> LimitsADay(const AppHelper::DayLimits& limits) {
    List<Rec<SGKeyValue>> lines;
    // The limit is stored as a float, which holds whole numbers exactly only up to 16,777,216.
    for (const auto& [item, most] : limits) lines.Add(Rec<SGKeyValue>::Make(item, float(most)));
    return lines;
}
// Copies the table of heroes into records, once, when AppHelper is described; a script reads the
// finished list and does not reach the table itself.
List<Rec<AppHelper::HeroSkins>> SkinsOfHeroes() {
    List<Rec<AppHelper::HeroSkins>> heroes;
    for (const AppHelper::HeroSkins& each : AppHelper::heroSkinsDict) heroes.Add(Rec<AppHelper::HeroSkins>::Make(each));
    return heroes;
}
// The comma expression drops whatever Register returns and leaves true, so the initialiser works
// for any return type. The same form registers AppHelper at the end.
[[maybe_unused]] const bool heroSkins = (Classes::Register("HeroSkins", typeid(AppHelper::HeroSkins),
                                                           [](ClassInfo& info) {
                                                               Class<AppHelper::HeroSkins>(info)
                                                                   .field("hero", &AppHelper::HeroSkins::hero)
                                                                   .field("skins", &AppHelper::HeroSkins::skins);
                                                           }),
                                         true);

// The rule fills two lists that the caller hands in, which a script cannot do, so the groups are
// returned and the assist ids are dropped. A null detail gives an empty list.
GroupList SkillAffixes(Rec<SGSkillDetailDataCS> detail) {
    GroupList groups;
    List<std::uint32_t> assists;
    if (detail) AppHelper::GetSkillAffixs(*detail, groups, assists);
    return groups;
}
// The rule changes the list it is handed, and here that is the parameter taken by value. A script
// must therefore go on with the returned list.
GroupList WithSkillAffixes(GroupList groups, std::uint32_t skill, std::uint32_t level, std::uint32_t quality) {
    AppHelper::CombineSkillAffix(groups, skill, level, quality);
    return groups;
}
// What a level and what a step of quality add, each in words.
List<std::string> NextSteps(std::uint32_t item, Rec<SGSkillDataOneCS> owned) {
    const AppHelper::Growth growth = AppHelper::GetSkillNextLvAttr(item, owned);
    // Always two texts, the level first and the quality second. Scripts can tell them apart only
    // by position, so the order must stay.
    return {growth.perLevel, growth.perQuality};
}
// By the affix's record or its id.
Value GroupOfAffix(void*, std::span<const Value> args) {
    // No argument gives an empty value, and a missing second argument means index 0.
    if (args.empty()) return {};
    const int index = args.size() > 1 ? int(args[1].AsWhole()) : 0;
    // Both overloads share one script name, so the kind of the first argument picks between them
    // at run time: a record is used as the affix itself, and anything else is read as an id.
    if (args[0].Kind() != ValueKind::Record)
        return ToValue(AppHelper::GetEquipBuffGroupCache(std::uint32_t(args[0].AsWhole()), index));
    return ToValue(AppHelper::GetEquipBuffGroupCache(*FromValue<Rec<ResEquipAffixData>>(args[0]), index));
}
// One tag, or a list of which all must be there. So a skill without tags is refused here, and CheckImpactTags lets
// anything act on it.
Value HoldsTags(void*, std::span<const Value> args) {
    // The first argument holds the tags a skill has, the second what is looked for. With either
    // one left out the answer is false.
    if (args.size() < 2) return false;
    const auto tags = FromValue<List<int>>(args[0]);
    // The kind of the second argument selects the overload, since a list and a single number come
    // in under the same script name.
    if (args[1].Kind() == ValueKind::List) return AppHelper::CheckTagContain(tags, FromValue<List<int>>(args[1]));
    return AppHelper::CheckTagContain(tags, FromValue<int>(args[1]));
}
bool CanAssist(Rec<ResSkillStoneData> assist, Rec<ResSkillStoneData> main) {
    // The null tests must come first, because both records are dereferenced in the call after
    // them.
    return assist && main && AppHelper::CheckMainSkillCanBeAssitedByAssetSkillWithTags(*assist, *main);
}
}  // namespace

// Lists the constants and functions that scripts find under AppHelper. A function whose signature
// suits scripts is given by its address; others go through a wrapper that takes records or lists
// and converts them. The plus before a lambda turns it into a plain function pointer. Where
// explicit types follow `function`, they name the signature that is meant. The quoted names are
// what scripts call, so changing one breaks the scripts that use it.
void AppHelper::Describe(Class<AppHelper>& c) {
// Publishes each id under its own name and reads the value from the C++ constant of that name; the
// number in the second argument is not used here.
#define ID(name, id) c.constant(#name, name);
// Pastes three names from one entry: TIERS(x, 5) becomes ID(x_1, 210005), ID(x_2, 211005) and
// ID(x_3, 212005). The numbers are again dropped by ID, so the constants x_1 to x_3 must exist
// already.
#define TIERS(name, last) ID(name##_1, 210000 + last) ID(name##_2, 211000 + last) ID(name##_3, 212000 + last)
#include "game/core/rules/Ids.inc"
#undef TIERS
#undef ID
    // Constants are evaluated when this function runs. The layers are therefore asked for once,
    // and the lists built by LimitsADay and SkinsOfHeroes are copies that do not follow later
    // changes to their tables.
    c.constant("bossAreaIds", bossAreaIds)
        .constant("LevelDamExRate", LevelDamExRate)
        .constant("ChapterGap2", ChapterGap2)
        .constant("ChapterGap3", ChapterGap3)
        .constant("DamColor", DamColor)
        .constant("mDamColor", mDamColor)
        .constant("achieveRed", std::string(achieveRed))
        .constant("dayTaskRed", std::string(dayTaskRed))
        .constant("bossAppearDistance", bossAppearDistance)
        .constant("camRotateDistance", camRotateDistance)
        .constant("skillEnhCoin", skillEnhCoin)
        .constant("skillQualityStoneNum", skillQualityStoneNum)
        .constant("skillQualityBookNum", skillQualityBookNum)
        .constant("ExSkillPointByKillMonster", ExSkillPointByKillMonster)
        .constant("Layer_UI", Layer_UI())
        .constant("Layer_UITop", Layer_UITop())
        .constant("Layer_Battled", Layer_Battled())
        .constant("Layer_Boss", Layer_Boss())
        // The game has read its tables before the first script begins.
        .constant("fortItemOne", LimitsADay(fortItemOne))
        .constant("fortItemTwo", LimitsADay(fortItemTwo))
        .constant("fortItemThree", LimitsADay(fortItemThree))
        .constant("fortMapOne", LimitsADay(fortMapOne))
        .constant("fortMapTwo", LimitsADay(fortMapTwo))
        .constant("fortMapThree", LimitsADay(fortMapThree))
        .constant("smeltMaterials", smeltMaterials)
        .constant("smeltMaps", smeltMaps)
        .constant("heroSkinsDict", SkinsOfHeroes())
        .function("GetSkillAffixs", &SkillAffixes)
        .function("CombineSkillAffix", &WithSkillAffixes)
        .function("GetSkillNextLvAttr", &NextSteps)
        .function(
            "GetequipAffixBySlot", +[](ItemSlot slot) { return GetequipAffixBySlot(slot); })
        .function("CheckMainSkillCanBeAssitedByAssetSkillWithTags", &CanAssist)
        .function(
            "GetEquipAffixStr", +[](Rec<SGItemOneCS> item, AffixLines lines,
                                    std::uint32_t affix) { return item ? GetEquipAffixStr(*item, lines, affix) : ""; })
        .function(
            "UnpackRewards", +[](List<Rec<SGReward>> lines) { return AsRecords(UnpackRewards(AsRewards(lines))); })
        .function("IsBaseSkill", &IsBaseSkill)
        .function("CheckIsSkillAttack", &CheckIsSkillAttack)
        .function("IsCoinType", &IsCoinType)
        .function("GetTriggerIdEnum", &GetTriggerIdEnum)
        .function("GetTravelSkillByEquipType", &GetTravelSkillByEquipType)
        .function("CheckWeaponSkill", &CheckWeaponSkill)
        .function("CheckMainSkillCanBeAssitedByAssetSkillWithId", &CheckMainSkillCanBeAssitedByAssetSkillWithId)
        .function("GetOneSkillDesc", &GetOneSkillDesc)
        .function("CalAffixsToStr", &CalAffixsToStr)
        .function("GetConvertMapId", &GetConvertMapId)
        .function("GetLastMainMapId", &GetLastMainMapId)
        .function("GetCurMapMonsterLevel", &GetCurMapMonsterLevel)
        .function("GetMapAffixList", &GetMapAffixList)
        .function("GetRandomAllItemPool", &GetRandomAllItemPool)
        .function("GetRandomItemsPool", &GetRandomItemsPool)
        .function("GetRandomMapsPool", &GetRandomMapsPool)
        .function("GetRandomOneItemPool", &GetRandomOneItemPool)
        .function("GetItemData", &GetItemData)
        .function("GetEquipData", &GetEquipData)
        .function("GetEquipAffixData", &GetEquipAffixData)
        .function("GetExpData", &GetExpData)
        .function("GetMapAffixData", &GetMapAffixData)
        .function("GetTalentData", &GetTalentData)
        .function("GetSlotAttr", &GetSlotAttr)
        .function("GetLastMainMapData", &GetLastMainMapData)
        .function("GetEquipAffixByIndex", &GetEquipAffixByIndex)
        .function("GetSlotEquipAffixs", &GetSlotEquipAffixs)
        .function("GetEquipAffixs", &GetEquipAffixs)
        .function("GetbuffgroupDesc", &GetbuffgroupDesc)
        .function<List<std::uint32_t>, const AffixLines&>("GetEquipAffixList", &GetEquipAffixList)
        .function(
            "GetMapId", +[](Rec<ResMapData> map) { return GetMapId(*map); })
        .function(
            "CheckImpactTags", +[](List<int> skill, List<int> impact) { return CheckImpactTags(skill, impact); })
        .function(
            "CheckTagEqual", +[](List<int> a, List<int> b) { return CheckTagEqual(a, b); })
        .function(
            "GetSkillsDesc", +[](Rec<SGSkillDetailDataCS> detail) { return GetSkillsDesc(*detail); })
        .function(
            "GetEquipWashAffixStr", +[](Rec<SGItemOneCS> item) { return GetEquipWashAffixStr(*item); })
        .function(
            "Unpack", +[](Rec<ResItemData> item, std::int64_t count,
                          std::uint32_t quality) { return AsRecords(Unpack(*item, count, quality)); })
        .function(
            "GetOnlineRewards",
            +[](std::uint32_t begin, std::uint32_t end) { return AsRecords(GetOnlineRewards(begin, end)); })
        .function(
            "GetRandomRewards", +[](std::uint32_t total) { return AsRecords(GetRandomRewards(total)); })
        .function(
            "GetDailyAchieveRewards", +[](std::uint32_t box) { return AsRecords(GetDailyAchieveRewards(box)); });
}

[[maybe_unused]] static const bool described =
    (Classes::Register("AppHelper", typeid(AppHelper),
                       [](ClassInfo& info) {
                           detail::DescribeInto<AppHelper>(info);
                           // These two accept arguments of different kinds, which a single C++
                           // signature cannot express. They are therefore added by hand as
                           // functions that receive the raw values and sort them out themselves.
                           info.methods.push_back({"GetEquipBuffGroupCache", &GroupOfAffix, true});
                           info.methods.push_back({"CheckTagContain", &HoldsTags, true});
                       }),
     true);
