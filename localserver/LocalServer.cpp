// Serves the game connections and saves the world, each in a thread, and causes the faults that tests want.
#include "localserver/LocalServer.h"

#include <netinet/in.h>
#include <netinet/tcp.h>
#include <poll.h>
#include <sys/eventfd.h>
#include <sys/socket.h>
#include <unistd.h>
#include <zlib.h>

#include <algorithm>
#include <cmath>
#include <cstring>
#include <random>
#include <stdexcept>

#include "Classes/net/ReplyDispatcher.h"
#include "engine/base/clock.h"
#include "engine/base/log.h"
#include "engine/base/random.h"
#include "localserver/SaveFile.h"
#include "localserver/WebServices.h"

namespace {

// One thread runs the game connections in a loop: it waits in poll, deciphers what has arrived,
// lets m_answers handle each complete request, and enciphers the replies into timed pieces that
// are sent when due. A second thread copies the world after changes and writes it to the save
// file. Both take m_lock, as do calls from other threads, which must wake the first one if they
// leave it something to do, because its poll may wait without limit. Faults asked for by befall
// change the path in carryOut and queue.
constexpr std::size_t kRememberedRequests = 1000;
constexpr std::size_t kLargestPayload = kLargestFrame - kFrameHead;

std::string randomBytes(std::size_t count) {
    std::string bytes(count, '\0');
    std::ranges::generate(bytes, [] { return static_cast<char>(engine::randomInteger(0, 255)); });
    return bytes;
}

// The body as it is sent: compressed if the command demands it.
std::string wireBody(const Message& message) {
    if (!IsMessageCompressed(message.command))
        return message.body;
    // compressBound gives the worst case for this input, so compress has enough room. size goes in
    // as the capacity and comes back as the length used.
    std::string packed(compressBound(message.body.size()), '\0');
    uLongf size = packed.size();
    compress(reinterpret_cast<Bytef*>(packed.data()), &size,
             reinterpret_cast<const Bytef*>(message.body.data()), message.body.size());
    packed.resize(size);
    return packed;
}

// The first four bytes of a request, copied as they are, so the order and size of the fields are
// the wire format. bodySize leaves them out: a body of 10 bytes makes a request of 14.
struct RequestHead {
    std::uint16_t bodySize = 0, command = 0;
};

}  // namespace

// A client's socket with its unfinished input and output. end only shuts the socket down and sets
// a mark; run drops the connection later, so references held by callers stay valid and the
// handle's number can't go to another socket in between.
struct LocalServer::Connection {
    struct Piece {
        double due = 0;  // when to send the piece, by the engine's clock
        std::string bytes;
        bool isLast = false;  // the connection ends after this piece
    };

    explicit Connection(int handle, const ConnectionKeys& keys) : socket(handle) {
        in.start(keys.toServer);
        out.start(keys.toClient);
    }
    ~Connection() { ::close(socket); }
    Connection(const Connection&) = delete;
    Connection& operator=(const Connection&) = delete;

    // Removes the oldest request from the received bytes and returns it, if it is complete.
    std::optional<Message> takeRequest() {
        RequestHead head;
        if (received.size() < sizeof head)
            return {};
        std::memcpy(&head, received.data(), sizeof head);
        if (received.size() < sizeof head + head.bodySize)
            return {};
        Message request{static_cast<e_command>(head.command), received.substr(sizeof head, head.bodySize)};
        received.erase(0, sizeof head + head.bodySize);
        return request;
    }
    void end() {
        ended = true;
        ::shutdown(socket, SHUT_RDWR);
    }
    void die() {
        isDead = true;
        pieces.clear();
    }
    // Sends the pieces that are due, as far as the socket accepts them.
    void write() {
        // Pieces leave strictly in the order queued: one that is due waits behind an earlier one
        // that isn't.
        while (!ended && !pieces.empty() && pieces.front().due <= engine::steadySeconds()) {
            std::string& bytes = pieces.front().bytes;
            // Without MSG_NOSIGNAL, sending to a client that has gone would raise SIGPIPE, which
            // by default ends the process.
            const ssize_t count = ::send(socket, bytes.data(), bytes.size(), MSG_NOSIGNAL);
            if (count < 0)
                return errno == EAGAIN || errno == EINTR ? void() : end();
            bytes.erase(0, static_cast<std::size_t>(count));
            // The socket took only a part. The rest stays in front, and waitForWork asks for
            // POLLOUT.
            if (!bytes.empty())
                return;
            if (pieces.front().isLast)
                return end();
            pieces.pop_front();
        }
    }

