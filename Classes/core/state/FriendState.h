// Friends, and the players who can be asked to help in the next battle.
#pragma once

#include <functional>
#include <vector>

#include "Classes/core/state/DuelType.h"
#include "Classes/core/state/State.h"
#include "Classes/net/records/PvpMessages.h"
#include "Classes/net/records/SocialRecords.h"

inline FriendsList& g_friendList = state<FriendsList>();
FriendDetail* findFriend(std::uint32_t playerId);  // null: no friend, or only his id is known
inline auto& g_giveAndRecivePowerInfo = state<RemainGiveReceiveFriendPowerCount>();

struct FriendState {
    FriendsList requests;             // friend requests from other players
    std::uint32_t selectedId = 0;     // the friend whose page is shown
    unsigned page = 1;                // of the list of friends
    std::function<void()> powerCame;  // called when a friend gives power, so that the open page shows it
    int battleType = DUEL_FRIEND;     // a `DuelType`: whether the challenged player is a friend or a stranger
    int battlePlayerId = 0;           // id of the challenged player
    ResPVPFormat battleTeam;          // the challenged player's team
    std::uint32_t battlesLeft = 0;    // friendly battles left today
};
inline FriendState& friendState() {
    return state<FriendState>();
}

// The state of the page where the player wishes for gifts.
struct WishState {
    unsigned page = 1;
    // Which gifts are listed: kinds 1 to 3, then qualities 1 to 5.
    std::vector<bool> filter = std::vector<bool>(8, true);
};
inline WishState& wishState() {
    return state<WishState>();
}

// The players offered as helpers. A helper is removed after a battle in which he has helped.
struct HelperState {
    std::vector<FriendDetail> m_friendList, m_randomList;
    bool is_returnIn = false;     // back from the formation: shows the same helpers again
    bool isRandomFriend = false;  // the last helper isn't a friend yet

    bool isEmpty() const { return m_friendList.empty() && m_randomList.empty(); }
    bool checkIsRandom(std::uint32_t playerId) const;
    void remove(std::uint32_t playerId);
};
inline HelperState& helperState() {
    return state<HelperState>();
}
