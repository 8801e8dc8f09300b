// Friends, and who may be asked to help in the next battle.
#pragma once

#include <functional>
#include <vector>

#include "Classes/core/state/DuelType.h"
#include "Classes/core/state/State.h"
#include "Classes/net/records/PvpMessages.h"
#include "Classes/net/records/SocialRecords.h"

inline FriendsList& g_friendList = state<FriendsList>();
FriendDetail* findFriend(std::uint32_t playerId);  // null when he is none
inline auto& g_giveAndRecivePowerInfo = state<RemainGiveReceiveFriendPowerCount>();

struct FriendState {
    FriendsList requests;             // of others to become friends
    std::uint32_t selectedId = 0;     // the friend whose page is shown
    unsigned page = 1;                // of the list of friends
    std::function<void()> powerCame;  // from a friend, while his row may be in sight
    int battleType = DUEL_FRIEND;     // of a friendly battle
    int battlePlayerId = 0;           // who is challenged
    ResPVPFormat battleTeam;          // his, as the page before the battle has shown it
    std::uint32_t battlesLeft = 0;    // today
};
inline FriendState& friendState() {
    return state<FriendState>();
}

// What the player looks for among the gifts that he may wish for.
struct WishState {
    unsigned page = 1;
    // Kinds 1 to 3, then qualities 1 to 5.
    std::vector<bool> filter = std::vector<bool>(8, true);
};
inline WishState& wishState() {
    return state<WishState>();
}

// Who helps leaves his list after the battle.
struct HelperState {
    std::vector<FriendDetail> m_friendList, m_randomList;
    bool is_returnIn = false;     // back from the formation: the same people are shown again
    bool isRandomFriend = false;  // who has helped is no friend yet

    bool isEmpty() const { return m_friendList.empty() && m_randomList.empty(); }
    bool checkIsRandom(std::uint32_t playerId) const;
    void remove(std::uint32_t playerId);
};
inline HelperState& helperState() {
    return state<HelperState>();
}
