// Computes fighting power and attributes.
#include "Classes/core/GetCardProperty.h"

#include "Classes/core/PlayerState.h"
#include "Classes/core/TeamManager.h"
#include "share/include/CardConfig.h"
#include "share/include/Numbers.h"
#include "share/include/SkillConfig.h"

// Looks up the player's cards and equipment and passes them to the shared formulas. Team power is
// built from the other two: `getTeamFighting` adds up `getCardFighting` and `getEquipmentFighting`
// over the members. Ids are searched among the player's own possessions, so a card or piece that
// he doesn't own adds nothing to a team. The attribute methods only put a null check before the
// shared formula.
double GetCardProperty::getCardFighting(const CardData* card) {
    const S_CardConfig* config =
        card ? CardConfig::GetInstance()->FindCardConfig(static_cast<int>(card->configId)) : nullptr;
    // A null card is passed on with a null config, so the shared formula has to accept null for
    // both.
    return ShareGetCardFighting(card, config, *SkillConfig::GetInstance());
}

int GetCardProperty::getEquipmentFighting(int equipId) {
    const EquipData* equip = my_equip_data_manager.GetByID(static_cast<std::uint32_t>(equipId));
    return equip ? ShareGetEquipFighting(*equip) : 0;
}

int GetCardProperty::getTeamFighting(const OneTeam* team) {
    if (!team)
        return 0;
    long long equipment = 0;
    // Cards are summed with their fractions and converted once: 10.5 and 10.5 count as 21.
    // Equipment is summed in a wider type, so that the sum can't overflow before `toInt`.
    double cards = 0;
    for (const CardEquips& member : team->members) {
        const CardData* const card = my_card_data_manager.GetByID(member.cardId);
        if (!card)  // equipment of an empty position doesn't count
            continue;
        for (const std::uint32_t id : member.equips.equipIds)
            equipment += getEquipmentFighting(static_cast<int>(id));
        cards += getCardFighting(card);
    }
    return toInt(toInt(cards) + equipment);
}

int GetCardProperty::getPlayerFighting() {
    return getTeamFighting(&g_team_manager.getZeroRejectNowTeam());
}

// The shared formulas take references, so null has to be caught here and in the methods below; it
// gives 0.
int GetCardProperty::getCardLevel(const CardData* card, const S_CardConfig* config) {
    return card && config ? ShareGetCardLevel(*card, *config) : 0;
}
int GetCardProperty::getCardStrength(const S_CardConfig* config, int level, int star) {
    return config ? ShareGetCardStrength(*config, level, star) : 0;
}
int GetCardProperty::getCardAgile(const S_CardConfig* config, int level, int star) {
    return config ? ShareGetCardAgile(*config, level, star) : 0;
}
int GetCardProperty::getCardWisdom(const S_CardConfig* config, int level, int star) {
    return config ? ShareGetCardWisdom(*config, level, star) : 0;
}
int GetCardProperty::getCardLife(const S_CardConfig* config, int level, int strength) {
    return config ? ShareGetCardLife(*config, level, strength) : 0;
}
int GetCardProperty::getCardDefend(const S_CardConfig* config, int level, int agile) {
    return config ? ShareGetCardDefend(*config, level, agile) : 0;
}
int GetCardProperty::getCardAttack(const S_CardConfig* config, int level, int strength, int agile,
                                   int wisdom) {
    return config ? ShareGetCardAttack(*config, level, strength, agile, wisdom) : 0;
}
// From here on the formulas need only numbers, so there is no null case.
int GetCardProperty::getStrengthToLife(int strength) {
    return ShareGetStrengthToLife(strength);
}
int GetCardProperty::getAgileTodefend(int agile) {
    return ShareGetAgileToDefend(agile);
}
int GetCardProperty::getWisdomTodefend(int wisdom) {
    return ShareGetWisdomToMDefend(wisdom);
}
int GetCardProperty::getBaseAttToAttack(int type, int strength, int agile, int wisdom) {
    return ShareGetBaseAttToAttack(type, strength, agile, wisdom);
}
