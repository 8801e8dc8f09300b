// Offers for real money.
#include "Classes/core/Payment.h"
#include "Classes/core/state/StoreState.h"
#include "tests/support/fingers.h"
#include "tests/support/pictures.h"
#include "tests/support/sample_player.h"

namespace {

// Sets up the shop for real money in different states of the player's purchases. Each setup begins
// with poor, which clears the month card, the first recharge record and any payment under way, so
// that globals changed for one picture do not leak into the next. What a picture needs is then set
// on top.
void poor() {
    becomeSamplePlayer();
    g_monthBuyLastDay = 0;
    rechargeState().g_firstRechargeRecord = AckDoubleRechargeStatus();
    forgetPayment();
}

void stillPays() {
    poor();
    // Must come after poor, which forgets any payment.
    beginPayment();
}

const Pictures kRecharge{"recharge",
                         {{"offers", SCENE_RECHARGE, poor},
                          {"still_open", SCENE_RECHARGE, stillPays, 1,
                           [] {
                               fingers::tap({250, 473});
                           }},
                          {"month_card", SCENE_RECHARGE,
                           [] {
                               poor();
                               // Set after poor, which puts it back to 0.
                               g_monthBuyLastDay = 21;
                               rechargeState().g_firstRechargeRecord =
                                   AckDoubleRechargeStatus{.firstRechargeDone = true, .flag2 = true};
                           }},
                          {"top_vip", SCENE_RECHARGE, [] {
                               poor();
                               g_my_player_info.vipExp = 99'999'999;
                           }}}};

}  // namespace
