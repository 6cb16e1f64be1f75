/*
 * Runs a role as a state machine with one current state. SwitchState leaves the old state and
 * enters the next, and several states end themselves by asking for idle from their own OnUpdate.
 * What a state adds on entry, such as a buff or a hold on the fight, it takes back in OnLeave, so
 * changes of state must go through SwitchState. The state objects live as long as the manager and
 * are entered again and again, so OnEnter has to reset what the last visit left.
 */
#include "game/fight/roles/mind/StateMgr.h"

#include "engine/base/Random.h"
#include "game/core/framework/CUility.h"
#include "game/core/resources/ProgressSys.h"
#include "game/core/rules/AppHelper.h"
#include "game/core/tables/Heroes.h"
#include "game/fight/Directions.h"
#include "game/fight/buffs/BuffManager.h"
#include "game/fight/display/CameraMotion.h"
#include "game/fight/effects/FightSounds.h"
#include "game/fight/maps/MapData.h"
#include "game/fight/maps/MapKind.h"
#include "game/fight/maps/SceneLoader.h"
#include "game/fight/maps/course/BattleCourse.h"
#include "game/fight/maps/placed/Spawn2D.h"
#include "game/fight/roles/Hero.h"
#include "game/fight/roles/RoleParts.h"
#include "game/fight/roles/mind/MoveInput.h"

namespace {

// The whole fight waits for a hero who is being born. A monster of the fog waits below the ground until the clear
// circle reaches it, and then rises.
class BornState : public StateBase {
public:
    using StateBase::StateBase;

    void OnEnter() override {
        if (role.isHero) hold.Take(FightHold::Roles);
        role.m_roleAnim->PlayAnimation(RoleAnimation::idle, 1);
        began = Clock::Game();
        if (IsOfFog()) {
            oriPos = role.m_position;
            // Off until OnLeave, because Rise places him below the ground, where a mover has no
            // mesh to walk on.
            role.m_roleMove->SetEnable(false);
            Rise(0);
        } else {
            role.SetReady();
        }
        if (!role.isHero && MapKind::Current().legion) role.m_buffMgr->AddHeroBuff(BuffId::legion);
    }

    void OnUpdate() override {
        // The clock starts over in each frame in the fog, so the rise begins only when the circle
        // has reached him. A quarter of a second later he is still 7.5 below his place.
        if (IsOfFog() && IsInFog()) began = Clock::Game();
        const float share = float(Clock::Game() - began) / bornTime;
        if (IsOfFog()) Rise(std::min(share, 1.f));
        // Comes after Rise, so a monster of the fog stands exactly at oriPos before it turns idle.
        if (share > 1) role.m_roleStateMgr->SwitchState(EState::E_Idle);
    }

    void OnLeave() override {
        if (IsOfFog()) role.m_roleMove->Resume();
        role.SetRoleReady();
        if (!role.isHero) return;
        // The fight is released first, and only then does the battle timer begin.
        hold.End();
        if (Ref<BattleCourse> course = BattleCourse::Instance()) course->SetBeginBattleTimer();
    }

private:
    static constexpr float bornTime = 1, hiddenDepth = 10;

    bool IsOfFog() const { return role.monsterBornType == MonsterBornEnum::E_MonsterBornFog; }
    bool IsInFog() const {
        // Without a layout the distance is taken from the origin.
        const Ref<MapData> layout = SceneLoader::Layout();
        return GroundDistance(layout ? layout->SpawnPoint : Vec3(0), oriPos) > Spawn2D::fogDist;
    }
    void Rise(float share) { role.SetPosition(oriPos - Vec3(0, hiddenDepth * (1 - share), 0)); }

    double began = 0;
    Vec3 oriPos{0};
    FightHold hold{FightHold::Owner::Fight};
};

class IdleState : public StateBase {
public:
    using StateBase::StateBase;

    void OnEnter() override {
        role.StopMove();
        role.m_roleAnim->PlayAnimation(RoleAnimation::idle, 1);
        role.m_buffMgr->AddHeroBuff(BuffId::standing);
    }
    void OnUpdate() override { role.m_roleAnim->SetAnimatorSpeed(1); }
    void OnLeave() override { role.m_buffMgr->TryRemoveBuff(BuffId::standing); }
};

class MoveState : public StateBase {
public:
    using StateBase::StateBase;

