// The panel with a new player's gifts, one for each of the first seven days. It lies over the home page until
// the day's gift is taken.
#pragma once

#include <array>
#include <functional>

#include "Classes/net/IEventObserver.h"
#include "Classes/ui/PopBox.h"
#include "engine/label.h"

class BeginnerAward : public ModalLayer, public DesignerOwner, public IEventObserver {
public:
    static constexpr std::size_t kDays = 7;

    // Task id and day of the gift that can be taken now; 0 if there is none.
    static int AcceptableTaskID();
    static int AcceptableDay();

    explicit BeginnerAward(std::function<void()> finished) : m_finished(std::move(finished)) {}
    bool init() override;
    void bind(Bindings& file) override;

    void OnTaskRewardCallback(ResultTaskReward& reply) override;

private:
    struct Day {
        Ref<Node> day, icon, mark;
        Ref<Label> title;
    };
    void showWeek();
    void AcceptClick();
    void close();

    std::function<void()> m_finished;
    std::array<Day, kDays> m_days;
    Ref<ControlButton> m_acceptBtn;
};
