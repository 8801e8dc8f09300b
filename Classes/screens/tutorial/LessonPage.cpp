// A page of a lesson.
#include "Classes/screens/tutorial/LessonPage.h"

#include <algorithm>

#include "Classes/core/NodeHelpers.h"
#include "Classes/core/PlayerState.h"
#include "Classes/ui/Effects.h"
#include "engine/color_layer.h"
#include "engine/control_button.h"
#include "engine/touch.h"
#include "share/include/BootPagesConfig.h"

namespace {

// Builds one lesson page from a designer layout and lets lessons change it by the names of its
// nodes. `init` finds the page by its key, loads the layout, fills in the picture and text, and
// leaves nothing to tap. `showTapPlace` then turns on the buttons, frame and finger for one tap,
// and `hideTapPlace` turns them off again. Presses leave the page through the stored `pressed` and
// `skipped` handlers.
constexpr int kBarOrder = 11, kFlashOrder = 20, kPutTag = 7701;
constexpr int kPower = 1000;  // the team's power, in all lessons

std::string frameName(int number) {
    return "frame" + std::to_string(number);
}

// `hideTapPlace` hides whatever matches here, so a button's name decides whether it disappears
// between taps. "btn2_1" matches; "skipBtn" and "useCardBtn" don't, because the test is on the
// beginning of the name.
bool isButton(std::string_view name) {
    return name.starts_with("btn") || name == "done_btn";
}

}  // namespace

// Copies the values at the time of the call, so a lesson's bar doesn't follow later changes.
MockPlayer playerHimself() {
    return {.level = static_cast<int>(g_my_player_info.level),
            .name = g_my_player_info.name,
            .gold = static_cast<int>(g_my_player_info.gold),
            .gems = static_cast<int>(g_my_player_info.gems)};
}

bool LessonPage::init() {
    const S_BootPage page = BootPagesConfig::GetInstance()->FindPage(m_key);
    m_root = readDesignerFile(page.layout, this);
    // Without a readable layout an empty layer takes its place, so that `addBar` still has a
    // parent for its bar.
    if (!m_root)
        m_root = create<Layer>();
    addChild(m_root);
    setPicture("picture", page.picture);
    if (!page.text.empty())
        writeOn("text", page.text);
    hideTapPlace();
    return true;
}

void LessonPage::bind(Bindings& file) {
    bindParts(file);
    // The handler is copied before the call: a press may begin the next step, which replaces this
    // page and destroys the stored function while it would still be running.
    const auto call = [](const std::function<void()>& stored) {
        if (const auto handler = stored)
            handler();
    };
    file.button("OnFightButtonClicked", [this, call] { call(pressed); });
    file.button("skipClickCallback", [this, call] { call(skipped); });
}

// --- the place to tap

bool LessonPage::showTapPlace(const LessonTap& tap) {
    // Clears what an earlier tap left visible, since the lines below only add.
    hideTapPlace();
    const auto showAll = [this](const std::vector<std::string>& names, bool enabled) {
        for (const std::string& name : names) {
            show({name});
            if (auto* const button = part<ControlButton>(name)) {
                button->setEnabled(enabled);
                button->setTouchEnabled(enabled);  // a touch on a disabled button reaches the lesson
            }
        }
    };
    // `seen` comes before `button`, so a name in both lists ends up enabled.
    showAll(tap.seen, false);
    showAll(tap.button, true);
    showFrame(tap.frame);
    // The first name is the button to press; the names after it are merely shown with it. If it is
    // missing, the result is false and the lesson accepts a tap anywhere.
    const auto* const button = tap.button.empty() ? nullptr : part<ControlButton>(tap.button.front());
    if (auto* const finger = part<Sprite>("shouzhi"); finger && button)
        pointAt(*finger, *button, tap.fromAbove);
    return button != nullptr;
}

void LessonPage::hideTapPlace() {
    showFrame(0);
    hide({"shouzhi"});
    for (const auto& [name, node] : m_parts)
        if (isButton(name))
            node->setVisible(false);
}

void LessonPage::showFrame(int frame) {
    for (int i = 1; i <= 3; ++i)
        if (Node* const node = part(frameName(i))) {
            // A frame may still be pulsing from the last tap. Its scale is reset because a stopped
            // pulse can leave it at an in-between size.
            node->stopAllActions();
            node->setScale(1);
            node->setVisible(false);
            if (i == frame)
                pulse(*node);
        }
}

