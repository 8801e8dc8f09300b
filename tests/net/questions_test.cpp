// Which open request a received message answers.
#include <gtest/gtest.h>

#include <vector>

#include "Classes/net/OpenQuestions.h"
#include "engine/base/clock.h"

// Plays short conversations against OpenQuestions and checks which request each message answers. A
// case adds its requests, numbered by tickets from 1, then passes on the messages it hears and
// compares the ticket found for each; what takeAll returns in the end must be the requests still
// open. A request has no asker, except one that may belong to a LeftPage, whose page is gone. The
// clock is held, so only a case itself lets time pass.
struct LeftPage : Asker {
    bool isThere() const override { return false; }
};

TEST(OpenQuestionsTest, EachMessageAnswersTheRightRequest) {
    using enum e_command;
    // Free to mean no request, as tickets begin at 1.
    constexpr int nobody = 0;
    struct Heard {
        e_command message;
        int ticket;  // ticket of the request that the message answers
        std::string body{};
        bool isLast = true;
        double later = 0;  // seconds since the previous message
    };
    // The length is given because a C string would end at the first zero byte. After
    // startPvpBattle, a startPvpResult with yes leaves the request open for pvpBattleProgress;
    // after startRevenge, one with no closes it.
    const std::string yes(4, '\0'), no("\1\0\0\0", 4);
    // An example is "what is passed over is refused last": the mail list answers ticket 2 and
    // passes over ticket 1, so the first error goes to 3 and only the second to 1. In the next
    // case 31 seconds go by instead; ticket 1 is then given up, the cards answer nobody, and 3
    // stays open.
    const struct {
        const char* what;
        std::vector<e_command> asked;  // requests with the tickets 1, 2, 3...
        std::vector<Heard> heard;
        std::vector<int> open;    // tickets that are still open in the end
        int ofLeftPage = nobody;  // ticket of a request whose page was left
    } kCases[] = {
        {"in order",
         {getMails, getTasks, getMails},
         {{ackMailList, 1}, {resultMyTask, 2}, {ackMailList, 3}},
         {}},
        {"twice", {getMails}, {{ackMailList, 1}, {ackMailList, nobody}}, {}},
        {"a refusal is the oldest one's",
         {getMails, getTasks},
         {{errorNo, 1}, {resultMyTask, 2}, {errorNo, nobody}},
         {}},
        {"friendship is told as an error",
         {addFriend, drawLottery},
         {{errorNo, 1}, {lotteryResponse, 2}},
         {}},
        {"in another order",
         {getCards, getMails, getTasks},
         {{resultMyTask, 3}, {myCards, 1}, {ackMailList, 2}},
         {}},
        {"what is passed over is refused last",
         {getCards, getMails, getTasks},
         {{ackMailList, 2}, {errorNo, 3}, {errorNo, 1}},
         {}},
        {"and doesn't wait for ever",
         {getCards, getMails, getTasks},
         {{ackMailList, 2}, {.message = myCards, .ticket = nobody, .later = 31}},
         {3}},
        {"whose page has gone, in order", {getMails, getMails}, {{ackMailList, 1}, {ackMailList, 2}}, {}, 1},
        {"whose page has gone, and which is passed over",
         {getMails, getTasks, getMails},
         {{resultMyTask, 2}, {ackMailList, 3}, {ackMailList, 1}},
         {},
         1},
        {"what gets no answer isn't refused", {markMailRead, takeMailAnnex}, {{errorNo, 2}}, {}},
        {"unasked news passes nothing over",
         {sellCards, getPlayerInfo},
         {{playerInfo, 2}, {sellCardResult, 1}},
         {}},
        {"a fight",
         {startPvpBattle, getTasks},
         {{startPvpResult, 1, yes, false}, {pvpBattleProgress, 1}},
         {2}},
        {"a refused fight", {startRevenge, getTasks}, {{startPvpResult, 1, no}, {errorNo, 2}}, {}},
        {"a friendly fight",
         {startFriendBattle},
         {{startPvpResult, nobody, yes}, {pvpBattleProgress, 1}},
         {}},
        {"too early for the camp war", {attackInCampWar}, {{ancientRuinsAttackCD, 1}}, {}},
    };
    engine::holdClock(1000, 0);
    for (const auto& one : kCases) {
        SCOPED_TRACE(one.what);
        OpenQuestions questions;
        int ticket = 0;
        for (const e_command command : one.asked) {
            const bool isLeft = ++ticket == one.ofLeftPage;
            // The time of sending is read anew for each request, so the seconds that an earlier
            // case let pass don't make it older.
            questions.add({.command = command,
                           .asker = isLeft ? std::make_shared<LeftPage>() : nullptr,
                           .ticket = ticket,
                           .sent = engine::steadySeconds()});
        }
        for (const Heard& heard : one.heard) {
            engine::advanceClock(heard.later);
            const auto answered = questions.answeredBy(heard.message, heard.body);
            EXPECT_EQ(answered ? answered->question.ticket : nobody, heard.ticket)
                << static_cast<int>(heard.message);
            // A message that answers nobody counts as last, so such entries must keep the default
            // of isLast.
            EXPECT_EQ(!answered || answered->isLast, heard.isLast);
        }
        std::vector<int> open;
        for (const Question& question : questions.takeAll())
            open.push_back(question.ticket);
        EXPECT_EQ(open, one.open);
    }
    // Later tests in the same process need a running clock again.
    engine::releaseClock();
}
