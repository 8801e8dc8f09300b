// The page of a bet on a league battle.
#include "Classes/screens/league/LeagureBet.h"

#include <algorithm>

#include "Classes/core/ServerClock.h"
#include "Classes/core/state/LeagueState.h"
#include "Classes/screens/league/LeagueGambleBox.h"
#include "Classes/ui/Boxes.h"
#include "Classes/ui/HeadPlace.h"
#include "Classes/ui/Refusals.h"
#include "Classes/ui/Screen.h"
#include "engine/nine_slice.h"
#include "share/include/BetDataConfig.h"
#include "share/include/GlobalConfig.h"
#include "share/include/Numbers.h"
#include "share/include/client_res_config.h"

namespace {

// By how much one press of plus or minus changes the stake: from the tables, else a default.
int stepValue(std::size_t step) {
    constexpr std::pair<const char*, int> kSteps[] = {{"leagure_bet_step1", 10'000},
                                                      {"leagure_bet_step2", 100'000}};
    const int value = GlobalConfig::GetInstance()->FindByKeyAsInt(kSteps[step].first);
    // A table value of zero or less gives the default as well, so a step is at least 1.
    return value > 0 ? value : kSteps[step].second;
}

}  // namespace

void LeagureBet::bindSide(Bindings& file, int side) {
    Side& members = m_sides[static_cast<std::size_t>(side)];
    // Sides count from 0 but the designer file's names from 1: side 0 gets "check_1_btn" and
    // "player1_name".
    const std::string number = std::to_string(side + 1), player = "player" + number;
    file.member("check_" + number + "_sp", members.check_sp);
    file.member("check_" + number + "_btn", members.check_btn);
    file.member(player + "_name", members.name);
    file.member(player + "_profile", members.profile);
    file.member(player + "_level", members.level);
    file.member(player + "_score", members.score);
    file.member(player + "_strength", members.fight);
    file.button("check_" + number + "_click", [this, side] { select_player(side); });
}

void LeagureBet::bind(Bindings& file) {
    for (const int side : {0, 1})
        bindSide(file, side);
    file.member("player_token", m_playerToken);
    file.member("max_stake", m_maxStake);
    file.member("cur_stake", m_curStake);
    // The amounts don't depend on these names; init writes the real steps on the buttons.
    file.member("_10w_btn", m_steps[0]);
    file.member("_100w_btn", m_steps[1]);
    file.member("minus_btn", m_minus);
    file.member("plus_btn", m_plus);
    file.member("min_btn", m_min);
    file.member("max_btn", m_max);
    file.member("bet_btn", m_bet);
    file.button("return_click", leadBack(SCENE_LEAGUE));
    file.button("reward_click", leadTo(SCENE_LEAGUE_BET_REWARDS));
    file.button("_10w_click", [this] { chooseStep(0); });
    file.button("_100w_click", [this] { chooseStep(1); });
    file.button("plus_click", [this] { change(value() + stepValue(m_step)); });
    file.button("minus_click", [this] { change(value() - stepValue(m_step)); });
    file.button("min_click", [this] { change(min_value()); });
    file.button("max_click", [this] { change(max_value()); });
    file.button("bet_click", [this] { bet_click(); });
}

bool LeagureBet::init() {
    loadDesignerFile(*this, "pvp_challenge_2_ccbi");
    hearReplies(*this);
    for (std::size_t i = 0; i < m_steps.size(); ++i)
        m_steps[i]->setTitle(formatText("%d", stepValue(i)));
    return true;
}

void LeagureBet::onEnter() {
    Layer::onEnter();
    for (const std::size_t side : {0, 1})
        showSide(m_sides[side], leagueBetState().player[side]);
    // select_player resets the stake to the lowest, so the stake is saved before and put back
    // after. It thus survives a visit to the page of rewards; showState replaces it if it is no
    // longer valid.
    const int stake = value();
    select_player(leagueBetState().selected);
    update_value(stake);
    showState();
    // Looks every second but redraws only when the state changes. The first value is taken here,
    // after showState has drawn it.
    startTimer("round", {.interval = 1}, [this, wasClosed = isClosed()](float) mutable {
        if (const bool closed = isClosed(); std::exchange(wasClosed, closed) != closed)
            showState();
    });
}

void LeagureBet::showSide(const Side& side, const LeagurePlayer& player) {
    addHead(side.profile, player.headConfigId, player.headGrade);
    write(side.name, player.name);
    write(side.level, formatText("%d", player.level));
    write(side.score, formatText("%d", player.score));
    write(side.fight, formatText("%d", player.strength));
}

// Nothing can be changed if the player has already bet on this battle, has no bets left, or bets are closed.
// A stake that he can't pay any more is replaced by the lowest stake.
void LeagureBet::showState() {
    const LeagueHelper& league = leagueState();
    const BetData* const bet = league.GetBetDataByBattleId(leagueBetState().battle_id);
    // Must come before the stake is written, since select_player overwrites the stake.
    if (bet)
        select_player(bet->playerId != leagueBetState().player[0].playerId ? 1 : 0);
    if (bet || !is_valid(value()))
        update_value(bet ? bet->stake : min_value());
    // Has to run before disable_all_btn, or it could enable the bet button again.
    fresh_bet_btn();
    if (bet || isClosed() || std::ssize(league.bets) >= LeagueHelper::kMostBets)
        disable_all_btn();
    write(m_playerToken, TransformNumberIntoDigit(g_my_player_info.gems));
    write(m_maxStake, bet ? LocalizedText("bet_placed_stake") : stakeInfo());
}

// Bets close when the battle is decided or its round has ended.
bool LeagureBet::isClosed() {
    const int roundEnds = leagueState().info.nextRoundTime;
    const LeagureBattle* const battle = leagueState().GetBattleById(leagueBetState().battle_id);
    // A time of 0 means that no end is known and closes nothing. With an end of 1000, bets are
    // closed from 1000 on. If the battle isn't found, the time alone decides.
    return (battle && battle->winnerId != 0) || (roundEnds != 0 && roundEnds <= serverNow());
}

// The text that says how much the player may bet, or why he can't.
std::string LeagureBet::stakeInfo() {
    const LeagueHelper& league = leagueState();
    // The first reason that fits is shown, so their order matters: closed bets come before waiting
    // rewards, used up bets and too few gems.
    if (isClosed())
        return LocalizedText("bet_fail_invalid_time");
    if (league.acceptable_token() > 0)
        return rewardsWait();
    if (std::ssize(league.bets) >= LeagueHelper::kMostBets)
        return LocalizedText("bet_fail_max_bet");
    if (g_my_player_info.gems < min_value())
        return LocalizedText("bet_fail_not_enough_token");
    return formatText(LocalizedText("bet_max_stake"), TransformNumberIntoDigit(max_value()));
}

std::string LeagureBet::rewardsWait() {
    return formatText(LocalizedText("bet_fail_have_betted_reward_info"),
                      TransformNumberIntoDigit(leagueState().acceptable_token()));
}

// --- the stake

int LeagureBet::get_max_stake() {
    // The limit depends on the player's level and on the round of the battle.
    return CBetDataConfig::GetInstance()->GetMaxBetToken(g_my_player_info.level, leagueBetState().round);
}

int LeagureBet::max_value() {
    // With 30,000 gems and a limit of 50,000 the result is 30,000. With few gems it can fall below
    // the lowest stake.
    return std::min(g_my_player_info.gems, get_max_stake());
}

int LeagureBet::value() {
    // The stake is kept in the shared state, not in the page, so it outlasts this layer.
    return leagueBetState().stake;
}

void LeagureBet::update_value(int value) {
    leagueBetState().stake = value;
    write(m_curStake, TransformNumberIntoDigit(value));
}

// A refused value leaves the stake as it was; it isn't moved to the nearest limit. The plus button
// therefore does nothing if a whole step doesn't fit.
void LeagureBet::change(int value) {
    if (is_valid(value))
        update_value(value);
    fresh_bet_btn();
}

// The chosen step is what plus and minus read when they are pressed; the loop marks its button and
// unmarks the other.
void LeagureBet::chooseStep(std::size_t step) {
    m_step = step;
    for (std::size_t i = 0; i < m_steps.size(); ++i)
        m_steps[i]->setBackground(NineSlice::fromFile(client_res_config::GetInstance()->FindByKey(
            i == step ? "pvp_checkbutton_t2_png" : "pvp_checkbutton_png")));
}

// Also goes back to the first step and the lowest stake. A caller that wants another stake must
// write it afterwards, as onEnter and showState do.
void LeagureBet::select_player(int side) {
    leagueBetState().selected = side;
    for (const int each : {0, 1})
        m_sides[static_cast<std::size_t>(each)].check_sp->setVisible(each == side);
    chooseStep(0);
    update_value(min_value());
    fresh_bet_btn();
}

void LeagureBet::fresh_bet_btn() {
    m_bet->setEnabled(is_valid(value()));
}

// Apart from the bet button, nothing here enables these again. They stay off while the page is
// open.
void LeagureBet::disable_all_btn() {
    for (const auto& button : {m_sides[0].check_btn, m_sides[1].check_btn, m_steps[0], m_steps[1], m_minus,
                               m_plus, m_min, m_max, m_bet})
        button->setEnabled(false);
}

// --- placing the bet

void LeagureBet::bet_click() {
    // Rewards not yet taken block a new bet. The refusal is shown at once, without a request.
    if (leagueState().acceptable_token() != 0)
        return showReason(*this, {e_command::placeBet, e_command::betResult, BetResult::rewardsWait});
    const auto box = create<LeagueGambleBox>();
    if (!box)
        return;
    const int factor = GlobalConfig::GetInstance()->FindByKeyAsInt("leagure_bet_reward");
    const LeagueBetState& battle = leagueBetState();
    const LeagurePlayer& player = battle.player[battle.selected];
    // The bet is copied into the handler below, so what is sent is what the box showed, even if
    // the shared state changes meanwhile.
    const BetOnLeagureBattle bet{
        .battleId = battle.battle_id, .playerId = player.playerId, .amount = value()};
    // The reward is multiplied as long long, because the product may not fit an int: 500,000 times
    // 5,000 is 2,500,000,000, above the limit of 2,147,483,647.
    box->setFunc([this, bet] { confirm_bet(bet); },
                 {.playerName = player.name,
                  .stake = TransformNumberIntoDigit(value()),
                  .reward = TransformNumberIntoDigit(toInt(static_cast<long long>(value()) * factor))});
    addChild(box, 10);
}

void LeagureBet::confirm_bet(const BetOnLeagureBattle& bet) {
    // Copies the id, since the check may run after `bet` is gone. The bet counts as placed once
    // the league's state holds one for this battle, and getBets is the question that goes with
    // this check.
    const auto isPlaced = [id = bet.battleId] { return leagueState().GetBetDataByBattleId(id) != nullptr; };
    requestOnce(*this, e_command::placeBet, bet,
                {.words = "bet_success", .isThere = isPlaced, .question = {e_command::getBets}},
                [this] { ask(*this, e_command::getLeague); });
}

void LeagureBet::OnBetResult(BetResult& reply) {
    if (reply.result != reply.placed)
        return;
    // Locks the page if the league's state already holds the new bet, so the bet must be stored
    // there before this runs.
    showState();
    showNotice(LocalizedText("bet_success"));
}
