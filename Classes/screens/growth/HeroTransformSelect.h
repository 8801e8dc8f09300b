// Who may trade his powers: the choice for one of the two places.
#pragma once

#include "Classes/core/CardLists.h"
#include "Classes/net/IEventObserver.h"
#include "Classes/ui/PagedList.h"

class HeroTransSelectMenu : public Layer, public DesignerOwner, public IEventObserver {
public:
    bool init() override;
    void bind(Bindings& file) override;
    void OnQuestErrorCallback(ErrorNo& error) override;

private:
    IdList m_cards;
    PagedList::Signs m_signs;
};