    int socket;
    std::uint32_t playerId = 0;  // 0: not logged in
    StreamDeCipher in;
    StreamCipher out;
    std::string received;
    std::deque<Piece> pieces;
    std::vector<Message> overtaken;
    bool isDead = false;      // open, but nothing is received or sent any more
    bool isReplaced = false;  // the player has logged in on another device
    bool ended = false;
};

// --- life

LocalServer::LocalServer(LocalServerSettings settings) : m_settings(std::move(settings)) {
    const auto keys = loadConnectionKeys(m_settings.config + "connection.xml");
    if (!keys)
        throw std::runtime_error("the local server can't read the connection's keys from connection.xml");
    m_keys = *keys;
    m_port = m_settings.port;
    // Listening starts before the world is loaded; clients that connect meanwhile wait in the
    // system's queue.
    listen();
    if (!m_settings.data.empty())
        m_file = std::make_unique<SaveFile>(m_settings.data);
    // Each thread has its own random numbers. A thread with a fixed seed makes the same new world each time,
    // and leaves the caller's random numbers alone.
    std::thread([this] {
        engine::seedRandom(20);
        m_world = std::make_unique<World>(m_settings.config, m_file ? m_file->load() : SavedWorld());
    }).join();
    m_world->isOnline = [this](std::uint32_t playerId) {
        return std::ranges::any_of(m_connections, [playerId](const auto& connection) {
            return !connection->ended && connection->playerId == playerId;
        });
    };
    m_wakeHandle = ::eventfd(0, EFD_NONBLOCK | EFD_CLOEXEC);
    m_web = std::make_unique<WebServices>(*this, m_settings.webPort, m_settings.config);
    m_thread = std::thread([this] { run(); });
    if (m_file)
        m_saver = std::thread([this] { save(); });
}

LocalServer::~LocalServer() {
    // The web services were given this server, so they go first, while the world and the thread
    // still exist.
    m_web = nullptr;
    {
        std::lock_guard guard(m_lock);
        m_stops = true;
    }
    wake();
    m_thread.join();
    for (const int handle : {m_listener, m_reserved})
        if (handle >= 0)
            ::close(handle);
    if (m_file) {
        m_change.notify_all();
        m_saver.join();
        // Both threads have ended, so no lock is needed. This write keeps changes made after the
        // saver's last copy.
        m_file->write(m_world->saved());
    }
    ::close(m_wakeHandle);
}

std::string LocalServer::webAddress() const {
    return "http://127.0.0.1:" + std::to_string(m_web->port());
}

int LocalServer::takePort() {
    const int handle = ::socket(AF_INET, SOCK_STREAM | SOCK_NONBLOCK | SOCK_CLOEXEC, 0);
    const int on = 1;
    ::setsockopt(handle, SOL_SOCKET, SO_REUSEADDR, &on, sizeof on);
    sockaddr_in address{};
    address.sin_family = AF_INET;
    address.sin_port = htons(static_cast<std::uint16_t>(m_port));
    address.sin_addr.s_addr = htonl(INADDR_LOOPBACK);
    socklen_t size = sizeof address;
    auto* place = reinterpret_cast<sockaddr*>(&address);
    if (::bind(handle, place, size) != 0 || ::getsockname(handle, place, &size) != 0) {
        const std::string reason = std::strerror(errno);
        ::close(handle);
        throw std::runtime_error(engine::formatText("port %d: %s", m_port, reason));
    }
    // For port 0 the system has chosen one; keeping it makes a later takePort ask for the same
    // port.
    m_port = ntohs(address.sin_port);
    return handle;
}

void LocalServer::listen() {
    m_listener = m_reserved >= 0 ? std::exchange(m_reserved, -1) : takePort();
    if (::listen(m_listener, SOMAXCONN) != 0)  // a long queue: after a restart all players connect at once
        throw std::runtime_error(engine::formatText("port %d: %s", m_port, std::strerror(errno)));
}

// The handle is a counter: several wakes before the next pass add up, and one read in run sets it
// back to 0.
void LocalServer::wake() {
    const std::uint64_t one = 1;
    [[maybe_unused]] const ssize_t written = ::write(m_wakeHandle, &one, sizeof one);
}

LocalServer::HeldWorld::HeldWorld(LocalServer& server)
    : m_server(server), m_guard(server.m_lock), m_tables(server.m_world->tables) {}

// The lock is still held here, as members are destroyed after this body. Any use of the world
// counts as a change, even mere reading.
LocalServer::HeldWorld::~HeldWorld() {
    m_server.changed();
    m_server.wake();
}

