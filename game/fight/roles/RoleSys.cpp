/*
 * Turns messages from the net bus into a rebuild of the hero's computed data. Each handler first
 * gathers the state of the fight with ReadFight, reloads mainRole with it, then brings the hero on
 * the map up to date and at last tells the pages on the game bus. That order matters, because the
 * live hero and the pages read what the reload produced. Until SysEnter has made mainRole,
 * handlers and getters do nothing.
 */
#include "game/fight/roles/RoleSys.h"

#include "game/core/framework/Notify.h"
#include "game/core/framework/NotifyNet.h"
#include "game/core/types/Lists.h"
#include "game/fight/buffs/BuffManager.h"
#include "game/fight/maps/SceneLoader.h"
#include "game/fight/roles/Hero.h"
#include "game/fight/roles/RoleManager.h"
#include "game/fight/roles/data/RoleData.h"
#include "game/fight/skills/RoleSkill.h"
#include "game/fight/skills/RoleTrigger.h"
#include "game/fight/skills/SkillInstance.h"
#include "game/player/CNetSys.h"
#include "game/player/heroes/HeroDataCache.h"

namespace {
using enum Pb::CNetMsgID;
// These lead to OnUpdateAttr, which refreshes the attributes of the skills; only E_UpdateHero has
// them loaded anew.
constexpr Pb::CNetMsgID attributeSources[] = {E_UpdateTitle,     E_UpdatePet,   E_Pet,       E_UpdateTalent,
                                              E_UpdateSkillAttr, E_UpdateLevel, E_UpdateBuff};
constexpr std::uint32_t balls[] = {BuffId::redBall, BuffId::greenBall, BuffId::blueBall};

Ref<Hero> LiveHero() { return RoleManager::Instance()->mainRole; }

// What the running skills of his side give him.
void AddCasting(GroupList& groups, const Hero& hero) {
    for (const Ref<RoleBase>& role : RoleManager::Instance()->GetRolesByCamp(hero.camp)) {
        if (!role) continue;
        for (const Ref<SkillInstance>& skill : role->m_roleSkill->GetUsedSkills()) {
            if (!skill || !skill->Isusing) continue;
            // A running skill gives its caster one list and the others on his side another, so the
            // hero draws selfBuff from his own skills and friendBuff from those of his companions.
            const GroupList& given = role == &hero ? skill->selfBuff : skill->friendBuff;
            Append(groups, given);
        }
    }
}

HeroInFight ReadFight() {
    HeroInFight fight;
    if (Ref<SceneLoader> loader = SceneLoader::Instance())
        for (const SGKeyValue& affix : loader->GetBlueAffixs()) fight.mapAffixes.Add(affix.Clonenew());
    const Ref<Hero> hero = LiveHero();
    // Without a hero on the map only the affixes of the map are filled in; the rest keeps its
    // defaults.
    if (!hero) return fight;
    fight.hero = hero.Get();
    AddCasting(fight.casting, *hero);
    fight.pets = Net().GetFightPetQueue();
    hero->m_buffMgr->CollectAffixes(fight.buffs);
    std::ranges::reverse(fight.buffs);
    // The index is that of `balls`, so a new order there changes what each count means to the
    // reader of HeroInFight.
    for (std::size_t i = 0; i < std::size(balls); ++i) fight.balls[i] = hero->m_buffMgr->GetbuffNum(balls[i]);
    return fight;
}

void UpdateLiveHero(void (RoleSkill::*updateSkills)()) {
    const Ref<Hero> hero = LiveHero();
    if (!hero) return;
    // Attributes come first, then the skills, then the conditions of the triggers, so each step
    // finds the results of the one before.
    hero->m_roleData->ReBuildData();
    std::invoke(updateSkills, *hero->m_roleSkill);
    // Tested again because the reference can have become empty while the skills were updated.
    if (hero) hero->m_roleTrigger->LoadConditionSkillBuffs();
}
}  // namespace

void RoleSys::SysInit() {
    NotifyNet::Event::Register(E_ChangeMap, this, &RoleSys::OnChangeMap);
    NotifyNet::Event::Register(E_UpdateHero, this, &RoleSys::OnUpdateHero);
    for (Pb::CNetMsgID source : attributeSources) NotifyNet::Event::Register(source, this, &RoleSys::OnUpdateAttr);
}

void RoleSys::SysEnter() { mainRole = Rec<HeroDataCache>::Make(Net().GetRolePlayer()); }

Rec<SkillCache> RoleSys::GetSkillData(const Rec<SGSkillDetailDataCS>& detail) const {
    return mainRole ? mainRole->GetSkillData(detail) : nullptr;
}
Rec<SkillCache> RoleSys::GetSkillData(std::uint32_t skillId) const {
    return mainRole ? mainRole->GetSkillData(skillId) : nullptr;
}
Rec<SkillCache> RoleSys::GetSkillData(int slot) const {
    return mainRole ? mainRole->GetSkillDataBySlot(slot) : nullptr;
}

void RoleSys::OnChangeMap() {
    if (!mainRole) return;
    mainRole->ReloadHero(true, ReadFight());
    // A change of map builds from the start, which refills HP; the other two handlers go through
    // ReBuildData and leave the skills to UpdateLiveHero.
    if (const Ref<Hero> hero = LiveHero()) hero->m_roleData->BuildData();
    Notify::Event::Firedelay(GameMsgID::E_UpdateHero);
}

void RoleSys::OnUpdateHero() {
    if (!mainRole) return;
    mainRole->ReloadHero(true, ReadFight());
    UpdateLiveHero(&RoleSkill::LoadSkill);
    Notify::Event::Firedelay(GameMsgID::E_UpdateHero);
}

void RoleSys::OnUpdateAttr() {
    if (!mainRole) return;
    mainRole->ReloadHero(false, ReadFight());
    UpdateLiveHero(&RoleSkill::ReloadskillAttr);
    Notify::Event::Firedelay(GameMsgID::E_UpdateAttr);
}
