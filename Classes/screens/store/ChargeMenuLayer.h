// The page where gems and the month card are bought for real money. It also shows what the next VIP level
// needs.
#pragma once

#include "Classes/net/IEventObserver.h"
#include "Classes/net/records/StoreMessages.h"
#include "Classes/ui/ListRow.h"
#include "Classes/ui/RowList.h"
#include "Classes/ui/Things.h"
#include "engine/control_button.h"

class ChargeMenuLayer : public Layer, public DesignerOwner, public IEventObserver {
public:
    bool init() override;
    void onEnter() override;
    void bind(Bindings& file) override;

    void OnCheckStoreItemListCallBack(StoreItems& reply) override;
    void OnStoreItemOrderCallBack(StoreItemOrder& order) override;
    void OnOrderPaySuccess(OrderPaySuccess& paid) override;
    void OnMonthBuyStatusCallback(AckMonthlyAwardLastDay& reply) override;
    void OnFirstRechargeStatusCallback(AckDoubleRechargeStatus& reply) override;

private:
    void showVip();
    void countGifts();
    void buy(const OneStoreItem& offer);

    std::vector<OneStoreItem> m_offers;
    Ref<RowList> m_list;
    Ref<Node> m_giveGiftButton;
    Ref<CountBadge> m_gifts;
    Ref<TextLabel> m_vipNow, m_vipNext, m_needGem, m_text1, m_text2, m_text3, m_highest;
};
