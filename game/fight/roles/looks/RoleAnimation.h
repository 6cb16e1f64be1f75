#pragma once
// Plays a role's clips by name, at the wanted speed times that of his own clock. When his model is replaced the new
// one goes on with the same clip.
#include <string_view>

#include "game/fight/roles/RoleBase.h"

class Animator;
class ClipSet;

class RoleAnimation : public RoleComponent {
public:
    explicit RoleAnimation(RoleBase& role);
    static constexpr std::string_view idle = "idle", run = "run", hurt = "hurt", die = "dead", dizzy = "stun";
    static constexpr std::string_view born = "born", win = "win";

    float mAnimSpeed = 1;
    std::string mCurrentAnimClip;

    // A clip that the model lacks leaves the one that plays; the speed is taken all the same.
    void PlayAnimation(std::string_view clip, float speed);
    void SetAnimatorSpeed(float speed) { mAnimSpeed = speed; }
    bool IsAnimatorOk() const;
    bool IsInState(std::string_view clip) const;
    bool IsTransitionNext(std::string_view nextClip) const;  // whether it is meant to follow the current one
    static int GetId(std::string_view clip);                 // its "animvalue"; 0 when it has none
    void ChangeAnimator(std::shared_ptr<ClipSet> clips);
    void Loadanim();
    void OnUpdate();

private:
    Ref<Animator> m_animator;
};
