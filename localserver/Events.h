// What the server's other features count for the events.
#pragma once

// All gems that a player has ever spent.
struct SpentGems {
    long long count = 0;
};

// Without those that come on top.
struct LastRecharge {
    int gems = 0;
};

// What tasks count and nothing else remembers.
struct Deeds {
    int wonStages = 0, draws = 0, strengthened = 0, evolved = 0, arenaFights = 0, arenaWins = 0;
    int rechargedGems = 0;
    int days = 0, lastDay = -1;  // on which he was here
};

// Power that came back while he had no room for it. At first some waits for everybody.
struct MissedPower {
    int points = 60;
    int boughtToday = 0;
};
