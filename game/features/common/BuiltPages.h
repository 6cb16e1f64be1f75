#pragma once
// A button whose page is not part of this build says so instead of doing nothing.
#include <functional>

#include "game/core/framework/SystemEnum.h"

bool IsBuilt(SystemEnum system);
std::function<void()> WhenBuilt(SystemEnum system, std::function<void()> open);
