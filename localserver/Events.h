// What the server's other features count for the events.
#pragma once

// All gems that a player has ever spent.
struct SpentGems {
    long long count = 0;
};

// Power that came back while he had no room for it. At first some waits for everybody.
struct MissedPower {
    int points = 60;
    int boughtToday = 0;
};
