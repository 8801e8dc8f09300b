// What the server's other features count for the events.
#pragma once

// All gems that a player has ever spent.
struct SpentGems {
    long long count = 0;
    static constexpr const char* kName = "spent gems";
    static bool fields(auto& io, auto& record) { return io(record.count); }
};

// Without those that come on top.
struct LastRecharge {
    int gems = 0;
    static constexpr const char* kName = "last recharge";
    static bool fields(auto& io, auto& record) { return io(record.gems); }
};

// What tasks count and nothing else remembers.
struct Deeds {
    int wonStages = 0, draws = 0, strengthened = 0, evolved = 0, arenaFights = 0, arenaWins = 0;
    int rechargedGems = 0;
    int days = 0;  // on which he was here
    static constexpr const char* kName = "deeds";
    static bool fields(auto& io, auto& record) {
        return io(record.wonStages, record.draws, record.strengthened, record.evolved, record.arenaFights,
                  record.arenaWins, record.rechargedGems, record.days);
    }
};

// Power that came back while he had no room for it.
struct MissedPower {
    int points = 0;
    int boughtToday = 0;
    static constexpr const char* kName = "missed power";
    static bool fields(auto& io, auto& record) { return io(record.points, record.boughtToday); }
};
