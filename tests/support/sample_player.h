// A player in the middle of the game, for pictures and tests of screens.
#pragma once

#include "Classes/core/CountDown.h"
#include "Classes/core/PlayerState.h"
#include "Classes/core/Rewards.h"
#include "Classes/core/ServerRecord.h"
#include "Classes/core/TeamManager.h"
#include "Classes/net/records/PlayerRecords.h"
#include "engine/base/clock.h"
#include "share/include/CardConfig.h"
#include "share/include/CardUpgradeConfig.h"
#include "share/include/EquipConfig.h"
#include "share/include/Numbers.h"

// Fills the game's shared managers with fixed data, so that screens have a player, cards, teams,
// items and gear to show. becomeSamplePlayer comes first: it builds its cards with sampleCard and
// sets up the teams on which giveSampleGear then puts gear. Without a PVE team, giveSampleGear
// still fills the bag but nobody wears anything. Card and gear tables must be loaded before, since
// kinds, qualities and experience come from them.
inline CardData sampleCard(std::uint32_t id, std::uint32_t kind, std::uint32_t level,
                           std::uint32_t star = 1) {
    CardData card{.id = id, .configId = kind, .life = 900, .quality = 1, .star = star, .level = level};
    // A kind that the table lacks still gives a card, with quality 1 and no skills.
    if (const S_CardConfig* config = CardConfig::GetInstance()->FindCardConfig(static_cast<int>(kind))) {
        card.quality = static_cast<std::uint32_t>(config->m_quality);
        // The total must match the level, so both come from the same argument.
        card.exp = static_cast<std::uint32_t>(
            CardUpgradeConfig::GetInstance()->LevelToTotalExp(static_cast<int>(level)));
        // Skill levels run from 1 to 5 by card id: card 4 gets 5, card 5 gets 1 again.
        for (const S_CardSkill& skill : config->m_skills)
            card.skills.push_back(
                {.skillId = static_cast<std::uint32_t>(skill.id), .skillLevel = 1 + id % 5});
    }
    return card;
}

inline void becomeSamplePlayer(unsigned members = 5) {
    constexpr std::uint32_t kKinds[] = {153048, 141047, 152036, 143034, 121014, 122051, 141045};
    g_my_player_info = {.playerId = 1001,
                        .level = 28,
                        .exp = 69'000,
                        .gold = 128'400,
                        .gems = 2650,
                        .power = 96,
                        .name = "Emberhand",
                        .cardBagSize = 60,
                        .extra = 5,
                        .vipExp = 500,
                        .equipBagSize = 60};
    ServerRecord::GetInstance()->init(
        {.settings = {{.key = "unlock_skill_up", .value = "1"}, {.key = "unlock_equipment", .value = "1"}}});
    const int now = toInt(engine::wallSeconds());
    CountDown::GetInstance()->up_server_time(now - 60, now, 96, true);
    my_card_data_manager.Clean();
    ResetActiveCards({std::begin(kKinds), std::end(kKinds)});
    OneTeam team{.leaderCardId = 1};
    for (std::uint32_t id = 1; id <= std::size(kKinds); ++id) {
        // Varies the cards: card 1 has level 29 and star 2, card 3 has level 27 and star 1, card 7
        // has level 23 and star 2.
        my_card_data_manager.AddByID(id, sampleCard(id, kKinds[id - 1], 30 - id, 1 + id % 3));
        // The six zeros make room for the slots: giveSampleGear writes to them by index. More than
        // seven members has no effect, as there are only seven cards.
        if (id <= members)
            team.members.push_back({.cardId = id, .equips = {.equipIds = std::vector<std::uint32_t>(6)}});
    }
    for (const e_TeamType type : {TEAM_PVE, TEAM_PVP}) {
        team.teamType = type;
        g_team_manager.setOneTeam(team);
    }
}

// Sets how many of some items the player has: `counts` maps an item's id to the number.
inline void holdItems(const std::map<int, int>& counts) {
    for (const auto& [id, count] : counts)
        my_item_data_manager.AddByID(static_cast<std::uint32_t>(id), ItemData{.itemId = id, .count = count});
}

// Replaces the player's gear by up to `count` pieces of different kinds. The team's first members wear some.
inline void giveSampleGear(std::uint32_t count = 45) {
    my_equip_data_manager.Clean();
    std::uint32_t id = 0;
    // Ids count from 1 in the table's order; experience grows with the square, from 40 for piece 1
    // to 81,000 for piece 45.
    for (const auto& [kind, config] : EquipConfig::GetInstance()->GetAllEquipConfig())
        if (++id <= count)
            my_equip_data_manager.AddByID(
                id, EquipData{.id = id, .configId = static_cast<std::uint32_t>(kind), .exp = id * id * 40});
    // Member 0 wears piece 1, member 1 pieces 7 and 8, member 2 pieces 13 to 15. The PVP team gets
    // none.
    if (OneTeam* team = g_team_manager.getTeamByType(TEAM_PVE))
        for (std::uint32_t member = 0; member < std::min<std::size_t>(3, team->members.size()); ++member)
            for (std::uint32_t slot = 0; slot <= member; ++slot)
                if (const std::uint32_t worn = 1 + member * 6 + slot; worn <= count)
                    team->members[member].equips.equipIds[slot] = worn;
}
