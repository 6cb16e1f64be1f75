// Walking, and what the AI walks for.
#include <set>

#include "engine/device/Preferences.h"
#include "engine/world/Collider.h"
#include "engine/world/Nav.h"
#include "game/core/framework/CUility.h"
#include "game/core/rules/AppHelper.h"
#include "game/core/rules/CNav.h"
#include "game/core/rules/CUtils.h"
#include "game/fight/roles/mind/MoveInput.h"
#include "game/fight/skills/RoleSkill.h"
#include "game/fight/skills/SkillInstance.h"
#include "tests/game/support/Echoes.h"
#include "tests/game/support/FightTest.h"

// Lets the fight run frame by frame and measures where roles get to, how they pace, which way they
// face and which state they are in. A test places its roles, gives an order through
// OnSetDestination(), the AI, a skill motion or the stick, runs until a state or a time is
// reached, and compares positions. Steer() holds the stick for the tests of the joystick, and
// GoToLand() moves the fight to another scene for those that need its edges and obstacles. The
// stick and RoleAI::GlobalEnableAI are shared by the whole game, so they are put back between
// rounds where a leftover would spoil the next one.
class RoleMoves : public FightTest {
protected:
    static constexpr Vec3 hilltop{-17, 3, 15};
    static float Apart(Ref<RoleBase> a, Ref<RoleBase> b) {
        // Only the distance over the ground counts, so standing higher on a slope does not make
        // two roles farther apart.
        return CUility::GetVectorLengthXZ(a->m_position, b->m_position);
    }
    static bool Is(Ref<RoleBase> role, EState state) { return role->m_roleStateMgr->IsInState(state); }
    // The scene gets a frame of its own before the fight starts on it, and Pacify() follows
    // StartOn() so that it applies to the fight now running.
    void GoToLand(const char* scene) {
        Scenes::Load(scene);
        RunFrame();
        StartOn(AppHelper::firstMap);
        Pacify();
    }
    // From there, with the stick held that way as a thumb holds it. Answers how far that way he came; `turns` counts
    // the pictures in which he has turned by more than 60 degrees.
    float Steer(Vec3 from, float angle, double seconds, int* turns = nullptr) {
        // Angle 0 is +z and the angle grows towards +x: a quarter turn gives (1, 0, 0).
        const Vec3 ahead{std::sin(angle), 0, std::cos(angle)};
        // The stick is let go and his motion stopped before he is placed, or the previous run
        // would carry on from the new spot.
        MoveInput::Steer({0, 0}, false);
        hero->StopMotion();
        hero->SetPosition(from);
        // Starting from the wanted direction makes a hero who still faces another way count as
        // turned in the first picture.
        Vec3 seen = ahead;
        for (int i = 0; i < int(seconds / frame); ++i) {
            RunFrame();
            // The thumb trembles by 0, 0.01 and 0.02 radians in turn, so an unsteady choice of way
            // shows up as turning.
            const float thumb = angle + 0.01f * float(i % 3);
            MoveInput::Steer({std::sin(thumb), std::cos(thumb)}, false);
            // exchange() hands back the facing of the last picture and stores the present one. The
            // cosine of 60 degrees is 0.5, so a smaller product means a wider turn.
            if (turns) *turns += glm::dot(std::exchange(seen, hero->m_forward), hero->m_forward) < 0.5f;
        }
        // Only the part along the stick counts: 3 ahead and 4 to the side gives 3.
        return glm::dot(hero->m_position - from, ahead);
    }
    Ref<SkillInstance> BaseSkill() const { return hero->m_roleSkill->GetSkillById(AppHelper::baseSkill); }
};

