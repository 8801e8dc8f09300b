// Settings of one game server.
#include "share/include/GameConfig.h"

#include <cstdio>
#include <cstdlib>

#include "share/include/TableLoader.h"

// Reads a server's database, common and log settings from one XML file, then fills gaps from
// environment variables. This happens on a fresh object that replaces the current one at the end,
// so a failed load keeps the old settings, and a successful one carries nothing over from them.
bool CGameConfig::LoadGameConfig(const std::string& path) {
    CGameConfig fresh;
    const bool loaded = loadRoot(path, [&fresh](const XmlRow& root) {
        if (root.name() != "serverconfig")
            root.reject("the root is no <serverconfig>");
        root.child("dbinfo", [&fresh](const XmlRow& row) {
            fresh.m_database = {row.text("dbip"), row.text("dbid"), row.text("dbpsw"), row.text("dbname"),
                                row.integer("dbport")};
        });
        root.children("common", [&fresh](const XmlRow& row) {
            S_CommanServerConfig& common = fresh.m_common;
            // Pairs each attribute with the member it sets. The member's present value is the
            // fallback, so a missing attribute leaves it unchanged.
            for (const auto& [attribute, member] :
                 {std::pair("load_recent_players_count", &S_CommanServerConfig::load_recent_players_count),
                  {"max_online_count", &S_CommanServerConfig::max_online_count},
                  {"broadcast_seconds", &S_CommanServerConfig::broadcast_seconds},
                  {"max_broadcast_per_time", &S_CommanServerConfig::max_broadcast_per_time}})
                common.*member = row.integer(attribute, common.*member);
            fresh.m_serverId = row.text("server_id", fresh.m_serverId);
        });
        root.child("log", [&fresh](const XmlRow& row) { fresh.m_log.online = row.integer("online"); });
    });
    if (!loaded)
        return false;
    fresh.LoadDBconfigFromEnv();
    *this = std::move(fresh);
    return true;
}

// The file takes precedence: a variable is used where the setting is still empty, so this has to
// run after the file is read.
void CGameConfig::LoadDBconfigFromEnv() {
    const auto fill = [](const char* variable, std::string& setting) {
        if (const char* value = std::getenv(variable); value && setting.empty())
            setting = value;
    };
    fill("VASK_MYSQL_HOST", m_database.host);
    // Port 0 stands for "not set" here. atoi returns 0 for text that doesn't start with a number,
    // which leaves the port unset.
    if (const char* port = std::getenv("vask_mysql_port"); port && m_database.port == 0)
        m_database.port = std::atoi(port);
    fill("vask_mysql_db", m_database.name);
    fill("vask_mysql_user", m_database.user);
    fill("vask_mysql_passwd", m_database.password);
    fill("vask_server_id", m_serverId);
    std::printf("vask_server_id=%s\n", m_serverId.c_str());
}
