// GET requests and their addresses. Handlers are called on the main thread, after `httpGet` has returned.
#pragma once

#include <functional>
#include <string>
#include <string_view>

#include "engine/object.h"

namespace engine {

struct HttpAnswer {
    bool succeeded = false;  // the whole answer came, and its status is 2xx
    int status = 0;
    std::string error;
    std::string body;
};

// Keeps `receiver` (may be null) alive until the handler has run. Fetches only http and https addresses.
void httpGet(const std::string& address, Object* receiver, std::function<void(const HttpAnswer&)> handler,
             int secondsInAll = 30, int secondsToConnect = 10);

// Percent-encodes a text for use in an address.
std::string escapedForAddress(std::string_view text);

// Sets the address of a request (a handle of the transfer library) and limits its redirects: from https only
// to https.
void setAddress(void* request, const std::string& address);

}  // namespace engine
