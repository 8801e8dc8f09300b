// The byte encoding of the game connection's messages and of battle record files: little-endian, no padding,
// texts with a 16-bit and lists with a 32-bit count in front.
#pragma once

#include <algorithm>
#include <bit>
#include <concepts>
#include <cstdint>
#include <cstring>
#include <string>
#include <string_view>
#include <type_traits>
#include <vector>

static_assert(std::endian::native == std::endian::little, "numbers are copied as they lie in memory");

// A number whose bytes are sent as they are in memory.
template <class T>
concept WireNumber =
    std::same_as<T, std::uint8_t> || std::same_as<T, std::uint16_t> || std::same_as<T, std::int16_t> ||
    std::same_as<T, std::uint32_t> || std::same_as<T, std::int32_t> || std::same_as<T, float>;

class WriteStream {
public:
    void Write(WireNumber auto value) { m_bytes.append(reinterpret_cast<const char*>(&value), sizeof value); }
    void Write(std::same_as<bool> auto value) { Write(static_cast<std::uint32_t>(value)); }
    // A text that is too long for its 16-bit count is reported, and written as an empty one.
    void Write(std::string_view text);
    void Write(const std::string& text) { Write(std::string_view(text)); }
    template <class T>
    void Write(const std::vector<T>& list) {
        Write(static_cast<std::uint32_t>(list.size()));
        for (const auto& element : list)
            Write(element);
    }
    template <class T>
    requires requires(const T& record, WriteStream& stream) { record.Store(stream); }
    void Write(const T& record) { record.Store(*this); }

    const char* GetData() const { return m_bytes.data(); }
    std::size_t GetLen() const { return m_bytes.size(); }
    std::string_view bytes() const { return m_bytes; }
    // Empties the stream and keeps its memory for the next message.
    void clear() { m_bytes.clear(); }

private:
    std::string m_bytes;
};

// Every `Read` returns false if too few bytes remain. A list or record may then be partly read.
class ReadStream {
public:
    ReadStream() = default;
    explicit ReadStream(std::string bytes) : m_bytes(std::move(bytes)) {}

    void ResetData(std::string_view bytes) {
        m_bytes.assign(bytes);
        m_position = 0;
    }
    std::size_t remaining() const { return m_bytes.size() - m_position; }

    bool Read(WireNumber auto& value) {
        if (remaining() < sizeof value)
            return false;
        std::memcpy(&value, m_bytes.data() + m_position, sizeof value);
        m_position += sizeof value;
        return true;
    }
    bool Read(bool& value) {
        std::uint32_t number = 0;
        if (!Read(number))
            return false;
        value = number != 0;
        return true;
    }
    bool Read(std::string& text);
    // Grows the list with each element that is read: a damaged count must not reserve memory for millions.
    template <class T>
    bool Read(std::vector<T>& list) {
        std::uint32_t count = 0;
        if (!Read(count))
            return false;
        list.reserve(list.size() + std::min<std::uint32_t>(count, 16));
        for (std::uint32_t i = 0; i < count; ++i)
            if (!Read(list.emplace_back()))
                return false;
        return true;
    }
    template <class T>
    requires requires(T& record, ReadStream& stream) { record.Restore(stream); }
    bool Read(T& record) { return record.Restore(*this); }

private:
    std::string m_bytes;
    std::size_t m_position = 0;
};

// Part of the fixed interface, though the game doesn't call it: `GetData`.
