// Gives players cards, equipment and items, and forms teams of their cards.
#include <algorithm>
#include <functional>
#include <set>
#include <tuple>

#include "localserver/Trade.h"
#include "share/include/CardConfig.h"
#include "share/include/EquipConfig.h"
#include "share/include/ItemConfig.h"
#include "share/include/Numbers.h"
#include "share/include/PlayerLevelConfig.h"
#include "share/include/UnlockLevels.h"
#include "share/include/VaskUtility.h"

namespace {

// Turns config ids into things that a player owns. Cards and equipment are made one by one by
// `giveCard` and `giveEquip`, which look up the kind, give the thing a new id and store it in the
// player's maps; items, gold, gems and honour are plain counts. `setPossessions` replaces what a
// player has, `fillBags` adds a large stock, and `give` hands out a list of gifts. The callers
// copy what was made into `Gains`, so that it can be reported to the client. Teams hold only ids,
// so they are formed after the cards exist.
constexpr std::size_t kMembers = 5, kWorn = 6;

// Forms both teams (`e_TeamType`) of the first five of these cards. The first card is the leader.
void formTeams(Player& player, const std::vector<std::uint32_t>& cardIds) {
    // Both teams and `battleTeam` are rewritten together, since they name the same cards. With the
    // ids 7 and 9, `battleTeam` becomes 7, 9, 0, 0, 0. The new teams wear nothing: gear from the
    // old ones stays in the player's bag.
    OneTeam team{.members = std::vector<CardEquips>(kMembers)};
    player.battleTeam.assign(kMembers, 0);
    for (std::size_t i = 0; i < kMembers; ++i) {
        // Places without a card get their six equipment slots too, so that code may write to a
        // slot by its index without asking for the size, as `fillBags` does.
        team.members[i].equips.equipIds.resize(kWorn);
        if (i < cardIds.size()) {
            team.members[i].cardId = cardIds[i];
            player.battleTeam[i] = static_cast<std::int32_t>(cardIds[i]);
        }
    }
    team.leaderCardId = team.members[0].cardId;
    for (const std::uint32_t type : {1u, 2u}) {
        team.teamType = type;
        player.teams[type] = team;
    }
}

// A veteran's cards and equipment, chosen for the workshops: some can be improved or made into something,
// others lack one material for it.
constexpr Possessions::Card kCards[] = {
    {131014, 50, 3}, {131014},         // evolves to purple with the second card of the hero
    {111001, 20, 1},                   // can evolve to its second star
    {141001, 55, 1},                   // lacks a stone to evolve
    {123083, 40, 3},                   // lacks a second card of the hero
    {151014, 60, 2}, {143083, 20, 1},  // can exchange what they have learned
    {213098},        {213104},        {213104}, {211028}, {212029}, {213024}, {212082},  // to feed to heroes
};
constexpr Possessions::Equip kEquips[] = {
    {10023}, {22},  {22},  // makes a Thorn Bow
    {10013}, {12},  {12},  // lacks the ore to make Corva's Answer
    {201},   {201},        // to feed to gear
};
// Used by `fillBags`: an item whose id is a multiple of `kRareKinds` comes once, the others
// `kPlenty` times. Id 14 gives 1, id 15 gives 30.
constexpr int kPlenty = 30, kRareKinds = 7;

// Returns the id under which the album lists a hero: that of his card in his lowest quality. 0: the album
// doesn't list him.
int kindInAlbum(int kind) {
    // Dividing by this leaves the first digit of a six-digit id: 131014 gives 1. The race has to
    // match as well as the hero's number.
    constexpr int kRace = 100'000;
    const auto& album = CardConfig::GetInstance()->GetComposeList();
    // The first match wins, so the result depends on the order of the table: a hero's lowest
    // quality must come first in it.
    const auto entry = std::ranges::find_if(album, [kind](const S_CardCompose& one) {
        return one.id / kRace == kind / kRace && heroOfKind(one.id) == heroOfKind(kind);
    });
    return entry == album.end() ? 0 : entry->id;
}

}  // namespace

// An id is refused only if its table has entries and lacks the id; with an empty table, every id
// of that kind passes. Gems, gold and honour need no id, so they are accepted whatever `configId`
// holds.
bool isKnown(const MailAccessoryCell& thing) {
    const int id = toInt(static_cast<long long>(thing.configId));
    const CItemConfig& items = *CItemConfig::GetInstance();
    const CardConfig& cards = *CardConfig::GetInstance();
    const EquipConfig& equips = *EquipConfig::GetInstance();
    switch (thing.kind) {
        case giftItems:
            return items.FindItemConfigByID(id) || items.GetAllItemConfig().empty();
        case giftEquips:
            return equips.FindEquipConfig(id) || equips.GetAllEquipConfig().empty();
        case giftCards:
            return cards.FindCardConfig(id) || cards.GetAllID().empty();
        default:
            return true;
    }
}

