// The list where the player chooses up to five cards to feed to a hero.
#pragma once

#include "Classes/net/IEventObserver.h"
#include "Classes/ui/Marks.h"
#include "Classes/ui/PagedList.h"

class SwallowCardMenu : public Layer, public DesignerOwner, public IEventObserver {
public:
    bool init() override;
    void bind(Bindings& file) override;
    void OnMyCardsCallBack(MyCards&) override { listCards(); }

private:
    void listCards();
    void toggle(std::uint32_t cardId);
    void showSum();

    IdList m_cards;
    Marks m_marks;
    unsigned m_page = 1;
    Ref<PagedList> m_list;
    PagedList::Signs m_signs;
    Ref<TextLabel> m_count, m_experience, m_price;
};
