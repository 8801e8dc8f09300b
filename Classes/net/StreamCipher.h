// Frames on the connection: a small head, raw bytes and zero padding, encrypted together with AES-128 in one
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
// Reads a settings file (connection.xml). Returns nothing, and logs why, if the file is missing or wrong.
std::optional<ConnectionKeys> loadConnectionKeys(const std::string& path);

// The size of a frame with `length` bytes of head and payload.
constexpr std::size_t GetCipherSize(std::size_t length) {
    return ((length - 1) & ~std::size_t{15}) + 16;
}

inline constexpr std::size_t kLargestFrame = 65520;
inline constexpr std::size_t kFrameHead = 4;

// The sending side: turns raw bytes into frames.
class StreamCipher {
public:
    StreamCipher();
    ~StreamCipher();
    // Begins a new connection: starts a new chain and drops all bytes of the old one.
    void start(const CipherKey& key);

    void WriteRawData(std::string_view bytes);
    // Completes the frame and encrypts it into `out`. Returns the frame's size, or 0 if no bytes were written
    // before or the frame is too large. A frame that is too large keeps its bytes.
    std::size_t ReadCipheredDataToBuffer(char* out, std::size_t capacity);

private:
    struct Chain;
    std::unique_ptr<Chain> m_chain;
    std::string m_strCipheredData;
};

// The receiving side: turns received bytes into the payloads of whole frames.
class StreamDeCipher {
public:
    StreamDeCipher();
    ~StreamDeCipher();
    void start(const CipherKey& key);

    void WriteCipheredData(std::string_view bytes);
    // Appends the payloads of all complete frames to `out`. False if the head of a frame is wrong: all
    // buffered bytes are dropped, and the connection can't be read any further.
    bool ReadRawData(std::string& out);

private:
    struct Chain;
    std::unique_ptr<Chain> m_chain;
    std::string m_buffer;
};
