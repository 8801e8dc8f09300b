// The rewards of events and tasks, and the row of an offer.
#include "Classes/screens/events/RewardRow.h"

#include <algorithm>

#include "Classes/ui/Screen.h"
#include "share/include/ItemConfig.h"

namespace {

// Turns the rewards of an offer into one flat list and draws them in the numbered places of a row.
// `show()` keeps the list in `m_rewards`, and a later tap on a picture reads the same list, so the
// details match what is drawn. Lists reuse their rows, so `show()` also has to clear what the last
// offer left in places that the new one doesn't use. The layout counts its parts from 1:
// `named("pic", 0)` gives "pic1".
std::string named(const char* part, std::size_t place) {
    return part + std::to_string(place + 1);
}

// An id without a name counts as unknown, and such a reward is left out.
bool isKnown(const Reward& reward) {
    return reward.count > 0 && !nameOf(reward.kind, reward.id).empty();
}

// Whether a tap on the reward's picture opens details: true only for heroes, their fragments and gear.
bool hasDetails(const Reward& reward) {
    const S_ItemConfig* const item =
        reward.kind == Thing::item ? CItemConfig::GetInstance()->FindItemConfigByID(reward.id) : nullptr;
    return reward.kind == Thing::card || reward.kind == Thing::equipment || (item && item->isCardPiece());
}

}  // namespace

std::vector<Reward> rewardsOf(const ActivityReward& offer) {
    // Gold and gems go in even when they are 0, and the filter at the end drops them. An offer
    // with no gold, 50 gems and one known hero gives two rewards, the gems first.
    std::vector<Reward> rewards{{Thing::gold, 0, offer.gold}, {Thing::gems, 0, offer.token}};
    for (const auto& [id, count] : offer.cards)
        rewards.push_back({Thing::card, id, count});
    for (const auto& [id, count] : offer.equips)
        rewards.push_back({Thing::equipment, id, count});
    for (const ItemData& item : offer.items)
        rewards.push_back({Thing::item, item.itemId, item.count});
    std::erase_if(rewards, [](const Reward& reward) { return !isKnown(reward); });
    return rewards;
}

std::string textOf(const Reward& reward) {
    return formatText("%s*%d", nameOf(reward.kind, reward.id), reward.count);
}

// --- the row

RewardRow::RewardRow(std::function<void(std::uint32_t id)> take)
    : ListRow("act_recharge_item2_ccbi", {{"getCallback", std::move(take)}}) {}

void RewardRow::bind(Bindings& file) {
    ListRow::bind(file);
    file.button("headCallback", [this](ControlButton& sender, int) {
        // Takes the smaller number, since rewards past `kPlaces` have no button and places past
        // the last reward have nothing to open.
        for (std::size_t place = 0; place < std::min(kPlaces, m_rewards.size()); ++place)
            if (part(named("btn", place)) == &sender)
                openDetails(m_rewards[place].kind, m_rewards[place].id, From::reward);
    });
}

void RewardRow::show(const RewardOffer& offer) {
    m_id = offer.id;
    m_rewards = offer.rewards;
    setText("descript", offer.text);
    for (std::size_t place = 0; place < kPlaces; ++place)
        showReward(place);
    setShown("num", !offer.times.empty());
    setText("num", offer.times);
    showProgress(offer);
    if (auto* const button = part<ControlButton>("getBtn")) {
        button->setEnabled(offer.state == RewardOffer::ready);
        // Only the disabled title changes. The other states copy the normal title back, since a
        // reused row may still say that its reward was taken.
        button->setTitle(offer.state == RewardOffer::taken ? LocalizedText("event_reward_taken")
                                                           : button->title(ButtonState::normal),
                         ButtonState::disabled);
    }
}

void RewardRow::showReward(std::size_t place) {
    const bool isUsed = place < m_rewards.size();
    // The old picture has to leave the row before the next line replaces the reference to it.
    if (m_pictures[place])
        m_pictures[place]->removeFromParent();
    m_pictures[place] = isUsed ? pictureOf(m_rewards[place].kind, m_rewards[place].id) : nullptr;
    const Node* const slot = part(named("pic", place));
    if (m_pictures[place] && slot) {
        m_pictures[place]->setPosition(slot->position());
        addChild(m_pictures[place], 1);
    }
    setShown(named("name", place), isUsed);
    if (isUsed)
        setText(named("name", place), textOf(m_rewards[place]));
    if (auto* const button = part<ControlButton>(named("btn", place)))
        button->setEnabled(isUsed && hasDetails(m_rewards[place]));
}

void RewardRow::showProgress(const RewardOffer& offer) {
    setShown("progress", offer.needed > 0);
    // Offers without a goal have 0 here, which would be the divisor of the bar's scale.
    if (offer.needed == 0)
        return;
    // With 12 done of 10 needed, the row says "10/10" and the bar is full rather than 1.2 times
    // its length; 3 of 4 gives a scale of 0.75.
    const std::uint32_t done = std::min(offer.done, offer.needed);
    setText("progress", formatText("%d/%d", done, offer.needed));
    if (Node* const bar = part("bar")) {
        bar->setVisible(done > 0);
        bar->setScaleX(static_cast<float>(done) / static_cast<float>(offer.needed));
    }
}
