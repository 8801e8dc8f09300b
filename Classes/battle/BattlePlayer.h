// Plays a battle record on the battle layer, round after round, and calls its delegate at the end.
#pragma once

#include "Classes/battle/BattleRoundPlayer.h"

class BattlePlayerDelegate {
public:
    virtual ~BattlePlayerDelegate() = default;
    // The record is passed without its first round, which only has the passive buffs and is never shown.
    virtual void OnFinishBattlePlayer(const BattleProgress&) {}
};

class BattlePlayer : public Object {
public:
    explicit BattlePlayer(BattlePlayerDelegate* delegate);

    // Must not be called while a record is playing. The delegate is only called after `Play` has returned,
    // even for an empty record.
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
