// The entries marked in a list, up to a maximum. When the maximum is reached, the unmarked rows show a lock.
#pragma once

#include <algorithm>
#include <cstdint>
#include <set>

#include "Classes/core/CardLists.h"
#include "Classes/ui/ListRow.h"

// Removes the ids that aren't listed any more: what the player has chosen may have been sold meanwhile.
inline void keepListed(std::set<std::uint32_t>& chosen, const IdList& list) {
    std::erase_if(chosen, [&list](std::uint32_t id) { return std::ranges::find(list, id) == list.end(); });
}

struct Marks {
    std::set<std::uint32_t> ids;
    std::size_t most = 5;

    // Marks or unmarks the entry. False if it can't be marked, since the maximum is reached.
    bool toggle(std::uint32_t id) {
        if (ids.erase(id) > 0)
            return true;
        return ids.size() < most && ids.insert(id).second;
    }
    void show(ListRow& row, std::uint32_t id, const char* markName) const {
        row.setShown(markName, ids.contains(id));
        row.setShown("lock", !ids.contains(id) && ids.size() >= most);
    }
};
