/*
 * A slide is fixed when it starts: both entry points store start, time and delay through
 * InitMotion, and EndAt then sets the reachable end. From there Slide places him by the share of
 * time gone by, until the time is up or an enemy blocks him. A new slide replaces the one under
 * way.
 */
#include "game/fight/roles/mind/RoleState.h"

#include "game/core/framework/CUility.h"
#include "game/core/rules/CNav.h"
#include "game/core/rules/CUtils.h"
#include "game/fight/Directions.h"
#include "game/fight/roles/RoleManager.h"
#include "game/fight/roles/RoleParts.h"

// Slide divides by the duration, so a time near zero is refused, and a slide under way then goes
// on untouched.
bool RoleState::InitMotion(float seconds, float distance, Vec3 forward, float delay) {
    if (seconds <= CUility::Epsilon || distance == 0) return false;
    duration = seconds;
    flushDelayTime = delay;
    flushBeginTime = m_role->m_roleTime->time;
    flushBeginPos = m_role->m_position;
    flushEndPos = flushBeginPos + forward * distance;
    checkTargetCollider = false;
    return true;
}

void RoleState::EndAt(Vec3 point) {
    flushEndPos = CNav::GetMoveHeight(point, 0);
    flushCanMove = GroundDistance(flushBeginPos, flushEndPos) > CUility::Epsilon;
}

void RoleState::OnSkillMotion(float seconds, float distance, Vec3 forward, float delay) {
    const Vec3 ahead = CUtils::GetCastDir(forward, 0), up(0, 1, 0);
    if (!InitMotion(seconds, distance, ahead, delay)) return;
    checkTargetCollider = true;
    const Vec3 behind = flushBeginPos - ahead * m_role->radiu + up / 2.f;
    EndAt(CNav::GetReachablePoint(behind, flushEndPos + up, m_role->radiu));
}

void RoleState::OnMotion(float seconds, float distance, Vec3 forward, float delay) {
    if (!InitMotion(seconds, distance, forward, delay)) return;
    EndAt(CNav::GetLineDestination(flushBeginPos, flushEndPos));
    m_role->StopMove();
    m_role->m_roleMove->SetEnable(false);
}

bool RoleState::IsBlocked() {
    if (!checkTargetCollider || m_role->m_mainAttack->IsRollingSkill()) return false;
    RoleManager::GetRectangle(targets, m_role->camp, flushBeginPos, m_role->m_forward,
                              m_role->m_roleData->attrBase().skillDist, m_role->radiu);
    const Ref<RoleBase> first = RoleManager::GetNearestTarget(targets, flushBeginPos);
    if (!first) return false;
    // Measured from the start, not from where he is now: radii 0.8 and 0.7 block at a distance of
    // 1.5, but an enemy 3 away leaves a gap of 1.5 and is passed.
    const float gap = GroundDistance(first->m_position, flushBeginPos) - first->radiu - m_role->radiu;
    return gap <= CUility::Epsilon;
}

void RoleState::Slide() {
    flushCanMove = !IsBlocked();
    // Negative during the delay, when he waits but still counts as moving. With duration 0.4 and
    // delay 0.2, he is halfway after 0.4 seconds and at the end after 0.6.
    const float share = float(m_role->m_roleTime->time - flushBeginTime - flushDelayTime) / duration;
    if (!flushCanMove || share < 0) return;
    m_role->SetPosition(glm::mix(flushBeginPos, flushEndPos, std::min(share, 1.f)));
    flushCanMove = share < 1;
}
