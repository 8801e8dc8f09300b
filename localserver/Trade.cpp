// Takes costs from players and looks up what they own.
#include "localserver/Trade.h"

#include <algorithm>
#include <set>

#include "localserver/WorldClock.h"
#include "share/include/CardAttributeFormula.h"
#include "share/include/InitialPlayerConfig.h"
#include "share/include/Numbers.h"

namespace {

// Checks prices against what a player owns and then takes them. `lackOf` changes nothing and
// compares every part of a cost; `take` calls it first and subtracts only if nothing is lacking,
// so a refused cost leaves the player untouched. Items are summed by id before the check, because
// a cost may name one item twice: 12 and 5 of item 40 need 17. Used cards and equipment also leave
// the teams, which refer to them by id. The other functions look things up or derive a card's
// values from its experience.
std::map<std::int32_t, long long> sums(const std::vector<ItemData>& items) {
    std::map<std::int32_t, long long> sums;
    for (const ItemData& item : items)
        sums[item.itemId] += item.count;
    return sums;
}

// A set drops repeated ids, so a different size reveals them: {7, 7} makes a set of one and is
// refused. An empty list passes.
bool ownsEach(const auto& owned, const std::vector<std::uint32_t>& ids) {
    return std::set(ids.begin(), ids.end()).size() == ids.size() &&
           std::ranges::all_of(ids, [&owned](std::uint32_t id) { return owned.contains(id); });
}

// The id stands in two places, the teams and `battleTeam`, and must go from both. In `battleTeam`
// a 0 takes its place, so the other cards keep their positions.
void leaveTeams(Player& player, std::uint32_t cardId) {
    for (auto& [type, team] : player.teams)
        removeFromTeam(team, cardId);
    std::ranges::replace(player.battleTeam, static_cast<std::int32_t>(cardId), 0);
}

// Writes 0, an empty slot, instead of erasing, so that the number and order of the slots stay the
// same.
void takeOff(Player& player, std::uint32_t equipId) {
    for (auto& [type, team] : player.teams)
        for (CardEquips& member : team.members)
            std::ranges::replace(member.equips.equipIds, equipId, 0u);
}

}  // namespace

Lack lackOf(const Player& player, const Cost& cost) {
    const MyPlayerInfo& info = player.info;
    // The order of this table decides which lack is reported if there are several: a player short
    // of both gold and gems is told about gold.
    const std::tuple<long long, int, Lack> balances[] = {
        {cost.gold, info.gold, Lack::gold},
        {cost.gems, info.gems, Lack::gems},
        {cost.honor, info.honor, Lack::honor},
        {cost.friendPoints, info.friendPoints, Lack::friendPoints},
        {cost.power, info.power, Lack::power}};
    // A negative price is refused, since subtracting it would add to the balance. The prices are
    // 64 bits wide, so a sum too large for a balance is still compared correctly.
    for (const auto& [price, balance, lack] : balances)
        if (price < 0 || price > balance)
            return lack;
    for (const auto& [id, count] : sums(cost.items))
        if (count < 0 || count > countOf(player, id))
            return Lack::items;
    if (!ownsEach(player.cards, cost.cards))
        return Lack::cards;
    return ownsEach(player.equips, cost.equips) ? Lack::nothing : Lack::equips;
}

Lack take(Player& player, const Cost& cost) {
    if (const Lack lack = lackOf(player, cost); lack != Lack::nothing)
        return lack;
    MyPlayerInfo& info = player.info;
    // `toInt` loses nothing here: `lackOf` has shown that each price lies between 0 and the
    // balance, so no balance falls below 0.
    info.gold -= toInt(cost.gold);
    info.gems -= toInt(cost.gems);
    info.honor -= toInt(cost.honor);
    info.friendPoints -= toInt(cost.friendPoints);
    info.power -= toInt(cost.power);
    // An item that is used up keeps its entry with the count 0, which `countOf` reports just like
    // a missing one.
    for (const ItemData& item : cost.items)
        player.items[item.itemId] -= item.count;
    for (const std::uint32_t id : cost.cards) {
        player.cards.erase(id);
        leaveTeams(player, id);
    }
    for (const std::uint32_t id : cost.equips) {
        player.equips.erase(id);
        takeOff(player, id);
    }
    return Lack::nothing;
}

