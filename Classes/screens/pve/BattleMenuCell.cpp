// A row of the list of stages.
#include "Classes/screens/pve/BattleMenuCell.h"

#include "Classes/ui/Screen.h"
#include "Classes/ui/StageChances.h"
#include "Classes/ui/SuperCard.h"

namespace {

// Fills a row that shows either a stage or the reward for stars, and that can switch between the
// two. Both layouts are children of the cell, and each show method first makes the right one
// visible. A stage's state is put together from the player's finished battles, his level and his
// remaining chances.
constexpr Color kPassed{0, 128, 0}, kNew{0xb3, 0x38, 0x0f};

}  // namespace

void BattleMenuCell::showLayout(bool isReward) {
    // Without a reward layout, m_reward matches no child: a stage then shows all children, a
    // reward none.
    for (const Ref<Node>& layout : children())
        layout->setVisible(isReward == (layout == m_reward));
}

// --- a stage

void BattleMenuCell::showStage(const BattleConfigStruct& stage) {
    showLayout(false);
    const PveState& pve = pveState();
    const bool isPassed = pve.finishedBattles.contains(stage.id);
    setText("battleName", stage.name);
    setText("noOpen", LocalizedText(isPassed ? "levelpassed" : "newlevel"), isPassed ? kPassed : kNew);
    // A stage that isn't passed counts as 0 stars, which hides all three; with 2, star_1 and
    // star_2 are shown.
    const int stars = isPassed ? pve.getBattleStar(stage.id) : 0;
    for (int star = 1; star <= 3; ++star)
        setShown(formatText("star_%d", star), star <= stars);
    setText("power", std::to_string(stage.need_power));
    setShown("open_level", g_my_player_info.level < stage.need_level);
    setText("open_level", formatText("%d%s", stage.need_level, LocalizedText("jikaiqi")));
    showHead(stage);
    showChances(stage);
}

void BattleMenuCell::showHead(const BattleConfigStruct& stage) {
    // The head of the stage shown before would otherwise stay on top of the new picture.
    if (m_head)
        m_head->removeFromParent();
    auto* const place = part<Sprite>("headPic");
    if (!place)
        return;
    // The test for an empty list also guards the calls of front() below.
    if (stage.battle_type == kActivityStages || stage.bosses.empty()) {
        place->setFile(stage.iconName);
        return;
    }
    m_head = SuperCard::CreateHead(stage.bosses.front().id, stage.bosses.front().star);
    if (!m_head)
        return;
    m_head->setPosition(place->contentSize().width / 2, place->contentSize().height / 2);
    place->addChild(m_head);
}

void BattleMenuCell::showChances(const BattleConfigStruct& stage) {
    const StageChances chances = chancesOn(stage);
    const bool hasFights = chances.isLimited && !chances.isUsedUp();
    for (const char* part : {"text1", "countNum"})
        setShown(part, hasFights);
    for (const char* part : {"resetText1", "resetNum"})
        setShown(part, chances.isUsedUp());
    setShown("text2", chances.isLimited);
    // Used up with 2 resets left, the row shows the 2 without this notice; with 0 left, it shows
    // both the 0 and the notice.
    setShown("untilTomorrow", chances.isUsedUp() && chances.resets == 0);
    setText("countNum", std::to_string(chances.fights));
    setText("resetNum", std::to_string(chances.resets));
}

// --- the reward

void BattleMenuCell::showReward(int gems, bool isReady) {
    enum { kGems = 1, kReady, kNotYet };
    // Loaded at the first reward only, and before showLayout, which needs m_reward to tell the
    // layouts apart. After a failure the next call tries again.
    if (!m_reward)
        m_reward = loadDesignerFile(*this, "threestar_reward_ccbi");
    showLayout(true);
    if (!m_reward)
        return;
    write(m_reward->child<Label>(kGems), std::to_string(gems));
    for (const auto& [tag, isShown] : {std::pair(kReady, isReady), std::pair(kNotYet, !isReady)})
        if (Node* const sign = m_reward->childByTag(tag))
            sign->setVisible(isShown);
}
