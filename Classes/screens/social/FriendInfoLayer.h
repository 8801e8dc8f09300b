// A friend's page: his hero, giving and taking power, and his wishes.
#pragma once

#include <array>

#include "Classes/net/IEventObserver.h"
#include "Classes/net/records/SocialRecords.h"
#include "engine/control_button.h"
#include "engine/designer.h"
#include "engine/label.h"

// Keeps the state of the page for one friend. Server replies arrive through the IEventObserver
// callbacks, which update the fields and repaint from them. The gift buttons depend on the
// friendship, the gifts left, the friend's own limit and his wishes, which arrive separately, so
// the callbacks that bring them lead to showGiftsLeft.
class FriendInfoLayer : public engine::Layer, public engine::DesignerOwner, public IEventObserver {
public:
    bool init() override;
    void bind(engine::Bindings& file) override;
    void onEnter() override;
    void OnDelFriendResultCallback(DelFriend& reply) override;
    void OnGivePowerToFriendCallback(GivePowerToFriendResult& reply) override;
    void OnAcceptPowerFromFriendCallback(ReceivePowerFromFriendResult& reply) override;
    // A new list can change the power flags and the friendship itself, on which the gift buttons
    // depend too.
    void OnMyFriendListCallback(FriendsList&) override {
        showPower();
        showGiftsLeft();
    }
    void OnGiveAndRecivePowerInfoCallback(RemainGiveReceiveFriendPowerCount&) override { showPower(); }
    void OnGetFriendPresentInfoCallback(AckPlayerRequestItems& reply) override;
    void OnGiveFriendPresentCallback(GiveFriendItemResult& reply) override;

private:
    // One of the friend's three wishes with its nodes. The picture is made anew for each item; the
    // other nodes come from the designer file.
    struct Wish {
        engine::Ref<engine::ControlButton> head, present;
        engine::Ref<engine::Node> tip, none, picture;
        // 0 if there is no wish or its item is unknown.
        int itemId = 0;
    };

    void showFriend(const FriendDetail& one);
    void showPower();
    void showNews(const std::string& news);
    void askForWishes();
    void show(Wish& wish, int itemId);
    void showGiftsLeft();
    void sendGift(const Wish& wish);
    void askToUnfriend();

    std::uint32_t m_friendId = 0;
    bool m_isKnown = false;    // false if only the friend's id is known
    // Starts at 0, which keeps the gift buttons disabled until the reply about the player himself
    // arrives.
    int m_giftsLeft = 0;       // gifts that the player can still send today
    bool m_hasEnough = false;  // the friend can't receive more gifts today
    std::array<Wish, 3> m_wishes;
    engine::Ref<engine::TextLabel> m_id, m_name, m_level, m_givePowerText, m_acceptPowerText,
        m_givePowerTimes, m_acceptPowerTimes, m_givepresenttimes;
    engine::Ref<engine::Node> m_pic, m_levelText, m_away;
    engine::Ref<engine::ControlButton> m_givePowerBtn, m_acceptPowerBtn;
};
