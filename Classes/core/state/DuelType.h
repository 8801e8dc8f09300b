// With whom a friendly battle is fought.
#pragma once

enum DuelType { DUEL_FRIEND, DUEL_STRANGER };
