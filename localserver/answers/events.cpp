// Events: monthly rewards for gems bought and spent, the hot spring, buying missed power, the month card and
// rewards for inviting friends.
#include <algorithm>
#include <set>

#include "engine/base/clock.h"
#include "localserver/Answers.h"
#include "localserver/Events.h"
#include "localserver/Mailbox.h"
#include "localserver/Trade.h"
#include "localserver/WorldClock.h"
#include "share/include/Activity.h"
#include "share/include/GlobalConfig.h"
#include "share/include/InitialPlayerConfig.h"
#include "share/include/Numbers.h"

namespace {

// --- monthly rewards for spending gems ("rebates") and for buying them ("recharges")

struct MonthlyRewards {
    // -1 until `beginMonth` first runs for this player; after that, the value of `thisMonth` at
    // its latest run.
    int month = -1;
    // The player's total of spent gems when the month began. The total itself is never reset here,
    // so a month's spending is the difference: 5600 now and 5000 before make 600.
    long long spentBefore = 0;
    std::set<int> rebates;  // the `total` of each tier whose reward is taken
    // `earned` counts the purchases that hit this tier, `taken` the rewards handed out for them,
    // whether claimed or sent by letter.
    struct Recharge {
        int earned = 0, taken = 0;
        static bool fields(auto& io, auto& record) { return io(record.earned, record.taken); }
    };
    std::map<int, Recharge> recharges;  // by the `price` of the tier
    static constexpr const char* kName = "season";
    // The order of the values matters for reading saved files. A new value can't simply become the
    // fifth, since old files have their list in that place.
    static bool fields(auto& io, auto& record) {  // old files have a fifth field, a list
        return io(record.month, record.spentBefore, record.rebates, record.recharges);
    }
};

std::uint32_t secondsToNextMonth() {
    std::tm next = engine::localTime(worldSeconds());
    ++next.tm_mon;
    // Without this, 31 January would turn into 31 February, which carries over into March. In
    // December the month becomes 12, which `momentOf` has to carry into the next year, as `mktime`
    // does.
    next.tm_mday = 1;
    next.tm_hour = next.tm_min = next.tm_sec = 0;
    return static_cast<std::uint32_t>(engine::momentOf(next) - worldSeconds());
}

MonthlyRewards& monthlyRewardsOf(Player& player) {
    return player.own.of<MonthlyRewards>();
}

std::uint32_t spentIn(const MonthlyRewards& rewards, Player& player) {
    return static_cast<std::uint32_t>(player.own.of<SpentGems>().count - rewards.spentBefore);
}

// Turns a reward from the tables into the list that both `World::give` and letters accept, so a
// claimed reward and one sent by letter have the same contents.
std::vector<MailAccessoryCell> thingsOf(const ActivityReward& reward) {
    // Negative numbers become 0 instead of huge unsigned ones, and entries of 0 are dropped at the
    // end.
    const auto number = [](int value) { return static_cast<std::uint32_t>(std::max(0, value)); };
    std::vector<MailAccessoryCell> things{{.kind = giftGold, .count = number(reward.gold)},
                                          {.kind = giftGems, .count = number(reward.token)}};
    for (const auto& [id, count] : reward.cards)
        things.push_back({.kind = giftCards, .configId = number(id), .count = number(count)});
    for (const auto& [id, count] : reward.equips)
        things.push_back({.kind = giftEquips, .configId = number(id), .count = number(count)});
    for (const ItemData& item : reward.items)
        things.push_back({.kind = giftItems, .configId = number(item.itemId), .count = number(item.count)});
    std::erase_if(things, [](const MailAccessoryCell& thing) { return thing.count == 0; });
    return things;
}

// The names under which `sentToday` lists rewards sent by letter.
std::string rebateOf(int total) {
    // The claims look for exactly this text to tell whether a reward went out by letter, so build
    // it only here. The first word keeps a spending tier of 500 apart from a purchase tier of 500.
    return "spent " + std::to_string(total);
}
std::string giftFor(int price) {
    return "bought " + std::to_string(price);
}

// Sends the month's unclaimed rewards by letter, and marks them as taken.
void sendTheRest(World& world, Player& player) {
    const CActivity& events = *CActivity::GetInstance();
    MonthlyRewards& rewards = monthlyRewardsOf(player);
    const auto send = [&world, &player](const std::string& name, const ActivityReward& reward) {
        sendUntaken(world, player, "Last month's gifts", {{name, thingsOf(reward)}});
    };
    // A tier pays at most `count` times a month. With 5 earned, 1 taken and a count of 3, two
    // letters go out and `taken` ends at 3. Tiers that are no longer in the tables are passed
    // over.
    for (auto& [price, recharge] : rewards.recharges)
        if (const auto tier = events.GetSingleRechargeInfo().tiers.find(price);
            tier != events.GetSingleRechargeInfo().tiers.end())
            for (; recharge.taken < std::min(recharge.earned, tier->second.count); ++recharge.taken)
                send(giftFor(price), tier->second);
    // `insert` reports true only for a tier that wasn't taken yet, so this marks the tier and
    // decides on the letter in one step.
    for (const auto& [total, tier] : events.GetConsumeTokenInfo().tiers)
        if (total <= static_cast<int>(spentIn(rewards, player)) && rewards.rebates.insert(total).second)
            send(rebateOf(total), tier);
}

int thisMonth() {
    // Counting months through the years keeps December and the following January apart as
    // neighbours: 124 * 12 + 11 is 1499, and 125 * 12 + 0 is 1500.
    const std::tm date = engine::localTime(worldSeconds());
    return date.tm_year * 12 + date.tm_mon;
}

// Starts the monthly rewards anew if a month has ended. Called each day, so that gems count for the right
// month even if the player doesn't open the event.
void beginMonth(World& world, Player& player) {
    MonthlyRewards& rewards = monthlyRewardsOf(player);
    if (rewards.month >= 0 && rewards.month != thisMonth()) {  // -1: a new player
        // Has to come before the reset, because it needs the old month's `spentBefore`, purchases
        // and taken tiers.
        sendTheRest(world, player);
        // Clears all that was earned and taken, and makes the present total of spent gems the new
        // starting point. This also sets `month` back to -1, which the line below the block puts
        // right.
        rewards = {.spentBefore = player.own.of<SpentGems>().count};
    }
    rewards.month = thisMonth();
}

void sendRebates(World&, Session& session, const Message&) {
    const MonthlyRewards& rewards = monthlyRewardsOf(*session.player);
    AckConsumeTotalList reply{.value1 = spentIn(rewards, *session.player), .value2 = secondsToNextMonth()};
    // Only taken tiers get a row. Which others are within reach follows from the spent gems in
    // `value1`.
    for (const int total : rewards.rebates)
        reply.rows.push_back({.rowId = static_cast<std::uint32_t>(total), .claimed = true});
    session.send(e_command::ackConsumeTotalList, reply);
}

void giveRebate(World& world, Session& session, const Message& request) {
    Player& player = *session.player;
    MonthlyRewards& rewards = monthlyRewardsOf(player);
    AckConsumeTotalReward reply{.result = 1, .rowId = request.as<ReqConsumeTotalReward>().rowId};
    const S_ConsumeToken* const tier =
        CActivity::GetInstance()->GetConsumeToken(static_cast<int>(reply.rowId));
    // `insert` must stay the last condition, since it marks the tier as taken. Put earlier, it
    // would use up a tier that the player hasn't reached yet.
    if (tier && reply.rowId <= spentIn(rewards, player) && rewards.rebates.insert(tier->total).second) {
        reply.result = 0;
        reply.claimed = 1;
        // On the day of the letters, last month's reward and this month's can have the same name.
        // Once the new one is claimed, a further attempt should get the plain refusal, not the
        // hint about a letter.
        sentToday(player).erase(rebateOf(tier->total));
        fillIn(reply, player, world.give(player, thingsOf(*tier)));
    } else if (tier && sentToday(player).contains(rebateOf(tier->total))) {
        // The player may still see last month's reward on his screen although it is already in his
        // mailbox. This result tells him so.
        reply.result = kSentByLetter;
    }
    session.send(e_command::ackConsumeTotalReward, reply);
}

SingleRechargeRecord describe(int price, const MonthlyRewards::Recharge& recharge) {
    return {.rowId = static_cast<std::uint32_t>(price),
            .value = static_cast<std::uint32_t>(recharge.taken),
            .flag = recharge.earned > recharge.taken};
}

void sendRecharges(World&, Session& session, const Message&) {
    AckSingleRechargeRecord reply{.value1 = secondsToNextMonth()};
    for (const auto& [price, recharge] : monthlyRewardsOf(*session.player).recharges)
        reply.records.push_back(describe(price, recharge));
    session.send(e_command::ackSingleRechargeRecord, reply);
}

void giveRecharge(World& world, Session& session, const Message& request) {
    Player& player = *session.player;
    const int price = static_cast<int>(request.as<ReqSingleRechargeReward>().rowId);
    const auto& tiers = CActivity::GetInstance()->GetSingleRechargeInfo().tiers;
    const auto tier = tiers.find(price);
    AckSingleRechargeReward reply{.result = 1, .rowId = static_cast<std::uint32_t>(price)};
    // An unknown price must not get past this check, because `recharges[price]` creates an entry
    // for whatever it is asked for, and `sendRecharges` would then list it.
    if (tier != tiers.end()) {
        MonthlyRewards::Recharge& recharge = monthlyRewardsOf(player).recharges[price];
        // The same limit as in `sendTheRest`: with 5 earned and a count of 3, the fourth claim
        // fails.
        if (recharge.taken < std::min(recharge.earned, tier->second.count)) {
            ++recharge.taken;
            reply.result = 0;
            sentToday(player).erase(giftFor(price));
            fillIn(reply, player, world.give(player, thingsOf(tier->second)));
        } else if (sentToday(player).contains(giftFor(price))) {
            reply.result = kSentByLetter;
        }
        // Described only after `taken` has changed, so that the client sees the state after the
        // claim.
        const SingleRechargeRecord now = describe(price, recharge);
        reply.rowValue = now.value;
        reply.flag = now.flag;
    }
    session.send(e_command::ackSingleRechargeReward, reply);
}

// Counts a purchase for the highest tier that its gems reach, and finishes the task of the first purchase.
void countRecharge(World&, Session& session, const Message&) {
    constexpr std::uint32_t kFirstRecharge = 734;
    Player& player = *session.player;
    // Looks through the replies already made to this request, as only `orderPaySuccess` among them
    // proves that the purchase went through. The loop runs over a copy, since sending the notice
    // below may add to `session.replies` and invalidate the iterators.
    for (const Message& reply : std::vector(session.replies)) {
        if (reply.command != e_command::orderPaySuccess)
            continue;
        // There is no tier if the purchase is too small for the lowest one. It then counts for no
        // monthly reward, but still finishes the task.
        if (const auto* tier =
                CActivity::GetInstance()->GetSingleRechargeByPrice(player.own.of<LastRecharge>().gems))
            ++monthlyRewardsOf(player).recharges[tier->price].earned;
        // A player without this task, or with the task already finished, gets no second notice.
        const auto task = std::ranges::find(player.tasks, kFirstRecharge, &TaskData::taskId);
        if (task == player.tasks.end() || task->state != 0)
            continue;
        task->state = task->progress = 1;
        session.send(e_command::notifyFinishTask,
                     NotifyFinishTask{.taskId = kFirstRecharge, .state = 1, .progress = 1});
    }
}

// --- the hot spring

struct Baths {  // taken today
    bool atNoon = false, inTheEvening = false;
    static constexpr const char* kName = "baths";
    static bool fields(auto& io, auto& record) { return io(record.atNoon, record.inTheEvening); }
};

// Returns the mark for the present half of the day by reference, so that `bathe` can set it. If
// `fir_time_max` is 14, 14:59 still belongs to noon and 15:00 to the evening.
bool& bathNow(Player& player) {
    Baths& baths = player.own.of<Baths>();
    const bool isEvening = engine::localTime(worldSeconds()).tm_hour >
                           CActivity::GetInstance()->GetHotSpringConfig().fir_time_max;
    return isEvening ? baths.inTheEvening : baths.atNoon;
}

void sendHotSpring(World&, Session& session, const Message&) {
    const int wait = CActivity::GetInstance()->GetNextHotSpringTime(worldSeconds());
    // While the spring is closed, the bath is reported as not taken, whatever the stored marks
    // say.
    const bool isTaken = wait == 0 && bathNow(*session.player);
    session.send(e_command::ackHotSpringState,
                 AckHotSpringState{.state = static_cast<std::uint32_t>(wait), .taken = isTaken});
}

void bathe(World&, Session& session, const Message&) {
    MyPlayerInfo& info = session.player->info;
    bool& isTaken = bathNow(*session.player);
    const CActivity& events = *CActivity::GetInstance();
    const int cap = InitialPlayerConfig::GetInstance()->GetPower();
    AckHotSpring reply;
    // A waiting time above 0 means that the spring is closed. A second bath in the same half of
    // the day gets the same answer.
    if (events.GetNextHotSpringTime(worldSeconds()) > 0 || isTaken) {
        reply.result = reply.notNow;
    } else if (info.power >= cap) {
        reply.result = reply.powerIsFull;
    } else {
        // Marked only after all checks, so a player whose power is full keeps his bath and can
        // come back later within the opening hours.
        isTaken = true;
        gainPower(*session.player, events.GetHotSpringConfig().add_power_max);
    }
    reply.power = static_cast<std::uint32_t>(info.power);
    session.send(e_command::ackHotSpring, reply);
}

// --- missed power

OfflineReward missedPowerOf(Player& player) {
    // Also the source of the price in `buyMissedPower`, so the client is shown the same price that
    // is charged.
    return {.value1 = InitialPlayerConfig::GetInstance()->GetPower(),
            .value2 = player.own.of<MissedPower>().points,
            .value3 = GlobalConfig::GetInstance()->GetOfflineReward().perBuyToken};
}

void buyMissedPower(World&, Session& session, const Message&) {
    Player& player = *session.player;
    MissedPower& missed = player.own.of<MissedPower>();
    const int most = GlobalConfig::GetInstance()->GetOfflineReward().maxPowerBuyTimes;
    BuyOfflinePowerResult reply;
    // The checks that cost nothing come first and `take` comes last, so no gems are lost when
    // there is nothing to buy or no room for power.
    if (missed.points <= 0 || missed.boughtToday >= most)
        reply.result = reply.noneLeft;
    else if (player.info.power >= InitialPlayerConfig::GetInstance()->GetPower())
        reply.result = reply.powerIsFull;
    else if (take(player, {.gems = missedPowerOf(player).value3}) != Lack::nothing)
        reply.result = reply.tooFewGems;
    else {
        // Takes off only what `gainPower` reports as gained. If it returns 30 of 80 missed points,
        // the other 50 stay for a later purchase.
        missed.points -= gainPower(player, missed.points);
        ++missed.boughtToday;
    }
    fillIn(reply, player);
    reply.power = static_cast<std::uint32_t>(player.info.power);
    reply.state = missedPowerOf(player);
    session.send(e_command::buyOfflinePowerResult, reply);
}

// --- the month card: sends gems for each day, also for days without a login

struct MonthCard {
    int paidDay = 0;  // the last day whose gems were sent; 0: none
    static constexpr const char* kName = "month card";
    static bool fields(auto& io, auto& record) { return io(record.paidDay); }
};

void payMonthCard(World& world, Player& player) {
    constexpr std::uint32_t kGems = 100;
    // A card of 30 days pays at once and leaves the 30 as it is; the next day pays again and
    // leaves 29. At 1 left, the following day only brings the number to 0. That makes 30 payments
    // in all.
    const std::uint32_t left = player.monthCardDays;  // still includes the day whose gems were sent last
    if (left == 0)
        return;
    int& paidDay = player.own.of<MonthCard>().paidDay;
    // Stores today's day and keeps the previous one for the sum. A second call on the same day
    // finds that 0 days have passed and sends nothing.
    const int last = std::exchange(paidDay, today());
    const auto passed = static_cast<std::uint32_t>(std::clamp(today() - last, 0, toInt(left)));
    // One of the days left was already paid, hence `left - 1`. With 3 left and five days away,
    // `passed` is limited to 3, 2 days are due, and the card ends.
    const std::uint32_t due = last == 0 ? 1 : std::min(passed, left - 1);
    if (last != 0)
        player.monthCardDays -= passed;
    // Forgets the last payment once the card has run out, so that the next card again pays on the
    // day it is bought.
    if (player.monthCardDays == 0)
        paidDay = 0;
    if (due > 0)
        world.sendMail(player, "Your monthly card",
                       due == 1 ? "Today's gems, with thanks."
                                : engine::formatText("The gems of %d days, with thanks.", due),
                       {{.kind = giftGems, .count = due * kGems}});
}

// --- the player who has invited this player

struct Referrer {
    // One record serves both sides: `playerId` belongs to the player as a guest, `thanked` to the
    // same player as a host.
    std::uint32_t playerId = 0;  // 0: this player has named nobody
    int thanked = 0;             // rewards that this player got for inviting others
    static constexpr const char* kName = "referrer";
    static bool fields(auto& io, auto& record) { return io(record.playerId, record.thanked); }
};

// Limits only the thanks to the host. Players who name him after that still get their own welcome
// gift.
constexpr int kMostThanks = 20;

constexpr int kRocket = 126;
const std::vector<MailAccessoryCell> kThanks{{.kind = giftGems, .count = 100},
                                             {.kind = giftGold, .count = 20'000},
                                             {.kind = giftItems, .configId = kRocket, .count = 3}};

// A template because the two replies are different types with the same members for the referrer.
template <class R>
R describeReferrer(Player& player, World& world) {
    // A result of 1 means that there is nobody to show. For a player who has named nobody, this
    // relies on `find` knowing no player with the id 0.
    R reply{.result = 1};
    if (const Player* const referrer = world.find(player.own.of<Referrer>().playerId)) {
        const FriendDetail him = describe(*referrer);
        reply.result = 0;
        reply.name = him.name;
        reply.headConfigId = static_cast<std::int32_t>(him.leaderCard.configId);
        reply.headGrade = static_cast<std::int32_t>(him.leaderCard.star);
        reply.value5 = static_cast<std::int32_t>(him.playerId);
    }
    return reply;
}

void sendReferrer(World& world, Session& session, const Message&) {
    auto reply = describeReferrer<AckReferrerInfo>(*session.player, world);
    reply.rewards = kThanks;
    session.send(e_command::ackReferrerInfo, reply);
}

void setReferrer(World& world, Session& session, const Message& request) {
    Player& player = *session.player;
    // A reference into the stored record, so the assignment below is what makes the choice last.
    // Nothing here ever sets it back to 0, so a player can name a referrer only once and is
    // rewarded only once.
    std::uint32_t& known = player.own.of<Referrer>().playerId;
    Player* const referrer = world.find(static_cast<std::uint32_t>(request.as<ReqAddReferrer>().referrerId));
    if (!referrer || referrer == &player || known != 0)
        return session.send(
            e_command::ackReferrer,
            AckReferrer{.result = referrer ? AckReferrer::refused : AckReferrer::noSuchPlayer});
    // Must come before the reply, since `describeReferrer` reads the referrer from the record.
    known = idOf(*referrer);
    session.send(e_command::ackReferrer, describeReferrer<AckReferrer>(player, world));
    world.sendMail(player, "Welcome!", referrer->info.name + " invited you. This is for you.", kThanks);
    // The reference lets the count in the host's own record grow with each letter of thanks, up to
    // the limit.
    if (int& thanked = referrer->own.of<Referrer>().thanked; thanked < kMostThanks) {
        ++thanked;
        world.sendMail(*referrer, "A friend you invited",
                       player.info.name + " came because you invited them. Thank you!", kThanks);
    }
}

}  // namespace

void eventsAnswers(Answers& on) {
    on(e_command::getRebates, sendRebates);
    on(e_command::claimRebate, giveRebate);
    on(e_command::getSingleRecharge, sendRecharges);
    on(e_command::claimSingleRecharge, giveRecharge);
    on.after(e_command::orderPaySuccess, countRecharge);
    // Pays the first day of a new card right after the purchase instead of on the next day. If
    // today is already paid, or there is no card, the call sends nothing, so it does no harm after
    // other purchases.
    on.after(e_command::orderPaySuccess,
             [](World& world, Session& session, const Message&) { payMonthCard(world, *session.player); });
    on.eachDay(beginMonth);
    on.eachDay(payMonthCard);
    // Only the number of purchases starts anew each day; the missed points stay, so they can still
    // be bought later.
    on.eachDay([](World&, Player& player) {
        player.own.of<Baths>() = {};
        player.own.of<MissedPower>().boughtToday = 0;
    });
    on(e_command::getHotSpring, sendHotSpring);
    on(e_command::takeHotSpring, bathe);
    on(e_command::getOfflinePower, [](World&, Session& session, const Message&) {
        session.send(e_command::offlineReward, missedPowerOf(*session.player));
    });
    on(e_command::buyOfflinePower, buyMissedPower);
    on(e_command::getReferrer, sendReferrer);
    on(e_command::setReferrer, setReferrer);
}
