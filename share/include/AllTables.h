// All data tables of the game, each after the tables that it needs.
#pragma once

#include <cstddef>
#include <functional>
#include <span>
#include <string>
#include <string_view>

struct TableFile {
    const char* name;
    bool isNeeded;  // an error is logged if no usable file is found
    bool (*load)(const std::string& path);
    std::string_view (*bytes)();  // the table's memory, to check that a refused file changes nothing
};

std::span<const TableFile> allTableFiles();

// Loads one table into `TableSet::current()`. If the first file of that name on the search paths is unusable,
// such as a damaged download, loads the next one.
bool loadTable(std::string_view fileName);

// Fills `TableSet::current()` from the files that the search paths find now. A table that has no usable file
// keeps its rows. Calls `progress` after each file.
void loadAllTables(const std::function<void(std::size_t done, std::size_t all)>& progress = {});
