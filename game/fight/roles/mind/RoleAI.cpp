#include "game/fight/roles/mind/RoleAI.h"

#include "engine/base/Random.h"
#include "game/core/framework/CUility.h"
#include "game/core/rules/AppHelper.h"
#include "game/core/rules/CUtils.h"
#include "game/core/rules/PlayerState.h"
#include "game/core/tables/Monsters.h"
#include "game/fight/Directions.h"
#include "game/fight/display/CameraMotion.h"
#include "game/fight/roles/Hero.h"
#include "game/fight/roles/Monster.h"
#include "game/fight/roles/RoleManager.h"
#include "game/fight/roles/RoleParts.h"
#include "game/fight/roles/mind/MoveInput.h"
#include "game/fight/skills/RoleSkill.h"
#include "game/fight/skills/SkillInstance.h"
#include "game/player/platform/GameSettings.h"

namespace {
constexpr float rangeShare = 0.8f;  // monsters and pets come this much of a skill's range near
constexpr float wanderStopDistance = 1;
constexpr float restSeconds = 1;
constexpr float elbowRoom = 0.25f;   // between two bodies
constexpr float wanderRadius = 5;    // of one without a range of its own
constexpr float petDistance = 1.4f;  // from the hero: beside him, not in him

// A random point of the unit ball, seen from above.
Vec3 RandomOffset() {
    Vec3 point;
    do point = {Random::Range(-1.f, 1.f), Random::Range(-1.f, 1.f), Random::Range(-1.f, 1.f)};
    while (glm::dot(point, point) > 1);
    return {point.x, 0, point.z};
}
}  // namespace

void RoleAI::OnUpdate() {
    if (enableAI && !RoleManager::IsGamePause()) UpdateSkillImp();
}

void RoleAI::Clean() {
    enableAI = false;
    lockSkill = nullptr;
}

// Highest id first. A cast may change the list.
void RoleAI::UpdateSkillImp() {
    if (lockSkill) return AutoSkill(lockSkill, true);
    const SkillList& skills = m_role->m_roleSkill->GetUsedSkills();
    for (std::size_t i = skills.size(); i-- > 0;)
        if (i < skills.size() && skills[i] && skills[i]->isAuto()) AutoSkill(skills[i], false);
}

void RoleAI::AutoSkill(Ref<SkillInstance> skill, bool isLockSkill) {
    if (!skill) return;
    if (!skill->CanCastSkill(false)) {
        if (isLockSkill) lockSkill = nullptr;
        return;
    }
    if ((CheckJoymove() && !skill->IsMoveSkill()) || AutoRun(*skill)) return;
    // One that was pressed outlasts a blow that he takes or still deals.
    if (m_role->m_roleSkill->CastSkill(skill, true) && isLockSkill) lockSkill = nullptr;
}

bool RoleAI::AutoRun(const SkillInstance& skill) {
    const RoleBase* target = m_role->m_roleTarget->targetRole.Get();
    if (!target || !target->CanPicked()) return true;
    const float range = GetSkillDist(skill);
    const bool near = GroundDistance(m_role->m_position, target->m_position) <= range;
    if (!skill.IsneedTarget()) return near;  // such a skill is for the way there
    if (near) return false;
    if (m_role->m_mainAttack->CanMove() && !CheckJoymove()) {
        m_role->OnSetDestination(target->m_position, range);
        closesIn = closesIn || m_role->m_roleMove->IsCanMove();
    }
    return true;
}

float RoleAI::GetSkillDist(const SkillInstance& skill) const { return skill.skilldist * rangeShare; }

void RoleAI::MoveToAndCastSkill(Ref<SkillInstance> skill) {
    if (!skill || !skill->CanCastSkill(false)) return;
    if (!skill->IsBuffSkill()) {
        if (m_role->m_mainAttack->skill != skill) m_role->m_mainAttack->Interrupt();
        if (!skill) return;
        if (!skill->HasTag(SGTagEnum::E_TagTravel) && GameSettings::SkillAssitToggle()) {
            lockSkill = skill;
            return;
        }
    }
    m_role->m_roleSkill->CastSkill(skill, true);
}

// ---- The hero

