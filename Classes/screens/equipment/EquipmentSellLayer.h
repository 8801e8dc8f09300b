// The list of equipment that can be sold: nothing that heroes wear.
#pragma once

#include "Classes/core/CardLists.h"
#include "Classes/net/IEventObserver.h"
#include "Classes/ui/EquipRow.h"
#include "Classes/ui/PagedList.h"

// Listens for server replies as well as taps: a new equipment list leads straight to listPieces(),
// which is handed nothing from the reply and so has to look the pieces up itself. The answer to a
// sale has its own handler.
class EquipmentSellLayer : public Layer, public DesignerOwner, public IEventObserver {
public:
    bool init() override;
    void bind(Bindings& file) override;
    void OnSellEquipmentCallback(SellEquipResult& reply) override;
    void OnMyEquipListCallback(AckMyEquip&) override { listPieces(); }

private:
    void listPieces();
    void toggle(std::uint32_t equipId);
    void selectedEquipmentListChanged();
    void askToSell();

    IdList m_equipmentIds;
    Ref<PagedList> m_list;
    Ref<TextLabel> m_cardsCount, m_selectNum, m_goldCost;
    Ref<ControlButton> m_sellBtn;
    PagedList::Signs m_signs;
};
