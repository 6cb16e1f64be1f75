/*
 * Drives a projectile from its start to its clean-up. An update moves flypos, tests what lies
 * between lastpos and flypos, and only then places the visual and lets lastpos catch up; tested
 * after that, the path would have no length. A target that is found goes through Hit, which enters
 * him in HadTarget so that later searches leave him out, counts him, and queues a
 * SkillEvtDamHitFly for the damage. Setting duration to 0 ends the flight.
 */
#include "game/fight/skills/events/SkillEvtFly.h"

#include "engine/world/Nav.h"
#include "game/core/resources/GopoolMgr.h"
#include "game/core/rules/AppHelper.h"
#include "game/core/rules/CMathf.h"
#include "game/core/rules/CUtils.h"
#include "game/core/rules/FindRow.h"
#include "game/core/tables/Resources.h"
#include "game/fight/Directions.h"
#include "game/fight/Percent.h"
#include "game/fight/effects/Effects.h"
#include "game/fight/roles/RoleManager.h"
#include "game/fight/skills/SkillInstance.h"
#include "game/fight/skills/events/SkillEvtDam.h"
#include "game/fight/skills/events/SkillEvtMgr.h"

namespace {
constexpr float sweptRadius = 0.5f;   // of every role, for a projectile that sweeps a strip
constexpr float volleyGap = 0.05f;    // between two shots side by side, for each degree of the row's step
constexpr float volleyReach = 0.75f;  // of its outermost shots to the side, so that one enemy stands in the way of all
constexpr float groundReach = 2;
}  // namespace

void SkillEvtFly::OnStartEvt() {
    canInterrupt = false;
    flyDir = dir;
    flypos = pos;
    // One body radius behind pos, so that the first strip also covers the ground right at the
    // caster.
    lastpos = pos - dir * m_role->radiu;
    startHeight = groundHeight = GroundHeight(pos, m_role->m_position.y);
    fly_max = evtfly->_fly_max;
    flySpeed = evtfly->_fly_speed;
    flyTime = evtfly->data.fly_time;
    const bool shown = CreateFlyObj();
    // Entered without raising targetNum, so he is spared but uses up none of the hits.
    if (exceptTarget && !exceptTarget->mIsDead) HadTarget.push_back(exceptTarget);
    if (flySpeed <= 0) return;
    // A range of 12 at speed 8 gives 1.5. The return above keeps a speed of 0 out of the division.
    duration = fly_max / flySpeed;
    InitFly();
    // Comes after InitFly, so that a duration set there cannot keep a flight without a visual
    // going.
    if (!shown) duration = 0;
}

bool SkillEvtFly::CreateFlyObj() {
    const auto resource = GetRecordById<ResGameResData>(evtfly->resData.fx);
    if (!resource) {
        LogOnce("fly resId is null:{0}", evtfly->resData.fx);
        return false;
    }
    // Must run before TakeVisual, which is handed the flyDir that this changes.
    if (skill->HasAssist(AppHelper::volleyAssitSkilll)) SpreadVolley();
    res = TakeVisual(*resource, lastpos, flyDir, evtfly->resData.scale ? evtfly->rangeData._angle : m_role->scale);
    return true;
}

// Side by side instead of in a fan.
void SkillEvtFly::SpreadVolley() {
    const int outermost = std::max(evtfly->_fly_num / 2, 1);
    // With 5 shots outermost is 2, so the gap is at most 0.375. A step of 4 gives 0.2; a step of
    // 10 would give 0.5 and is held at 0.375.
    const float gap = std::min(float(evtfly->data.fly_step) * volleyGap, volleyReach / float(outermost));
    flypos += m_role->m_right * (float(CUtils::PlaceInVolley(fly_i)) * gap);
    flyDir =
        CUtils::GetCastDir(m_role->m_forward, Random::Range(evtfly->fly_dirCorrect_min, evtfly->fly_dirCorrect_max));
}

Node* SkillEvtFly::GetVisual() const { return res ? res->obj().Get() : nullptr; }

void SkillEvtFly::OnUpdateImp(float deltaTime) {
    const float flow = updateTime;  // a kind may restart its clock
    if (flySpeed > 0) SetFlyPos(deltaTime);
    CheckTarget();
    SetPosition(flow);
}

void SkillEvtFly::SetFlyPos(float deltaTime) { flypos += UnitOf(flyDir) * flySpeed * deltaTime; }

// Of the walkable ground, so a shot does not dive into a pond.
float SkillEvtFly::GroundHeight(Vec3 near, float otherwise) {
    const std::optional<Vec3> ground = Nav::FindNearest(near, groundReach);
    return ground ? ground->y : otherwise;
}

