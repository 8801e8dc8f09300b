// The chosen server, and how far the login has come.
#pragma once

#include <string>

#include "Classes/core/Colours.h"
#include "Classes/core/state/State.h"

struct LoginState {
    int CurrentServerId = 0;
    // The chosen server, as the title shows it, and its address.
    std::string address;
    unsigned port = 0;
    std::string serverName;
    std::string statusName;
    engine::Color statusColor = colours::good;
    bool m_enterBackGround = false;  // the game was in the background: the title reconnects first
    bool gotServerList = false;      // the list service has answered
    bool noticeShown = false;        // the notice board on the title has been shown; once a run
    bool activitiesShown = false;    // the board of activities was shown or, at low levels, skipped
    int selectRoleId = 0;            // the starter hero of a new player

    // Keeps the chosen server, and the marks of what has been shown in this run.
    void forgetAccount() { selectRoleId = 0; }
};
inline LoginState& loginState() {
    return state<LoginState>();
}
