/*
 * Gives projectiles their different paths. TakeProjectile turns a kind into a pooled event, and
 * the kinds differ by the steps they override: InitFly prepares times and heights, SetFlyPos or
 * OnUpdateImp moves `flypos`, CheckTarget hits, and OnCleanEvt empties what a reused event must
 * not keep. The chain and the homing kind both look for a living `follower` and pass HadTarget to
 * that search. A flight ends by `duration`, which the base compares with `updateTime` after the
 * update step, so a kind lives on by OnLoop and ends at once by a duration of 0.
 */
#include "game/fight/skills/events/FlightKinds.h"

#include <ranges>

#include "engine/draw/Ribbons.h"
#include "engine/world/Collider.h"
#include "game/core/resources/GopoolMgr.h"
#include "game/core/rules/CNav.h"
#include "game/core/rules/FindRow.h"
#include "game/core/tables/Resources.h"
#include "game/fight/Directions.h"
#include "game/fight/effects/Effects.h"
#include "game/fight/roles/RoleManager.h"
#include "game/fight/skills/SkillInstance.h"
#include "game/fight/skills/events/SkillEvtDam.h"
#include "game/fight/skills/events/SkillEvtMgr.h"

namespace {

constexpr float arcOfDistance = 0.2f;
constexpr float chainReach = 5, chainSecondReach = 12, chainTouch = 0.5f;
constexpr float chainPatience = 10;  // the way it flies without a target before it turns back
constexpr float rotateDist = 5, rotateSpeed = 0.05f;
constexpr float shortestHop = 0.4f;   // of the skill's distance
constexpr float degreesOfSpeed = 10;  // that an orbit turns in a second, for each unit of speed
constexpr float caughtSquared = 10;   // a boomerang that turns this near is caught

template <class T>
Ref<SkillEvtFly> Take() {
    return ObpoolMgr::Get<T>();
}

using enum SkillFlyEnum;
// TakeProjectile goes through these rows in order. A kind without a row is logged and yields
// nothing, so callers must test the result.
constexpr std::pair<SkillFlyEnum, Ref<SkillEvtFly> (*)()> flightKinds[] = {
    {E_FlyLine, Take<SkillEvtFly>},         {E_FlyPara, Take<SkillEvtFlyPara>},
    {E_FlyChain, Take<SkillEvtFlyChain>},   {E_FlyLaser, Take<SkillEvtLaser>},
    {E_FlyBounce, Take<SkillEvtFlyBounce>}, {E_FlyLock, Take<SkillEvtFlyLock>},
    {E_FlySignal, Take<SkillEvtFlySignal>}, {E_FlyRandom, Take<SkillEvtFlyRandom>},
    {E_FlyGuide, Take<SkillEvtFlyGuide>},   {E_FlyCircle, Take<SkillEvtFlyCircle>},
    {E_FlyReturn, Take<SkillEvtFlyReturn>}, {E_FlyBounceRandom, Take<SkillEvtFlyBounceRandom>},
};

bool IsLost(const Ref<RoleBase>& follower) { return !follower || follower->mIsDead; }

}  // namespace

Ref<SkillEvtFly> TakeProjectile(SkillFlyEnum kind) {
    for (const auto& [known, take] : flightKinds)
        if (known == kind) return take();
    LogOnce("there is no flight kind {0}", int(kind));
    return nullptr;
}

// ---- Parabola

void SkillEvtFlyPara::InitFly() {
    // At 10 units and speed 5 the arc is 2 high and lasts 2 seconds.
    const float distance = GroundDistance(pos, flyEndpos);
    flyH = distance * arcOfDistance;
    duration = distance / flySpeed;
}

void SkillEvtFlyPara::SetFlyPos(float deltaTime) {
    SkillEvtFly::SetFlyPos(deltaTime);
    // Written after the base step, so that the arc and not that step decides the height.
    flypos.y = pos.y + ArcHeight(flyH, GetProgress());
}

