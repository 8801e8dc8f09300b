// The honor store.
#include "Classes/screens/store/StoreHonorFrame.h"

#include <algorithm>

#include "Classes/core/NewDay.h"
#include "Classes/core/state/StoreState.h"
#include "Classes/screens/store/HonorStoreBox.h"
#include "Classes/ui/BagRoom.h"
#include "Classes/ui/LightweightNotification.h"
#include "Classes/ui/Refusals.h"
#include "Classes/ui/Screen.h"
#include "Classes/ui/TodaysPrice.h"
#include "engine/director.h"

namespace {

// Shows the honor store's offers and takes a purchase or a renewal from the touch through a box to
// the request. Everything shown comes from the shared `honorStoreState()`, while `m_shown` keeps a
// copy of the offers on screen, against which a reply is compared. A touched offer goes from the
// cell through `m_chosen` to `askToBuy`, and the box's yes leads to `sendBuyItemMessage`. A timer
// redraws the countdown each second and asks for offers when it has run out.
constexpr Point kOffers{150, 80}, kSoldSign{50, -50};

HonorStoreState& store() {
    return honorStoreState();
}

}  // namespace

// --- offers

void StoreCellHonor::bind(Bindings& file) {
    ListRow::bind(file);
    // The slots share one handler, so the sender is compared with "btn1", "btn2" and so on; "btn1"
    // belongs to item 0. The offer is passed as a copy, apart from the shared list that replies
    // change.
    file.button("clickCallback", [this](ControlButton& sender, int) {
        for (std::size_t i = 0; i < store().items.size(); ++i)
            if (part("btn" + std::to_string(i + 1)) == &sender)
                return m_chosen(RandStoreItem(store().items[i]));
    });
}

bool StoreCellHonor::init() {
    if (!ListRow::init())
        return false;
    for (std::size_t i = 0; i < store().items.size(); ++i)
        show(std::to_string(i + 1), store().items[i]);
    return true;
}

// `slot` is the number at the end of the layout's names: "2" fills "name2", "price2", "priceIcon2"
// and "headPic2". Without a "headPic" the slot gets neither picture nor sold sign.
void StoreCellHonor::show(const std::string& slot, const RandStoreItem& offer) {
    setText("name" + slot, nameOf(thingOf(offer), offer.configId));
    setText("price" + slot, formatText("%d", offer.price));
    showCurrency(part<Sprite>("priceIcon" + slot), offer);
    Node* const place = part("headPic" + slot);
    if (!place)
        return;
    if (const auto picture = pictureOf(thingOf(offer), offer.configId)) {
        picture->setPosition(place->position());
        addChild(picture, 10);
    }
    if (const auto sold = offer.soldOut != 0 ? create_sprite("sold_out_png") : nullptr) {
        sold->setPosition(place->position() + kSoldSign);
        // Order 100 keeps the sign above the picture, which has 10.
        addChild(sold, 100);
    }
}

// --- the store's frame

void StoreHonorFrame::bind(Bindings& file) {
    file.member("hour", m_hour);
    file.member("minite", m_minute);
    file.member("second", m_second);
    file.member("num", m_honor);
    file.button("flushcallback", [this] { askToRefresh(); });
}

bool StoreHonorFrame::init() {
    loadDesignerFile(*this, "shop_honor_ccbi");
    // Shows the stored offers at once, before the server answers. The labels must be bound by
    // then, as `showNumbers` writes to them.
    showOffers();
    hearReplies(*this);
    hearRenewal(*this, [this] { askForOffers(); });
    startTimer("countdown", {.interval = 1, .realTime = true}, [this](float) { updateTime(); });
    return true;
}

void StoreHonorFrame::onEnter() {
    Layer::onEnter();
    askForOffers();
}

void StoreHonorFrame::showOffers() {
    m_shown = store().offer();
    if (m_offers)
        m_offers->removeFromParent();
    // A cell fills itself only in `init`, so changed offers need a new cell. If its layout is
    // missing, `m_offers` is null and just the numbers are updated.
    m_offers = create<StoreCellHonor>([this](const RandStoreItem& offer) { askToBuy(offer); });
    if (m_offers) {
        m_offers->setPosition(kOffers);
        addChild(m_offers, -1);
    }
    showNumbers();
}

