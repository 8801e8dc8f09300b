// Makes zip archives for tests. File names aren't checked, so that a test can make archives
// with unsafe names.
#pragma once

#include <gtest/gtest.h>
#include <minizip/zip.h>
#include <unistd.h>

#include <string>
#include <utility>
#include <vector>

#include "engine/base/files.h"

inline std::string zipOf(const std::vector<std::pair<std::string, std::string>>& files) {
    const std::string path = testing::TempDir() + "package.zip";
    const zipFile zip = zipOpen64(path.c_str(), APPEND_STATUS_CREATE);
    for (const auto& [name, content] : files) {
        const zip_fileinfo info{};
        zipOpenNewFileInZip64(zip, name.c_str(), &info, nullptr, 0, nullptr, 0, nullptr, Z_DEFLATED, 6, 1);
        zipWriteInFileInZip(zip, content.data(), static_cast<unsigned>(content.size()));
        zipCloseFileInZip(zip);
    }
    zipClose(zip, nullptr);
    std::string bytes = engine::readFile(path).value_or("");
    unlink(path.c_str());
    return bytes;
}
