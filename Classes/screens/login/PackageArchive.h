// Unpacks a downloaded zip archive. It accepts only paths inside the target folder, and limits the size.
#pragma once

#include <stop_token>
#include <string>

// Unpacks all files. Existing ones are deleted first, not overwritten: other folders may share them by hard
// links. Returns false if unpacking was stopped or failed, as with a damaged archive, a forbidden path or a
// full disk. Files unpacked by then stay.
bool uncompress(const std::string& archive, const std::string& folder, const std::stop_token& stop);
