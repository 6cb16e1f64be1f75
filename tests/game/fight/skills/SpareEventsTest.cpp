// The phases and events that no skill of the tables uses yet.
#include "engine/draw/Renderer.h"
#include "game/core/resources/GopoolMgr.h"
#include "game/core/tables/Items.h"
#include "game/core/tables/TableResMgr.h"
#include "game/fight/Directions.h"
#include "game/fight/effects/EffectEvents.h"
#include "game/fight/effects/Indicators.h"
#include "game/fight/skills/AttackPhase.h"
#include "game/fight/skills/events/SkillEvtTrap.h"
#include "game/fight/skills/events/SkillEvtTravel.h"
#include "tests/game/support/Echoes.h"
#include "tests/game/support/SkillTest.h"

namespace {
class SpareEventsTest : public SkillTest {
protected:
    static SkillEvtMgr& Events() { return SkillEvtMgr::Instance(); }
    // Gives the first shown node of that name in the pool, or null when there is none, so it
    // serves for checking both that an effect appears and that it has gone.
    static Node* Shown(std::string_view name) {
        for (Node* node : GopoolMgr::Instance().GetNode().GetChildren())
            if (node->IsShown() && node->GetName() == name) return node;
        return nullptr;
    }
    // Takes the phase from the pool as an attack would, but leaves updating and returning it to
    // the test.
    Ref<AttackPhase> Approach() {
        const Ref<AttackPhase> phase = ObpoolMgr::Get<AttackApproachPhase>();
        phase->InitPhase(skill, hero);
        return phase;
    }
    // Taught anew for each test, once the base class has set up the hero.
    const Ref<SkillInstance> skill = Teach(cloudpiercer);
};

TEST_F(SpareEventsTest, AnApproachEndsBesideTheEnemyAndGivesTheMoverBackHoweverItEnds) {
    const auto enemy = AddTarget({0, 6});
    const Ref<AttackPhase> whole = Approach();
    const double began = now;
    // UpdatePhase returns false when the phase has ended, which takes about one second here.
    ASSERT_TRUE(RunUntil([&] { return !whole->UpdatePhase(); }));
    ObpoolMgr::Return(whole);
    EXPECT_NEAR(now - began, 1, 0.05);
    EXPECT_LT(GroundDistance(hero->m_position, Ground({0, 6})), enemy->radiu + 0.2);
    EXPECT_TRUE(hero->m_roleMove->enableMove);

    const Ref<AttackPhase> cutShort = Approach();
    // One update is enough to take the mover away from the hero. Returning the phase early then
    // has to give it back, or he could not walk any more.
    cutShort->UpdatePhase();
    EXPECT_FALSE(hero->m_roleMove->enableMove);
    ObpoolMgr::Return(cutShort);
    EXPECT_TRUE(hero->m_roleMove->enableMove);
}

TEST_F(SpareEventsTest, AnEffectOfARecordIsStretchedToItsRangeAndHeard) {
    constexpr std::uint32_t heal = 11201091, clip = 11300136;
    Echoes echoes;
    const Ref<SkillEvtRes> evt = ObpoolMgr::Get<SkillEvtRes>();
    evt->resData.fx = heal;
    evt->resData.clip = clip;
    // The three values become the scale along x, y and z. They differ so that a swapped pair
    // shows.
    evt->rangeEvt._range = 2, evt->rangeEvt._y = 3, evt->rangeEvt._angle = 4;
    Events().AddEvt(evt, skill, hero, hero->m_position);
    RunFrames(2);
    ASSERT_TRUE(Shown("heal"));
    EXPECT_EQ(Shown("heal")->GetLocalScale(), Vec3(2, 3, 4));
    // The list must hold the clip exactly once, so a sound played again in the second frame would
    // fail.
    EXPECT_EQ(echoes.TakeSounds(), Echoes::Sounds({clip}));
    RunSeconds(2);
    // A reference to a pooled event becomes empty when the event is returned, so this checks the
    // event and its picture together.
    EXPECT_FALSE(evt || Shown("heal"));
}

TEST_F(SpareEventsTest, AnArrowIsHeldForItsTimeOrUntilItsHolderGoes) {
    constexpr std::uint32_t bow = 510109;
    // Kept apart from the hero, whose reference is empty after he is removed, so that his node can
    // still be searched.
    const Ref<Node> root = hero->GetNode();
    for (const bool holderGoes : {false, true}) {
        const Ref<SkillEvtArrow> evt = ObpoolMgr::Get<SkillEvtArrow>();
        evt->arrowId = bow;
        evt->arrowDuration = 0.5f;
        Events().AddEvt(evt, skill, hero);
        RunSeconds(0.4);
        EXPECT_TRUE(root->FindDeep("bow"));
        if (holderGoes) hero->RoleClear();
        RunSeconds(0.2);
        EXPECT_FALSE(evt || root->FindDeep("bow")) << holderGoes;
    }
}

TEST_F(SpareEventsTest, ASplatFollowsTheAimOfItsSkillAndFills) {
    const Ref<SkillEvtIndicator_Splat> evt = ObpoolMgr::Get<SkillEvtIndicator_Splat>();
    evt->shape = {SkillRangeEnum::E_Circle, 3, 0};
    evt->lastTime = 1;
    Events().AddEvt(evt, skill, hero, hero->m_position);
    // Set after the event was added, on purpose: the splat has to read the aim while it runs, not
    // just when it starts.
    skill->SkillPos = Ground({2, 3});
    skill->SkillDir = {0, 0, 1};
    RunSeconds(0.5);
    ASSERT_TRUE(Shown("circle"));
    EXPECT_EQ(Shown("circle")->GetPosition(), skill->SkillPos);
    // The filling is the share of the time gone by, half a second of one.
    EXPECT_NEAR(Shown("circle")->Get<Renderer>()->GetMaterial()->GetFloat("_Duration"), 0.5, 0.05);
    RunSeconds(0.6);
    EXPECT_FALSE(Shown("circle"));
}

TEST_F(SpareEventsTest, OnlyATouchTrapThatWasSteppedOnLeavesATrap) {
    const auto enemy = AddTarget({0, 2});
    // Clears events left from the setup, since the counts below must be about the trap alone.
    Events().Release();
    for (const bool steppedOn : {true, false}) {
        const Ref<SkillEvtTrapTouch> evt = ObpoolMgr::Get<SkillEvtTrapTouch>();
        // Enters the enemy as if he had walked in, without waiting for a touch.
        if (steppedOn) evt->mTrapTarget.Add(enemy);
        Events().AddEvt(evt, skill, hero);
        ASSERT_TRUE(RunUntil([&] { return !evt; }, 1.1));
        // Reads as one event if somebody stepped on it and none otherwise. The trap left behind is
        // gone again three frames later.
        EXPECT_EQ(Events().Count(), steppedOn);
        RunFrames(3);
        EXPECT_EQ(Events().Count(), 0);
    }
    EXPECT_TRUE(HurtsOf(enemy).empty());
}

TEST_F(SpareEventsTest, AThrowThatIsEndedEarlyLandsAtItsGoal) {
    const Ref<SkillEvtMove> move = ObpoolMgr::Get<SkillEvtMove>();
    move->flashDist = 3;
    move->flashDuration = 5;
    Events().AddEvt(move, skill, hero, hero->m_position, {0, 0, 1});
    RunFrames(5);
    // After five frames of a five-second throw he has hardly moved, so reaching 3 ahead is the
    // work of this early end.
    move->EndEvt();
    EXPECT_FALSE(move);
    EXPECT_LT(GroundDistance(hero->m_position, Ground({0, 3})), 0.2);
    EXPECT_TRUE(hero->m_roleMove->enableMove);
}
}  // namespace
