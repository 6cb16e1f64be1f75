#pragma once
// Compiled once for all tests of the game.
#include <gtest/gtest.h>

#include "game/player/Common.h"
#include "tests/engine/Harness.h"
