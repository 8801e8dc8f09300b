// Who answers which request.
//
// A feature of the game has a file of its own in answers/. answers/tower.cpp defines `towerAnswers`, and that
// is all: no list has to know it.
//
//     // The tower: floors, leaders and resets.
//     #include "localserver/Answers.h"
//     #include "localserver/Trade.h"
//
//     namespace {
//     struct Tower {  // what the server remembers of each player; in a header beside it when tests set it
//         int floor = 1, resets = 0;
//         static constexpr const char* kName = "tower";
//         static bool fields(auto& io, auto& record) { return io(record.floor, record.resets); }
//     };
//
//     void reset(World& world, Session& session, const Message& request) {
//         Player& player = *session.player;
//         Tower& tower = player.own.of<Tower>();
//         const int price = GlobalConfig::GetInstance()->getDeadModeResetExpend(tower.resets);
//         if (const Lack lack = take(player, {.gems = price}); lack != Lack::nothing)
//             return session.refuse(codeFor(lack));
//         tower = {.resets = tower.resets + 1};
//         session.send(e_command::towerReset, ...);
//     }
//     }  // namespace
//
//     void towerAnswers(Answers& on) {
//         on(e_command::resetTower, reset);
//     }
//
// Where things are: Trade.h takes costs and knows the error codes, World.h gives (`world.give`), remembers
// (`world.own` for all, `player.own` for one) and tells players unasked (`world.tell`); `book` fills the
// usual fields of a reply. All tables of the game are loaded, in share/include. A request that no feature
// answers gets an empty reply (PlainAnswer.cpp).
//
// A test says what a player owns (`world.setPossessions`), asks, and compares (tests/support/possessions.h).
#pragma once

#include <functional>
#include <map>
#include <vector>

#include "engine/base/log.h"
#include "localserver/Moments.h"
#include "localserver/World.h"

// Somebody's connection, as the answers see it.
struct Session {
    Player* player = nullptr;  // null until the login
    std::vector<Message> replies;

    template <class R>
    void send(e_command command, const R& record) {
        engine::require(holdsRecord<R>(Replies(), command) || holdsRecord<R>(Requests(), command),
                        "the message's row in MessageTable.h names its record");
        replies.push_back(message(command, record));
    }
    void send(e_command command) { replies.push_back(message(command)); }
    void refuse(std::uint32_t code) { send(e_command::errorNo, ErrorNo{.code = code}); }
};

using Answer = std::function<void(World&, Session&, const Message& request)>;
using NewDay = std::function<void(World&, Player&)>;

class Answers {
public:
    Answers();  // those of every feature

    // A request has one answer. Only a test may set another one.
    void operator()(e_command request, Answer answer);
    // Runs after each answer to the request, whoever gives it, with its replies in the session: so tasks
    // count what other features do.
    void after(e_command request, Answer reaction) { m_reactions.emplace(request, std::move(reaction)); }
    // A player's day begins with his first request after midnight, whatever he asks, before it is answered.
    void eachDay(NewDay begin) { m_newDays.push_back(std::move(begin)); }
    // Calls `mend` when the server's clock has been set, before the request is answered. Each feature names
    // its saved moments there (`Moments.h`).
    void clockIsSet(std::function<void(World&, Moments&)> mend) { m_mends.push_back(std::move(mend)); }
    // The same for each state of this kind, the world's and the players'.
    template <class State>
    requires requires { State::kName; }
    void clockIsSet(void (*mend)(State& own, Moments& moments)) {
        clockIsSet([mend](World& world, Moments& moments) {
            const auto mendIn = [mend, &moments](OwnStates& states) {
                if (!states.has<State>())
                    return;
                moments.open(states, State::kName);
                mend(states.of<State>(), moments);
            };
            mendIn(world.own);
            for (auto& [id, player] : world.players)
                mendIn(player.own);
        });
    }
    void give(World& world, Session& session, const Message& request) const;

private:
    void refreshDay(World& world, Player& player) const;
    void watchClock(World& world) const;

    std::map<e_command, Answer> m_answers;
    std::multimap<e_command, Answer> m_reactions;
    std::vector<NewDay> m_newDays;
    std::vector<std::function<void(World&, Moments&)>> m_mends;
    bool m_isComplete = false;
};

// Made of the files in answers/ by the build.
void answersOfAllFeatures(Answers& on);

// Answers any request of a logged-in player: an empty reply that tells success and leaves him what he has. It
// refuses where a card, an item or a friend would have to be given.
void answerPlainly(Session& session, const Message& request);
