#pragma once
// Names bad data in the log the first time it is met, since rules meet the same row again and again.
#include "engine/base/Format.h"

void LogOnceText(std::string text);
template <class... Args>
void LogOnce(std::string_view text, const Args&... args) {
    LogOnceText(Format(text, args...));
}
