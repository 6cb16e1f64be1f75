/*
 * Holds the life cycle that heroes, monsters and pets share. InitRole makes the parts, LoadDone
 * enters the role with the manager and starts its birth, and UpdateImp then steps the parts in a
 * fixed order. Damage comes in through ChangeHP and leads by way of Die to the virtual DieHp,
 * where subclasses choose between a real death, a fake one and a return. CleanDone ends it by
 * emptying the parts and giving back the model. Since almost any step can kill or remove the role,
 * mIsDead and IsDestroyed are tested again after such calls.
 */
#include "game/fight/roles/RoleBase.h"

#include "game/core/framework/CUility.h"
#include "game/core/framework/Notify.h"
#include "game/core/framework/NotifyNet.h"
#include "game/core/resources/ResMgr.h"
#include "game/core/rules/CUtils.h"
#include "game/fight/Directions.h"
#include "game/fight/buffs/BuffManager.h"
#include "game/fight/display/Bars.h"
#include "game/fight/roles/RoleManager.h"
#include "game/fight/roles/RoleParts.h"
#include "game/fight/roles/looks/Flinch.h"
#include "game/fight/skills/RoleSkill.h"
#include "game/fight/skills/RoleTrigger.h"

namespace {
constexpr float steeredStopDistance = 0.2f;

// In the order in which GetState looks for them.
constexpr std::pair<std::uint32_t, SGTriggerEnum> stateOfBuff[] = {
    {BuffId::iceSlow, SGTriggerEnum::E_iceSlowing},  {BuffId::lightning, SGTriggerEnum::E_lightning},
    {BuffId::burning, SGTriggerEnum::E_fireing},     {BuffId::bleeding, SGTriggerEnum::E_bleeding},
    {BuffId::protect, SGTriggerEnum::E_protecting},  {BuffId::palsy, SGTriggerEnum::E_paraling},
    {BuffId::frozen, SGTriggerEnum::E_iceFrozening}, {BuffId::mocked, SGTriggerEnum::E_jokeing},
};
}  // namespace

void EntityBase::InitBase() {
    static int last = 0;
    // After INT32_MAX the count goes on at 1, which leaves 0 free to mark a role that has been
    // cleaned up.
    uid = last = last == INT32_MAX ? 1 : last + 1;
}

RoleBase::RoleBase() = default;
RoleBase::~RoleBase() = default;

// ---- Coming and going

void RoleBase::InitRole(std::uint32_t id, Ref<GopoolRes> model) {
    m_resId = id;
    otherCamp = camp == CampType::E_BLUE ? CampType::E_RED : CampType::E_BLUE;
    modelRes = model;
    m_transform = GetNode();
    m_rolePos = GetNode().GetOrAdd<RolePos>();
    m_rolePos->Oninit(*this);
    UpdatePos();

    m_roleTime = std::make_unique<RoleTime>();
    m_roleNotify = std::make_unique<RoleNotify>();
    m_roleHurt = std::make_unique<RoleHurt>(*this);
    // The subclass makes its parts at this point. Time, notify and hurt exist by now, but trigger,
    // state, attack, buffs and state manager do not, so OnInit must not reach for those.
    OnInit();
    m_roleTrigger = std::make_unique<RoleTrigger>(*this);
    m_roleState = std::make_unique<RoleState>(*this);
    m_mainAttack = std::make_unique<RoleAttack>(*this);
    m_buffMgr = std::make_unique<BuffManager>(*this);
    m_roleStateMgr = std::make_unique<StateMgr>(*this);
    m_roleNotify->Register(RoleMsgID::E_UpdateBuff, this, [this] { OnFireRoleBuffDispatcher(); });
    InitBase();
}

void RoleBase::LoadDone() {
    isInBattle = false;
    RoleManager::Instance()->AddRole(*this);
    UpdatePos();
    OnLoadDone();
}

void RoleBase::OnLoadDone() { m_roleStateMgr->SwitchState(EState::E_Born); }

void RoleBase::LoadFightingParts() {
    m_roleData->BuildData();
    m_roleSkill->LoadSkill();
    m_roleTrigger->LoadConditionSkillBuffs();
}

void RoleBase::SetRoleReady() {
    IsReady = true;
    m_roleAi->EnableAI(true);
}

void RoleBase::RoleClear() {
    // Unlike Die, this fires no death event and never calls DieHp. Setting mIsDead first makes any
    // Die call on the way return at once.
    if (IsDestroyed) return;
    mIsDead = true;
    DieEnd();
    CleanDone();
}

