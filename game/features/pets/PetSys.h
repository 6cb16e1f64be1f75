#pragma once
// The pet page.
#include "game/core/framework/GameSys.h"
#include "game/player/CNetSys.h"

class PetSys : public GameSys<PetSys> {
public:
    static void OpenSys(bool openSource) {}  // PENDING(pets): true from the town, false from the hero's page
    static bool Red() { return CNetSys::Instance()->PetRed(); }
};
