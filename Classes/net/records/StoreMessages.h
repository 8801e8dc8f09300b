// Draws, stores, recharge, VIP gifts and recharge activities.
#pragma once

#include <cstdint>
#include <string>
#include <vector>

#include "Classes/net/records/PlayerInfo.h"
#include "share/include/CardRecords.h"

// Both fields must be set before sending: the default `count` of 0 is neither a single draw nor a
// draw of ten.
struct LotteryRequest : Record<LotteryRequest> {
    std::uint32_t lotteryType = 0;
    std::uint32_t count = 0;  // 1 or 10
    static bool fields(auto& io, auto& record) { return io(record.lotteryType, record.count); }
};

// `LotteryModeInfo` carries `mode` too, so an answer can be matched to the mode that was asked
// for.
struct GetLotteryModeInfo : Record<GetLotteryModeInfo> {
    std::uint32_t mode = 0;
    static bool fields(auto& io, auto& record) { return io(record.mode); }
};

// The answer, `StoreItemOrder`, has no `itemId`. From there on a purchase is followed by its
// `orderId`, which returns in `OrderPaySuccess` and `OrderPayReceived`.
struct ReqStoreItemOrder : Record<ReqStoreItemOrder> {
    std::uint32_t itemId = 0;
    std::string clientVersion;
    static bool fields(auto& io, auto& record) { return io(record.itemId, record.clientVersion); }
};

struct AckMonthlyAwardLastDay : Record<AckMonthlyAwardLastDay> {
    std::uint32_t lastDay = 0;
    static bool fields(auto& io, auto& record) { return io(record.lastDay); }
};

struct AppleReceiptInfo : Record<AppleReceiptInfo> {
    std::string text1;
    std::string text2;
    std::string text3;
    static bool fields(auto& io, auto& record) { return io(record.text1, record.text2, record.text3); }
};

// A gift is named by its VIP level alone, which is also the key of the rows in `my_vip_gift_info`.
struct buy_vip_gift : Record<buy_vip_gift> {
    std::uint32_t vipLevel = 0;
    static bool fields(auto& io, auto& record) { return io(record.vipLevel); }
};

// The request names a place in the store and not the goods. After the offers have been renewed the
// same slot can hold something else, so take the number from the latest `MyRandStoreItems`.
struct BuyRandStoreItem : Record<BuyRandStoreItem> {
    std::int32_t slot = 0;
    static bool fields(auto& io, auto& record) { return io(record.slot); }
};

struct ReqSingleRechargeReward : Record<ReqSingleRechargeReward> {
    std::uint32_t rowId = 0;
    static bool fields(auto& io, auto& record) { return io(record.rowId); }
};

struct ReqConsumeTotalReward : Record<ReqConsumeTotalReward> {
    std::uint32_t rowId = 0;
    static bool fields(auto& io, auto& record) { return io(record.rowId); }
};

// Here success is a `bool` that starts as false, so an unfilled record reads as a failure. That is
// the reverse of the records with a `result`, where 0 is the good case and also the default. The
// drawn things are spread over three lists, which have to be looked at separately.
struct LotteryResponse : Record<LotteryResponse> {
    bool success = false;
    std::vector<CardData> cards;
    std::vector<ItemData> items;
    std::vector<EquipData> equips;
    MyPlayerInfo player;
    std::vector<ItemData> itemCounts1;
    std::vector<ItemData> itemCounts2;
    static bool fields(auto& io, auto& record) {
        return io(record.success, record.cards, record.items, record.equips, record.player,
                  record.itemCounts1, record.itemCounts2);
    }
};

struct pool_one_item : Record<pool_one_item> {
    std::uint32_t value1 = 0;
    // Subtract 10000 to get the config id: 10025 is the card 25. The field is unsigned, so
    // subtracting from the default 0 wraps round to a huge number; check that the value is at
    // least 10000 first.
    std::uint32_t cardValue = 0;  // the card's config id plus 10000
    static bool fields(auto& io, auto& record) { return io(record.value1, record.cardValue); }
};

// The methods give the numbers their meaning, and two of them are prices: `changePrice()` is paid
// for another set of `pool_items`, `drawPrice()` for a draw from the present one. They sit in
// fields 3 and 5, with `value4` between them, so don't read them as neighbours.
struct MyLotteryPool : Record<MyLotteryPool> {
    std::uint32_t value1 = 0;
    std::vector<pool_one_item> pool_items;
    std::uint32_t value3 = 0;
    std::uint32_t value4 = 0;
    std::uint32_t value5 = 0;

    std::uint32_t number() const { return value1; }
    std::uint32_t changePrice() const { return value3; }  // in gems, for other heroes in the tavern
    std::uint32_t drawPrice() const { return value5; }    // in gems

