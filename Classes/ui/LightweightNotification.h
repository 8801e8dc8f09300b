// A toast: a short text that stays for a while, then rises and fades. It takes no touches. A new toast
// replaces the old one.
#pragma once

#include <string>

#include "Classes/core/names.h"
#include "engine/designer.h"
#include "engine/label.h"
#include "engine/sprite.h"

class LightweightNotification : public Layer, public DesignerOwner {
public:
    static constexpr int kTag = 18688754;

    // Styles 1 and 2 colour the text red and green.
    LightweightNotification(std::string text, int style) : m_text(std::move(text)), m_style(style) {}
    void onEnter() override;
    void onExit() override;
    void bind(Bindings& file) override;
    static void show(const std::string& text, int style);
    // Moves the toast up, so that it doesn't cover a box or what has changed. Each toast moves only once.
    static void moveUp();
    // Moves the toast up if it covers this part of the window, which has just changed.
    static void keepOff(const Rect& changed);

private:
    static LightweightNotification* shown();

    const std::string m_text;
    const int m_style;
    bool m_isMoved = false, m_isSeen = false;
    Ref<TextLabel> m_content;
    Ref<Node> m_bg;
};
