// What the league pays at the end of a season, place by place, and the prize that waits for the player.
#pragma once

#include "Classes/net/IEventObserver.h"
#include "Classes/ui/ListRow.h"
#include "Classes/ui/RowList.h"
#include "engine/control_button.h"

class LeagueRewardItem : public ListRow {
public:
    LeagueRewardItem() : ListRow("pvp_reward_item_ccbi") {}
    void show(int index);  // 0 is the champion's
};

class LeagueRewardLayer : public Layer, public DesignerOwner, public IEventObserver {
public:
    bool init() override;
    void bind(Bindings& file) override;
    void onEnter() override;

    void OnLeagueRewardInfoCallback(AckLeagureAwardList&) override {
        m_isTold = true;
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
    bool m_isTold = false;  // whether a prize waits
};
