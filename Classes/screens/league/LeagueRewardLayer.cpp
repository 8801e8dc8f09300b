// The page of the league's rewards.
#include "Classes/screens/league/LeagueRewardLayer.h"

#include <algorithm>

#include "Classes/core/TeamManager.h"
#include "Classes/core/state/LeagueState.h"
#include "Classes/ui/BagRoom.h"
#include "Classes/ui/HeadPlace.h"
#include "Classes/ui/PVPSeasonRewardBox.h"
#include "Classes/ui/PopBox.h"
#include "Classes/ui/Screen.h"
#include "Classes/ui/Things.h"
#include "share/include/LeagureRewardConfig.h"

namespace {

// Fills the page of rewards: seven rows for the places, each with the prizes the reward table
// gives, and above them the prize the player can take. On entering, the page draws what
// leagueState() already holds and asks for the awards; the answer draws the texts and the button
// again. Taking the prize sends the id of the award with the highest season, and the reply opens a
// box and asks for the list once more. Rounds count up to the champion's 6 while rows count down
// from him, so the code converts one to the other with 6 minus the value.
const Rect kList{43, 258, 594, 659};
constexpr Size kRow{580, 212};
constexpr int kTiers = 7, kBestRound = 6;
constexpr int kOverPage = 10000;

struct Prize {
    Ref<Node> picture;
    int count;
};

// Gear and plans are drawn at random when they are paid out, so only their colour is known.
std::vector<Prize> prizesOf(const S_LeagureReward& reward) {
    std::vector<Prize> prizes{{pictureOf(Thing::gems), reward.token}, {pictureOf(Thing::gold), reward.gold}};
    for (const ItemData& item : reward.items)
        prizes.push_back({pictureOf(Thing::item, item.itemId), item.count});
    // Only the first entry spells out its type and the others take it over, so the first must stay
    // a std::pair.
    for (const auto& [file, some] : {std::pair("any_gear_5.png", &reward.orange),
                                     {"any_gear_4.png", &reward.purple},
                                     {"any_gear_3.png", &reward.blue},
                                     {"any_plan_5.png", &reward.orangePath},
                                     {"any_plan_4.png", &reward.purplePath}})
        if (some->count > 0)
            prizes.push_back({Sprite::fromFile(file), some->count});
    // Gems, gold and items are added above unchecked. This drops what has no picture or no
    // positive count, and layOut relies on it when it uses each picture.
    std::erase_if(prizes, [](const Prize& prize) { return !prize.picture || prize.count <= 0; });
    return prizes;
}

// Lays the prizes out side by side, centred.
void layOut(Node& row, const std::vector<Prize>& prizes) {
    constexpr float kWidth = 512, kWidest = 72, kSize = 0.46f, kBelow = -44;
    row.removeAllChildren();
    const auto count = static_cast<float>(prizes.size());
    // Seven prizes keep the widest step of 72 and start at x = -216; eight get 512 / 8 = 64 and
    // start at -224. The lower bound of 1 avoids a division by zero for an empty list.
    const float step = std::min(kWidest, kWidth / std::max(1.0f, count));
    float x = -step * (count - 1) / 2;
    for (const Prize& prize : prizes) {
        prize.picture->setPosition(x, 0);
        prize.picture->setScale(kSize);
        row.addChild(prize.picture);
        // The number gets 4 less than the step as its width and is set to shrink, so that a long
        // one keeps clear of its neighbour.
        const auto number =
            TextLabel::make(TransformNumberIntoDigit(prize.count), "Helvetica-Bold", 18, {step - 4, 0});
        number->setFit(engine::Fit::shrink);
        number->setOutline({0x1d, 0x0f, 0x07}, 2);
        number->setPosition(x, kBelow);
        row.addChild(number);
        x += step;
    }
}

class Rules : public ModalLayer, public DesignerOwner {
public:
    bool init() override { return loadDesignerFile(*this, "pvp_reward_rule_ccbi") != nullptr; }
    void bind(Bindings& file) override {
        file.member("ruleReturnButton", m_close);
        file.button("ruleReturnCallBack", [this] { removeFromParent(); });
        // Waits for the loaded file, because m_close has to point to the button by then.
        file.loaded([this](Node&) { m_close->setTouchNumber(kBoxButtonTouch); });
    }

private:
    Ref<ControlButton> m_close;
};

// The award of the latest season; null if there is none to take.
const LeagureAward* latestAward() {
    // The result points into this list, so use it at once: after a new answer it may dangle. If
    // two awards share the highest season, the first one counts.
    const auto& awards = leagueState().awards;
    const auto latest = std::ranges::max_element(awards, {}, &LeagureAward::season);
    return latest == awards.end() ? nullptr : &*latest;
}

// Counts the pieces of gear and plans in an award, for the check of free room. Counts of 2, 0, 1,
// -1 and 0 give 3, since a negative count adds nothing. An award without a table entry counts as
// one piece.
std::size_t equipsIn(const LeagureAward& award) {
    const auto* const reward = CLeagureRewardConfig::GetInstance()->GetLeagureReward(award.round);
    if (!reward)
        return 1;
    int count = 0;
    for (const LeagueEquipReward* const equips :
         {&reward->blue, &reward->purple, &reward->orange, &reward->purplePath, &reward->orangePath})
        count += std::max(0, equips->count);
    return static_cast<std::size_t>(count);
}

}  // namespace

