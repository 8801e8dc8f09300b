// The page where the player chooses pieces of equipment to be used up: to feed another piece, or for a
// recipe.
#pragma once

#include "Classes/core/CardLists.h"
#include "Classes/net/IEventObserver.h"
#include "Classes/ui/EquipRow.h"
#include "Classes/ui/Marks.h"
#include "Classes/ui/PagedList.h"

class EquipSwallowScene : public Layer, public DesignerOwner, public IEventObserver {
public:
    bool init() override;
    void bind(Bindings& file) override;
    void OnMyEquipListCallback(AckMyEquip&) override { listPieces(); }

private:
    void listPieces();
    void fill(EquipRow& row, std::uint32_t equipId);
    void toggle(std::uint32_t equipId);
    void showSum();
    void goBack(bool isConfirmed);

    IdList m_equipIds;
    Marks m_marks;
    unsigned m_page = 1;
    Ref<PagedList> m_list;
    PagedList::Signs m_signs;
    Ref<TextLabel> m_count, m_experience, m_price, m_luckyLabel;
    Ref<ControlButton> m_luckyButton;
};
