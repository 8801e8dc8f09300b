// What the workshops share.
#include "Classes/ui/Workshop.h"

#include "Classes/core/Colours.h"
#include "Classes/core/NodeHelpers.h"

CardStrip::CardStrip(Point place, std::function<void(std::uint32_t)> cardChosen, Size view)
    : HeadStrip(view) {
    setPosition(place);
    dress = [this](Node& head, int index) {
        if (const CardData* card = my_card_data_manager.GetByID(m_cards[static_cast<std::size_t>(index)]))
            dressAsCard(head, *card);
    };
    chosen = [this, cardChosen = std::move(cardChosen)](int index) {
        cardChosen(m_cards[static_cast<std::size_t>(index)]);
    };
}

std::uint32_t CardStrip::showCards(const IdList& cards, std::uint32_t wanted) {
    m_cards.clear();
    std::ranges::copy_if(cards, std::back_inserter(m_cards),
                         [](std::uint32_t id) { return my_card_data_manager.GetByID(id) != nullptr; });
    const auto found = std::ranges::find(m_cards, wanted);
    const int count = static_cast<int>(m_cards.size());
    const int choice = found == m_cards.end() ? 0 : static_cast<int>(found - m_cards.begin());
    show(count, choice);
    for (const auto& arrow : m_arrows)
        if (arrow)
            arrow->setVisible(static_cast<float>(count) * cellSize(*this).width > viewSize().width);
    return m_cards.empty() ? 0 : m_cards[static_cast<std::size_t>(choice)];
}

void CardStage::show(int cardConfigId, int stars) {
    clear();
    if (!place || !place->parent())
        return;
    place->setVisible(false);
    card = SuperCard::CreateCard(cardConfigId, stars);
    if (!card)
        return;
    card->setPosition(place->position());
    card->setScale(scale);
    place->parent()->addChild(card);
}

void CardStage::clear() {
    if (card)
        card->removeFromParent();
    card = nullptr;
}

bool PriceLine::show(int cost, int owned) const {
    write(price, TransformNumberIntoDigit(cost));
    write(purse, TransformNumberIntoDigit(owned));
    if (purse)
        purse->setColor(owned < cost ? colours::bad : price ? price->color() : colours::text);
    return owned >= cost;
}
