/*
 * Each update derives targetRole anew from forcedTarget or a search, so a lasting choice has to go
 * into forcedTarget. The hero's version adds markers and counts locks on him. A monster forces
 * whatever it finds or is hurt by, which also switches its AI on, and passes an attacker on to
 * idle neighbours.
 */
#include "game/fight/roles/mind/RoleTarget.h"

#include "game/core/resources/ResMgr.h"
#include "game/core/rules/CUtils.h"
#include "game/core/rules/Rolls.h"
#include "game/core/tables/Monsters.h"
#include "game/fight/Directions.h"
#include "game/fight/roles/Monster.h"
#include "game/fight/roles/RoleManager.h"
#include "game/fight/roles/mind/RoleAI.h"
#include "game/fight/skills/SkillInstance.h"

namespace {
constexpr float heroSight = 1200;
constexpr std::uint32_t targetRing = 12000004, targetArrow = 12000006;

// Takes the marker when it is first needed. Null when there is no such resource.
Node* PutAtFeet(Ref<GopoolRes>& marker, std::uint32_t resource, const RoleBase& role) {
    if (!marker) marker = ResMgr::CreateGoRes(resource);
    Node* node = marker ? marker->obj().Get() : nullptr;
    if (node) node->SetPosition(role.GetPos(E_RolePos::E_Foot).GetPosition());
    return node;
}
}  // namespace

void RoleTarget::OnUpdate() {
    // Dropped before the choice below, so a new enemy is found in the same frame. A living forced
    // target is kept at any distance.
    if (forcedTarget && forcedTarget->mIsDead) forcedTarget = nullptr;
    targetRole = forcedTarget ? forcedTarget
                              : RoleManager::GetNearestTarget(m_role->camp, m_role->m_position, lockTargetDistance);
}

void RoleTarget::SwitchChooseTarget(Ref<RoleBase> target) {
    // Null does not clear the forced target; that takes its death or Clean.
    if (target) forcedTarget = target;
}

void RoleTarget::Clean() { targetRole = forcedTarget = hitTgt = nullptr; }

Ref<RoleBase> RoleTarget::GetCircleRandomTarget(Vec3 position, float distance, RoleSpan except) const {
    if (forcedTarget) return forcedTarget;
    const RoleList enemies = RoleManager::GetCircleExcept(m_role->camp, position, distance, except);
    return enemies.empty() ? nullptr : PickAny(enemies);
}

void RoleTarget::GetStrikeTargets(RoleList& struck, float jumps, Vec3 position, float distance, float spacing) const {
    struck.clear();
    Ref<RoleBase> next = RoleManager::GetNearestTarget(m_role->camp, position, distance);
    // The first enemy is no jump: with jumps = 2 the list gets up to three entries, with 0 just
    // one. It ends sooner when no next enemy is found.
    for (int jump = 0; next; ++jump) {
        struck.Add(next);
        next = float(jump) < jumps ? RoleManager::GetTargetOne(m_role->camp, struck, spacing) : nullptr;
    }
}

// ---- The hero

HeroTarget::HeroTarget(RoleBase& hero) : RoleTarget(hero) { lockTargetDistance = heroSight; }

// The ring stays where the last target stood.
void HeroTarget::OnUpdate() {
    RoleTarget::OnUpdate();
    if (!targetRole) return ResMgr::UnloadCreate(targetDirIndicator);
    PutAtFeet(targetIndicator, targetRing, *targetRole);
    Node* arrow = PutAtFeet(targetDirIndicator, targetArrow, *m_role);
    const Vec3 way = CUtils::GetCastDir(targetRole->m_position - m_role->m_position, 0);
    // A zero way has no direction, so the arrow keeps its last heading.
    if (arrow && way != Vec3(0)) arrow->SetForward(way);
}

void HeroTarget::LockTarget(RoleBase&) {
    if (beLockedCount < INT32_MAX) ++beLockedCount;
}

void HeroTarget::UnlockTarget(RoleBase& by) {
    // With two locks, one release by someone other than the target leaves the target alone; the
    // second brings the count to 0 and clears it. The next OnUpdate chooses again.
    if (--beLockedCount == 0 || targetRole == &by) targetRole = nullptr;
}

void HeroTarget::Clean() {
    ResMgr::UnloadCreate(targetIndicator);
    ResMgr::UnloadCreate(targetDirIndicator);
    RoleTarget::Clean();
}

// ---- Monsters

MonsterTarget::MonsterTarget(Monster& monster) : RoleTarget(monster) {
    lockTargetDistance = monster.resData->lock_distance;
    // The handler holds this object, so it must live as long as the dispatcher can call it.
    monster.roleHurtDispatcher.Add([this](Ref<SkillInstance> skill, std::int64_t) { OnRoleHurt(skill); });
}

void MonsterTarget::OnUpdate() {
    if (!m_role->CanPicked()) return;
    RoleTarget::OnUpdate();
    // Forcing the enemy found by sight makes the monster follow it beyond lockTargetDistance. This
    // runs again in each frame with a target.
    if (targetRole) SwitchChooseTarget(targetRole);
}

void MonsterTarget::SwitchChooseTarget(Ref<RoleBase> target) {
    RoleTarget::SwitchChooseTarget(target);
    // Reached for a null target too, which then changes no target but still switches the AI on.
    m_role->m_roleAi->EnableAI(true);
    m_role->OnFireRoleStateDispatcher(true);
}

void MonsterTarget::OnRoleHurt(Ref<SkillInstance> skill) {
    const Ref<RoleBase> attacker = skill && !m_role->mIsDead ? skill->m_role : nullptr;
    if (!attacker || attacker == m_role) return;
    // Set before the loop below, so that the loop skips this monster as one that already has a
    // target.
    targetRole = attacker;
    attacker->m_roleTarget->LockTarget(*m_role);
    SwitchChooseTarget(attacker);
    for (const Ref<RoleBase>& entry : RoleManager::Instance()->GetRolesByCamp(m_role->camp)) {
        RoleBase* neighbour = entry.Get();
        if (!neighbour || !neighbour->CanPicked() || neighbour->m_roleTarget->targetRole) continue;
        // The reach is that of the hurt monster, not of the neighbour. Neighbours do not pass the
        // call on, so it spreads no farther than this circle.
        if (GroundDistance(neighbour->m_position, m_role->m_position) < lockTargetDistance)
            neighbour->m_roleTarget->SwitchChooseTarget(attacker);
    }
}
