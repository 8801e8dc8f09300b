// The list of all the player's cards, monsters included. A tap opens a card's page, or links the card in the
// chat if the chat has opened the list.
#pragma once

#include "Classes/core/CardLists.h"
#include "Classes/net/IEventObserver.h"
#include "Classes/ui/PagedList.h"

class MyCardMenu : public Layer, public DesignerOwner, public IEventObserver {
public:
    bool init() override;
    void bind(Bindings& file) override;
    void OnCardDecomposeResultCallback(CardDecomposeResult& reply) override;
    void OnMyCardsCallBack(MyCards&) override { showCards(); }

private:
    void showCards();
    void open(std::uint32_t cardId);
    void goBack();

    bool m_picksForChat = false;
    IdList m_cards;
    Ref<PagedList> m_list;
    Ref<TextLabel> m_cardsCount;
    PagedList::Signs m_signs;
};
