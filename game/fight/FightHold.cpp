/*
 * Keeps two counts over all living holds, one for roles and one for rules, so that IsHeld need not
 * walk the list.
 */
#include "game/fight/FightHold.h"

#include <vector>

namespace {
std::vector<FightHold*>& All() {
    static auto* holds = new std::vector<FightHold*>;  // outlives those of static variables
    return *holds;
}
}  // namespace

FightHold::FightHold(Owner owner) : owner(owner) { All().push_back(this); }
FightHold::~FightHold() {
    // Gives back its share of the counts, which would otherwise stay raised for good.
    End();
    std::erase(All(), this);
}

void FightHold::Set(unsigned what) {
    // Adds only the difference: from Both to Roles leaves rolesHeld alone and lowers rulesHeld by
    // 1. Taking the same twice changes nothing.
    rolesHeld += bool(what & Roles) - bool(held & Roles);
    rulesHeld += bool(what & Rules) - bool(held & Rules);
    held = what;
}

void FightHold::EndThoseOfFight(What what) {
    for (FightHold* hold : All())
        if (hold->owner == Owner::Fight) hold->Set(hold->held & ~unsigned(what));
}
