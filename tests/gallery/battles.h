// The gallery's page of battles.
#pragma once

#include "Classes/core/names.h"
#include "engine/node.h"

void showBattles(Layer& page);
