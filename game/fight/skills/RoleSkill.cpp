/*
 * Holds a role's skills as pooled instances and decides whether a cast may begin. LoadSkill fills
 * m_skillList, and UseAll derives from it the sorted list that the AI reads, so UseAll has to run
 * after skills were added. CastSkill and CastSkillTrigger test the role and the skill, then hand
 * over to an attack object: ordinary casts share m_mainAttack, while auras, curses and triggered
 * casts go through m_roleAttackDict.
 */
#include "game/fight/skills/RoleSkill.h"

#include "game/core/rules/AppHelper.h"
#include "game/core/rules/FindRow.h"
#include "game/core/tables/Monsters.h"
#include "game/core/tables/Pets.h"
#include "game/core/types/Rounding.h"
#include "game/fight/roles/RoleParts.h"
#include "game/fight/skills/SkillInstance.h"
#include "game/player/CNetSys.h"

RoleSkill::RoleSkill(RoleBase& role) : m_role(role) {}
RoleSkill::~RoleSkill() { Clean(); }

// ---- Loading

void RoleSkill::LoadSkill() {
    if (!m_role || !m_role->isHero) return;
    List<std::uint32_t> equipped;
    for (const auto& detail : Net().GetCurrentRoleUsedSkillLst(true, true))
        if (detail->main >= 1) equipped.push_back(std::uint32_t(detail->main));

    m_role->m_mainAttack->Interrupt();
    // Walks a copy, since RemoveSkill changes m_skillList. With 101 and 102 held and 101 and 103
    // equipped, 102 goes, 101 stays as it is and 103 is added below.
    for (const Ref<SkillInstance>& skill : SkillList(m_skillList))
        if (skill && !equipped.Contains(skill->skillid)) RemoveSkill(skill->skillid);
    if (!m_role) return;  // what the ended casts triggered has removed him
    for (std::uint32_t id : equipped)
        if (!GetSkillById(id)) AddSkill(id);
    // Has to come before the filter below, which reads the IsValid that this refresh sets.
    ReloadskillAttr();

    UseAll();
    // m_skillList keeps what is dropped here, so GetSkillById and GetSkillBySlot still find it.
    std::erase_if(AICastSkills, [](const Ref<SkillInstance>& skill) {
        return !skill->IsValid || AppHelper::IsBaseSkill(skill->skillid);
    });
}

void MonsterSkill::LoadSkill() {
    Clean();
    const auto row = FindRow<ResMonsterData>("monster", m_role->m_resId);
    if (!row) return;
    const auto stage = float(Net().GetMainMapStage());
    // At stage 5, entries with a cd of 3 or 5 are added and one with 6 is not.
    for (const ResMonsterData::Skill& entry : row->skills)
        if (entry.cd <= stage) AddSkill(entry.id, entry.damRate);
    UseAll();
}

void PetSkill::LoadSkill() {
    Log::Warning("PetSkill  LoadSkill");
    Clean();
    const auto row = FindRow<ResPetData>("pet", m_role->m_resId);
    if (!row) return;
    for (std::uint32_t id : row->skills) AddSkill(id);
    UseAll();
}

void RoleSkill::UseAll() {
    AICastSkills = m_skillList;
    std::ranges::sort(AICastSkills, {}, [](const Ref<SkillInstance>& skill) { return skill->skillid; });
}

Ref<SkillInstance> RoleSkill::AddSkill(std::uint32_t id, float damRate) {
    if (id == 0) return nullptr;
    const Ref<SkillInstance> skill = ObpoolMgr::Get<SkillInstance>();
    if (skill->InitSkill(id, *m_role, damRate))
        m_skillList.push_back(skill);
    else
        ObpoolMgr::Return(skill);
    return skill;
}

