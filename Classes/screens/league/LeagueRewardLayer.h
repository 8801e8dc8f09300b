// The page with the league's rewards for each place at the end of a season, and with the prize that the
// player can take.
#pragma once

#include "Classes/net/IEventObserver.h"
#include "Classes/ui/ListRow.h"
#include "Classes/ui/RowList.h"
#include "engine/control_button.h"

class LeagueRewardItem : public ListRow {
public:
    LeagueRewardItem() : ListRow("pvp_reward_item_ccbi") {}
    void show(int index);  // 0: the champion's row
};

class LeagueRewardLayer : public Layer, public DesignerOwner, public IEventObserver {
public:
    bool init() override;
    void bind(Bindings& file) override;
    void onEnter() override;

    void OnLeagueRewardInfoCallback(AckLeagureAwardList&) override {
        m_isAnswered = true;
        updateRewardInfo();
    }
    void OnGetLeagueRewardCallback(AckLeagureAward& reply) override;

private:
    void updateRewardInfo();
    void getRewardButtonCallBack();
    void showRewardBox(const AckLeagureAward& reply);

    Ref<Label> m_rewardTitle, m_rewardInfo;
    Ref<Node> m_rewardIcon;
    Ref<ControlButton> m_rewardButton;
    bool m_isAnswered = false;  // the server has said whether there is a prize
};
