// A friend's page.
#include "Classes/screens/social/FriendInfoLayer.h"

#include "Classes/core/Friends.h"
#include "Classes/core/NewDay.h"
#include "Classes/core/Rewards.h"
#include "Classes/core/state/FriendState.h"
#include "Classes/screens/social/FriendPower.h"
#include "Classes/ui/Boxes.h"
#include "Classes/ui/Screen.h"
#include "Classes/ui/SuperCard.h"
#include "Classes/ui/Things.h"
#include "share/include/ItemConfig.h"
#include "share/include/PlayerLevelConfig.h"

namespace {

// Shows a friend's hero, the exchange of power and his three wishes, and sends the player's
// actions to the server. init fixes the friend's id and shows what is known locally, onEnter asks
// for the wishes, and the reply callbacks repaint. Two answers to the same question feed the gift
// buttons: the player's own tells how many gifts he has left, the friend's brings the wishes and
// tells whether he can receive more. showGiftsLeft combines both.
void goBack() {
    BackToScene(SCENE_FRIENDS);
}

// Enables the button if the action is possible and not done yet. Once the action is done, shows `doneText`.
void show(ControlButton* button, TextLabel* done, bool isDone, bool isPossible, const char* doneText) {
    button->setEnabled(!isDone && isPossible);
    // The disabled title is emptied once the action is done, so that it doesn't show together with
    // the done text. Otherwise the disabled button keeps the usual title.
    button->setTitle(isDone ? "" : button->title(), ButtonState::disabled);
    write(done, isDone ? LocalizedText(doneText) : "");
}

}  // namespace

void FriendInfoLayer::bind(Bindings& file) {
    file.member("id", m_id);
    file.member("name", m_name);
    file.member("level", m_level);
    file.member("levelText", m_levelText);
    file.member("pic", m_pic);
    file.member("away", m_away);
    file.member("givePowerText", m_givePowerText);
    file.member("acceptPowerText", m_acceptPowerText);
    file.member("givePowerBtn", m_givePowerBtn);
    file.member("acceptPowerBtn", m_acceptPowerBtn);
    file.member("givePowerTimes", m_givePowerTimes);
    file.member("acceptPowerTimes", m_acceptPowerTimes);
    file.member("givepresenttimes", m_givepresenttimes);
    for (std::size_t i = 0; i < m_wishes.size(); ++i) {
        file.member(formatText("btnhead%d", i + 1), m_wishes[i].head);
        file.member(formatText("btnpresent%d", i + 1), m_wishes[i].present);
        file.member(formatText("ttftip%d", i + 1), m_wishes[i].tip);
        file.member(formatText("ttfnone%d", i + 1), m_wishes[i].none);
    }
    file.button("returnCallback", goBack);
    file.button("backCallback", goBack);
    file.button("delFriendCallback", [this] { askToUnfriend(); });
    file.button("givePowerCallback", [this] { sendPower(*this, m_friendId); });
    file.button("acceptPowerCallback", [this] {
        // Checked before asking, so the friend's power isn't requested while the player has no
        // room for it.
        if (hasRoomForPower())
            receivePower(*this, m_friendId);
        else
            showNotice(LocalizedText("acceptPowerWaring"));
    });
    file.button("givepresentcallback", [this](ControlButton& sender, int) {
        // The three gift buttons share one callback, so the wish is found by the address of its
        // button.
        for (const Wish& wish : m_wishes)
            if (wish.present.get() == &sender)
                sendGift(wish);
    });
}

