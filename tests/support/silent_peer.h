// A bare connection to a server. It sends nothing by itself.
#pragma once

#include <arpa/inet.h>
#include <netinet/in.h>
#include <sys/socket.h>
#include <unistd.h>

#include <string>

#include "engine/base/log.h"

// Opens a TCP connection to a port of this machine when it is built and closes it when it is
// destroyed, so that a server gets a client that connects and then says nothing.
class SilentPeer {
public:
    // The address has the form "http://127.0.0.1:8025".
    explicit SilentPeer(const std::string& webAddress)
        : SilentPeer(static_cast<unsigned>(std::stoul(webAddress.substr(webAddress.rfind(':') + 1)))) {}
    explicit SilentPeer(unsigned port) : socket(::socket(AF_INET, SOCK_STREAM, 0)) {
        sockaddr_in address{.sin_family = AF_INET, .sin_port = htons(static_cast<std::uint16_t>(port))};
        address.sin_addr.s_addr = htonl(INADDR_LOOPBACK);
        engine::require(::connect(socket, reinterpret_cast<sockaddr*>(&address), sizeof address) == 0,
                        "somebody listens there");
    }
    ~SilentPeer() { ::close(socket); }
    SilentPeer(const SilentPeer&) = delete;
    SilentPeer& operator=(const SilentPeer&) = delete;

    const int socket;
};
