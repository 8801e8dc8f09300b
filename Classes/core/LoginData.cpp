// Asks for the player's state after a login.
#include "Classes/core/LoginData.h"

#include "Classes/core/GameSceneManager.h"
#include "Classes/core/PlayerState.h"
#include "Classes/core/ServerRecord.h"
#include "Classes/net/Send.h"
#include "Classes/net/records/ItemMessages.h"
#include "Classes/net/records/SocialRecords.h"
#include "Classes/net/records/StoreMessages.h"
#include "engine/base/log.h"

namespace {

// Returns the requests for everything that a new day renews. Their order matters: the answer to
// `getFieldsWithReward` redraws the page of stages, and the answer to `getFriends` the page of friends, so
// whatever else these pages show is requested earlier.
std::vector<Question> todaysQuestions() {
    using enum e_command;
    const auto with = [](e_command question, const auto& record) {
        return Question{.command = question, .body = std::string(bytesOf(question, record))};
    };
    return {{.command = getItems},  // the arena's swords, which a new day refills, are items
            {.command = getFinishedBattles},
            {.command = getFieldsWithReward},
            with(getPowerBuyCount, PowerBuyCount()),
            {.command = getTower},
            with(getMonthCard, AckMonthlyAwardLastDay()),
            {.command = getTasks},
            {.command = getMails},
            with(getPowerCounters, RemainGiveReceiveFriendPowerCount()),
            with(getFriends, FriendsList()),
            with(getFriendRequests, FriendsList()),
            {.command = getFreeFriendDraws},
            {.command = getFreeGemDraws},
            {.command = getLotteryPool}};
}

}  // namespace

void askForToday() {
    for (Question& question : todaysQuestions())
        SocketClient::GetInstance()->ask(std::move(question));
}

LoginData::LoginData(Extent extent, std::function<void()> complete)
    : m_extent(extent), m_complete(std::move(complete)) {}

LoginData::~LoginData() {
    stop();
}

void LoginData::stop() {
    SocketClient::GetInstance()->removeObserver(this);
}

template <class R>
void LoginData::ask(e_command command, const R& record, bool counts) {
    askWith(command, bytesOf(command, record), counts);
}

void LoginData::askWith(e_command command, std::string_view body, bool counts) {
    const int ticket = SocketClient::GetInstance()->ask({.command = command, .body = std::string(body)});
    if (counts)
        m_awaited.insert(ticket);
}

void LoginData::request() {
    SocketClient::GetInstance()->addObserver(this);
    m_wasAsked = true;
    m_awaited.clear();
    const auto askDraws = [this] {
        ask(e_command::getLotteryPool);
        ask(e_command::getServerRecords);
        for (const std::uint32_t mode : {4, 5})
            ask(e_command::getLotteryMode, GetLotteryModeInfo{.mode = mode});
    };
    if (m_extent != anew) {
        ask(e_command::getCards);
        ask(e_command::getPlayerInfo);
    }
    switch (m_extent) {
        case anew:
            ask(e_command::getPlayerInfo);
            for (const Question& question : todaysQuestions())
                askWith(question.command, question.body, true);
            // The answers about heroes and gear redraw pages that also show item counts: `todaysQuestions`
            // has requested the items already. Lists of heroes also tell who is in a team. Pages of teams
            // need all four answers, since the album raises the heroes' numbers: they wait for the last one.
            for (const e_command question :
                 {e_command::getCardRecord, e_command::getTeams, e_command::getCards, e_command::getEquips})
                ask(question);
            return;
        case registered:
            ask(e_command::getBattleTeam, false);
            for (const e_command question :
                 {e_command::getItems, e_command::getCardRecord, e_command::getTasks, e_command::getEquips,
                  e_command::getTeams, e_command::getFinishedBattles})
                ask(question);
            askDraws();
            break;
        case known:
            ask(e_command::getItems);
            ask(e_command::getCardRecord);
            ask(e_command::getFriends, FriendsList());
            ask(e_command::getFriendRequests, FriendsList());
            ask(e_command::getEquips);
            askDraws();
            ask(e_command::getTasks);
            ask(e_command::getFieldsWithReward);
            ask(e_command::getFinishedBattles);
            ask(e_command::getBattleTeam, false);
            ask(e_command::getPowerBuyCount, PowerBuyCount());
            ask(e_command::getPowerCounters, RemainGiveReceiveFriendPowerCount(), false);
            ask(e_command::getMonthCard, AckMonthlyAwardLastDay());
            ask(e_command::getMails);
            ask(e_command::getTeams);
            break;
    }
    ask(e_command::getChatInfo, false);
}

// Called after the books have handled the message.
void LoginData::afterMessage(e_command) {
    const Answered* const answered = SocketClient::GetInstance()->answered();
    if (!answered || m_awaited.erase(answered->question.ticket) == 0)
        return;
    // The login screen notices the closed connection and reports it.
    if (answered->isRefused && m_extent != anew) {
        logWarning("request %d for the player's state is refused: the connection is closed",
                   answered->question.command);
        stop();
        SocketClient::GetInstance()->closeSocket();
    } else if (m_awaited.empty()) {
        stop();
        m_complete();
    }
}

void TryJumpToMainScene() {
    constexpr int kStoryTold = 10, kFirstBattleDone = 4;
    ServerRecord* const records = ServerRecord::GetInstance();
    const int stage = records->getIntegerForKey("tutorialsScene");
    if (stage >= kStoryTold || g_my_player_info.level > 2) {
        if (stage < kStoryTold)
            records->setIntegerForKey("tutorialsScene", kStoryTold);
        JumpScene(SCENE_HOME);
    } else {
        if (stage < kFirstBattleDone)
            records->setIntegerForKey("tutorialsScene", kFirstBattleDone);
        JumpScene(SCENE_TUTORIAL);
    }
}
