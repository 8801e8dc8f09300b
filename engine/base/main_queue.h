// The way home for other threads: what they post runs on the main thread at the start of the next frame.
#pragma once

#include <functional>
#include <memory>

namespace engine {

void runOnMainThread(std::function<void()> work);

// Runs everything posted before this call, in order; what that work posts waits for the next call.
void runPostedWork();

// For an owner that may be gone by then: what was posted or guarded through its box does nothing once the box
// is destroyed. Any thread may post while the box exists; it is destroyed on the main thread.
class PostBox {
public:
    template <class F>
    auto guard(F work) const {
        return [work = std::move(work), open = std::weak_ptr(m_open)](auto&&... values) {
            if (!open.expired())
                work(values...);
        };
    }
    void post(std::function<void()> work) const { runOnMainThread(guard(std::move(work))); }

private:
    std::shared_ptr<char> m_open = std::make_shared<char>();
};

// From now on posts are dropped; what still waits is dropped too. `open` starts anew (tests).
void closeMainQueue();
void openMainQueue();

}  // namespace engine
