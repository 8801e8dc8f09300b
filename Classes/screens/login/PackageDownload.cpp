// Downloads a file, and resumes broken transfers.
#include "Classes/screens/login/PackageDownload.h"

#include <curl/curl.h>
#include <unistd.h>

#include <chrono>
#include <condition_variable>
#include <cstdio>
#include <filesystem>
#include <memory>
#include <mutex>
#include <string_view>

#include "engine/base/log.h"
#include "engine/http.h"

namespace {

// Fetches one file with a curl handle in repeated attempts, each adding to what is already on
// disk. `run` sets up the handle and loops, `attempt` continues at the file's current size and
// judges the outcome, and curl calls `writeBytes` and `reportProgress` during the transfer.
// Progress is remembered only by the file itself, so a later `run` can carry on from it. The loop
// ends on success, a hopeless error, a stop, or too long a time without growth.
constexpr long kSecondsToConnect = 5, kStalledSeconds = 15, kSlowestBytes = 64;
constexpr std::chrono::seconds kGiveUpAfter{20};  // without new data; a phone changes networks in less time
constexpr std::chrono::milliseconds kPause{700};

struct Transfer {
    const PackageDownload& download;
    const std::stop_token& stop;
    std::FILE* file;
    CURL* request;
    std::uint64_t offset;  // position in the file where the transfer began
    std::uint64_t received = 0;
    bool begun = false;
};

std::size_t writeBytes(char* bytes, std::size_t size, std::size_t count, void* target) {
    auto& transfer = *static_cast<Transfer*>(target);
    // The content type is looked at once, when the first bytes arrive. Returning 0 makes curl fail
    // with a write error, which `attempt` counts as hopeless, and nothing of the page gets into
    // the file.
    if (!std::exchange(transfer.begun, true)) {
        const char* type = nullptr;
        curl_easy_getinfo(transfer.request, CURLINFO_CONTENT_TYPE, &type);
        if (type && std::string_view(type).starts_with("text/html"))
            return 0;  // a public network's login page
    }
    const std::size_t written = std::fwrite(bytes, 1, size * count, transfer.file);
    transfer.received += written;
    return written;
}

int reportProgress(void* target, curl_off_t, curl_off_t, curl_off_t, curl_off_t) {
    auto& transfer = *static_cast<Transfer*>(target);
    // The offset is added so that a resumed download goes on at its old percentage instead of
    // starting from zero. A result other than 0 makes curl abort the transfer.
    transfer.download.progress(transfer.offset + transfer.received);
    return transfer.stop.stop_requested() ? 1 : 0;
}

std::uint64_t sizeOf(const std::string& file) {
    std::error_code error;
    const auto size = std::filesystem::file_size(file, error);
    return error ? 0 : size;
}

struct Attempt {
    bool done = false, hopeless = false;
};

Attempt attempt(const PackageDownload& download, const std::stop_token& stop, CURL* request) {
    const std::uint64_t offset = sizeOf(download.file);
    std::FILE* const file = std::fopen(download.file.c_str(), "ab");
    if (!file)
        return {.hopeless = true};
    Transfer transfer{download, stop, file, request, offset};
    // These pointers must be set anew for each attempt: the handle outlives `transfer`, which ends
    // with this function.
    curl_easy_setopt(request, CURLOPT_WRITEDATA, &transfer);
    curl_easy_setopt(request, CURLOPT_XFERINFODATA, &transfer);
    curl_easy_setopt(request, CURLOPT_RESUME_FROM_LARGE, static_cast<curl_off_t>(offset));
    const CURLcode result = curl_easy_perform(request);
    if (result == CURLE_RANGE_ERROR) {  // the server can't resume: the next attempt begins anew
        const bool isEmptied = ftruncate(fileno(file), 0) == 0;
        return {.hopeless = std::fclose(file) != 0 || !isEmptied};
    }
    const bool written = std::fclose(file) == 0;
    long status = 0;
    curl_easy_getinfo(request, CURLINFO_RESPONSE_CODE, &status);
    // Status 416: the server has no bytes after the offset, so the file counts as complete.
    if ((result == CURLE_OK && written) || (status == 416 && offset > 0))
        return {.done = true};
    engine::logWarning("the package transfer stopped after %d bytes: %s", transfer.offset + transfer.received,
                       curl_easy_strerror(result));
    // A 404 is final, while a 503 may pass and is tried again. Failed writes are final too, since
    // another attempt would meet the same disk.
    const bool refused = result == CURLE_HTTP_RETURNED_ERROR && status < 500;
    return {.hopeless =
                refused || !written || result == CURLE_WRITE_ERROR || result == CURLE_UNSUPPORTED_PROTOCOL};
}

void pause(const std::stop_token& stop) {
    std::mutex lock;
    std::condition_variable_any wake;
    std::unique_lock guard(lock);
    // The predicate stays false, so a spurious wake-up doesn't shorten the pause; a requested stop
    // ends it at once.
    wake.wait_for(guard, stop, kPause, [] { return false; });
}

}  // namespace

PackageDownload::Result PackageDownload::run(const std::stop_token& stop) const {
    // Append mode creates a missing file but keeps the bytes of an earlier run.
    std::FILE* const begun = std::fopen(file.c_str(), "ab");
    if (!begun)
        return Result::cannotCreate;
    std::fclose(begun);
    const std::unique_ptr<CURL, decltype(&curl_easy_cleanup)> request(curl_easy_init(), curl_easy_cleanup);
    if (!request)
        return Result::failed;
    engine::setAddress(request.get(), address);
    // A status of 400 or more then ends the attempt without its error page being appended to the
    // package.
    curl_easy_setopt(request.get(), CURLOPT_FAILONERROR, 1L);
    curl_easy_setopt(request.get(), CURLOPT_CONNECTTIMEOUT, kSecondsToConnect);
    curl_easy_setopt(request.get(), CURLOPT_LOW_SPEED_TIME, kStalledSeconds);
    curl_easy_setopt(request.get(), CURLOPT_LOW_SPEED_LIMIT, kSlowestBytes);
    curl_easy_setopt(request.get(), CURLOPT_WRITEFUNCTION, writeBytes);
    curl_easy_setopt(request.get(), CURLOPT_XFERINFOFUNCTION, reportProgress);
    // curl calls `reportProgress` only with this set to 0; otherwise a stop would go unnoticed
    // during a transfer.
    curl_easy_setopt(request.get(), CURLOPT_NOPROGRESS, 0L);

    using Clock = std::chrono::steady_clock;
    // Only bytes after these count as new: without resuming, a download could break off at the same place
    // forever.
    std::uint64_t longest = sizeOf(file);
    // If each attempt gives up connecting after 5 seconds, they start at about 0, 5.7, 11.4 and
    // 17.1 seconds, and none follows. The limit is tested between attempts, so it doesn't cut off
    // a running transfer.
    for (auto grown = Clock::now(); Clock::now() - grown < kGiveUpAfter && !stop.stop_requested();) {
        const Attempt result = attempt(*this, stop, request.get());
        if (result.done)
            return Result::done;
        if (result.hopeless)
            return Result::failed;
        // After a restart from zero, a file that had reached 40 MB has to pass 40 MB again before
        // the time is extended.
        if (const std::uint64_t size = sizeOf(file); size > longest) {
            longest = size;
            grown = Clock::now();
        }
        pause(stop);
    }
    return Result::failed;
}
