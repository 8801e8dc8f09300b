// The one connection to the game server.
#include "Classes/net/SocketClient.h"

#include <arpa/inet.h>
#include <fcntl.h>
#include <netinet/in.h>
#include <netinet/tcp.h>
#include <poll.h>
#include <sys/socket.h>
#include <unistd.h>

#include <algorithm>
#include <cerrno>
#include <cstring>

#include "Classes/net/Send.h"
#include "engine/base/clock.h"
#include "engine/base/log.h"
#include "share/include/LocalLog.h"

namespace {

constexpr double kConnectSeconds = 20;
constexpr double kSilentSeconds = 13;     // without a single byte from the server
constexpr double kOrderSeconds = 25;      // the same after a login or an order: a reconnect loses its answer
constexpr double kSecondsToReturn = 0.5;  // for reading what came while the game was in the background
constexpr std::size_t kMostUnsent = 1 << 20;  // bytes; with more, the server counts as gone
constexpr std::size_t kMessageHead = 4;
constexpr std::size_t kLargestBody = kLargestFrame - kFrameHead - kMessageHead;

// Lets the system check whether the other end still exists: when a phone changes its network, neither side is
// told.
void keepAlive(int socket) {
    constexpr int kAsks = 1, kIdle = 30, kBetween = 10, kTimes = 3;        // kIdle and kBetween are seconds
    constexpr unsigned kUnconfirmed = (kIdle + kTimes * kBetween) * 1000;  // milliseconds
    ::setsockopt(socket, SOL_SOCKET, SO_KEEPALIVE, &kAsks, sizeof kAsks);
    ::setsockopt(socket, IPPROTO_TCP, TCP_KEEPIDLE, &kIdle, sizeof kIdle);
    ::setsockopt(socket, IPPROTO_TCP, TCP_KEEPINTVL, &kBetween, sizeof kBetween);
    ::setsockopt(socket, IPPROTO_TCP, TCP_KEEPCNT, &kTimes, sizeof kTimes);
    ::setsockopt(socket, IPPROTO_TCP, TCP_USER_TIMEOUT, &kUnconfirmed, sizeof kUnconfirmed);
}

}  // namespace

SocketClient::~SocketClient() {
    closeSocket();
}

// --- connection

bool SocketClient::connectToServer(const std::string& address, unsigned port) {
    closeSocket();
    ++m_connection;
    sockaddr_in server{};
    server.sin_family = AF_INET;
    server.sin_port = htons(static_cast<std::uint16_t>(port));
    if (::inet_pton(AF_INET, address.c_str(), &server.sin_addr) != 1) {
        engine::logWarning("server address is no IPv4 address");
        return false;
    }
    if (!m_keys) {
        engine::logError("the connection has no keys");
        return false;
    }
    m_socket = ::socket(AF_INET, SOCK_STREAM | SOCK_NONBLOCK | SOCK_CLOEXEC, 0);
    if (m_socket == SOCKET_ERROR) {
        errorReport(std::strerror(errno));
        return false;
    }
    const int atOnce = 1;  // sends small requests at once, since the player waits for the answers
    ::setsockopt(m_socket, IPPROTO_TCP, TCP_NODELAY, &atOnce, sizeof atOnce);
    keepAlive(m_socket);
    m_out.start(m_keys->toServer);
    m_in.start(m_keys->toClient);
    m_pending.clear();
    m_handled = 0;
    m_unsent.clear();
    const double since = engine::steadySeconds() - kSilentSeconds;
    std::vector<Question> later = std::exchange(m_toRepeat, {});  // asked since the connection was lost
    for (Question& question : m_questions.takeAll()) {
        if (question.sent < since)
            m_slow.insert(question.command);
        if (mayRepeat(question))
            m_toRepeat.push_back(std::move(question));
    }
    std::ranges::move(later, std::back_inserter(m_toRepeat));
    m_wasConnected = false;
    m_connectLimit = engine::steadySeconds() + kConnectSeconds;
    if (::connect(m_socket, reinterpret_cast<const sockaddr*>(&server), sizeof server) != 0 &&
        errno != EINPROGRESS) {
        errorReport(std::strerror(errno));
        return false;
    }
    finishConnecting();
    return isOpen();
}

