// What pages for improving heroes and equipment share.
#include "Classes/ui/Workshop.h"

#include "Classes/core/Colours.h"
#include "Classes/core/NodeHelpers.h"
#include "Classes/ui/Things.h"
#include "engine/action.h"
#include "engine/base/text_format.h"
#include "share/include/EquipConfig.h"

// Shows the player's cards or equipment as a strip of heads, one large card on a stage, and a
// price beside the purse. The strip counts by index while its callers think in ids, and `m_ids`
// ties the two together: `showOwned` refills it before the heads are drawn, and the handlers for
// taps and for `dress` look the id up in it. The stage and the price line hold no list; they draw
// what the page hands them.
OwnedStrip::OwnedStrip(Point place, Chosen idChosen, Size view) : HeadStrip(view) {
    setPosition(place);
    chosen = [this, idChosen = std::move(idChosen)](int index) {
        idChosen(m_ids[static_cast<std::size_t>(index)]);
    };
}

// A choice of -1 becomes a huge unsigned number, so the one bound check yields 0 for it as well as
// for an empty list.
std::uint32_t OwnedStrip::marked() const {
    const auto place = static_cast<std::size_t>(choice());
    return place < m_ids.size() ? m_ids[place] : 0;
}

std::uint32_t OwnedStrip::showOwned(const IdList& ids, std::uint32_t wanted) {
    // Read before `m_ids` is cleared, since `marked` looks the id up there.
    const std::uint32_t before = marked();
    m_ids.clear();
    std::ranges::copy_if(ids, std::back_inserter(m_ids), [this](std::uint32_t id) { return isOwned(id); });
    const auto found = std::ranges::find(m_ids, wanted);
    const int place = found == m_ids.end() ? 0 : static_cast<int>(found - m_ids.begin());
    const auto count = static_cast<int>(m_ids.size());
    // Compares ids, not places: if 7 is marked in 5, 7, 9 and 5 goes, the mark moves from place 1
    // to 0 and the scroll position is still kept.
    if (before != 0 && found != m_ids.end() && *found == before) {
        refresh(count, place);
        // The list may have become shorter, so the old offset can lie beyond its new end.
        setOffset(withinBounds(offset()));
    } else {
        show(count, place);
    }
    return marked();
}

CardStrip::CardStrip(Point place, Chosen cardChosen, Size view)
    : OwnedStrip(place, std::move(cardChosen), view) {
    // The card is looked up each time a head is dressed, so the head shows its current data; a
    // card that is gone leaves the head undressed.
    dress = [this](Node& head, int index) {
        if (const CardData* card = my_card_data_manager.GetByID(m_ids[static_cast<std::size_t>(index)]))
            dressAsCard(head, *card);
    };
}

EquipStrip::EquipStrip(Point place, Chosen equipChosen, Size view)
    : OwnedStrip(place, std::move(equipChosen), view) {
    dress = [this](Node& head, int index) {
        if (const EquipData* equip = my_equip_data_manager.GetByID(m_ids[static_cast<std::size_t>(index)]))
            dressWith(head, pictureOf(Thing::equipment, static_cast<int>(equip->configId)),
                      formatText("%d", EquipConfig::GetInstance()->GetLevel(*equip)));
    };
}

void CardStage::show(int cardConfigId, int stars) {
    clear();
    place->setVisible(false);
    card = SuperCard::CreateCard(cardConfigId, stars);
    if (!card)
        return;
    card->setScale(scale);
    addBeside(*place, card);
}

void CardStage::clear() {
    for (const Ref<Node>& part : {Ref<Node>(card), Ref<Node>(light)})
        if (part)
            part->removeFromParent();
    card = nullptr;
    light = nullptr;
}

void CardStage::veil() {
    light = card ? Sprite::fromFile("card_light.png") : nullptr;
    if (!light)
        return;
    light->setScale(scale);
    light->runAction(forever(sequence({scaleTo(0.1f, scale * 1.03f), scaleTo(0.1f, scale)})));
    addBeside(*card, light);
}

void CardStage::unveil() {
    if (!light)
        return;
    // Ends the endless pulsing, which would otherwise set the scale in each frame against the
    // growing below.
    light->stopAllActions();
    light->runAction(
        sequence({together({fadeOut(0.6f), easeOut(scaleTo(0.6f, scale * 1.25f), 2)}), removeSelf()}));
    // The light removes itself after fading. Dropping the reference now makes a second `unveil` do
    // nothing.
    light = nullptr;
    card->runAction(sequence({scaleTo(0.15f, scale * 1.08f), scaleTo(0.2f, scale)}));
}

bool PriceLine::show(int cost, int owned) const {
    write(price, TransformNumberIntoDigit(cost));
    write(purse, TransformNumberIntoDigit(owned));
    // Having exactly the cost is enough: the colour and the result both change only below it.
    purse->setColor(owned < cost ? colours::bad : price->color());
    return owned >= cost;
}
