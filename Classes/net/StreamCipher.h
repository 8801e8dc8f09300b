// Frames on the connection: a small head, raw bytes and zero padding, enciphered together with AES-128 in one
// CBC chain for each direction of a connection.
#pragma once

#include <array>
#include <cstdint>
#include <memory>
#include <optional>
#include <string>
#include <string_view>

struct CipherKey {
    std::array<std::uint8_t, 16> key{}, salt{};
};

struct ConnectionKeys {
    CipherKey toServer, toClient;
};
// From a settings file (connection.xml); nothing, with one log line, when it is missing or wrong.
std::optional<ConnectionKeys> loadConnectionKeys(const std::string& path);

// The bytes of a whole frame for so many bytes of head and payload.
constexpr std::size_t GetCipherSize(std::size_t length) {
    return ((length - 1) & ~std::size_t{15}) + 16;
}

inline constexpr std::size_t kLargestFrame = 65520;
inline constexpr std::size_t kFrameHead = 4;

// The sending side: raw bytes become one frame.
class StreamCipher {
public:
    StreamCipher();
    ~StreamCipher();
    // A new connection: a fresh chain and no bytes of the old one.
    void start(const CipherKey& key);

    void WriteRawData(std::string_view bytes);
    // Finishes the frame and enciphers it into `out`; 0, and the bytes stay, when `capacity` is too small.
    // Nothing written gives 0 too.
    std::size_t ReadCipheredDataToBuffer(char* out, std::size_t capacity);

private:
    struct Chain;
    std::unique_ptr<Chain> m_chain;
    std::string m_strCipheredData;
};

// The receiving side: bytes as they come become the payloads of whole frames.
class StreamDeCipher {
public:
    StreamDeCipher();
    ~StreamDeCipher();
    void start(const CipherKey& key);

    void WriteCipheredData(std::string_view bytes);
    // Appends the payloads of all complete frames to `out`. False when a head was wrong: everything buffered
    // is gone then, and the rest of the connection can hardly be deciphered.
    bool ReadRawData(std::string& out);

private:
    struct Chain;
    std::unique_ptr<Chain> m_chain;
    std::string m_buffer;
};
