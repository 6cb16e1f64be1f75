#pragma once
// The seven-day activity.
#include "game/core/framework/GameSys.h"

class Activity7DaySys : public GameSys<Activity7DaySys> {};
