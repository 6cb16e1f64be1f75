/*
 * Checks the effects of a fight both as whole events and as single parts. Tests on EffectEventTest
 * have a hero, skills and targets; they play effects and look them up by name in the pool with
 * Shown. Tests on EffectPartsTest need only the engine: Make builds small nodes from XML, and the
 * test calls their components or lets time pass. Many checks use an effect a second time or
 * compare it with its authored values, since pooled nodes and shared materials must carry nothing
 * over from one use to the next.
 */
#include "engine/scene/Template.h"
#include "engine/ui/Image.h"
#include "game/core/resources/GopoolMgr.h"
#include "game/fight/Directions.h"
#include "game/fight/effects/Effects.h"
#include "game/fight/effects/Indicators.h"
#include "game/fight/effects/SkillParticleCtrl.h"
#include "game/fight/effects/SmallEffects.h"
#include "game/fight/effects/spare/FlyAction.h"
#include "tests/game/support/SkillTest.h"

namespace {

using EffectEventTest = SkillTest;
using EffectPartsTest = EngineTest;

Node& Make(std::string_view xml) { return *Template::Read(xml, "effect.xml")->Make(); }

// Effects that have ended stay hidden under the pool's node, so the name alone is not enough.
// Gives null when none of that name is shown.
Node* Shown(std::string_view name) {
    for (Node* node : GopoolMgr::Instance().GetNode().GetChildren())
        if (node->IsShown() && node->GetName() == name) return node;
    return nullptr;
}

TEST_F(EffectEventTest, AnEffectFollowsItsRoleForItsOwnTimeAndLeavesNothingToTheNext) {
    constexpr std::uint32_t heal = 11201091;  // 1.8 s
    PlayEffect({.fx = heal, .size = 3, .follows = true}, {}, hero, Vec3(0), {0, 0, 1});
    // Moved after the start, so only an effect that follows him is found at his new place. It
    // still shows at 1.7 seconds and is gone at 1.9.
    hero->SetPosition(Ground({3, 0}));
    RunSeconds(1.7);
    ASSERT_TRUE(Shown("heal"));
    EXPECT_NEAR(Shown("heal")->GetPosition().x, hero->m_position.x, 0.01);
    RunSeconds(0.2);
    EXPECT_FALSE(Shown("heal"));

    // The given half second takes the place of the effect's own 1.8. The scale must be 1 again
    // although the same effect was just played at size 3.
    PlayEffectAt(heal, {1, 2, 3}, 0.5f);
    RunSeconds(0.4);
    EXPECT_EQ(Shown("heal")->GetPosition(), Vec3(1, 2, 3));
    EXPECT_EQ(Shown("heal")->GetLocalScale(), Vec3(1));
    RunSeconds(0.2);
    EXPECT_FALSE(Shown("heal"));
}

TEST_F(EffectEventTest, ALoopingEffectLastsWhileItsSkillIsInUse) {
    const auto skill = Teach(strike);
    skill->Isusing = true;
    // The time given is a mere 0.1 seconds. The effect outlives it while the skill is in use and
    // ends in the first frame after.
    PlayEffect({.fx = 11201091, .loops = true, .seconds = 0.1f}, skill, hero, Vec3(0), {0, 0, 1});
    RunFrames(3);
    RunFrame(0.3);
    EXPECT_TRUE(Shown("heal"));
    skill->Isusing = false;
    RunFrame();
    EXPECT_FALSE(Shown("heal"));
}

TEST_F(EffectPartsTest, ItemsGrowByTheirRatesFromWhatWasAuthoredAndNeverShrink) {
    Node& effect = Make(R"(<Node name="fx"><SkillParticleCtrl testAlpha="0.0001"/>
        <Node name="dust"><Particles size="2" radius="1" bursts="0 10" maximum="100"/>
            <ParticleObject particleStartSizeRate="0.5" particleEmissionRate="1"/></Node>
        <Node name="late" at="1 0 0"><ParticleObject animationXYZRate="1" animationDelayTime="0.5"/></Node></Node>)");
    auto& control = *effect.Get<SkillParticleCtrl>();
    const Particles& dust = *effect.GetBelow<Particles>();
    control.CtrlParticalSize(3);
    // The second call must change nothing, as sizes are reckoned from the authored ones: 2 × 3 ×
    // 0.5 = 3 and 10 × 3 × 1 = 30. The radius has no rate and stays.
    control.CtrlParticalSize(3);
    EXPECT_EQ(dust.startSize.low, 3);
    EXPECT_EQ(dust.bursts[0].count, 30);
    EXPECT_EQ(dust.radius, 1);
    EXPECT_EQ(effect.Find("late")->GetLocalPosition().x, 3);
    EXPECT_FALSE(effect.Find("late")->IsShown());
    RunSeconds(0.6);
    EXPECT_TRUE(effect.Find("late")->IsShown());
    control.TestScale();
    // 100 × 0.0001 would leave no particle at all, so at least one is kept.
    EXPECT_EQ(dust.maximum, 1);
    control.CtrlParticalSize(0.5f);
    // 2 × 0.5 × 0.5 = 0.5 lies below the authored 2, which therefore stays. The call also undoes
    // the thinning of the preview.
    EXPECT_EQ(dust.startSize.low, 2);
    EXPECT_EQ(dust.maximum, 100);
}

TEST_F(EffectPartsTest, AnEffectMeasuresItsLengthAndHidesAfterItsTime) {
    Node& effect = Make(R"(<Node name="fx"><FxDuration/><FxAutoDisappear duration="1"/>
        <Node name="a" hidden="1"><Particles duration="2.5"/></Node></Node>)");
    // The longest part counts even while it is hidden, and it is known before the first frame.
    EXPECT_EQ(effect.Get<FxDuration>()->duration, 2.5f);
    RunSeconds(1);
    EXPECT_TRUE(effect.IsShown());
    RunFrame();
    EXPECT_FALSE(effect.IsShown());
}

TEST_F(EffectEventTest, AShotKeepsItsHeightOverASlope) {
    constexpr std::uint32_t homecoming = 3000012;
    Vec2 steepest(0);
    const auto rise = [&](Vec2 from) {
        const Vec3 way = Ground(from + Vec2(0, 6)) - Ground(from);
        // The way should be 6 long on the ground. One of 7 or more means that an end was put
        // elsewhere, so such a place counts as flat.
        return std::hypot(way.x, way.z) < 7 ? std::abs(way.y) : 0;
    };
    for (float x = -20; x <= 20; x += 2)
        for (float z = -20; z <= 20; z += 2)
            if (rise({x, z}) > rise(steepest)) steepest = {x, z};
    // On nearly level ground any shot would keep its height and the test would show nothing.
    ASSERT_GT(rise(steepest), 0.8);
    hero->SetPosition(Ground(steepest));
    const auto target = AddTarget(steepest + Vec2(0, 6));
    Cast(Teach(homecoming));
    ASSERT_TRUE(RunUntil(
        [&] {
            return Shown("boomerang") && GroundDistance(Shown("boomerang")->GetPosition(), target->m_position) < 0.3f;
        },
        2));
    EXPECT_NEAR(Shown("boomerang")->GetPosition().y, target->pivot.y, 0.15);
}

TEST_F(EffectEventTest, AnAuraShowsOnceAndAsLongAsItRuns) {
    constexpr std::uint32_t lightOfTheWatch = 3300001;
    const auto aura = Equip(lightOfTheWatch);
    Cast(aura);
    RunSeconds(8);
    ASSERT_TRUE(Shown("aura_light"));
    hero->m_roleSkill->StopSkill(aura);
    RunSeconds(0.1);
    EXPECT_FALSE(Shown("aura_light"));
}

TEST_F(EffectPartsTest, AMarkTakesTheShapeOfItsRange) {
    Node& node = Make(R"(<Node name="mark"><GroundMark/><PellhornIndMgr/></Node>)");
    auto& mark = *node.Get<PellhornIndMgr>();
    mark.SetRect(Vec3(0), {0, 0, 1}, 6, 2);
    // The mark is centred, so a length of 6 from the origin puts it at 3, with the width across
    // and the length ahead.
    EXPECT_EQ(node.GetPosition(), Vec3(0, 0, 3));
    EXPECT_EQ(node.GetLocalScale(), Vec3(2, 1, 6));
    // 400 degrees come down to 40 after a full turn. The value goes to a material of this mark's
    // own, as the shared one is checked next.
    mark.SetAngle(Vec3(0), {0, 0, 1}, 400);
    EXPECT_EQ(node.Get<Renderer>()->GetMaterial()->GetFloat("_Angle"), 40);
    EXPECT_EQ(Material::GetShared("Mark")->GetFloat("_Sector"), 0) << "other marks keep their own shapes";
}

TEST_F(EffectPartsTest, EveryCurveOfAFlyActionEndsAtItsGoal) {
    Node& node = *Node::Create("thing");
    FlyAction action(node);
    const Vec3 end(0, 3, 4);
    const float step = 0.01f;
    // Runs on from curve to curve, so each has to count from its own first call; otherwise the
    // later ones would be over at once.
    float time = 0;
    bool done = false;
    const FlyAction::Done tell = [&] { done = true; };
    const std::function<void()> curves[] = {
        [&] { action.FlyTo(step, node.GetPosition(), end, 0.7f, tell, 1); },
        [&] { action.FlyLerp(step, node.GetPosition(), end, 5, tell, 1); },
        [&] { action.FlyLerpMin(step, node.GetPosition(), end, 5, tell, 1); },
        [&] { action.FlyDirect(time, node.GetPosition(), end, 1, tell, 1); },
        [&] { action.FlySphere(time, Vec3(0), end, 1, 0.5f, tell, 1); },
        [&] { action.FlyFreeForce(time, step, end.y, 2, 1, tell, 1); },
    };
    for (const auto& curve : curves) {
        node.SetPosition(Vec3(0));
        done = false;
        int steps = 0;
        // The limit of 1000 steps ends a curve that never arrives. More than 50 are asked for, so
        // a jump straight to the goal fails too.
        for (; !done && steps < 1000; ++steps, time += step) curve();
        EXPECT_GT(steps, 50);
        EXPECT_TRUE(done);
        // Only the height is compared, because the last curve is given nothing else of the goal.
        EXPECT_NEAR(node.GetPosition().y, end.y, 0.1);
    }
}

TEST_F(EffectPartsTest, PicturesScrollAtTheirOwnSpeeds) {
    Node& page = Make(R"(<RawImage name="rain" size="10 10"><ImageUV image="." offset="0.25"/></RawImage>)");
    Node& river =
        Make(R"(<Node name="river"><SpriteView/><ScrollUV scrollSpeed_X="0.1" scrollSpeed_Y="-0.2"/></Node>)");
    RunSeconds(2);
    EXPECT_NEAR(page.Get<RawImage>()->GetUv().y, 1.5, 0.01);
    // Two seconds give 0.2 and -0.4; the offset is kept between 0 and 1, so the second reads 0.6.
    EXPECT_LT(glm::distance(river.Get<Renderer>()->GetMaterial()->GetOffset("_MainTex"), Vec2(0.2, 0.6)), 0.01);
}

TEST_F(EffectPartsTest, APreviewThinsSolidPartsTooAndTheGameShowsThemWhole) {
    Node& effect = Make(R"(<Node name="fx"><SkillParticleCtrl testAlpha="0.25" testScale="3" TestSphere="measure"/>
        <Node name="blade"><SpriteView/></Node><Node name="measure" hidden="1"/></Node>)");
    const auto alpha = [&] { return effect.GetBelow<Renderer>()->GetMaterial()->GetColor("_TintColor").a; };
    effect.Get<SkillParticleCtrl>()->TestScale();
    EXPECT_EQ(alpha(), 0.25);
    // The measure is twice the test scale, 2 × 3 = 6, as a sphere's width is twice its radius.
    EXPECT_EQ(effect.Find("measure")->GetLocalScale(), Vec3(6));
    effect.Get<SkillParticleCtrl>()->CtrlParticalSize(1);
    EXPECT_EQ(alpha(), 1);
}
}  // namespace
