// The ranking of the tower's players.
#include "Classes/screens/pve/BabelTowerTop100.h"

#include "Classes/core/TeamManager.h"
#include "Classes/ui/Screen.h"
#include "Classes/ui/TopPlayerInfo.h"

namespace {

// Shows the tower's ranking together with the player's own standing. Each time the page is entered
// it asks the server for the ranking and lets the list wait. The reply is kept in m_topInfo, from
// which the rows, the taps on heads and the player's own rank and best floor are served. The
// player's name, level and leader come from the local state instead.
const Rect kList{20, 270, 584, 740};
// As wide as the list, and 740 / 148 = 5 whole rows fit into its height.
constexpr Size kRow{584, 148};

}  // namespace

void BabelTowerTopPlayerItem::show(const TowerRankPlayer& player, int place) {
    // The id counts from 0, like the index into the players; the rank on screen counts from 1, so
    // index 0 is shown as rank 1.
    m_id = static_cast<std::uint32_t>(place);
    setText("name", player.name);
    setText("level", formatText("%d", player.level));
    setText("rank", formatText("%d", place + 1));
    setText("floor", formatText("%d", player.floor));
    m_head.show(*this, part("headIco"), player.leadConfigId, static_cast<int>(player.leadGrade));
}

void BabelTowerTopPlayerLayer::bind(Bindings& file) {
    file.member("myrank", m_myRank);
    file.member("mybest", m_myBest);
    file.member("myname", m_myName);
    file.member("mylevel", m_myLevel);
    file.member("headIco", m_headPlace);
    file.member("empty", m_empty);
    file.button("OnBackButtonClicked", leadBack(SCENE_TOWER));
    file.button("pvpCallback", leadTo(SCENE_TOP_PLAYERS));
}

bool BabelTowerTopPlayerLayer::init() {
    addBackground(*this);
    loadDesignerFile(*this, "tower_top_ccbi");
    m_list = create<RowList>(kList, kRow);
    const auto look = [this](std::uint32_t place) {
        // Collected at the tap, in the order of the ranking, so that `place` points at the same
        // player as in the list.
        std::vector<std::uint32_t> players;
        for (const TowerRankPlayer& player : m_topInfo.players)
            players.push_back(player.playerId);
        showRankedPlayer(*this, std::move(players), place);
    };
    m_list->rows<BabelTowerTopPlayerItem>(
        [this](BabelTowerTopPlayerItem& row, int index) {
            row.show(m_topInfo.players[static_cast<std::size_t>(index)], index);
        },
        ListRow::Buttons{{"headCallback", look}});
    addChild(m_list, -1);
    hearReplies(*this);
    return true;
}

void BabelTowerTopPlayerLayer::onEnter() {
    Layer::onEnter();
    ask(*this, e_command::getTowerRank);
    m_list->await();
}

void BabelTowerTopPlayerLayer::OnGetBabelTowerTop100Callback(AckTowerRank& reply) {
    // Must come first: the own standing and the rows are painted from this copy, not from the
    // reply.
    m_topInfo = reply;
    paintSelfInfo();
    m_list->show(static_cast<int>(m_topInfo.players.size()));
    m_empty->setVisible(m_topInfo.players.empty());
}

void BabelTowerTopPlayerLayer::paintSelfInfo() {
    write(m_myRank, formatText("%d", m_topInfo.rank));
    write(m_myBest, formatText("%d", m_topInfo.bestFloor));
    write(m_myLevel, formatText("%d", g_my_player_info.level));
    write(m_myName, g_my_player_info.name);
    const CardData* const leader = leaderOf(g_team_manager.getNowTeam());
    if (!leader)
        return;
    // The layout's picture only marks the place, and it stays visible if no head could be shown.
    if (m_head.show(*this, m_headPlace, static_cast<int>(leader->configId), static_cast<int>(leader->star)))
        m_headPlace->setVisible(false);
}
