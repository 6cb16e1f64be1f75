/*
 * Gives each kind of buff its own behaviour through the hooks that BuffBase calls. The start works
 * out damage, interval or duration from the skill's attributes and the holder's defences and keeps
 * them in the buff, so that later ticks need not ask the skill again. Throws and traps are handed
 * to SkillEvtMgr as events. Bursts can start further bursts, and two counters shared by all
 * BuffRange objects keep such a chain finite.
 */
#include "game/fight/buffs/BuffKinds.h"

#include "game/core/framework/DebugX.h"
#include "game/core/resources/GopoolMgr.h"
#include "game/core/rules/AppHelper.h"
#include "game/core/rules/Calculator.h"
#include "game/fight/Directions.h"
#include "game/fight/Percent.h"
#include "game/fight/buffs/BuffManager.h"
#include "game/fight/effects/SmallEffects.h"
#include "game/fight/roles/RoleManager.h"
#include "game/fight/roles/RoleParts.h"
#include "game/fight/skills/SkillInstance.h"
#include "game/fight/skills/events/SkillEvtMgr.h"
#include "game/fight/skills/events/SkillEvtTrap.h"
#include "game/fight/skills/events/SkillEvtTravel.h"

namespace {

constexpr float stunSeconds = 0.35f, mostShockSeconds = 4;
constexpr float strongestChill = -30;  // percent
constexpr float leastTickSeconds = 0.02f;
constexpr float knockBackHeight = 1;
constexpr float burstRadius = 5;
constexpr float leastRecovery = 0.01f;  // of the usual speed of recovering from a stun

// How many bursts are running inside one another, and how many the present chain has started.
int burstDepth = 0, burstsOfChain = 0;

}  // namespace

Ref<BuffBase> TakeBuff(BuffTypeEnum type) {
    using enum BuffTypeEnum;
    switch (type) {
        case E_BuffID:
            return ObpoolMgr::Get<BuffAttrID>();
        case E_BuffAffix:
            return ObpoolMgr::Get<BuffAffix>();
        case E_BuffDamLoop:
            return ObpoolMgr::Get<BuffDamLoop>();
        case E_BuffTrap:
            return ObpoolMgr::Get<BuffTrap>();
        case E_BuffRange:
            return ObpoolMgr::Get<BuffRange>();
        case E_BuffRecord:
            return ObpoolMgr::Get<BuffRecord>();
        case E_BuffBall:
            return ObpoolMgr::Get<BuffBall>();
        default:
            // Other types get a plain buff, which still has the effects, visuals and trigger of
            // its row.
            return ObpoolMgr::Get<BuffBase>();
    }
}

void BuffAttrID::OnStart() {
    const RoleData& holder = *m_role->m_roleData;
    RoleHurt& hurt = *m_role->m_roleHurt;
    switch (id) {
        case BuffId::dizzy:
            if (!castSkill) return;
            // With 20 percent longer stuns against 50 percent faster recovery this is 0.35 * 1.2 /
            // 1.5 = 0.28 seconds. The lower bound on recovery keeps the divisor above 0, so the
            // base time grows a hundredfold at most.
            duration = stunSeconds * Plus(castSkill->attr().dizzyTimePt) /
                       std::max(Plus(holder.attrBase().selfDizzyReplyPt), leastRecovery);
            duration = std::max(duration, leastTickSeconds);  // 0 would mean for ever
            return;
        case BuffId::healMissing:
            // A value of 20 with 500 HP missing heals 100.
            if (!m_role->mIsDead) hurt.HpAdd(buffValue * float(holder.subHp()) * 0.01f, false);
            return;
        case BuffId::healTenth:
            if (!m_role->mIsDead) hurt.HpAdd(float(holder.maxHP()) * 0.1f, false);
            return;
        case BuffId::manaByMissingHp:
            hurt.MpAdd(buffValue * float(holder.subHp()) * 0.01f, false);
            return;
        case BuffId::trueDamage:
            // A percentage is taken of the caster's full HP, not the holder's, and so does nothing
            // once the caster is gone.
            if (valueType != BuffValueEnum::E_Percent)
                hurt.OnHurtDot(buffValue, castSkill);
            else if (caster)
                hurt.OnHurtDot(buffValue * float(caster->m_roleData->maxHP()) * 0.01f, castSkill);
            return;
        case BuffId::invincible:
            return DebugX::Log("无敌：免疫所有伤害");
        case BuffId::knockUp:
            // With a distance of 0 the direction has no weight; the value is the height. For
            // knockBack the value is the distance.
            return Throw({0, 0, 1}, 0, buffValue);
        case BuffId::knockBack:
            if (caster) Throw(UnitOf(m_role->m_position - caster->m_position), buffValue, knockBackHeight);
            return;
    }
}

