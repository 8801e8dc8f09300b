// The connection to the game server. It never blocks: requests wait until the connection takes them, and what
// has arrived is handled once a frame. Main thread only.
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

    // The keys that encrypt the connection; connecting fails without keys.
    void setKeys(const ConnectionKeys& keys) { m_keys = keys; }

    // --- connection. Connecting takes up to 20 s; the result is false if connecting fails at once.
    bool changeTo(const std::string& address, unsigned port);  // remembers the server and connects to it
    bool reconnect() { return changeTo(m_serverAddr, m_port); }
    bool connectToServer(const std::string& address, unsigned port);
    void closeSocket();
    bool isConnectToServer() const { return m_isConnectToServer; }
    bool isOpen() const { return m_socket != SOCKET_ERROR; }  // connected or connecting
    bool isSilent() const;  // a request is open, and the server has sent nothing for long

    // --- requests. Sending returns false if there is no connection, or if the request is too large.
    bool sendMsgToServer(e_command command, std::string_view body);
    // Sends a question. If the connection is lost before the answer, the question is sent again after the
    // next login, provided that its asker still exists; an order only if it was never sent. Returns the
    // question's ticket, or the ticket of an equal question that still waits to be sent.
    int ask(Question question);
    bool isAwaited(int ticket) const;  // the answer may still come, perhaps after the next login
    const OpenQuestions& questions() const { return m_questions; }
    // The message being handled, and the question that it answers; null: the message answers no question.
    e_command currentMessage() const { return m_currentMessage; }
    const Answered* answered() const { return m_answered ? &*m_answered : nullptr; }

    // To be called once a frame: sends what waits, then handles what has arrived. True if there may be more.
    bool processMsg();
    void processAll();  // repeats `processMsg` until nothing more arrives, for at most half a second

    // --- observers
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
    bool sendQuestion(Question question);
    bool mayRepeat(const Question& question) const;
    void repeatQuestions();

    std::optional<ConnectionKeys> m_keys;
    std::string m_serverAddr;
    unsigned m_port = 0;
    int m_socket = SOCKET_ERROR;
    bool m_isConnectToServer = false;
    bool m_wasConnected = false;  // whether this connection was ever established
    int m_connection = 0;
    double m_lastHeard = 0;
    StreamCipher m_out;
    StreamDeCipher m_in;
    double m_connectLimit = 0;  // when connecting is given up
    std::array<char, 65536> m_sendBuffer, m_receiveBuffer;
    std::string m_unsent;              // encrypted frames
    std::string m_pending;             // decrypted bytes that aren't cut into messages yet
    std::size_t m_handled = 0;         // bytes of `m_pending` that are handled already
    OpenQuestions m_questions;         // sent on this connection
    std::vector<Question> m_toRepeat;  // to be sent again after the next login
    std::set<e_command> m_slow;        // the commands that an earlier connection left unanswered for long
    int m_lastTicket = 0;
    e_command m_currentMessage{};
    std::optional<Answered> m_answered;
    ReplyDispatcher m_dispatcher;
};
