// Giving friends power and taking theirs.
#include "Classes/screens/social/FriendPower.h"

#include "Classes/core/Friends.h"
#include "Classes/net/IEventObserver.h"
#include "Classes/ui/Request.h"

namespace {

// Without a connection the player is asked for a new one; then the request goes out.
void order(Node& screen, e_command command, const auto& record) {
    if (SocketClient::GetInstance()->isOpen())
        ask(screen, command, bytesOf(command, record), true);
    else
        request(screen, command, record);
}

}  // namespace

void sendPower(Node& screen, std::uint32_t friendId) {
    order(screen, e_command::givePower, GivePowerToFriend{.playerId = friendId});
}

void receivePower(Node& screen, std::uint32_t friendId) {
    order(screen, e_command::acceptPower, ReceivePowerFromFriend{.playerId = friendId});
}

void askForFriends(Node& page) {
    ask(page, e_command::getPowerCounters, RemainGiveReceiveFriendPowerCount{});
    ask(page, e_command::getFriends, FriendsList{});
}
