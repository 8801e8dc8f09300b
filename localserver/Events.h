// What several features record for events and tasks: gems, deeds and missed power.
#pragma once

// All gems that a player has ever spent, except on bets.
struct SpentGems {
    long long count = 0;
    static constexpr const char* kName = "spent gems";
    static bool fields(auto& io, auto& record) { return io(record.count); }
};

// The gems of the last purchase, without bonus gems.
struct LastRecharge {
    int gems = 0;
    static constexpr const char* kName = "last recharge";
    static bool fields(auto& io, auto& record) { return io(record.gems); }
};

// What a player has done so far, as tasks count it.
struct Deeds {
    int wonStages = 0, draws = 0, strengthened = 0, evolved = 0, arenaFights = 0, arenaWins = 0;
    int rechargedGems = 0;
    int days = 0;  // days on which the player has played
    static constexpr const char* kName = "deeds";
    static bool fields(auto& io, auto& record) {
        return io(record.wonStages, record.draws, record.strengthened, record.evolved, record.arenaFights,
                  record.arenaWins, record.rechargedGems, record.days);
    }
};

// Power that would have grown back while the player's power was full. It can be bought.
struct MissedPower {
    int points = 0;
    int boughtToday = 0;
    static constexpr const char* kName = "missed power";
    static bool fields(auto& io, auto& record) { return io(record.points, record.boughtToday); }
};
