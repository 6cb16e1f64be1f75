#pragma once
// What the attribute rules ask about a role in the fight. Combat's roles answer.

class BattleRole {
public:
    virtual ~BattleRole() = default;
    virtual bool IsDead() const = 0;
    virtual float GetBuffValue(int buffId) const = 0;  // summed over its active buffs of that id
    virtual bool HasMockedBuff() const = 0;
    virtual bool HasBloodingBuff() const = 0;
    virtual bool HasPalsyBuff() const = 0;
    virtual bool HasFrozenBuff() const = 0;
    virtual bool HasIceSlowBuff() const = 0;
    virtual bool HasBurningBuff() const = 0;
    virtual bool HasLgtingBuff() const = 0;
};
