/*
 * Splits an effect into one pooled event for its visual and one for its sound, and holds the
 * helpers through which events take, scale and return visuals. An event is filled before AddEvt
 * gets it. What TakeVisual hands out goes back through ReturnVisual.
 */
#include "game/fight/effects/Effects.h"

#include "game/core/resources/ResMgr.h"
#include "game/core/tables/Resources.h"
#include "game/fight/effects/EffectEvents.h"
#include "game/fight/effects/SkillParticleCtrl.h"
#include "game/fight/skills/events/SkillEvtMgr.h"

Effect Effect::Of(const ResData& res, float size, float seconds) {
    return {
        .fx = res.fx, .clip = res.clip, .size = size, .scales = res.scale, .follows = res.follow, .seconds = seconds};
}

void PlayEffect(const Effect& effect, Ref<SkillInstance> skill, Ref<RoleBase> role, Vec3 pos, Vec3 dir) {
    if (effect.fx) {
        const Ref<SkillEvtFx> shown = ObpoolMgr::Get<SkillEvtFx>();
        shown->effect = effect;
        SkillEvtMgr::Instance().AddEvt(shown, skill, role, pos, dir);
    }
    if (effect.clip) {
        const Ref<SkillEvtAudio> heard = ObpoolMgr::Get<SkillEvtAudio>();
        heard->audioClipId = effect.clip;
        // The sound gets no skill, since its event reads only the role and the place.
        SkillEvtMgr::Instance().AddEvt(heard, nullptr, role, pos, dir);
    }
}

void PlayEffectAt(std::uint32_t fx, Vec3 pos, float seconds, float size) {
    PlayEffect({.fx = fx, .size = size, .seconds = seconds}, nullptr, nullptr, pos, {0, 0, 1});
}

Ref<GopoolRes> TakeVisual(const ResGameResData& resource, Vec3 pos, Vec3 dir, float size) {
    // A zero direction has no heading, so +z is taken instead.
    const Ref<GopoolRes> visual =
        ResMgr::CreateGoRes(resource.path, resource.name, pos, dir == Vec3(0) ? Vec3(0, 0, 1) : dir);
    // Both factors count: a size of 2 and a row's scale of 1.5 give 3.
    if (visual) ScaleVisual(*visual, size * resource.scale);
    return visual;
}

void ScaleVisual(GopoolRes& visual, float scale) {
    // Either the particle parts are sized or the node is scaled, never both, or the size would
    // count twice.
    if (const Ref<SkillParticleCtrl> items = visual.GetComponent<SkillParticleCtrl>())
        items->CtrlParticalSize(scale);
    else
        visual.obj()->SetLocalScale(scale);
}

// Leaves the caller's Ref null, so that the object cannot be used through it once it is back in
// the pool.
void ReturnVisual(Ref<GopoolRes>& visual) { ResMgr::UnloadCreate(std::exchange(visual, nullptr)); }
