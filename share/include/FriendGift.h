// What friends may ask each other for ("friend_gift.xml").
#pragma once

#include <map>
#include <string>

#include "share/include/TableSet.h"

struct S_FriendGift {
    static constexpr int kCardFragment = 2;  // gifts of this type have a card's id, other gifts an item's id

    int id = 0, type = 0, count = 0, quality = 0;
};

class FriendGift : public Table<FriendGift> {
public:
    bool LoadFriendGift(const std::string& path);
    const S_FriendGift* FindFriendGift(int id) const;
    const std::map<int, S_FriendGift>& getAllGift() const { return m_gifts; }

private:
    std::map<int, S_FriendGift> m_gifts;
};
