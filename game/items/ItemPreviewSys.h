#pragma once
// Items that may be gained.
#include "game/framework/GameSys.h"

class ItemPreviewSys : public GameOverlapSys<ItemPreviewSys> {};
