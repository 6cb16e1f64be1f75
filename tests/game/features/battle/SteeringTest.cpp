// What the player does with a finger on the ground: walk up to things, dash and zoom.
#include "game/fight/display/CameraMotion.h"
#include "game/fight/maps/MapData.h"
#include "game/fight/maps/SceneLoader.h"
#include "game/fight/maps/placed/Box2D.h"
#include "game/fight/maps/placed/Npc2D.h"
#include "game/fight/roles/mind/MoveInput.h"
#include "game/fight/skills/RoleSkill.h"
#include "game/fight/skills/SkillInstance.h"
#include "tests/game/features/battle/BattleTest.h"

namespace {
using Kind = InputEvent::Kind;

// Plays on the ground of a running fight with raw touch events. Launch has to come before any
// helper here, since they reach into the hero, the camera and the loaded map.
class SteeringTest : public BattleTest {
protected:
    // Screen point from which the strokes start; the offsets given to Touch are added to it.
    static constexpr Vec2 ground{375, 600};
    static constexpr std::uint32_t monument = 220010;

    // Marks the event as a touch, unlike the mouse events further down, and runs one frame so that
    // the game has taken it in before the next one.
    void Touch(InputEvent::Kind kind, int finger, Vec2 way = {}) {
        Window::Push({.kind = kind, .position = ground + way, .finger = finger, .isTouch = true});
        RunFrame();
    }
    // With the stick, until that page opens.
    bool WalkTo(const Plant2D& thing, SystemEnum page) {
        Touch(Kind::Press, 0);
        for (const double end = now + 15; !IsOpen(page) && now < end;) {
            // The way to the thing is turned into the camera's own space, where x and z serve as
            // the finger's x and y. It is worked out anew each frame because the hero moves and
            // the camera may turn. The loop gives up after 15 seconds.
            const Vec3 way = glm::inverse(CameraMotion::Instance()->GetNode().GetRotation()) *
                             (thing.GetNode().GetPosition() - GetHero().m_position);
            Touch(Kind::Move, 0, glm::normalize(Vec2(way.x, way.z)) * 80.f);
        }
        // Read before the finger lifts, because the release runs another frame.
        const bool opened = IsOpen(page);
        Touch(Kind::Release, 0);
        return opened;
    }
    template <class T>
    static T& Placed() {
        // Expects a loaded map that holds such a thing; the result is dereferenced unchecked.
        return *SceneLoader::Layout()->GetNode().GetBelow<T>();
    }
    static float CameraDistance() {
        const CameraMotion& rig = *CameraMotion::Instance();
        return glm::distance(rig.camCollider->GetPosition(), rig.pivot->GetPosition());
    }
};
}  // namespace

TEST_F(SteeringTest, ADeclinedWaveComesWhenTheHeroWalksUpToItsKeeper) {
    Launch();
    GoToMap(monument);
    Tap("CloseBG");
    EXPECT_TRUE(WasTold(806000));
    // Three seconds without a monster show that the wave was really declined and is not just late.
    RunSeconds(3);
    Picture("keeper-waits");
    EXPECT_TRUE(RoleManager::Instance()->monsterRoles.empty());
    ASSERT_TRUE(WalkTo(Placed<NpcGodArea2D>(), SystemEnum::Story));
    // No button is tapped here: reaching the keeper is enough to bring the wave.
    EXPECT_TRUE(RunUntil([] { return !RoleManager::Instance()->monsterRoles.empty(); }));
}

TEST_F(SteeringTest, TheKeeperAsksNobodyWhoLooksAtAnotherPage) {
    Launch(30);
    GoToMap(monument);
    Tap("OkBtn_Button");
    ASSERT_TRUE(RunUntil([] { return !RoleManager::Instance()->monsterRoles.empty(); }));
    Tap("Button_Bag");
    bool wasAsked = false;
    const auto fellAll = [&] {
        // Runs over a RoleList of its own, so that a death which changes monsterRoles does not
        // disturb the loop.
        for (const Ref<RoleBase>& monster : RoleList(RoleManager::Instance()->monsterRoles))
            if (monster && monster->IsReady && !monster->mIsDead) monster->ChangeHP(-monster->m_roleData->HP);
        // Remembered over all frames, since a page that opened and closed between two waves would
        // be missed by one look at the end.
        wasAsked = wasAsked || IsOpen(SystemEnum::Story);
        return Net().GetCurMapWave() > 2;
    };
    EXPECT_TRUE(RunUntil(fellAll, 60));
    EXPECT_FALSE(wasAsked);
}

TEST_F(SteeringTest, TheTraderAndAChestAnswerWhenHeWalksUpToThem) {
    Launch(30);
    const SGKeyValue chests(400001, 1), trader(500001, 1);
    // What stands on the map is set before the change of map, so that the chest and the trader are
    // there when it loads.
    Net().SetPlayMapEnter(311001, {chests.Clonenew(), trader.Clonenew()});
    MapSceneSys::Instance()->ChangeMap(311001, true);
    ArrivesOn(311001);
    RunSeconds(1);
    EXPECT_TRUE(WalkTo(Placed<NpcStore2D>(), SystemEnum::Deal));
    // The trader's page has to go first, or it would lie over the ground the finger steers on.
    CGameRoot::CloseAllOverlapState();
    ASSERT_TRUE(WalkTo(Placed<Box2D>(), SystemEnum::MapBox));
    Picture("chest-reached");
    RunSeconds(BoundButtons::restSeconds);
    Tap("BtnEnter");
    EXPECT_TRUE(RunUntil([] { return RoleManager::Instance()->GetLeftNumBox() > 0; }));
}

