// The honor store: six offers chosen by the server. New offers come after some hours, or at once for gems.
#pragma once

#include "Classes/net/IEventObserver.h"
#include "Classes/net/records/StoreMessages.h"
#include "Classes/ui/ListRow.h"
#include "Classes/ui/PopBox.h"

// The six offers, in two rows of three. A bought offer stays, with the sign "sold out".
class StoreCellHonor : public ListRow {
public:
    explicit StoreCellHonor(std::function<void(const RandStoreItem& offer)> chosen)
        : ListRow("shop_honor_item_ccbi"), m_chosen(std::move(chosen)) {}
    bool init() override;
    void bind(Bindings& file) override;

private:
    void show(const std::string& slot, const RandStoreItem& offer);

    const std::function<void(const RandStoreItem& offer)> m_chosen;
};

class StoreHonorFrame : public Layer, public DesignerOwner, public IEventObserver {
public:
    bool init() override;
    void onEnter() override;
    void bind(Bindings& file) override;

    void OnReqRandomItemCallback(MyRandStoreItems& reply) override;
    void OnBuyRandomItemCallback(BuyRandStoreItemResult& reply) override;
    void OnRandomStoreCallback(RandMyStoreResult& reply) override;

private:
    void showOffers();
    void showNumbers();
    void updateTime();
    void askForOffers();
    void open(const Ref<ModalLayer>& box);
    void askToBuy(const RandStoreItem& offer);
    void askToRefresh();
    void sendBuyItemMessage(const RandStoreItem& offer);
    void sendRefreshStoreMessage();

    Ref<StoreCellHonor> m_offers;
    Ref<TextLabel> m_hour, m_minute, m_second, m_honor;
    Weak<ModalLayer> m_box;  // closed when the offers change
    MyRandStoreItems m_shown;
    int m_question = 0;  // ticket of the last request for offers
};
