// Measures whether fights are fair: no improvement may make a team weaker, no type of hero may dominate, the
// fighting power shown must predict the winner, and fights must not take too long. Prints victories in per
// cent; "!!" marks values outside their limits. Run it in the project's folder after a change to heroes,
// skills, gear or the rules of fights. `balance types skills 300` measures only two parts, with at least
// 300 fights for each value.
#include <algorithm>
#include <array>
#include <atomic>
#include <cmath>
#include <cstdio>
#include <cstdlib>
#include <functional>
#include <map>
#include <numeric>
#include <random>
#include <thread>

#include "engine/base/files.h"
#include "localserver/Monsters.h"
#include "share/include/AllTables.h"
#include "share/include/CardAttributeFormula.h"
#include "share/include/CardConfig.h"
#include "share/include/CardFormula.h"
#include "share/include/EffectConfig.h"
#include "share/include/EquipConfig.h"
#include "share/include/SkillConfig.h"
#include "share/include/UnlockLevels.h"

namespace {

using Team = std::vector<Combatant>;
using Random = std::mt19937;

// The order matters. The three weapons come first, so a hero's type, 1 to 3, minus one is the
// family of his weapon. The numbers in the table follow it too: the tens are the family plus one.
// `kFamilies` is the count.
enum Family { kSword, kBow, kStaff, kArmour, kCloak, kBoots, kCharm, kShield, kFamilies };
constexpr std::array kFamilyNames = {"sword", "bow", "staff", "armour", "cloak", "boots", "charm", "shield"};
// Indexed by quality, which begins at 1, hence the empty name in front.
constexpr std::array kColours = {"", "white", "green", "blue", "purple", "orange"};
// Five places of the nine in a team, so an Age can't have more than five heroes.
constexpr std::array kPlaces = {0, 2, 7, 3, 5};  // slots, filled in this order, from most life to least

// A point in a player's progress: his level, and what his team usually has then.
struct Age {
    // `quality` and `star` belong to the heroes, `gear` is the quality of their gear. A `gear` of
    // 0 means that they wear none.
    int player, hero, size, quality, star, gear, gearLevel;
};
constexpr std::array kAges = {Age{15, 15, 3, 2, 1, 0, 0}, Age{30, 30, 4, 3, 1, 3, 10},
                              Age{60, 60, 5, 4, 3, 4, 25}, Age{90, 85, 5, 5, 3, 5, 40}};

// How far skills are raised. Unevenly: mainly the white and green ones, as players do.
enum class Skilled { barely, half, fully, unevenly };

// `g_fights` is set once in main, before threads start. `g_faults` is changed only by the main
// thread, after the fights of a value are over, so it needs no lock. It decides the exit code.
int g_fights = 1000, g_faults = 0;

// The id must be in the table, as the pointer isn't checked. Empty slots of a team have the id 0,
// so callers leave them out first.
const S_CardConfig& kindOf(int id) {
    return *CardConfig::GetInstance()->FindCardConfig(id);
}

const S_CardConfig& kindOf(const Combatant& one) {
    return kindOf(static_cast<int>(one.card.configId));
}

// The reverse of the number that `piece` builds: 45 / 10 - 1 = 3 is armour, and the last digit is
// the quality.
int familyOf(const EquipData& piece) {
    return static_cast<int>(piece.configId) / 10 - 1;
}

// Builds a card as a player at this level would have it. The experience is computed from the
// level, so the two agree.
CardData hero(int kind, int level, int star, Skilled skilled) {
    const auto quality = static_cast<std::uint32_t>(kindOf(kind).m_quality);
    CardData card{
        .configId = static_cast<std::uint32_t>(kind),
        .exp = static_cast<std::uint32_t>(compute_card_upgrade_deduction(kindOf(kind).m_quality, level)),
        .quality = quality,
        .star = static_cast<std::uint32_t>(star),
        .level = static_cast<std::uint32_t>(level)};
    const SkillConfig& table = *SkillConfig::GetInstance();
    for (const S_CardSkill& skill : kindOf(kind).m_skills) {
        int top = 1;
        // Looks for the highest level of the skill that is open to a hero of this level, at most
        // 30. It starts from 1, so a skill that isn't open yet still counts as level 1.
        while (top < 30 && table.isSkillOpen(level, top + 1, table.FindSkill(skill.id)->quality))
            ++top;
        const bool isLeft = skilled == Skilled::unevenly && table.FindSkill(skill.id)->quality > 2;
        // Both divisions round up, so no skill falls below level 1. With a top of 9, half gives 5
        // and a neglected skill of blue or higher quality gives 3; with a top of 1 both give 1.
        const int reached = skilled == Skilled::barely ? 1
                            : skilled == Skilled::half ? (top + 1) / 2
                            : isLeft                   ? (top + 3) / 4
                                                       : top;
        card.skills.push_back({.skillId = static_cast<std::uint32_t>(skill.id),
                               .skillLevel = static_cast<std::uint32_t>(reached)});
    }
    return card;
}

EquipData piece(int family, int quality, int level, int skillLevel = 1) {
    const int kind = 10 * (family + 1) + quality;
    const EquipConfig& table = *EquipConfig::GetInstance();
    // A level beyond what the quality allows is cut to its maximum, so callers can ask for the
    // same level in each colour.
    const int reached = std::clamp(level, 1, table.GetLevelMaxByQuality(quality));
    // The level goes in only as experience: the least that it needs, but not less than 0.
    EquipData piece{.configId = static_cast<std::uint32_t>(kind),
                    .exp = static_cast<std::uint32_t>(std::max(0, table.GetLevelNeedExp(reached)))};
    // A 0 in the table stands for an empty place in the list of skills.
    for (const int skill : table.FindEquipConfig(kind)->skills)
        if (skill != 0)
            piece.skills.push_back({.skillId = static_cast<std::uint32_t>(skill),
                                    .skillLevel = static_cast<std::uint32_t>(skillLevel)});
    return piece;
}

// The hero's weapon, then gear that any hero can wear, up to the number of open slots.
std::vector<EquipData> usualGear(const Combatant& one, const Age& age, int quality) {
    // The weapon stays in front, and `putOn` relies on that. A player with two open slots gets a
    // weapon and armour, the other families follow as slots open. Quality 0 gives an empty list.
    std::vector<EquipData> gear;
    // The plus signs turn the enum's values into int, so that the list has one type with the
    // computed family in front.
    for (const int family : {kindOf(one).m_type - 1, +kArmour, +kBoots, +kCharm, +kShield, +kCloak})
        if (quality > 0 && std::ssize(gear) < openEquipSlots(age.player))
            gear.push_back(piece(family, quality, age.gearLevel));
    return gear;
}

// Builds the lists at the first call and only reads them later. C++ lets one thread do this while
// others wait, so the fights' threads can call it freely. A quality without heroes throws.
const std::vector<int>& heroesOf(int quality) {
    static const std::map<int, std::vector<int>> all = [] {
        std::map<int, std::vector<int>> all;
        // The digits of an id tell what it is: 121014 begins with 1 and has the quality 2 in the
        // second digit. Ids that begin with other digits than 1, 4 and 5 are left out.
        for (const int id : CardConfig::GetInstance()->GetAllID())
            if (const int race = id / 100'000; race == 1 || race == 4 || race == 5)
                all[id / 10'000 % 10].push_back(id);
        // In a fixed order the same seed picks the same team in every run, whatever order the
        // table returns.
        for (auto& [quality, ids] : all)
            std::ranges::sort(ids);
        return all;
    }();
    return all.at(quality);
}

using Wanted = std::function<bool(const S_CardConfig&)>;

// A random team with up to `most` heroes for whom `wanted` returns true.
Team anyTeam(Random& random, const Age& age, Skilled skilled, const Wanted& wanted = {}, int most = 5) {
    // Works on a copy, as the list is shared by the threads. Its result depends only on the
    // arguments and the generator, so a measurement can be repeated.
    std::vector<int> kinds = heroesOf(age.quality);
    std::ranges::shuffle(kinds, random);
    if (wanted) {
        const auto others =
            std::ranges::stable_partition(kinds, [&](int id) { return wanted(kindOf(id)); }).begin();
        // Keeps up to `most` wanted heroes in front and moves the surplus behind the others. With
        // 8 wanted of 40 and `most` 3, the order becomes 3 wanted, 32 others, 5 wanted; a team of
        // five then gets 3 and 2.
        const auto first = kinds.begin() + std::min<long>(most, others - kinds.begin());
        std::rotate(first, others, kinds.end());
    }
    // The list must hold at least `size` heroes, or it would be filled up with the id 0.
    kinds.resize(static_cast<std::size_t>(age.size));
    // Most life first, because `kPlaces` lists the slots in that order.
    std::ranges::stable_sort(kinds, std::greater(), [](int id) { return kindOf(id).m_attribute.life; });
    // Nine slots. Those that stay empty keep the configId 0, which the other functions check.
    Team team(9);
    for (std::size_t i = 0; i < kinds.size(); ++i) {
        Combatant& one = team[static_cast<std::size_t>(kPlaces[i])];
        one.card = hero(kinds[i], age.hero, age.star, skilled);
        one.equips = usualGear(one, age, age.gear);
    }
    return team;
}

// Takes the team as a copy, so the caller's team stays as it was and can serve as the opponent.
// Empty slots are skipped, as a change usually looks up the hero's kind.
Team changed(Team team, const std::function<void(Combatant&)>& change) {
    for (Combatant& one : team)
        if (one.card.configId != 0)
            change(one);
    return team;
}

// Gives each hero an id of its own within the fight: 100 to 108 for one team, 200 to 208 for the
// other. Empty slots get 0.
void number(Team& team, std::uint32_t first) {
    for (std::uint32_t slot = 0; slot < team.size(); ++slot)
        team[slot].card.id = team[slot].card.configId == 0 ? 0 : first + slot;
}

// --- fights

struct Outcome {
    bool isWon = false;
    int rounds = 0;
    double seconds = 0;  // how long the fight takes to watch, at single speed
};

// Estimates the time from the record alone, without playing it. Two plain blows in one round take
// 1.5 + 0.7 + 2 = 4.2 seconds.
double secondsOf(const BattleProgress& record) {
    constexpr int kBigSkill = 4;
    // `kNextAttack` is negative: when a hero attacks twice in a row, his second attack begins a
    // little before the first has ended.
    constexpr double kRound = 0.7, kEnd = 1.5, kCloseUp = 1.3, kBlow = 1, kNextAttack = -0.1;
    double seconds = kEnd;
    for (const OneBattleRound& round : record.rounds) {
        seconds += kRound;
        for (std::size_t i = 0; i < round.attacks.size(); ++i) {
            const OneAttack& attack = round.attacks[i];
            const S_SkillConfig* const skill = SkillConfig::GetInstance()->FindSkill(attack.skill_config_id);
            const S_EffectConfig* const effect =
                EffectConfig::GetInstance()->FindConfig(attack.skill_config_id);
            // An attack without a skill or an effect in the tables counts as a plain blow. It gets
            // neither the close-up nor the shortening below.
            if (!skill || !effect) {
                seconds += kBlow;
                continue;
            }
            std::map<std::string, double> phases;  // animations of the same phase run at the same time
            // Phases with the same name overwrite each other, so one duration remains for each
            // name and parallel animations aren't added up.
            for (const S_Phrase& phase : effect->phrases)
                phases[phase.name] = phase.duration;
            for (const auto& [name, duration] : phases)
                seconds += duration;
            seconds += skill->type == kBigSkill ? kCloseUp : 0;
            if (i + 1 < round.attacks.size() && round.attacks[i + 1].from_card_id == attack.from_card_id)
                seconds += kNextAttack;
        }
    }
    return seconds;
}

// Both teams are copies, since they are numbered and perhaps exchanged. The ids are given before
// the exchange, so a team keeps its own on either side.
Outcome duel(Team first, Team second, int seed) {
    number(first, 100);
    number(second, 200);
    // Odd seeds exchange the sides, so an advantage of one side cancels out over an even number of
    // fights.
    const bool isSwapped = seed % 2 == 1;
    if (isSwapped)
        std::swap(first, second);
    const BattleProgress record =
        fight({.enemyId = 2, .mine = first, .theirs = second}, static_cast<std::uint64_t>(seed));
    // The first team is player 1 unless the sides are exchanged. If they are and player 2 wins,
    // false != true gives a victory of the first team. One entry of the record isn't counted as a
    // round.
    return {.isWon = (record.result.winner_id == 1) != isSwapped,
            .rounds = static_cast<int>(record.rounds.size()) - 1,
            .seconds = secondsOf(record)};
}

// Each thread takes every third number: 0, 3, 6, then 1, 4, 7, and 2, 5, 8. `play` runs in several
// threads at once, so it may write only to what belongs to its number or is atomic.
void inThreads(int count, const std::function<void(int)>& play) {
    constexpr int kThreads = 3;
    // A jthread joins when it is destroyed. The function thus returns only after the last fight,
    // and the references in the threads stay valid until then.
    std::vector<std::jthread> threads;
    for (int part = 0; part < kThreads; ++part)
        threads.emplace_back([&play, count, part] {
            for (int i = part; i < count; i += kThreads)
                play(i);
        });
}

using Pair = std::pair<Team, Team>;

using Teams = std::function<Pair(Random&)>;

// The seeds come from the number of the fight, not from the thread, so the results are the same in
// each run. `teams` is called by several threads and must take its randomness only from the
// generator it gets.
std::vector<Outcome> outcomes(const Teams& teams, int fights) {
    std::vector<Outcome> all(static_cast<std::size_t>(fights));
    inThreads(fights, [&](int i) {
        Random random(static_cast<unsigned>(i / 2));  // each pair of teams fights twice, with sides exchanged
        const auto [first, second] = teams(random);
        // The vector has its full size beforehand, and each fight writes only its own element, so
        // no lock is needed.
        all[static_cast<std::size_t>(i)] = duel(first, second, i);
    });
    return all;
}

// The list must not be empty, as its size is the divisor.
double percentOf(const std::vector<Outcome>& all, const std::function<bool(const Outcome&)>& counts) {
    return 100.0 * static_cast<double>(std::ranges::count_if(all, counts)) / static_cast<double>(all.size());
}

// The default is read at each call, so a number of fights given on the command line takes effect.
double wins(const Teams& teams, int fights = g_fights) {
    return percentOf(outcomes(teams, fights), &Outcome::isWon);
}

// Chance is allowed for with three standard deviations; one is about 50 / sqrt(fights) points for
// a share near a half. With 1000 fights that makes 4.7, so a limit of 50 is broken only below
// 45.3.
void printValue(double value, int fights, double least = 50, double most = 100) {
    const double noise = 3 * 50 / std::sqrt(fights);
    const bool isWrong = value < least - noise || value > most + noise;
    g_faults += isWrong;
    std::printf(" %5.1f%s", value, isWrong ? "!!" : "  ");
    std::fflush(stdout);
}

// Prints how often the first team wins, in per cent. If the value is outside the limits, first measures again
// with more fights, to rule out chance.
void printWins(const Teams& teams, double least = 50, double most = 100) {
    // Starts with the usual number and takes four times as many in each further try: 1000, 4000,
    // 16000. The last measurement counts. With 16000 fights the allowance for chance shrinks to
    // about 1.2 points.
    int fights = g_fights;
    double value = wins(teams, fights);
    while ((value < least || value > most) && fights < 16 * g_fights)
        value = wins(teams, fights *= 4);
    printValue(value, fights, least, most);
}

// --- the measurements

void types() {
    std::puts(
        "\nTYPES: wins of the first against the second\n"
        "    strength-agile  agile-wisdom  wisdom-strength  strength-mixed  agile-mixed  wisdom-mixed");
    // Type 0 gives an empty function, which `anyTeam` takes as no wish at all: a mixed team.
    const auto of = [](int type) -> Wanted {
        return type == 0 ? Wanted() : [type](const S_CardConfig& kind) { return kind.m_type == type; };
    };
    for (const Age& age : kAges) {
        std::printf("%d", age.player);
        for (const auto& [one, other] : {std::pair(1, 2), {2, 3}, {3, 1}, {1, 0}, {2, 0}, {3, 0}})
            printWins(
                [&](Random& random) {
                    // The first team gets a line of its own, because C++ doesn't fix the order in
                    // which arguments are evaluated. Otherwise the same seed could give other
                    // teams with another compiler.
                    const Team first = anyTeam(random, age, Skilled::half, of(one));
                    return Pair(first, anyTeam(random, age, Skilled::half, of(other)));
                },
                35, 65);
        std::puts("");
    }
}

void length() {
    std::puts(
        "\nLENGTH of even fights: rounds, and one in ten is shorter, longer; share of 4 to 12; seconds to "
        "watch, one in ten takes longer");
    for (const Age& age : kAges) {
        std::vector<Outcome> all = outcomes(
            [&](Random& random) {
                const Team one = anyTeam(random, age, Skilled::half);
                return Pair(one, anyTeam(random, age, Skilled::half));
            },
            10 * g_fights);
        // Takes a pointer to a member, so the same function serves for rounds and seconds.
        const auto mean = [&all](auto value) {
            double sum = 0;
            for (const Outcome& one : all)
                sum += one.*value;
            return sum / static_cast<double>(all.size());
        };
        // Sorts the outcomes themselves and reads the element at the given tenth: with 10000
        // fights, number 1000 or 9000. The order doesn't matter to the other figures.
        const auto tenth = [&all](auto value, std::size_t tenths) {
            std::ranges::sort(all, {}, value);
            return all[all.size() * tenths / 10].*value;
        };
        std::printf("%d: %5.1f  %d  %d ", age.player, mean(&Outcome::rounds), tenth(&Outcome::rounds, 1),
                    tenth(&Outcome::rounds, 9));
        printValue(percentOf(all, [](const Outcome& one) { return one.rounds >= 4 && one.rounds <= 12; }),
                   10 * g_fights, 90);
        constexpr double kMostSeconds = 100;
        const double seconds = mean(&Outcome::seconds);
        // Compared without an allowance for chance, unlike `printValue`, but it counts as a fault
        // in the same way.
        g_faults += seconds > kMostSeconds;
        std::printf("  %3.0f%s  %3.0f\n", seconds, seconds > kMostSeconds ? "!!" : "",
                    tenth(&Outcome::seconds, 9));
    }
}

// Adds the figures of the heroes and of their gear, without the places they stand in or how well
// they fit together.
double mightOf(const Team& team) {
    double sum = 0;
    for (const Combatant& one : team) {
        if (one.card.configId != 0)
            sum += ShareGetCardFighting(&one.card, &kindOf(one), *SkillConfig::GetInstance());
        for (const EquipData& equip : one.equips)
            sum += ShareGetEquipFighting(equip);
    }
    return sum;
}

// Lets random teams with different levels, stars, gear and skills fight.
void might() {
    std::puts(
        "\nMIGHT: wins of the mightier of two players, by how much mightier he is\n"
        "       0-2.5%   5%      10%     20%     35%");
    // Four limits make five columns; the last one takes whatever lies above 27.
    constexpr std::array kSteps = {2.5, 7.5, 15.0, 27.0};  // the limits between the columns, in per cent
    constexpr std::array kLeast = {45, 50, 55, 65, 75};
    for (const Age& age : kAges) {
        std::printf("%d   ", age.player);
        // Atomic, because the threads add to the same counters. The braces set them to 0.
        std::array<std::atomic<int>, kLeast.size()> fights{}, won{};
        inThreads(10 * g_fights, [&](int i) {
            Random random(static_cast<unsigned>(i));
            const auto upTo = [&random](int count) {
                return static_cast<int>(random() % static_cast<unsigned>(count));
            };
            // Varies the usual team: one level for all, from 85 to 100 per cent of the usual one,
            // and gear of the usual quality or one below. Stars and skills are drawn for each hero
            // separately.
            const auto any = [&] {
                const Team team = anyTeam(random, age, Skilled::half);
                const int level = age.hero * (85 + upTo(16)) / 100,
                          gear = age.gear == 0 ? 0 : age.gear - upTo(2);
                return changed(team, [&](Combatant& one) {
                    // The cast covers the first three values of `Skilled`, so `unevenly` must stay
                    // the last one.
                    one.card = hero(kindOf(one).m_id, level, 1 + upTo(3), static_cast<Skilled>(upTo(3)));
                    one.equips = usualGear(one, age, gear);
                });
            };
            const Team one = any(), other = any();
            // The ratio may lie on either side of 1. For 0.8 the inverse, 1.25, is larger, so the
            // second team is 25 per cent mightier, and the fight belongs to the fourth column, up
            // to 27.
            const double ratio = mightOf(one) / mightOf(other);
            const double more = 100 * (std::max(ratio, 1 / ratio) - 1);
            const auto step =
                static_cast<std::size_t>(std::ranges::lower_bound(kSteps, more) - kSteps.begin());
            ++fights[step];
            // Counts the fights in which the mightier team wins: the first one if the ratio is
            // above 1, otherwise the second.
            won[step] += duel(one, other, i).isWon == (ratio > 1);
        });
        for (std::size_t step = 0; step < kLeast.size(); ++step)
            if (fights[step] < 100)
                std::printf("     -  ");
            else
                printValue(100.0 * won[step] / fights[step], fights[step], kLeast[step]);
        std::puts("");
    }
}

// Compares teams that are one star or one quality apart. Both teams have the highest level that the lower
// star allows, and the same skill levels.
void growth() {
    std::puts(
        "\nSTARS AND EVOLUTION: wins against the step below\n"
        "          star 2  star 3  next colour");
    for (int quality = 1; quality <= 5; ++quality) {
        std::printf("%-7s", kColours[static_cast<std::size_t>(quality)]);
        // The step to 4 stands for the next colour, which orange doesn't have in this table.
        for (int star = 2; star <= (quality < 5 ? 4 : 3); ++star)
            printWins([&](Random& random) {
                // Picks the age that suits the colour: white and green the first, blue the second,
                // purple the third, orange the last. Only the size and gear come from it, as
                // quality and level are set below.
                Age age = kAges[static_cast<std::size_t>(std::max(0, quality - 2))];
                age.quality = quality;
                const int level = compute_card_max_level(quality, star - 1);
                const Team team = anyTeam(random, age, Skilled::half);
                // Builds the same team with other cards, the gear stays. The next colour of a hero
                // has an id that is 10'000 higher: 121014 with three stars meets 131014 with one.
                const auto at = [&](int stars) {
                    return changed(team, [&](Combatant& one) {
                        const int kind = kindOf(one).m_id;
                        one.card = stars == 4 ? hero(kind + 10'000, level, 1, Skilled::half)
                                              : hero(kind, level, stars, Skilled::half);
                    });
                };
                return Pair(at(star), at(star - 1));
            });
        std::puts("");
    }
}

void training() {
    std::puts(
        "\nTRAINING: wins of heroes trained as often as they may be against untrained ones\n"
        "       life    attack  magic");
    for (const Age& age : kAges) {
        std::printf("%d   ", age.player);
        for (const auto trained : {&CardData::trainLevel1, &CardData::trainLevel2, &CardData::trainLevel3})
            printWins([&](Random& random) {
                const Team team = anyTeam(random, age, Skilled::half);
                // The hero's own level is the most he can be trained. Only one of the three values
                // is raised in each column, and the opponent is the same team without it.
                return Pair(changed(team, [&](Combatant& one) { one.card.*trained = one.card.level; }), team);
            });
        std::puts("");
    }
}

// An improvement that helps a team if all its heroes have it may harm the team if only one hero has it: he
// draws more attacks, and great skills come in another order.
void oneHero() {
    std::puts(
        "\nONE HERO of a team takes a step: how many more fights it wins against any others, in points; the "
        "mean of all heroes, and the worst\n"
        "       star 3         life           attack         magic");
    constexpr unsigned kTeams = 6;
    for (const Age& age : kAges) {
        std::printf("%d   ", age.player);
        for (const auto& [step, value] : {std::pair(&CardData::star, 3),
                                          {&CardData::trainLevel1, age.hero},
                                          {&CardData::trainLevel2, age.hero},
                                          {&CardData::trainLevel3, age.hero}}) {
            // The worst gain starts at 100, more than a real one can be, so the first hero
            // replaces it.
            double sum = 0, worst = 100;
            for (unsigned seed = 0; seed < kTeams; ++seed) {
                Random random(seed);
                // Two stars for each hero, so that star 3 is a single step.
                const Team team =
                    changed(anyTeam(random, age, Skilled::half), [](Combatant& one) { one.card.star = 2; });
                // Both calls use the same seeds, so the team meets the same opponents before and
                // after the step. The difference then shows the step and less of the luck of the
                // draw.
                const auto winsOf = [&age](const Team& mine) {
                    return wins(
                        [&](Random& others) { return Pair(mine, anyTeam(others, age, Skilled::half)); });
                };
                const double before = winsOf(team);
                for (int i = 0; i < age.size; ++i) {
                    Team after = team;
                    after[static_cast<std::size_t>(kPlaces[static_cast<std::size_t>(i)])].card.*step =
                        static_cast<std::uint32_t>(value);
                    const double gain = winsOf(after) - before;
                    // Divided by heroes and teams at once, so the sum ends as the mean.
                    sum += gain / age.size / kTeams;
                    worst = std::min(worst, gain);
                }
            }
            // Only shown. These values have no limits and don't add to the faults.
            std::printf(" %+5.1f %+5.1f  ", sum, worst);
            std::fflush(stdout);
        }
        std::puts("");
    }
}

void oneStar() {
    std::puts(
        "\nONE STAR for one hero of an unevenly trained team: wins against the same team without it; the "
        "mean, "
        "how many of a hundred win less than 45, and the worst");
    constexpr unsigned kTeams = 24;
    for (const Age& age : kAges) {
        std::vector<double> all;
        for (unsigned seed = 0; seed < kTeams; ++seed) {
            Random random(seed);
            // Half of the teams begin with one star and half with two, so both steps are measured,
            // from 1 to 2 and from 2 to 3.
            const Team team = changed(anyTeam(random, age, Skilled::unevenly),
                                      [seed](Combatant& one) { one.card.star = 1 + seed % 2; });
            for (int i = 0; i < age.size; ++i) {
                Team after = team;
                ++after[static_cast<std::size_t>(kPlaces[static_cast<std::size_t>(i)])].card.star;
                // The teams stay the same in all fights of this value. Only the course of the
                // fight and the sides change.
                all.push_back(wins([&](Random&) { return Pair(after, team); }));
            }
        }
        const auto weaker = std::ranges::count_if(all, [](double one) { return one < 45; });
        const auto count = static_cast<double>(all.size());
        const int fights = static_cast<int>(all.size()) * g_fights;
        std::printf("%d   ", age.player);
        printValue(std::accumulate(all.begin(), all.end(), 0.0) / count, fights, 52);
        // At most five in a hundred may lose clearly by a star. At the first age there are 24
        // teams of 3 heroes, so 72 values.
        printValue(100 * static_cast<double>(weaker) / count, fights, 0, 5);
        std::printf(" %5.1f\n", std::ranges::min(all));
    }
}

// Puts on a piece of gear in place of the hero's piece of the same family; a weapon replaces his weapon. If
// he wears only one piece, the new piece replaces it.
void putOn(Combatant& one, int family, const EquipData& piece) {
    // The hero must wear something already. The weapon is the first piece, as `usualGear` puts it
    // there, so a new weapon of any family takes its place.
    if (family <= kStaff || one.equips.size() == 1)
        one.equips.erase(one.equips.begin());
    std::erase_if(one.equips, [family](const EquipData& each) { return familyOf(each) == family; });
    // The new piece is the last one. Callers count on this when they take it off again or clear
    // its skills.
    one.equips.push_back(piece);
}

void gear() {
    constexpr int kLevel = 15;
    std::puts(
        "\nGEAR: wins of a colour against the one below, with skills at level 1 and at their top\n"
        "                nothing-white   white-green     green-blue      blue-purple     purple-orange   "
        "orange-red");
    // Leaves out the first age, whose heroes wear no gear.
    for (const Age& age : std::span(kAges).subspan(1))
        for (int family = -1; family < kFamilies; ++family) {
            std::printf("%d %-10s", age.player,
                        family < 0 ? "whole set" : kFamilyNames[static_cast<std::size_t>(family)]);
            for (int quality = 1; quality <= 6; ++quality)
                for (const int skillLevel : {1, 5 * quality})
                    printWins([&](Random& random) {
                        const Team team = anyTeam(random, age, Skilled::half);
                        const auto wearing = [&](int colour) {
                            return changed(team, [&](Combatant& one) {
                                if (family < 0) {
                                    one.equips = usualGear(one, age, colour);
                                    // Makes the pieces again, because `usualGear` uses the level
                                    // of the age and skills at level 1.
                                    for (EquipData& each : one.equips)
                                        each = piece(familyOf(each), colour, kLevel, skillLevel);
                                } else {
                                    // For colour 0 a white piece goes on and comes off again
                                    // below. This frees the same slot that the piece takes in the
                                    // other team, so white is compared with nothing in that slot.
                                    putOn(one, family,
                                          piece(family, std::max(colour, 1), kLevel, skillLevel));
                                    if (colour == 0)
                                        one.equips.pop_back();
                                }
                            });
                        };
                        return Pair(wearing(quality), wearing(quality - 1));
                    });
            std::puts("");
        }
}

void gearSkills() {
    std::puts(
        "\nGEAR'S SKILLS: wins against the same gear without them, and of their top against level 1\n"
        "         blue at 30      purple at 60    orange at 90    red at 90");
    for (int family = 0; family < kFamilies; ++family) {
        std::printf("%-8s", kFamilyNames[static_cast<std::size_t>(family)]);
        for (const auto& [age, quality] :
             {std::pair(kAges[1], 3), {kAges[2], 4}, {kAges[3], 5}, {kAges[3], 6}})
            for (const int skillLevel : {1, 5 * quality})
                printWins([&](Random& random) {
                    const Team team = anyTeam(random, age, Skilled::half);
                    const auto wearing = [&](int level) {
                        return changed(team, [&](Combatant& one) {
                            // Level 0 isn't a real level. The piece is made with level 1 and loses
                            // its skills afterwards.
                            putOn(one, family, piece(family, quality, age.gearLevel, std::max(level, 1)));
                            if (level == 0)
                                one.equips.back().skills.clear();
                        });
                    };
                    return Pair(wearing(skillLevel), wearing(skillLevel == 1 ? 0 : 1));
                });
        std::puts("");
    }
}

// Measures a skill in teams in which up to three heroes know it. `skill` 0: all skills together.
void skill(int skill) {
    // With 0 each skill matches, so the functions below act on all of them.
    const auto is = [skill](int other) { return skill == 0 || other == skill; };
    const auto knows = [&is](const S_CardConfig& kind) {
        return std::ranges::any_of(kind.m_skills, is, &S_CardSkill::id);
    };
    const auto forget = [&is](Combatant& one) {
        std::erase_if(one.card.skills,
                      [&is](const SkillData& known) { return is(static_cast<int>(known.skillId)); });
        if (one.card.skills.empty())  // a hero without skills would get the table's skills
            one.card.skills = {{.skillId = 1, .skillLevel = 1}};
    };
    // The opponent for the column of the top level: he knows the same skills, but those measured
    // are back at level 1.
    const auto beginAgain = [&is](Combatant& one) {
        for (SkillData& known : one.card.skills)
            if (is(static_cast<int>(known.skillId)))
                known.skillLevel = 1;
    };
    // The last digit of a skill's id is its quality, so 113 is blue. For all skills together the
    // lowest quality decides whether there is something to measure.
    const int quality = skill == 0 ? 1 : skill % 10;
    for (const Age& age : kAges)
        for (const Skilled skilled : {Skilled::barely, Skilled::fully}) {
            // A dash appears if heroes of this age can't use the skill yet or if none of their
            // quality knows it. It is as wide as a value, so the columns stay aligned.
            if (!SkillConfig::GetInstance()->isSkillOpen(age.hero, 1, quality) ||
                std::ranges::none_of(heroesOf(age.quality), [&](int id) { return knows(kindOf(id)); })) {
                std::printf("     -  ");
                continue;
            }
            printWins([&](Random& random) {
                const Team team = anyTeam(random, age, skilled, knows, skill == 0 ? 5 : 3);
                // Skills at level 1 are compared with a team that has forgotten them, skills at
                // their top with the same skills at level 1.
                return Pair(team,
                            skilled == Skilled::barely ? changed(team, forget) : changed(team, beginAgain));
            });
        }
    std::puts("");
}

void skills() {
    std::puts(
        "\nHERO SKILLS: wins against the same team without the skill, and of its top against level 1\n"
        "                      level 15        30              60              90");
    std::printf("%-22s", "all of them");
    skill(0);
    // Not every number has a skill; the gaps are skipped.
    for (int id = 111; id < 255; ++id)
        if (const S_SkillConfig* const kind = SkillConfig::GetInstance()->FindSkill(id)) {
            std::printf("%d %-18s", id, kind->name.c_str());
            skill(id);
        }
}

// The usual progress of players in each land of the map.
constexpr std::array kLands = {Age{12, 16, 3, 2, 1, 0, 0},  Age{20, 25, 4, 2, 2, 0, 0},
                               Age{29, 33, 4, 3, 1, 3, 5},  Age{36, 43, 5, 3, 2, 3, 10},
                               Age{46, 54, 5, 4, 1, 4, 10}, Age{58, 65, 5, 4, 3, 4, 20}};
// Makes 30 stages for each land, numbered from 0.
constexpr int kFields = 6, kStages = 5;

const S_BattleConfig& stageOf(int land, int number) {
    // Fields are numbered on through the lands, stages begin at 1 in each field. Land 1 and number
    // 7 give field 6 + 1 + 1 = 8 and stage 3, so the id is 10200803. It must be in the table.
    const int field = kFields * land + number / kStages + 1;
    return *BattleConfig::GetInstance()->FindBattle((101 + land) * 100'000 + field * 100 + number % kStages +
                                                    1);
}

// Fights the waves of a stage, until one is lost, with a team `strength` times as strong as usual. Returns
// whether the team wins, and the mean seconds of a wave.
Outcome tryStage(const S_BattleConfig& stage, const Age& age, double strength, int seed) {
    Random random(static_cast<unsigned>(seed));
    // The seed picks the team, so tries with different seeds also differ in their heroes.
    Team team =
        changed(anyTeam(random, age, Skilled::half), [&](Combatant& one) { one.strength = strength; });
    number(team, 100);
    Outcome outcome{.isWon = true};
    std::uint32_t wave = 0;
    // The number goes up after a lost wave too, so in the end it is the count of waves fought and
    // the right divisor for the mean. The stage needs at least one wave.
    for (; outcome.isWon && wave < stage.waves.size(); ++wave) {
        // Each wave begins with the full team. Losses from the wave before aren't carried over.
        BattleSetup setup{.mine = team};
        ::addMonsters(setup, stage, wave);
        // Each wave gets a seed of its own: those of try 3 begin at 300, those of try 4 at 400.
        const BattleProgress record = fight(setup, static_cast<std::uint64_t>(100 * seed) + wave);
        outcome.isWon = record.result.winner_id == setup.playerId;
        outcome.seconds += secondsOf(record);
    }
    outcome.seconds /= wave;
    return outcome;
}

// How strong a team must be to win every second time, in per cent of the usual strength.
double askedBy(const S_BattleConfig& stage, const Age& age) {
    // Feels its way to the balance: a victory makes the team weaker, a defeat stronger, so the
    // strength settles where both are equally frequent. This takes far fewer fights than measuring
    // many strengths one by one.
    constexpr int kTries = 400;
    double strength = 1, sum = 0;
    for (int seed = 0; seed < kTries; ++seed) {
        // The steps shrink from 0.3 at first to 0.15 after 15 tries and about 0.01 at the end:
        // large ones to get near, small ones to stay there.
        const double step = 0.3 / (1 + seed / 15.0);
        // Multiplying by a power of e keeps the strength above 0 and makes a step up and a step
        // down of equal size cancel out.
        strength *= std::exp(tryStage(stage, age, strength, seed).isWon ? -step : step);
        // Only the second half counts, when the start at the usual strength has little influence
        // left.
        if (seed >= kTries / 2)
            sum += strength;
    }
    return 100 * sum / (kTries / 2);
}

void campaign() {
    std::puts(
        "\nCAMPAIGN: what stages ask for, in per cent of what players usually have there; a line a land, the "
        "mean of each field; and the seconds to watch a wave");
    for (int land = 0; land < std::ssize(kLands); ++land) {
        const Age& age = kLands[static_cast<std::size_t>(land)];
        // One element for each stage, so the threads don't get in each other's way.
        std::array<double, kFields * kStages> asked{}, seconds{};
        inThreads(std::ssize(asked), [&](int i) {
            const auto place = static_cast<std::size_t>(i);
            asked[place] = askedBy(stageOf(land, i), age);
            // The time is taken from one try with the usual strength, not with the strength that
            // was found.
            seconds[place] = tryStage(stageOf(land, i), age, 1, i).seconds;
        });
        // Takes five stages at a time, the stages of one field, and prints their mean.
        for (auto field = asked.begin(); field != asked.end(); field += kStages)
            std::printf(" %4.0f", std::accumulate(field, field + kStages, 0.0) / kStages);
        std::printf("   %3.0f s\n", std::accumulate(seconds.begin(), seconds.end(), 0.0) /
                                        static_cast<double>(seconds.size()));
    }
}

}  // namespace

int main(int count, char** words) {
    // The paths are relative, so the program finds its tables only from the project's folder.
    engine::setAssetFolders({"assets/"});
    engine::setSearchPaths({"config/"});
    // The tables must be complete before the first measurement, as the threads read them without
    // locks. The battles are loaded separately and are needed for the campaign.
    loadAllTables();
    BattleConfig::GetInstance()->LoadBattleConfig("assets/config/battle.xml");
    std::vector<std::string_view> wanted;
    for (int i = 1; i < count; ++i)
        if (const int number = std::atoi(words[i]); number > 0)
            g_fights = number;
        else
            wanted.emplace_back(words[i]);
    const std::pair<std::string_view, void (*)()> parts[] = {
        {"types", types},           {"length", length},   {"might", might},      {"growth", growth},
        {"training", training},     {"onehero", oneHero}, {"onestar", oneStar},  {"gear", gear},
        {"gearskills", gearSkills}, {"skills", skills},   {"campaign", campaign}};
    // Without names all parts run. The order is that of the list, not of the command line.
    for (const auto& [name, measure] : parts)
        if (wanted.empty() || std::ranges::find(wanted, name) != wanted.end())
            measure();
    std::printf("\n%d faults\n", g_faults);
    // A script can tell from the exit code whether a value was outside its limits.
    return g_faults > 0 ? 1 : 0;
}
