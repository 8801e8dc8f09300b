// The questions of the honor store: whether the player buys an offer, and whether he pays for new ones.
#pragma once

#include <functional>

#include "Classes/core/state/StoreState.h"
#include "Classes/ui/PopBox.h"
#include "Classes/ui/Q9CCB.h"
#include "Classes/ui/Things.h"
#include "engine/sprite.h"

// What an offer is, and what it is paid with.
Thing thingOf(const RandStoreItem& offer);
void showCurrency(Sprite* sign, const RandStoreItem& offer);

// Over everything; either button closes it.
class HonorStoreBox : public ModalLayer {
public:
    bool init() override;  // false without its layout: `create` gives null

protected:
    HonorStoreBox(const char* layoutKey, const char* yesButton, std::function<void()> yes)
        : m_layoutKey(layoutKey), m_yesButton(yesButton), m_yes(std::move(yes)) {}
    Ref<Q9CCB> m_content;

private:
    const char *const m_layoutKey, *const m_yesButton;
    const std::function<void()> m_yes;
};

class HonorStoreBoxBuy : public HonorStoreBox {
public:
    HonorStoreBoxBuy(const RandStoreItem& offer, std::function<void()> buy)
        : HonorStoreBox("shop_honor_box_ccbi", "buy_btn", std::move(buy)), m_offer(offer) {}
    bool init() override;

private:
    void showPicture();

    const RandStoreItem m_offer;
};

class HonorStoreBoxRefresh : public HonorStoreBox {
public:
    HonorStoreBoxRefresh(const HonorStoreState& store, std::function<void()> refresh)
        : HonorStoreBox("shop_honor_box2_ccbi", "refresh_btn", std::move(refresh)),
          m_price(store.refreshPrice),
          m_count(store.refreshCount) {}
    bool init() override;

private:
    const int m_price, m_count;
};