// ---- Chain

void SkillEvtFlyChain::InitFly() {
    duration = flyTime;
    HadTarget.clear();
    noTargetTimer = 0;
    getTargetDist = chainReach;
}

void SkillEvtFlyChain::SetFlyPos(float deltaTime) {
    if (IsLost(follower)) follower = RoleManager::GetNearestTarget(m_role->camp, flypos, getTargetDist, HadTarget);
    if (follower) {
        // A long frame must not carry it past its target.
        flyDir = GroundDirection(flypos, follower->m_position);
        // At speed 10 and 1 unit away, a frame of 0.25 s counts as 0.1 s.
        return SkillEvtFly::SetFlyPos(std::min(deltaTime, GroundDistance(flypos, follower->m_position) / flySpeed));
    }
    SkillEvtFly::SetFlyPos(deltaTime);
    // Reached only without a follower. The timer is 0 until the first hit, so a chain that has hit
    // nobody does not turn back. Its reset below lets one hit lead to one turning back, and each
    // turning back halves the rate again.
    if (noTargetTimer <= 0 || Clock::Game() <= noTargetTimer) return;
    if (!skill->HasTag(SGTagEnum::E_TagChain) || skill->attr().chainSame <= 0) return;
    noTargetTimer = 0;
    castHurtRate *= 0.5f;
    HadTarget.clear();
    // The wider reach stays for the rest of the flight; only InitFly sets it back to 5.
    getTargetDist = chainSecondReach;
}

void SkillEvtFlyChain::CheckTarget() {
    if (!follower || GroundDistance(flypos, follower->m_position) > chainTouch) return;
    // The follower is emptied before the hit, so the next SetFlyPos searches afresh. At speed 20
    // the wait for another enemy is 10 / 20 = 0.5 s.
    Hit(*std::exchange(follower, nullptr));
    noTargetTimer = Clock::Game() + chainPatience / flySpeed;
    if (evtfly->_fly_hurt_num >= 1 && !IsSpent()) OnLoop();
}

// InitFly sets the chain's other fields anew but not the follower, which a reused chain would go
// on chasing.
void SkillEvtFlyChain::OnCleanEvt() {
    follower = nullptr;
    SkillEvtFly::OnCleanEvt();
}

// ---- Laser

Vec3 SkillEvtLaser::GetFirePoint() const {
    const Node& hand = m_role->GetPos(E_RolePos::E_Fire);
    // A role whose fire node is its own root has no separate hand, so the beam starts at its
    // pivot.
    return m_role->m_transform == &hand ? m_role->pivot : hand.GetPosition();
}

bool SkillEvtLaser::CreateFlyObj() {
    timeRecord = Clock::Game();
    if (!SkillEvtFly::CreateFlyObj()) return false;
    const Vec3 start = GetFirePoint();
    if (Node* visual = GetVisual()) {
        visual->SetPosition(start);
        mLineRender = visual->GetBelow<Line>();
    }
    // The beam has no length until the first update finds where it stops.
    if (mLineRender) mLineRender->SetPoints(start, start);
    // The last row with an effect gives the glow at the far end: of the effects 5, 7, 0 it is 7.
    // The search stops there even if that effect has no resource row.
    for (const ResData& hit : std::views::reverse(skill->resData->hit_res)) {
        if (hit.fx == 0) continue;
        if (const auto resource = FindRow<ResGameResData>("effect", hit.fx))
            endFxRes = TakeVisual(*resource, start, {0, 0, 1}, m_role->scale);
        break;
    }
    return true;
}

