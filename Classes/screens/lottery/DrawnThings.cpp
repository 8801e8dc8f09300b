// The pictures and names of what the last draw brought.
#include "Classes/screens/lottery/DrawnThings.h"

#include "Classes/core/state/DrawState.h"
#include "Classes/ui/SuperCard.h"
#include "Classes/ui/Things.h"
#include "share/include/EquipConfig.h"
#include "share/include/ItemConfig.h"

namespace {

// Converts the last draw, as kept in drawState(), into pictures with names. Items that are pieces
// of a card take the same path as cards. Both helpers may return a thing without a picture, and
// drawnThings drops those at the end, so its callers can use the pictures without a test.
constexpr int kRareQuality = 4;

DrawnThing cardThing(int configId, int stars, bool isFragment) {
    // An id without a config gives a null picture, which drawnThings filters out later.
    const auto card = CardConfig::GetInstance()->FindCardConfig(configId)
                          ? SuperCard::CreateCard(configId, stars)
                          : nullptr;
    if (card && isFragment)
        card->ShowBigFragment();
    return {card, nameOf(Thing::card, configId), true,
            !isFragment && CardConfig::GetInstance()->getCardQuality(configId) >= kRareQuality};
}

DrawnThing itemThing(int id) {
    const S_ItemConfig* item = CItemConfig::GetInstance()->FindItemConfigByID(id);
    // The item's id is used directly as the card's id, with one star. A fragment is never marked
    // as rare, whatever the quality of its hero.
    if (item && item->isCardPiece())
        return cardThing(id, 1, true);
    return {pictureOf(Thing::item, id), nameOf(Thing::item, id)};
}

}  // namespace

std::vector<DrawnThing> drawnThings() {
    const DrawState& draw = drawState();
    std::vector<DrawnThing> things;
    for (const CardData& card : draw.m_new_cards)
        things.push_back(cardThing(static_cast<int>(card.configId), static_cast<int>(card.star), false));
    for (const ItemData& item : draw.m_new_items)
        things.push_back(itemThing(item.itemId));
    for (const EquipData& equip : draw.m_new_equips) {
        const int kind = static_cast<int>(equip.configId);
        things.push_back({pictureOf(Thing::equipment, kind), nameOf(Thing::equipment, kind), false,
                          EquipConfig::GetInstance()->GetQuality(kind) >= kRareQuality});
    }
    // Must precede the test of the size, which is about things that can be shown.
    std::erase_if(things, [](const DrawnThing& thing) { return !thing.picture; });
    // A fragment bears its hero's name. If it is the only thing, there is room for its own, with the word
    // "Fragment".
    if (things.size() == 1 && draw.m_new_items.size() == 1)
        things.front().name = nameOf(Thing::item, draw.m_new_items.front().itemId);
    return things;
}
