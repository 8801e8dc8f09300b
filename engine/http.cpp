// Asynchronous GET requests on one worker thread.
#include "engine/http.h"

#include <curl/curl.h>

#include <condition_variable>
#include <deque>
#include <memory>
#include <mutex>
#include <thread>
#include <unordered_map>

#include "engine/base/log.h"
#include "engine/base/main_queue.h"

namespace engine {
namespace {

constexpr std::size_t kLargestBody = 8u << 20;
constexpr long kSecondsToConnect = 10;

struct Order {
    int id = 0;
    std::string address;
    long seconds = 0;
};

std::size_t collect(char* bytes, std::size_t size, std::size_t count, void* target) {
    auto& body = *static_cast<std::string*>(target);
    if (body.size() + size * count > kLargestBody)
        return 0;
    body.append(bytes, size * count);
    return size * count;
}

HttpAnswer fetch(const std::string& address, long secondsInAll) {
    HttpAnswer answer;
    const std::unique_ptr<CURL, decltype(&curl_easy_cleanup)> request(curl_easy_init(), curl_easy_cleanup);
    if (!request) {
        answer.error = "no request could be made";
        return answer;
    }
    char error[CURL_ERROR_SIZE] = "";
    curl_easy_setopt(request.get(), CURLOPT_URL, address.c_str());
    curl_easy_setopt(request.get(), CURLOPT_PROTOCOLS_STR, "http,https");
    curl_easy_setopt(request.get(), CURLOPT_REDIR_PROTOCOLS_STR, "http,https");
    curl_easy_setopt(request.get(), CURLOPT_FOLLOWLOCATION, 1L);
    curl_easy_setopt(request.get(), CURLOPT_MAXREDIRS, 5L);
    curl_easy_setopt(request.get(), CURLOPT_NOSIGNAL, 1L);
    curl_easy_setopt(request.get(), CURLOPT_CONNECTTIMEOUT, kSecondsToConnect);
    curl_easy_setopt(request.get(), CURLOPT_TIMEOUT, secondsInAll);
    curl_easy_setopt(request.get(), CURLOPT_ERRORBUFFER, error);
    curl_easy_setopt(request.get(), CURLOPT_WRITEFUNCTION, collect);
    curl_easy_setopt(request.get(), CURLOPT_WRITEDATA, &answer.body);
    const CURLcode result = curl_easy_perform(request.get());
    long status = 0;
    curl_easy_getinfo(request.get(), CURLINFO_RESPONSE_CODE, &status);
    answer.status = static_cast<int>(status);
    if (result != CURLE_OK)
        answer.error = *error ? error : curl_easy_strerror(result);
    else if (status < 200 || status >= 300)
        answer.error = formatText("status %d", status);
    answer.succeeded = answer.error.empty();
    return answer;
}

// The handlers stay on the main thread; the worker only sees numbers and addresses.
struct Waiting {
    Ref<Object> receiver;
    std::function<void(const HttpAnswer&)> handler;
};
std::unordered_map<int, Waiting>& waiting() {
    static auto* map = new std::unordered_map<int, Waiting>;
    return *map;
}

void deliver(int id, const HttpAnswer& answer) {
    const auto found = waiting().find(id);
    if (found == waiting().end())
        return;
    const Waiting receiver = std::move(found->second);
    waiting().erase(found);
    receiver.handler(answer);
}

class Worker {
public:
    void add(Order order) {
        {
            std::lock_guard guard(m_lock);
            m_orders.push_back(std::move(order));
        }
        m_wake.notify_one();
    }
    Worker() {
        curl_global_init(CURL_GLOBAL_DEFAULT);
        std::thread([this] { run(); }).detach();
    }

private:
    [[noreturn]] void run() {
        for (;;) {
            std::unique_lock guard(m_lock);
            m_wake.wait(guard, [this] { return !m_orders.empty(); });
            const Order order = std::move(m_orders.front());
            m_orders.pop_front();
            guard.unlock();
            runOnMainThread(
                [id = order.id, answer = fetch(order.address, order.seconds)] { deliver(id, answer); });
        }
    }
    std::mutex m_lock;
    std::condition_variable m_wake;
    std::deque<Order> m_orders;
};

}  // namespace

void httpGet(const std::string& address, Object* receiver, std::function<void(const HttpAnswer&)> handler,
             int secondsInAll) {
    static auto* worker = new Worker;  // lives as long as the process: its thread does
    static int lastId = 0;
    waiting()[++lastId] = {receiver, std::move(handler)};
    worker->add({lastId, address, secondsInAll});
}

}  // namespace engine
