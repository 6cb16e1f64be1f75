#pragma once
// A fight without a page: the real tables and authority, a real land, the hero, and the monsters that the test places.
// Frames step skill events and roles as the game does; the map's own course (waves, clock, boss) does not run.
//
//     TEST_F(FightTest, …) {
//         Ref<Monster> slime = AddMonster(mudling, {3, 0});
//         EXPECT_TRUE(RunUntil([&] { return slime->mIsDead; }));
//     }
#include "game/core/framework/CGameRoot.h"
#include "game/fight/roles/Hero.h"
#include "game/fight/roles/Monster.h"
#include "game/fight/roles/RoleManager.h"
#include "game/fight/roles/RoleParts.h"
#include "tests/game/support/FakeAboveFight.h"
#include "tests/game/support/PlayerTest.h"

class FightTest : public PlayerTest {
protected:
    static constexpr std::uint32_t mudling = 20101, tusker = 20102, lampThief = 20103, hedgeCrone = 20104,
                                   millstone = 20109;

    // On the first map of the main line, with a hero who has been born. `more`: systems beside those of every fight.
    explicit FightTest(std::vector<SystemRow> more = {});
    ~FightTest() override;

    // Clears all roles, and makes that map the current one, with a new hero. The land stays.
    void StartOn(std::uint32_t mapId);
    void StartOn(MapTypeEnum kind);  // the first map of that kind

    // Places are x and z from where the hero starts, set down on the ground.
    Vec3 Ground(Vec2 place) const;
    // It can be hit at once, and thinks from its first frame on.
    Ref<Monster> AddMonster(std::uint32_t id, Vec2 place, MonsterTypeEnum type = MonsterTypeEnum::E_Normal,
                            MonsterBornEnum born = MonsterBornEnum::E_MonsterBornMap);
    Ref<Monster> AddDummy(Vec2 place, float hp = 1e7f);  // a monster without skills: it neither walks nor strikes
    Ref<RoleBase> AddPet(std::uint32_t petId = 0);       // gained and deployed; 0 is the first of the table
    void Pacify() { hero->m_roleAi->EnableAI(false); }   // the hero does only what the test tells him

    // Whether it came true within so many seconds.
    bool RunUntil(const std::function<bool()>& condition, double seconds = 30);

    static RoleManager& Roles() { return *RoleManager::Instance(); }
    Ref<Hero> hero;

private:
    Vec3 start{0};
};