bool FriendInfoLayer::init() {
    // Copied once, so the page stays with this friend even if selectedId changes later.
    m_friendId = friendState().selectedId;
    addBackground(*this);
    loadDesignerFile(*this, "myfriend_control_ccbi");
    hearReplies(*this);
    hearRenewal(*this, [this] { askForWishes(); });
    for (Wish& wish : m_wishes) {
        show(wish, 0);
        // The reference stays valid because m_wishes is a fixed array in the page. itemId is read
        // at the tap, so the details are those of the current wish.
        wish.head->onClick([&wish] { openDetails(Thing::item, wish.itemId, From::album); });
    }
    write(m_id, formatText("%d", m_friendId));
    showPower();
    const FriendDetail* const known = findFriend(m_friendId);
    // Someone who is not in the friends list may still be remembered from earlier; a leader card
    // with id 0 means that nothing is remembered. Then the page shows only the id and the `away`
    // node, and asks for no wishes.
    const FriendDetail one = known ? *known : rememberedFriend(m_friendId);
    m_isKnown = known || one.leaderCard.configId != 0;
    if (m_isKnown)
        showFriend(one);
    m_levelText->setVisible(m_isKnown);
    m_away->setVisible(!m_isKnown);
    // hidden until the server has sent the number
    m_givepresenttimes->setVisible(false);
    return true;
}

void FriendInfoLayer::onEnter() {
    Layer::onEnter();
    // friendState() outlives the page, so the function holds it weakly and does nothing once it is
    // gone.
    friendState().powerCame = [page = Weak(this)] {
        if (page)
            page->showPower();
    };
    askForWishes();
}

void FriendInfoLayer::showFriend(const FriendDetail& one) {
    write(m_name, one.name);
    write(m_level,
          formatText("%d", PlayerLevelConfig::GetInstance()->GetPlayerLevel(static_cast<int>(one.exp))));
    const auto card = SuperCard::CreateCard(static_cast<int>(one.leaderCard.configId),
                                            static_cast<int>(one.leaderCard.star));
    // Without a card the page still shows the name and level written above.
    if (!card)
        return;
    card->setScale(0.65f);
    // m_pic serves as the marker for the card's place.
    card->setPosition(m_pic->position());
    addChild(card);
}

// --- power

void FriendInfoLayer::showPower() {
    // Null once the player is no longer a friend. Each condition below starts with `one`, so both
    // buttons are then disabled without a done text. For a friend with 3 gifts of power left,
    // giving is enabled until powerGiven is set.
    const FriendDetail* const one = findFriend(m_friendId);
    const RemainGiveReceiveFriendPowerCount& left = g_giveAndRecivePowerInfo;
    write(m_givePowerTimes, formatText("%d", left.giveCount));
    write(m_acceptPowerTimes, formatText("%d", left.receiveCount));
    ::show(m_givePowerBtn, m_givePowerText, one && one->powerGiven, one && left.giveCount > 0,
           "hasGivePower");
    ::show(m_acceptPowerBtn, m_acceptPowerText, one && one->powerAccepted,
           one && one->powerWaiting && left.receiveCount > 0, "hasAcceptPower");
}

void FriendInfoLayer::OnGivePowerToFriendCallback(GivePowerToFriendResult& reply) {
    showNews(toastTextOf(reply));
}

void FriendInfoLayer::OnAcceptPowerFromFriendCallback(ReceivePowerFromFriendResult& reply) {
    showNews(toastTextOf(reply));
}

// An empty `news` means a refusal: the page offered what isn't possible any more, so it is refreshed.
void FriendInfoLayer::showNews(const std::string& news) {
    if (news.empty())
        return askForFriends(*this);
    showPower();
    showNotice(news);
}

// --- wishes

// Asks for the friend's wishes, and for the player's own: that answer tells how many gifts he can still send.
void FriendInfoLayer::askForWishes() {
    if (!m_isKnown)
        return;
    // The order of the two questions doesn't matter, since the replies are told apart by their
    // player id.
    for (const std::uint32_t id : {static_cast<std::uint32_t>(g_my_player_info.playerId), m_friendId})
        ask(*this, e_command::getWishes, ReqPlayerRequestItems{.playerId = id});
}

void FriendInfoLayer::OnGetFriendPresentInfoCallback(AckPlayerRequestItems& reply) {
    if (reply.playerId == static_cast<std::uint32_t>(g_my_player_info.playerId)) {
        // With 5 gifts allowed and 2 given, 3 are left.
        m_giftsLeft = static_cast<int>(reply.mayGive() - reply.given());
        m_givepresenttimes->setVisible(true);
        return showGiftsLeft();
    }
    // Set before the loop, because show ends in showGiftsLeft, which reads it.
    m_hasEnough = reply.received() >= reply.mayReceive();
    const std::vector<std::uint32_t>& ids = reply.wishes.itemIds;
    for (std::size_t i = 0; i < m_wishes.size(); ++i) {
        // Places beyond the end of the reply are cleared, so no wish from an earlier reply
        // remains.
        show(m_wishes[i], i < ids.size() ? static_cast<int>(ids[i]) : 0);
        m_wishes[i].none->setVisible(m_wishes[i].itemId == 0);  // hidden until the server has answered
    }
}

