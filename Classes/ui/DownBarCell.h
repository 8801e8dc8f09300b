// The box of further functions that opens from the navigation: camp war, mail, options.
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
    bool isModal() const override { return true; }  // nothing beneath the box gets touches
    void OnReqAncientPlayerInfoCallback(AncientRuinsInitCamp& reply) override;

    static bool ancientBattleOpen();
    static bool shouldShowAncientTip();  // the camp war is open, and the player hasn't entered it today
    static bool shouldShowMailTip();
    static bool shouldShowTipOnDownBar() { return shouldShowMailTip() || shouldShowAncientTip(); }
    // Requests the camp war's state, or says that the player's level is too low for the camp war. The page's
    // callback opens the camp war.
    static void enterCampWar(Node& screen);

private:
    Ref<ControlButton> m_buttons[6];
    Ref<Node> m_background;
};
