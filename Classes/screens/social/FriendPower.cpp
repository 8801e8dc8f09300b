// Giving friends power and taking theirs.
#include "Classes/screens/social/FriendPower.h"

#include "Classes/core/Friends.h"
#include "Classes/net/IEventObserver.h"
#include "Classes/ui/Request.h"
#include "engine/base/clock.h"

namespace {

// The player may be on another page when the answer comes: what he has got is his all the same.
class PowerBook : public IEventObserver {
    void OnGivePowerToFriendCallback(GivePowerToFriendResult& reply) override { takeGivenPower(reply); }
    void OnAcceptPowerFromFriendCallback(ReceivePowerFromFriendResult& reply) override {
        takeReceivedPower(reply);
    }
};

// Without a connection the player is asked for a new one; then the request goes out.
void ask(Node& screen, e_command command, const auto& record) {
    static auto* const book = new PowerBook;
    SocketClient::GetInstance()->addObserver(book);
    if (SocketClient::GetInstance()->isOpen())
        send(command, record);
    else
        request(screen, command, record);
}

}  // namespace

void sendPower(Node& screen, std::uint32_t friendId) {
    ask(screen, e_command::givePower, GivePowerToFriend{.playerId = friendId});
}

void receivePower(Node& screen, std::uint32_t friendId) {
    ask(screen, e_command::acceptPower, ReceivePowerFromFriend{.playerId = friendId});
}

void askForFriends() {
    send(e_command::getFriends, FriendsList{});
    send(e_command::getPowerCounters, RemainGiveReceiveFriendPowerCount{});
}

// Some seconds late, since the server's clock may be.
void onNewDay(Node& screen, std::function<void()> ask) {
    const auto today = [] { return engine::localTime().tm_yday; };
    screen.startTimer("day", {.interval = 10}, [today, day = today(), ask = std::move(ask)](float) mutable {
        if (SocketClient::GetInstance()->isOpen() && std::exchange(day, today()) != today())
            ask();
    });
}