    static bool fields(auto& io, auto& record) {
        return io(record.value1, record.pool_items, record.value3, record.value4, record.value5);
    }
};

// Comes with a complete `MyLotteryPool`, including its prices, so the old pool can be replaced as
// a whole instead of being patched item by item.
struct ChangeMyLotteryPoolResult : Record<ChangeMyLotteryPoolResult> {
    std::uint32_t result = 0;
    std::uint32_t value2 = 0;
    std::uint32_t gems = 0;
    MyLotteryPool pool;
    static bool fields(auto& io, auto& record) {
        return io(record.result, record.value2, record.gems, record.pool);
    }
};

struct LotteryModeInfo : Record<LotteryModeInfo> {
    std::uint32_t mode = 0;
    std::string text2;
    std::string text3;
    std::uint32_t value4 = 0;
    std::vector<pool_one_item> items;

    // Returns a reference into this record. It becomes invalid when the record is destroyed or
    // overwritten by a newer answer, so copy the text if it must live longer.
    const std::string& title() const { return text3; }
    // Since 0 is also the initial value, it serves as the mark for missing data. Test for it
    // before showing a price or comparing it with the player's gems, as any player could afford 0.
    std::uint32_t price() const { return value4; }  // in gems; 0: not received yet

    static bool fields(auto& io, auto& record) {
        return io(record.mode, record.text2, record.text3, record.value4, record.items);
    }
};

// `freeCount` is a time despite its name, and `freeTimes` is the number of draws. A `freeCount` of
// 90 means a minute and a half, not 90 free draws. The record doesn't count down by itself.
struct FriendFreeLotteryInfo : Record<FriendFreeLotteryInfo> {
    std::uint32_t freeTimes = 0;
    std::uint32_t freeCount = 0;  // seconds until the next free draw
    static bool fields(auto& io, auto& record) { return io(record.freeTimes, record.freeCount); }
};

struct TokenFreeLotteryInfo : Record<TokenFreeLotteryInfo> {
    std::uint32_t freeCount = 0;  // seconds until the next free draw
    static bool fields(auto& io, auto& record) { return io(record.freeCount); }
};

struct TokenFreeLottery10Times : Record<TokenFreeLottery10Times> {
    std::uint32_t count = 0;
    static bool fields(auto& io, auto& record) { return io(record.count); }
};

// Has the same fields in the same order as `AckMailAnnex`, but no verdict enum of its own.
struct TokenFreeLottery10TimesReward : Record<TokenFreeLottery10TimesReward> {
    std::int32_t result = 0;
    std::uint32_t gold = 0;
    std::uint32_t gems = 0;
    std::uint32_t honor = 0;
    std::vector<CardData> cards;
    std::vector<ItemData> items;
    std::vector<EquipData> equips;
    static bool fields(auto& io, auto& record) {
        return io(record.result, record.gold, record.gems, record.honor, record.cards, record.items,
                  record.equips);
    }
};

// `kind` decides how `description` is used: for the month card, kind 1, "%d" has to be replaced
// before the text is shown. `price` is a float and holds most decimal prices only approximately,
// 4.99 for instance, so round it for display and identify an item by `itemId`, not by its price.
struct OneStoreItem : Record<OneStoreItem> {
    std::uint32_t itemId = 0;
    std::string name;
    float price = 0;
    std::string text4;
    std::string description;  // "%d" in the month card's text stands for the number of its days
    std::int32_t kind = 0;    // 1: the month card
    std::int32_t value7 = 0;
    std::string text8;
    std::string text9;
    static bool fields(auto& io, auto& record) {
        return io(record.itemId, record.name, record.price, record.text4, record.description, record.kind,
                  record.value7, record.text8, record.text9);
    }
};

struct StoreItems : Record<StoreItems> {
    std::vector<OneStoreItem> items;
    static bool fields(auto& io, auto& record) { return io(record.items); }
};

// `orderId` is text and has to be kept until the payment is settled, because the later messages
// name the purchase by nothing else. `price` is again a float, as in `OneStoreItem`.
struct StoreItemOrder : Record<StoreItemOrder> {
    std::string orderId;
    std::string text2;
    std::string text3;
    float price = 0;
    float value5 = 0;  // only passed on to the platform, like the other unnamed fields
    std::uint32_t value6 = 0;
    static bool fields(auto& io, auto& record) {
        return io(record.orderId, record.text2, record.text3, record.price, record.value5, record.value6);
    }
};

