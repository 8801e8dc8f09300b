// What a draw has brought.
#include "Classes/screens/lottery/DrawnThings.h"

#include <algorithm>

#include "Classes/core/Rewards.h"
#include "Classes/core/state/DrawState.h"
#include "Classes/ui/SuperCard.h"
#include "Classes/ui/Things.h"
#include "share/include/EquipConfig.h"
#include "share/include/ItemConfig.h"

namespace {

constexpr int kRareQuality = 4;

// Heroes and monsters stand by their kind, others by quality; then the newest first.
bool sortFuncCard(const CardData& a, const CardData& b) {
    if (is_man_card(static_cast<int>(a.configId)) != is_man_card(static_cast<int>(b.configId)))
        return a.configId < b.configId;
    return a.quality != b.quality ? a.quality > b.quality : a.id > b.id;
}

bool sortFuncEquip(const EquipData& a, const EquipData& b) {
    const auto quality = [](const EquipData& equip) {
        return EquipConfig::GetInstance()->GetQuality(static_cast<int>(equip.configId));
    };
    return quality(a) != quality(b) ? quality(a) > quality(b) : a.id > b.id;
}

// The order of mixed cards may run in a circle, which the library's sorting doesn't bear.
template <class T>
std::vector<T> sorted(std::vector<T> list, bool (*isBefore)(const T&, const T&)) {
    for (std::size_t next = 1; next < list.size(); ++next)
        for (std::size_t at = next; at > 0 && isBefore(list[at], list[at - 1]); --at)
            std::swap(list[at], list[at - 1]);
    return list;
}

DrawnThing cardThing(int configId, int stars, bool isFragment) {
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
    if (item && item->isCardPiece())
        return cardThing(id, 1, true);
    return {pictureOf(Thing::item, id), nameOf(Thing::item, id)};
}

}  // namespace

void takeDraw(const LotteryResponse& reply) {
    DrawState& draw = drawState();
    draw.m_new_cards = sorted(reply.cards, sortFuncCard);
    draw.m_new_equips = sorted(reply.equips, sortFuncEquip);
    draw.m_new_items = reply.items;
    std::erase_if(draw.m_new_items, [](const ItemData& item) {
        return !CItemConfig::GetInstance()->FindItemConfigByID(item.itemId);
    });

    applyReward(reply);
    setItemCounts(reply.itemCounts1);
    setItemCounts(reply.itemCounts2);
    g_my_player_info.gems = reply.player.gems;
    g_my_player_info.friendPoints = reply.player.friendPoints;
    g_my_player_info.gold = reply.player.gold;
}

Belongings::Belongings() : cards(my_card_data_manager.GetAllID()), equips(my_equip_data_manager.GetAllID()) {
    for (const ItemData& item : my_item_data_manager.GetAllItemCopy())
        items[item.itemId] = item.count;
}

bool findDraw(const Belongings& before) {
    const auto newOnes = [](const auto& owned, const std::vector<std::uint32_t>& known) {
        auto things = owned.GetAllItemCopy();
        std::erase_if(things,
                      [&known](const auto& thing) { return std::ranges::binary_search(known, thing.id); });
        return things;
    };
    DrawState& draw = drawState();
    draw.m_new_cards = sorted(newOnes(my_card_data_manager, before.cards), sortFuncCard);
    draw.m_new_equips = sorted(newOnes(my_equip_data_manager, before.equips), sortFuncEquip);
    draw.m_new_items.clear();
    for (const ItemData& item : my_item_data_manager.GetAllItemCopy()) {
        const auto held = before.items.find(item.itemId);
        if (const int more = item.count - (held == before.items.end() ? 0 : held->second);
            more > 0 && CItemConfig::GetInstance()->FindItemConfigByID(item.itemId))
            draw.m_new_items.push_back({.itemId = item.itemId, .count = more});
    }
    return !draw.m_new_cards.empty() || !draw.m_new_equips.empty() || !draw.m_new_items.empty();
}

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
    std::erase_if(things, [](const DrawnThing& thing) { return !thing.picture; });
    return things;
}
