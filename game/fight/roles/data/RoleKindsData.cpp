/*
 * Gives the hero, monsters and pets the attributes they fight with, all ending up in cattr. The
 * hero takes over what the cache holds; monsters and pets start from a table row and lay groups of
 * affixes over it, in the order Init, CombineAffix, CalattrFinal. BuildData reads the rows and
 * must come first, because ReBuildData works from what it left in attrTab and baseAffix. A rebuild
 * treats life differently for each: the hero's is only held to the new maxima unless his level
 * rose, a monster's is left alone, a pet's is refilled.
 */
#include "game/fight/roles/data/RoleKindsData.h"

#include "game/core/records/SGPetOneCS.h"
#include "game/core/rules/AppHelper.h"
#include "game/core/rules/FindRow.h"
#include "game/core/rules/RoleDataHelper.h"
#include "game/core/tables/Attributes.h"
#include "game/core/tables/Maps.h"
#include "game/core/tables/Monsters.h"
#include "game/core/tables/Pets.h"
#include "game/core/types/Lists.h"
#include "game/fight/buffs/BuffManager.h"
#include "game/fight/maps/MapKind.h"
#include "game/fight/maps/SceneLoader.h"
#include "game/fight/maps/placed/Monster2D.h"
#include "game/fight/roles/Hero.h"
#include "game/fight/roles/Monster.h"
#include "game/fight/roles/RoleManager.h"
#include "game/fight/roles/RoleSys.h"
#include "game/fight/skills/RoleSkill.h"
#include "game/fight/skills/SkillInstance.h"
#include "game/player/CNetSys.h"
#include "game/player/activities/YearMonster.h"
#include "game/player/heroes/HeroDataCache.h"
#include "game/player/platform/RemoteSetControl.h"
#include "twins/maps.h"

namespace {
constexpr std::uint32_t setOfEveryMonster = 10002;
constexpr std::uint32_t petAttrRow = 50001;

// The year monster's life grows with the level of its map: up to that level, by this factor.
constexpr std::pair<int, float> yearFactors[] = {{45, 1.2f}, {90, 1.4f}, {135, 1.6f}, {180, 1.7f}, {INT32_MAX, 1.8f}};

// Affixes with these ids feed plain sums and never reach the attributes. BuildData resets the sums
// through this table and AddAffix finds them by it, so an entry added here is covered in both
// places.
constexpr std::pair<SGAttrEnum, float MonsterData::*> dropSums[] = {
    {SGAttrEnum::E_mosnterNum, &MonsterData::num},
    {SGAttrEnum::E_dropExp, &MonsterData::dropExp},
    {SGAttrEnum::E_dropNum, &MonsterData::dropNum},
    {SGAttrEnum::E_dropRate, &MonsterData::dropRate},
};

// The row itself, or for a level that has outgrown the table the nearest lower one.
SGAttrInfo ReadAttrRow(std::int64_t id) {
    Rec<ResAttrData> row = GetRecordById<ResAttrData>(id);
    if (!row) {
        LogOnce("attribute row {0} is in no table: the nearest lower one is used", id);
        // Looks through the whole table for the highest id below the one asked for: with rows 101,
        // 103 and 107, a request for 105 takes 103. If none is lower, the attributes start from an
        // empty SGAttrInfo.
        for (const Rec<ResAttrData>& other : GetAllRecord<ResAttrData>())
            if (other->id < id && (!row || other->id > row->id)) row = other;
    }
    SGAttrInfo attr = row ? row->attr : SGAttrInfo();
    RoleDataHelper::InitAttrBase(attr, true);
    return attr;
}

void AddGroup(GroupList& groups, SGAttrEnum id, float value, BuffValueEnum valueType, bool isMore) {
    if (value == 0) return;
    const auto group = Rec<ResGroupData>::Make();
    group->id = std::uint32_t(id);
    group->value = value;
    group->valueType = valueType;
    group->is_more = isMore;
    groups.Add(group);
}

float YearMonsterHp() {
    const Rec<ResMapData> map = Maps().mapTab;
    const int level = map ? map->level : 1;
    // The last step reaches INT32_MAX, so a step is always found. The bounds are inclusive: level
    // 90 takes 1.4 and level 91 takes 1.6. A base of 1000 at level 90 gives 1000 * 1.4 = 1400,
    // times 90 = 126000.
    const float factor = std::ranges::find_if(yearFactors, [&](auto& step) { return level <= step.first; })->second;
    return std::trunc(float(YearMonster::yearBossMaxHp) * factor) * float(level);
}
}  // namespace

