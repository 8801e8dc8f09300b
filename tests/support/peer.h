// The server's end of a connection, for tests that choose every byte the client receives.
#pragma once

#include <arpa/inet.h>
#include <netinet/in.h>
#include <netinet/tcp.h>
#include <sys/socket.h>
#include <sys/time.h>
#include <unistd.h>
#include <algorithm>
#include <cerrno>
#include <cstring>
#include <string>
#include <vector>

#include "Classes/net/Command.h"
#include "Classes/net/StreamCipher.h"
#include "engine/base/log.h"
#include "share/include/ByteStreams.h"

// Plays the server for one client connection at a time, over a loopback socket. `accept` must come
// first, because it takes the connection and starts both ciphers with `kKeys`. After that,
// `message` puts a header before a body, `frame` enciphers it and `write` sends the bytes, so a
// test can alter them in between. Requests take the opposite path: `receive` gets them from
// `receiveAny`, which deciphers the stream and cuts it into messages.
inline const ConnectionKeys kKeys =
    *loadConnectionKeys(std::string(SOURCE_FOLDER) + "assets/config/connection.xml");

class Peer {
public:
    Peer() {
        m_listener = ::socket(AF_INET, SOCK_STREAM, 0);
        sockaddr_in address{};
        address.sin_family = AF_INET;
        address.sin_addr.s_addr = htonl(INADDR_LOOPBACK);
        socklen_t size = sizeof address;
        ::bind(m_listener, reinterpret_cast<sockaddr*>(&address), size);
        ::listen(m_listener, 5);
        ::getsockname(m_listener, reinterpret_cast<sockaddr*>(&address), &size);
        // The address was bound with port 0, so the system chose a free port, and only
        // `getsockname` can tell which.
        port = ntohs(address.sin_port);
    }
    ~Peer() {
        hangUp();
        ::close(m_listener);
        for (const int filler : m_fillers)
            if (filler >= 0)
                ::close(filler);
    }
    // The listening queue completes the client's connect by itself, so a test on one thread can
    // connect first and call this afterwards. Otherwise it blocks until a client comes.
    void accept() {
        hangUp();
        m_socket = ::accept(m_listener, nullptr, nullptr);
        const int atOnce = 1;
        ::setsockopt(m_socket, IPPROTO_TCP, TCP_NODELAY, &atOnce, sizeof atOnce);
        const timeval patience{.tv_sec = 10};  // how long `receive` waits for a request
        ::setsockopt(m_socket, SOL_SOCKET, SO_RCVTIMEO, &patience, sizeof patience);
        // Half a request or an unused skip from the former connection must not affect the new one.
        m_received.clear();
        unheard.clear();
        m_in.start(kKeys.toServer);
        m_out.start(kKeys.toClient);
    }
    // Fills the queue of the listening socket: new connections then neither succeed nor fail.
    void ignoreConnections() {
        ::listen(m_listener, 0);
        sockaddr_in address{};
        socklen_t size = sizeof address;
        ::getsockname(m_listener, reinterpret_cast<sockaddr*>(&address), &size);
        for (int& filler : m_fillers) {
            // Non-blocking, because a connect to a full queue would otherwise hold up the test.
            // The sockets stay open until the destructor, to keep their places.
            filler = ::socket(AF_INET, SOCK_STREAM | SOCK_NONBLOCK, 0);
            ::connect(filler, reinterpret_cast<sockaddr*>(&address), size);
        }
    }
    void hangUp() {
        if (m_socket >= 0)
            ::close(m_socket);
        // Both `accept` and the destructor call this, and a second close could hit a descriptor
        // number that is in use again.
        m_socket = -1;
    }
    // Returns the command and body of the next request that isn't in `unheard`; 0 and "" if no request comes.
    std::pair<e_command, std::string> receive() {
        auto next = receiveAny();
        // Each skip uses up one entry: with one command listed once, its first request is dropped
        // and its second is returned.
        for (auto one = std::ranges::find(unheard, next.first); one != unheard.end();
             one = std::ranges::find(unheard, next.first)) {
            unheard.erase(one);
            next = receiveAny();
        }
        return next;
    }
    std::string frame(e_command command, const auto& record) {
        WriteStream body;
        body.Write(record);
        return frame(message(command, body.bytes()));
    }
    // The size field counts the body without the four header bytes and has 16 bits, so a body may
    // hold at most 65,535 bytes.
    static std::string message(e_command command, std::string_view body) {
        WriteStream head;
        head.Write(static_cast<std::uint16_t>(body.size()));
        head.Write(static_cast<std::uint16_t>(command));
        return std::string(head.bytes()).append(body);
    }
    std::string frame(std::string_view payload) {
        m_out.WriteRawData(payload);
        // The largest message takes 65,539 bytes with its header, which leaves 4,461 for what the
        // cipher adds.
        std::string out(70000, '\0');
        out.resize(m_out.ReadCipheredDataToBuffer(out.data(), out.size()));
        return out;
    }
    void write(std::string_view bytes) {
        engine::require(
            ::send(m_socket, bytes.data(), bytes.size(), MSG_NOSIGNAL) == static_cast<ssize_t>(bytes.size()),
            "the client takes what the peer writes");
    }
    unsigned port = 0;
    std::vector<e_command> unheard;  // requests that `receive` skips, each entry once

private:
    std::pair<e_command, std::string> receiveAny() {
        std::uint16_t head[2] = {};  // size and command
        // Also fills `head`, which the code after the loop relies on. A size of 10 needs 14 bytes
        // in `m_received`.
        const auto isWhole = [&] {
            if (m_received.size() < sizeof head)
                return false;
            std::memcpy(head, m_received.data(), sizeof head);
            return m_received.size() >= sizeof head + head[0];
        };
        while (!isWhole()) {
            char buffer[4096];
            const ssize_t count = ::recv(m_socket, buffer, sizeof buffer, 0);
            // Zero means that the client has closed the connection, a negative count an error or
            // the end of the ten seconds.
            if (count <= 0)
                return {};
            m_in.WriteCipheredData({buffer, static_cast<std::size_t>(count)});
            m_in.ReadRawData(m_received);
        }
        std::string body = m_received.substr(sizeof head, head[0]);
        m_received.erase(0, sizeof head + head[0]);
        return {static_cast<e_command>(head[1]), std::move(body)};
    }

    int m_listener = -1, m_socket = -1;
    int m_fillers[3] = {-1, -1, -1};  // sockets that fill the queue of connections
    StreamCipher m_out;
    StreamDeCipher m_in;
    std::string m_received;  // deciphered bytes of requests that `receive` has not returned yet
};
