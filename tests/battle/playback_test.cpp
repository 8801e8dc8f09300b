// Plays battles' records: events happen in the right order, and each battle ends.
#include <cstdlib>
#include <filesystem>

#include "Classes/battle/SkillEffectPlayer.h"
#include "Classes/core/NodeHelpers.h"
#include "engine/base/random.h"
#include "engine/sprite.h"
#include "tests/battle/battle_stage.h"
#include "tests/support/sight.h"
#include "tests/support/table_file.h"

namespace {

// Builds battle records in code, plays them through the fixture's player on a layer of cards, and
// compares the cards and nodes with what the record said. The helpers nest: a target goes into an
// attack, attacks go into the second round of a battle. RandomRecord fills the same structures by
// chance, to look for records that never finish. Tests that play several battles keep using the
// same cards, so what one battle leaves behind is still there for the next unless a test sets it
// back.
OneAttackTarget blow(std::uint32_t to, std::uint32_t life, std::uint8_t status = 0) {
    return {.to_card_id = to, .life_changes = {{.card_id = to, .current_life = life, .life_status = status}}};
}

// Fields that aren't named here, such as skip_ready, keep their defaults. The list is taken by
// value and moved, so a caller can hand over a temporary without a copy.
OneAttack attack(std::uint32_t from, std::uint16_t skill, std::vector<OneAttackTarget> targets) {
    return {.skill_config_id = skill, .from_card_id = from, .attack_targets = std::move(targets)};
}

// The attacks go into the second round, after an empty first one, because playing starts with the
// second. Put into the first round, they would never be shown.
BattleProgress battleOf(std::vector<OneAttack> attacks) {
    return {.rounds = {{}, {.attacks = std::move(attacks)}}};
}

// Gives 0 to below - 1, so pick(3) is 0, 1 or 2. The argument must be at least 1, as pick(0) would
// ask for the range 0 to -1.
int pick(int below) {
    return static_cast<int>(randomInteger(0, below - 1));
}

// Makes records of random events. Most of them could happen in a battle.
struct RandomRecord {
    // One time in twelve the id is any number under 500, which includes 0 and ids that no card
    // has. Otherwise it is 100 or 200 plus a slot, such as 205. With only ten such ids, events
    // often meet on the same card.
    std::uint32_t card() const {
        static constexpr std::uint32_t slots[] = {0, 2, 3, 5, 7};
        return pick(12) == 0 ? static_cast<std::uint32_t>(pick(500))
                             : (pick(2) ? 100u : 200u) + slots[pick(std::size(slots))];
    }
    std::uint16_t skill() const {
        // Any 16-bit number may come out here, so the player also meets skills that no table
        // knows.
        if (pick(8) == 0)
            return static_cast<std::uint16_t>(pick(65536));
        // Two times in three a skill from the table, else the normal attack. The skill is used
        // without a check for null, so the table must be loaded and have rows.
        return static_cast<std::uint16_t>(pick(3) ? SkillConfig::GetInstance()->RandOneSkill()->id
                                                  : static_cast<int>(kNormalAttack));
    }
    // Calls make for 0 to most entries, both included: some(2, ...) picks from 0, 1 and 2. Empty
    // lists are therefore frequent, which is wanted. The type of the entries follows from what
    // make returns.
    template <class Make>
    auto some(int most, Make make) const {
        std::vector<decltype(make())> list(static_cast<std::size_t>(pick(most + 1)));
        for (auto& entry : list)
            entry = make();
        return list;
    }
    // Life, its change and the status are drawn apart, so they may contradict one another: a life
    // of 0 can come with status 0. Five times in six the status is 0 outright; in the sixth it is
    // 0 to 3, which makes one change in eight carry another status.
    LifeChange life() const {
        return {.card_id = card(),
                .current_life = static_cast<std::uint32_t>(pick(1200)),
                .change_value = pick(400) - 200,
                .life_status = static_cast<std::uint8_t>(pick(6) ? 0 : pick(4))};
    }
    // The ranges of the ids are small so that buffs collide: with 20 uids, the same one is soon
    // given twice, or cleared before it was given.
    BuffEffect buff() const {
        return {.releaser_card_id = card(),
                .give_or_clear = static_cast<std::uint8_t>(pick(3)),
                .buff_uid = static_cast<std::uint32_t>(pick(20)),
                .buff_config_id = static_cast<std::uint16_t>(pick(14)),
                .holder_card_id = card(),
                .life_side_effect = some(1, [this] { return life(); })};
    }
    // The life change beside the kind is filled in for each kind from 0 to 4, whether or not that
    // kind needs one.
    OneAttackTarget target() const {
        return {.to_card_id = card(),
                .crit_or_dodge = {.kind = static_cast<std::uint8_t>(pick(5)), .life_change = life()},
                .life_changes = some(2, [this] { return life(); }),
                .buff_side_effect = some(1, [this] { return buff(); })};
    }
    // One attack in four skips the ready phase. Targets are drawn singly, so an attack may have
    // none, the same one twice, or its own attacker.
    OneAttack attack() const {
        return {.skill_config_id = skill(),
                .from_card_id = card(),
                .skip_ready = static_cast<std::uint8_t>(pick(4) == 0),
                .attack_targets = some(5, [this] { return target(); })};
    }
    OneBattleRound round() const {
        return {.life_recovers = some(2, [this] { return life(); }),
                .buff_effects = some(2, [this] { return life(); }),
                .attacks = some(5, [this] { return attack(); }),
                .clear_buffs = some(2, [this] { return buff(); })};
    }
    // With no rounds or one round there is nothing to play, and such records have to end too.
    // Drops and kills are drawn apart from the rounds, so they may name cards that stay alive.
    BattleProgress battle() const {
        return {
            .rounds = some(4, [this] { return round(); }),
            .drops =
                some(5, [this] { return DeadDrop{.drop_card_id = card(), .card_drops = some(3, drop)}; }),
            .kill_record = some(
                5,
                [this] { return KillRecord{.dead_card_id = card(), .killer = card(), .killer_record = 3}; }),
            .multi_kill = some(
                5, [this] { return MultiKill{.dead_card_id = card(), .killer = card(), .kill_count = 2}; })};
    }
    // Static, so that it can be passed to some() as a plain function. The count may be 0.
    static CardDrop drop() {
        return {.drop_type = static_cast<std::uint8_t>(pick(5)),
                .drop_item = static_cast<std::uint32_t>(pick(100)),
                .drop_count = static_cast<std::uint32_t>(pick(4))};
    }
};

}  // namespace

