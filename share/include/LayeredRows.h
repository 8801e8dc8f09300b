// Reads a table's older files too, so that a faulty download can't lose rows needed to reach the server.
#pragma once

#include "share/include/TableLoader.h"

// Like `loadRows`, but first visits the rows of files with the same name that come later on the search paths,
// with `isHidden` set. The rows of `path` come last, so that they can replace hidden rows with the same key.
bool loadLayeredRows(const std::string& path,
                     const std::function<void(const XmlRow& row, bool isHidden)>& visit);
