// The diagnostic logs on the device, written by one thread.
#include "share/include/LocalLog.h"

#include <sqlite3.h>

#include <condition_variable>
#include <cstdio>
#include <functional>
#include <memory>
#include <mutex>
#include <thread>
#include <vector>

#include "engine/base/clock.h"
#include "engine/base/files.h"
#include "engine/base/log.h"

namespace {

// Writes diagnostic texts to three files and an SQLite database without making the caller wait for
// the disk. The public functions put their text together on the caller's thread and queue a job,
// and one background thread runs the jobs in the order in which they came. Emptying a file goes
// through the same queue, so it keeps its place between the writes before and after it. Jobs are
// dropped while the queue is full, and flushLocalLogs waits until the queue has been worked off.
constexpr const char* kAndroidLog = "/android_log.txt";
// Leads two folders up from the writable path. Opening a file creates no folders, so "Documents"
// must already be there.
constexpr const char* kRecorderLog = "/../../Documents/q9_log_recorder.txt";
constexpr const char* kBattleLog = "/../../Documents/q9_battle_info.txt";
// Limits only the message in lineOf, not the source position in front of it. The battle log and
// the database take texts of any length.
constexpr std::size_t kLongestMessage = 16383;
constexpr std::size_t kMostWaiting = 10000;  // a disk that hangs must not fill the memory

// Runs jobs in order on a thread of its own, for the life of the process.
class Writer {
public:
    Writer() {
        // The detached thread keeps using this object, so a Writer must never be destroyed.
        // Starting the thread in the body ensures that all members are ready before run() touches
        // them.
        std::thread([this] { run(); }).detach();
    }
    void add(std::function<void()> job) {
        std::lock_guard guard(m_lock);
        // Counts only the jobs that still wait. The batch in work has already left the list, so up
        // to twice this number can be in memory.
        if (m_jobs.size() < kMostWaiting)
            m_jobs.push_back(std::move(job));
        m_wake.notify_one();
    }
    // An empty list is not enough, since the thread may still be working through the batch it
    // took. Must not be called from a job, as the thread would then wait for itself.
    void flush() {
        std::unique_lock guard(m_lock);
        m_done.wait(guard, [this] { return m_jobs.empty() && !m_busy; });
    }

private:
    [[noreturn]] void run() {
        std::vector<std::function<void()>> batch;
        for (;;) {
            {
                std::unique_lock guard(m_lock);
                // The flag changes under the lock that also guards the list, so flush() can't
                // catch a moment in which jobs have left the list but the writer looks idle.
                m_busy = false;
                m_done.notify_all();
                m_wake.wait(guard, [this] { return !m_jobs.empty(); });
                m_busy = true;
                // Takes all waiting jobs at once and leaves the empty batch in their place. They
                // run after the lock is released, so add() doesn't wait for the disk.
                batch.swap(m_jobs);
            }
            for (const auto& job : batch)
                job();
            // Without this, the next swap would put the finished jobs back into the list, and they
            // would run again.
            batch.clear();
        }
    }
    std::mutex m_lock;
    std::condition_variable m_wake, m_done;
    std::vector<std::function<void()>> m_jobs;
    // True from the start, so that flush() waits until the thread has come to its first pause.
    bool m_busy = true;
};

Writer& writer() {
    // Created on first use and never deleted: destroying it at exit would take the lock away from
    // the running thread.
    static auto* instance = new Writer;
    return *instance;
}

struct CloseFile {
    void operator()(std::FILE* file) const { std::fclose(file); }
};

// Lets the log's thread write the text. Nothing is written if there is no writable path or the file can't be
// opened.
void writeText(const char* suffix, const char* mode, std::string text) {
    if (engine::writablePath().empty())
        return;
    // The path is put together now, so a later change of the writable path doesn't redirect the
    // job. The mode is kept as a bare pointer and must outlive the job, as a literal does.
    writer().add([path = engine::writablePath() + suffix, mode, text = std::move(text)] {
        const std::unique_ptr<std::FILE, CloseFile> file(std::fopen(path.c_str(), mode));
        if (file)
            std::fwrite(text.data(), 1, text.size(), file.get());
    });
}

std::string lineOf(std::string_view message, const std::source_location& where) {
    const std::string_view path = where.file_name();
    // Keeps what follows the last slash. Without a slash, find_last_of gives npos, and npos + 1
    // wraps to 0, so the whole name stays.
    return engine::formatText("[%s]:[%d]:[%s]--[%s]", path.substr(path.find_last_of('/') + 1), where.line(),
                              where.function_name(), message.substr(0, kLongestMessage));
}

struct CloseDatabase {
    void operator()(sqlite3* database) const { sqlite3_close(database); }
};
struct EndStatement {
    void operator()(sqlite3_stmt* statement) const { sqlite3_finalize(statement); }
};

// The log database. It is opened for the first message, and again when the writable path has changed or after
// a failure.
class LogDatabase {
public:
    void insert(const std::string& path, const std::string& time, const std::string& message) {
        if ((path != m_path || !m_insert) && !open(path))
            return;
        sqlite3_bind_text(m_insert.get(), 1, time.data(), static_cast<int>(time.size()), SQLITE_TRANSIENT);
        sqlite3_bind_text(m_insert.get(), 2, message.data(), static_cast<int>(message.size()),
                          SQLITE_TRANSIENT);
        const bool inserted = sqlite3_step(m_insert.get()) == SQLITE_DONE;
        // Needed after a failed step too: a statement must be reset before new values can be bound
        // to it.
        sqlite3_reset(m_insert.get());
        if (!inserted) {
            engine::logWarning("insert data failed!");
            m_insert.reset();  // the next message opens the file again: it may have been deleted
        }
    }

private:
    bool open(const std::string& path) {
        // True when the same path is tried again, so a database that can't be opened is reported
        // once and not for each message.
        const bool isTold = path == m_path;
        m_path = path;
        // The statement belongs to the old connection, and SQLite doesn't close a connection that
        // still has statements, so it has to go first.
        m_insert.reset();
        sqlite3* database = nullptr;
        const int result = sqlite3_open(path.c_str(), &database);
        // Taken over before the result is checked, because SQLite usually gives out a handle even
        // on failure, and it must be closed.
        m_database.reset(database);
        if (result != SQLITE_OK) {
            if (!isTold)
                engine::logWarning("open database failed,  number%d", result);
            return false;
        }
        sqlite3_busy_timeout(database, 1000);  // another copy of the game may be writing
        sqlite3_exec(
            database,
            "create table if not exists LOG(id integer primary key autoincrement,time text,log text)",
            nullptr, nullptr, nullptr);
        // Rows are not forced to the disk one by one. That saves time, but a power cut may cost
        // the latest ones.
        sqlite3_exec(database, "pragma synchronous=off", nullptr, nullptr, nullptr);
        sqlite3_stmt* insert = nullptr;
        sqlite3_prepare_v2(database, "insert into LOG(time,log) values(?,?)", -1, &insert, nullptr);
        m_insert.reset(insert);
        return insert != nullptr;
    }
    std::string m_path;
    std::unique_ptr<sqlite3, CloseDatabase> m_database;
    std::unique_ptr<sqlite3_stmt, EndStatement> m_insert;
};

}  // namespace

