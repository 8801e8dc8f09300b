// The one connection to the game server. Nothing here waits: requests queue up until the connection stands
// and takes them, and what has arrived is told once a frame. Main thread only.
#pragma once

#include <array>
#include <optional>
#include <set>
#include <string>
#include <string_view>

#include "Classes/net/Command.h"
#include "Classes/net/OpenQuestions.h"
#include "Classes/net/ReplyDispatcher.h"
#include "Classes/net/StreamCipher.h"
#include "share/include/SingleInstance.h"

class SocketClient : public SingleInstance<SocketClient> {
public:
    SocketClient() = default;
    ~SocketClient();

    // Where the connection's keys come from; without them nothing connects.
    void setKeys(const ConnectionKeys& keys) { m_keys = keys; }

    // --- connection. Connecting takes up to 20 s; false when it can't even begin.
    bool changeTo(const std::string& address, unsigned port);  // remembers the server and connects to it
    bool reconnect() { return changeTo(m_serverAddr, m_port); }
    bool connectToServer(const std::string& address, unsigned port);
    void closeSocket();
    bool isConnectToServer() const { return m_isConnectToServer; }
    bool isOpen() const { return m_socket != SOCKET_ERROR; }  // connected, or about to be
    bool isSilent() const;  // something is to be answered, and for long nothing at all has come

    // --- requests. False when there is no connection to send on.
    bool sendMsgToServer(e_command command, std::string_view body);
    // With somebody who wants the answer. What a lost connection leaves without one goes out again after the
    // next login, if its asker is still there; an order only if it never went out. Tells the question's
    // ticket: the first one's, when the same but for an order still waits to go out.
    int ask(Question question);
    bool isAwaited(int ticket) const;  // its answer may still come, perhaps after the next login
    const OpenQuestions& questions() const { return m_questions; }
    // The message being told, and the question that it answers; null: none.
    e_command told() const { return m_told; }
    const Answered* answered() const { return m_answered ? &*m_answered : nullptr; }

    // Once a frame: sends what waits, takes what has arrived and tells it. False when nothing had.
    bool processMsg();
    void processAll();  // until nothing more has arrived, or half a second is over

    // --- who listens
    void addObserver(IEventObserver* observer, ReplyDispatcher::Concerns concerns = {}) {
        m_dispatcher.addObserver(observer, std::move(concerns));
    }
    void removeObserver(IEventObserver* observer) { m_dispatcher.removeObserver(observer); }
    bool findObserver(const IEventObserver* observer) const { return m_dispatcher.findObserver(observer); }
    void add_reply_handler(const void* owner, e_command command, ReplyDispatcher::ReplyHandler handler) {
        m_dispatcher.addReplyHandler(owner, command, std::move(handler));
    }
    void remove_reply_handler(const void* owner) { m_dispatcher.removeReplyHandlers(owner); }

private:
    static constexpr int SOCKET_ERROR = -1;
    void errorReport(std::string_view what);
    void finishConnecting();
    void flush();
    std::size_t recvFromServer();
    bool dealwithMessage();
    bool put(Question question);
    bool mayGoOutAgain(const Question& question) const;
    void askAgain();

    std::optional<ConnectionKeys> m_keys;
    std::string m_serverAddr;
    unsigned m_port = 0;
    int m_socket = SOCKET_ERROR;
    bool m_isConnectToServer = false;
    bool m_hasStood = false;  // this connection, however it ended
    int m_connection = 0;
    double m_lastHeard = 0;
    StreamCipher m_out;
    StreamDeCipher m_in;
    double m_connectLimit = 0;  // when connecting is given up
    std::array<char, 65536> m_sendBuffer, m_receiveBuffer;
    std::string m_unsent;             // enciphered frames
    std::string m_pending;            // payload not yet cut into messages
    std::size_t m_handled = 0;        // of the pending bytes, while messages are told
    OpenQuestions m_questions;        // that went out on this connection
    std::vector<Question> m_unheard;  // to be asked after the next login
    std::set<e_command> m_slow;       // have left a connection without an answer for long
    int m_lastTicket = 0;
    e_command m_told{};
    std::optional<Answered> m_answered;
    ReplyDispatcher m_dispatcher;
};
