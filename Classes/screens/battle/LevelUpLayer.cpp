// The level-up after a battle.
#include "Classes/screens/battle/LevelUpLayer.h"

#include <algorithm>

#include "Classes/battle/Battle.h"
#include "Classes/battle/BattleRewards.h"
#include "Classes/core/JNIProxy.h"
#include "Classes/core/NodeHelpers.h"
#include "Classes/core/Sounds.h"
#include "Classes/core/hooks/SocialHooks.h"
#include "Classes/core/state/BattleState.h"
#include "Classes/screens/battle/BattleResultParts.h"
#include "Classes/ui/Effects.h"
#include "share/include/BattleConfigClient.h"
#include "share/include/Numbers.h"
#include "share/include/PlayerLevelConfig.h"
#include "share/include/client_res_config.h"

namespace {

// Shows a level-up in two strands that run side by side. levelIncreaseCallBack fills the bar one
// level at a time and is called again by the bar after each stretch, while celebrate, started by
// the first level passed, brings in the title and the rows. m_isFilled and m_isCelebrated mark the
// ends of the strands; once both are set, the tip appears and a touch leads on instead of
// skipping. showEnd brings both to their final state from any point.
constexpr int kShareLevel = 1, kOverLight = 3;
// Seconds until the first new value appears, between two values, and that each value takes to appear.
constexpr float kFirstRow = 0.8f, kNextRow = 0.1f, kRow = 0.3f;

const PlayerBasicAttributesUpdate& gained() {
    return g_battle_info.result.attr_update;
}

const PlayerLevelConfig& levels() {
    return *PlayerLevelConfig::GetInstance();
}

}  // namespace

void LevelUpLayer::Row::show(int old, int fresh) const {
    write(before, old);
    write(now, fresh);
    if (old != fresh)
        return;
    // Hidden by visibility, not by opacity: reveal and revealNow raise only the opacity, so the
    // arrow of an unchanged row stays away.
    arrow->setVisible(false);
    now->setColor(before->color());
}

void LevelUpLayer::Row::hide() const {
    now->setOpacity(0);
    arrow->setOpacity(0);
}

// Fades the arrow in and lets the new value pop up.
void LevelUpLayer::Row::reveal(float wait) const {
    arrow->runAction(sequence({delay(wait), fadeIn(0.15f)}));
    // The steps of length 0 make the label opaque and small at once; it then grows to 1.35 and
    // settles at 1. With the delay of 0.05 this takes 0.27 seconds, which fits into kRow.
    now->runAction(sequence(
        {delay(wait + 0.05f), fadeIn(0), scaleTo(0, 0.4f), scaleTo(0.12f, 1.35f), scaleTo(0.1f, 1)}));
}

void LevelUpLayer::Row::revealNow() const {
    for (Node* const part : std::initializer_list<Node*>{now, arrow}) {
        // A reveal still waiting or running would otherwise change opacity and scale again after
        // they are set here.
        part->stopAllActions();
        part->setOpacity(255);
    }
    // The pop may have been stopped anywhere between 0.4 and 1.35.
    now->setScale(1);
}

void LevelUpLayer::bind(Bindings& file) {
    // The order must match the enum, because showRows picks rows by it. The layout's names
    // mislead: "strengBefore" is the power row, while strength uses "powerAddBefore".
    constexpr struct {
        const char *before, *now, *arrow;
    } kRows[rows] = {{"levelBefore", "levelNow", "levelArrows"},
                     {"strengBefore", "strengNow", "powerArrows"},
                     {"friendBefore", "friendNow", "friendArrows"},
                     {"bagBefore", "bagNow", "cardArrows"},
                     {"powerAddBefore", "powerAddNow", "powerAddArrows"},
                     {"agileAddBefore", "agileAddNow", "agileAddArrows"},
                     {"intelligeAddBefore", "intelligeAddNow", "intelligeAddArrows"}};
    for (int i = 0; i < rows; ++i) {
        file.member(kRows[i].before, m_rows[i].before);
        file.member(kRows[i].now, m_rows[i].now);
        file.member(kRows[i].arrow, m_rows[i].arrow);
    }
    file.member("title", m_title);
    file.member("levelNum", m_levelNum);
    file.member("background", m_background);
    file.member("bossIco", m_bossIco);
    file.member("rewardAdd", m_rewardAdd);
    file.member("gold_num", m_goldNum);
    file.member("attrribute_num", m_attributeNum);
    file.member("battleName", m_battleName);
    file.member("battleType", m_battleType);
    file.member("skip_tip", m_skipTip);
}