// Among skills with the same id the one added last goes, as the search runs from the back.
void RoleSkill::RemoveSkill(std::uint32_t id) {
    const auto found = std::find_if(m_skillList.rbegin(), m_skillList.rend(),
                                    [&](const Ref<SkillInstance>& skill) { return skill->skillid == id; });
    if (found == m_skillList.rend()) return;
    // The reference is copied because found points into the list that is about to change. The
    // skill leaves both lists before it is stopped, so what its end triggers cannot find it there,
    // and it goes back to the pool last.
    const Ref<SkillInstance> skill = *found;
    m_skillList.Remove(skill);
    AICastSkills.Remove(skill);
    StopSkill(skill);
    ObpoolMgr::Return(skill);
}

void RoleSkill::ReloadskillAttr() {
    for (const Ref<SkillInstance>& skill : m_skillList) skill->RefreshSkillData();
}

void RoleSkill::Clean() {
    for (const Ref<SkillInstance>& skill : m_skillList) ObpoolMgr::Return(skill);
    m_skillList.clear();
    AICastSkills.clear();
}

Ref<SkillInstance> RoleSkill::GetSkillById(std::uint32_t id) const {
    for (const Ref<SkillInstance>& skill : m_skillList)
        if (skill->skillid == id) return skill;
    return nullptr;
}

// Skills without hero data all report slot 2; of those, the first one added is returned.
Ref<SkillInstance> RoleSkill::GetSkillBySlot(int slot) const {
    for (const Ref<SkillInstance>& skill : m_skillList)
        if (skill->slot() == slot) return skill;
    return nullptr;
}

// ---- Casting

RoleAttack& RoleSkill::GetAttack(const SkillInstance& skill) {
    if (!skill.isTrigger) return *m_role->m_mainAttack;
    // An aura or curse that already has an attack under its id goes on with that one instead of
    // getting a second.
    RoleAttack* running = m_role->m_roleAttackDict.Find(skill.skillid);
    return running ? *running : m_role->m_roleAttackDict.Add(*m_role);
}

bool RoleSkill::CastSkill(Ref<SkillInstance> skill, bool) {
    if (!skill || !m_role || m_role->mIsDead) return false;
    if (m_role->m_roleStateMgr->IsInState(EState::E_Hurt) || m_role->m_roleHurt->IsnoSkill()) return false;
    if (!skill->CanCastSkill(false)) return false;
    if (skill->Isusing) return true;  // only a looping one passes the test while it runs
    // Auras and curses have attacks of their own, so they may start while the main attack is busy.
    if (!skill->isTrigger && m_role->m_mainAttack->working) return false;
    GetAttack(*skill).OnAttack(skill);
    return true;
}

// Skips the tests for cool-down, weapon and hurt state; of the skill itself, CheckTriggerSkill
// asks just the cost. A null skill is refused, so callers may pass a failed lookup straight on.
bool RoleSkill::CastSkillTrigger(Ref<SkillInstance> skill, Vec3 pos, Vec3 dir) {
    if (!skill || !m_role || m_role->mIsDead || !skill->CheckTriggerSkill()) return false;
    if (skill->resData->data.is_loop && skill->Isusing) return true;
    m_role->m_roleAttackDict.Add(*m_role).OnAttackTrigger(skill, pos, dir);
    return true;
}

void RoleSkill::StopSkill(Ref<SkillInstance> skill) {
    if (!skill || !m_role) return;
    if (skill->isTrigger)
        m_role->m_roleAttackDict.StopCast(skill);
    else if (m_role->m_mainAttack->skill == skill)
        m_role->m_mainAttack->Interrupt();
}

void RoleSkill::OnUpdate() {
    if (!m_role || !m_role->isHero) return;
    RoleData& data = *m_role->m_roleData;
    float held = 0;
    // With 200 MP in total, two running skills with an mpstay of 10 and 25 hold back 20 + 50 = 70.
    // If none runs the sum is 0, and passing that on releases what was held.
    for (const Ref<SkillInstance>& skill : AICastSkills)
        if (skill->Isusing && skill->mpstay > 0) held += skill->mpstay * 0.01f * float(data.MaxTotalMP());
    data.SetMpStay(FloatInt(held));
}
