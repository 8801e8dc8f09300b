// Computes a battle round by round.
#include "localserver/battle/Fight.h"

#include <algorithm>
#include <array>
#include <cmath>
#include <deque>
#include <tuple>
#include <utility>

#include "localserver/battle/Targets.h"

namespace {

constexpr std::uint16_t kNormalAttack = 10000;
constexpr std::size_t kSlots = 9;
constexpr int kMostRounds = 30;         // if the defenders still stand after so many rounds, they have won
constexpr double kDamageFactor = 1.49;  // makes equal teams fight for five to nine rounds
constexpr int kLongFight = 8;  // after so many rounds damage grows, so that healers can't fight without end
constexpr double kHarder = 0.15;
constexpr int kSkillPause = 2;  // a fighter uses a skill at most every second round
constexpr int kPassive = 0;     // `start_at` of passive skills
constexpr int kPurple = 4;      // the highest quality of skills

// Finds a temporary buff. The buffs of passive skills last longer than any battle.
std::vector<ActiveBuff>::const_iterator findPassing(const std::vector<ActiveBuff>& buffs, int id) {
    return std::ranges::find_if(
        buffs, [id](const ActiveBuff& buff) { return buff.id == id && buff.rounds <= kMostRounds; });
}

bool heals(const S_SkillConfig& skill) {
    return skill.attack_type == ATTACK_HEAL || (!skill.buffs.empty() && skill.buffs[0].id == BUFF_REGROWTH);
}

bool isFarLessTrained(const ReadySkill& ready, int level) {
    return 3 * ready.level < level;
}

using Skills = std::vector<ReadySkill*>;

// Returns the skill of the highest quality. Among several it prefers one for the whole team, then the one of
// the highest level. Null if `skills` is empty.
ReadySkill* finestOf(const Skills& skills) {
    const auto rank = [](const ReadySkill* ready) {
        return std::tuple(ready->skill->quality, ready->skill->self_target_type == SELF_TARGET_ALL,
                          ready->level);
    };
    return skills.empty() ? nullptr : *std::ranges::max_element(skills, {}, rank);
}

class Fight {
public:
    Fight(const BattleSetup& setup, std::uint64_t seed) : m_setup(setup), m_dice(seed) {
        enter(setup.mine, true);
        enter(setup.theirs, false);
    }
    BattleProgress run();

private:
    void enter(const std::vector<Combatant>& team, bool isMine);
    Fighters& side(bool mine) { return mine ? m_mine : m_theirs; }
    static bool stands(const Fighters& side) { return std::ranges::any_of(side, &Fighter::isAlive); }
    bool goesOn() const { return stands(m_mine) && stands(m_theirs); }
    double roll() { return std::uniform_real_distribution<double>(0, 100)(m_dice); }

    void startPassiveSkills();
    void playRound(int number);
    void letHelpersBegin(Fighters& side, int round);
    Fighters turns(int round);
    void changeLifeByBuffs();
    void ageBuffs();
    bool isWasted(const Fighter& user, const ReadySkill& ready);
    Skills usableSkills(Fighter& fighter, int round);
    ReadySkill* chooseSkill(Fighter& fighter, int round);
    void act(Fighter& fighter, int round);
    void strikeNormally(Fighter& from);
    void use(Fighter& from, ReadySkill& ready, int round);
    void note(OneAttack attack, Fighter& from);

    double force() const;
    OneAttackTarget strike(Fighter& from, Fighter& to, double percent, int attackType, double kept);
    LifeChange hurt(Fighter& to, double damage, Fighter& by);
    static LifeChange heal(Fighter& to, double life);
    void giveBuffs(const Fighter& from, Fighter& to, const std::vector<S_Buff>& buffs, int level,
                   std::vector<BuffEffect>& notes);
    static BuffEffect clearing(const Fighter& holder, const ActiveBuff& buff);
    BattleResult result() const;

