// A button and what a finger does to it.
#include "engine/control_button.h"

#include <algorithm>
#include <cmath>

#include "engine/canvas.h"
#include "engine/director.h"
#include "engine/menu.h"
#include "engine/nine_slice.h"
#include "engine/scroll_view.h"
#include "engine/sprite.h"
#include "engine/touch.h"

namespace engine {
namespace {

constexpr float kZoom = 1.08f;  // scale of a pressed button
constexpr float kZoomSeconds = 0.06f;
constexpr float kCarried = 3;       // points that a list may carry a button before the press is cancelled
constexpr float kTitleAir = 0.05f;  // part of the width left free at each side of a title
constexpr float kIconHeight = 0.66f, kIconGap = 8;
// In points: how far a caption may be off the button's centre line, and how far below the button.
constexpr float kBesideMiddle = 6, kCaptionGap = 16;
constexpr float kHungGap = 24;  // points: a child text further away than this isn't a caption
constexpr float kLeast = 60;    // points: the least width and height of the touch area

void scaleInto(Node& picture, Size size) {
    const Size own = picture.contentSize();
    if (own.width > 0 && own.height > 0)
        picture.setScale(std::min(size.width / own.width, size.height / own.height));
}

void setSize(Node* picture, Size size) {
    const auto* slice = dynamic_cast<NineSlice*>(picture);
    if (slice && slice->mayStretch())
        picture->setContentSize(size);
    else if (picture)
        scaleInto(*picture, size);
}

bool isLittle(const Rect& box, const Rect& button) {
    return box.width < 2 * button.width && box.height < 2 * button.height;
}

bool isText(const Node& node) {
    const auto* const label = dynamic_cast<const Label*>(&node);
    return label && label->isVisible() && !label->text().empty();
}

bool isPicture(const Node& node) {
    return node.isVisible() && dynamic_cast<const Sprite*>(&node);
}

// Whether `text` is a caption: centred right below the button.
bool standsUnder(const Rect& text, const Rect& button) {
    return isLittle(text, button) && std::fabs(text.centre().x - button.centre().x) < kBesideMiddle &&
           text.centre().y < button.y + button.height / 4 && text.top() > button.y - kCaptionGap;
}

// Whether `text`, a child of the button, is small and near enough to belong to the button.
bool hangsOn(const Rect& text, const Rect& button) {
    const Rect near(button.x - kHungGap, button.y - kHungGap, button.width + 2 * kHungGap,
                    button.height + 2 * kHungGap);
    return isLittle(text, button) && near.intersects(text);
}

bool holds(const Rect& plate, const Rect& thing) {
    return plate.contains(thing.corner()) && plate.contains({thing.right(), thing.top()});
}

bool isAt(const Node& node, Point place) {
    return Rect(Point{}, node.contentSize()).contains(node.fromWorld(place));
}

// Whether a picture, text or button of this subtree is visible at `place`.
bool showsAt(const Node& node, Point place) {
    if (!node.isVisible() || (node.clips() && !node.clip().contains(node.fromWorld(place))))
        return false;
    const bool isDrawn = dynamic_cast<const Sprite*>(&node) || dynamic_cast<const Label*>(&node) ||
                         dynamic_cast<const ControlButton*>(&node);
    return (isDrawn && node.opacity() > 0 && isAt(node, place)) ||
           std::ranges::any_of(node.children(),
                               [place](const Ref<Node>& child) { return showsAt(*child, place); });
}

bool fliesPast(const Node& button) {
    for (const Node* node = button.parent(); node; node = node->parent())
        if (const auto* const list = dynamic_cast<const ScrollView*>(node); list && list->isFlying())
            return true;
    return false;
}

bool liesInList(const Node& button) {
    for (const Node* node = button.parent(); node; node = node->parent())
        if (node->isList())
            return true;
    return false;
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
    lookWhen(state).background = picture;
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
    Node* own = lookWhen(state).background;
    return own ? own : lookWhen(ButtonState::normal).background.get();
}

Label* ControlButton::titleLabel(ButtonState state) const {
    Label* own = lookWhen(state).title;
    return own ? own : lookWhen(ButtonState::normal).title.get();
}

void ControlButton::setTitleLabel(Label* label, ButtonState state) {
    lookWhen(state).title = label;
    lookWhen(state).ownText = label != nullptr;
    if (label)
        adoptTitle(lookWhen(state));
    layOut();
}

// Gives a new title the button's colour and opacity.
void ControlButton::adoptTitle(Look& look) {
    look.titleColor = look.title->color();
    look.title->setAnchor({0.5f, 0.5f});
    if (isTinted())
        look.title->setColor(color());
    if (opacity() != 255)
        look.title->setOpacity(opacity());
}

// Creates a title for `state`, which looks like the normal title, if the state has none yet. Returns the
// state's title, or null if it isn't a `TextLabel`.
TextLabel* ControlButton::textFor(ButtonState state) {
    Ref<Label>& title = lookWhen(state).title;
    if (!title) {
        auto label = create<TextLabel>();
        if (const auto* normal = dynamic_cast<TextLabel*>(titleLabel())) {
            label->setText(normal->text());
            label->takeStyle(*normal);
            label->setColor(isTinted() ? lookWhen(ButtonState::normal).titleColor : normal->color());
        }
        title = label.get();
        adoptTitle(lookWhen(state));
    }
    return dynamic_cast<TextLabel*>(title.get());
}

void ControlButton::setTitle(std::string text, ButtonState state) {
    if (text != title(state))
        countAsNew();
    textFor(state);
    lookWhen(state).title->setText(std::move(text));
    lookWhen(state).ownText = true;
    layOut();
}

std::string ControlButton::title(ButtonState state) const {
    const Label* label = lookWhen(state).ownText ? titleLabel(state) : titleLabel();
    return label ? label->text() : "";
}

std::size_t ControlButton::look() const {
    const std::size_t picture = background() ? background()->look() : 0;
    return (std::hash<std::string>()(title()) * 31 + picture) * 31 + m_enabled;
}

void ControlButton::setTitleColor(Color color, ButtonState state) {
    textFor(state);
    lookWhen(state).titleColor = color;
    if (!isTinted())
        lookWhen(state).title->setColor(color);
}

void ControlButton::setIcon(Node* icon) {
    m_icon = icon;
    if (icon) {
        icon->setAnchor({0.5f, 0.5f});
        icon->setOpacity(opacity());
        if (isTinted())
            icon->setColor(color());
    }
    layOut();
}

// Backgrounds, titles and icon; some are null.
std::array<Node*, 2 * ControlButton::kStates + 1> ControlButton::parts() const {
    std::array<Node*, 2 * kStates + 1> all{m_icon.get()};
    for (std::size_t i = 0; i < m_looks.size(); ++i) {
        all[2 * i + 1] = m_looks[i].background.get();
        all[2 * i + 2] = m_looks[i].title.get();
    }
    return all;
}

void ControlButton::setPreferredSize(Size size) {
    m_preferred = size;
    layOut();
}

Size ControlButton::naturalSize() const {
    const Node* picture = lookWhen(ButtonState::normal).background;
    const Label* title = titleLabel(shownState());
    if (picture)
        return picture->contentSize();
    if (!title)
        return Node::contentSize();
    return title->contentSize();
}

Size ControlButton::contentSize() const {
    const Size natural = m_preferred.width > 0 && m_preferred.height > 0 ? m_preferred : naturalSize();
    return {m_preferred.width > 0 ? m_preferred.width : natural.width,
            m_preferred.height > 0 ? m_preferred.height : natural.height};
}

void ControlButton::layOut() {
    if (m_icon) {
        const float high = m_icon->contentSize().height;
        m_icon->setScale(high > 0 ? std::min(1.0f, contentSize().height * kIconHeight / high) : 1);
    }
    for (const Look& state : m_looks)
        if (state.title)
            fitTitle(*state.title);
    const Size size = m_laidOut = contentSize();
    for (const Look& state : m_looks)
        if (m_preferred != Size{})
            setSize(state.background, size);
    for (Node* part : parts())
        if (part)
            part->setPosition(size.width / 2, size.height / 2);
}

// Shrinks a title to the button, unless its box was set from outside.
void ControlButton::fitTitle(Label& title) const {
    auto* const text = dynamic_cast<TextLabel*>(&title);
    if (!text || (text->box() != Size{} && (text->fit() != Fit::shrink || text->box().height > 0)))
        return;
    const Node* picture = lookWhen(ButtonState::normal).background;
    const float width = m_preferred.width > 0 ? m_preferred.width
                        : picture             ? picture->contentSize().width
                                              : 0;
    const float icon = m_icon ? m_icon->boundingBox().width + kIconGap : 0;
    const Size box{std::max(0.0f, width * (1 - 2 * kTitleAir) - icon), 0};
    if (text->box() != box) {
        text->setBox(box);
        text->setFit(Fit::shrink);
    }
}

// Centres icon and title side by side. Runs in each frame, since the button isn't told when a title's text
// changes.
void ControlButton::placeTitle(Label* title) {
    const Size size = contentSize();
    const float text = title ? title->contentSize().width : 0;
    const float icon = m_icon ? m_icon->boundingBox().width + (text > 0 ? kIconGap : 0) : 0;
    if (m_icon)
        m_icon->setPosition((size.width - text - icon + m_icon->boundingBox().width) / 2, size.height / 2);
    if (const Point place{(size.width + icon) / 2, size.height / 2}; title && title->position() != place)
        title->setPosition(place);
}

void ControlButton::setOpacity(int opacity) {
    Node::setOpacity(opacity);
    for (Node* part : parts())
        if (part)
            part->setOpacity(opacity);
}

void ControlButton::setColor(Color color) {
    const bool wasTinted = isTinted();
    Node::setColor(color);
    if (m_icon)
        m_icon->setColor(color);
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
    return ButtonState::normal;
}

void ControlButton::visit(Canvas& canvas) {
    const bool greyBefore = canvas.drawsGrey();
    canvas.setDrawsGrey(greyBefore || (!m_enabled && lookWhen(ButtonState::disabled).background));
    visitZoomed(canvas);
    canvas.setDrawsGrey(greyBefore);
}

void ControlButton::visitZoomed(Canvas& canvas) {
    if (m_zoom == 1) {
        Node::visit(canvas);
        return;
    }
    // Scales the button with its children around its centre, in addition to its own scale.
    const Transform before = canvas.transform();
    const Point centre = toParent().apply(Rect(Point{}, contentSize()).centre());
    canvas.setTransform(before *
                        Transform{m_zoom, 0, 0, m_zoom, centre.x * (1 - m_zoom), centre.y * (1 - m_zoom)});
    Node::visit(canvas);
    canvas.setTransform(before);
}

void ControlButton::draw(Canvas& canvas) {
    const ButtonState state = shownState();
    Label* const title = titleLabel(state);
    if (title && !lookWhen(state).ownText && title != titleLabel())
        title->setText(titleLabel()->text());
    if (contentSize() != m_laidOut)
        layOut();
    placeTitle(title);
    // The background for the disabled state has colours of its own, so it and the title aren't greyed; the
    // icon is.
    const bool grey = canvas.drawsGrey();
    canvas.setDrawsGrey(grey && !(state == ButtonState::disabled && lookWhen(state).background));
    if (Node* picture = background(state))
        picture->visit(canvas);
    if (title)
        title->visit(canvas);
    canvas.setDrawsGrey(grey);
    if (m_icon)
        m_icon->visit(canvas);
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

void ControlButton::sendEvents(int events) {
    if (std::none_of(m_listeners.begin(), m_listeners.end(),
                     [events](const Listener& listener) { return (listener.events & events) != 0; }))
        return;
    if ((events & ButtonEvent::upInside) && m_clicks && clicked)
        clicked();
    const Ref<ControlButton> held(this);
    const std::vector<Listener> asked = m_listeners;  // handlers may change the list, or remove the button
    for (const Listener& listener : asked)
        if (listener.events & events)
            listener.handler(*this, events);
}

// --- touches

bool ControlButton::wantsTouches() const {
    if (!m_touchable || !isVisibleWithAncestors())
        return false;
    const auto* menu = dynamic_cast<const Menu*>(parent());
    return !menu || menu->isEnabled();
}

bool ControlButton::wasCarried() const {
    const Point centre = toWorld(Rect(Point{}, contentSize()).centre());
    // A list that has reached its end doesn't carry its buttons along: there only the finger's movement shows
    // that the touch is a swipe.
    const bool wasSwiped = m_touch && !m_touch->isNearStart() && liesInList(*this);
    return wasSwiped || (centre - m_centreAtDown).length() > kCarried;
}

// The touch areas beside the button, in the parent's space: captions, the pictures behind captions, and the
// picture that the button lies on.
std::vector<Rect> ControlButton::captionAreas() const {
    const Rect button = boundingBox();
    std::vector<Rect> captions, pictures;
    for (const Ref<Node>& node : parent()->children())
        if (const Rect box = node->boundingBox(); isText(*node) && standsUnder(box, button))
            captions.push_back(box);
        else if (isPicture(*node) && isLittle(box, button))
            pictures.push_back(box);
    for (const Ref<Node>& node : children())
        if (const Rect box = toParent().apply(node->boundingBox()); isText(*node) && hangsOn(box, button))
            captions.push_back(box);
        else if (isPicture(*node) && isLittle(box, button))
            pictures.push_back(box);
    std::vector<Rect> all = captions;
    for (const Rect& picture : pictures)
        if (holds(picture, button) || std::ranges::any_of(captions, [&](const Rect& caption) {
                return picture.contains(caption.centre());
            }))
            all.push_back(picture);
    for (Rect& sign : all)  // extends the areas over the gap below the button
        if (sign.top() < button.y)
            sign.height = button.y - sign.y;
    return all;
}

ControlButton::Part ControlButton::partAt(Point place) const {
    if (isAt(*this, place))
        return Part::picture;
    const Rect seen = toWorld().apply(Rect(Point{}, contentSize()));
    const Point way{std::fabs(place.x - seen.centre().x), std::fabs(place.y - seen.centre().y)};
    const Label* const title = titleLabel();
    const bool mayHaveSigns = parent() && background() && (!title || title->text().empty());
    if (mayHaveSigns && way.x < 2.5f * seen.width && way.y < 2.5f * seen.height) {
        const Point near = parent()->fromWorld(place);
        if (std::ranges::any_of(captionAreas(), [near](const Rect& sign) { return sign.contains(near); }))
            return Part::caption;
    }
    const bool isNear =
        way.x <= std::max(seen.width, kLeast) / 2 && way.y <= std::max(seen.height, kLeast) / 2;
    return isNear && seen.width > 0 && seen.height > 0 ? Part::margin : Part::nothing;
}

// Whether a touch at `place`, which hits this `part` of the button, is meant for the button: no other node is
// hit there at a part that ranks higher (see `Part`), or at the same part with a nearer centre. Nodes that
// cover the button's centre don't count, such as the row that it lies on.
bool ControlButton::isMeant(Point place, Part part) const {
    const auto middleOf = [](const Node& node) {
        return node.toWorld(Rect(Point{}, node.contentSize()).centre());
    };
    const Point middle = middleOf(*this);
    return std::ranges::none_of(director().touches().handlersAt(place), [&](const Ref<Node>& other) {
        if (other.get() == this || !other->wantsTouches() || isAt(*other, middle))
            return false;
        const auto* const button = dynamic_cast<const ControlButton*>(other.get());
        const Part theirs = button                   ? button->partAt(place)
                            : showsAt(*other, place) ? Part::picture
                                                     : Part::nothing;
        return theirs > part ||
               (button && theirs == part && (place - middleOf(*button)).length() < (place - middle).length());
    });
}

bool ControlButton::isHit(const Touch& touch) const {
    const Part part = partAt(touch.point());
    return part == Part::picture || (part != Part::nothing && isMeant(touch.point(), part));
}

// A thumb that rolls off the button's edge still presses the button while the touch is near its start.
bool ControlButton::isStillHit(const Touch& touch) const {
    return touch.isNearStart() || isHit(touch);
}

bool ControlButton::touchBegan(Touch& touch) {
    if (touch.hasMoved() || !isHit(touch) || fliesPast(*this))
        return false;
    if (m_touch)
        return true;
    if (!m_enabled)
        return background() != nullptr;
    m_touch = &touch;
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
    const bool inside = isStillHit(touch);
    setPressed(inside && m_enabled && m_touchable);
    if (!inside)
        sendEvents(ButtonEvent::cancel);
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
    if (m_enabled && wantsTouches())
        sendEvents(isStillHit(touch) ? ButtonEvent::upInside : ButtonEvent::cancel);
}

void ControlButton::touchCancelled(Touch& touch) {
    if (m_touch != &touch)
        return;
    m_touch = nullptr;
    setPressed(false);
    sendEvents(ButtonEvent::cancel);
}

void ControlButton::dropPress() {
    if (m_touch)
        touchCancelled(*m_touch);
}

void ControlButton::stopTouches() {
    m_touch = nullptr;  // `touchEnded` won't come any more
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
