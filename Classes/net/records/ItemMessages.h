// Requests and replies about items, bags, power and equipment.
#pragma once

#include <cstdint>
#include <string>
#include <vector>

#include "share/include/CardRecords.h"

// Defines the messages about items, power, bag room and equipment, with requests first and replies
// after them. Requests carry ids and counts, and replies bring new amounts or pieces together with
// an outcome. The outcome has no common code: depending on the reply it is a flag, a verdict that
// counts 0 as good, or one that counts 0 as failure, and some replies have none. Compare it with
// the enumerators of that very reply. As with the card messages, the arguments of io fix the order
// of the members.
struct GetMyItems : Record<GetMyItems> {
    static bool fields(auto& io, auto&) { return io(); }
};

struct ReqBuyPower : Record<ReqBuyPower> {
    static bool fields(auto& io, auto&) { return io(); }
};

// Buys more room for cards or for equipment, depending on the command.
struct ReqBuyBag : Record<ReqBuyBag> {
    // With no content to tell cards from equipment, the choice rests on the command alone. The two
    // replies differ as well: BuyBagResult has a flag that is true on success, AckEquipBuyBag a
    // verdict that is 0 on success.
    static bool fields(auto& io, auto&) { return io(); }
};

struct PowerBuyCount : Record<PowerBuyCount> {
    std::uint32_t boughtToday = 0;
    std::uint32_t value2 = 0;
    static bool fields(auto& io, auto& record) { return io(record.boughtToday, record.value2); }
};

struct SellEquip : Record<SellEquip> {
    std::vector<std::uint32_t> equipIds;
    static bool fields(auto& io, auto& record) { return io(record.equipIds); }
};

struct ReqEquipEvolve : Record<ReqEquipEvolve> {
    std::uint32_t equipId = 0;
    std::vector<std::uint32_t> materialEquipIds;
    static bool fields(auto& io, auto& record) { return io(record.equipId, record.materialEquipIds); }
};

// Used in the request to compose and in its response, so changing a member affects both
// directions.
struct ItemUnitForCompose : Record<ItemUnitForCompose> {
    std::int32_t itemId = 0;
    std::int32_t count = 0;
    static bool fields(auto& io, auto& record) { return io(record.itemId, record.count); }
};

// The ids are signed here, but EquipComposeResponse lists consumed pieces as unsigned. An id above
// 2147483647 would turn negative on the way in.
struct EquipComposeRequst : Record<EquipComposeRequst> {
    std::int32_t equipId = 0;
    std::vector<std::int32_t> materialEquipIds;
    std::vector<ItemUnitForCompose> items;
    static bool fields(auto& io, auto& record) {
        return io(record.equipId, record.materialEquipIds, record.items);
    }
};

struct ReqEquipSkillUp : Record<ReqEquipSkillUp> {
    std::uint32_t equipId = 0;
    std::uint32_t skillId = 0;
    static bool fields(auto& io, auto& record) { return io(record.equipId, record.skillId); }
};

// The count is signed and the record doesn't check it, so the range is up to the code that fills
// it.
struct BuyItem : Record<BuyItem> {
    std::int32_t itemId = 0;
    std::int32_t count = 0;
    static bool fields(auto& io, auto& record) { return io(record.itemId, record.count); }
};

struct MyItems : Record<MyItems> {
    std::vector<ItemData> items;
    static bool fields(auto& io, auto& record) { return io(record.items); }
};

struct BuyPowerResult : Record<BuyPowerResult> {
    bool success = false;
    std::uint32_t power = 0;
    std::uint32_t gems = 0;
    static bool fields(auto& io, auto& record) { return io(record.success, record.power, record.gems); }
};

struct BuyBagResult : Record<BuyBagResult> {
    bool success = false;
    std::uint32_t cardBagSize = 0;
    std::uint32_t gems = 0;
    static bool fields(auto& io, auto& record) { return io(record.success, record.cardBagSize, record.gems); }
};

struct AckEquipBuyBag : Record<AckEquipBuyBag> {
    // The good case is 0, the reverse of the flag in BuyBagResult; a handler shared by both bags
    // has to treat them separately.
    enum Verdict : std::int32_t { bought, noneLeft };
    std::int32_t result = bought;
    std::uint32_t equipBagSize = 0;
    std::uint32_t gems = 0;
    static bool fields(auto& io, auto& record) { return io(record.result, record.equipBagSize, record.gems); }
};

struct AckMyEquip : Record<AckMyEquip> {
    std::vector<EquipData> equips;
    static bool fields(auto& io, auto& record) { return io(record.equips); }
};

// There is no flag for the outcome; what was sold can be told only from the list, which may be
// empty.
struct SellEquipResult : Record<SellEquipResult> {
    std::vector<std::uint32_t> soldEquipIds;
    std::uint32_t gold = 0;
    static bool fields(auto& io, auto& record) { return io(record.soldEquipIds, record.gold); }
};

