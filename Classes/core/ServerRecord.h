// Small settings of the player that the server keeps, so that they follow him to another device.
#pragma once

#include <map>
#include <set>
#include <string>

#include "share/include/SingleInstance.h"

struct UserDefineSets;

class ServerRecord : public SingleInstance<ServerRecord> {
public:
    // Takes the login's list. A key that is there already keeps its newer value.
    void init(const UserDefineSets& sets);
    const std::string* getValueForKey(const std::string& key) const;  // null when absent
    int getIntegerForKey(const std::string& key, int otherwise = 0) const;
    // At once here, and sent to the server.
    void setIntegerForKey(const std::string& key, int value);
    // After a lost connection, which may have taken some of it along.
    void sendAgain() const;
    // At logout: the next account brings its own.
    void clear() {
        m_values.clear();
        m_changed.clear();
    }

private:
    std::map<std::string, std::string> m_values;
    std::set<std::string> m_changed;  // since the player has come
};
