// Plays one round of a battle.
#include "Classes/battle/BattleRoundPlayer.h"

#include <algorithm>

#include "Classes/battle/BuffEffectsPlayer.h"
#include "Classes/battle/LifeChangesPlayer.h"
#include "Classes/battle/OnePersonAttackPlayer.h"
#include "engine/base/log.h"

// Runs a round as a chain of steps: a step starts its effects and names the step that follows once
// their seconds have passed. The attacks form a loop within the chain, in which the player of one
// attacker's run calls back to start the next run. `m_nextAttack` marks where that run begins.
void BattleRoundPlayer::Play(OneBattleRound round, BattleLayer* layer) {
    require(!m_isPlaying, "!is_playing");
    if (m_isPlaying)
        return;
    m_round = std::move(round);
    m_layer = layer;
    m_nextAttack = 0;
    m_isPlaying = true;
    wait(LifeChangesPlayer::Play(m_round.life_recovers, *layer), &BattleRoundPlayer::playBuffLifeChanges);
}

void BattleRoundPlayer::playBuffLifeChanges() {
    wait(LifeChangesPlayer::Play(m_round.buff_effects, *m_layer), &BattleRoundPlayer::playNextPerson);
}

void BattleRoundPlayer::playNextPerson() {
    const auto left = std::span<const OneAttack>(m_round.attacks).subspan(m_nextAttack);
    if (left.empty()) {
        playBuffs();
        return;
    }
    const auto run = GetOnePersonAttacks(left);
    // With attackers 5, 5, 7, 5 the runs have 2, 1 and 1 attacks: a card that attacks again later
    // gets a new run.
    m_nextAttack += run.size();
    const auto player = OnePersonAttackPlayer::createOnePersonPlayer(m_layer, m_layer);
    player->setCallBack([self = Weak<BattleRoundPlayer>(this)] {
        if (self)
            self->playNextPerson();
    });
    player->playOnePersonAttacks({run.begin(), run.end()});
}

void BattleRoundPlayer::playBuffs() {
    wait(BuffEffectsPlayer::PlayerEffects(m_round.clear_buffs, *m_layer),
         &BattleRoundPlayer::FinishBattleRound);
}

void BattleRoundPlayer::FinishBattleRound() {
    // Must come before the callback, which may start the next round at once: `Play` refuses while
    // the flag is set.
    m_isPlaying = false;
    if (m_finished)
        m_finished();
}

// The list must not be empty, since its first attack decides whose run is taken.
std::span<const OneAttack> BattleRoundPlayer::GetOnePersonAttacks(std::span<const OneAttack> attacks) {
    require(!attacks.empty(), "!attacks.empty()");
    const auto end = std::ranges::find_if(attacks, [&](const OneAttack& attack) {
        return attack.from_card_id != attacks.front().from_card_id;
    });
    return {attacks.begin(), end};
}

void BattleRoundPlayer::wait(float seconds, void (BattleRoundPlayer::*next)()) {
    m_layer->after(seconds, [self = Weak<BattleRoundPlayer>(this), next] {
        if (self)
            (self.get()->*next)();
    });
}
