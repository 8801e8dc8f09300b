// The state of the camp war.
#pragma once

#include <memory>

#include "Classes/core/state/State.h"
#include "Classes/net/records/PvpMessages.h"

// The two pointers are null until the server has sent the data.
inline auto& g_ancient_ruins_info = state<std::unique_ptr<AncientRuinsInitCamp>>();
inline auto& g_ancient_battle_info = state<std::unique_ptr<AncientRuinsBattleInfo>>();
inline auto& g_ancient_battle_progress = state<AncientRuinsBattleProgress>();
