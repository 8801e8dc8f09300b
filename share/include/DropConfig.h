// Weighted lists of drops, by id. A draw takes at most one drop of a list. Only the game server uses them.
#pragma once

#include <string>
#include <unordered_map>
#include <vector>

struct stDropConfig {
    int drop_id = 0, drop_type = 0, drop_item = 0, drop_num = 0;
    int drop_rate = 0;  // in ten-thousandths
};

struct stDropData {
    int item = 0, type = 0, count = 0, value4 = 1;
};

class CDropConfig {
public:
    bool LoadDropConfig(const std::string& path);
    // Draws from the list with this id, and adds the drop, if any, to `drops`.
    void GetDropInfoByID(int dropId, std::vector<stDropData>& drops) const;

private:
    std::unordered_map<int, std::vector<stDropConfig>> m_lists;
};
