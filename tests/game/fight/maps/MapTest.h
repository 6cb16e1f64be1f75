/*
 * Gives map tests short ways to enter a map, let time pass, fell monsters and answer pages. Enter
 * must come first, since the other helpers work on the map that is being played. PlayUntil drives
 * the frames, and the functions passed to it as `act` interfere before each one. Callbacks that
 * the fight leaves in `pages` wait there until Answer or a test runs them.
 */
#pragma once
// The real game, with the pages that a fight opens replaced by the fake. The hero takes no damage.
#include "game/core/tables/Maps.h"
#include "game/fight/maps/BattleBarSys.h"
#include "game/fight/maps/MapData.h"
#include "game/fight/maps/SceneLoader.h"
#include "game/fight/maps/course/BattleCourse.h"
#include "game/fight/roles/Hero.h"
#include "game/fight/roles/Monster.h"
#include "game/fight/roles/RoleManager.h"
#include "game/fight/roles/RoleParts.h"
#include "tests/game/support/FakeAboveFight.h"
#include "tests/game/support/GameTest.h"

class MapTest : public GameTest {
protected:
    static constexpr std::uint32_t camp = 420001, road = 111001, opened = 311001, stair = 250001, monument = 220010,
                                   bossGrounds = 260001, yard = 410001, legion = 270001, record = 430001;
    static constexpr double longFrame = 1.0 / 12;  // the longest that drops no fixed step

    MapTest() {
        Launch();
        AboveFight::Use(&pages);
    }

    static MapSceneSys& Maps() { return *MapSceneSys::Instance(); }
    static BattleBarSys& Rules() { return *BattleBarSys::Instance(); }
    static BattleCourse& Course() { return *BattleCourse::Instance(); }
    static RoleManager& Roles() { return *RoleManager::Instance(); }

    // Returns only when the map is being played. The affixes are cloned into a list of their own,
    // so the caller's remain unchanged.
    void Enter(std::uint32_t map, const std::vector<SGKeyValue>& affixes = {}) {
        List<Rec<SGKeyValue>> lines;
        for (const SGKeyValue& affix : affixes) lines.Add(affix.Clonenew());
        Net().SetPlayMapEnter(map, lines);
        Maps().ChangeMap(map, true);
        RunUntil(IsPlaying);
    }

    // Runs long frames, each after `act`, until it holds.
    bool PlayUntil(const std::function<bool()>& condition, const std::function<void()>& act = {},
                   double seconds = 120) {
        // The condition is asked first: if it already holds, neither a frame nor `act` runs.
        for (const double end = now + seconds; !condition(); RunFrame(longFrame)) {
            if (now > end) return false;
            // Set again before each frame, because a map change can bring another hero, or none
            // for a while.
            if (Roles().mainRole) Roles().mainRole->m_roleHurt->stateNeg.immunehurt = 1;
            if (act) act();
        }
        return true;
    }
    void Play(double seconds, const std::function<void()>& act = {}) {
        // The condition never holds, so the time always runs out, and the false that comes back
        // means nothing here.
        PlayUntil([] { return false; }, act, seconds);
    }

    static int Fell(const std::function<bool(const RoleBase&)>& which) {
        int count = 0;
        for (const Ref<RoleBase>& monster : RoleList(Roles().monsterRoles)) {
            // The pause is asked for each monster anew: if one death pauses the game, the rest are
            // left standing and not counted.
            if (!monster || !monster->CanPicked() || RoleManager::IsGamePause() || !which(*monster)) continue;
            monster->ChangeHP(-monster->m_roleData->HP);
            ++count;
        }
        return count;
    }
    static int FellAll() {
        return Fell([](const RoleBase&) { return true; });
    }
    static int FellAllButBoss() {
        return Fell([](const RoleBase& monster) { return monster.monsterType != MonsterTypeEnum::E_Boss; });
    }
    // The pages that wait for the player get his yes.
    void Answer() {
        // Each action is emptied before it runs, so it runs only once, and one that it sets for a
        // following page is not wiped out.
        for (auto* action : {&pages.acceptWave, &pages.closeDamageSums, &pages.closeResult})
            if (const auto run = std::exchange(*action, nullptr)) run();
    }

    template <class T>
    static std::vector<T*> Placed() {
        return SceneLoader::Layout()->GetNode().GetAllBelow<T>();
    }
    static int CountNodes() {
        int count = 0;
        // The function has to call itself by name, which a lambda held in `auto` could not do.
        const std::function<void(const Node&)> visit = [&](const Node& node) {
            ++count;
            for (const Node* child : node.GetChildren()) visit(*child);
        };
        for (const Node* root : Scenes::GetRoots()) visit(*root);
        return count;
    }

    FakeAboveFight& pages = FakeFightPages();
};
