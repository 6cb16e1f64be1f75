#pragma once
// One buff on one role; its kinds are in BuffKinds.h. BuffManager takes it from the pool and gives it back. It may
// outlive its caster and its skill, and then runs on with what it has worked out.
#include "game/core/resources/ObpoolMgr.h"
#include "game/core/tables/Buffs.h"

class GopoolRes;
class RoleBase;
class SkillInstance;

// What a buff is made of.
struct BuffSource {
    std::uint32_t id = 0;
    Ref<RoleBase> caster;
    Ref<SkillInstance> skill;
    Rec<ResGroupData> group;  // gives value and duration in place of the buff's row
    float value = 0;          // unless 0, in place of the group's
    int chainUid = 0;         // of the buff with which it ends
};

class BuffBase : public ObpoolBase {
public:
    std::uint32_t id = 0;  // of a buff row, or an attribute
    Ref<RoleBase> m_role, caster;
    Ref<SkillInstance> castSkill;
    Rec<ResBuffData> resData;  // an attribute has none
    Rec<ResGroupData> buffData;
    int chain_uid = 0;
    float buffValue = 0;
    BuffValueEnum valueType = BuffValueEnum::E_Fixed;
    float duration = 0, leftTime = 0;  // seconds; a duration of 0: until it is removed
    double beginTime = 0;
    bool is_mask = false;  // nobody is told of its start and end

    bool showIcon() const { return resData && resData->icon != 0 && duration > 0; }
    // The groups that it adds to its holder's attributes; null for the kinds that add none.
    virtual const GroupList* GetBuffAffix() const { return nullptr; }

    // Runs the start actions, which may add and remove buffs, kill, and remove roles.
    void BuffInit(const BuffSource& source, Rec<ResBuffData> row, RoleBase& holder);
    bool UpdateImp();  // false once its time is over
    virtual void BuffReset();
    void ChangeLastTime(float change) { beginTime += change; }
    void OnBuff() { OnStart(); }
    void End();
    void OnEndFx();

protected:
    virtual void OnInit() {}
    virtual void OnStart() {}
    virtual void OnStartFx();
    virtual float GetFxScale() const { return 1; }
    virtual void OnUpdateImp() {}
    virtual void OnEnd() {}

    Ref<GopoolRes> fxRes;
    float cacheValue = 0;  // what its kind works out at the start

private:
    void OnStartSub();
    void OnEndSub();
    void TellHolder();
    bool counted = false;  // its effects stand in the holder's counters
};
