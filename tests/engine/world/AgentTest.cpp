/*
 * Sends walking agents over small test grounds and checks where they get to, from a single wall to
 * an hour of crowded roaming. A test installs its ground first, then makes agents, gives them
 * destinations and steps the world at a fixed 30 frames a second. Nothing waits for the real
 * clock, so long walks are only many steps. The ground is shared through Nav and has to be removed
 * after each test.
 */
#include "engine/world/NavAgent.h"

#include <gtest/gtest.h>

#include "engine/base/Random.h"
#include "engine/scene/Scene.h"
#include "engine/world/World.h"
#include "tests/engine/world/TestGround.h"

constexpr float frame = 1 / 30.0f;

class AgentTest : public testing::Test {
protected:
    void TearDown() override {
        FrameLoop::Clear();
        Nav::RemoveAll();
    }
    NavAgent* Make(Vec3 position) {
        Node* node = Node::Create("agent");
        node->SetPosition(position);
        return node->Add<NavAgent>();
    }
    static void Run(float seconds) {
        for (float t = 0; t < seconds; t += frame) World::Step(frame);
    }
};

TEST_F(AgentTest, WalksRoundAWallAtItsSpeedAndFacesItsWay) {
    TestGround ground;
    // The wall runs from x -10 to 4, so the only way past is on the right, between 4 and 10.
    ground.Add({-10, -10}, {10, 10}).obstacles.push_back({.foot = {-3, 0, 0}, .height = 3, .half = {7, 0.5f}});
    ground.Install();
    NavAgent* agent = Make({0, 0, -5});
    agent->speed = 4;
    agent->SetDestination({0, 0, 5});
    Run(1);
    // After one second at speed 4 the agent is still on its first straight leg, about 6 units
    // long, so distance from the start equals the way walked.
    EXPECT_NEAR(glm::distance(agent->GetNode().GetPosition(), Vec3(0, 0, -5)), 4, 0.3f);
    EXPECT_GT(agent->GetNode().GetForward().x, 0.5f);
    Run(6);
    EXPECT_NEAR(glm::distance(agent->GetNode().GetPosition(), Vec3(0, 0, 5)), 0, 0.3f);
    EXPECT_FALSE(agent->IsMoving());
}

TEST_F(AgentTest, StopsShortByItsDistance) {
    TestGround().Add({-10, -10}, {10, 10}).Install();
    NavAgent* agent = Make({0, 0, -8});
    agent->stoppingDistance = 3;
    // Without braking the agent must still stop 3 short of 8, at 5.
    agent->autoBraking = false;
    agent->SetDestination({0, 0, 8});
    Run(10);
    EXPECT_NEAR(agent->GetNode().GetPosition().z, 5, 0.2f);
}

TEST_F(AgentTest, ComesBackToTheMesh) {
    TestGround().Add({-10, -10}, {10, 10}).Install();
    NavAgent* agent = Make({0, 0, 0});
    EXPECT_TRUE(agent->IsOnMesh());
    // The mesh ends at x 10, so the agent stands 4 units outside. A tenth of a second is too short
    // to return, four seconds are enough.
    agent->GetNode().SetPosition({14, 1, 0});
    Run(0.1f);
    EXPECT_FALSE(agent->IsOnMesh());
    Run(4);
    EXPECT_TRUE(agent->IsOnMesh());
    agent->SetDestination({-5, 0, 0});
    Run(6);
    EXPECT_NEAR(agent->GetNode().GetPosition().x, -5, 0.3f);
}

TEST_F(AgentTest, TwoWhoMeetHeadOnPassEachOther) {
    TestGround().Add({-10, -10}, {10, 10}).Install();
    NavAgent *a = Make({-6, 0, 0}), *b = Make({6, 0, 0});
    a->SetDestination({6, 0, 0});
    b->SetDestination({-6, 0, 0});
    float closest = 100;
    // 180 steps are six seconds for 12 units, with the other agent coming straight the opposite
    // way.
    for (int i = 0; i < 180; ++i) {
        World::Step(frame);
        closest = std::min(closest, glm::distance(a->GetNode().GetPosition(), b->GetNode().GetPosition()));
    }
    EXPECT_GT(closest, 0.4f);
    EXPECT_NEAR(a->GetNode().GetPosition().x, 6, 0.5f);
    EXPECT_NEAR(b->GetNode().GetPosition().x, -6, 0.5f);
}

