#pragma once
// One role's live copy of one skill: its times at the role's attack speed, its cool-down, cost and aim, and the way
// from its event records to live events. RoleSkill takes it from the pool and gives it back.
#include <array>
#include <span>

#include "engine/base/Math.h"
#include "game/core/resources/ObpoolMgr.h"
#include "game/core/rules/CAttr.h"
#include "game/core/tables/Skills.h"

class RoleBase;
class SkillCache;
template <class T>
class Class;

class SkillInstance : public ObpoolBase, public SkillCaster {
public:
    using EvtList = List<Rec<EvtBaseData>>;
    static void Describe(Class<SkillInstance>& c);

    std::uint32_t skillid = 0;
    std::string id_str;
    Ref<RoleBase> m_role;
    Rec<ResSkillData> resData;  // shared by all casters, and with it the values of the latest cast
    Rec<SkillCache> skillData;  // the hero's only
    Rec<CAttr> cattr;           // the hero's skills have their own, all others share their owner's
    List<int> skillTag;
    GroupList buffGroups;
    GroupList selfBuff, friendBuff, hurtBuff, triggerBuff;  // buffGroups by who receives them

    float skilldist = 0, atkSpeed = 1;
    float duration = 0, fireTime = 0, fireInterval = 0;  // seconds of one phase
    float TotalCD = 0;                                   // seconds
    double recordCD = 0;                                 // game time from which the cool-down runs
    int mp = 0;                                          // cost of a cast
    float mpstay = 0;                                    // percent of the owner's MP held back while it runs
    float exhurt = 1;                                    // the owner's factor on its damage
    int skillCastNum = 0;                                // counts casts from 0 to 9
    bool IsValid = false;                                // suits the weapon
    bool isTrigger = false;                              // an aura or curse: neither turns nor animates its caster
    bool Isusing = false, IsInterrupted = false;
    Vec3 SkillDir{0}, SkillPos{0};  // the aim

    // False when the table has no such skill.
    bool InitSkill(std::uint32_t id, RoleBase& caster, float exhurt);
    void RefreshSkillData();  // after the owner's attributes or skills changed
    void ReBuildSkillTimes();

    const SGAttrInfo& attr() const { return cattr->data; }
    bool HasTag(SGTagEnum tag) const { return tagBits >> int(tag) & 1; }
    bool IsBuffSkill() const { return HasTag(SGTagEnum::E_TagHole) || HasTag(SGTagEnum::E_TagCurse); }
    bool IsMoveSkill() const { return HasTag(SGTagEnum::E_TagMove); }
    bool IsPositionChangeSkill() const { return HasTag(SGTagEnum::E_TagPositionChange); }
    bool LoopSkill() const { return resData->data.is_loop || resData->data.is_continue; }
    bool IsContinueSkill() const { return resData->data.is_loop && resData->data.is_continue; }
    bool LoopHit() const { return LoopSkill() && resData->data.fire_interval > 0; }
    bool IsneedTarget() const { return resData->data.need_target; }
    bool isAuto() const;
    int slot() const;
    bool HasAssist(std::uint32_t assistId) const;
    // How near the player wants his hero to come before casting; skilldist until he has chosen.
    float GetStopDistance() const;

    float CD() const { return TotalCD <= 0 ? 0 : TotalCD - flowCD(); }  // seconds left; below 0 once it is over
    float flowCD() const;
    bool IsInCD() const;
    void BeginCD(int seconds);  // the cool-down starts so much later than now
    void SetCD(int seconds) { recordCD -= seconds; }

    bool CanCastSkill(bool showtip) const;
    bool CheckCost() const;
    bool CheckTriggerSkill() const;
    // These three fire triggers, which may end the cast, the skill or its owner.
    void SkillCost();
    void SkillBegin();
    void SkillEnd();
    void Interrupt();
    void Updatedir();  // aims at the owner's target, or ahead
    void UpdateLookDir();
    bool IsUpdateskill() const { return !selfBuff.empty() || !friendBuff.empty(); }

    // The records of a trigger by rising delay.
    const EvtList& Getevtlist(SkillTriggerEnum trigger) const;
    void AddEvt(const EvtList& records);  // kept beside them; no trigger fires these
    // Each hands a record to the event manager: at the aim; where the record says; exactly at the given place.
    void Castskill(const Rec<EvtBaseData>& record, float delay);
    void TriggerskillEvt(const Rec<EvtBaseData>& record, Vec3 pos, Vec3 dir, float delay, Ref<RoleBase> target);
    void CastskillTrigger(const Rec<EvtBaseData>& record, Vec3 pos, Vec3 dir, float delay);
    // Starts the records of a trigger, unless the event that fires it masks them.
    void TriggerskillEvts(const EvtBaseData* source, SkillTriggerEnum trigger, Vec3 pos, Vec3 dir,
                          Ref<RoleBase> target);
    static bool CheckCondition(const EvtBaseData& record, Ref<RoleBase> target);
    Vec3 Getpos(const EvtBaseData& record, Vec3 given) const;
    Vec3 Getdir(const EvtBaseData& record, Vec3 given) const;

    float Getvalue(float base, SGAttrEnum attribute) const override { return cattr->Getvalue(base, attribute); }
    float GetSkillDist() const override { return skilldist; }
    float GetAtkSpeed() const override { return atkSpeed; }
    void ClearPool() override;

private:
    using EvtsByTrigger = std::array<EvtList, std::size_t(SkillTriggerEnum::E_TriggerMoveEnd) + 1>;
    void OninitSkillEvt();
    void ReadHeroSkill();
    void ReadPetSkill();
    void CalBuffGroup();
    void UpdateOwner();
    void OnTriggerskillEvt(const Rec<EvtBaseData>& record, Vec3 pos, Vec3 dir, float delay, Ref<RoleBase> target);

    EvtsByTrigger evtlistDict, add_evtlistDict;
    std::uint64_t tagBits = 0;  // skillTag, a bit for each
};