// Here 0 means failure and 5 is the good case, unlike the verdicts further down. The values 1 to 3
// name reasons, and 4 has no name. Testing for nonzero would therefore count a refusal such as
// tooLittleGold as success.
struct AckEquipEvolve : Record<AckEquipEvolve> {
    enum Verdict : std::uint32_t {
        failed = 0,
        atItsHighest = 1,
        playerTooYoung = 2,
        tooLittleGold = 3,
        fed = 5
    };
    std::uint32_t result = failed;
    std::uint32_t equipId = 0;
    std::uint32_t exp = 0;
    std::vector<std::uint32_t> consumedEquipIds;
    std::uint32_t gold = 0;
    static bool fields(auto& io, auto& record) {
        return io(record.result, record.equipId, record.exp, record.consumedEquipIds, record.gold);
    }
};

struct ChangeEquipPosResult : Record<ChangeEquipPosResult> {
    std::uint32_t result = 0;
    static bool fields(auto& io, auto& record) { return io(record.result); }
};

// A composed piece arrives in this type and not as EquipData, so it has to be converted before it
// can join the list from AckMyEquip.
struct GenEquipInfoForCompose : Record<GenEquipInfoForCompose> {
    std::uint32_t id = 0;
    std::uint32_t configId = 0;
    std::uint32_t value3 = 0;
    std::uint32_t exp = 0;
    std::vector<SkillData> skills;
    static bool fields(auto& io, auto& record) {
        return io(record.id, record.configId, record.value3, record.exp, record.skills);
    }
};

struct EquipComposeResponse : Record<EquipComposeResponse> {
    std::uint32_t success = 0;
    // Signed, though the other equipment replies carry gold as unsigned; take care when assigning
    // one to the other.
    std::int32_t gold = 0;
    GenEquipInfoForCompose newEquip;
    std::vector<std::uint32_t> consumedEquipIds;
    std::vector<ItemUnitForCompose> itemCounts;
    static bool fields(auto& io, auto& record) {
        return io(record.success, record.gold, record.newEquip, record.consumedEquipIds, record.itemCounts);
    }
};

struct AckEquipSkillUp : Record<AckEquipSkillUp> {
    // The refusals start at 15, so a result from 1 to 14 matches no name. Compare with raised for
    // success, and keep a default for the rest.
    enum Verdict : std::int32_t { raised = 0, materialsMissing = 15, atItsLimit = 16, tooLittleGold = 17 };
    std::int32_t result = raised;
    std::uint32_t equipId = 0;
    std::uint32_t skillId = 0;
    std::uint32_t skillLevel = 0;
    std::uint32_t gold = 0;
    std::vector<ItemData> itemCounts;
    static bool fields(auto& io, auto& record) {
        return io(record.result, record.equipId, record.skillId, record.skillLevel, record.gold,
                  record.itemCounts);
    }
};

struct AckEquipSign : Record<AckEquipSign> {
    std::uint32_t value1 = 0;
    std::vector<std::uint32_t> composedConfigIds;
    static bool fields(auto& io, auto& record) { return io(record.value1, record.composedConfigIds); }
};

// The members keep neutral names, and the accessors give them their meaning. With values 150, 60
// and 20, maxPower is 150, missedPower is 60 and price is 20. Since fields passes the members and
// not the accessors, reordering them there would change what each accessor returns.
struct OfflineReward : Record<OfflineReward> {
    std::int32_t value1 = 0;
    std::int32_t value2 = 0;
    std::int32_t value3 = 0;

    std::int32_t maxPower() const { return value1; }
    std::int32_t missedPower() const { return value2; }  // power that can be bought back
    std::int32_t price() const { return value3; }        // in gems

    static bool fields(auto& io, auto& record) { return io(record.value1, record.value2, record.value3); }
};

struct BuyOfflinePowerResult : Record<BuyOfflinePowerResult> {
    enum Verdict : std::int32_t { bought = 0, noneLeft = 1, tooFewGems = 2, powerIsFull = 4 };
    std::int32_t result = bought;
    std::uint32_t power = 0;
    std::uint32_t gems = 0;
    // The reply brings the offer as it stands along with the outcome, so a handler can replace the
    // OfflineReward it holds instead of computing what is left.
    OfflineReward state;
    static bool fields(auto& io, auto& record) {
        return io(record.result, record.power, record.gems, record.state);
    }
};

struct BuyItemResult : Record<BuyItemResult> {
    // Too few gems is 4 here but 2 in BuyOfflinePowerResult, where 4 means that power is full.
    // Numbers from one verdict can't be looked up in another.
    enum Verdict : std::int32_t { bought = 0, tooFewGems = 4 };
    std::int32_t result = bought;
    ItemData item;
    std::int32_t gems = 0;
    static bool fields(auto& io, auto& record) { return io(record.result, record.item, record.gems); }
};
