// The arena's rules.
#include "localserver/Arena.h"

#include <algorithm>

#include "engine/base/random.h"
#include "localserver/Duel.h"
#include "localserver/Mailbox.h"
#include "localserver/Trade.h"
#include "localserver/WorldClock.h"
#include "share/include/CardConfig.h"
#include "share/include/ItemConfig.h"
#include "share/include/PvpConfig.h"

namespace {

// Applies arena fights to both players, ranks everybody by points and hands out the rewards of
// past seasons. A fight first closes a season that has ended, then computes the battle, pays gold
// and spoils, writes a report for each side, moves the points and finds both new places. That
// order matters, because the season's end and the reports need the points from before the fight.
// Report numbers come from one counter in the world's state, which all players share.
struct Reports {  // counts all players' reports, to number them
    std::int32_t count = 0;
    static constexpr const char* kName = "arena reports";
    static bool fields(auto& io, auto& record) { return io(record.count); }
};

void report(World& world, Player& player, const Player& enemy, bool won, int change) {
    constexpr std::size_t kKept = 30;
    const std::vector<CardData> team = defenceCards(enemy);
    // An enemy without a defence team is reported with an empty card as leader.
    const CardData leader = team.empty() ? CardData() : team.front();
    auto& reports = arenaOf(player).reports;
    reports.insert(reports.begin(), {.enemyId = idOf(enemy),
                                     .data = {.attackId = ++world.own.of<Reports>().count,
                                              .name = enemy.info.name,
                                              .isWin = won,
                                              .level = enemy.info.level,
                                              .rankChange = change,
                                              .rankValue = enemy.info.pvpScore,
                                              .leadConfigId = static_cast<std::int32_t>(leader.configId),
                                              .leadGrade = static_cast<std::int32_t>(leader.star),
                                              .power = static_cast<std::int32_t>(defencePower(enemy)),
                                              .time = static_cast<std::uint32_t>(worldSeconds())}});
    // New reports go in at the front, so this cuts off the oldest: with 31 reports, the last one
    // goes.
    reports.resize(std::min(reports.size(), kKept));
}

void setShield(World& world, Player& player, int seconds) {
    // Ending a shield that has already run out changes nothing, so the client isn't told.
    if (seconds == 0 && shieldOf(player) == 0)
        return;
    arenaOf(player).shieldUntil = worldSeconds() + seconds;
    world.sendTo(idOf(player),
                 message(e_command::notifyPvpAttackCD,
                         NotifyPvpAttackCD{.shieldSeconds = static_cast<std::uint32_t>(seconds)}));
}

// A random fragment of one of the defeated heroes, and by chance whole heroes.
std::vector<MailAccessoryCell> spoilsOf(const Player& beaten) {
    std::vector<MailAccessoryCell> spoils;
    std::vector<std::uint32_t> fragments;
    for (const CardData& card : defenceCards(beaten)) {
        const int kind = static_cast<int>(card.configId);
        // A hero's fragment is the item with the same id as the hero. Heroes without such an item
        // can't yield one.
        if (CItemConfig::GetInstance()->FindItemConfigByID(kind))
            fragments.push_back(card.configId);
        const auto quality = static_cast<e_CardQuality>(CardConfig::GetInstance()->getCardQuality(kind));
        // Each hero has a chance of its own, so one victory can bring several whole heroes.
        if (PvpConfig::GetInstance()->IfDropPvpCard(quality))
            spoils.push_back({.kind = giftCards, .configId = card.configId, .count = 1});
    }
    // At most one fragment, whatever the size of the team. Without candidates there is no valid
    // index to draw.
    if (!fragments.empty())
        spoils.push_back(
            {.kind = giftItems,
             .configId =
                 fragments[static_cast<std::size_t>(engine::randomInteger(0, std::ssize(fragments) - 1))],
             .count = 1});
    return spoils;
}

}  // namespace

int shieldOf(Player& player) {
    return secondsLeft(arenaOf(player).shieldUntil, PvpConfig::GetInstance()->be_attacked_cd);
}

std::vector<Player*> arenaRanking(World& world) {
    std::vector<Player*> ranking;
    for (auto& [id, player] : world.players)
        ranking.push_back(&player);
    // Players with equal points keep their order in `world.players`, so repeated calls give them
    // the same places.
    std::ranges::stable_sort(ranking, std::greater(),
                             [](const Player* player) { return player->info.pvpScore; });
    return ranking;
}

int arenaRank(World& world, const Player& player) {
    const auto ranking = arenaRanking(world);
    // Compares addresses: `player` must be the object stored in the world. A copy wouldn't be
    // found and would get the number of players as its place.
    return static_cast<int>(std::ranges::find(ranking, &player) - ranking.begin());
}

