// The part of a page on which heroes or equipment are fed: a strip of those that can eat, the places for the
// food, and the experience bar.
#pragma once

#include <array>
#include <functional>
#include <optional>
#include <set>

#include "Classes/ui/Effects.h"
#include "Classes/ui/ExperienceSteps.h"
#include "Classes/ui/Workshop.h"
#include "engine/control_button.h"
#include "engine/designer.h"
#include "engine/label.h"

class FeedingSlots {
public:
    static constexpr std::size_t kMost = 5;

    void bind(Bindings& file);
    // Lets the plus signs on the places blink.
    void start();
    void show(Node& screen, const std::vector<Ref<Node>>& pictures);
    // Lets the food on the places fly into the eater.
    void swallow(Node& screen, Point eater, TakingIn how);

private:
    struct Slot {
        Ref<ControlButton> button;
        Ref<Sprite> plus;
    };
    std::array<Slot, kMost> m_slots;
    std::vector<Ref<Node>> m_pictures;
};

// Chooses pieces from the beginning of `food`, until all places are filled or the pieces bring the `missing`
// experience.
std::set<std::uint32_t> mealOf(const IdList& food, int missing,
                               const std::function<int(std::uint32_t id)>& experienceIn);

// The experience bar, drawn between its background and its frame. Both of these are parts of the layout.
class ExperienceBar {
public:
    void bind(Bindings& file);
    // `shift`: the bar's offset from its background.
    void start(Point shift, std::function<void(int level)> levelReached = {},
               std::function<void()> arrived = {});
    void grow(ExperienceScale scale, int experience, int gained = 0);
    void stop();

private:
    Ref<Sprite> m_ground, m_frame, m_sign;
    Ref<LevelProgressBar> m_bar;
    std::optional<ExperienceSteps> m_steps;
};

class FeedingBench {
public:
    struct Meal {
        std::string animations;  // the beginning of the animations' names
        Point eater;
        bool isLevelGained = false;
        ExperienceScale scale;
        int experience = 0, gained = 0;
        std::function<void()> onArrival = {};
    };

    explicit FeedingBench(ExperienceBar& bar) : m_bar(bar) {}
    void bind(Bindings& file);
    // `place`: the strip's scroll position is saved there at each choice, for the next visit. `levelReached`
    // is called at each level that the growing bar reaches, `showNumbers` when the bar has reached its value.
    void start(Node& screen, Ref<OwnedStrip> strip, std::optional<Point>& place, Point barShift,
               std::function<void(int level)> levelReached, std::function<void()> showNumbers);
    // Returns the marked eater: `wanted` if it can eat, else the first eater; 0 if there is none.
    std::uint32_t show(Node& screen, const std::vector<Ref<Node>>& food, const IdList& eaters,
                       std::uint32_t wanted);
    // Shows an eater's experience in the bar and ends a running meal. Without a scale the bar isn't updated.
    void showEater(const std::optional<ExperienceScale>& scale, int experience = 0);
    // Switches the button "feed" on or off. If the eater is fully grown, a text replaces the button "fill".
    void enableFeeding(bool feeding, bool isGrown = false) const;
    void playMeal(Node& screen, Meal meal);

private:
    void finishMeal();

    ExperienceBar& m_bar;
    FeedingSlots m_slots;
    Ref<OwnedStrip> m_strip;
    std::optional<Point> m_place;  // the strip's saved scroll position, until the first `show`
    Ref<ControlButton> m_feed, m_fill;
    Ref<Node> m_grown;
    bool m_isEating = false;  // food flies, or the bar grows
};
