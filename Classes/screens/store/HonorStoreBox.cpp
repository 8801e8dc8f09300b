// The honor store's dialog boxes: for a purchase, and for new offers.
#include "Classes/screens/store/HonorStoreBox.h"

#include "Classes/core/Colours.h"
#include "Classes/ui/Screen.h"
#include "Classes/ui/SuperCard.h"
#include "share/include/client_res_config.h"

namespace {

// Builds the honor store's two boxes on a common base. `HonorStoreBox::init` loads the layout and
// connects its buttons, and the derived `init` methods must call it first because they write into
// `m_content`. The boxes send nothing themselves: a yes runs the function that the opener passed
// in.
constexpr Color kSold{100, 100, 100};

// Each line matters only for its own currency: for a price of 500 gold, a player with 300 gold
// fails the first, whatever his honor. The result decides the colour of the price.
bool canPay(const RandStoreItem& offer) {
    const MyPlayerInfo& player = g_my_player_info;
    return (offer.priceKind != offer.gold || player.gold >= offer.price) &&
           (offer.priceKind != offer.honor || player.honor >= offer.price);
}

}  // namespace

Thing thingOf(const RandStoreItem& offer) {
    // Whatever is neither a card nor equipment counts as an item.
    return offer.goodsKind == offer.cards    ? Thing::card
           : offer.goodsKind == offer.equips ? Thing::equipment
                                             : Thing::item;
}

void showCurrency(Sprite* sign, const RandStoreItem& offer) {
    // For any other currency the sign keeps the picture from the layout.
    if (sign && (offer.priceKind == offer.gold || offer.priceKind == offer.honor))
        sign->setFile(client_res_config::GetInstance()->FindByKey(
            offer.priceKind == offer.gold ? "gold_licon_png" : "fox_ston_png"));
}

bool HonorStoreBox::init() {
    m_content = create<Q9CCB>(designerFileOf(m_layoutKey));
    if (!m_content->root())
        return false;
    addChild(m_content);
    for (const char* const name : {m_yesButton, "cancel_btn"})
        if (ControlButton* const button = m_content->button(name))
            button->setTouchNumber(kBoxButtonTouch);
    m_content->setSelector("cancel_btn", [this] { removeFromParent(); });
    m_content->setSelector(m_yesButton, [this] {
        // Removing the box may destroy it together with `m_yes`, so the function is copied first.
        // It runs after the box is gone and can open another one.
        const auto yes = m_yes;
        removeFromParent();
        yes();
    });
    return true;
}

bool HonorStoreBoxBuy::init() {
    if (!HonorStoreBox::init())
        return false;
    m_content->setLabelString("item_name", nameOf(thingOf(m_offer), m_offer.configId));
    m_content->setLabelString("item_count", formatText("%d", m_offer.count()));
    m_content->setLabelString("price_value", formatText("%d", m_offer.price));
    if (TextLabel* const price = m_content->label("price_value"); price && !canPay(m_offer))
        price->setColor(colours::bad);
    showCurrency(m_content->sprite("priceIcon1"), m_offer);
    m_content->setButtonEnable("buy_btn", m_offer.soldOut <= 0);
    showPicture();
    return true;
}

void HonorStoreBoxBuy::showPicture() {
    const Node* const place = m_content->sprite("headPic1");
    const auto picture = pictureOf(thingOf(m_offer), m_offer.configId);
    if (!place || !picture)
        return;
    // The layout's sprite only marks the place; the picture becomes a child of the box itself.
    picture->setPosition(place->position());
    picture->setScale(0.8f);
    addChild(picture, 1);
    if (m_offer.soldOut <= 0)
        return;
    // Reached only for sold out goods. A card is greyed through its own `SetColor`, other pictures
    // through the node's `setColor`.
    if (auto* const head = dynamic_cast<SuperCard*>(picture.get()))
        head->SetColor(kSold);
    else
        picture->setColor(kSold);
}

bool HonorStoreBoxRefresh::init() {
    if (!HonorStoreBox::init())
        return false;
    m_content->setLabelString("refresh_store_token", formatText("%d", m_price));
    m_content->setLabelString("has_refresh_count", formatText("%d", m_count));
    return true;
}
