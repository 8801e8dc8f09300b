// The book for the player's own battles, their rewards, and the tower.
#include "Classes/core/BattleGains.h"
#include "Classes/core/books/Books.h"
#include "Classes/core/state/CampWarState.h"
#include "Classes/core/state/PveState.h"
#include "Classes/core/state/PvpState.h"
#include "Classes/core/state/TowerState.h"
#include "share/include/BattleConfigClient.h"
#include "share/include/Numbers.h"

namespace {

// Whether a battle took place. An error code in the record is handled as a refusal.
bool wasFought(const BattleProgress& record) {
    if (record.error_code != 0)
        refuse(record.error_code);
    // A record with neither an error nor rounds also counts as not fought, but without a refusal.
    return record.error_code == 0 && !record.rounds.empty();
}

// Marks a stage as finished after its last wave was won.
void finishStage(int battle, const BattleResult& result) {
    PveState& map = pveState();
    const int finished = static_cast<int>(result.finish_battle_id);
    map.finishedBattles.insert(finished);
    // A stage without stars yet starts at 0 here, and a worse repeat doesn't lower the best: 3
    // stars followed by 2 stay 3. The stars go under the id from the result, the counts below
    // under the id that was asked for.
    int& best = map.stars[finished];
    best = std::max(best, starsOf(result));
    const BattleConfigStruct* const row = BattleConfigClient::GetInstance()->FindBattle(battle);
    // Attempts are counted only for stages with a limit.
    if (row && row->challengeLimit > 0) {
        ++map.battleCounts[battle];
        // Adds a zero if there is no entry, and leaves an existing count of resets alone.
        map.resetCounts.try_emplace(battle, 0);
    }
}

// Turns the records of battles into gains and progress on the map. The handlers of stages and of
// players nearby read the battle's id from the question through `asked`, so they first make sure
// that the record is an answer.
class BattleBook : public IEventObserver {
public:
    // --- the battles
    void OnBattleInfoCallBack(BattleProgress& record) override {
        if (!isAnswer() || !wasFought(record))
            return;
        const auto fought = asked<StartBattle>();
        const int battle = static_cast<int>(fought.battleId);
        takeBattle(record.result, fought.wave == 0);
        // Read before finishStage can change the stage's record, and only at the first wave, so
        // that later waves keep the state from before the battle.
        if (fought.wave == 0)
            battleGains().wasMastered = pveState().isMastered(battle);
        const BattleConfigStruct* const row = BattleConfigClient::GetInstance()->FindBattle(battle);
        // Waves count from 0: of three waves, wave 2 finishes the stage and wave 1 doesn't. A
        // battle without a config row is finished by any won wave.
        if (isWon(record) && (!row || static_cast<int>(fought.wave) + 1 >= row->waveCount))
            finishStage(battle, record.result);
    }
    void OnPVPBattleInfoCallBack(BattleProgress& record) override {
        if (isAnswer() && wasFought(record))
            takeDuel(record.result);
    }
    void OnLBSBattleResultCallback(BattleProgress& record) override {
        if (!isAnswer() || !wasFought(record))
            return;
        const auto fought = asked<ReqLBSBattle>();
        takeDuel(record.result);
        battleGains().wasMastered = pveState().isMastered(static_cast<int>(fought.targetId));
        if (!isWon(record))
            return;
        // A site is a stage on the map and is finished like one. Any other beaten target is taken
        // off the list of those nearby, while a defeat changes neither.
        if (fought.kind == LBSPlayerInfoData::site)
            finishStage(static_cast<int>(fought.targetId), record.result);
        removeLBSPlayer(g_select_LBS_player);
    }
    void OnReqAncientBattleProgressCallback(AncientRuinsBattleProgress& reply) override {
        // Having to wait is no refusal: it passes this test and ends quietly at the next one.
        if (reply.result != reply.fought && reply.result != reply.mustWait)
            return refuse(reply.result);
        if (!isAnswer() || reply.result != reply.fought)
            return;
        g_ancient_battle_progress = reply;
        g_my_player_info.honor = toInt(static_cast<long long>(g_my_player_info.honor) + reply.honorGained());
        // The battle info is null until its own reply has arrived; the honor above is counted
        // either way.
        if (g_ancient_battle_info) {
            g_ancient_battle_info->glory = reply.glory();
            g_ancient_battle_info->inARow = reply.inARow();
        }
    }

    // --- rewards and resets of stages
    void OnGetFieldRewardsCallback(GetFieldRewardsResult& reply) override {
        const FieldsRewardData field{.mapId = static_cast<std::int32_t>(reply.request.mapId),
                                     .fieldId = static_cast<std::int32_t>(reply.request.fieldId),
                                     .battleType = static_cast<std::int32_t>(reply.request.battleType)};
        if (!reply.success)
            return refuse();
        g_my_player_info.gems = static_cast<std::int32_t>(reply.gems);
        // Keeps the list free of duplicates if the same reward is confirmed again.
        if (!pveState().hasRewardOf(field))
            pveState().rewardedFields.push_back(field);
    }
    void OnResetBattleCallback(ResetBattleResult& reply) override {
        const int battle = static_cast<int>(reply.battleId);
        if (!reply.success)
            return refuse();
        g_my_player_info.gems = static_cast<std::int32_t>(reply.gems);
        // Both counts come from the reply and replace the local ones, including the attempts that
        // finishStage has added.
        pveState().resetCounts[battle] = static_cast<int>(reply.resetCount);
        pveState().battleCounts[battle] = static_cast<int>(reply.battleCount);
    }

    // --- the tower
    void OnGetBabelMonsterCallBack(AckTowerLeaderCard& reply) override {
        towerState().m_floorMonster = reply.leaders;
    }
    void OnResetBabelTowerCallBack(ResponseDeadModeInfo& reply) override {
        // Here 0 means failure, unlike the error code of a battle record, where 0 means success.
        if (reply.result == 0)
            return refuse(reply.lack());
        g_my_player_info.gems = static_cast<std::int32_t>(reply.gems);
        leaveTower();
    }
};

}  // namespace

IEventObserver& battleBook() {
    static BattleBook& book = *new BattleBook;  // never destroyed: the connection refers to it until the end
    return book;
}
