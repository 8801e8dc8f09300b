// The event page "Many gems".
#include "Classes/screens/events/ActivitySingleCharge.h"

#include "Classes/core/state/ActivityState.h"
#include "Classes/screens/events/EventPages.h"
#include "Classes/ui/Screen.h"

namespace {

// Joins the tiers from the config with the player's record and shows them as rows of offers that
// can be claimed. The list calls `offers()` when it is made and at each `refresh()`, so its rows
// follow the record. A claim runs from a row through `take()` to the server, and the replies end
// in a refresh.
std::vector<RewardOffer> offers() {
    const SingleRechargeInfo& info = activityState().g_singleRechargeRecord;
    std::vector<RewardOffer> offers;
    // With a count of 2 and 1 taken, the row says "(1/2)" and is `ready` or `waits`, as
    // `canTake()` decides.
    for (const auto& [price, tier] : CActivity::GetInstance()->GetSingleRechargeInfo().tiers)
        offers.push_back({.id = static_cast<std::uint32_t>(price),
                          .text = tier.desc,
                          .rewards = rewardsOf(tier),
                          .state = info.canTake(tier)                    ? RewardOffer::ready
                                   : info.timesTaken(tier) >= tier.count ? RewardOffer::taken
                                                                         : RewardOffer::waits,
                          .times = formatText("(%d/%d)", info.timesTaken(tier), tier.count)});
    return offers;
}

}  // namespace

bool ActivitySingleCharge::init() {
    m_list = create<OfferList>(
        OfferSource{.headKey = "act_recharge_item1_ccbi",
                    .offers = offers,
                    .secondsLeft = [] { return activityState().g_singleRechargeRecord.timeLeft.seconds(); },
                    .take = [this](std::uint32_t price) { take(price); }});
    addChild(m_list);
    // Comes after the list is made, since the reply handlers use `m_list` without a check.
    hearReplies(*this);
    return true;
}

void ActivitySingleCharge::take(std::uint32_t price) {
    requestOnce(hubOf(*this), e_command::claimSingleRecharge, ReqSingleRechargeReward{.rowId = price},
                {.words = "task_success", .question = {e_command::getSingleRecharge}}, {});
}

void ActivitySingleCharge::OnSingleRechargeCallback(AckSingleRechargeReward&) {
    m_list->refresh();
}
