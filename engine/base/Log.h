#pragma once
// The program's log. Lines go to standard error and to listeners; an unhandled error that a Guard caught
// arrives as kind Exception with its stack. Safe from every thread; listeners run on the calling thread.
#include <functional>
#include <string>
#include <string_view>

#include "engine/base/Format.h"

enum class LogKind { Info, Warning, Error, Exception };

struct LogLine {
    LogKind kind;
    std::string text;
    std::string stack;  // only of exceptions
};

class Log {
public:
    template <class... Args>
    static void Info(std::string_view text, const Args&... args) {
        Write({LogKind::Info, Format(text, args...), {}});
    }
    template <class... Args>
    static void Warning(std::string_view text, const Args&... args) {
        Write({LogKind::Warning, Format(text, args...), {}});
    }
    template <class... Args>
    static void Error(std::string_view text, const Args&... args) {
        Write({LogKind::Error, Format(text, args...), {}});
    }
    static void Write(LogLine line);

    using Listener = std::function<void(const LogLine&)>;
    static int AddListener(Listener listener);
    static void RemoveListener(int id);
    // Number of lines of this kind since the start: a run without a window fails when errors were logged.
    static int Count(LogKind kind);
    static void SetQuiet(bool quiet);  // keeps lines from standard error; listeners still get them
};

// Runs one callback, event or routine step. What it throws ends that call only and is logged as an exception.
// Answers whether it ran to its end. `what` names the call in the log.
void LogCurrentException(const char* what);
template <class F>
bool Guard(const char* what, F&& call) {
    try {
        call();
        return true;
    } catch (...) {
        LogCurrentException(what);
        return false;
    }
}
