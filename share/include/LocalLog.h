// The diagnostic logs on the device: three text files and a small database. A separate thread writes them,
// so that the game doesn't wait for the disk.
#pragma once

#include <source_location>
#include <string>
#include <string_view>

#include "engine/base/text_format.h"

// Both functions write one line "[file]:[line]:[function]--[message]".
void writeAndroidLog(std::string_view message, std::source_location where);
void writeRecorderLog(std::string_view message, bool alsoToConsole, std::source_location where);

// A format and the place of the call. Callers pass only the format; the constructor's default adds the place.
struct LogFormat {
    std::string_view text;
    std::source_location where;
    LogFormat(const char* format, std::source_location place = std::source_location::current())
        : text(format), where(place) {}
};
void Log_to_AndroidLog(const LogFormat& format, const auto&... values) {
    writeAndroidLog(engine::formatText(format.text, values...), format.where);
}
void Log_to_file(const LogFormat& format, const auto&... values) {
    writeRecorderLog(engine::formatText(format.text, values...), false, format.where);
}
void Log_to_file_and_console(const LogFormat& format, const auto&... values) {
    writeRecorderLog(engine::formatText(format.text, values...), true, format.where);
}
// Appends to the log of battle records.
void writeBattleLog(std::string text);

// Adds a row to the log database "q9log.db": the local time and the message.
void logcat(std::string_view message);

// Each of these functions empties one log file. The game calls all three at every start.
void emptyAndroidLog();
void emptyRecorderLog();
void emptyBattleLog();

// Waits until the thread has written everything logged so far.
void flushLocalLogs();

// Part of the fixed interface, though the game doesn't call them: `Log_to_AndroidLog`, `Log_to_file`,
// `Log_to_file_and_console`.
