#pragma once
// Arguments that mean something else than "off" or 0 when a script leaves them out.
//     c.method("Put", [](Bag& bag, int id, OneByDefault count, OnByDefault save) { bag.Put(id, count, save); });
#include "engine/scene/Value.h"

struct OnByDefault {
    bool on = true;
    operator bool() const { return on; }
};
struct OneByDefault {
    int number = 1;
    operator int() const { return number; }
};

template <>
inline OnByDefault FromValue<OnByDefault>(const Value& value) {
    return {value.Kind() == ValueKind::None || value.AsBool()};
}
template <>
inline OneByDefault FromValue<OneByDefault>(const Value& value) {
    return {value.Kind() == ValueKind::None ? 1 : FromValue<int>(value)};
}