void earn(std::int32_t& balance, long long count) {
    // `count` is a long long, so the sum is made in 64 bits: 2'147'483'647 + 1 doesn't overflow
    // before `toInt` brings it back to the balance's type.
    balance = toInt(balance + count);
}

Gains World::setPossessions(Player& player, const Possessions& possessions) {
    MyPlayerInfo& info = player.info;
    const PlayerLevelConfig& levels = *PlayerLevelConfig::GetInstance();
    // Only the difference between the two levels is added, so places that the bag has from
    // elsewhere are kept. If the table gives 10 for the old level and 25 for the new one, the bag
    // grows by 15; a lower level shrinks it. This must run before `info.level` is overwritten.
    info.cardBagSize += levels.GetLevelUpBag(possessions.level) - levels.GetLevelUpBag(info.level);
    info.level = possessions.level;
    info.exp = std::max(0, levels.LevelToExp(info.level));
    info.gold = possessions.gold;
    info.gems = possessions.gems;
    player.items = possessions.items;
    // From here until `formTeams` the teams still name cards that are gone. `cardRecord` isn't
    // cleared: the album keeps the heroes that the player once had.
    player.cards.clear();
    player.equips.clear();
    Gains gains;
    // A kind that the table lacks is skipped, so `gains` may be shorter than the list of
    // possessions.
    for (const auto& [configId, level, star] : possessions.cards)
        if (const CardData* card = giveCard(player, configId, level, star))
            gains.cards.push_back(*card);
    for (const auto& [configId, exp] : possessions.equips)
        if (const EquipData* equip = giveEquip(player, configId, exp))
            gains.equips.push_back(*equip);
    // The ids are known only now, as `giveCard` makes them. The cards keep the order of the
    // possessions, so the first one given leads the team. A `teamSize` above five has no further
    // effect, because `formTeams` takes five cards.
    std::vector<std::uint32_t> members;
    for (const CardData& card : gains.cards)
        if (members.size() < possessions.teamSize)
            members.push_back(card.id);
    formTeams(player, members);
    return gains;
}

// Adds cards and equipment to those the player has, without regard to the size of his bags. His
// teams must have been formed before, since the last step writes into their first place.
void World::fillBags(Player& player) {
    for (const auto& [configId, level, star] : kCards)
        giveCard(player, configId, level, star);
    // Takes the cards of race 1 whose id is divisible by four, at levels spread from 1 to 20. Id
    // 131012 asks for level 1 + 12 = 13; `giveCard` lowers a level that is too high for the card.
    for (const int id : CardConfig::GetInstance()->GetAllID())
        if (CardConfig::getCardRace(id) == 1 && id % 4 == 0)
            giveCard(player, id, 1 + id % 20, 1 + id % 2);
    // Sets the counts instead of adding to them, so a second call leaves the items as they are.
    for (const auto& [id, item] : CItemConfig::GetInstance()->GetAllItemConfig())
        player.items[id] = id % kRareKinds == 0 ? 1 : kPlenty;
    for (const auto& [configId, exp] : kEquips)
        giveEquip(player, configId, exp);
    for (const auto& [id, equip] : EquipConfig::GetInstance()->GetAllEquipConfig())
        if (equip.type != EquipConfig::kPaper && equip.quality <= 3)
            giveEquip(player, id);
    // Comes after the equipment is given, because it needs at least one piece in the bag. The
    // leaders of both teams wear the same piece.
    for (auto& [type, team] : player.teams)
        team.members[0].equips.equipIds[0] = player.equips.begin()->first;
}

// Picks the strongest cards around a wished leader. If the player doesn't own `leaderCardId`, no
// card matches it, and his best card leads.
void World::formTeam(Player& player, std::uint32_t leaderCardId) {
    std::vector<const CardData*> cards;
    for (const auto& [id, card] : player.cards)
        cards.push_back(&card);
    // Sorts from high to low by the tuple. The leader comes first because true is greater than
    // false, then quality counts, then level: quality 5 at level 10 stands before quality 4 at
    // level 60. Equal cards keep their order in the bag.
    std::ranges::stable_sort(cards, std::greater(), [leaderCardId](const CardData* card) {
        return std::tuple(card->id == leaderCardId, card->quality, card->level);
    });
    std::vector<std::uint32_t> ids;
    std::set<int> heroes;  // a hero may be in a team only once
    // `insert` reports false for a hero who is already in the set. As the cards are sorted, the
    // one that stays is his best, or the leader.
    for (const CardData* card : cards)
        if (heroes.insert(heroOfKind(static_cast<int>(card->configId))).second)
            ids.push_back(card->id);
    // Cuts the list only after second cards of a hero are gone; otherwise they would use up
    // places. `std::min` keeps `resize` from adding ids of 0 when the player has fewer cards than
    // places.
    ids.resize(std::min(ids.size(), static_cast<std::size_t>(openTeamPlaces(player.info.level))));
    formTeams(player, ids);
}

