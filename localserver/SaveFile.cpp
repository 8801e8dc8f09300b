// Reads and writes the save file, and replaces it with its copy if it is damaged.
#include "localserver/SaveFile.h"

#include <sqlite3.h>
#include <zlib.h>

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

std::string_view bytesOf(sqlite3_stmt* row, int column) {
    const void* const bytes = sqlite3_column_blob(row, column);
    return {static_cast<const char*>(bytes), static_cast<std::size_t>(sqlite3_column_bytes(row, column))};
}

// Checks the database's structure: a wrong link between intact pages would hide rows without an error.
bool holdsTogether(sqlite3* database) {
    const auto check = prepare(database, "pragma integrity_check(1)");
    return check && sqlite3_step(check.get()) == SQLITE_ROW && bytesOf(check.get(), 0) == "ok";
}

// SQLite doesn't notice damage inside a row.
sqlite3_int64 checksumOf(std::string_view name, std::string_view bytes) {
    uLong sum = 0;
    for (const std::string_view text : {name, bytes})
        sum = crc32_z(sum, reinterpret_cast<const Bytef*>(text.data()), text.size());
    return static_cast<sqlite3_int64>(sum);
}

}  // namespace

void SaveFile::Close::operator()(sqlite3* database) const {
    sqlite3_close(database);
}

SaveFile::SaveFile(const std::string& folder) : m_path(folder + "/world.db"), m_copyPath(m_path + ".copy") {}

SaveFile::~SaveFile() {
    if (m_database)
        copy();
}

SavedWorld SaveFile::load() {
    std::error_code error;
    std::filesystem::create_directories(std::filesystem::path(m_path).parent_path(), error);
    int result = open();
    if (result != SQLITE_OK && result != SQLITE_BUSY) {
        m_database = nullptr;
        const std::string kept = engine::formatText("%s.damaged-%d", m_path, engine::wallSeconds());
        std::filesystem::rename(m_path, kept, error);
        if (!error) {
            std::filesystem::remove(m_path + "-journal", error);  // the damaged file's journal
            engine::logError("%s: damaged; it is kept as %s, and the game goes on from its copy", m_path,
                             kept);
            result = open();
        }
    }
    if (result == SQLITE_OK)
        return m_written;
    m_database = nullptr;
    if (result == SQLITE_BUSY)
        engine::logError("%s: another server uses it, so nothing is saved here", m_path);
    else
        engine::logError("%s: can't be used, so nothing is saved (%s)", m_path, sqlite3_errstr(result));
    return {};
}

// Opens, locks, checks and reads the file. Begins with the copy if there is no file. Waits up to ten
// seconds for another server that is just ending.
int SaveFile::open() {
    std::error_code ignored;                         // there may be no file, and no copy
    if (std::filesystem::is_empty(m_path, ignored))  // the database would take it for a new file
        std::filesystem::remove(m_path, ignored);
    std::filesystem::copy_file(m_copyPath, m_path, std::filesystem::copy_options::skip_existing, ignored);
    sqlite3* opened = nullptr;
    sqlite3_open(m_path.c_str(), &opened);
    m_database.reset(opened);
    sqlite3_busy_timeout(opened, 10'000);
    const int result = run(opened,
                           "pragma locking_mode=exclusive; begin exclusive; create table if not exists "
                           "saved(name text primary key, bytes blob) without rowid; commit");
    if (result != SQLITE_OK)
        return result;
    run(opened, "alter table saved add column checksum integer");  // fails if there is one
    m_written.clear();
    bool isSound = true;
    const auto rows = prepare(opened, "select name, bytes, checksum from saved");
    while (rows && sqlite3_step(rows.get()) == SQLITE_ROW) {
        const std::string_view name = bytesOf(rows.get(), 0), bytes = bytesOf(rows.get(), 1);
        const bool isChecked = sqlite3_column_type(rows.get(), 2) != SQLITE_NULL;  // older servers write none
        isSound = isSound && (!isChecked || sqlite3_column_int64(rows.get(), 2) == checksumOf(name, bytes));
        m_written.emplace(name, bytes);
    }
    return rows && isSound && holdsTogether(opened) ? SQLITE_OK : SQLITE_CORRUPT;
}

// Writes a new copy beside the old one, then replaces the old one.
void SaveFile::copy() {
    const std::string fresh = m_copyPath + "-new";
    std::error_code ignored;  // without a new copy, the old one stays
    std::filesystem::remove(fresh, ignored);
    const auto copying = prepare(m_database.get(), "vacuum into ?");
    sqlite3_bind_text(copying.get(), 1, fresh.c_str(), -1, SQLITE_STATIC);
    if (sqlite3_step(copying.get()) == SQLITE_DONE)
        std::filesystem::rename(fresh, m_copyPath, ignored);
}

bool SaveFile::write(const SavedWorld& world) {
    if (!m_database)
        return true;
    if (const int result = writeChanges(world); result != SQLITE_OK) {
        engine::logError("%s: can't be written, and is tried again (%s)", m_path, sqlite3_errstr(result));
        return false;
    }
    m_written = world;
    constexpr double kPause = 60;
    if (const double now = engine::steadySeconds(); now >= m_nextCopy) {
        m_nextCopy = now + kPause;
        copy();
    }
    return true;
}

int SaveFile::writeChanges(const SavedWorld& world) {
    sqlite3* const database = m_database.get();
    int result = run(database, "begin");
    const auto insert = prepare(database, "insert or replace into saved values(?,?,?)");
    for (const auto& [name, bytes] : world) {
        const auto before = m_written.find(name);
        if (result != SQLITE_OK || (before != m_written.end() && before->second == bytes))
            continue;
        sqlite3_bind_text64(insert.get(), 1, name.data(), name.size(), SQLITE_STATIC, SQLITE_UTF8);
        sqlite3_bind_blob64(insert.get(), 2, bytes.data(), bytes.size(), SQLITE_STATIC);
        sqlite3_bind_int64(insert.get(), 3, checksumOf(name, bytes));
        sqlite3_step(insert.get());
        result = sqlite3_reset(insert.get());
    }
    if (result == SQLITE_OK)
        result = run(database, "commit");
    if (result != SQLITE_OK)
        run(database, "rollback");
    return result;
}
