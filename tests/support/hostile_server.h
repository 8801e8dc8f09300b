// A server that sends damaged messages of every kind that the client reads. The seed decides the damage.
#pragma once

#include <zlib.h>

#include <algorithm>
#include <optional>
#include <random>
#include <string>

#include "Classes/net/MessageTable.h"
#include "Classes/net/SocketClient.h"
#include "tests/support/any_record.h"
#include "tests/support/own_files.h"
#include "tests/support/peer.h"

class HostileServer {
public:
    HostileServer(SocketClient& client, unsigned seed) : m_client(client), m_random(seed), m_filler(seed) {
        useTestFolders();
        m_client.setKeys(kKeys);
        connect();
    }

    // Sends `count` damaged messages of each kind, and lets each request's record read `count` damaged
    // bodies. A record that has read a damaged body must stay the same when it is written and read again.
    // Returns the first command whose record changes, or `nullopt`.
    std::optional<e_command> sendOfEach(int count) {
        std::optional<e_command> failed;
        visitReplies([&]<class R>(e_command command) {
            for (int i = 0; i < count; ++i) {
                const std::string body = damagedBody<R>();
                if (!isWholeAgain<R>(body))
                    failed = failed.value_or(command);
                if (!IsMessageCompressed(command))
                    queue(command, body);
                else
                    queue(command, i % 8 ? deflated(body) : damaged(deflated(body)));
            }
        });
        deliver();
        visitRequests([&]<class R>(e_command command) {
            for (int i = 0; i < count; ++i)
                if (!isWholeAgain<R>(damagedBody<R>()))
                    failed = failed.value_or(command);
        });
        return failed;
    }

    // Sends an intact message in a damaged frame, then connects the client anew.
    void sendBrokenFrame() {
        WriteStream body;
        body.Write(m_filler.make<MyTeams>());
        m_peer.write(damaged(m_peer.frame(Peer::message(e_command::myTeams, body.bytes()))));
        m_client.processMsg();
        connect();
    }

    void sendGood(e_command command, const auto& record) {
        m_peer.write(m_peer.frame(command, record));
        m_client.processMsg();
    }

private:
    void connect() {
        engine::require(m_client.changeTo("127.0.0.1", m_peer.port), "the client connects");
        m_peer.accept();
    }

    // Collects messages, so that a frame holds several and some are split between two frames.
    void queue(e_command command, std::string_view body) {
        m_queue += Peer::message(command, body.substr(0, 0xFFFF));
        if (m_queue.size() > 30000)
            deliver();
    }
    void deliver() {
        for (std::string_view rest = m_queue; !rest.empty();) {
            const std::string_view payload = rest.substr(0, 20000);
            m_peer.write(m_peer.frame(payload));
            m_client.processMsg();
            rest.remove_prefix(payload.size());
        }
        m_queue.clear();
    }

    std::size_t upTo(std::size_t most) { return m_random() % (most + 1); }

    template <AnyRecord R>
    std::string damagedBody() {
        WriteStream stream;
        stream.Write(m_filler.make<R>());
        return damaged(std::string(stream.bytes()));
    }

    std::string damaged(std::string bytes) {
        static constexpr std::uint32_t kCounts[] = {0, 1, 3, 0xFF, 0xFFFF, 1'000'000, 0x7FFFFFFF, 0xFFFFFFFF};
        for (std::size_t blows = 1 + upTo(2); blows > 0; --blows) {
            const std::size_t place = upTo(bytes.size());
            switch (upTo(5)) {
                case 0:  // a wrong byte
                    if (place < bytes.size())
                        bytes[place] = static_cast<char>(upTo(255));
                    break;
                case 1: {  // a wrong count, length or id
                    const std::uint32_t number = kCounts[upTo(std::size(kCounts) - 1)];
                    bytes.replace(place, std::min(sizeof number, bytes.size() - place),
                                  reinterpret_cast<const char*>(&number), sizeof number);
                    break;
                }
                case 2:  // the end cut off
                    bytes.resize(place);
                    break;
                case 3:  // a piece missing
                    bytes.erase(place, upTo(16));
                    break;
                case 4:  // a piece twice
                    bytes.insert(place, bytes.substr(place, upTo(64)));
                    break;
                default:  // bytes after the end
                    bytes.append(upTo(16), static_cast<char>(upTo(255)));
            }
        }
        return bytes;
    }

    static std::string deflated(const std::string& body) {
        uLongf size = compressBound(body.size());
        std::string packed(size, '\0');
        compress2(reinterpret_cast<Bytef*>(packed.data()), &size, reinterpret_cast<const Bytef*>(body.data()),
                  body.size(), Z_BEST_SPEED);
        packed.resize(size);
        return packed;
    }

    template <AnyRecord R>
    static bool isWholeAgain(const std::string& body) {
        R read, again;
        ReadStream in(body);
        read.Restore(in);
        WriteStream written;
        read.Store(written);
        ReadStream back{std::string(written.bytes())};
        return again.Restore(back) && back.remaining() == 0 && again == read;
    }

    SocketClient& m_client;
    Peer m_peer;
    std::mt19937 m_random;
    RecordFiller m_filler;
    std::string m_queue;
};
