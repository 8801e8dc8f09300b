// A small local stand-in for the game's servers: the game connection and the web services, in threads of
// their own. The client plays against it where no real server is deployed, and tests run it within their own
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

// A fault that a test causes in the answer to a request. The request is carried out, unless noted otherwise.
enum class Mishap {
    lost,       // the answer is never sent
    cut,        // half of the answer's bytes are sent, then the connection is closed
    rubbish,    // random bytes are sent instead of the answer
    hangUp,     // the connection is closed instead of sending the answer
    refused,    // an error is sent; the request is not carried out
    twice,      // the answer is sent two times
    unheard,    // the connection is closed; the request is not carried out
    silence,    // the connection stays open, but nothing gets through any more in either direction
    overtaken,  // the answer is sent after the answer to the next request
    phoneCall,  // as `silence`, and the test puts the game into the background (`takePhoneCall`)
};

struct LocalServerSettings {
    unsigned port = 0, webPort = 0;  // 0: any free port
    std::string config = "assets/config/";
    std::string data;  // the folder of the save file; empty: nothing is saved
};

class LocalServer {
public:
    // Throws std::runtime_error when a port is taken or the connection's keys are missing.
    explicit LocalServer(LocalServerSettings settings = {});
    ~LocalServer();

    unsigned port() const { return m_port; }
    std::string webAddress() const;  // such as "http://127.0.0.1:8025"

    // Gives access to the world and holds the server's lock. When it is destroyed, the messages queued for
    // players are sent.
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
    // Handles a notice from outside about a player, such as the platform's about a payment. The replies are
    // sent to the player if he is connected.
    void receiveNotice(const std::string& account, const Message& notice);

    // --- for tests
    // Replaces the server's answer to a request.
    void answer(e_command request, Answer answer);
    void answer(e_command request, e_command reply, const auto& record) {
        answer(request,
               [reply, record](World&, Session& session, const Message&) { session.send(reply, record); });
    }
    // Waits until everything that was sent to the server is answered. Returns false if answers are still
    // queued, since they are delayed (`delayAnswers`).
    bool settle();
    // Returns the requests since the last call, in order; if there are very many, only the latest.
    std::vector<Message> takeRequests();

    // Delays all answers, by the engine's clock: a test that steps this clock doesn't have to wait. Keeps
    // the answers' order.
    void delayAnswers(std::chrono::milliseconds time);
    // Causes the fault in the next answer, or in the next answer to `request`.
    void befall(Mishap mishap, std::optional<e_command> request = {});
    void hangUp();                        // closes all connections
    void refuseConnections(bool refuse);  // until called with false
    bool takePhoneCall();                 // true once after each `phoneCall`

private:
    struct Connection;

    int takePort();
    void listen();
    void run();
    int waitForWork(std::vector<struct pollfd>& handles);
    void accept();
    void receive(Connection& connection);
    void carryOut(Connection& connection, const Message& request);
    void endOlderThan(const Connection& connection);
    void sendNews();
    void queue(Connection& connection, const Message& message, std::optional<Mishap> mishap = {});
    void wake();
    void changed();
    void save();

    const LocalServerSettings m_settings;
    ConnectionKeys m_keys;
    unsigned m_port = 0;
    int m_listener = -1, m_wakeHandle = -1;
    int m_reserved = -1;  // holds the port while connections are refused

    // Guards the members from here to `m_isCalled`.
    std::recursive_mutex m_lock;
    std::condition_variable_any m_settled;
    std::uint64_t m_settleAsked = 0, m_settleDone = 0;
    bool m_stops = false;
    bool m_isChanged = false;  // the world has changed since it was last saved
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
