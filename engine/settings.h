// The player's settings on this device: typed values by key, kept as texts in a replaceable store.
#pragma once

#include <map>
#include <memory>
#include <optional>
#include <string>
#include <string_view>

namespace engine {

// Where the settings' texts are kept.
class SettingsStore {
public:
    virtual ~SettingsStore() = default;
    virtual std::optional<std::string> read(const std::string& key) = 0;
    virtual void write(const std::string& key, const std::string& value) = 0;
    virtual void flush() {}
};

// A store in an XML file of its own: one element per key below the root "userDefaultRoot".
std::unique_ptr<SettingsStore> openSettingsFile(std::string path);

class Settings {
public:
    explicit Settings(std::unique_ptr<SettingsStore> store) : m_store(std::move(store)) {}
    void setStore(std::unique_ptr<SettingsStore> store) { m_store = std::move(store); }

    // Of the stored texts, only "true" reads as true. A text that doesn't begin with a number reads as 0.
    bool getBool(const std::string& key, bool otherwise = false) const;
    int getInteger(const std::string& key, int otherwise = 0) const;
    double getDouble(const std::string& key, double otherwise = 0) const;
    std::string getText(const std::string& key, std::string_view otherwise = "") const;

    void setBool(const std::string& key, bool value);
    void setInteger(const std::string& key, int value);
    void setDouble(const std::string& key, double value);
    void setText(const std::string& key, const std::string& value);
    void flush();

private:
    std::unique_ptr<SettingsStore> m_store;
};

// The settings of this process, stored in "UserDefault.xml" in the writable path until `setStore`.
Settings& settings();
std::string settingsFilePath();

}  // namespace engine