TEST_F(RoleMoves, BothMoversCrossAHillOnItsGroundAtAnEvenPaceAndArriveOnce) {
    Pacify();
    const Ref<Monster> dummy = AddDummy({1, 0});
    for (const Ref<RoleBase> role : RoleList{hero, dummy}) {
        std::vector<bool> answers;
        if (role != hero) hero->SetPosition(Ground({9, -9}));  // out of its way
        RunFrame();
        // The goal lies at (-23, 21), beyond the hilltop, so the straight way leads over the hill.
        role->OnSetDestination(hilltop + Vec3(-6, 0, 6), 0.5f, [&](bool arrived) { answers.push_back(arrived); });
        EXPECT_TRUE(role->m_roleAnim->IsInState("run"));
        float highest = 0, worstHeight = 0, longestStep = 0;
        Vec3 last = role->m_position;
        ASSERT_TRUE(RunUntil([&] {
            const Vec3 place = role->m_position;
            highest = std::max(highest, place.y);
            worstHeight = std::max(worstHeight, std::abs(place.y - CNav::GetMoveHeight(place, 0).y));
            // exchange() gives the place of the last frame and stores the new one, so this is the
            // length of a single step over the ground.
            longestStep = std::max(longestStep, CUility::GetVectorLengthXZ(std::exchange(last, place), place));
            return Is(role, EState::E_Idle);
        }));
        // Proof that the walk went over the hill and not round it. Otherwise the height check
        // would say little.
        EXPECT_GT(highest, 1.5);
        EXPECT_LT(worstHeight, 0.2);
        // At a speed of 5 and a frame of 0.02 seconds the longest step would be 0.1. A longer one
        // would be a jump.
        EXPECT_NEAR(longestStep, role->moveSpeed() * frame, 0.005);
        // The extra second gives a mistaken second answer the time to arrive. The list must still
        // hold a single true.
        RunSeconds(1);
        EXPECT_EQ(answers, std::vector{true})
            << role->resName() << CUility::GetVectorLengthXZ(role->m_position, role->m_roleMove->destination);
    }
}

TEST_F(RoleMoves, WhoStandsThereAlreadyIsToldAtOnceAndDoesNotWalk) {
    bool arrived = false;
    // The goal is 0.5 away and a distance of 1 is near enough. No frame runs, so the callback has
    // to come from within the call.
    hero->OnSetDestination(Ground({0.5, 0}), 1, [&](bool there) { arrived = there; });
    EXPECT_TRUE(arrived && Is(hero, EState::E_Idle));
}

TEST_F(RoleMoves, APauseOrAHoldEndsAWalkAndRefusesTheNext) {
    Pacify();
    const Ref<Monster> dummy = AddDummy({1, 0});
    for (const Ref<RoleBase> role : RoleList{hero, dummy})
        for (const bool paused : {true, false}) {
            role->OnSetDestination(Ground({0, 12}), 0.1f);
            RunSeconds(0.2);
            // Without a walk under way there would be nothing for the pause or the hold to end.
            ASSERT_TRUE(Is(role, EState::E_Move));
            // One of the two is in force in each round: the pause of the AI for everyone, or the
            // hold on this role alone.
            RoleAI::GlobalEnableAI = !paused;
            role->m_roleHurt->stateNeg.nomove = !paused;
            // The role needs a frame to notice and to stop. Its place is taken after that, since
            // it must not change by any amount from then on.
            RunFrame();
            const Vec3 place = role->GetNode().GetPosition();
            role->OnSetDestination(Ground({0, 12}), 0.1f);
            RunSeconds(0.3);
            EXPECT_TRUE(Is(role, EState::E_Idle));
            EXPECT_EQ(role->m_position, place);
            // Both are released again, or the next round could not begin its walk.
            RoleAI::GlobalEnableAI = true;
            role->m_roleHurt->stateNeg.nomove = 0;
        }
}

TEST_F(RoleMoves, AMonsterOffTheMeshIsPutOnItAndMissesOnlyOneWalk) {
    const Ref<Monster> dummy = AddDummy({3, 0});
    // Lifted 8 above the ground, it is too far from the mesh to find a way.
    dummy->SetPosition(dummy->m_position + Vec3(0, 8, 0));
    RunFrames(2);
    // The refused order is also what sets it back on the mesh, so the same order succeeds two
    // lines further on.
    EXPECT_FALSE(dummy->m_roleMove->SetDestination(Ground({6, 0}), 0.1f, 3));
    EXPECT_TRUE(CNav::CheckOnNav(dummy->m_position));
    EXPECT_TRUE(dummy->m_roleMove->SetDestination(Ground({6, 0}), 0.1f, 3));
}

