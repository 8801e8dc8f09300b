// The bench on which heroes and equipment are fed: a strip of those who can eat, the places for the food, and
// the bar that grows.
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
    // The plus signs on the free places begin to blink.
    void start();
    void show(Node& screen, const std::vector<Ref<Node>>& pictures);
    // What lies there flies into the eater.
    void swallow(Node& screen, Point eater, TakingIn how);

private:
    struct Slot {
        Ref<ControlButton> button;
        Ref<Sprite> plus;
    };
    std::array<Slot, kMost> m_slots;
    std::vector<Ref<Node>> m_pictures;
};

// The first of this food, as many as fit the bench. Whoever lacks only so much experience gets no more than
// he can use.
std::set<std::uint32_t> mealOf(const IdList& food, int missing,
                               const std::function<int(std::uint32_t id)>& experienceIn);

// The experience bar between its parts of the layout.
class ExperienceBar {
public:
    void bind(Bindings& file);
    // `shift`: of the bar against its ground.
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
        std::string animations;  // of the table begin so
        Point eater;
        bool isLevelGained = false;
        ExperienceScale scale;
        int experience = 0, gained = 0;
        std::function<void()> onArrival = {};
    };

    explicit FeedingBench(ExperienceBar& bar) : m_bar(bar) {}
    void bind(Bindings& file);
    // `place`: of the strip when one was chosen, where the next visit finds it; `levelReached`: while the bar
    // grows; `showNumbers`: when the meal is over.
    void start(Node& screen, Ref<OwnedStrip> strip, std::optional<Point>& place, Point barShift,
               std::function<void(int level)> levelReached, std::function<void()> showNumbers);
    // Answers who is marked: the wanted one, if he can eat.
    std::uint32_t show(Node& screen, const std::vector<Ref<Node>>& food, const IdList& eaters,
                       std::uint32_t wanted);
    // Shows an eater's experience in the bar and ends a running meal. Without a scale the bar stays empty.
    void seat(const std::optional<ExperienceScale>& scale, int experience = 0);
    // Switches "feed" on or off. `isGrown`: at the highest level; "fill" gives way to a line that says so.
    void allow(bool feeding, bool isGrown = false) const;
    void serve(Node& screen, Meal meal);

private:
    void finishMeal();

    ExperienceBar& m_bar;
    FeedingSlots m_slots;
    Ref<OwnedStrip> m_strip;
    std::optional<Point> m_place;  // where the strip opens
    Ref<ControlButton> m_feed, m_fill;
    Ref<Node> m_grown;
    bool m_isEating = false;  // the food is on its way, or the bar grows
};
