// What scripts see of the pet page.
#include "game/features/pets/PetSys.h"
#include "game/player/pets/DescribePetRules.h"

DESCRIBED(PetSys);

void PetSys::Describe(Class<PetSys>& c) {
    c.base<CGameSystem>().function("OpenSys", &OpenSys).function("Red", &Red).function("LstRed", &LstRed);
    c.function("RecruitRed", &RecruitRed).function("RelateRed", &RelateRed);
    c.function("PetData", &GetResPet);
    DescribePetRules(c);
}
