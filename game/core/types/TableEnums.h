/*
 * Fixes the integer behind each named value, so that a number in a table cell and an enumerator in
 * code mean the same. Cells may hold the number or the name, so both belong to the data: new
 * values take unused numbers and existing ones keep theirs. The enums are scoped, which lets names
 * such as E_Self recur with different numbers. Those in Res_Table are lifted into the global
 * namespace by the using declarations near the end, so an enum added there needs an entry to be
 * used unqualified. E_RolePos stands outside the namespace.
 */
#pragma once
// The named values that table cells hold, as a number or by name.

namespace Res_Table {

// The page group that an attribute is listed in.
enum class AttrTypeEnum : int {
    E_NoneType = 0,
    E_AtkType = 1,
    E_DefType = 2,
    E_OtherType = 3,
};

// How the value of an attribute group counts.
enum class BuffValueEnum : int {
    // Numbering starts at 1, so a zero-initialised value matches no enumerator and a switch has to
    // allow for it.
    E_Percent = 1,
    E_Fixed = 2,
    E_Permil = 3,
    E_Bool = 4,
};

// What the id of an attribute group names.
enum class TriggerIdEnum : int {
    // An id can only be looked up together with this kind, as the same number may occur under
    // several of them.
    E_TriggerAttr = 1,
    E_TriggerBuff = 2,
    E_TriggerSkill = 3,
    E_TriggerAssetSkill = 4,
};

// Not to be mixed with SGTriggerEnum, whose numbers come from Triggers.inc. Here 0 is an explicit
// empty choice.
enum class SkillTriggerEnum : int {
    E_TriggerNone = 0,
    E_TriggerFire = 1,
    E_TriggerHit = 2,
    E_TriggerFlyHit = 3,
    E_TriggerFlyEnd = 4,
    E_TriggerFly = 5,
    E_TriggerMoveEnd = 6,
};

// Zero is a real choice: a field left at 0 reads as E_self and cannot be told from one set on
// purpose.
enum class SkillPosEnum : int {
    E_self = 0,
    E_skill = 1,
    E_input = 2,
};

// Whom a skill event affects.
enum class TargetEnum : int {
    E_noneTarget = 0,
    // Numbered differently from SkillTargetTypeEnum: 1 is E_Enemy here but E_Self there, and 3 is
    // E_Self here but E_Enemy there. Only E_Friend is 2 in both, so convert by name and not by
    // casting.
    E_Enemy = 1,
    E_Friend = 2,
    E_Self = 3,
};

enum class SkillRangeEnum : int {
    E_none = 0,
    E_Single = 1,
    E_Circle = 2,
    E_Sector = 3,
    E_Square = 4,
};

// Similar names are not neighbours, as E_FlyBounce is 5 and E_FlyBounceRandom is 12, so test for
// them by name and not by a range.
enum class SkillFlyEnum : int {
    E_Flynone = 0,
    E_FlyLine = 1,
    E_FlyPara = 2,
    E_FlyChain = 3,
    E_FlyLaser = 4,
    E_FlyBounce = 5,
    E_FlyLock = 6,
    E_FlySignal = 7,
    E_FlyRandom = 8,
    E_FlyGuide = 9,
    E_FlyCircle = 10,
    E_FlyReturn = 11,
    E_FlyBounceRandom = 12,
};

// Not interchangeable with SkillPosEnum: 1 is E_PosTarget here and E_skill there. The two Update
// values are separate, so a case for E_PosSelf does not cover E_PosSelfUpdate.
enum class SkillPosTypeEnum : int {
    E_PosSelf = 0,
    E_PosTarget = 1,
    E_PosDist = 2,
    E_PosSelfUpdate = 3,
    E_PosTargetUpdate = 4,
    E_PosHurt = 5,
};

// Whom an attribute group acts on.
enum class SkillTargetTypeEnum : int {
    E_SkillTgt = 0,
    E_Self = 1,
    E_Friend = 2,
    E_Enemy = 3,
    E_EnemyPos = 4,
    E_Attr = 5,
    // A value of its own, not a bit mask: E_Self | E_Friend would be 1 | 2 = 3, which is E_Enemy.
    E_SelfAndFriend = 6,
};

enum class HurtTypeEnum : int {
    E_Buff = 1,
    E_Debuff = 2,
    E_Hurt = 3,
};

// The number 6 is unassigned, so a loop from 1 to 10 meets one value without a name.
enum class BuffTypeEnum : int {
    E_BuffID = 1,
    E_BuffAffix = 2,
    E_BuffDamLoop = 3,
    E_BuffTag = 4,
    E_BuffTrap = 5,
    E_BuffRange = 7,
    E_BuffRecord = 8,
    E_BuffBall = 9,
    E_BuffGlobal = 10,
};

enum class BuffEnum : int {
    E_BuffGain = 1,
    E_BuffSub = 2,
};

enum class AdBuffTypeEnum : int {
    E_AttrBuff = 1,
    E_DropBuff = 2,
};

enum class SexEnum : int {
    E_Male = 1,
    E_Female = 2,
};

// One higher than the similar names of AffixTargetEnum: E_Boss is 3 but E_AffixBoss is 2. A cast
// between the two would shift each kind by one.
enum class MonsterTypeEnum : int {
    E_Normal = 1,
    E_Elite = 2,
    E_Boss = 3,
};

// Where a monster comes from.
enum class MonsterBornEnum : int {
    E_MonsterBornMap = 0,
    E_MonsterBornBox = 1,
    E_MonsterBornFog = 2,
    E_MonsterBornYear = 3,
};

enum class TalentTypeEnum : int {
    E_TalentNormal = 1,
    E_TalentBig = 2,
    E_TalentProfession = 3,
    E_TalentHole = 4,
};

// How a title is earned.
enum class TitleEnum : int {
    E_TitleNil = 0,
    E_TitleGift = 1,
    E_TitleEgg = 2,
    E_TitleAd = 3,
    E_TitleKillMByNormalAtk = 4,
    E_TitleOpenMapBox = 5,
    E_TitleOnline = 6,
    // One past the last value, so it has to stay last and grow with the list. An array of 7 has a
    // place for each of 0 to 6, E_TitleNil included.
    E_TitleCount = 7,
};

enum class MapTypeEnum : int {
    E_NormalMap = 1,
    E_BloodCastlemap = 2,
    E_TreeProtectMap = 3,
    E_ExploreMap = 4,
    E_EndlessMap = 5,
    E_Map20 = 6,
    E_DremwickTowerMap = 7,
    E_AlineMap = 8,
    E_BossMap = 9,
    E_DamTestMap = 10,
    E_OffMap = 11,
    E_LegionMap = 12,
    E_RecordMap = 13,
};

// The number equals the level, so a level from 1 to 11 converts by a plain cast. Check the range
// first: casting 0 or 12 compiles and gives a value without a name.
enum class MapHardType : int {
    E_Level_one = 1,
    E_Level_two = 2,
    E_Level_three = 3,
    E_Level_four = 4,
    E_Level_five = 5,
    E_Level_six = 6,
    E_Level_seven = 7,
    E_Level_eight = 8,
    E_Level_nine = 9,
    E_Level_ten = 10,
    E_Level_Eleven = 11,
};

// What a map affix applies to.
enum class AffixTargetEnum : int {
    E_AffixNormal = 0,
    E_AffixElite = 1,
    E_AffixBoss = 2,
    E_AffixDrop = 3,
    E_AffixSelf = 4,
    E_AffixBox = 5,
    E_AffixNpc = 6,
};

// The values named E_Skill with a suffix run from 11 to 17, apart from E_Skill itself at 3, so a
// comparison with E_Skill alone misses them. 10 and 19 are unassigned, which a loop over the
// numbers has to allow for.
enum class ItemType : int {
    E_None = 0,
    E_All = 1,
    E_Equip = 2,
    E_Skill = 3,
    E_Gem = 4,
    E_Map = 5,
    E_Item = 6,
    E_ItemPackage = 7,
    E_Pet = 8,
    E_Title = 9,
    E_SkillAttack = 11,
    E_SkillNormal = 12,
    E_SkillTravel = 13,
    E_SkillHole = 14,
    E_SkillCurse = 15,
    E_SkillRoar = 16,
    E_SkillAssist = 17,
    E_Chip = 18,
    E_MonsterChip = 20,
    E_PetSkill = 21,
    E_SelectPackage = 22,
};

// The numbers 1 to 6 line up with the quality colours of TextColor, where 4 is called
// Quality_Purple. Renumbering one side alone would break that match.
enum class ItemQualityEnum : int {
    E_QualityWhite = 1,
    E_QualityGreen = 2,
    E_QualityBlue = 3,
    E_QualityPink = 4,
    E_QualityOrange = 5,
    E_QualityRed = 6,
};

enum class ItemSlot : int {
    E_Null = 0,
    E_Head = 1,
    E_Body = 2,
    E_Hand = 3,
    E_Leg = 4,
    E_Shoes = 5,
    E_Weapon = 6,
    E_Ring = 7,
    E_Necklace = 8,
    // Counts E_Null as well: 9 places for the 8 slots from 1 to 8. An array of this size can be
    // indexed by the slot directly, with place 0 for E_Null.
    E_SlotCount = 9,
};

enum class EquipType : int {
    E_Nil = 0,
    E_Sword = 1,
    E_Bow = 2,
    E_Rod = 3,
};

enum class AffixPosEnum : int {
    E_AffixPosFront = 1,
    E_AffixPosBack = 2,
    E_AffixFixed = 3,
    E_AffixBase = 4,
    E_AffixLegend = 5,
    E_AffixRot = 6,
};

enum class CookType : int {
    Cook_None = 0,
    Cook_Weapon = 1,
    Cook_Equip = 2,
    Cook_Food = 3,
    Cook_Survive = 4,
    Cook_Medicine = 5,
    Cook_Engine = 6,
};

// What a condition of a story task counts.
enum class TaskType : int {
    E_Dialog = 1,
    E_Hunting = 2,
    E_Useprop = 3,
    E_Require = 4,
    E_Search = 5,
    E_Toplace = 6,
    E_NpcBattle = 7,
    E_RequireState = 8,
    E_ToScene = 9,
    E_UseTent = 10,
    E_PackupTent = 11,
};

// Easily confused with TaskType, which also has values 1 and 2. Being scoped, neither converts to
// the other without a cast.
enum class TaskTypeEnum : int {
    E_AchieveTask = 1,
    E_DailyTask = 2,
};

// What achievements, daily tasks and event terms count.
enum class AchieveEnum : int {
    // There is no empty value in this list: a zeroed field reads as E_Monster, not as nothing to
    // count.
    E_Monster = 0,
    E_Chapter = 1,
    E_OpenBoxNum = 2,
    E_OpenAlienBoxNum = 3,
    E_EquipEnhNum = 4,
    E_EquipEnhAllNum = 5,
    E_EquipWashNum = 6,
    E_GainGemNum = 7,
    E_CompGem5Num = 8,
    E_CompGem6Num = 9,
    E_CompGem10Num = 10,
    E_CompGem15Num = 11,
    E_CompGem20Num = 12,
    E_SkillMainNum = 13,
    E_MainSkillAssistNum = 14,
    E_SkillEnhNum = 15,
    E_SkillQulNum = 16,
    E_DailyLogin = 17,
    E_ReceiveOnlineRewards = 18,
    E_OnlineTime = 19,
    E_KillMonster = 20,
    E_KillBoss = 21,
    E_EnterMapCastle = 22,
    E_MapAlien = 23,
    E_MapAlienGap = 24,
    E_EnterMapDremwickArea = 25,
    E_EquipHoleLink5Num = 26,
    E_EquipHoleLink6Num = 27,
    E_EquipHoleNum = 28,
    E_EquipBreakNum = 29,
    E_EquipColorNum = 30,
    E_AdNum = 31,
    E_EnterMapGodArea = 32,
    E_EnterMapBossArea = 33,
    E_EquipRotNum = 34,
};

// What makes a gift claimable.
enum class ActivityConditionEnum : int {
    E_NullType = 0,
    E_DateTime = 1,
    E_MapChapter = 2,
    E_DayCostDiamond = 3,
};

}  // namespace Res_Table
using Res_Table::AchieveEnum, Res_Table::ActivityConditionEnum, Res_Table::AdBuffTypeEnum, Res_Table::AffixPosEnum,
    Res_Table::AffixTargetEnum, Res_Table::AttrTypeEnum, Res_Table::BuffEnum, Res_Table::BuffTypeEnum,
    Res_Table::BuffValueEnum, Res_Table::CookType, Res_Table::EquipType, Res_Table::HurtTypeEnum,
    Res_Table::ItemQualityEnum, Res_Table::ItemSlot, Res_Table::ItemType, Res_Table::MapHardType,
    Res_Table::MapTypeEnum, Res_Table::MonsterBornEnum, Res_Table::MonsterTypeEnum, Res_Table::SexEnum,
    Res_Table::SkillFlyEnum, Res_Table::SkillPosEnum, Res_Table::SkillPosTypeEnum, Res_Table::SkillRangeEnum,
    Res_Table::SkillTargetTypeEnum, Res_Table::SkillTriggerEnum, Res_Table::TalentTypeEnum, Res_Table::TargetEnum,
    Res_Table::TaskType, Res_Table::TaskTypeEnum, Res_Table::TitleEnum, Res_Table::TriggerIdEnum;

// Where effects, weapons and cameras hang on the model of a role.
enum class E_RolePos : int {
    // Shares names with ItemSlot, but the numbers agree only in part: E_Head is 1 in both, while
    // E_Weapon is 14 here and 6 there.
    E_None = 0,
    E_Head = 1,
    E_Body = 2,
    E_Shadow = 3,
    E_Front = 4,
    E_Foot = 5,
    E_BloodBar = 6,
    E_FrontFoot = 7,
    E_Fire = 8,
    E_Fire2 = 9,
    E_Robot = 10,
    E_CamView = 11,
    E_CamHeadView = 12,
    E_Follow = 13,
    E_Weapon = 14,
    E_WeaponL = 15,
    E_Wing = 16,
    E_Model = 17,
};
