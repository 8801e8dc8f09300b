// Which message answers which question.
#include "Classes/net/OpenQuestions.h"

#include <algorithm>
#include <cstring>
#include <iterator>

#include "engine/base/clock.h"

namespace {

// The messages that answer a request; 0: no such one.
struct Answers {
    e_command last{};     // ends it
    e_command instead{};  // ends it too
    e_command before{};   // comes first, unless it refuses: then it is the last
    bool contain(e_command message) const {
        return message == last || message == instead || message == before;
    }
};

// The fight itself follows only when it is allowed.
bool allowsFight(std::string_view startPvpResult) {
    std::uint32_t result = 0;
    std::memcpy(&result, startPvpResult.data(), std::min(startPvpResult.size(), sizeof result));
    return result == 0;
}

Answers answersTo(e_command request) {
    switch (request) {
        case e_command::developerPlayerInfo:
        case e_command::markMailRead:
            return {};
        case e_command::getBattleTeam:
            return {e_command::myBattleTeam};
        case e_command::addFriend:
            return {e_command::errorNo};  // tells the success too
        case e_command::startPvpBattle:
        case e_command::startRevenge:
            return {.last = e_command::pvpBattleProgress, .before = e_command::startPvpResult};
        case e_command::startFriendBattle:
        case e_command::startStrangerBattle:
            return {e_command::pvpBattleProgress};
        case e_command::loginBound:
            return {e_command::loginResult};
        case e_command::uploadReceipt:
            return {e_command::appleReceiptInfoReceived};
        case e_command::attackInCampWar:
            return {.last = e_command::ancientRuinsBattleProgress,
                    .instead = e_command::ancientRuinsAttackCD};
        default:
            return {static_cast<e_command>(static_cast<int>(request) + 1)};
    }
}

}  // namespace

bool comesUnasked(e_command message) {
    using enum e_command;
    constexpr e_command kNews[] = {playerInfo,           friendsList,  friendRequests,     monthCard,
                                   notifyPvpAttackCD,  // answers too
                                   setBattleTeamResult,  storeItems,   orderPaySuccess,    orderPayReceived,
                                   changeEquipPosResult, couponResult, equipPaperComposed, ackEquipSign,
                                   ackSkipBattle};
    return std::ranges::find(kNews, message) != std::end(kNews);
}

// What gets no answer can't be refused either.
void OpenQuestions::add(Question question) {
    if (answersTo(question.command).last != e_command())
        m_open.push_back(std::move(question));
}

std::optional<Answered> OpenQuestions::answeredBy(e_command message, std::string_view body) {
    forgetOld();
    const bool isRefusal = message == e_command::errorNo;  // names no question
    const auto mayBeMeant = [&](const Question& one) {
        return isRefusal || answersTo(one.command).contain(message);
    };
    // What has been passed over and left by its page may never be answered: it takes nobody else's answer.
    const auto isDue = [&](const Question& one) {
        const bool isWanted = !isRefusal && (!one.asker || one.asker->isThere());
        return mayBeMeant(one) && (isWanted || !one.isPassedOver);
    };
    auto found = std::ranges::find_if(m_open, isDue);
    if (found == m_open.end())
        found = std::ranges::find_if(m_open, mayBeMeant);
    if (found == m_open.end())
        return std::nullopt;
    if (!comesUnasked(message))  // else it may be news
        std::for_each(m_open.begin(), found, [](Question& older) { older.isPassedOver = true; });
    Answered answered{.question = *found,
                      .isRefused = isRefusal,
                      .isLast = message != answersTo(found->command).before || !allowsFight(body)};
    if (answered.isLast)
        m_open.erase(found);
    return answered;
}

void OpenQuestions::forgetOld() {
    constexpr double kPatience = 30;  // seconds, longer than anybody waits before he takes a new connection
    std::erase_if(m_open, [since = engine::steadySeconds() - kPatience](const Question& one) {
        return one.isPassedOver && one.sent < since;
    });
}

std::vector<Question> OpenQuestions::takeAll() {
    std::vector<Question> all(std::make_move_iterator(m_open.begin()), std::make_move_iterator(m_open.end()));
    m_open.clear();
    return all;
}
