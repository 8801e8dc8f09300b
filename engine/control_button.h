// A button: backgrounds and titles for each state, and events for what a finger does to it.
//
// Backgrounds, titles and the icon are parts of the button, not children: removing all children leaves them.
// A disabled button's icon and children turn grey if it has a background for the disabled state.
//
// A small button's touch area has a margin and measures at least 60 x 60 points. A button without a title
// also takes taps on its caption (a text that is its child or stands right below it), and on the pictures
// behind the caption and the button. Where touch areas overlap, a button's picture wins over a caption, and a
// caption over a margin; of two captions or margins, that of the nearer button wins.
//
// A disabled button with a background still takes taps, and a pressed button takes further fingers, so that
// nothing behind reacts.
#pragma once

#include <array>
#include <functional>
#include <string>
#include <string_view>
#include <vector>

#include "engine/label.h"
#include "engine/node.h"

namespace engine {

enum class ButtonState { normal, highlighted, disabled };

// Bits, so that one handler may hear several events. A finger that has left the button causes `cancel`.
namespace ButtonEvent {
inline constexpr int touchDown = 1, upInside = 2, cancel = 4;
}

class ControlButton : public Node {
public:
    using Handler = std::function<void(ControlButton& sender, int event)>;

    ControlButton();
    // `title` and `background` may be null.
    static Ref<ControlButton> make(Label* title, Node* background);
    static Ref<ControlButton> make(std::string title, std::string fontName, float fontSize);

    // --- look. A state without a background or title of its own shows the normal one.
    // With a preferred size, a NineSlice that may stretch takes that size; other pictures are scaled to fit.
    void setBackground(Node* picture, ButtonState state = ButtonState::normal);
    Node* background(ButtonState state = ButtonState::normal) const;
    // Titles shrink to the button's width, unless they have a box of their own.
    void setTitle(std::string text, ButtonState state = ButtonState::normal);
    std::string title(ButtonState state = ButtonState::normal) const;
    void setTitleColor(Color color, ButtonState state = ButtonState::normal);
    void setTitleLabel(Label* label, ButtonState state = ButtonState::normal);
    Label* titleLabel(ButtonState state = ButtonState::normal) const;
    // The icon stands before the title, at most two thirds as high as the button. Null removes it.
    void setIcon(Node* icon);
    Node* icon() const { return m_icon; }
    // The button's size. A width or height of 0 becomes that of the background or, without one, of the title.
    void setPreferredSize(Size size);
    Size preferredSize() const { return m_preferred; }
    void setZoomsOnTouch(bool zooms) { m_zooms = zooms; }
    // Sets what `costsSomething` returns.
    void setCosts(bool costs) { m_costs = costs; }
    // False for a button that makes another sound than the click, or none.
    void setClicks(bool clicks) { m_clicks = clicks; }

    // --- state
    void setEnabled(bool enabled);
    bool isEnabled() const { return m_enabled; }
    void setTouchEnabled(bool enabled);  // false: takes no touches, but looks enabled
    bool isTouchEnabled() const { return m_touchable; }
    void setHighlighted(bool highlighted);
    bool isHighlighted() const { return m_highlighted; }
    bool isPressed() const { return m_pressed; }
    void dropPress();  // cancels the press: lifting the finger doesn't click the button
    ButtonState shownState() const;

    // --- events. A handler with a name replaces the handler of the same name and events.
    void addHandler(int events, Handler handler, std::string_view name = "");
    void onClick(std::function<void()> handler);
    // Plays the sound of a click. Called before the handlers of each button that clicks (`setClicks`).
    static inline std::function<void()> clicked;
    bool hasHandlers() const { return !m_listeners.empty(); }
    void sendEvents(int events);

    // --- Node
    bool takesColour() const override { return true; }
    void setOpacity(int opacity) override;
    void setColor(Color color) override;  // white gives the titles back their own colours
    Size contentSize() const override;
    std::size_t look() const override;
    void visit(Canvas& canvas) override;
    void draw(Canvas& canvas) override;
    bool isHit(const Touch& touch) const override;
    bool wantsTouches() const override;
    bool costsSomething() const override { return m_costs; }
    bool touchBegan(Touch& touch) override;
    void touchMoved(Touch& touch) override;
    void touchEnded(Touch& touch) override;
    void touchCancelled(Touch& touch) override;
    void stopTouches() override;
    void onExit() override;

private:
    static constexpr int kStates = 3;
    struct Look {
        Ref<Node> background;
        Ref<Label> title;
        Color titleColor;      // the title's colour without the button's tint
        bool ownText = false;  // false: shows the normal title's text
    };
    struct Listener {
        int events;
        std::string name;
        Handler handler;
    };
    Look& lookWhen(ButtonState state) { return m_looks[static_cast<int>(state)]; }
    const Look& lookWhen(ButtonState state) const { return m_looks[static_cast<int>(state)]; }
    TextLabel* textFor(ButtonState state);
    void adoptTitle(Look& look);
    bool isTinted() const { return color() != Color{}; }
    Size naturalSize() const;
    void layOut();
    void visitZoomed(Canvas& canvas);
    void fitTitle(Label& title) const;
    void placeTitle(Label* title);
    std::array<Node*, 2 * kStates + 1> parts() const;
    void setPressed(bool pressed);
    bool wasCarried() const;
    // What a touch hits of a button. Where touch areas overlap, the greater value wins.
    enum class Part { nothing, margin, caption, picture };
    Part partAt(Point place) const;
    std::vector<Rect> captionAreas() const;
    bool isMeant(Point place, Part part) const;
    bool isStillHit(const Touch& touch) const;

    std::array<Look, kStates> m_looks;
    Ref<Node> m_icon;
    std::vector<Listener> m_listeners;
    Size m_preferred, m_laidOut;
    Touch* m_touch = nullptr;  // of the finger on the button; the dispatcher owns the touch
    Point m_centreAtDown;      // the button's centre when the finger came down, in the window
    float m_zoom = 1;
    bool m_enabled = true, m_touchable = true, m_highlighted = false;
    bool m_pressed = false, m_zooms = true, m_costs = false, m_clicks = true;
};

}  // namespace engine