void RoleBase::CleanDone() {
    if (IsDestroyed) return;
    // Set before anything is released, so that a call back into CleanDone from one of the steps
    // below returns immediately. OnClearDone still finds the parts filled, as they are emptied
    // after it.
    IsDestroyed = mIsDead = true;
    IsfakeDead = false;
    HeadbarClean();
    OnClearDone();
    ReleaseParts();
    CleanBase();
    // Moved into a local because the model must still be handed back after Destroy has taken this
    // component off it.
    const Ref<GopoolRes> model = std::exchange(modelRes, {});
    Destroy();
    ResMgr::UnloadCreate(model);
}

// The parts stay in memory, since any of them may be in the middle of the call that removed him.
void RoleBase::ReleaseParts() {
    // Listeners go before the parts, so that nothing raised while the parts are cleaned can reach
    // them.
    roleCastDispatcher.Clear();
    roleHurtDispatcher.Clear();
    roleStateDispatcher.Clear();
    for (Signal<>* listeners :
         {&roleWeaponDispatcher, &roleBuffDispatcher, &roleChangeModelBeforDispatcher, &roleChangeModelDispatcher})
        listeners->Clear();
    m_roleStateMgr->Clean();
    m_roleNotify->OnClean();
    m_mainAttack->OnClear();
    m_roleAttackDict.Clean();
    m_buffMgr->Clean();
    m_roleTrigger->Clean();
    m_roleSkill->Clean();
    m_roleTarget->Clean();
    m_roleAi->Clean();
    m_roleMove->Clean();
    m_roleState->Clean();
}

// Also when his model went with its scene or its pool.
void RoleBase::Destroyed() { IsDestroyed = mIsDead = true; }

// ---- The frame

void RoleBase::UpdateImp() {
    if (IsDestroyed) return;
    UpdatePos();
    m_roleTime->OnUpdate();
    m_roleStateMgr->OnUpdate();
    // The state manager's step may have removed him, for instance when a dying body is cleaned
    // away.
    if (IsDestroyed) return;
    m_roleState->OnUpdate();
    m_roleHurt->OnUpdate();
    // A body still gets the steps above, so its states go on while buffs, AI, attacks and movement
    // rest.
    if (!mIsDead) UpdateEnable();
}

// Buffs, the AI, messages and attacks can each kill him, and then the rest of his frame is left out.
void RoleBase::UpdateEnable() {
    OnUpdate();
    m_roleAnim->OnUpdate();
    m_buffMgr->OnUpdate();
    if (mIsDead) return;
    m_roleTarget->OnUpdate();
    m_roleAi->OnUpdate();
    if (mIsDead) return;
    m_roleSkill->OnUpdate();
    m_roleNotify->OnUpdate();
    if (!mIsDead) m_mainAttack->UpdateSequenceSkill();
    if (!mIsDead) m_roleAttackDict.OnUpdate();
    if (!mIsDead) m_roleMove->OnUpdate();
}

// ---- Placing

void RoleBase::UpdatePos() {
    if (IsDestroyed) return;
    const Mat4& place = GetNode().GetMatrix();
    // Column 3 of the matrix is the position, column 2 the forward axis and column 0 the right
    // axis, both still scaled.
    m_position = Vec3(place[3]);
    pivot = m_position + Vec3(0, offsetY, 0);
    // One length serves both axes, which presumes an even scale: at scale 2 each column has length
    // 2 and the division brings it back to 1. At size 0 the last directions stay.
    const float size = glm::length(Vec3(place[2]));
    if (size <= 0) return;
    m_forward = Vec3(place[2]) / size;
    m_right = Vec3(place[0]) / size;
}

void RoleBase::SetPosition(Vec3 position) {
    if (IsDestroyed) return;
    GetNode().SetPosition(position);
    UpdatePos();
}

void RoleBase::LookAtPoint(Vec3 point) {
    // Only the distance on the ground counts, so a point straight above or below him does not turn
    // him.
    if (GroundDistance(point, m_position) >= CUility::Epsilon) LookAtDir(point - m_position);
}

void RoleBase::LookAtDir(Vec3 direction) {
    const float length = std::hypot(direction.x, direction.z);
    // Written as a negated comparison so that a NaN length is turned away too. The height is
    // dropped, which keeps him upright.
    if (IsDestroyed || !(length > 1e-5f)) return;
    m_forward = Vec3(direction.x, 0, direction.z) / length;
    m_right = CUtils::GetRight(m_forward);
    GetNode().SetForward(m_forward);
}