// The attackers are 1, 1, 2, 1. Only the run at the front counts, so the result has two attacks
// and leaves out the last one of card 1, which comes after card 2.
TEST(BattleRounds, AttacksOfOneCardAreOneRun) {
    std::vector<OneAttack> attacks{attack(1, 5, {}), attack(1, 6, {}), attack(2, 5, {}), attack(1, 5, {})};
    EXPECT_EQ(BattleRoundPlayer::GetOnePersonAttacks(attacks).size(), 2u);
    // From the third attack on, the attackers are 2 and 1, so the run ends after one.
    EXPECT_EQ(BattleRoundPlayer::GetOnePersonAttacks(std::span(attacks).subspan(2)).size(), 1u);
}

struct PlaybackTest : BattleStageTest {};

TEST_F(PlaybackTest, RoundsFollowOneAnotherFromTheSecondOn) {
    // The first round's life of 900 must never show: when the round's label says 1, the card
    // already has the 800 of the second entry.
    BattleProgress record;
    for (const std::uint32_t life : {900u, 800u, 700u})
        record.rounds.push_back({.life_recovers = {{.card_id = kMine, .current_life = life}}});
    // Finds the label by its place on the screen. The text stays empty if no node is there, and
    // the cast to a reference throws if the node there isn't a label.
    const auto round = [this] {
        std::string text;
        sight::visit(*layer, [&text](engine::Node& node) {
            if (node.position() == Point{320, 1093})
                text = dynamic_cast<Label&>(node).text();
        });
        return text;
    };
    player.Play(record, layer);
    play(0.05);
    EXPECT_EQ(round(), "1");
    EXPECT_EQ(card(kMine).getCurrentLife(), 800);
    // A round without attacks takes 0.7 seconds. The battle ends 1.5 seconds after its last round.
    play(0.8);
    // By now 0.85 seconds have passed, so the first round shown, which takes 0.7, is over.
    EXPECT_EQ(round(), "2");
    EXPECT_EQ(card(kMine).getCurrentLife(), 700);
    // The second round ends at 1.4 seconds and the battle 1.5 later, at about 2.9. This step
    // reaches 2.85, just before it, and the next one 3.15.
    play(2.0);
    EXPECT_EQ(finished, 0);
    play(0.3);
    EXPECT_EQ(finished, 1);
    EXPECT_EQ(round(), "");
    EXPECT_FALSE(player.IsPlaying());
}

TEST_F(PlaybackTest, ARecordWithoutRoundsEndsAtOnce) {
    // A single round counts as none, since playing starts with the second.
    for (const std::size_t rounds : {0u, 1u}) {
        finished = 0;
        player.Play({.rounds = std::vector<OneBattleRound>(rounds)}, layer);
        EXPECT_EQ(finished, 0) << "not before the scene has gone on";
        play(0.05);
        EXPECT_EQ(finished, 1);
    }
}

