// The local server's battles: their records are consistent, each battle ends, and levels, stars, skills and
// statuses do what the game's texts say.
#include "localserver/battle/Fight.h"

#include <climits>
#include <deque>

#include "Classes/battle/BattleRewards.h"
#include "engine/base/text_format.h"
#include "localserver/battle/Targets.h"
#include "share/include/BuffConfig.h"
#include "share/include/EquipConfig.h"
#include "share/include/GlobalConfig.h"
#include "tests/battle/battle_stage.h"
#include "tests/support/sight.h"

namespace {

// The fixture adds only a team builder. Battles, tables and the visible stage come from the base
// class.
struct FightTest : BattleStageTest {
    // A team of five heroes of this quality and level; `number` chooses the heroes.
    static std::vector<Combatant> team(std::uint32_t firstId, int quality, std::uint32_t level,
                                       std::size_t number = 0) {
        // The leading digits of a card's id carry its quality: 131014 / 10000 is 13, so it belongs
        // to quality 3.
        std::vector<int> kinds;
        for (const int id : CardConfig::GetInstance()->GetAllID()) {
            if (id / 10000 == 10 + quality)
                kinds.push_back(id);
        }
        // Sorting makes the choice of heroes below independent of the order in which the table
        // returns its ids.
        std::ranges::sort(kinds);
        // A team has nine places and five are filled. The others keep a default card, whose id 0
        // marks an empty place for the checks in this file.
        std::vector<Combatant> team(9);
        for (const std::uint32_t slot : {0u, 2u, 3u, 5u, 7u}) {
            // Slots 0, 2, 3, 5 and 7 pick the entries 0, 6, 9, 15 and 21, moved on by `number` and
            // wrapped at the end of the list. Two teams with the same quality and `number`
            // therefore have the same heroes and differ only in their card ids, which are
            // `firstId` plus the slot.
            const int kind = kinds[(3 * slot + number) % kinds.size()];
            team[slot].card = {.id = firstId + slot,
                               .configId = static_cast<std::uint32_t>(kind),
                               .star = 1,
                               .level = level};
        }
        return team;
    }
};

// Follows every card through a record and reports impossible events.
struct Witness {
    // Current life by card id. Reading an id that is in neither team gives 0, so an unknown card
    // fails the same checks as a dead one.
    std::map<std::uint32_t, std::uint32_t> life;

    // Starts from each card's full life and replays the rounds in the order in which the battle
    // applied them: recovery, then the effects of statuses, then the attacks. Another order would
    // compare `current_life` with the wrong intermediate value.
    explicit Witness(const BattleProgress& record) {
        for (const auto* team : {&record.player_team_cards, &record.enemy_team_cards})
            for (const BattleCardData& card : *team)
                if (card.card_data.id != 0)
                    life[card.card_data.id] = card.max_life;
        for (const OneBattleRound& round : record.rounds) {
            see(round.life_recovers);
            see(round.buff_effects);
            for (const OneAttack& attack : round.attacks) {
                EXPECT_GT(life[attack.from_card_id], 0u) << "a dead fighter attacks";
                EXPECT_FALSE(attack.attack_targets.empty());
                for (const OneAttackTarget& target : attack.attack_targets) {
                    EXPECT_GT(life[target.to_card_id], 0u) << "a dead fighter is attacked";
                    // The life change of a critical hit has its own field and comes before the
                    // target's other changes. With other kinds that field is ignored.
                    if (target.crit_or_dodge.kind == 1)
                        see({target.crit_or_dodge.life_change});
                    see(target.life_changes);
                }
            }
        }
    }
    void see(const std::vector<LifeChange>& changes) {
        for (const LifeChange& change : changes) {
            // The signed change is added in unsigned arithmetic, which wraps to the right result:
            // with 100 life and a change of -30 the sum is 70. A loss greater than the remaining
            // life would wrap to a huge number and fail, so the record must state the loss already
            // cut to what the card had.
            EXPECT_EQ(change.current_life,
                      life[change.card_id] + static_cast<std::uint32_t>(change.change_value));
            EXPECT_EQ(change.life_status == 1, change.current_life == 0);
            // Going on from the recorded value keeps one wrong event from making all later events
            // of this card fail too.
            life[change.card_id] = change.current_life;
        }
    }
};

}  // namespace

