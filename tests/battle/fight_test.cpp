// The local server's battles: plausible, finite, and the same for the same seed.
#include "localserver/battle/Fight.h"

#include "tests/battle/battle_stage.h"

namespace {

struct FightTest : BattleStageTest {
    // Five heroes of a quality, at a level.
    static std::vector<Combatant> team(std::uint32_t firstId, int quality, std::uint32_t level) {
        std::vector<int> kinds;
        for (const int id : CardConfig::GetInstance()->GetAllID()) {
            if (id / 10000 == 10 + quality)
                kinds.push_back(id);
        }
        std::ranges::sort(kinds);
        std::vector<Combatant> team(9);
        for (const std::uint32_t slot : {0u, 2u, 3u, 5u, 7u}) {
            const int kind = kinds[3 * slot % kinds.size()];
            team[slot].card = {.id = firstId + slot,
                               .configId = static_cast<std::uint32_t>(kind),
                               .star = 1,
                               .level = level};
        }
        return team;
    }
};

// Follows every card through a record and complains about what cannot be.
struct Witness {
    std::map<std::uint32_t, std::uint32_t> life;

    explicit Witness(const BattleProgress& record) {
        for (const auto* team : {&record.player_team_cards, &record.enemy_team_cards})
            for (const BattleCardData& card : *team)
                if (card.card_data.id != 0)
                    life[card.card_data.id] = card.max_life;
        for (const OneBattleRound& round : record.rounds) {
            see(round.life_recovers);
            see(round.buff_effects);
            for (const OneAttack& attack : round.attacks) {
                EXPECT_GT(life[attack.from_card_id], 0u) << "only the living act";
                EXPECT_FALSE(attack.attack_targets.empty());
                for (const OneAttackTarget& target : attack.attack_targets) {
                    EXPECT_GT(life[target.to_card_id], 0u) << "and are aimed at";
                    if (target.crit_or_dodge.kind == 1)
                        see({target.crit_or_dodge.life_change});
                    see(target.life_changes);
                }
            }
        }
    }
    void see(const std::vector<LifeChange>& changes) {
        for (const LifeChange& change : changes) {
            EXPECT_EQ(change.current_life,
                      life[change.card_id] + static_cast<std::uint32_t>(change.change_value));
            EXPECT_EQ(change.life_status == 1, change.current_life == 0);
            life[change.card_id] = change.current_life;
        }
    }
};

}  // namespace

TEST_F(FightTest, EvenTeamsShareTheWinsAndStrongOnesTakeThem) {
    int won = 0;
    std::size_t rounds = 0;
    for (std::uint64_t seed = 0; seed < 100; ++seed) {
        const BattleSetup even{.enemyId = 2, .mine = team(100, 3, 30), .theirs = team(200, 3, 30)};
        const BattleProgress battle = fight(even, seed);
        won += battle.result.winner_id == 1;
        rounds += battle.rounds.size() - 1;
        const BattleSetup uneven{.mine = team(100, 4, 40), .theirs = team(200, 2, 10)};
        const BattleProgress easy = fight(uneven, seed);
        EXPECT_EQ(easy.result.winner_id, 1u);
        EXPECT_EQ(easy.result.battle_star, 3);
        EXPECT_TRUE(easy == fight(uneven, seed)) << "the same again";
    }
    EXPECT_GT(won, 20);
    EXPECT_LT(won, 80);
    EXPECT_GT(rounds, 400u);
    EXPECT_LT(rounds, 1000u);
}

TEST_F(FightTest, RecordsHoldTogetherAndPlayToTheSameEnd) {
    for (std::uint64_t seed = 0; seed < 30 && !HasFailure(); ++seed) {
        SCOPED_TRACE(seed);
        const int quality = 1 + static_cast<int>(seed % 5);
        BattleSetup setup{.mine = team(100, quality, 20), .theirs = team(200, quality, 20)};
        setup.bosses = {{.card_id = 207}};
        setup.drops = {{.drop_card_id = 207, .card_drops = {{.drop_type = 2, .drop_count = 50}}}};
        const BattleProgress record = fight(setup, seed);
        const Witness witness(record);
        const bool bossFell = witness.life.at(207) == 0;
        EXPECT_EQ(record.drops.size(), bossFell);
        EXPECT_EQ(record.kill_record.size(),
                  std::ranges::count_if(witness.life, [](const auto& card) { return card.second == 0; }));

        EndBattle(record);
        setField(record);
        playToTheEnd(record);
        ASSERT_EQ(finished, 1);
        for (const auto& [id, life] : witness.life)
            EXPECT_EQ(card(id).getCurrentLife(), static_cast<int>(life)) << id;
    }
}

TEST_F(FightTest, EachStarBringsSkillsARoundEarlier) {
    const auto firstRoundOf = [](std::uint32_t star) {
        const Fighter fighter({.card = {.id = 1, .configId = 152082, .star = star, .level = 60}}, 0, true,
                              false);
        std::map<int, int> rounds;
        for (const ReadySkill& ready : fighter.skills)
            rounds[ready.skill->start_at] = ready.usableFrom;
        return rounds;
    };
    EXPECT_EQ(firstRoundOf(1), (std::map<int, int>{{0, 0}, {1, 1}, {2, 2}, {3, 3}}));
    EXPECT_EQ(firstRoundOf(3), (std::map<int, int>{{0, 0}, {1, 1}, {2, 1}, {3, 1}}))
        << "what is always on stays so";
}

TEST_F(FightTest, AHeroFightsWithAllThatHisPagesCount) {
    constexpr int kBoots = 65, kCharm = 75, kNewDawn = 193;
    const Combatant bare{.card = {.id = 1, .configId = 131014, .star = 1, .level = 30}};
    Combatant armed = bare;
    armed.equips = {{.configId = kBoots},
                    {.configId = kCharm, .skills = {{.skillId = kNewDawn, .skillLevel = 3}}}};
    armed.backing = {.album = {.life_plus = 500}, .strength = 10};
    const Fighter before(bare, 0, true, false), after(armed, 0, true, false);
    EXPECT_EQ(after.card.life,
              static_cast<std::uint32_t>(worthOf(armed.card, armed.equips, armed.backing).life));
    EXPECT_GT(after.card.life, before.card.life + 500 + 10 * 40);
    EXPECT_GT(after.lifeRecover(), 0);
    EXPECT_GT(after.extraAttackChance(), before.extraAttackChance());
    EXPECT_GT(after.speed(), before.speed());
    const auto knows = [](const Fighter& fighter) {
        return std::ranges::any_of(fighter.skills, [](const ReadySkill& one) {
            return one.skill->id == kNewDawn && one.level == 3;
        });
    };
    EXPECT_FALSE(knows(before));
    EXPECT_TRUE(knows(after));
}
