// A list of rewards over a screen.
#include "Classes/ui/PVPSeasonRewardBox.h"

#include <map>

#include "Classes/core/Belongings.h"
#include "Classes/core/state/PvpState.h"
#include "Classes/net/records/PvpMessages.h"
#include "Classes/net/records/StoreMessages.h"
#include "Classes/ui/Screen.h"
#include "engine/touch.h"
#include "share/include/Numbers.h"

namespace {

// Turns gold, gems, items, equipment and cards into one flat vector of kind, id and count, and
// shows it as rows. The public setters each gather their own form of reward data and end in
// `showTabelView`, which stores the vector and gives the list its length; the list then reads
// `m_rewards` by index. They use nodes that `init` creates or binds, so they may run only after it
// has succeeded. `setTenTimesAward` also makes the box an offer: its confirm button then sends a
// request instead of just closing, and `close` runs the stored callback before the box goes.
const Rect kList{132, 393, 364, 385};
constexpr Size kRow{367, 130};

using Reward = PVPSeasonRewardCell::Reward;

// An amount of zero or less gets no row. Gold comes before gems, and callers append the other
// things after them.
std::vector<Reward> money(int gold, int gems) {
    std::vector<Reward> rewards;
    if (gold > 0)
        rewards.push_back({Thing::gold, 0, gold});
    if (gems > 0)
        rewards.push_back({Thing::gems, 0, gems});
    return rewards;
}

void add(std::vector<Reward>& rewards, Thing kind, const std::map<int, int>& counts) {
    for (const auto& [id, count] : counts)
        rewards.push_back({kind, id, count});
}

// Turns repeated ids into counts: {7, 7, 9} becomes 7 with 2 and 9 with 1. The map also sorts the
// rows by id.
std::map<int, int> counted(const std::vector<int>& ids) {
    std::map<int, int> counts;
    for (const int id : ids)
        ++counts[id];
    return counts;
}

}  // namespace

void PVPSeasonRewardCell::show(const Reward& reward) {
    // A row can be filled again with another reward, so the picture from the last call has to go
    // first, or both would be seen.
    if (m_picture)
        m_picture->removeFromParent();
    m_picture = pictureOf(reward.kind, reward.id);
    Node* const place = part("headIco");
    if (m_picture && place) {
        const Size room = place->contentSize(), size = m_picture->contentSize();
        // Only the width decides. The smaller scale is a fixed 0.8, not one computed from the
        // room.
        m_picture->setScale(size.width > room.width ? 0.8f : 1);
        m_picture->setPosition(place->position());
        addChild(m_picture);
    }
    setText("name", nameOf(reward.kind, reward.id));
    setText("count", TransformNumberIntoDigit(reward.count));
}

void PVPSeasonRewardBox::bind(Bindings& file) {
    file.member("background", m_background);
    file.member("confirmBtn", m_confirmBtn);
    file.member("closeBtn", m_closeBtn);
    file.member("pvp_title", m_pvpTitle);
    file.member("pvp_title2", m_pvpTitle2);
    file.member("league_title", m_leagueTitle);
    file.member("league_title2", m_leagueTitle2);
    file.button("confirmBtnclick", [this] { clickSureCallback(); });
    file.button("closeBtnclick", [this] { removeFromParent(); });
}

bool PVPSeasonRewardBox::init() {
    m_panel = loadDesignerFile(*this, "explore_reward_ccbi");
    if (!m_panel)
        return false;
    for (const auto& button : {m_confirmBtn, m_closeBtn})
        button->setTouchNumber(kBoxButtonTouch);
    // The layout holds the titles of both types, so those of the other type must be hidden.
    for (const auto& [title, type] :
         {std::pair(m_pvpTitle, RwardBoxType::pvp), std::pair(m_pvpTitle2, RwardBoxType::pvp),
          std::pair(m_leagueTitle, RwardBoxType::league), std::pair(m_leagueTitle2, RwardBoxType::league)})
        title->setVisible(type == m_type);
    m_list = create<RowList>(kList, kRow);
    // The rows read `m_rewards` when they are filled, not now, so the vector must stay as long as
    // the count last given to the list.
    m_list->rows<PVPSeasonRewardCell>([this](PVPSeasonRewardCell& row, int index) {
        row.show(m_rewards[static_cast<std::size_t>(index)]);
    });
    addChild(m_list);
    hearReplies(*this);
    return true;
}

// --- contents

