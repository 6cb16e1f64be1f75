/*
 * Lays buffs on targets and checks what they do to attributes, movement, health and neighbouring
 * roles. Nearly every buff goes through Lay, which names the hero as caster and the fixture's
 * current skill as source, so a test that needs stronger effects teaches another skill first.
 * Targets get their guards as attributes when they are added, and RunSeconds then carries the
 * buffs through their ticks and ends. Table rows are shared by the whole program, so a test
 * changes them only through ChangeRow, and the destructor puts them back.
 */
#include "game/core/tables/TableResMgr.h"
#include "game/fight/Directions.h"
#include "game/fight/buffs/BuffKinds.h"
#include "tests/game/support/SkillTest.h"

namespace {

using namespace BuffId;

class BuffTest : public SkillTest {
protected:
    ~BuffTest() override {
        for (const auto& [row, before] : changed) *row = before;
    }
    // Keeps a copy of the row before handing out the real one. Call it once for each row in a
    // test: the copies go back oldest first, and the last one written stays.
    ResBuffData& ChangeRow(std::uint32_t id) {  // for this test only
        const Rec<ResBuffData> row = GetRecordById<ResBuffData>(id);
        changed.emplace_back(row, *row);
        return *row;
    }
    // Reads the skill at the moment of the call, so assigning the member changes the source of the
    // buffs laid afterwards and not of those already there.
    void Lay(Ref<RoleBase> holder, std::uint32_t id, float value = 0) {
        holder->m_buffMgr->AddBuff(hero, skill, id, value);
    }

