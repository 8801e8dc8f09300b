// The page where the player chooses pieces of equipment to be used up.
#include "Classes/screens/equipment/EquipSwallowScene.h"

#include "Classes/core/state/EquipmentState.h"
#include "Classes/screens/equipment/Feeding.h"
#include "Classes/ui/FeedingBench.h"
#include "Classes/ui/Screen.h"
#include "Classes/ui/Things.h"
#include "share/include/ComputerSwallowValue.h"

namespace {

// Lets the player mark pieces, either as food for another piece or for one part of a recipe. The
// type in `equipSwallowState()` decides which, and with it the list, the limit on marks, the
// experience, the price and the page to return to. `listPieces` builds the list and the marks from
// the shared states, `toggle` writes each change of the marks back, and `goBack` leaves the final
// choice there for the page that needs it.
bool isForRecipe() {
    return equipSwallowState().type == EquipSwallowState::compose;
}

// The experience shown for a piece: for a recipe, what the piece has gained; for feeding, what it is worth as
// food.
int experienceIn(const EquipData& equip) {
    return isForRecipe() ? static_cast<int>(equip.exp)
                         : ComputerSwallowValue::getEvolveExp(equip.configId, equip.exp);
}

}  // namespace

void EquipSwallowScene::bind(Bindings& file) {
    m_signs.bind(file, "page", "emptyTipLabel");
    file.member("luckyButton", m_luckyButton);
    file.member("luckyLabel", m_luckyLabel);
    file.member("exp", m_experience);
    file.member("costGold", m_price);
    file.member("num", m_count);
    file.button("returnCallback", [this] { goBack(false); });
    file.button("sureCallback", [this] { goBack(true); });
    file.button("lotterCallback", leadTo(SCENE_LOTTERY_GOLD));
}

bool EquipSwallowScene::init() {
    addBackground(*this);
    loadDesignerFile(*this, "select_fit_out_up_ccbi");
    m_list = create<PagedList>(m_page, Point{43, 258}, Size{10, 60});
    // The signs get their nodes in `bind`, so the designer file has to be loaded before this.
    m_list->setSigns(m_signs);
    m_list->rows<EquipRow>(
        [this](EquipRow& row, int index) { fill(row, m_equipIds[static_cast<std::size_t>(index)]); },
        "select_fit_out_up_item_ccbi", EquipRow::Buttons{{"headClickCallback", openMyEquip}});
    m_list->touched = [this](int index) { toggle(m_equipIds[static_cast<std::size_t>(index)]); };
    addChild(m_list, -1);
    hearReplies(*this);
    listPieces();
    return true;
}

// Runs at the start and again whenever a new equipment list arrives. The marks are then taken from
// the shared state, which `toggle` keeps up to date, so a reply doesn't undo them.
void EquipSwallowScene::listPieces() {
    const S_ComposeEquipUnit& wanted = equipSwallowState().composeInfo;
    m_equipIds = isForRecipe() ? GetSpecifiedEquipmentAllId(wanted.id, false)
                               : piecesToFeed(equipUpgradeState().selectEquipId);
    // A negative count would turn into a huge limit when cast to an unsigned type, so it is raised
    // to 0 first.
    m_marks.most = isForRecipe() ? static_cast<std::size_t>(std::max(0, wanted.count)) : FeedingSlots::kMost;
    m_marks.ids = equipSwallowState().selected;
    // Has to follow the renewal of `m_equipIds`: the saved choice may name pieces that aren't in
    // this list.
    keepListed(m_marks.ids, m_equipIds);
    m_list->refresh(static_cast<int>(m_equipIds.size()));
    m_luckyButton->setVisible(m_equipIds.empty());
    m_luckyLabel->setVisible(m_equipIds.empty());
    write(m_count, formatText("%d/%d", m_equipIds.size(), g_my_player_info.equipBagSize));
    showSum();
}

void EquipSwallowScene::fill(EquipRow& row, std::uint32_t equipId) {
    const EquipData* equip = row.show(equipId);
    if (!equip)
        return;
    row.setText("level", formatText("%d", EquipConfig::GetInstance()->GetLevel(*equip)));
    row.setText("exp", formatText("%d", experienceIn(*equip)));
    row.setText("descript", isEquipmentArmed(equipId) ? LocalizedText("equip_worn") : "");
    m_marks.show(row, equipId, "checkBox");
}

void EquipSwallowScene::toggle(std::uint32_t equipId) {
    // A refused toggle changes nothing, so there is nothing to save or redraw.
    if (!m_marks.toggle(equipId))
        return;
    equipSwallowState().selected = m_marks.ids;  // saved at once: opening a piece's details leaves this page
    // Other rows get their marks from `fill` when they are filled.
    m_list->forEachInSight<EquipRow>([this](EquipRow& row, int index) {
        m_marks.show(row, m_equipIds[static_cast<std::size_t>(index)], "checkBox");
    });
    showSum();
}

void EquipSwallowScene::showSum() {
    int experience = 0;
    for (const std::uint32_t id : m_marks.ids)
        if (const EquipData* equip = my_equip_data_manager.GetByID(id))
            experience += experienceIn(*equip);
    // The price of feeding depends on the piece being fed and the number of marks, not on which
    // pieces are marked.
    const int price =
        isForRecipe() ? 0 : priceOfFeeding(equipUpgradeState().selectEquipId, m_marks.ids.size());
    write(m_experience, formatText("%d", experience));
    write(m_price, TransformNumberIntoDigit(price));
}

void EquipSwallowScene::goBack(bool isConfirmed) {
    // The callback carries its own copy of the choice, so it doesn't need this page's members.
    // Leaving without "OK" passes an empty choice: with `isConfirmed` true for feeding, false for
    // a recipe.
    GameSceneManager::SharedGameSceneManager()->goBack(
        isForRecipe() ? SCENE_EQUIP_COMPOSE : SCENE_EQUIP_UPGRADE,
        [isConfirmed, chosen = isConfirmed ? m_marks.ids : Pieces()] {
            equipSwallowState().selected = chosen;
            // If the player leaves without "OK", the pieces that he chose earlier are dropped for feeding,
            // but kept for a recipe.
            equipSwallowState().isConfirmed = isConfirmed || !isForRecipe();
        });
}