// Even teams have the same heroes, so chance alone decides: each side must win a fair part of the
// 100 fights. The uneven pair differs in both quality and level, and there the stronger side must
// win with every seed.
TEST_F(FightTest, EqualTeamsWinEquallyOftenAndStrongerOnesWin) {
    int won = 0;
    std::size_t rounds = 0;
    for (std::uint64_t seed = 0; seed < 100; ++seed) {
        const BattleSetup even{.enemyId = 2, .mine = team(100, 3, 30), .theirs = team(200, 3, 30)};
        const BattleProgress battle = fight(even, seed);
        won += battle.result.winner_id == 1;
        // The first entry of `rounds` holds what is active from the start and isn't a round of
        // fighting, so it doesn't count. The limits below then mean an average of 4 to 10 rounds
        // for each even battle.
        rounds += battle.rounds.size() - 1;
        const BattleSetup uneven{.mine = team(100, 4, 40), .theirs = team(200, 2, 10)};
        const BattleProgress easy = fight(uneven, seed);
        EXPECT_EQ(easy.result.winner_id, 1u);
        EXPECT_EQ(easy.result.battle_star, 3);
        EXPECT_TRUE(easy == fight(uneven, seed)) << "the same seed must give the same fight";
    }
    EXPECT_GT(won, 20);
    EXPECT_LT(won, 80);
    EXPECT_GT(rounds, 400u);
    EXPECT_LT(rounds, 1000u);
}

// Checks one record in three ways: Witness replays its numbers, the drops and kills must agree
// with who died, and the stage that plays it must end with the same life and statuses.
TEST_F(FightTest, RecordsAreConsistentAndPlayToTheSameEnd) {
    // Stops after the first seed that fails, so that one fault doesn't fill the log; the trace
    // names the seed.
    for (std::uint64_t seed = 0; seed < 30 && !HasFailure(); ++seed) {
        SCOPED_TRACE(seed);
        // Goes through the qualities 1 to 5 in turn: seed 7 gives quality 3.
        const int quality = 1 + static_cast<int>(seed % 5);
        BattleSetup setup{.mine = team(100, quality, 20), .theirs = team(200, quality, 20)};
        // Card 207 is the enemy in slot 7. It is both the boss and the card with the drop, so a
        // drop must appear exactly when it dies.
        setup.bosses = {{.card_id = 207}};
        setup.drops = {{.drop_card_id = 207, .card_drops = {{.drop_type = 2, .drop_count = 50}}}};
        const BattleProgress record = fight(setup, seed);
        const Witness witness(record);
        const bool bossFell = witness.life.at(207) == 0;
        // The bool counts as a number here: one drop if the boss fell, none if it survived.
        EXPECT_EQ(record.drops.size(), bossFell);
        EXPECT_EQ(record.kill_record.size(),
                  std::ranges::count_if(witness.life, [](const auto& card) { return card.second == 0; }));
        // Ids below 200 belong to the player's side. `killer_record` rises with a card's kills, so
        // its highest value is the number to compare with `mostKills`, and a battle without kills
        // by this side is left out.
        int most = 0;  // the most kills by one card of the player's side
        for (const KillRecord& kill : record.kill_record)
            most = std::max<int>(most, kill.killer < 200 ? kill.killer_record : 0);
        EXPECT_TRUE(most == 0 || mostKills(record) == most);

        EndBattle(record);
        setField(record);
        playToTheEnd(record);
        ASSERT_EQ(finished, 1);
        // Statuses are followed by `buff_uid`, not by kind, because one card can get the same kind
        // again under a new uid. In each round the effects of attacks are read before
        // `clear_buffs`, so a status that begins and ends in one round isn't left in the set.
        std::set<std::uint32_t> buffs;  // buffs that the record begins but doesn't end
        for (const OneBattleRound& round : record.rounds) {
            const auto see = [&buffs](const std::vector<BuffEffect>& effects) {
                for (const BuffEffect& effect : effects)
                    if (effect.give_or_clear == 1)
                        buffs.insert(effect.buff_uid);
                    else
                        buffs.erase(effect.buff_uid);
            };
            for (const OneAttack& attack : round.attacks)
                for (const OneAttackTarget& target : attack.attack_targets)
                    see(target.buff_side_effect);
            see(round.clear_buffs);
        }
        // This goes one way only: each status on a card must still be open in the record, but an
        // open one may be missing on the card.
        for (const auto& [id, life] : witness.life)
            for (const auto& buff : card(id).getBuffs())
                EXPECT_TRUE(buffs.contains(buff.buff_uid)) << "the card shows a buff that has ended";
        for (const auto& [id, life] : witness.life)
            EXPECT_EQ(card(id).getCurrentLife(), static_cast<int>(life)) << id;
        play(1);
        // The life bar of each side must show the life left in the whole team as a part of its
        // full life. With half of the life left, the bar is 123 of its 246 units wide.
        for (const bool isMine : {true, false}) {
            double life = 0, full = 0, bar = 0;
            for (const BattleCardData& one : isMine ? record.player_team_cards : record.enemy_team_cards) {
                // An empty place has id 0, which Witness doesn't store, and `at` would throw for
                // it.
                life += one.card_data.id == 0 ? 0 : witness.life.at(one.card_data.id);
                full += one.max_life;
            }
            // The bar has no name to look for, so it is found by its position. Of the nodes at
            // that point the widest counts, measured after scaling.
            sight::visit(*layer, [&](engine::Node& node) {
                if (node.position() == (isMine ? Point{26, 1088} : Point{614, 1088}))
                    bar = std::max<double>(bar, node.contentSize().width * node.scaleX());
            });
            EXPECT_NEAR(bar, 246 * life / full, 1);
        }
    }
}

