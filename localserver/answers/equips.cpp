// Strengthens, sells and makes equipment, and makes the plans for it.
#include <algorithm>

#include "localserver/Answers.h"
#include "localserver/Trade.h"
#include "share/include/ComputerSwallowValue.h"
#include "share/include/EquipComposeConfig.h"
#include "share/include/EquipConfig.h"
#include "share/include/Numbers.h"

namespace {

constexpr std::size_t kMostMaterials = 5;

int levelOf(const EquipData& equip) {
    return EquipConfig::GetInstance()->GetLevel(equip);
}

// --- feeding

using enum AckEquipEvolve::Verdict;

// Feeds the pieces in `meal` to `equip`. All checks come before `take`, and the experience changes
// only after it, so any verdict other than `fed` leaves the piece as it was.
AckEquipEvolve::Verdict feed(Player& player, EquipData& equip, const std::vector<std::uint32_t>& meal) {
    const EquipConfig& table = *EquipConfig::GetInstance();
    const int kind = static_cast<int>(equip.configId), level = levelOf(equip);
    // A piece can't be fed to itself, because `take` would remove the very piece that is to gain
    // the experience. Worn pieces are protected as well.
    const bool isMealFit =
        !meal.empty() && meal.size() <= kMostMaterials &&
        std::ranges::none_of(meal, [&](std::uint32_t id) { return id == equip.id || isWorn(player, id); });
    // Plans can't be strengthened, nor can equipment that is only meant to be fed to other pieces.
    if (!isMealFit || table.GetEquipType(kind) == EquipConfig::kPaper || table.GetEvolveExtraExp(kind) != 0)
        return failed;
    if (level >= table.GetLevelMax(kind))
        return atItsHighest;
    // The player's own level limits that of his equipment. With a factor of 2 and a player of
    // level 10, a piece of level 19 may still be fed, but one of level 20 may not.
    if (level >= table.GetEvolvePlayerLevelFactor() * player.info.level)
        return playerTooYoung;
    // Summed in 64 bits, so that the sum can't wrap around before it is limited below.
    long long experience = equip.exp;
    // This has to happen before `take`, while the materials still exist. An id that isn't found
    // adds nothing here, but stays in the list that `take` is asked for.
    for (const std::uint32_t id : meal)
        if (const EquipData* material = findEquip(player, id))
            experience += ComputerSwallowValue::getEvolveExp(material->configId, material->exp);
    const int price = ComputerSwallowValue::getCost(equip.configId, static_cast<std::uint32_t>(level),
                                                    static_cast<std::uint32_t>(meal.size()));
    // Gold and materials are asked for in one call, so that one result covers both. Only a lack of
    // gold has a verdict of its own.
    const Lack lack = take(player, {.gold = price, .equips = meal});
    if (lack != Lack::nothing)
        return lack == Lack::gold ? tooLittleGold : failed;
    // Experience beyond what the highest level needs is lost.
    equip.exp = static_cast<std::uint32_t>(std::min<long long>(experience, table.GetLevelMaxNeedExp(kind)));
    return fed;
}

void upgrade(World&, Session& session, const Message& message) {
    const auto request = message.as<ReqEquipEvolve>();
    Player& player = *session.player;
    // The result starts as `failed`, which is also the answer if the player has no such piece.
    AckEquipEvolve reply{.result = failed, .equipId = request.equipId};
    if (EquipData* equip = findEquip(player, request.equipId)) {
        reply.result = feed(player, *equip, request.materialEquipIds);
        reply.exp = equip->exp;
    }
    // The materials are listed only after success, so that the client doesn't remove pieces that
    // still exist.
    if (reply.result == fed)
        reply.consumedEquipIds = request.materialEquipIds;
    fillIn(reply, player);
    session.send(e_command::ackEquipEvolve, reply);
}

// --- selling

// The reply has no error code. If the sale is refused, the reply's list of sold equipment is empty.
void sell(World& world, Session& session, const Message& message) {
    const std::vector<std::uint32_t> ids = message.as<SellEquip>().equipIds;
    Player& player = *session.player;
    long long price = 0;
    // The prices depend on each piece's kind and level, so they are added up before `take` removes
    // the pieces.
    for (const std::uint32_t id : ids)
        if (const EquipData* equip = findEquip(player, id))
            price += EquipConfig::GetInstance()->GetEquipSellGold(static_cast<int>(equip->configId),
                                                                  levelOf(*equip));
    SellEquipResult reply;
    if (std::ranges::none_of(ids, [&player](std::uint32_t id) { return isWorn(player, id); }) &&
        take(player, {.equips = ids}) == Lack::nothing) {
        world.give(player, {{.kind = giftGold, .count = static_cast<std::uint32_t>(price)}});
        reply.soldEquipIds = ids;
    }
    fillIn(reply, player);
    session.send(e_command::sellEquipResult, reply);
}

// --- making

// The materials of a recipe, with the equipment that the player has chosen; `nullopt` if the choice is wrong.
std::optional<Cost> priceOfMaking(Player& player, const S_ComposeEquipOne& recipe,
                                  const EquipComposeRequst& request) {
    Cost cost;
    for (const std::int32_t id : request.materialEquipIds)
        cost.equips.push_back(static_cast<std::uint32_t>(id));
    std::size_t pieces = 0;
    for (const S_ComposeEquipUnit& unit : recipe.units) {
        // Items are only noted here. Whether the player has enough of them is for `take` to find
        // out in `make`.
        if (unit.type == S_ComposeEquipUnit::kItem) {
            cost.items.push_back({.itemId = unit.id, .count = unit.count});
            continue;
        }
        pieces += static_cast<std::size_t>(unit.count);
        // Counts how many of the chosen pieces are of the kind that this unit wants; both too few
        // and too many spoil the choice.
        const auto chosen = std::ranges::count_if(cost.equips, [&](std::uint32_t id) {
            const EquipData* equip = findEquip(player, id);
            return equip && static_cast<int>(equip->configId) == unit.id;
        });
        if (chosen != unit.count)
            return {};
    }
    // Catches pieces that no unit asked for. If a recipe wants two of one kind and one of another,
    // a choice with a fourth piece of a third kind passes each count above, but 4 isn't 3. In a
    // recipe that lists each kind once, an id that the player doesn't own is caught in the same
    // way.
    return cost.equips.size() == pieces ? std::optional(cost) : std::nullopt;
}

void make(World& world, Session& session, const Message& message) {
    const auto request = message.as<EquipComposeRequst>();
    Player& player = *session.player;
    const EquipConfig& table = *EquipConfig::GetInstance();
    const S_ComposeEquipOne* recipe = EquipComposeConfig::GetInstance()->GetComposeByID(request.equipId);
    // `cost` stays empty for an unknown recipe, one without units, a product missing from the
    // equipment table, or a wrong choice of pieces. In all these cases the reply goes out without
    // a success.
    auto cost = recipe && !recipe->units.empty() && table.IsCfgIdExist(request.equipId)
                    ? priceOfMaking(player, *recipe, request)
                    : std::nullopt;
    // Room only matters if no equipment is used up; otherwise at least one piece leaves before the
    // new one arrives.
    if (cost && cost->equips.empty() && !hasRoomForEquips(player, 1))
        return session.refuse(bagIsFull);
    EquipComposeResponse reply;
    if (cost) {
        // Making a plan costs no gold.
        if (table.GetEquipType(request.equipId) != EquipConfig::kPaper)
            cost->gold = table.GetComposeCost(request.equipId);
        // The experience must be read before `take`, which removes the pieces. Part of it passes
        // to the product: pieces with 300 and 500 at a rate of 0.5 give 400, unless the highest
        // level needs less.
        double experience = 0;
        for (const std::uint32_t id : cost->equips)
            experience += findEquip(player, id)->exp;
        if (take(player, *cost) == Lack::nothing) {
            const int most = table.GetLevelMaxNeedExp(request.equipId);
            const EquipData equip = *world.giveEquip(
                player, request.equipId, std::min(toInt(experience * table.GetEquipExpRate()), most));
            reply = {.success = 1,
                     .newEquip = {.id = equip.id,
                                  .configId = equip.configId,
                                  .exp = equip.exp,
                                  .skills = equip.skills},
                     .consumedEquipIds = cost->equips};
            // Read after `take`, so these are the amounts that the player has left, not the
            // amounts used.
            for (const ItemData& item : countsOf(player, cost->items))
                reply.itemCounts.push_back({.itemId = item.itemId, .count = item.count});
        }
    }
    fillIn(reply, player);
    session.send(e_command::equipComposeResponse, reply);
}

}  // namespace

void equipsAnswers(Answers& on) {
    on(e_command::upgradeEquip, upgrade);
    on(e_command::sellEquips, sell);
    on(e_command::composeEquip, make);
}
