// The resource-key table.
#include "share/include/client_res_config.h"

#include "share/include/LayeredRows.h"

bool client_res_config::LoadConfig(const std::string& path) {
    client_res_config fresh;
    const bool loaded = loadLayeredRows(path, [&fresh](const XmlRow& row, bool) {
        if (row.check(row.has("key") && row.has("value"), "key and value are there"))
            fresh.addRow(row);
    });
    if (loaded)
        *this = std::move(fresh);
    return loaded;
}
