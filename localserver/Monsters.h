// The monsters of a stage and what they drop.
#pragma once

#include <string>

#include "localserver/battle/Fight.h"
#include "share/include/BattleConfig.h"

// Adds the monsters of a wave to the battle, as strong as the stage's table says.
void addMonsters(BattleSetup& setup, const S_BattleConfig& stage, std::uint32_t wave);

// Draws what each monster of the wave drops when it is defeated. `config` is the folder of the tables.
void drawDrops(BattleSetup& setup, const S_BattleConfig& stage, std::uint32_t wave,
               const std::string& config);
