// Downloads one large file. It resumes a broken transfer, even one of an earlier run of the game.
#pragma once

#include <cstdint>
#include <functional>
#include <stop_token>
#include <string>

struct PackageDownload {
    std::string address;  // http or https
    std::string file;     // bytes that the file already has aren't fetched again
    std::function<void(std::uint64_t received)> progress;
    std::function<bool()> hasRoom;  // asked before each write; false ends the transfer

    enum class Result { done, cannotCreate, failed };
    Result run(const std::stop_token& stop) const;
};