// The angle has no sign, so left and right read alike: facing +z, another role at +x or at -x
// gives 90, and one behind gives 180. Two roles on the same spot give 0.
float RoleBase::GetAngel(const RoleBase& other) const {
    const Vec3 way(other.m_position.x - m_position.x, 0, other.m_position.z - m_position.z);
    const float lengths = glm::length(way) * glm::length(m_forward);
    if (lengths <= 1e-5f) return 0;
    // Rounding can push the quotient slightly past 1, where acos would return NaN; the clamp
    // prevents that.
    return std::acos(std::clamp(glm::dot(way, m_forward) / lengths, -1.f, 1.f)) * toDegrees;
}

Node& RoleBase::GetPos(E_RolePos anchor) const { return m_rolePos ? m_rolePos->GetPos(anchor) : GetNode(); }

// ---- Walking

void RoleBase::OnSetDestination(Vec3 position, float stopDist, ReachedCallback onReached) {
    if (mIsDead || m_roleHurt->IsnoMove()) return;
    // An attack that allows walking keeps its state: only the path is set, as switching to E_Move
    // would end the attack.
    if (m_roleStateMgr->IsMovingAttack())
        m_roleMove->SetDestination(position, stopDist, moveSpeed(), std::move(onReached));
    else
        OnSetDestination(position, moveSpeed(), stopDist, std::move(onReached));
}

void RoleBase::OnSetDestination(Vec3 position, float speed, float stopDist, ReachedCallback onReached) {
    if (mIsDead || m_roleHurt->IsnoMove()) return;
    // The state changes only if the mover accepts the goal, so he does not run on the spot towards
    // a place he cannot reach.
    if (m_roleMove->SetDestination(position, stopDist, speed, std::move(onReached)))
        m_roleStateMgr->SwitchState(EState::E_Move);
}

void RoleBase::OnMoveBegin(Vec3 step) {
    if (mIsDead) return;
    m_roleAi->EnableAI(false);
    OnSetDestination(m_position + step, steeredStopDistance);
}

void RoleBase::OnMoveEnd() {
    // In any other state, such as an attack, letting go of the controls must not force him to
    // idle.
    if (m_roleStateMgr->IsInState(EState::E_Move)) StopMotion();
}

void RoleBase::StopMove() { m_roleMove->StopMove(); }

void RoleBase::StopMotion() {
    StopMove();
    m_roleStateMgr->SwitchState(EState::E_Idle);
}

float RoleBase::moveSpeed() const { return m_roleData ? std::max(m_roleData->attrBase().moveSpeed, 0.f) : 1; }

// Extra speed quickens the clip by half as much, while a loss slows it in full. With a base of 4,
// speed 6 gives 1.25 and speed 2 gives 0.5. Without a base speed the clip plays at 1.
float RoleBase::MoveAnimSpeed() const {
    if (baseMoveSpeed <= 0) return 1;
    const float excess = (moveSpeed() - baseMoveSpeed) / baseMoveSpeed;
    return std::max(1 + (excess >= 0 ? excess / 2 : excess), 0.f);
}

// ---- Life and death

void RoleBase::ChangeHP(std::int64_t value) {
    if (IsDestroyed) return;
    m_roleData->ChangeHp(value);
    // HP is a whole number, so below 1 means none left. Later hits on a dead role come here again,
    // and Die ignores them.
    if (m_roleData->HP < 1) Die();
}

void RoleBase::ChangeShield(std::int64_t value) {
    RoleData& data = *m_roleData;
    // Caps the addition, so that a sum beyond INT64_MAX ends there instead of overflowing.
    data.SetShield(data.mShield + std::min(value, INT64_MAX - data.mShield));
    const bool left = data.mShield > 0;
    // The maximum goes with the last of the shield; the bar then gets a plain 0, with no division
    // by it.
    if (!left) data.maxShield = 0;
    if (m_bloodBar) m_bloodBar->SetBloodBarShield(left ? float(data.mShield) / float(data.maxShield) : 0, left);
}

void RoleBase::Die() {
    if (mIsDead) return;
    // Set before any listener runs, so that damage dealt in answer to the death cannot start a
    // second one.
    mIsDead = true;
    m_roleAi->EnableAI(false);
    m_roleMove->SetEnable(false);
    HeadbarClean();
    Flinch::Fall(*this);
    Notify::Event::Fire(dieEvent, NotifyRoleDie(this));
    // The event is handled at once and a listener may have removed him; DieHp then has nothing
    // left to work on.
    if (!IsDestroyed) DieHp();
}

