// Finds the question that a message answers.
#include "Classes/net/OpenQuestions.h"

#include <algorithm>
#include <cstring>
#include <iterator>

#include "engine/base/clock.h"

namespace {

// The messages that answer a request; 0: none.
struct Answers {
    e_command last{};     // completes the answer
    e_command instead{};  // arrives in place of `last`
    e_command before{};   // arrives before `last`; if it refuses, nothing follows
    bool contain(e_command message) const {
        return message == last || message == instead || message == before;
    }
};

// Whether the server allows the fight. If not, no record of a battle follows.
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
            return {e_command::errorNo};  // `errorNo` reports success, too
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
    constexpr e_command kNews[] = {
        playerInfo,          friendsList,        friendRequests,  monthCard,        notifyPvpAttackCD,
        setBattleTeamResult, storeItems,         orderPaySuccess, orderPayReceived, changeEquipPosResult,
        couponResult,        equipPaperComposed, ackEquipSign,    ackSkipBattle};
    return std::ranges::find(kNews, message) != std::end(kNews);
}

// Leaves out requests that the server never answers, so that no refusal is taken for theirs.
void OpenQuestions::add(Question question) {
    if (answersTo(question.command).last != e_command())
        m_open.push_back(std::move(question));
}

std::optional<Answered> OpenQuestions::answeredBy(e_command message, std::string_view body) {
    forgetOld();
    const bool isRefusal = message == e_command::errorNo;  // `errorNo` doesn't name the refused request
    const auto mayBeMeant = [&](const Question& one) {
        return isRefusal || answersTo(one.command).contain(message);
    };
    // The server may have left an overtaken question unanswered. If that question's page is gone, or the
    // message is a refusal, the question is chosen only if no other one fits.
    const auto isDue = [&](const Question& one) {
        const bool isWanted = !isRefusal && (!one.asker || one.asker->isThere());
        return mayBeMeant(one) && (isWanted || !one.isOvertaken);
    };
    auto found = std::ranges::find_if(m_open, isDue);
    if (found == m_open.end())
        found = std::ranges::find_if(m_open, mayBeMeant);
    if (found == m_open.end())
        return std::nullopt;
    if (!comesUnasked(message))  // a message that may come unasked proves nothing about older questions
        std::for_each(m_open.begin(), found, [](Question& older) { older.isOvertaken = true; });
    Answered answered{.question = *found,
                      .isRefused = isRefusal,
                      .isLast = message != answersTo(found->command).before || !allowsFight(body)};
    if (answered.isLast)
        m_open.erase(found);
    return answered;
}

void OpenQuestions::forgetOld() {
    constexpr double kPatience = 30;  // seconds; usually the game gives up a silent server sooner
    std::erase_if(m_open, [since = engine::steadySeconds() - kPatience](const Question& one) {
        return one.isOvertaken && one.sent < since;
    });
}

std::vector<Question> OpenQuestions::takeAll() {
    std::vector<Question> all(std::make_move_iterator(m_open.begin()), std::make_move_iterator(m_open.end()));
    m_open.clear();
    return all;
}
