// Reads the tables that are needed to reach the server: without them a better version couldn't be fetched.
#pragma once

#include "share/include/TableLoader.h"

// As `loadRows`, but first visits the rows of those files that `path` hides on the search paths: its own rows
// replace them, and the shipped rows that it lacks stay.
bool loadLayeredRows(const std::string& path,
                     const std::function<void(const XmlRow& row, bool isHidden)>& visit);