void SocketClient::finishConnecting() {
    pollfd handle{m_socket, POLLOUT, 0};
    if (::poll(&handle, 1, 0) <= 0) {
        if (engine::steadySeconds() > m_connectLimit)
            errorReport(std::strerror(ETIMEDOUT));
        return;
    }
    int error = 0;
    socklen_t size = sizeof error;
    if (::getsockopt(m_socket, SOL_SOCKET, SO_ERROR, &error, &size) != 0)
        error = errno;
    if (error != 0)
        return errorReport(std::strerror(error));
    m_isConnectToServer = m_wasConnected = true;
    m_lastHeard = engine::steadySeconds();
    engine::logInfo("connect sucess");
}

bool SocketClient::changeTo(const std::string& address, unsigned port) {
    const std::string wanted = address;  // `address` may be `m_serverAddr` itself
    logcat(engine::formatText("change to server ip %s and port %d", wanted, port));
    m_serverAddr = wanted;
    m_port = port;
    if (connectToServer(wanted, port))
        return true;
    logcat("CHANGE TO SERVER IS ERROR!");
    engine::logWarning("netWork is ERROR!");
    return false;
}

// Drops the bytes that the system hasn't sent yet. Otherwise an order could still be carried out after the
// next login has reported it as lost, and the player would give it again.
void SocketClient::closeSocket() {
    constexpr linger kForget{1, 0};
    m_isConnectToServer = false;
    if (m_socket != SOCKET_ERROR) {
        ::setsockopt(m_socket, SOL_SOCKET, SO_LINGER, &kForget, sizeof kForget);
        ::close(m_socket);
    }
    m_socket = SOCKET_ERROR;
}

void SocketClient::errorReport(std::string_view what) {
    engine::logWarning("connection lost: %s", what);
    closeSocket();
}

// --- sending

bool SocketClient::sendMsgToServer(e_command command, std::string_view body) {
    return sendQuestion({.command = command, .body = std::string(body)});
}

// A page without a connection may ask again and again. Equal questions that wait to be sent are kept once,
// except for orders, and share the first question's ticket.
int SocketClient::ask(Question question) {
    if (question.body.empty())
        requireRecord(question.command, typeid(void));
    const auto isSame = [&question](const Question& older) {
        return question.asker && older.asker == question.asker && !older.isOrder && !question.isOrder &&
               older.command == question.command && older.body == question.body;
    };
    const auto& open = m_questions.all();
    const auto before = std::ranges::find_if(open, isSame);
    if (before != open.end() && !m_isConnectToServer)
        return before->ticket;
    const auto kept = std::ranges::find_if(m_toRepeat, isSame);
    const int ticket = question.ticket = kept != m_toRepeat.end() ? kept->ticket : ++m_lastTicket;
    if (kept != m_toRepeat.end())
        m_toRepeat.erase(kept);
    // During a login the question waits behind those that were lost before it.
    const bool waits = question.asker && m_questions.has(e_command::login);
    if ((waits || !sendQuestion(question)) && question.asker)
        m_toRepeat.push_back(std::move(question));
    return ticket;
}

// An order is sent again only if its connection was never established: the server can't have got it then.
bool SocketClient::mayRepeat(const Question& question) const {
    return question.asker && (!question.isOrder || !m_wasConnected);
}

bool SocketClient::isAwaited(int ticket) const {
    const auto isIt = [ticket](const Question& question) { return question.ticket == ticket; };
    return ticket != 0 &&  // 0: nothing was asked
           (std::ranges::any_of(m_toRepeat, isIt) ||
            std::ranges::any_of(m_questions.all(), [&](const Question& question) {
                return isIt(question) && (isOpen() || mayRepeat(question));
            }));
}

// An open request doesn't count if an earlier connection has left its command unanswered for long: the answer
// may take long, or never come. Only the login always counts, since nothing works without it.
bool SocketClient::isSilent() const {
    const auto& open = m_questions.all();
    const auto takesLong = [](const Question& one) { return one.isOrder || one.command == e_command::login; };
    const double since =
        engine::steadySeconds() - (std::ranges::any_of(open, takesLong) ? kOrderSeconds : kSilentSeconds);
    return m_isConnectToServer && m_lastHeard < since && std::ranges::any_of(open, [&](const Question& one) {
               return one.sent < since && !one.isOvertaken &&
                      (one.command == e_command::login || !m_slow.contains(one.command));
           });
}

void SocketClient::repeatQuestions() {
    for (Question& question : std::exchange(m_toRepeat, {}))
        if (question.asker->isThere() && !sendQuestion(question))
            m_toRepeat.push_back(std::move(question));
}

