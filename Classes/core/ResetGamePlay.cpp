// Resets everything that belongs to an account.
#include "Classes/core/ResetGamePlay.h"

#include "Classes/core/MailManager.h"
#include "Classes/core/PlayerState.h"
#include "Classes/core/Rewards.h"
#include "Classes/core/ServerRecord.h"
#include "Classes/core/TeamManager.h"
#include "Classes/core/hooks/BattleHooks.h"
#include "Classes/core/state/State.h"

// Clears the managers, the battle, the team and the feature states, then sets the plain globals
// back to their defaults.
void ResetGamePlay() {
    ResetHolder();
    my_equip_data_manager.Clean();
    battleHooks().resetBattle();
    g_team_manager = {};
    ServerRecord::GetInstance()->clear();
    MailManager::GetInstance()->clearMailManager();
    forgetAccountStates();
    const auto forget = [](auto&... values) { ((values = {}), ...); };
    forget(g_my_player_info, g_my_team_by_pos, g_my_team, g_my_battle_array, g_canChangeName);
    // The album's list is private to `Rewards.cpp`, so `forget` can't reach it and an empty list
    // is handed over instead.
    ResetActiveCards({});
}
