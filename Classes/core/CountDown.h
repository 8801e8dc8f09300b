// Adds the power that the player regains between two replies: one point every interval, up to the cap.
#pragma once

#include <cstdint>

#include "share/include/SingleInstance.h"

class CountDown : public SingleInstance<CountDown> {
public:
    ~CountDown();
    // Starts to count the seconds until the next point of power, and until the player's arena shield ends.
    void start();
    void count_time_down();

    // Takes over the server's power. `now` - `start`: the seconds of the present interval that have passed.
    void up_server_time(int start, int now, int power, bool resetTicks = true);
    void set_up_interval(int seconds);
    int get_player_power();
    int get_up_need_time() const { return m_upInterval - m_offset - m_ticks; }
    int getTheTimeRequiredToRecoverFullPower();

    // In the background the game doesn't count: `resumePowerCountDown` adds what was regained meanwhile.
    void pausePowerCountDown();
    void resumePowerCountDown();

private:
    int m_offset = 0;  // seconds of the present interval that had passed when `m_ticks` began
    int m_ticks = 0;   // seconds counted in the present interval
    int m_upInterval = 300;
    int m_power = 0;
    std::int64_t m_pauseTime = 0;
};

// The player's power now. `g_my_player_info.power` may lack the points regained since the last reply.
int currentPower();
int roomForPower();  // how many points are missing to the cap

// Part of the fixed interface, though the game doesn't call it: `getTheTimeRequiredToRecoverFullPower`.