int gainPower(Player& player, int points) {
    // Power may already be above the maximum. Then `room` is 0, so nothing is added or taken away,
    // and `clamp` gets a valid range. With a maximum of 100, 95 points of power and 10 more, 5 are
    // added and returned.
    const int room = std::max(0, InitialPlayerConfig::GetInstance()->GetPower() - player.info.power);
    const int gained = std::clamp(points, 0, room);
    player.info.power += gained;
    return gained;
}

// Only the ids in `kinds` matter; `sums` serves to name each one once. Items that the player lacks
// are listed with 0, so a client can learn that the last one is gone.
std::vector<ItemData> countsOf(const Player& player, const std::vector<ItemData>& kinds) {
    std::vector<ItemData> counts;
    for (const auto& [id, count] : sums(kinds))
        counts.push_back({.itemId = id, .count = countOf(player, id)});
    return counts;
}

int countOf(const Player& player, int itemId) {
    const auto item = player.items.find(itemId);
    return item == player.items.end() ? 0 : item->second;
}

// The pointer leads into the player's map, so it must not be used after `take` has erased the
// card.
CardData* findCard(Player& player, std::uint32_t cardId) {
    const auto card = player.cards.find(cardId);
    return card == player.cards.end() ? nullptr : &card->second;
}

EquipData* findEquip(Player& player, std::uint32_t equipId) {
    const auto equip = player.equips.find(equipId);
    return equip == player.equips.end() ? nullptr : &equip->second;
}

bool isInTeam(const Player& player, std::uint32_t cardId) {
    return std::ranges::any_of(player.teams, [cardId](const auto& team) {
        return std::ranges::find(team.second.members, cardId, &CardEquips::cardId) !=
               team.second.members.end();
    });
}

// Looks through the teams of all types. Empty slots hold 0, so ask only for ids of real equipment.
bool isWorn(const Player& player, std::uint32_t equipId) {
    return std::ranges::any_of(player.teams, [equipId](const auto& team) {
        return std::ranges::any_of(team.second.members, [equipId](const CardEquips& member) {
            return std::ranges::find(member.equips.equipIds, equipId) != member.equips.equipIds.end();
        });
    });
}

bool hasRoomForCards(const Player& player, std::size_t more) {
    // A negative bag size counts as 0; cast directly, it would become a huge number. With 48 cards
    // in a bag of 50, two more fit and three don't.
    return player.cards.size() + more <= static_cast<std::size_t>(std::max(0, player.info.cardBagSize));
}

bool hasRoomForEquips(const Player& player, std::size_t more) {
    return player.equips.size() + more <= static_cast<std::size_t>(std::max(0, player.info.equipBagSize));
}

bool fightsInCampWar(Player& player, const std::vector<std::uint32_t>& cardIds) {
    // `until` starts at the largest time, so the cards stay bound until an end is set.
    const auto& [fighting, until] = player.own.of<CampWarCards>();
    return worldSeconds() < until &&
           std::ranges::any_of(cardIds, [&fighting](std::uint32_t id) { return fighting.contains(id); });
}

const S_CardConfig* kindOf(const CardData& card) {
    return CardConfig::GetInstance()->FindCardConfig(static_cast<int>(card.configId));
}

bool isHero(int cardConfigId) {
    // The first digit of a six-digit id is the race: 131014 has 1 and is a hero, 213098 has 2 and
    // isn't.
    const int race = cardConfigId / 100000;
    return race == 1 || race == 4 || race == 5;
}

void grow(CardData& card, std::uint32_t experience) {
    // The experience must be stored first, because the level is computed from the card. If the
    // table lacks the kind, only the experience changes, and level and life stay as they were.
    card.exp = experience;
    const S_CardConfig* kind = kindOf(card);
    if (!kind)
        return;
    const int star = static_cast<int>(card.star), level = ShareGetCardLevel(card, *kind);
    card.level = static_cast<std::uint32_t>(level);
    card.life =
        static_cast<std::uint32_t>(ShareGetCardLife(*kind, level, ShareGetCardStrength(*kind, level, star)));
}