// ---- The hero

void HeroData::BuildData() {
    ReBuildData();
    Refill();
}

void HeroData::ReBuildData() {
    const Rec<HeroDataCache> cache = RoleSys::Instance()->mainRole;
    cattr = cache->cattr;
    m_role->baseMoveSpeed = cache->tableAttr.moveSpeed;
    // The new maxima may be lower than the HP and MP he has. This also holds when his level is
    // unchanged and the method returns early below.
    KeepWithinMaxima();
    const int playerLevel = int(Net().GetLevel());
    if (m_role->level >= playerLevel) return;
    m_role->level = playerLevel;
    Refill();
}

// ---- Monsters

MonsterData::MonsterData(Monster& monster) : RoleData(monster), m_monster(monster) {}

void MonsterData::BuildData() {
    ReadTableRow();
    // Emptied together with the sums below, or a second build would count every affix twice. All
    // the adding must be done before ReBuildData, which combines the list.
    baseAffix.clear();
    for (const auto& [attribute, sum] : dropSums) this->*sum = 0;
    AddFixedSets();
    AddMapAffixes();
    AddTuning();
    ReBuildData();
    HP = MaxTotalHP();
}

void MonsterData::ReadTableRow() {
    const MapKind& kind = MapKind::Current();
    const std::int64_t stage = kind.attrRowByStage ? std::max(Net().GetMainMapStage(), 1) : 1;
    // With a base of 1000, stage 3 and level 20 this reads row 1060; where the stage does not
    // count, row 1020.
    attrTab = ReadAttrRow(kind.attrRowBase + stage * m_monster.level);
    attrTab.skillDist = m_monster.scale * m_monster.resData->data.base_distance;
    m_monster.baseMoveSpeed = attrTab.moveSpeed;
}

void MonsterData::AddFixedSets() {
    const auto add = [this](const Rec<ResAttrFixedData>& set) {
        if (set) Append(baseAffix, set->buffGroup);
    };
    add(GetRecordById<ResAttrFixedData>(setOfEveryMonster));
    for (std::uint32_t id : m_monster.resData->affix_id) add(FindRow<ResAttrFixedData>("fixed attributes", id));
    for (std::uint32_t id : m_monster.GetRankSets()) add(FindRow<ResAttrFixedData>("fixed attributes", id));
}

void MonsterData::AddMapAffixes() {
    if (const Ref<SceneLoader> loader = SceneLoader::Instance())
        for (const SGKeyValue& affix : loader->GetMonsterAffixs(m_monster.monsterType)) AddAffix(affix);

    // Guards also come for a box whose record is gone.
    const Ref<Monster2D> spawn = m_monster.mons_2d;
    // Only a monster born of a box goes on, and only if its spawn point names that box by a
    // parentUID other than 0.
    if (m_monster.monsterBornType != MonsterBornEnum::E_MonsterBornBox || !spawn || spawn->parentUID == 0) return;
    if (const Rec<SGMapBoxOneCS> box = Net().GetMapBox(spawn->parentUID))
        for (const Rec<SGKeyValue>& affix : box->affix) AddAffix(*affix);
}

