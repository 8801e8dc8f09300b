// The game's settings store: the Java side's, or the engine's settings file if there is no Java side. Until
// `setFirstTime(false)` ends the setup, values are read from the file in both cases.
#pragma once

#include "engine/settings.h"

class DeviceSettings : public engine::SettingsStore {
public:
    DeviceSettings();
    std::optional<std::string> read(const std::string& key) override;
    void write(const std::string& key, const std::string& value) override;

    static void setFirstTime(bool first);

private:
    std::unique_ptr<engine::SettingsStore> m_file;
};
