// Snapshots of what the player owns, and their comparison.
#include "Classes/core/Belongings.h"

#include <algorithm>

#include "Classes/core/CountDown.h"
#include "Classes/core/PlayerState.h"
#include "Classes/core/TextHelpers.h"
#include "engine/base/text_format.h"
#include "share/include/CardConfig.h"
#include "share/include/EquipConfig.h"
#include "share/include/ItemConfig.h"
#include "share/include/LocaleConfig.h"
#include "share/include/Numbers.h"
#include "share/include/PvpConfig.h"

namespace {

// Copies what the player owns into maps ordered by id, and compares such copies. `haveChanged` and
// `Gained` both take their second snapshot through `comparableNow`, so a refill of arena swords
// counts neither as a change nor as a gain. The ordered maps can be compared pair by pair, and new
// cards and equipment are the ids that the old map lacks. `Gained::news` turns the differences
// into one text.
template <class Thing>
std::map<std::uint32_t, Thing> byId(const ByIDManager<Thing, true>& things) {
    std::map<std::uint32_t, Thing> all;
    for (Thing& thing : things.GetAllItemCopy())
        all.emplace_hint(all.end(), thing.id, std::move(thing));
    return all;
}

template <class Thing>
std::vector<Thing> newOnes(const std::map<std::uint32_t, Thing>& now,
                           const std::map<std::uint32_t, Thing>& before) {
    std::vector<Thing> things;
    for (const auto& [id, thing] : now)
        if (!before.contains(id))
            things.push_back(thing);
    return things;
}

// `sameSkills` and `isSame` compare only the fields that an order can change. The other fields of a card or a
// piece of equipment are computed from these.
bool sameSkills(const std::vector<SkillData>& a, const std::vector<SkillData>& b) {
    // Compares the number of skills and their levels, position by position; which skills they are
    // isn't looked at.
    return std::ranges::equal(a, b, {}, &SkillData::skillLevel, &SkillData::skillLevel);
}
bool isSame(const CardData& a, const CardData& b) {
    return a.configId == b.configId && a.star == b.star && a.exp == b.exp && a.trainLevel1 == b.trainLevel1 &&
           a.trainLevel2 == b.trainLevel2 && a.trainLevel3 == b.trainLevel3 && sameSkills(a.skills, b.skills);
}
bool isSame(const EquipData& a, const EquipData& b) {
    return a.configId == b.configId && a.exp == b.exp && sameSkills(a.skills, b.skills);
}

template <class Thing>
bool areSame(const std::map<std::uint32_t, Thing>& a, const std::map<std::uint32_t, Thing>& b) {
    return std::ranges::equal(
        a, b, [](const auto& x, const auto& y) { return x.first == y.first && isSame(x.second, y.second); });
}

// Takes a new snapshot to compare with `before`. Leaves out arena swords that a new day may have refilled.
Belongings comparableNow(const Belongings& before) {
    const PvpConfig& arena = *PvpConfig::GetInstance();
    Belongings now;
    const auto swords = now.items.find(arena.need_item_id);
    // Only a stock of exactly the maximum is taken for a refill; other counts stay as they are.
    // With a maximum of 10, a rise from 4 to 10 is lowered to 4 and looks unchanged, while a fall
    // from 12 to 10 stays visible.
    if (swords == now.items.end() || swords->second != arena.need_item_max_count)
        return now;
    const auto held = before.items.find(arena.need_item_id);
    // Snapshots hold no zero counts, so swords that were absent before must be erased, not set to
    // 0, for the item maps to compare equal.
    if (held == before.items.end())
        now.items.erase(swords);
    else
        swords->second = std::min(swords->second, held->second);
    return now;
}

std::string nameOfCard(std::uint32_t configId) {
    return CardConfig::GetInstance()->GetName(static_cast<int>(configId));
}

std::string nameOfItem(int itemId) {
    const CItemConfig& items = *CItemConfig::GetInstance();
    const S_ItemConfig* const kind = items.FindItemConfigByID(itemId);
    // A card piece has the config id of its card, so its own id finds the card's name.
    return kind && kind->isCardPiece()
               ? nameOfCard(static_cast<std::uint32_t>(itemId)) + LocalizedText("mail_annex_name")
               : items.GetItemNameById(itemId);
}

}  // namespace

Belongings::Belongings()
    : gold(g_my_player_info.gold),
      gems(g_my_player_info.gems),
      honor(g_my_player_info.honor),
      power(currentPower()),
      cardRoom(g_my_player_info.cardBagSize),
      equipRoom(g_my_player_info.equipBagSize),
      cards(byId(my_card_data_manager)),
      equips(byId(my_equip_data_manager)) {
    // Zero counts are left out so that an item that is used up equals one that was never held.
    for (const ItemData& item : my_item_data_manager.GetAllItemCopy())
        if (item.count != 0)
            items[item.itemId] = item.count;
}

bool Belongings::haveChanged() const {
    const Belongings now = comparableNow(*this);
    const auto purse = [](const Belongings& b) {
        return std::tuple(b.gold, b.gems, b.honor, b.cardRoom, b.equipRoom);
    };
    // Power counts only if it fell: from 20 to 15 is a change, from 20 to 25 isn't.
    return purse(now) != purse(*this) || now.power < power || now.items != items ||
           !areSame(now.cards, cards) || !areSame(now.equips, equips);
}

Gained::Gained(const Belongings& before) {
    const Belongings now = comparableNow(before);
    // Losses become 0, so gold that fell from 500 to 300 is no gain. The subtraction is done in
    // `long long` and can't overflow.
    const auto more = [](long long has, int had) { return std::max(0LL, has - had); };
    gems = more(now.gems, before.gems);
    gold = more(now.gold, before.gold);
    honor = more(now.honor, before.honor);
    cards = newOnes(now.cards, before.cards);
    equips = newOnes(now.equips, before.equips);
    for (const auto& [id, count] : now.items) {
        const auto held = before.items.find(id);
        if (const int came = toInt(more(count, held == before.items.end() ? 0 : held->second)); came > 0)
            items.push_back({.itemId = id, .count = came});
    }
}

std::string Gained::news() const {
    const auto tell = [](const std::string& name, long long count) {
        return engine::formatText(LocalizedText("receive_annex"), name, count);
    };
    // Needs a list that isn't empty, because it reads `things[0]`. Three pieces with one config id
    // give the name and 3; three of mixed kinds give the first one's name and 2, the number of the
    // remaining pieces.
    const auto tellAll = [&tell](const auto& things, const std::string& firstName) {
        const long long all = std::ssize(things);
        const bool areSameKind = std::ranges::count(things, things[0].configId,
                                                    [](const auto& one) { return one.configId; }) == all;
        return areSameKind ? tell(firstName, all)
                           : engine::formatText(LocalizedText("receive_several"), firstName, all - 1);
    };
    if (!items.empty())
        return tell(nameOfItem(items[0].itemId), items[0].count);
    if (!equips.empty())
        return tellAll(equips, EquipConfig::GetInstance()->GetName(static_cast<int>(equips[0].configId)));
    if (!cards.empty())
        return tellAll(cards, nameOfCard(cards[0].configId));
    // The first currency with a gain is named: honor before gold, gold before gems.
    for (const auto& [count, name] : {std::pair(honor, "honorText"), {gold, "goldText"}, {gems, "rmbText"}})
        if (count != 0)
            return tell(currencyTitle(name), count);
    return "";
}
