// A protocol record is one list of fields; writing, reading and comparing all come from that list:
//
//     struct ItemData : Record<ItemData> {
//         std::int32_t itemId = 0;
//         std::int32_t count = 0;
//         static bool fields(auto& io, auto& record) { return io(record.itemId, record.count); }
//     };
#pragma once

#include "share/include/ByteStreams.h"

template <class T>
struct Record {
    void Store(WriteStream& stream) const {
        auto write = [&stream](const auto&... field) {
            (stream.Write(field), ...);
            return true;
        };
        T::fields(write, static_cast<const T&>(*this));
    }
    // Returns false at the first field that the bytes do not hold; the fields after it stay unchanged.
    bool Restore(ReadStream& stream) {
        auto read = [&stream](auto&... field) { return (stream.Read(field) && ...); };
        return T::fields(read, static_cast<T&>(*this));
    }

    // Compares the bytes that `Store` writes for each record.
    friend bool operator==(const T& left, const T& right) {
        WriteStream leftBytes, rightBytes;
        left.Store(leftBytes);
        right.Store(rightBytes);
        return leftBytes.bytes() == rightBytes.bytes();
    }
};
