/*
 * Works out the limits of a role's numbers from his attributes and holds every change within them.
 * The limits are computed anew at each call, while HP, MP and the pools are stored, so a drop in
 * the attributes does not reach the stored values by itself; KeepWithinMaxima does that for HP and
 * MP.
 */
#include "game/fight/roles/data/RoleData.h"

#include "game/core/framework/CUility.h"
#include "game/fight/skills/RoleTrigger.h"

namespace {
constexpr float percent = 0.01f;

// Both arguments are percentages: a rate of 50 and an amount of 20 give 0.1.
float Share(float ratePercent, float amountPercent) { return ratePercent * (amountPercent * percent) * percent; }
float PoolOf(float own, float replacedPercent, float whole) {
    // A replacement takes the place of the own pool and is not added to it: 30 percent of 2000
    // gives 600.
    return replacedPercent > 0 ? replacedPercent * whole * percent : own;
}
int Held(std::int64_t value, int most) { return int(CUility::ClampLong(value, 0, most)); }
}  // namespace

RoleData::RoleData(RoleBase& role) : RoleComponent(role), cattr(CAttr::Getnew()) {}

std::int64_t RoleData::ToAmount(double value) {
    // 2 to the power of 63 is the first double past the range; converting it or more would be
    // undefined, so it is caught before the cast.
    constexpr double end = 0x1p63;
    if (std::isnan(value)) return 0;
    return value >= end ? INT64_MAX : value <= -end ? -INT64_MAX : std::int64_t(value);
}

std::int64_t RoleData::MaxTotalHP() const { return ToAmount(attrBase().hp); }
int RoleData::MaxTotalMP() const { return FloatTruncate(attrBase().mp); }

float RoleData::hpSuckReply() const { return Share(attrBase().hpReplyRatePt, attrBase().hpSuckReplyPt); }
float RoleData::mpSuckReply() const { return Share(attrBase().mpReplyRatePt, attrBase().mpSuckReplyPt); }
float RoleData::hpRevert() const { return Share(attrBase().hpReplyRatePt, attrBase().hpReply); }
float RoleData::mpRevert() const { return Share(attrBase().mpReplyRatePt, attrBase().mpReply); }

std::int64_t RoleData::MaxHpPool() const {
    return ToAmount(PoolOf(attrBase().hpPool, attrBase().hpPoolReplacedByHp, attrBase().hp));
}
int RoleData::MaxMpPool() const {
    return FloatTruncate(PoolOf(attrBase().mpPool, attrBase().mpPoolReplacedByMp, attrBase().mp));
}

void RoleData::ChangeHp(std::int64_t value) {
    // At 80 of 100, a heal of 30 ends here at 100 without a trigger, while one of exactly 20 goes
    // on below and fires it.
    if (value > 0 && subHp() < value) {
        HP = std::max<std::int64_t>(maxHP(), 0);
        return;
    }
    HP = CUility::ClampLong(HP + value, 0, maxHP());
    m_role->m_roleTrigger->OnRoleTrigger(SGTriggerEnum::E_hpChange);
}

// Widened before the addition, so that two large ints cannot overflow.
void RoleData::ChangeMp(int value) { MP = Held(std::int64_t(MP) + value, maxMP()); }
void RoleData::ChangeHpStay(std::int64_t value) { stayHP = CUility::ClampLong(stayHP + value, 0, MaxTotalHP()); }
void RoleData::SetMpStay(int value) { stayMP = Held(value, MaxTotalMP()); }
void RoleData::SetHpPool(std::int64_t value) { mHpPool = CUility::ClampLong(value, 0, MaxHpPool()); }
void RoleData::SetMpPool(int value) { mMpPool = Held(value, MaxMpPool()); }

void RoleData::SetShield(std::int64_t value) {
    maxShield = std::max(maxShield, value);
    mShield = std::max<std::int64_t>(value, 0);
}

void RoleData::KeepWithinMaxima() {
    // The held-back part can exceed the total and make the maximum negative; HP then stops at 0.
    HP = std::min(HP, std::max<std::int64_t>(maxHP(), 0));
    MP = std::min(MP, std::max(maxMP(), 0));
}

void RoleData::Refill() {
    HP = MaxTotalHP();
    MP = MaxTotalMP();
}
