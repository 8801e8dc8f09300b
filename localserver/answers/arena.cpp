// The arena: the player's rank, swords, opponents, reports and revenge, and the season's reward.
#include "localserver/Arena.h"

#include <algorithm>

#include "engine/base/random.h"
#include "localserver/Answers.h"
#include "localserver/Duel.h"
#include "localserver/Trade.h"
#include "localserver/WorldClock.h"
#include "share/include/PvpConfig.h"

namespace {

const PvpConfig& rules() {
    return *PvpConfig::GetInstance();
}

int& swordsOf(Player& player) {
    return player.items[rules().need_item_id];
}

// The players nearest in points who have a team and no shield. A newcomer gets his points, and can be
// attacked, with his first visit to the arena.
std::vector<Player*> rivalsOf(World& world, const Player& player) {
    constexpr std::size_t kNearest = 8;
    std::vector<Player*> rivals = arenaRanking(world);
    std::erase_if(rivals, [&player](Player* other) {
        return other == &player || other->info.pvpScore == 0 || defenceCards(*other).empty() ||
               shieldOf(*other) > 0;
    });
    std::ranges::stable_sort(rivals, {}, [&player](const Player* other) {
        return std::abs(other->info.pvpScore - player.info.pvpScore);
    });
    rivals.resize(std::min(rivals.size(), kNearest));
    return rivals;
}

// Returns a random opponent, but the last search's opponent only if there is no other. Returns null if nobody
// can be fought.
Player* anyRival(World& world, Player& player) {
    auto rivals = rivalsOf(world, player);
    if (rivals.size() > 1)
        std::erase(rivals, world.find(arenaOf(player).rivalId));
    return rivals.empty()
               ? nullptr
               : rivals[static_cast<std::size_t>(engine::randomInteger(0, std::ssize(rivals) - 1))];
}

AckPVPMatch matchWith(World& world, const Player& player, const Player& enemy) {
    const auto gold = [&](bool won) { return static_cast<std::uint32_t>(goldFor(player, enemy, won)); };
    return {.enemyId = idOf(enemy),
            .name = enemy.info.name,
            .level = static_cast<std::uint32_t>(enemy.info.level),
            .rank = static_cast<std::uint32_t>(arenaRank(world, enemy) + 1),
            .rankValue = static_cast<std::uint32_t>(enemy.info.pvpScore),
            .formation = defenceFormation(enemy),
            .winRank = scoreChange(player, enemy, true),
            .loseRank = scoreChange(player, enemy, false),
            .winGold = gold(true),
            .loseGold = gold(false),
            .cards = defenceCards(enemy),
            .gold = static_cast<std::uint32_t>(player.info.gold),
            .changeSeconds = static_cast<std::uint32_t>(rules().battle_cd),
            .power = defencePower(enemy)};
}

// --- the season

std::uint32_t secondsToReward(Player& player) {
    const std::int64_t now = worldSeconds();
    return arenaOf(player).rewardedSeason < rules().GetSeason(now) - 1
               ? 0
               : static_cast<std::uint32_t>(rules().GetNextSeasonLeftSeconds(now));
}

// The reward that the player can claim now; if there is none, what he would get if the season ended now.
SeasonReward nextReward(World& world, Player& player) {
    const ArenaRecord& arena = arenaOf(player);
    return secondsToReward(player) == 0 ? rewardFor(arena.endScore, arena.endPlace)
                                        : rewardFor(player.info.pvpScore, arenaRank(world, player) + 1);
}

void claimSeason(World& world, Session& session, const Message&) {
    Player& player = *session.player;
    closeSeason(world);
    if (arenaOf(player).day < 0 || secondsToReward(player) > 0)
        return session.refuse(refused);
    const std::vector<MailAccessoryCell> things = nextReward(world, player).things();
    AckReceiveSeasonAward reply;
    for (const MailAccessoryCell& thing : things)
        if (thing.kind == giftItems)
            reply.itemIds.push_back(static_cast<std::int32_t>(thing.configId));
    world.give(player, things);
    arenaOf(player).rewardedSeason = rules().GetSeason(worldSeconds()) - 1;
    const SeasonReward next = nextReward(world, player);
    reply.nextGold = next.gold;
    reply.nextGems = next.gems;
    reply.nextPieces = next.pieces;
    reply.nextBooks = next.books;
    reply.nextSeconds = secondsToReward(player);
    fillIn(reply, player);
    session.send(e_command::ackReceiveSeasonAward, reply);
}

// --- the front page

// Lets up to three strong made-up players attack the player, until one wins, so that he has a defeat to
// avenge. Does nothing if he has a shield: he got it by a defeat, which he can avenge.
void letRivalsAttack(World& world, Player& player) {
    constexpr std::size_t kMost = 3;
    if (shieldOf(player) > 0)
        return;
    std::vector<Player*> visitors = rivalsOf(world, player);
    std::erase_if(visitors, [](const Player* other) { return !other->account.empty(); });
    std::ranges::sort(visitors, std::greater(), [](const Player* other) { return defencePower(*other); });
    visitors.resize(std::min(visitors.size(), kMost));
    for (Player* const visitor : visitors) {
        const BattleProgress fought = fightInArena(world, *visitor, defenceFormation(*visitor), player);
        if (fought.result.winner_id == idOf(*visitor))
            return;
    }
}

void giveDailySwords(World&, Player& player) {
    arenaOf(player).refills = 0;
    swordsOf(player) = std::max(swordsOf(player), rules().need_item_max_count);
}

// Sets up the player's record on his first visit to the arena, and lets rivals attack him on the first visit
// of each day.
void prepareVisit(World& world, Player& player) {
    ArenaRecord& arena = arenaOf(player);
    if (arena.day >= today())
        return;
    arena.day = today();
    if (arena.rewardedSeason < 0) {
        const bool isNew = player.info.pvpScore == 0;
        arena.rewardedSeason = std::max(0, rules().GetSeason(worldSeconds()) - (isNew ? 1 : 2));
        if (isNew)
            player.info.pvpScore = rules().initial_rank;
        arena.endScore = player.info.pvpScore;
        arena.endPlace = arenaRank(world, player) + 1;
    }
    letRivalsAttack(world, player);
}

void sendOwnRank(World& world, Session& session, const Message&) {
    Player& player = *session.player;
    closeSeason(world);
    prepareVisit(world, player);
    const SeasonReward reward = nextReward(world, player);
    session.send(e_command::ackSelfRankInfo,
                 AckSelfRankInfo{.rank = arenaRank(world, player),
                                 .score = player.info.pvpScore,
                                 .swordItemId = rules().need_item_id,
                                 .swordCount = swordsOf(player),
                                 .swordMax = rules().need_item_max_count,
                                 .refillPrice = rules().GetFillSwordNeedToken(arenaOf(player).refills + 1),
                                 .matchGold = rules().GetSearchCost(player.info.level),
                                 .seasonGold = reward.gold,
                                 .seasonGems = reward.gems,
                                 .seasonPieces = reward.pieces,
                                 .seasonBooks = reward.books,
                                 .seasonSeconds = secondsToReward(player)});
}

void fillSwords(World&, Session& session, const Message&) {
    using enum AckFillPvpSword::Verdict;
    Player& player = *session.player;
    int& refills = arenaOf(player).refills;
    int result = full;
    if (swordsOf(player) < rules().need_item_max_count)
        result = take(player, {.gems = rules().GetFillSwordNeedToken(refills + 1)}) == Lack::nothing
                     ? filled
                     : AckFillPvpSword::tooFewGems;
    if (result == filled) {
        swordsOf(player) = rules().need_item_max_count;
        ++refills;
    }
    session.send(e_command::ackFillPvpSword,
                 AckFillPvpSword{.result = result,
                                 .swordItemId = rules().need_item_id,
                                 .swordCount = swordsOf(player),
                                 .gems = player.info.gems,
                                 .refillPrice = rules().GetFillSwordNeedToken(refills + 1)});
}

// --- fights

// Finds an opponent. The search costs gold while the one found before can still be attacked, except in the
// last seconds, since the client's clock may be ahead.
void findOpponent(World& world, Session& session, const Message&) {
    constexpr int kAhead = 5;
    Player& player = *session.player;
    ArenaRecord& arena = arenaOf(player);
    Player* const rival = anyRival(world, player);
    if (!rival)
        return session.send(e_command::ackPVPMatch, AckPVPMatch());
    if (worldSeconds() < arena.rivalUntil &&
        take(player, {.gold = rules().GetSearchCost(player.info.level)}) != Lack::nothing)
        return session.refuse(refused);
    arena.hasRival = true;
    arena.rivalId = idOf(*rival);
    arena.rivalUntil = worldSeconds() + rules().battle_cd - kAhead;
    session.send(e_command::ackPVPMatch, matchWith(world, player, *rival));
}

// Fights the enemy, which costs a sword. Without a sword, or if the enemy is shielded or doesn't exist, sends
// the reason and returns false.
bool attack(World& world, Session& session, const StartPvpBattle& request, BattleProgress& record) {
    Player& player = *session.player;
    Player* const enemy = world.find(request.enemyId);
    record.error_code = 0;
    if (!enemy || enemy == &player)
        record.error_code = BattleProgress::nobodyToFight;
    else if (shieldOf(*enemy) > 0)
        record.error_code = BattleProgress::shielded;
    int& swords = swordsOf(player);
    StartPvpResult start{.result = swords < 1,
                         .swordItemId = static_cast<std::uint32_t>(rules().need_item_id)};
    if (start.result == 0 && record.error_code == 0)
        --swords;
    start.swordCount = static_cast<std::uint32_t>(swords);
    session.send(e_command::startPvpResult, start);
    if (start.result != 0)
        return false;
    const bool isFought = record.error_code == 0;
    if (isFought) {
        sendPoints(session);
        record = fightInArena(world, player, request.formation, *enemy);
    }
    session.send(e_command::pvpBattleProgress, record);
    return isFought;
}

// Fights the opponent that the last search has found, and only once. Any other id is refused.
void startFight(World& world, Session& session, const Message& request) {
    auto wanted = request.as<StartPvpBattle>();
    ArenaRecord& arena = arenaOf(*session.player);
    if (wanted.enemyId != arena.rivalId || !arena.hasRival)
        wanted.enemyId = 0;
    BattleProgress record;
    const bool isFought = attack(world, session, wanted, record);
    arena.hasRival = arena.hasRival && !isFought;
    // Another player may just have defeated the opponent, and so given him a shield.
    if (isFought || record.error_code == BattleProgress::shielded)
        arena.rivalUntil = 0;
}

// --- reports and revenge

void sendReports(World&, Session& session, const Message&) {
    const auto now = static_cast<std::uint32_t>(worldSeconds());
    AckPvpWarReport reply;
    for (const ArenaRecord::Report& report : arenaOf(*session.player).reports) {
        reply.reports.push_back(report.data);
        reply.reports.back().timeAgo = now - std::min(now, report.data.time);
    }
    session.send(e_command::ackPvpWarReport, reply);
}

// Returns the report of an unavenged defeat for which `fits` returns true; null if there is none.
ArenaRecord::Report* openReport(Player& player, auto fits) {
    auto& reports = arenaOf(player).reports;
    const auto report = std::ranges::find_if(reports, [&fits](const ArenaRecord::Report& one) {
        return !one.data.isWin && !one.data.hasRevenge && fits(one);
    });
    return report == reports.end() ? nullptr : &*report;
}

void sendRevengeTarget(World& world, Session& session, const Message& request) {
    const auto wanted = request.as<ReqRevenge>();
    const auto* const report = openReport(*session.player, [&wanted](const ArenaRecord::Report& one) {
        return one.data.attackId == wanted.attackId;
    });
    Player* const enemy = report ? world.find(report->enemyId) : nullptr;
    if (!enemy)
        return session.refuse(noSuchPlayer);
    session.send(e_command::revengeMatch, matchWith(world, *session.player, *enemy));
}

void startRevenge(World& world, Session& session, const Message& request) {
    const auto wanted = request.as<ReqRevengeBattle>();
    const auto isMeant = [&wanted](const ArenaRecord::Report& one) {
        return one.enemyId == wanted.battle.enemyId && one.data.time == wanted.timeAgo;
    };
    if (!openReport(*session.player, isMeant))
        return session.refuse(noSuchPlayer);
    BattleProgress record;
    if (!attack(world, session, wanted.battle, record) || record.result.winner_id == wanted.battle.enemyId)
        return;
    // The new fight's report may have pushed the report of the avenged defeat out of the list.
    if (auto* const avenged = openReport(*session.player, isMeant))
        avenged->data.hasRevenge = 1;
}

void sendRanking(World& world, Session& session, const Message& request) {
    const auto wanted = request.as<ReqRankList>();
    const auto ranking = arenaRanking(world);
    AckRankList reply;
    for (std::size_t place = wanted.from; place <= wanted.to && place < ranking.size(); ++place) {
        const Player& player = *ranking[place];
        const std::vector<CardData> team = defenceCards(player);
        const CardData leader = team.empty() ? CardData() : team.front();
        reply.players.push_back({.name = player.info.name,
                                 .playerId = player.info.playerId,
                                 .level = player.info.level,
                                 .rank = static_cast<std::int32_t>(place),
                                 .rankValue = player.info.pvpScore,
                                 .leadConfigId = static_cast<std::int32_t>(leader.configId),
                                 .leadGrade = static_cast<std::int32_t>(leader.star),
                                 .power = static_cast<std::int32_t>(defencePower(player))});
    }
    session.send(e_command::ackRankList, reply);
}

}  // namespace

void arenaAnswers(Answers& on) {
    on.eachDay(giveDailySwords);
    // A season must end even if nobody opens the arena.
    on.eachDay([](World& world, Player&) { closeSeason(world); });
    on(e_command::getOwnRank, sendOwnRank);
    on(e_command::refillSwords, fillSwords);
    on(e_command::claimSeasonAward, claimSeason);
    on(e_command::findOpponent, findOpponent);
    on(e_command::startPvpBattle, startFight);
    on(e_command::getWarReport, sendReports);
    on(e_command::getRevengeTarget, sendRevengeTarget);
    on(e_command::startRevenge, startRevenge);
    on(e_command::getRankList, sendRanking);

    // After a reconnect the next search is free: the answer to a paid search may have been lost.
    on.after(e_command::login, [](World&, Session& session, const Message&) {
        if (session.player)
            arenaOf(*session.player).rivalUntil = 0;
    });
    on(e_command::getShieldTime, [](World&, Session& session, const Message&) {
        const auto left = static_cast<std::uint32_t>(shieldOf(*session.player));
        session.send(e_command::notifyPvpAttackCD, NotifyPvpAttackCD{.shieldSeconds = left});
    });
}