void BuffAttrID::Throw(Vec3 direction, float distance, float height) {
    const Ref<SkillEvtMove> move = ObpoolMgr::Get<SkillEvtMove>();
    move->flashDist = distance;
    move->flyH = height;
    // The throw lasts as long as the buff.
    move->flashDuration = duration;
    SkillEvtMgr::Instance().AddEvt(move, castSkill, m_role, m_role->m_position, direction);
}

void BuffAffix::OnStart() {
    // OnBuff may run the start again, which would otherwise add the groups twice.
    buffAffixs.clear();
    if (!resData) {
        // An attribute has no row and brings its single group in buffData.
        if (buffData) buffAffixs.push_back(buffData);
        return;
    }
    for (const Rec<ResGroupData>& group : resData->buffGroup)
        if (group->id != 0) buffAffixs.push_back(castSkill ? WithSkill(group) : group);
}

// The rules for the duration count once for each group of the row.
Rec<ResGroupData> BuffAffix::WithSkill(const Rec<ResGroupData>& group) {
    const SGAttrInfo& skill = castSkill->attr();
    if (id == BuffId::protect) duration = skill.protectTime;
    // With a duration of 2, lightningDurPt 30 and a value of 20, the first group makes it 3
    // seconds; a second would make it 4.5, cut to 4.
    if (id == BuffId::lightning)
        duration = std::min(duration * Plus(skill.lightningDurPt + buffValue), mostShockSeconds);
    if (id != BuffId::iceSlow) return group;
    // The changed value goes into a copy, so the row's own group stays as it is for other buffs.
    const Rec<ResGroupData> chill = group->Clonenew();
    const float strength = group->value != 0 ? group->value : buffValue;
    // Slowing is negative, so max limits it: -20 with 25 percent more becomes -25, with 100
    // percent more it stops at -30 and not at -40.
    chill->value = cacheValue = std::max(strength * Plus(skill.iceSlowEffPt + buffValue), strongestChill);
    return chill;
}

void BuffDamLoop::OnInit() {
    // Due at once, so the first update already hurts.
    mBegin = Clock::Game();
    dotDur = 1;
}

void BuffDamLoop::OnStart() {
    // Without a skill the interval and damage stay as they were.
    if (!castSkill) return;
    const SGAttrInfo &skill = castSkill->attr(), &holder = m_role->m_roleData->attrBase();
    auto set = [&](float interval, float damage, float defence) {
        dotDur = std::max(interval, leastTickSeconds);
        // 200 damage against a defence of 25 leaves 150. Above 100 the factor turns negative, and
        // the bound keeps the damage from becoming healing.
        cacheValue = std::max(0.f, damage * Plus(-defence));
    };
    if (id == BuffId::bleeding) set(skill.bloodDur, skill.bloodDam, holder.bloodDef);
    if (id == BuffId::burning) {
        // Burning passes two defences, first the one against fire and then, in set, the one
        // against burning. Poison does the same with those against darkness and poison.
        const int past = Calculator::CalDamEleDef(skill.burnDam, holder.fireDef, holder.fireDefLimit, skill.fireDefThr);
        set(skill.burnDur, float(past), holder.burnDef);
    }
    if (id == BuffId::poison) {
        const int past = Calculator::CalDamEleDef(skill.poisonDam, holder.darkDef, holder.darkDefLimit, 0);
        set(skill.poisonDur, float(past), holder.poisonDef);
    }
}