bool SocketClient::sendQuestion(Question question) {
    const std::string& body = question.body;
    if (engine::isLogged(engine::LogLevel::info))
        logcat(engine::formatText("sending type=%u, msgLeng=%lu", question.command, body.size()));
    if (!isOpen()) {
        logcat("not connected while sending");
        return false;
    }
    if (!engine::report(body.size() <= kLargestBody, "a request fits one frame"))
        return false;
    const std::uint16_t head[] = {static_cast<std::uint16_t>(body.size()),
                                  static_cast<std::uint16_t>(question.command)};
    m_out.WriteRawData({reinterpret_cast<const char*>(head), sizeof head});
    m_out.WriteRawData(body);
    m_unsent.append(m_sendBuffer.data(),
                    m_out.ReadCipheredDataToBuffer(m_sendBuffer.data(), m_sendBuffer.size()));
    question.sent = engine::steadySeconds();
    question.isOvertaken = false;  // the question may have been overtaken on an older connection
    m_questions.add(std::move(question));
    flush();
    return true;
}

// Sends as much as the connection takes now.
void SocketClient::flush() {
    std::size_t sent = 0;
    while (m_isConnectToServer && sent < m_unsent.size()) {
        const ssize_t count = ::send(m_socket, m_unsent.data() + sent, m_unsent.size() - sent, MSG_NOSIGNAL);
        if (count > 0)
            sent += static_cast<std::size_t>(count);
        else if (errno == EAGAIN)
            break;
        else if (errno != EINTR) {
            engine::logWarning("send messsage failed");
            // The socket isn't closed yet: what has arrived can still be read, and may contain the reason.
            ::shutdown(m_socket, SHUT_RDWR);
            sent = m_unsent.size();
        }
    }
    m_unsent.erase(0, sent);
    if (m_unsent.size() > kMostUnsent)
        errorReport("the server accepts no more data");
}

// --- receiving

std::size_t SocketClient::recvFromServer() {
    const ssize_t count = ::recv(m_socket, m_receiveBuffer.data(), m_receiveBuffer.size(), 0);
    if (count > 0) {
        m_lastHeard = engine::steadySeconds();
        return static_cast<std::size_t>(count);
    }
    if (count == 0)
        errorReport("closed by the server");
    else if (errno != EAGAIN && errno != EINTR)
        errorReport(std::strerror(errno));
    return 0;
}

void SocketClient::processAll() {
    const double end = engine::steadySeconds() + kSecondsToReturn;
    while (processMsg() && engine::steadySeconds() < end) {
    }
}

bool SocketClient::processMsg() {
    if (isOpen() && !m_isConnectToServer)
        finishConnecting();
    flush();
    const std::size_t count = m_isConnectToServer ? recvFromServer() : 0;
    if (count == 0)
        return false;
    m_in.WriteCipheredData({m_receiveBuffer.data(), count});
    const bool isWhole = m_in.ReadRawData(m_pending);
    const int connection = m_connection;  // a callback may close the connection or connect anew
    while (isOpen() && connection == m_connection && dealwithMessage()) {
    }
    if (connection != m_connection)
        return false;
    m_pending.erase(0, m_handled);
    m_handled = 0;
    if (!isWhole)
        errorReport("a frame has an invalid head");  // the bytes after the head can't be decoded
    return isOpen();
}

// Handles the next complete message. False if there is none.
bool SocketClient::dealwithMessage() {
    std::uint16_t head[2];
    if (m_pending.size() < m_handled + sizeof head)
        return false;
    std::memcpy(head, m_pending.data() + m_handled, sizeof head);
    const std::size_t size = sizeof head + head[0];
    if (m_pending.size() < m_handled + size)
        return false;
    const std::string_view body = std::string_view(m_pending).substr(m_handled + sizeof head, head[0]);
    m_handled += size;
    const auto command = m_currentMessage = static_cast<e_command>(head[1]);
    std::int32_t result = -1;
    if (command == e_command::loginResult && body.size() >= sizeof result)
        std::memcpy(&result, body.data(), sizeof result);
    m_answered = m_questions.answeredBy(command, body);
    if (m_answered && m_answered->question.sent > engine::steadySeconds() - kSilentSeconds)
        m_slow.erase(m_answered->question.command);
    // Before the observers fetch the player's state, so that it shows the questions' effect.
    if (result == 0)
        repeatQuestions();
    m_dispatcher.dispatch(command, body);
    m_answered.reset();
    return true;
}
