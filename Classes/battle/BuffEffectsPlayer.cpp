// Adds buffs to cards and removes them, and shows the changes of life that follow.
#include "Classes/battle/BuffEffectsPlayer.h"

#include <algorithm>

#include "Classes/battle/LifeChangesPlayer.h"
#include "Classes/core/GameHelpers.h"

// Gives buffs to their holders or clears them, and gathers the life changes of all effects into
// one sorted list that is played as a whole.
float BuffEffectsPlayer::PlayerEffects(const std::vector<BuffEffect>& effects, BattleLayer& layer,
                                       unsigned hit) {
    std::vector<LifeChange> changes;
    for (const BuffEffect& effect : effects) {
        // A holder that isn't found gets no buff, but the effect's life changes are still played.
        if (HeroCard* holder = layer.GetHeroCard(effect.holder_card_id)) {
            if (effect.give_or_clear == 1)
                holder->addBuff(effect);
            else if (effect.give_or_clear == 0)
                holder->clearBuff(effect);
        }
        changes.insert(changes.end(), effect.life_side_effect.begin(), effect.life_side_effect.end());
    }
    // Being stable, the sort keeps the record's order among changes that compare as equal.
    std::ranges::stable_sort(changes, compareLifeChange);
    return ChangeLifeHelper::playChangeLifeArray(changes, layer, hit);
}
