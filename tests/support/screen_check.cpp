// Checks a finished screen for visible faults.
#include "tests/support/screen_check.h"

#include <algorithm>
#include <cstdlib>

#include "engine/base/clock.h"
#include "engine/base/text_format.h"
#include "engine/base/utf8.h"
#include "engine/color_layer.h"
#include "engine/nine_slice.h"
#include "engine/sprite.h"
#include "engine/touch.h"

using namespace engine;

namespace {

constexpr float kSlack = 2;        // points by which a text may cross an edge
constexpr float kBeyond = 180;     // points that a tall display shows above and below the page
constexpr int kSeen = 128;         // opacity from which a picture counts as a text's background
constexpr int kColourStep = 24;    // a change of a pixel's colour up to this is invisible
constexpr float kShadow = 5;       // a text's shadow is less than this many points away
constexpr float kTouching = 0.2f;  // an overlap of less than this part of a letter's height doesn't count
constexpr float kBar = 1.3f;       // a panel lower than this many lines is a bar, whose ends texts may cross
constexpr int kTouchingPixels = 12;  // texts that share at most this many pixels only touch

bool contains(const Node& outer, const Node* inner) {
    while (inner && inner != &outer)
        inner = inner->parent();
    return inner != nullptr;
}

float area(const Rect& rect) {
    return rect.width * rect.height;
}

// How far `inner` reaches beyond `outer`.
float overhang(const Rect& inner, const Rect& outer) {
    return std::max(
        {outer.x - inner.x, outer.y - inner.y, inner.right() - outer.right(), inner.top() - outer.top()});
}

bool hasWord(std::string_view words, std::string_view word) {
    for (std::size_t at = 0; (at = words.find(word, at)) != std::string_view::npos; at += word.size()) {
        const std::size_t end = at + word.size();
        if ((at == 0 || words[at - 1] == ' ') && (end == words.size() || words[end] == ' '))
            return true;
    }
    return false;
}

// The label's text on one line and in quotes, cut after 40 characters.
std::string quoted(const Label& label) {
    constexpr int kShown = 40;
    std::string text(firstCharacters(label.text(), kShown));
    std::ranges::replace(text, '\n', ' ');
    return "\"" + text + (text.size() < label.text().size() ? "...\"" : "\"");
}

// Whether a text is too high for its fixed box. Texts that shrink or end with an ellipsis always fit.
bool isCut(const Label& label) {
    const auto* text = dynamic_cast<const TextLabel*>(&label);
    if (!text || text->fit() != Fit::none || text->box().height <= 0)
        return false;
    const auto whole =
        TextLabel::make(text->text(), text->fontName(), text->fontSize(), {text->box().width, 0});
    const auto line = TextLabel::make("", text->fontName(), text->fontSize());
    return whole->contentSize().height > text->box().height + line->contentSize().height / 4;
}

}  // namespace

ScreenCheck::ScreenCheck(Window& window) : m_window(window) {
    watchDesignerFiles(this);
}

ScreenCheck::~ScreenCheck() {
    watchDesignerFiles(nullptr);
}

// --- what layouts and the log tell

ScreenCheck::Origin& ScreenCheck::originOf(Node& node) {
    Origin& origin = m_origins[&node];
    if (!origin.node)
        origin = {&node, "", "", ""};
    return origin;
}

void ScreenCheck::built(std::string_view file, std::string_view name, Node& node) {
    Origin& origin = originOf(node);
    origin.file = file;
    origin.name = name;
}

void ScreenCheck::allowed(Node& node, const std::string& faults) {
    originOf(node).allows = faults;
}

void ScreenCheck::lacked(std::string_view file, std::string_view member, Node& root) {
    if (!hasWord(originOf(root).allows, member))
        m_findings.push_back(formatText("%s: lacks the member %s", file, member));
}

void ScreenCheck::hearLog(std::string_view line) {
    constexpr std::string_view kBefore = "find locale key ", kAfter = " fail";
    if (line.starts_with(kBefore) && line.ends_with(kAfter))
        m_findings.push_back(
            formatText("chs.xml: has no text \"%s\"",
                       line.substr(kBefore.size(), line.size() - kBefore.size() - kAfter.size())));
}

bool ScreenCheck::isMeant(const Node& node, std::string_view fault) const {
    for (const Node* at = &node; at; at = at->parent())
        if (const auto origin = m_origins.find(at);
            origin != m_origins.end() && origin->second.node && hasWord(origin->second.allows, fault))
            return true;
    return false;
}