    Ref<SkillInstance> skill = Teach(strike);
    std::vector<std::pair<Rec<ResBuffData>, ResBuffData>> changed;
};

TEST_F(BuffTest, AFullStackStartsAnewOrTurnsIntoAnotherBuff) {
    const auto target = AddTarget({0, 2}, [](SGAttrInfo& a) { a.ballRedMax = 2; });
    const BuffManager& buffs = *target->m_buffMgr;
    // Three of each are laid. The red balls stop at the two that ballRedMax allows, while the burn
    // reaches its three.
    for (int i = 0; i < 3; ++i) Lay(target, burning), Lay(target, redBall);
    EXPECT_EQ(buffs.GetbuffNum(redBall), 2);
    RunSeconds(3);
    // The fourth burn meets a full stack. Six seconds after the first there are still three, so it
    // added no layer but started the time anew.
    Lay(target, burning);
    RunSeconds(3);
    EXPECT_EQ(buffs.GetbuffNum(burning), 3);
    // With a buff to turn into, the next burn on a full stack removes the whole stack and leaves
    // the palsy in its place.
    ChangeRow(burning).data.transfer_id = palsy;
    Lay(target, burning);
    EXPECT_FALSE(buffs.IsContain(burning));
    EXPECT_TRUE(target->m_roleHurt->IsnoMove());
    RunSeconds(1.6);
    EXPECT_FALSE(target->m_roleHurt->IsnoMove());
    EXPECT_EQ(buffs.GetIconBuff().size(), 2u);
}

TEST_F(BuffTest, ImmunityAndAvoidanceRefuseTheirOwnBuffOnly) {
    // Each guard stands beside the one buff it must refuse. A rate of 100 makes the avoidance
    // certain, so no draw of chance can change the result.
    const std::pair<std::uint32_t, Change> guards[] = {
        {dizzy, [](SGAttrInfo& a) { a.dizzyImmune = 1; }},
        {dizzy, [](SGAttrInfo& a) { a.selfRateAvoidDizzyPt = 100; }},
        {iceSlow, [](SGAttrInfo& a) { a.iceSlowImmune = 1; }},
        {lightning, [](SGAttrInfo& a) { a.selfRateAvoidLightningPt = 100; }},
        {burning, [](SGAttrInfo& a) { a.selfRateAvoidFirePt = 100; }},
        {bleeding, [](SGAttrInfo& a) { a.selfRateAvoidBloodPt = 100; }},
        {frozen, [](SGAttrInfo& a) { a.selfRateAvoidFrozenPt = 100; }},
    };
    for (const auto& [refused, guard] : guards) {
        // A new target for each guard keeps the guards apart. It then gets the buffs of all the
        // rows, which also shows that a guard refuses no more than its own.
        const auto target = AddTarget({0, 2}, guard);
        for (const auto& [id, unused] : guards) {
            Lay(target, id);
            EXPECT_EQ(target->m_buffMgr->IsContain(id), id != refused) << id << " against the guard from " << refused;
        }
    }
    const auto blessed = AddTarget({0, 2}, [](SGAttrInfo& a) { a.curseImmune = 1; });
    // Lay reads this member, so the palsy below comes from this skill and no longer from strike.
    skill = Teach(3100001);
    Lay(blessed, palsy);
    EXPECT_FALSE(blessed->HasPalsyBuff());
}

TEST_F(BuffTest, AnAttributeBuffCountsFromItsStartToItsEndWithoutAnIcon) {
    const auto target = AddTarget({0, 2});
    RunFrames(2);
    // An attribute buff has the number of its attribute as its id, so this one adds its value to
    // the defence. It comes without a skill.
    const auto armour = std::uint32_t(SGAttrEnum::E_def);
    target->m_buffMgr->AddBuff(hero, {},
                               Group({.id = armour, .valueType = BuffValueEnum::E_Fixed, .last_time = 1, .value = 8}));
    RunFrames(2);
    EXPECT_EQ(target->m_roleData->attrBase().def, 8);
    EXPECT_TRUE(target->m_buffMgr->GetIconBuff().empty());
    // Just beyond last_time; the 8 points must be taken off again and not stay in the base
    // attributes.
    RunSeconds(1.1);
    EXPECT_EQ(target->m_roleData->attrBase().def, 0);
}

TEST_F(BuffTest, TheSkillSetsStunShockAndChill) {
    skill = Teach(strike, [](SGAttrInfo& a) { a.dizzyTimePt = 100, a.lightningDurPt = 150, a.iceSlowEffPt = 250; });
    const auto target = AddTarget({0, 2}, [](SGAttrInfo& a) { a.selfDizzyReplyPt = 40; });
    for (std::uint32_t id : {dizzy, lightning, iceSlow}) Lay(target, id);
    const BuffManager& buffs = *target->m_buffMgr;
    EXPECT_FLOAT_EQ(buffs.GetBuff(dizzy)->duration, 0.5f);
    EXPECT_FLOAT_EQ(buffs.GetBuff(lightning)->duration, 4);
    const GroupList& chill = *buffs.GetBuff(iceSlow)->GetBuffAffix();
    // The row gives -10 and the skill adds 250 percent: -10 × 3.5 = -35, held at -30. The second
    // affix stays inside the limit.
    EXPECT_FLOAT_EQ(chill[0]->value, -30);  // -35 before the limit
    EXPECT_FLOAT_EQ(chill[1]->value, -28);
    // The stronger values belong to this one buff. Had they been written into the shared row, each
    // further chill would start from them.
    EXPECT_EQ(GetRecordById<ResBuffData>(iceSlow)->buffGroup[0]->value, -10);
}

TEST_F(BuffTest, ABurnTicksOnAfterItsCasterIsGoneAndASnareEnds) {
    skill = Teach(strike, [](SGAttrInfo& a) { a.fireDam = 250, a.fireDefThr = 5; });  // burns for 100
    // The numbers fit when the limit comes before the piercing: 30 is cut to 20, less 5 leaves 15,
    // and 100 × 0.85 × 0.9 = 76.5 counts as 76. Piercing first would give 25, cut to 20, and so
    // 72.
    const auto target = AddTarget({0, 2}, [](SGAttrInfo& a) { a.fireDef = 30, a.fireDefLimit = 20, a.burnDef = 10; });
    Lay(target, burning);
    Lay(target, snare);
    // The snare depends on its caster and must let go once he is cleared; the burn must go on
    // without him.
    hero->RoleClear();
    RunFrames(2);
    EXPECT_FALSE(target->m_roleHurt->IsnoMove());
    target->m_buffMgr->Resetbuff(burning);
    RunSeconds(5);
    EXPECT_EQ(HurtsOf(target), (Hurts{76, 76, 76, 76}));
}

TEST_F(BuffTest, HealsAndTrueDamage) {
    const auto target = AddTarget({0, 2}, [](SGAttrInfo& a) { a.hp = 1000, a.mp = 500; });
    RoleData& data = *target->m_roleData;
    data.HP = 500, data.MP = 0;
    Lay(target, manaByMissingHp, 10);
    EXPECT_EQ(data.MP, 50);
    // The order matters: a tenth of the 500 missing gives 550, then a tenth of the full 1000 gives
    // 650. The other way round it would be 640.
    Lay(target, healMissing, 10);
    Lay(target, healTenth);
    EXPECT_EQ(data.HP, 650);
    // Five percent of the caster's 2000 is 100; of the target's own 1000 it would be 50. The same
    // buff laid with a plain value takes just 5.
    hero->m_roleData->cattr->data.hp = 2000;
    target->m_buffMgr->AddBuff(hero, skill,
                               Group({.id = trueDamage, .valueType = BuffValueEnum::E_Percent, .value = 5}));
    Lay(target, trueDamage, 5);
    EXPECT_EQ(HurtsOf(target), (Hurts{100, 5}));
}

TEST_F(BuffTest, AHurtFromAnotherSkillBreaksWhatIsFragile) {
    // Only the palsy's row is made fragile, so the mocking laid beside it shows that a hurt leaves
    // other buffs alone.
    ChangeRow(palsy).data.hurt_remove = true;
    const auto target = AddTarget({0, 2});
    Lay(target, palsy);
    Lay(target, mocked);
    // The skill that laid the palsy may go on hitting without breaking it; the next hit comes from
    // another skill and does.
    Hit(skill, {target});
    EXPECT_TRUE(target->HasPalsyBuff());
    Hit(Teach(whirlwind), {target});
    EXPECT_FALSE(target->HasPalsyBuff());
    EXPECT_TRUE(target->HasMockedBuff());
}

TEST_F(BuffTest, AMarkBurstSpreadsToTheMarked) {
    const Change small = [](SGAttrInfo& a) { a.hp = 1000; };
    // The three stand four apart in a row. The holder's burst reaches the marked but not the one
    // eight away; the marked then bursts too and reaches both ends. So the holder is hurt twice
    // and the far one once, each time for 25 percent of 1000.
    const auto holder = AddTarget({-4, 2}, small), marked = AddTarget({0, 2}, small), beyond = AddTarget({4, 2}, small);
    Lay(marked, mark);
    holder->m_buffMgr->AddBuff(hero, skill, Group({.id = markBurst, .last_time = 1, .value = 25}));
    EXPECT_EQ(HurtsOf(holder), (Hurts{250, 250}));
    EXPECT_EQ(HurtsOf(beyond), Hurts{250});
    EXPECT_FALSE(marked->m_buffMgr->IsContain(mark));
}

TEST_F(BuffTest, AChainBurstPassesToTheNearlyDeadAndAlwaysEnds) {
    const Change small = [](SGAttrInfo& a) { a.hp = 1000; };
    const auto holder = AddTarget({0, 2}, small), weak = AddTarget({4, 2}, small), strong = AddTarget({-4, 2}, small);
    const auto immune = AddTarget({0, 3}, small);
    holder->Die();
    // 490 and 510 lie just on either side of half the 1000 HP. The lives must be set before the
    // buff is laid, since the burst passes on at once, with no frame between.
    weak->m_roleData->HP = 490, strong->m_roleData->HP = 510, immune->m_roleData->HP = 1;
    Lay(immune, invincible);
    Lay(holder, chainBurst, 25);
    EXPECT_TRUE(weak->m_buffMgr->IsContain(chainBurst));
    EXPECT_FALSE(strong->m_buffMgr->IsContain(chainBurst));
    EXPECT_FALSE(immune->m_buffMgr->IsContain(chainBurst));

    // With so little lost to each burst, death cannot end the chain here, so only the fixed number
    // of bursts does.
    const auto year = AddTarget({-6, -5});  // loses 1 HP to each burst
    year->monsterBornType = MonsterBornEnum::E_MonsterBornYear;
    Lay(year, chainBurst, 200);
    EXPECT_EQ(int(HurtsOf(year).size()), BuffRange::mostBursts);
}

TEST_F(BuffTest, ThrownRolesLandOnTheGroundAndWalkAgain) {
    const auto target = AddTarget({0, 2});
    // Taken before the throw, as the ground is not level and the height has to be measured from
    // this spot.
    const float ground = target->m_position.y;
    Lay(target, knockUp, 2);
    RunSeconds(0.32);
    EXPECT_NEAR(target->m_position.y, ground + 2, 0.1);
    EXPECT_FALSE(target->m_roleMove->enableMove);
    // Comes while he is still in the air from the first throw, hence the push from below.
    Lay(target, knockBack, 3);
    RunSeconds(1);
    Lay(target, knockBack, 1);
    SkillEvtMgr::Instance().Update();
    // Ends the last push after a single update. It adds next to nothing to the 2 + 2.1 = 4.1, but
    // he must be able to walk again although it never ran to its end.
    SkillEvtMgr::Instance().Release();
    // Pushed from below at 45 degrees, he comes 2.1 of the 3.
    EXPECT_NEAR(GroundDistance(target->m_position, hero->m_position), 4.1, 0.2);
    EXPECT_NEAR(target->m_position.y, Ground({0, 4.1f}).y, 0.2);
    EXPECT_TRUE(target->m_roleMove->enableMove);
}

TEST_F(BuffTest, AStunThatOutlastsADeathDoesNotWeakenTheNext) {
    const auto target = AddTarget({0, 2});
    Lay(target, frozen);
    // Clears the states while the buff itself still runs. If its later end took its share away
    // once more, the count would fall below zero and the second freeze would only bring it back to
    // none.
    target->m_roleHurt->RemoveAllFneg();
    RunSeconds(1.5);
    Lay(target, frozen);
    EXPECT_TRUE(target->m_roleHurt->IsnoSkill());
}

}  // namespace
