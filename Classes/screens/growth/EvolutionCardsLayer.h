// The heroes that have a further form. Those that can evolve now come first; the others show what is missing.
#pragma once

#include "Classes/core/CardLists.h"
#include "Classes/net/IEventObserver.h"
#include "Classes/ui/CardRow.h"
#include "Classes/ui/PagedList.h"
#include "share/include/CardRecords.h"

class EvolutionCardsLayer : public Layer, public DesignerOwner, public IEventObserver {
public:
    bool init() override;
    void bind(Bindings& file) override;
    void OnMyCardsCallBack(MyCards&) override { listCards(); }

private:
    void listCards();
    void fill(CardRow& row, std::uint32_t cardId) const;

    IdList m_cards;
    std::vector<CardData> m_owned;  // all cards and items, copied once and not for every row
    std::vector<ItemData> m_items;
    Ref<PagedList> m_list;
    unsigned& m_page = stay<ListPage, EvolutionCardsLayer>().number;
    PagedList::Signs m_signs;
};
