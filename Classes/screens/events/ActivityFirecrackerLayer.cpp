// Rockets.
#include "Classes/screens/events/ActivityFirecrackerLayer.h"

#include "Classes/screens/events/EventPages.h"
#include "Classes/ui/MaterialSlot.h"
#include "Classes/ui/Screen.h"
#include "share/include/GlobalConfig.h"

void ActivityFirecrackerLayer::bind(Bindings& file) {
    file.member("have", m_have);
    file.button("onceCallback", [this] {
        playClick();
        startDraw(hubOf(*this), DRAW_ROCKET, false);
    });
    file.button("tenCallback", [this] {
        playClick();
        startDraw(hubOf(*this), DRAW_ROCKET, true);
    });
}

bool ActivityFirecrackerLayer::init() {
    loadDesignerFile(*this, "act_beast_ccbi");
    write(m_have,
          formatText("%d", heldItems(GlobalConfig::GetInstance()->FindByKeyAsInt("lottery_nian_item"))));
    hearReplies(*this);
    return true;
}
