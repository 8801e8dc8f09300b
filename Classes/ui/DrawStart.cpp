// Begins a draw if the player can pay for it and has room; leaves a draw's screen.
#include "Classes/ui/DrawStart.h"

#include "Classes/core/state/StoreState.h"
#include "Classes/ui/BagRoom.h"
#include "Classes/ui/Boxes.h"
#include "Classes/ui/MaterialSlot.h"
#include "Classes/ui/PopBox.h"
#include "Classes/ui/Screen.h"
#include "share/include/GlobalConfig.h"
#include "share/include/Numbers.h"

namespace {

// Decides whether a draw may begin, and leads into and out of its screen. `termsOf` turns a kind
// of draw into a price, the player's holding in the same currency and a message for a lack, which
// is the offer of gems unless the kind names another. `canDraw` compares price and holding and
// then checks the room; `startDraw` passes the order on through the shared draw state. `leaveDraw`
// and `leaveDrawUncovered` handle the way back.
struct Terms {
    int price = 0, purse = 0;
    std::function<void()> showLack = [] { offerGems(); };
};

// Keeps only the pointer, so `key` must outlive the function, as a literal does. The text is
// looked up when the notice appears.
std::function<void()> notice(const char* key) {
    return [key] { showNotice(LocalizedText(key)); };
}

// Reads prices and holdings afresh at each call. `ten` changes the price of the friend, gem, gold
// and rocket draws; the others ignore it.
Terms termsOf(LotterType draw, bool ten) {
    const auto price = [ten](const char* one, const char* many) {
        return GlobalConfig::GetInstance()->FindByKeyAsInt(ten ? many : one);
    };
    const MyPlayerInfo& player = g_my_player_info;
    switch (draw) {
        case DRAW_FRIEND:
            return {price("friend_lottery_consume_friend_point_1", "friend_lottery_consume_friend_point_10"),
                    player.friendPoints, notice("lottery_friend_point_is_not_enough")};
        case DRAW_GEM:
            return {price("token_lottery_consume_token_1", "token_lottery_consume_token_10"), player.gems};
        case DRAW_GEM_EQUIP:
            return {price("token_lottery_equip_consume_1", "token_lottery_equip_consume_10"), player.gems};
        case DRAW_GOLD:
            return {price("gold_lottery_consume_1", "gold_lottery_consume_10"), player.gold,
                    notice("lottery_gold_is_not_enough")};
        case DRAW_TODAY_HERO:
            return {toInt(g_lotteryCardInfo.price()), player.gems};
        case DRAW_TODAY_EQUIP:
            return {toInt(g_lotteryEquipInfo.price()), player.gems};
        // Here the purse is a number of items, one for each draw: ten draws need 10 of them.
        case DRAW_ROCKET:
            return {ten ? 10 : 1, heldItems(GlobalConfig::GetInstance()->FindByKeyAsInt("lottery_nian_item")),
                    [] { ShowLightweightNotification(LocalizedText("lottery_firecracker_is_not_enough")); }};
        case DRAW_FREE_FRIEND:
            // A free draw fits the same comparison: the price is 0, and a purse of -1 makes it
            // fail when no free draw is due.
            return {0, storeState().isFriendDrawFree() ? 0 : -1, notice("free_lotter_error")};
        case DRAW_FREE_GEM:
            return {0, storeState().isGemDrawFree() ? 0 : -1, notice("gem_lotter_error")};
        case DRAW_TAVERN:
            return {toInt(g_lotteryPool.drawPrice()), player.gems};
    }
    return {};
}

Room roomFor(LotterType draw) {
    const bool isEquipment = draw == DRAW_GOLD || draw == DRAW_TODAY_EQUIP || draw == DRAW_GEM_EQUIP;
    return {.cards = isEquipment ? 0u : 1u,
            .equips = isEquipment || draw == DRAW_ROCKET ? 1u : 0u};  // a rocket may bring a card or gear
}

}  // namespace

int priceOfDraw(LotterType draw, bool ten) {
    return termsOf(draw, ten).price;
}

bool hasRoom(Node& page, LotterType draw) {
    return !lacksRoom(page, roomFor(draw));
}

bool canDraw(Node& page, LotterType draw, bool ten) {
    const Terms terms = termsOf(draw, ten);
    // Payment comes first, so a player who lacks both money and room sees just the message about
    // payment. A purse equal to the price is enough.
    if (terms.purse >= terms.price)
        return hasRoom(page, draw);
    terms.showLack();
    return false;
}

void startDraw(Node& page, LotterType draw, bool ten) {
    if (!canDraw(page, draw, ten))
        return;
    // The order must be complete before the jump, so that the next scene finds it in the shared
    // state.
    drawState().m_lotterType = draw;
    drawState().tenAtOnce = ten;
    drawState().isWanted = true;
    JumpScene(SCENE_LOTTERY_ANIMATION);
}

SCENE_ID pageOfDraw(LotterType draw) {
    switch (draw) {
        case DRAW_FRIEND:
        case DRAW_FREE_FRIEND:
            return SCENE_LOTTERY_FRIEND;
        case DRAW_GOLD:
            return SCENE_LOTTERY_GOLD;
        case DRAW_TODAY_HERO:
        case DRAW_TODAY_EQUIP:
            return SCENE_HOT_TODAY;
        case DRAW_TAVERN:
            return SCENE_PUB_ACTIVITY;
        case DRAW_ROCKET:
            return SCENE_ACTIVITIES;
        // Takes in the gem draws: for cards, for equipment and the free one.
        default:
            return SCENE_LOTTERY_GEM;
    }
}

void leaveDraw(SCENE_ID to) {
    const GameSceneManager& scenes = *GameSceneManager::SharedGameSceneManager();
    const SCENE_ID here = scenes.GetCurrentSceneID();
    BackToScene(to);
    // An unchanged scene id shows that the way back failed, unless the player was already at `to`.
    // This relies on the id changing during `BackToScene`.
    if (scenes.GetCurrentSceneID() == here && here != to)
        JumpScene(SCENE_HOME);
}

// Looks again every 0.3 seconds while a box is open. The timer belongs to the page and holds it by
// reference, so it must not outlive the page.
void leaveDrawUncovered(Node& page, SCENE_ID to) {
    if (isBoxOpen())
        return page.after(0.3f, [&page, to] { leaveDrawUncovered(page, to); });
    leaveDraw(to);
}
