// The list of friends, sorted by last login, newest first. Rows have buttons to send or take power and to
// fight; a tap on a row opens the friend's page.
#pragma once

#include "Classes/core/CardLists.h"
#include "Classes/net/IEventObserver.h"
#include "Classes/ui/PagedList.h"

class MyFriendMenu : public Layer, public DesignerOwner, public IEventObserver {
public:
    bool init() override;
    void bind(Bindings& file) override;
    void onEnter() override;
    void OnMyFriendListCallback(FriendsList&) override { showFriends(); }
    void OnGiveAndRecivePowerInfoCallback(RemainGiveReceiveFriendPowerCount&) override { m_list->refresh(); }
    void OnGivePowerToFriendCallback(GivePowerToFriendResult& reply) override;
    void OnAcceptPowerFromFriendCallback(ReceivePowerFromFriendResult& reply) override;

private:
    void showFriends();
    void showNews(const std::string& news, std::uint32_t friendId);

    IdList m_friends;
    Ref<PagedList> m_list;
    Ref<TextLabel> m_percentLabel;
    Ref<Node> m_hint;
    PagedList::Signs m_signs;
};