TEST_F(RoleMoves, TheRunClipSlowsWithHimButGainsOnlyHalfOfHisHaste) {
    const float speed = hero->moveSpeed();
    // moveSpeed() stays as it is and the base changes. With half the base he goes twice as fast as
    // the clip expects, and half of that surplus gives 1.5. With twice the base he goes at half
    // speed and the clip follows fully, 0.5. A base of 0 gives 1 instead of a division by zero.
    for (const auto& [base, rate] : {std::pair{speed / 2, 1.5f}, {speed * 2, 0.5f}, {0, 1}}) {
        hero->baseMoveSpeed = base;
        EXPECT_FLOAT_EQ(hero->MoveAnimSpeed(), rate);
    }
}

TEST_F(RoleMoves, TheHeroComesAsNearAsThePlayerChose) {
    // The round without a choice comes first, because the other one stores a preference under the
    // skill's id.
    for (const float chosen : {0.f, 1.2f}) {
        StartOn(MapTypeEnum::E_NormalMap);
        if (chosen) Preferences::SetFloat(BaseSkill()->id_str, chosen);
        // At 7 he is out of reach and has to walk up, so the distance at the first blow is the one
        // he stopped at.
        const Ref<Monster> dummy = AddDummy({0, 7});
        ASSERT_TRUE(RunUntil([&] { return Is(hero, EState::E_Attack); }));
        EXPECT_NEAR(Apart(hero, dummy), chosen ? chosen : BaseSkill()->skilldist, 0.1);
    }
}

TEST_F(RoleMoves, AMonsterCastsFromFourFifthsOfItsRange) {
    Pacify();
    const Ref<Monster> crone = AddMonster(hedgeCrone, {0, 10});
    crone->m_roleHurt->stateNeg.nomove = 1;  // until her first cool-down is over
    RunSeconds(3);
    crone->m_roleHurt->stateNeg.nomove = 0;
    ASSERT_TRUE(RunUntil([&] { return Is(crone, EState::E_Attack); }));
    // A skill with a range of 6 would be cast from 4.8.
    EXPECT_NEAR(Apart(hero, crone), 0.8 * crone->m_mainAttack->skill->skilldist, 0.1);
}

TEST_F(RoleMoves, WhileThePlayerSteersTheHeroNeitherStrikesNorChases) {
    const Vec3 place = hero->m_position;
    // The flag alone says that the player steers. The stick itself gives no direction, so any step
    // he took would be the AI's.
    MoveInput::Isjoymove = true;
    // At 2 the dummy invites a strike, and at 6, further down, a chase. Neither may happen.
    const Ref<Monster> dummy = AddDummy({0, 2});
    RunSeconds(2);
    EXPECT_FALSE(dummy->m_roleData->IsHpNoFull());
    dummy->SetPosition(Ground({0, 6}));
    RunSeconds(1);
    EXPECT_EQ(hero->m_position, place);
}

// The nearest place that he can walk to changes sides at an edge.
TEST_F(RoleMoves, AnEdgeNeverMakesASteeredHeroTurnToAndFro) {
    constexpr double seconds = 1.5;
    for (const char* land : {"meadow", "tarn", "moor", "frostcrown"}) {
        GoToLand(land);
        for (int place = 0; place < 60; ++place) {
            // Steps of 2.4 radians with a growing distance make a spiral from 6 out to 41.4, which
            // spreads the places over the land without repeating a direction.
            const float angle = float(place) * 2.4f, far = 6 + float(place) * 0.6f;
            // The point on the spiral need not lie on the mesh. The nearest edge to it is where he
            // starts.
            const Vec3 edge = CNav::GetClosestEdge({far * std::sin(angle), 0, far * std::cos(angle)});
            for (int way = 0; way < 12; ++way) {
                int turns = 0;
                // Twelve ways of 0.5236 radians, 30 degrees each, go once round the circle.
                Steer(edge, float(way) * 0.5236f, seconds, &turns);
                // A few turns are fair, such as the first one into the new direction and one along
                // the edge. Running to and fro would soon pass 4.
                EXPECT_LE(turns, 4) << land << " at " << edge.x << ' ' << edge.z << ", way " << way;
            }
        }
    }
}

