// The camp war: joining, the state of the towers, attacks, revival and the end.
#include "localserver/CampWar.h"

#include <cstdlib>
#include <numeric>
#include <tuple>

#include "engine/base/clock.h"
#include "engine/base/random.h"
#include "engine/base/text_format.h"
#include "localserver/Answers.h"
#include "localserver/Duel.h"
#include "localserver/News.h"
#include "localserver/Trade.h"
#include "localserver/WorldClock.h"
#include "share/include/AncientRuinsConfig.h"

namespace {

constexpr int kGateCloses = 300;  // seconds before the war; during the war the gate is open again

const AncientRuinsConfig& rules() {
    return *AncientRuinsConfig::GetInstance();
}

// A time in the past gives 0. Without the lower bound the cast to unsigned would turn it into a
// huge number.
std::uint32_t secondsUntil(std::int64_t time) {
    return static_cast<std::uint32_t>(std::max<std::int64_t>(0, time - worldSeconds()));
}

// Sets the war's times: this evening's, or tomorrow's if this evening's war is over.
void setEvening(CampWar& war) {
    const std::int64_t now = worldSeconds();
    const auto begins = [now](int day) { return engine::atHour(now, rules().start_time, day); };
    const auto ends = [now](int day) { return engine::atHour(now, rules().ending_time, day); };
    // Today is chosen only if today's end is still ahead and the last planned war began before
    // today's start. If the war that began this evening is decided early, its begins equals
    // begins(0), so the next one is tomorrow and not a second time tonight.
    const int day = now < ends(0) && war.begins < begins(0) ? 0 : 1;
    war.begins = begins(day);
    war.ends = ends(day);
    // The made-up fights start with the war, or now if it is already running. Time that passed
    // before planning isn't made up for.
    war.movedAt = std::max(now, war.begins);
}

void plan(CampWar& war) {
    // Everything but the number and the times is reset. The old begins must survive, as setEvening
    // compares it with today's start. The new number makes each Warrior of the last war count as
    // not joined.
    war = {.number = war.number + 1, .begins = war.begins, .ends = war.ends};
    setEvening(war);
}

// Locks the cards in the player's defence team until the war ends, if he has joined it.
void holdCards(const CampWar& war, Player& player) {
    // The list is built anew on each call, so cards that have left the team become free. A player
    // who hasn't joined gets an empty list.
    CampWarCards held{.until = war.ends};
    const int joined = player.own.of<Warrior>().war;
    // Before the first war is planned, both numbers can be 0. Without the first test they would
    // match and lock the cards of a player who never joined.
    if (joined != 0 && joined == war.number)
        for (const CardData& card : defenceCards(player))
            held.ids.insert(card.id);
    player.own.of<CampWarCards>() = std::move(held);
}

// Ends the war and sends the rewards by letter to all who have joined. The camp with more towers standing has
// won. If both have equally many, the total life of their towers decides, then their glory.
void finish(World& world, const CampWar& war) {
    // Tuples are compared from left to right, so a later value matters only if the earlier ones
    // are equal. The fallen towers are negated to make more better: -1 beats -2.
    const auto standing = [](const CampWar::Camp& camp) {
        return std::tuple(-camp.fallen(), std::accumulate(camp.towers.begin(), camp.towers.end(), 0),
                          camp.glory);
    };
    // If all three values are equal, the comparison is false and camp 0 wins.
    const int winner = standing(war.camps[1]) > standing(war.camps[0]);
    for (auto& [id, player] : world.players) {
        Warrior& warrior = player.own.of<Warrior>();
        if (warrior.war != war.number)
            continue;
        // The cards are freed right here, because a war that is decided early ends before the time
        // in until.
        player.own.of<CampWarCards>() = {};
        warrior.won = warrior.camp == winner;
        // The camps are copied because plan wipes them right after this. sendWar shows the copy to
        // the player later.
        warrior.result = war.camps;
        const std::uint32_t honor = warrior.won ? 200 : 100;
        world.sendMail(player, "Camp war", warrior.won ? "Your camp has won." : "The other camp has won.",
                       {{.kind = giftHonor, .count = honor}});
    }
}

// Computes the fights of made-up players since the last call.
void move(CampWar& war) {
    // Fights are computed up to now, but not beyond the war's end, however late the call comes.
    const std::int64_t until = std::min(worldSeconds(), war.ends);
    // At least one second, since with a pause of 0 the loop below would not advance.
    const int pause = std::max(1, rules().attack_time);
    // movedAt advances by whole pauses, so the rest of the time counts for the next call. With a
    // pause of 30 and 100 seconds gone, three rounds are computed and movedAt stands at 90. Before
    // the war nothing happens, as movedAt is then its beginning.
    for (; war.movedAt + pause <= until && !war.isDecided(); war.movedAt += pause)
        for (CampWar::Camp& camp : war.camps) {
            // In each round each camp may lose life in one random lane. Its victory is drawn
            // separately and doesn't depend on the harm.
            const auto lane = static_cast<std::size_t>(engine::randomInteger(0, 2));
            const auto harm = static_cast<int>(engine::randomInteger(10, 60));
            if (war.isOpen(lane))
                camp.towers[lane] = std::max(0, camp.towers[lane] - harm);
            const auto wins = static_cast<std::int32_t>(engine::randomInteger(0, 1));
            camp.kills += wins;
            camp.glory += 10 * wins;
        }
}

// Brings the war up to date before a handler uses it: it plans the first one, computes the fights
// due, and replaces a war that is over by the next. Handlers should fetch the war through here, or
// they may work on one that has already ended.
CampWar& currentWar(World& world) {
    CampWar& war = world.own.of<CampWar>();
    if (war.number == 0)
        plan(war);
    move(war);
    // This test comes after move, whose last round may have decided the war. finish must precede
    // plan, which erases the camps that the rewards depend on.
    if (war.isDecided() || worldSeconds() >= war.ends) {
        finish(world, war);
        plan(war);
    }
    return war;
}

std::uint32_t secondsToLife(Warrior& warrior) {
    return static_cast<std::uint32_t>(secondsLeft(warrior.revivesAt, rules().revive_time));
}

// The end needn't be tested, because currentWar has already replaced a war that is over, and its
// number no longer matches the warrior's.
bool goesOn(const CampWar& war, const Warrior& warrior) {
    return warrior.war == war.number && worldSeconds() >= war.begins;
}

// --- the gate

AncientRuinsInitCamp gateFor(const CampWar& war, const Warrior& warrior) {
    const bool hasJoined = warrior.war == war.number;
    return {.mayJoin = !hasJoined,
            .camp = hasJoined ? warrior.camp : AncientRuinsInitCamp::none,
            .secondsToStart = secondsUntil(war.begins)};
}

void sendGate(World& world, Session& session, const Message&) {
    session.send(e_command::campWar, gateFor(currentWar(world), session.player->own.of<Warrior>()));
}

// Puts the player into the smaller camp, if the gate is open and he hasn't joined yet.
void join(World& world, Session& session, const Message&) {
    CampWar& war = currentWar(world);
    Warrior& warrior = session.player->own.of<Warrior>();
    const std::uint32_t left = secondsUntil(war.begins);
    // The gate is open until 300 seconds before the beginning, closed from 299 to 1, and open
    // again at 0, that is, during the war.
    if (warrior.war != war.number && (left == 0 || left >= kGateCloses)) {
        const int difference = war.camps[0].members - war.camps[1].members;
        // A positive difference means that camp 0 is larger, so the comparison yields camp 1,
        // otherwise 0. With 5 and 3 members the player goes to camp 1. Equal camps are decided by
        // chance.
        const int camp = difference == 0 ? static_cast<int>(engine::randomInteger(0, 1)) : difference > 0;
        // A new Warrior replaces the old one, which also drops the glory, the row and the stored
        // result of his last war.
        warrior = {.war = war.number, .camp = camp};
        ++war.camps[static_cast<std::size_t>(camp)].members;
        // This must follow the assignment above, as holdCards reads from the Warrior whether the
        // player has joined.
        holdCards(war, *session.player);
    }
    // The answer is sent in any case. If he couldn't join, it simply shows the unchanged state.
    session.send(e_command::campWarJoined, gateFor(war, warrior));
}

// --- the towers

void describe(const std::array<CampWar::Camp, 2>& camps, AncientRuinsBattleInfo& reply) {
    // Camp 0 is aurel and camp 1 is noxen; the order in the array decides which fields of the
    // reply are filled.
    const auto& [aurel, noxen] = camps;
    reply.aurelLives.assign(aurel.towers.begin(), aurel.towers.end());
    reply.noxenLives.assign(noxen.towers.begin(), noxen.towers.end());
    reply.fullLife = CampWar::kFullLife;
    reply.aurelKills = aurel.kills;
    reply.aurelGlory = aurel.glory;
    reply.noxenKills = noxen.kills;
    reply.noxenGlory = noxen.glory;
}

void sendWar(World& world, Session& session, const Message&) {
    const CampWar& war = currentWar(world);
    const Player& player = *session.player;
    Warrior& warrior = session.player->own.of<Warrior>();
    AncientRuinsBattleInfo reply;
    // The result of his last war is shown until he joins another one, which replaces his Warrior.
    if (warrior.war != 0 && warrior.war != war.number) {  // his war is over
        reply.state = reply.isOver;
        reply.won = warrior.won;
        reply.camp = static_cast<std::uint32_t>(warrior.camp);
        describe(warrior.result, reply);
    } else if (!goesOn(war, warrior)) {
        // This covers players who haven't joined any war and those whose war hasn't begun yet.
        reply.state = reply.outOfReach;
    } else {
        describe(war.camps, reply);
        reply.reviveSeconds = secondsToLife(warrior);
        reply.endSeconds = secondsUntil(war.ends);
        reply.inARow = warrior.inARow;
        reply.glory = warrior.glory;
        reply.camp = static_cast<std::uint32_t>(warrior.camp);
        if (const OneTeam* const team = teamOf(player, TEAM_PVP))
            reply.team = *team;
        reply.power = static_cast<std::int32_t>(defencePower(player));
    }
    session.send(e_command::ancientRuinsBattleInfo, reply);
}

// Returns a random player outside the attacker's camp, with about as many arena points as the attacker; null
// if there is none.
const Player* anyDefender(World& world, Player& attacker) {
    constexpr std::size_t kNearest = 8;
    const Warrior& warrior = attacker.own.of<Warrior>();
    // Anybody else is a possible opponent, including players who haven't joined this war at all.
    // So there can be a defender even if the other camp has no members.
    const auto isComrade = [&warrior](Player& one) {
        const Warrior& other = one.own.of<Warrior>();
        return other.war == warrior.war && other.camp == warrior.camp;  // true for the attacker himself, too
    };
    std::vector<const Player*> others;
    for (auto& [id, player] : world.players)
        if (!isComrade(player) && !defenceCards(player).empty())
            others.push_back(&player);
    // Sorted by the distance in arena points, so that the cut below keeps the eight nearest.
    std::ranges::stable_sort(others, {}, [&attacker](const Player* other) {
        return std::abs(other->info.pvpScore - attacker.info.pvpScore);
    });
    others.resize(std::min(others.size(), kNearest));
    return others.empty()
               ? nullptr
               : others[static_cast<std::size_t>(engine::randomInteger(0, std::ssize(others) - 1))];
}

// Takes the entry with the highest key that isn't above the power. With keys 0, 100 and 300, a
// power of 250 gets the honor of 100. Below the first key, or with an empty table, it is 0.
int honorFor(const std::map<int, int>& byPower, int power) {
    const auto above = byPower.upper_bound(power);
    return above == byPower.begin() ? 0 : std::prev(above)->second;
}

// Applies the result of an attack to the player, his camp and the tower. Returns the honor that he gets.
int settle(CampWar& war, Warrior& warrior, Player& player, std::size_t lane, bool won) {
    CampWar::Camp& own = war.camps[static_cast<std::size_t>(warrior.camp)];
    CampWar::Camp& others = war.camps[static_cast<std::size_t>(1 - warrior.camp)];
    const int power = static_cast<int>(defencePower(player));
    const int honor = honorFor(won ? rules().win_honor : rules().lose_honor, power);
    // Positive numbers count victories in a row, negative ones defeats. A defeat after 3 victories
    // gives -1, and a victory after 2 defeats gives 1.
    warrior.inARow = won ? std::max(0, warrior.inARow) + 1 : std::min(0, warrior.inARow) - 1;
    warrior.attacksAt = worldSeconds() + rules().attack_time;
    if (won) {
        // The row raises both harm and glory, up to the table's limit. If that allows a row of 3,
        // the tower loses 100 + 150 = 250 life, and camp and player get 30 glory each.
        const int row = std::min(warrior.inARow, rules().winsteak_limit);
        others.towers[lane] = std::max(0, others.towers[lane] - 100 - 50 * row);
        ++own.kills;
        own.glory += 10 * row;
        warrior.glory += 10 * row;
    } else {
        // Only a defeat makes the player wait for his revival. The pause between attacks applies
        // after a victory, too.
        warrior.revivesAt = worldSeconds() + rules().revive_time;
    }
    earn(player.info.honor, honor);
    return honor;
}

// Broadcasts the player's victories in a row, if the table has a text for their number.
void announceRow(World& world, const Player& player, int inARow) {
    // For five victories the key is broadcast_win5. A number without such an entry is passed over
    // silently.
    const auto text = rules().texts.find("broadcast_win" + std::to_string(inARow));
    if (text != rules().texts.end())
        announce(world, {.text = engine::formatText(text->second, player.info.name),
                         .priority = 2,
                         .kind = OneBroadcast::plain});
}

void attack(World& world, Session& session, const Message& request) {
    using enum AncientRuinsBattleProgress::Verdict;
    const auto wanted = request.as<AncientAttack>();
    CampWar& war = currentWar(world);
    Player& player = *session.player;
    Warrior& warrior = player.own.of<Warrior>();
    Team team = fightersInFormation(player, formationOf(wanted.team), TEAM_PVP);
    // This must be found out before the fight, since the team is moved away there.
    const bool isEmpty = std::ranges::all_of(team, [](const Combatant& one) { return one.card.id == 0; });
    AncientRuinsBattleProgress reply{
        .cooldown = static_cast<std::uint32_t>(secondsLeft(warrior.attacksAt, rules().attack_time))};
    // The range is tested first, so a number beyond the towers reaches neither isOpen nor the
    // index in settle.
    const bool isOpen = wanted.targetId < war.camps[0].towers.size() && war.isOpen(wanted.targetId);
    // The first reason that applies is reported: a fallen player who would also have to wait is
    // told that he is dead.
    reply.result = !goesOn(war, warrior)        ? isOver
                   : secondsToLife(warrior) > 0 ? isDead
                   : reply.cooldown > 0         ? mustWait
                   : isEmpty                    ? badTeam
                   : !isOpen                    ? towerFallen
                                                : fought;
    if (reply.result == fought) {
        reply.progress = playerBattle(player, std::move(team), anyDefender(world, player));
        const bool won = reply.progress.result.winner_id == idOf(player);
        reply.value7 = settle(war, warrior, player, wanted.targetId, won);
        announceRow(world, player, warrior.inARow);
        // The attributes are taken after settle, which has changed the player's honor.
        reply.progress.result.attr_update = attributesOf(player);
    }
    // Glory and row are sent with refusals as well, then with their old values.
    reply.value2 = warrior.glory;
    reply.value4 = warrior.inARow;
    session.send(e_command::ancientRuinsBattleProgress, reply);
}

void revive(World& world, Session& session, const Message&) {
    const CampWar& war = currentWar(world);
    Player& player = *session.player;
    Warrior& warrior = player.own.of<Warrior>();
    ReqAncientRevive reply;
    // The payment comes last in this chain because it takes the gems: a player who is alive, or
    // whose war isn't going on, must not be charged.
    if (!goesOn(war, warrior))
        reply.result = reply.isOver;
    else if (secondsToLife(warrior) == 0)
        reply.result = reply.isAlive;
    else if (take(player, {.gems = rules().mai_huo}) != Lack::nothing)
        reply.result = reply.tooFewGems;
    else
        warrior.revivesAt = 0;
    reply.gems = static_cast<std::uint32_t>(player.info.gems);
    session.send(e_command::reqAncientRevive, reply);
}

}  // namespace

void campwarAnswers(Answers& on) {
    // A war must end even if nobody opens its page.
    on.eachDay([](World& world, Player&) { currentWar(world); });
    on(e_command::getCampWar, sendGate);
    on(e_command::joinCampWar, join);
    on(e_command::getCampBattle, sendWar);
    on(e_command::attackInCampWar, attack);
    on(e_command::reviveInCampWar, revive);
    on.after(e_command::setTeam, [](World& world, Session& session, const Message&) {
        // This reads the stored war without currentWar, so changing a team neither plans nor ends
        // a war. Its number may therefore still be 0, which holdCards allows for.
        holdCards(world.own.of<CampWar>(), *session.player);
    });
}
