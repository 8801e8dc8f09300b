// The requests of players who want to be friends, and a field for the id of a player to add.
#pragma once

#include "Classes/core/CardLists.h"
#include "Classes/net/IEventObserver.h"
#include "Classes/ui/PagedList.h"
#include "Classes/ui/SCTextField.h"

class AddFriendMenu : public Layer, public DesignerOwner, public IEventObserver {
public:
    bool init() override;
    void bind(Bindings& file) override;
    void onEnter() override;
    void OnMyFriendListCallback(FriendsList&) override { showRequests(); }
    void OnAskFriendListCallback(FriendsList&) override { showRequests(); }
    void OnAgreeAddFriendCallback(AgreeAddFriendResult& reply) override;
    void OnRefuseAddFriendCallback(DenyAddFriend&) override { showRequests(); }

private:
    void askForRequests();
    void showRequests();
    void addField();
    void search();

    unsigned& m_page = stay<ListPage, AddFriendMenu>().number;
    IdList m_people;
    Ref<PagedList> m_list;
    Ref<SCTextField> m_field;
    Ref<TextLabel> m_idNum, m_percentLabel, m_textInput;
    PagedList::Signs m_signs;
};
