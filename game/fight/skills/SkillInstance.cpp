/*
 * Turns a skill's table row and its owner's attributes into a skill that can be cast. InitSkill
 * sets up the fixed parts once, and RefreshSkillData derives the rest again whenever attributes or
 * equipment change. A cast is tested by CanCastSkill, paid by SkillCost and framed by SkillBegin
 * and SkillEnd, the latter starting the cool-down. In between, event records are given a place and
 * direction from the aim and queued with SkillEvtMgr.
 */
#include "game/fight/skills/SkillInstance.h"

#include "engine/device/Preferences.h"
#include "game/core/framework/DebugX.h"
#include "game/core/framework/NotifyNet.h"
#include "game/core/names/SharedId.h"
#include "game/core/names/SharedText.h"
#include "game/core/resources/MessageTipSys.h"
#include "game/core/rules/AppHelper.h"
#include "game/core/rules/FindRow.h"
#include "game/core/tables/Items.h"
#include "game/core/types/Rounding.h"
#include "game/fight/Directions.h"
#include "game/fight/buffs/BuffManager.h"
#include "game/fight/roles/RoleParts.h"
#include "game/fight/roles/RoleSys.h"
#include "game/fight/roles/mind/MoveInput.h"
#include "game/fight/skills/RoleTrigger.h"
#include "game/fight/skills/events/SkillEmitters.h"
#include "game/fight/skills/events/SkillEvtMgr.h"
#include "game/player/CNetSys.h"
#include "game/player/heroes/HeroDataCache.h"
#include "game/player/items/WornSkills.h"

DESCRIBED(SkillInstance);

namespace {
constexpr int coolingDownText = 100040;
constexpr int noManaText = 100041;
constexpr int slotWithoutDetail = 2;
constexpr int castsCounted = 10;
// Keeps the divisor in ReBuildSkillTimes above zero; at this floor the times of the row grow
// fiftyfold.
constexpr float leastAtkSpeed = 0.02f;
}  // namespace

void SkillInstance::Describe(Class<SkillInstance>& c) {
    c.field("skillid", &SkillInstance::skillid)
        .field("skilldist", &SkillInstance::skilldist)
        .field("TotalCD", &SkillInstance::TotalCD)
        .field("Isusing", &SkillInstance::Isusing)
        .readOnly("CD", &SkillInstance::CD)
        .readOnly("IsInCD", &SkillInstance::IsInCD)
        .method("BeginCD", &SkillInstance::BeginCD)
        .method("SetCD", &SkillInstance::SetCD)
        .method("CanCastSkill", &SkillInstance::CanCastSkill);
}

// ---- Building

bool SkillInstance::InitSkill(std::uint32_t id, RoleBase& caster, float damageFactor) {
    // A missing row leaves before anything else is set, and AddSkill then gives the instance back
    // to the pool.
    resData = FindRow<ResSkillData>("skill", id);
    if (!resData) return false;
    m_role = caster;
    skillid = id;
    id_str = ToText(id);
    exhurt = damageFactor;
    // The row's value is a start; for the hero, ReadHeroSkill replaces it during the refresh
    // below, which also needs m_role and skillid to be set already.
    TotalCD = resData->data.cd;
    OninitSkillEvt();
    RefreshSkillData();
    BeginCD(int(resData->data.enter_cd));
    return true;
}

void SkillInstance::ClearPool() {
    // OninitSkillEvt just inserts, so records left here would mix with those of the next skill
    // that uses this instance.
    for (EvtList& records : evtlistDict) records.clear();
    for (EvtList& records : add_evtlistDict) records.clear();
    for (GroupList* groups : {&buffGroups, &selfBuff, &friendBuff, &hurtBuff, &triggerBuff}) groups->clear();
    skillData = nullptr;
    cattr = nullptr;
    Isusing = IsInterrupted = false;
    skillCastNum = 0;
    atkSpeed = 1;
    SkillDir = SkillPos = Vec3(0);
    ObpoolBase::ClearPool();
}

void SkillInstance::OninitSkillEvt() {
    auto sortIn = [&](const auto& records) {
        for (const auto& record : records) {
            EvtList& list = evtlistDict.at(std::size_t(record->trigger));
            auto delayOf = [](const Rec<EvtBaseData>& other) { return other->evtBase.delay; };
            // Inserts behind records of equal delay: delays of 0.5, 0 and 0.5 end up as 0, 0.5,
            // 0.5 with the two equal ones in their old order. Hits therefore come before fly
            // records, and those before travel records, at the same delay.
            list.insert(std::ranges::upper_bound(list, record->evtBase.delay, {}, delayOf), record);
        }
    };
    sortIn(resData->hit_list);
    sortIn(resData->fly_list);
    sortIn(resData->travel_list);
}

