// All data tables of the game, in the order in which they need one another.
#pragma once

// Fills the current set from the files that the search paths find now. A table whose file is missing or wrong
// keeps its rows.
void loadAllTables();
