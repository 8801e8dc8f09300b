// The store: ways to the draws of heroes and of gear, more room and power, and the honor store.
#pragma once

#include "Classes/screens/store/StoreHonorFrame.h"
#include "Classes/ui/DrawStart.h"
#include "Classes/ui/RowList.h"

class StoreLayer : public Layer, public DesignerOwner, public PurchaseReplies {
public:
    bool init() override;
    void onEnter() override;
    void bind(Bindings& file) override;

    void OnBuyBagResultCallback(BuyBagResult& reply) override;
    void OnBuyEquipBagResultCallback(AckEquipBuyBag& reply) override;
    void OnBuyPowerResultCallback(BuyPowerResult& reply) override;
    void OnPowerCountCallback(PowerBuyCount& reply) override;
    void OnQuestErrorCallback(ErrorNo& error) override;

private:
    void openTab(int tab);
    void showTab();
    void choose(int row);

    std::array<Ref<ControlButton>, 4> m_tabs;
    Ref<RowList> m_list;
    Ref<StoreHonorFrame> m_honor;
};
