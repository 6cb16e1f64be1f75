#pragma once
// The list of activities.
#include "game/framework/GameSys.h"

class ActivitySys : public GameSys<ActivitySys> {};
