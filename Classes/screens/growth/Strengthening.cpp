// Rules of feeding cards to a hero.
#include "Classes/screens/growth/Strengthening.h"

#include <algorithm>

#include "Classes/core/PlayerState.h"
#include "Classes/ui/FeedingBench.h"
#include "share/include/CardConfig.h"
#include "share/include/CardFormula.h"
#include "share/include/CardUpgradeConfig.h"
#include "share/include/Numbers.h"
#include "share/include/VIPConfig.h"

namespace {

const S_CardConfig* configOf(const CardData& card) {
    return CardConfig::GetInstance()->FindCardConfig(static_cast<int>(card.configId));
}

}  // namespace

IdList fodderFor(std::uint32_t cardId) {
    IdList cards = GetSwallowableAllID(1);
    std::erase(cards, cardId);
    return cards;
}

Fodder worstFodderFor(std::uint32_t cardId) {
    IdList cards = GetAutoSwallowableAllID();
    std::erase(cards, cardId);
    const CardData* const eater = my_card_data_manager.GetByID(cardId);
    return mealOf(cards, eater ? experienceMissing(*eater) : 0,
                  [](std::uint32_t id) { return experienceIn(Fodder{id}); });
}

int experienceIn(const CardData& card) {
    const S_CardConfig* config = configOf(card);
    return config ? VIPConfig::GetInstance()->RaiseExperience(
                        g_my_player_info.vipExp, compute_strengthen_exp_contribution(
                                                     static_cast<int>(card.quality),
                                                     static_cast<int>(card.level), config->m_extra_exp))
                  : 0;
}

int experienceIn(const Fodder& cards) {
    long long sum = 0;
    for (const std::uint32_t id : cards)
        if (const CardData* card = my_card_data_manager.GetByID(id))
            sum += experienceIn(*card);
    return toInt(sum);
}

int priceOfFeeding(const CardData& card, std::size_t count) {
    const S_CardConfig* config = configOf(card);
    return config ? compute_strengthen_cost(static_cast<int>(count), static_cast<int>(card.level),
                                            config->m_quality)
                  : 0;
}

int experienceMissing(const CardData& card) {
    const S_CardConfig* config = configOf(card);
    return config ? std::max(0, compute_card_max_exp(config->m_quality, static_cast<int>(card.star)) -
                                    toInt(card.exp))
                  : 0;
}

ExperienceScale experienceScale(const S_CardConfig& config, int star) {
    return {.levelAt = [quality = config.m_quality,
                        star](int experience) { return compute_card_level(experience, quality, star); },
            .startOf = [](int level) { return CardUpgradeConfig::GetInstance()->LevelToTotalExp(level); },
            .lastLevel = compute_card_max_level(config.m_quality, star)};
}
