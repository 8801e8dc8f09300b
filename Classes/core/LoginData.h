// Asks for the player's whole state after a login. The books handle the answers.
#pragma once

#include <functional>
#include <set>

#include "Classes/net/IEventObserver.h"

class LoginData : public IEventObserver {
public:
    enum Extent {
        known,       // an existing player who enters the game
        registered,  // a new player: his friends, mails and purchases aren't requested
        anew         // a player in the game: the client's data may be out of date
    };
    // `complete` is called when the last awaited answer to a `request` has been handled.
    LoginData(Extent extent, std::function<void()> complete);
    ~LoginData() override;

    void request();
    void stop();  // no longer waits for answers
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
    std::set<int> m_awaited;  // tickets of the questions whose answers are awaited
};

// Asks for everything that a new day renews. The books and all pages hear the answers.
void askForToday();

// Opens the home page, or the tutorial for a player up to level 2 who hasn't finished it.
void TryJumpToMainScene();
