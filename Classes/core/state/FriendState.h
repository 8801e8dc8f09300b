// Friends, and who may be asked to help in the next battle.
#pragma once

#include <vector>

#include "Classes/core/state/State.h"
#include "Classes/net/records/SocialRecords.h"

struct FriendState {
    FriendsList requests;    // of others to become friends
    FriendDetail selected;   // the friend whose page is shown
    int battleType = 0;      // of a friendly battle: 0 with a friend, 1 with anybody else
    int battlePlayerId = 0;  // who is challenged
};
inline FriendState& friendState() {
    return state<FriendState>();
}

struct HelperState {
    std::vector<FriendDetail> m_friendList, m_randomList;
};
inline HelperState& helperState() {
    return state<HelperState>();
}
