// The file in which a world outlives its server.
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

bool isDamage(int result) {
    return result == SQLITE_CORRUPT || result == SQLITE_NOTADB;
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

}  // namespace

void SaveFile::Close::operator()(sqlite3* database) const {
    sqlite3_close(database);
}

SaveFile::SaveFile(const std::string& folder) : m_path(folder + "/world.db") {}
SaveFile::~SaveFile() = default;

SavedWorld SaveFile::load() {
    SavedWorld found;
    int result = open();
    if (result == SQLITE_OK)
        result = read(found, "");
    if (isDamage(result)) {
        if (m_database)
            read(found, "desc");  // from the other end, up to the damage
        result = putAside();
    } else if (result == SQLITE_OK) {
        m_written = found;
    }
    if (result == SQLITE_OK)
        return found;
    m_database = nullptr;
    if (result == SQLITE_BUSY)
        engine::logError("%s: another server uses it, so what happens here will be forgotten", m_path);
    else
        engine::logError("%s: can't be used, so what happens here will be forgotten (%s)", m_path,
                         sqlite3_errstr(result));
    return {};
}

// Waits a moment for a server that is just ending.
int SaveFile::open() {
    std::error_code ignored;  // the file can't be opened then
    std::filesystem::create_directories(std::filesystem::path(m_path).parent_path(), ignored);
    sqlite3* database = nullptr;
    const int result = sqlite3_open(m_path.c_str(), &database);
    m_database.reset(database);
    if (result != SQLITE_OK)
        return result;
    sqlite3_busy_timeout(database, 3000);
    return run(database, "pragma locking_mode=exclusive; begin exclusive; commit");
}

// A row that isn't what was written any more is damage too, but doesn't hide the others.
int SaveFile::read(SavedWorld& found, const char* order) const {
    const auto count = prepare(m_database.get(), "select count(*) from sqlite_master where name='saved'");
    if (!count || sqlite3_step(count.get()) != SQLITE_ROW)
        return sqlite3_errcode(m_database.get());
    if (sqlite3_column_int(count.get(), 0) == 0)
        return SQLITE_OK;  // it is new
    const std::string text = std::string("select name, bytes, checksum from saved order by name ") + order;
    const auto rows = prepare(m_database.get(), text.c_str());
    if (!rows)
        return sqlite3_errcode(m_database.get());
    bool isWhole = true;
    int result = SQLITE_OK;
    while ((result = sqlite3_step(rows.get())) == SQLITE_ROW) {
        const std::string_view name = bytesOf(rows.get(), 0), bytes = bytesOf(rows.get(), 1);
        if (checksum(name, bytes) == sqlite3_column_int64(rows.get(), 2))
            found[std::string(name)] = bytes;
        else
            isWhole = false;
    }
    return result != SQLITE_DONE ? result : isWhole ? SQLITE_OK : SQLITE_CORRUPT;
}

int SaveFile::putAside() {
    m_database = nullptr;
    m_written.clear();
    const std::string kept = engine::formatText("%s.damaged-%d", m_path, engine::wallSeconds());
    std::error_code error;
    std::filesystem::rename(m_path, kept, error);
    if (error)
        return SQLITE_CORRUPT;
    std::filesystem::remove(m_path + "-journal", error);  // of the damaged one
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
            engine::logInfo("%s: written again", m_path);
        else
            engine::logError("%s: can't be written, and is tried again until it can (%s)", m_path,
                             sqlite3_errstr(result));
    }
    if (isWritten)
        m_written = world;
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
        sqlite3_bind_text(insert.get(), 1, name.data(), static_cast<int>(name.size()), SQLITE_STATIC);
        sqlite3_bind_blob(insert.get(), 2, bytes.data(), static_cast<int>(bytes.size()), SQLITE_STATIC);
        sqlite3_bind_int64(insert.get(), 3, checksum(name, bytes));
        sqlite3_step(insert.get());
        result = sqlite3_reset(insert.get());
    }
    if (result == SQLITE_OK)
        result = run(database, "commit");
    if (result != SQLITE_OK)
        run(database, "rollback");
    return result;
}