    void OnEnter() override {
        role.m_roleAnim->PlayAnimation(RoleAnimation::run, role.MoveAnimSpeed());
        role.m_buffMgr->AddHeroBuff(BuffId::moving);
    }

    void OnUpdate() override {
        RoleMove& mover = *role.m_roleMove;
        role.m_roleAnim->SetAnimatorSpeed(role.MoveAnimSpeed());
        // Set in each frame, so a change of moveSpeed takes effect in the middle of a walk.
        mover.SetSpeed(role.moveSpeed());
        if (mover.IsCanMove()) return;
        // Idle comes before the callback: a callback that starts a new walk or a skill would
        // otherwise have its state replaced by idle at once. The callback is told whether he
        // arrived, so a walk cut short far from its goal reports false.
        role.m_roleStateMgr->SwitchState(EState::E_Idle);
        mover.OnReachedCallbackDispather();
    }

    void OnLeave() override { role.m_buffMgr->TryRemoveBuff(BuffId::moving); }
};

// The hero's steps are heard, and on a longer way the camera swings in behind him.
class HeroMoveState : public MoveState {
public:
    using MoveState::MoveState;

    void OnEnter() override {
        ProgressSys::Interrupt(true);
        // The first step and the first turn of the camera thus wait a full interval after the
        // start.
        lastStep = lastTurn = Clock::Game();
        MoveState::OnEnter();
    }

    void OnUpdate() override {
        PlayFootstep();
        TurnCamera();
        MoveState::OnUpdate();
    }

private:
    static constexpr float turnSeconds = 0.5f;

    // Never the same sound twice in a row.
    void PlayFootstep() {
        // The cast holds because the constructor of StateMgr makes this state for heroes only.
        const ResHeroData& row = *static_cast<Hero&>(role).tableData;
        const int count = row.foot_clips.Count();
        // Faster legs shorten the wait: at an interval of 0.4 and a clip speed of 2, a step sounds
        // every 0.2 seconds. The test for no clips also guards the remainder below against
        // dividing by zero.
        if (count == 0 || (Clock::Game() - lastStep) * role.MoveAnimSpeed() < row.data.foot_interval) return;
        lastStep = Clock::Game();
        const int drawn = Random::Range(0, count);
        // A repeat moves on to the next clip and wraps around: of three clips, 2 after 2 becomes
        // 0. A single clip has no other to move to.
        lastSound = drawn == lastSound ? (drawn + 1) % count : drawn;
        FightSounds::Play(std::uint32_t(row.foot_clips[std::size_t(lastSound)]), role.m_position);
    }

    void TurnCamera() {
        const Ref<CameraMotion> camera = CameraMotion::Instance();
        // Without a camera the timer is reset as well, so the next line returns before the camera
        // is used.
        if (!camera || !camera->FollowsHero() || MoveInput::Isjoymove) lastTurn = Clock::Game();
        if (Clock::Game() - lastTurn < turnSeconds) return;
        lastTurn = Clock::Game();
        const Ref<RoleBase> target = role.m_roleTarget->targetRole;
        // With a target close by, the camera keeps its angle, and the question comes up again
        // after another half second.
        if (!target ||
            CUility::GetVectorLengthXZSample(target->m_position, role.m_position) > AppHelper::camRotateDistance)
            camera->RotateCamFollow(role.GetNode().GetEuler().y, 0);
    }

    double lastStep = 0, lastTurn = 0;
    int lastSound = 0;
};

// The skill plays the clip.
class AttackState : public StateBase {
public:
    using StateBase::StateBase;

    void OnEnter() override {
        const bool moves = role.m_roleStateMgr->IsMovingAttack();
        if (!moves) role.StopMove();
        // Remembered for OnLeave, since SwitchToAttack can change attackMoves while this state
        // lasts, and the buff removed must be the one that was added.
        buff = moves ? BuffId::moving : BuffId::standing;
        role.m_buffMgr->AddHeroBuff(buff);
    }
    void OnLeave() override { role.m_buffMgr->TryRemoveBuff(buff); }

private:
    std::uint32_t buff = 0;
};

// A body sinks into the ground and is taken away. It sinks slowly at first, so that its fall is seen. The hero lies
// until he is revived.
class DieState : public StateBase {
public:
    using StateBase::StateBase;

