// A small stand-in for the game's servers on this machine, in a thread of its own: the game connection, and
// the web services beside it. The client runs on it without a deployment; tests start it in their own
// process.
#pragma once

#include <chrono>
#include <condition_variable>
#include <deque>
#include <memory>
#include <mutex>
#include <optional>
#include <string>
#include <thread>
#include <vector>

#include "Classes/net/StreamCipher.h"
#include "localserver/Answers.h"

class SaveFile;
class WebServices;

// What becomes of an answer. The request itself is carried out, unless it says something else.
enum class Mishap {
    lost,       // it never comes
    cut,        // half of its frame comes, then the connection ends
    rubbish,    // random bytes come instead
    hangUp,     // the connection ends instead
    refused,    // an error comes, and nothing is done
    twice,      // it comes a second time
    unheard,    // the connection ends before the request has arrived, and nothing is done
    silence,    // the line dies without a word: nothing comes through any more, either way
    overtaken,  // the answer to the next request comes first
    phoneCall,  // the player is called away before it comes, and his connection dies meanwhile
};

struct LocalServerSettings {
    unsigned port = 0, webPort = 0;  // 0: any free one
    std::string config = "assets/config/";
    std::string data;  // the folder in which the world outlives the server; empty: it doesn't
};

class LocalServer {
public:
    // Stops the program's start with an exception when a port is taken or the keys are missing.
    explicit LocalServer(LocalServerSettings settings = {});
    ~LocalServer();

    unsigned port() const { return m_port; }
    std::string webAddress() const;  // "http://127.0.0.1:8025"

    // The world, which stands still until the end of the statement or block that holds it. What it tells then
    // goes out.
    class HeldWorld {
    public:
        explicit HeldWorld(LocalServer& server);
        ~HeldWorld();
        World* operator->() const { return m_server.m_world.get(); }
        World& operator*() const { return *m_server.m_world; }

    private:
        LocalServer& m_server;
        std::lock_guard<std::recursive_mutex> m_guard;
        TableSet::Use m_tables;
    };
    HeldWorld world() { return HeldWorld(*this); }
    // What somebody else tells about a player, such as a platform that he has paid; he hears the answers.
    void hear(const std::string& account, const Message& notice);

    // --- for tests
    // Answers a request in place of the server's own answer.
    void answer(e_command request, Answer answer);
    void answer(e_command request, e_command reply, const auto& record) {
        answer(request,
               [reply, record](World&, Session& session, const Message&) { session.send(reply, record); });
    }
    // Waits until everything that was sent to the server is answered. False when some answers are still on
    // their way, late on purpose.
    bool settle();
    // The requests that have come since the last call, in order.
    std::vector<Message> takeRequests();

    // By the engine's clock: where that is stepped, lateness costs no real time. They come in order anyway.
    void delayAnswers(std::chrono::milliseconds time);
    // Befalls the answer to the next request, or to the next one of this command.
    void befall(Mishap mishap, std::optional<e_command> request = {});
    void hangUp();                        // on everybody
    void refuseConnections(bool refuse);  // from now on, or no longer
    bool takePhoneCall();                 // whether one has come; the game goes to the background and returns

private:
    struct Connection;

    int takePort();
    void listen();
    void run();
    int waitForWork(std::vector<struct pollfd>& handles);
    void accept();
    void receive(Connection& connection);
    void carryOutSome(Connection& connection);
    void carryOut(Connection& connection, const Message& request);
    void endOlderThan(const Connection& connection);
    void spreadNews();
    void queue(Connection& connection, const Message& message, std::optional<Mishap> mishap = {});
    void wake();
    void changed();
    void save();

    const LocalServerSettings m_settings;
    ConnectionKeys m_keys;
    unsigned m_port = 0;
    int m_listener = -1, m_wakeHandle = -1;
    int m_reserved = -1;  // holds the port while nobody may connect

    // Held by whoever touches anything below.
    std::recursive_mutex m_lock;
    std::condition_variable_any m_settled;
    std::uint64_t m_settleAsked = 0, m_settleDone = 0;
    bool m_stops = false;
    bool m_isChanged = false;  // since it was saved
    std::condition_variable_any m_change;
    std::unique_ptr<World> m_world;
    Answers m_answers;
    std::vector<std::unique_ptr<Connection>> m_connections;
    std::deque<Message> m_requests;
    double m_delay = 0;  // seconds
    struct Awaited {
        Mishap mishap;
        std::optional<e_command> request;
    };
    std::vector<Awaited> m_mishaps;
    bool m_isCalled = false;

    std::unique_ptr<WebServices> m_web;
    std::unique_ptr<SaveFile> m_file;
    std::thread m_thread, m_saver;
};
