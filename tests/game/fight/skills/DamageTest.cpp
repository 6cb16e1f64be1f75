// The numbers of a hit, worked out by hand.
#include "game/fight/skills/Damage.h"

#include "game/fight/Percent.h"
#include "game/fight/roles/data/RoleKindsData.h"
#include "tests/game/support/SkillTest.h"

namespace {

using HitTest = SkillTest;

// Calls CalDamage directly, with fresh attributes for each case, so one row changes nothing for
// the next. The yardstick is the untouched blow: 1000 less the 5% kept off without armour makes
// 950.
TEST(DamageTest, EachModifierOfABlow) {
    using A = SGAttrInfo;
    struct Case {
        const char* what;
        // A plain function pointer, so the lambdas below can capture nothing and must work through
        // their three arguments alone.
        void (*set)(A& skill, A& target, Blow& blow);
        float physical;  // of 1000, of which no armour at all keeps off 5%
    };
    // The first row shows the order of the limits: armour stops at 90%, damSubPt lifts that to
    // 100%, the common limit cuts it to 95%, and piercing then takes 15 off, so 80% is kept off
    // and 200 remain. In the second row piercing of 25 turns the 5% into -20%, hence 1200.
    const Case cases[] = {
        {"armour ends at 90%, all resistance at 95%, and piercing comes after",
         [](A& s, A& t, Blow&) { t.def = 1e6, t.damSubPt = 10, s.damSubThr = 15; }, 200},
        {"piercing beyond the armour adds", [](A& s, A&, Blow&) { s.damSubThr = 25; }, 1200},
        {"less damage taken ends at 90%", [](A&, A& t, Blow&) { t.hurtSubPt = 120; }, 95},
        {"and is never more", [](A&, A& t, Blow&) { t.hurtSubPt = -50; }, 950},
        {"immune", [](A&, A& t, Blow&) { t.damImmune = 1; }, 0},
        {"bleeding and paralysed",
         [](A& s, A&, Blow& b) {
             // The two bonuses multiply: 950 x 1.2 x 1.5 = 1710, where adding them would give
             // 1615.
             s.damByTargetBleedingPt = 20, s.damByTargetPalsyPt = 50, b.targetBleeds = b.targetParalysed = true;
         },
         1710},
        {"doubled and tripled", [](A&, A&, Blow& b) { b.doubled = b.tripled = true; }, 5700},
        {"near, in full", [](A& s, A&, Blow& b) { s.hurtWithNearPt = 40, b.distance = 2.9f; }, 1330},
        {"near, fading", [](A& s, A&, Blow& b) { s.hurtWithNearPt = 40, b.distance = 5; }, 1140},
        {"near, out of reach", [](A& s, A&, Blow& b) { s.hurtWithNearPt = 40, b.distance = 11; }, 950},
        {"far, too close", [](A& s, A&, Blow& b) { s.hurtWithFarPt = 40, b.distance = 3; }, 950},
        {"far, growing", [](A& s, A&, Blow& b) { s.hurtWithFarPt = 40, b.distance = 7.5f; }, 1235},
        {"far, in full", [](A& s, A&, Blow& b) { s.hurtWithFarPt = 40, b.distance = 20; }, 1330},
    };
    for (const Case& c : cases) {
        // A damBearPt of 100 takes the blow once, as 200 takes it twice in the scripted fight
        // below.
        A skill{.dam = 1000}, target{.damBearPt = 100};
        // The distances of the near and far rows are measured against this 10: at 5 half of the
        // near bonus of 40 is left, 950 x 1.2 = 1140, and at 7.5 three quarters of the far bonus
        // count, 950 x 1.3 = 1235.
        Blow blow{.skillDist = 10};
        c.set(skill, target, blow);
        EXPECT_NEAR(CalDamage(skill, target, blow).physical, c.physical, 0.01) << c.what;
    }
}

// The steal rates are per thousand, so 250 takes a quarter. Of 10 that is 2.5, rounded to 2, and
// of 14 it is 3.5, rounded to 4. A quarter of 1 rounds to no life, but mana is lifted to 1.
TEST(DamageTest, StealRoundsHalvesToEvenAndGivesAtLeastOneMana) {
    const SGAttrInfo caster{.damSuckPt = 250, .damSuckmpPt = 250};
    EXPECT_EQ(CalHpSteal(caster, {.physical = 10}), 2);
    EXPECT_EQ(CalHpSteal(caster, {.physical = 14}), 4);
    EXPECT_EQ(CalHpSteal(caster, {.physical = 1}), 0);
    EXPECT_EQ(CalMpSteal(caster, {.physical = 1}), 1);
}

TEST(DamageTest, AStunDoorAbove75FlattensAndIgnoresResistance) {
    const SGAttrInfo target{.hp = 1000, .selfDizzyDoorPt = 30};
    // The door of 50 less a resistance of 30 leaves 20, so the damage is set against the other 80%
    // of his life: 100 / 800 = 12.5%.
    EXPECT_FLOAT_EQ(CalStunChance({.dizzyDoorPt = 50}, target, 100), 12.5f);
    // What exceeds 75 counts half, 75 + 25 / 2 = 87.5, which leaves 125 of the 1000 life to
    // measure against: 100 / 125 = 80%. Had the resistance still counted, it would be about 23.5%.
    EXPECT_FLOAT_EQ(CalStunChance({.dizzyDoorPt = 100}, target, 100), 80);  // a door of 87.5
}

// Each chance stands right at the roll that is meant for it, so a roll more, fewer or out of turn changes the outcome.
TEST_F(HitTest, AScriptedFightNumberByNumber) {
    // The order of these names is the order in which the hit must roll. A new roll in the damage
    // code needs its place here, or each later one is compared with the wrong number.
    enum { crit, block, twice, thrice, bleed, avoidBleed, avoidBurn, freeze, avoidShock, count };
    constexpr int seed = 7;
    float roll[count];
    Random::Seed(seed);
    // A rehearsal: the same seed is set again before the hit, which then meets exactly these
    // numbers.
    for (float& one : roll) one = float(RollPercent());
    const float stunRoll = Random::Range(0.f, 100.f);
    // The next value after the stun roll, kept to show at the end that the hit drew neither more
    // nor less.
    const std::uint32_t afterAll = Random::Bits();
    // The triple chance is set to this very roll, and a roll of 0 would make it no chance at all.
    ASSERT_GT(roll[thrice], 0);

    const auto skill = Teach(strike, [&](SGAttrInfo& a) {
        a.dam = 400, a.fireDam = 100, a.iceDam = 200, a.lightningDam = 60, a.darkDam = 40;
        a.critDam = 50, a.damSubThr = 5, a.fireDefThr = 10, a.hitTohp = 7;
        // A roll succeeds when it lies below its chance, so roll + 1 just succeeds and the bare
        // roll just fails. Here the hit is critical and doubled, but not tripled.
        a.crit = roll[crit] + 1, a.doubleHurtRatePt = roll[twice] + 1, a.tripleHurtRatePt = roll[thrice];
        a.bloodRatePt = roll[bleed] + 1, a.frozenRatePt = roll[freeze];
    });
    const auto target = AddTarget({0, 2}, [&](SGAttrInfo& a) {
        a.hp = 10000, a.def = 1000, a.damSubPt = 10, a.fireDef = 40, a.iceDef = 99, a.lightningDef = 0, a.darkDef = 50;
        // The ice defence of 99 is cut to this limit of 75. Of the other defences, fire loses 10
        // to the piercing of the skill.
        a.iceDefLimit = 75, a.hurtBePt = 25, a.hurtSubPt = 50, a.damBearPt = 200, a.damReflectPt = 2;
        a.atkBlock = roll[block], a.selfRateAvoidBloodPt = roll[avoidBleed];
        a.selfRateAvoidFirePt = roll[avoidBurn] + 1, a.selfRateAvoidLightningPt = roll[avoidShock];
    });
    RoleData& caster = *hero->m_roleData;
    SGAttrInfo& own = caster.cattr->data;
    // Steal goes into the pools, not straight into HP: 1% of the 2250 physical and 10% of the 675
    // elemental damage. The ice steal is 0.1% of 187.5, far below 1, and still gives one mana.
    own.hp = 1000, own.hpPool = own.mpPool = 500, own.damSuckPt = 10, own.eleDamSuckPt = 100, own.iceDamSuckmpPt = 1;
    caster.HP = 500, caster.MP = 1;
    hero->level = target->level + 20;
    target->m_roleData->SetShield(300);

    // Must stay right before the hit, since a draw in between would shift the whole script.
    Random::Seed(seed);
    Hit(skill, {target});

    // The rate: 2 for twenty levels, x 1.25, x 2, x 0.5 = 2.5.
    // Physical: 600 less (20 + 10 - 5)% = 450, x 2.5, borne twice = 2250.
    // Fire 150 less 30% = 105, ice 300 less 75% = 75, lightning 90: 270 x 2.5 = 675. Dark: 60 less 50%, x 2.5 = 75.
    EXPECT_EQ(HurtsOf(target), Hurts{3000});
    EXPECT_EQ(target->m_roleData->mShield, 0);
    // The shield of 300 is used up first, so 2700 of the 3000 reach his life.
    EXPECT_EQ(target->m_roleData->HP, 10000 - 2700);
    // The reflection is 2% of the physical 2250 alone; 2% of the whole hit would be 60.
    EXPECT_EQ(caster.HP, 500 - 45 + 7);   // reflected, and given back by the hit
    EXPECT_NEAR(caster.hpPool(), 90, 1);  // 22.5 and 67.5
    EXPECT_EQ(caster.mpPool(), 1);
    EXPECT_EQ(hero->combo, 1);
    const BuffManager& buffs = *target->m_buffMgr;
    EXPECT_TRUE(buffs.IsContain(BuffId::bleeding));
    EXPECT_FALSE(buffs.IsContain(BuffId::burning));  // needs no roll after a critical hit, but was avoided
    EXPECT_FALSE(buffs.IsContain(BuffId::iceSlow));  // 1.875% of his life, below the 3%
    EXPECT_FALSE(buffs.IsContain(BuffId::frozen));
    EXPECT_TRUE(buffs.IsContain(BuffId::lightning));  // by the critical hit alone
    // The 2700 that got past the shield are 27% of his life of 10000, and with no door set that
    // share is the chance itself.
    EXPECT_EQ(buffs.IsContain(BuffId::dizzy), 27 > stunRoll);
    EXPECT_EQ(Random::Bits(), afterAll);
}

TEST_F(HitTest, AMarkCountsForItsOwnTargetOnly) {
    const auto marked = AddTarget({0, 2}), other = AddTarget({2, 2});
    marked->m_buffMgr->AddHeroBuff(BuffId::mark, 50);
    // The marked one comes first, so a bonus carried over to the next target would show as 150 on
    // the other.
    Hit(Teach(strike), {marked, other});
    EXPECT_EQ(HurtsOf(marked), Hurts{150});
    EXPECT_EQ(HurtsOf(other), Hurts{100});
}

TEST_F(HitTest, ABlockedHitDealsNothingButLaysItsBuffs) {
    const auto target = AddTarget({0, 2}, [](SGAttrInfo& a) { a.atkBlock = 100; });
    const auto skill = Teach(strike);
    skill->hurtBuff = {Group({.id = BuffId::palsy, .last_time = 1})};
    Hit(skill, {target});
    EXPECT_TRUE(HurtsOf(target).empty());
    EXPECT_TRUE(target->HasPalsyBuff());
}

TEST_F(HitTest, SlayingTakesAllLifeFromTheThresholdDown) {
    // The two lives below, 1'050'000 and 1'000'000, stand on either side of the threshold of 10%.
    // The damage of 1 cannot kill by itself.
    const auto skill = Teach(strike, [](SGAttrInfo& a) { a.slay = 10, a.dam = 1; });
    const auto above = AddTarget({0, 2}), at = AddTarget({2, 2});
    const auto huge = AddTarget({-2, 2}, [](SGAttrInfo& a) { a.hp = 1e12f; });
    above->m_roleData->HP = 1'050'000;
    at->m_roleData->HP = 1'000'000;
    at->m_roleData->SetShield(500);
    // Floats near 2^36 are 8192 apart, so a slaying blow computed in float would lose the last
    // 1000 and leave him alive.
    huge->m_roleData->HP = (std::int64_t(1) << 36) + 1000;  // which a float cannot hold
    Hit(skill, {above, at, huge});
    EXPECT_FALSE(above->mIsDead);
    EXPECT_EQ(HurtsOf(at), Hurts{1'000'510});
    EXPECT_TRUE(huge->mIsDead);
}

TEST_F(HitTest, MonstersMissByAimAndTheHeroNever) {
    // No damage, so that 400 bites cannot wear the hero down. The enormous miss is there for the
    // hero's strikes to ignore.
    const auto monster = AddTarget({0, 1}, [](SGAttrInfo& a) { a.aim = 100, a.miss = 1e6, a.dam = 0; });
    const auto bite = monster->m_roleSkill->AddSkill(3150001), own = Teach(strike);
    hero->m_roleData->cattr->data.miss = 300;
    for (int i = 0; i < 400; ++i) {
        Hit(bite, {hero});
        Hit(own, {monster});
    }
    // The combo counts the hits that landed. An aim of 100 against a miss of 300 gives one in
    // four, so 100 of 400, with a standard deviation of about 9; the margin of 30 is more than
    // three of these.
    EXPECT_NEAR(monster->combo, 100, 30);
    EXPECT_EQ(hero->combo, 400);
}

TEST_F(HitTest, ASpellIsDodgedBlockedAndThrownBackByRulesOfItsOwn) {
    constexpr std::uint32_t frostRing = 3000008;
    const auto crone = AddTarget({0, 5}, [](SGAttrInfo& a) { a.dam = 0, a.fireDam = 100, a.crit = 0; });
    const auto spell = crone->m_roleSkill->AddSkill(frostRing);
    ASSERT_TRUE(spell->HasTag(SGTagEnum::E_TagSpell));
    const struct {
        Change target;
        Hurts taken, thrownBack;
    } cases[] = {
        {[](SGAttrInfo& a) { a.miss = 1e6, a.atkBlock = 100, a.damReflectPt = 50; }, {100}, {0}},
        {[](SGAttrInfo& a) { a.matkmissRate = 100; }, {}, {}},
        {[](SGAttrInfo& a) { a.matkBlock = 100; }, {}, {}},
        {[](SGAttrInfo& a) { a.eleDamReflectPt = 30; }, {100}, {30}},
    };
    for (const auto& one : cases) {
        const auto target = AddTarget({0, 2});
        one.target(target->m_roleData->cattr->data);  // past the limits of a rebuild
        // The crone stays for all cases, so her hurts from the one before must go.
        hurts.clear();
        Hit(spell, {target});
        EXPECT_EQ(HurtsOf(target), one.taken);
        EXPECT_EQ(HurtsOf(crone), one.thrownBack);
    }
}

TEST_F(HitTest, GearSparesTheReflectionReturnsManaAndChillsOrShocksSooner) {
    RoleData& data = *hero->m_roleData;
    for (const bool geared : {false, true}) {
        const auto target = AddTarget({0, 2}, [](SGAttrInfo& a) { a.hp = 1000, a.damReflectPt = 10; });
        const auto skill = Teach(strike, [geared](SGAttrInfo& a) {
            a.iceDam = 28, a.lightningDam = 120;  // 2.7% and 11.4% of his life, of 3% and 15%
            if (!geared) return;
            a.immuneReflectDam = 1;
            a.hitTomp = 3;
            // A door of 30 lowers both thresholds by 30%: 3% to 2.1% and 15% to 10.5%. The same
            // 2.7% and 11.4% that fell short now suffice.
            a.iceSlowDoorToTargetPt = a.lightningDoorToTargetPt = 30;
        });
        data.HP = data.MaxTotalHP();
        data.MP = 10;
        Hit(skill, {target});
        EXPECT_EQ(data.HP == data.MaxTotalHP(), geared);
        EXPECT_EQ(data.MP, geared ? 13 : 10);
        EXPECT_EQ(target->m_buffMgr->IsContain(BuffId::iceSlow), geared);
        EXPECT_EQ(target->m_buffMgr->IsContain(BuffId::lightning), geared);
    }
}

TEST_F(HitTest, AStrikeJumpsAndSplashesAtItsOwnRate) {
    // The bystander is about 0.91 from the first target, within the splash of 1, but 3.4 from the
    // second. He is splashed once, at half of 100, and the two struck stand too far apart to
    // splash each other.
    const auto first = AddTarget({0, 2}), beside = AddTarget({0.9f, 2.1f}), second = AddTarget({-2.5f, 2});
    Cast(Teach(3000010, [](SGAttrInfo& a) { a.strikeTargetCount = 1, a.sputteringDam = 50, a.sputteringRange = 1; }));
    RunSeconds(1);
    EXPECT_EQ(HurtsOf(first), Hurts{100});
    EXPECT_EQ(HurtsOf(second), Hurts{100});
    EXPECT_EQ(HurtsOf(beside), Hurts{50});
}

TEST_F(HitTest, AHitEndsWhereItsCasterIsRemoved) {
    const auto first = AddTarget({0, 2}), second = AddTarget({2, 2});
    // Removes the hero from inside the first hurt, while the hit still has a target to go, and
    // empties the events as well. The loop over the targets has to notice this before it turns to
    // the second.
    first->roleHurtDispatcher.Add([&](auto...) {
        hero->RoleClear();
        SkillEvtMgr::Instance().Release();
    });
    Hit(Teach(strike), {first, second});
    EXPECT_TRUE(HurtsOf(second).empty());
    EXPECT_EQ(SkillEvtMgr::Instance().Count(), 0);
}

}  // namespace
