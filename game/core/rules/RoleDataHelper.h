#pragma once
// Where the attributes of heroes, monsters and skills come from, and how affixes of equipment are rolled and scored.
// One source file for each section.
#include <span>
#include <string>

#include "game/core/rules/CAttr.h"
#include "game/core/rules/PlayerState.h"

class BattleRole;
struct ResAttrUIData;
struct SGItemOneCS;
struct SGRolePlayerOneCS;

class RoleDataHelper {
public:
    // The hero, in the order of a rebuild: base set, groups of every source, CAttr::Init, CalHeroAttr
    // (RoleDataHelperHero.cpp). A player other than the current one is a hero of the rank list.
    static void CalculateTableAttr(SGAttrInfo& base, const SGRolePlayerOneCS& role,
                                   const PlayerState& player = PlayerState::Current());
    static void CalHeroGrouplist(GroupList& groups, const SGRolePlayerOneCS& role,
                                 const PlayerState& player = PlayerState::Current());
    static void CalEquipAffixsAttr(GroupList& groups, const SGItemOneCS& item);
    static void CalHeroAttr(CAttr& attr, const GroupList& groups, const SGRolePlayerOneCS& role,
                            const BattleRole* hero = nullptr);
    static List<int> GetheroTags(const SGRolePlayerOneCS& role);

    // What every role starts with; a monster also gets the boost of the current map's stage (RoleDataHelperHero.cpp).
    static void InitAttrBase(SGAttrInfo& attr, bool isMonster);
    static void CalMonsterAffixs(CAttr& attr, const GroupList& groups);

    // Lists of groups: a value is summed into a group of the same kind, or added with a copy. Groups of the tables stay
    // as they are (RoleDataHelperGroups.cpp).
    static void CombineAddKV(GroupList& groups, const Rec<ResGroupData>& group, bool ignoreTags = false);
    static void CombineAddKV(GroupList& groups, const Rec<ResGroupData>& group, float value, bool ignoreTags);
    static Rec<ResGroupData> Checkkv(const GroupList& groups, const ResGroupData& group, bool ignoreTags);
    static bool IsSameKind(const ResGroupData& a, const ResGroupData& b, bool ignoreTags);  // their values add up

    // Ends a state: what power, agility and intelligence give, then the final pass (RoleDataHelperGroups.cpp).
    static void ConvertAffixsToAttr(CAttr& attr, std::uint32_t skillId, std::span<const int> tags,
                                    const BattleRole* role);
    static void ConvertAttrData(SGAttrInfo& attr, std::uint32_t skillId);

    // Affixes of equipment (RoleDataHelperAffixes.cpp).
    static std::uint32_t GetEquipAffixLevel(std::uint32_t itemLevel, std::uint32_t quality, const ResGroupData& affix);
    static std::uint32_t GetEquipAffixTier(std::uint32_t affixLevel, std::uint32_t itemLevel,
                                           const ResGroupData& affix);  // 0 is the best
    static float GetEquipAffixMin(std::uint32_t level, std::uint32_t quality, const ResGroupData& affix,
                                  AffixPosEnum position);
    static float GetEquipAffixMax(std::uint32_t level, std::uint32_t quality, const ResGroupData& affix);
    static float GetEquipAffixValue(std::uint32_t level, std::uint32_t quality, const ResGroupData& affix,
                                    AffixPosEnum position);
    static int CallEquipCombat(const SGItemOneCS& item);
    static void SortAffix(GroupList& groups);  // flat amounts, then percentages by attribute, then multipliers
    static void SortAffixById(GroupList& groups, bool reverse);
    static void CalculateAffixAttr(SGAttrInfo& attr, GroupList& groups);
    static void SetAttrValue(SGAttrInfo& attr, SGAttrEnum id, float value, BuffValueEnum valueType);
    static void SetAttrExValue(const SGAttrInfo& base, SGAttrInfo& target, SGAttrEnum id, float value,
                               BuffValueEnum valueType);

    // How attributes are shown and rounded (RoleDataHelperAffixes.cpp).
    static Rec<ResAttrUIData> GetAttrUIData(SGAttrEnum id);
    static std::string GetAttrUIStr(SGAttrEnum id);
    static BuffValueEnum GetAttrValueType(SGAttrEnum id);
    static float FormatAttrValue(SGAttrEnum id, float value);
    static float FormatAttrValueFinal(SGAttrEnum id, float value);  // held between the attribute's bounds too

    // Skills of the hero (RoleDataHelperSkills.cpp).
    static void GetskillTabAttr(SGAttrInfo& attr, std::uint32_t skillId);
    static GroupList GetSkillAttr(const GroupList& groups, bool hole);  // `hole`: only those aimed at the caster
    static List<int> GetskillTags(std::span<const int> skillTags, const SGRolePlayerOneCS& role);
    static void CalSkillAttr(CAttr& attr, std::uint32_t skillId, std::span<const int> tags, const BattleRole* hero);
    static bool CheckSkillAttrCanUse(const Rec<ResAttrUIData>& shown, std::span<const int> skillTags);
    static GroupList CombineKVnew(const GroupList& groups, bool ignoreTags);
    static Rec<ResGroupData> ConvertnewKV(SGAttrEnum id, const ResGroupData& group);
    // Groups that need a state of the caster or the target become plain ones while that state lasts.
    static GroupList CalculateSkillAttr(const GroupList& groups, const BattleRole* caster, const BattleRole* target);
};
