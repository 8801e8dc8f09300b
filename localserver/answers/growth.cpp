// Feeding, evolving and training cards, and exchanging what two cards have learned.
#include <algorithm>

#include "localserver/Answers.h"
#include "localserver/Trade.h"
#include "share/include/EvolveFormula.h"
#include "share/include/GlobalConfig.h"
#include "share/include/TrainConfig.h"
#include "share/include/TransformCost.h"
#include "share/include/VIPConfig.h"

namespace {

constexpr std::size_t kMostMaterials = 5;

// Keeps a negative number from becoming a huge unsigned one: -1 is sent as 0, not as 4294967295.
std::uint32_t balance(int value) {
    return static_cast<std::uint32_t>(std::max(0, value));
}

// --- feeding

bool canEat(const Player& player, const CardData& card, const S_CardConfig& kind,
            const std::vector<std::uint32_t>& meal) {
    // A meal has one to five cards, and neither the eating card nor a member of the team may be
    // among them. A card at the highest level for its quality and star can't eat until an
    // evolution raises that level.
    return !meal.empty() && meal.size() <= kMostMaterials &&
           std::ranges::none_of(meal,
                                [&](std::uint32_t id) { return id == card.id || isInTeam(player, id); }) &&
           static_cast<int>(card.level) < compute_card_max_level(kind.m_quality, static_cast<int>(card.star));
}

// The player's VIP bonus is applied to each eaten card, not to the sum. Ids without a card or
// without a configuration add nothing.
long long experienceOf(Player& player, const std::vector<std::uint32_t>& meal) {
    long long sum = 0;
    for (const std::uint32_t id : meal)
        if (const CardData* card = findCard(player, id))
            if (const S_CardConfig* kind = kindOf(*card))
                sum += VIPConfig::GetInstance()->RaiseExperience(
                    player.info.vipExp,
                    compute_strengthen_exp_contribution(static_cast<int>(card->quality),
                                                        static_cast<int>(card->level), kind->m_extra_exp));
    return sum;
}

void strengthen(World&, Session& session, const Message& message) {
    const auto request = message.as<Strengthen>();
    Player& player = *session.player;
    const std::vector<std::uint32_t>& meal = request.materialCardIds;
    CardData* card = findCard(player, request.cardId);
    const S_CardConfig* kind = card ? kindOf(*card) : nullptr;

    StrengthenResult reply;
    // Comes before the other checks, because this refusal has a result of its own; the others
    // leave the reply as it was created.
    if (fightsInCampWar(player, meal)) {
        reply.result = reply.inCampWar;
    } else if (kind && canEat(player, *card, *kind, meal)) {
        // The price depends on the number of eaten cards and on the level before the meal.
        const int price = compute_strengthen_cost(static_cast<int>(meal.size()),
                                                  static_cast<int>(card->level), kind->m_quality);
        const long long most = compute_card_max_exp(kind->m_quality, static_cast<int>(card->star));
        // Must be worked out before `take` uses up the meal, while `experienceOf` can still find
        // the cards. What exceeds the limit is lost: with a limit of 1000, a card at 900 that eats
        // 300 ends at 1000.
        const long long experience = std::min(most, card->exp + experienceOf(player, meal));
        if (take(player, {.gold = price, .cards = meal}) == Lack::nothing) {
            grow(*card, static_cast<std::uint32_t>(experience));
            reply = {.success = 1, .card = *card, .consumedCardIds = meal};
        }
    }
    // Set after the reply may have been replaced as a whole, and also on a refusal, so the client
    // learns the current gold in both cases.
    reply.gold = balance(player.info.gold);
    session.send(e_command::strengthenResult, reply);
}

// --- evolving

// The cost of the card's next evolution; `nullopt` if the card can't evolve now.
std::optional<Cost> priceOfEvolution(Player& player, const CardData& card, const S_CardConfig& kind) {
    const int id = static_cast<int>(card.id), star = static_cast<int>(card.star);
    // Also the cards that fight in the camp war: if one of them is picked, the evolution is refused. Picking
    // another card instead would use up one that the client hasn't named to the player.
    std::vector<CardData> cards;
    // `can_evolve` and `FillCardsForPatterns` work on plain lists, so the player's cards and items
    // are copied. Nothing is spent here; the caller pays the returned cost.
    for (const auto& [cardId, owned] : player.cards)
        cards.push_back(owned);
    std::vector<ItemData> items;
    for (const auto& [itemId, count] : player.items)
        items.push_back({.itemId = itemId, .count = count});
    int gold = 0, reason = 0;
    if (!can_evolve(id, kind.m_id, kind.m_quality, star, static_cast<int>(card.level), player.info.gold,
                    cards, items, gold, reason))
        return {};

    Cost cost{.gold = gold};
    const EvolveConfig& needs = *EvolveConfig::GetInstance();
    for (const ItemLimited& item : needs.FindItemLimitedFor(kind.m_quality, star))
        cost.items.push_back({.itemId = item.config_id, .count = item.count});
    // A copy of its own, because `GetEvolveCardConfigID` adapts each need to the kind of card that
    // evolves.
    std::vector<CardLimited> wanted = needs.FindCardLimitedFor(kind.m_quality, star);
    for (CardLimited& need : wanted)
        GetEvolveCardConfigID(kind.m_id, need);
    std::vector<std::vector<std::uint32_t>> picked;
    FillCardsForPatterns(cards, wanted, picked, card.id);
    // The cards come in groups, but a `Cost` has one flat list: {1, 2} and {3} become 1, 2, 3.
    for (const auto& ids : picked)
        cost.cards.insert(cost.cards.end(), ids.begin(), ids.end());
    return cost;
}

// Turns the card into its next form in place, so its id and training stay. Quality and star must
// be set before `grow`, which works out the card anew from the same experience: experience above
// the old highest level can count now.
void become(CardData& card, const S_CardConfig& next, int star) {
    card.configId = static_cast<std::uint32_t>(next.m_id);
    card.quality = static_cast<std::uint32_t>(next.m_quality);
    card.star = static_cast<std::uint32_t>(star);
    for (std::size_t i = 0; i < next.m_skills.size(); ++i) {
        // Skills that the card has keep their levels and only get new ids; an added one starts at
        // the configured level. With levels 5 and 3 and a next form of three skills, the card ends
        // with 5, 3 and the configured level of the third.
        if (i == card.skills.size())
            card.skills.push_back({.skillLevel = static_cast<std::uint32_t>(next.m_skills[i].level)});
        card.skills[i].skillId = static_cast<std::uint32_t>(next.m_skills[i].id);
    }
    grow(card, card.exp);
}

void evolve(World&, Session& session, const Message& message) {
    Player& player = *session.player;
    CardData* card = findCard(player, message.as<Evolve>().cardId);
    const S_CardConfig* kind = card ? kindOf(*card) : nullptr;
    EvolveResult reply;
    if (kind) {
        const int star = static_cast<int>(card->star);
        int nextId = 0, nextStar = 0;
        next_configid_star(nextId, nextStar, kind->m_quality, star, kind->m_id);
        const S_CardConfig* next = CardConfig::GetInstance()->FindCardConfig(nextId);
        // A card in its last form gets its own id and star back. Both must be equal: the same id
        // with a higher star is still an evolution.
        const bool isLast = nextId == kind->m_id && nextStar == star;
        const auto cost = next && !isLast ? priceOfEvolution(player, *card, *kind) : std::nullopt;
        // `take` comes last, so that nothing is spent if there is no cost or a picked card fights
        // in the camp war.
        if (cost && !fightsInCampWar(player, cost->cards) && take(player, *cost) == Lack::nothing) {
            become(*card, *next, nextStar);
            player.cardRecord.insert(card->configId);
            // Built after the payment, so `countsOf` tells what is left of the items.
            reply = {.success = 1,
                     .card = *card,
                     .consumedCardIds = {cost->cards.begin(), cost->cards.end()},
                     .itemCounts = countsOf(player, cost->items)};
        }
    }
    reply.gold = balance(player.info.gold);
    session.send(e_command::evolveResult, reply);
}

// --- training

using enum TrainCardResult::Verdict;

// Lets `train` and `tradeGrowth` reach the three levels by number. The order must match the
// training slots, since slot n uses entry n - 1.
std::uint32_t CardData::*const kTrainLevels[] = {&CardData::trainLevel1, &CardData::trainLevel2,
                                                 &CardData::trainLevel3};

TrainCardResult::Verdict train(Player& player, CardData& card, const TrainCard& request,
                               TrainCardResult& reply) {
    const TrainConfig& table = *TrainConfig::GetInstance();
    // The range must be checked before the slot is used as an index into `kTrainLevels`.
    if (request.trainSlot < TRAIN_LIFE || request.trainSlot > TRAIN_MAGIC_ATTACK ||
        static_cast<int>(card.level) < GlobalConfig::GetInstance()->FindByKeyAsInt("min_train_level"))
        return TrainCardResult::refused;
    const auto attribute = static_cast<e_TrainAttr>(request.trainSlot);
    // A reference into the card, so raising `level` at the end changes the card itself.
    std::uint32_t& level = card.*kTrainLevels[request.trainSlot - 1];
    const S_TrainLevelConfig* next = table.FindTrainLevelConfig(static_cast<int>(level) + 1);
    // Training can't get ahead of the card's own level: on a card of level 12, an attribute
    // trained to 12 has the same scale as the cap and is refused. The small margin keeps rounding
    // from letting equal scales pass as different.
    const bool isAtItsCap = table.GetTrainScale(attribute, static_cast<int>(level)) >=
                            table.GetTrainScale(attribute, static_cast<int>(card.level)) - 0.00001;
    S_TrainResult result;
    // `next` is null when the table has no higher training level. It must be checked before
    // `BuildTrainResult`, which fills in the costs and the outcome.
    if (!next || isAtItsCap ||
        !next->BuildTrainResult(static_cast<e_TrainType>(request.trainType), attribute, result))
        return TrainCardResult::refused;
    const Cost cost{.gold = result.gold,
                    .gems = result.token,
                    .items = {{.itemId = result.bookId, .count = result.bookCount}}};
    // The outcome is already settled, but the price is due either way: an unlucky attempt costs as
    // much as `result` says and leaves the level as it is.
    if (take(player, cost) != Lack::nothing)
        return TrainCardResult::refused;
    reply.itemId = static_cast<std::uint32_t>(result.bookId);
    reply.itemCount = balance(countOf(player, result.bookId));
    level += result.success;
    return result.success ? trained : unlucky;
}

// --- exchanging what two cards have learned

// Exchanges experience, skill levels and training of two cards. Experience above a card's highest level is
// kept: it counts after the card has evolved.
void tradeGrowth(CardData& first, CardData& second) {
    for (const auto level : kTrainLevels)
        std::swap(first.*level, second.*level);
    // Swaps by position and only where both cards have a skill; the skills themselves stay. With
    // three skills against two, the third keeps its level.
    for (std::size_t i = 0; i < std::min(first.skills.size(), second.skills.size()); ++i)
        std::swap(first.skills[i].skillLevel, second.skills[i].skillLevel);
    // Saved first, since the next line overwrites it. `grow` runs for both cards, because the same
    // experience can mean another level on a card of another quality or star.
    const std::uint32_t experience = first.exp;
    grow(first, second.exp);
    grow(second, experience);
}

bool canTrade(const CardData* card) {
    return card && card->quality >= ECQ_PURPLE &&
           CardConfig::GetInstance()->isCardAbleToTransform(static_cast<int>(card->configId));
}

void transform(World&, Session& session, const Message& message) {
    const auto request = message.as<AckTranslateCardAttr>();
    Player& player = *session.player;
    CardData *first = findCard(player, request.hero1.id), *second = findCard(player, request.hero2.id);
    AckTranslateCardAttr reply{.result = 1};
    // The same card twice is refused, and so are two unknown ids, which are both null. `canTrade`
    // also checks for null, so the cards can be read for the price below.
    if (first != second && canTrade(first) && canTrade(second)) {
        const int price = compute_transform_cost(*first, *second);  // -1: no price for these cards
        // A price of 0 is valid; only a negative one stops the exchange. The cards change only
        // after the payment has succeeded.
        if (price >= 0 && take(player, {.gems = price}) == Lack::nothing) {
            tradeGrowth(*first, *second);
            reply = {.result = 0, .hero1 = *first, .hero2 = *second};
        }
    }
    reply.gems = player.info.gems;
    session.send(e_command::cardsTransformed, reply);
}

}  // namespace

void growthAnswers(Answers& on) {
    on(e_command::strengthen, strengthen);
    on(e_command::evolve, evolve);
    on(e_command::trainCard, [](World&, Session& session, const Message& message) {
        Player& player = *session.player;
        // The refusal stays if the player has no such card.
        TrainCardResult reply{.request = message.as<TrainCard>(), .result = TrainCardResult::refused};
        if (CardData* card = findCard(player, reply.request.cardId)) {
            reply.result = train(player, *card, reply.request, reply);
            // Copied after the training, so the client gets the new level. A refused attempt sends
            // the card back unchanged.
            reply.card = *card;
        }
        reply.gold = balance(player.info.gold);
        reply.gems = balance(player.info.gems);
        session.send(e_command::trainCardResult, reply);
    });
    on(e_command::transformCards, transform);
}