// Both gem figures are balances. With 120 before and 720 after, the purchase brought 600 gems; the
// player's balance is set to 720, not raised by it. The fields are unsigned, so the difference is
// only meaningful if `newGems` is not below `oldGems`.
struct OrderPaySuccess : Record<OrderPaySuccess> {
    std::string orderId;
    std::uint32_t oldGems = 0;
    std::uint32_t newGems = 0;
    static bool fields(auto& io, auto& record) { return io(record.orderId, record.oldGems, record.newGems); }
};

// Repeats the `orderId` of `OrderPaySuccess` and nothing else, so the order must be identified
// before that message is dropped.
struct OrderPayReceived : Record<OrderPayReceived> {
    std::string orderId;
    static bool fields(auto& io, auto& record) { return io(record.orderId); }
};

struct AppleReceiptInfoReceived : Record<AppleReceiptInfoReceived> {
    std::string text;
    static bool fields(auto& io, auto& record) { return io(record.text); }
};

struct NotifyVipExp : Record<NotifyVipExp> {
    std::uint32_t vipExp = 0;
    static bool fields(auto& io, auto& record) { return io(record.vipExp); }
};

// Besides its use for coupons, this is the reward part of `buy_vip_gift_result`. The lists come as
// cards, equips, items, while `LotteryResponse` has the items second; code that fills these
// records by position must keep to each one's own order.
struct CouponResult : Record<CouponResult> {
    std::uint32_t result = 0;
    std::vector<CardData> cards;
    std::vector<EquipData> equips;
    std::vector<ItemData> items;
    std::uint32_t gold = 0;
    std::uint32_t gems = 0;
    std::string message;
    static bool fields(auto& io, auto& record) {
        return io(record.result, record.cards, record.equips, record.items, record.gold, record.gems,
                  record.message);
    }
};

struct vip_gift : Record<vip_gift> {
    std::uint32_t vipLevel = 0;
    std::uint32_t bought = 0;
    static bool fields(auto& io, auto& record) { return io(record.vipLevel, record.bought); }
};

struct my_vip_gift_info : Record<my_vip_gift_info> {
    std::vector<vip_gift> gifts;
    static bool fields(auto& io, auto& record) { return io(record.gifts); }
};

// There are two results: this one says whether the gift was bought, and `reward` has its own
// `result` inside. Look at the outer one first, since its values have names, from `bought` as 0 to
// `failed` as 5.
struct buy_vip_gift_result : Record<buy_vip_gift_result> {
    enum Verdict : std::uint32_t { bought, levelTooLow, tooFewGems, boughtAlready, bagIsFull, failed };
    std::uint32_t result = bought;
    CouponResult reward;
    static bool fields(auto& io, auto& record) { return io(record.result, record.reward); }
};

struct RandStoreItem : Record<RandStoreItem> {
    // There is no kind 2, so the values can't be used as consecutive indexes. They also don't
    // match `GiftKind`: 1 means items here and gems there.
    enum Goods : std::int32_t { cards = 0, items = 1, equips = 3 };
    // Starts at 1, so the default `priceKind` of 0 is no currency. `GiftKind` numbers the same two
    // differently, with gold 3 and honor 6.
    enum Currency : std::int32_t { gold = 1, honor = 2 };
    std::int32_t slot = 0;
    std::int32_t goodsKind = cards;
    std::int32_t configId = 0;
    std::int32_t value4 = 0;
    std::int32_t priceKind = 0;
    std::int32_t price = 0;
    std::int32_t soldOut = 0;

    // Not the number of offers left: an offer with count 5 and price 200 costs 200 for the five
    // pieces together.
    std::int32_t count() const { return value4; }  // pieces in this offer

    static bool fields(auto& io, auto& record) {
        return io(record.slot, record.goodsKind, record.configId, record.value4, record.priceKind,
                  record.price, record.soldOut);
    }
};

// The honor store.
struct MyRandStoreItems : Record<MyRandStoreItems> {
    std::vector<RandStoreItem> items;
    std::uint32_t value2 = 0;
    std::int32_t value3 = 0;
    std::int32_t value4 = 0;

    // A span of time and not a clock time: 3600 is one hour from when the server answered. The
    // record keeps the number as it came, so whoever shows a countdown must note when it arrived
    // and subtract the time passed since.
    std::uint32_t secondsLeft() const { return value2; }  // until the offers are renewed
    std::int32_t refreshPrice() const { return value3; }  // gems for renewing the offers at once
    std::int32_t refreshCount() const { return value4; }  // how often the player has renewed the offers today

    static bool fields(auto& io, auto& record) {
        return io(record.items, record.value2, record.value3, record.value4);
    }
};

