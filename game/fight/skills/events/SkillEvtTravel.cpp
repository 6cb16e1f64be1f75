/*
 * Carries a role from beginPoint to flashPoint while his mover is off. The shared arc fixes both
 * points at the start, blends between them by progress, and puts him exactly on flashPoint at the
 * end. The kinds differ mainly in FindEnd, which chooses where he comes down.
 */
#include "game/fight/skills/events/SkillEvtTravel.h"

#include "game/core/rules/CNav.h"
#include "game/fight/Directions.h"
#include "game/fight/effects/Effects.h"
#include "game/fight/roles/RoleManager.h"
#include "game/fight/roles/RoleParts.h"
#include "game/fight/roles/mind/MoveInput.h"
#include "game/fight/skills/SkillInstance.h"

namespace {
constexpr float monsterStopDistance = 1;
}  // namespace

// He may be in the air from another throw, and would stay at that height.
void SkillEvtArc::OnStartEvt() {
    m_role->m_roleMove->SetEnable(false);
    carrying = true;
    // Must be set before FindEnd, whose versions measure from it.
    beginPoint = CNav::SampleNavPosition(m_role->m_position, RoleMove::meshReach);
    flashPoint = FindEnd();
}

void SkillEvtArc::OnUpdateImp(float) {
    Vec3 place = glm::mix(beginPoint, flashPoint, GetProgress());
    if (flyH > 0) place.y = beginPoint.y + ArcHeight(flyH, GetProgress());
    // Turned before he is moved, while the new place still lies ahead of him.
    if (FacesItsWay()) m_role->LookAtPoint(place);
    m_role->SetPosition(place);
}

void SkillEvtArc::OnEndEvt() {
    m_role->SetPosition(flashPoint);
    Land();
}

void SkillEvtArc::Land() {
    // Both the end and the clean-up come here. The exchange lets the mover resume once, and not at
    // all if the carrying never began.
    if (std::exchange(carrying, false) && m_role) m_role->m_roleMove->Resume();
}

void SkillEvtArc::OnCleanEvt() {
    Land();
    flyH = 0;
}

void SkillEvtTravel::OnInitEvt() {
    flyH = evtTravel->data.distH;
    duration = evtTravel->_duration;
}

void SkillEvtTravel::OnStartEvt() {
    PlayEffect(Effect::Of(evtTravel->resData, evtTravel->rangeData._range), skill, m_role, pos, dir);
    SkillEvtArc::OnStartEvt();
}

Vec3 SkillEvtTravel::FindEnd() {
    if (!m_role->isHero) return CNav::GetReachPosition(beginPoint, pos, monsterStopDistance);
    const float reach = std::max(evtTravel->data.dist, skill->skilldist);
    const Ref<RoleBase> target = m_role->m_roleTarget->targetRole;
    if (MoveInput::Isjoymove || !target)
        return CNav::GetReachPosition(beginPoint, reach > 0 ? beginPoint + dir * reach : skill->SkillPos, 0);
    // With a reach of 6, a target 5 away and a stop distance of 1.5, he travels 3.5; with a reach
    // of 3 he travels 3.
    const float gap = GroundDistance(beginPoint, target->m_position) - skill->GetStopDistance();
    return CNav::GetReachPosition_FromBegin(beginPoint, target->m_position, std::min(reach, gap));
}

void SkillEvtTravel::OnEndEvt() {
    // He has landed and his mover is on again before these events start.
    SkillEvtArc::OnEndEvt();
    skill->TriggerskillEvts(evtTravel.Get(), SkillTriggerEnum::E_TriggerMoveEnd, flashPoint, dir, nullptr);
}

void SkillEvtFlush::OnStartEvt() {
    // Calls the arc's start directly, so the effect that a dash plays is left out.
    SkillEvtArc::OnStartEvt();
    m_role->LookAtPoint(flashPoint);
    m_role->SetPosition(flashPoint);
}

// The aim itself hangs above the ground, and may lie in a pond.
Vec3 SkillEvtFlush::FindEnd() {
    const Ref<RoleBase> enemy = RoleManager::GetNearestTarget(m_role->camp, skill->SkillPos, skill->skilldist);
    if (!enemy) return CNav::SampleNavPosition(skill->SkillPos, RoleMove::meshReach);
    Vec3 beside = enemy->m_position;
    // An enemy off the walkable ground is replaced by a point on it, sought no farther away than
    // the blink is long.
    if (!enemy->m_roleMove->IsAgentOk()) beside = CNav::SampleNavPosition(beside, GroundDistance(beginPoint, beside));
    return CNav::GetReachPosition(beside, beside + AnyDirection(), 0);
}

Vec3 SkillEvtMove::FindEnd() { return CNav::GetReachPosition(beginPoint, beginPoint + dir * flashDist, 0); }

void SkillEvtMove::OnCleanEvt() {
    flashDist = flashDuration = 0;
    SkillEvtArc::OnCleanEvt();
}
