// The player's profile, purchases of power, and the days left on the month card.
#include "localserver/Answers.h"
#include "localserver/Arena.h"
#include "localserver/Trade.h"
#include "share/include/GlobalConfig.h"
#include "share/include/UnlockLevels.h"
#include "share/include/VIPConfig.h"

namespace {

// Every refusal comes before the gems are taken and the purchase is counted, so a failed purchase
// costs nothing and leaves today's price as it was.
void buyPower(World&, Session& session, const Message&) {
    Player& player = *session.player;
    const S_PowerConfig& rules = GlobalConfig::GetInstance()->GetPowerConfig();
    const int bought = static_cast<int>(player.powerBought.boughtToday);
    // The player's VIP experience adds purchases to the table's limit: 2 in the table and 3 from
    // VIP allow five a day.
    const int most = rules.maxBuyCount + VIPConfig::GetInstance()->GetVipAddBuyPowerCount(player.info.vipExp);
    // An empty price list is refused as well, so priceAfter always has a price to choose from.
    if (bought >= most || rules.expendRmb.empty())
        return session.refuse(powerPurchasesUsedUp);
    // The price depends on the purchases already made today, so it must be worked out before
    // boughtToday goes up.
    const int price = priceAfter(rules.expendRmb, bought);
    if (player.info.gems < price)
        return session.refuse(tooFewGems);
    // A gain of 0 means that no power was added, and the player then keeps the gems.
    if (gainPower(player, rules.add) == 0)
        return session.refuse(refused);
    player.info.gems -= price;
    ++player.powerBought.boughtToday;
    session.send(e_command::buyPowerResult,
                 BuyPowerResult{.success = true,
                                .power = static_cast<std::uint32_t>(player.info.power),
                                .gems = static_cast<std::uint32_t>(player.info.gems)});
}

}  // namespace

void playerAnswers(Answers& on) {
    on(e_command::getPlayerInfo, [](World& world, Session& session, const Message&) {
        // A reference to the stored profile, so the refreshed rank and team places stay there
        // after the reply. The developer's command below sends the profile without refreshing it.
        MyPlayerInfo& info = session.player->info;
        info.pvpRank = arenaRank(world, *session.player);  // fights of other players change the rank
        info.extra = openTeamPlaces(info.level);
        session.send(e_command::playerInfo, info);
    });
    on(e_command::developerPlayerInfo, [](World&, Session& session, const Message&) {
        session.send(e_command::developerPlayerInfo, session.player->info);
    });
    // Clears the whole record, which restores both the daily number of purchases and the first
    // price.
    on.eachDay([](World&, Player& player) { player.powerBought = {}; });
    on(e_command::buyPower, buyPower);
    on(e_command::getPowerBuyCount, [](World&, Session& session, const Message&) {
        session.send(e_command::powerBuyCount, session.player->powerBought);
    });
    on(e_command::getMonthCard, [](World&, Session& session, const Message&) {
        session.send(e_command::monthCard, AckMonthlyAwardLastDay{.lastDay = session.player->monthCardDays});
    });
}
