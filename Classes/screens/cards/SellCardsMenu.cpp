// The list of cards that can be sold.
#include "Classes/screens/cards/SellCardsMenu.h"

#include "Classes/core/Precious.h"
#include "Classes/core/TextHelpers.h"
#include "Classes/core/state/CardState.h"
#include "Classes/core/state/DrawState.h"
#include "Classes/net/records/CardMessages.h"
#include "Classes/ui/CardRow.h"
#include "Classes/ui/Marks.h"
#include "Classes/ui/Screen.h"
#include "Classes/ui/TodaysPrice.h"
#include "share/include/GlobalConfig.h"

namespace {

// Lets the player tick cards and sell them, or sell monsters in one go. Ticks live in
// m_choice.selected: a tap toggles a card there, and the rows' check boxes, the total and the sell
// button are all derived from that set. Both ways of selling meet in askToSell, which asks for
// consent and sends the order; an accepted reply then clears the ticks and rebuilds the list.
// Prices are worked out on the spot from card and configuration, and a card that lacks either
// counts as 0.
int priceOf(std::uint32_t cardId) {
    const CardData* card = my_card_data_manager.GetByID(cardId);
    const S_CardConfig* config =
        card ? CardConfig::GetInstance()->FindCardConfig(static_cast<int>(card->configId)) : nullptr;
    return config ? GlobalConfig::GetInstance()->CalcCardPrice(
                        config->m_quality, static_cast<int>(card->level), config->m_extra_gold)
                  : 0;
}

}  // namespace

void SellCardsMenu::bind(Bindings& file) {
    m_signs.bind(file, "CCLabelPage", "emptyTipLabel");
    file.member("CCLabelHasCard", m_hasCard);
    file.member("CCLabelHeroCount", m_heroCount);
    file.member("CCLabelTotalPrice", m_totalPrice);
    file.member("sellBtn", m_sellBtn);
    file.button("OnBackButtonClicked", [this] { goBack(); });
    file.button("OnSellButtonClicked", [this] { sellSelected(); });
    file.button("sellAllbuttonCallBack", [this] { sellMonsters(); });
}

bool SellCardsMenu::init() {
    addBackground(*this);
    loadDesignerFile(*this, "card_sell_ccbi");
    m_list = create<PagedList>(m_choice.page, Point{20, 248}, Size{10, 60});
    m_list->setSigns(m_signs);
    const auto tick = [this](std::uint32_t card) { SellCardItemBeClicked(card); };
    // A tap on the head or on the row toggles the card, and the row redraws its check box from the
    // selection, so the box holds no state of its own.
    m_list->rows<CardRow>(
        [this](CardRow& row, int index) {
            const std::uint32_t card = m_cards[index];
            row.show(card);
            row.setText("price", formatText("%d", priceOf(card)));
            row.setShown("checkBox", m_choice.selected.contains(card));
        },
        "card_sell_item_ccbi",
        CardRow::Buttons{{"OnCheckBoxButtonClicked", {}}, {"OnHeadButtonClicked", tick}});
    m_list->touched = [this](int index) { SellCardItemBeClicked(m_cards[index]); };
    addChild(m_list, -1);
    hearReplies(*this);
    showCards();
    return true;
}

void SellCardsMenu::showCards() {
    m_cards = GetSellableAllID();
    // The selection can be older than the list just fetched, so it is matched with the new list
    // before the count and the total are worked out from it.
    keepListed(m_choice.selected, m_cards);
    write(m_hasCard, formatText("%d/%d", my_card_data_manager.size(), g_my_player_info.cardBagSize));
    m_list->refresh(static_cast<int>(m_cards.size()));
    updateCardsCountAndMoney();
}

void SellCardsMenu::SellCardItemBeClicked(std::uint32_t cardId) {
    // erase returns the number of removed entries, so 0 means that the card wasn't ticked and has
    // to be added now.
    if (!m_choice.selected.erase(cardId))
        m_choice.selected.insert(cardId);
    m_list->refresh();
    updateCardsCountAndMoney();
}

void SellCardsMenu::updateCardsCountAndMoney() {
    int price = 0;
    for (const std::uint32_t card : m_choice.selected)
        price += priceOf(card);
    write(m_heroCount, formatText("%d", m_choice.selected.size()));
    write(m_totalPrice, TransformNumberIntoDigit(price));
    // With nothing ticked the button is disabled, which keeps sellSelected from asking about an
    // empty order.
    m_sellBtn->setEnabled(!m_choice.selected.empty());
}

void SellCardsMenu::sellSelected() {
    askToSell(m_choice.selected, std::ranges::any_of(m_choice.selected, preciousTo(UseUp::sellCard)));
}

// Works on a set of its own and leaves the player's ticks alone. Experience cards are left out
// even when they count as monsters. If nothing remains, a notification replaces the question.
void SellCardsMenu::sellMonsters() {
    Selection monsters;
    std::ranges::copy_if(m_cards, std::inserter(monsters, monsters.end()),
                         [](std::uint32_t card) { return isMonsterCard(card) && !isExperienceCard(card); });
    if (monsters.empty())
        return ShowLightweightNotification(LocalizedText("sell_card_tip3"));
    askToSell(monsters, false);
}

// The lambdas capture `cards` by value because they run after this function has returned, and
// sellMonsters passes a local set.
void SellCardsMenu::askToSell(const Selection& cards, bool withWarning) {
    const auto sell = [this, cards] {
        requestOnce(*this, e_command::sellCards, SellCard{.cardIds = {cards.begin(), cards.end()}}, {},
                    [this] { showCards(); });
    };
    const auto arePrecious = [cards] { return std::ranges::any_of(cards, preciousTo(UseUp::sellCard)); };
    // `shown` is evaluated now, when the question is put, while arePrecious can be evaluated again
    // on consent. If the answers differ, payAsShown has the means to ask again, this time with the
    // warning.
    const auto agree = [this, cards, sell, arePrecious, shown = arePrecious()] {
        payAsShown(*this, shown, arePrecious, sell, [this, cards] { askToSell(cards, true); });
    };
    ShowAlertView(
        (withWarning ? LocalizedText("sell_card_tipWarning") : "") + LocalizedText("sell_card_tip1") +
            currencyAmount(std::ssize(cards), "sell_card_tip2"),
        {{LocalizedText("alertview_confirm"), agree}, {LocalizedText("alertview_cancel"), nullptr}});
}

void SellCardsMenu::goBack() {
    // The list of all cards starts from its first page next time, since a sale may have changed
    // its length.
    myCardsState().page = 1;
    GameSceneManager& scenes = *GameSceneManager::SharedGameSceneManager();
    if (scenes.pageBefore() == SCENE_LOTTERY_RESULT)  // the results page would show sold cards
        return scenes.goBack(SCENE_STORE);
    // The gem draw page reads its kind of draw from the shared state, so this must be set before
    // the return.
    if (scenes.pageBefore() == SCENE_LOTTERY_GEM)
        drawState().gemLotteryType = GEM_DRAWS_HEROES;
    scenes.goBack();
}

// A refusal keeps both ticks and list, so the player can try again. After a sale the ticks are
// cleared first, because showCards computes the total from them. A sale of monsters clears them
// too.
void SellCardsMenu::OnSellCardsMessageCallBack(SellCardResult& reply) {
    if (isRefused(reply))
        return;
    playSound(kSoldSound);
    m_choice.selected.clear();
    showCards();
}
