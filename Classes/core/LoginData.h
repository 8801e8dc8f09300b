// Asks for the player's state in one go. The books take the answers.
#pragma once

#include <functional>
#include <set>

#include "Classes/net/IEventObserver.h"

class LoginData : public IEventObserver {
public:
    enum Extent {
        known,
        registered,  // has no friends, mails or purchases yet
        anew  // what may have changed while he was in the game, without a connection or on another device
    };
    // `complete` is called once for each request, when the last answer that counts has been booked.
    LoginData(Extent extent, std::function<void()> complete);
    ~LoginData() override;

    void request();
    void stop();  // waits no longer
    bool isComplete() const { return m_wasAsked && m_awaited.empty(); }

    void afterMessage(e_command message) override;

private:
    void ask(e_command command, bool counts = true) { askWith(command, {}, counts); }
    template <class R>
    void ask(e_command command, const R& record, bool counts = true);
    void askWith(e_command command, std::string_view body, bool counts);

    const Extent m_extent;
    std::function<void()> m_complete;
    bool m_wasAsked = false;
    std::set<int> m_awaited;  // the questions that count, by ticket
};

// What a day renews. The answers are for everybody.
void askForToday();

// On to the home page, or to the tutorial for who has not finished it.
void TryJumpToMainScene();
