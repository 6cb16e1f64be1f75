/*
 * Turns hits and recovery into changes of a role's shield, HP and MP. A hit passes from OnHurt,
 * which settles immunity and statistics, to HurtDamage, which tells the buffs, lets the shield
 * absorb its share and takes the rest from HP; what got through comes back for the numbers.
 * OnUpdate measures the game time since its last call, and RegainHp and RegainMp turn it into
 * points, from a pool and from the role's own recovery. Four sums carry the fractions from one
 * call to the next.
 */
#include "game/fight/roles/data/RoleHurt.h"

#include "game/core/types/Rounding.h"
#include "game/fight/buffs/BuffManager.h"
#include "game/fight/maps/MapKind.h"
#include "game/fight/maps/course/BattleCourse.h"
#include "game/fight/roles/data/RoleData.h"

namespace {
constexpr float lowHpRate = 0.2f;

struct DamageKind {
    SGAttrEnum summedAs;
    ETextType plain, critical;
};
// In the order of OnHurt's arguments. True damage is never critical.
constexpr DamageKind damageKinds[] = {
    {SGAttrEnum::E_dam, ETextType::E_Dam, ETextType::E_DamCrit},
    {SGAttrEnum::E_mDam, ETextType::E_mDam, ETextType::E_mDamCrit},
    {SGAttrEnum::E_eleHurtPt, ETextType::E_eleDam, ETextType::E_eleDamCrit},
    {SGAttrEnum::E_dotDamPt, ETextType::E_TrueDam, ETextType::E_TrueDam},
};

// Adds without wrapping: a sum beyond 64 bits stays at the limit on its side. The lower limit is
// -INT64_MAX, not INT64_MIN, so that the result can still be negated.
std::int64_t AddHeld(std::int64_t a, std::int64_t b) {
    std::int64_t sum;
    return __builtin_add_overflow(a, b, &sum) ? (b > 0 ? INT64_MAX : -INT64_MAX) : sum;
}

// What flows back is summed in fractions and paid out in whole points: HP rounded down, MP rounded up.
enum class Round { Down, Up };
// Gains gather in sum until it exceeds 1; exactly 1 still waits. Two gains of 0.6 make 1.2:
// rounded down that pays 1 and leaves 0.2, rounded up it pays 2 and leaves -0.8, a debt that the
// next gains pay off first. What the limit holds back stays in sum for later calls.
std::int64_t TakeWhole(float& sum, float gain, Round round, std::int64_t most = INT64_MAX) {
    sum += gain;
    if (sum <= 1) return 0;
    const std::int64_t whole = std::min(most, RoleData::ToAmount(round == Round::Up ? std::ceil(sum) : sum));
    sum -= float(whole);
    return whole;
}
}  // namespace

RoleHurt::RoleHurt(RoleBase& role) : RoleComponent(role), lastRecordTime(Clock::Game()) {}

// ---- Damage

std::int64_t RoleHurt::OnHurt(float dam, float mDam, float eleDam, float trueDam, Ref<SkillInstance> skill,
                              bool isCrit) {
    if (m_role->IsDestroyed || IsImmuneHurt() || (m_role->isHero && MapKind::Current().heroUnhurt)) return 0;
    std::array amounts{RoleData::ToAmount(dam), RoleData::ToAmount(mDam), RoleData::ToAmount(eleDam),
                       RoleData::ToAmount(trueDam)};
    // A hit on this kind counts as one point of true damage, whatever its strength, and so is not
    // shown as critical.
    if (m_role->monsterBornType == MonsterBornEnum::E_MonsterBornYear) amounts = {0, 0, 0, 1};

    const Ref<BattleCourse> course = m_role->camp == CampType::E_RED ? BattleCourse::Instance() : nullptr;
    std::int64_t total = 0;
    for (std::size_t i = 0; i < amounts.size(); ++i) {
        total = AddHeld(total, amounts[i]);
        if (course && amounts[i] > 0) course->damage.AddAttrValue(damageKinds[i].summedAs, double(amounts[i]));
    }
    const std::int64_t taken = HurtDamage(total, skill);

    // The hero gets one number, for what passed his shield; a hit that was absorbed whole shows
    // none here. Others get a number for each kind of damage, with the amounts before the shield.
    if (m_role->isHero) {
        if (taken > 0) ShowAmount(isCrit ? ETextType::E_DamCritRed : ETextType::E_DamRed, taken, isCrit);
        return taken;
    }
    for (std::size_t i = 0; i < amounts.size(); ++i) {
        const DamageKind& kind = damageKinds[i];
        const bool critical = isCrit && kind.critical != kind.plain;
        if (amounts[i] > 0) ShowAmount(critical ? kind.critical : kind.plain, amounts[i], critical);
    }
    return taken;
}

std::int64_t RoleHurt::HurtDamage(std::int64_t damage, Ref<SkillInstance> skill) {
    // Both calls come before the shield and HP are touched by this hit. A hit of 0 is announced
    // too.
    m_role->OnFireRoleHurtDispatcher(skill, damage);
    m_role->m_buffMgr->RoleHurtDelegate(skill);
    damage = TryReduceShield(damage);
    if (damage > 0) m_role->ChangeHP(-damage);
    return damage;
}

