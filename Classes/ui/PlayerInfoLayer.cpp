// The player's bar at the top of framed screens.
#include "Classes/ui/PlayerInfoLayer.h"

#include <algorithm>

#include "Classes/core/CountDown.h"
#include "Classes/core/hooks/LoginHooks.h"
#include "Classes/core/state/StoreState.h"
#include "Classes/ui/Screen.h"
#include "engine/touch.h"
#include "share/include/GlobalConfig.h"
#include "share/include/InitialPlayerConfig.h"
#include "share/include/PlayerLevelConfig.h"
#include "share/include/VIPConfig.h"

namespace {

// Shows the values of the global `g_my_player_info` in a bar and opens a box with the details when
// the bar's area is touched. On entering, `setPlayerInfo` writes the name, the level's progress
// and the limited power; `update` then keeps power, gold, gems, VIP level and level current. The
// details are filled by `updatePopInfo` just before they open. Both `setPlayerInfo` and `update`
// also write back into the global player, so other code that reads it sees their results.
const Rect kTouched{0, 998, 505, 138};

// Fills a bar with `part` of `whole`. If `whole` is 0, the bar is empty.
void fill(Sprite& bar, float part, float whole) {
    bar.setScaleX(whole > 0 ? std::clamp(part / whole, 0.0f, 1.0f) : 0);
}

int levelOf(const MyPlayerInfo& player) {
    return PlayerLevelConfig::GetInstance()->GetPlayerLevel(player.exp);
}

}  // namespace

void PlayerInfoLayer::bind(Bindings& file) {
    file.member("CCLabelName", m_name);
    file.member("CCLabelLevel", m_level);
    file.member("CCLabelPower", m_power);
    file.member("CCLabelExperience", m_experience);
    file.member("CCLabelGold", m_gold);
    file.member("CCLabelMoney", m_money);
    file.member("expBar", m_expBar);
    file.member("strengBar", m_strengBar);
    file.member("progressBarMask", m_progressBarMask);
    file.member("leaderText", m_leaderText);
    file.member("leaderNum", m_leaderNum);
    file.member("vipLevel", m_vipLevel);
    file.member("changeNameBtn", m_changeNameBtn);
    file.button("vipCallBack", leadTo(SCENE_VIP));
    file.button("changeNameCallback", [this] { rename(); });
}

bool PlayerInfoLayer::init() {
    listenToTouches(1, true);
    loadDesignerFile(*this, "topbar_ccbi");
    m_changeNameBtn->setTouchNumber(-1);
    m_progressBarMask->setZ(1);
    // The layout contains these two labels, but the bar doesn't use them.
    for (const auto& label : {m_leaderText, m_leaderNum})
        label->setVisible(false);
    return true;
}

void PlayerInfoLayer::onEnter() {
    Layer::onEnter();
    // The details are created on the first entry and kept for later ones. They must exist before
    // `setPlayerInfo` and `update` run, because both write into them.
    if (!m_details) {
        m_details = create<PlayerInfoPopBox>([this] { rename(); });
        m_details->setPositionY(-30);
        addChild(m_details, 10);
    }
    // If the bar was left with the details open, they are closed on return.
    m_details->setIsShowing(false);
    setPlayerInfo();
    m_changeNameBtn->setVisible(g_canChangeName);
    startUpdates();
    // Fills the bar at once instead of waiting for the first regular update.
    update(0);
}

void PlayerInfoLayer::rename() {
    // The bar may be gone by the time the name has been changed, so the callback holds it weakly
    // and does nothing then. Otherwise it shows the new name, and the button stays only while
    // `g_canChangeName` is set.
    loginHooks().openRename(parent(), [bar = Weak<PlayerInfoLayer>(this)] {
        if (!bar)
            return;
        write(bar->m_name, g_my_player_info.name);
        bar->m_changeNameBtn->setVisible(g_canChangeName);
    });
}