void SkillInstance::AddEvt(const EvtList& records) {
    for (const auto& record : records) add_evtlistDict.at(std::size_t(record->trigger)).push_back(record);
}

const SkillInstance::EvtList& SkillInstance::Getevtlist(SkillTriggerEnum trigger) const {
    return evtlistDict.at(std::size_t(trigger));
}

void SkillInstance::RefreshSkillData() {
    skilldist = resData->data.distance;
    skillTag = resData->tagList;
    buffGroups.clear();
    cattr = m_role->m_roleData->cattr;
    // The hero's skills count as unusable until ReadHeroSkill has found their data; those of other
    // roles are valid at once.
    IsValid = !m_role->isHero;
    if (m_role->isHero)
        ReadHeroSkill();
    else if (m_role->camp == CampType::E_BLUE)
        ReadPetSkill();

    // Built after the tags got their final source and before IsBuffSkill reads the bits below.
    // Tags 3 and 5 give 8 + 32 = 40.
    tagBits = 0;
    for (int tag : skillTag)  // the list of a skill stone also holds the stone's id
        if (tag >= 0 && tag < int(SGTagEnum::E_Count)) tagBits |= std::uint64_t(1) << tag;
    if (resData->data.range2dist) skilldist = Getvalue(skilldist, SGAttrEnum::E_range);
    // Hands this skill over as the caster, whose GetSkillDist and Getvalue must already answer
    // with the new distance and attributes.
    resData->Setdata(*this);
    mp = FloatTruncate(attr().mpUse);
    mpstay = attr().mpStayPt;
    isTrigger = IsBuffSkill();
    CalBuffGroup();
}

void SkillInstance::ReadHeroSkill() {
    skillData = RoleSys::Instance() ? RoleSys::Instance()->GetSkillData(skillid) : nullptr;
    // Without data the row's values stay in place and IsValid stays false, so CanCastSkill
    // refuses.
    if (!skillData) return;
    skillTag = skillData->tagList;
    buffGroups = skillData->skillAffixs;
    // From here on attr() reads the skill's own attributes, so distance and cool-down below have
    // to follow this line.
    cattr = skillData->cattr;
    IsValid = WornSkills::WorksNow(std::uint32_t(skillData->skillCS->main));
    skilldist = attr().skillDist;
    TotalCD = attr().skillCD;
}

void SkillInstance::ReadPetSkill() {
    const auto stone = FindRow<ResSkillStoneData>("pet skill", skillid);
    if (!stone) return;
    skillTag = stone->tagList;
    // A pet that has not learned the skill still gets the stone's tags, but no buff groups.
    if (const auto learned = Net().GetPetMainSkillData(skillid))
        AppHelper::CombineSkillAffix(buffGroups, *stone, learned->level, learned->quality);
}

void SkillInstance::CalBuffGroup() {
    using enum SkillTargetTypeEnum;
    for (GroupList* groups : {&selfBuff, &friendBuff, &hurtBuff, &triggerBuff}) groups->clear();
    // Runs from the last group to the first, so the lists come out in reverse order. Testing
    // before the decrement lets the unsigned index end at 0 and skips an empty list.
    for (std::size_t i = buffGroups.size(); i-- > 0;) {
        const Rec<ResGroupData>& group = buffGroups[i];
        const SkillTargetTypeEnum receiver = group->tgtType;
        // These stay out of triggerBuff, so RoleTrigger does not load them.
        if (receiver == E_SkillTgt && group->trigger == SGTriggerEnum::E_hitTgt) {
            hurtBuff.push_back(group);
        } else if (group->trigger != SGTriggerEnum::E_none) {
            triggerBuff.push_back(group);
        } else {
            // E_SelfAndFriend lands in both lists. A group without a trigger and with another
            // receiver lands in none.
            if (receiver == E_Self || receiver == E_SelfAndFriend) selfBuff.push_back(group);
            if (receiver == E_Friend || receiver == E_SelfAndFriend) friendBuff.push_back(group);
        }
    }
}

void SkillInstance::ReBuildSkillTimes() {
    const ResSkillData::Row& row = resData->data;
    atkSpeed = std::max(attr().atkSpeed, leastAtkSpeed);
    // A looping skill with an interval keeps its length and hits more often instead: 3 seconds at
    // an interval of 0.5 hold 6 intervals, and at speed 2 the interval is 0.25 and they hold 12.
    // Other skills at speed 2 take 1.5 seconds instead of 3.
    duration = LoopHit() ? row.duration : row.duration / atkSpeed;
    fireTime = row.fire_time / atkSpeed;
    fireInterval = row.fire_interval / atkSpeed;
}

