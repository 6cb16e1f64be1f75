/*
 * Holds the buffs of one role from arrival to removal. The Add forms pack their arguments into a
 * BuffSource for OnAddBuff, which lets the holder's attributes refuse it and then either creates
 * an attribute buff directly or goes through the table row with its removals and stack limit.
 * bufflist keeps the order of arrival, and iconBuffList repeats the buffs that show an icon.
 * Starting or ticking a buff can come back into this manager, so loops that remove walk by index
 * from the end, and m_role is tested again after such calls.
 */
#include "game/fight/buffs/BuffManager.h"

#include "game/core/rules/AppHelper.h"
#include "game/core/rules/FindRow.h"
#include "game/core/types/Lists.h"
#include "game/fight/Percent.h"
#include "game/fight/buffs/BuffKinds.h"
#include "game/fight/roles/RoleParts.h"
#include "game/fight/skills/RoleTrigger.h"
#include "game/fight/skills/SkillInstance.h"

namespace {

using A = SGAttrInfo;

// The attributes of a holder that bear on one buff.
struct HolderRule {
    std::uint32_t id;
    // A null member means that the holder has no such attribute for this buff. Above 0, immunity
    // refuses the buff outright.
    int A::*immunity = nullptr;
    float A::*avoidance = nullptr;  // percent
    int A::*limit = nullptr;        // in place of the row's
};
constexpr HolderRule holderRules[] = {
    {.id = BuffId::dizzy, .immunity = &A::dizzyImmune, .avoidance = &A::selfRateAvoidDizzyPt},
    {.id = BuffId::iceSlow, .immunity = &A::iceSlowImmune},
    {.id = BuffId::lightning, .avoidance = &A::selfRateAvoidLightningPt},
    {.id = BuffId::burning, .avoidance = &A::selfRateAvoidFirePt},
    {.id = BuffId::bleeding, .avoidance = &A::selfRateAvoidBloodPt},
    {.id = BuffId::frozen, .avoidance = &A::selfRateAvoidFrozenPt},
    {.id = BuffId::redBall, .limit = &A::ballRedMax},
    {.id = BuffId::greenBall, .limit = &A::ballGreenMax},
    {.id = BuffId::blueBall, .limit = &A::ballBlueMax},
};
HolderRule RuleOf(std::uint32_t id) {
    for (const HolderRule& rule : holderRules)
        if (rule.id == id) return rule;
    // An id outside the table gets three null members: nothing here refuses it, and its limit
    // comes from the row.
    return {id};
}

}  // namespace

BuffManager::BuffManager(RoleBase& role) : m_role(role) {}
BuffManager::~BuffManager() { Clean(); }

// ---- Adding

void BuffManager::AddBuff(Ref<RoleBase> caster, Ref<SkillInstance> skill, const Rec<ResGroupData>& group) {
    // The group's own id names the buff, so an empty group adds nothing.
    if (group) OnAddBuff({group->id, caster, skill, group});
}
void BuffManager::AddBuff(Ref<RoleBase> caster, Ref<SkillInstance> skill, std::uint32_t id, float value) {
    OnAddBuff({id, caster, skill, nullptr, value});
}
void BuffManager::AddBuff(Ref<RoleBase> caster, Ref<SkillInstance> skill, std::uint32_t id,
                          const Rec<ResGroupData>& group) {
    OnAddBuff({id, caster, skill, group});
}
void BuffManager::AddTabBuff(Ref<RoleBase> caster, Ref<SkillInstance> skill, std::uint32_t id) {
    OnAddBuff({id, caster, skill, nullptr});
}
void BuffManager::AddChainBuff(Ref<RoleBase> caster, Ref<SkillInstance> skill, std::uint32_t id,
                               const Rec<ResGroupData>& group, Ref<BuffBase> chainBuff) {
    // The link is kept as a uid, with 0 for unchained. RemoveBuff follows it when the other buff
    // goes.
    OnAddBuff({id, caster, skill, group, 0, chainBuff ? chainBuff->uid : 0});
}
void BuffManager::AddHeroBuff(std::uint32_t id, float value) { OnAddBuff({id, m_role, nullptr, nullptr, value}); }

void BuffManager::OnAddBuff(BuffSource source) {
    // m_role is empty after Clean, and Refuses reads through it, so the order of these tests
    // matters.
    if (source.id == 0 || !m_role || Refuses(source)) return;
    // Attribute ids have no buff row. They skip removals and limits, and each one added becomes
    // another affix buff.
    if (AppHelper::GetTriggerIdEnum(source.id) != TriggerIdEnum::E_TriggerAttr) return AddBuffInner(std::move(source));
    Create(source, nullptr);
    TellDebuff(source);
}

bool BuffManager::Refuses(const BuffSource& source) const {
    const A& holder = m_role->m_roleData->attrBase();
    const HolderRule rule = RuleOf(source.id);
    if (rule.immunity && holder.*rule.immunity > 0) return true;
    if (source.skill && source.skill->HasTag(SGTagEnum::E_TagCurse) && RoleData::IsCurseImmune(holder)) return true;
    // The percentage is asked last, once immunity to the buff and to curses has been ruled out.
    return rule.avoidance && Beats(holder.*rule.avoidance);
}

