#pragma once
// Replacing a placed skill.
#include "game/core/framework/GameSys.h"

class SkillReplaceSys : public GameOverlapSys<SkillReplaceSys> {};
