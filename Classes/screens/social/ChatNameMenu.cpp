// The menu that a tap on a name in the chat opens.
#include "Classes/screens/social/ChatNameMenu.h"

#include <algorithm>

#include "Classes/core/Friends.h"
#include "Classes/core/Lander.h"
#include "Classes/core/state/FriendState.h"
#include "Classes/screens/social/ChatHelper.h"
#include "Classes/ui/Screen.h"
#include "engine/touch.h"

// Hangs a small menu on the chat row whose name was tapped and runs the chosen action for the
// player in chatState().selectId, which must be set by then. Showing the menu raises its row above
// the others, and hiding it lowers the row again. Each action hides the menu first, then opens the
// input, sends a friend request or leads to the battle page.
void ChatNameMenu::bind(Bindings& file) {
    file.member("pmButton", m_pmButton);
    file.member("addButton", m_addButton);
    file.member("pkButton", m_pkButton);
    file.member("threeButton", m_threeButton);
    file.member("threeButtonLayer", m_threeButtonLayer);
    file.button("PMButtonCallBack", [this] {
        hide();
        if (write)
            write();
    });
    file.button("AddButtonCallBack", [this] { addFriend(); });
    file.button("PKButtonCallBack", [this] { fight(); });
}

bool ChatNameMenu::init() {
    return loadDesignerFile(*this, "three_button_ccb") != nullptr;
}

void ChatNameMenu::showAt(ChatMessageCell& row) {
    // Takes the menu off its earlier row and puts that row back to z 0 before the new one is
    // raised.
    hide();
    row.setZ(1);
    row.addChild(this, 1);
    const float button = m_pmButton->contentSize().height;
    // The largest x at which the menu still fits in the row. With a row of 500 and a menu of 180
    // it is 320, so a name that ends at 400 gets its menu at 320.
    const float room = row.contentSize().width - m_threeButton->contentSize().width;
    setPosition(std::min(row.nameWidth(), room), row.contentSize().height - 24 - button);
}

void ChatNameMenu::hide() {
    if (!parent())
        return;
    // Must come before the removal, after which the row can't be reached through parent().
    parent()->setZ(0);
    removeFromParent();
}

bool ChatNameMenu::contains(const Touch& touch) const {
    // The touch is converted to the menu's own coordinates, so the rectangle starts at the origin.
    return Rect({}, m_threeButton->contentSize()).contains(touch.point(*m_threeButton));
}

void ChatNameMenu::addFriend() {
    hide();
    const auto id = static_cast<std::uint32_t>(chatState().selectId);
    if (isFriend(id))
        return ShowLightweightNotification(LocalizedText("already_friend_tip"));
    if (!SocketClient::GetInstance()->isOpen())
        return g_lander.askToConnectAgain();
    ChatHelper::befriend(id);
    ShowLightweightNotification(LocalizedText("add_friend_tip"));
}

void ChatNameMenu::fight() {
    hide();
    // The id is copied now, so a later change of selectId doesn't change the opponent.
    GameSceneManager::SharedGameSceneManager()->lookAside(SCENE_FRIEND_BATTLE, [id = chatState().selectId] {
        friendState().battlePlayerId = id;
        friendState().battleType = DUEL_STRANGER;
    });
}
