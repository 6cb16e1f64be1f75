// Births, deaths, revives and what is left of a role afterwards.
#include "engine/draw/Animator.h"
#include "engine/world/NavAgent.h"
#include "game/core/framework/Notify.h"
#include "game/core/framework/NotifyNet.h"
#include "game/core/resources/GopoolMgr.h"
#include "game/core/tables/Maps.h"
#include "game/fight/buffs/BuffManager.h"
#include "game/fight/maps/BattleBarSys.h"
#include "game/fight/maps/MapSceneSys.h"
#include "game/fight/maps/course/BattleCourse.h"
#include "game/fight/maps/placed/Spawn2D.h"
#include "game/fight/roles/Companions.h"
#include "game/fight/skills/RoleSkill.h"
#include "game/fight/skills/SkillInstance.h"
#include "game/player/items/CDropTempCS.h"
#include "tests/game/support/FightTest.h"
#include "twins/heroes.h"

using enum MapTypeEnum;
using enum MonsterTypeEnum;

// Starts with everyone pacified, so that a role acts only when a test lets it. Deaths are counted
// from the game's own event and kill notices from the network message, because a role can die
// without being reported, or be removed without dying.
class RoleLife : public FightTest {
protected:
    RoleLife() {
        Pacify();
        Notify::Event::Register(RoleBase::dieEvent, &ears, [this] { ++deaths; });
        NotifyNet::Event::Register(Pb::CNetMsgID::E_KillMonster, &ears, [this] { ++killNotices; });
    }
    // Takes exactly the life that is left, through ChangeHP and not OnHurt, so it also fells roles
    // that are immune to blows.
    static void Fell(Ref<RoleBase> role) { role->ChangeHP(-role->m_roleData->HP); }
    // Sends the role 3 away for half a second and asks for more than 0.3 of the way. Its AI is
    // switched off so that it follows this order alone, and it stays off afterwards.
    bool Walks(Ref<RoleBase> role) {
        const Vec3 from = role->m_position;
        role->m_roleAi->EnableAI(false);
        role->OnSetDestination(from + Vec3(3, 0, 0), 0.1f);
        RunSeconds(0.5);
        return glm::distance(role->m_position, from) > 0.3f;
    }
    Object ears;
    int deaths = 0, killNotices = 0;
};

TEST_F(RoleLife, HeroAndMonsterFindEachOtherAndFightToTheDeath) {
    hero->m_roleAi->EnableAI(true);
    const Ref<Monster> thief = AddMonster(lampThief, {0, 6});
    // Keeps the thief alive until he has hurt the hero; otherwise the hero could win before it is
    // shown that the monster attacks too.
    thief->m_roleHurt->stateNeg.immunehurt = 1;
    ASSERT_TRUE(RunUntil([&] { return hero->m_roleData->IsHpNoFull(); }));
    thief->m_roleHurt->stateNeg.immunehurt = 0;
    ASSERT_TRUE(RunUntil([&] { return thief->mIsDead; }));
    EXPECT_FALSE(CDropTempCS::Current().list.empty());
    // The reference empties when the role is removed, so this waits for the body and not for the
    // death.
    EXPECT_TRUE(RunUntil([&] { return !thief; }, 3.5));
    EXPECT_EQ(killNotices, 1);
}

TEST_F(RoleLife, TheFightWaitsForAHeroWhoIsBeingBorn) {
    Roles().CleanMgr();
    // The hero is built anew so that his birth begins now. The thief stands still at 0.9 seconds
    // and has moved by 1.4.
    Roles().BuildMainRole(Net().GetRolePlayer()->hero_id, Ground({0, 0}), {0, 0, 1});
    const Ref<Monster> thief = AddMonster(lampThief, {0, 6});
    const Vec3 place = thief->m_position;
    RunSeconds(0.9);
    EXPECT_EQ(thief->m_position, place);
    RunSeconds(0.5);
    EXPECT_NE(thief->m_position, place);
}

TEST_F(RoleLife, SeveralDeadlyBlowsMakeOneDeath) {
    const Ref<Monster> dummy = AddDummy({3, 0}, 5);
    // The first blow takes 25 from a life of 5; the two that follow hit a dead role and must not
    // announce it again.
    dummy->ChangeHP(-25);
    dummy->ChangeHP(-10);
    dummy->m_roleHurt->OnHurt(9, 0, 0, 0, {}, false);
    EXPECT_EQ(deaths, 1);
}

