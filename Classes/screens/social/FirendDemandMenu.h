// The page where the player chooses three wishes among the gifts that friends can send.
#pragma once

#include <array>

#include "Classes/core/CardLists.h"
#include "Classes/core/state/Stay.h"
#include "Classes/net/IEventObserver.h"
#include "Classes/ui/PagedList.h"
#include "engine/control_button.h"

class FirendDemandMenu : public Layer, public DesignerOwner, public IEventObserver {
public:
    bool init() override;
    void bind(Bindings& file) override;
    void onEnter() override;
    void OnMyItemsCallback(MyItems&) override { m_list->refresh(); }
    void OnGetFriendPresentInfoCallback(AckPlayerRequestItems& reply) override;
    void OnSetMyFriendPresentInfoCallback(SetMyRequestItemsResult& reply) override;
    void OnQuestErrorCallback(ErrorNo&) override { m_chosen = 0; }

private:
    struct Place {
        Ref<Node> add, picture;
        Ref<ControlButton> button;
        std::uint32_t wish = 0;
    };

    void askForWishes();
    void showGifts();
    void showWishes();
    void select(std::size_t place);
    void askToWish(int giftId);
    void wishFor(int giftId);
    void openFilter();

    std::array<Place, 3> m_places;
    std::size_t& m_selected = stay<std::size_t, FirendDemandMenu>();
    bool m_areKnown = false;  // the server has sent the current wishes
    int m_chosen = 0;         // a gift chosen before the wishes are known; 0: none
    std::vector<int> m_gifts;
    Ref<PagedList> m_list;
    Ref<Sprite> m_highlight;
    Ref<TextLabel> m_num;
    PagedList::Signs m_signs;
};
