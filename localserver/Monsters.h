// Who waits on a stage, and what they leave behind.
#pragma once

#include <string>

#include "localserver/battle/Fight.h"
#include "share/include/BattleConfig.h"

// Lets the monsters of a wave enter the battle, as strong as the stage has them.
void meet(BattleSetup& setup, const S_BattleConfig& stage, std::uint32_t wave);

// Decides what each of them would drop. `config` is the folder of the tables.
void fillPockets(BattleSetup& setup, const S_BattleConfig& stage, std::uint32_t wave,
                 const std::string& config);
