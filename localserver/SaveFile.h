// The file in which a world outlives its server. Nothing that happens to it ends the server: whatever is
// wrong is told in one line, and the game goes on.
#pragma once

#include <memory>
#include <string>

#include "localserver/World.h"

struct sqlite3;

class SaveFile {
public:
    explicit SaveFile(const std::string& folder);
    ~SaveFile();

    // Opens the file, or makes it, and tells what is there. Until the end no other server uses it. A damaged
    // file is put aside, and what can still be read of it goes on in a new one.
    SavedWorld load();
    // Writes what has changed, all of it or nothing. What couldn't be written is tried again the next time;
    // false then.
    bool write(const SavedWorld& world);

private:
    struct Close {
        void operator()(sqlite3* database) const;
    };

    int open();
    int read(SavedWorld& found, const char* order) const;
    int writeChanges(const SavedWorld& world);
    int putAside();

    const std::string m_path;
    std::unique_ptr<sqlite3, Close> m_database;  // null: this world will be forgotten
    SavedWorld m_written;
    bool m_isFailing = false;
};
