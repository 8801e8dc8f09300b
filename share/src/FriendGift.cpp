// What friends may ask each other for.
#include "share/include/FriendGift.h"

#include "share/include/TableLoader.h"

// Loads the gifts by id on top of a copy of the current ones, so gifts that the file lacks stay
// and repeated ids are overwritten. A failed load changes nothing.
bool FriendGift::LoadFriendGift(const std::string& path) {
    std::map<int, S_FriendGift> gifts = m_gifts;
    const bool loaded = loadRows(path, [&gifts](const XmlRow& row) {
        const int id = row.integer("id");
        gifts[id] = {id, row.integer("type"), row.integer("count"), row.integer("quality")};
    });
    if (loaded)
        m_gifts = std::move(gifts);
    return loaded;
}

const S_FriendGift* FriendGift::FindFriendGift(int id) const {
    const auto gift = m_gifts.find(id);
    return gift == m_gifts.end() ? nullptr : &gift->second;
}
