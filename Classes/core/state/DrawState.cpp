// Takes over what a draw brought, and sorts the cards and equipment.
#include "Classes/core/state/DrawState.h"

#include "Classes/core/PlayerState.h"
#include "share/include/EquipConfig.h"
#include "share/include/ItemConfig.h"

namespace {

// A hero and a monster are sorted by config id. Of two heroes, or two monsters, the one of higher quality
// comes first; if their qualities are equal, the newer one.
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

// An insertion sort: with heroes and monsters mixed, the comparison isn't transitive, which `std::sort`
// requires.
template <class T>
std::vector<T> sorted(std::vector<T> list, bool (*isBefore)(const T&, const T&)) {
    for (std::size_t next = 1; next < list.size(); ++next)
        for (std::size_t at = next; at > 0 && isBefore(list[at], list[at - 1]); --at)
            std::swap(list[at], list[at - 1]);
    return list;
}

}  // namespace

void DrawState::take(std::vector<CardData> cards, std::vector<ItemData> items,
                     std::vector<EquipData> equips) {
    m_new_cards = sorted(std::move(cards), sortFuncCard);
    m_new_equips = sorted(std::move(equips), sortFuncEquip);
    m_new_items = std::move(items);
    std::erase_if(m_new_items, [](const ItemData& item) {
        return !CItemConfig::GetInstance()->FindItemConfigByID(item.itemId);
    });
}