bool LevelUpLayer::init() {
    listenToTouches(0, true);
    // Must come first, since the labels and sprites used below are bound from this layout.
    if (const auto root = readDesignerFile("clearing_the_battle_levelup.xml", this))
        addChild(root);
    showRows();
    // Only the new values and the arrows become transparent; the old values can be seen from the
    // start.
    for (const Row& row : m_rows)
        row.hide();
    // Remembered before the title changes its parent; celebrate and showEnd bring the title back
    // to this point.
    m_titleHome = m_title->position();
    // Inside the layout the title would lie under the boss's card and the light of the "level_up"
    // animation.
    m_title->removeFromParent(false);
    m_title->setVisible(false);
    addChild(m_title, kOverLight);
    writeBattleName(m_battleName, m_battleType);
    const int stars = starsOf(g_battle_info.result);
    write(m_goldNum, goldText(battleGains().gold, stars));
    write(m_attributeNum, battleGains().exp);
    write(m_rewardAdd, starBonusText(stars));
    showStageBoss(*this, m_bossIco);

    m_bar = create<LevelProgressBar>(Size{431, 10},
                                     client_res_config::GetInstance()->FindByKey("happylevelupgreent_png"));
    m_bar->setPosition(m_background->position() + Point{4, -1});
    // Set before the first call below, because the bar uses it to ask for the next stretch. That
    // first call starts the chain.
    m_bar->setBarCallBack([this] { levelIncreaseCallBack(); });
    addChild(m_bar, 1);
    m_exp = std::max(0, battleGains().before.exp);
    levelIncreaseCallBack();
    return true;
}

void LevelUpLayer::showRows() {
    const MyPlayerInfo& player = battleGains().before;
    const int before = levels().GetPlayerLevel(player.exp), now = levels().GetPlayerLevel(gained().exp);
    const BattleConfigStruct* const battle =
        BattleConfigClient::GetInstance()->FindBattle(g_selected_battle_id);
    m_rows[level].show(before, now);
    // The stage's need_power is taken off the old power before the comparison. The subtraction
    // runs in 64 bits, so it can't overflow before toInt.
    m_rows[power].show(toInt(std::int64_t{player.power} - (battle ? battle->need_power : 0)), gained().power);
    m_rows[friends].show(levels().GetLevelFriendMaxCount(before), levels().GetLevelFriendMaxCount(now));
    m_rows[bag].show(player.cardBagSize, gained().cardBagSize);
    // Stands in for a level without a config entry, so the rows below needn't check for null.
    const S_PlayerLevelUp none, *old = levels().GetPlayerLevelConfig(before),
                                *fresh = levels().GetPlayerLevelConfig(now);
    old = old ? old : &none;
    fresh = fresh ? fresh : &none;
    m_rows[strength].show(old->add_strength, fresh->add_strength);
    m_rows[agile].show(old->add_agile, fresh->add_agile);
    m_rows[wisdom].show(old->add_wisdom, fresh->add_wisdom);
    write(m_levelNum, before);
    // The level that levelIncreaseCallBack compares with; starting at the old one keeps its first
    // call from celebrating.
    m_shownLevel = before;
}

void LevelUpLayer::showLevel(int reached) {
    m_shownLevel = reached;
    write(m_levelNum, reached);
    // The row's new value follows the bar level by level, replacing the final level that showRows
    // wrote.
    write(m_rows[level].now, reached);
}

