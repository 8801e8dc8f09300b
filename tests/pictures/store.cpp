// The store's tabs, the boxes that a tap on an offer opens, and the VIP page.
#include "Classes/core/CountDown.h"
#include "Classes/core/state/DrawState.h"
#include "Classes/core/state/StoreState.h"
#include "tests/support/fingers.h"
#include "tests/support/pictures.h"
#include "tests/support/sample_player.h"

namespace {

// Prepares the store's tabs and the VIP page, and sends the replies and taps that change them once
// they are open. tab and vip return functions, so a table entry can hold a preparation with its
// number already bound; nothing happens to the player until that function is called. The honor tab
// starts without offers: offers builds a list, tellOffers delivers it to the screen, and press
// does both and then taps a place. The draws and prices are kept in storeState and g_lotteryPool,
// which are filled anew for a tab.
std::function<void()> tab(int number) {
    return [number] {
        becomeSamplePlayer();
        storeState().tabType = number;
        storeState().take(FriendFreeLotteryInfo{.freeTimes = 3, .freeCount = 0});
        storeState().take(TokenFreeLotteryInfo{.freeCount = 18'753});
        g_lotteryPool = {.value3 = 100, .value5 = 200};
        g_powerBuyCount = {};
    };
}

// No draw is free now, and one price has many digits.
void nothingFree() {
    // tab only makes the function, and the second pair of brackets runs it. The lines below
    // override what it stored, so they must follow it.
    tab(STORE_TAB_CARDS)();
    storeState().take(FriendFreeLotteryInfo{});
    storeState().take(TokenFreeLotteryInfo{.freeCount = 259'199});
    g_lotteryPool.value5 = 999'999;
}

void tellOffers(std::vector<RandStoreItem> offers) {
    MyRandStoreItems reply{.items = std::move(offers), .value2 = 15'153, .value3 = 20, .value4 = 2};
    // The reply is a local object captured by reference, so it must be used before this function
    // returns.
    hear([&reply](IEventObserver& screen) { screen.OnReqRandomItemCallback(reply); });
}

void offers() {
    constexpr int kCard = 0, kItem = 1, kEquipment = 3, kGold = 1, kHonor = 2;
    std::vector<RandStoreItem> all;
    const auto add = [&all](int kind, int configId, int count, int currency, int price, int sold = 0) {
        // The slot is taken from the size before the offer is added, so slots count from 1: the
        // first offer gets 1 and the fifth gets 5.
        all.push_back({.slot = static_cast<std::int32_t>(all.size()) + 1,
                       .goodsKind = kind,
                       .configId = configId,
                       .value4 = count,
                       .priceKind = currency,
                       .price = price,
                       .soldOut = sold});
    };
    add(kCard, 153048, 1, kHonor, 12'000);
    // The last argument marks this offer as sold out. It is the second in the list, the one that
    // kSoldOffer is meant to hit.
    add(kItem, 40, 12, kHonor, 300, 1);
    add(kEquipment, 14, 1, kGold, 1'500'000);
    add(kItem, 141047, 3, kHonor, 800);
    add(kEquipment, 16, 1, kGold, 99'999'999);
    tellOffers(std::move(all));
}

std::function<void()> press(engine::Point place) {
    return [place] {
        // The offers have to be on the page before the tap, or there would be nothing at that
        // place to open.
        offers();
        fingers::tap(place);
    };
}

std::function<void()> vip(int experience) {
    return [experience] {
        becomeSamplePlayer();
        g_my_player_info.vipExp = experience;
    };
}

void tellGifts() {
    // Only the gift of level 1 is reported as bought; the reply says nothing about other levels.
    my_vip_gift_info reply{.gifts = {{.vipLevel = 1, .bought = 1}}};
    hear([&reply](IEventObserver& screen) { screen.OnMyVipGiftStatusCallback(reply); });
}

// These are fixed places on the screen. They depend on the layout of the page and on the order in
// which offers adds its goods, so a change to either can make a tap miss.
constexpr engine::Point kFirstOffer{231, 620}, kSoldOffer{393, 620}, kRefresh{77, 410}, kPower{320, 370};

const Pictures kStore{"store",
                      {{"heroes", SCENE_STORE, tab(STORE_TAB_CARDS)},
                       {"heroes_later", SCENE_STORE, nothingFree},
                       {"gear", SCENE_STORE, tab(STORE_TAB_EQUIPS)},
                       {"supplies", SCENE_STORE, tab(STORE_TAB_ITEMS)},
                       {"supplies_power", SCENE_STORE,
                        [] {
                            tab(STORE_TAB_ITEMS)();
                            CountDown::GetInstance()->up_server_time(0, 0, 119);
                        },
                        1, press(kPower)},
                       {"honor_empty", SCENE_STORE, tab(STORE_TAB_HONOR)},
                       {"honor", SCENE_STORE, tab(STORE_TAB_HONOR), 1, offers},
                       {"honor_buy", SCENE_STORE, tab(STORE_TAB_HONOR), 1, press(kFirstOffer)},
                       {"honor_sold", SCENE_STORE, tab(STORE_TAB_HONOR), 1, press(kSoldOffer)},
                       {"honor_refresh", SCENE_STORE, tab(STORE_TAB_HONOR), 1, press(kRefresh)},
                       {"vip", SCENE_VIP, vip(500), 1, tellGifts},
                       {"vip_none", SCENE_VIP, vip(0)},
                       {"vip_scrolled", SCENE_VIP, vip(99'000), 1.5f,
                        [] {
                            tellGifts();
                            // The gifts are told first, so that the drag moves a page that already
                            // knows them. The finger goes up by 440.
                            fingers::drag({320, 300}, {320, 740});
                        }},
                       {"vip_top", SCENE_VIP, vip(2'000'000'000), 1, tellGifts}}};

}  // namespace