void writeAndroidLog(std::string_view message, std::source_location where) {
    writeText(kAndroidLog, "a", lineOf(message, where) + "\n");
}

void writeRecorderLog(std::string_view message, bool alsoToConsole, std::source_location where) {
    const std::string line = lineOf(message, where) + "\n";
    // Printed at once by the caller, so the line appears on the console even if there is no
    // writable path or the queue is full.
    if (alsoToConsole)
        std::fwrite(line.data(), 1, line.size(), stdout);
    writeText(kRecorderLog, "a", line);
}

// The text is written as it comes, without source position, length limit or added line break.
void writeBattleLog(std::string text) {
    writeText(kBattleLog, "a", std::move(text));
}

void logcat(std::string_view message) {
    if (engine::writablePath().empty())  // the game has no folder of its own yet
        return;
    // Taken when the message is logged, not when the writer gets to it. The year counts from 1900
    // and the month from 0, so 100 and 0 stand for the first month of 2000.
    const std::tm now = engine::localTime();
    std::string time = engine::formatText("%d-%d-%d %02d:%02d:%02d", now.tm_year + 1900, now.tm_mon + 1,
                                          now.tm_mday, now.tm_hour, now.tm_min, now.tm_sec);
    writer().add(
        [path = engine::writablePath() + "q9log.db", time = std::move(time), text = std::string(message)] {
            static auto* database = new LogDatabase;  // used by the writer's thread only
            database->insert(path, time, text);
        });
}

// Mode "w" cuts the file to nothing when it is opened, so the empty text is enough. Lines queued
// earlier are still written first and then wiped.
void emptyAndroidLog() {
    writeText(kAndroidLog, "w", "");
}

void emptyRecorderLog() {
    writeText(kRecorderLog, "w", "");
}

void emptyBattleLog() {
    writeText(kBattleLog, "w", "");
}

// Blocks the caller. Jobs that other threads add in the meantime are waited for as well.
void flushLocalLogs() {
    writer().flush();
}
