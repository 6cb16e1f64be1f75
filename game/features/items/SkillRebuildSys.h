#pragma once
// Changing the skills of a piece of equipment.
#include "game/core/framework/GameSys.h"

class SkillRebuildSys : public GameSys<SkillRebuildSys> {};