    const BattleSetup& m_setup;
    Dice m_dice;
    std::deque<Fighter> m_fighters;  // a deque: pointers to its elements stay valid
    Fighters m_mine, m_theirs;
    BattleProgress m_record;
    OneBattleRound m_round;
    std::vector<std::uint32_t> m_beaten;  // card ids of the fighters whom the current attack has defeated
    std::uint32_t m_lastBuff = 0;
};

void Fight::enter(const std::vector<Combatant>& team, bool isMine) {
    auto& cards = isMine ? m_record.player_team_cards : m_record.enemy_team_cards;
    cards.resize(kSlots);
    for (std::size_t slot = 0; slot < std::min(team.size(), kSlots); ++slot) {
        const std::uint32_t id = team[slot].card.id;
        const bool isBoss = std::ranges::find(m_setup.bosses, id, &BossCard::card_id) != m_setup.bosses.end();
        Fighter fighter(team[slot], static_cast<int>(slot), isMine, isBoss);
        if (id == 0 || !fighter.isAlive())
            continue;
        cards[slot] = {.card_data = fighter.card, .max_life = fighter.card.life};
        side(isMine).push_back(&m_fighters.emplace_back(std::move(fighter)));
    }
}

BattleProgress Fight::run() {
    startPassiveSkills();
    // Round 0 holds the passive buffs. The client doesn't show it.
    m_record.rounds.push_back(std::exchange(m_round, {}));
    for (int number = 0; number < kMostRounds && goesOn(); ++number) {
        playRound(m_setup.firstRound + number);
        m_record.rounds.push_back(std::exchange(m_round, {}));
    }
    m_record.enemy_user_id = m_setup.enemyId;
    m_record.battle_id = m_setup.battleId;
    m_record.bosses = m_setup.bosses;
    m_record.result = result();
    // The client takes the count in the last kill record for the highest, so the record with the highest
    // count of the attacker's fighters comes last.
    std::ranges::stable_sort(m_record.kill_record, {}, [this](const KillRecord& kill) {
        const bool isMine = std::ranges::any_of(
            m_mine, [&kill](const Fighter* each) { return each->card.id == kill.killer; });
        return isMine ? kill.killer_record : 0;
    });
    return std::move(m_record);
}

BattleResult Fight::result() const {
    const bool won = !stands(m_theirs) && stands(m_mine);
    BattleResult result{.winner_id = won ? m_setup.playerId : m_setup.enemyId,
                        .finish_battle_id = m_setup.battleId};
    for (const Fighter* fighter : m_mine) {
        if (!fighter->isAlive())
            result.dead_card_ids.push_back(fighter->card.id);
    }
    result.total_round = static_cast<std::uint8_t>(m_record.rounds.size() - 1);
    result.total_fall = static_cast<std::uint8_t>(result.dead_card_ids.size());
    rate(result, won);
    return result;
}

void Fight::startPassiveSkills() {
    for (Fighter& fighter : m_fighters) {
        for (const ReadySkill& ready : fighter.skills) {
            if (ready.skill->start_at != kPassive)
                continue;
            for (Fighter* each : friendsOf(*ready.skill, fighter, side(fighter.isMine), m_dice))
                giveBuffs(fighter, *each, ready.skill->buffs, ready.level, m_round.clear_buffs);
        }
        std::erase_if(fighter.skills,
                      [](const ReadySkill& ready) { return ready.skill->start_at == kPassive; });
    }
}

// Moves the fighters who begin by helping others to the front, the one with the highest skill level first.
// Otherwise a hero who has become faster by a new star would act before the help that strengthens him.
void Fight::letHelpersBegin(Fighters& side, int round) {
    std::ranges::stable_sort(side, std::greater(), [this, round](Fighter* fighter) {
        const ReadySkill* const skill = chooseSkill(*fighter, round);
        const bool helpsOthers =
            skill && skill->onlyHelps() && skill->skill->self_target_type != SELF_TARGET_SELF;
        return helpsOthers ? skill->level : 0;
    });
}

// Returns the order in which the fighters act. The sides alternate: if all fighters of one side acted before
// the other side, speed alone would win. The side with the fastest fighter is more likely to begin. On each
// side the fastest fighter acts first, but in the first round those who help others act before faster ones.
Fighters Fight::turns(int round) {
    std::array sides = {m_mine, m_theirs};
    for (Fighters& side : sides) {
        std::erase_if(side, [](const Fighter* fighter) { return !fighter->isAlive(); });
        std::ranges::shuffle(side, m_dice);  // random order among equally fast fighters
        std::ranges::stable_sort(side, std::greater(), &Fighter::speed);
    }
    const auto weight = [](const Fighters& side) { return std::pow(side.front()->speed(), 3); };
    const double mine = weight(sides[0]), theirs = weight(sides[1]);
    if (round == m_setup.firstRound)
        for (Fighters& side : sides)
            letHelpersBegin(side, round);
    if (roll() >= 100 * mine / (mine + theirs))
        std::swap(sides[0], sides[1]);
    Fighters turns;
    for (std::size_t turn = 0; turn < kSlots; ++turn)
        for (const Fighters& side : sides)
            if (turn < side.size())
                turns.push_back(side[turn]);
    return turns;
}

void Fight::playRound(int number) {
    changeLifeByBuffs();
    for (Fighter* fighter : turns(number)) {
        if (!goesOn())
            return;
        if (fighter->isAlive() && fighter->canAct())
            act(*fighter, number);
    }
    ageBuffs();
}

// Applies the fighters' own recovery, and the healing and damage of buffs. The damage leaves at least one
// point of life, since a defeat needs a fighter who gets the kill.
void Fight::changeLifeByBuffs() {
    for (Fighter& fighter : m_fighters) {
        if (!fighter.isAlive())
            continue;
        const double regrowth = fighter.card.life * fighter.sum(BUFF_REGROWTH) / 100 + fighter.lifeRecover();
        if (regrowth >= 1 && fighter.life < fighter.card.life)
            m_round.life_recovers.push_back(heal(fighter, regrowth));
        const double damage = fighter.sum(BUFF_BURN) + fighter.sum(BUFF_POISON) + fighter.sum(BUFF_BLEED);
        const auto lost = static_cast<std::uint32_t>(std::min(damage, fighter.life - 1.0));
        if (lost == 0)
            continue;
        fighter.life -= lost;
        m_round.buff_effects.push_back({.card_id = fighter.card.id,
                                        .current_life = fighter.life,
                                        .change_value = -static_cast<std::int32_t>(lost)});
    }
}

void Fight::ageBuffs() {
    for (Fighter& fighter : m_fighters) {
        for (ActiveBuff& buff : fighter.buffs) {
            if (!std::exchange(buff.isNew, false) && --buff.rounds <= 0)
                m_round.clear_buffs.push_back(clearing(fighter, buff));
        }
        std::erase_if(fighter.buffs, [](const ActiveBuff& buff) { return buff.rounds <= 0; });
    }
}

// Whether a skill would have no use now: either it heals, and no fighter of the side has lost more than a
// fifth of his life; or it only gives buffs, and the user already has its first buff at least as strongly.
bool Fight::isWasted(const Fighter& user, const ReadySkill& ready) {
    const S_SkillConfig& skill = *ready.skill;
    if (skill.attack_type == ATTACK_HEAL)
        return std::ranges::none_of(side(user.isMine), [](const Fighter* each) {
            return each->isAlive() && each->life < 0.8 * each->card.life;
        });
    if (skill.attack_type != ATTACK_NONE || skill.buffs.empty())
        return false;
    const auto old = findPassing(user.buffs, skill.buffs[0].id);
    const S_BuffLevelConfig* const numbers = skill.buffs[0].GetBuffLevelConfig(ready.level);
    return old != user.buffs.end() && (!numbers || old->strength >= numbers->param);
}

// Returns the skills that can be used in this round. Stars make some skills ready early. Such a skill is left
// out while another skill is ready without the help of stars: a new star must not change a good opening. An
// attack of purple quality is only left out if its level is far below the highest level of the skills that
// are ready without stars.
Skills Fight::usableSkills(Fighter& fighter, int round) {
    if (fighter.has(BUFF_SILENCE) || fighter.nextSkillRound > round)
        return {};
    Skills usable;
    int trained = 0;  // the highest level of the skills that are ready without stars
    for (ReadySkill& ready : fighter.skills) {
        if (ready.usableFrom > round || isWasted(fighter, ready))
            continue;
        usable.push_back(&ready);
        if (ready.skill->start_at <= round)
            trained = std::max(trained, ready.level);
    }
    const auto waits = [round, trained](const ReadySkill* ready) {
        const bool isGreatAttack = ready->skill->quality == kPurple && !ready->onlyHelps();
        return ready->skill->start_at > round && (!isGreatAttack || isFarLessTrained(*ready, trained));
    };
    if (trained > 0)
        std::erase_if(usable, waits);
    return usable;
}

// Chooses the best skill. In the first round it prefers a skill that only gives buffs to the fighter's own
// side, without healing, unless the level of that skill is far below the best skill's.
ReadySkill* Fight::chooseSkill(Fighter& fighter, int round) {
    Skills usable = usableSkills(fighter, round);
    ReadySkill* const finest = finestOf(usable);
    if (round != m_setup.firstRound)
        return finest;
    std::erase_if(usable,
                  [](const ReadySkill* ready) { return !ready->onlyHelps() || heals(*ready->skill); });
    ReadySkill* const help = finestOf(usable);
    return help && !isFarLessTrained(*help, finest->level) ? help : finest;
}

// Plays a fighter's turn: a skill if one is ready; a normal attack if no skill is ready or the skill only
// helps; and by chance an extra attack.
void Fight::act(Fighter& fighter, int round) {
    ReadySkill* const ready = chooseSkill(fighter, round);
    if (ready)
        use(fighter, *ready, round);
    if (!ready || ready->onlyHelps())
        strikeNormally(fighter);
    if (goesOn() && roll() < fighter.extraAttackChance())
        strikeNormally(fighter);
}

void Fight::strikeNormally(Fighter& from) {
    Fighter& to = *foesInSight(from, side(!from.isMine)).front();
    const int type = from.attack(ATTACK_MAGIC) > from.attack(ATTACK_PLAIN) ? ATTACK_MAGIC : ATTACK_PLAIN;
    note({.skill_config_id = kNormalAttack, .attack_targets = {strike(from, to, 100, type, 0)}}, from);
}

void Fight::use(Fighter& from, ReadySkill& ready, int round) {
    const S_SkillConfig& skill = *ready.skill;
    const S_SkillLevelConfig* level = skill.GetSkillLevelConfig(ready.level);
    const double percent = level ? level->attack : 0;
    const double kept = level && skill.param_mean == PARAM_DRAIN ? level->param : 0;
    ready.usableFrom = round + (level ? level->frequence : 1);
    from.nextSkillRound = round + kSkillPause;

    OneAttack attack{.skill_config_id = static_cast<std::uint16_t>(skill.id)};
    const auto share = [percent](const Fighters& reached) {
        return percent / static_cast<double>(reached.size());
    };
    const Fighters foes = targetsOf(skill, from, side(!from.isMine), m_dice);
    for (Fighter* foe : foes) {
        OneAttackTarget target = strike(from, *foe, share(foes), skill.attack_type, kept);
        const bool landed = target.crit_or_dodge.kind <= CritOrDodge::critical;
        if (landed && foe->isAlive())
            giveBuffs(from, *foe, skill.debuffs, ready.level, target.buff_side_effect);
        attack.attack_targets.push_back(std::move(target));
    }
    const Fighters friends = friendsOf(skill, from, side(from.isMine), m_dice);
    for (Fighter* each : friends) {
        OneAttackTarget target{.to_card_id = each->card.id};
        if (skill.attack_type == ATTACK_HEAL)
            target.life_changes.push_back(heal(*each, from.attack(ATTACK_MAGIC) * share(friends) / 100));
        giveBuffs(from, *each, skill.buffs, ready.level, target.buff_side_effect);
        attack.attack_targets.push_back(std::move(target));
    }
    note(std::move(attack), from);
}

void Fight::note(OneAttack attack, Fighter& from) {
    attack.from_card_id = from.card.id;
    m_round.attacks.push_back(std::move(attack));
    if (m_beaten.size() > 1)
        m_record.multi_kill.push_back({.dead_card_id = m_beaten.back(),
                                       .killer = from.card.id,
                                       .kill_count = static_cast<std::uint8_t>(m_beaten.size())});
    m_beaten.clear();
}

double Fight::force() const {
    // How many rounds have begun: the list has the finished rounds and round 0.
    const auto round = static_cast<int>(m_record.rounds.size());
    return kDamageFactor * (1 + kHarder * std::max(0, round - kLongFight));
}

OneAttackTarget Fight::strike(Fighter& from, Fighter& to, double percent, int attackType, double kept) {
    OneAttackTarget target{.to_card_id = to.card.id};
    if (roll() < 3 + from.sum(BUFF_BLIND)) {
        target.crit_or_dodge.kind = CritOrDodge::missed;
        return target;
    }
    if (roll() < 4 + to.sum(BUFF_NIMBLE)) {
        target.crit_or_dodge.kind = CritOrDodge::dodged;
        return target;
    }
    if (percent <= 0)
        return target;
    const double attack = from.attack(attackType);
    double damage = force() * attack * attack / (attack + to.defence(attackType) + 1) * percent / 100 *
                    std::uniform_real_distribution<double>(0.9, 1.1)(m_dice);
    const bool isCritical = roll() < 10 + from.sum(BUFF_KEEN);
    if (isCritical)
        damage *= 1.5;
    damage *= std::max(0.25, 1 - to.sum(BUFF_GUARD) / 100);
    const std::uint32_t before = to.life;
    const LifeChange change = hurt(to, damage, from);
    if (isCritical) {
        target.crit_or_dodge.kind = CritOrDodge::critical;
        target.crit_or_dodge.life_change = change;
    } else {
        target.life_changes.push_back(change);
    }

    const double lost = before - to.life;
    if (const double back = lost * (kept + from.sum(BUFF_DRAIN)) / 100;
        back >= 1 && from.life < from.card.life)
        target.life_changes.push_back(heal(from, back));
    if (const double pricked = std::min(lost * to.sum(BUFF_THORNS) / 100, from.life - 1.0); pricked >= 1) {
        from.life -= static_cast<std::uint32_t>(pricked);
        target.life_changes.push_back({.card_id = from.card.id,
                                       .current_life = from.life,
                                       .change_value = -static_cast<std::int32_t>(pricked)});
    }
    return target;
}

LifeChange Fight::hurt(Fighter& to, double damage, Fighter& by) {
    for (ActiveBuff& buff : to.buffs) {
        if (buff.id == BUFF_BARRIER) {
            const double taken = std::min(damage, buff.strength);
            buff.strength -= taken;
            damage -= taken;
        }
    }
    const auto lost = static_cast<std::uint32_t>(std::lround(std::min<double>(damage, to.life)));
    to.life -= lost;
    if (!to.isAlive()) {
        to.buffs.clear();
        m_beaten.push_back(to.card.id);
        m_record.kill_record.push_back({.dead_card_id = to.card.id,
                                        .killer = by.card.id,
                                        .killer_record = static_cast<std::uint8_t>(++by.kills)});
        const auto drop = std::ranges::find(m_setup.drops, to.card.id, &DeadDrop::drop_card_id);
        if (drop != m_setup.drops.end())
            m_record.drops.push_back(*drop);
    }
    return {.card_id = to.card.id,
            .current_life = to.life,
            .change_value = -static_cast<std::int32_t>(lost),
            .life_status = to.isAlive() ? LifeChange::alive : LifeChange::dead};
}

LifeChange Fight::heal(Fighter& to, double life) {
    const double most = to.card.life - to.life;
    const auto gained =
        static_cast<std::uint32_t>(std::min(life * std::max(0.0, 1 - to.sum(BUFF_CURSE) / 100), most));
    to.life += gained;
    return {
        .card_id = to.card.id, .current_life = to.life, .change_value = static_cast<std::int32_t>(gained)};
}

// Gives buffs by their chances. A new buff replaces a temporary buff of its kind.
void Fight::giveBuffs(const Fighter& from, Fighter& to, const std::vector<S_Buff>& buffs, int level,
                      std::vector<BuffEffect>& notes) {
    for (const S_Buff& buff : buffs) {
        const S_BuffLevelConfig* numbers = buff.GetBuffLevelConfig(level);
        if (!numbers || numbers->rounds <= 0 || roll() >= numbers->trigger)
            continue;
        if (const auto old = findPassing(to.buffs, buff.id); old != to.buffs.end()) {
            notes.push_back(clearing(to, *old));
            to.buffs.erase(old);
        }
        double strength = numbers->param;
        if (buff.id == BUFF_BURN || buff.id == BUFF_POISON || buff.id == BUFF_BLEED)
            strength *= std::max(from.attack(ATTACK_PLAIN), from.attack(ATTACK_MAGIC)) / 100;
        if (buff.id == BUFF_BARRIER)
            strength *= to.card.life / 100.0;
        to.buffs.push_back({++m_lastBuff, buff.id, numbers->rounds, strength});
        notes.push_back({.releaser_card_id = from.card.id,
                         .give_or_clear = 1,
                         .buff_uid = m_lastBuff,
                         .buff_config_id = static_cast<std::uint16_t>(buff.id),
                         .holder_card_id = to.card.id});
    }
}

BuffEffect Fight::clearing(const Fighter& holder, const ActiveBuff& buff) {
    return {.buff_uid = buff.uid,
            .buff_config_id = static_cast<std::uint16_t>(buff.id),
            .holder_card_id = holder.card.id};
}

}  // namespace

void rate(BattleResult& result, bool won) {
    const int fallen = result.total_fall;
    result.battle_star = static_cast<std::uint8_t>(!won ? 0 : fallen == 0 ? 3 : fallen == 1 ? 2 : 1);
    result.total_point = static_cast<std::uint32_t>(1000 * result.battle_star +
                                                    20 * std::max(0, kMostRounds - result.total_round));
}

BattleProgress fight(const BattleSetup& setup, std::uint64_t seed) {
    return Fight(setup, seed).run();
}
