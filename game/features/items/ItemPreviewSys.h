#pragma once
// Items that may be gained.
#include "game/core/framework/GameSys.h"

class ItemPreviewSys : public GameOverlapSys<ItemPreviewSys> {};