// Goes straight to the answers, past carryOut, which refuses orderPaySuccess from a client. The
// replies become news, which run sends once the lock is free. An unknown account is ignored.
void LocalServer::receiveNotice(const std::string& account, const Message& notice) {
    const HeldWorld held(*this);
    Session session{.player = m_world->findAccount(account)};
    if (!session.player)
        return;
    m_answers.give(*m_world, session, notice);
    for (Message& reply : session.replies)
        m_world->sendTo(idOf(*session.player), std::move(reply));
}

// --- saving

void LocalServer::changed() {
    m_isChanged = true;
    m_change.notify_all();
}

// Saves changes within a second. Requests wait only while the world is copied, not while it is written.
void LocalServer::save() {
    constexpr auto kPause = std::chrono::milliseconds(500);
    std::unique_lock guard(m_lock);
    while (!m_stops) {
        m_change.wait(guard, [this] { return m_isChanged || m_stops; });
        // Gathers further changes for half a second and gives up the lock meanwhile; a stop ends
        // the wait early.
        m_change.wait_for(guard, kPause, [this] { return m_stops; });
        // Cleared under the same lock as the copy is made, so a change during the write sets it
        // again and gets its own save. A failed write sets it too, and the next try follows after
        // another pause.
        m_isChanged = false;
        const SavedWorld world = m_world->saved();
        guard.unlock();
        const bool isWritten = m_file->write(world);
        guard.lock();
        m_isChanged = m_isChanged || !isWritten;
    }
}

// --- the thread

void LocalServer::run() {
    // A saved world needs new random numbers after each start; tests need the same ones each time.
    engine::seedRandom(m_file ? std::random_device()() : 21);
    std::vector<pollfd> handles;
    std::unique_lock guard(m_lock);
    while (!m_stops) {
        // Read before polling: a settle that asks during the poll needs a later pass, as this one
        // may have missed its data.
        const std::uint64_t settleAsked = m_settleAsked;
        const int patience = waitForWork(handles);
        guard.unlock();
        ::poll(handles.data(), handles.size(), patience);
        guard.lock();

        const TableSet::Use tables(m_world->tables);
        sendNews();  // news queued by other threads, such as those of the web services
        std::uint64_t wakes = 0;
        [[maybe_unused]] const ssize_t taken = ::read(m_wakeHandle, &wakes, sizeof wakes);
        bool isQuiet = handles[1].revents == 0;
        // Handles 0 and 1 are the wake handle and the listener, so handle i belongs to connection
        // i - 2. Only this thread adds or removes connections, and it does so after this loop.
        // Errors and hang-ups also lead to receive, where recv reports them.
        for (std::size_t i = 2; i < handles.size(); ++i)
            if ((handles[i].revents & ~POLLOUT) != 0) {
                receive(*m_connections[i - 2]);
                isQuiet = false;
            }
        if (handles[1].revents != 0)
            accept();
        for (const auto& connection : m_connections)
            connection->write();
        std::erase_if(m_connections, [](const auto& connection) { return connection->ended; });
        // Quiet means that the poll found no input and no new client. While a settle is pending,
        // passes follow each other without waiting until one is quiet.
        if (isQuiet) {
            m_settleDone = settleAsked;
            m_settled.notify_all();
        }
    }
    m_connections.clear();
}

// Lists the handles to poll, and returns the timeout in milliseconds.
int LocalServer::waitForWork(std::vector<pollfd>& handles) {
    int patience = m_settleAsked > m_settleDone ? 0 : -1;
    // While connections are refused the listener is -1. poll skips negative handles, and the entry
    // keeps its place for the indices in run.
    handles.assign({{m_wakeHandle, POLLIN, 0}, {m_listener, POLLIN, 0}});
    for (const auto& connection : m_connections) {
        short events = POLLIN;
        if (!connection->pieces.empty()) {
            const double wait = connection->pieces.front().due - engine::steadySeconds();
            // Rounded up: with 0.4 ms left, rounding down would give 0 and ask for POLLOUT, which
            // a writable socket reports at once, and the thread would spin until the piece is due.
            const int milliseconds = static_cast<int>(std::ceil(std::max(0.0, wait) * 1000));
            if (milliseconds == 0)
                events |= POLLOUT;
            else if (patience < 0 || milliseconds < patience)
                patience = milliseconds;
        }
        handles.push_back({connection->socket, events, 0});
    }
    return patience;
}

