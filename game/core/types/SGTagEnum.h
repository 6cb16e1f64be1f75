#pragma once
// The tags that filter attribute groups and the triggers that effects react to.

enum class SGTagEnum : int {
    E_none = 0,
#define TAG(id, name, word, traditional, english) name = id,
#include "game/core/types/Tags.inc"
#undef TAG
    E_Count = 38,
};

enum class SGTriggerEnum : int {
    E_none = 0,
#define TRIGGER(id, name, phrase) name = id,
#include "game/core/types/Triggers.inc"
#undef TRIGGER
    E_Count = 46,
};
