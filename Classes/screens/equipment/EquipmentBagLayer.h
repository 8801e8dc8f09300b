// All equipment of the player. A tap looks at a piece, or puts its link into the chat when that has asked for
// it.
#pragma once

#include "Classes/core/CardLists.h"
#include "Classes/ui/PagedList.h"

class EquipmentBagLayer : public Layer, public DesignerOwner {
public:
    bool init() override;
    void bind(Bindings& file) override;

private:
    void open(int index);
    void goBack();

    bool m_picksForChat = false;
    IdList m_equipmentIds;
    Ref<TextLabel> m_cardsCount;
    PagedList::Signs m_signs;
};
