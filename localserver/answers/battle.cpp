// Battles of stages, wave by wave, and battles against players nearby.
#include <algorithm>

#include "engine/base/clock.h"
#include "localserver/Arena.h"
#include "localserver/Duel.h"
#include "localserver/Events.h"
#include "localserver/Monsters.h"
#include "localserver/Stages.h"
#include "localserver/Trade.h"
#include "localserver/WorldClock.h"
#include "share/include/PlayerLevelConfig.h"
#include "share/include/PvpConfig.h"

namespace {

// Gives the player what the defeated monsters have dropped. Adds all but the gold to the stage's spoils.
void collect(World& world, Player& player, const BattleProgress& record) {
    std::vector<MailAccessoryCell> things;
    for (const DeadDrop& drop : record.drops) {
        for (const CardDrop& each : drop.card_drops) {
            constexpr std::uint32_t kKinds[] = {giftCards, giftItems, giftGold, giftEquips};
            things.push_back(
                {.kind = kKinds[each.drop_type], .configId = each.drop_item, .count = each.drop_count});
        }
    }
    Gains gains = world.give(player, things), &spoils = player.spoils;
    std::ranges::move(gains.cards, std::back_inserter(spoils.cards));
    std::ranges::move(gains.equips, std::back_inserter(spoils.equips));
    for (const ItemData& item : gains.items) {
        std::erase_if(spoils.items, [&](const ItemData& old) { return old.itemId == item.itemId; });
        spoils.items.push_back(item);
    }
}

long long droppedGold(const BattleProgress& record) {
    long long gold = 0;
    for (const DeadDrop& drop : record.drops)
        for (const CardDrop& each : drop.card_drops)
            gold += each.drop_type == CardDrop::gold ? each.drop_count : 0;
    return gold;
}

// Adds the earlier waves' numbers of rounds and fallen heroes to a wave's result, and rates it anew. The
// list of fallen heroes isn't changed.
void addWaves(BattleResult& result, const BattleResult& before) {
    const auto add = [](std::uint8_t& count, std::uint8_t more) {
        count = static_cast<std::uint8_t>(std::min(255, count + more));
    };
    add(result.total_round, before.total_round);
    add(result.total_fall, before.total_fall);
    rate(result, result.battle_star > 0);
}

// Fills a wave's result with the stage's spoils so far. If the player has left the stage and come back, he
// may have used some of the spoils: the result has only what he still owns.
void fillSpoils(Player& player, BattleResult& result) {
    Gains& spoils = player.spoils;
    const auto refresh = [](auto& things, const auto& owned) {
        std::erase_if(things, [&owned](const auto& thing) { return !owned.contains(thing.id); });
        for (auto& thing : things)
            thing = owned.at(thing.id);
    };
    refresh(spoils.cards, player.cards);
    refresh(spoils.equips, player.equips);
    for (ItemData& item : spoils.items)
        item.count = countOf(player, item.itemId);
    result.new_cards = spoils.cards;
    result.new_equips = spoils.equips;
    result.item_update.items = spoils.items;
    result.attr_update = attributesOf(player);
}

void finish(Player& player, const S_BattleConfig& battle, const BattleResult& result) {
    BattleData& done = player.finishedBattles[battle.id];
    done.battleId = battle.id;
    done.stars = std::max(done.stars, static_cast<std::int32_t>(result.battle_star));
    ++done.battleCount;
    ++player.own.of<Deeds>().wonStages;

    const PlayerLevelConfig& levels = *PlayerLevelConfig::GetInstance();
    MyPlayerInfo& info = player.info;
    earn(info.exp, battle.give_exp);
    const int level = std::max(info.level, levels.GetPlayerLevel(info.exp));
    info.cardBagSize += levels.GetLevelUpBag(level) - levels.GetLevelUpBag(info.level);
    info.level = level;
}

// Whether the stage is open now, by weekday and hour. Event stages aren't always open.
bool isItsTime(const S_BattleConfig& battle) {
    const std::tm now = engine::localTime(worldSeconds());
    return std::ranges::find(battle.dates, now.tm_wday) != battle.dates.end() &&
           now.tm_hour >= battle.beginTime && now.tm_hour <= battle.endTime;
}

// Whether the player may begin the stage now: by time, progress, today's tries and level.
bool isOpen(const Player& player, const S_BattleConfig& battle) {
    const auto& finished = player.finishedBattles;
    const bool isReached = std::ranges::all_of(
        battle.prev_battles, [&](int before) { return before == 0 || finished.contains(before); });
    return isItsTime(battle) && isReached && !isUsedUp(player, battle) &&
           player.info.level >= battle.need_level;
}

// Adds the helper's bonus to the whole team: strength, agility or wisdom.
void help(Team& team, const Help& help) {
    constexpr int PlayerBonus::*kAttributes[] = {&PlayerBonus::strength, &PlayerBonus::agile,
                                                 &PlayerBonus::wisdom};
    if (help.bonusKind >= 1 && help.bonusKind <= std::size(kAttributes))
        for (Combatant& one : team)
            one.bonus.*kAttributes[help.bonusKind - 1] += static_cast<int>(help.bonusValue);
}

// Begins a stage and takes the power that it costs. Returns 0, or the error code of a refusal.
std::uint32_t begin(Player& player, const S_BattleConfig& battle, LastWave& last) {
    if (!isOpen(player, battle))
        return BattleProgress::closed;
    if (player.info.power < battle.need_power)
        return BattleProgress::tooLittlePower;
    player.info.power -= battle.need_power;
    player.spoils = {};
    last.gold = 0;
    last.kills.clear();
    ++last.begun;
    return 0;
}

BattleSetup setUp(World& world, Player& player, const StartBattle& request, const S_BattleConfig& battle) {
    BattleSetup setup{.playerId = idOf(player),
                      .mine = fightersInFormation(player, request.formation, TEAM_PVE),
                      .battleId = request.battleId};
    addBonuses(player, setup.mine);
    for (Combatant& one : setup.mine)
        one.kills = player.own.of<LastWave>().kills[one.card.id];
    help(setup.mine, helpIn(battle, player, request.helperCardId));
    addMonsters(setup, battle, request.wave);
    drawDrops(setup, battle, request.wave, world.config);
    return setup;
}

// Updates the stage's kill counts. The client takes the count in the last kill record for the highest, so a
// higher count from an earlier wave is appended.
void countKills(std::map<std::uint32_t, std::int32_t>& kills, const Team& mine, BattleProgress& record) {
    for (const KillRecord& kill : record.kill_record)
        kills[kill.killer] = std::max<std::int32_t>(kills[kill.killer], kill.killer_record);
    for (const Combatant& one : mine)
        if (const int count = kills[one.card.id];
            !record.kill_record.empty() && count > record.kill_record.back().killer_record)
            record.kill_record.push_back(
                {.killer = one.card.id, .killer_record = static_cast<std::uint8_t>(count)});
}

BattleProgress stageBattle(World& world, Player& player, const StartBattle& request) {
    LastWave& last = player.own.of<LastWave>();
    if (last.isRepeated(request)) {
        fillSpoils(player, last.record.result);
        return last.record;
    }
    const S_BattleConfig* battle =
        BattleConfig::GetInstance()->FindBattle(static_cast<int>(request.battleId));
    const bool isNext = request.battleId == last.battleId && request.wave == last.wave + 1 &&
                        last.record.result.winner_id == idOf(player);
    if (!battle || request.wave >= battle->waves.size() || (request.wave > 0 && !isNext))
        return {.error_code = BattleProgress::noSuchBattle};
    if (const std::uint32_t refusal = request.wave == 0 ? begin(player, *battle, last) : 0)
        return {.error_code = refusal};
    const BattleSetup setup = setUp(world, player, request, *battle);
    BattleProgress record = fight(setup, randomSeed());
    const bool won = record.result.winner_id == setup.playerId;
    if (bringsNothing(*battle, won))
        record.drops.clear();
    collect(world, player, record);
    countKills(last.kills, setup.mine, record);
    if (request.wave > 0)
        addWaves(record.result, last.record.result);
    const long long gold = last.gold + droppedGold(record);
    const bool isLast = request.wave + 1 == battle->waves.size();
    if (won && isLast) {
        finish(player, *battle, record.result);
        earn(player.info.gold, withStars(gold, record.result) - gold);
    }
    fillSpoils(player, record.result);
    last = {.battleId = request.battleId,
            .wave = request.wave,
            .record = record,
            .formation = request.formation,
            .foughtAt = worldSeconds(),
            .hasNextWave = won && !isLast,
            .begun = last.begun,
            .gold = gold,
            .kills = std::move(last.kills)};
    return record;
}

// Fights a player nearby. A victory brings as much gold as in the arena, but only once for each player whom
// the last search has found. A day has at most as many victories with gold as the arena gives swords.
BattleProgress fightNeighbour(World& world, Player& player, const ReqLBSBattle& wanted) {
    Player* const rival = world.find(wanted.targetId);
    BattleProgress record =
        playerBattle(player, fightersInFormation(player, wanted.formation, TEAM_PVP), rival);
    const bool won = record.error_code == 0 && record.result.winner_id == idOf(player);
    Nearby& nearby = player.own.of<Nearby>();
    if (won && nearby.paidToday < PvpConfig::GetInstance()->need_item_max_count &&
        nearby.unbeaten.erase(wanted.targetId) > 0) {
        ++nearby.paidToday;
        earn(player.info.gold, withStars(goldFor(player, *rival, true), record.result));
        record.result.attr_update = attributesOf(player);
    }
    return record;
}

}  // namespace

void battleAnswers(Answers& on) {
    on(e_command::startBattle, [](World& world, Session& session, const Message& request) {
        session.send(e_command::battleProgress,
                     stageBattle(world, *session.player, request.as<StartBattle>()));
    });
    on(e_command::startNearbyBattle, [](World& world, Session& session, const Message& request) {
        const auto wanted = request.as<ReqLBSBattle>();
        Player& player = *session.player;
        const bool isSite = wanted.kind == LBSPlayerInfoData::site;
        sendPoints(session);
        session.send(
            e_command::nearbyBattleProgress,
            isSite ? stageBattle(world, player, {.battleId = wanted.targetId, .formation = wanted.formation})
                   : fightNeighbour(world, player, wanted));
    });
}
