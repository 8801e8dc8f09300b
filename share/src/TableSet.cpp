// The set of all data tables, live or being filled.
#include "share/include/TableSet.h"

#include <atomic>

namespace {

std::unique_ptr<TableSet>& live() {
    // The pointer is allocated and never freed, so the tables can still be reached while other
    // static objects are destroyed at exit.
    static auto* instance = new std::unique_ptr<TableSet>(std::make_unique<TableSet>());
    return *instance;
}

// Each thread has its own, so one thread can fill a new set while others keep reading the live
// one.
thread_local TableSet* inUse = nullptr;

}  // namespace

TableSet::TableSet(const TableSet& other) {
    m_tables.reserve(other.m_tables.size());
    for (const auto& table : other.m_tables)
        m_tables.push_back(table ? table->copy() : nullptr);
}

TableSet& TableSet::current() {
    return inUse ? *inUse : *live();
}

void TableSet::makeLive(std::unique_ptr<TableSet> filled) {
    // Destroys the former live set, so references into it end here.
    live() = std::move(filled);
}

// Remembers the set used before, which lets uses nest. They must end in reverse order on the same
// thread.
TableSet::Use::Use(TableSet& set) : m_before(inUse) {
    inUse = &set;
}

TableSet::Use::~Use() {
    inUse = m_before;
}

std::size_t TableSet::nextIndex() {
    static std::atomic<std::size_t> next = 0;
    return next++;
}

std::unique_ptr<TableSet::AnyHolder>& TableSet::slotAt(std::size_t index) {
    if (index >= m_tables.size())
        m_tables.resize(index + 1);
    return m_tables[index];
}
