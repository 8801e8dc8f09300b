// Rows of the tables without which nobody could reach the server and fetch better ones.
#pragma once

#include "share/include/TableLoader.h"

// As `loadRows`, but first come the rows of the files that this one hides on the search paths: what it says
// replaces them, and what it lacks stays as it was shipped.
bool loadLayeredRows(const std::string& path,
                     const std::function<void(const XmlRow& row, bool isHidden)>& visit);
