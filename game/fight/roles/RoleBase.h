#pragma once
// One fighter on the map: who he is, where he stands, whether he lives, and the parts that act for him. RoleManager
// builds him on a pooled model and steps him once a frame. RoleParts.h includes the parts as well.
//
// Hold a role by Ref<RoleBase>: it reads as empty from his clean-up on. The model is used again, the role never is, so
// nothing of one life reaches the next. A plain pointer stays usable to the end of the frame, and so do all his parts:
// after a call that may have removed him, look at IsDestroyed.
#include <functional>
#include <memory>
#include <string>
#include <vector>

#include "engine/base/Rec.h"
#include "engine/base/Signal.h"
#include "engine/scene/Component.h"
#include "game/core/rules/BattleRole.h"
#include "game/core/types/CampType.h"
#include "game/core/types/TableEnums.h"
#include "game/fight/skills/RoleAttack.h"

class BuffManager;
class GopoolRes;
class HeadBar2D;
class RoleAI;
class RoleAnimation;
class RoleData;
class RoleHurt;
class RoleMove;
class RoleNotify;
class RolePos;
class RoleSkill;
class RoleState;
class RoleTarget;
class RoleTime;
class RoleTrigger;
class SkillInstance;
class StateMgr;

using ReachedCallback = std::function<void(bool arrived)>;

class EntityBase : public Component {
public:
    int uid = 0;  // unique while the game runs; 0 after the clean-up
    virtual void InitBase();
    virtual void CleanBase() { uid = 0; }
};

class RoleBase : public EntityBase, public BattleRole {
public:
    static void Describe(Class<RoleBase>& c);
    static constexpr int dieEvent = 9;  // on the game bus, at once, with a NotifyRoleDie
    RoleBase();
    ~RoleBase() override;

    // Who he is. The builder sets camp, kind and origin before InitRole.
    std::uint32_t m_resId = 0;  // his row among heroes, monsters or pets
    int level = 0;
    CampType camp = CampType::E_BLUE, otherCamp = CampType::E_RED;
    SexEnum sex = SexEnum::E_Male;
    MonsterTypeEnum monsterType{};  // 0 for heroes and pets
    MonsterBornEnum monsterBornType = MonsterBornEnum::E_MonsterBornMap;
    bool isHero = false;
    float baseMoveSpeed = 0;  // at which his run clip plays as it was made
    float scale = 1;
    float radiu = 0.3f;    // of his body on the ground
    float offsetY = 0.5f;  // of the pivot
    int beComboNum = 0, combo = 0;
    bool IsBoss() const { return monsterType == MonsterTypeEnum::E_Boss; }
    virtual std::string resName() const = 0;  // in the language of the moment

    // Where he stands: read from the model once a frame, and kept by the placing operations.
    Vec3 m_position{0}, pivot{0}, m_forward{0, 0, 1}, m_right{1, 0, 0};

    bool IsReady = false;  // has been born
    bool mIsDead = false;
    bool IsfakeDead = false;  // dead, but waits on the map to be revived
    bool IsDestroyed = false;
    bool isInBattle = false;
    float reviveLeftTime = 0;  // seconds, of a fallen pet

    Ref<GopoolRes> modelRes;
    Ref<Node> m_transform;
    Ref<RolePos> m_rolePos;
    Ref<HeadBar2D> m_bloodBar;  // while it is shown

    // His parts: all are there once InitRole has returned.
    std::unique_ptr<RoleData> m_roleData;
    std::unique_ptr<RoleAnimation> m_roleAnim;
    std::unique_ptr<RoleTarget> m_roleTarget;
    std::unique_ptr<RoleMove> m_roleMove;
    std::unique_ptr<RoleAI> m_roleAi;
    std::unique_ptr<RoleTime> m_roleTime;
    std::unique_ptr<RoleHurt> m_roleHurt;
    std::unique_ptr<RoleSkill> m_roleSkill;
    std::unique_ptr<RoleTrigger> m_roleTrigger;
    std::unique_ptr<RoleState> m_roleState;
    std::unique_ptr<RoleNotify> m_roleNotify;
    std::unique_ptr<RoleAttack> m_mainAttack;
    TriggerAttacks m_roleAttackDict;
    std::unique_ptr<StateMgr> m_roleStateMgr;
    std::unique_ptr<BuffManager> m_buffMgr;

