// The engine's log and its assertions.
#include "engine/base/log.h"

#include <atomic>
#include <cstdio>
#include <cstdlib>
#include <mutex>

namespace engine {
namespace {

// Never destroyed: threads and static objects may still log while the process ends.
struct LogState {
    std::recursive_mutex lock;  // a sink may log, too
    LogSink sink;
};
LogState& state() {
    static auto* instance = new LogState;
    return *instance;
}

// Atomic, so that `isLogged` can check it without taking the lock.
std::atomic<LogLevel> lowestLevel = LogLevel::info;
#ifdef NDEBUG
constexpr bool kRequireStops = false;
#else
constexpr bool kRequireStops = true;
#endif

// Indexed by the value of `LogLevel`, so the order must match that enum.
constexpr const char* kLevelNames[] = {"debug", "info", "warning", "error"};

void reportFailure(std::string_view condition, const std::source_location& where) {
    logError("assertion failed: %s:%d %s: %s", where.file_name(), where.line(), where.function_name(),
             condition);
}

}  // namespace

bool isLogged(LogLevel level) {
    // Relies on the enum's order: if the lowest level is warning, info is dropped and error is
    // written.
    return level >= lowestLevel;
}

void writeLog(LogLevel level, std::string_view message) {
    if (!isLogged(level))
        return;
    std::lock_guard guard(state().lock);
    if (state().sink) {
        // Runs a copy, since the sink may call `setLogSink`, which would otherwise replace the
        // function while it runs.
        const LogSink sink = state().sink;
        sink(level, message);
        return;
    }
    // A `string_view` need not end with a zero byte, so its length is passed along.
    std::fprintf(stderr, "[%s] %.*s\n", kLevelNames[static_cast<int>(level)],
                 static_cast<int>(message.size()), message.data());
}

void setLogSink(LogSink sink) {
    std::lock_guard guard(state().lock);
    state().sink = std::move(sink);
}

void setLogLevel(LogLevel lowest) {
    lowestLevel = lowest;
}

bool report(bool holds, std::string_view condition, std::source_location where) {
    if (!holds)
        reportFailure(condition, where);
    return holds;
}

void require(bool holds, std::string_view condition, std::source_location where) {
    if (holds)
        return;
    reportFailure(condition, where);
    // With `NDEBUG` the failure is only logged and the caller goes on.
    if (kRequireStops)
        std::abort();
}

}  // namespace engine
