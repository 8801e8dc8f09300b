// The ranking of the arena's hundred best players.
#include "Classes/screens/pvp/TopPlayer.h"

#include <algorithm>

#include "Classes/core/GetCardProperty.h"
#include "Classes/core/TeamManager.h"
#include "Classes/ui/Screen.h"
#include "Classes/ui/TopPlayerInfo.h"

namespace {

// Asks for the best hundred players in five parts and shows them as one list, beside the player's
// own rank, score and team. `onEnter` empties the list and sends the requests; each answer or
// refusal counts down the awaited parts, and the last one sorts the players and fills the rows.
// Rows and taps refer to `m_players` by index, so its order has to match the rows shown.
constexpr std::uint32_t kPage = 20, kAll = 100;
const Rect kList{20, 270, 584, 740};
constexpr Size kRow{584, 148};

}  // namespace

void TopPlayerItem::show(const RankPlayerInfoData& player, int index) {
    // The place in the list, not the player's ID, since `showDetails` expects a place.
    m_id = static_cast<std::uint32_t>(index);
    m_leader.show(*this, part("headIco"), player.leadConfigId, player.leadGrade);
    setText("name", player.name);
    setText("level", formatText("%d", player.level));
    // Ranks count from 0, so rank 0 is shown as "1". `1LL` makes the sum 64 bits wide.
    setText("rank", formatText("%d", player.rank + 1LL));
    setText("rankScore", formatText("%d", player.rankValue));
    setText("power", formatText("%d", player.power));
}

void TopPlayerLayer::bind(Bindings& file) {
    file.member("myrank", m_myRank);
    file.member("myrankvalue", m_myScore);
    file.member("myname", m_myName);
    file.member("mypower", m_myPower);
    file.member("mylevel", m_myLevel);
    file.member("headIco", m_headPlace);
    file.button("OnBackButtonClicked", leadBack(SCENE_PVP));
    file.button("climbCallback", leadTo(SCENE_TOWER_RANKING));
}

bool TopPlayerLayer::init() {
    addBackground(*this);
    loadDesignerFile(*this, "top100box_ccbi");
    m_list = create<RowList>(kList, kRow);
    m_list->rows<TopPlayerItem>(
        [this](TopPlayerItem& row, int index) {
            row.show(m_players[static_cast<std::size_t>(index)], index);
        },
        ListRow::Buttons{{"headCallback", [this](std::uint32_t index) { showDetails(index); }}});
    addChild(m_list, -1);
    hearReplies(*this);
    showOwn();
    return true;
}

void TopPlayerLayer::onEnter() {
    Layer::onEnter();
    m_players.clear();
    // 100 / 20 = 5 parts, set before the requests so that each answer finds its count.
    m_awaitedParts = kAll / kPage;
    for (std::uint32_t place = 0; place < kAll; place += kPage)
        ask(*this, e_command::getRankList, ReqRankList{.from = place, .to = place + kPage - 1});
    m_list->await();
}

void TopPlayerLayer::showOwn() {
    write(m_myRank, formatText("%d", g_my_player_info.pvpRank + 1LL));
    write(m_myScore, formatText("%d", g_my_player_info.pvpScore));
    const OneTeam* const team = g_team_manager.getTeamByType(TEAM_PVP);  // the team that the ranking shows
    write(m_myPower, formatText("%d", GetCardProperty::getTeamFighting(team)));
    write(m_myLevel, formatText("%d", g_my_player_info.level));
    write(m_myName, g_my_player_info.name);
    const CardData* const leader = leaderOf(team);
    // The layout's head is hidden only once the leader's picture has taken its place.
    if (leader &&
        m_leader.show(*this, m_headPlace, static_cast<int>(leader->configId), static_cast<int>(leader->star)))
        m_headPlace->setVisible(false);
}

// The ranking arrives in parts of twenty players.
void TopPlayerLayer::OnAckPVPRankListCallback(AckRankList& reply) {
    // A player whose rank has changed between two parts may be in both.
    for (const RankPlayerInfoData& player : reply.players) {
        // The later entry wins: a player at rank 19 in one part and 20 in the next is kept once,
        // with 20.
        std::erase_if(m_players, [id = player.playerId](const auto& one) { return one.playerId == id; });
        m_players.push_back(player);
    }
    countPart();
}

// Shows the list when each part has arrived or been refused: a player's page leads on through all of them.
void TopPlayerLayer::countPart() {
    // The check for zero keeps an extra answer or error from wrapping the unsigned counter round.
    if (m_awaitedParts == 0 || --m_awaitedParts > 0)
        return;
    // Sorting makes the order independent of which part arrived first, and must precede `show`, as
    // the rows read by index.
    std::ranges::stable_sort(m_players, {}, &RankPlayerInfoData::rank);
    m_list->show(static_cast<int>(m_players.size()));
    showOwn();
}

void TopPlayerLayer::showDetails(std::uint32_t index) {
    std::vector<std::uint32_t> players;
    // The same order as the rows, so that `index` points to the tapped player.
    for (const RankPlayerInfoData& player : m_players)
        players.push_back(static_cast<std::uint32_t>(player.playerId));
    showRankedPlayer(*this, std::move(players), index);
}
