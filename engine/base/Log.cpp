#include "engine/base/Log.h"

#include <array>
#include <atomic>
#include <cstdio>
#include <map>
#include <mutex>

#include "engine/base/Error.h"

namespace {
struct LogState {
    std::recursive_mutex mutex;
    std::map<int, Log::Listener> listeners;
    int nextId = 1;
    std::array<std::atomic<int>, 4> counts{};
    std::atomic<bool> quiet = false;
};
LogState& State() {
    static LogState* state = new LogState;
    return *state;
}
constexpr const char* kindNames[] = {"info", "warning", "error", "exception"};
}  // namespace

void Log::Write(LogLine line) {
    LogState& state = State();
    ++state.counts[int(line.kind)];
    std::lock_guard lock(state.mutex);
    if (!state.quiet) {
        std::fprintf(stderr, "%s: %s\n", kindNames[int(line.kind)], line.text.c_str());
        if (!line.stack.empty()) std::fprintf(stderr, "%s", line.stack.c_str());
    }
    auto listeners = state.listeners;  // one may remove itself
    for (auto& [id, listener] : listeners) listener(line);
}

int Log::AddListener(Listener listener) {
    LogState& state = State();
    std::lock_guard lock(state.mutex);
    state.listeners[state.nextId] = std::move(listener);
    return state.nextId++;
}

void Log::RemoveListener(int id) {
    LogState& state = State();
    std::lock_guard lock(state.mutex);
    state.listeners.erase(id);
}

int Log::Count(LogKind kind) { return State().counts[int(kind)]; }
void Log::SetQuiet(bool quiet) { State().quiet = quiet; }

void LogCurrentException(const char* what) {
    try {
        throw;
    } catch (const Error& error) {
        Log::Write({LogKind::Exception, Format("{0}: {1}", what, error.what()), error.Stack()});
    } catch (const std::exception& error) {
        Log::Write({LogKind::Exception, Format("{0}: {1}", what, error.what()), {}});
    } catch (...) {
        Log::Write({LogKind::Exception, Format("{0}: unknown error", what), {}});
    }
}
