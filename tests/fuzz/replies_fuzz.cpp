// Sends damaged replies to the client's network code, round after round, until a round fails. Each round
// prints its number first; `replies_fuzz 17` repeats only round 17.
#include <cstdio>
#include <cstdlib>

#include "Classes/net/IEventObserver.h"
#include "tests/support/hostile_server.h"

namespace {

bool playRound(unsigned number) {
    std::printf("round %u\n", number);
    std::fflush(stdout);
    SocketClient client;
    IEventObserver observer;
    client.addObserver(&observer);
    HostileServer server(client, number);
    const auto failed = server.sendOfEach(100);
    for (int i = 0; i < 10; ++i)
        server.sendBrokenFrame();
    client.removeObserver(&observer);
    if (failed)
        std::printf("command %d reads what it cannot write\n", static_cast<int>(*failed));
    return !failed;
}

}  // namespace

int main(int count, char** arguments) {
    engine::setLogLevel(engine::LogLevel::error);
    if (count > 1)
        return playRound(static_cast<unsigned>(std::strtoul(arguments[1], nullptr, 10))) ? 0 : 1;
    for (unsigned number = 1; playRound(number); ++number) {
    }
    return 1;
}
