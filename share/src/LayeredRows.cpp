// Reads a table's file, and before it the files of the same name that it hides.
#include "share/include/LayeredRows.h"

#include <algorithm>

#include "engine/base/files.h"

bool loadLayeredRows(const std::string& path,
                     const std::function<void(const XmlRow& row, bool isHidden)>& visit) {
    const auto paths = engine::allPaths(std::string_view(path).substr(path.find_last_of('/') + 1));
    const auto own = std::ranges::find(paths, path);
    for (auto hidden = paths.end(); own != paths.end() && --hidden != own;)
        loadRows(*hidden, [&](const XmlRow& row) { visit(row, true); });
    return loadRows(path, [&](const XmlRow& row) { visit(row, false); });
}