TEST_F(PlaybackTest, EventsWithoutAnAnimationStillCount) {
    const auto theirs = [](std::uint32_t life) { return std::vector{blow(kTheirs, life)}; };
    struct Case {
        const char* what;
        OneAttack attack;
    };
    // The life of kTheirs must reach 500 in each case, whether or not something can be animated.
    // In the last case the target is hit twice, and the later 500 has to win over 700.
    const Case cases[] = {
        {"a normal attack", attack(kMine, kNormalAttack, theirs(500))},
        {"an unknown skill", attack(kMine, 65000, theirs(500))},
        {"a skill without number", attack(kMine, 0, theirs(500))},
        {"an attacker who is not there", attack(9999, kNormalAttack, theirs(500))},
        {"no attacker", attack(0, 111, theirs(500))},
        {"a target that is not there", attack(kMine, 111, {blow(9999, 1), blow(kTheirs, 500)})},
        {"one target twice", attack(kMine, 111, {blow(kTheirs, 700), blow(kTheirs, 500)})},
    };
    for (const Case& each : cases) {
        SCOPED_TRACE(each.what);
        // The case before left the life at 500. Without setting it back, the check below would
        // pass even if the attack did nothing.
        card(kTheirs).ChangeLifeForAttack(1000, 0);
        playToTheEnd(battleOf({each.attack}), 20);
        EXPECT_EQ(finished, 1);
        EXPECT_EQ(card(kTheirs).getCurrentLife(), 500);
        EXPECT_TRUE(isTidy());
    }
    // Without targets there is no life to compare, so only the end of the battle is checked.
    playToTheEnd(battleOf({attack(kMine, 111, {}), attack(kMine, kNormalAttack, {})}), 20);
    EXPECT_EQ(finished, 1) << "without targets";
}

TEST_F(PlaybackTest, EveryKindOfEffectReachesItsTargets) {
    // The effects are loaded while a copy of the current tables is in use. The copy is declared
    // before `use`, so it outlives it.
    TableSet tables = TableSet::current();
    const TableSet::Use use(tables);
    std::string effects;
    // Makes the skills 60001 to 60007, one for each type. Type 5 gets a speed of 0, the others
    // 900.
    for (int type = 1; type <= 7; ++type)  // effects of type 7 don't exist
        effects += formatText(
            "<e skill_id=\"%d\" effect_type=\"%d\"><phase name=\"perform\" duration=\"0.2\" "
            "speed=\"%d\" animation=\"1014\"/></e>",
            60000 + type, type, type == 5 ? 0 : 900);
    ASSERT_TRUE(EffectConfig::GetInstance()->LoadOptimConfig(tableFile(effects)));
    for (std::uint16_t type = 1; type <= 7; ++type) {
        SCOPED_TRACE(type);
        // One attacker from each side, against one target on each side, so that every type plays
        // both towards the other side and within its own.
        for (const std::uint32_t from : {kMine, kTheirs + 2}) {
            card(kTheirs).ChangeLifeForAttack(1000, 0);
            const auto skill = static_cast<std::uint16_t>(60000 + type);
            playToTheEnd(battleOf({attack(from, skill, {blow(kTheirs, 500), blow(kMine + 2, 400)})}), 20);
            EXPECT_EQ(finished, 1);
            EXPECT_EQ(card(kTheirs).getCurrentLife(), 500);
            EXPECT_TRUE(isTidy());
        }
    }
}

// Far targets are hit later than near ones, so changes of a card's life may be shown in another order than in
// the record.
TEST_F(PlaybackTest, TheLastLifeInTheRecordCounts) {
    TableSet tables = TableSet::current();
    const TableSet::Use use(tables);
    ASSERT_TRUE(EffectConfig::GetInstance()->LoadOptimConfig(
        tableFile("<e skill_id=\"60005\" effect_type=\"5\"><phase name=\"perform\" speed=\"300\" "
                  "animation=\"1014\"/></e>")));
    // The targets change places for the second turn, so the hit recorded last lands once on the
    // near card and once on the far one.
    std::vector<std::uint32_t> targets{kTheirs, kTheirs + 7};
    for (int turn = 0; turn < 2; ++turn) {
        OneAttack drain = attack(kMine, 60005, {blow(targets[0], 500), blow(targets[1], 500)});
        // Both hits also change the attacker's life, first to 300 and then to 600. The 600 has to
        // remain even when its hit is shown first.
        drain.attack_targets[0].life_changes.push_back({.card_id = kMine, .current_life = 300});
        drain.attack_targets[1].life_changes.push_back({.card_id = kMine, .current_life = 600});
        playToTheEnd(battleOf({drain}), 30);
        EXPECT_EQ(card(kMine).getCurrentLife(), 600);
        std::swap(targets[0], targets[1]);
    }
}

