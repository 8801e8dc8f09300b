// The main thread's queue of posted work.
#include "engine/base/main_queue.h"

#include <mutex>
#include <utility>
#include <vector>

namespace engine {
namespace {

struct Queue {
    std::mutex lock;
    std::vector<std::function<void()>> waiting;
    std::vector<std::function<void()>> running;  // always empty: keeps memory for the next batch
    bool open = true;
};
Queue& queue() {
    static auto* instance = new Queue;
    return *instance;
}

}  // namespace

void runOnMainThread(std::function<void()> work) {
    std::lock_guard guard(queue().lock);
    if (queue().open)
        queue().waiting.push_back(std::move(work));
}

void runPostedWork() {
    std::vector<std::function<void()>> batch;
    {
        std::lock_guard guard(queue().lock);
        if (queue().waiting.empty())
            return;
        batch = std::exchange(queue().running, {});
        std::swap(batch, queue().waiting);
    }
    for (auto& work : batch)
        std::exchange(work, nullptr)();
    batch.clear();
    std::lock_guard guard(queue().lock);
    queue().running = std::move(batch);
}

void closeMainQueue() {
    std::vector<std::function<void()>> dropped;  // destroyed outside the lock: a destructor may post, too
    {
        std::lock_guard guard(queue().lock);
        queue().open = false;
        std::swap(dropped, queue().waiting);
    }
}

void openMainQueue() {
    std::lock_guard guard(queue().lock);
    queue().open = true;
}

}  // namespace engine