TEST_F(RoleLife, ABodyLiesAsLongAsItsRankAndTheMapSay) {
    // A record map shortens the stay of a normal monster from 3.2 seconds to 1, and gives an elite
    // what a normal one has elsewhere.
    for (const auto& [map, rank, seconds] : {std::tuple{E_NormalMap, E_Normal, 3.2},
                                             {E_NormalMap, E_Boss, 5.5},
                                             {E_RecordMap, E_Normal, 1.0},
                                             {E_RecordMap, E_Elite, 3.2}}) {
        StartOn(map);
        const Ref<Monster> monster = AddMonster(mudling, {4, 0}, rank);
        Fell(monster);
        const double fell = now;
        const float ground = monster->m_position.y;
        RunSeconds(seconds / 4);
        EXPECT_NEAR(monster->m_position.y, ground, 0.05) << "its fall is seen";
        float depth = 0;
        RunUntil([&] {
            // Read in every frame while the role exists, since its position cannot be asked for
            // once it is gone; the last value is the full depth.
            if (monster) depth = ground - monster->m_position.y;
            return !monster;
        });
        // The depth equals the seconds because the body sinks by about 1 for each second it lies,
        // over the whole of its stay.
        EXPECT_NEAR(depth, seconds, 0.15);
        EXPECT_NEAR(now - fell, seconds, 0.05);
    }
}

TEST_F(RoleLife, NothingOfOneLifeReachesTheNextOnTheSameModel) {
    const Ref<Monster> first = AddMonster(mudling + 20, {2, 0}, E_Boss);  // an elder: larger, with an effect
    const Ref<Node> model = first->GetNode();
    const int nodes = model->GetChildCount();
    // Divided by the elder's scale, this is the radius the plain monster on the same model must
    // have.
    const float radius = first->radiu / first->scale;
    int heard = 0;
    first->roleBuffDispatcher.Add([&] { ++heard; });
    first->m_buffMgr->AddTabBuff(hero, {}, BuffId::dizzy);
    hero->m_roleTarget->SwitchChooseTarget(first);
    const Ref<SkillInstance> skill = first->m_roleSkill->m_skillList[0];
    Fell(first);
    ASSERT_TRUE(RunUntil([&] { return !first; }));
    // The death itself may call the listener, so the count starts again here and hears only what
    // the second life does.
    heard = 0;

    const Ref<Monster> second = AddMonster(mudling, {4, 0});
    // The rest proves something only if the model really was used again.
    ASSERT_EQ(model, &second->GetNode());
    EXPECT_FALSE(first || skill || hero->m_roleTarget->forcedTarget);
    EXPECT_EQ(second->tags(), "");
    EXPECT_EQ(second->radiu, radius);
    // One child fewer than before: the effect of the elder must not stay on the model.
    EXPECT_EQ(model->GetChildCount(), nodes - 1);
    EXPECT_EQ(model->GetScale(), Vec3(1));
    EXPECT_EQ(model->Get<Animator>()->GetState(), "idle");
    EXPECT_NEAR(second->m_position.y, Ground({4, 0}).y, 0.05);
    // A buff on the second monster would reach the listener added to the first if it had stayed on
    // the model.
    second->m_buffMgr->AddTabBuff(hero, {}, BuffId::iceSlow);
    EXPECT_TRUE(Walks(second));
    EXPECT_EQ(heard, 0);
}

// A listener to the hurt or the death may clear the map while the blow, and the attacker's own step, are still running.
TEST_F(RoleLife, RolesMayBeRemovedInsideAnothersBlow) {
    for (const bool atDeath : {false, true}) {
        StartOn(E_NormalMap);
        // A pet and a tusker are added so that other roles are in the middle of their step when
        // the lists are emptied.
        AddPet();
        const Ref<Monster> victim = AddDummy({0, 1.5}, 1);
        AddMonster(tusker, {1.5, 0});
        Object listener;
        if (atDeath)
            Notify::Event::Register(RoleBase::dieEvent, &listener, [] { Roles().CleanMgr(); });
        else
            victim->roleHurtDispatcher.Add([](auto, auto) { Roles().CleanMgr(); });
        ASSERT_TRUE(RunUntil([&] { return !victim; }));
        // Further frames run on the emptied map, where anything still holding a removed role would
        // show itself.
        RunSeconds(1);
        EXPECT_FALSE(hero);
        EXPECT_TRUE(Roles().heroRoles.empty() && Roles().monsterRoles.empty());
        EXPECT_EQ(killNotices, 0);
    }
}

