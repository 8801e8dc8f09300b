// Cards to be sold: those in teams and precious heroes never stand here.
#pragma once

#include <set>

#include "Classes/core/CardLists.h"
#include "Classes/net/IEventObserver.h"
#include "Classes/ui/PagedList.h"

class SellCardsMenu : public Layer, public DesignerOwner, public IEventObserver {
public:
    bool init() override;
    void bind(Bindings& file) override;
    void OnSellCardsMessageCallBack(SellCardResult& reply) override;
    void OnMyCardsCallBack(MyCards&) override { showCards(); }

private:
    using Selection = std::set<std::uint32_t>;

    void showCards();
    void SellCardItemBeClicked(std::uint32_t cardId);
    void updateCardsCountAndMoney();
    void sellSelected();
    void sellMonsters();
    void askToSell(const Selection& cards, bool withWarning);
    void goBack();

    IdList m_cards;
    Selection m_selected;
    unsigned m_page = 1;
    Ref<PagedList> m_list;
    PagedList::Signs m_signs;
    Ref<TextLabel> m_hasCard, m_heroCount, m_totalPrice;
    Ref<ControlButton> m_sellBtn;
};