void SkillEvtFly::SetPosition(float flow) {
    // Searches from the last ground height, not the height of flight, and keeps it where no ground
    // is near.
    groundHeight = GroundHeight({flypos.x, groundHeight, flypos.z}, groundHeight);
    if (Node* visual = GetVisual()) {
        visual->SetPosition(OverGround());
        if (const Vec3 step = UnitOf(flypos - lastpos); step != Vec3(0)) visual->SetForward(step);
    }
    lastpos = flypos;
    for (const Rec<EvtBaseData>& record : skill->Getevtlist(SkillTriggerEnum::E_TriggerFly)) {
        const float interval = record->evtBase.tigger_fly_duration;
        if (flow <= interval || flow <= mflyDuration) continue;
        mflyDuration += interval;
        skill->TriggerskillEvt(record, OverGround(), flyDir, 0, nullptr);
    }
}

void SkillEvtFly::GetSweptTargets(Vec3 from, Vec3 to) {
    const Vec3 forward = GroundDirection(from, to);
    const float length = GroundDistance(from, to), width = evtfly->rangeData._angle;
    // A length of 1 and a width of 2 let it reach 3.5 from the start of the strip, along x and z.
    const float near = length + width + sweptRadius;  // a box that rules out nearly all of the map at once
    for (const Ref<RoleBase>& enemy : RoleManager::Instance()->GetOther(m_role->camp)) {
        const RoleBase* role = enemy.Get();
        if (!role || std::abs(role->m_position.x - from.x) > near || std::abs(role->m_position.z - from.z) > near)
            continue;
        if (role->CanPicked() && GroundDistance(role->m_position, pos) <= fly_max && !HadTarget.Contains(enemy) &&
            CMathf::IsCircleInsideRectangle(role->m_position, sweptRadius, from, forward, length, width))
            targets.push_back(enemy);
    }
}

// Hits are only handed over here, so nobody dies or leaves during the walk.
void SkillEvtFly::HitBetween(Vec3 from, Vec3 to) {
    targets.clear();
    if (evtfly->rangeData.rangenum == SkillRangeEnum::E_Square)
        GetSweptTargets(from, to);
    else
        RoleManager::GetskillTarget(targets, m_role->camp, evtfly->rangeData, to, dir, HadTarget);
    for (const Ref<RoleBase>& target : targets) {
        // Set before the hit, so that OnEndEvt can hand the latest target to the end events.
        currTarget = target;
        Hit(*target);
        if (IsSpent()) return;
    }
}

// A _fly_hurt_num of 0 or less sets no limit.
bool SkillEvtFly::IsSpent() const { return evtfly->_fly_hurt_num > 0 && targetNum >= evtfly->_fly_hurt_num; }

void SkillEvtFly::Hit(RoleBase& target) {
    HadTarget.push_back(target);
    ++targetNum;
    OnCauseDam(target);
    skill->TriggerskillEvts(evtfly.Get(), SkillTriggerEnum::E_TriggerFlyHit, target.pivot, flyDir, target);
    if (IsSpent()) duration = 0;
}

void SkillEvtFly::OnCauseDam(RoleBase& target) {
    // Hit has counted him already, so a dead target still uses up one of the hits.
    if (target.mIsDead) return;
    const Ref<SkillEvtDamHitFly> hit = ObpoolMgr::Get<SkillEvtDamHitFly>();
    hit->hitTargets.push_back(target);
    hit->damRate = castHurtRate;
    SkillEvtMgr::Instance().AddEvt(hit, skill, m_role);
    const float gain = skill->attr().hurtWithThrPt;
    // Raised after this hit has taken its rate, so only later ones gain: starting from 1, the
    // second hit has Plus(gain), the third its square.
    if (gain > 0 && skill->HasTag(SGTagEnum::E_TagCast)) castHurtRate *= Plus(gain);
}

void SkillEvtFly::StartEndEvents(Ref<RoleBase> target) {
    skill->TriggerskillEvts(evtfly.Get(), SkillTriggerEnum::E_TriggerFlyEnd, OverGround(), flyDir, target);
}

void SkillEvtFly::OnEndEvt() { StartEndEvents(currTarget); }

// The object serves again from the pool, so what OnStartEvt does not set anew must be put back
// here.
void SkillEvtFly::OnCleanEvt() {
    evtfly = nullptr;
    fly_i = targetNum = 0;
    exceptTarget = currTarget = nullptr;
    mflyDuration = 0;
    castHurtRate = 1;
    HadTarget.clear();
    targets.clear();
    ReturnVisual(res);
}
