// Downloads one large file. If the server can, a broken transfer is resumed, even after the game's restart.
#pragma once

#include <cstdint>
#include <functional>
#include <stop_token>
#include <string>

struct PackageDownload {
    std::string address;  // http or https
    std::string file;
    std::function<void(std::uint64_t received)> progress;

    enum class Result { done, cannotCreate, failed };
    Result run(const std::stop_token& stop) const;
};
