// Downloads a newer package of resources and installs it completely or not at all.
//
// The package is downloaded into a folder of its own. Then a new resource folder is made beside the installed
// one: hard links to the old files, the package's files over them, and the version last. Finally the old
// folder is moved away and the new one takes its name. So whenever the game is killed, the next start finds
// either the old or the new resources, never a mixture. A partial download is kept until it is no longer
// offered or the disk is full.
#pragma once

#include <atomic>
#include <cstdint>
#include <functional>
#include <string>
#include <thread>

#include "engine/base/main_queue.h"

enum class ErrorCode { PackageFileError = 0, UpdateFailed = 1, VersionCheckFailed = 2, DiskFull = 3 };

// All functions are called on the main thread.
struct ResourceUpdaterDelegate {
    virtual ~ResourceUpdaterDelegate() = default;
    virtual void onError(ErrorCode) {}
    virtual void onProgress(int /*percent*/, std::uint32_t /*bytes in all*/) {}
    virtual void onSuccess() {}
    virtual void setResourceUpTip(const std::string& /*text*/) {}
};

// The package that the version service offers.
struct ResourcePackage {
    std::string version;
    std::string address;
    std::uint32_t size = 0;
};

class ResourceUpdater {
public:
    explicit ResourceUpdater(ResourceUpdaterDelegate& delegate) : m_delegate(delegate) {}
    // Stops a running update and waits for its thread.
    ~ResourceUpdater() = default;
    ResourceUpdater(const ResourceUpdater&) = delete;
    ResourceUpdater& operator=(const ResourceUpdater&) = delete;

    // Asks the version service. `finished` is called in a later frame.
    void checkUpdate(std::function<void(bool answered)> finished);
    bool needUpdateResource() const;
    std::uint32_t packageSize() const { return m_package.size; }
    // Downloads and installs on a thread of its own. Does nothing while an update is running.
    void update();

    static std::string versionAddress();
    static std::string installedFolder();
    // Cleans up after an update that was killed. If the old folder was moved away, but the new one hasn't
    // taken its place yet, that is done now.
    static void removeLeftovers();
    // Returns the free space on the disk that holds the resources, in bytes. Tests replace it.
    static std::function<std::uint64_t()> freeBytes;

private:
    void run(const ResourcePackage& package, const std::stop_token& stop);
    bool download(const ResourcePackage& package, const std::stop_token& stop);
    bool install(const ResourcePackage& package, const std::stop_token& stop);
    void fail(ErrorCode code);
    void showTip(const char* key);

    ResourceUpdaterDelegate& m_delegate;
    engine::PostBox m_reports;
    ResourcePackage m_package;
    std::atomic<bool> m_running = false;
    std::jthread m_worker;
};
