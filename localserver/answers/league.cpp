// The league: its battles, replays, bets and the season's awards.
#include "localserver/League.h"

#include <algorithm>

#include "engine/base/random.h"
#include "localserver/Answers.h"
#include "localserver/Duel.h"
#include "localserver/Events.h"
#include "localserver/Trade.h"
#include "share/include/BetDataConfig.h"
#include "share/include/GlobalConfig.h"
#include "share/include/LeagureRewardConfig.h"

namespace {

// The first card of the defence team serves as the player's face in the league. A player with an
// empty team can still be an entrant: a default CardData takes the leader's place, so front()
// isn't called on an empty vector.
LeagurePlayer entrant(const Player& player) {
    const std::vector<CardData> team = defenceCards(player);
    const CardData leader = team.empty() ? CardData() : team.front();
    return {.playerId = player.info.playerId,
            .name = player.info.name,
            .level = player.info.level,
            .strength = static_cast<std::int32_t>(defencePower(player)),
            .score = player.info.pvpScore,
            .headConfigId = static_cast<std::int32_t>(leader.configId),
            .headGrade = static_cast<std::int32_t>(leader.star)};
}

// The two times change roles when the season ends. While rounds remain, openTime is the season's
// beginning and nextRoundTime is the next round. Once round equals kRounds, openTime carries the
// time from nextRoundAt() and nextRoundTime is 0.
void sendLeague(World& world, Session& session, const Message&) {
    const League& league = currentLeague(world);
    const bool isOver = league.round == League::kRounds;
    const auto next = static_cast<std::int32_t>(league.nextRoundAt());
    LeagureInfo reply{.openTime = isOver ? next : static_cast<std::int32_t>(league.begins()),
                      .stage = league.round,
                      .battles = league.battles,
                      .nextRoundTime = isOver ? 0 : next};
    // The result of find is dereferenced without a test, so each id in league.players must belong
    // to a player of the world.
    for (const std::uint32_t id : league.players)
        reply.players.push_back(entrant(*world.find(id)));
    session.send(e_command::leagureInfo, reply);
}

void sendReplay(World& world, Session& session, const Message& request) {
    const League& league = currentLeague(world);
    // Records are kept by battle id. A battle without a record gets a refusal instead of an empty
    // replay.
    const auto record =
        league.records.find(static_cast<int>(request.as<RequestLeagureBattleProgress>().battleId));
    if (record == league.records.end())
        return session.refuse(refused);
    session.send(e_command::ackLeagureBattleProgress, AckLeagureBattleProgress{.progress = record->second});
}

// --- bets

bool isDecided(const BetData& bet) {
    // A negative result means that the battle is still open. payBet treats 1 as a right bet and
    // other decided results as wrong ones.
    return bet.result >= 0;
}

using enum BetResult::Verdict;

// Only judges and changes nothing; placeBet acts on the verdict. The first failing test decides
// the answer, so the order of the tests is also the order in which a player learns of several
// problems.
BetResult::Verdict judge(World& world, const Player& player, const LeagueGuest& guest,
                         const BetOnLeagureBattle& wanted) {
    constexpr int kLeast = 10;
    const LeagureBattle* const battle = currentLeague(world).find(wanted.battleId);
    // The lambda dereferences battle only when it is called, so it may be made before the null
    // test below but must not be called before it.
    const auto fights = [battle](int id) { return battle->player1Id == id || battle->player2Id == id; };
    // A winner other than 0 closes the battle for bets, and an unknown battle id gets the same
    // verdict.
    if (!battle || battle->winnerId != 0)
        return tooLate;
    if (fights(player.info.playerId))
        return onOneself;
    // One decided bet in the list blocks all new bets until payBet has removed it.
    if (std::ranges::any_of(guest.bets, isDecided))
        return rewardsWait;
    // A second bet on the same battle gets the same verdict as a full list, so the list holds at
    // most one bet for a battle, and payBet can find it by battle id alone.
    if (std::ssize(guest.bets) >= League::kMostBets ||
        std::ranges::find(guest.bets, wanted.battleId, &BetData::battleId) != guest.bets.end())
        return tooMany;
    // The smallest stake is 10: a stake of 9 is turned down here. The player who is backed must
    // also be one of the battle's two fighters.
    if (wanted.amount < kLeast || !fights(wanted.playerId))
        return noSuchStake;
    if (wanted.amount > CBetDataConfig::GetInstance()->GetMaxBetToken(player.info.level, battle->round))
        return aboveLevel;
    // Staking the whole balance is allowed: with 50 gems a stake of 50 is placed, and one of 51
    // gives tooFewGems.
    return wanted.amount > player.info.gems ? BetResult::tooFewGems : placed;
}

void placeBet(World& world, Session& session, const Message& request) {
    const auto wanted = request.as<BetOnLeagureBattle>();
    Player& player = *session.player;
    LeagueGuest& guest = guestOf(world, player);
    // The verdict goes to the client in every case. The bet is filled in, and the gems are taken,
    // only for `placed`.
    BetResult reply{.result = judge(world, player, guest, wanted)};
    if (reply.result == placed) {
        // The result of take isn't looked at, because judge has already compared the stake with
        // the player's gems.
        take(player, {.gems = wanted.amount});
        // A stake always comes back, so it doesn't count as spent.
        player.own.of<SpentGems>().count -= wanted.amount;
        reply.bet = {.battleId = wanted.battleId, .stake = wanted.amount, .playerId = wanted.playerId};
        guest.bets.push_back(reply.bet);
    }
    // Read after the stake was taken, so the client gets the balance that is left.
    reply.gems = player.info.gems;
    session.send(e_command::betResult, reply);
}

void sendBets(World& world, Session& session, const Message&) {
    session.send(e_command::ackBetLeagureList,
                 AckBetLeagureList{.bets = guestOf(world, *session.player).bets});
}

// Pays a decided bet and deletes it: a multiple of the stake for a right bet, the stake for a wrong bet.
void payBet(World& world, Session& session, const Message& request) {
    const auto wanted = request.as<ReqBetLeagureReward>();
    Player& player = *session.player;
    // The predicate pays while it selects. Paying and deleting in one pass keeps a repeated
    // request from being paid twice. If the battle id is unknown or the bet is still undecided,
    // nothing is paid or deleted, and the reply carries the unchanged balance.
    std::erase_if(guestOf(world, player).bets, [&](const BetData& bet) {
        const bool isMeant = bet.battleId == wanted.battleId && isDecided(bet);
        // With a stake of 50 and a leagure_bet_reward of 2, a right bet earns 100 and a wrong one
        // 50. The factor 1LL makes the product 64 bits wide before it can overflow an int.
        if (isMeant)
            earn(player.info.gems,
                 1LL * bet.stake *
                     (bet.result == 1 ? GlobalConfig::GetInstance()->FindByKeyAsInt("leagure_bet_reward")
                                      : 1));
        return isMeant;
    });
    session.send(e_command::ackBetLeagureReward,
                 AckBetLeagureReward{.gems = player.info.gems, .battleId = wanted.battleId});
}

// --- the season's awards

void sendAwards(World& world, Session& session, const Message&) {
    session.send(e_command::ackLeagureAwardList,
                 AckLeagureAwardList{.awards = guestOf(world, *session.player).awards});
}

// Turns a row of the reward table into gift cells. The equipment is picked at random, so two calls
// with the same reward can return different lists. The cells for gold and gems are present even
// when their count is 0.
std::vector<MailAccessoryCell> thingsOf(const S_LeagureReward& reward) {
    std::vector<MailAccessoryCell> things{
        {.kind = giftGold, .count = static_cast<std::uint32_t>(reward.gold)},
        {.kind = giftGems, .count = static_cast<std::uint32_t>(reward.token)}};
    for (const ItemData& item : reward.items)
        things.push_back({.kind = giftItems,
                          .configId = static_cast<std::uint32_t>(item.itemId),
                          .count = static_cast<std::uint32_t>(item.count)});
    // Each group gives `count` pieces, drawn independently, so an id can come up more than once:
    // three pieces from two ids always repeat one. A group without ids is skipped, since there
    // would be no valid index to draw.
    for (const LeagueEquipReward* const equips :
         {&reward.blue, &reward.purple, &reward.orange, &reward.purplePath, &reward.orangePath})
        for (int i = 0; i < equips->count && !equips->ids.empty(); ++i)
            things.push_back({.kind = giftEquips,
                              .configId = static_cast<std::uint32_t>(equips->ids[static_cast<std::size_t>(
                                  engine::randomInteger(0, std::ssize(equips->ids) - 1))]),
                              .count = 1});
    return things;
}

void giveAward(World& world, Session& session, const Message& request) {
    const auto wanted = static_cast<int>(request.as<ReqLeagureAward>().awardId);
    Player& player = *session.player;
    auto& awards = guestOf(world, player).awards;
    const auto award = std::ranges::find(awards, wanted, &LeagureAward::awardId);
    // The iterator is dereferenced only if the award was found. A null reward therefore covers
    // both an unknown award and a round that the table has no reward for.
    const auto* const reward =
        award == awards.end() ? nullptr : CLeagureRewardConfig::GetInstance()->GetLeagureReward(award->round);
    if (!reward)
        return session.refuse(refused);
    // The list is made once and used both to measure the room and to give. If the bag is full, the
    // award stays and the next claim picks new equipment.
    const std::vector<MailAccessoryCell> things = thingsOf(*reward);
    // Counting cells is enough here, because thingsOf makes a separate cell with a count of 1 for
    // each piece of equipment.
    const auto equips = std::ranges::count(things, std::uint32_t{giftEquips}, &MailAccessoryCell::kind);
    if (!hasRoomForEquips(player, static_cast<std::size_t>(equips)))
        return session.refuse(bagIsFull);
    // All refusals lie above this line, so a refused claim keeps its award. Erasing invalidates
    // `award`, but `things` is a separate list and can still be given.
    awards.erase(award);
    AckLeagureAward reply;
    const Gains gains = world.give(player, things);
    fillIn(reply, player, gains);
    session.send(e_command::ackLeagureAward, reply);
}

}  // namespace

void leagueAnswers(Answers& on) {
    on(e_command::getLeague, sendLeague);
    on(e_command::getLeagueReplay, sendReplay);
    on(e_command::placeBet, placeBet);
    on(e_command::getBets, sendBets);
    on(e_command::claimBetReward, payBet);
    on(e_command::getLeagueAwards, sendAwards);
    on(e_command::claimLeagueAward, giveAward);
}
