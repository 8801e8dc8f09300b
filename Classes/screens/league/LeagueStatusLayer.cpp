// The league's pages: groups and finals, and the replays of their battles.
#include "Classes/screens/league/LeagueStatusLayer.h"

#include "Classes/battle/BattleRoad.h"
#include "Classes/core/ServerClock.h"
#include "Classes/core/state/LeagueState.h"
#include "Classes/screens/league/LeagueStatusItem.h"
#include "Classes/ui/Screen.h"
#include "share/include/CardConfig.h"

namespace {

constexpr Size kPage{640, 915};

int pagesAt(int stage) {
    return stage < 0 ? 0 : stage < 3 ? LeagueHelper::kGroups : LeagueHelper::kGroups + 1;
}

// Returns the page to open. If the player comes back from another screen: the page that he left. Otherwise
// the first that exists of these: the finals, his own group, the group of his first bet, the page that was
// last open. Group A, whose index is 0, counts as no group here.
int firstPage() {
    const LeagueHelper& league = leagueState();
    if (leaguePages().m_isReturnFromOtherScene)
        return leaguePages().page;
    if (league.info.stage > 2)
        return LeagueHelper::kFinals;
    if (league.getUserGroupIndex() > 0)
        return league.getUserGroupIndex();
    const int ofBet = league.bets.empty() ? 0 : league.getGroupIndexByBattleId(league.bets.front().battleId);
    return ofBet > 0 ? ofBet : leaguePages().page;
}

// --- the screens of a replay: both players, the battle, the winner

void showWinner(const LeagurePlayer& winner) {
    if (winner.name.empty())
        return JumpScene(SCENE_LEAGUE);  // the winner isn't in the league's list
    const S_CardConfig* const card = CardConfig::GetInstance()->FindCardConfig(winner.headConfigId);
    LeagueShowState& show = leagueShowState();
    show.winnerImage = card ? card->m_image : "";
    show.winnerName = winner.name;
    show.endFinished = [] { JumpScene(SCENE_LEAGUE); };
    showOverField(SCENE_LEAGUE_BATTLE_END);
}

void showBattle(const BattleProgress& record) {
    leaguePages().m_isReturnFromOtherScene = true;
    leagueShowState() = {.left = {record.left_name, static_cast<int>(record.left_config_id)},
                         .right = {record.right_name, static_cast<int>(record.right_config_id)},
                         .introFinished = [record] {
                             playRecord(record, [winner = leagueState().getPlayerInfoById(static_cast<int>(
                                                     record.result.winner_id))] { showWinner(winner); });
                         }};
    JumpScene(SCENE_LEAGUE_BATTLE_START);
}

}  // namespace

void LeagueStatusLayer::bind(Bindings& file) {
    file.member("title", m_title);
    file.member("titleBg", m_titleBg);
    file.member("rewardTitle", m_rewardTitle);
    file.member("empty", m_empty);
    file.member("heading", m_heading);
    file.member("left", m_left);
    file.member("right", m_right);
    for (const auto& [handler, step] : {std::pair("leftCallback", -1), {"rightCallback", 1}})
        file.button(handler, [this, step] { m_book->turn(step); });
    file.button("returnCallback", [] {
        leaguePages().m_isReturnFromOtherScene = false;
        BackToScene(SCENE_PVP);
    });
    file.button("rewardCallback", leadTo(SCENE_LEAGUE_REWARDS));
}

bool LeagueStatusLayer::init() {
    loadDesignerFile(*this, "pvp_challenge_1_ccbi");
    const Size label = m_rewardTitle->contentSize();
    m_awards->setScale(0.8f);
    m_awards->setPosition(label.width + 6, label.height + 6);
    m_rewardTitle->addChild(m_awards);
    hearReplies(*this);
    return true;
}

void LeagueStatusLayer::onEnter() {
    Layer::onEnter();
    showPages(firstPage());
    ask(*this, e_command::getBets);
    startTimer("round", {.interval = 1}, [this](float) { refreshAfterRound(); });
    m_awards->setCount(static_cast<int>(leagueState().awards.size()));
}

void LeagueStatusLayer::onExit() {
    if (m_book)
        leaguePages().page = m_book->page();
    Layer::onExit();
}

// --- the pages

void LeagueStatusLayer::showPages(int page) {
    if (m_book)
        m_book->removeFromParent();
    m_book = create<PageBook>(kPage);
    m_book->make = [this](int index) -> Ref<Node> {
        return create<LeagueStatusItem>(index, [this](int battleId) { askForReplay(battleId); });
    };
    m_book->turned = [this](int index) { showTitle(index); };
    addChild(m_book);
    m_stage = leagueState().info.stage;
    m_next = leagueState().nextTime();
    const int pages = pagesAt(m_stage);
    m_book->show(pages, page);
    m_empty->setVisible(pages == 0);
    m_heading->setVisible(pages > 0);
}

void LeagueStatusLayer::showTitle(int page) {
    const std::string title = page >= LeagueHelper::kFinals
                                  ? LocalizedText("the_final_title")
                                  : static_cast<char>('A' + page) + LocalizedText("group_title");
    write(m_title, title);
    write(m_titleBg, title);
    m_left->setVisible(page > 0);
    m_right->setVisible(page + 1 < m_book->pages());
}

// The first answer may change the page, since `firstPage` looks at the bets. Later answers keep the page,
// until another season begins.
void LeagueStatusLayer::OnLeagueBettedListCallBack(AckBetLeagureList&) {
    const bool isAnotherSeason = m_book->pages() > pagesAt(leagueState().info.stage);
    if (isAnotherSeason)
        leaguePages() = {};
    showPages(std::exchange(m_hasBets, true) && !isAnotherSeason ? m_book->page() : firstPage());
}

// Asks for the league again when a round has ended while the page is open.
void LeagueStatusLayer::refreshAfterRound() {
    constexpr int kPause = 15;
    const std::int64_t now = serverNow();
    const int next = leagueState().nextTime();
    if (next == 0 || now <= next || now < m_nextAsked)
        return;
    m_nextAsked = now + kPause;
    ask(*this, e_command::getLeague);
}

void LeagueStatusLayer::OnLeagueInfoCallback(LeagureInfo& reply) {
    if (reply.stage == m_stage && leagueState().nextTime() == m_next)
        return;  // the server hasn't ended the round yet
    ask(*this, e_command::getBets);
    ask(*this, e_command::getLeagueAwards);
}

void LeagueStatusLayer::OnLeagueRewardInfoCallback(AckLeagureAwardList& reply) {
    m_awards->setCount(static_cast<int>(reply.awards.size()));
}

// --- replays

void LeagueStatusLayer::askForReplay(int battleId) {
    request(*this, e_command::getLeagueReplay,
            RequestLeagureBattleProgress{.battleId = static_cast<std::uint32_t>(battleId)});
}

void LeagueStatusLayer::OnLeagueBattleProgressCallBack(AckLeagureBattleProgress& reply) {
    if (reply.progress.player_team_cards.empty() || reply.progress.enemy_team_cards.empty())
        return ShowLightweightNotification(LocalizedText("league_can_not_replay"));
    showBattle(reply.progress);
}
