#pragma once
// The skill book.
#include "game/core/framework/GameSys.h"

class SkillBookSys : public GameSys<SkillBookSys> {};
