// A `TableSet` holds all tables derived from `Table`. A reload fills a copy of the live set; then, between
// two frames, the main thread replaces the live set by the copy. So the game never sees a half-filled table,
// and a pointer into a table is valid only until the end of the frame.
#pragma once

#include <cstddef>
#include <memory>
#include <vector>

class TableSet {
public:
    TableSet() = default;
    TableSet(const TableSet& other);
    TableSet& operator=(const TableSet&) = delete;

    // The set that the calling thread works on: the live one, or that of a `Use`.
    static TableSet& current();

    // Makes `filled` the live set. Only the main thread calls this, between two frames.
    static void makeLive(std::unique_ptr<TableSet> filled);

    // While a `Use` lives, its thread works on `set`: a loader that needs other tables finds them there.
    class Use {
    public:
        explicit Use(TableSet& set);
        ~Use();
        Use(const Use&) = delete;
        Use& operator=(const Use&) = delete;

    private:
        TableSet* m_before;
    };

    template <class T>
    T& table() {
        auto& slot = slotAt(indexOf<T>());
        if (!slot)
            slot = std::make_unique<Holder<T>>();
        return static_cast<Holder<T>&>(*slot).table;
    }
    template <class T>
    void drop() {
        slotAt(indexOf<T>()).reset();
    }

private:
    struct AnyHolder {
        virtual ~AnyHolder() = default;
        virtual std::unique_ptr<AnyHolder> copy() const = 0;
    };
    template <class T>
    struct Holder : AnyHolder {
        T table;
        std::unique_ptr<AnyHolder> copy() const override { return std::make_unique<Holder>(*this); }
    };

    static std::size_t nextIndex();
    template <class T>
    static std::size_t indexOf() {
        static const std::size_t index = nextIndex();
        return index;
    }
    std::unique_ptr<AnyHolder>& slotAt(std::size_t index);

    std::vector<std::unique_ptr<AnyHolder>> m_tables;
};

// The base of the tables that live in a `TableSet`. Each table is a plain copyable value.
template <class T>
class Table {
public:
    static T* GetInstance() { return &TableSet::current().table<T>(); }
    static void ReleaseInstance() { TableSet::current().drop<T>(); }
};