TEST_F(RoleLife, ARevivedHeroIsWholeWalksAndIsUnhurtForTwoSeconds) {
    // Leaves him exactly 1 point of life, enough to bring on the buff of low life without killing
    // him.
    hero->ChangeHP(1 - hero->m_roleData->HP);
    RunFrame();
    EXPECT_TRUE(hero->IsBuffContain(BuffId::hpLow));
    Fell(hero);
    RunSeconds(6);
    EXPECT_EQ(FakeFightPages().deaths, 1);
    EXPECT_TRUE(hero->mIsDead && BattleBarSys::Instance()->isBattlePause);

    FakeFightPages().revive();
    EXPECT_FALSE(hero->m_roleData->IsHpNoFull() || BattleBarSys::Instance()->isBattlePause);
    EXPECT_EQ(hero->m_roleHurt->OnHurt(5, 0, 0, 0, {}, false), 0);
    EXPECT_TRUE(Walks(hero));
    EXPECT_FALSE(hero->IsBuffContain(BuffId::hpLow));
    // Walks has already used half a second, so this makes 2.1 since the revival, just beyond the
    // immunity.
    RunSeconds(1.6);
    EXPECT_EQ(hero->m_roleHurt->OnHurt(5, 0, 0, 0, {}, false), 5);
}

TEST_F(RoleLife, TheImmunityEndsAlsoWhenItsBarIsClosedAndNeverTouchesTheNextHero) {
    hero->HeroRevive();
    // Immunity ends with the progress bar, so closing the bar early must lift it at once and not
    // leave it on for good.
    CGameRoot::CloseIndependentState(SystemEnum::Progress);
    EXPECT_EQ(hero->m_roleHurt->stateNeg.immunehurt, 0);

    hero->HeroRevive();
    StartOn(E_NormalMap);
    // Waits past the end of the old immunity. If it ended on the new hero, his count would no
    // longer be 0.
    RunSeconds(3);
    EXPECT_EQ(hero->m_roleHurt->stateNeg.immunehurt, 0);
}

TEST_F(RoleLife, OnAnOfflineMapTheHeroTakesNothingAndGivingUpRevivesHim) {
    StartOn(E_OffMap);
    EXPECT_EQ(hero->m_roleHurt->OnHurt(5, 5, 5, 5, {}, false), 0);
    // Immunity to blows does not stop ChangeHP, so he can still be felled here to reach the page.
    Fell(hero);
    FakeFightPages().giveUp();
    EXPECT_FALSE(hero->mIsDead);
}

TEST_F(RoleLife, OnlyWhatMonstersSufferCountsAsDealt) {
    StartOn(E_BossMap);
    const Ref<Monster> boss = AddMonster(millstone, {5, 0}, E_Boss);
    // The pet suffers 7 and the boss 5; a total of 12 would mean that the player's own losses were
    // counted.
    AddPet()->m_roleHurt->OnHurt(7, 0, 0, 0, {}, false);
    boss->m_roleHurt->OnHurt(5, 0, 0, 0, {}, false);
    EXPECT_EQ(BattleCourse::Instance()->damage.GetallHurt(), 5);
}

TEST_F(RoleLife, TheBossOfABossMapRisesStrongerInsideTheBlowThatFelledHim) {
    StartOn(E_BossMap);
    const Ref<Monster> boss = AddMonster(millstone, {5, 0}, E_Boss);
    const int level = boss->level, step = MapSceneSys::Instance()->mapTab->data.auto_level;
    const std::int64_t hp = boss->m_roleData->HP;
    Fell(boss);
    // The second blow finds the boss already risen, so both count: two steps of level and two
    // boxes, with no frame run in between.
    Fell(boss);
    EXPECT_FALSE(boss->mIsDead);
    EXPECT_EQ(boss->level, level + 2 * step);
    EXPECT_GT(boss->m_roleData->HP, hp);
    EXPECT_EQ(BattleCourse::Instance()->maxBoxNum, 2);
    EXPECT_FALSE(CDropTempCS::Current().list.empty());
    EXPECT_TRUE(Walks(boss));
    EXPECT_EQ(killNotices, 0);

    // No row exists for such a level, yet he must still rise with more life than he began with.
    boss->level = 5000;  // beyond the table
    Fell(boss);
    EXPECT_GT(boss->m_roleData->HP, hp);
}

