// Two doors that shut over a screen during a search or an attack.
#include "Classes/ui/SearchDoors.h"

#include <algorithm>
#include <cmath>

#include "Classes/core/NodeHelpers.h"
#include "Classes/core/state/State.h"
#include "Classes/ui/SuperAnimation.h"
#include "engine/accelerometer.h"
#include "engine/base/clock.h"
#include "engine/director.h"
#include "engine/label.h"
#include "share/include/LocaleConfig.h"

namespace {

// A door over half of the window. It slides out above or below, beyond the edge of a tall display.
SlidingDoors::Door makeDoor(Node& parent, const char* key, float side) {
    const auto door = create_sprite(key);
    if (!door)
        return {};
    parent.addChild(door);
    // The copy becomes a child of the door, so it slides along with it.
    lengthen(*door, side);
    const Size window = parent.contentSize();
    const Point middle{window.width / 2, window.height / 2};
    // First the place when shut, then when open. In a window 960 high, side 1 gives 720, the
    // middle of the upper half, and 1440, where a door 480 high lies wholly outside.
    return {door, middle + Point{0, side * window.height / 4}, middle + Point{0, side * window.height}};
}

}  // namespace

void lengthen(Sprite& door, float side, bool isFlipped) {
    const Size size = door.contentSize();
    const auto more = Sprite::fromTexture(door.texture(), door.pixels());
    if (!more)
        return;
    more->setFlippedX(isFlipped);
    more->setFlippedY(true);
    // Measured from the door's lower left corner: side 1 puts the copy's centre 1.5 heights up,
    // side -1 half a height below. The edges meet there, and the vertical flip makes the picture
    // run on across the seam.
    more->setPosition(size.width / 2, size.height * (0.5f + side));
    door.addChild(more);
}

void hearShakes(Layer& page, std::function<void()> shaken) {
    engine::listenToAccelerometer(&page, [shaken = std::move(shaken)](const engine::Acceleration& sample) {
        constexpr float kShake = 1.6f;  // in g, the earth's gravity
        constexpr double kRest = 0.5;   // seconds between two shakes
        // Kept across pages: the shake may have begun on the page before.
        double& latest = state<double, struct LatestShake>();
        // One axis alone must exceed the limit; a device at rest reads about 1 g and stays below
        // it.
        if (std::max({std::abs(sample.x), std::abs(sample.y), std::abs(sample.z)}) <= kShake)
            return;
        const double now = engine::steadySeconds();
        // Each strong sample renews `latest`, also one that doesn't count. After a long rest,
        // samples at 0, 0.3 and 0.6 s call `shaken` just once, since no gap exceeds 0.5 s.
        if (now - std::exchange(latest, now) > kRest)
            shaken();
    });
}

bool SearchDoors::init() {
    const Point centre{contentSize().width / 2, contentSize().height / 2};
    m_text = CreateAnimation(LookupAnimationConfigByName("doortext"));
    if (m_text) {
        m_text->setPosition(centre + Point{0, 20});
        // Order 1 keeps the text, like the button below, in front of the doors, which are added at
        // the default order.
        addChild(m_text, 1);
    }
    m_cancel = ControlButton::make(LocalizedText("alertview_cancel"), "Helvetica-Bold", 36);
    if (auto* const title = dynamic_cast<TextLabel*>(m_cancel->titleLabel()))
        title->setOutline({0x1d, 0x0f, 0x07}, 3);
    m_cancel->setBackground(create_sprite("button_big_png"));
    m_cancel->setBackground(create_sprite("button_big_2t_png"), engine::ButtonState::highlighted);
    m_cancel->setPosition(centre.x, 84);
    m_cancel->onClick([this] { m_cancelled(); });
    m_cancel->setCosts(true);  // cancelling a search loses the gold paid for it
    addChild(m_cancel, 1);
    showText(false);
    return true;
}

void SearchDoors::setUsualDoors() {
    setDoors(makeDoor(*this, "door_01_png", -1), makeDoor(*this, "door_02_png", 1));
}

void SearchDoors::setDoors(SlidingDoors::Door first, SlidingDoors::Door second) {
    m_doors = SlidingDoors(std::move(first), std::move(second));
}

void SearchDoors::showText(bool isShown) {
    if (m_text)
        m_text->setVisible(isShown);
    // Without a callback the button stays hidden, so a tap can't call an empty function.
    m_cancel->setVisible(isShown && m_cancelled);
}

void SearchDoors::shut(float seconds) {
    m_state = shutting;
    // Changes still queued from an earlier shutting are dropped, and an opening that is still
    // waiting is called off.
    m_next.clear();
    stopTimer("open");
    m_doors.shut(seconds);
    startTimer("shut", {.interval = seconds, .repeats = 0}, [this](float) {
        m_state = closed;
        showText(true);
        // The list is emptied before the calls, because a change may call `shut`, which clears
        // `m_next` and would upset a loop over it.
        for (const auto& next : std::exchange(m_next, {}))
            next();
    });
}

void SearchDoors::behind(std::function<void()> change) {
    if (m_state == shutting)
        m_next.push_back(std::move(change));
    else
        change();
}

void SearchDoors::open(float wait, float seconds, std::function<void()> done) {
    if (m_state == opened)
        return done ? done() : void();
    // When the queued call runs, the state is already `closed`, so it goes on to the timer below
    // with the full wait.
    if (m_state == shutting)
        return behind([this, wait, seconds, done = std::move(done)] { open(wait, seconds, done); });
    startTimer("open", {.interval = wait, .repeats = 0}, [this, seconds, done = std::move(done)](float) {
        showText(false);
        m_doors.open(0, seconds, [this, done] {
            // Set only when the doors have finished sliding; until then the layer stays modal.
            m_state = opened;
            if (done)
                done();
        });
    });
}