// 7384 seconds are written as 02, 03 and 04.
void StoreHonorFrame::showNumbers() {
    const int seconds = store().timeLeft.seconds();
    write(m_hour, formatText("%02d", seconds / 3600));
    write(m_minute, formatText("%02d", seconds / 60 % 60));
    write(m_second, formatText("%02d", seconds % 60));
    write(m_honor, formatText("%d", g_my_player_info.honor));
}

void StoreHonorFrame::updateTime() {
    // Runs every second, so without the check of `m_question` it would send another request each
    // second until the answer comes. While another tab hides the frame, it doesn't ask.
    if (store().timeLeft.seconds() == 0 && isVisible() && !SocketClient::GetInstance()->isAwaited(m_question))
        askForOffers();
    showNumbers();
}

void StoreHonorFrame::askForOffers() {
    m_question = ask(*this, e_command::getHonorStore);
}

// --- buying

void StoreHonorFrame::open(const Ref<ModalLayer>& box) {
    m_box = box;
    // The box belongs to the scene and not to this frame, so it may outlive the frame. That is why
    // the boxes' functions hold the frame weakly and test it.
    if (box)
        engine::director().runningScene()->addChild(box, 5);
}

void StoreHonorFrame::askToBuy(const RandStoreItem& offer) {
    open(create<HonorStoreBoxBuy>(offer, [frame = Weak<StoreHonorFrame>(this), offer] {
        if (frame)
            frame->sendBuyItemMessage(offer);
    }));
}

void StoreHonorFrame::sendBuyItemMessage(const RandStoreItem& offer) {
    const Thing kind = thingOf(offer);
    // At least one place is needed, even for a count of 0; a negative count would become huge in
    // the cast. Three cards need room for 3 cards and no equipment, and items need no room here.
    const auto count = static_cast<std::size_t>(std::max(1, offer.count()));
    const Room room{.cards = kind == Thing::card ? count : 0, .equips = kind == Thing::equipment ? count : 0};
    // Stops before anything is sent.
    if (lacksRoom(*this, room))
        return;
    requestOnce(*this, e_command::buyHonorItem, BuyRandStoreItem{.slot = offer.slot},
                {.words = "PurchaseSuccess", .question = {e_command::getHonorStore}, .room = room}, {});
}

void StoreHonorFrame::OnBuyRandomItemCallback(BuyRandStoreItemResult& reply) {
    if (reply.result != reply.bought)
        return;
    ShowLightweightNotification(LocalizedText("PurchaseSuccess"));
    LightweightNotification::moveUp();  // so that the toast doesn't cover the offers
    // Reads the shared state again, so that the bought offer can get its sign.
    showOffers();
}

// --- new offers

void StoreHonorFrame::askToRefresh() {
    // Gives the reason for a refusal at once, without opening the box or asking the server.
    if (g_my_player_info.gems < store().refreshPrice)
        return showReason(*this, {e_command::refreshHonorStore, e_command::randMyStoreResult,
                                  RandMyStoreResult::tooFewGems});
    // Compares the offers as well as the refresh price: new offers may come while the price stays the same.
    open(
        create<HonorStoreBoxRefresh>(store(), [frame = Weak<StoreHonorFrame>(this), shown = store().offer()] {
            if (frame)
                payAsShown(
                    *frame, true, [shown] { return store().offer() == shown; },
                    [frame] { frame->sendRefreshStoreMessage(); }, [frame] { frame->askToRefresh(); });
        }));
}

void StoreHonorFrame::sendRefreshStoreMessage() {
    requestOnce(*this, e_command::refreshHonorStore, {.question = {e_command::getHonorStore}}, {});
}

void StoreHonorFrame::OnRandomStoreCallback(RandMyStoreResult& reply) {
    if (reply.result == reply.renewed)
        showOffers();
}

// Closes the open box if the offers have changed, so that the player doesn't buy something else.
void StoreHonorFrame::OnReqRandomItemCallback(MyRandStoreItems&) {
    // Replies also come when nothing is new, for example after `onEnter`. Then the cell and an
    // open box stay, and only the time and the honor are written.
    if (m_shown == store().offer())
        return showNumbers();
    if (m_box)
        m_box->removeFromParent();
    showOffers();
}
