// Counts the player's power up between two replies: one point every interval, up to the cap.
#pragma once

#include <cstdint>

#include "share/include/SingleInstance.h"

class CountDown : public SingleInstance<CountDown> {
public:
    ~CountDown();
    // Counts once a second of real time from now on. Calling it again changes nothing.
    void start();
    void count_time_down();

    // Takes over the server's power. `start` and `now`, by its clock: the current interval's begin, and now.
    void up_server_time(int start, int now, int power, bool resetTicks = true);
    void set_up_interval(int seconds);
    int get_player_power();
    int get_up_need_time() const { return m_upInterval - m_offset - m_ticks; }
    int getTheTimeRequiredToRecoverFullPower();

    // The game has no frames in the background: `resume` adds what has grown meanwhile.
    void pausePowerCountDown();
    void resumePowerCountDown();

private:
    int m_offset = 0;  // seconds of the interval that had passed at the last reply
    int m_ticks = 0;   // seconds since
    int m_upInterval = 300;
    int m_power = 0;
    std::int64_t m_pauseTime = 0;
};

// The player's power now. `g_my_player_info.power` doesn't have the points added since the last reply.
int currentPower();
int roomForPower();  // how much is missing to the cap

// Part of the fixed interface, though nothing here calls it: `getTheTimeRequiredToRecoverFullPower`.
