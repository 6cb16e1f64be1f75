/*
 * Casts skills at targets on fixed places and counts or measures what reaches them, once at 30 and
 * once at 120 frames a second, so that no result may hang on the length of a frame. A table pairs
 * flight kinds with targets and expected hits, and one test runs through it. The others look at
 * hops, homing, chains, dashes and blinks, and at flights without speed. Tests that run several
 * rounds clear the field in between, as leftover targets would be hit again.
 */
#include "engine/device/Preferences.h"
#include "game/core/tables/TableResMgr.h"
#include "game/fight/Directions.h"
#include "tests/game/support/SkillTest.h"

namespace {

using enum SkillFlyEnum;

struct Flight {
    const char* name;
    SkillFlyEnum kind;
    std::uint32_t skill;
    std::vector<std::pair<Vec2, int>> targets;  // where each stands, and how often it is hurt; the first is aimed at
};
// Each row also places somebody who must stay unhurt, or gives a count that a wrong path would
// miss. In the first, the line reaches the target 0.6 to the side and spares the one 2 to the
// side.
const Flight flights[] = {
    {"LinePassesThroughAllOnce", E_FlyLine, 3000005, {{{0, 2}, 1}, {{0.6f, 5}, 1}, {{2, 5}, 0}}},
    {"LineEndsAtItsLimitAndBursts", E_FlyLine, 3000007, {{{0, 2}, 2}, {{1.5f, 2.5f}, 1}, {{0, 6}, 0}}},
    {"ParabolaLandsOnTheAim", E_FlyPara, 3150007, {{{0, 5}, 1}, {{0, 2}, 0}}},
    {"ChainLinksFour", E_FlyChain, 3000009, {{{0, 2}, 1}, {{2, 3}, 1}, {{4, 1}, 1}, {{4, -2}, 1}, {{1, -5}, 0}}},
    {"BeamTicksOnTheFirst", E_FlyLaser, 3000014, {{{0, 3}, 2}, {{0, 6}, 0}}},
    {"BounceHitsInTheAirAndWhereItLands", E_FlyBounce, 3000015, {{{0, 4.9f}, 2}, {{1.3f, 2.5f}, 1}, {{3, 4}, 0}}},
    {"FlareCallsRainBelowItsEnd", E_FlySignal, 3000013, {{{0, 4}, 4}, {{0, -1}, 0}}},
    {"WandererFliesStraightForASecond", E_FlyRandom, 3150008, {{{0, 3}, 1}}},
    {"GuideDropsItsEventsTheFirstTwice",
     E_FlyGuide,
     3150012,
     {{{0, 7.7f}, 1}, {{1.2f, 5.4f}, 1}, {{0, 1.5f}, 2}, {{3, 4}, 0}}},
    {"OrbitHitsOncePerBlade", E_FlyCircle, 3000011, {{{0, 1.8f}, 3}, {{-1.9f, 0}, 3}, {{0, 4}, 0}}},
    {"BoomerangHitsBothWays", E_FlyReturn, 3000012, {{{0, 4}, 2}, {{3, 4}, 0}}},
};

class FlightTest : public SkillTest, public testing::WithParamInterface<int> {
protected:
    // Turns seconds into frames of the tested rate: 0.2 seconds are 6 frames at 30 and 24 at 120.
    void Run(double seconds) {
        for (int i = 0; i < seconds * GetParam(); ++i) RunFrame(1.0 / GetParam());
    }
    void Clear() {
        // Walks a copy, since removing a monster may change the list of the camp.
        for (const Ref<RoleBase>& monster : RoleList(Roles().monsterRoles))
            if (monster) monster->RoleClear();
        Run(0.1);
    }
    // Without the buffs of its row, which would hurt and push as well.
    Ref<SkillInstance> TeachPlain(std::uint32_t id, const Change& change = {}) {
        const Ref<SkillInstance> skill = Teach(id, change);
        // Makes a record of its own for this skill first. Clearing the buffs of the shared row
        // would change the table for later tests.
        skill->resData = Rec<ResSkillData>::Make(*skill->resData);
        skill->resData->buff_group.clear();
        return skill;
    }
};
INSTANTIATE_TEST_SUITE_P(FramesASecond, FlightTest, testing::Values(30, 120));

TEST_P(FlightTest, EachKindHitsWhomItShould) {
    for (const Flight& flight : flights) {
        SCOPED_TRACE(flight.name);
        RoleList targets;
        for (const auto& [place, count] : flight.targets) targets.push_back(AddTarget(place));
        const auto skill = TeachPlain(flight.skill);
        // Guards the table above: if the row of the skill gets another flight, this says so
        // instead of some puzzling count.
        ASSERT_EQ(skill->resData->fly_list[0]->fly_enum, flight.kind);
        // Without this the hero could choose another target than the first, and the places are
        // laid out around that one.
        hero->m_roleTarget->forcedTarget = targets[0];
        Cast(skill);
        Run(5);
        for (std::size_t i = 0; i < targets.size(); ++i)
            EXPECT_EQ(int(HurtsOf(targets[i]).size()), flight.targets[i].second) << "target " << i;
        EXPECT_EQ(SkillEvtMgr::Instance().Count(), 0);
        Clear();
    }
}

TEST_P(FlightTest, OneHopLandsWithinTheSkillsDistance) {
    RoleList ring;
    for (float z : {2.5f, 4.f, 5.5f}) ring.push_back(AddTarget({0, z}));
    const auto beyond = AddTarget({0, 8.2f});
    Cast(TeachPlain(3150011));
    Run(3);
    // Where the hop lands is not fixed, so somebody in the row has to be hurt twice, no matter
    // who.
    EXPECT_TRUE(std::ranges::any_of(ring, [&](const auto& target) { return HurtsOf(target).size() >= 2; }));
    EXPECT_TRUE(HurtsOf(beyond).empty());
}

TEST_P(FlightTest, TheHomingAssistTurnsAShotToWhoStandsAside) {
    for (const bool homing : {false, true}) {
        const auto ahead = AddTarget({0, 2}), aside = AddTarget({3, 7});
        // The -1 leaves the place of the assist empty. The shot then flies straight on past the
        // one at the side.
        Cast(Equip(cloudpiercer, {homing ? 3200024 : -1}));
        Run(2);
        EXPECT_EQ(HurtsOf(ahead).size(), 1u);
        EXPECT_EQ(HurtsOf(aside).size(), homing ? 1u : 0u);
        Clear();
    }
}

TEST_P(FlightTest, EachFurtherTargetIsHitHarder) {
    const RoleList row{AddTarget({0, 2}), AddTarget({0, 4}), AddTarget({0, 6})};
    Cast(Teach(cloudpiercer, [](SGAttrInfo& a) { a.hurtWithThrPt = 50; }));
    Run(2);
    // The bonus builds on the hit before: 100, then 150, then 225 and not 200.
    EXPECT_EQ(HurtsOf(row[1]), Hurts{150});
    EXPECT_EQ(HurtsOf(row[2]), Hurts{225});
}

TEST_P(FlightTest, AChainWithNobodyLeftTurnsBackAtHalfItsRate) {
    const auto only = AddTarget({0, 2});
    const auto skill = Teach(3000009, [](SGAttrInfo& a) { a.chainSame = 1, a.castFlySpeed = 24; });
    Cast(skill);
    Run(4);
    // Each return halves the rate, 100, 50, 25 and 12.5, the last of which is dealt as 12.
    EXPECT_EQ(HurtsOf(only), (Hurts{100, 50, 25, 12}));
}

TEST_P(FlightTest, NoKindFliesForEverWithoutSpeed) {
    AddTarget({0, 4});
    const auto skill = Teach(cloudpiercer);
    SkillEvtMgr::Instance().Release();  // the effect of his birth
    // Goes through the kinds by number, so a kind added after E_FlyBounceRandom needs this limit
    // moved.
    for (int kind = int(E_FlyLine); kind <= int(E_FlyBounceRandom); ++kind) {
        // A copy again, because kind and speed are overwritten in each round.
        const auto record = Rec<EvtFlyData>::Make(*skill->resData->fly_list[0]);
        record->fly_enum = SkillFlyEnum(kind);
        record->_fly_speed = 0;
        skill->CastskillTrigger(record, hero->pivot, {0, 0, 1}, 0);
        Run(0.2);
        EXPECT_EQ(SkillEvtMgr::Instance().Count(), 0) << kind;
    }
    EXPECT_FALSE(TookError(""));
}

TEST_P(FlightTest, ADashStopsAtThePlayersDistanceAndDoesNotStartWithinIt) {
    const auto target = AddTarget({0, 6});
    const auto dash = Teach(3000000);
    auto gap = [&] { return GroundDistance(hero->m_position, target->m_position); };
    // The player's chosen distance is stored under the id of the skill. With 7 wanted and 6
    // between them the hero stays where he is, though the cooldown still starts.
    Preferences::SetFloat(dash->id_str, 7);
    Cast(dash);
    Run(1);
    EXPECT_NEAR(gap(), 6, 0.1);
    EXPECT_TRUE(dash->IsInCD());
    Preferences::SetFloat(dash->id_str, 2);
    Cast(dash);
    Run(1);
    EXPECT_NEAR(gap(), 2, 0.1);
    EXPECT_TRUE(hero->m_roleMove->enableMove);
    // Stored preferences outlast the test and would change this dash for others.
    Preferences::Remove(dash->id_str);
}

TEST_P(FlightTest, ABlinkEndsOnTheGroundBesideTheEnemyAndStrikes) {
    const auto target = AddTarget({0, 6});
    Cast(Teach(3150014));
    Run(1.5);
    // The wide margin is for the place beside the enemy; the height is compared apart, since a
    // ground distance would not show a hero left in the air.
    EXPECT_NEAR(GroundDistance(hero->m_position, target->m_position), 1, 0.2);
    EXPECT_NEAR(hero->m_position.y, target->m_position.y, 0.3);
    EXPECT_EQ(HurtsOf(target).size(), 1u);
}

}  // namespace
