#pragma once
// The activity hub.
#include "game/core/framework/GameSys.h"

enum class PartyType : int { NewerParty = 0, HotParty = 1, RechargeParty = 2 };

class PartySys : public GameOverlapSys<PartySys> {
public:
    static void OpenSys(PartyType partyType) {}  // PENDING(activities)
    static bool RedHotNode() { return false; }   // PENDING(activities)
    static bool RedNewNode() { return false; }   // PENDING(activities)
};
