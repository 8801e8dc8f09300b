// What a new player starts with.
#include "share/include/InitialPlayerConfig.h"

#include "engine/base/log.h"
#include "share/include/TableLoader.h"

// Reads the level, currencies, cards, gear, items, tasks and battle stars of a new player from the
// root element and its children. All of it goes into a fresh object that replaces the present one
// only on success, so a failed load changes nothing and a repeated load doesn't lengthen the
// lists. Cards come in two separate lists, and GetSelectCardConfig searches only the one from
// "init_card".
bool InitialPlayerConfig::LoadInitialPlayerConfig(const std::string& path) {
    InitialPlayerConfig fresh;
    const bool loaded = loadRoot(path, [&fresh](const XmlRow& root) {
        fresh.m_level = root.integer("level");
        fresh.m_power = root.integer("power");
        fresh.m_gold = root.integer("gold");
        fresh.m_honor = root.integer("honor", 0);
        fresh.m_vipExp = root.integer("vip_exp", 0);
        fresh.m_bag = root.integer("bag");
        fresh.m_leader = root.integer("leader");
        fresh.m_rmb = root.integer("rmb");
        root.children("init_card", [&fresh](const XmlRow& row) {
            // A row that lacks one of the three attributes is passed over without a message;
            // "init_battle" below treats its rows the same way.
            if (row.has("card_id") && row.has("card_exp") && row.has("card_star"))
                fresh.m_selectCards.push_back(
                    {row.integer("card_id"), row.integer("card_exp"), row.integer("card_star")});
        });
        root.children("card", [&fresh](const XmlRow& row) {
            fresh.m_cards.push_back({row.integer("id"), row.integer("level"), row.integer("star", 1),
                                     row.integers("skill_levels", {})});
        });
        root.children("init_equip", [&fresh](const XmlRow& row) {
            // The piece is stored before its experience is checked, so the check can read the
            // value back from the list.
            fresh.m_equips.push_back({row.integer("id"), row.integer("count"), row.integer("exp")});
            if (fresh.m_equips.back().exp < 0)
                row.reject("experience below 0");
        });
        root.children("item", [&fresh](const XmlRow& row) {
            // The count is 1 if the row doesn't give one. A count below 1 costs only this item: it
            // is logged, and the load goes on.
            const S_InitItem item{row.integer("id"), row.integer("count", 1)};
            if (item.count >= 1)
                fresh.m_items.push_back(item);
            else
                engine::logError("initial player config error: item [%d] count [%d]!", item.id, item.count);
        });
        root.children("task", [&fresh](const XmlRow& row) { fresh.m_tasks.push_back(row.integer("id")); });
        root.children("init_battle", [&fresh](const XmlRow& row) {
            if (row.has("battle_id") && row.has("battle_star"))
                fresh.m_battleStars.push_back({row.integer("battle_id"), row.integer("battle_star")});
        });
    });
    if (loaded)
        *this = std::move(fresh);
    return loaded;
}

// If a card is listed twice, the first row wins. The pointer leads into the list and must not be
// kept across another load.
const S_SelectCard* InitialPlayerConfig::GetSelectCardConfig(int cardId) const {
    for (const S_SelectCard& card : m_selectCards)
        if (card.cardId == cardId)
            return &card;
    return nullptr;
}
