// Shows changes of life on the field's cards.
#include "Classes/battle/LifeChangesPlayer.h"

#include <map>

#include "Classes/battle/Battle.h"

namespace {

// Points into the map itself, so the result holds only while that entry exists. An unknown id
// gives null and, unlike operator[], adds no entry.
template <class T>
const T* entryOf(const std::map<std::uint32_t, T>& entries, std::uint32_t cardId) {
    const auto found = entries.find(cardId);
    return found == entries.end() ? nullptr : &found->second;
}

}  // namespace

float LifeChangesPlayer::Play(const std::vector<LifeChange>& changes, BattleLayer& layer) {
    for (const LifeChange& change : changes) {
        if (HeroCard* card = layer.GetHeroCard(change.card_id)) {
            card->ChangeLifeForRecover(static_cast<int>(change.current_life), change.change_value);
            card->setLifeStatus(change.life_status, layer.isSelfCard(change.card_id));
        }
    }
    return 0.1f;
}

float ChangeLifeHelper::playChangeLifeArray(const std::vector<LifeChange>& changes, BattleLayer& layer,
                                            unsigned hit) {
    // Covers the whole list, whose changes run side by side: one death or five both give 0.6, and
    // an empty list still gives 0.5.
    float seconds = 0.5f;
    for (const LifeChange& change : changes) {
        if (HeroCard* card = layer.GetHeroCard(change.card_id)) {
            changeLife(*card, change, layer, hit);
            if (change.life_status == change.dead)
                seconds = 0.6f;
        }
    }
    return seconds;
}

void ChangeLifeHelper::changeLife(HeroCard& card, const LifeChange& change, BattleLayer& layer,
                                  unsigned hit) {
    // If hit 4 has landed before hit 3, hit 3 still shows its own change_value, but the card keeps
    // the life it has.
    const bool isLatest = card.isLatestHit(hit);
    card.ChangeLifeForAttack(isLatest ? static_cast<int>(change.current_life) : card.getCurrentLife(),
                             change.change_value);
    // A late hit must not overwrite a newer status, but a death is passed on even when it comes
    // late.
    if (isLatest || change.life_status == change.dead)
        changeStatus(card, change, layer);
}

void ChangeLifeHelper::changeStatus(HeroCard& card, const LifeChange& change, BattleLayer& layer) {
    const std::uint32_t cardId = card.getCardData().id;
    const float delay = card.setLifeStatus(change.life_status, layer.isSelfCard(cardId));
    // A card that already has its drop stops here, so a repeated report of its death doesn't show
    // drops and kills again.
    if (change.life_status != change.dead || card.getHasDrop())
        return;
    card.startDrop(entryOf(g_battle_dead_drops, cardId), delay);
    if (const KillRecord* kill = entryOf(g_kill_record_array, cardId))
        layer.showKillRecord(*kill);
    // The key is the dead card. The killer is named in the entry and may have left the field
    // itself.
    if (const MultiKill* kill = entryOf(g_multi_kill_array, cardId)) {
        if (HeroCard* killer = layer.GetHeroCard(kill->killer))
            killer->showMultiKill(kill->kill_count);
    }
}
