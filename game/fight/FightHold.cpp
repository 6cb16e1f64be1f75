#include "game/fight/FightHold.h"

#include <algorithm>
#include <vector>

namespace {
std::vector<FightHold*>& All() {
    static auto* holds = new std::vector<FightHold*>;  // outlives those of static variables
    return *holds;
}
}  // namespace

FightHold::FightHold(Owner owner) : owner(owner) { All().push_back(this); }
FightHold::~FightHold() { std::erase(All(), this); }

bool FightHold::IsHeld(What what) {
    return std::ranges::any_of(All(), [what](const FightHold* hold) { return hold->held & what; });
}

void FightHold::EndThoseOfFight(What what) {
    for (FightHold* hold : All())
        if (hold->owner == Owner::Fight) hold->held &= ~what;
}