void PVPSeasonRewardBox::setRewardInfo(int gold, int gems, const std::map<int, int>& items,
                                       const std::vector<int>& equipIds) {
    std::vector<Reward> rewards = money(gold, gems);
    add(rewards, Thing::item, items);
    add(rewards, Thing::equipment, counted(equipIds));
    showTabelView(std::move(rewards));
}

void PVPSeasonRewardBox::setAckReceiveSeasonAward(const AckReceiveSeasonAward& reply) {
    const auto& before = pvpState().beforeAward;
    // The reply holds the totals after the award, so the gain is the difference from the amounts
    // remembered in `beforeAward`: 500 before and 800 now gives 300. A total of zero or less
    // counts as no gain, and `money` then leaves out the row.
    const auto gain = [](long long now, int before) { return now <= 0 ? 0 : toInt(now - before); };
    setRewardInfo(gain(reply.gold, before.gold), gain(reply.gems, before.gems), counted(reply.itemIds), {});
}

void PVPSeasonRewardBox::setTenTimesAward(const std::vector<S_Lotterry10RewardItem>& rewards, bool canClaim,
                                          std::function<void()> claimed) {
    // The numbers are those of the `type` field in the reward records, so their order must not
    // change. An entry of any other type is skipped.
    enum { kGems = 1, kItem, kGold, kEquipment, kCard };
    int gold = 0, gems = 0;
    std::map<int, int> items, equips, cards;
    for (const S_Lotterry10RewardItem& reward : rewards) {
        if (reward.type == kGold)
            gold = reward.count;
        else if (reward.type == kGems)
            gems = reward.count;
        else if (reward.type == kItem || reward.type == kEquipment || reward.type == kCard)
            (reward.type == kItem   ? items
             : reward.type == kCard ? cards
                                    : equips)
                .emplace(reward.id, reward.count);
    }
    std::vector<Reward> all = money(gold, gems);
    add(all, Thing::item, items);
    add(all, Thing::equipment, equips);
    add(all, Thing::card, cards);
    // From here on the confirm button claims instead of closing, and a tap beside the box closes
    // it.
    m_isOffer = true;
    m_claimed = std::move(claimed);
    m_confirmBtn->setEnabled(canClaim);
    if (!canClaim)
        write(m_pvpTitle2, LocalizedText("ten_draws_chest"));
    showTabelView(std::move(all));
}

// The vector is stored before the list is shown, because the rows are filled from it. The touch
// number is set after `show`, since the table may not exist before the first one.
void PVPSeasonRewardBox::showTabelView(std::vector<Reward> rewards) {
    m_rewards = std::move(rewards);
    m_list->show(static_cast<int>(m_rewards.size()));
    m_list->table()->setTouchNumber(kBoxTouch);  // otherwise the box would take the list's touches
}

// If the box can't be created, nothing is shown and the page stays as it is. Items come with a
// count, but each piece of equipment is one entry: two pieces with the same `configId` are pushed
// twice, and `setRewardInfo` makes them one row with count 2.
void showGained(Node& page, RwardBoxType type, const Gained& gained) {
    constexpr int kOverPage = 10000;
    const auto box = create<PVPSeasonRewardBox>(type);
    if (!box)
        return;
    std::map<int, int> items;
    for (const ItemData& item : gained.items)
        items[item.itemId] = item.count;
    std::vector<int> equips;
    for (const EquipData& equip : gained.equips)
        equips.push_back(static_cast<int>(equip.configId));
    box->setRewardInfo(toInt(gained.gold), toInt(gained.gems), items, equips);
    page.addChild(box, kOverPage);
}

// --- claiming

void PVPSeasonRewardBox::clickSureCallback() {
    // Without an offer nothing is left to claim, so the button only closes the box.
    if (!m_isOffer)
        return removeFromParent();
    // The box is hidden but not removed: it must live until the answer, when `close` runs
    // `m_claimed` and takes it away.
    m_panel->setVisible(false);
    m_list->setVisible(false);
    requestOnce(*this, e_command::claimTenDraws, {}, [this] { close(); });
}

// The box with the reward for ten draws can also be closed by a tap beside it.
void PVPSeasonRewardBox::touchEnded(Touch& touch) {
    // This leaves without `close`, so `m_claimed` isn't called when the player dismisses the offer
    // unclaimed.
    if (m_isOffer && !m_background->boundingBox().contains(touch.point(*this)))
        removeFromParent();
}

void PVPSeasonRewardBox::OnReqTenLotteryRewardCallback(TokenFreeLottery10TimesReward&) {
    close();
}

// The callback runs before the removal, which may destroy the box and the callback with it.
void PVPSeasonRewardBox::close() {
    if (m_claimed)
        m_claimed();
    removeFromParent();
}
