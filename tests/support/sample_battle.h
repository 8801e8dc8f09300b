// A finished battle, for pictures and tests of the battle's screens.
#pragma once

#include "localserver/battle/Fight.h"

// Lets `fight` play out a battle between two fixed teams, then fills in the names and rewards that
// the screens show. The teams' life points steer the outcome, and the rest of the setup is the
// same for a victory and a defeat.
inline constexpr int kTwoWaves = 10100102, kThreeWaves = 10100105;  // stages of the sample world

// Two teams of five fight. With `won` false, the player loses.
inline BattleProgress sampleBattle(bool won = true, int battleId = kTwoWaves) {
    // Spreads up to five cards over nine slots and leaves the other slots as default combatants.
    // Ids count up from `firstId`, so the enemy's cards are 101 to 105.
    const auto team = [](std::uint32_t firstId, std::vector<std::uint32_t> kinds, std::uint32_t life) {
        constexpr std::size_t kPlaces[] = {0, 2, 3, 5, 7};
        std::vector<Combatant> slots(9);
        for (std::size_t i = 0; i < kinds.size(); ++i)
            slots[kPlaces[i]].card = {.id = firstId + static_cast<std::uint32_t>(i),
                                      .configId = kinds[i],
                                      .life = life,
                                      .star = 2,
                                      .level = 20};
        return slots;
    };
    BattleSetup setup;
    setup.playerId = 1001;
    setup.battleId = static_cast<std::uint32_t>(battleId);
    // A victory pits 9000 life against 4000, a defeat 900 against 9000.
    setup.mine = team(1, {153048, 141047, 152036, 143034, 121014}, won ? 9000 : 900);
    setup.theirs = team(101, {211028, 212029, 211011, 213013, 212012}, won ? 4000 : 9000);
    // Must match the enemy's fifth card: id 101 + 4 and the last kind in the list above.
    setup.bosses = {{.card_id = 105, .card_config_id = 212012}};
    BattleProgress battle = fight(setup, 7);
    battle.left_name = "Emberhand";
    battle.right_name = "Night Queen";
    BattleResult& result = battle.result;
    // Makes the defeat certain, whatever `fight` decided. For a victory its winner stands.
    if (!won)
        result.winner_id = battle.enemy_user_id;
    // The values from here on are set after a defeat too.
    result.battle_star = 2;
    result.total_point = 4210;
    result.finish_battle_id = setup.battleId;
    result.attr_update = {.level = 29,
                          .exp = 71'900,
                          .gold = 129'950,
                          .gems = 2650,
                          .power = 91,
                          .cardBagSize = 65,
                          .extra = 5};
    result.item_update.items = {{.itemId = 125, .count = 3}, {.itemId = 126, .count = 1}};
    result.new_cards = {CardData{.id = 900, .configId = 121014, .life = 1000, .star = 1}};
    return battle;
}
