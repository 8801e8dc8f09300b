// The honor store's boxes: one confirms a purchase, the other asks whether to pay for new offers.
#pragma once

#include <functional>

#include "Classes/core/state/StoreState.h"
#include "Classes/ui/PopBox.h"
#include "Classes/ui/Q9CCB.h"
#include "Classes/ui/Things.h"
#include "engine/sprite.h"

// `thingOf` returns the kind of an offer's goods; `showCurrency` shows the picture of its currency.
Thing thingOf(const RandStoreItem& offer);
void showCurrency(Sprite* sign, const RandStoreItem& offer);

// Base of both boxes. Each button closes the box.
class HonorStoreBox : public ModalLayer {
public:
    bool init() override;  // false if the layout is missing: `create` then returns null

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
