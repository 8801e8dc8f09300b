// The opponent of a friendly battle.
#pragma once

enum DuelType { DUEL_FRIEND, DUEL_STRANGER };
