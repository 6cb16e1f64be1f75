#pragma once
// The monthly sign-in.
#include "game/core/framework/GameSys.h"

class SignSys : public GameOverlapSys<SignSys> {
public:
    static void OpenSignSys() {}             // PENDING(welfare)
    static bool SignRed() { return false; }  // PENDING(welfare)
};
