// The buffs that battles give and take ("buff.xml"), and how they look with the fewest visual details
// ("buff_low.xml").
#pragma once

#include <string>
#include <unordered_map>

#include "share/include/TableSet.h"

struct S_BuffConfig {
    int id = 0;
    int overlay = 0;  // how several buffs of this kind add up; not used yet
    int overlay_count = 0;
    int good_or_bad = 0;  // 1 good, 2 bad
    int buff_type = 0;    // 1 changes the card's picture, 2 plays an animation, 3 stealth
    int point_to = 0;
    std::string name;
    std::string change;  // the picture to change to, for `buff_type` 1
    int animate_id = 0;
};

class BuffConfig : public Table<BuffConfig> {
public:
    using Buffs = std::unordered_map<int, S_BuffConfig>;

    // Adds the file's buffs to those already loaded, and replaces those with the same id.
    bool LoadBuffConfig(const std::string& path);
    bool LoadLowBuffConfig(const std::string& path);
    const S_BuffConfig* FindBuffConfig(int id) const { return find(m_buffs, id); }  // null when absent
    const S_BuffConfig* FindLowBuffConfig(int id) const { return find(m_lowBuffs, id); }
    const Buffs& GetIdToBuffConfigHash() const { return m_buffs; }
    int GetPointToBuffId(int id) const;

private:
    static const S_BuffConfig* find(const Buffs& buffs, int id);
    Buffs m_buffs, m_lowBuffs;
};

// Part of the fixed interface, though the game doesn't call them: `GetIdToBuffConfigHash`,
// `GetPointToBuffId`.
