// The drops of beaten cards.
#include "share/include/BattleDropsConfig.h"

#include <map>

#include "engine/base/random.h"
#include "share/include/TableLoader.h"
#include "share/include/VaskUtility.h"

namespace {

constexpr int kHighestLevel = 10'000;

std::vector<S_CardItemDrop> readList(const XmlRow& row, const char* attribute) {
    std::vector<S_CardItemDrop> list;
    for (const auto& [id, rate] : parse_int_pairs(row.text(attribute, ""), 512))
        list.push_back({id, rate});
    return list;
}

}  // namespace

int S_CardDrop::GetDropped(const std::vector<S_CardItemDrop>& list) {
    std::int64_t drawn = engine::randomInteger(1, 10'000);
    for (const S_CardItemDrop& drop : list) {
        if (drop.rate >= drawn)
            return drop.id;
        drawn -= drop.rate;
    }
    return 0;
}

bool BattleDropsConfig::LoadBattleDropsConfig(const std::string& path) {
    auto drops = m_drops;
    // The highest level covered so far, by type of field and boss. A row covers the levels above that one, up
    // to its own level.
    std::map<std::pair<int, int>, int> covered;
    const bool good = loadRows(path, [&](const XmlRow& row) {
        S_CardDrop drop;
        drop.items = readList(row, "item");
        drop.item_count = row.integer("item_count", 1);
        drop.equips = readList(row, "equip");
        drop.card_rate = row.integer("card_rate", 0);
        drop.patch_rate = row.integer("patch_rate", 0);
        drop.gold_rate = row.integer("gold_rate", 0);
        drop.gold_count = row.integer("gold_count", 0);
        drop.sward_rate = row.integer("sward_rate", 0);
        drop.sward_count = row.integer("sward_count", 0);
        if (drop.items.empty() && drop.equips.empty() && drop.card_rate <= 0 && drop.patch_rate <= 0)
            return;
        const int type = row.integer("field_type"), last = row.integer("field_level"),
                  boss = row.integer("boss");
        if (!row.check(last >= 0 && last <= kHighestLevel, "a level that cards can have"))
            return;
        int& before = covered[{type, boss}];
        for (int level = before + 1; level <= last; ++level)
            drops[ToCardDropKey(static_cast<std::uint32_t>(type), static_cast<std::uint32_t>(level),
                                boss != 0)] = drop;
        before = last;
    });
    if (good)
        m_drops = std::move(drops);
    return good;
}

const S_CardDrop* BattleDropsConfig::FindCardDrop(std::uint32_t fieldType, std::uint32_t level,
                                                  bool isBoss) const {
    const auto drop = m_drops.find(ToCardDropKey(fieldType, level, isBoss));
    return drop == m_drops.end() ? nullptr : &drop->second;
}
