// Asynchronous GET requests, all on one worker thread.
#include "engine/http.h"

#include <curl/curl.h>
#include <strings.h>

#include <memory>
#include <mutex>
#include <thread>
#include <unordered_map>
#include <vector>

#include "engine/base/log.h"
#include "engine/base/main_queue.h"

namespace engine {
namespace {

// A body of exactly 8,388,608 bytes still passes; one byte more ends the transfer.
constexpr std::size_t kLargestBody = 8u << 20;

// A request on its way. Never moved in memory: the transfer library writes into it.
struct Transfer {
    // The key of the request's entry in `waiting()`, and the worker's only link to the receiver
    // and handler.
    int id = 0;
    std::string address;
    long seconds = 0, secondsToConnect = 0;
    HttpAnswer answer;
    // Must start empty: `answerOf` takes a first byte other than zero as a sign that the library
    // left a message.
    char error[CURL_ERROR_SIZE] = "";
};

// Runs on the worker for each piece of a body that arrives. Returning another count than came
// makes the library stop the transfer with an error.
std::size_t collect(char* bytes, std::size_t size, std::size_t count, void* target) {
    auto& body = *static_cast<std::string*>(target);
    // With 8,388,000 bytes held, a piece of 16,384 would make 8,404,384, so it is refused whole
    // and the request fails.
    if (body.size() + size * count > kLargestBody)
        return 0;
    body.append(bytes, size * count);
    return size * count;
}

// Null if the transfer library fails.
CURL* makeRequest(Transfer& transfer) {
    CURL* const request = curl_easy_init();
    if (!request)
        return nullptr;
    // The library keeps only the pointer, here and for the error buffer and the body below, so the
    // transfer must outlive the handle.
    curl_easy_setopt(request, CURLOPT_PRIVATE, &transfer);
    setAddress(request, transfer.address);
    curl_easy_setopt(request, CURLOPT_FORBID_REUSE, 1L);  // requests are rare: connections aren't kept
    curl_easy_setopt(request, CURLOPT_CONNECTTIMEOUT, transfer.secondsToConnect);
    curl_easy_setopt(request, CURLOPT_TIMEOUT, transfer.seconds);
    curl_easy_setopt(request, CURLOPT_ERRORBUFFER, transfer.error);
    curl_easy_setopt(request, CURLOPT_WRITEFUNCTION, collect);
    curl_easy_setopt(request, CURLOPT_WRITEDATA, &transfer.answer.body);
    return request;
}

// Moves the answer out of the transfer, so call it once, and while `request` still exists. A 404
// gives the error "status 404" and keeps its body; without any response the status is 0.
HttpAnswer answerOf(Transfer& transfer, CURL* request, CURLcode result) {
    long status = 0;
    curl_easy_getinfo(request, CURLINFO_RESPONSE_CODE, &status);
    HttpAnswer& answer = transfer.answer;
    answer.status = static_cast<int>(status);
    if (result != CURLE_OK)
        answer.error = *transfer.error ? transfer.error : curl_easy_strerror(result);
    else if (status < 200 || status >= 300)
        answer.error = formatText("status %d", status);
    answer.succeeded = answer.error.empty();
    return std::move(answer);
}

// Receivers and handlers stay on the main thread; the worker refers to them by id.
struct Waiting {
    Ref<Object> receiver;
    std::function<void(const HttpAnswer&)> handler;
};
// Has no lock, so `httpGet` must be called on the main thread, where `deliver` runs too.
std::unordered_map<int, Waiting>& waiting() {
    static auto* map = new std::unordered_map<int, Waiting>;
    return *map;
}

void deliver(int id, const HttpAnswer& answer) {
    const auto found = waiting().find(id);
    if (found == waiting().end())
        return;
    // The entry leaves the map before the handler runs, because the handler may call `httpGet` and
    // so change the map. The local variable holds the receiver until the handler returns.
    const Waiting receiver = std::move(found->second);
    waiting().erase(found);
    receiver.handler(answer);
}

// Runs all requests side by side on one thread, so that a slow server delays no other request.
class Worker {
public:
    Worker() {
        curl_global_init(CURL_GLOBAL_DEFAULT);
        // Must exist before the thread starts, since `run` uses it at once.
        m_transfers = curl_multi_init();
        std::thread([this] { run(); }).detach();
    }
    void add(std::unique_ptr<Transfer> transfer) {
        {
            std::lock_guard guard(m_lock);
            m_new.push_back(std::move(transfer));
        }
        // If the worker isn't waiting at this moment, its next wait ends at once, so a new request
        // isn't left lying.
        curl_multi_wakeup(m_transfers);
    }

private:
    [[noreturn]] void run() {
        for (;;) {
            beginNew();
            int running = 0;
            curl_multi_perform(m_transfers, &running);
            endFinished();
            // Sleeps until a transfer needs attention, `add` wakes it or a second has passed.
            curl_multi_poll(m_transfers, nullptr, 0, 1000, nullptr);
        }
    }
    void beginNew() {
        std::vector<std::unique_ptr<Transfer>> fresh;
        {
            std::lock_guard guard(m_lock);
            // Taking the whole list at once keeps the lock short: `add` needn't wait while
            // requests are made.
            fresh.swap(m_new);
        }
        for (auto& transfer : fresh) {
            CURL* const request = makeRequest(*transfer);
            if (request && curl_multi_add_handle(m_transfers, request) == CURLM_OK) {
                transfer.release();  // `endFinished` takes the transfer back
                continue;
            }
            curl_easy_cleanup(request);
            // The id is copied because the transfer dies with `fresh`.
            runOnMainThread([id = transfer->id] { deliver(id, {.error = "no request could be made"}); });
        }
    }
    void endFinished() {
        int left = 0;
        while (const CURLMsg* const message = curl_multi_info_read(m_transfers, &left)) {
            CURL* const request = message->easy_handle;
            // Read before the handle is removed below, which makes `message` invalid.
            const CURLcode result = message->data.result;
            Transfer* finished = nullptr;
            curl_easy_getinfo(request, CURLINFO_PRIVATE, &finished);
            // Destroyed at the end of this pass, after the cleanup of the handle that points into
            // it.
            const std::unique_ptr<Transfer> transfer(finished);
            runOnMainThread(
                [id = transfer->id, answer = answerOf(*transfer, request, result)] { deliver(id, answer); });
            curl_multi_remove_handle(m_transfers, request);
            curl_easy_cleanup(request);
        }
    }
    CURLM* m_transfers = nullptr;
    std::mutex m_lock;
    std::vector<std::unique_ptr<Transfer>> m_new;
};

}  // namespace

void httpGet(const std::string& address, Object* receiver, std::function<void(const HttpAnswer&)> handler,
             int secondsInAll, int secondsToConnect) {
    static auto* worker = new Worker;  // never destroyed: its thread runs until the process ends
    static int lastId = 0;
    // Entered before the worker learns of the request, so that `deliver` finds it.
    waiting()[++lastId] = {receiver, std::move(handler)};
    auto transfer = std::make_unique<Transfer>();
    transfer->id = lastId;
    transfer->address = address;
    transfer->seconds = secondsInAll;
    transfer->secondsToConnect = secondsToConnect;
    worker->add(std::move(transfer));
}

std::string escapedForAddress(std::string_view text) {
    std::string out;
    for (const char c : text) {
        const bool isPlain = (c >= 'a' && c <= 'z') || (c >= 'A' && c <= 'Z') || (c >= '0' && c <= '9') ||
                             std::string_view("-._~").find(c) != std::string_view::npos;
        // Works byte by byte: "a b/ü" in UTF-8 becomes "a%20b%2F%C3%BC". The cast keeps bytes
        // above 127 from turning negative and printing more than two digits. Since "/" is encoded
        // too, pass parts of an address, not a whole one.
        out += isPlain ? std::string(1, c) : formatText("%%%02X", static_cast<unsigned char>(c));
    }
    return out;
}

void setAddress(void* request, const std::string& address) {
    const bool isSecret = strncasecmp(address.c_str(), "https:", 6) == 0;
    curl_easy_setopt(request, CURLOPT_URL, address.c_str());
    curl_easy_setopt(request, CURLOPT_PROTOCOLS_STR, "http,https");
    curl_easy_setopt(request, CURLOPT_REDIR_PROTOCOLS_STR, isSecret ? "https" : "http,https");
    curl_easy_setopt(request, CURLOPT_FOLLOWLOCATION, 1L);
    curl_easy_setopt(request, CURLOPT_MAXREDIRS, 5L);
    // Keeps the library from using signals for timeouts, which don't suit a process with several
    // threads.
    curl_easy_setopt(request, CURLOPT_NOSIGNAL, 1L);
}

}  // namespace engine
