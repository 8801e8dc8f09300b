// Unpacks a downloaded zip archive. It accepts only paths inside the folder, and limits the size.
#pragma once

#include <cstdint>
#include <optional>
#include <stop_token>
#include <string>
#include <vector>

// Returns the paths of the unpacked files, relative to `folder`. An existing file is deleted first, not
// overwritten: other folders may share it by a hard link. Returns nothing if unpacking was stopped or
// failed: the archive is damaged, too large or has a forbidden path. What was unpacked by then stays.
std::optional<std::vector<std::string>> uncompress(const std::string& archive, const std::string& folder,
                                                   const std::stop_token& stop = {});

// Returns the size of all files as the archive states it; 0 if it isn't an archive.
std::uint64_t unpackedSize(const std::string& archive);