// An affix of loot counts with the value of its row, all others with the one that was rolled.
void MonsterData::AddAffix(const SGKeyValue& affix) {
    const Rec<ResMapAffixData> row = AppHelper::GetMapAffixData(affix.id);
    if (!row || !row->buffGroup || row->buffGroup->id == 0) return;
    // If a row holds 20 and 35 was rolled, a loot affix adds 20 to its sum, while any other enters
    // baseAffix with 35.
    const auto sum = std::ranges::find(dropSums, SGAttrEnum(row->buffGroup->id), [](auto& pair) { return pair.first; });
    if (sum != std::end(dropSums))
        this->*sum->second += row->buffGroup->value;
    else
        RoleDataHelper::CombineAddKV(baseAffix, row->buffGroup, affix.value, false);
}

// These values are read once for each build, so a later change of the settings or the fog reaches
// a monster only when it is built again. A setting of 0 adds nothing.
void MonsterData::AddTuning() {
    if (const Ref<RemoteSetControl> remote = RemoteSetControl::Instance()) {
        const bool mainLine = MapKind::Current().type == MapTypeEnum::E_NormalMap;
        AddGroup(baseAffix, SGAttrEnum::E_damSubPt, mainLine ? remote->GlobalDR_normal : remote->GlobalDR_play,
                 BuffValueEnum::E_Fixed, false);
        AddGroup(baseAffix, SGAttrEnum::E_hurtPt, mainLine ? remote->GlobalHurt_normal : remote->GlobalHurt_play,
                 BuffValueEnum::E_Percent, true);
    }
    const Ref<SceneLoader> loader = SceneLoader::Instance();
    if (loader && loader->fogRate && loader->fogDropAddRate > 0)
        AddGroup(baseAffix, SGAttrEnum::E_hp, loader->fogDropAddRate, BuffValueEnum::E_Percent, true);
}

void MonsterData::ReBuildData() {
    GroupList ofBuffs;
    m_monster.m_buffMgr->CollectAffixes(ofBuffs);
    // Starts again from the table row, so buffs that have ended leave nothing behind. CalattrFinal
    // must come after both lists are combined.
    cattr->Init(attrTab);
    cattr->CombineAffix(baseAffix, {});
    cattr->CombineAffix(ofBuffs, {});
    cattr->CalattrFinal();
    // Set after the final calculation, so affixes, tuning and buffs do not alter this monster's hp
    // attribute.
    if (m_monster.monsterBornType == MonsterBornEnum::E_MonsterBornYear) cattr->data.hp = YearMonsterHp();
}

// ---- Pets

void PetData::BuildData() {
    attrTab = ReadAttrRow(petAttrRow);
    m_role->baseMoveSpeed = attrTab.moveSpeed;
    ReBuildData();
}

void PetData::ReBuildData() {
    cattr->Init(attrTab);
    Inherit();
    AddTalents();
    for (const Ref<SkillInstance>& skill : m_role->m_roleSkill->GetUsedSkills())
        if (skill && skill->Isusing) cattr->CombineAffix(skill->selfBuff, {});
    cattr->CalattrFinal();
    Refill();
}

void PetData::Inherit() {
    const Ref<Hero> hero = RoleManager::Instance()->mainRole;
    if (!hero) return;
    for (const SGKeyValue& share : Net().GetMainPetInHerit()) {
        const Rec<ResPetPropertyData> property = FindRow<ResPetPropertyData>("pet property", share.id);
        if (!property) continue;
        for (const Rec<ResGroupData>& group : property->buffGroup) {
            const auto id = SGAttrEnum(group->id);
            // The share is a percentage: of a hero's 500, a share of 30 gives the pet a fixed 150.
            // It is taken at this moment, so later changes of the hero arrive with the pet's next
            // rebuild.
            cattr->CombineAffix(id, hero->m_roleData->cattr->Getvalue(id) * share.value * 0.01f,
                                BuffValueEnum::E_Fixed);
        }
    }
}

void PetData::AddTalents() {
    const Rec<SGPetOneCS> pet = Net().GetPetMain();
    if (!pet) return;
    for (const auto& [group, value] : PetRules::GetTalentGroups(*pet, SkillTargetTypeEnum::E_Self))
        cattr->CombineAffix(*group, value, {});
}
