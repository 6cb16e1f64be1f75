/*
 * Remembers the wanted clip and speed of a role and passes them to the Animator found below his
 * node. PlayAnimation takes both, OnUpdate scales the speed by the role's clock, and Loadanim
 * finds the Animator anew and replays the remembered clip, which for a hero happens at every model
 * change. Two fixed tables answer which clip may follow another and which number a clip has,
 * without touching the Animator.
 */
#include "game/fight/roles/looks/RoleAnimation.h"

#include "engine/draw/Animator.h"
#include "game/fight/roles/data/RoleTime.h"

namespace {
constexpr float fadeSeconds = 0.1f;

// A clip, and those that are made to follow it.
constexpr std::pair<std::string_view, std::array<std::string_view, 4>> transitions[] = {
    {"attack1", {"attack2"}},
    {"attack2", {"attack3"}},
    {"attack3", {"attack1"}},
    {"idle", {"run", "atrun", "atstand"}},
    {"atstand", {"idle", "run", "atrun"}},
    {"run", {"idle", "atstand", "atrun"}},
    {"atrun", {"idle", "atstand", "run"}},
    {"dash", {"idle", "atstand", "run", "atrun"}},
    {"fish2", {"fish3"}},
};

constexpr std::pair<std::string_view, int> numbers[] = {
    {"transition", 1},  {"atstand", 2},    {"run", 3},      {"runfast", 4},    {"run1to2", 5},  {"idle", 6},
    {"atrun", 7},       {"attack1", 11},   {"attack2", 12}, {"attack3", 13},   {"attack4", 14}, {"attack5", 15},
    {"ranshaodan", 16}, {"biaoqiang", 17}, {"skill1", 21},  {"skill2", 22},    {"skill3", 23},  {"skill4", 24},
    {"bigskill1", 25},  {"dash", 26},      {"skill5", 27},  {"hurt", 31},      {"stun", 32},    {"hitdown", 33},
    {"hitback01", 34},  {"hitback02", 35}, {"flyup", 36},   {"flydown", 37},   {"hitFall", 38}, {"getup", 39},
    {"born", 51},       {"born2", 52},     {"collect", 61}, {"mine", 62},      {"panpa", 63},   {"fish1", 64},
    {"fish2", 65},      {"fish3", 66},     {"sitdown", 71}, {"ridestand", 91}, {"riderun", 92}, {"dead", 101},
};
}  // namespace

RoleAnimation::RoleAnimation(RoleBase& role) : RoleComponent(role) {
    Loadanim();
    if (role.isHero) role.roleChangeModelDispatcher.Add([this] { Loadanim(); });
}

// Wings have an animator too, but a hero's skin is the first of his children that has one.
void RoleAnimation::Loadanim() {
    m_animator = m_role->GetNode().GetBelow<Animator>();
    // The copy keeps the argument from being a view into mCurrentAnimClip, which PlayAnimation
    // assigns. The clip resumes at speed 1, and before any clip was set this does nothing.
    PlayAnimation(std::string(mCurrentAnimClip), 1);
}

bool RoleAnimation::IsAnimatorOk() const { return !m_role->IsDestroyed && m_animator && m_animator->GetClips(); }

void RoleAnimation::PlayAnimation(std::string_view clip, float speed) {
    if (clip.empty()) return;
    mAnimSpeed = speed;
    OnUpdate();  // the dead get no frames
    // Without a usable animator the name is stored all the same, so that Loadanim can play it once
    // a model is there.
    if (!IsAnimatorOk() || m_animator->Play(clip, fadeSeconds)) mCurrentAnimClip = clip;
}

void RoleAnimation::OnUpdate() {
    // A wanted speed of 2 on a clock that runs at 0.5 plays the clip at 1.
    if (IsAnimatorOk()) m_animator->SetSpeed(mAnimSpeed * m_role->m_roleTime->timeScale);
}

bool RoleAnimation::IsInState(std::string_view clip) const {
    // The remembered name alone is not enough, since the animator may be in another state than the
    // one last asked for.
    return mCurrentAnimClip == clip && IsAnimatorOk() && m_animator->GetState() == clip;
}

bool RoleAnimation::IsTransitionNext(std::string_view nextClip) const {
    // Rows with fewer than four followers are padded with empty names, so an empty nextClip has to
    // be refused first or it would match the padding.
    return !nextClip.empty() && std::ranges::any_of(transitions, [&](const auto& row) {
        return row.first == mCurrentAnimClip && std::ranges::count(row.second, nextClip) > 0;
    });
}

int RoleAnimation::GetId(std::string_view clip) {
    const auto found = std::ranges::find(numbers, clip, &std::pair<std::string_view, int>::first);
    return found == std::end(numbers) ? 0 : found->second;
}

void RoleAnimation::ChangeAnimator(std::shared_ptr<ClipSet> clips) {
    if (m_animator && clips && clips != m_animator->GetClips()) m_animator->SetClips(std::move(clips));
}