    Signal<Ref<SkillInstance>> roleCastDispatcher;
    Signal<Ref<SkillInstance>, std::int64_t> roleHurtDispatcher;  // before the damage reaches shield and HP
    Signal<bool> roleStateDispatcher;                             // he enters or leaves a battle
    Signal<> roleWeaponDispatcher, roleBuffDispatcher, roleChangeModelBeforDispatcher, roleChangeModelDispatcher;

    // Coming and going.
    void InitRole(std::uint32_t id, Ref<GopoolRes> model);
    void LoadDone();  // the model is placed: he joins the manager's lists and is born
    void SetReady() { IsReady = true; }
    void SetRoleReady();  // ready, and thinking
    void RoleClear();     // removes him at once, without a death
    void CleanDone();     // gives back all he holds; every Ref to him is empty afterwards
    void UpdateImp();

    // Placing.
    void UpdatePos();
    void SetPosition(Vec3 position);
    void LookAtPoint(Vec3 point);
    void LookAtDir(Vec3 direction);
    float GetAngel(const RoleBase& other) const;  // degrees between his facing and the way to the other
    Node& GetPos(E_RolePos anchor) const;         // the model's root when it has no such anchor

    // Walking.
    void OnSetDestination(Vec3 position, float stopDist, ReachedCallback onReached = {});
    void OnSetDestination(Vec3 position, float speed, float stopDist, ReachedCallback onReached);
    void OnMoveBegin(Vec3 step);  // steered by the player: his AI is off until somebody switches it on
    void OnMoveEnd();
    void StopMove();
    void StopMotion();  // stops, and stands idle
    virtual float moveSpeed() const;
    float MoveAnimSpeed() const;

    // Life and death.
    void ChangeHP(std::int64_t value);  // may kill, with all that follows from a death
    void ChangeShield(std::int64_t value);
    void Die();
    void DieEnd();  // the body no longer hears or triggers anything
    virtual void DieClean();
    virtual void Revive();
    bool CanPicked() const { return IsReady && !mIsDead; }

    virtual void HeadBarLoad();
    virtual void HeadbarClean();

    void OnFireRoleCastDispatcher(Ref<SkillInstance> skill) { roleCastDispatcher.Raise(skill); }
    void OnFireRoleHurtDispatcher(Ref<SkillInstance> skill, std::int64_t damage) {
        roleHurtDispatcher.Raise(skill, damage);
    }
    void OnFireRoleWeaponDispatcher() { roleWeaponDispatcher.Raise(); }
    void OnFireRoleChangeModelBefor() { roleChangeModelBeforDispatcher.Raise(); }
    void OnFireRoleChangeModel() { roleChangeModelDispatcher.Raise(); }
    void OnFireRoleStateDispatcher(bool isBattle);  // only a change is told
    void OnFireRoleBuffDispatcher();                // his buffs changed: his attributes are rebuilt

    // His buffs.
    bool IsBuffContain(int buffId) const;
    float GetBuffValue(int buffId) const override;
    bool HasIceSlowBuff() const override;
    bool HasLgtingBuff() const override;
    bool HasBurningBuff() const override;
    bool HasBloodingBuff() const override;
    bool HasProtectBuff() const;
    bool HasPalsyBuff() const override;
    bool HasFrozenBuff() const override;
    bool HasMockedBuff() const override;
    int GetState() const;  // the SGTriggerEnum of the first of these that he has, else 0
    bool IsDead() const override { return mIsDead; }

    void Destroyed() override;

protected:
    virtual void OnInit() {}  // makes his data, animation, target, AI, mover and skills
    virtual void OnLoadDone();
    virtual void OnUpdate() {}  // each frame while he lives
    virtual void DieHp();
    virtual void OnClearDone() {}
    void LoadFightingParts();  // data, skills and triggers
    void UpdateHeadBar(bool shown);
    void FakeDeath();  // he lies where he fell, and no state takes the body away

private:
    void UpdateEnable();
    void ReleaseParts();
};

using RoleList = List<Ref<RoleBase>>;

// Base of the plain parts of a role. He owns them, so he is always there.
class RoleComponent {
public:
    explicit RoleComponent(RoleBase& role) : m_role(&role) {}
    virtual ~RoleComponent() = default;
    RoleComponent(const RoleComponent&) = delete;
    RoleBase* const m_role;
};
