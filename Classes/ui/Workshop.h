// What the workshops share: the player's cards in a strip, the chosen one on its stage, and the price beside
// the purse.
//     m_strip = create<CardStrip>(Point{10, 778}, [this](std::uint32_t cardId) { choose(cardId); });
//     choose(m_strip->showCards(GetTrainableAllID(), trainState().selectCardId));
#pragma once

#include "Classes/core/CardLists.h"
#include "Classes/ui/HeadStrip.h"
#include "Classes/ui/SuperCard.h"
#include "engine/designer.h"
#include "engine/label.h"

// The player's cards as heads. A tap chooses one, again as well.
class CardStrip : public HeadStrip {
public:
    CardStrip(Point place, std::function<void(std::uint32_t cardId)> cardChosen, Size view = usualSize());

    // Marks the wanted card, or the first when that isn't listed, and answers which; 0 when there is none.
    std::uint32_t showCards(const IdList& cards, std::uint32_t wanted);
    const IdList& cards() const { return m_cards; }
    // These point to heads out of sight, and hide when there can't be any.
    void setArrows(const Ref<Sprite>& left, const Ref<Sprite>& right) { m_arrows = {left, right}; }

private:
    IdList m_cards;
    std::vector<Ref<Sprite>> m_arrows;
};

// A whole card, where the layout has a place for it.
struct CardStage {
    Ref<Sprite> place;  // of the layout; it hides
    float scale = 0.65f;
    Ref<SuperCard> card;

    // The card replaces the one before.
    void show(int cardConfigId, int stars);
    void show(const CardData& one) { show(static_cast<int>(one.configId), static_cast<int>(one.star)); }
    void clear();
};

// What something costs, and what the player has of it.
struct PriceLine {
    Ref<Label> price, purse;

    // False when it isn't enough: the purse tells it in its colour.
    bool show(int cost, int owned) const;
};