void LocalServer::accept() {
    const int handle = ::accept4(m_listener, nullptr, nullptr, SOCK_NONBLOCK | SOCK_CLOEXEC);
    // Also the case when refuseConnections has closed the listener during the poll. Only one
    // client is taken per pass; poll reports the listener again for the next.
    if (handle < 0)
        return;
    const int atOnce = 1;
    ::setsockopt(handle, IPPROTO_TCP, TCP_NODELAY, &atOnce, sizeof atOnce);
    m_connections.push_back(std::make_unique<Connection>(handle, m_keys));
}

void LocalServer::receive(Connection& connection) {
    char buffer[4096];
    // One read per pass, as poll reports what is left. A count of 0 means that the client has
    // closed the connection.
    const ssize_t count = ::recv(connection.socket, buffer, sizeof buffer, 0);
    if (count <= 0)
        return count < 0 && (errno == EAGAIN || errno == EINTR) ? void() : connection.end();
    connection.in.WriteCipheredData({buffer, static_cast<std::size_t>(count)});
    if (!connection.in.ReadRawData(connection.received)) {
        engine::logWarning("a client is disconnected: it has sent an invalid frame");
        return connection.end();
    }
    while (const auto request = connection.ended ? std::nullopt : connection.takeRequest()) {
        carryOut(connection, *request);
        sendNews();  // before the next answer, which may hold newer values
    }
}

void LocalServer::carryOut(Connection& connection, const Message& request) {
    if (connection.isReplaced || connection.isDead)
        return;
    // The oldest fault that fits is used. One without a request fits any, even if a later one
    // names this very request.
    const auto awaited = std::ranges::find_if(m_mishaps, [&request](const Awaited& mishap) {
        return !mishap.request || *mishap.request == request.command;
    });
    if (awaited != m_mishaps.end() && awaited->mishap == Mishap::unheard) {
        m_mishaps.erase(awaited);
        return connection.end();
    }
    engine::logDebug("request %d, %d bytes", request.command, request.body.size());
    m_requests.push_back(request);
    if (m_requests.size() > kRememberedRequests)
        m_requests.pop_front();
    changed();
    Session session{.player = m_world->find(connection.playerId)};
    const bool isRefused = awaited != m_mishaps.end() && awaited->mishap == Mishap::refused;
    if (isRefused || request.command == e_command::orderPaySuccess)  // only the platform may report a payment
        session.refuse(1);
    else
        m_answers.give(*m_world, session, request);
    connection.playerId = session.player ? idOf(*session.player) : 0;
    endOlderThan(connection);

    // Without replies no fault is used up here and no overtaken answers are released; both wait
    // for a later request.
    if (session.replies.empty())
        return;
    std::optional<Mishap> mishap;
    if (awaited != m_mishaps.end()) {
        mishap = awaited->mishap;
        m_mishaps.erase(awaited);
    }
    // die clears what is queued, and queue ignores a dead connection, so the replies below are
    // dropped.
    if (mishap == Mishap::silence || mishap == Mishap::phoneCall)
        connection.die();
    m_isCalled = m_isCalled || mishap == Mishap::phoneCall;
    // Emptied before this request's replies may be put in. If the answer to A is to be overtaken,
    // B's replies are queued first and then A's.
    const std::vector<Message> late = std::exchange(connection.overtaken, {});
    if (mishap == Mishap::overtaken)
        connection.overtaken = session.replies;
    else if (mishap != Mishap::lost)
        for (int times = mishap == Mishap::twice ? 2 : 1; times > 0; --times)
            for (const Message& reply : session.replies)
                queue(connection, reply, mishap);
    for (const Message& reply : late)
        queue(connection, reply);
}

// Closes the player's connections from other devices. Their clients are told the reason; else they would
// reconnect at once and close the new connection.
void LocalServer::endOlderThan(const Connection& connection) {
    for (const auto& other : m_connections) {
        if (other.get() == &connection || other->playerId == 0 || other->playerId != connection.playerId)
            continue;
        queue(*other, message(e_command::loginResult, LoginResult{.result = LoginResult::onAnotherDevice}));
        // queue adds nothing after a last piece, so the client gets what was queued before, then
        // the reason, then the end. A dead connection has no piece to mark.
        if (!other->pieces.empty())
            other->pieces.back().isLast = true;
        other->isReplaced = true;
        other->playerId = 0;
    }
}

