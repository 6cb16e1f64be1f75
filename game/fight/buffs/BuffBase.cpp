/*
 * Carries a buff from its start through its updates to its end. BuffInit fills the fields from
 * source, group and row, then runs the hooks of the kind, the counters, the visuals and the
 * triggers in that order. UpdateImp compares the game clock with beginTime, and End takes back
 * what the start did. Any start step may lead to End, which clears m_role and resData, so these
 * are checked again between the steps.
 */
#include "game/fight/buffs/BuffBase.h"

#include "game/core/framework/CUility.h"
#include "game/core/resources/GopoolMgr.h"
#include "game/core/rules/FindRow.h"
#include "game/core/tables/Resources.h"
#include "game/fight/buffs/BuffIds.h"
#include "game/fight/effects/Effects.h"
#include "game/fight/roles/RoleParts.h"
#include "game/fight/skills/RoleTrigger.h"

namespace {

// These are counters and not flags, since several buffs may forbid the same thing at once. Effects
// outside this table count nothing.
constexpr std::pair<std::uint32_t, int FRoleState::*> counterOfEffect[] = {
    {BuffEffectId::noMove, &FRoleState::nomove},     {BuffEffectId::noAttack, &FRoleState::noattack},
    {BuffEffectId::noSkill, &FRoleState::noskill},   {BuffEffectId::immuneHurt, &FRoleState::immunehurt},
    {BuffEffectId::interrupt, &FRoleState::bebreak}, {BuffEffectId::immuneMagic, &FRoleState::immunemdam},
};

// A death sets some counters to 0 while their buffs stay, so none goes below that.
void Count(FRoleState& states, const ResBuffData& row, int change) {
    for (std::uint32_t effect : row.effect)
        for (const auto& [id, counter] : counterOfEffect)
            if (id == effect) states.*counter = std::max(0, states.*counter + change);
}

}  // namespace

void BuffBase::BuffInit(const BuffSource& source, Rec<ResBuffData> row, RoleBase& holder) {
    id = source.id;
    caster = source.caster;
    castSkill = source.skill;
    chain_uid = source.chainUid;
    buffData = source.group;
    resData = std::move(row);
    m_role = holder;
    beginTime = Clock::Game();
    is_mask = resData && resData->data.is_mask;
    buffValue = buffData && source.value == 0 ? buffData->value : source.value;
    valueType = buffData ? buffData->valueType : BuffValueEnum::E_Fixed;
    duration = buffData ? buffData->last_time : resData ? resData->data.duration : 0;

    // OnInit comes before the holder is told and before OnStart, which relies on the values it
    // sets.
    OnInit();
    TellHolder();
    OnStart();
    // Only now, because OnStart may change the duration.
    leftTime = duration;
    // Null for an attribute, and also if OnStart has led to End.
    if (!resData) return;
    if (m_role) OnStartSub();
    if (m_role) OnStartFx();
    if (m_role) m_role->m_roleTrigger->OnRoleTrigger(resData->get_trigger, *this);
}

void BuffBase::TellHolder() {
    if (m_role && !is_mask) m_role->m_roleNotify->Fire(RoleMsgID::E_UpdateBuff);
}

void BuffBase::OnStartSub() {
    Count(m_role->m_roleHurt->stateNeg, *resData, 1);
    // Set before the interruption, which may end this buff; OnEndSub must then find the counters
    // to lower.
    counted = true;
    if (!resData->effect.Contains(BuffEffectId::interrupt) || m_role->mIsDead) return;  // a corpse must not stand up
    m_role->m_mainAttack->Interrupt();
    if (m_role) m_role->StopMotion();
}

void BuffBase::OnEndSub() {
    // Lowers the counters at most once, and not at all for a buff that ended before it was
    // counted.
    if (std::exchange(counted, false) && m_role) Count(m_role->m_roleHurt->stateNeg, *resData, -1);
}

void BuffBase::OnStartFx() {
    const ResBuffData::Row& row = resData->data;
    if (const auto resource = row.buff_fx ? FindRow<ResGameResData>("effect", row.buff_fx) : nullptr) {
        Node& anchor = m_role->GetPos(resource->pos);
        fxRes = TakeVisual(*resource, anchor.GetPosition(), m_role->m_forward, GetFxScale());
        if (fxRes) {
            fxRes->obj()->SetParent(&anchor, false);
            fxRes->obj()->SetLocalPosition(Vec3(0));
        }
    }
    if (row.buff_clip && CUility::IsBattleView(m_role->m_position))
        PlayEffect({.clip = row.buff_clip}, nullptr, m_role, m_role->m_position, m_role->m_forward);
}

void BuffBase::OnEndFx() { ReturnVisual(fxRes); }

bool BuffBase::UpdateImp() {
    // Without a duration OnUpdateImp is not run either.
    if (duration == 0) return true;
    // Begun at 10 with a duration of 4, it has 1.5 left at 12.5. ChangeLastTime moves beginTime
    // and so lengthens or shortens this.
    leftTime = float(beginTime + duration - Clock::Game());
    if (leftTime <= 0) return false;
    OnUpdateImp();
    return true;
}

// Only the time starts again; the start actions do not run.
void BuffBase::BuffReset() { beginTime = Clock::Game(); }

void BuffBase::End() {
    // The steps down to OnEndFx still need holder and row, so the fields are cleared after them.
    TellHolder();
    OnEnd();
    OnEndSub();
    OnEndFx();
    id = 0;
    cacheValue = 0;
    m_role = caster = nullptr;
    resData = nullptr;
    buffData = nullptr;
}
