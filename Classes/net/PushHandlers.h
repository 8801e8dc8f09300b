// Callbacks for messages that no screen asks for, and for steps before the observers get a reply. The code
// that owns the data sets them.
#pragma once

#include "engine/base/registered.h"

struct AckMonthlyAwardLastDay;
struct AckBetLeagureList;
struct AckLeagureAwardList;
struct AckRewardToken;
struct AppleReceiptInfoReceived;
struct Broadcasts;
struct ChatMessage;
struct LeagureInfo;
struct MyChatInfo;
struct MyPlayerInfo;
struct NotifyFinishTask;
struct NotifyFriendGivePower;
struct NotifyPvpAttackCD;
struct NotifyTaskProcess;
struct NotifyVipExp;
struct RequestThirdPartyUserInfoResult;
struct SendChatResult;

struct PushHandlers {
    template <class T>
    using Take = engine::Registered<void(T&)>;

    // --- pushes
    Take<MyPlayerInfo> playerInfo{"player info"};
    Take<NotifyFinishTask> taskFinished{"finished task"};
    Take<NotifyTaskProcess> taskProgress{"task progress"};
    Take<NotifyFriendGivePower> friendGavePower{"power from a friend"};
    Take<NotifyVipExp> vipExp{"VIP experience"};
    Take<AckMonthlyAwardLastDay> monthCard{"month card"};
    Take<NotifyPvpAttackCD> pvpShield{"protection time"};
    Take<AppleReceiptInfoReceived> receiptVerdict{"receipt verdict"};
    Take<RequestThirdPartyUserInfoResult> platformUser{"platform user"};
    Take<Broadcasts> broadcasts{"broadcasts"};
    Take<AckRewardToken> returnReward{"return reward"};
    engine::Registered<void()> newMail{"new mail"};
    Take<MyChatInfo> chatInfo{"chat info"};
    Take<SendChatResult> chatSent{"sent chat"};
    Take<ChatMessage> chatMessage{"chat message"};

    // --- before the observers get a reply
    Take<LeagureInfo> leagueInfo{"league info"};
    Take<AckBetLeagureList> leagueBets{"league bets"};
    Take<AckLeagureAwardList> leagueAwards{"league awards"};
    engine::Registered<void()> leagueCannotReplay{"toast: league_can_not_replay"};
};

PushHandlers& pushHandlers();
