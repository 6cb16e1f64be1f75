#pragma once
// One skill in detail.
#include "game/core/framework/GameSys.h"

class SkillInfoSys : public GameOverlapSys<SkillInfoSys> {};
