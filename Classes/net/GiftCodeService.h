// The web service that takes gift codes: its address, and the signature of a request.
#pragma once

#include <optional>
#include <string>
#include <string_view>

struct GiftCodeService {
    // The service's answers.
    enum Verdict {
        good = 1,  // the gift comes over the game's own connection
        noCode = 3,
        invalid = 4,
        tooManyToday = 5,
        notBegun = 6,
        hadOneAlready = 7,  // the player has used a code of the same kind
        usedUp = 12
    };
    std::string address;
    std::string salt;  // a secret that only the game and the service know

    // Signs the unescaped values. Returns 32 hexadecimal digits.
    std::string sign(const std::string& code, const std::string& playerId, const std::string& serverId) const;
};

// Reads the service from a `connection.xml`. Returns nothing, and logs why, if the file lacks the service.
std::optional<GiftCodeService> loadGiftCodeService(const std::string& path);

// The MD5 digest as 32 lowercase hexadecimal digits.
std::string md5Digits(std::string_view bytes);
