// The event page where the player names, once, the friend who invited him, and sees the gifts for doing so.
#pragma once

#include <vector>

#include "Classes/core/names.h"
#include "Classes/net/IEventObserver.h"
#include "Classes/ui/HeadPlace.h"
#include "Classes/ui/SCTextField.h"
#include "engine/control_button.h"
#include "engine/designer.h"

struct MailAccessoryCell;

class ActivityRecommendLayer : public Layer, public DesignerOwner, public IEventObserver {
public:
    bool init() override;
    void onEnter() override;
    void bind(Bindings& file) override;

    void OnGetHamInfoCallback(AckReferrerInfo& reply) override;
    void OnGetAddHamInfoCallback(AckReferrer& reply) override;

private:
    void hasGetHam(bool got);
    template <class R>
    void showReferrer(const R& reply);
    void showGift(std::size_t place, const MailAccessoryCell& gift);
    void hamCallback();
    void sendReferrer(std::uint32_t id);

    Ref<SCTextField> m_field;
    Ref<ControlButton> m_btnham;
    Ref<Sprite> m_spthead, m_sptstamp, m_sptinput, m_presents[3];
    Ref<TextLabel> m_name, m_id1, m_id, m_title, m_presentTexts[3];
    Ref<Node> m_gifts[3];
    HeadPlace m_head;
    bool m_isKnown = false;  // the player has named somebody
};