TEST_F(SteeringTest, AFlickDashesWhereItPointsAndNotAtTheTarget) {
    constexpr std::uint32_t charge = 3000000;
    Launch(30);
    Net().UnlockSkillBook(charge);
    Net().PutOnSkill(int(ItemSlot::E_Shoes), -1, charge);
    // With the automatic cast off, a running cooldown afterwards can be put down to the flick.
    Net().OpenOrCloseAutoSkill(int(ItemSlot::E_Shoes), false);
    GoToMap(firstRest);
    const Ref<SkillInstance> dash = GetHero().m_roleSkill->GetSkillBySlot(int(ItemSlot::E_Shoes));
    ASSERT_TRUE(dash);
    // Waits until the dash is ready and the main attack is working, so that the hero is busy with
    // something other than the stroke's direction.
    ASSERT_TRUE(RunUntil([dash] { return !dash->IsInCD() && GetHero().m_mainAttack->working; }, 30));
    // Taken before the stroke, as hero and camera may both move during it. The camera's forward
    // vector is negated to get the direction that a stroke up the screen stands for.
    const Vec3 from = GetHero().m_position, back = -CameraMotion::Instance()->GetNode().GetForward();
    Touch(Kind::Press, 0);
    Touch(Kind::Move, 0, {0, -150});
    Touch(Kind::Release, 0, {0, -150});
    RunSeconds(0.5);
    EXPECT_TRUE(dash->IsInCD());
    // The dot product counts just the part of the way that lies along the stroke, so a dash
    // sideways would fail.
    EXPECT_GT(glm::dot(GetHero().m_position - from, back), 3.5f);
}

TEST_F(SteeringTest, TwoFingersThatMoveSidewaysTogetherOrTheRightMouseButtonTurnTheCamera) {
    Launch();
    RunSeconds(2);  // it turns in behind the hero
    const float distance = CameraDistance();
    const auto yaw = [] { return CameraMotion::Instance()->GetNode().GetEuler().y; };
    // Brings the difference into the range from -180 to 180: a turn from 350 to 35 gives -315,
    // which becomes 45.
    const auto turned = [](float to, float from) { return std::remainder(to - from, 360.f); };
    float before = yaw();
    Touch(Kind::Press, 0);
    Touch(Kind::Press, 1, {80, 0});
    // After the first of each pair of moves the fingers are 70 apart, after the second 80 again.
    // These small changes must not add up to a zoom.
    for (float x = 10; x <= 150; x += 10) {  // in turn, as a screen may tell it
        Touch(Kind::Move, 0, {x, 0});
        Touch(Kind::Move, 1, {80 + x, 0});
    }
    RunSeconds(1);
    // 150 pixels make about 45 degrees, or 0.3 for each pixel. By the same measure the mouse's
    // -100 below gives -30.
    EXPECT_NEAR(turned(yaw(), before), 45, 5);
    EXPECT_NEAR(CameraDistance(), distance, 0.3);
    EXPECT_FALSE(MoveInput::Isjoymove);
    Touch(Kind::Release, 0, {150, 0});
    Touch(Kind::Release, 1, {230, 0});

    before = yaw();
    const auto mouse = [&](Kind kind, float x) {
        Window::Push({.kind = kind,
                      .position = ground + Vec2(x, 0),
                      .button = kind == Kind::Move ? InputEvent::Button::Left : InputEvent::Button::Right});
        RunFrame();
    };
    // Brings the pointer to the start before the button goes down, so that the drag is measured
    // from there.
    mouse(Kind::Move, 0);
    mouse(Kind::Press, 0);
    mouse(Kind::Move, -100);
    mouse(Kind::Release, -100);
    // The button is up by now. If this move still counted, its 300 pixels would add about 90
    // degrees.
    mouse(Kind::Move, 200);
    RunSeconds(1);
    EXPECT_NEAR(turned(yaw(), before), -30, 5);
    EXPECT_FALSE(MoveInput::Isjoymove);
}

TEST_F(SteeringTest, APinchOrTheWheelZoomsButAFingerThatSteersDoesNot) {
    Launch();
    const float atFirst = CameraDistance();
    // The steering round comes first because it must leave the distance alone; the second round
    // then still starts from atFirst.
    for (const bool steers : {true, false}) {
        Touch(Kind::Press, 0);
        if (steers) Touch(Kind::Move, 0, {-60, 0});
        Touch(Kind::Press, 1, {50, 0});
        Touch(Kind::Move, 1, {150, 0});
        // The fingers spread from 50 to 150 apart, and those 100 pixels bring the camera 2 nearer.
        // If the first finger already steers, the second one changes nothing.
        EXPECT_NEAR(CameraDistance(), steers ? atFirst : atFirst - 2, 0.05);
        EXPECT_EQ(MoveInput::Isjoymove, steers);
        Touch(Kind::Release, 1, {150, 0});
        Touch(Kind::Release, 0);
    }
    // The camera stands at about atFirst - 2 after the pinch, so one notch back has to take it out
    // by more than 0.5.
    Window::Push({.kind = Kind::Scroll, .position = ground, .scroll = {0, -1}});
    RunFrame();
    EXPECT_GT(CameraDistance(), atFirst - 1.5f);
}
