// Settings and rules of the arena.
#include "share/include/PvpConfig.h"

#include <algorithm>
#include <cmath>
#include <cstdio>
#include <cstdlib>
#include <map>

#include "engine/base/clock.h"
#include "share/include/Numbers.h"
#include "share/include/TableLoader.h"
#include "share/include/VaskUtility.h"

namespace {

// Fills the arena's settings from rows of keys and values, and works out card drops, gold, rank
// changes and seasons from them. The maps tie a key to a member pointer, so one look-up finds the
// field that a row sets. LoadPvpConfig starts from a fresh object while LoadPvpConfigClient
// changes a copy of the current one, so a client load must come second to have a lasting effect.
// Either replaces the settings only on success.
constexpr std::int64_t kOneDay = 86400;

// Both loaders accept these keys; those of the next two maps are read by LoadPvpConfig alone.
const std::map<std::string_view, int PvpSettings::*> kClientIntegers = {
    {"need_item_id", &PvpSettings::need_item_id},
    {"need_item_max_count", &PvpSettings::need_item_max_count},
    {"need_token_count_fill_pvpsword", &PvpSettings::need_token_count_fill_pvpsword}};

const std::map<std::string_view, int PvpSettings::*> kServerIntegers = {
    {"mode", &PvpSettings::mode},
    {"initial_rank", &PvpSettings::initial_rank},
    {"max_rank", &PvpSettings::max_rank},
    {"attack_cd", &PvpSettings::attack_cd},
    {"be_attacked_cd", &PvpSettings::be_attacked_cd},
    {"search_cd", &PvpSettings::search_cd},
    {"battle_cd", &PvpSettings::battle_cd},
    {"pvpsword_drop_limit", &PvpSettings::pvpsword_drop_limit},
    {"select_rule", &PvpSettings::select_rule},
    {"pvp_item_buy_times_base", &PvpSettings::pvp_item_buy_times_base},
    {"search_gold_base", &PvpSettings::search_gold_base},
    {"search_gold_level_multiply", &PvpSettings::search_gold_level_multiply},
    {"k", &PvpSettings::k},
    {"pvp_award_base", &PvpSettings::pvp_award_base},
    {"pvp_award_k1", &PvpSettings::pvp_award_k1},
    {"pvp_award_blue_rate", &PvpSettings::pvp_award_blue_rate},
    {"pvp_award_purple_rate", &PvpSettings::pvp_award_purple_rate},
    {"pvp_award_orange_rate", &PvpSettings::pvp_award_orange_rate},
    {"pvp_season", &PvpSettings::pvp_season},
    {"pvp_season_kr", &PvpSettings::pvp_season_kr},
    {"leagure_interval", &PvpSettings::leagure_interval}};

const std::map<std::string_view, double PvpSettings::*> kReals = {
    {"pvp_award_k_win", &PvpSettings::pvp_award_k_win}, {"pvp_award_k_lose", &PvpSettings::pvp_award_k_lose},
    {"pvp_award_k_r", &PvpSettings::pvp_award_k_r},     {"pvp_award_k_a", &PvpSettings::pvp_award_k_a},
    {"pvp_award_k_b", &PvpSettings::pvp_award_k_b},     {"pvp_award_k_c", &PvpSettings::pvp_award_k_c}};

// Tells whether the map knows the key, which lets LoadPvpConfig try a second map. An unknown key
// changes nothing.
bool readInteger(const XmlRow& row, const std::map<std::string_view, int PvpSettings::*>& known,
                 PvpSettings& settings) {
    const auto member = known.find(row.text("key"));
    if (member != known.end())
        settings.*member->second = row.integer("value");
    return member != known.end();
}

// Reads when the first season begins, from the file or else from the server's environment.
void readSeasonStart(const XmlRow& row, PvpSettings& settings) {
    std::string date = row.text("value");
    if (date.empty())
        if (const char* configured = std::getenv("vask_season_start_date"))
            date = configured;
    if (date.empty()) {
        std::puts("Error: season_start_date or vask_season_start_date are not configured!");
        row.reject("season_start_date is empty");
        return;
    }
    settings.season_start = FormatTime(date);
    // A pvp_season row further down the file still replaces this length, while one read earlier is
    // overwritten here.
    settings.pvp_season = 3;
    if (settings.season_start < 0)
        row.reject("season_start_date is not written as 2014.03.02 09:05");
}

}  // namespace

// Refuses a key smaller than the last, since BiggestMatch needs the steps in order. Equal keys are
// accepted, and the later one is the one found.
bool OrderedKeyValues::AddKeyValue(int key, int value) {
    if (!m_steps.empty() && key < m_steps.back().first)
        return false;
    m_steps.emplace_back(key, value);
    return true;
}

// Finds the last step whose key is not above x. With steps 10 to 5 and 20 to 8, x = 15 gives 5, x
// = 20 gives 8, and x = 9 lies before the first step and gives 0.
int OrderedKeyValues::BiggestMatch(int x) const {
    const auto above = std::upper_bound(m_steps.begin(), m_steps.end(), x,
                                        [](int key, const auto& step) { return key < step.first; });
    return above == m_steps.begin() ? 0 : std::prev(above)->second;
}

