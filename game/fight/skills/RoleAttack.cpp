/*
 * Carries a cast from payment through its queued phases to its end, for main attacks and for
 * pooled trigger attacks. Begin pays and starts the skill, Enqueue lines up a phase per repeat,
 * and UpdateSequenceSkill steps the current one until none is left and OnEndAttack runs. Skills
 * and state changes can call back and end or replace the running cast, which is why castNumber and
 * local references are compared after such calls.
 */
#include "game/fight/skills/RoleAttack.h"

#include "game/core/resources/ObjectPool.h"
#include "game/core/types/Rounding.h"
#include "game/fight/Directions.h"
#include "game/fight/roles/RoleParts.h"
#include "game/fight/roles/mind/MoveInput.h"
#include "game/fight/skills/AttackPhase.h"
#include "game/fight/skills/SkillInstance.h"
#include "game/player/platform/GameSettings.h"

namespace {

// Conjure plays the clip on the same terms. OnAttack enters E_Attack by this test and OnEndAttack
// leaves it by the same one, so they must agree.
bool IsAnimated(const SkillInstance& skill) { return !skill.isTrigger && !skill.resData->animation.empty(); }

// Never destroyed: roles give their attacks back until the very end of the program.
MerrowPool::ObjectPool<RoleAttackTrigger>& TriggerPool() {
    static auto* pool = new MerrowPool::ObjectPool<RoleAttackTrigger>(10000, {.onRelease = &RoleAttack::OnClear});
    return *pool;
}

}  // namespace

RoleAttack::~RoleAttack() { LastEndAttack(); }

void RoleAttack::SetRole(RoleBase& role) { m_role = role; }

bool RoleAttack::Begin(Ref<SkillInstance> castSkill, bool triggered) {
    if (!castSkill || !m_role) return false;
    LastEndAttack();
    // Taken after LastEndAttack has raised the number. If it is 7 and SkillCost interrupts the
    // cast, it is 8 afterwards and Begin gives up; testing working alone would miss a new cast
    // begun meanwhile.
    const unsigned cast = castNumber;
    working = true;
    isTrigger = triggered;
    skill = castSkill;
    skill->SkillCost();
    if (cast != castNumber || !skill) return false;
    skill->ReBuildSkillTimes();
    skill->SkillBegin();
    return cast == castNumber && skill;
}

// 2.9 gives two phases. Below 1 nothing is queued, and the next UpdateSequenceSkill ends the cast.
int RoleAttack::GetRepeats() const { return FloatTruncate(skill->attr().repeatCount); }

void RoleAttack::Enqueue(Ref<AttackPhase> phase) {
    phase->isTrigger = isTrigger;
    phase->InitPhase(skill, m_role);
    mPhaseQueue.push_back(phase);
}

void RoleAttack::OnAttack(Ref<SkillInstance> castSkill) {
    if (!Begin(castSkill, false)) return;
    for (int left = GetRepeats(); left > 0; --left) {
        if (skill->resData->indica.show)
            Enqueue(ObpoolMgr::Get<AttackStartPhase>());
        else
            Enqueue(ObpoolMgr::Get<AttackHitPhase>());
    }
    // Last, because the change of state can set off triggers that end this cast and empty skill.
    if (IsAnimated(*skill)) m_role->m_roleStateMgr->SwitchToAttack(skill->IsMoveSkill());
}

void RoleAttackTrigger::OnAttackTrigger(Ref<SkillInstance> castSkill, Vec3 pos, Vec3 dir) {
    if (!Begin(castSkill, true)) return;
    for (int left = GetRepeats(); left > 0; --left) {
        const Ref<AttackHitPhase> phase = ObpoolMgr::Get<AttackHitPhase>();
        phase->pos_trigger = pos;
        phase->dir_trigger = dir;
        Enqueue(phase);
    }
    // Starts the first phase at once instead of at the next OnUpdate.
    UpdateSequenceSkill();
}

void RoleAttack::UpdateSequenceSkill() {
    if (!working) return;
    if (!currentPhase) {
        // Asked between phases, so a target lost in mid-phase stops the next repeat, not this one.
        // After the last phase it takes one more call to end the cast.
        if (mPhaseQueue.empty() || !skill || (!isTrigger && OnCheckend())) return OnEndAttack();
        currentPhase = mPhaseQueue.front();
        mPhaseQueue.erase(mPhaseQueue.begin());
    }
    const Ref<AttackPhase> phase = currentPhase;  // reads empty when its step has ended the cast
    if (!phase->UpdatePhase()) ObpoolMgr::Return(phase);
}

