// Fetches a newer package of resources and installs it whole or not at all.
//
// The package is downloaded into a folder of its own. Then the next resources are put together beside the
// installed ones, links to the old with the package laid over them and the version last, and the two folders
// change places, in one step where the file system can. Whenever the game is stopped, the next start finds
// the old or the new resources, never a mixture. What was downloaded stays until it is installed, found wrong
// or no longer on offer.
#pragma once

#include <atomic>
#include <cstdint>
#include <functional>
#include <string>
#include <thread>

#include "engine/base/main_queue.h"

enum class ErrorCode { PackageFileError = 0, UpdateFailed = 1, VersionCheckFailed = 2, DiskFull = 3 };

// Hears everything on the main thread.
struct ResourceUpdaterDelegate {
    virtual ~ResourceUpdaterDelegate() = default;
    virtual void onError(ErrorCode) {}
    virtual void onProgress(int /*percent*/, std::uint32_t /*bytes in all*/) {}
    virtual void onSuccess() {}
    virtual void setResourceUpTip(const std::string& /*text*/) {}
};

// What the version service has on offer.
struct ResourcePackage {
    std::string version;
    std::string address;
    std::uint32_t size = 0;
};

class ResourceUpdater {
public:
    explicit ResourceUpdater(ResourceUpdaterDelegate& delegate) : m_delegate(delegate) {}
    // Stops a running update and waits for it.
    ~ResourceUpdater() = default;
    ResourceUpdater(const ResourceUpdater&) = delete;
    ResourceUpdater& operator=(const ResourceUpdater&) = delete;

    // Asks the version service; the answer comes in a later frame. Gives up after 5 s.
    void checkUpdate(std::function<void(bool answered)> finished);
    bool needUpdateResource() const;
    std::uint32_t packageSize() const { return m_package.size; }
    // Downloads and installs on a thread of its own; changes nothing while that runs.
    void update();

    static std::string versionAddress();
    static std::string installedFolder();  // "q9_new_res"
    // What a killed update left half made. If it has put the old folder away, the next one takes its place.
    static void removeLeftovers();
    // Tells how many bytes still fit beside the resources.
    static std::function<std::uint64_t()> freeBytes;

private:
    void run(const ResourcePackage& package, const std::stop_token& stop);
    bool download(const ResourcePackage& package, const std::stop_token& stop);
    bool install(const ResourcePackage& package, const std::stop_token& stop);
    void fail(ErrorCode code);
    void tell(const char* key);

    ResourceUpdaterDelegate& m_delegate;
    engine::PostBox m_reports;
    ResourcePackage m_package;
    std::atomic<bool> m_running = false;
    std::jthread m_worker;
};
