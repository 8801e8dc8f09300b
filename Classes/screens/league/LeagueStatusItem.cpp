// A page of the league, with one bracket.
#include "Classes/screens/league/LeagueStatusItem.h"

#include <algorithm>

#include "Classes/core/ServerClock.h"
#include "Classes/core/TextHelpers.h"
#include "Classes/ui/Effects.h"
#include "Classes/ui/HeadPlace.h"
#include "Classes/ui/Screen.h"

namespace {

// Draws a bracket of eight players: battles 0 to 3 are the first round, 4 and 5 the semifinals, 6
// the final. init copies the page's battles, hides buttons and winning lines, and then shows what
// each battle in the copy calls for. The buttons carry their battle's index as a tag, through
// which two shared handlers find the battle. Players and bets are read from leagueState() when
// needed, but the copied battles don't change until the page is made anew.
constexpr std::size_t kBattles = 7, kFirstRound = 4, kFinal = 6;
constexpr std::size_t kSemifinalLines = 8, kFinalLines = 12, kChampionLine = 14, kLines = 15, kChampion = 8;

// A winner's id that belongs to neither player counts as undecided.
bool isDecided(const LeagureBattle& battle) {
    return battle.winnerId != 0 &&
           (battle.winnerId == battle.player1Id || battle.winnerId == battle.player2Id);
}

}  // namespace

template <class T>
T* LeagueStatusItem::numbered(const char* name, std::size_t index) const {
    // Builds names such as "playerName3". The result may be null, so callers check it before they
    // use it.
    return part<T>(name + std::to_string(index));
}

void LeagueStatusItem::setShown(const char* name, std::size_t index, bool isShown) {
    ListRow::setShown(name + std::to_string(index), isShown);
}

void LeagueStatusItem::bind(Bindings& file) {
    ListRow::bind(file);
    // Wraps the work for a battle as a button handler. A tag outside the list is ignored, and a
    // negative one becomes a huge index that fails the same test.
    const auto forBattle = [this](std::function<void(const LeagureBattle&)> work) {
        return [this, work = std::move(work)](ControlButton& sender, int) {
            const auto index = static_cast<std::size_t>(sender.tag());
            if (index >= m_battles.size())
                return;
            work(m_battles[index]);
        };
    };
    file.button("betButtonCallBack",
                forBattle([this](const LeagureBattle& battle) { onBetButtonCallBack(battle); }));
    file.button("replayButtonCallBack",
                forBattle([this](const LeagureBattle& battle) { m_replay(battle.battleId); }));
}

bool LeagueStatusItem::init() {
    if (!ListRow::init())
        return false;
    const LeagueHelper& league = leagueState();
    m_battles = league.getBattlesInfoByTeamId(m_page);
    // Without battles the page stays as it was designed, and no timer starts.
    if (m_battles.empty())
        return true;
    for (std::size_t i = 0; i < kBattles; ++i)
        for (const char* const kind : {"betButton", "replayButton"})
            if (Node* const button = numbered(kind, i)) {
                // showBattle shows a button again only for a battle that exists, so those of later
                // rounds stay hidden.
                button->setTag(static_cast<int>(i));
                button->setVisible(false);
            }
    for (std::size_t i = 0; i < kLines; ++i)
        setShown("winLine", i, false);
    setShown("loseLine", kChampionLine, false);
    setText("playerName8", " ");
    for (std::size_t i = 0; i < std::min(m_battles.size(), kBattles); ++i)
        showBattle(i);

    const int left = LeagueHelper::kMostBets - static_cast<int>(league.bets.size());
    setText("betStatusLabel", formatText("%d/%d", left, LeagueHelper::kMostBets));
    // The base's version must be named, because this class's own setShown hides it.
    ListRow::setShown("teamChampion", m_page < LeagueHelper::kFinals);
    ListRow::setShown("finalChampion", m_page >= LeagueHelper::kFinals);
    if (league.info.nextRoundTime == 0)
        setText("nextRoundCaption", LocalizedText("league_next_season"));
    // The timer starts before the direct call below, since that call may have to stop it. The
    // direct call fills in the time without a second's wait.
    startTimer("round", {.interval = 1}, [this](float) { updateNextRoundTime(); });
    updateNextRoundTime();
    return true;
}

// --- the bracket

void LeagueStatusItem::showBattle(std::size_t index) {
    const int winner = m_battles[index].winnerId;
    // The winner's slot in the first round tells which line of the bracket leads him to this battle.
    const std::size_t slots = 2 * std::min(kFirstRound, m_battles.size());
    std::size_t slot = 0;
    while (slot < slots && winner != 0) {
        const LeagureBattle& first = m_battles[slot / 2];
        if ((slot % 2 == 0 ? first.player1Id : first.player2Id) == winner)
            break;
        ++slot;
    }
    // Slot 0 is also what remains when nobody has won, so the slot counts only together with this
    // test.
    const bool isKnown = winner != 0 && slot < slots;
    if (index < kFirstRound)
        showFirstRound(index);
    if (isKnown && index < kFirstRound)
        highlightLine(slot);
    else if (isKnown && index < kFinal)
        highlightLine(kSemifinalLines + slot / 2);
    else if (isKnown)
        highlightLine(kFinalLines + slot / 4);
    if (index == kFinal)
        showChampion(winner);
    showButtons(index);
}

