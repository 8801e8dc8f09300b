// The part of a page on which heroes or equipment are fed.
#include "Classes/ui/FeedingBench.h"

#include "Classes/core/NodeHelpers.h"
#include "Classes/core/Sounds.h"
#include "engine/base/text_format.h"

namespace {

// Runs the feeding of a hero or a piece of equipment: slots with the food, a growing bar and a
// strip of possible eaters. `bind` and `start` come first, then `show` and `showEater` present a
// choice. `playMeal` sends the food to the eater and lets the bar grow when it arrives. The end of
// the bar's run, or the choice of another eater, leads to `finishMeal`, and `m_isEating` tells
// late callbacks whether the meal still counts.
constexpr float kFoodScale = 0.8f;
constexpr Size kBar{190, 24};
enum Order { frameOrder = 1, signOrder = 1000 };

}  // namespace

void FeedingSlots::bind(Bindings& file) {
    for (std::size_t i = 0; i < m_slots.size(); ++i) {
        file.member(formatText("useCardBtn%d", i + 1), m_slots[i].button);
        file.member(formatText("addPic%d", i + 1), m_slots[i].plus);
    }
}

void FeedingSlots::start() {
    for (const Slot& slot : m_slots)
        slot.plus->runAction(blinking());
}

// The index ties a picture to its slot: a null leaves that slot empty, and pictures beyond the
// last slot are ignored. The pictures become children of the screen but take the buttons'
// positions, so both must share one coordinate system.
void FeedingSlots::show(Node& screen, const std::vector<Ref<Node>>& pictures) {
    for (const auto& old : m_pictures)
        old->removeFromParent();
    m_pictures.clear();
    for (std::size_t i = 0; i < std::min(pictures.size(), m_slots.size()); ++i) {
        if (!pictures[i])
            continue;
        pictures[i]->setScale(kFoodScale);
        pictures[i]->setPosition(m_slots[i].button->position());
        screen.addChild(pictures[i], 1);
        m_pictures.push_back(pictures[i]);
    }
}

void FeedingSlots::swallow(Node& screen, Point eater, TakingIn how) {
    std::vector<Point> places;
    for (const auto& picture : m_pictures)
        places.push_back(picture->position());
    // Moves the pictures out of `m_pictures`, so that a `show` during the effect doesn't remove
    // them early. They vanish when the flight begins. An `onFlight` from the caller is replaced.
    how.onFlight = [eaten = std::exchange(m_pictures, {})] {
        for (const auto& picture : eaten)
            picture->removeFromParent();
    };
    takeIn(screen, places, eater, std::move(how));
}

// Takes food in the given order until the need is covered or the slots are full. If 100 is missing
// and each piece gives 40, it takes three: 60, 20, then -20 remain. The ids must differ, as a
// repeated one would be subtracted twice.
std::set<std::uint32_t> mealOf(const IdList& food, int missing,
                               const std::function<int(std::uint32_t id)>& experienceIn) {
    std::set<std::uint32_t> meal;
    for (const std::uint32_t id : food) {
        if (meal.size() == FeedingSlots::kMost || missing <= 0)
            break;
        meal.insert(id);
        missing -= experienceIn(id);
    }
    return meal;
}

void ExperienceBar::bind(Bindings& file) {
    file.member("expBarBg", m_ground);
    file.member("progressBarMask", m_frame);
    file.member("progressBarMask2", m_sign);
}

void ExperienceBar::start(Point shift, std::function<void(int level)> levelReached,
                          std::function<void()> arrived) {
    m_bar = create<LevelProgressBar>(kBar, designerFileOf("card_st_green_t_blue_png"));
    addBeside(*m_ground, m_bar);
    m_bar->setPosition(m_bar->position() + shift);
    // The steps are made here because they need the finished bar. Until then `grow` and `stop` do
    // nothing.
    m_steps.emplace(*m_bar, std::move(levelReached), std::move(arrived));
    m_frame->setZ(frameOrder);
    m_sign->setZ(signOrder);
}

