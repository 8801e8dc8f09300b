// A list of rewards over a screen, one row for each kind of thing. The reward for ten draws is claimed here;
// the player has already received all others.
//     if (const auto box = create<PVPSeasonRewardBox>(RwardBoxType::pvp)) {
//         box->setAckReceiveSeasonAward(reply);
//         addChild(box, 10000);
//     }
#pragma once

#include <functional>
#include <map>
#include <vector>

#include "Classes/net/IEventObserver.h"
#include "Classes/ui/ListRow.h"
#include "Classes/ui/PopBox.h"
#include "Classes/ui/RowList.h"
#include "Classes/ui/Things.h"
#include "share/include/Lotterry10RewardConfig.h"

enum class RwardBoxType { pvp, league };  // decides the title

struct Gained;
// Shows what was gained by an order whose answer was lost.
void showGained(Node& page, RwardBoxType type, const Gained& gained);

class PVPSeasonRewardCell : public ListRow {
public:
    struct Reward {
        Thing kind = Thing::gold;
        int id = 0, count = 0;
    };
    PVPSeasonRewardCell() : ListRow("explore_reward_item_ccbi") {}
    void show(const Reward& reward);

private:
    Ref<Node> m_picture;
};

class PVPSeasonRewardBox : public ModalLayer, public DesignerOwner, public IEventObserver {
public:
    explicit PVPSeasonRewardBox(RwardBoxType type) : m_type(type) {}
    bool init() override;  // false without its layout: `create` then returns null
    void bind(Bindings& file) override;

    // What was gained: items with their counts, and the config id of each piece of equipment.
    void setRewardInfo(int gold, int gems, const std::map<int, int>& items, const std::vector<int>& equipIds);
    void setAckReceiveSeasonAward(const AckReceiveSeasonAward& reply);
    // If `canClaim`, the button claims the reward. `claimed` is called after the answer, even a refusal.
    void setTenTimesAward(const std::vector<S_Lotterry10RewardItem>& rewards, bool canClaim,
                          std::function<void()> claimed);

    void touchEnded(Touch& touch) override;
    void OnReqTenLotteryRewardCallback(TokenFreeLottery10TimesReward& reply) override;

private:
    void showTabelView(std::vector<PVPSeasonRewardCell::Reward> rewards);
    void clickSureCallback();
    void close();

    const RwardBoxType m_type;
    std::vector<PVPSeasonRewardCell::Reward> m_rewards;
    bool m_isOffer = false;
    std::function<void()> m_claimed;
    Ref<Node> m_panel, m_background;
    Ref<RowList> m_list;
    Ref<ControlButton> m_confirmBtn, m_closeBtn;
    Ref<Label> m_pvpTitle, m_pvpTitle2, m_leagueTitle, m_leagueTitle2;
};