std::int64_t RoleHurt::TryReduceShield(std::int64_t damage) {
    if (damage <= 0) return 0;
    // With 100 damage and a shield of 30, 30 are absorbed and 70 go on to HP. With no shield left,
    // nothing is changed or shown.
    const std::int64_t absorbed = std::min(damage, m_role->m_roleData->mShield);
    return absorbed > 0 ? damage - ShieldDamage(absorbed) : damage;
}

std::int64_t RoleHurt::ShieldDamage(std::int64_t amount) {
    m_role->ChangeShield(-amount);
    ShowAmount(ETextType::E_ShieldDamage, amount);
    return amount;
}

int RoleHurt::ShieldAdd(int amount) {
    m_role->ChangeShield(amount);
    ShowAmount(ETextType::E_Shield, amount);
    return amount;
}

// ---- Healing

std::int64_t RoleHurt::HpAdd(std::int64_t amount) {
    if (amount > 0) m_role->ChangeHP(amount);
    return amount;
}

std::int64_t RoleHurt::HpAdd(float amount, bool isCrit) {
    const std::int64_t healed = HpAdd(RoleData::ToAmount(std::nearbyint(amount)));
    ShowAmount(isCrit ? ETextType::E_CureCrit : ETextType::E_Cure, healed);
    return healed;
}

int RoleHurt::MpAdd(int amount) {
    if (amount > 0) m_role->m_roleData->ChangeMp(amount);
    return amount;
}

int RoleHurt::MpAdd(float amount, bool) { return MpAdd(FloatInt(amount)); }

void RoleHurt::OnUpdate() {
    const double now = Clock::Game();
    if (now > lastRecordTime) OnUpdateReplay(float(now - lastRecordTime));
    lastRecordTime = now;
}

void RoleHurt::OnUpdateReplay(float seconds) {
    const SGAttrInfo& attr = m_role->m_roleData->attrBase();
    // The rates only open the way; the amounts come from other values. While a rate is not above
    // 0, the marks of that side are not renewed either.
    if (attr.hpReplyRatePt > 0) RegainHp(seconds);
    if (attr.mpReplyRatePt > 0) RegainMp(seconds);
}

// The pool drains also at full HP, and is lost then.
void RoleHurt::RegainHp(float seconds) {
    RoleData& data = *m_role->m_roleData;
    Mark(BuffId::hpPool, data.hpPool() > 0);
    std::int64_t drained = 0;
    if (data.hpPool() > 0) {
        drained = TakeWhole(suckHp, float(data.MaxHpPool()) * seconds * data.hpSuckReply(), Round::Down, data.hpPool());
        data.SetHpPool(data.hpPool() - drained);
    }
    const bool wounded = data.IsHpNoFull();
    Mark(BuffId::hpFull, !wounded);
    Mark(BuffId::hpLow, wounded && data.hpRate() <= lowHpRate);
    if (!wounded) return;
    // At full HP this is not reached, so revertHp neither grows nor is cleared. The whole-number
    // HpAdd is used, which shows no text.
    HpAdd(AddHeld(drained, TakeWhole(revertHp, float(data.MaxTotalHP()) * seconds * data.hpRevert(), Round::Down)));
}

void RoleHurt::RegainMp(float seconds) {
    RoleData& data = *m_role->m_roleData;
    Mark(BuffId::mpPool, data.mpPool() > 0);
    std::int64_t gain = 0;
    if (data.mpPool() > 0) {
        gain = TakeWhole(suckMp, float(data.MaxMpPool()) * seconds * data.mpSuckReply(), Round::Up, data.mpPool());
        data.SetMpPool(data.mpPool() - int(gain));
    }
    if (!data.IsMpNoFull()) return;
    gain += TakeWhole(revertMp, float(data.MaxTotalMP()) * seconds * data.mpRevert(), Round::Up, INT32_MAX);
    MpAdd(int(std::min<std::int64_t>(gain, INT32_MAX)));
}

// Buffs that only say how he is. Attributes and triggers ask for them.
void RoleHurt::Mark(std::uint32_t buffId, bool on) {
    BuffManager& buffs = *m_role->m_buffMgr;
    // Acts only on a change, so a state that lasts does not add its buff again each frame.
    if (m_role->IsDestroyed || buffs.IsContain(buffId) == on) return;
    if (on)
        buffs.AddHeroBuff(buffId);
    else
        buffs.TryRemoveBuff(buffId);
}

// ---- Floating texts

void RoleHurt::ShowAmount(ETextType kind, std::int64_t amount, bool isCrit) {
    if (FloatingText::AreShown()) SetTextValue(E_RolePos::E_Head, kind, (isCrit ? "~" : "") + ToText(amount), true);
}

void RoleHurt::SetTextValue(E_RolePos anchor, ETextType kind, const std::string& text, bool raise) {
    if (!m_role->IsDestroyed) FloatingText::Show(m_role->GetPos(anchor), kind, text, raise);
}

void RoleHurt::SetTextStateValue(E_RolePos anchor, Color color, const std::string& text, bool raise) {
    if (!m_role->IsDestroyed) FloatingText::ShowState(m_role->GetPos(anchor), color, text, raise);
}
