// The list of friends.
#include "Classes/screens/social/MyFriendMenu.h"

#include "Classes/core/Friends.h"
#include "Classes/core/ServerRecord.h"
#include "Classes/core/state/FriendState.h"
#include "Classes/screens/social/FriendPower.h"
#include "Classes/screens/social/PersonRow.h"
#include "Classes/ui/LightweightNotification.h"
#include "Classes/ui/Screen.h"

namespace {

// Sorts the friends by last login, newest first. Friends of whom only the id is known come last.
IdList sortedFriends() {
    // Sorts a copy, so the shared list keeps its order.
    std::vector<FriendDetail> friends = g_friendList.friends;
    // Stable, so friends with equal login times keep their order from call to call. Otherwise
    // showFriends could take an unchanged list for a new one.
    std::ranges::stable_sort(friends, std::greater(), &FriendDetail::lastLoginTime);
    IdList ids;
    for (const FriendDetail& one : friends)
        ids.push_back(one.playerId);
    ids.insert(ids.end(), g_friendList.idList.begin(), g_friendList.idList.end());
    return ids;
}

// Shows one of three buttons, which share a place: take power, power sent, send power. Shows none if `one` is
// null: only the friend's id is known.
void showPowerButton(PersonRow& row, const FriendDetail* one) {
    const RemainGiveReceiveFriendPowerCount& left = g_giveAndRecivePowerInfo;
    // Taking comes first, but only while the player can still accept power. Once receiveCount is
    // 0, a friend whose power is waiting gets one of the other two buttons instead.
    const bool canTake = one && one->powerWaiting && !one->powerAccepted && left.receiveCount > 0;
    const bool isGiven = one && !canTake && one->powerGiven;
    row.setShown("receivePowerBtn", canTake);
    row.setShown("hasSendBtn", isGiven);
    row.setShown("sendPowerBtn", one && !canTake && !isGiven);
    // When nothing is left to give, the button stays in sight but can't be pressed.
    if (auto* const give = row.part<ControlButton>("sendPowerBtn"))
        give->setEnabled(left.giveCount > 0);
}

void challenge(std::uint32_t friendId) {
    // The opponent is set in the function handed to lookAside; friendId is captured by value, so
    // it doesn't depend on the row or this call.
    GameSceneManager::SharedGameSceneManager()->lookAside(SCENE_FRIEND_BATTLE, [friendId] {
        friendState().battleType = DUEL_FRIEND;
        friendState().battlePlayerId = static_cast<int>(friendId);
    });
}

}  // namespace

void MyFriendMenu::bind(Bindings& file) {
    m_signs.bind(file, "pageLable");
    file.member("percentLabel", m_percentLabel);
    file.member("hint", m_hint);
    file.button("addCallback", leadTo(SCENE_ADD_FRIEND));
    file.button("returnCallback", leadTo(SCENE_HOME));
    file.button("demandcallback", leadTo(SCENE_FRIEND_WISHES));
}

bool MyFriendMenu::init() {
    addBackground(*this);
    loadDesignerFile(*this, "myfriend_ccbi");
    m_list = create<PagedList>(friendState().page, Point{30, 228}, Size{10, 0});
    m_list->setSigns(m_signs);
    const auto give = [this](std::uint32_t friendId) { sendPower(*this, friendId); };
    // Checks for room before anything is sent. Without room the player gets a notification and the
    // power stays with the friend's row.
    const auto take = [this](std::uint32_t friendId) {
        if (hasRoomForPower())
            receivePower(*this, friendId);
        else
            ShowLightweightNotification(LocalizedText("acceptPowerWaring"));
    };
    m_list->rows<PersonRow>(
        [this](PersonRow& row, int index) {
            // Looked up each time a row is filled, so a plain refresh shows changed details. The
            // result is null for a friend of whom only the id is known, and both calls below
            // accept that.
            const FriendDetail* const one = findFriend(m_friends[index]);
            row.show(m_friends[index], one);
            showPowerButton(row, one);
        },
        "myfriend_iteam_ccbi",
        PersonRow::Buttons{{"headCallback", {}},
                           {"hasSendBtnClick", {}},
                           {"sendPowerBtnClick", give},
                           {"receivePowerBtnClick", take},
                           {"battlecallback", challenge}});
    m_list->touched = [this](int index) {
        // Set before the jump, so that the friend's page finds whom to show.
        friendState().selectedId = m_friends[index];
        JumpScene(SCENE_FRIEND_INFO);
    };
    addChild(m_list, -1);
    hearReplies(*this);
    // Shows the friends known so far; onEnter then asks for the current list, and its reply calls
    // showFriends again.
    showFriends();
    return true;
}

void MyFriendMenu::onEnter() {
    Layer::onEnter();
    // The function stays in the shared state and may outlive this menu, hence the weak reference.
    friendState().powerCame = [menu = Weak(this)] {
        if (menu)
            menu->m_list->refresh();
    };
    askForFriends(*this);
    ServerRecord* const records = ServerRecord::GetInstance();
    if (records->getIntegerForKey("friend_gift_tutorial_played") == 0) {
        // Marked before the jump: coming back runs onEnter again, which would otherwise start the
        // tutorial once more.
        records->setIntegerForKey("friend_gift_tutorial_played", 1);
        JumpScene(SCENE_FRIEND_GIFT_TUTORIAL);
    }
}

void MyFriendMenu::showFriends() {
    write(m_percentLabel, friendCountText());
    // Depends only on friends with details; a list of bare ids leaves the hint hidden.
    m_hint->setVisible(!g_friendList.friends.empty());
    IdList friends = sortedFriends();
    // If the order is unchanged, the existing rows are only filled again. A new order or number of
    // friends, or a list without a table yet, needs the refresh with a count below.
    if (m_list->table() && friends == m_friends)
        return m_list->refresh();
    // m_friends must be replaced before the refresh, since filling a row reads its id from there
    // by index.
    m_friends = std::move(friends);
    m_list->refresh(static_cast<int>(m_friends.size()));
}

void MyFriendMenu::OnGivePowerToFriendCallback(GivePowerToFriendResult& reply) {
    showNews(toastTextOf(reply), reply.friend_.playerId);
}

void MyFriendMenu::OnAcceptPowerFromFriendCallback(ReceivePowerFromFriendResult& reply) {
    showNews(toastTextOf(reply), reply.friend_.playerId);
}

// An empty `news` means a refusal: the list offered what isn't possible any more, so it is refreshed.
void MyFriendMenu::showNews(const std::string& news, std::uint32_t friendId) {
    if (news.empty())
        return askForFriends(*this);
    ShowLightweightNotification(news);
    // The reply changes which button a row shows and how much can still be sent or taken, so all
    // rows are filled again, not just this friend's.
    m_list->refresh();
    // Keeps the notification off the row just used, so that it doesn't cover it. The row's
    // rectangle is converted to world coordinates; a friend whose row is out of sight needs
    // nothing.
    m_list->forEachInSight<PersonRow>([&](const PersonRow& row, int index) {
        if (m_friends[index] == friendId)
            LightweightNotification::keepOff(row.toWorld().apply(Rect({}, m_list->rowSize())));
    });
}
