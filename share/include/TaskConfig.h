// Tasks that a player may be given ("TaskConfig.xml").
#pragma once

#include <string>
#include <unordered_map>
#include <vector>

#include "share/include/TableSet.h"

struct S_TaskConfig {
    enum Event {  // what the player has to do
        passStage = 1,
        reachLevel,
        winStages,
        draws,
        strengthens,
        arenaFights,
        arenaWins,
        logins,
        recharges,
        evolutions
    };
    enum RewardKind : unsigned {
        givesGold = 1,
        givesItem,
        givesGems,
        givesPower,
        givesCard,
        givesEquip,
        givesVipPoints
    };
    int Task_ID = 0, Task_Type = 0;
    std::string Task_Icon;
    int Task_Priority = 0;  // orders tasks in the same state, highest first; 0: never listed
    int Task_Next = 0, Task_Level = 0, Task_Event = 0;
    std::string Event_Param;
    int LimitedCount = 0, Reward_Type = 0, Reward = 0;
    std::string Task_Disc;
    int Task_Last = 0, Task_entrance = 0, TaskTag = 0;
};

class CTaskConfig : public Table<CTaskConfig> {
public:
    // Adds the file's tasks to the table. A new task replaces an old task with the same id.
    bool LoadTaskConfig(const std::string& path);
    const S_TaskConfig* GetTaskConfig(int id) const;  // null if there is no such task
    // Reads the one or two numbers of the task's `Event_Param`. An output without a number stays unchanged.
    void GetParam(int id, int& first, int& second) const;
    std::size_t GetTaskConfigSize() const { return m_rows.size(); }
    std::vector<S_TaskConfig> GetTaskConfigByLevel(int level) const;
    const std::unordered_map<int, S_TaskConfig>& GetAllTaskConfigPtr() const { return m_rows; }

private:
    std::unordered_map<int, S_TaskConfig> m_rows;
};

// Part of the fixed interface, though the game doesn't call it: `GetTaskConfigSize`.
