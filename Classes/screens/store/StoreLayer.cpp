// The store.
#include "Classes/screens/store/StoreLayer.h"

#include "Classes/core/state/DrawState.h"
#include "Classes/core/state/StoreState.h"
#include "Classes/ui/BagRoom.h"
#include "Classes/ui/PowerRefill.h"
#include "Classes/ui/Screen.h"
#include "engine/nine_slice.h"
#include "share/include/UnlockLevels.h"
#include "share/include/client_res_config.h"

namespace {

// Runs the store's page: a list of banners for three tabs and the honor store's frame for the
// fourth. The open tab is kept in `storeState().tabType`, outside this layer, and `showTab`
// derives from it the buttons' pictures, the frame's visibility and `m_goods`. Both the rows and
// `choose` look up goods in `m_goods` by row index. A touch leads to another scene or to a
// purchase on this page, whose reply ends in `refresh`.
const Rect kList{0, 198, 640, 590};
constexpr Size kRow{640, 280};

Ref<NineSlice> pictureOfTab(bool isOpen) {
    return NineSlice::fromFile(
        client_res_config::GetInstance()->FindByKey(isOpen ? "nomocard_2t_png" : "oeangecard_png"));
}

}  // namespace

void StoreLayer::bind(Bindings& file) {
    // The order must follow the tabs' numbers, since entry `i` opens `STORE_TAB_CARDS + i`:
    // "honorBtn", the entry with index 3, opens `STORE_TAB_CARDS + 3`. The same index finds the
    // button in `m_tabs`.
    constexpr struct {
        const char *member, *handler;
    } kTabs[] = {{"cardBtn", "cardBtnCallback"},
                 {"equipBtn", "equipBtnCallback"},
                 {"itemBtn", "itemBtnCallback"},
                 {"honorBtn", "honorBtnCallback"}};
    for (std::size_t i = 0; i < std::size(kTabs); ++i) {
        file.member(kTabs[i].member, m_tabs[i]);
        file.button(kTabs[i].handler, [this, i] { openTab(STORE_TAB_CARDS + static_cast<int>(i)); });
    }
    file.button("returnCallback", leadTo(SCENE_HOME));
    file.button("rechargeCallback", leadTo(SCENE_RECHARGE));
}

bool StoreLayer::init() {
    addBackground(*this, "shop_back_jpg");
    loadDesignerFile(*this, "shop_ccbi");
    m_list = create<RowList>(kList, kRow);
    m_list->rows<StoreCell>(
        [this](StoreCell& row, int index) { row.show(m_goods[static_cast<std::size_t>(index)]); });
    m_list->touched = [this](int row) { choose(row); };
    addChild(m_list, -1);
    // Must exist before `showTab`, which sets its visibility. It is created once and only hidden
    // on the other tabs.
    m_honor = create<StoreHonorFrame>();
    addChild(m_honor);
    hearReplies(*this);
    // Opens the tab that the shared state holds, so the player returns to the one he left.
    showTab();
    startTimer("free draws", {.interval = 1, .realTime = true}, [this](float) { updateTimes(); });
    return true;
}

// The price of power depends on today's purchases, and a new day may have begun.
void StoreLayer::onEnter() {
    Layer::onEnter();
    ask(*this, e_command::getPowerBuyCount, PowerBuyCount());
}

// --- tabs

void StoreLayer::openTab(int tab) {
    // Both refusals return before `tabType` is written, so the current tab stays open.
    if (tab == STORE_TAB_EQUIPS && !checkSwitch("equip"))
        return ShowLightweightNotification(LocalizedText("alertview_system_not_open"));
    if (tab == STORE_TAB_EQUIPS && g_my_player_info.level < g_unlock_equip_slot_level[0])
        return ShowLightweightNotification(LocalizedText("EquipmentLevelLimit"));
    storeState().tabType = tab;
    showTab();
}

void StoreLayer::showTab() {
    const int tab = storeState().tabType;
    for (std::size_t i = 0; i < m_tabs.size(); ++i)
        m_tabs[i]->setBackground(pictureOfTab(tab == STORE_TAB_CARDS + static_cast<int>(i)));
    m_honor->setVisible(tab == STORE_TAB_HONOR);
    // Set before the list is shown, because the rows read it. On the honor tab it is empty, so the
    // list has no rows beneath the frame.
    m_goods = goodsOfTab(tab);
    m_list->show(static_cast<int>(m_goods.size()));
}

void StoreLayer::choose(int row) {
    // called after a purchase that was refused or whose answer was lost
    const auto refresh = [this] { ask(*this, e_command::getPowerBuyCount, PowerBuyCount()); };
    switch (m_goods[static_cast<std::size_t>(row)]) {
        case STORE_TAVERN:
            return JumpScene(SCENE_PUB_ACTIVITY);
        case STORE_FRIEND_DRAW:
            return JumpScene(SCENE_LOTTERY_FRIEND);
        case STORE_GOLD_DRAW:
            return JumpScene(SCENE_LOTTERY_GOLD);
        case STORE_GEM_DRAW:
            // Both gem draws lead to the same scene, so the kind must be set before the jump.
            drawState().gemLotteryType = GEM_DRAWS_HEROES;
            return JumpScene(SCENE_LOTTERY_GEM);
        case STORE_GEM_EQUIP_DRAW:
            drawState().gemLotteryType = GEM_DRAWS_EQUIPMENT;
            return JumpScene(SCENE_LOTTERY_GEM);
        case STORE_CARD_BAG:
            // Room and power are bought without leaving the page; `refresh` is handed over to
            // fetch the state again.
            return offerCardRoom(*this, refresh);
        case STORE_EQUIP_BAG:
            return offerEquipRoom(*this, refresh);
        case STORE_POWER:
            return refillPower(*this, refresh);
    }
}

// --- replies that may change the goods or their prices

void StoreLayer::updateTimes() {
    // Rows out of sight can be skipped, since `StoreCell::show` updates the time itself.
    m_list->forEachInSight<StoreCell>([](StoreCell& row, int) { row.updateTime(); });
}

void StoreLayer::refresh() {
    updateTimes();  // otherwise a countdown's next second would count as a change, which cancels a press
    // A purchase can change the goods and not just their prices: once a bag can't grow any more,
    // its banner goes and the list gets one row shorter.
    m_goods = goodsOfTab(storeState().tabType);
    m_list->refresh(static_cast<int>(m_goods.size()));
}

void StoreLayer::OnBuyBagResultCallback(BuyBagResult&) {
    refresh();
}

void StoreLayer::OnBuyEquipBagResultCallback(AckEquipBuyBag&) {
    refresh();
}

void StoreLayer::OnBuyPowerResultCallback(BuyPowerResult&) {
    refresh();
}

void StoreLayer::OnPowerCountCallback(PowerBuyCount&) {
    // The new number of purchases can change the price of power, which a row looks up again when
    // it is filled.
    refresh();
}
