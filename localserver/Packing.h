// The byte format of saved records. Unlike in messages, each record is preceded by its length, so that a
// struct with new fields can read an older record: the new fields keep their initial values. So fields may
// only be added, and only at the end of the list. Where old files have further fields, as some comments say,
// unused fields of their types come before a new one.
#pragma once

#include <array>
#include <concepts>
#include <cstdint>
#include <map>
#include <set>
#include <string>
#include <string_view>
#include <vector>

#include "share/include/Record.h"

// Counts the members of a struct: the most values that it can be initialized with.
struct AnyValue {
    template <class T>
    operator T() const;
};
template <class T, class... Values>
consteval std::size_t memberCount() {
    if constexpr (requires { T{Values{}..., AnyValue{}}; })
        return memberCount<T, Values..., AnyValue>();
    else
        return sizeof...(Values);
}

class Packer {
public:
    std::string bytes;

    // Zigzag and seven bits a byte: small numbers are short, and a field's integer type may be widened later.
    void put(std::integral auto value) {
        const auto number = static_cast<std::int64_t>(value);
        auto rest = static_cast<std::uint64_t>(number) << 1 ^ static_cast<std::uint64_t>(number >> 63);
        for (; rest > 127; rest >>= 7)
            bytes += static_cast<char>(rest | 128);
        bytes += static_cast<char>(rest);
    }
    void put(const std::string& text) {
        put(text.size());
        bytes += text;
    }
    template <class T>
    requires requires(const T& list) { list.begin(); }
    void put(const T& list) {
        put(list.size());
        for (const auto& element : list)
            put(element);
    }
    template <class A, class B>
    void put(const std::pair<A, B>& pair) {
        put(pair.first);
        put(pair.second);
    }
    template <class T>
    requires requires(const T& states) { states.packed(); }
    void put(const T& states) { put(states.packed()); }
    template <class T>
    requires(
        std::is_class_v<T> && !requires(const T& other) { other.begin(); } &&
        !requires(const T& other) { other.packed(); }) void put(const T& record) {
        Packer inner;
        const auto write = [&inner](const auto&... field) {
            static_assert(std::derived_from<T, Record<T>> || sizeof...(field) == memberCount<T>(),
                          "a member that the list of fields lacks would be forgotten");
            (inner.put(field), ...);
            return true;
        };
        T::fields(write, record);
        put(inner.bytes);
    }
};

// Every `get` returns false if the bytes end too early, but a record may lack its last fields.
class Unpacker {
public:
    explicit Unpacker(std::string_view bytes) : m_rest(bytes) {}

    bool get(std::integral auto& value) {
        std::uint64_t number = 0;
        for (int shift = 0; shift < 64 && !m_rest.empty(); shift += 7) {
            const auto byte = static_cast<std::uint8_t>(m_rest.front());
            m_rest.remove_prefix(1);
            number |= static_cast<std::uint64_t>(byte & 127) << shift;
            if (byte < 128) {
                value = static_cast<std::decay_t<decltype(value)>>(number >> 1 ^ (0 - (number & 1)));
                return true;
            }
        }
        return false;
    }
    bool get(std::string& text) {
        std::string_view part;
        if (!cut(part))
            return false;
        text = part;
        return true;
    }
    template <class T>
    bool get(std::vector<T>& list) {
        list.clear();
        return each([&] { return get(list.emplace_back()); });
    }
    template <class T>
    bool get(std::set<T>& set) {
        set.clear();
        return each([&] {
            T element{};
            return get(element) && (set.insert(std::move(element)), true);
        });
    }
    template <class K, class V>
    bool get(std::map<K, V>& map) {
        map.clear();
        return each([&] {
            K key{};
            return get(key) && get(map[std::move(key)]);
        });
    }
    template <class T, std::size_t N>
    bool get(std::array<T, N>& array) {
        std::size_t next = 0;
        return each([&] {
            T surplus{};
            return get(next < N ? array[next++] : surplus);
        });
    }
    template <class T>
    requires requires(T& states) { states.unpack({}); }
    bool get(T& states) {
        std::map<std::string, std::string> packed;
        const bool isWhole = get(packed);
        states.unpack(std::move(packed));
        return isWhole;
    }
    template <class T>
    requires(std::is_class_v<T> && !requires(T & other) { other.unpack({}); }) bool get(T& record) {
        std::string_view part;
        if (!cut(part))
            return false;
        Unpacker inner(part);
        const auto read = [&inner](auto&... field) { return (inner.get(field) && ...); };
        T::fields(read, record);
        return true;
    }

private:
    bool cut(std::string_view& part) {
        std::size_t size = 0;
        if (!get(size) || size > m_rest.size())
            return false;
        part = m_rest.substr(0, size);
        m_rest.remove_prefix(size);
        return true;
    }
    bool each(auto&& readOne) {
        std::size_t count = 0;
        if (!get(count))
            return false;
        for (std::size_t i = 0; i < count; ++i)
            if (!readOne())
                return false;
        return true;
    }

    std::string_view m_rest;
};

std::string pack(const auto& value) {
    Packer packer;
    packer.put(value);
    return std::move(packer.bytes);
}
// Fields that the bytes lack keep their initial value.
void unpack(std::string_view bytes, auto& value) {
    Unpacker(bytes).get(value);
}
