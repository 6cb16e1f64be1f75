/*
 * Holds the platform in one variable, which is China until set.
 */
#include "game/core/types/GamePlatform.h"

namespace {
GamePlatform current = GamePlatform::Platform_China;
}

GamePlatform CurrentPlatform() { return current; }
void SetCurrentPlatform(GamePlatform platform) { current = platform; }