// The hero does not dash at what he has reached, nor strike at what has got away.
bool RoleAttack::OnCheckend() const {
    if (skill->isTrigger || !m_role->isHero) return false;
    const Ref<RoleBase> target = m_role->m_roleTarget->targetRole;
    const float distance = target ? GroundDistance(m_role->m_position, target->m_position) : 0;
    if (skill->HasTag(SGTagEnum::E_TagTravel) && target && !MoveInput::Isjoymove)
        return skill->GetStopDistance() > distance;
    return skill->IsneedTarget() && GameSettings::SkillAssitToggle() && (!target || skill->skilldist < distance);
}

// The attack is idle before anybody is told, since the change of state fires triggers that may interrupt it.
void RoleAttack::OnEndAttack() {
    const Ref<SkillInstance> ended = skill;
    const bool wasAnimated = ended && !isTrigger && IsAnimated(*ended);
    LastEndAttack();
    // He may have gone into another state meanwhile, such as E_Hurt, which must not be
    // overwritten.
    if (wasAnimated && m_role && !m_role->mIsDead && m_role->m_roleStateMgr->IsInState(EState::E_Attack))
        m_role->m_roleStateMgr->SwitchState(EState::E_Idle);
    if (ended) ended->SkillEnd();
}

// The quiet end, without SkillEnd or a change of state. Begin uses it to drop a cast that is still
// running.
void RoleAttack::LastEndAttack() {
    ++castNumber;
    skill = nullptr;
    working = isTrigger = false;
    for (const Ref<AttackPhase>& phase : mPhaseQueue) ObpoolMgr::Return(phase);
    mPhaseQueue.clear();
    ObpoolMgr::Return(currentPhase);
}

void RoleAttack::Interrupt() {
    if (!working) return;
    if (currentPhase) currentPhase->Interrupt();
    if (skill) skill->Interrupt();
    OnEndAttack();
}

void RoleAttack::OnClear() {
    m_role = nullptr;
    LastEndAttack();
}

bool RoleAttack::CanMove() const { return !working || (skill && skill->IsMoveSkill()); }
bool RoleAttack::IsRollingSkill() const { return skill && skill->IsPositionChangeSkill(); }
bool RoleAttack::CanInterruptByMove() const { return !skill || !(skill->IsMoveSkill() || IsRollingSkill()); }

// The caller has to start a cast on it before the next OnUpdate, which releases attacks that are
// not working.
RoleAttackTrigger& TriggerAttacks::Add(RoleBase& role) {
    attacks.push_back(TriggerPool().Get());
    attacks.back()->SetRole(role);
    return *attacks.back();
}

RoleAttackTrigger* TriggerAttacks::Find(std::uint32_t skillId) const {
    const auto found = std::ranges::find_if(
        attacks, [&](const RoleAttackTrigger* attack) { return attack->skill && attack->skill->skillid == skillId; });
    return found == attacks.end() ? nullptr : *found;
}

void TriggerAttacks::StopCast(Ref<SkillInstance> skill) {
    const auto found = std::ranges::find_if(
        attacks, [&](const RoleAttackTrigger* attack) { return attack->skill == skill && !attack->isTrigger; });
    if (found != attacks.end()) (*found)->Interrupt();
}

// A step may add attacks, or clean the whole list.
void TriggerAttacks::OnUpdate() {
    // Backwards by index, so attacks added meanwhile land behind and wait for the next call. If
    // the step at 2 of three attacks cleans the list, the inner test skips 1 and 0.
    for (std::size_t i = attacks.size(); i-- > 0;)
        if (i < attacks.size()) attacks[i]->UpdateSequenceSkill();
    std::erase_if(attacks, [](RoleAttackTrigger* attack) {
        if (attack->working) return false;
        TriggerPool().Release(attack);
        return true;
    });
}

// Release runs OnClear, so the skills of running casts get no SkillEnd.
void TriggerAttacks::Clean() {
    for (RoleAttackTrigger* attack : attacks) TriggerPool().Release(attack);
    attacks.clear();
}

int TriggerAttacks::CountInUse() { return TriggerPool().CountActive(); }