void PlayerInfoLayer::setPlayerInfo() {
    MyPlayerInfo& player = g_my_player_info;
    const PlayerLevelConfig& levels = *PlayerLevelConfig::GetInstance();
    const int mostPower = GlobalConfig::GetInstance()->FindByKeyAsInt("power_max");
    // The level is derived from the experience and stored, since `updatePopInfo` reads
    // `player.level` for its table lookups.
    player.level = levelOf(player);
    // If the configured limit is zero or less, the power is left as it is; otherwise the minimum
    // would wipe it out.
    if (mostPower > 0)
        player.power = std::min(player.power, mostPower);

    write(m_name, player.name);
    const bool isTop = levels.isHighest(player.level);
    // The highest level has no next one to fill up for, so the bar gets 1 of 1 and is full.
    fill(*m_expBar, isTop ? 1 : static_cast<float>(levels.GetLevelCurExp(player.exp)),
         isTop ? 1 : static_cast<float>(levels.GetLevelMaxExp(player.level)));
    // The label `m_experience` shows power against `power_max`. In the bar itself, experience
    // appears only as the length of `m_expBar`.
    write(m_experience, formatText("%d/%d", player.power, mostPower));
    m_details->setCurrentPower(formatText("%d", player.power));
}

void PlayerInfoLayer::update(float) {
    MyPlayerInfo& player = g_my_player_info;
    const int cap = InitialPlayerConfig::GetInstance()->GetPower();
    // The count-down keeps the current power; it is limited to the cap and copied into the player,
    // where `updatePopInfo` reads it.
    player.power = std::min(CountDown::GetInstance()->get_player_power(), cap);
    fill(*m_strengBar, static_cast<float>(player.power), static_cast<float>(cap));
    write(m_power, formatText("%d/%d", player.power, cap));
    write(m_gold, TransformNumberIntoDigit(player.gold));
    write(m_money, TransformNumberIntoDigit(player.gems));
    write(m_vipLevel, formatText("%d", VIPConfig::GetInstance()->GetLevel(player.vipExp)));
    write(m_level, formatText("%d", levelOf(player)));
    const int seconds = CountDown::GetInstance()->get_up_need_time();
    // At full power there is nothing to wait for, and the empty text makes the box hide the label.
    // Otherwise 125 seconds become "02 : 05".
    m_details->setRecoverTime(player.power == cap ? ""
                                                  : formatText("%02d : %02d", seconds / 60, seconds % 60));
}

void PlayerInfoLayer::updatePopInfo() {
    const MyPlayerInfo& player = g_my_player_info;
    const PlayerLevelConfig& levels = *PlayerLevelConfig::GetInstance();
    const int gained = levels.GetLevelCurExp(player.exp);
    const auto number = [](long long value) { return formatText("%d", value); };
    m_details->setCurrentExperience(number(gained));
    // What is missing to the next level: 500 for the level with 380 gained leaves 120. The
    // subtraction is done in `long long` so that it can't overflow an `int`. A negative result
    // becomes 0, and so does the highest level, which has no next one.
    const long long missing = static_cast<long long>(levels.GetLevelMaxExp(player.level)) - gained;
    m_details->setNeedExperience(number(levels.isHighest(player.level) ? 0 : std::max(0LL, missing)));
    m_details->setCurrentPower(number(player.power));
    // If the table has no row for the level, the three bonus texts keep what they showed before.
    if (const S_PlayerLevelUp* const row = levels.GetPlayerLevelConfig(player.level)) {
        m_details->setPowerAdd(number(row->add_strength));
        m_details->setAgileAdd(number(row->add_agile));
        m_details->setIntelligenceAdd(number(row->add_wisdom));
    }
    m_details->setPlayerGold(number(player.gold));
    m_details->setPlayerDiamond(number(player.gems));
    m_details->setLastDay(g_monthBuyLastDay);
    m_details->setId(player.playerId);
    m_details->setPlayerLevel(number(player.level));
    m_details->setPlayerName(player.name);
}

bool PlayerInfoLayer::isHit(const Touch& touch) const {
    return kTouched.contains(touch.point(*this));
}

bool PlayerInfoLayer::touchBegan(Touch& touch) {
    if (!isHit(touch))
        return false;
    // Filled before it is shown, so that the box never opens with old values. While it is open,
    // `update` refreshes only the recovery time in it.
    updatePopInfo();
    m_details->setIsShowing(true);
    return true;
}
