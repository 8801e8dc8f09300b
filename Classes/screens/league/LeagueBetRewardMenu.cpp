// The list of the player's decided bets.
#include "Classes/screens/league/LeagueBetRewardMenu.h"

#include "Classes/ui/HeadPlace.h"
#include "Classes/ui/Screen.h"
#include "share/include/client_res_config.h"

namespace {

const Rect kList{20, 158, 594, 759};
constexpr Size kRow{580, 132};

}  // namespace

void LeagueBetRewardCell::show(const BetData& bet) {
    if (m_head)
        m_head->removeFromParent();
    m_head = nullptr;
    const LeagueHelper& league = leagueState();
    const LeagureBattle* const battle = league.GetBattleById(bet.battleId);
    const bool won = bet.result == 1;
    for (const char* const name : {"name_2", "op"})
        setShown(name, battle != nullptr);
    if (battle) {
        const LeagurePlayer& player = league.getPlayerInfoById(bet.playerId);
        const int opponent = battle->player1Id == bet.playerId ? battle->player2Id : battle->player1Id;
        m_head = addHead(part("head"), player.headConfigId, player.headGrade);
        setText("name_1", player.name);
        setText("name_2", league.getPlayerInfoById(opponent).name);
        if (auto* const mark = part<Sprite>("op"))
            mark->setFile(
                client_res_config::GetInstance()->FindByKey(won ? "winlabel_png" : "failurelabel_png"));
    } else {
        setText("name_1", LocalizedText("accept_last_season_reward"));
    }
    setText("token", TransformNumberIntoDigit(LeagueHelper::tokensOf(bet)));
    setShown("info_1", won);
    setShown("info_2", !won);
}

void LeagueBetRewardMenu::bind(Bindings& file) {
    file.member("empty", m_empty);
    file.button("return_click", leadBack());
}

bool LeagueBetRewardMenu::init() {
    addBackground(*this);
    if (const auto root = loadDesignerFile(*this, "pvp_supportaward_ccbi"))
        root->setZ(1);
    m_list = create<RowList>(kList, kRow);
    m_list->rows<LeagueBetRewardCell>(
        [this](LeagueBetRewardCell& row, int index) { row.show(m_bets[static_cast<std::size_t>(index)]); });
    m_list->touched = [this](int index) { claim(m_bets[static_cast<std::size_t>(index)]); };
    addChild(m_list);
    hearReplies(*this);
    refresh_bet_infos();
    return true;
}

void LeagueBetRewardMenu::refresh_bet_infos() {
    m_bets = leagueState().bets;
    std::erase_if(m_bets, [](const BetData& bet) { return !LeagueHelper::isDecided(bet); });
    m_list->refresh(static_cast<int>(m_bets.size()));
    m_empty->setVisible(m_bets.empty());
}

void LeagueBetRewardMenu::claim(const BetData& bet) {
    requestOnce(*this, e_command::claimBetReward, ReqBetLeagureReward{.battleId = bet.battleId},
                {.isThere = [id = bet.battleId] { return !leagueState().GetBetDataByBattleId(id); },
                 .question = {e_command::getBets},
                 .show = [this, gems = LeagueHelper::tokensOf(bet)](const Gained&) { showTaken(gems); }},
                [this] { refresh_bet_infos(); });
}

void LeagueBetRewardMenu::OnBetReward(AckBetLeagureReward&) {
    showTaken(leagueState().gain.gems);
}

void LeagueBetRewardMenu::showTaken(int gems) {
    if (gems > 0)
        ShowLightweightNotification(formatText(LocalizedText("bet_taken"), TransformNumberIntoDigit(gems)));
    refresh_bet_infos();
}
