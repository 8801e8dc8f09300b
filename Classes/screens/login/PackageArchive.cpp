// Unpacks a zip archive, entry by entry.
#include "Classes/screens/login/PackageArchive.h"

#include <minizip/unzip.h>
#include <unistd.h>

#include <array>
#include <cstdint>
#include <cstdio>
#include <memory>

#include "Classes/core/FileHelpers.h"
#include "engine/base/log.h"

namespace {

// Walks through the entries of a zip and writes each below the target folder. `uncompress` opens
// and closes the archive; `unpackAll` checks an entry's name before touching the disk, clears the
// way, creates the folders and hands files to `unpackFile`. One budget of 1 GiB is passed on from
// file to file, and counts the bytes really unpacked, not the sizes the archive states. The first
// failure ends the walk.
constexpr std::uint64_t kMostBytes = 1ull << 30;
constexpr std::size_t kLongestName = 512, kPiece = 65536;

// Returns how many of the `allowed` bytes are left; negative if the entry is damaged, too large or can't be
// written.
std::int64_t unpackFile(unzFile zip, const std::string& path, std::int64_t allowed) {
    if (unzOpenCurrentFile(zip) != UNZ_OK)
        return -1;
    removeFolder(path);  // an old file or a folder may have this name
    const std::unique_ptr<std::FILE, int (*)(std::FILE*)> file(
        std::fopen(path.c_str(), "wb"), [](std::FILE* open) { return open ? std::fclose(open) : 0; });
    std::array<char, kPiece> piece;
    int read = file ? 1 : -1;
    // With 100 bytes allowed and a piece of 120, the budget falls to -20 and the loop ends while
    // `read` is still positive, which counts as a failure. Exactly 100 bytes leave 0, and the next
    // read finds the end.
    while (read > 0 && allowed >= 0) {
        read = unzReadCurrentFile(zip, piece.data(), piece.size());
        if (read > 0 && std::fwrite(piece.data(), 1, static_cast<std::size_t>(read), file.get()) !=
                            static_cast<std::size_t>(read))
            read = -1;
        allowed -= read;
    }
    const bool whole = unzCloseCurrentFile(zip) == UNZ_OK;  // fails if the checksum is wrong
    // `read` is tested first: it is -1 if the file couldn't be opened, and then `fflush` must not
    // be reached. The flush reveals a full disk while the failure can still be returned.
    return read == 0 && whole && std::fflush(file.get()) == 0 ? allowed : -1;
}

// Deletes files that stand where the new package has a folder.
void removeBlockingFiles(const std::string& folder, const std::string& name) {
    // For `a/b/c.png` this tries `a` and `a/b`. Folders stay, as `unlink` doesn't remove them.
    for (std::size_t end = name.find('/'); end != std::string::npos; end = name.find('/', end + 1))
        unlink((folder + "/" + name.substr(0, end)).c_str());
}

bool unpackAll(unzFile zip, const std::string& folder, const std::stop_token& stop) {
    unz_global_info64 info{};
    if (unzGetGlobalInfo64(zip, &info) != UNZ_OK)
        return false;
    std::int64_t allowed = kMostBytes;
    for (std::uint64_t i = 0; i < info.number_entry; ++i) {
        // Opening the archive already selects the first entry, so only later ones need the step. A
        // stop takes effect between entries, not within one.
        if (stop.stop_requested() || (i > 0 && unzGoToNextFile(zip) != UNZ_OK))
            return false;
        unz_file_info64 entry{};
        std::array<char, kLongestName> buffer{};
        if (unzGetCurrentFileInfo64(zip, &entry, buffer.data(), buffer.size(), nullptr, 0, nullptr, 0) !=
                UNZ_OK ||
            entry.size_filename >= kLongestName)
            return false;
        const std::string name(buffer.data(), entry.size_filename);
        const bool isFolder = name.ends_with('/');
        // A zero byte would end the path early for the C file functions, which would then use
        // another path than the one checked. The test has to come before `removeBlockingFiles`,
        // which deletes.
        if (name.find('\0') != std::string::npos || name.find('\\') != std::string::npos ||
            !isPathInside(name))
            return false;
        removeBlockingFiles(folder, name);
        if (!createAllSubFoldersOfFile(folder, name, !isFolder))
            return false;
        if (isFolder)
            continue;
        if ((allowed = unpackFile(zip, folder + "/" + name, allowed)) < 0)
            return false;
    }
    return true;
}

}  // namespace

bool uncompress(const std::string& archive, const std::string& folder, const std::stop_token& stop) {
    const unzFile zip = unzOpen64(archive.c_str());
    const bool unpacked = zip && unpackAll(zip, folder, stop);
    if (zip)
        unzClose(zip);
    if (!unpacked)
        engine::logWarning(
            "the resource package isn't installed: it is damaged, too large or has a forbidden path");
    return unpacked;
}
