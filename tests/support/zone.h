// An object that sets the process's time zone while it exists.
#pragma once

#include <cstdlib>
#include <ctime>
#include <string>

class InZone {
public:
    explicit InZone(const char* zone) {
        ::setenv("TZ", zone, 1);
        ::tzset();
    }
    ~InZone() {
        m_own.empty() ? ::unsetenv("TZ") : ::setenv("TZ", m_own.c_str(), 1);
        ::tzset();
    }
    InZone(const InZone&) = delete;
    InZone& operator=(const InZone&) = delete;

private:
    const std::string m_own = std::getenv("TZ") ? std::getenv("TZ") : "";
};
