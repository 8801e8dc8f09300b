// The holiday's exchange: the player gives several heroes away for a new one. It is both a screen of its own
// and an event page.
#pragma once

#include <array>

#include "Classes/net/IEventObserver.h"
#include "Classes/ui/SuperCard.h"
#include "engine/control_button.h"
#include "engine/designer.h"
#include "engine/label.h"
#include "share/include/ExchangeConfig.h"

class HalloweenLayer : public Layer, public DesignerOwner, public IEventObserver {
public:
    enum Kind { screen, page };
    explicit HalloweenLayer(Kind kind = screen) : m_kind(kind) {}
    bool init() override;
    void bind(Bindings& file) override;
    void OnExchangeCardCallback(CardExchangeResponse& reply) override;
    void OnMyCardsCallBack(MyCards&) override { updateCards(); }

private:
    static constexpr std::size_t kSlots = 5;
    struct Slot {
        Ref<ControlButton> button;
        Ref<Label> number;
        Ref<Node> picture, head;
    };
    void updateCards();
    void exchangeCallback();
    void showDetails(int cardConfigId);
    void ComposeAnimation();
    void ShowComposedCard();
    void EnlargeAndFadeOut();
    void endComposing();

    const Kind m_kind;
    S_ExchangeConfig m_recipe;
    std::array<Slot, kSlots> m_slots;
    Ref<Node> m_root, m_bigCard, m_headline;
    Ref<ControlButton> m_exchangeBtn;
    Ref<SuperCard> m_offer, m_composed;
    bool m_isComposing = false;  // the new hero is being shown; no further exchange until that ends
};
