// Reads and writes the save file, and recovers what it can from a damaged one.
#include "localserver/SaveFile.h"

#include <fcntl.h>
#include <sqlite3.h>
#include <sys/stat.h>
#include <unistd.h>
#include <zlib.h>

#include <algorithm>
#include <filesystem>

#include "engine/base/clock.h"
#include "engine/base/log.h"

namespace {

struct EndStatement {
    void operator()(sqlite3_stmt* statement) const { sqlite3_finalize(statement); }
};
using Statement = std::unique_ptr<sqlite3_stmt, EndStatement>;

Statement prepare(sqlite3* database, const char* text) {
    sqlite3_stmt* statement = nullptr;
    sqlite3_prepare_v2(database, text, -1, &statement, nullptr);
    return Statement(statement);
}

int run(sqlite3* database, const char* text) {
    return sqlite3_exec(database, text, nullptr, nullptr, nullptr);
}

bool isDamage(int result) {
    return result == SQLITE_CORRUPT || result == SQLITE_NOTADB;
}

// SQLite may report a damaged header as an unknown format (an SQL error) or as a read-only file.
bool isDamagedHead(int result, const std::string& path) {
    return result == SQLITE_ERROR || (result == SQLITE_READONLY && ::access(path.c_str(), W_OK) == 0);
}

std::int64_t checksum(std::string_view name, std::string_view bytes) {
    const auto add = [](uLong sum, std::string_view text) {
        return crc32(sum, reinterpret_cast<const Bytef*>(text.data()), static_cast<uInt>(text.size()));
    };
    return static_cast<std::int64_t>(add(add(0, name), bytes));
}

std::string_view bytesOf(sqlite3_stmt* row, int column) {
    const void* const bytes = sqlite3_column_blob(row, column);
    return {static_cast<const char*>(bytes), static_cast<std::size_t>(sqlite3_column_bytes(row, column))};
}

// Checks the database's structure: a wrong link between intact pages would hide rows without an error.
bool holdsTogether(sqlite3* database) {
    const auto check = prepare(database, "pragma quick_check(1)");
    return check && sqlite3_step(check.get()) == SQLITE_ROW && bytesOf(check.get(), 0) == "ok";
}

// Reads all rows with a correct checksum. Returns SQLITE_CORRUPT if a row or the structure is damaged.
int read(sqlite3* database, SavedWorld& found, const char* order = "") {
    const auto count = prepare(database, "select count(*) from sqlite_master where name='saved'");
    if (!count || sqlite3_step(count.get()) != SQLITE_ROW)
        return sqlite3_errcode(database);
    if (sqlite3_column_int(count.get(), 0) == 0)
        return SQLITE_OK;  // a new file
    const std::string text = std::string("select name, bytes, checksum from saved order by name ") + order;
    const auto rows = prepare(database, text.c_str());
    if (!rows)
        return sqlite3_errcode(database);
    bool isWhole = true;
    int result = SQLITE_OK;
    while ((result = sqlite3_step(rows.get())) == SQLITE_ROW) {
        const std::string_view name = bytesOf(rows.get(), 0), bytes = bytesOf(rows.get(), 1);
        // A row of zeros would pass the checksum, but has no name.
        if (!name.empty() && checksum(name, bytes) == sqlite3_column_int64(rows.get(), 2))
            found[std::string(name)] = bytes;
        else
            isWhole = false;
    }
    if (result != SQLITE_DONE)
        return result;
    return isWhole && holdsTogether(database) ? SQLITE_OK : SQLITE_CORRUPT;
}

}  // namespace

void SaveFile::Close::operator()(sqlite3* database) const {
    sqlite3_close(database);
}

SaveFile::SaveFile(const std::string& folder) : m_path(folder + "/world.db"), m_copyPath(m_path + ".copy") {}

SaveFile::~SaveFile() {
    if (m_database && !m_isCopied)
        copy();
}

SavedWorld SaveFile::load() {
    SavedWorld found;
    int result = open();
    if (result == SQLITE_OK)
        result = read(m_database.get(), found);
    if (isDamage(result) || isDamagedHead(result, m_path)) {
        if (m_database)
            read(m_database.get(), found, "desc");  // backwards: reads the rows behind the damage
        addCopied(found);
        result = putAside();
    } else if (result == SQLITE_OK) {
        m_written = found;
        if (found.empty() && addCopied(found))
            engine::logError("%s: lost; the game goes on from its copy", m_path);
    }
    if (result == SQLITE_OK)
        return found;
    m_database = nullptr;
    if (result == SQLITE_BUSY)
        engine::logError("%s: another server uses it, so nothing is saved here", m_path);
    else
        engine::logError("%s: can't be used, so nothing is saved (%s)", m_path, sqlite3_errstr(result));
    return {};
}

