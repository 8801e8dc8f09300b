// The book for answers about events and tasks: their state, and their rewards.
#include "Classes/core/books/Books.h"

#include <algorithm>

#include "Classes/core/CountDown.h"
#include "Classes/core/Rewards.h"
#include "Classes/core/Sounds.h"
#include "Classes/core/TeamManager.h"
#include "Classes/core/hooks/UiHooks.h"
#include "Classes/core/state/ActivityState.h"
#include "Classes/core/state/StoreState.h"
#include "Classes/core/state/TaskState.h"
#include "Classes/net/records/CardMessages.h"
#include "Classes/net/records/SocialRecords.h"
#include "share/include/LocaleConfig.h"
#include "share/include/Numbers.h"
#include "share/include/TaskConfig.h"

namespace {

// Tells the player of a reward, with the power gained if there is some. A repeated reply stays
// silent, so handlers can call this without testing for one themselves.
void showSuccess(const char* text, int power = 0) {
    if (!isAnswer())
        return;
    ShowLightweightNotification(LocalizedText(text) + gainedPowerText(power));
    playSound(kRewardSound);
}

// Takes over the player's power from the server, and returns how much he has gained.
int takePower(std::uint32_t power) {
    // Read this before the stored power and the countdown change, or the gain can't be told: 35
    // before and 85 in the reply give 50.
    const int before = currentPower();
    g_my_player_info.power = static_cast<std::int32_t>(power);
    // Only the power is known here, so both times are passed as 0; takePlayerInfo() passes the
    // real ones. The countdown must hear of the new value, or it would go on from the old one.
    CountDown::GetInstance()->up_server_time(0, 0, g_my_player_info.power, true);
    return toInt(std::int64_t{g_my_player_info.power} - before);
}

// The state handlers replace what activityState(), rechargeState() and g_taskList hold. The reward
// handlers then change parts of that state, such as a single row, so no new list has to be fetched
// after each reward.
class EventBook : public IEventObserver {
public:
    // --- state
    void OnSingleRechargeRecordCallback(AckSingleRechargeRecord& reply) override {
        SingleRechargeInfo& info = activityState().g_singleRechargeRecord;
        // Assigning a whole new value also empties `records`, so no row of an earlier event
        // survives.
        info = {.timeLeft = TimeLeft(reply.secondsLeft())};
        // If a reply named a row twice, emplace() would keep the first one; the assignment in
        // OnRebateStatusCallback() would keep the last.
        for (const SingleRechargeRecord& record : reply.records)
            info.records.emplace(record.rowId, record);
    }
    void OnRebateStatusCallback(AckConsumeTotalList& reply) override {
        ConsumeInfo& info = activityState().g_consumeRecord;
        info = {.timeLeft = TimeLeft(reply.secondsLeft()), .consumeTotal = reply.gemsSpent()};
        for (const ConsumeTotalData& record : reply.rows)
            info.records[record.rowId] = record;
    }
    void OnFirstRechargeStatusCallback(AckDoubleRechargeStatus& reply) override {
        rechargeState().g_firstRechargeRecord = reply;
    }
    void OnReqOfflineRewardCallback(OfflineReward& reply) override { activityState().offline = reply; }
    void OnHotSpringStateCallback(AckHotSpringState& reply) override {
        // The reply's `state` is used as the time left, and any value of `taken` other than 0
        // counts as taken.
        activityState().hotSpring = {TimeLeft(reply.state), true, reply.taken != 0};
    }

    // The whole list is replaced. Between two such replies, the callbacks set in bookNews() update
    // single tasks in it.
    void OnMyTaskListCallback(ResultMyTask& reply) override { g_taskList = reply.tasks; }

    // --- rewards
    void OnTaskRewardCallback(ResultTaskReward& reply) override {
        // In a refusal, `rewardKind` holds the error code instead of a kind of reward.
        if (!reply.success)
            return refuse(reply.rewardKind);
        // EndAcceptAward() must not run again for a repeated reply, so the test stands here and
        // not just in showSuccess().
        if (!isAnswer())
            return;
        EndAcceptAward(reply);
        // `rewardValue` is an amount of power for one kind of reward only. For the others 0 is
        // passed, so that their value isn't shown as power.
        showSuccess("task_success",
                    reply.rewardKind == S_TaskConfig::givesPower ? toInt(reply.rewardValue) : 0);
    }
    // Members of the battle team are kept, even if the reply names them as consumed.
    void OnExchangeCardCallback(CardExchangeResponse& reply) override {
        if (reply.success == 0)
            return refuse();
        // If there is no such team, no card is spared below. Otherwise, with cards 4 and 9
        // consumed and 9 in the team, just 4 is removed.
        const OneTeam* const team = g_team_manager.getTeamByType(TEAM_PVE);
        for (const std::uint32_t id : reply.consumedCardIds)
            if (!team || std::ranges::find(team->members, id, &CardEquips::cardId) == team->members.end())
                my_card_data_manager.RemoveById(id);
        gainCards({reply.card});
    }
    void OnSingleRechargeCallback(AckSingleRechargeReward& reply) override {
        if (reply.result != 0)
            return refuse(reply.result);
        applyReward(reply);
        // The row is written from the reply, and is created if the state hasn't been fetched yet.
        activityState().g_singleRechargeRecord.records[reply.rowId] =
            SingleRechargeRecord{.rowId = reply.rowId, .value = reply.rowValue, .flag = reply.flag};
        showSuccess("task_success");
    }
    void OnRebateGetCallback(AckConsumeTotalReward& reply) override {
        if (reply.result != 0)
            return refuse(reply.result);
        applyReward(reply);
        // `claimed` arrives as a number; anything but 0 marks the row as claimed.
        activityState().g_consumeRecord.records[reply.rowId] =
            ConsumeTotalData{.rowId = reply.rowId, .claimed = reply.claimed != 0};
        showSuccess("task_success");
    }
    void OnHotSpringRewardCallback(AckHotSpring& reply) override {
        // Here `taken` is the code that `result` must equal, not a flag as in AckHotSpringState.
        if (reply.result != reply.taken)
            return refuse(reply.result);
        // takePower() also stores the new power, so it has to run even for a repeated reply, when
        // the gain isn't shown.
        const int gained = takePower(reply.power);
        activityState().hotSpring.isTaken = true;
        showSuccess("acticity_hotspring", gained);
    }
    void OnReqOfflineBuyPowerCallback(BuyOfflinePowerResult& reply) override {
        if (reply.result != reply.bought)
            return refuse(reply.result);
        g_my_player_info.gems = static_cast<std::int32_t>(reply.gems);
        const int gained = takePower(reply.power);
        // The reply brings the new offline state along, which replaces the one from
        // OnReqOfflineRewardCallback().
        activityState().offline = reply.state;
        showSuccess("buy_power_success", gained);
    }
    // An accepted request changes nothing that this book keeps, so only a refusal needs handling.
    void OnGetAddHamInfoCallback(AckReferrer& reply) override {
        if (reply.result != reply.isSet)
            refuse(reply.result);
    }
};

}  // namespace

IEventObserver& eventBook() {
    static EventBook& book = *new EventBook;  // never destroyed: the connection refers to it until the end
    return book;
}
