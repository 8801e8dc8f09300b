// Movements and effects that several screens share.
#include "Classes/ui/Effects.h"

#include "Classes/core/NodeHelpers.h"
#include "Classes/ui/SuperAnimation.h"
#include "engine/director.h"
#include "engine/nine_slice.h"

namespace {

// Plays short movements and animations on whatever screen the caller passes in. `play` is the base
// of the table's effects: it places an animation and returns null if there is none, so that a
// missing effect is skipped. `takeIn` chains such effects with the screen's timers. `SlidingDoors`
// keeps its two doors between calls and sends both directions through `move`.
constexpr int kFingerOrder = 12, kEffectOrder = 2;
constexpr float kFlight = 0.3f;  // seconds

Ref<SuperAnimation> play(Node& screen, const std::string& name, Point place, float removeTime = 0) {
    auto animation = CreateAnimation(LookupAnimationConfigByName(name), removeTime);
    if (animation) {
        animation->setPosition(place);
        screen.addChild(animation, kEffectOrder);
    }
    return animation;
}

void flyTo(Node& screen, const std::string& name, Point from, Point to) {
    if (const auto ray = play(screen, name, from, kFlight)) {
        ray->setRotation(GetEngineAngleBetweenTwoPoint(from, to) + 90);  // the picture points up
        ray->runAction(moveTo(kFlight, to));
    }
}

}  // namespace

// The wait is an action of the node itself, so stopping all of the node's actions also cancels the
// removal.
void auto_remove_node(Node* node, float seconds) {
    if (node)
        node->runAction(sequence({delay(seconds), removeSelf()}));
}

Ref<Action> blinking() {
    return forever(sequence({fadeIn(1), fadeOut(1)}));
}

void pulse(Node& frame) {
    frame.setVisible(true);
    // The two factors multiply to 1, so the frame is back at its own scale after each 0.4 seconds
    // and doesn't drift.
    frame.runAction(forever(sequence({scaleBy(0.2f, 1.02f), scaleBy(0.2f, 1 / 1.02f)})));
}

void pointAt(Sprite& finger, const Node& target, bool fromAbove) {
    finger.setZ(kFingerOrder);
    // Clears what an earlier call left running, so the finger can be moved to another target.
    finger.stopAllActions();
    finger.stopAllTimers();
    finger.setVisible(true);
    const Point place = target.position();
    // The fingertip points at the target's lower right corner, where it hides no text, or at the upper right
    // one if the hand has no room below. Only the finger's anchor depends on the corner: the actions that
    // move the finger are the same for both.
    constexpr float kTip = 45, kOfWidth = 0.38f, kOfHeight = 0.3f, kRim = 40;
    const Size size = finger.contentSize(), wide = target.boundingBox().size();
    // The anchor is a division by the finger's size, so an empty picture keeps its old anchor.
    if (size.width > 0 && size.height > 0) {
        const Point end = place + Point{30, -50};
        const float aside = wide.height * kOfHeight + 33;
        // For a target 100 high, `aside` is 63. At y = 200 the finger sits below, at 137; at y =
        // 80 only 17 would remain, less than 40, so it is flipped and sits above.
        const bool hangs = place.y - aside < kRim;
        finger.setFlippedY(hangs);
        const Point seen{
            std::min(place.x + wide.width * kOfWidth + kTip, director().designSize().width - kRim),
            place.y + (hangs ? aside : -aside)};
        // The actions bring the anchor to `end`, and this anchor puts the picture's centre at
        // `seen`. If `seen` is 53 to the right of `end` and the finger is 100 wide, the anchor's x
        // is 0.5 - 0.53 = -0.03.
        finger.setAnchor({0.5f - (seen.x - end.x) / size.width, 0.5f - (seen.y - end.y) / size.height});
    }
    // Starts 30 above or 30 below the resting height of -50, moves there, waits two seconds and
    // jumps back to the start.
    finger.runAction(forever(sequence({::place(place + Point{40, fromAbove ? -20.0f : -80.0f}),
                                       moveTo(0.3f, place + Point{30, -50}), delay(2)})));
}

void writeOnPlate(TextLabel& name, const std::string& text) {
    // The text comes first because the plate takes its width from the label, plus 20. Each call
    // adds another plate.
    name.setText(text);
    const auto plate = NineSlice::fromFile("inset.png");
    if (!plate)
        return;
    plate->setContentSize({name.contentSize().width + 20, 26});
    addBeside(name, plate);
    name.setZ(1);
}

void showAnimation(Node& screen, const std::string& name, Point place) {
    play(screen, name, place);
}

void takeIn(Node& screen, const std::vector<Point>& from, Point to, TakingIn how) {
    for (const Point place : from)
        play(screen, how.swallow, place);
    screen.after(how.flightAfter, [&screen, from, to, how = std::move(how)] {
        for (const Point place : from)
            flyTo(screen, how.flight, place, to);
        if (how.onFlight)
            how.onFlight();
        screen.after(kFlight, [&screen, to, how] {
            play(screen, how.shine, to);
            if (how.onArrival)
                how.onArrival();
        });
    });
}

SlidingDoors::SlidingDoors(Door first, Door second) : m_doors{std::move(first), std::move(second)} {
    for (const Door& door : m_doors)
        if (door.node)
            door.node->setVisible(false);
}

void SlidingDoors::move(float wait, float seconds, bool opens, std::function<void()> done) {
    for (const Door& door : m_doors) {
        if (!door.node)
            continue;
        door.node->stopAllActions();
        door.node->setVisible(true);
        // Each move begins at its fixed end, so a door caught halfway jumps there first.
        door.node->setPosition(opens ? door.shut : door.open);
        std::vector<Ref<Action>> steps{delay(wait), moveTo(seconds, opens ? door.open : door.shut)};
        if (opens)
            steps.push_back(hide());
        // Both doors take equally long, so the second one alone reports the end, and `done` runs
        // once. Without a second node it isn't called.
        if (&door == &m_doors[1] && done)
            steps.push_back(call(std::move(done)));
        door.node->runAction(sequence(std::move(steps)));
    }
}

void SlidingDoors::shut(float seconds, std::function<void()> done) {
    move(0, seconds, false, std::move(done));
}

void SlidingDoors::open(float wait, float seconds, std::function<void()> done) {
    move(wait, seconds, true, std::move(done));
}
