// The list of cards that can be sold. Team members and heroes of purple or higher quality can't.
#pragma once

#include <set>

#include "Classes/core/CardLists.h"
#include "Classes/core/state/Stay.h"
#include "Classes/net/IEventObserver.h"
#include "Classes/ui/PagedList.h"

// Holds the page number, counted from 1, and the ticked card ids, on which the selling page below
// bases its rows, total and order. The ids form a set, so a card can't be put up for sale twice.
struct CardsToSell {
    unsigned page = 1;
    std::set<std::uint32_t> selected;
};

class SellCardsMenu : public Layer, public DesignerOwner, public IEventObserver {
public:
    bool init() override;
    void bind(Bindings& file) override;
    void OnSellCardsMessageCallBack(SellCardResult& reply) override;
    void OnMyCardsCallBack(MyCards&) override { showCards(); }

private:
    using Selection = decltype(CardsToSell::selected);

    void showCards();
    void SellCardItemBeClicked(std::uint32_t cardId);
    void updateCardsCountAndMoney();
    void sellSelected();
    void sellMonsters();
    void askToSell(const Selection& cards, bool withWarning);
    void goBack();

    IdList m_cards;
    // A reference to state kept outside the page object. Changes to it are therefore changes to
    // the shared value, and the selection has to be checked against the current cards on each
    // visit.
    CardsToSell& m_choice = stay<CardsToSell>();
    Ref<PagedList> m_list;
    PagedList::Signs m_signs;
    Ref<TextLabel> m_hasCard, m_heroCount, m_totalPrice;
    Ref<ControlButton> m_sellBtn;
};
