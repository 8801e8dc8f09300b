// The list of game servers, as the server list service sends it.
#pragma once

#include <string>
#include <vector>

#include "engine/geometry.h"
#include "share/include/SingleInstance.h"

enum E_ServerListState : int {
    SERVER_MAINTENANCE = 0,
    SERVER_SMOOTH = 1,
    SERVER_BUSY = 2,
    SERVER_HOT = 3,
    SERVER_FULL = 4,
};

struct S_ServerConfig {
    int id = 0;
    std::string name;
    std::string ip;
    std::string zone;
    unsigned port = 0;
    E_ServerListState state = SERVER_MAINTENANCE;
    bool recommend = false;
};

// Posted when the list has arrived.
constexpr const char* kServersCame = "servers_came";

class ServerListConfig : public SingleInstance<ServerListConfig> {
public:
    static void CleanInstance() { ReleaseInstance(); }

    void setServerList(std::vector<S_ServerConfig> servers) { m_servers = std::move(servers); }
    const std::vector<S_ServerConfig>& servers() const { return m_servers; }
    const S_ServerConfig* getServerConfigById(int id) const;  // null if no server has the id
    int getRecommendServerId() const;                         // 0 if none is recommended
    // Appends the servers of an XML file.
    bool LoadServerConfig(const std::string& path);

private:
    std::vector<S_ServerConfig> m_servers;
};

// Reads the service's answer. Returns false, with no servers, if the answer's status isn't 200.
bool parseServerList(const std::string& answer, std::vector<S_ServerConfig>& servers);

// The text and colour that show a server's state to the player: maintenance, or how busy it is.
std::string parseServerState(E_ServerListState state);
engine::Color parseServerColor(E_ServerListState state);

// Part of the fixed interface, though the game doesn't call them: `CleanInstance`, `LoadServerConfig`.
