// The local server's battles: plausible, finite, and the same for the same seed.
#include "localserver/battle/Fight.h"

#include "tests/battle/battle_stage.h"
#include "tests/support/sight.h"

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
        std::set<std::uint32_t> buffs;  // that the record leaves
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
        for (const auto& [id, life] : witness.life)
            for (const auto& buff : card(id).getBuffs())
                EXPECT_TRUE(buffs.contains(buff.buff_uid)) << "it has ended";
        bool lives[2] = {}, hasBar[2] = {};
        for (const auto& [id, life] : witness.life) {
            EXPECT_EQ(card(id).getCurrentLife(), static_cast<int>(life)) << id;
            lives[id >= 200] |= life > 0;
        }
        play(1);
        sight::visit(*layer, [&hasBar](engine::Node& node) {
            for (const auto& [x, side] : {std::pair(26.0f, 0), {614.0f, 1}})
                hasBar[side] |=
                    node.position() == Point{x, 1088} && node.anchor().x == static_cast<float>(side);
        });
        EXPECT_EQ(lives[0], hasBar[0]);
        EXPECT_EQ(lives[1], hasBar[1]);
    }
}

// A barrier stands for three rounds, as long as its holder lives.
void expectBarriersEnd(const BattleProgress& record) {
    std::map<std::uint32_t, std::pair<std::uint32_t, std::size_t>> open;  // holder and round, by number
    for (std::size_t round = 0; round < record.rounds.size(); ++round) {
        const auto see = [&](const std::vector<BuffEffect>& effects) {
            for (const BuffEffect& effect : effects)
                if (effect.buff_config_id == 105 && effect.give_or_clear == 1)
                    open[effect.buff_uid] = {effect.holder_card_id, round};
                else
                    open.erase(effect.buff_uid);
        };
        for (const OneAttack& attack : record.rounds[round].attacks)
            for (const OneAttackTarget& target : attack.attack_targets)
                see(target.buff_side_effect);
        see(record.rounds[round].clear_buffs);
        for (const KillRecord& kill : record.kill_record)
            std::erase_if(open, [&](const auto& one) { return one.second.first == kill.dead_card_id; });
        for (const auto& [uid, given] : open)
            ASSERT_LE(round - given.second, 3u) << "it never ends";
    }
}

// What a side loses and heals in the first rounds, when it or the other one has a skill.
TEST_F(FightTest, EachStatusDoesWhatItSays) {
    constexpr int kHeal = 194;
    const auto sums = [](int mine, int theirs, bool healed) {
        double sum = 0;
        for (std::uint64_t seed = 0; seed < 150; ++seed) {
            BattleSetup setup{.enemyId = 2, .mine = team(100, 3, 40), .theirs = team(200, 3, 40)};
            for (auto* const side : {&setup.mine, &setup.theirs})
                for (Combatant& one : *side) {
                    const int skill = side == &setup.mine ? mine : theirs;
                    one.card.skills = {{.skillId = 1, .skillLevel = 1}};
                    if (skill != 0)
                        one.equips = {
                            {.skills = {{.skillId = static_cast<std::uint32_t>(skill), .skillLevel = 10}}}};
                }
            const BattleProgress record = fight(setup, seed);
            if (mine == 134)
                expectBarriersEnd(record);
            const auto add = [&](const std::vector<LifeChange>& changes) {
                for (const LifeChange& change : changes)
                    if (change.card_id < 200 && (change.change_value > 0) == healed)
                        sum += std::abs(change.change_value);
            };
            for (std::size_t i = 1; i < std::min<std::size_t>(6, record.rounds.size()); ++i) {
                add(record.rounds[i].life_recovers);
                for (const OneAttack& attack : record.rounds[i].attacks)
                    for (const OneAttackTarget& target : attack.attack_targets) {
                        add(target.life_changes);
                        if (target.crit_or_dodge.kind == 1)
                            add({target.crit_or_dodge.life_change});
                    }
            }
        }
        return sum;
    };
    const struct {
        const char* name;
        int mine, theirs;
        bool healed;
        double least, most;  // of what it is without the skill
    } cases[] = {{"guard", 133, 0, false, 0.75, 0.95},
                 {"barrier", 134, 0, false, 0.5, 0.9},
                 {"curse", kHeal, 213, true, 0.2, 1.5}};
    for (const auto& [name, mine, theirs, healed, least, most] : cases) {
        const double share = sums(mine, theirs, healed) / sums(healed ? mine : 0, 0, healed);
        EXPECT_GT(share, least) << name;
        EXPECT_LT(share, most) << name;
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
