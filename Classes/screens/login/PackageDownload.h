// Downloads one large file, going on where a broken transfer stopped, even one of an earlier run.
#pragma once

#include <cstdint>
#include <functional>
#include <stop_token>
#include <string>

struct PackageDownload {
    std::string address;  // http or https
    std::string file;     // what it holds already counts
    std::function<void(std::uint64_t received)> progress;
    std::function<bool()> hasRoom;  // asked before every piece: the transfer ends where there is none left

    enum class Result { done, cannotCreate, failed };
    Result run(const std::stop_token& stop) const;
};