std::vector<MailAccessoryCell> SeasonReward::things() const {
    constexpr int kFirstBook = 21, kBooks = 3;
    std::vector<MailAccessoryCell> all{{.kind = giftGold, .count = static_cast<std::uint32_t>(gold)},
                                       {.kind = giftGems, .count = static_cast<std::uint32_t>(gems)}};
    const auto add = [&all](int item) {
        all.push_back({.kind = giftItems, .configId = static_cast<std::uint32_t>(item), .count = 1});
    };
    for (int i = 0; i < pieces; ++i)
        add(S_ItemConfig::kAnyPiece);
    // The books take turns: five of them are the items 21, 22, 23, 21 and 22.
    for (int i = 0; i < books; ++i)
        add(kFirstBook + i % kBooks);
    return all;
}

// Gold depends on the points, everything else on the place. The places that `closeSeason` stores
// start at 1, those of `arenaRank` at 0.
SeasonReward rewardFor(int score, int place) {
    const PvpConfig& rules = *PvpConfig::GetInstance();
    return {.gold = rules.GetSeasonAward(rules.pvp_season, score),
            .gems = rules.GetSeasonAwardToken(place),
            .pieces = rules.GetSeasonAwardItemCount(place),
            .books = rules.GetSeasonAwardTrainItemCount(place)};
}

void closeSeason(World& world) {
    const int season = PvpConfig::GetInstance()->GetSeason(worldSeconds());
    int& current = world.own.of<ArenaSeason>().number;
    if (current >= season)
        return;
    // Example: the stored season is 4 and now it is 5, so `last` is 4. The stored points and
    // places are still those of season 3, whose reward goes out by letter if `rewardedSeason` is
    // below 3. Then the results of season 4 replace them, to be rewarded during season 5 or by
    // letter at the next change. On the first call `last` is -1, and no letter is due.
    const int last = std::exchange(current, season);
    int place = 0;
    for (Player* const player : arenaRanking(world)) {
        ArenaRecord& arena = arenaOf(*player);
        // Made-up players, who have no account, and players who have never visited the arena get
        // no letter.
        if (!player->account.empty() && arena.rewardedSeason >= 0 && arena.rewardedSeason < last - 1) {
            sendUntaken(world, *player, "The arena's chest",
                        {{"season", rewardFor(arena.endScore, arena.endPlace).things()}});
            arena.rewardedSeason = last - 1;
        }
        // Must follow the letter, which is computed from the old values.
        arena.endScore = player->info.pvpScore;
        arena.endPlace = ++place;
    }
}

int scoreChange(const Player& player, const Player& enemy, bool won) {
    const int score = player.info.pvpScore;
    // The config returns the new score, not the difference: 1012 for a score of 1000 is a change
    // of 12.
    return PvpConfig::GetInstance()->GetRankValueAdjust(score, enemy.info.pvpScore, won, 1) - score;
}

int goldFor(const Player& player, const Player& enemy, bool won) {
    return PvpConfig::GetInstance()->GetGiveGold(player.info.level, won, enemy.info.pvpScore);
}

void sendPoints(Session& session) {
    // Clears the mark as it reads it, so the profile goes out once, however many attacks there
    // were.
    if (std::exchange(arenaOf(*session.player).wasAttacked, false))
        session.send(e_command::playerInfo, session.player->info);
}

BattleProgress fightInArena(World& world, Player& attacker, const std::vector<std::uint32_t>& formation,
                            Player& defender) {
    closeSeason(world);
    BattleProgress record =
        playerBattle(attacker, fightersInFormation(attacker, formation, TEAM_PVP), &defender);
    BattleResult& result = record.result;
    const bool won = result.winner_id == idOf(attacker);
    // Both changes are computed before either score moves, since each depends on both scores.
    // `lost` has a sign as well and is added below, not subtracted.
    const int gained = scoreChange(attacker, defender, won), lost = scoreChange(defender, attacker, !won);
    earn(attacker.info.gold, withStars(goldFor(attacker, defender, won), result));
    if (won) {
        // The spoils go into the result too, so that the record tells what the attacker has
        // received.
        const Gains spoils = world.give(attacker, spoilsOf(defender));
        result.new_cards = spoils.cards;
        result.item_update.items = spoils.items;
        setShield(world, defender, PvpConfig::GetInstance()->be_attacked_cd);
    }
    // Written before the points move: each report shows the score that the other player had when
    // the fight began.
    report(world, attacker, defender, won, gained);
    report(world, defender, attacker, !won, lost);
    attacker.info.pvpScore += gained;
    defender.info.pvpScore += lost;
    arenaOf(defender).wasAttacked = true;
    setShield(world, attacker, 0);  // an attack ends the attacker's own shield
    // Needs both final scores, because one player's points can shift the other's place.
    for (Player* const player : {&attacker, &defender})
        player->info.pvpRank = arenaRank(world, *player);
    // `playerBattle` has filled this in before the gold and the spoils were given, so it is taken
    // again.
    result.attr_update = attributesOf(attacker);
    return record;
}
