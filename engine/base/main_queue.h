// Lets other threads run work on the main thread, at the start of its next frame.
#pragma once

#include <functional>
#include <memory>

namespace engine {

void runOnMainThread(std::function<void()> work);

// Runs all work posted before this call, in order. What that work posts waits for the next call.
void runPostedWork();

// A member through which an object posts work. Once the object is destroyed, functions that it has posted or
// guarded do nothing. Any thread may post while the box exists; the main thread destroys it.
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

// Drops all waiting work, and whatever is posted until `openMainQueue`.
void closeMainQueue();
void openMainQueue();

}  // namespace engine
