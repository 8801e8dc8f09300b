// Reads pictures on one thread, all into the same memory: the next picture is read once the main thread has
// taken the previous one.
#include "engine/picture_worker.h"

#include <algorithm>
#include <condition_variable>
#include <deque>
#include <memory>
#include <mutex>
#include <thread>

#include "engine/base/main_queue.h"

namespace engine {
namespace {

struct Order {
    std::string path;
    std::function<void(const Image&)> arrived;
};

class Worker {
public:
    Worker() {
        std::thread([this] { run(); }).detach();
    }
    void add(Order order) {
        {
            std::lock_guard guard(m_lock);
            if (std::ranges::find(m_orders, order.path, &Order::path) != m_orders.end())
                return;
            m_orders.push_back(std::move(order));
        }
        m_wake.notify_one();
    }

private:
    [[noreturn]] void run() {
        for (;;) {
            std::unique_lock guard(m_lock);
            m_wake.wait(guard, [this] { return !m_orders.empty() && !m_isLent; });
            Order order = std::move(m_orders.front());
            m_orders.pop_front();
            guard.unlock();
            if (readMultiplied(order.path, m_image))
                runOnMainThread([arrived = std::move(order.arrived), image = lend()] { arrived(*image); });
        }
    }
    // Lends the image to a callback for the main thread, until the callback is destroyed, whether it has run
    // or not.
    std::shared_ptr<const Image> lend() {
        std::lock_guard guard(m_lock);
        m_isLent = true;
        return {&m_image, [this](const Image*) {
                    {
                        std::lock_guard returning(m_lock);
                        m_isLent = false;
                    }
                    m_wake.notify_one();
                }};
    }

    std::mutex m_lock;
    std::condition_variable m_wake;
    std::deque<Order> m_orders;
    bool m_isLent = false;
    Image m_image;
};

}  // namespace

void readOnWorker(const std::string& path, std::function<void(const Image&)> arrived) {
    static auto* worker = new Worker;  // never destroyed: its thread runs until the process ends
    worker->add({path, std::move(arrived)});
}

}  // namespace engine
