// Asynchronous GET requests. The answer comes on the main thread in a later frame, never inside the request.
#pragma once

#include <functional>
#include <string>
#include <string_view>

#include "engine/object.h"

namespace engine {

struct HttpAnswer {
    bool succeeded = false;  // an answer came and its status is 2xx
    int status = 0;
    std::string error;
    std::string body;
};

// `receiver` (may be null) is kept alive until the handler has run. Only http and https, also on redirects.
void httpGet(const std::string& address, Object* receiver, std::function<void(const HttpAnswer&)> handler,
             int secondsInAll = 30, int secondsToConnect = 10);

// A text as a part of an address, where only a few characters stand for themselves.
std::string escapedForAddress(std::string_view text);

// Where a request of one's own goes (a handle of the transfer library), and how far others may lead it on:
// never from https to what anybody on the way can read and change.
void setAddress(void* request, const std::string& address);

}  // namespace engine
