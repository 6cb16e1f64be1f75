#pragma once
// The equipment book.
#include "game/core/framework/GameSys.h"

class EquipBookSys : public GameSys<EquipBookSys> {};
