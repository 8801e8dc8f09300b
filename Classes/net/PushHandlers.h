// Callbacks for messages that reach no observer, and for steps before the observers get a reply. The code
// that owns the data sets the callbacks.
#pragma once

#include "engine/base/registered.h"

// Forward declarations are enough here: the callbacks take references, so a file that includes
// this header needs a record's definition only where it uses the record.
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

// A row of the message table picks a callback through the member pointer `Row::push`; `push` in
// ReplyDispatcher.cpp then reads the record and calls it. The group at the end is called by name
// from `prepare`.
struct PushHandlers {
    template <class T>
    using Handler = engine::Registered<void(T&)>;

    // --- pushes
    Handler<MyPlayerInfo> playerInfo{"player info"};
    Handler<NotifyFinishTask> taskFinished{"finished task"};
    Handler<NotifyTaskProcess> taskProgress{"task progress"};
    Handler<NotifyFriendGivePower> friendGavePower{"power from a friend"};
    Handler<NotifyVipExp> vipExp{"VIP experience"};
    Handler<AckMonthlyAwardLastDay> monthCard{"month card"};
    Handler<NotifyPvpAttackCD> pvpShield{"protection time"};
    Handler<AppleReceiptInfoReceived> receiptVerdict{"receipt verdict"};
    Handler<RequestThirdPartyUserInfoResult> platformUser{"platform user"};
    Handler<Broadcasts> broadcasts{"broadcasts"};
    Handler<AckRewardToken> returnReward{"return reward"};
    // Takes no record: for a row whose `Record` is `void`, `push` calls the handler without
    // reading the body.
    engine::Registered<void()> newMail{"new mail"};
    Handler<MyChatInfo> chatInfo{"chat info"};
    Handler<SendChatResult> chatSent{"sent chat"};
    Handler<ChatMessage> chatMessage{"chat message"};

    // --- before the observers get a reply
    Handler<LeagureInfo> leagueInfo{"league info"};
    Handler<AckBetLeagureList> leagueBets{"league bets"};
    Handler<AckLeagureAwardList> leagueAwards{"league awards"};
    // Called when the record of a league replay can't be read whole; the observers then don't get
    // that replay.
    engine::Registered<void()> leagueCannotReplay{"toast: league_can_not_replay"};
};

PushHandlers& pushHandlers();
