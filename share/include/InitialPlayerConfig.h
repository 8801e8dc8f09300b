// What a new player starts with ("initial_player.xml"). His power is also the most power that any player can
// have.
#pragma once

#include <string>
#include <vector>

#include "share/include/TableSet.h"

struct S_InitCard {
    int id = 0, level = 1, star = 1;
    std::vector<int> skillLevels;
};
struct S_InitItem {
    int id = 0, count = 1;
};
struct S_InitEquip {
    int id = 0, count = 0, exp = 0;
};
struct S_SelectCard {
    int cardId = 0, exp = 0, star = 0;
};
struct S_InitBattleStar {
    int battleId = 0, stars = 1;
};

class InitialPlayerConfig : public Table<InitialPlayerConfig> {
public:
    bool LoadInitialPlayerConfig(const std::string& path);

    int GetLevel() const { return m_level; }
    int GetGold() const { return m_gold; }
    int GetHonor() const { return m_honor; }
    int GetPower() const { return m_power; }
    int GetBag() const { return m_bag; }
    int GetLeader() const { return m_leader; }
    int GetRmb() const { return m_rmb; }
    int GetVipExp() const { return m_vipExp; }
    const std::vector<S_InitCard>& GetCards() const { return m_cards; }
    const std::vector<S_InitItem>& GetItems() const { return m_items; }
    const std::vector<S_InitEquip>& GetEquips() const { return m_equips; }
    const std::vector<int>& GetTasks() const { return m_tasks; }
    const std::vector<S_InitBattleStar>& GetBattleStars() const { return m_battleStars; }
    const S_SelectCard* GetSelectCardConfig(int cardId) const;  // null if new players can't choose it

private:
    int m_level = 0, m_gold = 0, m_honor = 0, m_power = 0, m_bag = 0, m_leader = 0, m_rmb = 0, m_vipExp = 0;
    std::vector<S_InitCard> m_cards;
    std::vector<S_InitItem> m_items;
    std::vector<int> m_tasks;
    std::vector<S_InitBattleStar> m_battleStars;
    std::vector<S_InitEquip> m_equips;
    std::vector<S_SelectCard> m_selectCards;
};

// Part of the fixed interface, though the game doesn't call it: `GetLeader`.
