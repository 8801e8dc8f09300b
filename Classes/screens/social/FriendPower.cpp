// Sends power to friends and accepts theirs.
#include "Classes/screens/social/FriendPower.h"

#include <algorithm>

#include "Classes/net/IEventObserver.h"
#include "Classes/net/records/SocialRecords.h"
#include "Classes/ui/Request.h"

namespace {

// Sends the request unless an equal request is still unanswered. Without a connection, covers the screen
// until the client has reconnected and the answer has arrived.
void sendOnce(Node& screen, e_command command, const auto& record) {
    const std::string body(bytesOf(command, record));
    const SocketClient& server = *SocketClient::GetInstance();
    const bool isAsked = std::ranges::any_of(server.questions().all(), [&](const Question& question) {
        return question.command == command && question.body == body;
    });
    if (!server.isOpen())
        request(screen, command, record);
    else if (!isAsked)
        ask(screen, command, body, true);
}

}  // namespace

void sendPower(Node& screen, std::uint32_t friendId) {
    sendOnce(screen, e_command::givePower, GivePowerToFriend{.playerId = friendId});
}

void receivePower(Node& screen, std::uint32_t friendId) {
    sendOnce(screen, e_command::acceptPower, ReceivePowerFromFriend{.playerId = friendId});
}

void askForFriends(Node& page) {
    ask(page, e_command::getPowerCounters, RemainGiveReceiveFriendPowerCount{});
    ask(page, e_command::getFriends, FriendsList{});
}
