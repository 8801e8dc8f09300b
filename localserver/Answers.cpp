// Calls the function that answers a request. Before it, does what a new day or a changed clock requires.
#include "localserver/Answers.h"

#include <algorithm>

#include "engine/base/clock.h"
#include "engine/base/log.h"
#include "localserver/Events.h"

namespace {

// Deletes the old values that were kept when the clock last went back.
void forgetKept(World& world) {
    const auto forget = [](OwnStates& states) {
        if (states.has<Moments::Kept>())
            states.of<Moments::Kept>() = {};
    };
    forget(world.own);
    for (auto& [id, player] : world.players)
        forget(player.own);
}

}  // namespace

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
    player.day = today();
    for (const NewDay& begin : m_newDays)
        begin(world, player);
}

// Detects that the clock has been set, by comparing it with the steady clock. That one begins anew when the
// machine restarts. So after the server's start, a step forward may just be the time that the machine was
// off: it counts only if the clock was known to be behind.
void Answers::watchClock(World& world) const {
    ServerClock& clock = world.own.of<ServerClock>();
    const ServerClock last = std::exchange(clock, ServerClock::now());
    const bool hasGoneBack = clock.wall < last.wall;
    const bool wasBehind = last.wentBackFrom != 0 && clock.wall >= last.wentBackFrom;
    const std::int64_t passed = clock.steady - last.steady;
    const bool isOnTime = passed >= 0 && clock.wall - last.wall - passed <= kCorrection;
    const bool leaps = !isOnTime && (last.isLoaded ? wasBehind : passed >= 0);
    if (hasGoneBack || leaps) {
        if (last.wentBackFrom == 0)
            forgetKept(world);
        Moments moments(last.wall, clock.wall, wasBehind);
        for (const auto& mend : m_mends)
            mend(world, moments);
    }
    if (hasGoneBack)
        clock.wentBackFrom = std::max(last.wentBackFrom, last.wall);
    else if (clock.wall < last.wentBackFrom)
        clock.wentBackFrom = last.wentBackFrom;
}

void Answers::give(World& world, Session& session, const Message& request) const {
    watchClock(world);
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
    const int gems = asking ? asking->info.gems : 0;
    const auto answer = m_answers.find(request.command);
    if (answer != m_answers.end())
        answer->second(world, session, request);
    else
        answerPlainly(session, request);
    if (isEntering && session.player)  // the player is known only after the answer
        refreshDay(world, *session.player);
    if (asking && asking == session.player)
        session.player->own.of<SpentGems>().count += std::max(0, gems - asking->info.gems);
    const auto [first, last] = m_reactions.equal_range(request.command);
    for (auto reaction = first; reaction != last; ++reaction)
        if (session.player)
            reaction->second(world, session, request);
}
