/*
 * Skill events that show an effect, play a sound or a clip, or put an arrow into a hand. The
 * caller fills the fields of a pooled event and adds it to SkillEvtMgr; its start or init hook
 * then takes what it needs. The clean hooks return the visuals and reset the fields, so that the
 * next user of the event does not inherit them.
 */
#include "game/fight/effects/EffectEvents.h"

#include "game/core/resources/ResMgr.h"
#include "game/core/rules/FindRow.h"
#include "game/core/tables/Items.h"
#include "game/core/tables/Resources.h"
#include "game/fight/effects/FightSounds.h"
#include "game/fight/effects/SkillParticleCtrl.h"
#include "game/fight/effects/SmallEffects.h"
#include "game/fight/roles/RoleParts.h"
#include "game/fight/skills/SkillInstance.h"
#include "game/fight/skills/events/SkillEvtMgr.h"

namespace {
constexpr float usualSeconds = 5;  // of an effect that says nothing of its length
}

void SkillEvtFx::OnStartEvt() {
    // The length given with the effect wins, then the FxDuration of the visual, then 5 seconds. It
    // is set before the early returns, so an event without a visual has a length too.
    duration = effect.seconds > 0 ? effect.seconds : usualSeconds;
    const auto resource = effect.fx ? FindRow<ResGameResData>("effect", effect.fx) : nullptr;
    if (!resource) return;
    if (effect.follows && m_role) {
        // Following replaces the place and direction that the caller gave.
        followRoot = m_role->GetPos(resource->pos);
        pos = followRoot->GetPosition();
        dir = followRoot->GetForward();
    }
    fxRes = TakeVisual(*resource, pos, dir, effect.scales ? effect.size : 1);
    if (!fxRes || effect.seconds > 0) return;
    if (const Ref<FxDuration> own = fxRes->GetComponent<FxDuration>()) duration = own->duration;
}

void SkillEvtFx::OnUpdateImp(float) {
    // With a skill, a looping effect is tied to the cast: its duration drops to 0 once the skill
    // is no longer in use.
    if (skill && effect.loops) {
        OnLoop();
        if (!skill->Isusing) duration = 0;
    }
    // Only the place follows; the direction stays as it was at the start.
    if (followRoot && fxRes && fxRes->obj()) fxRes->obj()->SetPosition(followRoot->GetPosition());
}

void SkillEvtFx::OnCleanEvt() {
    effect = {};
    followRoot = nullptr;
    ReturnVisual(fxRes);
}

void SkillEvtRes::OnStartEvt() {
    // Must be filled before the base starts, which reads nothing else of the record.
    effect = {.fx = resData.fx, .size = rangeEvt._range, .follows = resData.follow};
    SkillEvtFx::OnStartEvt();
    // Replaces the even scale from TakeVisual by one for each axis. Visuals with a
    // SkillParticleCtrl are left out, as that sizes their parts.
    if (fxRes && !fxRes->GetComponent<SkillParticleCtrl>())
        fxRes->obj()->SetLocalScale({rangeEvt._range, rangeEvt._y, rangeEvt._angle});
    // Comes after the base, which may have moved `pos` to the followed anchor.
    FightSounds::Play(resData.clip, pos);
}

void SkillEvtRes::OnCleanEvt() {
    rangeEvt = {};
    resData = {};
    SkillEvtFx::OnCleanEvt();
}

void SkillEvtAudio::OnStartEvt() { FightSounds::Play(audioClipId, m_role ? m_role->m_position : pos); }

void SkillEvtAnim::Play(std::string_view clip, SkillInstance& skill) {
    const Ref<SkillEvtAnim> evt = ObpoolMgr::Get<SkillEvtAnim>();
    evt->animClip = clip;
    SkillEvtMgr::Instance().AddEvt(evt, skill, skill.m_role);
}

void SkillEvtAnim::OnInitEvt() {
    duration = skill->duration;
    m_role->m_roleAnim->PlayAnimation(animClip, skill->atkSpeed);
}

// The event outlasts a cast that was cut short, and must not hurry the run or the death that follows.
void SkillEvtAnim::OnUpdateImp(float) {
    // Copied anew at each update, so a change to the skill's duration carries over to the event.
    duration = skill->duration;
    RoleAnimation& animation = *m_role->m_roleAnim;
    if (skill->Isusing && animation.mCurrentAnimClip == animClip) animation.SetAnimatorSpeed(skill->atkSpeed);
}

void SkillEvtArrow::OnInitEvt() {
    duration = arrowDuration;
    const auto equip = FindRow<ResEquipData>("equipment", arrowId);
    // The equipment row leads through its cloth_id to the model's row. If either is missing, the
    // hand stays empty.
    const auto model = equip && equip->cloth_id ? FindRow<ResGameResData>("model", equip->cloth_id) : nullptr;
    if (!model) return;
    mArrowRes = ResMgr::CreateGoRes(model->path, model->name);
    if (!mArrowRes) return;
    const Ref<WeaponPos> points = mArrowRes->GetComponent<WeaponPos>();
    Node& node = *mArrowRes->obj();
    node.SetParent(&m_role->GetPos(model->pos), false);
    node.SetLocalScale(1);
    node.SetLocalEuler(Vec3(0));
    // Shifts the model so that its battle_pos lies in the hand: a point at (0, 0.5, 0) gives (0,
    // -0.5, 0). The turn and scale are reset first, or the shift would miss.
    node.SetLocalPosition(points && points->battle_pos ? -points->battle_pos->GetLocalPosition() : Vec3(0));
    m_role->modelRes->AddChild(mArrowRes);  // or it would go into the pool in his hand
}

void SkillEvtArrow::OnCleanEvt() {
    arrowId = 0;
    arrowDuration = 0;
    ReturnVisual(mArrowRes);
}
