// Settings ("pvp.xml") and formulas of the arena. The client reads only the settings of swords, the items
// that battles in the arena use up; the server reads all.
#pragma once

#include <cstdint>
#include <string>
#include <string_view>

#include "share/include/CardFormula.h"
#include "share/include/OrderedKeyValues.h"
#include "share/include/TableSet.h"

struct PvpSettings {
    // Read by client and server.
    int need_item_id = 0;                    // the sword that a battle uses up
    int need_item_max_count = 0;             // swords after a refill
    int need_token_count_fill_pvpsword = 0;  // gems for the first refill
    // Read by the server only.
    int mode = 0, initial_rank = 0, max_rank = 0;
    int attack_cd = 0, be_attacked_cd = 0, search_cd = 0, battle_cd = 0;
    int pvpsword_drop_limit = 0, select_rule = 0, pvp_item_buy_times_base = 0;
    int search_gold_base = 0, search_gold_level_multiply = 0;
    int k = 0;
    int pvp_award_base = 0, pvp_award_k1 = 0;
    double pvp_award_k_win = 0, pvp_award_k_lose = 0, pvp_award_k_r = 0;
    double pvp_award_k_a = 0, pvp_award_k_b = 0, pvp_award_k_c = 0;
    int pvp_award_blue_rate = 0, pvp_award_purple_rate = 0, pvp_award_orange_rate = 0;  // chances in 10,000
    int pvp_season = 0;                                                                 // length in days
    int pvp_season_kr = 0;
    std::int64_t season_start = 0;
    int leagure_interval = 0;
};

class PvpConfig : public PvpSettings, public Table<PvpConfig> {
public:
    bool LoadPvpConfigClient(const std::string& path);
    bool LoadPvpConfig(const std::string& path);

    bool IfDropPvpCard(e_CardQuality quality) const;
    int GetGiveGold(int x, bool win, int y) const;
    int GetSearchCost(int level) const;
    int GetRankValueAdjust(int own, int other, bool win, float factor) const;

    // Seasons are numbered from 0.
    static int GetSeasonNum(std::int64_t start, std::int64_t now, int days);
    int GetSeason(std::int64_t time) const { return GetSeasonNum(season_start, time, pvp_season); }
    int GetNowSeason() const;
    std::int64_t GetSeasonStartTime(int season) const;
    int GetNextSeasonLeftSeconds(std::int64_t time) const;
    int GetLeagureInterval() const { return leagure_interval; }

    int GetSeasonAward(int x, int y) const;
    int GetSeasonAwardToken(int rank) const { return m_seasonToken.BiggestMatch(rank); }
    int GetSeasonAwardItemCount(int rank) const { return m_seasonBlue.BiggestMatch(rank); }
    int GetSeasonAwardTrainItemCount(int rank) const { return m_seasonTrain.BiggestMatch(rank); }

    // The gems that the n-th refill of swords costs more than the first. `GetFillSwordNeedToken`: its price.
    int GetSwordFillNeedTokenCountFactor(int n) const { return m_swordTokenAdd.BiggestMatch(n); }
    int GetFillSwordNeedToken(int n) const {
        return need_token_count_fill_pvpsword + GetSwordFillNeedTokenCountFactor(n);
    }

private:
    OrderedKeyValues* steps(std::string_view key);

    OrderedKeyValues m_seasonBlue, m_swordTokenAdd, m_seasonTrain, m_seasonToken;
};
