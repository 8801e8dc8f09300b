// Unpacks a package that came from outside: names must stay inside the folder, and its size has limits.
#pragma once

#include <cstdint>
#include <optional>
#include <stop_token>
#include <string>
#include <vector>

// The files it held, as paths below the folder. Files of the same name are replaced, not written into: they
// may have links elsewhere. Nothing when anything is wrong with the archive; what was unpacked by then stays.
std::optional<std::vector<std::string>> uncompress(const std::string& archive, const std::string& folder,
                                                   const std::stop_token& stop = {});

// The room that its files want, as it says itself; 0 for what is no archive.
std::uint64_t unpackedSize(const std::string& archive);