TEST_F(AgentTest, ThoseWhoWantTheSamePlaceSettleAroundIt) {
    TestGround().Add({-10, -10}, {10, 10}).Install();
    std::vector<NavAgent*> agents;
    for (int i = 0; i < 7; ++i) agents.push_back(Make({float(i) * 2 - 6, 0, i % 2 ? -7.0f : 7.0f}));
    // The destinations lie between -0.6 and 0.6 on one line, too close for seven. Those who find
    // no room must stop nearby and not push on for ever.
    for (NavAgent* agent : agents) agent->SetDestination({0.1f * agent->GetNode().GetPosition().x, 0, 0});
    Run(12);
    for (NavAgent* agent : agents) {
        EXPECT_FALSE(agent->IsMoving());
        EXPECT_LT(glm::length(agent->GetNode().GetPosition()), 3);
    }
}

// Forty roles wander for an hour among rocks on hilly ground.
TEST_F(AgentTest, AnHourOfRoamingWithoutStickingOrLeaving) {
    const auto height = [](float x, float z) { return std::sin(x * 0.2f) * std::cos(z * 0.17f); };
    // A fixed seed gives the same rocks and destinations on each run.
    Random::Seed(7);
    TestGround ground;
    ground.Add({-30, -30}, {30, 30}, height);
    for (int i = 0; i < 60; ++i) {
        const float x = Random::Range(-28.0f, 28.0f), z = Random::Range(-28.0f, 28.0f);
        ground.obstacles.push_back({.foot = {x, height(x, z), z}, .radius = Random::Range(0.4f, 2.0f)});
    }
    ground.Install();

    struct Roamer {
        NavAgent* agent;
        float since = 0;  // seconds on the way to this destination
        int arrivals = 0;
    };
    const auto somewhere = [&] {
        const float x = Random::Range(-29.0f, 29.0f), z = Random::Range(-29.0f, 29.0f);
        return Vec3(x, height(x, z), z);
    };
    std::vector<Roamer> roamers;
    // A random point may lie inside a rock, so each roamer starts at the nearest point of the
    // mesh.
    for (int i = 0; i < 40; ++i) roamers.push_back({Make(Nav::FindNearest(somewhere(), 20).value())});
    float longest = 0;
    for (float t = 0; t < 3600; t += frame) {
        for (Roamer& roamer : roamers) {
            roamer.since += frame;
            // Taken before the reset below, so a roamer that is stuck and never arrives raises it
            // too.
            longest = std::max(longest, roamer.since);
            // Standing still counts as arrived, as a destination inside a rock can only be
            // approached. The first pass counts one for each roamer, which has nowhere to go yet.
            if (roamer.agent->IsMoving()) continue;
            ++roamer.arrivals;
            roamer.since = 0;
            roamer.agent->SetDestination(somewhere());
        }
        World::Step(frame);
        // Looks at everyone only about every 300 steps, or ten seconds.
        if (int(t / frame) % 300 != 0) continue;
        for (Roamer& roamer : roamers) {
            const Vec3 at = roamer.agent->GetNode().GetPosition();
            ASSERT_TRUE(roamer.agent->IsOnMesh() && Nav::FindNearest(at, 0.3f)) << "left the mesh after " << t;
            ASSERT_NEAR(at.y, height(at.x, at.z), 0.2f);
        }
    }
    EXPECT_LT(longest, 60) << "no way across takes a minute";
    // More than 100 arrivals in 3600 seconds means less than 36 seconds a walk on average.
    for (Roamer& roamer : roamers) EXPECT_GT(roamer.arrivals, 100);
}
