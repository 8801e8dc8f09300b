// Asks the server and covers the screen until it has answered.
#pragma once

#include "Classes/net/Send.h"
#include "Classes/ui/WaitProgress.h"

// Most answers have the number after their request's.
constexpr e_command answerTo(e_command request) {
    return static_cast<e_command>(static_cast<int>(request) + 1);
}

// The cover goes with the answer, before anybody hears it, and also when the server answers with an error.
template <class R>
Ref<WaitProgress> request(Node& screen, e_command command, const R& record, e_command answer) {
    auto cover = WaitProgress::cover(screen);
    cover->waitFor(answer);
    send(command, record);
    return cover;
}
template <class R>
Ref<WaitProgress> request(Node& screen, e_command command, const R& record) {
    return request(screen, command, record, answerTo(command));
}
