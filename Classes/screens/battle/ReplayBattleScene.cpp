// Plays stored records of battles.
#include "Classes/screens/battle/ReplayBattleScene.h"

#include "Classes/battle/Battle.h"
#include "Classes/battle/BattleRoad.h"
#include "Classes/core/PlatformServices.h"
#include "Classes/core/state/BattleState.h"
#include "engine/base/log.h"

// Plays a list of stored records one after another, each as a wave. Entering hands the first
// record to EndBattle before the base class starts; the own side, the ground and the buttons then
// come from the stored data instead of the player's present state. Later waves come through
// OnForwardBtnClicked until the list ends. A record that can't be read is logged but still
// returned, and canPlay turns down records without nine cards on both sides.
BattleProgress LoadBattleProgressFromFile(const std::string& file) {
    const std::string bytes = load_file(file);
    ReadStream stream(bytes);
    BattleProgress record;
    if (!record.Restore(stream))
        logWarning("battle record %s: is missing or damaged", file);
    return record;
}

void ReplayBattleScene::onEnter() {
    const BattleState& state = battleState();
    g_selected_battle_id = state.replayBattleId;
    BattleLayer::m_isPVEBattle = state.replayBattleId != 0;
    // Calling front() on an empty list is undefined, so an empty list gives an empty record.
    const BattleProgress first = state.replayWaves.empty() ? BattleProgress() : state.replayWaves.front();
    EndBattle(first);
    BattleScene::onEnter();
    m_layer->SetName(first.left_name, first.right_name);
    m_layer->ShowName(!first.left_name.empty() && !first.right_name.empty());
}

// Takes the player's side from the record: his cards and formation may have changed since.
std::vector<std::uint32_t> ReplayBattleScene::loadOwnSide() {
    in_battle_my_card_data_manager.Clean();
    // Places with id 0 hold no card and are skipped here, while idsOf still gets the whole team.
    for (const BattleCardData& card : g_battle_info.player_team_cards)
        if (card.card_data.id != 0)
            in_battle_my_card_data_manager.AddByID(card.card_data.id, card.card_data);
    return idsOf(g_battle_info.player_team_cards);
}

// The record of a missing or damaged file may lack a team.
bool ReplayBattleScene::canPlay(const BattleProgress& record) const {
    return BattleScene::canPlay(record) && record.player_team_cards.size() == 9 &&
           record.enemy_team_cards.size() == 9;
}

Ref<Node> ReplayBattleScene::makeGround() {
    return g_selected_battle_id != 0 ? makePVEBattleField(g_selected_battle_id) : makePVPBattleField();
}

void ReplayBattleScene::prepareButtons() {
    const BattleState& state = battleState();
    showButton(m_layer->m_AutoBtn, false);
    showButton(m_layer->m_SpeedupBtn, state.isReplaySpeedup);
    showButton(m_layer->m_SkipBtn, state.isReplaySkippable);
    showSpeed();
}

int ReplayBattleScene::waveCount() const {
    return static_cast<int>(battleState().replayWaves.size());
}

void ReplayBattleScene::OnForwardBtnClicked() {
    // With two records, wave 0 gives next = 1 and plays the second one; wave 1 gives 2, and
    // nothing happens.
    const auto next = static_cast<std::size_t>(m_wave) + 1;
    if (next < battleState().replayWaves.size())
        takeWave(battleState().replayWaves[next]);
}

void ReplayBattleScene::leave() {
    if (const auto finished = battleState().replayFinished)
        finished();
    else
        leaveField();
}
