// The list of heroes outside all teams, which can be broken up into universal fragments.
#pragma once

#include "Classes/core/CardLists.h"
#include "Classes/net/IEventObserver.h"
#include "Classes/ui/PagedList.h"

class DecomposeMenu : public Layer, public DesignerOwner, public IEventObserver {
public:
    bool init() override;
    void bind(Bindings& file) override;
    void OnCardDecomposeResultCallback(CardDecomposeResult& reply) override;
    void OnMyCardsCallBack(MyCards&) override { reload_show_cards(); }

private:
    void reload_show_cards();

    IdList m_cards;
    Ref<PagedList> m_list;
    Ref<TextLabel> m_fragments;
    PagedList::Signs m_signs;
};
