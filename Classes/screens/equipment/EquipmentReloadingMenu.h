// The list of equipment for a hero's slot. It includes what other heroes wear, and marks what he can't wear.
#pragma once

#include "Classes/core/CardLists.h"
#include "Classes/net/IEventObserver.h"
#include "Classes/ui/EquipRow.h"
#include "Classes/ui/PagedList.h"

class EquipmentReloadingMenu : public Layer, public DesignerOwner, public IEventObserver {
public:
    bool init() override;
    void bind(Bindings& file) override;
    void OnSetOneTeamCallback(SetTeamResult& reply) override;
    void OnMyBattleTeamManagerCallBack(MyTeams&) override { listPieces(); }
    void OnMyEquipListCallback(AckMyEquip&) override { listPieces(); }

private:
    void listPieces();
    void fill(EquipRow& row, std::uint32_t equipId);
    void wear(std::uint32_t equipId);

    IdList m_equipmentIds;        // 0: the row that takes off the worn piece
    std::vector<int> m_mutexNum;  // `mutexNum` of the pieces in other slots: a hero wears one of each number
    IdList m_worn;                // what the hero wears
    Ref<TextLabel> m_cardsCount;
    Ref<PagedList> m_list;
    PagedList::Signs m_signs;
};
