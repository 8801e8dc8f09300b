// What pages for improving heroes and equipment share: a strip of the player's cards or equipment, a large
// card for the chosen hero, and the price beside what the player has.
//     m_strip = create<CardStrip>(Point{10, 778}, [this](std::uint32_t cardId) { choose(cardId); });
//     choose(m_strip->showOwned(GetTrainableAllID(), trainState().selectCardId));
#pragma once

#include "Classes/core/CardLists.h"
#include "Classes/ui/HeadStrip.h"
#include "Classes/ui/SuperCard.h"
#include "engine/designer.h"
#include "engine/label.h"

// The player's cards or equipment as heads. `idChosen` is called at each tap, even on the marked head.
class OwnedStrip : public HeadStrip {
public:
    using Chosen = std::function<void(std::uint32_t id)>;

    // Marks `wanted`, or the first id if `wanted` is gone. Returns the marked id; 0 if the strip is empty. If
    // `wanted` was marked already, the strip keeps its scroll position.
    std::uint32_t showOwned(const IdList& ids, std::uint32_t wanted);
    const IdList& owned() const { return m_ids; }

protected:
    OwnedStrip(Point place, Chosen idChosen, Size view);
    virtual bool isOwned(std::uint32_t id) const = 0;
    std::uint32_t marked() const;

    IdList m_ids;
};

class CardStrip : public OwnedStrip {
public:
    CardStrip(Point place, Chosen cardChosen, Size view = usualSize());

protected:
    bool isOwned(std::uint32_t cardId) const override { return my_card_data_manager.GetByID(cardId); }
};

class EquipStrip : public OwnedStrip {
public:
    EquipStrip(Point place, Chosen equipChosen, Size view = usualSize());

protected:
    bool isOwned(std::uint32_t equipId) const override { return my_equip_data_manager.GetByID(equipId); }
};

// A whole card at the place that a layout marks.
struct CardStage {
    Ref<Sprite> place;  // the layout's marker, hidden when the card is shown
    float scale = 0.65f;
    Ref<SuperCard> card = {};
    Ref<Sprite> light = {};  // covers the card, see `veil`

    // Replaces the card shown before.
    void show(int cardConfigId, int stars);
    void show(const CardData& one) { show(static_cast<int>(one.configId), static_cast<int>(one.star)); }
    void clear();
    // Covers the card with light, until `unveil`.
    void veil();
    void unveil();
};

// The price of something, and how much the player has.
struct PriceLine {
    Ref<Label> price, purse;

    // False if the player has too little: then his amount is shown in red.
    bool show(int cost, int owned) const;
};
