// The page that shows what the last draw brought.
#include "Classes/screens/lottery/LotterResultLayer.h"

#include "Classes/core/TextHelpers.h"
#include "Classes/core/hooks/SocialHooks.h"
#include "Classes/core/state/DetailState.h"
#include "Classes/screens/cards/CardInfoLayer.h"
#include "Classes/screens/equipment/EquipmentDetailLayer.h"
#include "Classes/screens/settings/ItemDetailLayer.h"
#include "Classes/ui/DrawStart.h"
#include "Classes/ui/Screen.h"
#include "engine/touch.h"
#include "share/include/CardConfig.h"
#include "share/include/ItemConfig.h"

namespace {

// Shows the things in `drawState()` as one run of pages: cards first, then items, then equipment.
// Loading the designer file fills the buttons through `bind`; only then can `init` set prices and
// open page 0. Arrows and swipes both end in `turnTo`, which swaps the details panel, and that
// panel's subject is put into a shared detail state just before it is created. Drawing again
// repeats `m_type`, read from the draw state when the page is built; closing may offer a share
// before it leaves.
constexpr float kSwipe = 50;
constexpr int kDrawnSomethingRare = 0;  // kind of event for `socialHooks().share`

Ref<Node> detailsOfCard(std::uint32_t kind, std::uint32_t level, std::uint32_t star,
                        CardInfoLayer::Panel panel) {
    // The constructor gets only the panel's mode; the card itself travels through this shared
    // state, so it must be set before `create`.
    cardDetailState() = {.configId = kind, .level = level, .star = star};
    return create<CardInfoLayer>(panel);
}

std::string priceText(LotterType draw, bool ten) {
    const int price = priceOfDraw(draw, ten);
    // The empty text also tells `eggLotteryStyle` to centre the button's caption.
    if (price <= 0 || draw == DRAW_ROCKET)  // the buttons' texts give the number of rockets
        return "";
    return currencyAmount(price, draw == DRAW_FRIEND ? "friendPointText"
                                 : draw == DRAW_GOLD ? "goldText"
                                                     : "rmbText");
}

}  // namespace

void LotterResultLayer::Choice::setVisible(bool isVisible) {
    // `price` has a default label, so this loop needs no special case for "close", whose price is
    // never bound.
    for (Node* part : std::initializer_list<Node*>{button, back, text, price})
        part->setVisible(isVisible);
}

void LotterResultLayer::Choice::move(float x) {
    // `x` is an offset added to each part's own position, which keeps the parts aligned with each
    // other.
    for (Node* part : std::initializer_list<Node*>{button, back, text, price})
        part->setPositionX(part->position().x + x);
}

// The text isn't part of the button, so disabling the button doesn't grey the text.
void LotterResultLayer::Choice::disable() {
    button->setEnabled(false);
    text->setColor({185, 178, 166});
}

void LotterResultLayer::bind(Bindings& file) {
    for (auto& [name, choice] :
         {std::pair<const char*, Choice*>{"one", &m_one}, {"ten", &m_ten}, {"close", &m_close}}) {
        // Gives names such as "oneBtn", "oneBack" and "oneText".
        file.member(std::string(name) + "Btn", choice->button);
        file.member(std::string(name) + "Back", choice->back);
        file.member(std::string(name) + "Text", choice->text);
    }
    file.member("onePrice", m_one.price);
    file.member("tenPrice", m_ten.price);
    file.member("leftArrowButton", m_leftArrowButton);
    file.member("rightArrowButton", m_rightArrowButton);
    // No range check is needed here, since `turnTo` ignores a page that doesn't exist.
    file.button("leftArrowButtonCallBack", [this] { turnTo(m_page - 1); });
    file.button("rightArrowButtonCallBack", [this] { turnTo(m_page + 1); });
    file.button("oneAgainCallback", [this] { again(false); });
    file.button("tenAgainCallback", [this] { again(true); });
    file.button("closeCallback", [this] { closeCallback(); });
}

bool LotterResultLayer::init() {
    addBackground(*this);
    const Ref<Node> root = loadDesignerFile(*this, "card_detail_3_ccbi");
    if (!root)
        return false;
    // Keeps the buttons above the details panel, which `turnTo` adds at 0.
    root->setZ(1);
    eggLotteryStyle();
    turnTo(0);
    listenToTouches(0, false);
    hearReplies(*this);
    return true;
}

void LotterResultLayer::onEnter() {
    Layer::onEnter();
    ask(*this, e_command::getFreeFriendDraws);
    ask(*this, e_command::getFreeGemDraws);
    if (pages() == 0)
        ShowAlertView({.text = LocalizedText("failed"),
                       .parent = this,
                       .buttons = {{LocalizedText("alertview_confirm"), nullptr}}});
}