// Brings the whole store and the player's data along with the goods, so both can be replaced from
// one answer. The verdicts are numbered by position, from 0 for `bought` to 7 for `boughtAlready`;
// one inserted in the middle would shift those after it and give known numbers a new meaning.
struct BuyRandStoreItemResult : Record<BuyRandStoreItemResult> {
    enum Verdict : std::int32_t {
        bought,
        soldOut,
        notOffered,
        tooLittleGold,
        tooFewGems,
        tooLittleHonor,
        failed,
        boughtAlready
    };
    std::int32_t result = bought;
    std::vector<CardData> cards;
    std::vector<ItemData> items;
    std::vector<EquipData> equips;
    MyPlayerInfo player;
    MyRandStoreItems store;
    static bool fields(auto& io, auto& record) {
        return io(record.result, record.cards, record.items, record.equips, record.player, record.store);
    }
};

// `store` is a full set of offers with its own countdown, refresh price and refresh count, so
// these must be taken over together with the items. `noMoreToday` is separate from `tooFewGems`,
// as having the gems isn't enough once the day's limit is reached.
struct RandMyStoreResult : Record<RandMyStoreResult> {
    enum Verdict : std::int32_t { renewed, tooFewGems, noMoreToday };
    std::int32_t result = renewed;
    std::uint32_t gems = 0;
    MyRandStoreItems store;
    static bool fields(auto& io, auto& record) { return io(record.result, record.gems, record.store); }
};

struct SingleRechargeRecord : Record<SingleRechargeRecord> {
    std::uint32_t rowId = 0;
    std::uint32_t value = 0;
    bool flag = false;
    static bool fields(auto& io, auto& record) { return io(record.rowId, record.value, record.flag); }
};

// The time left applies to the list as a whole, not to a single row. Rows are found by `rowId`,
// which needn't be equal to their place in the vector.
struct AckSingleRechargeRecord : Record<AckSingleRechargeRecord> {
    std::uint32_t value1 = 0;
    std::vector<SingleRechargeRecord> records;

    std::uint32_t secondsLeft() const { return value1; }

    static bool fields(auto& io, auto& record) { return io(record.value1, record.records); }
};

// `rowId`, `rowValue` and `flag` match the three fields of a `SingleRechargeRecord`, which lets
// one row of the list be brought up to date without asking for all of them again. The goods come
// as items, cards, equips, another order than in `LotteryResponse`.
struct AckSingleRechargeReward : Record<AckSingleRechargeReward> {
    std::uint32_t result = 0;
    std::uint32_t gold = 0;
    std::uint32_t gems = 0;
    std::uint32_t rowId = 0;
    std::uint32_t rowValue = 0;
    std::vector<ItemData> items;
    std::vector<CardData> cards;
    std::vector<EquipData> equips;
    bool flag = false;
    static bool fields(auto& io, auto& record) {
        return io(record.result, record.gold, record.gems, record.rowId, record.rowValue, record.items,
                  record.cards, record.equips, record.flag);
    }
};

struct AckDoubleRechargeStatus : Record<AckDoubleRechargeStatus> {
    bool firstRechargeDone = false;
    bool flag2 = false;
    static bool fields(auto& io, auto& record) { return io(record.firstRechargeDone, record.flag2); }
};

struct ConsumeTotalData : Record<ConsumeTotalData> {
    std::uint32_t rowId = 0;
    bool claimed = false;
    static bool fields(auto& io, auto& record) { return io(record.rowId, record.claimed); }
};

// `gemsSpent()` is the running total for the event, not what is still unused: claiming a row is
// recorded in that row's `claimed`. `secondsLeft()` is a span that has to be counted down by
// whoever holds the record.
struct AckConsumeTotalList : Record<AckConsumeTotalList> {
    std::uint32_t value1 = 0;
    std::uint32_t value2 = 0;
    std::vector<ConsumeTotalData> rows;

    std::uint32_t gemsSpent() const { return value1; }  // gems spent since the event began
    std::uint32_t secondsLeft() const { return value2; }

    static bool fields(auto& io, auto& record) { return io(record.value1, record.value2, record.rows); }
};

// `claimed` is a number here but a `bool` in `ConsumeTotalData`. When the row with this `rowId` is
// updated, any value other than 0 turns into true.
struct AckConsumeTotalReward : Record<AckConsumeTotalReward> {
    std::uint32_t result = 0;
    std::uint32_t gold = 0;
    std::uint32_t gems = 0;
    std::vector<ItemData> items;
    std::vector<CardData> cards;
    std::vector<EquipData> equips;
    std::uint32_t rowId = 0;
    std::uint32_t claimed = 0;
    static bool fields(auto& io, auto& record) {
        return io(record.result, record.gold, record.gems, record.items, record.cards, record.equips,
                  record.rowId, record.claimed);
    }
};
