// What the workshops share: the player's cards or equipment in a strip, the chosen one on its stage, and the
// price beside the purse.
//     m_strip = create<CardStrip>(Point{10, 778}, [this](std::uint32_t cardId) { choose(cardId); });
//     choose(m_strip->showOwned(GetTrainableAllID(), trainState().selectCardId));
#pragma once

#include "Classes/core/CardLists.h"
#include "Classes/ui/HeadStrip.h"
#include "Classes/ui/SuperCard.h"
#include "engine/designer.h"
#include "engine/label.h"

// What the player owns as heads. A tap chooses one, again as well.
class OwnedStrip : public HeadStrip {
public:
    using Chosen = std::function<void(std::uint32_t id)>;

    // Marks the wanted one, or the first when that isn't listed, and answers which; 0 when there is none.
    // While the same one is marked, the strip stays where the player has pushed it.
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

// A whole card, where the layout has a place for it.
struct CardStage {
    Ref<Sprite> place;  // of the layout; it hides
    float scale = 0.65f;
    Ref<SuperCard> card = {};
    Ref<Sprite> light = {};  // that hides it

    // The card replaces the one before.
    void show(int cardConfigId, int stars);
    void show(const CardData& one) { show(static_cast<int>(one.configId), static_cast<int>(one.star)); }
    void clear();
    // It is nothing but light, until it is unveiled.
    void veil();
    void unveil();
};

// What something costs, and what the player has of it.
struct PriceLine {
    Ref<Label> price, purse;

    // False when it isn't enough: the purse tells it in its colour.
    bool show(int cost, int owned) const;
};
