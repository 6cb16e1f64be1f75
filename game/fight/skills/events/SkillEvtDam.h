#pragma once
// One hit of a skill on all its targets: who is hit, the rolls in their order, and all that follows from the damage.
// The numbers themselves are in Damage.h.
//
// Every hurt, buff and trigger may kill or remove the target, the caster or the skill. A removed role stays readable to
// the end of the frame; without its caster or skill the hit ends where it is.
#include "engine/base/Rec.h"
#include "game/core/types/SGTagEnum.h"
#include "game/fight/skills/events/SkillEvtBase.h"

class HitAttributes;
struct Damage;
struct EvtBaseData;
struct SGAttrInfo;

class SkillEvtDam : public SkillEvtBase {
public:
    Rec<EvtBaseData> evt;            // whose range gives the targets, unless they are handed in
    List<Ref<RoleBase>> hitTargets;  // in the order in which they are hit
    float damRate = 1;

protected:
    bool DropsOnPause() const override { return true; }
    void OnEndEvt() override;
    void OnCleanEvt() override;

    virtual void GetTargets();
    virtual void OnHitTrigger(RoleBase& target);
    virtual void OnHit(RoleBase& target, HitAttributes& attributes);
    virtual void OnHurtBehind(RoleBase& target, float hpTaken, const SGAttrInfo& attr) {}
    virtual void OnHurtSputtering(const SGAttrInfo& attr) {}

    float OnAttachDamage(RoleBase& target, float rate, const SGAttrInfo& attr);                  // answers the HP taken
    void Trigger(SGTriggerEnum trigger, RoleBase& target, HitAttributes* attributes = nullptr);  // the caster's
    bool HasTag(SGTagEnum tag) const;

    bool isCrit = false;  // one roll serves all targets

private:
    void Strike(RoleBase& target);
    bool OnCheckTargetAim(RoleBase& target, const SGAttrInfo& attr);
    void OnAttachBuff(RoleBase& target, const SGAttrInfo& attr);
    bool IsImmune(const RoleBase& target) const;
    bool Blocks(RoleBase& target);
    void ShowHit(RoleBase& target);
    float Slay(RoleBase& target);
    void AttachElements(RoleBase& target, const Damage& damage, const SGAttrInfo& attr);
    void Reflect(const RoleBase& target, const Damage& damage, const SGAttrInfo& attr);
    void Steal(const Damage& damage, const SGAttrInfo& attr);
    void OnHurtDizzy(RoleBase& target, float hpTaken, const SGAttrInfo& attr);
};

// The hit of a weapon or spell: also fires the triggers of hits, hurts and kills, and gives HP and MP back.
class SkillEvtDamHit : public SkillEvtDam {
protected:
    void OnHit(RoleBase& target, HitAttributes& attributes) override;
    void OnHurtBehind(RoleBase& target, float hpTaken, const SGAttrInfo& attr) override;
};

// The hit of a projectile on one target.
class SkillEvtDamHitFly : public SkillEvtDamHit {
protected:
    void OnInitEvt() override { canInterrupt = false; }
    void OnHitTrigger(RoleBase&) override {}  // the projectile starts its own events
    void OnHit(RoleBase& target, HitAttributes& attributes) override;
};

// Jumps from the nearest enemy to further ones, and splashes around each.
class SkillEvtDamStrike : public SkillEvtDamHit {
protected:
    void GetTargets() override;
    void OnHurtSputtering(const SGAttrInfo& attr) override;

private:
    List<Ref<RoleBase>> splashed;
};
