// Encrypts secrets for the settings store.
#include "Classes/core/Secrets.h"

#include <cryptopp/aes.h>
#include <cryptopp/filters.h>
#include <cryptopp/gcm.h>
#include <cryptopp/hex.h>
#include <cryptopp/osrng.h>

#include <filesystem>

#include "engine/base/files.h"

namespace {

using namespace CryptoPP;

// A sealed text is this mark, then hex digits for the nonce, the ciphertext and the GCM tag, in
// that order. `sealSecret` builds it and `openSecret` takes it apart, both with the key from
// `key()`. Changing the mark, the sizes or the order makes stored secrets unreadable.
constexpr const char* kMark = "sealed:";
// In bytes; 32 selects AES-256. With the 16-byte tag, a secret of 5 bytes becomes 12 + 5 + 16 = 33
// bytes, thus 66 digits after the mark.
constexpr std::size_t kKeySize = 32, kNonceSize = 12;

std::string randomBytes(std::size_t count) {
    std::string bytes(count, '\0');
    AutoSeededRandomPool().GenerateBlock(reinterpret_cast<byte*>(bytes.data()), count);
    return bytes;
}

// Returns the key. Creates it at the first use, in a file that only its owner may read.
std::string key() {
    namespace fs = std::filesystem;
    const std::string path = engine::writablePath() + "secrets.key";
    // A file of any other length counts as missing and is replaced, after which secrets sealed
    // with an earlier key no longer open.
    if (const auto kept = engine::readFile(path); kept && kept->size() == kKeySize)
        return *kept;
    std::error_code problem;
    const std::string fresh = randomBytes(kKeySize);
    engine::writeFile(path, fresh);
    fs::permissions(path, fs::perms::owner_read | fs::perms::owner_write, problem);
    return fresh;
}

template <class Cipher>
void start(Cipher& cipher, const std::string& nonce) {
    const std::string own = key();
    cipher.SetKeyWithIV(reinterpret_cast<const byte*>(own.data()), own.size(),
                        reinterpret_cast<const byte*>(nonce.data()), nonce.size());
}

}  // namespace

bool isSealed(const std::string& stored) {
    return stored.starts_with(kMark);
}

std::string sealSecret(const std::string& secret) {
    // GCM must not use a nonce twice with the same key, so each call draws a new one. The same
    // secret therefore gives a different text each time.
    const std::string nonce = randomBytes(kNonceSize);
    GCM<AES>::Encryption cipher;
    start(cipher, nonce);
    std::string sealed = nonce, digits;
    // The sink appends, so the ciphertext and tag land behind the nonce. Each filter deletes the
    // one attached to it.
    StringSource(secret, true, new AuthenticatedEncryptionFilter(cipher, new StringSink(sealed)));
    StringSource(sealed, true, new HexEncoder(new StringSink(digits)));
    return kMark + digits;
}

std::optional<std::string> openSecret(const std::string& stored) {
    std::string sealed, secret;
    if (!isSealed(stored))
        return std::nullopt;
    StringSource(stored.substr(std::string_view(kMark).size()), true, new HexDecoder(new StringSink(sealed)));
    // Without this check, `substr` below would throw for a text shorter than the nonce.
    if (sealed.size() < kNonceSize)
        return std::nullopt;
    GCM<AES>::Decryption cipher;
    start(cipher, sealed.substr(0, kNonceSize));
    // The filter throws if the tag doesn't fit, as with altered data or another key.
    try {
        StringSource(sealed.substr(kNonceSize), true,
                     new AuthenticatedDecryptionFilter(cipher, new StringSink(secret)));
    } catch (const Exception&) {
        return std::nullopt;
    }
    return secret;
}
