// The tavern: one of five guests at a table joins the player for gems. A light runs round the table and stops
// at that guest. New guests come at midnight, or at once for gems.
#pragma once

#include <array>

#include "Classes/core/names.h"
#include "Classes/net/IEventObserver.h"
#include "Classes/net/records/StoreMessages.h"
#include "Classes/ui/SuperCard.h"
#include "engine/designer.h"
#include "engine/label.h"
#include "engine/sprite.h"

class PubActivityLayer : public Layer, public DesignerOwner, public IEventObserver {
public:
    bool init() override;
    void bind(Bindings& file) override;
    void onEnter() override;
    void onExit() override;

    void OnGetMyLotteryPoolCallback(MyLotteryPool& reply) override;
    void OnChangeLotteryPoolCallback(ChangeMyLotteryPoolResult& reply) override;
    void OnLotterResultCallback(LotteryResponse& reply) override;

private:
    struct Seat {
        Ref<Node> marker;
        Ref<SuperCard> guest;
    };
    void updateTime();
    void showGuests();
    void nextCallback();
    // Calls `pay` if the guests shown are still there. Other guests come at midnight.
    void payForThese(std::function<void()> pay);
    void lotterCallback();

    int seatOf(int cardConfigId) const;  // the hero's seat; -1 if he isn't at the table
    void runLight(int target);
    void showJoining(int seat);

    std::array<Seat, 5> m_seats;
    MyLotteryPool m_pool;  // the guests as shown
    Ref<TextLabel> m_nextCost, m_lotterCost, m_time;
    bool m_isBusy = false;  // while the light runs
};
