// Finds files along the search paths, reads and writes them.
#include "engine/base/files.h"

#include <unistd.h>

#include <algorithm>
#include <atomic>
#include <cerrno>
#include <cstdio>
#include <filesystem>
#include <memory>
#include <mutex>
#include <system_error>
#include <unordered_map>

namespace engine {
namespace {

namespace fs = std::filesystem;

// Turns names into paths by trying the search paths in order, and for relative ones each asset
// folder. Hits are cached, and `fileExists` and `readFile` go through the same lookup, while
// `writeFile` takes its path as given. One mutex guards the folders and the cache. New asset
// folders or search paths empty the cache and raise the version, which is atomic and read without
// the lock.
struct TextHash {
    using is_transparent = void;
    std::size_t operator()(std::string_view text) const { return std::hash<std::string_view>{}(text); }
};

struct FileState {
    std::mutex lock;
    std::vector<std::string> assets = {"./"};
    std::string writable;
    std::vector<std::string> search = {""};
    // The hash and `std::equal_to<>` both accept a `string_view`, so `find` needs no temporary
    // string.
    std::unordered_map<std::string, std::string, TextHash, std::equal_to<>> found;
    std::atomic<int> version = 1;

    // The caller must hold `lock`.
    void forgetFound() {
        found.clear();
        ++version;
    }
};
FileState& state() {
    static auto* instance = new FileState;
    return *instance;
}

std::string withSlash(std::string folder) {
    // An empty folder stays empty; a slash would turn it into the root folder.
    if (!folder.empty() && folder.back() != '/')
        folder += '/';
    return folder;
}

bool isFile(const std::string& path) {
    // With an error code the check doesn't throw: a path that can't be examined counts as no file.
    std::error_code error;
    return fs::is_regular_file(path, error);
}

struct CloseFile {
    void operator()(std::FILE* file) const { std::fclose(file); }
};
using FileHandle = std::unique_ptr<std::FILE, CloseFile>;

// Where `name` lies below one search path, or an empty text.
std::string findBelow(const std::string& searchPath, std::string_view name) {
    // The callers hold the lock and pass a name that isn't empty, so `front` below has a character
    // to read. "art" and "a.png" give "art/a.png", which is then looked for as "./art/a.png" in
    // the default asset folder.
    const std::string below = withSlash(searchPath).append(name);
    if (below.front() == '/')
        return isFile(below) ? below : "";
    for (const std::string& folder : state().assets)
        if (std::string path = folder + below; isFile(path))
            return path;
    return "";
}

}  // namespace

void setAssetFolders(std::vector<std::string> folders) {
    for (std::string& folder : folders)
        folder = withSlash(std::move(folder));
    std::lock_guard guard(state().lock);
    state().assets = std::move(folders);
    state().forgetFound();
}

std::vector<std::string> assetFolders() {
    std::lock_guard guard(state().lock);
    return state().assets;
}

void setWritablePath(std::string folder) {
    std::error_code error;
    fs::create_directories(folder, error);
    std::lock_guard guard(state().lock);
    state().writable = withSlash(fs::absolute(folder, error).string());
}

std::string writablePath() {
    std::lock_guard guard(state().lock);
    return state().writable;
}

void setSearchPaths(std::vector<std::string> folders) {
    std::lock_guard guard(state().lock);
    state().search = std::move(folders);
    state().forgetFound();
}

std::vector<std::string> searchPaths() {
    std::lock_guard guard(state().lock);
    return state().search;
}

std::string fullPath(std::string_view name) {
    if (name.empty() || name.front() == '/')
        return std::string(name);
    std::lock_guard guard(state().lock);
    if (const auto known = state().found.find(name); known != state().found.end())
        return known->second;
    for (const std::string& folder : state().search) {
        if (std::string path = findBelow(folder, name); !path.empty()) {
            // A hit stands until the cache is emptied, even if a file of that name appears in an
            // earlier search path meanwhile.
            state().found.emplace(name, path);
            return path;
        }
    }
    return std::string(name);
}

std::vector<std::string> allPaths(std::string_view name) {
    std::vector<std::string> paths;
    if (name.empty() || name.front() == '/')
        return paths;
    std::lock_guard guard(state().lock);
    // Two search paths may lead to the same file, for instance if a folder is listed twice. It is
    // kept once, at its first place.
    for (const std::string& folder : state().search)
        if (std::string path = findBelow(folder, name);
            !path.empty() && std::ranges::find(paths, path) == paths.end())
            paths.push_back(std::move(path));
    return paths;
}

void forgetFoundPaths() {
    std::lock_guard guard(state().lock);
    state().forgetFound();
}

int filesVersion() {
    return state().version;
}

bool fileExists(std::string_view name) {
    return isFile(fullPath(name));
}

std::optional<std::string> readFile(std::string_view name) {
    const std::string path = fullPath(name);
    // Keeps out folders, which `fopen` can open for reading on Linux.
    if (!isFile(path))
        return std::nullopt;
    const FileHandle file(std::fopen(path.c_str(), "rb"));
    if (!file)
        return std::nullopt;
    std::error_code error;
    const auto expected = fs::file_size(path, error);
    std::string content;
    // If the size is unknown, this starts with nothing and the loop below reads the whole file.
    content.resize(error ? 0 : expected);
    std::size_t size = std::fread(content.data(), 1, content.size(), file.get());
    content.resize(size);
    char more[4096];  // the file may have grown, or its size be unknown
    while ((size = std::fread(more, 1, sizeof more, file.get())) > 0)
        content.append(more, size);
    // A read error also ends the loop, so without this check a part of the file would pass for all
    // of it.
    if (std::ferror(file.get()))
        return std::nullopt;
    return content;
}

bool writeFile(const std::string& path, std::string_view content) {
    // In the same folder as the target, so the rename stays within one file system and replaces
    // the old file in a single step.
    const std::string fresh = path + ".new";
    FileHandle file(std::fopen(fresh.c_str(), "wb"));
    if (!file)
        return false;
    bool written = std::fwrite(content.data(), 1, content.size(), file.get()) == content.size();
    // `written` stands last in these lines so that each step runs even after a failure; the file
    // must be closed in any case.
    written = std::fflush(file.get()) == 0 && written;
    // The data must reach the disk before the rename, or a power cut could leave the new name on
    // incomplete content.
    written = ::fsync(::fileno(file.get())) == 0 && written;
    // `release` gives up the handle, so its destructor doesn't close the file a second time.
    written = std::fclose(file.release()) == 0 && written;
    if (written && std::rename(fresh.c_str(), path.c_str()) == 0)
        return true;
    std::remove(fresh.c_str());
    return false;
}

}  // namespace engine
