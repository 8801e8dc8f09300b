// Decides which cards and gear are so valuable that the player is asked before they are used up.
#pragma once

#include <cstdint>

enum class UseUp { sellCard, consumeCard, exchangeCard, sellEquip, feedEquip, forgeEquip };

bool isPrecious(std::uint32_t id, UseUp use);
// For the standard algorithms: `std::ranges::any_of(selected, preciousTo(UseUp::sellCard))`.
inline auto preciousTo(UseUp use) {
    return [use](std::uint32_t id) { return isPrecious(id, use); };
}
