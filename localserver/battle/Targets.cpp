// Chooses the targets of attacks and skills.
#include "localserver/battle/Targets.h"

#include <algorithm>
#include <cstdlib>

namespace {

// Picks whom an attack or a skill reaches. `foesInSight` filters and sorts the foes, and
// `targetsOf` relies on that order: the front is the nearest foe, the back stands in the rearmost
// row. `friendsOf` does the same job for the own team, but ignores stealth. The lists hold
// pointers to the caller's fighters, which must outlive them. Chance comes only from the `Dice`
// passed in, so adding, dropping or reordering a draw changes the rest of a battle with the same
// seed.
constexpr int kFixedArea = 1, kShape = 2;  // skill types

// Shuffles its own copy, so the caller's order survives. A count below 1 gives one fighter, a
// count above the size gives all of them.
Fighters someOf(Fighters from, int count, Dice& dice) {
    std::ranges::shuffle(from, dice);
    from.resize(std::min(from.size(), static_cast<std::size_t>(std::max(count, 1))));
    return from;
}

// Compares life in points, not as a share of full life. The list must not be empty; on a tie the
// first one wins, which is the nearest.
Fighter* weakestOf(const Fighters& from) {
    return *std::ranges::min_element(from, {}, &Fighter::life);
}

// Returns all fighters with at least 80 % of the highest attack. A skill against the strongest foe hits one
// of them. If it always hit the strongest, a little training could draw all these skills to one hero, and so
// weaken his team.
Fighters strongOnesOf(Fighters from) {
    constexpr double kNearly = 0.8;
    const auto attack = [](const Fighter* one) {
        return std::max(one->attack(ATTACK_PLAIN), one->attack(ATTACK_MAGIC));
    };
    // The limit is fixed before anyone is removed. Attacks of 100, 85 and 70 give a limit of 80,
    // so the first two stay. The list must not be empty.
    const double least = kNearly * attack(*std::ranges::max_element(from, {}, attack));
    std::erase_if(from, [&](const Fighter* one) { return attack(one) < least; });
    return from;
}

// Cells are offsets from `origin`; with {0, 0} they are places on the grid itself. With the origin
// at row 1, column 1, the cell {1, 0} hits row 2, column 1.
Fighters standingOn(const Fighters& from, const std::vector<S_BattleGrid>& cells, S_BattleGrid origin) {
    Fighters found;
    for (Fighter* each : from) {
        const S_BattleGrid place{each->row() - origin.row, each->column() - origin.col};
        if (std::ranges::find(cells, place) != cells.end())
            found.push_back(each);
    }
    return found;
}

}  // namespace

Fighters foesInSight(const Fighter& from, const Fighters& foes) {
    Fighters seen;
    std::ranges::copy_if(foes, std::back_inserter(seen),
                         [](const Fighter* foe) { return foe->isAlive() && !foe->has(BUFF_STEALTH); });
    if (seen.empty())  // an attack needs a target
        std::ranges::copy_if(foes, std::back_inserter(seen), &Fighter::isAlive);
    // Columns differ by at most 2, so the factor 3 makes a nearer row always win. Seen from column
    // 0, slot 2 scores 2 and slot 3 scores 3. Equal scores keep the order of `foes`.
    std::ranges::stable_sort(seen, {}, [&](const Fighter* foe) {
        return 3 * foe->row() + std::abs(foe->column() - from.column());
    });
    return seen;
}

Fighters targetsOf(const S_SkillConfig& skill, const Fighter& from, const Fighters& foes, Dice& dice) {
    const Fighters seen = foesInSight(from, foes);
    // Past this check `seen` has at least one foe, which `front`, `back` and the helpers need.
    if (seen.empty() || skill.target_type == TARGET_NONE)
        return {};
    if (skill.type == kFixedArea || skill.type == kShape) {
        const S_BattleGrid nearest{seen.front()->row(), seen.front()->column()};
        const Fighters hit = skill.type == kShape ? standingOn(seen, skill.shape, nearest)
                                                  : standingOn(seen, skill.fixed_area, {0, 0});
        // If nobody stands in the area, the skill still hits the nearest foe.
        return hit.empty() ? Fighters{seen.front()} : hit;
    }
    switch (skill.target_type) {
        case TARGET_RANDOM:
            return someOf(seen, skill.target_rand_count, dice);
        case TARGET_ALL:
            return seen;
        case TARGET_WEAKEST:
            return {weakestOf(seen)};
        case TARGET_STRONGEST:
            return someOf(strongOnesOf(seen), 1, dice);
        case TARGET_BACK: {
            const int rearmost = seen.back()->row();
            // The first match in the rearmost row is the one closest to the attacker's column.
            return {*std::ranges::find(seen, rearmost, &Fighter::row)};
        }
        default:
            return {seen.front()};
    }
}

Fighters friendsOf(const S_SkillConfig& skill, Fighter& from, const Fighters& friends, Dice& dice) {
    Fighters living;
    std::ranges::copy_if(friends, std::back_inserter(living), &Fighter::isAlive);
    switch (skill.self_target_type) {
        case SELF_TARGET_SELF:
            return {&from};
        case SELF_TARGET_RANDOM:
            return someOf(living, skill.self_target_rand_count, dice);
        case SELF_TARGET_ALL:
            return living;
        case SELF_TARGET_WEAKEST: {
            // Compares shares of full life: 80 of 400 is weaker than 50 of 100. Without the cast,
            // integer division would make every wounded friend 0. At least one friend must be
            // alive.
            return {*std::ranges::min_element(living, {}, [](const Fighter* each) {
                return static_cast<double>(each->life) / each->card.life;
            })};
        }
        default:
            return {};
    }
}