// Row 0 takes the reward of round 6 and badge7.png, row 6 that of round 0 and badge1.png. A round
// without a table entry leaves the row's prizes empty.
void LeagueRewardItem::show(int index) {
    setText("title", LocalizedText(formatText("league_reward_title_%d", index)));
    setText("rank", LocalizedText(formatText("league_reward_rank_%d", index)));
    if (auto* const badge = part<Sprite>("icon"))
        badge->setFile(formatText("badge%d.png", kTiers - index));
    const auto* const reward = CLeagureRewardConfig::GetInstance()->GetLeagureReward(kBestRound - index);
    if (Node* const prizes = part("prizes"))
        layOut(*prizes, reward ? prizesOf(*reward) : std::vector<Prize>());
}

void LeagueRewardLayer::bind(Bindings& file) {
    file.member("rewardTitle", m_rewardTitle);
    file.member("rewardInfo", m_rewardInfo);
    file.member("rewardIcon", m_rewardIcon);
    file.member("rewardButton", m_rewardButton);
    file.button("OnBackButtonClicked", leadBack(SCENE_LEAGUE));
    file.button("getRewardCallBack", [this] { getRewardButtonCallBack(); });
    file.button("ruleButtonCallBack", [this] {
        if (const auto rules = create<Rules>())
            addChild(rules, kOverPage);
    });
}

bool LeagueRewardLayer::init() {
    addBackground(*this);
    if (const auto root = loadDesignerFile(*this, "pvp_reward_ccbi"))
        root->setZ(1);
    const auto list = create<RowList>(kList, kRow);
    // The way to fill a row is set before show() asks for the seven rows.
    list->rows<LeagueRewardItem>([](LeagueRewardItem& row, int index) { row.show(index); });
    addChild(list);
    list->show(kTiers);
    if (const CardData* const leader = leaderOf(g_team_manager.getNowTeam()))
        addHead(m_rewardIcon, static_cast<int>(leader->configId), static_cast<int>(leader->star));
    hearReplies(*this);
    return true;
}

void LeagueRewardLayer::onEnter() {
    Layer::onEnter();
    updateRewardInfo();
    ask(*this, e_command::getLeagueAwards);
}

void LeagueRewardLayer::updateRewardInfo() {
    const LeagureAward* const award = latestAward();
    // Keeps the number in the text's key between 0 and 6: round 4 gives title 2. Another round
    // leaves the title blank, but the button still works, as it depends only on the award.
    const bool isKnown = award && award->round >= 0 && award->round <= kBestRound;
    const std::string place =
        isKnown ? LocalizedText(formatText("league_reward_title_%d", kBestRound - award->round)) : " ";
    write(m_rewardTitle, place);
    // Until the server has answered, a missing award gives a blank text, so the page doesn't claim
    // too early that there is no prize.
    write(m_rewardInfo, award          ? LocalizedText("this_season_reward")
                        : m_isAnswered ? LocalizedText("none_season_reward")
                                       : " ");
    m_rewardButton->setEnabled(award != nullptr);
}

// --- the prize

void LeagueRewardLayer::getRewardButtonCallBack() {
    const LeagureAward* const award = latestAward();
    if (!award)
        return;
    // The room is checked before anything is sent, and the same count goes along with the request.
    const Room room{.equips = equipsIn(*award)};
    if (lacksRoom(*this, room))
        return;
    requestOnce(*this, e_command::claimLeagueAward,
                ReqLeagureAward{.awardId = static_cast<std::uint32_t>(award->awardId)},
                {.question = {e_command::getLeagueAwards},
                 .show = [this](const Gained& prize) { showGained(*this, RwardBoxType::league, prize); },
                 .room = room},
                {});
}

void LeagueRewardLayer::OnGetLeagueRewardCallback(AckLeagureAward& reply) {
    showRewardBox(reply);
    updateRewardInfo();
    // The new list replaces the one that may still hold the award just taken.
    ask(*this, e_command::getLeagueAwards);
}

void LeagueRewardLayer::showRewardBox(const AckLeagureAward& reply) {
    const auto box = create<PVPSeasonRewardBox>(RwardBoxType::league);
    if (!box)
        return;
    std::vector<int> equips;
    for (const EquipData& equip : reply.equips)
        equips.push_back(static_cast<int>(equip.configId));
    // Gold, gems and items come from the stored gain and only the gear from the reply, so the gain
    // must be stored before this runs.
    const LeagueGain& gain = leagueState().gain;
    box->setRewardInfo(gain.gold, gain.gems, gain.items, equips);
    addChild(box, kOverPage);
}
