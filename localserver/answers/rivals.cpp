// The search for players and sites nearby. Distances are made up.
#include <algorithm>

#include "engine/base/random.h"
#include "localserver/Answers.h"
#include "localserver/Duel.h"
#include "localserver/Stages.h"
#include "localserver/Trade.h"
#include "share/include/PvpConfig.h"

namespace {

// The most players and sites that one search returns.
constexpr std::size_t kPlayers = 5, kSites = 2;

// Drawn anew at each call, so the same player can be near in one search and far away in the next.
std::uint32_t anyDistance() {
    return static_cast<std::uint32_t>(engine::randomInteger(20, 5000));
}

// Keeps `count` random elements.
template <class T>
void drawSome(std::vector<T>& all, std::size_t count) {
    // A partial shuffle: place i receives a random element from i to the end, so no element is
    // picked twice. To keep 2 of 5, place 0 draws from 0 to 4 and place 1 from 1 to 4. An empty
    // list skips the loop, and a list shorter than `count` is kept whole.
    for (std::size_t i = 0; i < std::min(count, all.size()); ++i)
        std::swap(all[i], all[static_cast<std::size_t>(
                              engine::randomInteger(static_cast<int>(i), static_cast<int>(all.size()) - 1))]);
    all.resize(std::min(count, all.size()));
}

// The player must have a defence team, because front() is called on its cards. lookAround leaves
// out players without one.
LBSPlayerInfoData describePlayer(const Player& player) {
    const std::vector<CardData> cards = defenceCards(player);
    return {.targetId = player.info.playerId,
            .kind = LBSPlayerInfoData::player,
            .name = player.info.name,
            .level = player.info.level,
            .headConfigId = static_cast<std::int32_t>(cards.front().configId),
            .headGrade = static_cast<std::int32_t>(cards.front().star),
            .attackValue = static_cast<std::int32_t>(defencePower(player)),
            .time = describe(player).lastLoginTime,
            .distance = anyDistance(),
            .cards = cards,
            .formation = defenceFormation(player)};
}

// The boss gives the site its face, or the first monster if there is no boss. The stage needs a
// first wave with at least one monster, which sitesFor ensures.
LBSPlayerInfoData describeSite(const S_BattleConfig& battle) {
    const auto& monsters = battle.waves.front();
    const auto boss = std::ranges::find_if(monsters, [](const S_BattleCard& one) { return one.boss; });
    const S_BattleCard& face = boss == monsters.end() ? monsters.front() : *boss;
    LBSPlayerInfoData site{.targetId = battle.id,
                           .kind = LBSPlayerInfoData::site,
                           .name = battle.name,
                           .headConfigId = face.ids.front(),
                           .headGrade = face.star,
                           .distance = anyDistance(),
                           .needPower = static_cast<std::uint32_t>(battle.need_power)};
    // Places without a monster keep the 0 that resize gives them.
    site.formation.resize(kSlots);
    for (const S_BattleCard& monster : monsters) {
        const auto id = static_cast<std::uint32_t>(monster.position);
        // Positions count from 1 and indexes from 0: a monster at position 3 sets formation[2] to
        // 3, and its card gets the id 3. That shared id connects the formation with the cards. A
        // position must lie between 1 and kSlots.
        site.formation[id - 1] = id;
        site.cards.push_back({.id = id,
                              .configId = static_cast<std::uint32_t>(monster.ids.front()),
                              .star = static_cast<std::uint32_t>(monster.star),
                              .level = static_cast<std::uint32_t>(monster.level)});
    }
    return site;
}

// Ordinary stages of a single wave that the player has won before and may fight again today.
std::vector<const S_BattleConfig*> sitesFor(const Player& player) {
    std::vector<const S_BattleConfig*> sites;
    for (const auto& [id, done] : player.finishedBattles) {
        const S_BattleConfig* const battle = BattleConfig::GetInstance()->FindBattle(id);
        // The order matters: the null test guards the other tests, and the test for exactly one
        // wave guards waves[0].
        if (battle && battle->battle_type == 0 && battle->waves.size() == 1 && !battle->waves[0].empty() &&
            !isUsedUp(player, *battle))
            sites.push_back(battle);
    }
    return sites;
}

void lookAround(World& world, Session& session, const Message&) {
    Player& player = *session.player;
    AckLBSList reply;
    const int price = PvpConfig::GetInstance()->GetSearchCost(player.info.level);
    // result becomes 1 if the search was paid for and 0 if there was too little gold. The balance
    // is read afterwards, so it is right in both cases.
    reply.result = take(player, {.gold = price}) == Lack::nothing;
    reply.gold = static_cast<std::uint32_t>(player.info.gold);
    // A search that wasn't paid for ends here, and the unbeaten players of the previous search
    // stay in place.
    if (reply.result == 0)
        return session.send(e_command::ackLBSList, reply);
    std::vector<const Player*> others;
    // Comparing addresses leaves out the searching player. The list holds pointers to the world's
    // players, so nobody is copied before the choice is made.
    for (const auto& [id, other] : world.players)
        if (&other != &player && !defenceCards(other).empty())
            others.push_back(&other);
    drawSome(others, kPlayers);
    // Each paid search replaces the set with the players it found. Sites aren't entered in it.
    std::set<std::uint32_t>& unbeaten = player.own.of<Nearby>().unbeaten;
    unbeaten.clear();
    for (const Player* const other : others) {
        reply.players.push_back(describePlayer(*other));
        unbeaten.insert(idOf(*other));
    }
    std::vector<const S_BattleConfig*> sites = sitesFor(player);
    drawSome(sites, kSites);
    for (const S_BattleConfig* const site : sites)
        reply.players.push_back(describeSite(*site));
    // Mixes players and sites into one list, the nearest first.
    std::ranges::sort(reply.players, {}, &LBSPlayerInfoData::distance);
    session.send(e_command::ackLBSList, reply);
}

}  // namespace

void rivalsAnswers(Answers& on) {
    // Only the daily count starts again; the set of unbeaten players lasts until the next paid
    // search clears it.
    on.eachDay([](World&, Player& player) { player.own.of<Nearby>().paidToday = 0; });
    on(e_command::findNearby, lookAround);
}
