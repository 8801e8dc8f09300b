// The camp war's state: two camps with three towers each, fighting every evening.
#pragma once

#include <algorithm>
#include <array>
#include <cstdint>

#include "localserver/World.h"

struct CampWar {
    static constexpr int kFullLife = 10'000;
    struct Camp {
        std::array<std::int32_t, 3> towers{kFullLife, kFullLife, kFullLife};  // by lane
        std::int32_t kills = 0, glory = 0, members = 0;
        static bool fields(auto& io, auto& record) {
            return io(record.towers, record.kills, record.glory, record.members);
        }
        auto fallen() const { return std::ranges::count(towers, 0); }
    };
    // A lane can be attacked while both its towers stand.
    bool isOpen(std::size_t lane) const {
        return std::ranges::all_of(camps, [lane](const Camp& camp) { return camp.towers[lane] > 0; });
    }
    bool isDecided() const { return !isOpen(0) && !isOpen(1) && !isOpen(2); }
    int number = 0;  // this war's number; 0: no war has been planned yet
    std::int64_t begins = 0, ends = 0;
    std::int64_t movedAt = 0;  // the fights of made-up players are computed up to this time
    std::array<Camp, 2> camps;
    static constexpr const char* kName = "camp war";
    static bool fields(auto& io, auto& record) {
        return io(record.number, record.begins, record.ends, record.movedAt, record.camps);
    }
};

struct Warrior {
    int war = 0, camp = 0;  // the last war that the player joined, and his camp in it
    bool unused = false;    // old files have a value here
    bool won = false;       // whether his camp has won that war
    std::int64_t revivesAt = 0, attacksAt = 0;
    std::int32_t inARow = 0, glory = 0;
    std::array<CampWar::Camp, 2> result;  // both camps at the end of that war
    static constexpr const char* kName = "warrior";
    static bool fields(auto& io, auto& record) {  // old files have a tenth field, a bool
        return io(record.war, record.camp, record.unused, record.won, record.revivesAt, record.attacksAt,
                  record.inARow, record.glory, record.result);
    }
};
