// Unpacks a downloaded zip archive. It accepts only paths inside the target folder, and limits the size.
#pragma once

#include <cstdint>
#include <optional>
#include <stop_token>
#include <string>
#include <vector>

// Returns the paths of the unpacked files, relative to `folder`. An existing file is deleted first, not
// overwritten: other folders may share it by a hard link. Returns nothing if unpacking was stopped or
// failed, as with a damaged archive, a forbidden path or a full disk. Files unpacked by then stay.
std::optional<std::vector<std::string>> uncompress(const std::string& archive, const std::string& folder,
                                                   const std::stop_token& stop = {});

// Returns the unpacked size that the archive states (counting stops at 1 GB); 0 if it isn't complete.
std::uint64_t unpackedSize(const std::string& archive);
