// A row of a list of people: who is a friend, or would like to be one.
#pragma once

#include "Classes/net/records/SocialRecords.h"
#include "Classes/ui/HeadPlace.h"
#include "Classes/ui/ListRow.h"

class PersonRow : public ListRow {
public:
    using ListRow::ListRow;
    // Without details the number stands for the name.
    void show(std::uint32_t playerId, const FriendDetail* details);

private:
    HeadPlace m_head;
};
