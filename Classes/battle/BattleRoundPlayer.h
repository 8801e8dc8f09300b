// Plays one round: life recovered, life changed by buffs, the attacks, then buffs that begin and end.
#pragma once

#include <functional>
#include <span>
#include <vector>

#include "Classes/battle/BattleLayer.h"
#include "Classes/net/records/BattleRecord.h"

class BattleRoundPlayer : public Object {
public:
    explicit BattleRoundPlayer(std::function<void()> finished) : m_finished(std::move(finished)) {}

    // Must not be called while a round is playing.
    void Play(OneBattleRound round, BattleLayer* layer);
    bool IsPlaying() const { return m_isPlaying; }

    // Returns the attacks that the first attacker of the list makes in a row.
    static std::span<const OneAttack> GetOnePersonAttacks(std::span<const OneAttack> attacks);

private:
    void playBuffLifeChanges();
    void playNextPerson();
    void playBuffs();
    void FinishBattleRound();
    void wait(float seconds, void (BattleRoundPlayer::*next)());

    OneBattleRound m_round;
    std::function<void()> m_finished;
    Weak<BattleLayer> m_layer;
    std::size_t m_nextAttack = 0;
    bool m_isPlaying = false;
};