    void OnEnter() override {
        began = Clock::Game();
        ended = false;
        sunk = 0;
        // Being a boss is tested first and outweighs the monster type.
        seconds = role.IsBoss()                                   ? bossSeconds
                  : role.monsterType == MonsterTypeEnum::E_Normal ? MapKind::Current().corpseSeconds
                                                                  : otherSeconds;
        role.m_mainAttack->Interrupt();
        role.m_roleAnim->PlayAnimation(RoleAnimation::die, 1);
    }

    void OnUpdate() override {
        if (role.isHero) return;
        const double lain = Clock::Game() - began;
        if (!ended && lain > endSeconds) {
            // DieEnd is called once, in the first frame after two seconds. That frame does not
            // sink him; the next step makes up for it.
            ended = true;
            role.DieEnd();
        } else if (lain < seconds) {
            // For 3.2 seconds the depth is 0.2 at half time and nears 3.2 at the end. Only the
            // growth since the last frame is subtracted, so the body may be moved by others
            // meanwhile.
            const float depth = sinkSpeed * seconds * std::pow(float(lain) / seconds, sinkEase);
            role.SetPosition(role.m_position - Vec3(0, depth - std::exchange(sunk, depth), 0));
        } else {
            role.DieClean();
        }
    }

private:
    static constexpr float bossSeconds = 5.5f, otherSeconds = 3.2f, endSeconds = 2;
    static constexpr float sinkSpeed = 1;  // units a second, over all its time
    static constexpr float sinkEase = 4;   // the power of the time by which the depth grows

    double began = 0;
    float seconds = 0, sunk = 0;
    bool ended = false;
};

class HurtState : public StateBase {
public:
    using StateBase::StateBase;

    void OnEnter() override {
        // Another hit during this state does not prolong it, because SwitchState ignores a change
        // to the current state.
        began = Clock::Game();
        role.m_mainAttack->Interrupt();
        role.StopMove();
        role.m_roleAnim->PlayAnimation(RoleAnimation::hurt, 1);
        if (role.isHero) FightSounds::Play(FightSounds::heroCry, role.m_position);
    }

    void OnUpdate() override {
        if (Clock::Game() - began >= seconds) role.m_roleStateMgr->SwitchState(EState::E_Idle);
    }

private:
    static constexpr float seconds = 0.35f;
    double began = 0;
};

}  // namespace

// isHero must be settled before this runs, as it decides which walking state the role keeps for
// good.
StateMgr::StateMgr(RoleBase& role)
    : RoleComponent(role),
      stateDict{nullptr,
                std::make_unique<BornState>(role),
                std::make_unique<IdleState>(role),
                role.isHero ? std::make_unique<HeroMoveState>(role) : std::make_unique<MoveState>(role),
                std::make_unique<AttackState>(role),
                std::make_unique<DieState>(role),
                std::make_unique<HurtState>(role),
                std::make_unique<StateBase>(role)} {}

// Only a revive leads out of death, whatever a buff or skill that ends late asks for.
void StateMgr::SwitchState(EState next) {
    if (next == cueState || (cueState == EState::E_Die && m_role->mIsDead)) return;
    // The new state is already current while the old one leaves. If that OnLeave switches again,
    // the inner call has entered its own state, and the test below keeps this one from being
    // entered on top.
    if (StateBase* left = GetState(std::exchange(cueState, next))) left->OnLeave();
    if (StateBase* entered = cueState == next ? GetState(next) : nullptr) entered->OnEnter();
}

void StateMgr::SwitchToAttack(bool move) {
    // Set before the switch, because the entry of AttackState asks whether he moves.
    attackMoves = move;
    SwitchState(EState::E_Attack);
}

void StateMgr::OnUpdate() {
    // A cue with no state object, like the empty first entry, leads to idle.
    if (StateBase* state = GetState(cueState))
        state->OnUpdate();
    else
        SwitchState(EState::E_Idle);
}
