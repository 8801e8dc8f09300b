// Paid and free draws of heroes and equipment by the tables' rates, the tavern's draws, and the extra reward
// for draws of ten.
#include <algorithm>

#include "engine/base/random.h"
#include "localserver/Answers.h"
#include "localserver/Trade.h"
#include "localserver/WorldClock.h"
#include "share/include/GlobalConfig.h"
#include "share/include/Lotterry10RewardConfig.h"
#include "share/include/LotteryConfig.h"

namespace {

// The waits are in seconds: 10 minutes between free friend draws, and three days, or 259,200
// seconds, between free gem draws.
constexpr int kFreeFriendDraws = 3, kFriendWait = 600, kGemWait = 3 * 24 * 3600;
constexpr int kStampsForReward = 3;

// One player's record of draws, reached through own.of<Draws>(). beginDay resets the two daily
// counters, while the waiting times and the stamps carry over to the next day. A new member must
// also be listed in `fields`, or io won't handle it.
struct Draws {
    int friendDraws = 0;        // free friend draws that were used today
    unsigned guestChanges = 0;  // paid changes of the tavern's guests today; the next price depends on them
    std::int64_t nextFriend = 0, nextGem = 0;  // when the next free draw of each kind is possible
    int stamps = 0;                            // unused stamps; ten heroes drawn at once for gems give one
    static constexpr const char* kName = "draws";
    static bool fields(auto& io, auto& record) {
        return io(record.friendDraws, record.guestChanges, record.nextFriend, record.nextGem, record.stamps);
    }

