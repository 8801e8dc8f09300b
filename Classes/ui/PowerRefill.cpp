// Sells power for gems.
#include "Classes/ui/PowerRefill.h"

#include <algorithm>

#include "Classes/core/CountDown.h"
#include "Classes/core/state/StoreState.h"
#include "Classes/net/records/ItemMessages.h"
#include "Classes/ui/Boxes.h"
#include "Classes/ui/Screen.h"
#include "Classes/ui/TodaysPrice.h"
#include "share/include/GlobalConfig.h"
#include "share/include/VIPConfig.h"

namespace {

// Decides whether the player may buy power and leads him through the purchase. Both offers check
// the daily limit and then call `ask`, which shows the price, the purchases left and the points
// that fit. Confirming passes through `payAsShown` to `buy`, which sends the request. The limit,
// the purchases made and the price are read from shared state at each call, and the limit is a
// configured count plus what the player's VIP experience adds.
int limit() {
    return GlobalConfig::GetInstance()->GetPowerConfig().maxBuyCount +
           VIPConfig::GetInstance()->GetVipAddBuyPowerCount(g_my_player_info.vipExp);
}

int bought() {
    return static_cast<int>(g_powerBuyCount.boughtToday);
}

void ask(Node& screen, const char* question, std::function<void()> refresh) {
    const auto buy = [&screen, refresh] {
        // The limit and the gems are checked again, since both may have changed while the box was
        // open.
        if (isPowerUsedUp())
            return showPowerLimit();
        if (g_my_player_info.gems < priceOfPower())
            return offerGems();
        requestOnce(screen, e_command::buyPower, ReqBuyPower(), {"buy_power_success"}, refresh);
    };
    // Keeps the price of this moment, while `priceOfPower` goes along as a function that gives the
    // current one. The last callback asks the whole question anew.
    const auto agree = [&screen, question, refresh, buy, price = priceOfPower()] {
        payAsShown(screen, price, priceOfPower, buy,
                   [&screen, question, refresh] { ask(screen, question, refresh); });
    };
    // If more was bought than the limit now allows, say 6 of 5, the text says 0 left and not -1.
    ShowAlertView({.text = formatText(LocalizedText(question), priceOfPower()) +
                           formatText(LocalizedText("count_can_buy_power"), std::max(0, limit() - bought())) +
                           fittingPowerText(GlobalConfig::GetInstance()->GetPowerConfig().add),
                   .parent = &screen,
                   .buttons = {{LocalizedText("alertview_confirm"), agree},
                               {LocalizedText("alertview_cancel"), nullptr}}});
}

}  // namespace

bool isPowerUsedUp() {
    return bought() >= limit();
}

std::string fittingPowerText(int points) {
    return formatText(LocalizedText("power_that_fits"), std::min(points, roomForPower()));
}

void confirmLostPower(Node& screen, int points, const std::string& question,
                      const std::function<void()>& take) {
    // Asks only if a part would be lost. For 50 points, room for 20 brings the question; room for
    // 50 or more, or none at all, calls `take` at once.
    if (roomForPower() == 0 || roomForPower() >= points)
        return take();
    ShowAlertView({.text = question + fittingPowerText(points),
                   .parent = &screen,
                   .buttons = {{LocalizedText("alertview_confirm"), take},
                               {LocalizedText("alertview_cancel"), nullptr}}});
}

int priceOfPower() {
    return priceAfter(GlobalConfig::GetInstance()->GetPowerConfig().expendRmb, bought());
}

void offerPower(Node& screen, std::function<void()> refresh) {
    if (isPowerUsedUp())
        return showPowerLimit();
    ask(screen, "battle_menu_power_is_not_enough", std::move(refresh));
}

void refillPower(Node& screen, std::function<void()> refresh) {
    // Full power is refused before the limit is looked at. `offerPower` has no such check, as it
    // is meant for a player with too little.
    if (roomForPower() == 0)
        return showNotice(LocalizedText("buy_power_refuse_info"));
    if (isPowerUsedUp())
        return showPowerLimit();
    ask(screen, "buy_power_confirm_info", std::move(refresh));
}

void showPowerLimit() {
    showNotice(formatText(LocalizedText("buy_power_max_count"), limit(), limit()));
}
