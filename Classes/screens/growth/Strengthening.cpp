// Feeding cards to a hero.
#include "Classes/screens/growth/Strengthening.h"

#include <algorithm>

#include "Classes/core/GetCardProperty.h"
#include "Classes/core/PlayerState.h"
#include "Classes/core/ServerRecord.h"
#include "Classes/core/state/CardState.h"
#include "Classes/net/records/CardMessages.h"
#include "engine/base/text_format.h"
#include "share/include/CardConfig.h"
#include "share/include/CardFormula.h"
#include "share/include/CardUpgradeConfig.h"
#include "share/include/Numbers.h"
#include "share/include/SkillTutorialConfig.h"
#include "share/include/VIPConfig.h"

namespace {

const S_CardConfig* configOf(const CardData& card) {
    return CardConfig::GetInstance()->FindCardConfig(static_cast<int>(card.configId));
}

// Once for each level at which a new lesson opens.
void remindOfSkills(unsigned cardLevel) {
    if (!SkillTutorialConfig::GetInstance()->isTriggerTipCondition(
            static_cast<unsigned>(g_my_player_info.level), cardLevel))
        return;
    const std::string key = engine::formatText("IsShowedSkillUpgradeTutorial%d", cardLevel);
    if (ServerRecord::GetInstance()->getIntegerForKey(key) != 0)
        return;
    ServerRecord::GetInstance()->setIntegerForKey(key, 1);
    teamState().skillTutorialDue = true;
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
    cards.resize(std::min(cards.size(), kMostFodder));
    return {cards.begin(), cards.end()};
}

Fodder stillFodderFor(std::uint32_t cardId, const Fodder& chosen) {
    Fodder rest;
    for (const std::uint32_t id : fodderFor(cardId))
        if (chosen.contains(id) && rest.size() < kMostFodder)
            rest.insert(id);
    return rest;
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

ExperienceScale experienceScale(const S_CardConfig& config, int star) {
    return {.levelAt = [quality = config.m_quality,
                        star](int experience) { return compute_card_level(experience, quality, star); },
            .startOf = [](int level) { return CardUpgradeConfig::GetInstance()->LevelToTotalExp(level); },
            .lastLevel = compute_card_max_level(config.m_quality, star)};
}

void applyStrengthening(const StrengthenResult& reply) {
    for (const std::uint32_t id : reply.consumedCardIds)
        if (id != reply.card.id)
            my_card_data_manager.RemoveById(id);
    g_my_player_info.gold = static_cast<std::int32_t>(reply.gold);
    const CardData* before = my_card_data_manager.GetByID(reply.card.id);
    const S_CardConfig* config = configOf(reply.card);
    if (!before || !config)
        return;
    CardData card = reply.card;
    card.quality = before->quality;
    card.skills = before->skills;
    card.life = static_cast<std::uint32_t>(
        cardStatsAt(*config, GetCardProperty::getCardLevel(&card, config), static_cast<int>(card.star)).life);
    my_card_data_manager.AddByID(card.id, card);
    remindOfSkills(card.level);
}
