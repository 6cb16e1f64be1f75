#pragma once
// What the windows over a fight share.
#include <functional>

bool IsFightWatched();  // the player looks at the battle screen and at nothing above it, and no Autoplay runs
bool IsMapChanging();   // the fight that a window was about is over, so closing it decides nothing
// Forgets the action that a window's opener gave it, and runs it unless the map is changing.
void RunClosingAction(std::function<void()>& action);
