// The event page of rockets.
#include "Classes/screens/events/ActivityFirecrackerLayer.h"

#include "Classes/screens/events/EventPages.h"
#include "Classes/ui/DrawStart.h"
#include "Classes/ui/MaterialSlot.h"
#include "Classes/ui/Screen.h"
#include "share/include/GlobalConfig.h"

namespace {

// Shows how many rockets the player holds and passes the two buttons, one rocket or ten, on to the
// shared draw. The count is written only after the layout is loaded, because its label gets bound
// from there.
int heldRockets() {
    return heldItems(GlobalConfig::GetInstance()->FindByKeyAsInt("lottery_nian_item"));
}

}  // namespace

void ActivityFirecrackerLayer::bind(Bindings& file) {
    file.member("have", m_have);
    file.button("onceCallback", [this] { fire(false); });
    file.button("tenCallback", [this] { fire(true); });
}

bool ActivityFirecrackerLayer::init() {
    loadDesignerFile(*this, "act_beast_ccbi");
    write(m_have, formatText("%d", heldRockets()));
    hearReplies(*this);
    return true;
}

void ActivityFirecrackerLayer::fire(bool ten) {
    startDraw(hubOf(*this), DRAW_ROCKET, ten);
}
