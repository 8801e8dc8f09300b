// The records of messages: their fields, sizes and bytes.
#include <gtest/gtest.h>

#include <cstddef>

#include "Classes/net/MessageTable.h"
#include "tests/support/any_record.h"

namespace {

// Checks that the records of messages list their fields completely, are written as the protocol
// wants and can be read back. The tests turn records into bytes with wire and compare these bytes,
// while MemoryWalk follows a record's own list of fields through its memory. The visitors call a
// check once for each command with its record type, so a new record is covered as soon as they
// know it.
std::string wire(const auto& record) {
    WriteStream stream;
    stream.Write(record);
    return std::string(stream.bytes());
}

// Compares a record's list of fields with its memory: a member that the list leaves out, repeats or swaps
// causes a gap or a step back.
class MemoryWalk {
public:
    template <AnyRecord R>
    static bool covers(const R& record) {
        MemoryWalk walk(&record);
        R::fields(walk, record);
        // After the last field only padding may follow. A 4-byte and a 1-byte field end at 5,
        // which alignment 4 rounds up to 8, the size of the record. An end of 0 is accepted
        // because even a struct without members has a size of at least 1.
        const std::size_t end = walk.m_offset;
        return walk.m_whole && (end == 0 || roundedUp(end, alignof(R)) == sizeof(R));
    }

    bool operator()(const auto&... field) {
        (step(field), ...);
        return true;
    }

private:
    explicit MemoryWalk(const void* start) : m_start(static_cast<const std::byte*>(start)) {}
    static std::size_t roundedUp(std::size_t size, std::size_t unit) {
        return (size + unit - 1) / unit * unit;
    }

    template <class T>
    void step(const T& field) {
        const auto offset = static_cast<std::size_t>(reinterpret_cast<const std::byte*>(&field) - m_start);
        // A field must begin where the previous one ended, rounded up to its own alignment. One
        // mismatch makes the whole walk fail, since m_whole never returns to true.
        m_whole &= offset == roundedUp(m_offset, alignof(T)) && inner(field);
        m_offset = offset + sizeof(T);
    }
    static bool inner(const auto&) { return true; }
    template <AnyRecord R>
    static bool inner(const R& record) {
        return covers(record);
    }
    template <AnyRecord R>
    static bool inner(const std::vector<R>&) {
        // The vector may be empty, so a default element stands for its type.
        return covers(R());
    }

    const std::byte* m_start;
    std::size_t m_offset = 0;
    bool m_whole = true;
};

}  // namespace

TEST(Records, ListsOfFieldsAreCompleteAndInOrder) {
    const auto check = []<class R>(e_command command) {
        EXPECT_TRUE(MemoryWalk::covers(R())) << static_cast<int>(command);
    };
    visitRequests(check);
    visitReplies(check);
}

TEST(Records, EveryRecordSurvivesWritingAndNoneReadsPastItsEnd) {
    int records = 0;
    RecordFiller filler(1);
    const auto check = [&]<class R>(e_command command) {
        for (int round = 0; round < 5; ++round) {
            const R record = filler.make<R>();
            const std::string bytes = wire(record);
            ReadStream stream(bytes);
            R copy;
            EXPECT_TRUE(copy.Restore(stream)) << static_cast<int>(command);
            EXPECT_EQ(stream.remaining(), 0u);
            EXPECT_EQ(wire(copy), bytes) << static_cast<int>(command);
            // A record without fields has no last byte to cut off.
            if (!bytes.empty()) {
                ReadStream shorter(bytes.substr(0, bytes.size() - 1));
                R cut;
                EXPECT_FALSE(cut.Restore(shorter)) << static_cast<int>(command);
            }
        }
        ++records;
    };
    visitRequests(check);
    visitReplies(check);
    EXPECT_GT(records, 200);
}

TEST(Records, SizesAreThoseOfTheProtocol) {
    CardData card;
    card.skills.resize(2);
    StartBattle battle;
    battle.formation.resize(9);
    EXPECT_EQ(wire(card).size(), 60u);
    EXPECT_EQ(wire(MyPlayerInfo()).size(), 66u);
    EXPECT_EQ(wire(FriendsList()), std::string(20, '\0'));
    EXPECT_EQ(wire(battle).size(), 52u);
    EXPECT_EQ(wire(OneBroadcast()).size(), 13u);
    EXPECT_EQ(wire(Strengthen()).size(), 8u);
    // A string is a two-byte length and its characters: 1, 0 and "a", then 0, 0 for the empty one.
    EXPECT_EQ(wire(UserDefine{.key = "a", .value = ""}), std::string("\1\0a\0\0", 5));
    // 10000 is 0x2710 and is written with its low byte first, as 10 27. The card, the flag and a
    // four-byte count of targets make up the rest of the first 11 bytes.
    OneAttack attack{.skill_config_id = 10000, .from_card_id = 9, .skip_ready = 1, .attack_targets = {{}}};
    attack.attack_targets[0].crit_or_dodge.life_change.change_value = -2;
    EXPECT_EQ(wire(attack), std::string("\x10\x27\x09\0\0\0\1\1\0\0\0", 11) + std::string(13, '\0') +
                                "\xFE\xFF\xFF\xFF" + std::string(9, '\0'));
    EXPECT_EQ(wire(std::vector<std::uint32_t>{1, 2}), std::string("\2\0\0\0\1\0\0\0\2\0\0\0", 12));
}

TEST(Streams, AFailedReadLeavesItsTarget) {
    ReadStream stream(std::string("\x01\x02\0\0\0\0", 5));
    std::uint8_t byte = 0;
    EXPECT_TRUE(stream.Read(byte));
    bool yes = false;
    // The bool uses up the rest of the five bytes, so the two reads below find nothing and must
    // leave their targets alone.
    EXPECT_TRUE(stream.Read(yes));  // any number but 0 means true
    EXPECT_TRUE(yes);
    std::string text = "old";
    std::int32_t number = 7;
    EXPECT_FALSE(stream.Read(text));
    EXPECT_FALSE(stream.Read(number));
    EXPECT_EQ(text, "old");
    EXPECT_EQ(number, 7);
    // A false count must not reserve memory for millions of elements.
    ReadStream liar(std::string("\xFF\xFF\xFF\x7F\1\0\0\0\2\0\0\0\3", 13));
    std::vector<std::uint32_t> list;
    // The count claims 2147483647 elements, but only 9 bytes follow: two whole elements and one
    // byte of a third, which stays in the list although its read failed.
    EXPECT_FALSE(liar.Read(list));
    EXPECT_EQ(list.size(), 3u);
    WriteStream writer;
    // 70000 doesn't fit the two-byte length, whose limit is 65535, so an empty string is written
    // instead.
    writer.Write(std::string(70000, 'x'));
    EXPECT_EQ(writer.bytes(), std::string(2, '\0'));
}
