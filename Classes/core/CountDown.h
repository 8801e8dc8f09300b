// Counts the player's power between two replies: one point every interval, up to the cap.
#pragma once

#include <cstdint>

#include "share/include/SingleInstance.h"

class CountDown : public SingleInstance<CountDown> {
public:
    ~CountDown();
    // Ticks once a second of real time from now on; again changes nothing.
    void start();
    void count_time_down();

    // The server's power, with its clock when the current interval began and now.
    void up_server_time(int start, int now, int power, bool resetTicks = true);
    void set_up_interval(int seconds);
    int get_player_power();
    int get_up_need_time() const { return m_upInterval - m_offset - m_ticks; }
    int getTheTimeRequiredToRecoverFullPower();

    // The game does not tick in the background.
    void pausePowerCountDown();
    void resumePowerCountDown();

private:
    int m_offset = 0;  // seconds of the interval that had passed when the power was last told
    int m_ticks = 0;   // seconds since
    int m_upInterval = 300;
    int m_power = 0;
    std::int64_t m_pauseTime = 0;
};

// The player's power. What has grown since the last reply stands in the countdown only.
int currentPower();
int roomForPower();  // up to the cap

// Part of the fixed interface, though nothing here calls it: `getTheTimeRequiredToRecoverFullPower`.
