// Room in the bags before a battle.
#include "Classes/ui/BagRoom.h"

#include "Classes/core/GameHelpers.h"
#include "Classes/core/state/CardState.h"
#include "Classes/core/state/EquipmentState.h"
#include "Classes/net/records/ItemMessages.h"
#include "Classes/ui/Boxes.h"
#include "Classes/ui/Screen.h"
#include "share/include/EquipConfig.h"
#include "share/include/GlobalConfig.h"

namespace {

// Asks for the price; whoever can't pay it is led to where gems are. If the answer is lost, the bag itself
// tells whether it has grown.
void offerRoom(Node& screen, const char* question, int price, int room, e_command purchase,
               std::int32_t MyPlayerInfo::*bag, std::function<void()> refresh) {
    const auto buy = [&screen, price, purchase, bag, refresh = std::move(refresh)] {
        if (g_my_player_info.gems < price)
            return offerGems();
        requestOnce(screen, purchase, ReqBuyBag(), [bag, before = g_my_player_info.*bag, refresh] {
            ShowLightweightNotification(
                LocalizedText(g_my_player_info.*bag > before ? "buy_bag_success" : "PurchaseFailed"));
            if (refresh)
                refresh();
        });
    };
    ShowAlertView({.text = formatText(LocalizedText(question), price, room),
                   .parent = &screen,
                   .buttons = {{LocalizedText("alertview_confirm"), buy},
                               {LocalizedText("alertview_cancel"), nullptr}}});
}

}  // namespace

int priceOfCardRoom() {
    return priceAfter(GlobalConfig::GetInstance()->GetVipBagConfig().expendRmb,
                      getBagAndEquipmentBagsTimes(0));
}

int priceOfEquipRoom() {
    return EquipConfig::GetInstance()->GetBuyEquipBagNeedToken(getBagAndEquipmentBagsTimes(1));
}

void offerCardRoom(Node& screen, std::function<void()> refresh) {
    offerRoom(screen, "expand_bag_tip", priceOfCardRoom(),
              GlobalConfig::GetInstance()->GetVipBagConfig().addSize, e_command::buyCardBag,
              &MyPlayerInfo::cardBagSize, std::move(refresh));
}

void offerEquipRoom(Node& screen, std::function<void()> refresh) {
    offerRoom(screen, "expand_equip_bag_tip", priceOfEquipRoom(),
              EquipConfig::GetInstance()->GetEquipBagBuyCount(), e_command::buyEquipBag,
              &MyPlayerInfo::equipBagSize, std::move(refresh));
}

bool isCardBagFull(Node& screen, std::size_t more) {
    if (static_cast<int>(my_card_data_manager.size() + more) <= g_my_player_info.cardBagSize)
        return false;
    ShowAlertView({.text = LocalizedText("battle_menu_bag_is_full"),
                   .parent = &screen,
                   .buttons = {{LocalizedText("alertview_expand_bag"), [&screen] { offerCardRoom(screen); }},
                               {LocalizedText("alertview_swallow_card"),
                                [] {
                                    strengthenState() = {};
                                    JumpScene(SCENE_STRENGTHEN);
                                }},
                               {LocalizedText("alertview_sell_card"), [] { JumpScene(SCENE_SELL_CARDS); }},
                               {LocalizedText("alertview_cancel"), nullptr}}});
    return true;
}

bool isEquipBagFull(Node& screen, std::size_t more) {
    if (static_cast<int>(my_equip_data_manager.size() + more) <= g_my_player_info.equipBagSize)
        return false;
    ShowAlertView(
        {.text = LocalizedText("battle_equip_bag_is_full"),
         .parent = &screen,
         .buttons = {{LocalizedText("alertview_expand_equip_bag"), [&screen] { offerEquipRoom(screen); }},
                     {LocalizedText("alertview_swallow_equip"),
                      [] {
                          equipUpgradeState() = {};
                          JumpScene(SCENE_EQUIP_UPGRADE);
                      }},
                     {LocalizedText("alertview_sell_equip"),
                      [] {
                          equipSellState() = {};
                          JumpScene(SCENE_EQUIP_SELL);
                      }},
                     {LocalizedText("alertview_cancel"), nullptr}}});
    return true;
}
