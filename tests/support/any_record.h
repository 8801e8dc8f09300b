// Fills any record with contents of its own, field by field, so that tests need not know it.
#pragma once

#include <concepts>
#include <random>
#include <string>
#include <vector>

#include "share/include/Record.h"

template <class T>
concept AnyRecord = std::derived_from<T, Record<T>>;

class RecordFiller {
public:
    explicit RecordFiller(unsigned seed) : m_random(seed) {}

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
        value = static_cast<std::decay_t<decltype(value)>>(m_random() % 100000);
    }
    void fill(bool& value, int) { value = m_random() % 2; }
    void fill(std::string& text, int) {
        text.assign(m_random() % 12, static_cast<char>('a' + m_random() % 26));
    }
    template <class T>
    void fill(std::vector<T>& list, int depth) {
        for (unsigned i = 0, count = m_random() % (depth > 2 ? 2 : 4); i < count; ++i)
            fill(list.emplace_back(), depth + 1);
    }
    template <AnyRecord R>
    void fill(R& record, int depth) {
        record = make<R>(depth + 1);
    }
    std::mt19937 m_random;
};
