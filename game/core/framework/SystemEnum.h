#pragma once
// Ids of the game systems.

enum class SystemEnum : int {
#define SYSTEM(name, id) name = id,
#include "game/core/framework/SystemEnum.inc"
#undef SYSTEM
};
