#include "game/fight/AboveFight.h"
#include "game/start/JoinFloors.h"

namespace {
class Answers : public AboveFight {
    // Roles.

    // Maps.
};
}  // namespace

void JoinFight() {
    static Answers answers;
    AboveFight::Use(&answers);
}
