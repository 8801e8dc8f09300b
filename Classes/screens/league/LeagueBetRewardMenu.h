// The list of the player's decided bets. A tap on a bet claims its reward.
#pragma once

#include "Classes/core/state/LeagueState.h"
#include "Classes/net/IEventObserver.h"
#include "Classes/ui/ListRow.h"
#include "Classes/ui/RowList.h"

class LeagueBetRewardCell : public ListRow {
public:
    LeagueBetRewardCell() : ListRow("pvp_supportaward_item_ccbi", {{"body_click", {}}}) {}
    void show(const BetData& bet);

private:
    Ref<Node> m_head;
};

class LeagueBetRewardMenu : public Layer, public DesignerOwner, public IEventObserver {
public:
    bool init() override;
    void bind(Bindings& file) override;

    void OnBetReward(AckBetLeagureReward& reply) override;
    void OnLeagueBettedListCallBack(AckBetLeagureList&) override { refresh_bet_infos(); }

private:
    void refresh_bet_infos();
    void claim(const BetData& bet);
    void showTaken(int gems);

    std::vector<BetData> m_bets;  // only decided bets
    Ref<RowList> m_list;
    Ref<Node> m_empty;
};
