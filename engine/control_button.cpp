// A button and what a finger does to it.
#include "engine/control_button.h"

#include <algorithm>

#include "engine/canvas.h"
#include "engine/menu.h"
#include "engine/nine_slice.h"
#include "engine/touch.h"

namespace engine {
namespace {

constexpr float kZoom = 1.08f;  // of a pressed button
constexpr float kZoomSeconds = 0.06f;
constexpr float kCarried = 10;        // points that the list may move it before the press is off
constexpr Size kTitleMargin{24, 16};  // around the title, where the background follows it

// A nine-slice takes the size itself, any other picture is stretched to it.
void setSize(Node* picture, Size size) {
    if (!picture)
        return;
    if (dynamic_cast<NineSlice*>(picture)) {
        picture->setContentSize(size);
        return;
    }
    const Size own = picture->contentSize();
    if (own.width > 0 && own.height > 0)
        picture->setScale(size.width / own.width, size.height / own.height);
}

}  // namespace

ControlButton::ControlButton() {
    setAnchor({0.5f, 0.5f});
    listenToTouches(0, true);
}

Ref<ControlButton> ControlButton::make(Label* title, Node* background) {
    auto button = create<ControlButton>();
    if (background)
        button->setBackground(background);
    if (title)
        button->setTitleLabel(title);
    return button;
}

Ref<ControlButton> ControlButton::make(std::string title, std::string fontName, float fontSize) {
    return make(TextLabel::make(std::move(title), std::move(fontName), fontSize), nullptr);
}

// --- look

void ControlButton::setBackground(Node* picture, ButtonState state) {
    look(state).background = picture;
    if (picture) {
        picture->setAnchor({0.5f, 0.5f});
        if (opacity() != 255)
            picture->setOpacity(opacity());
        if (isTinted())
            picture->setColor(color());
    }
    layOut();
}

Node* ControlButton::background(ButtonState state) const {
    Node* own = look(state).background;
    return own ? own : look(ButtonState::normal).background.get();
}

Label* ControlButton::titleLabel(ButtonState state) const {
    Label* own = look(state).title;
    return own ? own : look(ButtonState::normal).title.get();
}

void ControlButton::setTitleLabel(Label* label, ButtonState state) {
    look(state).title = label;
    if (label)
        adoptTitle(look(state));
    layOut();
}

// A title that comes later looks like the rest of the button.
void ControlButton::adoptTitle(Look& look) {
    look.titleColor = look.title->color();
    look.title->setAnchor({0.5f, 0.5f});
    if (isTinted())
        look.title->setColor(color());
    if (opacity() != 255)
        look.title->setOpacity(opacity());
}

// The state's own text, made like the normal one where there is none yet.
TextLabel* ControlButton::textFor(ButtonState state) {
    Ref<Label>& title = look(state).title;
    if (!title) {
        auto label = create<TextLabel>();
        if (const auto* normal = dynamic_cast<TextLabel*>(titleLabel())) {
            label->setText(normal->text());
            label->setFontName(normal->fontName());
            label->setFontSize(normal->fontSize());
            label->setColor(isTinted() ? look(ButtonState::normal).titleColor : normal->color());
        }
        title = label.get();
        adoptTitle(look(state));
    }
    return dynamic_cast<TextLabel*>(title.get());
}

void ControlButton::setTitle(std::string text, ButtonState state) {
    textFor(state);
    look(state).title->setText(std::move(text));
    layOut();
}

std::string ControlButton::title(ButtonState state) const {
    const Label* label = titleLabel(state);
    return label ? label->text() : "";
}

void ControlButton::setTitleColor(Color color, ButtonState state) {
    textFor(state);
    look(state).titleColor = color;
    if (!isTinted())
        look(state).title->setColor(color);
}

void ControlButton::setTitleFont(std::string name, ButtonState state) {
    if (TextLabel* label = textFor(state))
        label->setFontName(std::move(name));
    layOut();
}

void ControlButton::setTitleSize(float size, ButtonState state) {
    if (TextLabel* label = textFor(state))
        label->setFontSize(size);
    layOut();
}

void ControlButton::setPreferredSize(Size size) {
    m_preferred = size;
    layOut();
}

void ControlButton::setBackgroundFollowsTitle(bool follows) {
    m_followsTitle = follows;
    layOut();
}

Size ControlButton::naturalSize() const {
    const Node* picture = look(ButtonState::normal).background;
    const Label* title = titleLabel(shownState());
    if (picture && !m_followsTitle)
        return picture->contentSize();
    if (!title)
        return Node::contentSize();
    const Size text = title->contentSize();
    return picture ? Size{text.width + kTitleMargin.width, text.height + kTitleMargin.height} : text;
}

Size ControlButton::contentSize() const {
    const Size natural = m_preferred.width > 0 && m_preferred.height > 0 ? m_preferred : naturalSize();
    return {m_preferred.width > 0 ? m_preferred.width : natural.width,
            m_preferred.height > 0 ? m_preferred.height : natural.height};
}

void ControlButton::layOut() {
    const Size size = contentSize();
    for (const Look& state : m_looks) {
        if (m_preferred != Size{} || m_followsTitle)
            setSize(state.background, size);
        for (Node* part : {state.background.get(), static_cast<Node*>(state.title.get())})
            if (part)
                part->setPosition(size.width / 2, size.height / 2);
    }
    forgetTransform();
}

void ControlButton::setOpacity(int opacity) {
    Node::setOpacity(opacity);
    for (const Look& state : m_looks)
        for (Node* part : {state.background.get(), static_cast<Node*>(state.title.get())})
            if (part)
                part->setOpacity(opacity);
}

void ControlButton::setColor(Color color) {
    const bool wasTinted = isTinted();
    Node::setColor(color);
    for (Look& state : m_looks) {
        if (state.background)
            state.background->setColor(color);
        if (!state.title)
            continue;
        if (!wasTinted)
            state.titleColor = state.title->color();
        state.title->setColor(isTinted() ? color : state.titleColor);
    }
}

ButtonState ControlButton::shownState() const {
    if (!m_enabled)
        return ButtonState::disabled;
    if (m_highlighted || m_pressed)
        return ButtonState::highlighted;
    return m_selected ? ButtonState::selected : ButtonState::normal;
}

void ControlButton::visit(Canvas& canvas) {
    if (m_zoom == 1) {
        Node::visit(canvas);
        return;
    }
    // Grows around its centre, children and all, whatever else scales it.
    const Transform before = canvas.transform();
    const Point centre = toParent().apply(Rect(Point{}, contentSize()).centre());
    canvas.setTransform(before *
                        Transform{m_zoom, 0, 0, m_zoom, centre.x * (1 - m_zoom), centre.y * (1 - m_zoom)});
    Node::visit(canvas);
    canvas.setTransform(before);
}

void ControlButton::draw(Canvas& canvas) {
    if (Node* picture = background(shownState()))
        picture->visit(canvas);
    if (Label* text = titleLabel(shownState())) {
        const Size size = contentSize();
        if (text->position() != Point{size.width / 2, size.height / 2})
            text->setPosition(size.width / 2, size.height / 2);
        text->visit(canvas);
    }
}

// --- state

void ControlButton::setEnabled(bool enabled) {
    m_enabled = enabled;
    if (!enabled)
        setPressed(false);
}

void ControlButton::setTouchEnabled(bool enabled) {
    m_touchable = enabled;
    if (!enabled)
        setPressed(false);
}

void ControlButton::setHighlighted(bool highlighted) {
    m_highlighted = highlighted;
}

void ControlButton::setSelected(bool selected) {
    m_selected = selected;
}

void ControlButton::setPressed(bool pressed) {
    if (m_pressed == pressed)
        return;
    m_pressed = pressed;
    if (!m_zooms)
        return;
    startTimer("zoom", {}, [this](float seconds) {
        const float goal = m_pressed ? kZoom : 1, step = (kZoom - 1) * seconds / kZoomSeconds;
        m_zoom = m_zoom < goal ? std::min(m_zoom + step, goal) : std::max(m_zoom - step, goal);
        if (m_zoom == goal)
            stopTimer("zoom");
    });
}

// --- events

void ControlButton::addHandler(int events, Handler handler, std::string_view name) {
    if (!name.empty())
        for (Listener& listener : m_listeners)
            if (listener.name == name && listener.events == events) {
                listener.handler = std::move(handler);
                return;
            }
    m_listeners.push_back({events, std::string(name), std::move(handler)});
}

void ControlButton::onClick(std::function<void()> handler) {
    addHandler(
        ButtonEvent::upInside, [handler = std::move(handler)](ControlButton&, int) { handler(); }, "click");
}

void ControlButton::removeHandlers(int events) {
    std::erase_if(m_listeners,
                  [events](const Listener& listener) { return (listener.events & events) != 0; });
}

void ControlButton::sendEvents(int events) {
    if (std::none_of(m_listeners.begin(), m_listeners.end(),
                     [events](const Listener& listener) { return (listener.events & events) != 0; }))
        return;
    const Ref<ControlButton> held(this);
    const std::vector<Listener> asked = m_listeners;  // handlers may change the list, or remove the button
    for (const Listener& listener : asked)
        if (listener.events & events)
            listener.handler(*this, events);
}

// --- touches

bool ControlButton::wantsTouches() const {
    if (!m_enabled || !m_touchable || !isVisibleWithAncestors())
        return false;
    const auto* menu = dynamic_cast<const Menu*>(parent());
    return !menu || menu->isEnabled();
}

bool ControlButton::wasCarried() const {
    const Point centre = toWorld(Rect(Point{}, contentSize()).centre());
    return (centre - m_centreAtDown).length() > kCarried &&
           std::none_of(m_listeners.begin(), m_listeners.end(), [](const Listener& listener) {
               return (listener.events & ButtonEvent::dragInside) != 0;
           });
}

bool ControlButton::touchBegan(Touch& touch) {
    if (m_touch || !Rect(Point{}, contentSize()).contains(touch.point(*this)))
        return false;
    m_touch = &touch;
    m_inside = true;
    m_centreAtDown = toWorld(Rect(Point{}, contentSize()).centre());
    setPressed(true);
    sendEvents(ButtonEvent::touchDown);
    return true;
}

void ControlButton::touchMoved(Touch& touch) {
    if (m_touch != &touch)
        return;
    if (wasCarried()) {
        touchCancelled(touch);
        return;
    }
    const bool inside = Rect(Point{}, contentSize()).contains(touch.point(*this));
    const bool crossed = std::exchange(m_inside, inside) != inside;
    setPressed(inside && m_enabled && m_touchable);
    if (crossed)
        sendEvents(inside ? ButtonEvent::dragEnter : ButtonEvent::dragExit);
    sendEvents(inside ? ButtonEvent::dragInside : ButtonEvent::dragOutside);
}

void ControlButton::touchEnded(Touch& touch) {
    if (m_touch != &touch)
        return;
    if (wasCarried()) {
        touchCancelled(touch);
        return;
    }
    m_touch = nullptr;
    setPressed(false);
    if (m_enabled && m_touchable)
        sendEvents(Rect(Point{}, contentSize()).contains(touch.point(*this)) ? ButtonEvent::upInside
                                                                             : ButtonEvent::upOutside);
}

void ControlButton::touchCancelled(Touch& touch) {
    if (m_touch != &touch)
        return;
    m_touch = nullptr;
    setPressed(false);
    sendEvents(ButtonEvent::cancel);
}

void ControlButton::stopTouches() {
    m_touch = nullptr;  // its end will not be heard
    setPressed(false);
    Node::stopTouches();
}

void ControlButton::onExit() {
    m_touch = nullptr;
    m_pressed = false;
    m_zoom = 1;
    Node::onExit();
}

}  // namespace engine
