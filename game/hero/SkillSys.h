#pragma once
// The skill page.
#include "game/framework/GameSys.h"

class SkillSys : public GameSys<SkillSys> {};
