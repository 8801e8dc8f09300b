// The evolution check.
#include "share/include/EvolveFormula.h"

#include <algorithm>
#include <string>

#include "engine/base/log.h"
#include "share/include/CardFormula.h"
#include "share/include/Numbers.h"

using engine::report;

namespace {

// Decides whether a card can evolve, given its level, the player's gold and the cards and items at
// hand. can_evolve stops at the first condition that fails and puts its cause in reason. Card
// needs come from EvolveConfig, get their config id derived from the evolving card, and are then
// matched against the cards at hand, with each card used at most once. The check spends nothing:
// the ids it picks are dropped, and the caller gets the verdict, the cost and the reason.
constexpr std::size_t kMostRequirements = 6;
constexpr std::size_t kConfigIdDigits = 6;

}  // namespace

// Removes the evolving card from the caller's own list before checking, so the list stays shorter
// by that card afterwards.
bool check_for_evolve(int cardId, int configId, int quality, int star, int level, int gold,
                      std::vector<CardData>& cards, const std::vector<ItemData>& items, int& cost,
                      int& reason) {
    if (const auto self = std::ranges::find(cards, static_cast<std::uint32_t>(cardId), &CardData::id);
        self != cards.end())
        cards.erase(self);
    return can_evolve(cardId, configId, quality, star, level, gold, cards, items, cost, reason);
}

// The cost is written after the quality, star and level checks, so a refusal by one of those
// leaves the caller's value in place. A refusal for lack of gold does come with the cost.
bool can_evolve(int cardId, int configId, int quality, int star, int level, int gold,
                const std::vector<CardData>& cards, const std::vector<ItemData>& items, int& cost,
                int& reason) {
    reason = EVOLVE_POSSIBLE;
    const auto refuse = [&reason](EvolveReason why) {
        reason = why;
        return false;
    };
    if (!report(
            quality >= ECQ_BEGIN && quality < ECQ_END && star >= 1 && star <= compute_card_max_star(quality),
            "the card's quality and star can evolve"))
        return refuse(EVOLVE_CARDS_MISSING);
    const int highest = compute_card_max_level(quality, star);
    report(level <= highest, "the card's level is at most its highest");
    // A card has to be at the highest level for its quality and star; a level above that is
    // reported but still goes on.
    if (level < highest)
        return refuse(EVOLVE_LEVEL_TOO_LOW);
    cost = compute_evolve_cost(quality, star, star == compute_card_max_star(quality));
    if (gold < cost)
        return refuse(EVOLVE_GOLD_TOO_LOW);
    // A copy, because the loop below writes a config id into each need, and the shared table must
    // stay as loaded for other cards.
    std::vector<CardLimited> cardNeeds = EvolveConfig::GetInstance()->FindCardLimitedFor(quality, star);
    for (CardLimited& need : cardNeeds)
        GetEvolveCardConfigID(configId, need);
    const auto& itemNeeds = EvolveConfig::GetInstance()->FindItemLimitedFor(quality, star);
    report(cardNeeds.size() + itemNeeds.size() <= kMostRequirements,
           "an evolution has at most 6 requirements");
    std::vector<std::vector<std::uint32_t>> picked;
    // Passing cardId keeps the evolving card from serving as its own material, even if the
    // caller's list still contains it.
    if (!FillCardsForPatterns(cards, cardNeeds, picked, static_cast<std::uint32_t>(cardId)))
        return refuse(EVOLVE_CARDS_MISSING);
    if (!FillItemsForPatterns(items, itemNeeds))
        return refuse(EVOLVE_ITEMS_MISSING);
    return true;
}

void GetEvolveCardConfigID(int configId, CardLimited& requirement) {
    std::string digits = std::to_string(configId).substr(0, kConfigIdDigits);
    digits.resize(std::max<std::size_t>(digits.size(), 2));
    digits[1] = static_cast<char>('0' + std::clamp(requirement.quality, 0, 9));
    requirement.config_id = toInt(std::strtoll(digits.c_str(), nullptr, 10));
}

// A config id or star of 0 in the requirement accepts any value, while the level is a minimum. The
// quality isn't compared here; in can_evolve it is already part of the config id.
bool DoesCardMatchPattern(const CardData& card, const CardLimited& requirement) {
    const auto matches = [](int wanted, std::uint32_t value) {
        return wanted == 0 || static_cast<std::uint32_t>(wanted) == value;
    };
    return matches(requirement.config_id, card.configId) && matches(requirement.star, card.star) &&
           static_cast<std::uint32_t>(requirement.level) <= card.level;
}

// Picks the matching card with the lowest level, so that stronger cards are kept back. On a tie
// the first one stays, and no match gives end().
CardChoice::const_iterator FindOneMatchedCard(const CardChoice& cards, const CardLimited& requirement) {
    auto best = cards.end();
    for (auto card = cards.begin(); card != cards.end(); ++card)
        if (DoesCardMatchPattern(**card, requirement) &&
            (best == cards.end() || (*card)->level < (*best)->level))
            best = card;
    return best;
}

// Serves the requirements in order, so a card that suits two of them goes to the earlier one. One
// list of ids per requirement is appended to picked, even when cards run short, in which case that
// list is incomplete and the result is false. An evolving id of 0 excludes no card.
bool FillCardsForPatterns(const std::vector<CardData>& cards, const std::vector<CardLimited>& requirements,
                          std::vector<std::vector<std::uint32_t>>& picked, std::uint32_t evolving) {
    // Holds pointers into the caller's vector, so the picks below can erase from this list without
    // copying or changing the cards themselves.
    CardChoice left;  // cards that meet a requirement and aren't picked yet
    for (const CardData& card : cards)
        if ((evolving == 0 || card.id != evolving) &&
            std::ranges::any_of(requirements, [&card](const CardLimited& requirement) {
                return DoesCardMatchPattern(card, requirement);
            }))
            left.push_back(&card);
    bool complete = true;
    for (const CardLimited& requirement : requirements) {
        auto& ids = picked.emplace_back();
        for (int i = 0; i < requirement.count; ++i) {
            const auto card = FindOneMatchedCard(left, requirement);
            if (card == left.end()) {
                complete = false;
                break;
            }
            ids.push_back((*card)->id);
            // The id has to be taken before this, as erasing invalidates the iterator.
            left.erase(card);
        }
    }
    return complete;
}

// A single entry must cover the whole count: two entries of 3 don't meet a need for 5.
bool DoesItemMatchPattern(const ItemData& item, const ItemLimited& requirement) {
    report(requirement.config_id != 0, "an item requirement names an item");
    return item.itemId == requirement.config_id && requirement.count <= item.count;
}

// With no item requirements the result is true, even for an empty bag.
bool FillItemsForPatterns(const std::vector<ItemData>& items, const std::vector<ItemLimited>& requirements) {
    return std::ranges::all_of(requirements, [&items](const ItemLimited& requirement) {
        return std::ranges::any_of(
            items, [&requirement](const ItemData& item) { return DoesItemMatchPattern(item, requirement); });
    });
}
