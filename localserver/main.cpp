// The local server as a program. Runs until it gets a signal to end.
#include <csignal>
#include <cstdio>
#include <cstdlib>
#include <exception>
#include <string_view>

#include "engine/base/files.h"
#include "engine/base/log.h"
#include "localserver/Chat.h"
#include "localserver/LocalServer.h"
#include "localserver/News.h"

namespace {

// Reads the options, starts a `LocalServer` and then waits for a signal to end. The main thread
// handles signals by waiting for them, not with a handler, so they must be blocked before the
// server exists. While it waits, it also makes the world talk and announce at intervals. The exit
// code is 0 after a signal, 1 after an exception and 2 after an unknown option.
constexpr const char* kUsage =
    "localserver [--data FOLDER] [--port N] [--web N] [--config FOLDER] [--package VERSION FILE] "
    "[--veterans] [--verbose]\n"
    "  --data          where players and their world wait for the next start; without it they are forgotten\n"
    "  --port, --web   ports of the game connection (8026) and of the web services (8025);\n"
    "                  0 takes any free one\n"
    "  --config        the folder of the data tables (assets/config/)\n"
    "  --package       a zip of new resources to offer\n"
    "  --veterans      who is unknown logs in as an experienced player instead of registering\n"
    "  --verbose       logs every request\n";

int serve(int count, char** words) {
    LocalServerSettings settings{.port = 8026, .webPort = 8025};
    Package package;
    bool veterans = false;
    int next = 1;
    // Past the last word this gives an empty string. A port option without its value thus becomes
    // 0, which takes any free port.
    const auto word = [&] { return next < count ? std::string(words[next++]) : std::string(); };
    while (next < count) {
        const std::string option = word();
        if (option == "--port") {
            settings.port = static_cast<unsigned>(std::atoi(word().c_str()));
        } else if (option == "--web") {
            settings.webPort = static_cast<unsigned>(std::atoi(word().c_str()));
        } else if (option == "--data") {
            settings.data = word();
        } else if (option == "--config") {
            // The slash lets the folder be given without one at its end.
            settings.config = word() + "/";
        } else if (option == "--package") {
            package.version = word();
            package.zip = engine::readFile(word()).value_or("");
        } else if (option == "--veterans") {
            veterans = true;
        } else if (option == "--verbose") {
            engine::setLogLevel(engine::LogLevel::debug);
        } else {
            // Goes to stderr because stdout carries the address for the calling script.
            std::fputs(kUsage, stderr);
            return 2;
        }
    }

    sigset_t ends;
    sigemptyset(&ends);
    sigaddset(&ends, SIGINT);
    sigaddset(&ends, SIGTERM);
    struct sigaction hangUp {};
    // Without a new action this only reads the present one.
    sigaction(SIGHUP, nullptr, &hangUp);
    if (hangUp.sa_handler != SIG_IGN)  // under nohup the signal is ignored: the server outlives its terminal
        sigaddset(&ends, SIGHUP);
    // Must come before the server is constructed. A thread started with these signals unblocked
    // could receive one, and its default action would end the process at once, without the orderly
    // return below.
    pthread_sigmask(SIG_BLOCK, &ends, nullptr);  // threads that start later inherit this
    LocalServer server(settings);
    server.world()->everybodyIsKnown = veterans;
    server.world()->package = package;
    engine::logInfo("local server: game on port %d, web on %s", server.port(), server.webAddress());
    std::puts(server.webAddress().c_str());  // the script that started the server reads the address from here
    // Output to a pipe is buffered, so without the flush the script would wait for an address that
    // stays in memory.
    std::fflush(stdout);
    constexpr timespec kSilence{20, 0};
    // The wait returns the signal's number, which ends the loop, or -1 after 20 seconds of
    // silence, which runs one turn. Chat comes each turn, news on turns 0, 2, 4, so after about
    // 20, 60 and 100 seconds.
    for (int turn = 0; sigtimedwait(&ends, nullptr, &kSilence) < 0; ++turn) {
        const auto world = server.world();
        talk(*world);
        if (turn % 2 == 0)
            announceAnything(*world);
    }
    return 0;
}

}  // namespace

int main(int count, char** words) {
    try {
        return serve(count, words);
    } catch (const std::exception& error) {
        // The text goes through "%s" so that a percent sign in it isn't read as a format.
        engine::logError("%s", error.what());
        return 1;
    }
}
