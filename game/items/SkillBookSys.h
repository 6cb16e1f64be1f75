#pragma once
// The skill book.
#include "game/framework/GameSys.h"

class SkillBookSys : public GameSys<SkillBookSys> {};
