// The web service that takes gift codes: where it is, and how a request to it is signed.
#pragma once

#include <optional>
#include <string>
#include <string_view>

struct GiftCodeService {
    // What it says about a code.
    enum Verdict {
        good = 1,  // the gift comes over the game's own connection
        noCode = 3,
        invalid = 4,
        tooManyToday = 5,
        notBegun = 6,
        hadOneAlready = 7,  // of its kind
        usedUp = 12
    };
    std::string address;
    std::string salt;  // known to the service too

    // 32 hexadecimal digits, over the values as they are before any escaping.
    std::string sign(const std::string& code, const std::string& playerId, const std::string& serverId) const;
};

// From the connection's settings file; nothing, with one log line, when it does not tell.
std::optional<GiftCodeService> loadGiftCodeService(const std::string& path);

// The MD5 digest as 32 lowercase hexadecimal digits.
std::string md5Digits(std::string_view bytes);
