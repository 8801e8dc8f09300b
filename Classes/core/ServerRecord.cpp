// Small settings of the player, kept by the server.
#include "Classes/core/ServerRecord.h"

#include <cstdlib>

#include "Classes/core/Replies.h"
#include "Classes/net/records/PlayerRecords.h"

// Keeps the settings as texts in a map, which answers all reads; a write changes the map first and
// then goes to the server. `emplace` leaves known keys alone, so `clear` must run before another
// account's list arrives.
void ServerRecord::init(const UserDefineSets& sets) {
    for (const UserDefine& setting : sets.settings)
        m_values.emplace(setting.key, setting.value);
}

const std::string* ServerRecord::getValueForKey(const std::string& key) const {
    const auto value = m_values.find(key);
    return value == m_values.end() ? nullptr : &value->second;
}

int ServerRecord::getIntegerForKey(const std::string& key, int otherwise) const {
    const std::string* value = getValueForKey(key);
    // `otherwise` stands in only for a missing key; a text that doesn't start with a number gives
    // 0.
    return value ? static_cast<int>(std::strtol(value->c_str(), nullptr, 10)) : otherwise;
}

void ServerRecord::setIntegerForKey(const std::string& key, int value) {
    m_values[key] = std::to_string(value);
    askForBooks(e_command::setServerRecord,
                bytesOf(e_command::setServerRecord, UserDefine{.key = key, .value = m_values[key]}));
}
