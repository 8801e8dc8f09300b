// All data tables of the game, in the order in which they need one another.
#pragma once

#include <cstddef>
#include <functional>
#include <span>
#include <string>
#include <string_view>

struct TableFile {
    const char* name;
    bool isNeeded;  // its absence is worth a line in the log
    bool (*load)(const std::string& path);
    std::string_view (*bytes)();  // the table object as it lies in memory: a refused file leaves it alone
};

std::span<const TableFile> allTableFiles();

// Fills one table of the current set. Where the search paths find several files of its name, a wrong one,
// such as a damaged download, leaves its place to the next.
bool loadTable(std::string_view fileName);

// Fills the current set from the files that the search paths find now. A table that has no usable file keeps
// its rows. `progress` hears of each file, on the calling thread.
void loadAllTables(const std::function<void(std::size_t done, std::size_t all)>& progress = {});