void FriendInfoLayer::show(Wish& wish, int itemId) {
    if (wish.picture)
        wish.picture->removeFromParent();
    const S_ItemConfig* const item = CItemConfig::GetInstance()->FindItemConfigByID(itemId);
    // An id without an item config counts as no wish, which keeps the gift button disabled and
    // lets the reply callback show the `none` node.
    wish.itemId = item ? itemId : 0;
    wish.picture = item ? pictureOf(Thing::item, itemId) : nullptr;
    if (wish.picture) {
        wish.picture->setScale(0.8f);
        wish.picture->setPosition(wish.head->position());
        addChild(wish.picture);
    }
    // Only fragments of heroes that the player has owned can be sent.
    wish.tip->setVisible(item && item->isCardPiece() && !IsActiveCard(itemId));
    // Has to follow the line that sets the tip, because the visible tip is itself one of the
    // reasons to disable the button.
    showGiftsLeft();
}

void FriendInfoLayer::showGiftsLeft() {
    // A negative count is written as 0.
    write(m_givepresenttimes, formatText("%d", std::max(0, m_giftsLeft)));
    // These conditions hold for all three places; each button also needs a wish and a hidden tip.
    // With 2 gifts left and a friend who has received enough, all three are disabled.
    const bool mayGive = isFriend(m_friendId) && m_giftsLeft > 0 && !m_hasEnough;
    for (const Wish& wish : m_wishes)
        wish.present->setEnabled(mayGive && wish.itemId != 0 && !wish.tip->isVisible());
}

void FriendInfoLayer::sendGift(const Wish& wish) {
    const ReqPlayerRequestItems own{.playerId = static_cast<std::uint32_t>(g_my_player_info.playerId)};
    requestOnce(*this, e_command::giveItem,
                GiveFriendItem{.playerId = m_friendId, .itemId = static_cast<std::uint32_t>(wish.itemId)},
                {.words = "friend_demand_tip_success",
                 .isThere = [this, left = m_giftsLeft] { return m_giftsLeft < left; },
                 .question = {e_command::getWishes, std::string(bytesOf(e_command::getWishes, own))}},
                [this] { askForWishes(); });
}

void FriendInfoLayer::OnGiveFriendPresentCallback(GiveFriendItemResult& reply) {
    if (reply.result == reply.given) {
        ShowLightweightNotification(LocalizedText("friend_demand_tip_success"));
        // Counted down at once, so the buttons are right before the answer to askForWishes brings
        // the server's number.
        --m_giftsLeft;
        showGiftsLeft();
    }
    askForWishes();  // the friend may have changed his wishes
}

// --- ending the friendship

void FriendInfoLayer::askToUnfriend() {
    // Runs only after the player confirms. The request counts as fulfilled once the id is no
    // longer among the friends.
    const auto part = [this] {
        requestOnce(*this, e_command::deleteFriend, DelFriend{.playerId = m_friendId},
                    {.words = "delet_friend_success", .isThere = [id = m_friendId] { return !isFriend(id); }},
                    [] { BackToScene(SCENE_FRIENDS); });
    };
    ShowAlertView(LocalizedText("delete_friend_tip"),
                  {{LocalizedText("alertview_confirm"), part}, {LocalizedText("alertview_cancel"), nullptr}});
}

void FriendInfoLayer::OnDelFriendResultCallback(DelFriend& reply) {
    // The friend may have ended the friendship first.
    const bool isGone = reply.playerId != 0 || !isFriend(m_friendId);
    BackToScene(SCENE_FRIENDS);
    showNotice(LocalizedText(isGone ? "delet_friend_success" : "failed"));
}