// Adds a finding, unless the layout allows it. Names the node as the layout does, or else the nearest named
// node that contains it.
void ScreenCheck::tell(const Node& node, std::string_view fault, std::string_view what) {
    if (isMeant(node, fault))
        return;
    std::string file = "no layout", name;
    for (const Node* at = &node; at; at = at->parent()) {
        const auto origin = m_origins.find(at);
        if (origin == m_origins.end() || !origin->second.node || origin->second.file.empty())
            continue;
        if (name.empty())
            name = origin->second.name;
        file = origin->second.file;
        if (!name.empty())
            break;
    }
    m_findings.push_back(formatText("%s: %s%s%s", file, name, name.empty() ? "" : " ", what));
}

// Says nothing about a text of which too few pixels are visible.
void ScreenCheck::tell(const Text& text, std::string_view fault, std::string_view what) {
    if (std::ranges::count(pixelsOf(text), true) > kTouchingPixels)
        tell(*text.owner, fault, formatText("%s %s", quoted(*text.label), what));
}

// --- what is drawn

void ScreenCheck::addText(Label& label, Node& owner, const Transform& space, const Rect& clip) {
    Canvas canvas;  // only measures the text: nothing on it is drawn
    canvas.begin(Size{1, 1} * 20'000, director().designSize(), 1);
    label.draw(canvas);
    const Rect own = canvas.waiting();
    if (own.width <= 0)
        return;
    const Rect whole = space.apply(own);
    const auto* text = dynamic_cast<const TextLabel*>(&label);
    const float line =
        text ? std::min(whole.height, text->shownSize() * std::hypot(space.c, space.d)) : whole.height;
    m_texts.push_back({&label, &owner, whole, whole.intersection(clip), line, ++m_order});
}

void ScreenCheck::addGround(const Node& owner, const Node& picture, const Transform& space, const Rect& clip,
                            const char* kind) {
    if (picture.isVisible() && picture.opacity() >= kSeen)
        m_grounds.push_back(
            {&owner, space.apply(Rect(Point{}, picture.contentSize())).intersection(clip), kind, ++m_order});
}

void ScreenCheck::gatherOwn(Node& node, const Rect& clip) {
    const Transform space = node.toWorld();
    if (auto* button = dynamic_cast<ControlButton*>(&node)) {
        const Node* const picture = button->background(button->shownState());
        if (picture)
            addGround(node, *picture, space * picture->toParent(), clip, "button");
        const Rect place = picture ? (space * picture->toParent()).apply(Rect({}, picture->contentSize()))
                                   : space.apply(Rect({}, node.contentSize()));
        const Rect seen = place.intersection(clip).intersection({{}, director().designSize()});
        if (area(seen) > 0 && (picture || button->isEnabled()))
            m_buttons.push_back({button, seen, ++m_order});
        if (Label* title = button->titleLabel(button->shownState()); title && title->isVisible())
            addText(*title, node, space * title->toParent(), clip);
        if (!button->hasHandlers() && button->isEnabled() && button->isTouchEnabled())
            tell(*button, "idle", formatText("\"%s\" is a button that nobody handles", button->title()));
    } else if (auto* label = dynamic_cast<Label*>(&node)) {
        addText(*label, node, space, clip);
    } else if (dynamic_cast<NineSlice*>(&node)) {
        addGround(node, node, space, clip, "panel");
    } else if (dynamic_cast<Sprite*>(&node) || dynamic_cast<ColorLayer*>(&node)) {
        addGround(node, node, space, clip, nullptr);
    }
}

// Collects what is drawn, in drawing order (as Node::visit).
void ScreenCheck::gather(Node& node, Rect clip) {
    if (!node.isVisible())
        return;
    if (node.clips())
        clip = clip.intersection(node.toWorld().apply(node.clip()));
    const auto& children = node.children();
    std::size_t next = 0;
    for (; next < children.size() && children[next]->z() < 0; ++next)
        gather(*children[next], clip);
    gatherOwn(node, clip);
    for (; next < children.size(); ++next)
        gather(*children[next], clip);
}

// --- judging texts

void ScreenCheck::checkPlace(const Text& text) {
    if (area(text.seen) <= 0)
        return;
    if (isCut(*text.label))
        tell(text, "outside", "is cut: its box is too small");
    const Rect window(Point{}, director().designSize());
    if (area(text.seen.intersection(window)) <= 0) {
        const Rect tallDisplay(window.x, window.y - kBeyond, window.width, window.height + 2 * kBeyond);
        if (area(text.seen.intersection(tallDisplay)) > 0 && text.label->opacity() > 0)
            tell(*text.owner, "outside", quoted(*text.label) + " is seen beyond the page on a tall display");
        return;
    }
    if (overhang(text.seen, window) > kSlack)
        return tell(text, "outside", "leaves the window");
    // Goes down through the pictures below the text, until one contains all of it.
    for (auto ground = m_grounds.rbegin(); ground != m_grounds.rend(); ++ground) {
        if (ground->order > text.order)
            continue;
        const float out = overhang(text.seen, ground->place);
        if (out <= kSlack)
            return;
        const bool isBar = ground->place.height < text.line * kBar;
        if (ground->kind && !isBar && area(text.seen.intersection(ground->place)) > area(text.seen) / 4)
            return tell(text, "outside",
                        formatText("leaves its %s by %d points", ground->kind, static_cast<int>(out)));
    }
}

void ScreenCheck::checkOverlaps() {
    for (std::size_t above = 1; above < m_texts.size(); ++above)
        for (std::size_t below = 0; below < above; ++below) {
            const Text &first = m_texts[below], &second = m_texts[above];
            const Rect common = first.seen.intersection(second.seen);
            if (std::min(common.width, common.height) <= kSlack || isShadow(first, second) ||
                isMeant(*first.owner, "overlap") || isMeant(*second.owner, "overlap"))
                continue;
            if (collide(first, second, common))
                tell(second, "overlap", "lies over " + quoted(*first.label));
        }
}

// Whether one text is the shadow of the other: the same words, a few points aside.
bool ScreenCheck::isShadow(const Text& below, const Text& above) {
    return below.label->text() == above.label->text() &&
           (below.whole.corner() - above.whole.corner()).length() < kShadow;
}

// Whether the texts overlap: enough of their visible pixels are neighbours. Letters that only touch don't
// count.
bool ScreenCheck::collide(const Text& below, const Text& above, const Rect& common) {
    const std::vector<bool>&first = pixelsOf(below), &second = pixelsOf(above);
    int touching = 0;
    std::size_t left = SIZE_MAX, right = 0, top = SIZE_MAX, bottom = 0;
    forPixels(common, [&](std::size_t i, std::size_t row) {
        if (!second[i] || !(first[i] || first[i - 1] || first[i + 1] || first[i - row] || first[i + row]))
            return;
        ++touching;
        left = std::min(left, i % row);
        right = std::max(right, i % row);
        top = std::min(top, i / row);
        bottom = std::max(bottom, i / row);
    });
    const float letters = std::min(below.seen.height, above.seen.height) * director().pixelsPerPoint();
    return touching > kTouchingPixels &&
           static_cast<float>(std::min(right - left, bottom - top)) > letters * kTouching;
}

// --- pressing buttons

// Whether `taker` visibly covers the button at this place: the player then expects `taker` to react.
bool ScreenCheck::isSeenOn(const Node& taker, const Button& button, Point place) const {
    const auto isOn = [&](const auto& thing) {
        return thing.order > button.order && thing.place.contains(place) && contains(taker, thing.node);
    };
    return !contains(taker, button.node) &&
           (std::ranges::any_of(m_grounds, isOn) || std::ranges::any_of(m_buttons, isOn));
}

// Touches the button in nine places. Reports the first place where it is visible but doesn't take the touch.
void ScreenCheck::press(const Button& button) {
    constexpr int kThumb = 9, kPlaces = 3;
    TouchDispatcher& touches = director().touches();
    for (int i = 0; i < kPlaces * kPlaces; ++i) {
        const auto part = [](int step) { return (static_cast<float>(step) + 0.5f) / kPlaces; };
        const Point place = button.place.corner() + Point{button.place.width * part(i % kPlaces),
                                                          button.place.height * part(i / kPlaces)};
        const std::vector<Ref<Node>> asked = touches.handlersAt(place);
        const auto own = std::ranges::find(asked, button.node, &Ref<Node>::get);
        if (own == asked.end() || !button.node->wantsTouches())
            continue;  // a box lies over the button, or the button takes no touches
        // Lets a second pass: a touch on a button just shown, or soon after another touch, would be ignored.
        touches.pictureShown(steadySeconds());
        holdClock(steadySeconds() + 1, wallSeconds());
        touches.fingerDown(kThumb, place, steadySeconds());
        const Node* const taker = touches.claimerOf(kThumb);
        touches.cancelAll();
        const bool hasShutBox =
            std::any_of(asked.begin(), own, [](const auto& other) { return !other->isOnStage(); });
        if (taker == button.node || hasShutBox || (taker && isSeenOn(*taker, button, place)))
            continue;
        const auto origin = m_origins.find(taker);
        const std::string name = origin == m_origins.end() ? "" : origin->second.name;
        return tell(*button.node, "press",
                    formatText("\"%s\" isn't pressed at %d, %d: %s is", button.node->title(),
                               static_cast<int>(place.x), static_cast<int>(place.y),
                               !taker         ? "nothing"
                               : name.empty() ? "something else"
                                              : name));
    }
}

// Calls `call` for each pixel of a part of the window, except those at the picture's edge.
void ScreenCheck::forPixels(const Rect& part,
                            const std::function<void(std::size_t, std::size_t)>& call) const {
    const float scale = director().pixelsPerPoint();
    const auto width = static_cast<int>(m_picture.width), height = static_cast<int>(m_picture.height);
    const auto within = [](float place, int end) { return std::clamp(static_cast<int>(place), 1, end - 1); };
    for (int y = within(static_cast<float>(height) - part.top() * scale, height),
             bottom = within(static_cast<float>(height) - part.y * scale + 1, height);
         y < bottom; ++y)
        for (int x = within(part.x * scale, width), right = within(part.right() * scale + 1, width);
             x < right; ++x)
            call(static_cast<std::size_t>(y) * width + x, static_cast<std::size_t>(width));
}

Image ScreenCheck::paint() const {
    const Director::Drawer drawer = director().setDrawer(nullptr);
    drawer(director().sceneOnStage(), nullptr);
    director().setDrawer(drawer);
    return m_window.picture();
}

const std::vector<bool>& ScreenCheck::pixelsOf(const Text& text) {
    std::vector<bool>& pixels = m_pixels[text.label];
    if (!pixels.empty())
        return pixels;
    const int opacity = text.label->opacity();
    text.label->setOpacity(0);
    const Image without = paint();
    text.label->setOpacity(opacity);
    pixels.resize(m_picture.pixels.size() / 4);
    forPixels(text.seen, [&](std::size_t i, std::size_t) {
        for (std::size_t channel = 4 * i; channel < 4 * i + 3; ++channel)
            if (std::abs(without.pixels[channel] - m_picture.pixels[channel]) > kColourStep)
                pixels[i] = true;
    });
    return pixels;
}

std::vector<std::string> ScreenCheck::lookAtTexts() {
    m_texts.clear();
    m_grounds.clear();
    m_buttons.clear();
    m_pixels.clear();
    std::vector<std::string> before = std::exchange(m_findings, {});
    if (Scene* scene = director().sceneOnStage()) {
        gather(*scene, Rect(-1e6f, -1e6f, 2e6f, 2e6f));
        paint();  // measuring has moved texts: this frame puts them back
        m_picture = paint();
        for (const Text& text : m_texts)
            checkPlace(text);
        checkOverlaps();
    }
    return std::exchange(m_findings, std::move(before));
}

std::vector<std::string> ScreenCheck::takeFindings(const std::function<void()>& wait) {
    std::vector<std::string> seen = lookAtTexts();
    std::vector<std::string> findings = std::exchange(m_findings, {});
    if (!seen.empty()) {
        wait();
        const std::vector<std::string> stays = lookAtTexts();
        std::erase_if(seen, [&](const std::string& finding) {
            return std::ranges::find(stays, finding) == stays.end();
        });
        findings.insert(findings.end(), seen.begin(), seen.end());
    }
    if (director().sceneOnStage())
        for (const Button& button : m_buttons)
            press(button);
    findings.insert(findings.end(), m_findings.begin(), m_findings.end());
    m_findings.clear();
    std::erase_if(m_origins, [](const auto& entry) { return !entry.second.node; });
    std::ranges::sort(findings);
    findings.erase(std::unique(findings.begin(), findings.end()), findings.end());
    return findings;
}
