// The list of heroes that can be chosen for one of the two places of "Trade".
#pragma once

#include "Classes/core/CardLists.h"
#include "Classes/net/IEventObserver.h"
#include "Classes/ui/PagedList.h"

class HeroTransSelectMenu : public Layer, public DesignerOwner, public IEventObserver {
public:
    bool init() override;
    void bind(Bindings& file) override;
    void OnMyCardsCallBack(MyCards&) override { listCards(); }

private:
    void listCards();

    IdList m_cards;
    Ref<PagedList> m_list;
    PagedList::Signs m_signs;
};
