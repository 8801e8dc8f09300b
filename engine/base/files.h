// Finds files along search paths, reads and writes whole files. Any thread may call.
#pragma once

#include <optional>
#include <string>
#include <string_view>
#include <vector>

namespace engine {

// The folders in which relative search paths are looked up, in order, such as "assets" and "build/art".
void setAssetFolders(std::vector<std::string> folders);
std::vector<std::string> assetFolders();

// The folder that the game writes to: an absolute path with a "/" at its end. Setting it creates the folder.
void setWritablePath(std::string folder);
std::string writablePath();

// The folders in which files are looked up, in this order. Setting them clears the cache of found paths.
void setSearchPaths(std::vector<std::string> folders);
std::vector<std::string> searchPaths();

// The full path of `name`, or `name` itself if it is absolute or found nowhere. Caches what it has found, but
// no misses.
std::string fullPath(std::string_view name);
// The path of `name` in each search path that has it, in order: if one file is damaged, the next may serve.
std::vector<std::string> allPaths(std::string_view name);
void forgetFoundPaths();
// A number that grows when asset folders or search paths are set, and with `forgetFoundPaths`: a name may
// then mean another file. Caches of file contents compare the number to know when to read again.
int filesVersion();

bool fileExists(std::string_view name);

// The bytes of a whole file, or nothing when it cannot be read.
std::optional<std::string> readFile(std::string_view name);

// Writes through a temporary file, so that a crash leaves either the old content or the new.
bool writeFile(const std::string& path, std::string_view content);

}  // namespace engine
