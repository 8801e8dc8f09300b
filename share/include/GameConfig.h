// Settings of one game server: its database, its limits and its id, read from a settings file. If the file
// leaves the id or a setting of the database empty, an environment variable gives the value.
#pragma once

#include <string>

#include "share/include/SingleInstance.h"

class XmlRow;

struct S_ServerDBConfig {
    std::string host, user, password, name;
    int port = 0;
};

struct S_LogConfig {
    int online = 300;
};

struct S_CommanServerConfig {
    int load_recent_players_count = 24;
    int max_online_count = 10000;
    int broadcast_seconds = 1;
    int max_broadcast_per_time = 5;
};

class CGameConfig : public SingleInstance<CGameConfig> {
public:
    bool LoadGameConfig(const std::string& path);
    void LoadDBconfigFromEnv();

    const S_ServerDBConfig& GetDBConfig() const { return m_database; }
    const S_CommanServerConfig& GetCommonConfig() const { return m_common; }
    const std::string& GetServerId() const { return m_serverId; }

private:
    S_ServerDBConfig m_database;
    S_LogConfig m_log;
    S_CommanServerConfig m_common;
    std::string m_serverId;
};

// Part of the fixed interface, though neither the game nor its local server uses this class.
