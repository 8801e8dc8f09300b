// The list of all the player's equipment. A tap opens a piece's details, or links the piece in the chat if
// the chat has opened the list.
#pragma once

#include "Classes/core/CardLists.h"
#include "Classes/net/IEventObserver.h"
#include "Classes/ui/PagedList.h"

class EquipmentBagLayer : public Layer, public DesignerOwner, public IEventObserver {
public:
    bool init() override;
    void bind(Bindings& file) override;
    void OnMyEquipListCallback(AckMyEquip&) override { listPieces(); }

private:
    void listPieces();
    void open(int index);
    void goBack();

    bool m_picksForChat = false;
    IdList m_equipmentIds;
    Ref<PagedList> m_list;
    Ref<TextLabel> m_cardsCount;
    PagedList::Signs m_signs;
};