Vec3 SkillEvtLaser::CheckColliderPoint(Vec3 firepos, float length) {
    const Vec3 forward = m_role->m_forward;
    RoleManager::GetRectangle(targets, m_role->camp, firepos, forward, length, evtfly->rangeData._angle);
    // The ray is cast only as far as the first listed target, so a wall counts only if it stands
    // before that target.
    if (!targets.empty()) length = GroundDistance(firepos, targets.front()->m_position);
    RayHit wall;
    if (Rays::Cast(firepos, forward, length, CNav::collisionLayer, &wall)) return wall.point;
    const Vec3 foot = m_role->m_position;
    const float endHeight =
        targets.empty() ? GroundHeight(foot + forward * length, foot.y) : targets.front()->m_position.y;
    // Adds the rise from the caster's foot to the ground or target at the end. With the hand 1.5
    // above the foot and a target 2 higher, a level beam ends 3.5 above the caster's foot.
    return firepos + forward * length + Vec3(0, endHeight - foot.y, 0);
}

void SkillEvtLaser::OnUpdateImp(float) {
    const Vec3 beginPos = GetFirePoint(), endPos = CheckColliderPoint(beginPos, skill->skilldist);
    if (Node* visual = GetVisual()) visual->SetPosition(beginPos);
    if (endFxRes && endFxRes->obj()) endFxRes->obj()->SetPosition(endPos);
    if (mLineRender && GetVisual()) mLineRender->SetPoints(beginPos, endPos);
    if (Clock::Game() <= timeRecord) return;
    // Counted from now and not from the missed time: a frame of 0.5 s at an interval of 0.2 s
    // makes one tick, not two.
    timeRecord = Clock::Game() + skill->fireInterval;
    // The tick carries its targets and no record. If the beam touches nobody, its own search finds
    // nothing to go by and it ends without effect.
    const Ref<SkillEvtDamHit> tick = ObpoolMgr::Get<SkillEvtDamHit>();
    RoleManager::GetRectangle(tick->hitTargets, m_role->camp, beginPos, GroundDirection(beginPos, endPos),
                              GroundDistance(beginPos, endPos), evtfly->rangeData._angle);
    SkillEvtMgr::Instance().AddEvt(tick, skill, m_role);
}

void SkillEvtLaser::OnCleanEvt() {
    // The line was found below the visual, so only the reference goes. The end effect was taken on
    // its own and has to be returned on its own.
    mLineRender = nullptr;
    ReturnVisual(endFxRes);
    SkillEvtFly::OnCleanEvt();
}

// ---- Hops

void SkillEvtFlyBounce::InitFly() {
    flyH = Random::Range(evtfly->fly_y_min, evtfly->fly_y_max);
    // Hops land at the height of the start, whatever the ground does on the way. A range of 6 at
    // speed 12 makes hops of 0.5 s.
    groundY = pos.y;
    durationN = evtfly->rangeData._range / flySpeed;
    bounceBeginTime = 0;
}

void SkillEvtFlyBounce::OnUpdateImp(float deltaTime) {
    if (flySpeed <= 0) return;
    SetFlyPos(deltaTime);
    const float inAir = updateTime - bounceBeginTime, share = ShareOf(inAir, durationN);
    if (flyH > 0) flypos.y = groundY + ArcHeight(flyH, share);
    if (share >= 1) {
        // The next hop starts at this update, so time past the landing is not carried over. The
        // landing update itself checks no targets.
        bounceBeginTime = updateTime;
        StartEndEvents(nullptr);
    } else {
        CheckTarget();
    }
    SetPosition(inAir);
}

void SkillEvtFlyBounceRandom::InitFly() {
    SkillEvtFlyBounce::InitFly();
    const float longest = skill->resData->data.distance;
    const float distance = skill->Getvalue(Random::Range(shortestHop * longest, longest), SGAttrEnum::E_range);
    // Overwrites the hop time that the base InitFly set. With both times equal, Update ends the
    // flight in the pass in which the hop lands. A distance of 10 gives hops of 4 to 10 before the
    // skill's range attribute is applied.
    duration = durationN = distance / flySpeed;
}

// ---- Homing

