// Reads the list of game servers, and gives the text and colour for a server's state.
#include "Classes/screens/login/ServerListConfig.h"

#include <algorithm>

#include "Classes/core/Colours.h"
#include "Classes/core/JsonTexts.h"
#include "engine/base/log.h"
#include "share/include/LocaleConfig.h"
#include "share/include/TableLoader.h"

namespace {

// Turns the service's JSON answer, or the rows of an XML file, into server records.
// parseServerList fills a list that belongs to its caller, and the lookups see it only after
// setServerList; LoadServerConfig appends to the stored list itself. The state functions index
// small tables with the state's number and fall back to a fixed result outside them.
constexpr int kMostServers = 2000;
// The enum names no such value, but its underlying type int allows it. It lies past both tables
// below, so these servers get the text server_full and the colour colours::good.
constexpr E_ServerListState kStateOfFiles = E_ServerListState(6);

S_ServerConfig readServer(const nlohmann::json& server, const std::vector<int>& recommended) {
    using namespace json_texts;
    S_ServerConfig config;
    config.id = number(member(server, "id"));
    config.name = text(member(server, "name"));
    config.ip = text(member(server, "ip"));
    config.port = static_cast<unsigned>(number(member(server, "port")));
    config.state = E_ServerListState(number(member(server, "status")));
    // The answer marks recommended servers in a separate list of ids, so the flag is worked out
    // here. The zone isn't read and stays empty.
    config.recommend = std::ranges::find(recommended, config.id) != recommended.end();
    return config;
}

}  // namespace

const S_ServerConfig* ServerListConfig::getServerConfigById(int id) const {
    // The first match wins if an id occurs twice. The pointer leads into m_servers, so it dangles
    // once the list is replaced or grows.
    const auto found = std::ranges::find(m_servers, id, &S_ServerConfig::id);
    return found == m_servers.end() ? nullptr : &*found;
}

int ServerListConfig::getRecommendServerId() const {
    const auto found = std::ranges::find(m_servers, true, &S_ServerConfig::recommend);
    return found == m_servers.end() ? 0 : found->id;
}

bool ServerListConfig::LoadServerConfig(const std::string& path) {
    std::vector<S_ServerConfig> servers;
    const bool read = loadRows(path, [&](const XmlRow& row) {
        // Rows are skipped only until the first one named server.
        if (servers.empty() && row.name() != "server")
            return;
        // The values follow the order of the fields in S_ServerConfig; both must change together.
        servers.push_back({row.integer("id", 0), row.text("name", ""), row.text("ipAdress", ""),
                           row.text("zone", ""), static_cast<unsigned>(row.integer("port", 0)), kStateOfFiles,
                           false});
    });
    if (!read)
        engine::logError("LoadFile %s is wrong!", path);
    m_servers.insert(m_servers.end(), servers.begin(), servers.end());
    return read;
}

bool parseServerList(const std::string& answer, std::vector<S_ServerConfig>& servers) {
    using namespace json_texts;
    servers.clear();
    const nlohmann::json root = parse(answer);
    if (number(member(root, "status")) != 200)
        return false;
    std::vector<int> recommended;
    for (const nlohmann::json& id : member(root, "recommend"))
        recommended.push_back(number(id));
    const nlohmann::json& data = member(root, "data");
    const nlohmann::json& list = member(data, "list");
    // Limits the loop whatever the answer claims: a count of 5000 yields 2000 records, and 0 or
    // less yields none. The keys start at server1.
    const int count = std::min(number(member(data, "count")), kMostServers);
    for (int i = 1; i <= count; ++i)
        servers.push_back(readServer(member(list, "server" + std::to_string(i)), recommended));
    return true;
}

std::string parseServerState(E_ServerListState state) {
    static constexpr const char* kTexts[] = {"server_safeguard", "server_smooth", "server_busy",
                                             "server_hot"};
    return LocalizedText(state >= 0 && state < 4 ? kTexts[state] : "server_full");
}

engine::Color parseServerColor(E_ServerListState state) {
    static constexpr engine::Color kColors[] = {{158, 150, 142}, colours::good, {255, 228, 0},
                                                colours::good,   {230, 155, 0}, colours::bad};
    // One entry more than the enum has names: 5 gives colours::bad, while 6 and negative numbers
    // give colours::good.
    return state >= 0 && state < 6 ? kColors[state] : colours::good;
}
