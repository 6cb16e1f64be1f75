#pragma once
// Every game system, in the order in which the root creates them.
#include <vector>

#include "game/core/framework/CGameRoot.h"

const std::vector<SystemRow>& AllSystems();