TEST_F(PlaybackTest, BuffsOfAHitStartWithItAndMayKill) {
    auto target = blow(kTheirs, 300);
    // The buff belongs to the card that is hit, but its side effect gives status 1, death, to
    // another card, which no attack names.
    target.buff_side_effect = {{.give_or_clear = 1,
                                .buff_uid = 7,
                                .buff_config_id = 1,
                                .holder_card_id = kTheirs,
                                .life_side_effect = {{.card_id = kTheirs + 2, .life_status = 1}}}};
    // battleOf leaves the record's own drops and kills empty, so the tables by card id are filled
    // by hand.
    g_battle_dead_drops[kTheirs + 2] = {.drop_card_id = kTheirs + 2, .card_drops = {{.drop_type = 2}}};
    g_kill_record_array[kTheirs + 2] = {.killer = kMine, .killer_record = 7};
    g_multi_kill_array[kTheirs + 2] = {.killer = kMine, .kill_count = 2};
    const auto doubled = create_sprite("doublekill_png");
    bool isSeen = false;
    // Played in small steps instead of to the end at once, because the picture of the double kill
    // may be gone again when the battle is over.
    player.Play(battleOf({attack(kMine, kNormalAttack, {target})}), layer);
    for (int i = 0; i < 100; ++i) {
        play(0.1);
        sight::visit(*layer, [&](engine::Node& node) {
            // A sprite counts as that picture if it shares its texture. Other nodes give null in
            // the cast and are passed over.
            const auto* const sprite = dynamic_cast<Sprite*>(&node);
            isSeen = isSeen || (sprite && sprite->texture() == doubled->texture());
        });
    }
    EXPECT_TRUE(isSeen);
    EXPECT_TRUE(sight::sees("7")) << "the killer's number of kills";
    EXPECT_EQ(card(kTheirs).getBuffs().size(), 1u);
    EXPECT_TRUE(card(kTheirs + 2).getHasDead());
    EXPECT_TRUE(card(kTheirs + 2).getHasDrop());
    // A second record on the same cards: the buff from the first is still there, and is found by
    // its uid.
    playToTheEnd(
        {.rounds = {{}, {.clear_buffs = {{.buff_uid = 7, .buff_config_id = 1, .holder_card_id = kTheirs}}}}});
    EXPECT_TRUE(card(kTheirs).getBuffs().empty());
}

// The environment variable BATTLES sets how many battles are played; without it, 2000.
TEST_F(PlaybackTest, EveryBattleEnds) {
    const char* asked = std::getenv("BATTLES");
    const int battles = asked ? std::atoi(asked) : 2000;
    // Stops at the first seed that fails, and the trace names it. Seeding anew for each battle
    // makes a record depend on its seed alone, but the cards still carry what earlier battles did
    // to them.
    for (int seed = 1; seed <= battles && !HasFailure(); ++seed) {
        SCOPED_TRACE(seed);
        seedRandom(static_cast<std::uint64_t>(seed));
        // The whole record is made before playing starts, so random numbers drawn while playing
        // can't change it.
        const BattleProgress record = RandomRecord().battle();
        EndBattle(record);
        playToTheEnd(record);
        ASSERT_EQ(finished, 1);
    }
    EXPECT_TRUE(isTidy());
}

TEST_F(PlaybackTest, TheBattlesOfTheTutorialAreCompleteAndEnd) {
    int files = 0;
    for (const auto& file : std::filesystem::directory_iterator(SOURCE_FOLDER "assets/battle_file")) {
        SCOPED_TRACE(file.path());
        // A file that can't be read becomes an empty stream, which the checks below have to catch.
        ReadStream stream(readFile(file.path().string()).value_or(""));
        BattleProgress record;
        ASSERT_TRUE(record.Restore(stream));
        // Bytes left over would mean that the record was read in the wrong shape, even if Restore
        // succeeded.
        EXPECT_EQ(stream.remaining(), 0u);
        // The field has nine slots a side and reads an id for each without checking the length, so
        // a shorter list must stop the test here.
        ASSERT_EQ(record.player_team_cards.size(), 9u);
        ASSERT_EQ(record.enemy_team_cards.size(), 9u);
        EndBattle(record);
        setField(record);
        playToTheEnd(record);
        EXPECT_EQ(finished, 1);
        // Counted so that an empty folder can't pass.
        ++files;
    }
    EXPECT_EQ(files, 6) << "one for the first battle, and one for each starting hero";
}
