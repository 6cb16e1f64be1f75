#pragma once
// Lets scripts pass and receive the plain values that operations take. A script holds a copy, as a record of that
// class; nil reads as an empty value. For the sources with a Describe.
#include "engine/scene/Describe.h"
#include "game/core/types/ScriptDates.h"
#include "game/player/items/ItemSmeltData.h"

#define SCRIPT_VALUE(T)                               \
    template <>                                       \
    inline Value ToValue<T>(const T& value) {         \
        return ToValue(Rec<T>::Make(value));          \
    }                                                 \
    template <>                                       \
    inline T FromValue<T>(const Value& value) {       \
        const Rec<T> held = FromValue<Rec<T>>(value); \
        return held ? *held : T();                    \
    }

// A record that an operation only reads. Nil is an error of the script.
#define SCRIPT_ARGUMENT(T)                      \
    template <>                                 \
    inline T FromValue<T>(const Value& value) { \
        return *FromValue<Rec<T>>(value);       \
    }

SCRIPT_VALUE(SGReward)
SCRIPT_VALUE(SGKeyValue)
SCRIPT_VALUE(ItemBase)
SCRIPT_VALUE(ItemSmeltData)

// Of several methods with one name, the one that takes these arguments.
template <class... Args, class Result, class Owner>
auto Overload(Result (Owner::*method)(Args...)) {
    return method;
}
template <class... Args, class Result, class Owner>
auto Overload(Result (Owner::*method)(Args...) const) {
    return method;
}
