// Friends, and the players who can be asked to help in the next battle.
#include "Classes/core/state/FriendState.h"

#include <algorithm>

FriendDetail* findFriend(std::uint32_t playerId) {
    const auto found = std::ranges::find(g_friendList.friends, playerId, &FriendDetail::playerId);
    return found == g_friendList.friends.end() ? nullptr : &*found;
}

bool HelperState::checkIsRandom(std::uint32_t playerId) const {
    return std::ranges::find(m_randomList, playerId, &FriendDetail::playerId) != m_randomList.end();
}

void HelperState::remove(std::uint32_t playerId) {
    auto& list = checkIsRandom(playerId) ? m_randomList : m_friendList;
    const auto helper = std::ranges::find(list, playerId, &FriendDetail::playerId);
    if (helper != list.end())
        list.erase(helper);
}