TEST_F(RoleMoves, TheStickLeadsRoundWhatStandsInTheWay) {
    constexpr float seconds = 4, quarter = std::numbers::pi_v<float> / 2;
    const std::pair<Vec3, float> before[] = {
        {{-6, 0, 2}, 0}, {{6, 0, -6}, quarter}, {{-30, 0, 6}, 2 * quarter}, {{2, 0, 14}, 3 * quarter}};
    GoToLand("meadow");
    for (const auto& [place, angle] : before) {
        const Vec3 from = CNav::SampleNavPosition(place, RoleMove::meshReach),
                   ahead{std::sin(angle), 0, std::cos(angle)};
        // Checks the premise: the straight line of 4 must be cut short before 3, or this place
        // would no longer test a detour.
        ASSERT_LT(GroundDistance(from, Nav::FindLineEnd(from, from + ahead * 4.f)), 3) << "nothing stands there";
        // At a speed of 5 he could come 20 in the 4 seconds, and has to come more than 17 in the
        // stick's direction despite the detour.
        EXPECT_GT(Steer(from, angle, seconds), 0.85f * seconds * hero->moveSpeed());
    }
}

TEST_F(RoleMoves, APressedSkillStaysLockedUntilItsTargetIsInRange) {
    AddDummy({0, 7});
    RunFrame();
    hero->m_roleAi->MoveToAndCastSkill(BaseSkill());
    RunSeconds(0.3);
    // The skill was pressed out of range, so he walks towards the target and the lock must outlast
    // the walk. It is cleared by the time he attacks.
    EXPECT_TRUE(hero->m_roleAi->lockSkill && Is(hero, EState::E_Move));
    ASSERT_TRUE(RunUntil([&] { return Is(hero, EState::E_Attack); }));
    EXPECT_FALSE(hero->m_roleAi->lockSkill);
}

TEST_F(RoleMoves, NobodyStaysInsideTheHeroInALongFight) {
    Pacify();
    // He must outlive 3000 frames of fighting, 600 for each of the five monsters.
    hero->m_roleHurt->stateNeg.immunehurt = 1;
    const RoleList monsters{AddMonster(millstone, {0, 6}, MonsterTypeEnum::E_Boss), AddMonster(tusker + 20, {5, 0}),
                            AddMonster(lampThief, {-5, 0}), AddMonster(mudling, {0, -5}), AddMonster(tusker, {4, 4})};
    // This one starts exactly on the hero and has to find its way out.
    monsters[2]->SetPosition(hero->m_position);
    for (const Ref<RoleBase>& monster : monsters) {
        int framesInside = 0;
        for (int i = 0; i < 600; ++i, RunFrame()) framesInside += Apart(hero, monster) < monster->radiu;
        // Less than a tenth of the 600 frames may be spent inside, which leaves time for pushing
        // out but not for staying.
        EXPECT_LT(framesInside, 60) << monster->resName();
    }
}

TEST_F(RoleMoves, ACrowdAndThePetKeepClearOfTheHeroAndStillReachTheirTargets) {
    Pacify();
    const Ref<RoleBase> pet = AddPet();
    hero->m_roleHurt->stateNeg.immunehurt = 1;
    RoleList crowd;
    // Four rows of five, tuskers and mudlings in turn: i = 7 is a mudling at x 0, z 5.
    for (int i = 0; i < 20; ++i) crowd.Add(AddMonster(i % 2 ? mudling : tusker, {float(i % 5) - 2, 4 + float(i / 5)}));
    crowd.Add(pet);
    // Nobody may die, since the crowd is measured to the last frame.
    for (const Ref<RoleBase>& role : crowd) role->m_roleHurt->stateNeg.immunehurt = 1;
    std::set<int> attackers;
    pet->SetPosition(Ground({0, -2}));  // its way to them leads through him
    float nearest = 10;
    for (int i = 0; i < 600; ++i, RunFrame())
        for (const Ref<RoleBase>& role : crowd) {
            nearest = std::min(nearest, Apart(hero, role));
            // The set holds each uid once, so its size is the number of different attackers and
            // not of blows.
            if (role->m_mainAttack->working) attackers.insert(role->uid);
        }
    EXPECT_GT(nearest, 0.8);
    EXPECT_TRUE(attackers.contains(pet->uid));
    EXPECT_GE(attackers.size(), 7u);
}

