// The event page of the hot spring.
#include "Classes/screens/events/ActivityHotSpringLayer.h"

#include "Classes/core/state/ActivityState.h"
#include "Classes/screens/events/EventPages.h"
#include "Classes/ui/PowerRefill.h"
#include "Classes/ui/Screen.h"

// Shows the countdown of the hot spring and lets the player take its power. Entering the page asks
// for the spring's state; the replies and a timer of one second then redraw the page from the
// shared state, so the countdown needs no further requests.
void ActivityHotSpringLayer::bind(Bindings& file) {
    file.member("hour", m_hour);
    file.member("minute", m_minute);
    file.member("second", m_second);
    file.member("rewardBtn", m_rewardBtn);
    file.member("timeLabel", m_timeLabel);
    file.member("textLabel", m_textLabel);
    file.button("getRewardCallback", [this] {
        Node& hub = hubOf(*this);
        // The action holds the hub, not the page, since the hub removes this page when another tab
        // is chosen.
        confirmLostPower(hub, CActivity::GetInstance()->GetHotSpringConfig().add_power_max,
                         LocalizedText("powerGetConfirm"), [&hub] {
                             requestOnce(hub, e_command::takeHotSpring,
                                         {.words = "acticity_hotspring",
                                          .isThere = [] { return activityState().hotSpring.isTaken; },
                                          .question = {e_command::getHotSpring}},
                                         {});
                         });
    });
}

bool ActivityHotSpringLayer::init() {
    loadDesignerFile(*this, "act_hot_springs_ccbi");
    // Must be read before the first `show`, which may replace the layout's text.
    m_invitation = m_textLabel->text();
    hearReplies(*this);
    show();
    startTimer("time", {.interval = 1}, [this](float) { show(); });
    return true;
}

void ActivityHotSpringLayer::onEnter() {
    Layer::onEnter();
    request(hubOf(*this), e_command::getHotSpring);
}

void ActivityHotSpringLayer::show() {
    const HotSpringInfo& spring = activityState().hotSpring;
    const int wait = spring.wait.seconds();
    m_rewardBtn->setEnabled(spring.canTake());
    m_timeLabel->setVisible(wait > 0);
    // Example: a wait of 3725 seconds is written as 01, 02 and 05.
    write(m_hour, formatText("%02d", wait / 3600));
    write(m_minute, formatText("%02d", wait / 60 % 60));
    write(m_second, formatText("%02d", wait % 60));
    // Until the state is known, a wait of 0 doesn't mean that the spring is open, so the text
    // stays hidden.
    m_textLabel->setVisible(spring.isKnown && wait == 0);
    m_textLabel->setText(spring.isTaken ? LocalizedText("hasAcceptPower") : m_invitation);
}

void ActivityHotSpringLayer::OnHotSpringRewardCallback(AckHotSpring& reply) {
    if (reply.result == reply.taken)
        ask(*this, e_command::getHotSpring);
    show();
}
