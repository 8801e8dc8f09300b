// The HTTP services of the game: server list, switches, resource packages, gift codes, payments and notices.
#pragma once

#include <memory>
#include <string>
#include <thread>

namespace httplib {
class Server;
struct Request;
struct Response;
}  // namespace httplib
class LocalServer;

class WebServices {
public:
    WebServices(LocalServer& server, unsigned port, const std::string& config);
    ~WebServices();  // waits for running requests
    unsigned port() const { return m_port; }

private:
    std::string serverList() const;
    std::string version(const std::string& installed) const;
    std::string redeem(const httplib::Request& request, const std::string& salt) const;
    void sendPackage(httplib::Response& response) const;

    LocalServer& m_server;
    std::unique_ptr<httplib::Server> m_web;
    unsigned m_port = 0;
    std::thread m_thread;
};
