// Waits for what other threads and processes do in real time, however busy the machine is.
#pragma once

#include <chrono>
#include <thread>

// Calls `step` about every millisecond until `holds` returns true. Returns false after a minute.
template <class Holds, class Step>
bool stepUntil(const Holds& holds, const Step& step) {
    const auto end = std::chrono::steady_clock::now() + std::chrono::minutes(1);
    while (!holds()) {
        if (std::chrono::steady_clock::now() > end)
            return false;
        step();
        std::this_thread::sleep_for(std::chrono::milliseconds(1));
    }
    return true;
}
