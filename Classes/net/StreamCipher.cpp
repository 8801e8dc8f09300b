// The keys of the connection, and its encrypted frames.
#include "Classes/net/StreamCipher.h"

#include <cryptopp/aes.h>
#include <cryptopp/modes.h>

#include <charconv>
#include <cstring>

#include "engine/base/log.h"
#include "share/include/TableLoader.h"

namespace {

// Reads the two direction keys from a settings file, packs raw bytes into encrypted frames and
// unpacks received ones. When sending, WriteRawData gathers bytes behind a reserved head, and
// ReadCipheredDataToBuffer completes and encrypts them. When receiving, WriteCipheredData decrypts
// whole blocks in place, and ReadRawData cuts the payloads out. Both sides carry their CBC state
// from call to call, so start must come first and bytes must be decrypted in the order of their
// encryption.
struct S_CipherHead {
    std::uint16_t cipherSize = 0, rawLength = 0;
};
static_assert(sizeof(S_CipherHead) == kFrameHead);

bool readHex(const XmlRow& row, const char* attribute, std::array<std::uint8_t, 16>& bytes) {
    const std::string text = row.text(attribute);
    bool good = text.size() == 32;
    for (std::size_t i = 0; good && i < bytes.size(); ++i) {
        const char* digits = text.data() + i * 2;
        // Conversion stops at the first character that is no digit: "1f" gives 31, but "1g" ends
        // one short and fails.
        good = std::from_chars(digits, digits + 2, bytes[i], 16).ptr == digits + 2;
    }
    if (!good)
        row.reject("a key is not 32 hexadecimal digits");  // doesn't log the key itself
    return good;
}

}  // namespace

std::optional<ConnectionKeys> loadConnectionKeys(const std::string& path) {
    ConnectionKeys keys;
    int found = 0;
    const bool loaded = loadRows(path, [&](const XmlRow& row) {
        if (row.name() != "toServer" && row.name() != "toClient")
            return;
        CipherKey& key = row.name() == "toServer" ? keys.toServer : keys.toClient;
        // A row adds 1 only if its key and its salt are both good.
        found += readHex(row, "key", key.key) && readHex(row, "salt", key.salt);
    });
    if (!loaded || !engine::report(found == 2, "both directions of the connection have their keys"))
        return std::nullopt;
    return keys;
}

// --- sending

struct StreamCipher::Chain {
    CryptoPP::CBC_Mode<CryptoPP::AES>::Encryption cipher;
};

// Defined here because unique_ptr needs the complete Chain to destroy it.
StreamCipher::StreamCipher() = default;
StreamCipher::~StreamCipher() = default;

void StreamCipher::start(const CipherKey& key) {
    m_chain = std::make_unique<Chain>();
    m_chain->cipher.SetKeyWithIV(key.key.data(), key.key.size(), key.salt.data());
    m_strCipheredData.clear();
}

void StreamCipher::WriteRawData(std::string_view bytes) {
    if (m_strCipheredData.empty())
        m_strCipheredData.append(sizeof(S_CipherHead), '\0');
    m_strCipheredData.append(bytes);
}

std::size_t StreamCipher::ReadCipheredDataToBuffer(char* out, std::size_t capacity) {
    const std::size_t length = m_strCipheredData.size();
    if (!m_chain || length <= sizeof(S_CipherHead)) {
        m_strCipheredData.clear();
        return 0;
    }
    // 13 bytes of payload make a length of 17 with the head, and so a frame of 32.
    const std::size_t size = GetCipherSize(length);
    // Refuses before the cipher runs, because encrypting would advance the chain for a frame that
    // isn't sent. The limit also keeps both lengths within 16 bits.
    if (size > capacity || size > kLargestFrame)
        return 0;
    const S_CipherHead head{static_cast<std::uint16_t>(size),
                            static_cast<std::uint16_t>(length - sizeof(S_CipherHead))};
    m_strCipheredData.resize(size, '\0');
    std::memcpy(m_strCipheredData.data(), &head, sizeof head);
    m_chain->cipher.ProcessData(reinterpret_cast<CryptoPP::byte*>(out),
                                reinterpret_cast<const CryptoPP::byte*>(m_strCipheredData.data()), size);
    m_strCipheredData.clear();
    return size;
}

// --- receiving

struct StreamDeCipher::Chain {
    CryptoPP::CBC_Mode<CryptoPP::AES>::Decryption cipher;
};

StreamDeCipher::StreamDeCipher() = default;
StreamDeCipher::~StreamDeCipher() = default;

void StreamDeCipher::start(const CipherKey& key) {
    m_chain = std::make_unique<Chain>();
    m_chain->cipher.SetKeyWithIV(key.key.data(), key.key.size(), key.salt.data());
    m_buffer.clear();
}

void StreamDeCipher::WriteCipheredData(std::string_view bytes) {
    if (!m_chain)
        return;
    // Whole blocks in the buffer are plain already, and a tail of under 16 bytes is still
    // encrypted. With 20 bytes held and 30 added, from is 16 and to is 48, so 2 bytes wait.
    const std::size_t from = m_buffer.size() / 16 * 16;
    m_buffer.append(bytes);
    const std::size_t to = m_buffer.size() / 16 * 16;
    auto* blocks = reinterpret_cast<CryptoPP::byte*>(m_buffer.data() + from);
    if (to > from)
        m_chain->cipher.ProcessData(blocks, blocks, to - from);
}

bool StreamDeCipher::ReadRawData(std::string& out) {
    std::size_t taken = 0;
    while (m_buffer.size() - taken >= 16) {
        S_CipherHead head;
        std::memcpy(&head, m_buffer.data() + taken, sizeof head);
        // A size of 0 would loop forever; one that isn't a multiple of 16 would leave the buffer
        // out of step with the block arithmetic in WriteCipheredData.
        if (head.cipherSize % 16 != 0 || head.cipherSize == 0 ||
            head.cipherSize < head.rawLength + sizeof head) {
            m_buffer.clear();
            return false;
        }
        if (m_buffer.size() - taken < head.cipherSize)
            break;
        out.append(m_buffer, taken + sizeof head, head.rawLength);
        taken += head.cipherSize;
    }
    m_buffer.erase(0, taken);
    return true;
}
