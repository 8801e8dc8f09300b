// The chosen server and how far the way into the game has come.
#pragma once

#include <string>

#include "Classes/core/Colours.h"
#include "Classes/core/state/State.h"

struct LoginState {
    int CurrentServerId = 0;
    // The chosen server, as the title shows it and the connection uses it.
    std::string address;
    unsigned port = 0;
    std::string serverName;
    std::string statusName;
    engine::Color statusColor = colours::good;
    bool m_enterBackGround = false;  // the next login connects anew first
    bool gotServerList = false;      // an answer of the list service was read
    bool noticeShown = false;        // the notice board on the title; it opens once a run
    bool activitiesShown = false;    // the same on the home page
    int selectRoleId = 0;            // the starter hero of a new player

    // The chosen server and what a run shows once stay.
    void forgetAccount() { selectRoleId = 0; }
};
inline LoginState& loginState() {
    return state<LoginState>();
}
