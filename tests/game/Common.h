#pragma once
// Compiled once for all tests of the game.
#include <gtest/gtest.h>

#include "game/core/Common.h"