// Null means that the key names no list of steps, and LoadPvpConfig then skips the row.
OrderedKeyValues* PvpConfig::steps(std::string_view key) {
    return key == "pvp_season_blue"    ? &m_seasonBlue
           : key == "sword_token_add"  ? &m_swordTokenAdd
           : key == "pvp_season_train" ? &m_seasonTrain
           : key == "pvp_season_token" ? &m_seasonToken
                                       : nullptr;
}

bool PvpConfig::LoadPvpConfigClient(const std::string& path) {
    PvpConfig fresh = *this;
    const bool loaded = loadRows(path, [&fresh](const XmlRow& row) {
        if (row.has("key") && row.has("value"))
            readInteger(row, kClientIntegers, fresh);
    });
    if (loaded)
        *this = std::move(fresh);
    return loaded;
}

bool PvpConfig::LoadPvpConfig(const std::string& path) {
    PvpConfig fresh;
    const bool loaded = loadRows(path, [&fresh](const XmlRow& row) {
        if (!row.has("key"))
            return;
        const std::string key = row.text("key");
        // A row with a value is a single setting; one with a rank and a count instead is a step of
        // a list.
        if (row.has("value")) {
            if (key == "season_start_date")
                readSeasonStart(row, fresh);
            else if (const auto real = kReals.find(key); real != kReals.end())
                fresh.*real->second = row.real("value");
            else if (!readInteger(row, kClientIntegers, fresh))
                readInteger(row, kServerIntegers, fresh);
        } else if (row.has("rank") && row.has("count")) {
            if (OrderedKeyValues* steps = fresh.steps(key))
                steps->AddKeyValue(row.integer("rank"), row.integer("count"));
        }
    });
    if (loaded)
        *this = std::move(fresh);
    return loaded;
}

// Rates count in ten-thousandths, so 2500 is a chance of one in four. Other qualities have rate 0,
// which a draw from 1 upwards never meets.
bool PvpConfig::IfDropPvpCard(e_CardQuality quality) const {
    const int rate = quality == ECQ_BLUE     ? pvp_award_blue_rate
                     : quality == ECQ_PURPLE ? pvp_award_purple_rate
                     : quality == ECQ_ORANGE ? pvp_award_orange_rate
                                             : 0;
    return RandValueBetween(1, 10000) <= rate;
}

// The cast makes the product a double, so large values can't overflow int. With a base of 100, x =
// 10, pvp_award_k1 = 5, y = 2, pvp_award_k_r = 1.5 and a win factor of 2, the gold is (100 + 50 +
// 3) * 2 = 306.
int PvpConfig::GetGiveGold(int x, bool win, int y) const {
    return toInt((pvp_award_base + static_cast<double>(x) * pvp_award_k1 + y * pvp_award_k_r) *
                 (win ? pvp_award_k_win : pvp_award_k_lose));
}

int PvpConfig::GetSearchCost(int level) const {
    return toInt(static_cast<double>(search_gold_level_multiply) * level * search_gold_base);
}

int PvpConfig::GetRankValueAdjust(int own, int other, bool win, float factor) const {
    const float ahead = static_cast<float>(other) - static_cast<float>(own);
    // The expected score of the Elo rating: 0.5 for equal ranks, and 1/11 against an opponent 400
    // higher. With k = 32, equal ranks therefore gain or lose 16, before the adjustments below.
    const float expected = 1 / (std::pow(10.0f, ahead / 400) + 1);
    float delta = static_cast<float>(k) * ((win ? 1.0f : 0.0f) - expected);
    // In mode 1 a win over a much weaker opponent still brings at least 2, before the factor.
    if (mode == 1 && win)
        delta = std::max(delta, 2.0f);
    // Mode 0 rounds gains up and halves losses, so -15 becomes -7.5 and then -8.
    if (mode == 0)
        delta = delta > 0 ? std::ceil(delta) : std::floor(delta / 2);
    if (win)
        delta *= factor;
    constexpr int kSafeFromLoss = 500;
    // A rank of 500 or less loses nothing.
    if (delta < 0 && own <= kSafeFromLoss)
        return own;
    return std::max(0, toInt(static_cast<float>(own) + delta));
}

// The check on days also prevents a division by zero. With seasons of 3 days, 700000 seconds after
// the start are 8 whole days, and 8 / 3 gives season 2.
int PvpConfig::GetSeasonNum(std::int64_t start, std::int64_t now, int days) {
    return days < 1 || now < start ? 0 : toInt((now - start) / kOneDay / days);
}

int PvpConfig::GetNowSeason() const {
    return GetSeason(engine::wallSeconds());
}

// Seasons count from 0. The 64-bit kOneDay keeps the product from being worked out in int: season
// 2 of 3 days begins 518400 seconds after season_start.
std::int64_t PvpConfig::GetSeasonStartTime(int season) const {
    return season_start + pvp_season * kOneDay * season;
}

int PvpConfig::GetNextSeasonLeftSeconds(std::int64_t time) const {
    return std::max(0, toInt(GetSeasonStartTime(GetSeason(time) + 1) - time));
}

// With x = 2, y = 4, pvp_award_k_a = 10, pvp_award_k_b = 0.5 and pvp_award_k_c = 5, the award is 2
// * 10 * 2 + 5 = 45.
int PvpConfig::GetSeasonAward(int x, int y) const {
    return toInt(x * pvp_award_k_a * std::pow(y, pvp_award_k_b) + pvp_award_k_c);
}
