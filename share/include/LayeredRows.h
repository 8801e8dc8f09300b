// Reads a table from all its files, so that a faulty download can't lose rows needed to reach the server.
#pragma once

#include "share/include/TableLoader.h"

// Like `loadRows`, but first visits the rows (`isHidden`) of files of that name later on the search paths. So
// rows of `path` replace theirs, and rows that only they have are kept.
bool loadLayeredRows(const std::string& path,
                     const std::function<void(const XmlRow& row, bool isHidden)>& visit);
