#pragma once
// A plain value that travels with a change notice; the listener reads the field it expects.
#include "game/core/framework/NotifyNet.h"
#include "twins/signals.h"

struct SGBaseTypeSignal : SGBaseTypeSignalData, NotifyNet::Message {
    SGBaseTypeSignal() = default;
    explicit SGBaseTypeSignal(std::uint32_t value) { signal_uint = value; }
    explicit SGBaseTypeSignal(std::int32_t value) { signal_int = value; }
    explicit SGBaseTypeSignal(std::string value) { signal_string = std::move(value); }
    explicit SGBaseTypeSignal(const char* value) { signal_string = value; }  // would read as a flag otherwise
    explicit SGBaseTypeSignal(bool value) { signal_bool = value; }
    explicit SGBaseTypeSignal(float value) { signal_float = value; }
};
