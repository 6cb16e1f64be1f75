#pragma once
// Hosting of the area modes.
#include "game/core/framework/GameSys.h"

struct RewardAndWords;

class HomeHostWinSys : public GameSys<HomeHostWinSys> {
public:
    static void OpenMapHostWin(std::uint32_t ticket, const RewardAndWords& map);
    static bool HomeAutoReborn() { return false; }  // PENDING(hosting)
};
