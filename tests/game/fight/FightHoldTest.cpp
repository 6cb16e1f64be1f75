/*
 * Checks how holds on the fight's roles and rules add up across owners, and how a switch reports
 * all of them but changes only its own.
 */
#include "game/fight/FightHold.h"

#include <gtest/gtest.h>

#include <optional>

namespace {
using Owner = FightHold::Owner;
bool Rest(FightHold::What what) { return FightHold::IsHeld(what); }
}  // namespace

TEST(FightHoldTest, NobodysEndWakesTheFightUnderAnother) {
    std::optional<FightHold> page(Owner::Page), fight(Owner::Fight);
    page->Take(FightHold::Roles);
    fight->Take(FightHold::Both);
    // This ends the fight's hold on the roles alone; the page still holds them.
    FightHold::EndThoseOfFight(FightHold::Roles);
    EXPECT_TRUE(Rest(FightHold::Roles) && Rest(FightHold::Rules));
    FightHold::EndThoseOfFight(FightHold::Both);
    EXPECT_TRUE(Rest(FightHold::Roles));
    EXPECT_FALSE(Rest(FightHold::Rules));
    fight->Take(FightHold::Rules);
    fight.reset();
    page.reset();
    EXPECT_FALSE(Rest(FightHold::Both));
}

TEST(FightHoldTest, ASwitchTellsOfAllAndTurnsOnlyItsOwn) {
    // The second argument is what the switch reads while the part is held.
    FightSwitch goesOn(FightHold::Roles, false), isPaused(FightHold::Roles, true);
    FightHold page(Owner::Page);
    page.Take(FightHold::Both);
    goesOn = false;
    // Gives up only the switch's own hold, so the page's keeps it false.
    goesOn = true;
    EXPECT_TRUE(isPaused && !goesOn);
    page.End();
    EXPECT_TRUE(goesOn && !isPaused);
}
