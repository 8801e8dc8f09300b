// The levels, experience, stars and prices of hero cards.
#include "share/include/CardFormula.h"

#include <algorithm>

#include "engine/base/log.h"
#include "share/include/CardUpgradeConfig.h"
#include "share/include/GlobalConfig.h"
#include "share/include/Numbers.h"
#include "share/include/VaskUtility.h"

using engine::report;

namespace {

constexpr int kSpecialQuality = 20;

int globalInt(const std::string& key) {
    return GlobalConfig::GetInstance()->FindByKeyAsInt(key);
}

bool isEvolvable(int quality) {
    return quality >= ECQ_BEGIN && quality < ECQ_END;
}

bool hasLevels(int quality) {
    return isEvolvable(quality) || quality == kSpecialQuality;
}

long long maxLevelByKeys(int quality, int star) {
    return globalInt(str_n("card_max_lv_base_Q%d", quality)) +
           (star - 1LL) * globalInt("card_max_lv_addition_per_star");
}

}  // namespace

int compute_card_max_level(int quality, int star) {
    if (!report(hasLevels(quality) && star >= 1, "the card's quality and star have a highest level"))
        return 1;
    const int highest = CardUpgradeConfig::GetInstance()->GetMaxLevel();
    const long long level = maxLevelByKeys(quality, star);
    report(level <= highest, "the card's highest level is in the level table");
    return static_cast<int>(std::clamp<long long>(level, 1, std::max(highest, 1)));
}

int compute_card_max_star(int quality) {
    if (!report(hasLevels(quality), "the card's quality has stars"))
        return 1;
    const int star = globalInt(str_n("max_star_Q%d", quality));
    report(star >= 1, "the quality's highest star is known");
    return std::max(star, 1);
}

int compute_card_level(int experience, int quality, int star) {
    const CardUpgradeConfig& levels = *CardUpgradeConfig::GetInstance();
    const int cap = compute_card_max_level(quality, star);
    long long rest = experience;
    for (int level = 1; level < cap; ++level) {
        const int step = levels.GetUpgradeExpBase(level);
        if (rest < step)
            return level;
        rest -= step;
    }
    return cap;
}

int upgradeExpOfLevel(int level, float ratio) {
    return toInt(static_cast<float>(CardUpgradeConfig::GetInstance()->GetUpgradeExpBase(level)) * ratio);
}

int compute_card_upgrade_deduction(int quality, int level) {
    const int highest = CardUpgradeConfig::GetInstance()->GetMaxLevel();
    report(level <= highest, "the level is in the level table");
    const float ratio =
        GlobalConfig::GetInstance()->FindByKeyAsFloat(str_n("upgrade_exp_ratio_Q%d", quality));
    long long sum = 0;
    for (int i = 1; i < std::min(level, highest); ++i)
        sum += upgradeExpOfLevel(i, ratio);
    return toInt(sum);
}

int compute_card_max_exp(int quality, int star) {
    return compute_card_upgrade_deduction(quality, compute_card_max_level(quality, star));
}

void init_for_fast_calc() {
    auto& byQualityAndStar = CardUpgradeConfig::GetInstance()->m_max_level_by_quality_star;
    for (int quality = ECQ_BEGIN; quality < ECQ_END; ++quality)
        for (int star = 1; star < 30; ++star)
            byQualityAndStar[quality][star] = toInt(maxLevelByKeys(quality, star));
}

int compute_card_level_fast(int experience, int quality, int star) {
    const CardUpgradeConfig& levels = *CardUpgradeConfig::GetInstance();
    report(isEvolvable(quality) && star >= 1 && star < 30, "quality and star are in the highest-level table");
    return std::min(levels.GetMaxLevel(quality, star), levels.GetCardLevel(experience));
}

int compute_strengthen_cost(int count, int level, int quality) {
    const int highest = CardUpgradeConfig::GetInstance()->GetMaxLevel();
    if (!report(count >= 0 && count <= 5 && level >= 1 && level <= highest && isEvolvable(quality),
                "the strengthened card and the number of fed cards are in their ranges"))
        return 0;
    const int base = globalInt(str_n("strengthen_base_consume_Q%d", quality));
    report(base > 0, "strengthening has a price");
    return toInt(static_cast<long long>(base) * count * level);
}

int compute_strengthen_exp_contribution(int quality, int level, int fixedExperience) {
    if (fixedExperience != 0)
        return fixedExperience;
    return toInt(static_cast<long long>(globalInt(str_n("strengthen_base_exp_Q%d", quality))) * level);
}

int compute_strengthen_exp_contribution(const std::vector<int>& qualities, const std::vector<int>& levels) {
    report(qualities.size() == levels.size(), "each fed card has a quality and a level");
    long long sum = 0;
    for (std::size_t i = 0; i < std::min(qualities.size(), levels.size()); ++i)
        sum += compute_strengthen_exp_contribution(qualities[i], levels[i], 0);
    return toInt(sum);
}

int compute_evolve_cost(int quality, int star, bool /*atMaxStar*/) {
    if (!report(isEvolvable(quality) && star >= 1, "the card's quality and star can evolve"))
        return 0;
    return globalInt(str_nn("evolve_money_Q%dS%d", quality, star));
}

void next_configid_star(int& newConfigId, int& newStar, int quality, int star, int configId) {
    const int top = globalInt(str_n("max_star_Q%d", quality));
    if (!report(star <= top, "the card's star is at most its quality's highest"))
        return;
    const bool risesInQuality = star == top && quality < ECQ_ORANGE;
    newConfigId = risesInQuality ? toInt(configId + 10000LL) : configId;
    newStar = star < top ? star + 1 : risesInQuality ? 1 : top;
}