void LevelUpLayer::celebrate() {
    // Several levels may be passed and finishFilling calls this too, but sound and animation must
    // start only once.
    if (std::exchange(m_hasRisen, true))
        return;
    playSound(kLevelUpSound);
    // The title appears large in the middle, then moves to its place.
    constexpr Point middle{320, 620};
    showAnimation(*this, "level_up", middle);
    m_title->setVisible(true);
    m_title->setPosition(middle);
    m_title->setScale(0.4f);
    m_title->runAction(
        sequence({scaleTo(0.12f, 2.6f), scaleTo(0.1f, 2.2f), delay(0.4f),
                  together({easeOut(moveTo(0.25f, m_titleHome), 2), easeOut(scaleTo(0.25f, 1), 2)})}));
    float wait = kFirstRow;
    for (const Row& row : m_rows) {
        row.reveal(wait);
        wait += kNextRow;
    }
    // Seven rows start at 0.8 to 1.4 seconds and wait ends at 1.5, so the timer fires at 1.8, when
    // the last row has settled. After a skip it merely sets again what showEnd has set.
    after(wait + kRow, [this] {
        m_isCelebrated = true;
        showSkipTip();
    });
}

// Skips the animation: shows the title in its place, all new values and the filled bar.
void LevelUpLayer::showEnd() {
    // Setting the flag here also keeps the celebrate call inside finishFilling from sending the
    // title back to the middle.
    if (!std::exchange(m_hasRisen, true)) {
        playSound(kLevelUpSound);
        showAnimation(*this, "level_up", m_titleHome);
    }
    m_title->stopAllActions();
    m_title->setVisible(true);
    m_title->setPosition(m_titleHome);
    m_title->setScale(1);
    for (const Row& row : m_rows)
        row.revealNow();
    // Set before finishFilling, whose call of showSkipTip needs both flags.
    m_isCelebrated = true;
    finishFilling();
}

// Both strands call this at their end, and the later one makes the tip appear.
void LevelUpLayer::showSkipTip() {
    if (m_isFilled && m_isCelebrated)
        m_skipTip->setVisible(true);
}

// Fills the bar to the end of the level or to the new experience, whichever comes first.
void LevelUpLayer::levelIncreaseCallBack() {
    // m_exp is the end of the stretch just filled, or the old experience at the first call.
    const int now = levels().GetPlayerLevel(m_exp), left = toInt(std::int64_t{gained().exp} - m_exp);
    const int inside = levels().GetLevelCurExp(m_exp), span = levels().GetLevelMaxExp(now);
    if (now > m_shownLevel) {
        showLevel(now);
        celebrate();
        JNIProxy::levelUp(now);
    }
    if (left <= 0 || span <= 0 || levels().isHighest(now))
        return finishFilling();
    // With 80 of 100 in the level and 50 left, the step is 20; the next call starts the new level
    // at 0 with 30 left. A step of at least 1 makes sure that the chain comes to an end.
    const int step = std::min(left, std::max(1, span - inside));
    m_exp += step;
    m_bar->runIncreaseAction(static_cast<unsigned>(inside), static_cast<unsigned>(span),
                             static_cast<unsigned>(inside + step));
}

void LevelUpLayer::finishFilling() {
    const int now = levels().GetPlayerLevel(gained().exp);
    // A fill still running must stop before the final value is set, or it would move the bar away
    // from it.
    StopAllAction_recursion(m_bar);
    showExperience(*m_bar, gained().exp);
    showLevel(now);
    // Starts the celebration if the bar passed no new level on its way; otherwise it returns at
    // once.
    celebrate();
    m_isFilled = true;
    showSkipTip();
}

void LevelUpLayer::touchEnded(Touch&) {
    if (!m_isFilled || !m_isCelebrated)
        return showEnd();
    // If share returns true, this touch is used up and the next one closes the screen. If it
    // returns false, the same touch goes on to levelUpFinished.
    if (!m_hasAskedToShare && socialHooks().share(kShareLevel, m_shownLevel, ""))
        m_hasAskedToShare = true;
    else if (const auto finished = battleState().levelUpFinished)
        finished();
}
