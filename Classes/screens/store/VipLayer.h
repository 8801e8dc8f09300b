// The page of VIP levels: what each level brings, and its gift, which can be bought once.
#pragma once

#include <map>

#include "Classes/net/IEventObserver.h"
#include "Classes/ui/ListRow.h"
#include "engine/control_button.h"

// A level's gift: its contents, and the button with its price.
class VipGift : public ListRow {
public:
    VipGift(int level, std::function<void(int level)> buy);
    bool init() override;
    void setState(bool isKnown, bool isBought);

private:
    const int m_level;
};

class VipLayer : public Layer, public DesignerOwner, public IEventObserver {
public:
    bool init() override;
    void onEnter() override;
    void bind(Bindings& file) override;

    void OnMyVipGiftStatusCallback(my_vip_gift_info& reply) override;
    void OnBuyVipGiftCallback(buy_vip_gift_result& reply) override;
    void OnOrderPaySuccess(OrderPaySuccess&) override { showProgress(); }

private:
    void showProgress();
    void createDescriptionContent();
    void updateVipGiftButtonState();
    void askToBuy(int level);

    std::map<int, Ref<VipGift>> m_gifts;  // by level
    std::map<int, bool> m_bought;         // by level; empty until the server has answered
    Ref<TextLabel> m_level, m_next, m_highest;
    std::string m_toNext;  // the layout's text for the missing points, with placeholders
    Ref<Node> m_progressBar, m_giveGiftButton, m_list;
};
