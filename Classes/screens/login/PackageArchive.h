// Unpacks a package that came from outside: names must stay inside the folder, and its size has limits.
#pragma once

#include <stop_token>
#include <string>

// False when anything is wrong with the archive; what was unpacked by then stays.
bool uncompress(const std::string& archive, const std::string& folder, const std::stop_token& stop = {});
