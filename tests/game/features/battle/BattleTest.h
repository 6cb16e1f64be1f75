/*
 * Gives fight tests short ways to the hero, the course and the current map, and waits that run
 * frames until a state is reached.
 */
#pragma once
// The started game, with the fight at hand.
#include "game/fight/maps/BattleBarSys.h"
#include "game/fight/maps/MapSceneSys.h"
#include "game/fight/maps/course/BattleCourse.h"
#include "game/fight/roles/Hero.h"
#include "game/fight/roles/Monster.h"
#include "game/fight/roles/RoleManager.h"
#include "game/fight/roles/RoleParts.h"
#include "tests/game/support/GameTest.h"

class BattleTest : public GameTest {
protected:
    static constexpr std::uint32_t firstLamp = 111001, firstRest = 420001, openedMap = 311003, trainingYard = 410001;

    static Hero& GetHero() { return *RoleManager::Instance()->mainRole; }
    static BattleCourse& Course() { return *BattleCourse::Instance(); }
    static std::uint32_t MapId() { return MapSceneSys::Instance()->mapid; }

    void WaitForHero() {
        RunUntil([] { return GetHero().CanPicked(); });
    }
    // The map id alone is not enough: play must be running there as well. The answer is false when
    // the time runs out, so callers should check it.
    bool ArrivesOn(std::uint32_t map, double seconds = 20) {
        return RunUntil([map] { return IsPlaying() && MapId() == map; }, seconds);
    }
    // One frame is run so that the game can react to the new items.
    void Give(std::uint32_t item, std::int64_t count) {
        Net().AddItems(List<SGReward>{{item, count}}, false);
        RunFrame();
    }
};
