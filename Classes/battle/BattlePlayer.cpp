// Plays a battle record, round after round.
#include "Classes/battle/BattlePlayer.h"

#include "engine/base/log.h"

// Steps through a record's rounds by index: the round player shows one round and calls back, and
// the callback either starts the next or, after a pause, ends playback and hands the record to the
// delegate. `Play` sets the record, layer and index that the later steps share, so they rely on
// its having run first.
BattlePlayer::BattlePlayer(BattlePlayerDelegate* delegate)
    : m_delegate(delegate), m_roundPlayer([this] { OnFinishBattleRound(); }) {}

void BattlePlayer::Play(BattleProgress progress, BattleLayer* layer) {
    require(!m_isPlaying, "!is_playing");
    require(layer != nullptr, "layer");
    if (m_isPlaying || !layer)
        return;
    m_progress = std::move(progress);
    if (!m_progress.rounds.empty())
        m_progress.rounds.erase(m_progress.rounds.begin());
    m_layer = layer;
    m_isPlaying = true;
    m_round = 0;
    if (m_progress.rounds.empty())
        wait(0, &BattlePlayer::FinishBattle);
    else
        playRound();
}

void BattlePlayer::playRound() {
    m_layer->setRound(std::to_string(m_round + 1));
    m_roundPlayer.Play(m_progress.rounds[m_round], m_layer);
}

void BattlePlayer::OnFinishBattleRound() {
    if (++m_round < m_progress.rounds.size())
        playRound();
    else
        wait(1.5f, &BattlePlayer::FinishBattle);
}

void BattlePlayer::FinishBattle() {
    // The flag falls before the delegate is called, so `IsPlaying` is already false inside the
    // callback.
    m_isPlaying = false;
    m_layer->setRound("");
    if (m_delegate)
        m_delegate->OnFinishBattlePlayer(m_progress);
}

void BattlePlayer::wait(float seconds, void (BattlePlayer::*next)()) {
    m_layer->after(seconds, [self = Weak<BattlePlayer>(this), next] {
        if (self)
            (self.get()->*next)();
    });
}
