#pragma once
// The skill page.
#include "game/core/framework/GameSys.h"

class SkillSys : public GameSys<SkillSys> {};
