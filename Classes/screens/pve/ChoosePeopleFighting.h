// The player chooses a helper for the next stage battle: a friend, a traveller (a random player), or none.
#pragma once

#include "Classes/net/IEventObserver.h"
#include "Classes/net/records/SocialRecords.h"
#include "Classes/ui/CardRow.h"
#include "Classes/ui/PagedList.h"

class ChoosePeopleFighting : public Layer, public DesignerOwner, public IEventObserver {
public:
    void bind(Bindings& file) override;
    bool init() override;
    void onEnter() override;
    void OnHelpFreindCallback(PushBattleFriend& reply) override;

private:
    void showHelpers();
    static void fill(CardRow& row, const FriendDetail& helper);
    static void JumpEmbattle();

    std::vector<FriendDetail> m_helpers;
    unsigned& m_page = stay<ListPage, ChoosePeopleFighting>().number;
    Ref<TextLabel> m_percentLabel;
    PagedList::Signs m_signs;
    Ref<PagedList> m_list;
};
