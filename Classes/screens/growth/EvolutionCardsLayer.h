// The heroes that have a further form. Those that can evolve now come first; the others show what is missing.
#pragma once

#include "Classes/core/CardLists.h"
#include "Classes/ui/PagedList.h"

class EvolutionCardsLayer : public Layer, public DesignerOwner {
public:
    bool init() override;
    void bind(Bindings& file) override;

private:
    IdList m_cards;
    unsigned& m_page = stay<ListPage, EvolutionCardsLayer>().number;
    PagedList::Signs m_signs;
};
