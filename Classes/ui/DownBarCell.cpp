// The box of further functions.
#include "Classes/ui/DownBarCell.h"

#include "Classes/core/GameSceneManager.h"
#include "Classes/core/MailManager.h"
#include "Classes/core/NodeHelpers.h"
#include "Classes/core/Replies.h"
#include "Classes/core/ServerClock.h"
#include "Classes/core/TextHelpers.h"
#include "Classes/ui/DownBar.h"
#include "Classes/ui/Request.h"
#include "engine/settings.h"
#include "engine/touch.h"
#include "share/include/AncientRuinsConfig.h"
#include "share/include/LocaleConfig.h"

namespace {

// Runs a modal box of six buttons, three of which lead to the camp war, the mail and the options.
// `init` sets up touches and replies, loads the layout, and then hangs a lock or badges on the
// first two buttons, which the layout must have filled by then. Entering the camp war takes two
// steps: `enterCampWar` sends the request, and the reply's callback changes the scene. The static
// tests need no box, so other screens can use them too.
constexpr int kTouch = -2147483628, kButtonTouch = -2147483638;
constexpr const char* kNoticed = "ancient_notice_time";

}  // namespace

void DownBarCell::bind(Bindings& file) {
    for (int i = 0; i < 6; ++i)
        file.member(formatText("btn%d", i + 1), m_buttons[i]);
    file.member("background", m_background);
    file.button("callback_1", [this] { enterCampWar(*this); });
    file.button("callback_2", [] { JumpScene(SCENE_MAIL); });
    file.button("callback_3", [] { JumpScene(SCENE_OPTIONS); });
}

bool DownBarCell::init() {
    listenToTouches(kTouch, true);
    hearReplies(*this);
    if (!loadDesignerFile(*this, "downbar_box_ccbi"))
        return false;
    for (const auto& button : m_buttons)
        button->setTouchNumber(kButtonTouch);
    if (should_be_locked(SCENE_CAMP_WAR_ENTRANCE)) {
        if (const auto lock = create_sprite("lock_png")) {
            lock->setPosition(m_buttons[0]->position() + Point{-30, 30});
            addChild(lock, 4);
        }
    } else if (shouldShowAncientTip()) {
        addBadge(*this, m_buttons[0], "N", 11);
    }
    if (shouldShowMailTip())
        addBadge(*this, m_buttons[1], "N", 11);
    return true;
}

// Returns true for a touch outside the box as well, which closes it. The removal may drop the last
// reference, so nothing after it reads a member.
bool DownBarCell::touchBegan(Touch& touch) {
    if (!m_background->boundingBox().contains(touch.point(*this)))
        removeFromParent();
    return true;
}

void DownBarCell::enterCampWar(Node& screen) {
    if (should_be_locked(SCENE_CAMP_WAR_ENTRANCE))
        return ShowLightweightNotification(
            formatText(LocalizedText("ancientRuinsClosedTip"), unlock_level(SCENE_CAMP_WAR_ENTRANCE)));
    // Stored only while the tip is due: an entry outside the opening hours leaves the badge for
    // later that day. It is written before the reply comes, so a failed request counts too.
    if (shouldShowAncientTip()) {
        settings().setInteger(kNoticed, static_cast<int>(serverNow()));
        settings().flush();
    }
    request(screen, e_command::getCampWar);
}

void DownBarCell::OnReqAncientPlayerInfoCallback(AncientRuinsInitCamp&) {
    JumpScene(SCENE_CAMP_WAR_ENTRANCE);
}

bool DownBarCell::ancientBattleOpen() {
    const int hour = localTime(serverNow()).tm_hour;
    const AncientRuinsConfig& config = *AncientRuinsConfig::GetInstance();
    // The start hour is included and the ending hour isn't: 12 and 14 mean 12:00 to 13:59.
    return hour >= config.start_time && hour < config.ending_time;
}

bool DownBarCell::shouldShowAncientTip() {
    // The default 1 is a moment in 1970, so a player without a stored time gets the tip.
    return !should_be_locked(SCENE_CAMP_WAR_ENTRANCE) && ancientBattleOpen() &&
           !IsSameDay(serverNow(), settings().getInteger(kNoticed, 1));
}

bool DownBarCell::shouldShowMailTip() {
    return MailManager::GetInstance()->getHasNewMail();
}