void RoleBase::DieHp() {
    IsfakeDead = false;
    m_roleStateMgr->SwitchState(EState::E_Die);
}

void RoleBase::FakeDeath() {
    // The body stays registered because neither the die state nor DieEnd is entered. Interrupting
    // the attack can run further effects, hence the test for removal after it.
    IsfakeDead = true;
    m_mainAttack->Interrupt();
    if (IsDestroyed) return;
    StopMotion();
    m_roleAnim->PlayAnimation(RoleAnimation::die, 1);
}

void RoleBase::DieEnd() {
    m_roleHurt->RemoveAllFneg();
    m_roleTrigger->Clean();
    // Drops whatever is registered under this role on both buses, including what subclasses added.
    Notify::Event::Degister(this);
    NotifyNet::Event::Deregister(this);
}

void RoleBase::DieClean() { CleanDone(); }

void RoleBase::Revive() {
    if (IsDestroyed) return;
    // Goes to the data directly, since ChangeHP could call Die. HP and MP are filled while he
    // still counts as dead.
    m_roleData->ChangeHp(m_roleData->maxHP());
    if (IsDestroyed) return;
    m_roleData->ChangeMp(m_roleData->maxMP());
    ++m_roleData->reviveNum;
    // Must come before the AI is switched on, because OnSetDestination refuses a dead role.
    mIsDead = false;
    m_roleMove->SetEnable(true);
    m_roleStateMgr->SwitchState(EState::E_Idle);
    m_roleAnim->PlayAnimation(RoleAnimation::idle, 1);  // one who faked his death was idle all along
    m_roleAi->EnableAI(true);
}

// ---- Head bar and listeners

void RoleBase::HeadBarLoad() {
    if (m_bloodBar || !CanPicked()) return;
    m_bloodBar = ObpoolMgr::Get<HeadBar2D>();
    m_bloodBar->Init(*this);
}

void RoleBase::HeadbarClean() {
    // The field is emptied before Clean runs, so a repeated call finds no bar.
    if (m_bloodBar) std::exchange(m_bloodBar, {})->Clean();
}

void RoleBase::UpdateHeadBar(bool shown) {
    // Meant to be called every frame: HeadBarLoad returns at once when a bar is there, and
    // HeadbarClean when there is none.
    shown ? HeadBarLoad() : HeadbarClean();
    if (m_bloodBar) m_bloodBar->OnUpdate();
}

void RoleBase::OnFireRoleStateDispatcher(bool isBattle) {
    if (isInBattle == isBattle) return;
    isInBattle = isBattle;
    roleStateDispatcher.Raise(isBattle);
}

void RoleBase::OnFireRoleBuffDispatcher() {
    roleBuffDispatcher.Raise();
    // The hero only sends a delayed message, as his attributes are not built here. Others rebuild
    // on the spot, unless they are dead.
    if (isHero)
        NotifyNet::Event::Firedelay(Pb::CNetMsgID::E_UpdateBuff);
    else if (!mIsDead)
        m_roleData->ReBuildData();
}

// ---- Buffs

bool RoleBase::IsBuffContain(int buffId) const { return m_buffMgr && m_buffMgr->IsContain(std::uint32_t(buffId)); }
// The manager is made after OnInit, so a query from there gets 0, as from a role without buffs.
float RoleBase::GetBuffValue(int buffId) const {
    return m_buffMgr ? m_buffMgr->GetBuffValue(std::uint32_t(buffId)) : 0;
}

bool RoleBase::HasIceSlowBuff() const { return IsBuffContain(BuffId::iceSlow); }
bool RoleBase::HasLgtingBuff() const { return IsBuffContain(BuffId::lightning); }
bool RoleBase::HasBurningBuff() const { return IsBuffContain(BuffId::burning); }
bool RoleBase::HasBloodingBuff() const { return IsBuffContain(BuffId::bleeding); }
bool RoleBase::HasProtectBuff() const { return IsBuffContain(BuffId::protect); }
bool RoleBase::HasPalsyBuff() const { return IsBuffContain(BuffId::palsy); }
bool RoleBase::HasFrozenBuff() const { return IsBuffContain(BuffId::frozen); }
bool RoleBase::HasMockedBuff() const { return IsBuffContain(BuffId::mocked); }

int RoleBase::GetState() const {
    // The first match wins, so the order of the table is the priority: a role both slowed and
    // frozen reports E_iceSlowing.
    for (const auto& [buff, state] : stateOfBuff)
        if (IsBuffContain(int(buff))) return int(state);
    return 0;
}
