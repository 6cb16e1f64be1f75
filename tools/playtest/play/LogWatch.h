#pragma once
// Hears what the game logs while it is played.
#include <mutex>
#include <string>
#include <vector>

#include "engine/base/Log.h"

class LogWatch {
public:
    LogWatch();
    ~LogWatch();
    void Check();  // throws a PlayFailure with the exceptions and errors since the last call

private:
    std::mutex mutex;  // the save thread logs too
    std::vector<LogLine> bad;
    int listener;
};
