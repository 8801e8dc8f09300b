// Records by their id, in ascending order of ids.
#pragma once

#include <cstdint>
#include <map>
#include <memory>
#include <type_traits>
#include <vector>

#include "engine/base/log.h"

// With IS_OWNER the container owns the records. Otherwise it only points to records that live elsewhere.
template <class T, bool IS_OWNER>
class ByIDManager {
public:
    using Pointer = std::conditional_t<IS_OWNER, std::unique_ptr<T>, T*>;

    // Stores a copy of the record. Replaces an earlier record with this id.
    void AddByID(std::uint32_t id, const T& record) requires IS_OWNER {
        m_map[id] = std::make_unique<T>(record);
    }
    void SetByID(std::uint32_t id, T* card_data) {
        engine::require(card_data != nullptr, "card_data");
        if (!card_data || GetByID(id) == card_data)
            return;
        m_map[id] = Pointer(card_data);
    }
    // Null when there is none. With IS_OWNER the record lives until it is replaced, removed or cleaned.
    T* GetByID(std::uint32_t id) const {
        const auto entry = m_map.find(id);
        return entry == m_map.end() ? nullptr : &*entry->second;
    }
    std::vector<std::uint32_t> GetAllID() const {
        std::vector<std::uint32_t> ids;
        ids.reserve(m_map.size());
        for (const auto& entry : m_map)
            ids.push_back(entry.first);
        return ids;
    }
    std::vector<T*> GetAllItem() const {
        std::vector<T*> records;
        records.reserve(m_map.size());
        for (const auto& entry : m_map)
            records.push_back(&*entry.second);
        return records;
    }
    std::vector<T> GetAllItemCopy() const {
        std::vector<T> copies;
        copies.reserve(m_map.size());
        for (const auto& entry : m_map)
            copies.push_back(*entry.second);
        return copies;
    }
    void RemoveById(std::uint32_t id) { m_map.erase(id); }
    void Clean() { m_map.clear(); }
    std::size_t size() const { return m_map.size(); }

private:
    std::map<std::uint32_t, Pointer> m_map;
};

// Part of the fixed interface, though the game doesn't call them: `SetByID`, `GetAllItem`.
