// Reads the tables that are needed to reach the server: without them a better version couldn't be fetched.
#pragma once

#include "share/include/TableLoader.h"

// Like `loadRows`, but first visits the rows (`isHidden`) of files of that name later on the search paths. So
// rows of `path` replace theirs, and rows that only they have are kept.
bool loadLayeredRows(const std::string& path,
                     const std::function<void(const XmlRow& row, bool isHidden)>& visit);
