// The game's settings store.
#include "Classes/core/DeviceSettings.h"

#include "Classes/core/JNIProxy.h"
#include "engine/java_host.h"

namespace {

bool firstTime = true;

}  // namespace

DeviceSettings::DeviceSettings() : m_file(engine::openSettingsFile(engine::settingsFilePath())) {}

void DeviceSettings::setFirstTime(bool first) {
    firstTime = first;
}

// Without a Java side, as in tests, everything is kept in the engine's settings file.
std::optional<std::string> DeviceSettings::read(const std::string& key) {
    return firstTime || !engine::javaEnvironment() ? m_file->read(key) : JNIProxy::readDataFromSqlite(key);
}

void DeviceSettings::write(const std::string& key, const std::string& value) {
    if (engine::javaEnvironment())
        JNIProxy::saveDataToSqlite(key, value);
    else
        m_file->write(key, value);
}
