// The game's settings store: strings kept by the Java side, if there is one. Until `setFirstTime(false)`,
// which ends the store's setup, reads use the engine's older settings file.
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
