/*
 * Shows on a role's models that it was struck or has died: a flash, a lean that springs back, a
 * darkened corpse, and a boss that melts away. Hit and Fall only prepare the Flinch on the role's
 * node, which Of finds or adds. Frame then works out the look from the time since the hit and
 * since death, and switches itself off when neither has more to show. Disabled restores the models
 * and empties their list, which makes Of collect them afresh.
 */
#include "game/fight/roles/looks/Flinch.h"

#include "engine/draw/ModelView.h"
#include "game/core/framework/CUility.h"
#include "game/core/rules/CUtils.h"
#include "game/fight/AboveFight.h"
#include "game/fight/effects/Effects.h"
#include "game/fight/effects/FightSounds.h"
#include "game/fight/roles/RoleBase.h"
#include "game/player/platform/GameSettings.h"

namespace {
constexpr std::uint32_t fallEffect = 11201100;
constexpr float flashSeconds = 0.16f, reelSeconds = 0.3f;
constexpr float heavyFactor = 1.5f;
constexpr float squash = 0.45f;  // of the lean
constexpr float corpseShade = 0.55f, shadeSeconds = 0.5f;
constexpr float bossLiesSeconds = 0.75f, meltSeconds = 0.5f;  // then he melts away, or he would lie on his own loot

struct Answer {
    Color flash;
    float lean;
};
// A boss is struck without a pause, and must not flicker. The hero holds a weapon that would not lean with him.
constexpr Answer ofMonster{{0.6f, 0.54f, 0.42f}, 0.34f}, ofBoss{{0.15f, 0.14f, 0.14f}, 0.08f};
constexpr Answer ofHero{{0.55f, 0.02f, 0}, 0}, ofPet{{0.55f, 0.02f, 0}, 0.25f};

const Answer& AnswerOf(const RoleBase& role) {
    if (role.camp != CampType::E_RED) return role.isHero ? ofHero : ofPet;
    return role.IsBoss() ? ofBoss : ofMonster;
}

bool IsInView(const RoleBase& role) {
    return !AboveFight::Get().IsScreenDarkened() && CUility::IsBattleView(role.m_position);
}

// All at once, then back and a little beyond.
float Reel(float share) { return share < 1 ? (1 - share) * std::cos(share * 1.5f * std::numbers::pi_v<float>) : 0; }
}  // namespace

bool Flinch::IsWatched(const RoleBase& role) { return GameSettings::HitFxToggle() && IsInView(role); }

Flinch& Flinch::Of(RoleBase& role) {
    Flinch& flinch = *role.GetNode().GetOrAdd<Flinch>();
    if (flinch.models.empty()) {
        for (const Ref<ModelView> model : role.GetNode().GetAllBelow<ModelView>(false)) flinch.models.push_back(model);
        // Counts the reel as over, so that Fall can begin without a flash or lean. Hit sets the
        // time to 0 itself.
        flinch.sinceHit = reelSeconds;
    }
    flinch.role = role;
    flinch.SetEnabled(true);
    return flinch;
}

void Flinch::Hit(RoleBase& role, Vec3 from, bool isHeavy) {
    if (role.IsDestroyed) return;
    Flinch& flinch = Of(role);
    const Answer& answer = AnswerOf(role);
    const Vec3 away = CUtils::GetCastDir(role.m_position - from, 0);
    // A heavy blow on a monster is scaled by 0.34 * 1.5 = 0.51, and 0.45 of that pushes downwards.
    // For the hero the lean is 0, so he only flashes.
    flinch.push = (away - Vec3(0, squash, 0)) * answer.lean * (isHeavy ? heavyFactor : 1);
    flinch.flash = answer.flash;
    flinch.sinceHit = 0;
}

void Flinch::Fall(RoleBase& role) {
    if (!IsInView(role)) return;
    FightSounds::Play(role.isHero ? FightSounds::heroCry : FightSounds::death, role.m_position);
    if (role.isHero) return;
    // This is enough to start the shading, as long as mIsDead is set when Frame next runs;
    // otherwise Frame switches off again, unless a reel is still going on.
    Of(role);
    PlayEffectAt(fallEffect, role.m_position, 0, role.scale);
}

void Flinch::Frame() {
    const bool isCorpse = role && role->mIsDead && !role->isHero;
    if (!role || (sinceHit >= reelSeconds && !isCorpse)) return SetEnabled(false);
    const float light = std::max(1 - sinceHit / flashSeconds, 0.f);
    sinceDeath = isCorpse ? sinceDeath + float(Clock::Delta()) : 0;
    const float shade = Lerp(1.f, corpseShade, std::min(sinceDeath / shadeSeconds, 1.f));
    const bool melts = role->IsBoss() && !role->IsfakeDead;
    // A boss begins to fade 0.75 seconds after death, is half gone at 1 second and invisible at
    // 1.25. One that only feigns death stays visible.
    melted = melts ? std::clamp((sinceDeath - bossLiesSeconds) / meltSeconds, 0.f, 1.f) : 0;
    for (const Ref<ModelView>& model : models) {
        if (!model) continue;
        model->shine = {flash.r * light, flash.g * light, flash.b * light, 1};
        // The full push comes at once, passes zero after 0.1 seconds, and at 0.2 seconds leans a
        // third as far the other way.
        model->lean = push * Reel(sinceHit / reelSeconds);
        model->tint = {shade, shade, shade, melted > 0 ? 1 - melted : model->tint.a};
    }
    sinceHit += float(Clock::Delta());
}

// Also when the model goes back to its pool.
void Flinch::Disabled() {
    for (const Ref<ModelView>& model : std::exchange(models, {})) {
        if (!model) continue;
        model->shine = {0, 0, 0, 1};
        model->lean = Vec3(0);
        model->tint = {1, 1, 1, melted > 0 ? 1 : model->tint.a};
    }
    // Cleared only after the loop, which needs melted to know whether the transparency was changed
    // here and must be put back.
    sinceDeath = melted = 0;
}
