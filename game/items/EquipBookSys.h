#pragma once
// The equipment book.
#include "game/framework/GameSys.h"

class EquipBookSys : public GameSys<EquipBookSys> {};
