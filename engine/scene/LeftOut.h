#pragma once
// A flag of an operation for scripts that is on when the script leaves it out. A plain bool would be off.
//     c.method("Put", [](Bag& bag, int id, OnByDefault save) { bag.Put(id, save); });
#include "engine/scene/Value.h"

struct OnByDefault {
    bool on = true;
    operator bool() const { return on; }
};

template <>
inline OnByDefault FromValue<OnByDefault>(const Value& value) {
    return {value.Kind() == ValueKind::None || value.AsBool()};
}