// A team with an improvement that players work or pay for must win more than half of the battles against an
// equal team without it.
TEST_F(FightTest, EveryStepUpMakesATeamStronger) {
    // Gives a hero all the skills of his card at this level. Level 0 stands for no skills: it
    // writes the unknown id 1, because an empty list would bring the hero's own skills back.
    const auto learn = [](std::uint32_t level) {
        return [level](Combatant& one) {
            for (const S_CardSkill& skill :
                 CardConfig::GetInstance()->FindCardConfig(static_cast<int>(one.card.configId))->m_skills)
                one.card.skills.push_back(
                    {.skillId = level == 0 ? 1 : static_cast<std::uint32_t>(skill.id), .skillLevel = level});
        };
    };
    // Puts on one piece of each of four families, with the piece's own skills at level 1. The id
    // is built from family and quality: quality 3 gives 43, 53, 63 and 73.
    const auto wear = [](std::uint32_t quality) {
        return [quality](Combatant& one) {
            for (const std::uint32_t family : {4u, 5u, 6u, 7u}) {
                EquipData& piece = one.equips.emplace_back(EquipData{.configId = 10 * family + quality});
                for (const int skill :
                     EquipConfig::GetInstance()->FindEquipConfig(static_cast<int>(piece.configId))->skills)
                    piece.skills.push_back({.skillId = static_cast<std::uint32_t>(skill), .skillLevel = 1});
            }
        };
    };
    // Takes a pointer to one of the training fields and raises that field to the hero's own level.
    const auto train = [](std::uint32_t CardData::*what) {
        return [what](Combatant& one) { one.card.*what = one.card.level; };
    };
    // `after` changes the player's team and `before` the enemy's, so each row measures one step
    // against the step below it. Without `before` the enemy stays plain. The row for the next
    // colour adds 10'000 to the id, which raises quality 4 to 5: one star of the new colour must
    // beat three stars of the old one.
    const struct {
        const char* step;
        std::function<void(Combatant&)> after, before = [](Combatant&) {};
    } cases[] = {
        {"a second star", [](Combatant& one) { one.card.star = 2; }},
        {"a third star", [](Combatant& one) { one.card.star = 3; },
         [](Combatant& one) { one.card.star = 2; }},
        {"the next colour", [](Combatant& one) { one.card.configId += 10'000; },
         [](Combatant& one) { one.card.star = 3; }},
        {"skills", learn(1), learn(0)},
        {"better skills", learn(10), learn(1)},
        {"blue gear", wear(3)},
        {"purple gear", wear(4), wear(3)},
        {"orange gear", wear(5), wear(4)},
        {"trained life", train(&CardData::trainLevel1)},
        {"trained attack", train(&CardData::trainLevel2)},
        {"trained magic", train(&CardData::trainLevel3)},
    };
    for (const auto& [step, after, before] : cases) {
        constexpr int kFights = 200;
        int won = 0;
        for (std::size_t seed = 0; seed < kFights; ++seed) {
            // The seed also chooses the heroes, so the 200 fights cover different teams, while
            // both sides of a fight still have the same ones.
            BattleSetup setup{.enemyId = 2, .mine = team(100, 4, 60, seed), .theirs = team(200, 4, 60, seed)};
            // Changes only the filled places: some of the steps look up the hero's card, and an
            // empty place has none.
            for (const std::size_t slot : {0, 2, 3, 5, 7}) {
                after(setup.mine[slot]);
                before(setup.theirs[slot]);
            }
            won += fight(setup, seed).result.winner_id == setup.playerId;
        }
        EXPECT_GT(won, kFights / 2) << step;
    }
}

// Checks that a status lasts `rounds` rounds, as the skill's page says, unless its holder dies or gets the
// same status again; and that a status that is active from the start never ends.
void expectToEnd(const BattleProgress& record, int status, int rounds) {
    std::map<std::uint32_t, std::pair<std::uint32_t, int>> open;  // holder and first round, by `buff_uid`
    // The last round of the record is left out of the check.
    for (int round = 0; round + 1 < std::ssize(record.rounds); ++round) {
        const auto see = [&](const std::vector<BuffEffect>& effects, bool areOver) {
            for (const BuffEffect& effect : effects) {
                if (effect.buff_config_id != status)
                    continue;
                if (effect.give_or_clear == 1) {
                    open[effect.buff_uid] = {effect.holder_card_id, round};
                    continue;
                }
                // `extract` gives nothing for a uid that isn't open, so the end of a status whose
                // holder has already died is passed over.
                if (const auto ended = open.extract(effect.buff_uid)) {
                    const int given = ended.mapped().second;
                    EXPECT_GT(given, 0) << "a buff that is active from the start must not end";
                    // Only an entry in `clear_buffs` must come exactly on time: a status of 2
                    // rounds that begins in round 3 ends in round 5. An end within an attack may
                    // come earlier, for example when the same status replaces it.
                    EXPECT_TRUE(!areOver || round - given == rounds);
                }
            }
        };
        const OneBattleRound& events = record.rounds[static_cast<std::size_t>(round)];
        for (const OneAttack& attack : events.attacks)
            for (const OneAttackTarget& target : attack.attack_targets) {
                see(target.buff_side_effect, false);
                // A critical hit can kill too, so its life change joins the others before the
                // search for deaths. All statuses of a dead card are then forgotten.
                std::vector<LifeChange> changes = target.life_changes;
                changes.push_back(target.crit_or_dodge.life_change);
                for (const LifeChange& change : changes)
                    if (change.life_status == LifeChange::dead)
                        std::erase_if(open,
                                      [&](const auto& one) { return one.second.first == change.card_id; });
            }
        see(events.clear_buffs, true);
        // Runs after this round's endings were taken out. A status of 2 rounds from round 3 may
        // still be open after rounds 3 and 4, but not after round 5. Those from round 0 have no
        // limit.
        for (const auto& [uid, given] : open)
            EXPECT_TRUE(given.second == 0 || round - given.second < rounds)
                << "the buff lasts longer than its rounds";
    }
}

// The game's tables, but all skills give a status without effect in place of this status.
TableSet withoutStatus(int status) {
    std::string skills = readFile(SOURCE_FOLDER "assets/config/skill.xml").value_or("");
    // The closing quote belongs to the pattern, so that status 1 doesn't also match 12. `status`
    // must not be 0: the search goes on from the same place and would find its own replacement
    // again and again.
    const std::string given = formatText("buff id=\"%d\"", status);
    for (std::size_t at = 0; (at = skills.find(given, at)) != std::string::npos;)
        skills.replace(at, given.size(), "buff id=\"0\"");
    const std::string path = testing::TempDir() + "skill.xml";
    EXPECT_TRUE(writeFile(path, skills));
    // The changed skills are loaded into a copy of the tables while that copy is in use. The
    // caller has to put the returned set in use itself.
    TableSet tables = TableSet::current();
    const TableSet::Use use(tables);
    EXPECT_TRUE(SkillConfig::GetInstance()->LoadSkillConfig(path));
    return tables;
}

// Each row plays the same 50 seeds twice, with the status and with tables that lack it, and
// compares one sum over the first three rounds. Because the sums are those of the player's side, a
// harmful status from the enemy gives a share above 1 and a protective one of its own a share
// below 1.
TEST_F(FightTest, EachStatusDoesWhatItSays) {
    using Skills = std::vector<std::uint32_t>;
    enum Sum {
        kLost,
        kHealed,
        kLostByOne,  // life lost by the only card that has the skill
        kBegun,      // rounds in which the player's side attacks first
    };
    const struct {
        int status, rounds;
        Skills mine, theirs;
        Sum sum;
        double share;  // the expected sum, divided by the sum without the status
    } cases[] = {
        {BUFF_BURN, 2, {}, {111}, kLost, 1.029},        {BUFF_POISON, 3, {}, {211}, kLost, 1.032},
        {BUFF_BLEED, 2, {}, {201}, kLost, 1.024},       {BUFF_FREEZE, 1, {171}, {}, kLost, 0.883},
        {BUFF_STUN, 1, {131}, {}, kLost, 0.851},        {BUFF_SILENCE, 1, {242}, {184}, kLost, 0.649},
        {BUFF_WEAKEN, 2, {172}, {}, kLost, 0.845},      {BUFF_CRACK, 2, {}, {223}, kLost, 1.054},
        {BUFF_SLOW, 2, {163}, {}, kBegun, 1.037},       {BUFF_BLIND, 2, {251}, {}, kLost, 0.864},
        {BUFF_CURSE, 3, {192}, {213}, kHealed, 0.554},  {BUFF_HEX, 2, {}, {233, 184}, kLost, 1.033},
        {BUFF_FROG, 2, {253}, {}, kLost, 0.757},        {BUFF_MIGHT, 2, {}, {122}, kLost, 1.199},
        {BUFF_GUARD, 2, {132}, {}, kLost, 0.887},       {BUFF_GUARD, 2, {132, 133}, {}, kLost, 0.734},
        {BUFF_HASTE, 3, {182}, {}, kBegun, 1.099},      {BUFF_REGROWTH, 3, {192, 243}, {}, kHealed, 7.265},
        {BUFF_BARRIER, 3, {134}, {}, kLost, 0.567},     {BUFF_KEEN, 3, {}, {142}, kLost, 1.305},
        {BUFF_NIMBLE, 99, {153}, {}, kLost, 0.87},      {BUFF_STEALTH, 1, {152}, {}, kLostByOne, 0.632},
        {BUFF_THORNS, 3, {}, {202}, kLost, 1.303},      {BUFF_WARD, 99, {173}, {184}, kLost, 0.953},
        {BUFF_FOCUS, 99, {}, {193, 184}, kLost, 1.134}, {BUFF_DRAIN, 99, {243, 192}, {}, kHealed, 1.125},
    };
    for (const auto& [status, rounds, mine, theirs, what, expected] : cases) {
        SCOPED_TRACE(BuffConfig::GetInstance()->FindBuffConfig(status)->name);
        // Reads whatever tables are in use when it is called. That is why the same lambda can
        // measure both the real game and the one without the status.
        const auto sum = [&] {
            double sum = 0;
            for (std::uint64_t seed = 0; seed < 50; ++seed) {
                BattleSetup setup{.enemyId = 2, .mine = team(100, 3, 40), .theirs = team(200, 3, 40)};
                for (auto* const side : {&setup.mine, &setup.theirs})
                    for (Combatant& one : *side) {
                        // An unknown skill: with an empty list, the card would have its hero's skills.
                        one.card.skills = {{.skillId = 1, .skillLevel = 1}};
                        one.bonus.album.life_plus = 20'000;  // so that no card dies early
                        // For this sum card 100 alone gets the tested skills, so its loss can be
                        // told from that of its team.
                        if (what == kLostByOne && one.card.id != 100)
                            continue;
                        // The tested skills come in through a piece of equipment, which leaves the
                        // card's own list with its unknown skill.
                        EquipData& charm = one.equips.emplace_back();
                        for (const std::uint32_t skill : side == &setup.mine ? mine : theirs)
                            charm.skills.push_back({.skillId = skill, .skillLevel = 10});
                    }
                const BattleProgress record = fight(setup, seed);
                expectToEnd(record, status, rounds);
                // Adds the size of each change that belongs to the row's sum, with the sign
                // deciding between healed and lost. For `kBegun` no change matches, and only the
                // count of first attacks grows.
                const auto add = [&](const std::vector<LifeChange>& changes) {
                    for (const LifeChange& change : changes)
                        if (what == kLostByOne
                                ? change.card_id == 100
                                : change.card_id < 200 && what == (change.change_value > 0 ? kHealed : kLost))
                            sum += std::abs(change.change_value);
                };
                // Entry 0 is the start of the battle. The other three are read without a check of
                // the size, so each battle must reach round 3, which the extra life above provides
                // for.
                for (std::size_t i = 1; i <= 3; ++i) {
                    const OneBattleRound& round = record.rounds[i];
                    sum += what == kBegun && round.attacks[0].from_card_id < 200;
                    add(round.life_recovers);
                    add(round.buff_effects);
                    for (const OneAttack& attack : round.attacks)
                        for (const OneAttackTarget& target : attack.attack_targets) {
                            add(target.life_changes);
                            if (target.crit_or_dodge.kind == CritOrDodge::critical)
                                add({target.crit_or_dodge.life_change});
                        }
                }
            }
            return sum;
        };
        const double with = sum();
        // The sum with the status must be taken before this, since from here on the changed tables
        // are in use.
        TableSet tables = withoutStatus(status);
        const TableSet::Use use(tables);
        // Without the status there may be no healing at all, and the lower limit of 1 avoids a
        // division by zero.
        const double share = with / std::max(1.0, sum());
        // The tolerance is a third of the expected effect, so a status that does nothing, with a
        // share of 1, always fails. For 1.029 the range is about 1.019 to 1.039.
        EXPECT_NEAR(share, expected, std::abs(expected - 1) / 3);
    }
}

TEST_F(FightTest, ExtremeNumbersStillMakeABattle) {
    std::string rules = readFile(SOURCE_FOLDER "assets/config/global.xml").value_or("");
    // Replaces `value="` and the first digit after it, 8 characters in all, with a zero: "5"
    // becomes "0" and "50" becomes "00". Both parameters of the attack speed are then zero.
    for (const char* const key : {"attack_speed_param_b", "attack_speed_param_c"})
        rules.replace(rules.find("value=", rules.find(key)), 8, "value=\"0");
    const std::string path = testing::TempDir() + "global.xml";
    ASSERT_TRUE(writeFile(path, rules));
    TableSet tables = TableSet::current();
    const TableSet::Use use(tables);
    ASSERT_TRUE(GlobalConfig::GetInstance()->LoadConfig(path));
    // These values sit at the ends of `int`, where one more addition can overflow, and meet a huge
    // star, a level far above the usual and enemies of level 0.
    for (const int wild : {INT_MIN, -100, INT_MAX}) {
        BattleSetup setup{.mine = team(100, 3, 9999), .theirs = team(200, 3, 0)};
        for (Combatant& one : setup.mine) {
            one.card.star = UINT_MAX;
            one.strength = 1000;
            one.bonus = {.album = {.life_plus = wild, .gongsu_plus = wild},
                         .strength = wild,
                         .agile = wild,
                         .wisdom = wild};
        }
        EXPECT_GE(Fighter(setup.mine[0], 0, true, false).extraAttackChance(), 0);
        // Building the Witness is the check: life must still add up, and only living cards may act
        // or be attacked.
        const Witness witness(fight(setup, 1));
    }
}

TEST_F(FightTest, EachStarBringsSkillsARoundEarlier) {
    // Maps the round in which the table lets a skill start to the round in which this fighter can
    // first use it. Round 0 marks a passive skill.
    const auto firstRoundOf = [](std::uint32_t star) {
        const Fighter fighter({.card = {.id = 1, .configId = 152082, .star = star, .level = 60}}, 0, true,
                              false);
        std::map<int, int> rounds;
        for (const ReadySkill& ready : fighter.skills)
            rounds[ready.skill->start_at] = ready.usableFrom;
        return rounds;
    };
    EXPECT_EQ(firstRoundOf(1), (std::map<int, int>{{0, 0}, {1, 1}, {2, 2}, {3, 3}}));
    // Two more stars take two rounds off, but not below round 1: 2 and 3 both become 1, while 0
    // stays 0.
    EXPECT_EQ(firstRoundOf(3), (std::map<int, int>{{0, 0}, {1, 1}, {2, 1}, {3, 1}}))
        << "a passive skill must stay passive";
}

TEST_F(FightTest, AStarBringsAGreatSkillForwardOnlyWhenItIsTrained) {
    constexpr std::uint32_t kCleanCut = 121, kThousandCuts = 124;
    // Returns the skill that card 100 uses in its first attack of round 1. With three stars both
    // skills could be ready by then, so the level of the second one decides. The card must attack
    // in that round, because the result of the search is used unchecked.
    const auto openingWith = [](std::uint32_t trained) {
        BattleSetup setup{.mine = team(100, 4, 60), .theirs = team(200, 4, 60)};
        setup.mine[0].card.star = 3;
        setup.mine[0].card.skills = {{.skillId = kCleanCut, .skillLevel = 20},
                                     {.skillId = kThousandCuts, .skillLevel = trained}};
        const std::vector<OneAttack> attacks = fight(setup, 1).rounds[1].attacks;
        return std::ranges::find(attacks, 100u, &OneAttack::from_card_id)->skill_config_id;
    };
    EXPECT_EQ(openingWith(1), kCleanCut);
    EXPECT_EQ(openingWith(20), kThousandCuts);
}

TEST_F(FightTest, AHeroWhoHelpsTheTeamActsFirst) {
    constexpr std::uint32_t kCleanCut = 121, kBattleCry = 122;
    // The helper takes each filled slot in turn, so that the result can't come from the order of
    // the slots.
    for (const std::uint32_t helper : {0u, 2u, 3u, 5u, 7u}) {
        BattleSetup setup{.mine = team(100, 4, 60), .theirs = team(200, 4, 60)};
        for (Combatant& one : setup.mine)
            one.card.skills = {
                {.skillId = one.card.id == 100 + helper ? kBattleCry : kCleanCut, .skillLevel = 20}};
        const std::vector<OneAttack> attacks = fight(setup, 1).rounds[1].attacks;
        // The enemy may attack before the helper. The rule concerns the order within the player's
        // own side, so only ids below 200 count.
        const auto first = std::ranges::find_if(
            attacks, [](std::uint32_t id) { return id < 200; }, &OneAttack::from_card_id);
        EXPECT_EQ(first->from_card_id, 100 + helper);
    }
}

TEST_F(FightTest, ASlightlyStrongerCardIsNotAttackedMoreOften) {
    const S_SkillConfig& starDart = *SkillConfig::GetInstance()->FindSkill(231);
    const auto blowsAtTheLast = [&starDart](double strength) {
        // `foes` keeps pointers to these fighters. A deque doesn't move its elements when it grows
        // at the end, as a vector could.
        std::deque<Fighter> twins;
        Fighters foes;
        for (const double each : {1.0, 1.0, strength})
            foes.push_back(&twins.emplace_back(
                Combatant{.card = {.id = 1, .configId = 131014, .star = 1, .level = 60}, .strength = each}, 0,
                false, false));
        // One set of dice serves all 300 choices, so they differ from each other but are the same
        // in each run.
        Dice dice(1);
        int blows = 0;
        for (int i = 0; i < 300; ++i)
            blows += targetsOf(starDart, *foes[0], foes, dice).front() == foes[2];
        return blows;
    };
    // Three cards that count as equal share 300 blows, about 100 each. A strength of 1.1 must
    // still count as equal, while at 1.5 the card draws every blow.
    EXPECT_NEAR(blowsAtTheLast(1.1), 100, 30);
    EXPECT_EQ(blowsAtTheLast(1.5), 300);
}

TEST_F(FightTest, EachSkillReachesAsManyAsItsTextSays) {
    // The first letter is missing from the words so that they match at the start of a sentence as
    // well as within it. A 0 means that the words say nothing about that side.
    const struct {
        std::string_view words;
        std::size_t foes, friends;
    } claims[] = {{"wo foes", 2, 0},     {"hree foes", 3, 0},  {"our foes", 4, 0},
                  {"ll foes", 5, 0},     {"ll friends", 0, 5}, {"hree friends", 0, 3},
                  {"our friends", 0, 4}, {"whole team", 0, 5}, {"every friend", 0, 5}};
    std::deque<Fighter> five;
    Fighters team;
    for (const int slot : {0, 2, 3, 5, 7})
        team.push_back(&five.emplace_back(
            Combatant{.card = {.id = 1, .configId = 131014, .star = 1, .level = 60}}, slot, true, false));
    Dice dice(1);
    int skills = 0;
    // Not every id in this range has a skill, so the lookup can give null.
    for (int id = 111; id < 255; ++id) {
        const S_SkillConfig* const skill = SkillConfig::GetInstance()->FindSkill(id);
        for (const auto& [words, foes, friends] : claims) {
            if (!skill || skill->desc.find(words) == std::string::npos)
                continue;
            ++skills;
            EXPECT_TRUE(foes == 0 || targetsOf(*skill, *team[0], team, dice).size() == foes) << skill->desc;
            EXPECT_TRUE(friends == 0 || friendsOf(*skill, *team[0], team, dice).size() == friends)
                << skill->desc;
        }
    }
    // Without this the test would pass even if new wording in the texts no longer matched any of
    // the claims.
    EXPECT_GT(skills, 20);
}

TEST_F(FightTest, TradedSkillsWorkAsFarAsTheHerosLevelAllows) {
    // All the skills of the card come at level 30, which also serves as a mark: counting the ready
    // skills of that level shows how many of them the fighter really may use.
    const auto skillsAt = [](std::uint32_t level) {
        CardData card{.id = 1, .configId = 151014, .star = 1, .level = level};
        for (const S_CardSkill& skill : CardConfig::GetInstance()->FindCardConfig(151014)->m_skills)
            card.skills.push_back({.skillId = static_cast<std::uint32_t>(skill.id), .skillLevel = 30});
        const Fighter fighter({.card = card}, 0, true, false);
        return std::ranges::count(fighter.skills, 30, &ReadySkill::level);
    };
    EXPECT_EQ(skillsAt(75), 4) << "a traded skill works before the hero has the stars to learn it";
    EXPECT_EQ(skillsAt(20), 3) << "the fourth opens at level 30 for everybody";
}

// Compares the same hero with and without gear and bonuses, so each difference comes from what he
// wears or has collected.
TEST_F(FightTest, AHeroFightsWithEverythingThatHisPagesShow) {
    constexpr int kBoots = 65, kCharm = 75, kClearMind = 193;
    const Combatant bare{.card = {.id = 1, .configId = 131014, .star = 1, .level = 30}};
    Combatant armed = bare;
    armed.equips = {{.configId = kBoots},
                    {.configId = kCharm, .skills = {{.skillId = kClearMind, .skillLevel = 3}}}};
    armed.bonus = {.album = {.life_plus = 500}, .strength = 10};
    const Fighter before(bare, 0, true, false), after(armed, 0, true, false);
    // The fighter must start with the life that `statsOf` computes from the same card, gear and
    // bonuses.
    EXPECT_EQ(after.card.life,
              static_cast<std::uint32_t>(statsOf(armed.card, armed.equips, armed.bonus).life));
    // The album gives 500 life and 10 points of strength give 40 each, 900 together. The gain must
    // be greater still, because the gear adds its own part.
    EXPECT_GT(after.card.life, before.card.life + 500 + 10 * 40);
    EXPECT_GT(after.lifeRecover(), 0);
    EXPECT_GT(after.extraAttackChance(), before.extraAttackChance());
    EXPECT_GT(after.speed(), before.speed());
    // Looks for the charm's skill at the charm's level 3. The bare hero must lack it, which shows
    // that it comes from the gear and not from his card.
    const auto knows = [](const Fighter& fighter) {
        return std::ranges::any_of(fighter.skills, [](const ReadySkill& one) {
            return one.skill->id == kClearMind && one.level == 3;
        });
    };
    EXPECT_FALSE(knows(before));
    EXPECT_TRUE(knows(after));
}
