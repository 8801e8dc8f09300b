// Which version of the downloadable resources is installed: one line in a file of its own.
#pragma once

#include <string>

#include "share/include/SingleInstance.h"

class ResVersion : public SingleInstance<ResVersion> {
public:
    static std::string getFileName() { return "Res_Version.q9"; }
    bool LoadResVersionConfig(const std::string& path);
    // Changes the version in memory at once, and on the disk if `folder` can be written.
    void SaveResVersion(const std::string& version, const std::string& folder);
    const std::string& getResVersion() const { return m_version; }

private:
    std::string m_version;
};

// Part of the fixed interface, though the game doesn't call it: `SaveResVersion`.
