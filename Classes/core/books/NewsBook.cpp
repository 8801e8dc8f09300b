// The book for messages that the server sends unasked, and for the league's answers. Its callbacks get the
// league's answers before any observer does.
#include "Classes/core/Gifts.h"
#include "Classes/core/MailManager.h"
#include "Classes/core/PlatformServices.h"
#include "Classes/core/PlayerState.h"
#include "Classes/core/books/Books.h"
#include "Classes/core/hooks/UiHooks.h"
#include "Classes/core/state/FriendState.h"
#include "Classes/core/state/LeagueState.h"
#include "Classes/core/state/PvpState.h"
#include "Classes/core/state/TaskState.h"
#include "Classes/net/PushHandlers.h"
#include "Classes/net/records/PlayerRecords.h"
#include "Classes/net/records/StoreMessages.h"
#include "share/include/LocaleConfig.h"

// Fills the slots that PushHandlers offers. The callbacks capture nothing and reach the game's
// state through globals, so they depend on no page or book being alive.
void bookNews() {
    PushHandlers& push = pushHandlers();
    push.taskFinished = [](NotifyFinishTask& notice) {
        // A notice for a task that isn't in the list changes nothing, not even g_haveDoneTaskId.
        for (TaskData& task : g_taskList)
            if (task.taskId == notice.taskId) {
                task.state = notice.state;
                task.progress = notice.progress;
                g_haveDoneTaskId = static_cast<int>(notice.taskId);
            }
    };
    // Only the progress changes here; the task's state is left to `taskFinished`.
    push.taskProgress = [](NotifyTaskProcess& notice) {
        for (TaskData& task : g_taskList)
            if (task.taskId == notice.taskId)
                task.progress = notice.progress;
    };
    push.friendGavePower = [](NotifyFriendGivePower& notice) {
        // The giver may be missing from the friends held here. Then no power is marked as waiting,
        // but `powerCame` is still called.
        if (FriendDetail* giver = findFriend(notice.playerId))
            giver->powerWaiting = 1;
        // The callback may be unset, and must be tested before the call.
        if (friendState().powerCame)
            friendState().powerCame();
    };
    // The notice carries the new total, so it replaces the old value and isn't added to it.
    push.vipExp = [](NotifyVipExp& notice) { g_my_player_info.vipExp = static_cast<int>(notice.vipExp); };
    push.pvpShield = [](NotifyPvpAttackCD& notice) { g_protectSheild = notice.shieldSeconds; };
    push.receiptVerdict = [](AppleReceiptInfoReceived&) {};  // not used in this edition
    push.platformUser = [](RequestThirdPartyUserInfoResult& answer) {
        requestThirdPartyUserIdCallBack(answer);
    };
    push.returnReward = [](AckRewardToken& notice) { SetReturnRewardInfo(notice.amount, notice.gems); };
    // This notice has no content of its own; the mail manager has to get the letters.
    push.newMail = [] { MailManager::GetInstance()->getNewMail(); };
    // take() decides how the league's data enters the state, while the bets and awards below
    // simply replace the old lists.
    push.leagueInfo = [](LeagureInfo& info) { leagueState().take(info); };
    push.leagueBets = [](AckBetLeagureList& list) { leagueState().bets = list.bets; };
    push.leagueAwards = [](AckLeagureAwardList& list) { leagueState().awards = list.awards; };
    push.leagueCannotReplay = [] { ShowLightweightNotification(LocalizedText("league_can_not_replay")); };
}
