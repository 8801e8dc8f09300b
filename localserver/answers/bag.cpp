// Lists of the player's cards, items and equipment, and more room in the bags.
#include <algorithm>

#include "localserver/Answers.h"
#include "localserver/Trade.h"
#include "share/include/EquipConfig.h"
#include "share/include/GlobalConfig.h"
#include "share/include/InitialPlayerConfig.h"
#include "share/include/PlayerLevelConfig.h"

namespace {

// The index of a bag extension's price in the tables, by the room that was added before. From the fifth
// extension on the price stays the same.
int priceStep(int addedRoom) {
    // Added room is mapped to a table index and capped there: 0 gives 0, 5 gives 1, 20 gives 4,
    // and 45 would give 9 but stays at 4.
    constexpr int kRoomATime = 5, kLast = 4;
    // Integer division drops the remainder, so 12 counts as two extensions. A result below zero is
    // treated like one that is too high and takes the last price.
    const int times = addedRoom / kRoomATime;
    return times < 0 || times > kLast ? kLast : times;
}

void buyCardBag(World&, Session& session, const Message&) {
    Player& player = *session.player;
    const S_VIPBagConfig& rules = GlobalConfig::GetInstance()->GetVipBagConfig();
    // The length of the price table also limits the number of purchases. An extension that would
    // pass maxSize is refused as a whole, not shortened.
    if (player.cardBagBought >= rules.expendRmb.size() ||
        player.info.cardBagSize + rules.addSize > rules.maxSize)
        return session.refuse(bagPurchasesUsedUp);
    // The bag's size mixes starting room, room from levels and bought room, so the first two are
    // subtracted. With size 60, a starting size of 40 and 10 from levels, 10 remain and priceStep
    // gives 2.
    const int added = player.info.cardBagSize - InitialPlayerConfig::GetInstance()->GetBag() -
                      PlayerLevelConfig::GetInstance()->GetLevelUpBag(player.info.level);
    const int price = priceAfter(rules.expendRmb, priceStep(added));
    if (player.info.gems < price)
        return session.refuse(tooFewGems);
    // Nothing has been changed up to here, so a refusal leaves gems, size and counter as they
    // were. The three must change together.
    player.info.gems -= price;
    player.info.cardBagSize += rules.addSize;
    ++player.cardBagBought;
    session.send(e_command::buyBagResult,
                 BuyBagResult{.success = true,
                              .cardBagSize = static_cast<std::uint32_t>(player.info.cardBagSize),
                              .gems = static_cast<std::uint32_t>(player.info.gems)});
}

void buyEquipBag(World&, Session& session, const Message&) {
    Player& player = *session.player;
    const EquipConfig& rules = *EquipConfig::GetInstance();
    const int times = static_cast<int>(player.equipBagBought);
    AckEquipBuyBag reply;
    // Running out of purchases is told within the normal reply, unlike for the card bag, where it
    // is a refusal.
    if (times >= rules.GetEquipBagBuyMaxTime()) {
        reply.result = reply.noneLeft;
    } else if (const int price = rules.GetBuyEquipBagNeedToken(
                   priceStep(player.info.equipBagSize - rules.GetEquipBagSize()));
               player.info.gems < price) {
        // This leaves without the reply below, so the client gets either the refusal or the reply.
        return session.refuse(tooFewGems);
    } else {
        player.info.gems -= price;
        player.info.equipBagSize += rules.GetEquipBagBuyCount();
        ++player.equipBagBought;
    }
    // These are filled in after a purchase and also when none is left, so the client gets the
    // current size and gems either way.
    reply.equipBagSize = static_cast<std::uint32_t>(player.info.equipBagSize);
    reply.gems = static_cast<std::uint32_t>(player.info.gems);
    session.send(e_command::ackEquipBuyBag, reply);
}

}  // namespace

void bagAnswers(Answers& on) {
    on(e_command::getCards, [](World&, Session& session, const Message&) {
        MyCards reply;
        for (const auto& [id, card] : session.player->cards)
            reply.cards.push_back(card);
        session.send(e_command::myCards, reply);
    });
    on(e_command::getCardRecord, [](World&, Session& session, const Message&) {
        const auto& record = session.player->cardRecord;
        session.send(e_command::myCardRecordResult,
                     MyCardRecordResult{.cardConfigIds = {record.begin(), record.end()}});
    });
    on(e_command::getItems, [](World&, Session& session, const Message&) {
        MyItems reply;
        // An item is only a number and a count, so the map's key has to go into the reply. Cards
        // and equips carry their own id.
        for (const auto& [id, count] : session.player->items)
            reply.items.push_back({.itemId = id, .count = count});
        session.send(e_command::myItems, reply);
    });
    on(e_command::getEquips, [](World&, Session& session, const Message&) {
        AckMyEquip reply;
        for (const auto& [id, equip] : session.player->equips)
            reply.equips.push_back(equip);
        session.send(e_command::ackMyEquip, reply);
    });
    on(e_command::buyCardBag, buyCardBag);
    on(e_command::buyEquipBag, buyEquipBag);
}