    int secondsToFriend() { return secondsLeft(nextFriend, kFriendWait); }
    int secondsToGem() { return secondsLeft(nextGem, kGemWait); }
    // Needs both an unused draw for today and an elapsed wait, and changes nothing if either is
    // lacking. Even the third draw starts the wait of 600 seconds, and beginDay doesn't clear it,
    // so a draw shortly before the new day can delay the first one after it.
    bool takeFreeFriendDraw() {
        if (friendDraws >= kFreeFriendDraws || secondsToFriend() > 0)
            return false;
        ++friendDraws;
        nextFriend = worldSeconds() + kFriendWait;
        return true;
    }
    // Only the wait limits this draw; there is no daily count.
    bool takeFreeGemDraw() {
        if (secondsToGem() > 0)
            return false;
        nextGem = worldSeconds() + kGemWait;
        return true;
    }
};

// A kind of draw: its number in requests, its number in the tables, and its prices.
struct Kind {
    std::uint32_t request;
    int lottery;
    // Points to the member of Cost that receives the price, so pay can charge any currency without
    // a branch for each.
    long long Cost::*currency;
    const char *one, *ten;  // keys of the prices for one draw and for ten; null: not offered
};
// Requests 4 and 5 have no price for ten, so pay refuses them with a count of 10. Requests 3 and 5
// cost the same for a single draw but use different tables, 9 and 7.
constexpr Kind kKinds[] = {
    {1, 3, &Cost::friendPoints, "friend_lottery_consume_friend_point_1",
     "friend_lottery_consume_friend_point_10"},
    {2, 4, &Cost::gems, "token_lottery_consume_token_1", "token_lottery_consume_token_10"},
    {0, 5, &Cost::gold, "gold_lottery_consume_1", "gold_lottery_consume_10"},
    {4, 6, &Cost::gems, "token_lottery_consume_token_1", nullptr},
    {5, 7, &Cost::gems, "token_lottery_equip_consume_1", nullptr},
    {3, 9, &Cost::gems, "token_lottery_equip_consume_1", "token_lottery_equip_consume_10"},
};
// Request numbers that the code treats specially. Of these only kGems also has a row in kKinds;
// the others are paid for in their own ways.
constexpr std::uint32_t kRocket = 10, kFreeFriend = 8, kFreeGem = 9, kGems = 2, kTavern = 7;

// Takes the price of a draw. Returns the draw's number in the tables, or 0 after sending a refusal.
int pay(Session& session, std::uint32_t type, std::uint32_t count) {
    Player& player = *session.player;
    Draws& draws = player.own.of<Draws>();
    const GlobalConfig& rules = *GlobalConfig::GetInstance();
    // Returns 0 so that sending the refusal and returning the failure value fit into one return
    // statement.
    const auto refuse = [&session](std::uint32_t code) {
        session.refuse(code);
        return 0;
    };
    // A free draw is used up here, without a price and without the table check below. With a count
    // of 10 these types match no branch that follows, and `lottery` stays 0.
    if ((type == kFreeFriend || type == kFreeGem) && count == 1) {
        const bool isFree = type == kFreeFriend ? draws.takeFreeFriendDraw() : draws.takeFreeGemDraw();
        return !isFree ? refuse(freeDrawFailed) : type == kFreeFriend ? 11 : 12;
    }
    Cost cost;
    int lottery = 0;
    if (type == kRocket) {
        // The rocket costs items instead of a currency, one for each draw: ten draws take ten
        // items.
        cost.items = {
            {.itemId = rules.FindByKeyAsInt("lottery_nian_item"), .count = static_cast<int>(count)}};
        lottery = 10;
    } else if (const auto* kind = std::ranges::find(kKinds, type, &Kind::request); kind != std::end(kKinds)) {
        // draw lets only 1 and 10 through, so any count other than 1 means ten here.
        const char* price = count == 1 ? kind->one : kind->ten;
        if (!price)
            return refuse(refused);
        // Ten draws have a price of their own in the table; it isn't worked out from the price of
        // one. The member pointer puts it into the right currency, for example into cost.gems for
        // request 2.
        cost.*kind->currency = rules.FindByKeyAsInt(price);
        lottery = kind->lottery;
    }
    if (!CLotteryConfig::GetInstance()->FindLotteryByType(lottery))  // an unknown draw must not cost anything
        return refuse(refused);
    // Payment is the last step that can fail, so the refusals above cost the player nothing.
    if (const Lack lack = take(player, cost); lack != Lack::nothing)
        return refuse(codeFor(lack));
    return lottery;
}

// Whether each bag that a draw may fill has room for one more thing. That is enough for a draw of ten too,
// which may overfill the bag.
bool hasRoom(const Player& player, std::uint32_t type) {
    // Types 0, 3 and 5 need room for equipment only, the rocket needs room for both equipment and
    // cards, and the other types need room for cards only. A full card bag therefore doesn't stop
    // type 5, but it does stop type 2.
    const bool isGear = type == 0 || type == 3 || type == 5;
    return (!(isGear || type == kRocket) || hasRoomForEquips(player, 1)) &&
           (isGear || hasRoomForCards(player, 1));
}

// --- the tavern

void drawNewGuests(World& world, Player& player) {
    // The new pool replaces the old one as a whole, so value1 is saved first and then continued:
    // after a pool with 4 comes one with 5.
    const std::uint32_t last = player.lotteryPool.value1;
    player.lotteryPool = world.drawPool();
    player.lotteryPool.value1 = last + 1;
    const S_LotteryLevel& rules = GlobalConfig::GetInstance()->GetLotteryLevel();
    // value3 is the price in gems that changeGuests will take for the next change. It depends on
    // the number of changes already paid for today, so callers must update guestChanges before
    // they call this function.
    player.lotteryPool.value3 =
        static_cast<std::uint32_t>(rules.get_change_lottery_need(player.own.of<Draws>().guestChanges).second);
}

// Resets the count of free friend draws and the price of new guests, and changes the tavern's guests.
void beginDay(World& world, Player& player) {
    // The counters are reset before the guests are drawn, because the new pool gets its price from
    // guestChanges. In the opposite order the first change of the day would still cost yesterday's
    // price.
    Draws& draws = player.own.of<Draws>();
    draws.friendDraws = 0;
    draws.guestChanges = 0;
    drawNewGuests(world, player);
}

void changeGuests(World& world, Session& session, const Message&) {
    Player& player = *session.player;
    // Charges the price stored in the current pool, which is the one the client was sent. On a
    // refusal the guests and the price stay as they are.
    if (const Lack lack = take(player, {.gems = player.lotteryPool.value3}); lack != Lack::nothing)
        return session.refuse(codeFor(lack));
    // Counted before the new pool is drawn, so that the pool already carries the price of the
    // following change.
    ++player.own.of<Draws>().guestChanges;
    drawNewGuests(world, player);
    session.send(e_command::changeMyLotteryPoolResult,
                 ChangeMyLotteryPoolResult{.gems = static_cast<std::uint32_t>(player.info.gems),
                                           .pool = player.lotteryPool});
}

void drawGuest(World& world, Session& session) {
    Player& player = *session.player;
    const auto& guests = player.lotteryPool.pool_items;
    // Tested before payment, so an empty tavern takes no gems and the index below has a valid
    // range.
    if (guests.empty())
        return session.refuse(refused);
    // The price comes from the pool itself. Drawing a guest doesn't change the pool, so the same
    // guests remain for the next draw.
    if (const Lack lack = take(player, {.gems = player.lotteryPool.value5}); lack != Lack::nothing)
        return session.refuse(codeFor(lack));
    // Both bounds are inclusive, hence the - 1: with three guests the index is 0, 1 or 2.
    const auto chosen = engine::randomInteger(0, static_cast<std::int64_t>(guests.size()) - 1);
    // cardValue lies 10'000 above the configId of the card: 10'025 gives card 25. A value below
    // 10'000 would wrap around to a huge unsigned id.
    const std::uint32_t card = guests[static_cast<std::size_t>(chosen)].cardValue - 10'000;
    LotteryResponse reply{.success = true};
    fillIn(reply, player, world.give(player, {{.kind = giftCards, .configId = card, .count = 1}}));
    session.send(e_command::lotteryResponse, reply);
}

// --- all draws

void draw(World& world, Session& session, const Message& message) {
    // The checks of count and room come before pay, because pay takes the price or uses up a free
    // draw at once and nothing here gives it back.
    const auto request = message.as<LotteryRequest>();
    Player& player = *session.player;
    if (request.count != 1 && request.count != 10)
        return session.refuse(refused);
    if (!hasRoom(player, request.lotteryType))
        return session.refuse(bagIsFull);
    // The tavern branches off before pay, since its price is stored in the player's pool and it
    // has no row in kKinds.
    if (request.lotteryType == kTavern)
        return drawGuest(world, session);
    // On 0 the refusal has already been sent by pay, so a second answer here would be wrong.
    const int lottery = pay(session, request.lotteryType, request.count);
    if (lottery == 0)
        return;
    std::vector<MailAccessoryCell> drawn;
    for (std::uint32_t i = 0; i < request.count; ++i) {
        // The table writes the id of the drawn thing into `id` and returns its kind.
        int id = 0;
        const int kind = CLotteryConfig::GetInstance()->GetCardOrItemByLottery(lottery, id);
        // A negative kind adds nothing, so the reply may hold fewer things than were asked for.
        // Kinds other than card and equipment are given as items.
        if (kind >= 0)
            drawn.push_back({.kind = kind == S_LotteryItem::kCard    ? giftCards
                                     : kind == S_LotteryItem::kEquip ? giftEquips
                                                                     : giftItems,
                             .configId = static_cast<std::uint32_t>(id),
                             .count = 1});
    }
    LotteryResponse reply{.success = true};
    // All things are given in one call after the loop, so a draw of ten produces a single reply.
    fillIn(reply, player, world.give(player, drawn));
    // Only the rocket is paid for with items, so only here does the client need the number that is
    // left after payment.
    if (request.lotteryType == kRocket)
        reply.itemCounts1 =
            countsOf(player, {{.itemId = GlobalConfig::GetInstance()->FindByKeyAsInt("lottery_nian_item")}});
    // Only request 2 with a count of 10 earns a stamp. Free gem draws come as request 9, and
    // single draws don't add up to one.
    if (request.lotteryType == kGems && request.count == 10)
        ++player.own.of<Draws>().stamps;
    session.send(e_command::lotteryResponse, reply);
}

// --- the extra reward: ten heroes drawn at once for gems give a stamp, three stamps give the reward

void claimReward(World& world, Session& session, const Message&) {
    Player& player = *session.player;
    // A reference, so the subtraction below changes the stored number.
    int& stamps = player.own.of<Draws>().stamps;
    if (stamps < kStampsForReward)
        return session.refuse(refused);
    // Stamps beyond the price are kept: of four stamps, one remains.
    stamps -= kStampsForReward;
    std::vector<MailAccessoryCell> things;  // the table's types are those of GiftKind
    for (const auto& [id, type, count] : Lotterry10RewardConfig::GetInstance()->getReward())
        things.push_back({.kind = static_cast<std::uint32_t>(type),
                          .configId = static_cast<std::uint32_t>(id),
                          .count = static_cast<std::uint32_t>(count)});
    TokenFreeLottery10TimesReward reply;
    fillIn(reply, player, world.give(player, things));
    session.send(e_command::tokenFreeLottery10TimesReward, reply);
}

void sendDrawMode(World&, Session& session, const Message& request) {
    const std::uint32_t mode = request.as<GetLotteryModeInfo>().mode;
    const GlobalConfig& rules = *GlobalConfig::GetInstance();
    // Mode 5 stands for equipment and gets the price of a single equipment draw. Every other mode
    // gets the price and the text for heroes.
    const bool equipment = mode == 5;
    const int price = equipment ? rules.FindByKeyAsInt("token_lottery_equip_consume_1")
                                : rules.FindByKeyAsInt("token_lottery_consume_token_1");
    session.send(e_command::lotteryModeInfo,
                 LotteryModeInfo{.mode = mode,
                                 .text3 = equipment ? "Forged today" : "Heroes of the day",
                                 .value4 = static_cast<std::uint32_t>(price),
                                 .items = session.player->lotteryPool.pool_items});
}

}  // namespace

