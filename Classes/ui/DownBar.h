// The navigation at the bottom of framed screens.
#pragma once

#include "Classes/core/names.h"
#include "engine/control_button.h"
#include "engine/designer.h"
#include "engine/sprite.h"

class DownBar : public Layer, public DesignerOwner {
public:
    // These functions switch the buttons of all navigation bars off and on.
    static void disableAllButton() { canClicked = false; }
    static void enableAllButton() { canClicked = true; }

    bool init() override;
    void bind(Bindings& file) override;
    void onEnter() override;
    void onExit() override;
    void getNewMail();

private:
    enum Button { home, map, arena, store, friends, more, buttons };
    void press(Button button);
    void timeCountDownForFreeLottery();
    void showGuideArrow();

    inline static bool canClicked = true;
    Ref<ControlButton> m_buttons[buttons];
    Ref<Sprite> m_arrow;
    Ref<Node> m_highlight, m_mailBadge, m_storeBadge;
};

// A round badge with a letter, added to the layer at the upper left of a button.
Ref<Node> addBadge(Node& layer, const Ref<ControlButton>& button, const std::string& letter, int z);

// Part of the fixed interface, though the game doesn't call them: `disableAllButton`, `enableAllButton`.
