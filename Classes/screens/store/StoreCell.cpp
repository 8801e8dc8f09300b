// The banners in the store's list.
#include "Classes/screens/store/StoreCell.h"

#include "Classes/core/TextHelpers.h"
#include "Classes/core/state/StoreState.h"
#include "Classes/ui/BagRoom.h"
#include "Classes/ui/DrawStart.h"
#include "Classes/ui/PowerRefill.h"
#include "Classes/ui/Screen.h"
#include "share/include/client_res_config.h"

namespace {

// Turns a kind of goods into a banner with text, picture and price, and keeps the countdown to its
// free draw current. `goodsOfTab` decides which kinds a tab lists, and `bannerOf` looks up what a
// banner shows. `StoreCell::show` stores the kind and the formatted price, which `updateTime` and
// `showFree` read later, so it must run before them. Banners that name no currency take "rmbText".
struct Banner {
    const char *text, *picture;
    int price;
    const char* currency = "rmbText";
};

Banner bannerOf(STORE_TYPE type) {
    constexpr const char* kDraw = "store_lottery_text";
    switch (type) {
        case STORE_FRIEND_DRAW:
            return {kDraw, "image_shop_4_png", priceOfDraw(DRAW_FRIEND, false), "friendPointText"};
        case STORE_GEM_DRAW:
            return {kDraw, "image_shop_1_png", priceOfDraw(DRAW_GEM, false)};
        case STORE_TAVERN:
            return {"store_activity_text", "image_shop_3_png", priceOfDraw(DRAW_TAVERN, false)};
        case STORE_GOLD_DRAW:
            return {kDraw, "image_shop_6_png", priceOfDraw(DRAW_GOLD, false), "goldText"};
        case STORE_GEM_EQUIP_DRAW:
            return {kDraw, "image_shop_16_png", priceOfDraw(DRAW_GEM_EQUIP, false)};
        case STORE_CARD_BAG:
            return {"buy_bag_descript", "image_shop_7_png", priceOfCardRoom()};
        case STORE_POWER:
            return {"buy_power_descript", "image_shop_8_png", priceOfPower()};
        case STORE_EQUIP_BAG:
            // Leaves the switch for the last return, which thus also serves a value without a
            // case.
            break;
    }
    return {"buy_equip_bag_descript", "image_shop_10_png", priceOfEquipRoom()};
}

}  // namespace

std::vector<STORE_TYPE> goodsOfTab(int tab) {
    // Stays empty for a tab other than the three below.
    std::vector<STORE_TYPE> goods;
    if (tab == STORE_TAB_CARDS)
        goods = {STORE_FRIEND_DRAW, STORE_GEM_DRAW, STORE_TAVERN};
    if (tab == STORE_TAB_EQUIPS)
        goods = {STORE_GOLD_DRAW, STORE_GEM_EQUIP_DRAW};
    if (tab == STORE_TAB_ITEMS)
        goods = {STORE_CARD_BAG, STORE_POWER, STORE_EQUIP_BAG};
    // For example, the items tab has three goods, but two once the card bag has reached its limit.
    std::erase_if(goods, [](STORE_TYPE one) {
        return (one == STORE_CARD_BAG && !canCardBagGrow()) || (one == STORE_EQUIP_BAG && !canEquipBagGrow());
    });
    return goods;
}

void StoreCell::show(STORE_TYPE type) {
    m_type = type;
    const Banner banner = bannerOf(type);
    const std::string text = formatText(LocalizedText(banner.text), banner.price, banner.price);
    setText("text1", text);
    setText("text2", text);  // the text's shadow
    m_price = currencyAmount(banner.price, banner.currency);
    if (auto* const picture = part<Sprite>("ico"))
        picture->setFile(client_res_config::GetInstance()->FindByKey(banner.picture));
    // Must come last, since it uses both `m_type` and `m_price`.
    updateTime();
}

void StoreCell::updateTime() {
    const StoreState& draws = storeState();
    if (m_type == STORE_GEM_DRAW)
        return showFree(draws.gemFreeCount.seconds(), formatText(LocalizedText("todayFreeTimes"), 1));
    // Other goods have no free draw. The call still matters, because it clears what an earlier
    // kind left in this cell.
    if (m_type != STORE_FRIEND_DRAW)
        return showFree(0, "");
    // With no free draws left today, zero seconds are passed on purpose: the message then takes
    // the place of the countdown.
    if (draws.friendFreeTimes == 0)
        return showFree(0, LocalizedText("TodayFreeFriendLotteryOver"));
    showFree(draws.friendFreeCount.seconds(),
             formatText(LocalizedText("todayFreeTimes"), draws.friendFreeTimes));
}

// 3725 seconds are shown as 01, 02 and 05. The countdown and the text exclude each other: above
// zero seconds only the countdown is visible, otherwise only the text.
void StoreCell::showFree(int seconds, const std::string& text) {
    setText("hour", formatText("%02d", seconds / 3600));
    setText("minite", formatText("%02d", seconds / 60 % 60));
    setText("second", formatText("%02d", seconds % 60));
    for (const char* const part : {"hour", "minite", "second", "point1", "point2", "timeText"})
        setShown(part, seconds > 0);
    setText("free_times", text);
    setShown("free_times", seconds <= 0);
    const StoreState& draws = storeState();
    // Asks the state and not `seconds`, which is also 0 for goods that are never free.
    const bool isFree = (m_type == STORE_GEM_DRAW && draws.isGemDrawFree()) ||
                        (m_type == STORE_FRIEND_DRAW && draws.isFriendDrawFree());
    setText("num", isFree ? LocalizedText("free_draw") : m_price);
}