void LeagueStatusItem::showFirstRound(std::size_t index) {
    const LeagureBattle& battle = m_battles[index];
    // With -1 neither player is taken for the winner, so both get the losing frame until the
    // battle is decided.
    const int winner = isDecided(battle) ? battle.winnerId : -1;
    // Battle 2 fills slots 4 and 5; showBattle relies on this order when it divides a slot by 2.
    showPlayer(2 * index, battle.player1Id, battle.player1Id == winner);
    showPlayer(2 * index + 1, battle.player2Id, battle.player2Id == winner);
}

void LeagueStatusItem::showPlayer(std::size_t slot, int playerId, bool hasWon) {
    const LeagurePlayer& player = leagueState().getPlayerInfoById(playerId);
    write(numbered<Label>("playerName", slot), getCompressedPlayerName(player.name));
    addHead(numbered("playerProfile", slot), player.headConfigId, player.headGrade);
    for (const char* const frame : {"playerWinFrame", "profileFrame"})
        setShown(frame, slot, hasWon);
    setShown("playerLoseFrame", slot, !hasWon);
}

void LeagueStatusItem::highlightLine(std::size_t line) {
    setShown("winLine", line, true);
    setShown("loseLine", line, false);
}

void LeagueStatusItem::showChampion(int playerId) {
    const LeagurePlayer& champion = leagueState().getPlayerInfoById(playerId);
    setShown("winLine", kChampionLine, isDecided(m_battles[kFinal]));
    // A player who isn't in the league's list has an empty name; the champion's place then stays
    // blank.
    if (champion.name.empty())
        return;
    write(numbered<Label>("playerName", kChampion), champion.name);
    addHead(numbered("playerProfile", kChampion), champion.headConfigId, champion.headGrade);
}

std::string LeagueStatusItem::getCompressedPlayerName(std::string name) {
    constexpr int kMostBytes = 12;
    std::ranges::replace_if(
        name, [](char letter) { return letter == '\n' || letter == '\r'; }, ' ');
    // The length before the cut tells whether anything was removed. Only a shortened name gets the
    // dots, which come on top of the limit.
    const std::size_t whole = name.size();
    SubUtfStringOnAndroid(name, kMostBytes);
    return !name.empty() && name.size() < whole ? name + "..." : name;
}

// --- bets and replays

void LeagueStatusItem::showButtons(std::size_t index) {
    const BetData* const bet = leagueState().GetBetDataByBattleId(m_battles[index].battleId);
    // A decided battle offers its replay only if the player has no bet on it; with a bet, the
    // button leads to the reward instead.
    const bool isReplay = isDecided(m_battles[index]) && !bet;
    setShown("replayButton", index, isReplay);
    setShown("betButton", index, !isReplay);
    auto* const button = numbered<ControlButton>("betButton", index);
    if (!button || !bet)
        return;
    // From here on this name hides the function used above and means the bet, not the battle.
    const bool isDecided = LeagueHelper::isDecided(*bet);
    button->setHighlighted(true);
    button->setTitle(LocalizedText(isDecided ? "bet_take" : "bet_placed"), engine::ButtonState::highlighted);
    if (!isDecided)
        return;
    setShown("betCoin", index, true);
    // The button's position is relative to its parent, so the effect is added there too.
    if (button->parent())
        showAnimation(*button->parent(), "bet_award_effect", button->position());
}

void LeagueStatusItem::onBetButtonCallBack(const LeagureBattle& battle) {
    const int me = g_my_player_info.playerId;
    if (battle.player1Id == me || battle.player2Id == me)
        return ShowLightweightNotification(LocalizedText("league_bet_self"));
    // Makes the league reopen at this page when the player returns. Set after the check above,
    // which doesn't leave the screen.
    leaguePages().m_isReturnFromOtherScene = true;
    const LeagueHelper& league = leagueState();
    const BetData* const bet = league.GetBetDataByBattleId(battle.battleId);
    if (bet && LeagueHelper::isDecided(*bet)) {
        return JumpScene(SCENE_LEAGUE_BET_REWARDS);
    }
    // Must be filled before the jump, as the bet page reads it. Fields not named here, such as the
    // stake, return to their initial values.
    leagueBetState() = {
        .battle_id = battle.battleId,
        .round = battle.round,
        .player = {league.getPlayerInfoById(battle.player1Id), league.getPlayerInfoById(battle.player2Id)}};
    JumpScene(SCENE_LEAGUE_BET);
}

void LeagueStatusItem::updateNextRoundTime() {
    const int next = leagueState().nextTime();
    if (next < 1)
        return stopTimer("round");
    // A round that ended 3 seconds ago gives -3: the timer stops and the text shows zero.
    const std::int64_t left = next - serverNow();
    if (left < 0)
        stopTimer("round");
    setText("nextRoundTime", RemainTimeString(static_cast<int>(std::max<std::int64_t>(0, left))));
}