void BuffManager::AddBuffInner(BuffSource source) {
    // Most are laid again while they last, and those know their row.
    const Ref<BuffBase> present = GetBuff(source.id);
    Rec<ResBuffData> row = present ? present->resData : GetRecordById<ResBuffData>(source.id);
    if (!row) return;
    // This comes before the limit is looked at, so an add that ends in a mere reset still removes
    // the listed buffs.
    for (std::uint32_t id : row->remove_ids) TryRemoveBuff(id);

    const auto ownLimit = RuleOf(source.id).limit;
    const int limit = ownLimit ? m_role->m_roleData->attrBase().*ownLimit : row->overlay_count;
    // A limit of 0 or less means no limit. With a limit of 3 and three present, a fourth only
    // resets them if transfer_id is 0. Otherwise all three go and a single buff of the new id
    // takes their place.
    if (limit > 0 && GetbuffNum(source.id) >= limit) {
        if (row->data.transfer_id == 0) return Resetbuff(source.id);
        TryRemoveBuff(std::exchange(source.id, row->data.transfer_id));
        row = FindRow<ResBuffData>("buff", source.id);
        if (!row) return;
    }
    TellDebuff(source);
    Create(source, std::move(row));
}

void BuffManager::TellDebuff(const BuffSource& source) {
    if (!source.group || !m_role || source.caster == m_role) return;
    // The source's own value decides unless it is 0. With a group value of -20, a value of 0
    // counts as a debuff and a value of 5 does not.
    if ((source.value != 0 ? source.value : source.group->value) < 0)
        m_role->m_roleTrigger->OnRoleTrigger(SGTriggerEnum::E_beDebuff);
}

void BuffManager::Create(const BuffSource& source, Rec<ResBuffData> row) {
    if (!m_role) return;
    const Ref<BuffBase> buff = TakeBuff(row ? row->buff_type : BuffTypeEnum::E_BuffAffix);
    // The buff enters the lists only after this, so its start actions can't find it through
    // GetBuff or count it.
    Guard("buff", [&] { buff->BuffInit(source, std::move(row), *m_role); });
    if (!m_role) return GiveBack(buff);  // its own start actions have removed the holder
    bufflist.push_back(buff);
    if (buff->showIcon()) iconBuffList.push_back(buff);
}

// ---- Removing

void BuffManager::GiveBack(Ref<BuffBase> buff) {
    buff->End();
    ObpoolMgr::Return(buff);
}

void BuffManager::RemoveBuff(Ref<BuffBase> buff) {
    // A buff that has already left the list stops here. That prevents a second return to the pool
    // and ends the recursion if chains form a circle.
    if (!buff || !bufflist.Remove(buff)) return;
    iconBuffList.Remove(buff);
    const int uid = buff->uid;  // the pool sets it to 0, which every unchained buff would match
    GiveBack(buff);
    // One removal can take several chained buffs with it. If the list shrinks from 5 to 2 at index
    // 4, indexes 3 and 2 are passed over and the walk goes on at 1.
    for (std::size_t i = bufflist.size(); i-- > 0;)
        if (i < bufflist.size() && bufflist[i]->chain_uid == uid) RemoveBuff(bufflist[i]);
}

bool BuffManager::TryRemoveBuff(std::uint32_t id) {
    const bool any = IsContain(id);
    while (const Ref<BuffBase> buff = any ? GetBuff(id) : nullptr) RemoveBuff(buff);
    return any;
}

void BuffManager::RoleHurtDelegate(Ref<SkillInstance> skill) {
    for (std::size_t i = bufflist.size(); i-- > 0;) {
        if (i >= bufflist.size()) continue;
        const Ref<BuffBase> buff = bufflist[i];
        // A buff cast by the very skill that hurts survives that hurt, and one without a row is
        // not broken by hurts.
        if (buff->resData && buff->resData->data.hurt_remove && buff->castSkill != skill) RemoveBuff(buff);
    }
}

void BuffManager::Clean() {
    while (!bufflist.empty()) RemoveBuff(bufflist.back());
    // Emptied last. From here on OnAddBuff and Create take nothing more.
    m_role = nullptr;
}

// ---- Time

// A tick may add and remove buffs, or clean the holder.
void BuffManager::OnUpdate() {
    for (std::size_t i = bufflist.size(); i-- > 0 && i < bufflist.size();) {
        const Ref<BuffBase> buff = bufflist[i];
        // A snare also ends when its caster is dead or gone, and then it gets no further tick.
        const bool freed = buff->id == BuffId::snare && (!buff->caster || buff->caster->mIsDead);
        if (freed || !buff->UpdateImp()) RemoveBuff(buff);
    }
}

void BuffManager::Resetbuff(std::uint32_t id) {
    for (const Ref<BuffBase>& buff : bufflist)
        if (buff->id == id) buff->BuffReset();
}

void BuffManager::ChangeBuffTime(std::uint32_t id, float change) {
    for (const Ref<BuffBase>& buff : bufflist)
        if (buff->id == id) return buff->ChangeLastTime(change);
}

// ---- Questions

Ref<BuffBase> BuffManager::GetBuff(std::uint32_t id) const {
    for (auto buff = bufflist.rbegin(); buff != bufflist.rend(); ++buff)
        if ((*buff)->id == id) return *buff;
    return nullptr;
}

int BuffManager::GetbuffNum(std::uint32_t id) const {
    return int(std::ranges::count_if(bufflist, [&](const Ref<BuffBase>& buff) { return buff->id == id; }));
}

float BuffManager::GetBuffValue(std::uint32_t id) const {
    float sum = 0;
    for (const Ref<BuffBase>& buff : bufflist)
        if (buff->id == id) sum += buff->buffValue;
    return sum;
}

void BuffManager::CollectAffixes(GroupList& groups) const {
    for (const Ref<BuffBase>& buff : bufflist)
        if (const GroupList* added = buff->GetBuffAffix()) Append(groups, *added);
}
