// Whom queries find, and whom roles choose.
#include "game/core/resources/GopoolMgr.h"
#include "game/core/rules/AppHelper.h"
#include "game/core/tables/Skills.h"
#include "game/fight/skills/RoleSkill.h"
#include "game/fight/skills/SkillInstance.h"
#include "tests/game/support/FightTest.h"

using enum SkillRangeEnum;

// Checks two kinds of code: the static queries of RoleManager, which take a camp, a place and a
// shape, and the target part of a role, which keeps its choice from frame to frame. For the
// queries, Place sets out dummies in a known order and IndicesOf turns the found roles back into
// positions in that order, so an expectation lists indices into the places of its case. The other
// tests add their own dummies, run frames so that the roles can choose, and then read the choice.
// The y of a Vec2 is the z of the world.
class RoleTargets : public FightTest {
protected:
    static constexpr CampType blue = CampType::E_BLUE;
    RoleTargets() { Pacify(); }

    // Monsters at exact places around the origin, half a unit wide, in place of those before.
    void Place(const std::vector<Vec2>& places) {
        Roles().KillAllMonsterExceptBoss();
        placed.clear();
        for (Vec2 place : places) {
            placed.Add(AddDummy({0, 0}));
            placed.back()->SetPosition({place.x, 0, place.y});
            placed.back()->radiu = 0.25f;
        }
    }
    // Keeps the order of the list. A role that was not placed gives placed.size(), so a stray hero
    // or older monster shows up as a wrong index.
    std::vector<int> IndicesOf(const RoleList& roles) const {
        std::vector<int> indices;
        for (const Ref<RoleBase>& role : roles)
            indices.push_back(int(std::ranges::find(placed, role) - placed.begin()));
        return indices;
    }
    RoleList placed;
};

TEST_F(RoleTargets, EachShapeOfASkillHitsWhoStandsInIt) {
    struct Case {
        const char* name;
        SkillRangeEnum shape;
        // For the square, range is the length and angle the full width: with 6 and 2, a body 1.2
        // aside is hit (1 + 0.25 = 1.25) and one 1.3 aside is not.
        float range, angle;
        // Zero sets no limit. A cap keeps the first in order of placing, not the nearest: of those
        // at 4, 3 and 1, the cap of 2 leaves 4 and 3.
        int cap;
        std::vector<Vec2> places;
        std::vector<int> hit;
    };
    // The sector adds 0.5 for a body whatever its radius, so 2.45 is within 2 + 0.5 and 2.55 is
    // not. Its 90 degrees are 45 to each side: (1, 1.1) lies about 42 degrees off the z axis, (1,
    // 0.9) about 48.
    const Case cases[] = {
        {"single: the last of the nearest", E_Single, 9, 0, 0, {{0.9, 0}, {0.5, 0}, {0, 0.5}, {0.7, 0}}, {2}},
        {"single: neither on the aim nor beyond 1", E_Single, 9, 0, 0, {{0, 0}, {1.01, 0}}, {}},
        {"circle: bodies count", E_Circle, 2, 0, 0, {{2.2, 0}, {2.3, 0}, {0, -1}}, {0, 2}},
        {"circle: the cap keeps the oldest", E_Circle, 5, 0, 2, {{4, 0}, {9, 0}, {3, 0}, {1, 0}}, {0, 2}},
        {"sector: all are 0.5 wide", E_Sector, 2, 90, 0, {{0, 2.45}, {0, 2.55}, {1, 1.1}, {1, 0.9}, {0, -1}}, {0, 2}},
        {"square: long ahead, wide across", E_Square, 6, 2, 0, {{0, 6.2}, {1.2, 3}, {1.3, 3}, {3, 0}, {0, -1}}, {0, 1}},
        {"none", E_none, 9, 360, 0, {{1, 0}}, {}},
    };
    for (const Case& one : cases) {
        Place(one.places);
        RangeData range;
        range.rangenum = one.shape, range._range = one.range, range._angle = one.angle, range.data.target_num = one.cap;
        RoleList targets;
        // Forward is +z here. The length of this vector sets no limit, as the square still reaches
        // a body at 6.2.
        RoleManager::GetskillTarget(targets, blue, range, Vec3(0), {0, 0, 3});
        EXPECT_EQ(IndicesOf(targets), one.hit) << one.name;
    }
}

