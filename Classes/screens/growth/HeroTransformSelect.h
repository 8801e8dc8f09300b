// The list of heroes that can be chosen for one of the two places of "Trade".
#pragma once

#include "Classes/core/CardLists.h"
#include "Classes/ui/PagedList.h"

class HeroTransSelectMenu : public Layer, public DesignerOwner {
public:
    bool init() override;
    void bind(Bindings& file) override;

private:
    IdList m_cards;
    PagedList::Signs m_signs;
};
