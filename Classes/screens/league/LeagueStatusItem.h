// A page of the league: the bracket of one group, or of the finals, with a button for a bet or a replay at
// each battle.
#pragma once

#include "Classes/core/state/LeagueState.h"
#include "Classes/ui/ListRow.h"

class LeagueStatusItem : public ListRow {
public:
    // The page's buttons open the page of bets or of bet rewards, or call `replay`.
    LeagueStatusItem(int page, std::function<void(int battleId)> replay)
        : ListRow("pvp_challenge_item_ccbi"), m_page(page), m_replay(std::move(replay)) {}
    bool init() override;
    void bind(Bindings& file) override;

private:
    template <class T = Node>
    T* numbered(const char* name, std::size_t index) const;
    void setShown(const char* name, std::size_t index, bool isShown);

    void showBattle(std::size_t index);
    void showFirstRound(std::size_t index);
    void showPlayer(std::size_t slot, int playerId, bool hasWon);
    void highlightLine(std::size_t line);
    void showChampion(int playerId);
    void showButtons(std::size_t index);

    void onBetButtonCallBack(const LeagureBattle& battle);
    void updateNextRoundTime();
    static std::string getCompressedPlayerName(std::string name);

    const int m_page;
    const std::function<void(int battleId)> m_replay;
    std::vector<LeagureBattle> m_battles;  // in the order of the bracket
};