TEST_F(RoleMoves, AnIdlePetSettlesBesideTheHeroAndIsFetchedFromAfar) {
    const Ref<RoleBase> pet = AddPet();
    RunSeconds(4);
    const Vec3 place = pet->m_position, facing = pet->m_forward;
    EXPECT_NEAR(Apart(hero, pet), 1.4, 0.5);
    RunSeconds(2);
    // Compared exactly: once settled, the pet must neither creep nor turn.
    EXPECT_EQ(std::pair(pet->m_position, pet->m_forward), std::pair(place, facing));

    hero->SetPosition(Ground({0, -25}));
    RunFrames(2);
    // Two frames are far too few to walk 25, so the pet must have been set down beside him.
    EXPECT_LT(Apart(hero, pet), 1.3);
}

// Its way past him often leaves the mesh on one side: at rocks, water, the edge of the land.
TEST_F(RoleMoves, ThePetDoesNotRunOnTheSpotWhereverTheHeroStands) {
    Pacify();
    const Ref<RoleBase> pet = AddPet();
    // With its AI off, the pet walks only where this test sends it.
    pet->m_roleAi->EnableAI(false);
    int walking = 0, onTheSpot = 0;
    for (int place = 0; place < 60; ++place) {
        const float angle = float(place) * 2.4f, far = 4 + float(place) * 0.6f;
        hero->SetPosition(CNav::SampleNavPosition(Ground({far * std::sin(angle), far * std::cos(angle)}), 50));
        const Vec3 side = CUtils::GetCastDir({std::cos(angle * 3), 0, std::sin(angle * 3)}, 0);
        pet->SetPosition(CNav::SampleNavPosition(hero->m_position + side * 2.f, 50));
        // It starts 2 to one side of the hero and is sent 2 to the other, so the straight way
        // leads through him.
        pet->OnSetDestination(hero->m_position - side * 2.f, 0.2f);
        for (int i = 0; i < 120 && Is(pet, EState::E_Move); ++i, ++walking) {
            const Vec3 before = pet->m_position;
            RunFrame();
            // The state is asked again after the frame, so the short last step of an arrival does
            // not count as running on the spot.
            onTheSpot += Is(pet, EState::E_Move) && CUility::GetVectorLengthXZ(before, pet->m_position) < 0.01f;
        }
    }
    // Makes sure that there was enough walking for the share below to mean something: of 2000
    // frames, fewer than 20 may be on the spot.
    EXPECT_GT(walking, 1000);
    EXPECT_LT(onTheSpot, walking / 100);
}

TEST_F(RoleMoves, ASlideWaitsItsDelayAndALungeDoesNotPassAnEnemy) {
    Pacify();
    const Vec3 from = hero->m_position;
    // Lasts 1 second, covers 3 and waits 0.5 first. The 5 upwards must not shorten the way over
    // the ground.
    hero->m_roleState->OnSkillMotion(1, 3, {0, 5, 1}, 0.5f);
    RunSeconds(0.45);
    EXPECT_EQ(hero->m_position, from);
    RunSeconds(0.55);
    // One second after the call the delay has passed and half the slide is done, so 1.5 of 3.
    EXPECT_NEAR(hero->m_position.z - from.z, 1.5, 0.06);
    RunSeconds(1);
    EXPECT_NEAR(hero->m_position.z - from.z, 3, 0.01);

    // The dummy stands only 0.5 ahead of where he is now, so the second lunge must not move him
    // on.
    AddDummy({0, 3.5});
    hero->m_roleState->OnSkillMotion(1, 3, {0, 0, 1}, 0);
    RunSeconds(1);
    EXPECT_NEAR(hero->m_position.z - from.z, 3, 0.01);
}

