// The box of further functions that opens from the navigation bar: camp war, mail, options.
#pragma once

#include "Classes/core/names.h"
#include "Classes/net/IEventObserver.h"
#include "engine/control_button.h"
#include "engine/designer.h"

class DownBarCell : public Layer, public DesignerOwner, public IEventObserver {
public:
    bool init() override;
    void bind(Bindings& file) override;
    bool touchBegan(Touch& touch) override;
    bool isModal() const override { return true; }  // a button below it takes no caption from its own
    void OnReqAncientPlayerInfoCallback(AncientRuinsInitCamp& reply) override;

    static bool ancientBattleOpen();
    static bool shouldShowAncientTip();  // open, and not looked at today
    static bool shouldShowMailTip();
    static bool shouldShowTipOnDownBar() { return shouldShowMailTip() || shouldShowAncientTip(); }
    // Asks for the state of the camp war, under the waiting overlay of `screen`.
    static void enterCampWar(Node& screen);
    static void openCampWar(const AncientRuinsInitCamp& reply);  // what it has asked for

private:
    Ref<ControlButton> m_buttons[6];
    Ref<Node> m_background;
    bool m_entersCampWar = false;
};
