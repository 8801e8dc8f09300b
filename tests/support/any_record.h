// Fills any message record with random contents, field by field, so that tests need no code for each type.
#pragma once

#include <concepts>
#include <cstdint>
#include <limits>
#include <random>
#include <string>
#include <vector>

#include "share/include/Record.h"

// Matches only types that pass themselves to their base `Record`, so numbers, texts and lists go
// to the other overloads of `fill`.
template <class T>
concept AnyRecord = std::derived_from<T, Record<T>>;

// `make` hands each field to the `fill` overload for its type, and nested records lead back to
// `make`. All draws come from one generator, so a record depends on the seed and on everything
// drawn before it.
class RecordFiller {
public:
    // With `isWild`, records hold extreme numbers, broken UTF-8, format strings and very long texts.
    explicit RecordFiller(unsigned seed, bool isWild = false) : m_random(seed), m_isWild(isWild) {}

    template <class R>
    R make(int depth = 0) {
        R record;
        auto fillAll = [&](auto&... field) {
            (fill(field, depth), ...);
            return true;
        };
        R::fields(fillAll, record);
        return record;
    }

private:
    void fill(WireNumber auto& value, int) {
        if (m_isWild) {
            using Number = std::decay_t<decltype(value)>;
            using Limits = std::numeric_limits<Number>;
            constexpr long long kWild[] = {0,      1,       2,  3,        7,         60,       1401,
                                           121014, 1000000, -1, -1000000, INT32_MAX, INT32_MIN};
            // The table has 13 numbers, so `pick` runs from 0 to 14: 13 gives the type's maximum
            // and 14 its lowest value.
            const auto pick = m_random() % (std::size(kWild) + 2);
            // The cast wraps numbers that don't fit: -1 becomes the maximum of an unsigned type.
            value = pick < std::size(kWild)    ? static_cast<Number>(kWild[pick])
                    : pick == std::size(kWild) ? Limits::max()
                                               : Limits::lowest();
            return;
        }
        value = static_cast<std::decay_t<decltype(value)>>(m_random() % 100000);
    }
    void fill(bool& value, int) { value = m_random() % 2; }
    void fill(std::string& text, int) {
        static const std::string kWild[] = {"", "%s%n%d", "\xff\xfe\xc3", std::string(3000, 'W'),
                                            "@id[x]@type1"};
        if (m_isWild) {
            text = kWild[m_random() % std::size(kWild)];
            return;
        }
        text.assign(m_random() % 12, static_cast<char>('a' + m_random() % 26));
    }
    template <class T>
    void fill(std::vector<T>& list, int depth) {
        // Up to three elements, but at most one below depth 2, which keeps nested lists from
        // growing without bound. A list and its record each add one: records in a top record's
        // list are made at depth 2, those in their lists at depth 4.
        for (unsigned i = 0, count = m_random() % (depth > 2 ? 2 : 4); i < count; ++i)
            fill(list.emplace_back(), depth + 1);
    }
    template <AnyRecord R>
    void fill(R& record, int depth) {
        record = make<R>(depth + 1);
    }
    std::mt19937 m_random;
    bool m_isWild = false;
};