// Opens a database and makes its file readable for its owner only, since it holds players' accounts. An
// existing file gets its rights by `chmod`, not by opening it: closing it would release SQLite's lock.
int SaveFile::open(const std::string& path, Database& database) {
    constexpr mode_t kMineAlone = S_IRUSR | S_IWUSR;
    if (const int made = ::open(path.c_str(), O_RDWR | O_CREAT | O_EXCL | O_CLOEXEC, kMineAlone); made >= 0)
        ::close(made);
    else
        ::chmod(path.c_str(), kMineAlone);
    sqlite3* opened = nullptr;
    const int result = sqlite3_open(path.c_str(), &opened);
    database.reset(opened);
    return result;
}

// Opens and locks the file. Waits up to three seconds for another server that is just ending.
int SaveFile::open() {
    std::error_code ignored;  // without the folder, opening the file fails below
    std::filesystem::create_directories(std::filesystem::path(m_path).parent_path(), ignored);
    if (const int result = open(m_path, m_database); result != SQLITE_OK)
        return result;
    sqlite3_busy_timeout(m_database.get(), 3000);
    return run(m_database.get(), "pragma locking_mode=exclusive; begin exclusive; commit");
}

// Adds the rows of the backup copy that `found` lacks. Returns false if there were none.
bool SaveFile::addCopied(SavedWorld& found) const {
    const std::size_t before = found.size();
    Database database;
    if (std::filesystem::exists(m_copyPath) && open(m_copyPath, database) == SQLITE_OK) {
        SavedWorld copied;
        read(database.get(), copied);
        found.merge(copied);
    }
    return found.size() > before;
}

// Writes a new backup copy, and replaces the old one with it if it can be read back.
void SaveFile::copy() {
    if (m_written.empty())  // an empty world must not replace the last copy
        return;
    const std::string fresh = m_copyPath + "-new";
    std::error_code error;  // not reported: `write` tries again later
    std::filesystem::remove(fresh, error);
    Database database;
    SavedWorld copied;
    if (open(fresh, database) == SQLITE_OK) {
        if (sqlite3_backup* const backup =
                sqlite3_backup_init(database.get(), "main", m_database.get(), "main")) {
            sqlite3_backup_step(backup, -1);
            sqlite3_backup_finish(backup);
        }
        m_isCopied = read(database.get(), copied) == SQLITE_OK && std::ranges::includes(copied, m_written);
    }
    database = nullptr;
    m_copiedAt = engine::steadySeconds();
    if (m_isCopied)
        std::filesystem::rename(fresh, m_copyPath, error);
    else
        std::filesystem::remove(fresh, error);
    m_isCopied = m_isCopied && !error;
}

int SaveFile::putAside() {
    m_database = nullptr;
    m_written.clear();
    const std::string kept = engine::formatText("%s.damaged-%d", m_path, engine::wallSeconds());
    std::error_code error;
    std::filesystem::rename(m_path, kept, error);
    if (error)
        return SQLITE_CORRUPT;
    std::filesystem::remove(m_path + "-journal", error);  // the damaged file's journal
    engine::logError("%s: damaged; it is kept as %s, and whoever can be read goes on", m_path, kept);
    return open();
}

bool SaveFile::write(const SavedWorld& world) {
    if (!m_database)
        return true;
    int result = writeChanges(world);
    if (isDamage(result) && putAside() == SQLITE_OK)
        result = writeChanges(world);
    const bool isWritten = result == SQLITE_OK;
    if (std::exchange(m_isFailing, !isWritten) == isWritten) {
        if (isWritten)
            engine::logInfo("%s: can be written again", m_path);
        else
            engine::logError("%s: can't be written, and is tried again with each save (%s)", m_path,
                             sqlite3_errstr(result));
    }
    if (isWritten && m_written != world) {
        m_written = world;
        m_isCopied = false;
    }
    constexpr double kPause = 60;
    if (isWritten && !m_isCopied && engine::steadySeconds() - m_copiedAt >= kPause)
        copy();
    return isWritten;
}

int SaveFile::writeChanges(const SavedWorld& world) {
    sqlite3* const database = m_database.get();
    int result = run(database,
                     "begin; create table if not exists "
                     "saved(name text primary key, bytes blob, checksum integer) without rowid");
    const auto insert = prepare(database, "insert or replace into saved values(?,?,?)");
    for (const auto& [name, bytes] : world) {
        const auto before = m_written.find(name);
        if (result != SQLITE_OK || (before != m_written.end() && before->second == bytes))
            continue;
        result = sqlite3_bind_text64(insert.get(), 1, name.data(), name.size(), SQLITE_STATIC, SQLITE_UTF8);
        if (result == SQLITE_OK)
            result = sqlite3_bind_blob64(insert.get(), 2, bytes.data(), bytes.size(), SQLITE_STATIC);
        if (result == SQLITE_OK)
            result = sqlite3_bind_int64(insert.get(), 3, checksum(name, bytes));
        if (result != SQLITE_OK)
            break;
        sqlite3_step(insert.get());
        result = sqlite3_reset(insert.get());
    }
    if (result == SQLITE_OK)
        result = run(database, "commit");
    if (result != SQLITE_OK)
        run(database, "rollback");
    return result;
}
