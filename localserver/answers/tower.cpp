// The tower: its floors and their bosses, resets, the ranking, and the teams of players in the rankings.
#include <algorithm>

#include "engine/base/random.h"
#include "localserver/Answers.h"
#include "localserver/Arena.h"
#include "localserver/Duel.h"
#include "localserver/Trade.h"
#include "share/include/BattleConfig.h"
#include "share/include/GlobalConfig.h"

namespace {

// The ranking sends at most this many entries. The asker's own rank is counted before the list is
// cut, so it can be higher.
constexpr std::size_t kRanked = 100;

// `best` is stored apart from the finished battles because a reset erases those, while the ranking
// must still show the highest climb.
struct Climb {
    int best = 0;    // the highest floor ever won
    int resets = 0;  // today
    static constexpr const char* kName = "climb";
    static bool fields(auto& io, auto& record) { return io(record.best, record.resets); }
};

// The number of floors won, counted up to the first floor that isn't won.
int climbed(const Player& player) {
    const std::vector<int>& floors = BattleConfig::GetInstance()->GetTowerBattles();
    // A win above a gap doesn't count: with the first, second and fourth floors won, the result is
    // 2. If all are won, the search stops at the end and gives the number of floors.
    const auto guarded = std::ranges::find_if(
        floors, [&player](int battle) { return !player.finishedBattles.contains(battle); });
    return static_cast<int>(guarded - floors.begin());
}

// Brings `best` up to date on each call. `reset` therefore has to call this before it erases any
// battle, or the floors won since the last call would be lost to the ranking.
Climb& climbOf(Player& player) {
    Climb& climb = player.own.of<Climb>();
    // A player without an account gets a random height. Once `best` is above 0 the draw isn't
    // repeated, so his place in the ranking stays put.
    if (climb.best == 0 && player.account.empty())
        climb.best = static_cast<int>(engine::randomInteger(4, 96));
    climb.best = std::max(climb.best, climbed(player));
    return climb;
}

// --- resets: the first one of a day is free, the next ones cost gems for each floor won

int resetsADay() {
    // Counts prices from index 0 until the config answers with a negative number, which ends the
    // list. With prices at 0, 1 and 2 and a negative answer at 3, the result is 1 free reset + 3
    // paid ones = 4.
    int prices = 0;
    while (GlobalConfig::GetInstance()->getDeadModeResetExpend(prices) >= 0)
        ++prices;
    return 1 + prices;
}

int priceOfReset(Player& player) {
    // The index is one less than today's resets, since the free one has no price. After two
    // resets, index 1 is read: at 5 gems a floor and 12 floors won, the price is 60. Past the last
    // price the answer is negative and becomes 0, so a price of 0 doesn't mean that a reset is
    // allowed.
    const int perFloor = GlobalConfig::GetInstance()->getDeadModeResetExpend(climbOf(player).resets - 1);
    return std::max(0, perFloor) * climbed(player);
}

ResponseDeadModeInfo infoOf(Player& player) {
    return {.resetsLeft = resetsADay() - climbOf(player).resets,
            .resetsAllowed = resetsADay(),
            .gems = static_cast<std::uint32_t>(player.info.gems),
            .resetPrice = priceOfReset(player),
            .autoVipLevel = GlobalConfig::GetInstance()->getDeadModeNeedLevel()};
}

void reset(World&, Session& session, const Message&) {
    Player& player = *session.player;
    Climb& climb = climbOf(player);
    // The limit is checked first, so that `take` doesn't run when no reset is left. The price must
    // be worked out before the counter and the battles change, since it depends on both.
    const bool isAllowed =
        climb.resets < resetsADay() && take(player, {.gems = priceOfReset(player)}) == Lack::nothing;
    if (isAllowed) {
        ++climb.resets;
        // Erases the wins above a gap too. Otherwise they would count again as soon as the player
        // closed the gap.
        for (const int battle : BattleConfig::GetInstance()->GetTowerBattles())
            player.finishedBattles.erase(battle);
    }
    // Built after the changes, so it shows the resets that remain. After a successful reset its
    // price is 0, because no floor is won yet. A refused request gets the same reply with the
    // unchanged numbers.
    ResponseDeadModeInfo reply = infoOf(player);
    reply.result = isAllowed;
    session.send(e_command::towerReset, reply);
}

// --- bosses and ranking

AckTowerLeaderCard guards() {
    AckTowerLeaderCard reply;
    // Looks only at the last wave of each floor. A floor with several bosses there gives several
    // entries, and one without a boss gives none. Each id in the tower list must belong to a
    // battle with at least one wave.
    for (const int id : BattleConfig::GetInstance()->GetTowerBattles())
        for (const S_BattleCard& card : BattleConfig::GetInstance()->FindBattle(id)->waves.back())
            if (card.boss && !card.ids.empty())
                reply.leaders.push_back({.battleId = static_cast<std::uint32_t>(id),
                                         .cardConfigId = static_cast<std::uint32_t>(card.ids.front())});
    return reply;
}

CardData leaderOf(const Player& player) {
    const std::vector<CardData> cards = defenceCards(player);
    // Without defence cards the result is a default card, so the player still gets his entry in
    // the ranking.
    return cards.empty() ? CardData() : cards.front();
}

AckTowerRank ranking(World& world, Player& asker) {
    std::vector<Player*> players;
    // Players who have never won a floor are left out. For players without an account, this loop
    // is also where a missing height gets drawn, so the heights are settled before the sort
    // compares them.
    for (auto& [id, player] : world.players)
        if (climbOf(player).best > 0)
            players.push_back(&player);
    // The highest floor comes first. Equal players keep their order from `world.players`, so
    // repeated requests don't shuffle them.
    std::ranges::stable_sort(players, std::ranges::greater(),
                             [](Player* player) { return climbOf(*player).best; });
    // Must come before the list is cut: a player at index 130 gets rank 131 although he isn't
    // among the entries sent. Rank 0 means that he has no floor yet.
    const auto own = std::ranges::find(players, &asker);
    AckTowerRank reply{
        .rank = own == players.end() ? 0 : static_cast<std::uint32_t>(own - players.begin()) + 1,
        .bestFloor = static_cast<std::uint32_t>(climbOf(asker).best)};
    // Without `min`, a list shorter than the limit would grow and be filled with null pointers,
    // which the loop below would follow.
    players.resize(std::min(players.size(), kRanked));
    for (Player* const player : players) {
        const CardData leader = leaderOf(*player);
        reply.players.push_back({.playerId = idOf(*player),
                                 .name = player->info.name,
                                 .level = static_cast<std::uint32_t>(player->info.level),
                                 .leadConfigId = static_cast<std::int32_t>(leader.configId),
                                 .floor = static_cast<std::uint32_t>(climbOf(*player).best),
                                 .leadGrade = leader.star});
    }
    return reply;
}

// Describes a player's team, for all rankings. `rank` is always his place in the arena.
ResPVPFormat formationOf(World& world, const Player& player) {
    // The cards come from the defence team, as in `leaderOf`, so the leader shown in the tower
    // ranking is the first card here.
    return {.playerId = idOf(player),
            .name = player.info.name,
            .level = static_cast<std::uint32_t>(player.info.level),
            .rank = static_cast<std::uint32_t>(arenaRank(world, player)),
            .rankValue = static_cast<std::uint32_t>(player.info.pvpScore),
            .formation = defenceFormation(player),
            .cards = defenceCards(player),
            .power = defencePower(player)};
}

}  // namespace

void towerAnswers(Answers& on) {
    // Only the day's count starts again. The best floor and the battles won carry over to the next
    // day.
    on.eachDay([](World&, Player& player) { player.own.of<Climb>().resets = 0; });
    on(e_command::getTower, [](World&, Session& session, const Message&) {
        session.send(e_command::towerInfo, infoOf(*session.player));
    });
    on(e_command::resetTower, reset);
    on(e_command::getTowerLeaders, [](World&, Session& session, const Message&) {
        session.send(e_command::ackTowerLeaderCard, guards());
    });
    on(e_command::getTowerRank, [](World& world, Session& session, const Message&) {
        session.send(e_command::ackTowerRank, ranking(world, *session.player));
    });
    on(e_command::getFormation, [](World& world, Session& session, const Message& request) {
        // The id comes from the client and may belong to nobody. Such a request is refused before
        // the team is read.
        const Player* const player = world.find(request.as<ReqPVPFormat>().playerId);
        if (!player)
            return session.refuse(noSuchPlayer);
        session.send(e_command::resPVPFormat, formationOf(world, *player));
    });
}
