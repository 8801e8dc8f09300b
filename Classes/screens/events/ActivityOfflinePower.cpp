// The event page of missed power.
#include "Classes/screens/events/ActivityOfflinePower.h"

#include "Classes/core/Colours.h"
#include "Classes/core/Friends.h"
#include "Classes/core/state/ActivityState.h"
#include "Classes/net/records/ItemMessages.h"
#include "Classes/screens/events/EventPages.h"
#include "Classes/ui/Boxes.h"
#include "Classes/ui/PowerRefill.h"
#include "Classes/ui/Refusals.h"
#include "Classes/ui/Screen.h"

// Shows how much missed power can be bought back and at what price, and starts the purchase. The
// figures come from the shared offer and the player's gems, so `fresh_info` runs at the start and
// again after a new offer or a purchase.
bool ActivityOfflinePower::init() {
    m_file = create<Q9CCB>(designerFileOf("act_off_line_ccbi"));
    m_file->setSelector("restore_power_btn", [this] { fillPowerBtnClick(); });
    addChild(m_file);
    hearReplies(*this);
    fresh_info();
    return true;
}

void ActivityOfflinePower::fresh_info() {
    const OfflineReward& offer = activityState().offline;
    const int gems = g_my_player_info.gems;
    m_file->setLabelString("needMaterialLabel_0", formatText("%d/%d", offer.missedPower(), offer.maxPower()));
    m_file->setLabelString("goldCost", formatText("%d", offer.price()));
    m_file->setLabelString("goldHave", formatText("%d", gems));
    // Only a real shortage changes the colour: 50 gems against a price of 50 keep the default one.
    if (Node* const have = m_file->label("goldHave"))
        have->setColor(gems < offer.price() ? colours::bad : Color{});
}

// The checks go from no room for power to nothing missed to too few gems, and the first that fails
// decides the notice. No request is sent before all have passed and the player has confirmed.
void ActivityOfflinePower::fillPowerBtnClick() {
    const OfflineReward& offer = activityState().offline;
    if (!hasRoomForPower())
        return showNotice(LocalizedText("buy_power_refuse_info"));
    if (offer.missedPower() <= 0)
        return showNotice(LocalizedText("acticity_offline_power_fail"));
    if (g_my_player_info.gems < offer.price())
        return showReason(*this, {e_command::buyOfflinePower, e_command::buyOfflinePowerResult,
                                  BuyOfflinePowerResult::tooFewGems});
    // The hub is captured because this page may be replaced while the question is open.
    Node& hub = hubOf(*this);
    confirmLostPower(
        hub, offer.missedPower(), formatText(LocalizedText("missed_power_room"), offer.price()), [&hub] {
            requestOnce(hub, e_command::buyOfflinePower,
                        {.words = "buy_power_success", .question = {e_command::getOfflinePower}}, {});
        });
}

void ActivityOfflinePower::OnReqOfflineBuyPowerCallback(BuyOfflinePowerResult&) {
    fresh_info();
}
