// The choice of heroes who go on fighting the world boss.
#include "Classes/screens/pve/ContinueFightLayer.h"

#include <algorithm>

#include "Classes/core/CardLists.h"
#include "Classes/screens/pve/WorldBoss.h"
#include "Classes/ui/RowList.h"
#include "Classes/ui/Screen.h"

namespace {

// Lets the player fill five places with cards from a list that shows five in each row. CardCell
// ties its buttons to card ids and passes the touched id to add(), which fills the first free
// place, while touching a place runs clear(). The offered cards are read once in the constructor,
// so the list stays the same while the page is open. The fight button only shows a message.
constexpr int kCardsPerRow = 5, kOverLayout = 10;
constexpr float kCardScale = 0.4f;

}  // namespace

// A row of five cards.
class ContinueFightLayer::CardCell : public Layer, public DesignerOwner {
public:
    explicit CardCell(std::function<void(std::uint32_t cardId)> add) : m_add(std::move(add)) {}
    bool init() override { return loadDesignerFile(*this, "continueFightCell_ccbi") != nullptr; }
    void bind(Bindings& file) override {
        // These names count from card0, whereas the places in the layer's bind() count from
        // positionButton1.
        for (std::size_t i = 0; i < m_buttons.size(); ++i)
            file.member(formatText("card%d", i), m_buttons[i]);
        file.button("cardClickCallback", [this](ControlButton& sender, int) {
            // The button's position in m_buttons is also the index of its card in m_cards, so both
            // arrays must be filled in step.
            const auto button = std::ranges::find(m_buttons, &sender, &Ref<ControlButton>::get);
            if (button != m_buttons.end())
                m_add(m_cards[static_cast<std::size_t>(button - m_buttons.begin())]);
        });
    }
    // Shows five of `cards`, beginning at index `first`.
    void setCardIds(const IdList& cards, std::size_t first) {
        for (std::size_t i = 0; i < m_buttons.size(); ++i) {
            const std::size_t index = first + i;
            // Past the end the id is 0: with seven cards, the second row starts at 5, shows cards
            // 5 and 6, and gets 0 for the other three.
            m_cards[i] = index < cards.size() ? cards[index] : 0;
            ControlButton* const button = m_buttons[i];
            // A row can be filled more than once, and without this the new head would be laid over
            // the old one.
            button->removeAllChildren();
            const CardData* const card = my_card_data_manager.GetByID(m_cards[i]);
            // Hidden buttons can't be touched, so an empty position passes no id to add().
            button->setVisible(card != nullptr);
            const auto head =
                card ? SuperCard::CreateHead(static_cast<int>(card->configId), static_cast<int>(card->star))
                     : nullptr;
            if (!head)
                continue;
            // A child's position counts from the corner of its parent, so half the size is the
            // middle of the button.
            head->setPosition(button->contentSize().width / 2, button->contentSize().height / 2);
            button->addChild(head);
        }
    }

private:
    const std::function<void(std::uint32_t cardId)> m_add;
    std::array<Ref<ControlButton>, kCardsPerRow> m_buttons;
    std::array<std::uint32_t, kCardsPerRow> m_cards{};
};

ContinueFightLayer::ContinueFightLayer() : m_offered(WorldBossLayer::getAvailableCardList()) {
    listenToTouches(0, true);
}

void ContinueFightLayer::bind(Bindings& file) {
    for (std::size_t i = 0; i < m_places.size(); ++i)
        file.member(formatText("positionButton%d", i + 1), m_places[i].button);
    file.button("teamMemberCallBack", [this](ControlButton& sender, int) {
        for (Place& place : m_places)
            if (place.button.get() == &sender)
                clear(place);
    });
    file.button("giveUpCallBack", leadBack(SCENE_WORLD_BOSS));
    file.button("fightCallBack",
                [] { ShowLightweightNotification(LocalizedText("alertview_system_not_open")); });
}

bool ContinueFightLayer::init() {
    if (!loadDesignerFile(*this, "continueFight_ccbi"))
        return false;
    const auto list = create<RowList>(Rect{0, 669, 640, 320}, Size{640, 127});
    list->rows<CardCell>(
        [this](CardCell& row, int index) {
            row.setCardIds(m_offered, static_cast<std::size_t>(index) * kCardsPerRow);
        },
        [this](std::uint32_t card) { add(card); });
    addChild(list, kOverLayout);
    // Rounds up, so that a last row with fewer cards is shown too: 11 cards give 15 / 5 = 3 rows,
    // and none give 4 / 5 = 0.
    list->show((static_cast<int>(m_offered.size()) + kCardsPerRow - 1) / kCardsPerRow);
    return true;
}

// Puts the hero into the first free place, unless the same hero has been chosen already.
void ContinueFightLayer::add(std::uint32_t cardId) {
    const CardData* const card = my_card_data_manager.GetByID(cardId);
    // Compares heroes and not card ids, so two different cards of one hero can't both be chosen.
    // Empty places are left out of the comparison.
    const bool isThere = std::ranges::any_of(m_places, [hero = heroOf(cardId)](const Place& place) {
        return place.cardId != 0 && heroOf(place.cardId) == hero;
    });
    // A cardId of 0 marks a free place. If all five are taken, the touch is ignored.
    const auto free = std::ranges::find(m_places, 0u, &Place::cardId);
    if (!card || isThere || free == m_places.end())
        return;
    free->cardId = cardId;
    free->card = SuperCard::CreateCard(static_cast<int>(card->configId), static_cast<int>(card->star));
    free->card->setScale(kCardScale);
    // The card becomes a child of the layer and not of the button, so it takes over the button's
    // position and clear() has to remove it separately.
    free->card->setPosition(free->button->position());
    addChild(free->card, kOverLayout);
}

void ContinueFightLayer::clear(Place& place) {
    place.cardId = 0;
    // The place lets go of its card first, while the local reference keeps the card alive until it
    // is removed. For an empty place nothing happens.
    if (const Ref<SuperCard> card = std::exchange(place.card, nullptr))
        card->removeFromParent();
}