void BuffDamLoop::BuffReset() {
    BuffBase::BuffReset();
    // Works out the damage anew, but leaves mBegin alone, so a renewed buff keeps its rhythm and
    // doesn't hurt an extra time.
    OnStart();
}

void BuffDamLoop::OnUpdateImp() {
    if (Clock::Game() < mBegin) return;
    // Counted from now and not from the time that was due, so a long frame brings one tick and no
    // burst of missed ones.
    mBegin = Clock::Game() + dotDur;
    if (id != BuffId::burning && id != BuffId::bleeding && id != BuffId::poison) return;
    const bool tornOpen = id == BuffId::bleeding && m_role->m_roleStateMgr->IsInState(EState::E_Move);
    m_role->m_roleHurt->OnHurtDot(tornOpen ? 2 * cacheValue : cacheValue, castSkill);
}

void BuffRange::OnInit() {
    trap_range = burstRadius;
    // A value of 10 on a holder with 3000 full HP gives 300 damage to each target.
    cacheValue = buffValue * float(m_role->m_roleData->MaxTotalHP()) * 0.01f;
}

// A burst that is passed on starts inside the one before, so a whole chain lies on the stack.
void BuffRange::OnStart() {
    // The caster's camp decides who is searched for, so there is no burst without a caster.
    if (!caster || (id != BuffId::chainBurst && id != BuffId::markBurst)) return;
    // At depth 0 a new chain begins with 1; a burst inside another adds to the count. Siblings
    // count too, so the limit holds for the whole tree and not only for its depth.
    burstsOfChain = burstDepth == 0 ? 1 : burstsOfChain + 1;
    if (burstsOfChain > mostBursts) return;
    ++burstDepth;
    Guard("burst", [&] { Burst(); });
    // Must follow every burst that was entered, or the next chain would go on counting from this
    // one.
    --burstDepth;
}

void BuffRange::Burst() {
    for (const Ref<RoleBase>& target : RoleManager::GetCircleExcept(caster->camp, m_role->m_position, trap_range)) {
        if (target) target->m_roleHurt->OnHurtDot(cacheValue, castSkill);
        // Checked again, because the hurt may have removed the target.
        if (target && burstsOfChain < mostBursts) PassOn(*target);
    }
}

void BuffRange::PassOn(RoleBase& target) {
    BuffManager& buffs = *target.m_buffMgr;
    if (id == BuffId::markBurst) {
        // The mark goes first, and only its removal allows the new burst, so one mark can't set
        // off two.
        if (buffs.TryRemoveBuff(BuffId::mark)) buffs.AddBuff(caster, castSkill, id, buffData);
    } else if (!target.m_roleHurt->IsImmuneHurt() && cacheValue > float(target.m_roleData->HP)) {
        // The new burst works out its damage from its own holder's HP. The test compares what the
        // target has now: with 300 damage, 200 HP passes it on and 400 does not.
        buffs.AddBuff(caster, castSkill, id, buffValue);
    }
}

void BuffTrap::OnStart() {
    // The trap lies where the holder stands but belongs to the caster.
    if (id == BuffId::trap && caster)
        SkillEvtMgr::Instance().AddEvt(ObpoolMgr::Get<SkillEvtTrap>(), castSkill, caster, m_role->m_position);
}

void BuffBall::OnStartFx() {
    // Must run first, since it takes fxRes; that stays null if the row has no visual.
    BuffBase::OnStartFx();
    if (const Ref<BallCircle> ball = fxRes ? fxRes->GetComponent<BallCircle>() : nullptr)
        ball->SetTarget(m_role->GetPos(E_RolePos::E_Body));
}
