// Battles between players.
#include "localserver/Duel.h"

#include <algorithm>
#include <array>
#include <set>

#include "engine/base/random.h"
#include "localserver/Trade.h"
#include "share/include/CardAttributeFormula.h"
#include "share/include/CardConfig.h"
#include "share/include/PlayerLevelConfig.h"
#include "share/include/SkillConfig.h"

namespace {

// Turns the teams that players have saved into fighters by slot, and computes battles between two
// players. The player who fights chooses his slots himself, while a defence team stands in the
// fixed slots of this table. `playerBattle` joins the two, adds the bonuses of both sides and
// fights with a new random seed. The functions at the end build the defence team in the same way,
// so other players see the heroes that they would meet, though without those bonuses.
constexpr std::array<std::size_t, 5> kSlotOfMember = {0, 2, 3, 5, 7};

// Equipment belongs to the member of a team, not to the card, so one hero can carry different
// things in different teams. A card that the player doesn't own gives an empty fighter, and a null
// `team` one without equipment.
Combatant combatant(const Player& player, std::uint32_t cardId, const OneTeam* team) {
    const auto card = player.cards.find(cardId);
    if (card == player.cards.end())
        return {};
    Combatant result{.card = card->second};
    for (const CardEquips& member : team ? team->members : std::vector<CardEquips>()) {
        for (const std::uint32_t id : member.equips.equipIds) {
            const auto equip = player.equips.find(id);
            // Equipment that the team still lists but the player no longer owns is skipped.
            if (member.cardId == cardId && equip != player.equips.end())
                result.equips.push_back(equip->second);
        }
    }
    return result;
}

}  // namespace

std::uint64_t randomSeed() {
    return static_cast<std::uint64_t>(engine::randomInteger(0, 1LL << 40));
}

const OneTeam* teamOf(const Player& player, std::uint32_t type) {
    const auto team = player.teams.find(type);
    // The pointer leads into `player.teams`, so it must not be used after that team is removed.
    return team != player.teams.end() ? &team->second
           : player.teams.empty()     ? nullptr
                                      : &player.teams.begin()->second;
}

Team fightersInFormation(const Player& player, const std::vector<std::uint32_t>& formation,
                         std::uint32_t type) {
    const OneTeam* const members = teamOf(player, type);
    std::set<std::uint32_t> waiting;
    for (std::size_t i = 0; members && i < members->members.size(); ++i)
        waiting.insert(members->members[i].cardId);
    Team team(kSlots);
    // Placing a hero takes him off the waiting list, so none can fight twice. With the team 11, 12
    // and the formation 11, 11, 0, 12, slot 0 gets hero 11, slot 3 gets hero 12, and the others
    // stay empty. Slots beyond the ninth are ignored.
    for (std::size_t slot = 0; slot < std::min(formation.size(), kSlots); ++slot)
        if (waiting.erase(formation[slot]) > 0)
            team[slot] = combatant(player, formation[slot], members);
    return team;
}

std::vector<std::uint32_t> formationOf(const OneTeam& team) {
    std::vector<std::uint32_t> formation(kSlots);
    // The second member goes to slot 2 and the fourth to slot 5. Slots 1, 4, 6 and 8 stay 0, and
    // members after the fifth are left out.
    for (std::size_t i = 0; i < std::min(team.members.size(), kSlotOfMember.size()); ++i)
        formation[kSlotOfMember[i]] = team.members[i].cardId;
    return formation;
}

Team fightersOfTeam(const Player& player, const OneTeam* members) {
    Team team(kSlots);
    for (std::size_t i = 0; members && i < std::min(members->members.size(), kSlotOfMember.size()); ++i)
        team[kSlotOfMember[i]] = combatant(player, members->members[i].cardId, members);
    return team;
}

void addBonuses(const Player& player, Team& team) {
    const S_PlayerLevelUp* const level =
        PlayerLevelConfig::GetInstance()->GetPlayerLevelConfig(player.info.level);
    const auto hasMet = [&player](int kind) {
        return player.cardRecord.contains(static_cast<std::uint32_t>(kind));
    };
    // Empty slots have no kind and are passed over. The bonus is replaced, not added to, so a
    // second call doesn't double it. A level without a config row gives 0.
    for (Combatant& one : team)
        if (const S_CardConfig* const kind = kindOf(one.card))
            one.bonus = {.album = albumBonus(kind->m_type, hasMet),
                         .strength = level ? level->add_strength : 0,
                         .agile = level ? level->add_agile : 0,
                         .wisdom = level ? level->add_wisdom : 0};
}

BattleProgress playerBattle(const Player& player, Team mine, const Player* enemy) {
    if (!enemy || enemy == &player)
        return {.error_code = BattleProgress::nobodyToFight};
    BattleSetup setup{.playerId = idOf(player),
                      .enemyId = idOf(*enemy),
                      .mine = std::move(mine),
                      .theirs = fightersOfTeam(*enemy, teamOf(*enemy, TEAM_PVP))};
    addBonuses(player, setup.mine);
    addBonuses(*enemy, setup.theirs);
    BattleProgress record = fight(setup, randomSeed());
    // Shows the player as he is before any reward. A caller that pays him afterwards has to set it
    // again.
    record.result.attr_update = attributesOf(player);
    return record;
}

// --- the defence team, as other players see it

std::vector<std::uint32_t> defenceFormation(const Player& player) {
    std::vector<std::uint32_t> ids;
    for (const Combatant& one : fightersOfTeam(player, teamOf(player, TEAM_PVP)))
        ids.push_back(one.card.id);
    return ids;
}

std::vector<CardData> defenceCards(const Player& player) {
    const OneTeam* const team = teamOf(player, TEAM_PVP);
    std::vector<CardData> cards;
    for (const Combatant& one : fightersOfTeam(player, team))
        if (one.card.id != 0)
            cards.insert(one.card.id == team->leaderCardId ? cards.begin() : cards.end(), one.card);
    return cards;
}

std::uint32_t defencePower(const Player& player) {
    double cards = 0;
    int equipment = 0;
    for (const Combatant& one : fightersOfTeam(player, teamOf(player, TEAM_PVP))) {
        cards += ShareGetCardFighting(&one.card, kindOf(one.card), *SkillConfig::GetInstance());
        for (const EquipData& equip : one.equips)
            equipment += ShareGetEquipFighting(equip);
    }
    // The heroes' sum loses its fraction once, at the end: 100.6 and 50.6 make 151, whereas
    // cutting each would make 150.
    return static_cast<std::uint32_t>(cards) + static_cast<std::uint32_t>(equipment);
}