void LocalServer::sendNews() {
    // Id 0 addresses the connections of all players who are logged in. The list is emptied, so
    // news for a player who isn't connected is dropped.
    for (const auto& [playerId, news] : std::exchange(m_world->news, {}))
        for (const auto& connection : m_connections)
            if (connection->playerId != 0 && (playerId == 0 || playerId == connection->playerId))
                queue(*connection, news);
}

void LocalServer::queue(Connection& connection, const Message& message, std::optional<Mishap> mishap) {
    if (connection.ended || connection.isDead ||
        (!connection.pieces.empty() && connection.pieces.back().isLast))
        return;
    const std::string body = wireBody(message);
    engine::require(body.size() <= 0xFFFF, "a message's head tells its length in two bytes");
    WriteStream head;
    head.Write(static_cast<std::uint16_t>(body.size()));
    head.Write(static_cast<std::uint16_t>(message.command));
    const std::string payload = std::string(head.bytes()) + body;

    Connection::Piece piece{.due = engine::steadySeconds() + m_delay};
    // A long message is spread over several frames, but they form one piece, so it is delayed, cut
    // or replaced as a whole. Even an empty body gives a frame, for the head's four bytes.
    for (std::size_t from = 0; from < payload.size(); from += kLargestPayload) {
        std::string frame(kLargestFrame, '\0');
        connection.out.WriteRawData(std::string_view(payload).substr(from, kLargestPayload));
        frame.resize(connection.out.ReadCipheredDataToBuffer(frame.data(), frame.size()));
        piece.bytes += frame;
    }
    // hangUp leaves an empty piece marked as last, so the connection closes in its turn, after
    // earlier pieces and the delay. If a request has several replies, those after a last piece are
    // ignored.
    if (mishap == Mishap::cut)
        piece.bytes.resize(piece.bytes.size() / 2);
    else if (mishap == Mishap::hangUp)
        piece.bytes.clear();
    else if (mishap == Mishap::rubbish)
        piece.bytes = randomBytes(piece.bytes.size());
    piece.isLast = mishap == Mishap::cut || mishap == Mishap::hangUp;
    connection.pieces.push_back(std::move(piece));
}

// --- for tests

void LocalServer::answer(e_command request, Answer answer) {
    std::lock_guard guard(m_lock);
    m_answers(request, std::move(answer));
}

bool LocalServer::settle() {
    std::unique_lock guard(m_lock);
    std::vector<pollfd> handles;
    const int patience = waitForWork(handles);
    // If no handle is ready and no piece is due, the thread needn't be asked. Otherwise the wait
    // below gives up the lock once, so the caller must not hold a HeldWorld, or the thread could
    // never go on.
    if (patience == 0 || ::poll(handles.data(), handles.size(), 0) != 0) {
        const std::uint64_t asked = ++m_settleAsked;
        wake();
        m_settled.wait(guard, [&] { return m_settleDone >= asked; });
    }
    return std::ranges::all_of(m_connections,
                               [](const auto& connection) { return connection->pieces.empty(); });
}

std::vector<Message> LocalServer::takeRequests() {
    // Requests already sent by the clients get into the list first. The lock is taken only
    // afterwards, since settle has to let the thread work.
    settle();
    std::lock_guard guard(m_lock);
    const auto requests = std::exchange(m_requests, {});
    return {requests.begin(), requests.end()};
}

void LocalServer::delayAnswers(std::chrono::milliseconds time) {
    std::lock_guard guard(m_lock);
    // Applies to answers queued from now on; those already in the queue keep their time.
    m_delay = std::chrono::duration<double>(time).count();
}

void LocalServer::befall(Mishap mishap, std::optional<e_command> request) {
    std::lock_guard guard(m_lock);
    m_mishaps.push_back({mishap, request});
}

void LocalServer::hangUp() {
    std::lock_guard guard(m_lock);
    for (const auto& connection : m_connections)
        connection->end();
    wake();
}

bool LocalServer::takePhoneCall() {
    std::lock_guard guard(m_lock);
    return std::exchange(m_isCalled, false);
}

void LocalServer::refuseConnections(bool refuse) {
    std::lock_guard guard(m_lock);
    // A repeated call with the same value leaves the sockets alone. The system refuses clients at
    // a port that is bound but not listened on, while open connections go on.
    if (refuse && m_listener >= 0) {
        ::shutdown(m_listener, SHUT_RDWR);  // wakes the thread if it polls this handle
        ::close(std::exchange(m_listener, -1));
        m_reserved = takePort();  // keeps the port from other programs
    } else if (!refuse && m_listener < 0) {
        listen();
    }
    // The thread lists its handles anew and so polls the listener that is there now.
    wake();
}
