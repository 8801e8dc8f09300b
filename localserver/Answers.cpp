// Calls the function that answers a request, and does what a new day requires.
#include "localserver/Answers.h"

#include <algorithm>

#include "engine/base/log.h"
#include "localserver/Events.h"
#include "localserver/WorldClock.h"

// Finds the function that answers a request and does the daily and counting work around it. While
// the constructor runs, the features put their functions into the maps; the flag set afterwards
// lets a later replacement pass without an error. `give` turns away a request without a player
// unless its command is one for entering, refreshes power and day, calls the answer, counts spent
// gems and last runs the reactions.
Answers::Answers() {
    answersOfAllFeatures(*this);
    m_isComplete = true;
}

void Answers::operator()(e_command request, Answer answer) {
    if (!m_isComplete && m_answers.contains(request))
        engine::logError("two features answer request %d", request);
    m_answers[request] = std::move(answer);
}

void Answers::refreshDay(World& world, Player& player) const {
    if (player.day >= today())
        return;
    // Stored first, so the functions below already find the new day in `player`.
    player.day = today();
    for (const NewDay& begin : m_newDays)
        begin(world, player);
}

void Answers::give(World& world, Session& session, const Message& request) const {
    world.own.of<WorldClock>().follow();
    bool isEntering = false;
    switch (request.command) {
        case e_command::checkVersion:
        case e_command::login:
        case e_command::loginBound:
        case e_command::registerPlayer:
        case e_command::getPlatformUser:
            isEntering = true;
            break;
        default:
            if (!session.player) {
                engine::logDebug("request %d came before the login", request.command);
                return session.refuse(1);
            }
            refreshPower(*session.player);
            refreshDay(world, *session.player);
    }
    const Player* const asking = session.player;
    // Kept to compare afterwards: 100 gems before and 70 after count as 30 spent, a gain as 0.
    const int gems = asking ? asking->info.gems : 0;
    const auto answer = m_answers.find(request.command);
    if (answer != m_answers.end()) {
        answer->second(world, session, request);
    } else {
        engine::logInfo("request %d is refused: no feature answers it", request.command);
        session.refuse(ErrorNo::refused);
    }
    if (isEntering && session.player)  // the player is known only after the answer
        refreshDay(world, *session.player);
    if (asking && asking == session.player)
        session.player->own.of<SpentGems>().count += std::max(0, gems - asking->info.gems);
    const auto [first, last] = m_reactions.equal_range(request.command);
    // Reactions run in the order of their registration, after a refusal too: one that counts
    // successes has to look at the replies.
    for (auto reaction = first; reaction != last; ++reaction)
        if (session.player)
            reaction->second(world, session, request);
}
