// Writes a battle record as text, for the developers' log of battles.
#pragma once

#include <string>

#include "Classes/net/records/BattleRecord.h"

std::string textOf(const BattleProgress& record);
