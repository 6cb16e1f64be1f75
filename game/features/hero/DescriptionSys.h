#pragma once
// What a curse does.
#include "game/core/framework/GameSys.h"

class DescriptionSys : public GameOverlapSys<DescriptionSys> {};
