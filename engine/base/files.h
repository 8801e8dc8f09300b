// Whole files along the search paths. Any thread may call; everything here is locked.
#pragma once

#include <optional>
#include <string>
#include <string_view>
#include <vector>

namespace engine {

// The folders that relative search paths hang below: what is written by hand, what is generated.
void setAssetFolders(std::vector<std::string> folders);
std::vector<std::string> assetFolders();

// Where the game keeps its own files: absolute, with a "/" at its end. Made when it does not exist.
void setWritablePath(std::string folder);
std::string writablePath();

// The first folder that holds a name wins; duplicates are allowed. Setting the list empties the cache.
void setSearchPaths(std::vector<std::string> folders);
std::vector<std::string> searchPaths();

// The full path of `name`; a name that starts with "/" and one that is found nowhere come back unchanged.
// Found paths are remembered, misses never.
std::string fullPath(std::string_view name);
// Every file of that name, the one that counts first: where it cannot be used, the next one may be.
std::vector<std::string> allPaths(std::string_view name);
void forgetFoundPaths();
// Another number whenever one of the calls above says that other files may lie behind the names. Who keeps
// what he read reads it again then.
int filesVersion();

bool fileExists(std::string_view name);

// The bytes of a whole file, or nothing when it cannot be read.
std::optional<std::string> readFile(std::string_view name);

// Writes a whole file by way of a temporary one, so that a crash leaves the old content or the new.
bool writeFile(const std::string& path, std::string_view content);

}  // namespace engine
