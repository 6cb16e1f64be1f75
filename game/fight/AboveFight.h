#pragma once
// What a fight asks of the pages above it. What merely happened goes by the buses or a Signal instead.
#include "game/core/framework/Above.h"

class AboveFight : public Above<AboveFight> {
public:
    // Roles.

    // Maps.
};
