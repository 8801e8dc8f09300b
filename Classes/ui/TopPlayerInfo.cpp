// Shows the team of a player in a ranking.
#include "Classes/ui/TopPlayerInfo.h"

#include "Classes/core/state/PvpState.h"
#include "Classes/ui/Screen.h"

void showRankedPlayer(Node& ranking, std::vector<std::uint32_t> players, std::size_t place) {
    pvpState().rankedPlayers = std::move(players);
    pvpState().rankedPlace = place;
    ranking.addChild(create<TopPlayerInfoLayer>(), 1000);
}

void TopPlayerInfoLayer::bind(Bindings& file) {
    m_team.bind(file);
    file.member("EnemyName", m_name);
    file.member("EnemyRank", m_rank);
    file.member("EnemyRankValue", m_score);
    file.member("enemyPower", m_power);
    file.member("btnlastone", m_before);
    file.member("btnnextone", m_after);
    file.button("OnBackButtonClicked", [this] { OnBackButtonCallback(); });
    file.button("lastonecallback", [this] { step(-1); });
    file.button("nextonecallback", [this] { step(1); });
}

bool TopPlayerInfoLayer::init() {
    loadDesignerFile(*this, "view_opponents_ccbi");
    m_team.clear(" ");
    hearReplies(*this);
    return true;
}

void TopPlayerInfoLayer::onEnter() {
    ModalLayer::onEnter();
    ask();
}

// Until the answer arrives, the buttons for the next and previous player are off; "back" works.
void TopPlayerInfoLayer::ask() {
    m_before->setEnabled(false);
    m_after->setEnabled(false);
    const PvpState& ranking = pvpState();
    if (ranking.rankedPlace < ranking.rankedPlayers.size())
        ::ask(*this, e_command::getFormation,
              ReqPVPFormat{.playerId = ranking.rankedPlayers[ranking.rankedPlace]});
}

void TopPlayerInfoLayer::step(int places) {
    pvpState().rankedPlace += static_cast<std::size_t>(places);  // within the ranking, see `enableSteps`
    ask();
}

void TopPlayerInfoLayer::enableSteps() {
    const PvpState& ranking = pvpState();
    m_before->setEnabled(ranking.rankedPlace > 0);
    m_after->setEnabled(ranking.rankedPlace + 1 < ranking.rankedPlayers.size());
}

void TopPlayerInfoLayer::OnAckTop100PlayerInfoCallback(ResPVPFormat& reply) {
    m_team.show(reply.formation, reply.cards);
    write(m_name, reply.name);
    write(m_rank, formatText("%d", reply.rank + 1LL));
    write(m_score, formatText("%d", reply.rankValue));
    write(m_power, formatText("%d", reply.power));
    enableSteps();
}

// The player doesn't exist any more; the other players of the ranking can still be looked at.
void TopPlayerInfoLayer::OnQuestErrorCallback(ErrorNo&) {
    enableSteps();
}

void TopPlayerInfoLayer::OnBackButtonCallback() {
    GameSceneManager& scenes = *GameSceneManager::SharedGameSceneManager();
    if (scenes.GetCurrentSceneID() == SCENE_TOP_PLAYER_INFO)  // opened as a screen of its own
        return scenes.goBack();
    removeFromParent();
}
