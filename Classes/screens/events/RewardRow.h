// The rewards of events and tasks, and the row of an offer: the offer's text, the progress, the rewards'
// pictures (a tap on heroes, fragments or gear opens details), and the button that takes the rewards.
#pragma once

#include <string>
#include <vector>

#include "Classes/ui/ListRow.h"
#include "Classes/ui/Things.h"
#include "share/include/Activity.h"

struct Reward {
    Thing kind = Thing::gold;
    int id = 0;  // config id of a card, an item or a piece of equipment
    int count = 0;
};
// An offer's rewards, without amounts of 0 and things that the tables don't know.
std::vector<Reward> rewardsOf(const ActivityReward& offer);
// A text such as "Pebble of Change*3".
std::string textOf(const Reward& reward);

struct RewardOffer {
    enum State { waits, ready, taken };
    std::uint32_t id = 0;  // passed to `take`
    std::string text;
    std::vector<Reward> rewards;  // the first three are shown
    State state = waits;
    std::string times;  // "(1/3)": taken once of three times; empty: can be taken only once
    std::uint32_t done = 0, needed = 0;
};

class RewardRow : public ListRow {
public:
    explicit RewardRow(std::function<void(std::uint32_t id)> take);
    void bind(Bindings& file) override;
    void show(const RewardOffer& offer);

private:
    static constexpr std::size_t kPlaces = 3;
    void showReward(std::size_t place);
    void showProgress(const RewardOffer& offer);

    std::vector<Reward> m_rewards;
    Ref<Node> m_pictures[kPlaces];
};