// Returns null if the table lacks the kind; nothing is changed then. The pointer leads into the
// player's own map, so callers here copy the card at once.
CardData* World::giveCard(Player& player, int configId, int level, int star) {
    const S_CardConfig* kind = CardConfig::GetInstance()->FindCardConfig(configId);
    if (!kind)
        return nullptr;
    // Level 0 becomes 1, and a level above the limit for this quality and star becomes that limit.
    level = std::clamp(level, 1, compute_card_max_level(kind->m_quality, star));
    CardData card{.id = newId(), .configId = static_cast<std::uint32_t>(configId)};
    card.quality = static_cast<std::uint32_t>(kind->m_quality);
    card.star = static_cast<std::uint32_t>(star);
    // The wanted level is first turned into experience, from which `grow` derives level and life.
    // `configId` and `star` must be set before, because `grow` reads them.
    grow(card, static_cast<std::uint32_t>(compute_card_upgrade_deduction(kind->m_quality, level)));
    for (const S_CardSkill& skill : kind->m_skills)
        card.skills.push_back({.skillId = static_cast<std::uint32_t>(skill.id),
                               .skillLevel = static_cast<std::uint32_t>(skill.level)});
    // The record gets the card's own id and the one under which the album lists the hero. `give`
    // relies on the second to notice a new hero.
    player.cardRecord.insert(card.configId);
    if (const int first = kindInAlbum(configId); first != 0)
        player.cardRecord.insert(static_cast<std::uint32_t>(first));
    return &(player.cards[card.id] = std::move(card));
}

EquipData* World::giveEquip(Player& player, int configId, int exp) {
    const S_EquipConfig* kind = EquipConfig::GetInstance()->FindEquipConfig(configId);
    if (!kind)
        return nullptr;
    EquipData equip{.id = newId(),
                    .configId = static_cast<std::uint32_t>(configId),
                    .exp = static_cast<std::uint32_t>(exp)};
    // A 0 in the table is an empty skill place and is left out. The others start at level 1.
    for (const int skill : kind->skills)
        if (skill != 0)
            equip.skills.push_back({.skillId = static_cast<std::uint32_t>(skill), .skillLevel = 1});
    return &(player.equips[equip.id] = std::move(equip));
}

Gains World::give(Player& player, const std::vector<MailAccessoryCell>& things) {
    Gains gains;
    // This must be a copy made before the gifts: `giveCard` adds to `cardRecord` at once, so
    // afterwards no hero would look new.
    const std::set<std::uint32_t> known = player.cardRecord;
    for (const auto& [kind, configId, count] : things) {
        const int id = toInt(static_cast<long long>(configId));
        switch (kind) {
            case giftGems:
                earn(player.info.gems, count);
                break;
            case giftItems:
                earn(player.items[id], count);
                // Each item is reported once, with the total that the player now has and not with
                // the amount gained. If he has 5 of item 40 and gets 12 and then 3, the entry with
                // 17 is replaced by one with 20.
                std::erase_if(gains.items, [id](const ItemData& item) { return item.itemId == id; });
                gains.items.push_back({.itemId = id, .count = player.items[id]});
                break;
            case giftGold:
                earn(player.info.gold, count);
                break;
            case giftEquips:
                // Each piece needs an id of its own, so they are made one at a time. The bag's
                // size isn't checked here; a caller that must respect it asks `hasRoomForEquips`
                // before.
                for (std::uint32_t i = 0; i < count; ++i)
                    if (const EquipData* equip = giveEquip(player, id))
                        gains.equips.push_back(*equip);
                break;
            case giftCards:
                for (std::uint32_t i = 0; i < count; ++i)
                    if (const CardData* card = giveCard(player, id))
                        gains.cards.push_back(*card);
                break;
            case giftHonor:
                earn(player.info.honor, count);
                break;
            default:
                break;
        }
    }
    // If the album lists a new hero under another id than his card's, the client can't see that from the
    // card, so it is sent the whole list.
    if (std::ranges::any_of(gains.cards, [&known](const CardData& card) {
            const auto first = static_cast<std::uint32_t>(kindInAlbum(static_cast<int>(card.configId)));
            return first != 0 && first != card.configId && !known.contains(first);
        }))
        sendTo(idOf(player), message(e_command::myCardRecordResult,
                                     MyCardRecordResult{.cardConfigIds = {player.cardRecord.begin(),
                                                                          player.cardRecord.end()}}));
    // Gold, gems and honour aren't listed in the result; their new balances are in `player.info`.
    return gains;
}
