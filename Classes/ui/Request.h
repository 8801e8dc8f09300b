// How a screen asks the server. The screen is covered until the answer is there; then the cover goes and the
// screen's own callback hears the answer:
//
//     request(*this, e_command::getMails);
//     request(*this, e_command::getTeam, GetTeam{.type = 4});
//     request(*this, e_command::bet, bet, {e_command::betResult, e_command::ackBetLeagureList});
//
// What costs or gives something (an order, a gift, a draw, an upgrade) goes out once and never again:
//
//     requestOnce(*this, e_command::buyItem, BuyItem{.itemId = id}, [this] { showGoods(); });
//
// The answer is the message with the next number, or the first of those that are named. An error of the
// server ends the wait too (`OnQuestErrorCallback` tells which).
//
// If the connection goes, or nothing comes for 20 seconds, the player is asked to connect again. After the
// new login a `request` is repeated. A `requestOnce` is not, since nobody knows whether the server has
// carried it out: the player, his cards, items and equipment are fetched anew, then the given function is
// called. It asks for the page's own state, if there is one on the server, and draws the page from what is
// true now. The callback of the lost answer isn't called.
#pragma once

#include "Classes/net/Send.h"
#include "Classes/ui/WaitProgress.h"

struct AnyOf : std::vector<e_command> {
    AnyOf(e_command one) : vector{one} {}
    AnyOf(std::initializer_list<e_command> several) : vector(several) {}
};

// Most answers have the number after their request's.
constexpr e_command answerTo(e_command request) {
    return static_cast<e_command>(static_cast<int>(request) + 1);
}

template <class R>
concept Sendable = requires(const R& record, WriteStream& stream) {
    record.Store(stream);
};

// --- questions

template <Sendable R>
Ref<WaitProgress> request(Node& screen, e_command command, const R& record, AnyOf answers) {
    return WaitProgress::ask(screen, {command, std::string(bytesOf(record)), std::move(answers)});
}
template <Sendable R>
Ref<WaitProgress> request(Node& screen, e_command command, const R& record) {
    return request(screen, command, record, answerTo(command));
}
inline Ref<WaitProgress> request(Node& screen, e_command command, AnyOf answers) {
    return WaitProgress::ask(screen, {command, {}, std::move(answers)});
}
inline Ref<WaitProgress> request(Node& screen, e_command command) {
    return request(screen, command, answerTo(command));
}

// --- what costs or gives something

template <Sendable R>
Ref<WaitProgress> requestOnce(Node& screen, e_command command, const R& record, std::function<void()> refresh,
                              AnyOf answers) {
    return WaitProgress::ask(
        screen, {command, std::string(bytesOf(record)), std::move(answers), true, std::move(refresh)});
}
template <Sendable R>
Ref<WaitProgress> requestOnce(Node& screen, e_command command, const R& record,
                              std::function<void()> refresh) {
    return requestOnce(screen, command, record, std::move(refresh), answerTo(command));
}
inline Ref<WaitProgress> requestOnce(Node& screen, e_command command, std::function<void()> refresh,
                                     AnyOf answers) {
    return WaitProgress::ask(screen, {command, {}, std::move(answers), true, std::move(refresh)});
}
inline Ref<WaitProgress> requestOnce(Node& screen, e_command command, std::function<void()> refresh) {
    return requestOnce(screen, command, std::move(refresh), answerTo(command));
}