// ---- Questions

bool SkillInstance::isAuto() const { return !skillData || skillData->skillCS->isauto; }
int SkillInstance::slot() const { return skillData ? skillData->skillCS->slot : slotWithoutDetail; }
bool SkillInstance::HasAssist(std::uint32_t assistId) const { return skillData && skillData->IsContain(assistId); }
float SkillInstance::GetStopDistance() const { return Preferences::GetFloat(id_str, skilldist); }

// Negative while recordCD still lies in the future, which makes CD() larger than TotalCD.
float SkillInstance::flowCD() const { return float(Clock::Game() - recordCD); }
// A recordCD of 0 means that no cool-down runs. The skill still counts as cooling at the very
// moment TotalCD is reached.
bool SkillInstance::IsInCD() const { return recordCD > 0.001 && TotalCD >= flowCD(); }
// At game time 100 with 3 seconds and a TotalCD of 8, recordCD becomes 103 and the skill is free
// after 111.
void SkillInstance::BeginCD(int seconds) { recordCD = Clock::Game() + seconds; }

bool SkillInstance::CanCastSkill(bool showtip) const {
    if (!m_role) return false;
    // The order decides which message is shown when several reasons apply: cool-down, then mana,
    // then weapon.
    const int refusal = IsInCD() ? coolingDownText : !CheckCost() ? noManaText : !IsValid ? SharedText::wrongWeapon : 0;
    // A skill that does not loop is refused while it runs, and no message is shown for that.
    if (refusal == 0) return resData->data.is_loop || !Isusing;
    if (showtip) MessageTipSys::ShowMessage(refusal);
    return false;
}

bool SkillInstance::CheckCost() const { return m_role && m_role->m_roleData->MP >= mp; }

bool SkillInstance::CheckTriggerSkill() const {
    if (CheckCost()) return true;
    if (m_role) DebugX::Log("mp不足");
    return false;
}

// ---- A cast

// Paying may end this skill, so all is read first.
void SkillInstance::SkillCost() {
    const Ref<RoleBase> owner = m_role;
    // A cost of 40 with 25 percent replaced takes 10 life and leaves 30 mana. The lower bound of 0
    // keeps a negative percentage from healing.
    const int life = std::max(0, FloatTruncate(attr().mpCostReplacedByHpCost * float(mp) * 0.01f));
    const int mana = mp - life;
    const bool recordsLife = RoleData::IsHpUse(attr()), recordsMana = RoleData::IsMpUse(attr());
    if (life >= 1) {
        owner->m_roleData->ChangeHp(-life);
        // Losing the life may have removed the owner, so he is tested again here and below.
        if (owner && recordsLife) owner->m_buffMgr->AddHeroBuff(SharedId::hpSpentBuff, float(life));
    }
    // A cost paid wholly with life ends here, without a mana change or the buff for spent mana.
    if (!owner || (life >= 1 && mana < 1)) return;
    owner->m_roleData->ChangeMp(-mana);
    if (recordsMana) owner->m_buffMgr->AddHeroBuff(SharedId::mpSpentBuff, float(mana));
}

void SkillInstance::SkillBegin() {
    // This reference turns null if the trigger below ends the skill, which the last line tests
    // before it touches any member.
    const Ref<SkillInstance> self = this;
    skillCastNum = (skillCastNum + 1) % castsCounted;
    // The row is shared, so another caster may have put his values into it since the last refresh.
    resData->Setdata(*this);
    Updatedir();
    Isusing = true;
    IsInterrupted = false;
    UpdateLookDir();
    // Comes after the aim and Isusing are set, so whatever it fires sees a running cast. No skill
    // is passed, so entries tied to a skill do not respond.
    m_role->m_roleTrigger->OnRoleTrigger(SGTriggerEnum::E_castBegin);
    if (self) UpdateOwner();
}

void SkillInstance::SkillEnd() {
    Isusing = IsInterrupted = false;
    // The cool-down counts from the end of the cast, not from its start.
    recordCD = Clock::Game();
    SkillDir = Vec3(0);
    UpdateOwner();
}

