// What the answers about friends and about their wishes share.
#pragma once

#include "localserver/World.h"

inline std::uint32_t idOf(const Player& player) {
    return static_cast<std::uint32_t>(player.info.playerId);
}