TEST_F(RoleMoves, ASolidBodyRefusesWalksAndIsPushedAheadOnlyAsFarAsTheMeshReaches) {
    Pacify();
    RoundCollider& body = *hero->GetNode().Add<RoundCollider>();
    body.SetShape(Vec3(0), 0.8f);
    // The mover is made after the body has its shape, since the role's radius is taken from it.
    RoleMoveCharacter mover(*hero);
    EXPECT_EQ(hero->radiu, 0.8f);
    EXPECT_FALSE(mover.SetDestination(Ground({0, 5}), 0.1f, 3));
    const auto push = [&](int frames) {
        const Vec3 before = hero->m_position;
        // The mover is updated directly and no frame runs, so nothing but the mover can account
        // for the distance.
        for (int i = 0; i < frames; ++i) mover.OnUpdate();
        return CUility::GetVectorLengthXZ(before, hero->m_position);
    };
    RunFrame();
    EXPECT_EQ(push(60), 0);
    mover.mCanmove = true;
    EXPECT_NEAR(push(60), 3, 0.1);
    // At the pace just measured, 6000 updates would carry him 300. Staying under 80 shows that the
    // edge of the mesh stopped him.
    EXPECT_LT(push(6000), 80);
    EXPECT_TRUE(CNav::CheckOnNav(hero->m_position));
    mover.SetEnable(false);
    EXPECT_FALSE(body.IsEnabled());
}

TEST_F(RoleMoves, TheHerosStepsAreHeardAndNeverTheSameTwiceInARow) {
    Pacify();
    Echoes echoes;
    std::vector<Echoes::Names> steps;
    hero->OnSetDestination(hilltop, 0.1f);
    RunUntil([&] {
        // Frames without a sound are left out, so neighbours in the list are successive steps.
        if (Echoes::Names heard = echoes.TakeSounds(); !heard.empty()) steps.push_back(heard);
        return !Is(hero, EState::E_Move);
    });
    ASSERT_GE(steps.size(), 8);
    // adjacent_find() returns the end when no two neighbours are equal.
    EXPECT_EQ(std::ranges::adjacent_find(steps), steps.end());
}

TEST_F(RoleMoves, AHurtHeroCriesOutStopsAndCastsNothingForAMoment) {
    Pacify();
    AddDummy({0, 1});
    hero->OnSetDestination(hilltop, 0.1f);
    Echoes echoes;
    hero->m_roleStateMgr->SwitchState(EState::E_Hurt);
    EXPECT_EQ(echoes.TakeSounds(), Echoes::Sounds({11400026}));
    RunSeconds(0.3);
    // If he could move, the cast would not even be tried, so the line passes only when both are
    // refused. A tenth of a second later the cast must succeed.
    EXPECT_FALSE(hero->m_roleMove->IsCanMove() || hero->m_roleSkill->CastSkill(BaseSkill()));
    RunSeconds(0.1);
    EXPECT_TRUE(hero->m_roleSkill->CastSkill(BaseSkill()));
}

TEST_F(RoleMoves, APushGoesByHisOwnClockAndEndsOnTheMesh) {
    Pacify();
    const Vec3 from = hero->m_position;
    hero->m_roleTime->SetTimeScale(0.5f);
    hero->m_roleState->OnMotion(1, 4, {0, 0, -1}, 0);
    RunSeconds(1);
    // At half time scale one second is half a second to him, so he has come 2 of the 4.
    EXPECT_NEAR(from.z - hero->m_position.z, 2, 0.15);
    EXPECT_FALSE(hero->m_roleMove->enableMove);
    hero->m_roleState->OnMotion(0.1f, 500, {0, 0, -1}, 0);
    RunSeconds(0.5);
    // The first push would need another whole second at his pace. That he rests after half a
    // second means the new push took its place.
    EXPECT_FALSE(hero->m_roleState->IsMoving());
    // A push of 500 leads far beyond the land, and he still has to end up close to the mesh.
    EXPECT_LT(glm::distance(hero->m_position, CNav::SampleNavPosition(hero->m_position, 100)), 0.5);
}
