// Small settings of the player, kept by the server so that they follow him to another device.
#pragma once

#include <map>
#include <string>

#include "share/include/SingleInstance.h"

struct UserDefineSets;

class ServerRecord : public SingleInstance<ServerRecord> {
public:
    // Takes over the list that comes with a login. Known keys keep their value, which may be newer.
    void init(const UserDefineSets& sets);
    const std::string* getValueForKey(const std::string& key) const;  // null if the key isn't set
    int getIntegerForKey(const std::string& key, int otherwise = 0) const;
    // Sets the value here at once, and sends it to the server.
    void setIntegerForKey(const std::string& key, int value);
    // Empties the copy for another account, which has settings of its own.
    void clear() { m_values.clear(); }

private:
    std::map<std::string, std::string> m_values;
};
