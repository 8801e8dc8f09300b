// Version check, download, and the exchange of the resource folders.
#include "Classes/screens/login/ResourceUpdater.h"

#include <fcntl.h>
#include <stdio.h>
#include <unistd.h>

#include "Classes/core/FileHelpers.h"
#include "Classes/core/JsonTexts.h"
#include "Classes/core/PlatformServices.h"
#include "Classes/core/names.h"
#include "Classes/screens/login/PackageArchive.h"
#include "Classes/screens/login/PackageDownload.h"
#include "engine/base/files.h"
#include "engine/base/log.h"
#include "engine/base/main_queue.h"
#include "engine/http.h"
#include "share/include/GlobalConfig.h"
#include "share/include/LocaleConfig.h"
#include "share/include/ResVersion.h"

namespace {

constexpr const char* kClientVersion = "2.1.0";
constexpr int kSecondsForVersion = 5;

std::string downloadFolder() {
    return writablePath() + "../tmpdir";
}
std::string nextFolder() {
    return writablePath() + "../q9_next_res";
}

// What is in the folders must be on the disk before their names say that it is.
void writeThrough(const std::string& folder) {
    const int handle = open(folder.c_str(), O_RDONLY | O_DIRECTORY | O_CLOEXEC);
    if (handle >= 0) {
        syncfs(handle);
        close(handle);
    }
}

bool exchange(const std::string& a, const std::string& b) {
    return renameat2(AT_FDCWD, a.c_str(), AT_FDCWD, b.c_str(), RENAME_EXCHANGE) == 0;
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
    removeFolder(nextFolder());
    removeFolder(downloadFolder());
}

std::string ResourceUpdater::versionAddress() {
    return GlobalConfig::GetInstance()->FindByKey("dynamic_res_url_8") + "p=tollvane" +
           formatText("&p1=%d&v=%s&cg=%s&cv=%s", Get_Q9_STORE(), ResVersion::GetInstance()->getResVersion(),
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
        }
        finished(answered);
    }),
            kSecondsForVersion);
}

bool ResourceUpdater::needUpdateResource() const {
    return !m_package.version.empty() && m_package.version != ResVersion::GetInstance()->getResVersion();
}

void ResourceUpdater::update() {
    if (m_running.exchange(true))
        return;
    m_worker = std::jthread([this, package = m_package](const std::stop_token& stop) {
        install(package, stop);
        m_running = false;
    });
}

void ResourceUpdater::install(const ResourcePackage& package, const std::stop_token& stop) {
    const auto failed = [this](ErrorCode code) {
        m_reports.post([this, code] { m_delegate.onError(code); });
    };
    const auto tell = [this](const char* key) {
        m_reports.post([this, key] { m_delegate.setResourceUpTip(tip(key)); });
    };

    const std::string folder = downloadFolder(), archive = folder + "/package.zip",
                      content = folder + "/content";
    removeFolder(folder);
    createFolder(folder);
    int told = -1;
    const PackageDownload download{
        package.address, archive, [&](std::uint64_t received) {
            const int percent =
                package.size ? static_cast<int>(std::min<std::uint64_t>(100, received * 100 / package.size))
                             : 0;
            if (std::exchange(told, percent) != percent)
                m_reports.post(
                    [this, percent, size = package.size] { m_delegate.onProgress(percent, size); });
        }};
    switch (download.run(stop)) {
        case PackageDownload::Result::done:
            break;
        case PackageDownload::Result::cannotCreate:
            failed(ErrorCode::PackageFileError);
            [[fallthrough]];
        case PackageDownload::Result::failed:
            return failed(ErrorCode::UpdateFailed);
    }

    tell("uncompressPackage");
    if (!createFolder(content) || !uncompress(archive, content, stop))
        return failed(ErrorCode::UpdateFailed);

    tell("copyResources");
    const std::string next = nextFolder(), installed = installedFolder();
    removeFolder(next);
    const bool together = createFolder(installed) && copyFolderFromAToB(installed, next) &&
                          copyFolderFromAToB(content, next) &&
                          engine::writeFile(next + "/" + ResVersion::getFileName(), package.version);
    if (together)
        writeThrough(next);
    if (!together || stop.stop_requested() || !exchange(next, installed)) {
        removeFolder(next);
        return failed(ErrorCode::UpdateFailed);
    }
    removeFolder(next);
    removeFolder(folder);
    m_reports.post([this] {
        ResVersion::GetInstance()->LoadResVersionConfig(installedFolder() + "/" + ResVersion::getFileName());
        m_delegate.onSuccess();
    });
}
