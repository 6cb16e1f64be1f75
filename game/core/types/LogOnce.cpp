/*
 * Remembers each finished text until the program ends, so only its first arrival logs a warning.
 */
#include "game/core/types/LogOnce.h"

#include <unordered_set>

#include "engine/base/Log.h"

void LogOnceText(std::string text) {
    static std::unordered_set<std::string> told;
    auto [entry, isNew] = told.insert(std::move(text));
    if (isNew) Log::Warning("{0}", *entry);
}
