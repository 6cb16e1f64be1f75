#pragma once
// Stands above the fight in every test that does not start the whole game. Each test gets a new one.
#include "game/fight/AboveFight.h"

struct FakeAboveFight : AboveFight {
    // Roles.

    // Maps.
};

FakeAboveFight& FakeFightPages();
