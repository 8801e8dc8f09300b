// Checks the version, downloads the package and swaps the resource folders.
#include "Classes/screens/login/ResourceUpdater.h"

#include <fcntl.h>
#include <stdio.h>
#include <unistd.h>

#include <algorithm>
#include <filesystem>
#include <limits>

#include "Classes/core/FileHelpers.h"
#include "Classes/core/JsonTexts.h"
#include "Classes/core/PlatformServices.h"
#include "Classes/core/names.h"
#include "Classes/screens/login/PackageArchive.h"
#include "Classes/screens/login/PackageDownload.h"
#include "engine/base/files.h"
#include "engine/base/log.h"
#include "engine/http.h"
#include "share/include/GlobalConfig.h"
#include "share/include/LocaleConfig.h"
#include "share/include/ResVersion.h"

namespace {

constexpr const char* kClientVersion = "2.1.0";
constexpr int kSecondsForVersion = 30, kSecondsToConnect = 5;

constexpr std::uint64_t kFullDisk = 1 << 18;  // less free space than this counts as a full disk

std::string downloadFolder() {
    return writablePath() + "../tmpdir";
}
std::string archiveFile() {
    return downloadFolder() + "/package.zip";
}
std::string nextFolder() {
    return writablePath() + "../q9_next_res";
}
std::string replacedFolder() {
    return writablePath() + "../q9_old_res";
}

// Empties the download folder, unless it was made for this package.
void prepareDownload(const ResourcePackage& package) {
    const std::string folder = downloadFolder(), note = folder + "/package.txt",
                      name = formatText("%s %d", package.version, package.size);
    if (ReadFileData(note) == name)
        return;
    removeFolder(folder);
    createFolder(folder);
    engine::writeFile(note, name);
}

// Copies a folder with hard links, which take no space; where the file system has none, it copies the files.
bool cloneFolder(const std::string& source, const std::string& destination) {
    namespace fs = std::filesystem;
    std::error_code error;
    fs::copy(source, destination, fs::copy_options::recursive | fs::copy_options::create_hard_links, error);
    if (!error)
        return true;
    removeFolder(destination);
    return copyFolderFromAToB(source, destination);
}

// Writes the files to disk before the folder is renamed: after a power cut the new name must not hold
// half-written files.
void syncToDisk(const std::string& folder) {
    const int handle = open(folder.c_str(), O_RDONLY | O_DIRECTORY | O_CLOEXEC);
    if (handle >= 0) {
        syncfs(handle);
        close(handle);
    }
}

// Fails if `to` exists and isn't empty.
bool moveFolder(const std::string& from, const std::string& to) {
    return rename(from.c_str(), to.c_str()) == 0;
}

std::string tip(const char* key) {
    const std::string& text = LocalizedText(key);
    return text.empty() ? " " : text;
}

}  // namespace

std::string ResourceUpdater::installedFolder() {
    return writablePath() + "../q9_new_res";
}

void ResourceUpdater::removeLeftovers() {
    if (std::filesystem::exists(replacedFolder()) && !moveFolder(nextFolder(), installedFolder()))
        moveFolder(replacedFolder(), installedFolder());
    removeFolder(replacedFolder());
    removeFolder(nextFolder());
}

std::function<std::uint64_t()> ResourceUpdater::freeBytes = [] {
    std::error_code error;
    const auto space = std::filesystem::space(writablePath(), error);
    return error ? std::numeric_limits<std::uint64_t>::max() : space.available;
};

// A version too long for a request must be damaged, and is left out: the service then offers the newest
// package.
std::string ResourceUpdater::versionAddress() {
    constexpr std::size_t kLongestVersion = 256;
    const std::string& version = ResVersion::GetInstance()->getResVersion();
    return GlobalConfig::GetInstance()->FindByKey("dynamic_res_url_8") + "p=tollvane" +
           formatText("&p1=%d&v=%s&cg=%s&cv=%s", Get_Q9_STORE(),
                      version.size() > kLongestVersion ? "" : engine::escapedForAddress(version),
                      Get_Q9_Resource_Group(), kClientVersion);
}