// Connects the commands with the functions above and has beginDay run for each day. The short
// answers only read the player's record and send it.
void lotteryAnswers(Answers& on) {
    on.eachDay(beginDay);
    on(e_command::drawLottery, draw);
    on(e_command::getFreeFriendDraws, [](World&, Session& session, const Message&) {
        Draws& draws = session.player->own.of<Draws>();
        // freeCount carries the seconds to wait, not a number of draws. takeFreeFriendDraw never
        // lets friendDraws rise above 3, so the difference can't become negative before the cast:
        // after two draws freeTimes is 1.
        session.send(e_command::friendFreeLotteryInfo,
                     FriendFreeLotteryInfo{
                         .freeTimes = static_cast<std::uint32_t>(kFreeFriendDraws - draws.friendDraws),
                         .freeCount = static_cast<std::uint32_t>(draws.secondsToFriend())});
    });
    on(e_command::getFreeGemDraws, [](World&, Session& session, const Message&) {
        Draws& draws = session.player->own.of<Draws>();
        // Here too freeCount carries seconds, namely those until the next free gem draw.
        session.send(e_command::tokenFreeLotteryInfo,
                     TokenFreeLotteryInfo{.freeCount = static_cast<std::uint32_t>(draws.secondsToGem())});
    });
    on(e_command::getTenDraws, [](World&, Session& session, const Message&) {
        session.send(e_command::tokenFreeLottery10Times,
                     TokenFreeLottery10Times{
                         .count = static_cast<std::uint32_t>(session.player->own.of<Draws>().stamps)});
    });
    on(e_command::claimTenDraws, claimReward);
    on(e_command::getLotteryPool, [](World&, Session& session, const Message&) {
        session.send(e_command::myLotteryPool, session.player->lotteryPool);
    });
    on(e_command::changeLotteryPool, changeGuests);
    on(e_command::getLotteryMode, sendDrawMode);
}
