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

// Fills the current set from the files that the search paths find now. A table whose file is missing or wrong
// keeps its rows. `progress` hears of each file, on the calling thread.
void loadAllTables(const std::function<void(std::size_t done, std::size_t all)>& progress = {});
