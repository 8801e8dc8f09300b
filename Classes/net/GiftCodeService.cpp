// Signs requests to the web service that takes gift codes, and reads the service's address and secret.
#include "Classes/net/GiftCodeService.h"

// Has to stand above the include, since `md5.h` declares the namespace `Weak` only if the macro is
// defined.
#define CRYPTOPP_ENABLE_NAMESPACE_WEAK 1  // allows MD5, which the service expects
#include <cryptopp/md5.h>

#include "engine/base/log.h"
#include "share/include/TableLoader.h"

std::string md5Digits(std::string_view bytes) {
    CryptoPP::byte digest[CryptoPP::Weak::MD5::DIGESTSIZE];
    CryptoPP::Weak::MD5().CalculateDigest(digest, reinterpret_cast<const CryptoPP::byte*>(bytes.data()),
                                          bytes.size());
    std::string digits;
    // The digest has 16 bytes. Padding each to two digits keeps the length at 32: byte 10 gives
    // "0a", not "a".
    for (const CryptoPP::byte byte : digest)
        digits += engine::formatText("%02x", byte);
    return digits;
}

std::string GiftCodeService::sign(const std::string& code, const std::string& playerId,
                                  const std::string& serverId) const {
    // The order of the four parts shapes the digest, so it must match the order the service uses.
    return md5Digits(code + salt + playerId + serverId);
}

std::optional<GiftCodeService> loadGiftCodeService(const std::string& path) {
    std::optional<GiftCodeService> service;
    const bool loaded = loadRows(path, [&service](const XmlRow& row) {
        if (row.name() == "giftCodes")
            service = {row.text("address"), row.text("salt")};
    });
    // If loading fails, `||` skips the report about the row.
    if (!loaded || !engine::report(service.has_value(), "the service for gift codes is known"))
        return std::nullopt;
    return service;
}