// Sets up the buttons for the next draw: prices, and which of them can be used.
void LotterResultLayer::eggLotteryStyle() {
    for (const auto& [choice, ten] : {std::pair(&m_one, false), std::pair(&m_ten, true)}) {
        const std::string price = priceText(m_type, ten);
        write(choice->price, price);
        if (price.empty())  // a text without a price is centred
            choice->text->setPositionY(choice->button->position().y + 2);
    }
    if (m_type == DRAW_TODAY_HERO || m_type == DRAW_TODAY_EQUIP) {
        m_ten.setVisible(false);
        m_one.move(60);
        // Puts "close" 60 to the left of the hidden ten button's place: with ten at 300 and close
        // at 500 the offset is 300 - 500 - 60 = -260, which gives 240.
        m_close.move(m_ten.button->position().x - m_close.button->position().x - 60);
    } else if (m_type == DRAW_TAVERN) {
        m_one.setVisible(false);
        m_ten.setVisible(false);
    } else if (m_type == DRAW_ROCKET) {
        write(m_one.text, LocalizedText("one_lotter_text"));
        write(m_ten.text, LocalizedText("ten_lotter_text"));
    } else if (m_type == DRAW_FREE_FRIEND || m_type == DRAW_FREE_GEM) {
        m_one.disable();
        m_ten.disable();
    }
}

// --- pages

int LotterResultLayer::pages() const {
    const DrawState& draw = drawState();
    return static_cast<int>(draw.m_new_cards.size() + draw.m_new_items.size() + draw.m_new_equips.size());
}

void LotterResultLayer::turnTo(int page) {
    // With nothing drawn this is -1: no panel is built and both arrows end up hidden.
    const int last = pages() - 1;
    if (page >= 0 && page <= last) {
        if (m_details)
            m_details->removeFromParent();
        m_page = page;
        m_details = detailsOf(page);
        if (m_details)
            addChild(m_details, 0);
    }
    // Runs for a refused page too; `m_page` is then unchanged, so the arrows stay as they were.
    m_leftArrowButton->setVisible(m_page > 0);
    m_rightArrowButton->setVisible(m_page < last);
}

Ref<Node> LotterResultLayer::detailsOf(int page) const {
    using Panel = CardInfoLayer::Panel;
    const DrawState& draw = drawState();
    // Each list that is passed takes its size off the index. With 2 cards and 3 items, page 3
    // becomes 1, the second item, and page 5 becomes 3 and then 0, the first equipment.
    auto index = static_cast<std::size_t>(page);
    if (index < draw.m_new_cards.size()) {
        const CardData& card = draw.m_new_cards[index];
        return detailsOfCard(card.configId, card.level, card.star, Panel::card);
    }
    index -= draw.m_new_cards.size();
    if (index < draw.m_new_items.size()) {
        const int id = draw.m_new_items[index].itemId;
        const S_ItemConfig* item = CItemConfig::GetInstance()->FindItemConfigByID(id);
        // A fragment's item id serves as the card's config id here, shown at level 1 with one
        // star.
        if (item && item->isCardPiece())
            return detailsOfCard(static_cast<std::uint32_t>(id), 1, 1, Panel::fragment);
        itemDetailState() = {.itemId = id};
        return create<ItemDetailLayer>(ItemDetailLayer::Use::panel);
    }
    // Unchecked, so callers must pass a page below `pages()`, as `turnTo` does.
    const EquipData& equip = draw.m_new_equips[index - draw.m_new_items.size()];
    equipDetailState() = {.equipId = equip.id, .configId = static_cast<int>(equip.configId)};
    return create<EquipmentDetailLayer>(EquipmentDetailLayer::Use::panel);
}

void LotterResultLayer::touchEnded(Touch& touch) {
    const float way = touch.point().x - touch.start().x;
    // A finger that moves from 200 to 120 gives -80 and opens the next page, while a move of
    // exactly 50 does nothing.
    if (std::abs(way) > kSwipe)
        turnTo(m_page + (way > 0 ? -1 : 1));
}

// --- draw again, or close

void LotterResultLayer::again(bool ten) {
    if (hasRoom(*this, m_type))  // first: nobody should buy gems, only to learn that his bag is full
        startDraw(*this, m_type, ten);
}

void LotterResultLayer::closeCallback() {
    for (const CardData& card : drawState().m_new_cards) {
        std::string name;
        // Once a share was offered, this skips every card, so the next press on "close" leaves the
        // page.
        if (m_hasOfferedShare ||
            !CardConfig::GetInstance()->getCardNameByConfigId(static_cast<int>(card.configId), name))
            continue;
        // If `share` returns false the flag stays unset and the next card gets its chance; if it
        // returns true the page stays open.
        m_hasOfferedShare = socialHooks().share(kDrawnSomethingRare, static_cast<int>(card.quality), name);
        if (m_hasOfferedShare)
            return;
    }
    leaveDraw(m_type == DRAW_TAVERN   ? SCENE_PUB_ACTIVITY
              : m_type == DRAW_ROCKET ? SCENE_ACTIVITIES
                                      : SCENE_STORE);
}
