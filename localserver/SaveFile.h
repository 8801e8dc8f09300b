// The save file of the world, an SQLite database. Its faults never stop the server: they are logged, and the
// game goes on.
#pragma once

#include <memory>
#include <string>

#include "localserver/World.h"

struct sqlite3;

class SaveFile {
public:
    explicit SaveFile(const std::string& folder);
    ~SaveFile();

    // Opens or creates the file, locks it against other servers and returns its content. A damaged file is
    // renamed, and the game goes on from its copy, which is written once a minute and at the server's end.
    SavedWorld load();
    // Writes all rows that have changed, in one transaction. Returns false if that fails; the next call tries
    // again. Does nothing if the file can't be used.
    bool write(const SavedWorld& world);

private:
    struct Close {
        void operator()(sqlite3* database) const;
    };
    using Database = std::unique_ptr<sqlite3, Close>;

    int open();
    int writeChanges(const SavedWorld& world);
    void copy();

    const std::string m_path, m_copyPath;
    Database m_database;  // null: the file can't be used, and nothing is saved
    SavedWorld m_written;
    double m_nextCopy = 0;
};
