/*
 * Names the numbers that the code compares with a buff's id and with the effects of its row. They
 * must agree with the ids in the tables: the kinds in BuffKinds.cpp do nothing special for an id
 * they don't know.
 */
#pragma once
// The buffs and buff effects that the rules know by number.
#include <cstdint>

namespace BuffId {
constexpr std::uint32_t iceSlow = 10001;
constexpr std::uint32_t lightning = 10002;
constexpr std::uint32_t burning = 10004;
// Hurts twice as much while its holder moves.
constexpr std::uint32_t bleeding = 10005;
constexpr std::uint32_t protect = 10008;
constexpr std::uint32_t palsy = 10009;
constexpr std::uint32_t snare = 10012;  // ends with its caster
constexpr std::uint32_t dizzy = 10016;
constexpr std::uint32_t frozen = 10019;
// Passes on to targets with less HP than its damage, markBurst to those that carry a mark, which
// it uses up.
constexpr std::uint32_t chainBurst = 10020;
// This and the next restore a percentage of the missing HP, healTenth a tenth of the full HP.
constexpr std::uint32_t healMissing = 10021;
constexpr std::uint32_t manaByMissingHp = 10022;
constexpr std::uint32_t trueDamage = 10030;
constexpr std::uint32_t mark = 10038;
constexpr std::uint32_t markBurst = 10039;
constexpr std::uint32_t trap = 10041;
constexpr std::uint32_t poison = 10043;
constexpr std::uint32_t invincible = 10044;
constexpr std::uint32_t mocked = 10046;
constexpr std::uint32_t knockUp = 10050;
constexpr std::uint32_t knockBack = 10051;
constexpr std::uint32_t hpPool = 20001;
constexpr std::uint32_t mpPool = 20002;
constexpr std::uint32_t hpFull = 20003;
constexpr std::uint32_t hpLow = 20006;
constexpr std::uint32_t standing = 20007;
constexpr std::uint32_t moving = 20008;
constexpr std::uint32_t healTenth = 40001;
constexpr std::uint32_t legion = 40004;
constexpr std::uint32_t redBall = 50001;
constexpr std::uint32_t greenBall = 50002;
constexpr std::uint32_t blueBall = 50003;
}  // namespace BuffId

namespace BuffEffectId {
// A row may list several; each raises its own counter in the holder's FRoleState while the buff
// lasts.
constexpr std::uint32_t noMove = 12010011;
constexpr std::uint32_t noAttack = 12010012;
constexpr std::uint32_t noSkill = 12010013;
constexpr std::uint32_t immuneHurt = 12010014;
// Also breaks off the attack and motion of a living holder.
constexpr std::uint32_t interrupt = 12010015;
constexpr std::uint32_t immuneMagic = 12010016;
}  // namespace BuffEffectId
