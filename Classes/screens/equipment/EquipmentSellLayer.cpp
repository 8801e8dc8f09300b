// The list of equipment that can be sold.
#include "Classes/screens/equipment/EquipmentSellLayer.h"

#include "Classes/core/Precious.h"
#include "Classes/core/state/EquipmentState.h"
#include "Classes/net/records/ItemMessages.h"
#include "Classes/ui/Marks.h"
#include "Classes/ui/Screen.h"
#include "Classes/ui/Things.h"
#include "Classes/ui/TodaysPrice.h"
#include "share/include/EquipConfig.h"

namespace {

// Lists the pieces that can be sold, lets the player mark several, and sells them after a
// question. The marked ids live in equipSellState(), which the rows, the total and the order all
// read. toggle() and listPieces() change them, and both then call selectedEquipmentListChanged(),
// which keeps the count, the gold and the button in step. A sale goes through askToSell() to the
// server, and the reply rebuilds the list.
int priceOf(const EquipData& equip) {
    const EquipConfig& table = *EquipConfig::GetInstance();
    return table.GetEquipSellGold(static_cast<int>(equip.configId), table.GetLevel(equip));
}

// Goes back to the page before this one, or to the bag if that page is home.
void leave() {
    GameSceneManager& scenes = *GameSceneManager::SharedGameSceneManager();
    switch (scenes.pageBefore()) {
        case SCENE_HOME:
            return scenes.goBack(SCENE_EQUIP_BAG);
        case SCENE_LOTTERY_RESULT:  // the result may show pieces that have been sold since
            return scenes.goBackPast(SCENE_LOTTERY_RESULT);
        default:
            return scenes.goBack();
    }
}

}  // namespace

void EquipmentSellLayer::bind(Bindings& file) {
    m_signs.bind(file, "page", "emptyTipLabel");
    file.member("cardsCount", m_cardsCount);
    file.member("selectNum", m_selectNum);
    file.member("goldCost", m_goldCost);
    file.member("sellBtn", m_sellBtn);
    file.button("returnCallback", [] {
        // The marks are in shared state and would outlast this page, so the way out has to empty
        // them.
        equipSellState().selected.clear();
        leave();
    });
    file.button("OnSellCallback", [this] { askToSell(); });
}

bool EquipmentSellLayer::init() {
    addBackground(*this);
    loadDesignerFile(*this, "fit_out_sell_ccbi");
    m_list = create<PagedList>(equipSellState().page, Point{43, 258}, Size{20, 48});
    m_list->setSigns(m_signs);
    m_list->rows<EquipRow>(
        [this](EquipRow& row, int index) {
            const std::uint32_t id = m_equipmentIds[index];
            if (const EquipData* equip = row.show(id))
                row.setText("price", formatText("%d", priceOf(*equip)));
            row.setShown("checkBox", equipSellState().selected.contains(id));
        },
        "fit_out_sell_item_ccbi", EquipRow::Buttons{{"itemClicked", {}}, {"headCallback", openMyEquip}});
    m_list->touched = [this](int index) { toggle(m_equipmentIds[index]); };
    addChild(m_list, -1);
    hearReplies(*this);
    listPieces();
    return true;
}

void EquipmentSellLayer::listPieces() {
    m_equipmentIds = GetSellableEquipmentAllId(true);
    // The marks are matched to the new list before the total is worked out, so that pieces no
    // longer listed aren't counted or ordered.
    keepListed(equipSellState().selected, m_equipmentIds);
    write(m_cardsCount, formatText("%d/%d", m_equipmentIds.size(), g_my_player_info.equipBagSize));
    m_list->refresh(static_cast<int>(m_equipmentIds.size()), PagedList::GonePage::first);
    selectedEquipmentListChanged();
}

void EquipmentSellLayer::toggle(std::uint32_t equipId) {
    auto& selected = equipSellState().selected;
    // erase() returns the number of ids removed. 0 means that the piece wasn't marked, so it is
    // marked now.
    if (!selected.erase(equipId))
        selected.insert(equipId);
    m_list->refresh();
    selectedEquipmentListChanged();
}

void EquipmentSellLayer::selectedEquipmentListChanged() {
    int gold = 0;
    // The gold is summed anew each time, because a price depends on the piece's level. A piece
    // without data adds nothing.
    for (const std::uint32_t id : equipSellState().selected)
        if (const EquipData* equip = my_equip_data_manager.GetByID(id))
            gold += priceOf(*equip);
    write(m_selectNum, formatText("%d", equipSellState().selected.size()));
    write(m_goldCost, TransformNumberIntoDigit(gold));
    m_sellBtn->setEnabled(!equipSellState().selected.empty());
}

void EquipmentSellLayer::askToSell() {
    const auto& selected = equipSellState().selected;
    if (selected.empty())
        return;
    // The ids are copied into the order here, so the sale covers the pieces that the question
    // counted, even if the marks change while it is open.
    const auto sell = [this, order = SellEquip{.equipIds = {selected.begin(), selected.end()}}] {
        requestOnce(*this, e_command::sellEquips, order, {}, [this] { listPieces(); });
    };
    const auto arePrecious = [ids = selected] {
        return std::ranges::any_of(ids, preciousTo(UseUp::sellEquip));
    };
    // `shown` keeps what the question said about precious pieces, while arePrecious can work it
    // out again at the moment of agreement. Both are handed over together with a way to ask again,
    // in case the two differ.
    const auto agree = [this, sell, arePrecious, shown = arePrecious()] {
        payAsShown(*this, shown, arePrecious, sell, [this] { askToSell(); });
    };
    ShowAlertView(
        formatText(LocalizedText("sellEquipmentTip"), selected.size()) +
            (arePrecious() ? LocalizedText("preciousEquipmentTip") : ""),
        {{LocalizedText("alertview_confirm"), agree}, {LocalizedText("alertview_cancel"), nullptr}});
}

void EquipmentSellLayer::OnSellEquipmentCallback(SellEquipResult& reply) {
    if (reply.soldEquipIds.empty())  // refused
        return;
    // After a sale the list starts again at page 1. A refused sale has returned above, so it
    // leaves the page and the marks as they were.
    equipSellState().page = 1;
    listPieces();
    m_list->show(static_cast<int>(m_equipmentIds.size()));
}
