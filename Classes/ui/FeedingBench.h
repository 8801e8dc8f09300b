// What the benches share on which heroes and equipment are fed: the places for the food, and the bar that
// grows.
#pragma once

#include <array>
#include <optional>

#include "Classes/ui/Effects.h"
#include "Classes/ui/ExperienceSteps.h"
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