TEST_F(RoleTargets, TheDeadTheRemovedAndTheSkippedAreNeverFound) {
    Place({{1, 0}, {2, 0}, {3, 0}, {4, 0}, {0, 4}});
    placed[0]->Die();
    placed[1]->RoleClear();
    const RoleList skipped{placed[1], placed[2]};
    EXPECT_EQ(IndicesOf(RoleManager::GetCircleExcept(blue, Vec3(0), 9, skipped)), (std::vector{3, 4}));
    // The last two both stand 4 away, so this line and the next ones settle ties and the edge of
    // the range.
    EXPECT_EQ(RoleManager::GetNearestTarget(blue, Vec3(0), 9, skipped), placed[3]) << "the earlier of two";
    EXPECT_FALSE(RoleManager::GetNearestTarget(blue, Vec3(0), 4, skipped)) << "strictly nearer";
    // The overload that takes a span breaks a tie the other way round from the one that takes a
    // camp.
    EXPECT_EQ(RoleManager::GetNearestTarget(RoleSpan(placed).subspan(3), Vec3(0)), placed[4]) << "the later of two";
    // The camp is that of the seeker: blue finds monsters, red finds the hero.
    EXPECT_EQ(RoleManager::GetNearestTarget(CampType::E_RED, hero->m_position, 1), hero);
}

TEST_F(RoleTargets, AStrikeJumpsToTheFarthestInReachAlsoBackAgain) {
    Place({{1, 0}, {2, 0}, {3.5, 0}, {20, 0}});
    RoleList struck{hero};
    hero->m_roleTarget->GetStrikeTargets(struck, 2, Vec3(0), 5, 3);
    // The hero, put in beforehand, would show as index 4, so the call must replace what the list
    // held. One monster may be listed twice.
    EXPECT_EQ(IndicesOf(struck), (std::vector{0, 2, 2}));
}

TEST_F(RoleTargets, AHurtMonsterTurnsOnTheAttackerAndCallsThoseWhoSeeIt) {
    const Ref<Monster> hurt = AddDummy({0, 12}), near = AddDummy({0, 18}), far = AddDummy({0, 24});
    RunFrames(2);
    // Standing 12 away does not start a fight by itself, so what follows comes from the blow.
    ASSERT_FALSE(hurt->isInBattle);
    hurt->m_roleHurt->OnHurt(1, 0, 0, 0, hero->m_roleSkill->GetSkillById(AppHelper::baseSkill), false);
    RunFrames(2);
    EXPECT_EQ(hurt->m_roleTarget->targetRole, hero);
    EXPECT_EQ(near->m_roleTarget->targetRole, hero);
    // Being called to battle doubles the speed; the far one still walks at his usual pace.
    EXPECT_EQ(near->moveSpeed(), 2 * far->moveSpeed());
    EXPECT_FALSE(far->isInBattle);

    hero->Die();
    RunFrame();
    EXPECT_FALSE(hurt->m_roleTarget->targetRole);
}

TEST_F(RoleTargets, TheArrowGoesWithTheLastTargetAndTheRingStays) {
    const Ref<Monster> dummy = AddDummy({5, 0});
    // A copy from before the death, because the ring must stay where the dummy stood.
    const Vec3 place = dummy->m_position;
    RunFrame();
    const auto& target = static_cast<HeroTarget&>(*hero->m_roleTarget);
    EXPECT_NEAR(target.targetDirIndicator->obj()->GetForward().x, 1, 0.01);
    dummy->Die();
    RunSeconds(1);
    EXPECT_FALSE(target.targetDirIndicator);
    EXPECT_LT(glm::distance(target.targetIndicator->obj()->GetPosition(), place), 0.01);
}

TEST_F(RoleTargets, ShapesBeforeACasterLieAlongHisFacing) {
    const Ref<RoleBase> ahead = AddDummy({4, 0}), aslant = AddDummy({2, 1.7f});
    // Stands on +z, where both shapes would find him if they ignored that the hero faces +x.
    AddDummy({0, 3});
    hero->LookAtDir({1, 0, 0});
    RoleList inSector, inStrip;
    RoleManager::GetAngleTarget(inSector, *hero, hero->camp, hero->m_position, 5, 90);
    RoleManager::GetRectTarget(inStrip, *hero, hero->m_position, 1, 5);
    // The slanting one is about 40 degrees off the facing, within the 45 on each side, but 1.7
    // aside and so outside the strip of width 1.
    EXPECT_EQ(inSector, (RoleList{ahead, aslant}));
    EXPECT_EQ(inStrip, RoleList{ahead});
    EXPECT_NEAR(hero->GetAngel(*aslant), 40, 2);
}