// The plain attack reaches farther than some skills, and would stop him on his way to their range.
void HeroAI::UpdateSkillImp() {
    closesIn = false;
    RoleAI::UpdateSkillImp();
    if (!closesIn) AutoSkill(m_role->m_roleSkill->GetSkillById(AppHelper::baseSkill), false);
}

bool HeroAI::CheckJoymove() const { return MoveInput::Isjoymove; }
float HeroAI::GetSkillDist(const SkillInstance& skill) const { return skill.GetStopDistance(); }

// ---- Monsters and pets

// Those that nobody sees stand still.
void MonsterAI::UpdateSkillImp() {
    if (m_role->m_roleSkill->GetUsedSkills().empty()) return;
    if (m_role->isInBattle) RoleAI::UpdateSkillImp();
    if (m_role->m_mainAttack->working) return Rest();
    if (!m_role->isInBattle) {
        if (CUility::IsInView(CameraMotion::Main(), m_role->m_position)) Randommove();
        return;
    }
    if (!m_role->m_roleStateMgr->IsInState(EState::E_Idle) || MakeRoom()) return;
    if (Clock::Game() >= restsUntil)
        Randommove();
    else if (const Ref<RoleBase> target = m_role->m_roleTarget->targetRole; target && !m_role->m_roleHurt->IsnoMove())
        m_role->LookAtPoint(target->m_position);
}

// In a battle it holds its ground for a moment after each blow and stroll, or it would turn on the spot all the time.
void MonsterAI::Rest() {
    nextDestination.reset();
    restsUntil = Clock::Game() + restSeconds;
}

// Neither the hero nor a pet gives way to anybody, so whoever finds himself inside his target steps back.
bool MonsterAI::MakeRoom() {
    const Ref<RoleBase> target = m_role->m_roleTarget->targetRole;
    if (!target) return false;
    const float room = m_role->radiu + target->radiu;
    if (GroundDistance(m_role->m_position, target->m_position) >= room) return false;
    const Vec3 side = CUtils::GetCastDir(m_role->m_position - target->m_position, 0);
    m_role->OnSetDestination(
        target->m_position + (side == Vec3(0) ? -m_role->m_forward : side) * (room + 2 * elbowRoom), elbowRoom);
    return true;
}

void MonsterAI::Randommove() {
    if (!nextDestination) nextDestination = RandomTargetRangePosition();
    if (GroundDistance(*nextDestination, m_role->m_position) <= wanderStopDistance)
        Rest();
    else
        m_role->OnSetDestination(*nextDestination, wanderStopDistance, [this](bool) { Rest(); });
}

// On its own side of the target and clear of his body: nothing else keeps it from walking through him.
Vec3 MonsterAI::RandomTargetRangePosition() const {
    const Ref<RoleBase> target = m_role->m_roleTarget->targetRole;
    if (!target) return RandomPosition();
    const Vec3 side = CUtils::GetCastDir(m_role->m_position - target->m_position, 0);
    Vec3 offset = RandomOffset() * m_role->m_roleData->attrBase().skillDist;
    const float along = glm::dot(offset, side);
    offset += side * (std::max(std::abs(along), m_role->radiu + target->radiu + 2 * elbowRoom) - along);
    return target->m_position + offset;
}

Vec3 MonsterAI::RandomPosition() const {
    const float range = m_role->m_roleData->attrBase().skillDist;
    return m_role->m_position + RandomOffset() * (range == 0 ? wanderRadius : range);
}

float MonsterAI::RandomIdle() const {
    const List<int>& seconds = static_cast<const Monster*>(m_role)->resData->idle;
    if (seconds.size() < 2) return 0;
    return float(Random::Range(seconds[0], seconds[1])) / float(std::max(PlayerState::Current().GetMainMapStage(), 1));
}

// On the side of the hero that it comes from, so that it does not run through him.
Vec3 PetAI::RandomTargetRangePosition() const {
    const Ref<Hero> hero = RoleManager::Instance()->mainRole;
    if (!hero) return RandomPosition();
    const Vec3 side = CUtils::GetCastDir(m_role->m_position - hero->m_position + RandomOffset() * 0.5f, 0);
    return hero->m_position + side * petDistance;
}
