// Who answers which request. Each feature of the game has a file of its own in answers/, which says:
//
//     on(e_command::getMails, [](World&, Session& session, const Message&) {
//         session.send(e_command::ackMailList, AckMailList{.mails = session.player->mails});
//     });
#pragma once

#include <functional>
#include <map>
#include <vector>

#include "localserver/World.h"

// Somebody's connection, as the answers see it.
struct Session {
    Player* player = nullptr;  // null until the login
    std::vector<Message> replies;

    void send(e_command command, const auto& record) { replies.push_back(message(command, record)); }
    void send(e_command command) { replies.push_back(message(command)); }
    void refuse(std::uint32_t code) { send(e_command::errorNo, ErrorNo{.code = code}); }
};

using Answer = std::function<void(World&, Session&, const Message& request)>;

class Answers {
public:
    Answers();  // those of every feature

    // The last answer set for a command holds.
    void operator()(e_command request, Answer answer) { m_answers[request] = std::move(answer); }
    void give(World& world, Session& session, const Message& request) const;

private:
    std::map<e_command, Answer> m_answers;
};

// --- the features
void accountAnswers(Answers& on);
void bagAnswers(Answers& on);
void battleAnswers(Answers& on);
void friendAnswers(Answers& on);
void lotteryAnswers(Answers& on);
void mailAnswers(Answers& on);
void playerAnswers(Answers& on);
void progressAnswers(Answers& on);
void teamAnswers(Answers& on);

// Answers any request of a logged-in player: an empty reply that tells success and leaves him what he has.
void answerPlainly(Session& session, const Message& request);
