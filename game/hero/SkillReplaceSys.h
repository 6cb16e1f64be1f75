#pragma once
// Replacing a placed skill.
#include "game/framework/GameSys.h"

class SkillReplaceSys : public GameOverlapSys<SkillReplaceSys> {};
