#include "tools/playtest/play/LogWatch.h"

#include "tools/playtest/play/Session.h"

LogWatch::LogWatch() {
    listener = Log::AddListener([this](const LogLine& line) {
        if (line.kind != LogKind::Error && line.kind != LogKind::Exception) return;
        const std::lock_guard lock(mutex);
        bad.push_back(line);
    });
}

LogWatch::~LogWatch() { Log::RemoveListener(listener); }

// The first says what began it.
void LogWatch::Check() {
    const std::lock_guard lock(mutex);
    if (bad.empty()) return;
    const LogLine first = std::exchange(bad, {}).front();
    throw PlayFailure(first.kind == LogKind::Error ? "logged error: " + first.text
                                                   : Format("exception: {0}\n{1}", first.text, first.stack));
}
