/*
 * Counts each log line by kind, prints it to standard error unless quiet, and passes it to the
 * registered listeners. All of this hangs on one shared state: its mutex covers the printing, the
 * listener map and the calls to listeners, while the counts and the quiet flag are atomic and used
 * without it. LogCurrentException turns the exception being handled into a line that takes the
 * same path.
 */
#include "engine/base/Log.h"

#include <array>
#include <atomic>
#include <cstdio>
#include <map>
#include <memory>
#include <mutex>
#include <utility>

#include "engine/base/Error.h"

namespace {
struct Hearer {
    Log::Listener listener;
    bool busy = false;  // what it logs itself goes to the others only
};
struct LogState {
    // Recursive, because a listener runs under this lock and may log, add or remove listeners on
    // the same thread.
    std::recursive_mutex mutex;
    std::map<int, std::shared_ptr<Hearer>> hearers;
    int nextId = 1;
    std::array<std::atomic<int>, 4> counts{};
    std::atomic<bool> quiet = false;
};
LogState& State() {
    // Never deleted, so destructors of static objects can still log.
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
    // The copy shares the hearers, so one erased during the loop stays valid and still gets this
    // line.
    const auto hearers = state.hearers;  // one may remove itself
    for (const auto& [id, hearer] : hearers) {
        // True already means this hearer is running further up the call stack; that outer call
        // resets the flag.
        if (std::exchange(hearer->busy, true)) continue;
        // A throw is logged through a nested Write while busy is still set, so a failing listener
        // does not hear of its own failure.
        Guard("log listener", [&, &heard = *hearer] { heard.listener(line); });
        hearer->busy = false;
    }
}

int Log::AddListener(Listener listener) {
    LogState& state = State();
    std::lock_guard lock(state.mutex);
    state.hearers[state.nextId] = std::make_shared<Hearer>(Hearer{std::move(listener)});
    return state.nextId++;
}

void Log::RemoveListener(int id) {
    LogState& state = State();
    std::lock_guard lock(state.mutex);
    state.hearers.erase(id);
}

int Log::Count(LogKind kind) { return State().counts[int(kind)]; }
void Log::SetQuiet(bool quiet) { State().quiet = quiet; }

void LogCurrentException(const char* what) {
    try {
        // Rethrows the exception in flight to sort it by type. Outside a catch block there is
        // none, and the program would terminate.
        throw;
    } catch (const Error& error) {
        Log::Write({LogKind::Exception, Format("{0}: {1}", what, error.what()), error.Stack()});
    } catch (const std::exception& error) {  // errors of libraries do not know where they were thrown
        Log::Write({LogKind::Exception, Format("{0}: {1}", what, error.what()), CaptureStack(2)});
    } catch (...) {
        Log::Write({LogKind::Exception, Format("{0}: unknown error", what), CaptureStack(2)});
    }
}
