#pragma once
// The buffs of one role: whether a new one is taken, how many of a kind, and when they go. Adding a buff and ticking
// may kill or remove any role, the holder too.
#include "engine/base/Object.h"
#include "game/fight/buffs/BuffBase.h"
#include "game/fight/buffs/BuffIds.h"

using BuffList = List<Ref<BuffBase>>;

class BuffManager : public Object {
public:
    explicit BuffManager(RoleBase& role);
    ~BuffManager() override;

    // All end in OnAddBuff. Immunity, avoidance and a full stack refuse silently.
    void AddBuff(Ref<RoleBase> caster, Ref<SkillInstance> skill, const Rec<ResGroupData>& group);
    void AddBuff(Ref<RoleBase> caster, Ref<SkillInstance> skill, std::uint32_t id, float value);
    void AddBuff(Ref<RoleBase> caster, Ref<SkillInstance> skill, std::uint32_t id, const Rec<ResGroupData>& group);
    void AddTabBuff(Ref<RoleBase> caster, Ref<SkillInstance> skill, std::uint32_t id);
    void AddChainBuff(Ref<RoleBase> caster, Ref<SkillInstance> skill, std::uint32_t id, const Rec<ResGroupData>& group,
                      Ref<BuffBase> chainBuff);
    void AddHeroBuff(std::uint32_t id, float value = 0);  // from the holder himself, who may be any role
    void OnAddBuff(BuffSource source);

    void RemoveBuff(Ref<BuffBase> buff);  // with those that are chained to it
    bool TryRemoveBuff(std::uint32_t id);
    void Resetbuff(std::uint32_t id);
    void ChangeBuffTime(std::uint32_t id, float change);  // of the oldest

    Ref<BuffBase> GetBuff(std::uint32_t id) const;  // the newest
    bool IsContain(std::uint32_t id) const { return bool(GetBuff(id)); }
    int GetbuffNum(std::uint32_t id) const;
    float GetBuffValue(std::uint32_t id) const;            // summed
    const BuffList& GetBuffs() const { return bufflist; }  // oldest first
    const BuffList& GetIconBuff() const { return iconBuffList; }
    void CollectAffixes(GroupList& groups) const;  // appends what its buffs add to the attributes, oldest first

    void OnUpdate();
    // Takes off what a hurt from another skill breaks. The role calls it for each hurt.
    void RoleHurtDelegate(Ref<SkillInstance> skill);
    void Clean();

private:
    bool Refuses(const BuffSource& source) const;
    void AddBuffInner(BuffSource source);
    void Create(const BuffSource& source, Rec<ResBuffData> row);
    void TellDebuff(const BuffSource& source);
    static void GiveBack(Ref<BuffBase> buff);

    Ref<RoleBase> m_role;
    BuffList bufflist, iconBuffList;
};