void SkillEvtFlyLock::SetFlyPos(float deltaTime) {
    if (IsLost(follower)) follower = RoleManager::GetNearestTarget(m_role->camp, flypos, skill->skilldist, HadTarget);
    // The first 5 units are straight: at speed 10, the first 0.5 s. A follower may already be
    // chosen then, but it does not steer yet.
    if (follower && updateTime > rotateDist / flySpeed) {
        // The turn grows as the target nears: at speed 10 it is 0.1 from 5 units away, and
        // complete from 0.5 units or less.
        const float turn = ShareOf(rotateSpeed * flySpeed, GroundDistance(flypos, follower->m_position));
        const Vec3 turned = glm::mix(flyDir, GroundDirection(flypos, follower->m_position), turn);
        // A mix of two directions is shorter than 1, so it is brought back to unit length, without
        // height.
        flyDir = UnitOf({turned.x, 0, turned.z});
    }
    SkillEvtFly::SetFlyPos(deltaTime);
}

void SkillEvtFlyLock::OnCauseDam(RoleBase& target) {
    SkillEvtFly::OnCauseDam(target);
    follower = nullptr;  // the next step picks the next
}

void SkillEvtFlyLock::OnCleanEvt() {
    follower = nullptr;
    SkillEvtFly::OnCleanEvt();
}

// ---- Flare

void SkillEvtFlySignal::CheckTarget() { HitBetween({lastpos.x, pos.y, lastpos.z}, {flypos.x, pos.y, flypos.z}); }

void SkillEvtFlySignal::OnEndEvt() {
    // Comes before the base's end step, which would otherwise start from the height it has climbed
    // to.
    flypos.y = pos.y;
    SkillEvtFly::OnEndEvt();
}

// ---- Wandering

void SkillEvtFlyRandom::OnUpdateImp(float deltaTime) {
    SkillEvtFly::OnUpdateImp(deltaTime);
    if (durTime > 1) {
        durTime = 0;
        // Only x is replaced; z keeps its value. The base has already moved in this update, so the
        // swerve shows from the next one.
        flyDir.x = float(Random::Range(-2, 2));
    }
    durTime += deltaTime;
}

// ---- Orbit

void SkillEvtFlyCircle::InitFly() { angleDur = 360.f / float(std::max(evtfly->_fly_num, 1)) * float(fly_i); }

void SkillEvtFlyCircle::SetFlyPos(float) {
    // Taken from the time and not added up, so the orbit keeps to a moving caster without drift.
    // Three projectiles start at 0, 120 and 240 degrees; at speed 9 they turn 90 degrees a second.
    const float angle = (angleDur + flySpeed * updateTime * degreesOfSpeed) * toRadians;
    flypos = m_role->m_position + Vec3(std::sin(angle), 0, std::cos(angle)) * skill->attr().skillDist;
    flypos.y = startHeight;
}

// ---- Boomerang

void SkillEvtFlyReturn::InitFly() {
    flyback = false;
    // Longer than one way, so that Update does not end the flight before TurnBack sets its time
    // back to 0.
    duration = 2 * flyTime;
}

void SkillEvtFlyReturn::SetFlyPos(float deltaTime) {
    if (updateTime > flyTime) TurnBack();
    SkillEvtFly::SetFlyPos(deltaTime);
}

// It aims anew at the caster after each flight time, at the speed that takes it there within the next.
void SkillEvtFlyReturn::TurnBack() {
    if (!std::exchange(flyback, true)) HadTarget.clear();
    const float late = updateTime - flyTime, distance = GroundDistance(flypos, m_role->m_position);
    flyDir = GroundDirection(flypos, m_role->m_position);
    // The time already flown past the turn is taken off: with a flight time of 1 s, 0.1 s late and
    // 9.9 units away, the speed becomes 9.9 / 0.9 = 11. The first test keeps the divisor above 0.
    if (late < flyTime && distance > late * flySpeed) flySpeed = distance / (flyTime - late);
    // With OnLoop's `updateTime` of 0, a duration of 0 makes Update end it in this same pass.
    if (distance * distance < caughtSquared) duration = 0;
    OnLoop();
}
