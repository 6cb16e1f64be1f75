#pragma once
// A role's live numbers: HP and MP, the pools that steal fills, the shield, and the attributes that all their limits
// come from. HP is changed through RoleBase::ChangeHP, which also lets him die.
#include "game/core/rules/CAttr.h"
#include "game/core/tables/ResGroupData.h"
#include "game/fight/roles/RoleBase.h"

class RoleData : public RoleComponent {
public:
    explicit RoleData(RoleBase& role);

    std::int64_t HP = 0, stayHP = 0;  // "stay": held back from the maximum
    int MP = 0, stayMP = 0;
    std::int64_t mShield = 0, maxShield = 0;  // the highest since it was last empty
    int reviveNum = 0;
    Rec<CAttr> cattr;     // never empty; the hero's is that of RoleSys
    GroupList baseAffix;  // what lies on top of his table attributes for all his life

    const SGAttrInfo& attrBase() const { return cattr->data; }  // his final attributes

    std::int64_t MaxTotalHP() const;
    int MaxTotalMP() const;
    std::int64_t maxHP() const { return MaxTotalHP() - stayHP; }
    int maxMP() const { return MaxTotalMP() - stayMP; }
    std::int64_t subHp() const { return maxHP() - HP; }  // what is missing
    int subMp() const { return maxMP() - MP; }
    bool IsHpNoFull() const { return subHp() > 0; }
    bool IsMpNoFull() const { return subMp() > 0; }
    // From 0 to 1; 0 without a maximum.
    float hpRate() const { return Rate(HP, MaxTotalHP()); }
    float mpRate() const { return Rate(MP, MaxTotalMP()); }
    float canUseHpRate() const { return Rate(HP, maxHP()); }
    float canUseMpRate() const { return Rate(MP, maxMP()); }

    // What comes back in a second: shares of the pool's maximum, and of the role's.
    float hpSuckReply() const;
    float mpSuckReply() const;
    float hpRevert() const;
    float mpRevert() const;
    std::int64_t MaxHpPool() const;
    int MaxMpPool() const;
    std::int64_t hpPool() const { return mHpPool; }
    int mpPool() const { return mMpPool; }

    // Every change is held within its limits.
    void ChangeHp(std::int64_t value);  // fires E_hpChange, unless a heal passes the maximum
    void ChangeMp(int value);
    void ChangeHpStay(std::int64_t value);
    void SetMpStay(int value);
    void SetHpPool(std::int64_t value);
    void SetMpPool(int value);
    void SetShield(std::int64_t value);

    virtual void BuildData() = 0;    // from the tables; refills HP
    virtual void ReBuildData() = 0;  // after buffs or the hero's records changed

    static bool IsDamForbid(const SGAttrInfo& attr) { return attr.damForbid > 0; }
    static bool IsmDamForbid(const SGAttrInfo& attr) { return attr.mDamForbid > 0; }
    static bool IseleDamForbid(const SGAttrInfo& attr) { return attr.eleDamForbid > 0; }
    static bool IsDamImmune(const SGAttrInfo& attr) { return attr.damImmune > 0; }
    static bool IsmDamImmune(const SGAttrInfo& attr) { return attr.mDamImmune > 0; }
    static bool IseleDamImmune(const SGAttrInfo& attr) { return attr.eleDamImmune > 0; }
    static bool IsCurseImmune(const SGAttrInfo& attr) { return attr.curseImmune > 0; }
    static bool IsDizzyImmune(const SGAttrInfo& attr) { return attr.dizzyImmune > 0; }
    static bool IsFrostslowImmune(const SGAttrInfo& attr) { return attr.iceSlowImmune > 0; }
    static bool IsBowImmune(const SGAttrInfo& attr) { return attr.bowImmune > 0; }
    static bool IsImmuneReflectDam(const SGAttrInfo& attr) { return attr.immuneReflectDam > 0; }
    static bool IsImmuneReflectmDam(const SGAttrInfo& attr) { return attr.immuneReflectmDam > 0; }
    static bool IsImmuneReflecteleDam(const SGAttrInfo& attr) { return attr.immuneReflecteleDam > 0; }
    static bool IsAtkCantBeAvioded(const SGAttrInfo& attr) { return attr.atkCantBeAvioded > 0; }
    static bool IsmAtkCantBeAvioded(const SGAttrInfo& attr) { return attr.matkCantBeAvioded > 0; }
    static bool IsHpUse(const SGAttrInfo& attr) { return attr.atkHurtBy100HpUsed > 0; }
    static bool IsMpUse(const SGAttrInfo& attr) { return attr.matkHurtBy100MpUsed > 0; }

    // Towards zero, held at the ends of the range; 0 for what is no number.
    static std::int64_t ToAmount(double value);

protected:
    void KeepWithinMaxima();  // after these have changed
    void Refill();

private:
    static float Rate(std::int64_t part, std::int64_t whole) { return whole > 0 ? float(part) / float(whole) : 0; }
    std::int64_t mHpPool = 0;
    int mMpPool = 0;
};
