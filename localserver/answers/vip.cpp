// Sells the gifts of the VIP levels, each once to a player.
#include <set>

#include "localserver/Answers.h"
#include "localserver/Trade.h"
#include "share/include/RewardList.h"
#include "share/include/VIPConfig.h"

namespace {

// Holds the VIP levels whose gifts the player has bought. A level is added once its gift is paid
// for, and `buy` refuses a level found here.
struct VipGifts {
    std::set<std::uint32_t> bought;
    static constexpr const char* kName = "vip gifts";
    static bool fields(auto& io, auto& record) { return io(record.bought); }
};

using enum buy_vip_gift_result::Verdict;

std::vector<MailAccessoryCell> contentOf(const S_VipGift& gift) {
    // Gold needs no config id, its amount is the count. The entry is there even if the gift has no
    // gold.
    std::vector<MailAccessoryCell> things{
        {.kind = giftGold, .count = static_cast<std::uint32_t>(gift.give_gold)}};
    // Each list is parsed by the same function, so the kind has to travel with it: the parsed
    // entries alone don't say whether an id is an item, an equip or a card.
    for (const auto& [kind, list] :
         {std::pair(giftItems, gift.give_item), std::pair(giftEquips, gift.give_equip),
          std::pair(giftCards, gift.give_card)})
        for (const ItemData& thing : parseRewards(list))
            things.push_back({.kind = kind,
                              .configId = static_cast<std::uint32_t>(thing.itemId),
                              .count = static_cast<std::uint32_t>(thing.count)});
    return things;
}

// Adds up pieces, not entries: two card entries with counts 3 and 2 need room for 5 cards.
std::size_t countOf(const std::vector<MailAccessoryCell>& things, GiftKind kind) {
    std::size_t count = 0;
    for (const MailAccessoryCell& thing : things)
        count += thing.kind == kind ? thing.count : 0;
    return count;
}

// Runs all checks before it changes anything, so a refused purchase costs nothing and leaves
// `gains` as it was. Payment is the last step that can fail.
buy_vip_gift_result::Verdict buy(World& world, Player& player, std::uint32_t level, Gains& gains) {
    const VIPConfig& rules = *VIPConfig::GetInstance();
    const S_VipGift* const gift = rules.GetVipGift(static_cast<int>(level));
    std::set<std::uint32_t>& bought = player.own.of<VipGifts>().bought;
    if (!gift)
        return failed;
    // A player may also buy the gifts of lower levels: at VIP level 4 the gifts up to 4 pass, and
    // 5 is refused.
    if (static_cast<std::uint32_t>(rules.GetLevel(player.info.vipExp)) < level)
        return levelTooLow;
    if (bought.contains(level))
        return boughtAlready;
    const auto things = contentOf(*gift);
    const std::size_t cards = countOf(things, giftCards), equips = countOf(things, giftEquips);
    // Room is only checked for kinds that the gift contains, so a full card bag doesn't block a
    // gift without cards. This must precede the payment, or the player could pay for things that
    // don't fit.
    if ((cards > 0 && !hasRoomForCards(player, cards)) || (equips > 0 && !hasRoomForEquips(player, equips)))
        return buy_vip_gift_result::bagIsFull;
    if (take(player, {.gems = gift->need_token}) != Lack::nothing)
        return buy_vip_gift_result::tooFewGems;
    // Recorded only after the payment has succeeded, otherwise a player short of gems would lose
    // the chance to buy this gift later.
    bought.insert(level);
    gains = world.give(player, things);
    return buy_vip_gift_result::bought;
}

}  // namespace

void vipAnswers(Answers& on) {
    on(e_command::getVipGifts, [](World&, Session& session, const Message&) {
        const auto& bought = session.player->own.of<VipGifts>().bought;
        my_vip_gift_info reply;
        // Levels start at 1 and include the highest one. The client gets an entry for each, bought
        // or not.
        for (int level = 1; level <= VIPConfig::GetInstance()->GetMaxVipLevel(); ++level)
            reply.gifts.push_back({.vipLevel = static_cast<std::uint32_t>(level),
                                   .bought = bought.contains(static_cast<std::uint32_t>(level))});
        session.send(e_command::myVipGiftInfo, reply);
    });
    on(e_command::buyVipGift, [](World& world, Session& session, const Message& request) {
        const std::uint32_t level = request.as<buy_vip_gift>().vipLevel;
        Gains gains;
        // `buy` has to run before `fillIn`, which reads the gains. After a refusal they are still
        // empty.
        buy_vip_gift_result reply{.result = buy(world, *session.player, level, gains)};
        // This field carries the requested level. The verdict is in `reply.result`.
        reply.reward.result = level;
        fillIn(reply.reward, *session.player, gains);
        session.send(e_command::buyVipGiftResult, reply);
    });
}
