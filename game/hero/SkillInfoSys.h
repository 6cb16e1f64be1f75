#pragma once
// One skill in detail.
#include "game/framework/GameSys.h"

class SkillInfoSys : public GameOverlapSys<SkillInfoSys> {};
