// The event page "Spend and receive".
#include "Classes/screens/events/ActivityRebateLayer.h"

#include "Classes/core/state/ActivityState.h"
#include "Classes/screens/events/EventPages.h"
#include "Classes/ui/Screen.h"

namespace {

// Lists the tiers of the spending rebate with their rewards and the player's progress, and claims
// the tier he picks. The list holds callbacks instead of data: `offers` builds the rows from the
// configured tiers and the player's record, and `take` sends the claim. A reply therefore only has
// to refresh the list.
std::vector<RewardOffer> offers() {
    const ConsumeInfo& info = activityState().g_consumeRecord;
    std::vector<RewardOffer> offers;
    // Taken is tested before ready, so a claimed tier stays marked as taken whatever `canTake`
    // says. Example: with 300 gems spent, the tier with the key 500 shows 300 done of 500 needed.
    for (const auto& [total, tier] : CActivity::GetInstance()->GetConsumeTokenInfo().tiers)
        offers.push_back({.id = static_cast<std::uint32_t>(total),
                          .text = tier.desc,
                          .rewards = rewardsOf(tier),
                          .state = info.isTaken(tier)   ? RewardOffer::taken
                                   : info.canTake(tier) ? RewardOffer::ready
                                                        : RewardOffer::waits,
                          .done = info.consumeTotal,
                          .needed = static_cast<std::uint32_t>(std::max(0, total))});
    return offers;
}

}  // namespace

bool ActivityRebateLayer::init() {
    m_list = create<OfferList>(
        OfferSource{.headKey = "act_recharge_item3_ccbi",
                    .offers = offers,
                    .secondsLeft = [] { return activityState().g_consumeRecord.timeLeft.seconds(); },
                    .take = [this](std::uint32_t total) { take(total); },
                    .dressHead =
                        [](ListRow& head) {
                            const int spent = toInt(activityState().g_consumeRecord.consumeTotal);
                            head.setText("zuanshi", TransformNumberIntoDigit(spent));
                        }});
    addChild(m_list);
    hearReplies(*this);
    return true;
}

// Asks anew, since the player may have spent gems on other event pages.
void ActivityRebateLayer::onEnter() {
    Layer::onEnter();
    ask(*this, e_command::getRebates);
}

// `total` is the id that `offers` gave the row, the tier's key in the configuration, so the claim
// names the tier by its key and not by its position.
void ActivityRebateLayer::take(std::uint32_t total) {
    requestOnce(hubOf(*this), e_command::claimRebate, ReqConsumeTotalReward{.rowId = total},
                {.words = "task_success", .question = {e_command::getRebates}}, {});
}

void ActivityRebateLayer::OnRebateGetCallback(AckConsumeTotalReward&) {
    m_list->refresh();
}