void SkillInstance::UpdateOwner() {
    // Other skills give nothing to owner or friends, so their start and end change no attributes.
    // For the hero the update is sent as a delayed message, while other roles rebuild their data
    // at once.
    if (!m_role || !IsUpdateskill()) return;
    if (m_role->isHero)
        NotifyNet::Event::Firedelay(Pb::CNetMsgID::E_UpdateSkillAttr);
    else
        m_role->m_roleData->ReBuildData();
}

void SkillInstance::Interrupt() {
    IsInterrupted = true;
    // Zero is the value that IsInCD takes as no cool-down.
    if (IsContinueSkill()) recordCD = 0;
}

void SkillInstance::Updatedir() {
    const RoleBase& owner = *m_role;
    const RoleBase* target = owner.m_roleTarget->targetRole.Get();
    // For the hero's travel skills, the player's movement input takes precedence over the target.
    const bool steered = HasTag(SGTagEnum::E_TagTravel) && owner.isHero && MoveInput::InputMoveDir != Vec3(0);
    if (steered || !target) {
        SkillDir = steered ? MoveInput::InputMoveDir : owner.m_forward;
        SkillPos = owner.pivot + SkillDir * skilldist;
        return;
    }
    const float distance = GroundDistance(owner.m_position, target->m_position);
    // Two roles on the same spot have no direction between them, so the owner's own is used.
    SkillDir = distance == 0 ? owner.m_forward : GroundDirection(owner.m_position, target->m_position);
    // With a skilldist of 5, a target 8 away is aimed at with a point 5 ahead in its direction;
    // one 3 away is aimed at directly.
    SkillPos = distance > skilldist ? owner.pivot + SkillDir * skilldist : target->pivot;
}

void SkillInstance::UpdateLookDir() {
    if (!isTrigger) m_role->LookAtDir(SkillDir);
}

// ---- From records to live events

Vec3 SkillInstance::Getpos(const EvtBaseData& record, Vec3 given) const {
    // Place and direction are chosen separately, so a record may start at the caster and still fly
    // along the aim. Any other value keeps what the caller gave.
    if (record.posEnum == SkillPosEnum::E_self) return m_role->pivot;
    return record.posEnum == SkillPosEnum::E_skill ? SkillPos : given;
}

Vec3 SkillInstance::Getdir(const EvtBaseData& record, Vec3 given) const {
    if (record.dirEnum == SkillPosEnum::E_self) return m_role->m_forward;
    return record.dirEnum == SkillPosEnum::E_skill ? SkillDir : given;
}

void SkillInstance::Castskill(const Rec<EvtBaseData>& record, float delay) {
    TriggerskillEvt(record, SkillPos, SkillDir, delay, nullptr);
}

void SkillInstance::CastskillTrigger(const Rec<EvtBaseData>& record, Vec3 pos, Vec3 dir, float delay) {
    OnTriggerskillEvt(record, pos, dir, delay, nullptr);
}

void SkillInstance::TriggerskillEvt(const Rec<EvtBaseData>& record, Vec3 pos, Vec3 dir, float delay,
                                    Ref<RoleBase> target) {
    OnTriggerskillEvt(record, Getpos(*record, pos), Getdir(*record, dir), delay, target);
}

void SkillInstance::OnTriggerskillEvt(const Rec<EvtBaseData>& record, Vec3 pos, Vec3 dir, float delay,
                                      Ref<RoleBase> target) {
    // The ways of starting a record meet here. Without an emitter for it nothing is queued;
    // otherwise the delays add up, so 0.3 in the record and 0.2 from the caller make 0.5.
    if (const Ref<SkillEmitter> emitter = SkillEmitter::For(record, target))
        SkillEvtMgr::Instance().AddEvt(emitter, this, m_role, pos, dir, record->evtBase.delay + delay);
}

void SkillInstance::TriggerskillEvts(const EvtBaseData* source, SkillTriggerEnum trigger, Vec3 pos, Vec3 dir,
                                     Ref<RoleBase> target) {
    // A null source masks nothing, so the records start.
    if (source && source->evtBase.mask_trigger) return;
    for (const Rec<EvtBaseData>& record : Getevtlist(trigger))
        if (CheckCondition(*record, target)) TriggerskillEvt(record, pos, dir, 0, target);
}

bool SkillInstance::CheckCondition(const EvtBaseData& record, Ref<RoleBase> target) {
    // Each listed buff must have at least its number of stacks: if 3 are needed, a target with 2
    // fails. Without a target, or with an empty list, the record passes.
    return !target || std::ranges::all_of(record.trigger_buffN, [&](const auto& needed) {
        return target->m_buffMgr->GetbuffNum(needed.first) >= needed.second;
    });
}
