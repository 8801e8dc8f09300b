// The web service that takes gift codes: where it is, and how a request to it is signed.
#pragma once

#include <optional>
#include <string>
#include <string_view>

struct GiftCodeService {
    std::string address;
    std::string salt;  // known to the service too

    // 32 hexadecimal digits, over the values as they are before any escaping.
    std::string sign(const std::string& code, const std::string& playerId, const std::string& serverId) const;
};

// From the connection's settings file; nothing, with one log line, when it does not tell.
std::optional<GiftCodeService> loadGiftCodeService(const std::string& path);

// The MD5 digest as 32 lowercase hexadecimal digits.
std::string md5Digits(std::string_view bytes);
