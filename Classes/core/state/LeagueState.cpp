// The league as last received.
#include "Classes/core/state/LeagueState.h"

#include <algorithm>
#include <iterator>
#include <numeric>
#include <span>

#include "Classes/core/PlayerState.h"
#include "Classes/core/hooks/UiHooks.h"
#include "share/include/GlobalConfig.h"
#include "share/include/LocaleConfig.h"
#include "share/include/Numbers.h"

namespace {

// The server sends the battles of the whole league in one list, ordered by round, then by group.
constexpr std::size_t kFirstRound = 4, kSecondRound = 2;  // how many battles a group has in the round
// Each offset adds up the earlier rounds of all eight groups: 8 * 4 = 32, then 32 + 8 * 2 = 48,
// then 48 + 8 * 1 = 56. The finals among eight winners take 4 + 2 + 1 = 7 battles.
constexpr std::size_t kSecondRoundFrom = 32, kGroupFinalsFrom = 48, kFinalsFrom = 56, kFinalBattles = 7;

std::span<const LeagureBattle> part(std::span<const LeagureBattle> battles, std::size_t from,
                                    std::size_t most) {
    // Both bounds are clamped, because `subspan` is undefined beyond the end. With 60 battles, a
    // request for 7 from 56 gives 4; a start past the end gives an empty span.
    from = std::min(from, battles.size());
    return battles.subspan(from, std::min(most, battles.size() - from));
}

// How many battles each group has up to this stage of the league; 0: there is no league.
std::size_t battlesOfGroup(int stage) {
    // The counts grow round by round: 4, then 4 + 2, then 4 + 2 + 1 from stage 2 on.
    return stage < 0 || stage > 6 ? 0 : stage == 0 ? 4 : stage == 1 ? 6 : 7;
}

bool fights(const LeagureBattle& battle, int playerId) {
    return battle.player1Id == playerId || battle.player2Id == playerId;
}

}  // namespace

void LeagueHelper::take(const LeagureInfo& told) {
    info = told;
    for (const LeagurePlayer& player : info.players)
        m_players[player.playerId] = player;
    groupBattles();
}

void LeagueHelper::groupBattles() {
    m_groups.clear();
    const auto& battles = info.battles;
    if (battles.empty())
        return;
    const std::size_t count = battlesOfGroup(info.stage);
    // Full rounds are needed for all groups, for example 8 * 6 = 48 battles at stage 1. With
    // fewer, the groups stay empty, as they were cleared above.
    if (battles.size() < kGroups * count)
        return ShowLightweightNotification(LocalizedText("league_data_error"));
    m_userGroupIndex = -1;
    for (int group = 0; group < kGroups; ++group) {
        auto& own = m_groups[group];
        const auto add = [&](std::size_t from, std::size_t number) {
            std::ranges::copy(part(battles, from, number), std::back_inserter(own));
        };
        const auto index = static_cast<std::size_t>(group);
        add(kFirstRound * index, kFirstRound);
        const auto isOwn = [](const LeagureBattle& battle) {
            return fights(battle, g_my_player_info.playerId);
        };
        // At this point `own` holds just the first round, so that round decides which group is the
        // player's. The first match is kept.
        if (m_userGroupIndex < 0 && std::ranges::any_of(own, isOwn))
            m_userGroupIndex = group;
        if (count > kFirstRound)
            add(kSecondRoundFrom + kSecondRound * index, kSecondRound);
        if (count > kFirstRound + kSecondRound)
            add(kGroupFinalsFrom + index, 1);
    }
    if (info.stage >= 3 && info.stage <= 6) {
        // The size check above doesn't cover the finals, so fewer than seven may come back. Their
        // key, 8, can't collide with the groups 0 to 7.
        const auto finals = part(battles, kFinalsFrom, kFinalBattles);
        m_groups[kFinals].assign(finals.begin(), finals.end());
    }
}

const LeagurePlayer& LeagueHelper::getPlayerInfoById(int playerId) const {
    // Static, so that the returned reference stays valid after the call. Callers can tell this
    // player by the id -1.
    static const LeagurePlayer kNobody{.playerId = -1};
    const auto player = m_players.find(playerId);
    return player == m_players.end() ? kNobody : player->second;
}

// The pointer leads into `info.battles`, so it must not be kept across a call of `take`.
const LeagureBattle* LeagueHelper::GetBattleById(int battleId) const {
    const auto battle = std::ranges::find(info.battles, battleId, &LeagureBattle::battleId);
    return battle == info.battles.end() ? nullptr : &*battle;
}

const std::vector<LeagureBattle>& LeagueHelper::getBattlesInfoByTeamId(int group) const {
    static const std::vector<LeagureBattle> kNone;
    const auto battles = m_groups.find(group);
    return battles == m_groups.end() ? kNone : battles->second;
}

int LeagueHelper::getGroupIndexByBattleId(int battleId) const {
    for (const auto& [group, battles] : m_groups)
        if (std::ranges::find(battles, battleId, &LeagureBattle::battleId) != battles.end())
            return group;
    return -1;
}

const BetData* LeagueHelper::GetBetDataByBattleId(int battleId) const {
    const auto bet = std::ranges::find(bets, battleId, &BetData::battleId);
    return bet == bets.end() ? nullptr : &*bet;
}

// Removing first leaves one bet for the battle. `bet` must not refer to an element of `bets`,
// since the removal would invalidate it before the copy.
void LeagueHelper::AddBetData(const BetData& bet) {
    RemoveBetDataByBattleId(bet.battleId);
    bets.push_back(bet);
}

void LeagueHelper::RemoveBetDataByBattleId(int battleId) {
    std::erase_if(bets, [battleId](const BetData& bet) { return bet.battleId == battleId; });
}

int LeagueHelper::tokensOf(const BetData& bet) {
    // The wide type keeps the product from overflowing an `int` before `toInt` gets it. With a
    // configured factor of 3, a won stake of 50 gives 150, and any other result gives 50.
    const long long factor =
        bet.result == 1 ? GlobalConfig::GetInstance()->FindByKeyAsInt("leagure_bet_reward") : 1;
    return toInt(bet.stake * factor);
}

int LeagueHelper::acceptable_token() const {
    return toInt(std::accumulate(bets.begin(), bets.end(), 0LL, [](long long sum, const BetData& bet) {
        return isDecided(bet) ? sum + tokensOf(bet) : sum;
    }));
}

int LeagueHelper::waitingRewards() const {
    return static_cast<int>(std::ranges::count_if(bets, isDecided) + std::ssize(awards));
}
