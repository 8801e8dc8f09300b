// The file in which a world outlives its server. Nothing that happens to it ends the server: whatever is
// wrong is told in one line, and the game goes on.
#pragma once

#include <limits>
#include <memory>
#include <string>

#include "localserver/World.h"

struct sqlite3;

class SaveFile {
public:
    explicit SaveFile(const std::string& folder);
    ~SaveFile();

    // Opens the file, or makes it, and tells what is there. Until the end no other server uses it. A damaged
    // file is put aside. What can still be read of it goes on in a new one, and so does the rest as it was in
    // the file's copy, which is at most a minute older.
    SavedWorld load();
    // Writes what has changed, all of it or nothing. What couldn't be written is tried again the next time;
    // false then.
    bool write(const SavedWorld& world);

private:
    struct Close {
        void operator()(sqlite3* database) const;
    };
    using Database = std::unique_ptr<sqlite3, Close>;

    static int open(const std::string& path, Database& database);
    int open();
    bool addCopied(SavedWorld& found) const;
    int writeChanges(const SavedWorld& world);
    void copy();
    int putAside();

    const std::string m_path, m_copyPath;
    Database m_database;  // null: this world will be forgotten
    SavedWorld m_written;
    bool m_isFailing = false;
    bool m_isCopied = false;  // as it is now
    double m_copiedAt = std::numeric_limits<double>::lowest();
};
