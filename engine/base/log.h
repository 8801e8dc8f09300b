// The engine's log and its assertions. Any thread may write.
#pragma once

#include <functional>
#include <source_location>
#include <string>
#include <string_view>

#include "engine/base/text_format.h"

namespace engine {

enum class LogLevel { debug, info, warning, error };

void writeLog(LogLevel level, std::string_view message);
// Whether messages of this level are written.
bool isLogged(LogLevel level);

void logDebug(std::string_view format, const auto&... values) {
    if (isLogged(LogLevel::debug))
        writeLog(LogLevel::debug, formatText(format, values...));
}
void logInfo(std::string_view format, const auto&... values) {
    writeLog(LogLevel::info, formatText(format, values...));
}
void logWarning(std::string_view format, const auto&... values) {
    writeLog(LogLevel::warning, formatText(format, values...));
}
void logError(std::string_view format, const auto&... values) {
    writeLog(LogLevel::error, formatText(format, values...));
}

// Sends log lines to `sink` instead of standard error; an empty function restores standard error.
using LogSink = std::function<void(LogLevel, std::string_view)>;
void setLogSink(LogSink sink);

// Lines below this level are dropped (default: info).
void setLogLevel(LogLevel lowest);

// Checks data from outside: if `holds` is false, logs file, line, function and condition. Returns `holds`, so
// that the caller can give up or go on.
bool report(bool holds, std::string_view condition,
            std::source_location where = std::source_location::current());

// Checks our own code: if `holds` is false, logs the same as `report` and aborts developer builds.
void require(bool holds, std::string_view condition,
             std::source_location where = std::source_location::current());

}  // namespace engine
