// The way into a draw, the same from every page: whoever can't pay it is told so and led to gems, whoever has
// no room for what it brings may make some, and then it begins.
//     startDraw(*this, DRAW_GEM, true);
#pragma once

#include "Classes/core/SceneId.h"
#include "Classes/core/names.h"
#include "Classes/core/state/DrawState.h"
#include "Classes/net/IEventObserver.h"
#include "engine/node.h"

// One draw, or ten at once.
void startDraw(Node& page, LotterType draw, bool ten);
// In its own currency; 0 for a free one.
int priceOfDraw(LotterType draw, bool ten);
// True when the bag is full; then the player is asked what to do, over the page.
bool lacksRoomForDraw(Node& page, LotterType draw, bool ten);

// Where the draw is paid for.
SCENE_ID pageOfDraw(LotterType draw);
// Leaves a draw's screen, for home when the wanted one isn't open to the player.
void leaveDraw(SCENE_ID to);
// The same at the end of an animation: not before the player has closed what lies over the page.
void leaveDrawUncovered(Node& page, SCENE_ID to);

// Tells the player on a page with draws, or with goods, why something was not sold.
class PurchaseReplies : public IEventObserver {
public:
    void OnBuyBagResultCallback(BuyBagResult& reply) override;
    void OnBuyEquipBagResultCallback(AckEquipBuyBag& reply) override;
    void OnBuyPowerResultCallback(BuyPowerResult& reply) override;
    void OnQuestErrorCallback(ErrorNo& error) override;
};
void tellPurchaseError(const ErrorNo& error);
// Why the server refuses.
std::string purchaseErrorText(const ErrorNo& error);
