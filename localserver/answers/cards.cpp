// Selling cards, breaking them into fragments, composing them from fragments, and exchanging them for a hero.
#include <algorithm>

#include "localserver/Answers.h"
#include "localserver/Trade.h"
#include "share/include/ExchangeConfig.h"
#include "share/include/GlobalConfig.h"
#include "share/include/ItemConfig.h"

namespace {

// The gold for all these cards together; `nullopt` if one of them can't be sold.
std::optional<long long> priceOf(Player& player, const std::vector<std::uint32_t>& cardIds) {
    long long sum = 0;
    for (const std::uint32_t id : cardIds) {
        // An id that the player doesn't own leaves `kind` null and so refuses the whole list; it
        // isn't just left out of the sum. Quality only matters for heroes: those of `ECQ_PURPLE`
        // and above can't be sold, while cards that are no heroes can be sold at any quality.
        const CardData* card = findCard(player, id);
        const S_CardConfig* kind = card ? kindOf(*card) : nullptr;
        if (!kind || isInTeam(player, id) || (isHero(kind->m_id) && kind->m_quality >= ECQ_PURPLE))
            return {};
        sum += GlobalConfig::GetInstance()->CalcCardPrice(kind->m_quality, static_cast<int>(card->level),
                                                          kind->m_extra_gold);
    }
    return sum;
}

void sell(World& world, Session& session, const Message& message) {
    const std::vector<std::uint32_t> ids = message.as<SellCard>().cardIds;
    Player& player = *session.player;
    SellCardResult reply;
    // This comes before the price check so that the client gets the camp war as the reason, not a
    // plain failure.
    if (fightsInCampWar(player, ids)) {
        reply.result = reply.inCampWar;
    } else if (const auto price = priceOf(player, ids);
               !ids.empty() && price && take(player, {.cards = ids}) == Lack::nothing) {
        // The price was worked out before `take`, because `priceOf` has to find the cards among
        // the player's. The gold follows only once `take` reports that nothing is lacking, so a
        // failed sale pays nothing.
        world.give(player, {{.kind = giftGold, .count = static_cast<std::uint32_t>(*price)}});
        reply.success = true;
        reply.soldCardIds = ids;
    }
    fillIn(reply, player);
    session.send(e_command::sellCardResult, reply);
}

void decompose(World& world, Session& session, const Message& message) {
    Player& player = *session.player;
    // The reply holds the requested id from the start, and the checks below read it from there.
    CardDecomposeResult reply{.cardId = message.as<CardDecompose>().cardId};
    const CardData* card = findCard(player, reply.cardId);
    const S_CardConfig* kind = card ? kindOf(*card) : nullptr;
    if (fightsInCampWar(player, {reply.cardId})) {
        reply.result = reply.inCampWar;
        return session.send(e_command::cardDecomposeResult, reply);
    }
    // A card that the player doesn't own counts as 0 fragments, which the next check refuses along
    // with cards whose quality and star yield none.
    const int fragments = card ? CardConfig::GetInstance()->GetCardDecomposePatch(
                                     static_cast<int>(card->quality), static_cast<int>(card->star))
                               : 0;
    if (!kind || !isHero(kind->m_id) || fragments <= 0 || isInTeam(player, reply.cardId))
        return session.refuse(refused);
    // `fragments` was read from the card before this step. Don't use `card` from here on, since
    // `take` removes the card it points to.
    take(player, {.cards = {reply.cardId}});
    reply.success = true;
    reply.gained.items = world
                             .give(player, {{.kind = giftItems,
                                             .configId = S_ItemConfig::kAnyPiece,
                                             .count = static_cast<std::uint32_t>(fragments)}})
                             .items;
    session.send(e_command::cardDecomposeResult, reply);
}

// Makes a hero from fragments: his own first, then universal ones. Universal fragments are only
// accepted for heroes whom the player has had before.
void compose(World& world, Session& session, const Message& message) {
    Player& player = *session.player;
    const std::uint32_t configId = message.as<CardCompose>().cardConfigId;
    const int id = static_cast<int>(configId), needed = CardConfig::GetInstance()->GetCardComposeNum(id);
    // Universal fragments only fill the gap. With 30 needed and 12 of his own, 12 and 18 are
    // taken; with 50 of his own, 30 and 0.
    const int own = std::min(needed, countOf(player, id));
    // Checked before anything is taken, so that no fragments are spent on a hero who has no place.
    if (!hasRoomForCards(player, 1))
        return session.refuse(bagIsFull);
    CardComposeResult reply;
    // A `needed` of 0 or less means that this hero can't be made, and without the test he would
    // cost nothing. The card record only matters when universal fragments have to help out.
    if (needed > 0 && (own == needed || player.cardRecord.contains(configId))) {
        const Cost cost{.items = {{.itemId = id, .count = own},
                                  {.itemId = S_ItemConfig::kAnyPiece, .count = needed - own}}};
        // `take` stands last, so an unknown hero costs no fragments. The counts in the reply are
        // read after `take` and therefore show what is left.
        if (CardConfig::GetInstance()->FindCardConfig(id) && take(player, cost) == Lack::nothing)
            reply = {.success = true,
                     .card = *world.giveCard(player, id),
                     .itemCounts = {.items = countsOf(player, cost.items)}};
    }
    session.send(e_command::cardComposeResult, reply);
}

// The ids of up to `count` cards of this kind that are in no team, those with the least experience first. The
// client chooses in the same way, to warn of valuable ones.
std::vector<std::uint32_t> spareCards(Player& player, int configId, int count) {
    std::vector<const CardData*> cards;
    for (const auto& [id, card] : player.cards)
        if (static_cast<int>(card.configId) == configId && !isInTeam(player, id))
            cards.push_back(&card);
    // A stable sort keeps cards with equal experience in the order in which `player.cards` lists
    // them, so the choice among them is predictable.
    std::ranges::stable_sort(cards, {}, &CardData::exp);
    std::vector<std::uint32_t> ids;
    for (const CardData* card : cards)
        if (static_cast<int>(ids.size()) < count)
            ids.push_back(card->id);
    // The list is shorter than `count` if the player has too few spare cards. `exchange` compares
    // the sizes to notice this.
    return ids;
}

void exchange(World& world, Session& session, const Message& message) {
    Player& player = *session.player;
    const int id = static_cast<int>(message.as<CardExchange>().exchangeId);
    const S_ExchangeConfig recipe = ExchangeConfig::GetInstance()->GetExchangeById(id);
    CardExchangeResponse reply;
    std::vector<std::uint32_t> used;
    // An `exId` of 0 stands for an unknown recipe. One without materials is refused too, as it
    // would give away a hero for nothing.
    bool isComplete = recipe.exId != 0 && !recipe.materials.empty();
    for (const S_ExchangeMatiral& material : recipe.materials) {
        const auto cards = spareCards(player, material.configId, material.num);
        // After a shortage the loop goes on and `used` holds an incomplete set, so `used` may only
        // be spent while `isComplete` is true.
        isComplete = isComplete && static_cast<int>(cards.size()) == material.num;
        used.insert(used.end(), cards.begin(), cards.end());
    }
    // The conditions run from left to right with `take` at the end, so the cards stay with the
    // player if any earlier one fails.
    if (isComplete && !fightsInCampWar(player, used) &&
        CardConfig::GetInstance()->FindCardConfig(recipe.result.configId) &&
        take(player, {.cards = used}) == Lack::nothing)
        reply = {
            .success = 1, .card = *world.giveCard(player, recipe.result.configId), .consumedCardIds = used};
    session.send(e_command::cardExchangeResponse, reply);
}

}  // namespace

void cardsAnswers(Answers& on) {
    on(e_command::sellCards, sell);
    on(e_command::decomposeCard, decompose);
    on(e_command::composeCard, compose);
    on(e_command::exchangeCards, exchange);
}
