#pragma once
// The monster book.
#include "game/framework/GameSys.h"

class UIMonsterBookSys : public GameSys<UIMonsterBookSys> {};