TEST_F(RoleLife, ALegionFallsForShowAndRisesOnce) {
    StartOn(E_LegionMap);
    Pacify();
    const Ref<Monster> fallen = AddDummy({3, 0}), standing = AddDummy({-3, 0});
    Fell(fallen);
    // Longer than a common body lies, so that the fallen is still there shows his death was only
    // for show.
    RunSeconds(6);
    EXPECT_EQ(killNotices, 0);
    // The fallen is left out of both counts, so only the one who stands remains.
    EXPECT_EQ(Roles().GetLeftNum(CampType::E_RED), 1);
    EXPECT_EQ(Roles().GetLeftNumExceptFakeDead(CampType::E_RED), 1);
    EXPECT_TRUE(fallen->m_roleAnim->IsInState("dead"));

    // The event removes whoever still stands and raises the fallen. His next death is real: the
    // body goes and the kill is reported once.
    Notify::Event::Fire(GameMsgID::E_LegionRevive);
    EXPECT_FALSE(standing);
    EXPECT_TRUE(fallen->CanPicked() && fallen->m_roleAnim->IsInState("idle"));
    Fell(fallen);
    EXPECT_TRUE(RunUntil([&] { return !fallen; }, 4));
    EXPECT_EQ(killNotices, 1);
}

TEST_F(RoleLife, AFallenPetGetsUpAfterThirtySeconds) {
    const Ref<RoleBase> pet = AddPet();
    RunSeconds(1.5);
    Fell(pet);
    // Just short of thirty seconds he must still lie; the 1.7 after it pass the mark and leave
    // time to get up.
    RunSeconds(29);
    EXPECT_TRUE(pet->mIsDead && pet->IsfakeDead);
    RunSeconds(1.7);
    EXPECT_FALSE(pet->mIsDead || pet->IsfakeDead || pet->m_roleData->IsHpNoFull());
    EXPECT_TRUE(Walks(pet));
}

TEST_F(RoleLife, AMonsterOfTheFogWaitsBelowTheGroundUntilTheClearCircleReachesIt) {
    // The circle is a static value shared with other tests, so it is set before the monster is
    // made and put back to 0 at the end.
    Spawn2D::fogDist = 0;
    const Ref<Monster> hidden = AddMonster(tusker, {4, 0}, E_Normal, MonsterBornEnum::E_MonsterBornFog);
    RunSeconds(3);
    EXPECT_FALSE(hidden->CanPicked());
    // He waits 10 below his place, where he cannot be picked as a target, and needs up to 1.2
    // seconds to come up.
    EXPECT_NEAR(hidden->m_position.y, Ground({4, 0}).y - 10, 0.05);

    Spawn2D::fogDist = 100;
    ASSERT_TRUE(RunUntil([&] { return hidden->CanPicked(); }, 1.2));
    EXPECT_NEAR(hidden->m_position.y, Ground({4, 0}).y, 0.05);
    EXPECT_TRUE(Walks(hidden));
    Spawn2D::fogDist = 0;
}

TEST_F(RoleLife, CallingTheBossClearsTheLivingButNeitherHimNorTheDead) {
    const Ref<Monster> living = AddDummy({2, 0}), dead = AddDummy({3, 0}), boss = AddMonster(millstone, {6, 0}, E_Boss);
    Fell(dead);
    Roles().KillAllMonsterExceptBoss();
    EXPECT_EQ(Roles().monsterRoles, (RoleList{dead, boss}));
    EXPECT_FALSE(living);
    EXPECT_EQ(Roles().GetBoss(), boss);
    // Only the one felled beforehand counts as a death; the living are removed without dying, so
    // they bring no event.
    EXPECT_EQ(deaths, 1);
}
