#pragma once
// The kinds of buff, by the `buff_type` of their row. Most act for a few fixed ids only and are plain buffs otherwise.
#include "engine/base/Math.h"
#include "game/fight/buffs/BuffBase.h"

Ref<BuffBase> TakeBuff(BuffTypeEnum type);  // from the pool of its kind

// Does one thing at its start: stuns, heals, hurts, or throws its holder.
class BuffAttrID : public BuffBase {
protected:
    void OnStart() override;

private:
    void Throw(Vec3 direction, float distance, float height);
};

// Adds attribute groups to its holder.
class BuffAffix : public BuffBase {
public:
    const GroupList* GetBuffAffix() const override { return &buffAffixs; }

protected:
    void OnStart() override;
    void OnEnd() override { buffAffixs.clear(); }

private:
    Rec<ResGroupData> WithSkill(const Rec<ResGroupData>& group);
    GroupList buffAffixs;
};

// Burning, bleeding and poison: true damage at once, and then at intervals.
class BuffDamLoop : public BuffBase {
public:
    void BuffReset() override;

protected:
    void OnInit() override;
    void OnStart() override;
    void OnUpdateImp() override;

private:
    float dotDur = 1;   // seconds between two ticks
    double mBegin = 0;  // game time of the next
};

// Bursts around its holder, and passes itself on to the marked or the nearly dead.
class BuffRange : public BuffBase {
public:
    static constexpr int mostBursts = 256;  // of one chain

protected:
    void OnInit() override;
    void OnStart() override;
    float GetFxScale() const override { return trap_range; }

private:
    void Burst();
    void PassOn(RoleBase& target);
    float trap_range = 1;
};

class BuffTrap : public BuffBase {
protected:
    void OnStart() override;
};

class BuffRecord : public BuffBase {};  // is there to be counted

// An orb that circles its holder.
class BuffBall : public BuffBase {
protected:
    void OnStartFx() override;
};
