// What a hero becomes by evolving, and what that takes.
#include "Classes/ui/Evolution.h"

#include "Classes/core/PlayerState.h"

// Gathers in one record what a hero evolves into, the price, the materials and whether the player
// can do it now. A hero whose kind isn't in the table returns early, with the other fields at
// their defaults. The matching of cards and the final check work on the same copy of the player's
// cards.
Evolution evolutionOf(const CardData& card) {
    Evolution result{.now = CardConfig::GetInstance()->FindCardConfig(static_cast<int>(card.configId))};
    if (!result.now)
        return result;
    const int kind = result.now->m_id, quality = result.now->m_quality, star = static_cast<int>(card.star);
    int nextId = kind;
    result.nextStar = star;
    // Kind and star go in with their present values and are changed in place. If both come back
    // unchanged, there is no further evolution, and the price stays 0.
    next_configid_star(nextId, result.nextStar, quality, star, kind);
    result.next = CardConfig::GetInstance()->FindCardConfig(nextId);
    result.isLast = nextId == kind && result.nextStar == star;
    if (!result.isLast)
        result.price = compute_evolve_cost(quality, star, star == compute_card_max_star(quality));

    const EvolveConfig& table = *EvolveConfig::GetInstance();
    result.items = table.FindItemLimitedFor(quality, star);
    std::vector<CardLimited> wanted = table.FindCardLimitedFor(quality, star);
    // Adapts each need to this hero's kind, which must happen before the cards are matched.
    for (CardLimited& need : wanted)
        GetEvolveCardConfigID(kind, need);
    const std::vector<CardData> cards = my_card_data_manager.GetAllItemCopy();
    std::vector<std::vector<std::uint32_t>> found;
    FillCardsForPatterns(cards, wanted, found, card.id);
    for (std::size_t i = 0; i < wanted.size(); ++i)
        result.cards.push_back({.wanted = wanted[i], .found = std::move(found[i])});

    // This local price only receives the check's output and is dropped; `result.price` keeps the
    // value from above.
    int price = 0, reason = EVOLVE_POSSIBLE;
    can_evolve(static_cast<int>(card.id), kind, quality, star, static_cast<int>(card.level),
               g_my_player_info.gold, cards, my_item_data_manager.GetAllItemCopy(), price, reason);
    result.reason = static_cast<EvolveReason>(reason);
    return result;
}
