// The installed resource version.
#include "share/include/ResVersion.h"

#include "engine/base/files.h"
#include "engine/base/log.h"

// Holds the resource version in memory and in a file. A failed read keeps the version held, and a
// save changes memory first, so a failed write costs only a warning.
bool ResVersion::LoadResVersionConfig(const std::string& path) {
    auto content = engine::readFile(path);
    if (!content)
        return false;
    m_version = std::move(*content);
    return true;
}

void ResVersion::SaveResVersion(const std::string& version, const std::string& folder) {
    m_version = version;
    if (!engine::writeFile(folder + "/" + getFileName(), version))
        engine::logWarning("the resource version cannot be written");
}
