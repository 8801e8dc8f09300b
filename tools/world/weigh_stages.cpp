// Measures for each battle how strong its monsters may be so that three green heroes of their level win every
// second time, and writes the numbers to tools/world/weights.json. Run it in the project's folder after a
// change to monsters, skills or the line-ups of stages, then run make.py, which computes the difficulty of
// all battles from them.
#include <algorithm>
#include <cmath>
#include <map>

#include "engine/base/files.h"
#include "engine/base/random.h"
#include "engine/base/text_format.h"
#include "localserver/Monsters.h"
#include "localserver/World.h"
#include "share/include/BattleConfigClient.h"
#include "share/include/CardConfig.h"

namespace {

// A random team of green heroes of the stage's level: as many as players usually have there, but together as
// strong as three.
std::vector<Combatant> anyTeam(const S_BattleConfig& stage) {
    static const std::vector<int> kinds = [] {
        std::vector<int> green = CardConfig::GetInstance()->GetAllID();
        std::erase_if(green, [](int id) { return id / 10000 != 12; });
        std::ranges::sort(green);
        return green;
    }();
    const int level = stage.waves.back().front().level;
    const auto size = engine::randomInteger(level < 8    ? 2
                                            : level < 25 ? 3
                                                         : 4,
                                            level < 8    ? 3
                                            : level < 25 ? 4
                                                         : 5);
    std::vector<Combatant> team(9);
    for (const std::size_t slot : {0, 2, 7, 3, 5}) {
        if (std::ranges::count_if(team, [](const Combatant& one) { return one.card.id != 0; }) == size)
            break;
        const int kind = kinds[static_cast<std::size_t>(engine::randomInteger(0, std::ssize(kinds) - 1))];
        team[slot] = {.card = {.id = static_cast<std::uint32_t>(slot) + 1,
                               .configId = static_cast<std::uint32_t>(kind),
                               .quality = 2,
                               .star = 1,
                               .level = static_cast<std::uint32_t>(level)},
                      .strength = 3.0 / static_cast<double>(size)};
    }
    return team;
}

bool isWon(const S_BattleConfig& stage, double strength, std::uint64_t seed) {
    const std::vector<Combatant> team = anyTeam(stage);
    for (std::uint32_t wave = 0; wave < stage.waves.size(); ++wave) {
        BattleSetup setup{.mine = team};
        addMonsters(setup, stage, wave);
        for (Combatant& one : setup.theirs)
            one.strength = strength;
        if (fight(setup, 100 * seed + wave).result.winner_id != setup.playerId)
            return false;
    }
    return true;
}

// Searches the monsters' strength at which the team wins every second time: raises it after a victory and
// lowers it after a defeat, in ever smaller steps.
double weigh(const S_BattleConfig& stage) {
    constexpr int kFights = 3000;
    double strength = 0.4, sum = 0;
    for (int i = 0; i < kFights; ++i) {
        const double step = 0.3 / (1 + i / 20.0);
        strength *= std::exp(isWon(stage, strength, static_cast<std::uint64_t>(i)) ? step : -step);
        if (i >= kFights / 2)
            sum += strength;
    }
    return sum / (kFights / 2);
}

}  // namespace

int main() {
    engine::seedRandom(1);
    World world("assets/config/");
    const TableSet::Use tables(world.tables);
    std::map<int, long> weights;
    const BattleConfigClient& maps = *BattleConfigClient::GetInstance();
    for (const int map : maps.getMapIdList())
        for (const auto& [fieldId, field] : maps.getMapConfig(map)->fields)
            for (const auto& [id, row] : field.battles)
                weights[id] = std::lround(1000 * weigh(*BattleConfig::GetInstance()->FindBattle(id)));
    std::string text;
    for (const auto& [id, weight] : weights)
        text += engine::formatText("%s\"%d\": %d", text.empty() ? "{" : ",\n ", id, weight);
    return engine::writeFile("tools/world/weights.json", text + "}\n") ? 0 : 1;
}
