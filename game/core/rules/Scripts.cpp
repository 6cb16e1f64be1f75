// What scripts see of the rules: the fixed ids, attribute sets by the names of their attributes, and the rules that
// take plain values.
//     local price = AppHelper.coin_stone; local text = GameItemHelper.GetPageValue(10265)
#include "engine/base/EnumNames.h"
#include "engine/scene/Describe.h"
#include "game/core/records/SGSkillDataOneCS.h"
#include "game/core/rules/AppHelper.h"
#include "game/core/rules/GameItemHelper.h"

DESCRIBED_ENUM(SGTriggerEnum, EnumMembers<SGTriggerEnum>());
DESCRIBED_ENUM(SGTagEnum, EnumMembers<SGTagEnum>());
DESCRIBED_ENUM(TextColor, EnumMembers<TextColor>());

namespace {
const std::vector<std::pair<std::string, std::int64_t>> attributeIds = {
#define ATTRIBUTE(id, name, type) {"E_" #name, id},
#include "game/core/types/Attributes.inc"
#undef ATTRIBUTE
};
DESCRIBED_ENUM(SGAttrEnum, attributeIds);

const bool attributes = [] {
    Classes::Register("SGAttrInfo", typeid(SGAttrInfo), [](ClassInfo& info) {
        Class<SGAttrInfo> c(info);
        c.constructor<>();
#define ATTRIBUTE(id, name, type) c.field(#name, &SGAttrInfo::name);
#include "game/core/types/Attributes.inc"
#undef ATTRIBUTE
    });
    return true;
}();
}  // namespace

void AppHelper::Describe(Class<AppHelper>& c) {
#define ID(name, id) c.constant(#name, name);
#define TIERS(name, last) ID(name##_1, 210000 + last) ID(name##_2, 211000 + last) ID(name##_3, 212000 + last)
#include "game/core/rules/Ids.inc"
#undef TIERS
#undef ID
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
        .function("GetRandomOneItemPool", &GetRandomOneItemPool);
}
DESCRIBED(AppHelper);

void GameItemHelper::Describe(Class<GameItemHelper>& c) {
    c.function(
         "GetPageValue", +[](int id) { return GetPageValue(id); })
        .function("GetConfigValue", &GetConfigValue)
        .function("GetConfigValueInt", &GetConfigValueInt)
        .function(
            "GetStrWithColor", +[](std::string_view text, TextColor color) { return GetStrWithColor(text, color); })
        .function("GetStringColorByQuality", &GetStringColorByQuality)
        .function("GetItemNameColorByItemId", &GetItemNameColorByItemId)
        .function("LongNumToStr", &LongNumToStr)
        .function(
            "GetAttrValueStr", +[](SGAttrEnum id, float value) { return GetAttrValueStr(id, value); })
        .function("CheckFuncUnlock", &CheckFuncUnlock)
        .function("GetFuncUnlockTip", &GetFuncUnlockTip)
        .function("GetRandomNum", &GetRandomNum);
}
DESCRIBED(GameItemHelper);
