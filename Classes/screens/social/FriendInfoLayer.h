// One friend: who he is, power to give and to take, and what he wishes for.
#pragma once

#include <array>

#include "Classes/net/IEventObserver.h"
#include "Classes/net/records/SocialRecords.h"
#include "engine/control_button.h"
#include "engine/designer.h"
#include "engine/label.h"

class FriendInfoLayer : public engine::Layer, public engine::DesignerOwner, public IEventObserver {
public:
    bool init() override;
    void bind(engine::Bindings& file) override;
    void onEnter() override;
    void OnDelFriendResultCallback(DelFriend& reply) override;
    void OnGivePowerToFriendCallback(GivePowerToFriendResult& reply) override;
    void OnAcceptPowerFromFriendCallback(ReceivePowerFromFriendResult& reply) override;
    void OnMyFriendListCallback(FriendsList&) override {
        showPower();
        showGiftsLeft();
    }
    void OnGiveAndRecivePowerInfoCallback(RemainGiveReceiveFriendPowerCount&) override { showPower(); }
    void OnGetFriendPresentInfoCallback(AckPlayerRequestItems& reply) override;
    void OnGiveFriendPresentCallback(GiveFriendItemResult& reply) override;

private:
    struct Wish {
        engine::Ref<engine::ControlButton> head, present;
        engine::Ref<engine::Node> tip, none, picture;
        int itemId = 0;
    };

    void showFriend(const FriendDetail& one);
    void showPower();
    void tell(const std::string& news);
    void askForWishes();
    void show(Wish& wish, int itemId);
    void showGiftsLeft();
    void grant(const Wish& wish);
    void askToPart();

    std::uint32_t m_friendId = 0;
    bool m_isKnown = false;    // not just by his number
    int m_giftsLeft = 0;       // that the player may make today
    bool m_hasEnough = false;  // the friend has got all that he may get today
    std::array<Wish, 3> m_wishes;
    engine::Ref<engine::TextLabel> m_id, m_name, m_level, m_givePowerText, m_acceptPowerText,
        m_givePowerTimes, m_acceptPowerTimes, m_givepresenttimes;
    engine::Ref<engine::Node> m_pic, m_levelText, m_away;
    engine::Ref<engine::ControlButton> m_givePowerBtn, m_acceptPowerBtn;
};
