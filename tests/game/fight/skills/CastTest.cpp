// A cast from its cost to its cool-down, and what triggers make of it.
#include "engine/device/Preferences.h"
#include "engine/draw/Flats.h"
#include "game/core/names/SharedId.h"
#include "game/core/records/SGRoleSlotDataCS.h"
#include "game/core/resources/GopoolMgr.h"
#include "game/core/rules/AppHelper.h"
#include "game/core/tables/Items.h"
#include "game/core/tables/TableResMgr.h"
#include "game/fight/Directions.h"
#include "game/fight/roles/RoleSys.h"
#include "game/fight/roles/mind/MoveInput.h"
#include "game/fight/skills/RoleTrigger.h"
#include "tests/game/support/SkillTest.h"

namespace {

using enum SGTriggerEnum;
using enum SkillTargetTypeEnum;
// The hero cannot cast frostRing with the weapon he holds, so it serves for a refusal and as a
// skill that a trigger sets off.
constexpr std::uint32_t aura = 3300001, frostRing = 3000008;

// Tests run on game time, so the order of calls matters: targets and skills are set up first, then
// a cast or a direct Hit, then time is run. TimesOfHurts runs that time itself and only hears
// blows that land after it is called.
class CastTest : public SkillTest {
protected:
    // When the target was hurt, in seconds from now.
    std::vector<double> TimesOfHurts(Ref<RoleBase> target, double seconds) {
        std::vector<double> times;
        // The handler writes to the local list, so it is tied to a listener that ends with this
        // call.
        Object listener;
        // start is copied at this moment, while now is read anew at each blow.
        target->roleHurtDispatcher.Add(listener, [&, start = now](auto...) { times.push_back(now - start); });
        RunSeconds(seconds);
        return times;
    }
    // Null while no warning lies on the ground, so test it before using it.
    static GroundMark* ShownMark() { return GopoolMgr::Instance().GetNode().GetBelow<GroundMark>(false); }
    Ref<SkillInstance> WithTriggers(GroupList groups) {
        const Ref<SkillInstance> skill = Equip(whirlwind);
        // Replaces the skill's groups as a whole. The reload after it is needed, since the hero's
        // triggers work from what was last loaded.
        skill->triggerBuff = std::move(groups);
        hero->m_roleTrigger->LoadConditionSkillBuffs();
        return skill;
    }
};

TEST_F(CastTest, FiresKeepTheirRhythmAtAttackSpeedForEachRepeatAndTheCoolDownFollows) {
    const auto target = AddTarget({0, 2});
    const auto skill = Teach(whirlwind, [](SGAttrInfo& a) { a.atkSpeed = 2, a.repeatCount = 2; });
    Cast(skill);
    EXPECT_TRUE(hero->m_roleStateMgr->IsInState(EState::E_Attack));
    // A second main attack is refused while the first one runs.
    EXPECT_FALSE(hero->m_roleSkill->CastSkill(hero->m_roleSkill->GetSkillById(strike)));
    const std::vector<double> times = TimesOfHurts(target, 2.2);
    // Two rounds of five blows. At double speed they come 0.2 apart, at 0.17, 0.37 and so on to
    // 0.97, and the second round starts 0.98 after the first.
    ASSERT_EQ(times.size(), 10u);
    for (int i = 0; i < 5; ++i) EXPECT_NEAR(times[i], 0.17 + 0.2 * i, 0.03);
    EXPECT_NEAR(times[5] - times[0], 0.98, 0.03);
    EXPECT_TRUE(hero->m_roleStateMgr->IsInState(EState::E_Idle));
    // The cool-down of 8 starts when the cast ends, at about 1.98, not when it begins: after 2.2
    // seconds 0.22 of it has passed.
    EXPECT_NEAR(skill->CD(), 8 - 0.22, 0.1);
}

TEST_F(CastTest, ASkillThatReachesLessFarThanThePlainAttackIsCastWheneverItIsReady) {
    const auto skill = Equip(whirlwind);
    Preferences::SetFloat(skill->id_str, 1.2f);
    AddTarget({0, 6});
    // Makes the skill ready at once; it does not impose a wait of 100. The other tests use it the
    // same way.
    skill->SetCD(100);
    hero->m_roleAi->EnableAI(true);
    int casts = 0, blows = 0;
    Ref<SkillInstance> last;
    for (const double end = now + 41; now < end; RunFrame()) {
        // Mana is filled up each frame, so it can never be the reason for a missing cast.
        hero->m_roleData->MP = hero->m_roleData->maxMP();
        const Ref<SkillInstance> running = hero->m_mainAttack->working ? hero->m_mainAttack->skill : nullptr;
        // Counts a cast when the running skill changes, with idle frames in between setting last
        // to null. Two casts of one skill without an idle frame count as one, so the totals are
        // lower bounds.
        if (running && running != last) ++(running == skill ? casts : blows);
        last = running;
    }
    EXPECT_GE(casts, 4) << "one in 10 seconds";
    EXPECT_GE(blows, 4);
}

TEST_F(CastTest, APressedSkillIsCastOnceThePlayerLetsGoOfTheStickAndAfterTheBlowThatRuns) {
    const auto skill = Equip(whirlwind);
    skill->SetCD(100);
    Preferences::SetFloat(skill->id_str, 1.2f);
    // With automatic casting off, a cast of this skill can only come from the press below.
    Net().OpenOrCloseAutoSkill(int(ItemSlot::E_Weapon), false);
    AddTarget({0, 2});
    hero->m_roleAi->EnableAI(true);
    RunFrames(2);
    // A static flag that outlives the hero, so it has to be set back, as happens below.
    MoveInput::Isjoymove = true;
    hero->m_roleAi->MoveToAndCastSkill(skill);
    RunSeconds(1);
    // Still ready after a second, which shows that the press was kept waiting and not carried out
    // while the stick moved.
    EXPECT_FALSE(skill->IsInCD());
    MoveInput::Isjoymove = false;
    // Starts a blow just as the stick is released, so the pressed skill has to wait for its end
    // too.
    ASSERT_TRUE(hero->m_roleSkill->CastSkill(hero->m_roleSkill->GetSkillById(strike)));
    EXPECT_TRUE(RunUntil([&] { return hero->m_mainAttack->skill == skill && hero->m_mainAttack->working; }, 2));
    // The press is used up by the cast; if it stayed, the skill would be cast again.
    EXPECT_FALSE(hero->m_roleAi->lockSkill);
}

TEST_F(CastTest, RefusalsNameTheirReason) {
    const auto skill = Equip(whirlwind);
    // A skill just equipped is still cooling down, which gives the first reason. Each later step
    // removes one obstacle, so that the next reason can show.
    EXPECT_FALSE(skill->CanCastSkill(true));
    EXPECT_TRUE(WasTold(100040));
    skill->SetCD(100);
    hero->m_roleData->MP = skill->mp - 1;
    EXPECT_FALSE(skill->CanCastSkill(true));
    EXPECT_TRUE(WasTold(100041));

    Net().GetSkillListBySlot(int(ItemSlot::E_Weapon))->skill_lst->main = frostRing;  // needs a staff
    RoleSys::Instance()->OnUpdateHero();
    // The reference turns false by itself when the update drops the skill, so it must not be used
    // from here on.
    EXPECT_FALSE(skill);
    const auto spell = hero->m_roleSkill->GetSkillById(frostRing);
    // Cool-down and mana are both met, which leaves the weapon as the reason.
    spell->SetCD(100);
    hero->m_roleData->MP = spell->mp;
    EXPECT_FALSE(spell->CanCastSkill(true));
    EXPECT_TRUE(WasTold(100103));
    // The hero still knows the skill by its id, but it is not among those he uses.
    EXPECT_FALSE(hero->m_roleSkill->GetUsedSkills().Contains(spell));
}

TEST_F(CastTest, PartOfTheCostIsPaidInLifeAndRecorded) {
    // Half of each cost goes to life. A cost of 30 takes 15 of each, leaving 35 and 35. A cost of
    // 1 has a life share of 0.5, which is rounded down to 0, so mana pays it whole and ends at 34.
    const auto skill = Teach(strike, [](SGAttrInfo& a) { a.mpCostReplacedByHpCost = 50, a.atkHurtBy100HpUsed = 1; });
    RoleData& data = *hero->m_roleData;
    data.HP = data.MP = 50;
    skill->mp = 30;
    skill->SkillCost();
    skill->mp = 1;
    skill->SkillCost();
    EXPECT_EQ(data.HP, 35);
    EXPECT_EQ(data.MP, 34);
    EXPECT_EQ(hero->GetBuffValue(SharedId::hpSpentBuff), 15);
    // Only the attribute for spent life is set, so spent mana leaves no record.
    EXPECT_EQ(hero->GetBuffValue(SharedId::mpSpentBuff), 0);
}

TEST_F(CastTest, AWarningFillsUntilTheBlowWhichLandsAlsoAfterAnInterrupt) {
    const auto target = AddTarget({0, 3});
    const auto slam = Teach(groundSlam);
    // The blow falls after the warning has filled and the event's own delay has passed.
    const float wait = slam->resData->indica.duration + slam->resData->data.fire_time;
    Cast(slam);
    RunSeconds(wait / 2);
    ASSERT_TRUE(ShownMark());
    EXPECT_NEAR(ShownMark()->GetMaterial()->GetFloat("_Duration"), 0.5, 0.05);
    EXPECT_NEAR(ShownMark()->GetNode().GetLocalScale().x, 4.2, 0.001);
    EXPECT_NEAR(ShownMark()->GetNode().GetPosition().z, target->m_position.z, 0.01);
    hero->m_mainAttack->Interrupt();
    // Starts halfway through, at the interrupt, so the blow is due after the other half and not
    // after the full wait.
    const std::vector<double> times = TimesOfHurts(target, wait);
    ASSERT_EQ(times.size(), 1u);
    EXPECT_NEAR(times[0], wait / 2 + 0.05, 0.04);
    EXPECT_FALSE(ShownMark());
}

TEST_F(CastTest, APauseDropsTheBlowsThatAreUnderWay) {
    const auto target = AddTarget({0, 6});
    Cast(Teach(cloudpiercer));
    // Long enough for the shots to be on their way, too short for them to have arrived.
    RunSeconds(0.5);
    // One frame with the switch off is enough to drop them. It is static, so it must be turned on
    // again, which also shows that nothing resumes later.
    RoleAI::GlobalEnableAI = false;
    RunFrame();
    RoleAI::GlobalEnableAI = true;
    RunSeconds(1);
    EXPECT_TRUE(HurtsOf(target).empty());
}

TEST_F(CastTest, AnAuraRunsBesideTheMainAttackAndHoldsManaUntilItIsTakenOff) {
    AddTarget({0, 2});
    // Read before the aura is equipped, as the value to which the armour must return exactly.
    const float plainArmour = hero->m_roleData->attrBase().def;
    const auto light = Equip(aura);
    Cast(hero->m_roleSkill->GetSkillById(strike));
    Cast(light);
    // Casting a running aura again is accepted but adds nothing: the count below stays at 1.
    EXPECT_TRUE(hero->m_roleSkill->CastSkill(light));
    RunSeconds(3.5);
    EXPECT_EQ(hero->m_roleAttackDict.Count(), 1);
    // A fifth of the total mana is held back for as long as the aura runs.
    EXPECT_NEAR(hero->m_roleData->stayMP, 0.2 * hero->m_roleData->MaxTotalMP(), 0.5);
    EXPECT_GT(hero->m_roleData->attrBase().def, plainArmour);
    // Takes the aura's place in the slot. The frames after it let the removal take effect.
    Equip(whirlwind);
    RunFrames(3);
    EXPECT_EQ(hero->m_roleAttackDict.Count(), 0);
    EXPECT_EQ(hero->m_roleData->stayMP, 0);
    EXPECT_EQ(hero->m_roleData->attrBase().def, plainArmour);
}

TEST_F(CastTest, ACastThatItsOwnCostInterruptsLeavesNothingBehind) {
    AddTarget({0, 2});
    Equip(whirlwind);
    // The whole cost is paid in life, so paying it sets off the trigger on changed life, and the
    // hero freezes in the middle of starting his own cast.
    const auto skill = Teach(strike, [](SGAttrInfo& a) { a.mpCostReplacedByHpCost = 100, a.repeatCount = 3; });
    skill->mp = 5;
    // A group without a skill, as equipment brings them.
    const auto affix = AppHelper::GetEquipAffixData(1006);
    affix->buffGroup.push_back(Group({.id = BuffId::frozen, .trigger = E_hpChange, .tgtType = E_Self, .last_time = 1}));
    auto& lines = Net().GetSkillListBySlot(int(ItemSlot::E_Weapon))->one->equip_attr;
    for (std::uint32_t id : {999999, 1006}) {
        const auto line = lines.emplace_back(Rec<SGKeyValue>::Make(id, 0.f));
        // The line names its group by position in the affix, here the last one.
        line->id2 = affix->buffGroup.Count() - 1;
    }
    // Must come before the pop: without the group, id2 would point past the end. What has been
    // loaded stays in force afterwards.
    hero->m_roleTrigger->LoadConditionSkillBuffs();
    affix->buffGroup.pop_back();

    Cast(skill);
    // Checked without running a frame: the freeze comes from within the cast, and the cast has
    // already cleaned up after itself.
    EXPECT_TRUE(hero->HasFrozenBuff());
    EXPECT_FALSE(hero->m_mainAttack->working);
    EXPECT_FALSE(skill->Isusing);
    EXPECT_TRUE(hero->m_roleStateMgr->IsInState(EState::E_Idle));
}

TEST_F(CastTest, ATriggeredAttributeCountsForOneHitOnOneTargetAndEndsTheFiring) {
    const auto bleeding = AddTarget({0, 2}), sound = AddTarget({2, 2});
    // The order of the groups matters. On the bleeding target the first one fits, doubles the
    // damage (100 percent more) and ends the firing, so the palsy is not reached. On the other
    // target the first does not fit, and the second fires.
    const auto skill = WithTriggers({
        Group({.id = std::uint32_t(SGAttrEnum::E_dam),
               .trigger = E_hitTgt,
               .tgtType = E_Attr,
               .tgtState = E_bleeding,
               .valueType = BuffValueEnum::E_Percent,
               .value = 100,
               .is_more = true}),
        Group({.id = BuffId::palsy, .trigger = E_hitTgt, .tgtType = E_Enemy, .last_time = 1}),
    });
    const float own = skill->attr().dam;
    bleeding->m_buffMgr->AddHeroBuff(BuffId::bleeding);
    Hit(skill, {bleeding, sound});
    EXPECT_NEAR(HurtsOf(bleeding)[0], 2 * HurtsOf(sound)[0], 2);
    // The bonus is gone after the hit and leaves no trace in the skill's own attributes.
    EXPECT_EQ(skill->attr().dam, own);
    EXPECT_FALSE(bleeding->HasPalsyBuff());
    EXPECT_TRUE(sound->HasPalsyBuff());

    const auto third = AddTarget({-2, 2});
    Hit(Teach(strike), {third});
    EXPECT_FALSE(third->HasPalsyBuff()) << "the groups are those of another skill";
}

TEST_F(CastTest, ATriggersCoolDownSurvivesAReloadUnlessItsGroupChanged) {
    const auto target = AddTarget({0, 2});
    // The record lasts 99 seconds, so none runs out during the test and their number is the total
    // of firings.
    const auto group =
        Group({.id = SharedId::hpSpentBuff, .trigger = E_hurtTgt, .tgtType = E_Enemy, .cd = 5, .last_time = 99});
    const auto skill = WithTriggers({group});
    // Reloads before each hit, so every call also tests whether the cool-down outlives a reload.
    auto firings = [&] {
        hero->m_roleTrigger->LoadConditionSkillBuffs();
        Hit(skill, {target});
        return target->m_buffMgr->GetbuffNum(SharedId::hpSpentBuff);
    };
    EXPECT_EQ(firings(), 1);
    // A copy with equal content counts as the same group, so its 5 seconds go on and the total
    // stays at 1.
    skill->triggerBuff = {group->Clonenew()};
    EXPECT_EQ(firings(), 1);
    RunSeconds(5.1);
    EXPECT_EQ(firings(), 2);
    skill->triggerBuff = {group->Clonenew()};
    // A changed value makes it a different group, which starts without a cool-down and fires at
    // once.
    skill->triggerBuff[0]->value = 3;
    EXPECT_EQ(firings(), 3);
}

TEST_F(CastTest, ATriggeredSkillFallsOnTheTargetWithoutTurningTheHeroFromWhatHeDoes) {
    const auto far = AddTarget({0, 6}), beside = AddTarget({1.5f, 6});
    const auto skill = WithTriggers({Group({.id = frostRing, .trigger = E_hitTgt, .tgtType = E_Enemy})});
    Teach(frostRing);
    // Names only the far target, so whatever hurts the one beside him comes from the triggered
    // skill.
    Hit(skill, {far});
    EXPECT_TRUE(hero->m_roleStateMgr->IsInState(EState::E_Idle));
    RunSeconds(1.2);
    // The far one is not checked, because he also bears the first hit.
    EXPECT_EQ(HurtsOf(beside), Hurts{100});
    EXPECT_EQ(hero->m_roleAttackDict.Count(), 0);
}

TEST_F(CastTest, AnEntryNeverFiresFromInsideItsOwnFiring) {
    // Burning is both what sets this entry off and what it gives. The first burning fires it once,
    // which makes 2; if it could fire within its own firing, each new one would bring another
    // without end.
    const auto skill =
        WithTriggers({Group({.id = BuffId::burning, .trigger = E_getFired, .tgtType = E_Self, .last_time = 9})});
    hero->m_buffMgr->AddTabBuff(hero, skill, BuffId::burning);
    EXPECT_EQ(hero->m_buffMgr->GetbuffNum(BuffId::burning), 2);
    hero->m_buffMgr->RemoveBuff(hero->m_buffMgr->GetBuff(BuffId::burning));
    EXPECT_FALSE(hero->HasBurningBuff()) << "the triggered one is chained to the first";
}

TEST_F(CastTest, APetsSkillGrowsWithItsLevel) {
    const auto pet = AddPet();
    ASSERT_TRUE(pet);
    const auto target = AddTarget({0, 2});
    const auto skill = pet->m_roleSkill->GetUsedSkills()[0];
    // Edits the sums, which count only after CalattrFinal has worked out the final values.
    SGAttrInfo& attr = skill->cattr->EditSums().fixData;
    // Neither a critical hit nor a miss may disturb the ratio, and the large damage keeps rounding
    // small beside the tolerance.
    attr.dam = 1000, attr.crit = 0, attr.atkCantBeAvioded = 1;
    skill->cattr->CalattrFinal();
    for (std::uint32_t level : {1, 5}) {
        Net().GetPetMainSkillData(skill->skillid)->level = level;
        // A new level takes effect only through these reloads. The skill object stays the same, so
        // the reference taken before the loop remains valid.
        pet->m_roleSkill->ReloadskillAttr();
        pet->m_roleTrigger->LoadConditionSkillBuffs();
        Hit(skill, {target});
    }
    // As a ratio, since the pet has bonuses of its own that raise both blows.
    EXPECT_NEAR(double(HurtsOf(target)[1]) / double(HurtsOf(target)[0]), 1.6 / 1.2, 0.003);
}

TEST_F(CastTest, EachOccasionFiresItsOwnGroupsOnly) {
    // Groups without a skill, as equipment brings them. Each leaves a record with its trigger's number.
    const auto affix = AppHelper::GetEquipAffixData(1006);
    // Removes the affix's own groups, so that only the one under test can fire.
    affix->buffGroup.clear();
    Equip(whirlwind);
    const auto target = AddTarget({0, 2}), doomed = AddTarget({2, 2});
    const auto pet = AddPet();
    // Keeps the pet from acting on its own and causing occasions that no case asked for.
    pet->m_roleAi->EnableAI(false);
    Net().GetSkillListBySlot(int(ItemSlot::E_Weapon))->one->equip_attr = {Rec<SGKeyValue>::Make(1006u, 1.f)};
    // The sign of the value decides whether the state harms or helps, and the caster whether it
    // comes from an enemy.
    const auto weaken = [&](Ref<RoleBase> caster, float value) {
        hero->m_buffMgr->AddBuff(caster, {}, Group({.id = BuffId::palsy, .last_time = 1, .value = value}));
    };
    // The order counts, since each death is final: target casts in earlier cases and so dies last.
    // That last case also shows that the death group of the first one is no longer loaded.
    const struct {
        const char* name;
        SGTriggerEnum trigger;
        std::function<void()> act;
        int firings;
    } cases[] = {
        {"an enemy dies", E_dieTgt, [&] { doomed->Die(); }, 1},
        {"his pet dies", E_dieTgt, [&] { pet->Die(); }, 0},
        {"an enemy weakens him", E_beDebuff, [&] { weaken(target, -5); }, 1},
        {"he weakens himself", E_beDebuff, [&] { weaken(hero, -5); }, 0},
        {"an enemy strengthens him", E_beDebuff, [&] { weaken(target, 5); }, 0},
        {"a death after the group is gone", E_beDebuff, [&] { target->Die(); }, 0},
    };
    for (const auto& one : cases) {
        affix->buffGroup = {
            Group({.id = SharedId::hpSpentBuff, .trigger = one.trigger, .tgtType = E_Self, .last_time = 9})};
        hero->m_roleTrigger->LoadConditionSkillBuffs();
        // No time passes between cases, so records and palsy would otherwise carry over and spoil
        // the counts.
        for (std::uint32_t id : {SharedId::hpSpentBuff, BuffId::palsy}) hero->m_buffMgr->TryRemoveBuff(id);
        one.act();
        EXPECT_EQ(hero->m_buffMgr->GetbuffNum(SharedId::hpSpentBuff), one.firings) << one.name;
    }
}

TEST_F(CastTest, AWarningThatLocksFollowsItsTargetAndTheBlowFallsThere) {
    const auto target = AddTarget({0, 3});
    const auto slam = Teach(groundSlam);
    slam->resData->indica.islock = true;
    // The target is about to move to (6, -2), some 6.3 from the origin, which this distance still
    // covers.
    slam->skilldist = 12;
    Cast(slam);
    RunSeconds(0.2);
    target->SetPosition(Ground({6, -2}));
    RunSeconds(0.2);
    // The mark has moved along with him, though he now stands on the other side.
    EXPECT_LT(GroundDistance(ShownMark()->GetNode().GetPosition(), target->m_position), 0.1);
    EXPECT_EQ(TimesOfHurts(target, 3).size(), 1u);
}

TEST_F(CastTest, AnEventThatAsksForBuffsStartsOnlyOnATargetWithEnoughOfThem) {
    const auto target = AddTarget({0, 2});
    // The table record is changed before Teach, so the skill is taught with the condition in
    // place.
    const Rec<EvtHitData> burst = GetRecordById<ResSkillData>(strike)->hit_list[0];
    burst->trigger = SkillTriggerEnum::E_TriggerFlyHit;
    burst->trigger_buffN = {{SharedId::hpSpentBuff, 2}};
    const auto skill = Teach(strike);
    // Nothing is cast here, so the direction has to be set by hand before the event is started
    // directly.
    skill->Updatedir();
    // The counter is also the expected number of blows. The first pass brings the target to one
    // buff of the two required and nothing starts; the second brings him to two and the event
    // strikes once.
    for (const std::size_t bursts : {0, 1}) {
        target->m_buffMgr->AddHeroBuff(SharedId::hpSpentBuff, 1);
        skill->TriggerskillEvts(nullptr, burst->trigger, target->m_position, {0, 0, 1}, target);
        EXPECT_EQ(TimesOfHurts(target, 0.3).size(), bursts);
    }
}
}  // namespace
