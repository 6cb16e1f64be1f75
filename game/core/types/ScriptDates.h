#pragma once
// Lets scripts pass and receive dates. For the sources with a Describe.
#include "engine/scene/Describe.h"
#include "game/core/types/DateTime.h"

// A date is its text, "2024-05-03 23:59:58". Any other text is no date.
template <>
inline Value ToValue<DateTime>(const DateTime& date) {
    return date.Text();
}
template <>
inline DateTime FromValue<DateTime>(const Value& value) {
    return DateTime::Parse(value.AsText()).value_or(DateTime());
}
