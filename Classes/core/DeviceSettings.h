// The settings store of the game: texts kept by the Java side. Before the first launch is over, reads still
// look into the engine's older settings file.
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
