// Settings of the camp war ("ancient_ruins.xml").
#pragma once

#include <map>
#include <string>

#include "share/include/TableSet.h"

struct AncientRuinsConfig : Table<AncientRuinsConfig> {
    // A setting that the file lacks keeps its value.
    bool LoadAncientRuinsConfig(const std::string& path);

    // For client and server: unlock level, opening hours (start_time <= hour < ending_time), the price of a
    // revival.
    int level_limit = 0, start_time = 0, ending_time = 0, mai_huo = 0;
    // Only for the server.
    int people_gap = 0, revive_time = 0, attack_time = 0, winsteak_limit = 0, get_honor_limit = 0;
    std::map<std::string, double> params;      // by key: "tower_hp_param_KV", ...
    std::map<int, int> win_honor, lose_honor;  // honor for an attack, by the least team power that gets it
    std::map<std::string, std::string>
        texts;  // by key: "broadcast_win5" to "broadcast_win10", "ch_velan", "ch_morro"
};
