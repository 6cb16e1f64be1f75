#pragma once
// What a curse does.
#include "game/framework/GameSys.h"

class DescriptionSys : public GameOverlapSys<DescriptionSys> {};
