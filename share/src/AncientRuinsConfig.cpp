// Settings of the camp war.
#include "share/include/AncientRuinsConfig.h"

#include <cstdlib>

#include "share/include/TableLoader.h"

namespace {

// Sorts the rows of the camp war's settings by their keys into integers, real numbers, texts and
// honor per power. This map ties a key to the member it fills, so a new integer setting needs a
// member and an entry here. Loading works on a copy that replaces the live settings only on
// success, and settings that the file doesn't mention keep their earlier values.
const std::map<std::string_view, int AncientRuinsConfig::*> kIntegers = {
    {"level_limit", &AncientRuinsConfig::level_limit},
    {"start_time", &AncientRuinsConfig::start_time},
    {"ending_time", &AncientRuinsConfig::ending_time},
    {"mai_huo", &AncientRuinsConfig::mai_huo},
    {"people_gap", &AncientRuinsConfig::people_gap},
    {"revive_time", &AncientRuinsConfig::revive_time},
    {"attack_time", &AncientRuinsConfig::attack_time},
    {"winsteak_limit", &AncientRuinsConfig::winsteak_limit},
    {"get_honor_limit", &AncientRuinsConfig::get_honor_limit}};

bool isParam(const std::string& key) {
    return key.find("_param_") != std::string::npos || key == "tower_attack_radix";
}

bool isText(const std::string& key) {
    return key.starts_with("broadcast_win") || key == "ch_velan" || key == "ch_morro";
}

// Whether the season's first day is set, in the file or in the server's environment.
bool hasStartDate(const std::string& value) {
    // getenv returns null for an unset variable; a variable that is set but empty counts as
    // missing too.
    const char* date = std::getenv("ancient_ruins_start_date");
    return !value.empty() || (date && *date);
}

}  // namespace

bool AncientRuinsConfig::LoadAncientRuinsConfig(const std::string& path) {
    AncientRuinsConfig fresh = *this;
    std::map<int, int> winHonor, loseHonor;  // of several rows with the same "power", the first counts
    const bool loaded = loadRows(path, [&](const XmlRow& row) {
        if (!row.has("key") || !row.has("value"))
            return;
        const std::string key = row.text("key");
        // A row with a "power" is only tested for the two honor keys. With any other key it is
        // ignored, even if that key is known below.
        if (row.has("power")) {
            if (key == "win_honor")
                winHonor.emplace(row.integer("power"), row.integer("value"));
            else if (key == "lose_honor")
                loseHonor.emplace(row.integer("power"), row.integer("value"));
        } else if (const auto integer = kIntegers.find(key); integer != kIntegers.end()) {
            fresh.*integer->second = row.integer("value");
        } else if (isParam(key)) {
            fresh.params[key] = row.real("value");
        } else if (isText(key)) {
            fresh.texts[key] = row.text("value");
        } else if (key == "season_start_date" && !hasStartDate(row.text("value"))) {
            // The date itself is not stored here; the row is only rejected if neither the file nor
            // the environment gives one.
            row.reject("Error: ancient_ruins_start_date are not configured!");
        }
    });
    if (!loaded)
        return false;
    // merge only adds keys that are still absent, so the new file wins over earlier loads. New
    // {100: 5} merged with old {100: 3, 200: 8} gives {100: 5, 200: 8}.
    winHonor.merge(fresh.win_honor);
    loseHonor.merge(fresh.lose_honor);
    fresh.win_honor = std::move(winHonor);
    fresh.lose_honor = std::move(loseHonor);
    *this = std::move(fresh);
    return true;
}
