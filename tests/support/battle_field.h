// Puts both teams of a battle record in their places on the field.
#pragma once

#include "Classes/battle/BattleLayer.h"
#include "Classes/core/PlayerState.h"

inline void takePlaces(BattleLayer& layer, const BattleProgress& record) {
    const auto stand = [](const std::vector<BattleCardData>& team, ByIDManager<CardData, true>& cards) {
        cards.Clean();
        std::vector<std::uint32_t> ids;
        // An id of 0 marks an empty place: it stays in `ids`, so that later cards keep their
        // positions, but adds no card to the manager.
        for (const BattleCardData& card : team) {
            ids.push_back(card.card_data.id);
            if (card.card_data.id != 0)
                cards.AddByID(card.card_data.id, card.card_data);
        }
        return ids;
    };
    // Both managers are filled before the layer is called, since arguments are evaluated first.
    layer.setFormationAndInitCombatField(stand(record.player_team_cards, in_battle_my_card_data_manager),
                                         stand(record.enemy_team_cards, in_battle_enemy_card_data_manager));
}
