// Folders and files of the device.
#include "Classes/core/FileHelpers.h"

#include <filesystem>
#include <fstream>
#include <system_error>

#include "Classes/net/GiftCodeService.h"
#include "engine/base/files.h"

namespace fs = std::filesystem;

// Passes error codes to the filesystem library, so that a failed call shows in a result and
// doesn't throw. Copying a folder works recursively: a folder is created and its entries are
// visited, anything else is copied as a file. Listed names carry a leading slash, so callers
// append them directly to a folder's path, which should have no slash at its end.
bool createFolder(const std::string& path) {
    std::error_code error;
    fs::create_directory(path, error);
    // Asks for the folder itself, because `create_directory` also returns false when the folder
    // already exists.
    return fs::is_directory(path, error);
}

void removeFolder(const std::string& path) {
    std::error_code error;
    fs::remove_all(path, error);
}

bool isPathInside(const std::string& relative) {
    const fs::path path(relative);
    // Joining an absolute path would discard the base folder altogether.
    if (relative.empty() || path.is_absolute())
        return false;
    // Compares whole parts: "a..b/c" passes, but "a/../b" is refused although it would end inside.
    for (const fs::path& part : path)
        if (part == "..")
            return false;
    return true;
}

bool createAllSubFoldersOfFile(const std::string& base, const std::string& relative, bool isFile) {
    if (!isPathInside(relative))
        return false;
    std::error_code error;
    const fs::path whole = fs::path(base) / relative;
    // For a file the last part is left out, so "a/b.txt" creates only "a". Folders that exist
    // already are no error.
    fs::create_directories(isFile ? whole.parent_path() : whole, error);
    return !error;
}

namespace {

std::vector<std::string> namesIn(const std::string& folder, std::error_code& error) {
    std::vector<std::string> names;
    const fs::directory_iterator end;
    // `increment` reports through `error`, where `++` would throw. After an error the names found
    // so far are returned.
    for (fs::directory_iterator entry(folder, error); !error && entry != end; entry.increment(error))
        names.push_back("/" + entry->path().filename().string());
    return names;
}

}  // namespace

void getAllSubFolders(const std::string& folder, std::vector<std::string>& found) {
    std::error_code error;
    // The whole path is searched, so a folder below a ".bundle" folder is left out too.
    if (folder.find(".bundle") != std::string::npos || !fs::is_directory(folder, error))
        return;
    found.push_back(folder);
    for (const std::string& name : namesIn(folder, error))
        getAllSubFolders(folder + name, found);
}

bool copyFolderFromAToB(const std::string& source, const std::string& destination) {
    if (source.empty() || destination.empty())
        return false;
    // Must come before any copying: opening the destination truncates it, which would empty a file
    // copied onto itself.
    if (source == destination)
        return true;
    std::error_code error;
    if (!fs::is_directory(source, error))
        return copyDataFromAToB(source, destination);
    if (!createFolder(destination))
        return false;
    // Stops at the first failure and leaves what was already copied in the destination.
    for (const std::string& name : namesIn(source, error))
        if (!copyFolderFromAToB(source + name, destination + name))
            return false;
    return !error;
}

bool copyDataFromAToB(const std::string& source, const std::string& destination) {
    std::ifstream in(source, std::ios::binary);
    if (!in || !isFileExist(source))
        return false;
    std::ofstream out(destination, std::ios::binary | std::ios::trunc);
    // Inserting an empty buffer sets the fail bit of `out`, so without this test copying an empty
    // file would count as a failure.
    if (in.peek() != std::ifstream::traits_type::eof())
        out << in.rdbuf();
    // Closing writes out what is still buffered, so a full disk shows in `out.fail()` below.
    out.close();
    return !in.bad() && !out.fail();
}

std::string ReadFileData(const std::string& path) {
    if (!isFileExist(path))  // reading a folder throws
        return "";
    std::ifstream in(path, std::ios::binary);
    return {std::istreambuf_iterator<char>(in), std::istreambuf_iterator<char>()};
}

bool isFileExist(const std::string& path) {
    std::error_code error;
    // The folder test is needed because some platforms let a stream open a folder. A file that
    // can't be opened for reading counts as missing.
    return !path.empty() && !fs::is_directory(path, error) && std::ifstream(path).good();
}

bool isResourceFileExist(const std::string& name) {
    return engine::fileExists(name);
}

std::string fileMd5(const std::string& path) {
    // An empty file still has a digest, so only an unreadable one gives an empty text.
    return isFileExist(path) ? md5Digits(ReadFileData(path)) : "";
}