bool LessonPage::isOnTapPlace(Touch& touch) const {
    return std::ranges::any_of(
        std::initializer_list<std::string>{frameName(1), frameName(2), frameName(3), "shouzhi"},
        [&](const std::string& name) {
            // The touch is converted to the node's own coordinates, hence a rectangle that starts
            // at the origin. Hidden nodes don't count, so a frame left over from another step
            // can't take the tap.
            const Node* const node = part(name);
            return node && node->isVisible() && Rect({}, node->contentSize()).contains(touch.point(*node));
        });
}

void LessonPage::showPlayer(const MockPlayer& player) {
    writeOn("name", player.name);
    writeOn("level", std::to_string(player.level));
    writeOn("gold", std::to_string(player.gold));
    writeOn("money", std::to_string(player.gems));
    // The power isn't part of `MockPlayer` and doesn't take its opacity below either.
    writeOn("power", std::to_string(kPower));
    for (const char* const name : {"name", "level", "gold", "money"})
        if (Node* const label = part(name))
            label->setOpacity(player.opacity);
}

// --- what lessons change on the page

Point LessonPage::placeOf(std::string_view name) const {
    const Node* const node = part(name);
    // The fallback is half of the 640 x 1136 page.
    return node ? node->position() : Point{320, 568};
}

std::vector<Point> LessonPage::placesOf(std::span<const std::string_view> names) const {
    std::vector<Point> places;
    // Checked first, because `placeOf` would return the page's centre for a missing node. The
    // result can therefore be shorter than `names`, and its indexes needn't match.
    for (const std::string_view name : names)
        if (part(name))
            places.push_back(placeOf(name));
    return places;
}

void LessonPage::show(std::initializer_list<std::string_view> names, bool visible) {
    for (const std::string_view name : names)
        if (Node* const node = part(name))
            node->setVisible(visible);
}

void LessonPage::writeOn(std::string_view label, const std::string& text) {
    write(part<Label>(label), text);
}

void LessonPage::setPicture(std::string_view sprite, const std::string& file) {
    auto* const found = part<Sprite>(sprite);
    // With an empty file name the sprite keeps the picture from the layout.
    if (found && !file.empty())
        found->setFile(file);
}

void LessonPage::put(Node* picture, std::string_view marker, float scale, Point offset) {
    Node* const place = part(marker);
    if (!picture || !place)
        return;
    // The picture becomes a child of the marker, so its position is in the marker's coordinates,
    // measured from the marker's anchor.
    picture->setPosition(place->anchorInPoints() + offset);
    // Cancels the marker's own scale, which must not be 0. For a marker at 0.5 and a wanted scale
    // of 0.8 the picture gets 1.6, and 1.6 * 0.5 = 0.8 on the page.
    picture->setScale(scale / place->scaleX(), scale / place->scaleY());
    place->removeChildByTag(kPutTag);
    place->addChild(picture, 0, kPutTag);
}

void LessonPage::bounce(std::string_view name) {
    // Both steps are relative, so the node returns to the scale it had: 1.1 * (1 / 1.1) = 1.
    if (Node* const node = part(name))
        node->runAction(sequence({scaleBy(0.2f, 1.1f), scaleBy(0.2f, 1 / 1.1f)}));
}

Ref<Sprite> LessonPage::addBar(Point corner, Point scale) {
    const auto bar = create_sprite("happylevelupgreent_png");
    if (!bar)
        return nullptr;
    // Anchored at the lower left, so that a growing x scale extends the bar to the right.
    bar->setAnchor({0, 0});
    bar->setPosition(corner);
    bar->setScale(scale.x, scale.y);
    m_root->addChild(bar, kBarOrder);
    return bar;
}

void LessonPage::growBar(Point corner, Point scale, float seconds, std::function<void()> done) {
    const auto bar = addBar(corner, {0, scale.y});
    // Without the sprite the same time passes, and `done` is still called; otherwise the lesson
    // would stop here.
    if (!bar)
        return after(seconds, std::move(done));
    bar->runAction(sequence({scaleTo(seconds, scale.x, scale.y), call(std::move(done)), removeSelf()}));
}

void LessonPage::flash(std::function<void()> hidden) {
    const auto white = create<ColorLayer>(Color{255, 255, 255}, 0);
    // The layer starts transparent. `hidden` runs after half a second, at full white, so changes
    // made in it aren't seen happening.
    white->runAction(sequence({fadeIn(0.5f), call(std::move(hidden)), fadeOut(0.5f), removeSelf()}));
    addChild(white, kFlashOrder);
}
