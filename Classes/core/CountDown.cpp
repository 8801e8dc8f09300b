// Adds the power that the player regains between two replies, and counts down his arena shield.
#include "Classes/core/CountDown.h"

#include <algorithm>

#include "Classes/core/PlayerState.h"
#include "Classes/core/ServerClock.h"
#include "Classes/core/state/PvpState.h"
#include "engine/director.h"
#include "share/include/InitialPlayerConfig.h"

namespace {

// A timer running in real time calls `count_time_down` once a second, and `m_power` grows by one
// whenever an interval is full. `m_offset` and `m_ticks` together tell how much of the interval
// has passed. A server reply replaces the power and the offset, while a resume works out the
// missed points from the server's clock. Wherever `m_power` is set from a number, the cap from the
// player config limits it.
int highestPower() {
    return InitialPlayerConfig::GetInstance()->GetPower();
}

}  // namespace

CountDown::~CountDown() {
    engine::director().timers().stopAll(this);
}

void CountDown::start() {
    engine::director().timers().start(this, "power", {.interval = 1, .realTime = true},
                                      [this](float) { count_time_down(); });
}

void CountDown::count_time_down() {
    if (g_protectSheild > 0)
        --g_protectSheild;
    // With an interval of 300 and an offset of 120, the point comes at tick 180. The offset is
    // then cleared, so the next one takes the full 300.
    if (++m_ticks < m_upInterval - m_offset)
        return;
    m_power = std::min(m_power + 1, highestPower());
    m_ticks = 0;
    m_offset = 0;
}

void CountDown::up_server_time(int start, int now, int power, bool resetTicks) {
    takeServerTime(now);
    if (resetTicks)
        m_ticks = 0;
    m_power = std::min(std::max(0, power), highestPower());
    constexpr std::int64_t kLongest = 1'000'000'000;  // a wrong clock must not make `m_offset` overflow
    // Subtracts in 64 bits, so that two distant `int` times can't overflow before the clamp. A
    // `now` before `start` gives a negative offset and thus a longer wait.
    m_offset = static_cast<int>(std::clamp(std::int64_t{now} - start, -kLongest, kLongest));
}

void CountDown::set_up_interval(int seconds) {
    if (seconds > 0)
        m_upInterval = seconds;
}

int CountDown::get_player_power() {
    m_power = std::min(m_power, highestPower());
    return m_power;
}

int CountDown::getTheTimeRequiredToRecoverFullPower() {
    if (my_card_data_manager.size() == 0 || get_player_power() >= highestPower())
        return 0;
    // The point under way needs only its remaining time, the others a full interval each: cap 60,
    // power 57 and 100 seconds left give 300 * 2 + 100 = 700.
    return m_upInterval * (highestPower() - m_power - 1) + get_up_need_time();
}

void CountDown::pausePowerCountDown() {
    m_pauseTime = serverNow();
}

void CountDown::resumePowerCountDown() {
    const int elapsed =
        static_cast<int>(std::clamp<std::int64_t>(serverNow() - m_pauseTime, 0, INT32_MAX / 2));
    // With an interval of 300, an offset of 250 and 400 seconds away, `rest` is 350: the new
    // offset is 50, and 1 + 1 points are added.
    const int rest = m_offset + elapsed % m_upInterval;
    m_offset = rest % m_upInterval;
    // `rest` can be negative, since `m_offset` can
    const int points = std::max(0, elapsed / m_upInterval + rest / m_upInterval);
    m_power = std::min(m_power + points, highestPower());
    m_ticks = 0;
    g_my_player_info.power = m_power;
}

int currentPower() {
    // The counter is capped, so a power above the cap is found only in `g_my_player_info`. Taking
    // the larger number keeps it.
    return std::max(g_my_player_info.power, CountDown::GetInstance()->get_player_power());
}

int roomForPower() {
    return std::max(0, highestPower() - CountDown::GetInstance()->get_player_power());
}
