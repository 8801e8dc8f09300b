// The draw pool and the two special draws.
#include "localserver/Answers.h"
#include "share/include/GlobalConfig.h"

void lotteryAnswers(Answers& on) {
    on(e_command::getLotteryPool, [](World&, Session& session, const Message&) {
        session.send(e_command::myLotteryPool, session.player->lotteryPool);
    });
    on(e_command::getLotteryMode, [](World&, Session& session, const Message& request) {
        const std::uint32_t mode = request.as<GetLotteryModeInfo>().mode;
        const GlobalConfig& rules = *GlobalConfig::GetInstance();
        const bool equipment = mode == 5;
        const int price = equipment ? rules.FindByKeyAsInt("token_lottery_equip_consume_1")
                                    : rules.FindByKeyAsInt("token_lottery_consume_token_1");
        session.send(e_command::lotteryModeInfo,
                     LotteryModeInfo{.mode = mode,
                                     .text3 = equipment ? "Forged today" : "Heroes of the day",
                                     .value4 = static_cast<std::uint32_t>(price),
                                     .items = session.player->lotteryPool.pool_items});
    });
}
