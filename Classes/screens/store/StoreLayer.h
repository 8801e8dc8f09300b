// The store: heroes, gear, more bag room and power, and the honor store, each on a tab.
#pragma once

#include "Classes/net/IEventObserver.h"
#include "Classes/screens/store/StoreCell.h"
#include "Classes/screens/store/StoreHonorFrame.h"
#include "Classes/ui/RowList.h"

class StoreLayer : public Layer, public DesignerOwner, public IEventObserver {
public:
    bool init() override;
    void onEnter() override;
    void bind(Bindings& file) override;

    void OnBuyBagResultCallback(BuyBagResult& reply) override;
    void OnBuyEquipBagResultCallback(AckEquipBuyBag& reply) override;
    void OnBuyPowerResultCallback(BuyPowerResult& reply) override;
    void OnPowerCountCallback(PowerBuyCount& reply) override;

private:
    void openTab(int tab);
    void showTab();
    void choose(int row);
    void updateTimes();
    void refresh();

    std::array<Ref<ControlButton>, 4> m_tabs;
    std::vector<STORE_TYPE> m_goods;  // goods of the open tab, in the order of the list
    Ref<RowList> m_list;
    Ref<StoreHonorFrame> m_honor;
};