void ExperienceBar::grow(ExperienceScale scale, int experience, int gained) {
    if (m_steps)
        m_steps->start(std::move(scale), experience, gained);
}

void ExperienceBar::stop() {
    if (m_steps)
        m_steps->stop();
}

void FeedingBench::bind(Bindings& file) {
    m_slots.bind(file);
    file.member("levelUpBtn", m_feed);
    file.member("fillBtn", m_fill);
    file.member("grown", m_grown);
}

// `place` is the caller's memory of the scroll position. The strip's callback keeps a reference to
// it, so it must outlive the strip.
void FeedingBench::start(Node& screen, Ref<OwnedStrip> strip, std::optional<Point>& place, Point barShift,
                         std::function<void(int level)> levelReached, std::function<void()> showNumbers) {
    m_slots.start();
    m_bar.start(barShift, std::move(levelReached), [this, showNumbers = std::move(showNumbers)] {
        // Ends the meal first, so the strip is already reloaded when the page writes its numbers.
        finishMeal();
        showNumbers();
    });
    m_strip = std::move(strip);
    m_place = place;
    // Wraps the page's own callback and saves the offset before calling it, as that call may
    // change the strip. The strip is captured by reference because a `Ref` inside its own callback
    // would keep it alive for ever.
    m_strip->chosen = [&strip = *m_strip, &place, choose = m_strip->chosen](int index) {
        place = strip.offset();
        choose(index);
    };
    screen.addChild(m_strip, 1);
}

std::uint32_t FeedingBench::show(Node& screen, const std::vector<Ref<Node>>& food, const IdList& eaters,
                                 std::uint32_t wanted) {
    m_slots.show(screen, food);
    const std::uint32_t eater = m_strip->showOwned(eaters, wanted);
    // The saved position is used up by the first call, even if it isn't applied. It is applied
    // only if the strip chose the wanted eater, since it belongs to that choice.
    if (const auto place = std::exchange(m_place, {}); place && eater == wanted)
        m_strip->returnTo(*place);
    return eater;
}

// Ending the meal here makes food still in flight leave the new eater's bar alone. Without a scale
// the bar just stays stopped.
void FeedingBench::showEater(const std::optional<ExperienceScale>& scale, int experience) {
    m_bar.stop();
    finishMeal();
    if (scale)
        m_bar.grow(*scale, experience);
}

void FeedingBench::enableFeeding(bool feeding, bool isGrown) const {
    m_feed->setEnabled(feeding);
    m_fill->setVisible(!isGrown);
    m_grown->setVisible(isGrown);
}

void FeedingBench::playMeal(Node& screen, Meal meal) {
    playSound(kStrengthenedSound);
    m_isEating = true;
    enableFeeding(false);
    // For the name "hero" the effects are "hero_swallow", "hero_swallow_to" and, at the end,
    // "hero_up" or "hero_no_up".
    TakingIn how{.swallow = meal.animations + "_swallow",
                 .flight = meal.animations + "_swallow_to",
                 .shine = meal.animations + (meal.isLevelGained ? "_up" : "_no_up")};
    // Copied out now, because the next statement moves `meal` into the callback.
    const Point eater = meal.eater;
    how.onArrival = [this, meal = std::move(meal)] {
        // Runs before the check, so the caller hears of the arrival even if the player has
        // switched to another eater.
        if (meal.onArrival)
            meal.onArrival();
        if (!m_isEating)  // another eater has been chosen
            return;
        m_bar.stop();
        m_bar.grow(meal.scale, meal.experience, meal.gained);
    };
    m_slots.swallow(screen, eater, std::move(how));
}

// The strip shows the new level only when the meal is over.
void FeedingBench::finishMeal() {
    // Clears the flag before reloading, so each meal reloads the strip once, and a call without a
    // meal does nothing.
    if (std::exchange(m_isEating, false))
        m_strip->reloadData();
}
