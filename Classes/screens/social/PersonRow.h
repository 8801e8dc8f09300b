// A row for a player, in the lists of friends and of friend requests.
#pragma once

#include "Classes/net/records/SocialRecords.h"
#include "Classes/ui/HeadPlace.h"
#include "Classes/ui/ListRow.h"

class PersonRow : public ListRow {
public:
    using ListRow::ListRow;
    // Without `details` the id is shown instead of the name.
    void show(std::uint32_t playerId, const FriendDetail* details);

private:
    HeadPlace m_head;
};