void ResourceUpdater::checkUpdate(std::function<void(bool answered)> finished) {
    const std::string address = versionAddress();
    logInfo("resource update url: %s", address);
    httpGet(address, nullptr, m_reports.guard([this, finished](const HttpAnswer& answer) {
        const bool answered = answer.succeeded && answer.status == 200;
        if (answered) {
            using namespace json_texts;
            const nlohmann::json reply = parse(answer.body);
            m_package = {text(member(reply, "ver")), text(member(reply, "file")),
                         static_cast<std::uint32_t>(std::max(0, number(member(reply, "size"))))};
            if (!needUpdateResource())
                removeFolder(downloadFolder());
        }
        finished(answered);
    }),
            kSecondsForVersion, kSecondsToConnect);
}

bool ResourceUpdater::needUpdateResource() const {
    return !m_package.version.empty() && m_package.version != ResVersion::GetInstance()->getResVersion();
}

void ResourceUpdater::update() {
    if (m_running.exchange(true))
        return;
    m_worker = std::jthread([this, package = m_package](const std::stop_token& stop) {
        run(package, stop);
        m_running = false;
    });
}

void ResourceUpdater::fail(ErrorCode code) {
    m_reports.post([this, code] { m_delegate.onError(code); });
}

void ResourceUpdater::showTip(const char* key) {
    m_reports.post([this, key] { m_delegate.setResourceUpTip(tip(key)); });
}

void ResourceUpdater::run(const ResourcePackage& package, const std::stop_token& stop) {
    prepareDownload(package);
    const bool downloaded = download(package, stop), installed = downloaded && install(package, stop);
    const bool isFull = !installed && freeBytes() < kFullDisk;  // asked before the clean-up frees space
    removeLeftovers();
    // A partial download goes on at the next try, but makes room while the disk is full. A complete one that
    // can't be installed is damaged, unless the disk was full or the update was stopped.
    if (installed || (isFull ? !downloaded : downloaded && !stop.stop_requested()))
        removeFolder(downloadFolder());
    if (!installed)
        return fail(isFull ? ErrorCode::DiskFull : ErrorCode::UpdateFailed);
    m_reports.post([this] {
        ResVersion::GetInstance()->LoadResVersionConfig(installedFolder() + "/" + ResVersion::getFileName());
        m_delegate.onSuccess();
    });
}

bool ResourceUpdater::download(const ResourcePackage& package, const std::stop_token& stop) {
    int lastPercent = -1;
    const PackageDownload download{
        package.address, archiveFile(), [&](std::uint64_t received) {
            const int percent =
                package.size ? static_cast<int>(std::min<std::uint64_t>(100, received * 100 / package.size))
                             : 0;
            if (std::exchange(lastPercent, percent) != percent)
                m_reports.post(
                    [this, percent, size = package.size] { m_delegate.onProgress(percent, size); });
        }};
    const PackageDownload::Result result = download.run(stop);
    if (result == PackageDownload::Result::cannotCreate)
        fail(ErrorCode::PackageFileError);
    return result == PackageDownload::Result::done;
}

bool ResourceUpdater::install(const ResourcePackage& package, const std::stop_token& stop) {
    const std::string next = nextFolder(), installed = installedFolder();
    removeLeftovers();
    if (!createFolder(installed) || !cloneFolder(installed, next))
        return false;
    showTip("uncompressPackage");
    if (!uncompress(archiveFile(), next, stop))
        return false;
    showTip("copyResources");
    if (!engine::writeFile(next + "/" + ResVersion::getFileName(), package.version))
        return false;
    syncToDisk(next);
    // If the game is killed between the two renames, `removeLeftovers` does the second one.
    return !stop.stop_requested() && moveFolder(installed, replacedFolder()) && moveFolder(next, installed);
}
