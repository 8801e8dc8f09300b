// Plays a battle record on the battle layer, round after round, and tells its scene when it is over.
#pragma once

#include "Classes/battle/BattleRoundPlayer.h"

class BattlePlayerDelegate {
public:
    virtual ~BattlePlayerDelegate() = default;
    // The record comes without its first round, which is never shown.
    virtual void OnFinishBattlePlayer(const BattleProgress&) {}
};

class BattlePlayer : public Object {
public:
    explicit BattlePlayer(BattlePlayerDelegate* delegate);

    // Only while nothing is played. The delegate hears of the end after this call, whatever the record says.
    void Play(BattleProgress progress, BattleLayer* layer);
    bool IsPlaying() const { return m_isPlaying; }

private:
    void playRound();
    void OnFinishBattleRound();
    void FinishBattle();
    void wait(float seconds, void (BattlePlayer::*next)());

    BattleProgress m_progress;  // without the first round
    Weak<BattlePlayerDelegate> m_delegate;
    Weak<BattleLayer> m_layer;
    BattleRoundPlayer m_roundPlayer;
    std::size_t m_round = 0;
    bool m_isPlaying = false;
};
