// Computes the battles that the tutorial shows and writes them into assets/battle_file. Run it in the
// project's folder after a change to heroes, skills or battle records.
#include <algorithm>
#include <cstdio>
#include <filesystem>
#include <functional>

#include "engine/base/files.h"
#include "localserver/battle/Fight.h"
#include "share/include/AllTables.h"
#include "share/include/CardConfig.h"
#include "share/include/SkillConfig.h"

namespace {

constexpr std::uint32_t kMine = 100, kTheirs = 200;  // a card's id is its team's number plus its slot
constexpr int kBigSkill = 4;

struct Place {
    std::size_t slot;
    int kind;
    std::uint32_t level;
    std::uint32_t star = 1;
    double strength = 1;
};

std::vector<Combatant> team(std::uint32_t firstId, const std::vector<Place>& places) {
    std::vector<Combatant> team(9);
    for (const Place& place : places)
        team[place.slot] = {.card = {.id = firstId + static_cast<std::uint32_t>(place.slot),
                                     .configId = static_cast<std::uint32_t>(place.kind),
                                     .quality = static_cast<std::uint32_t>(
                                         CardConfig::GetInstance()->getCardQuality(place.kind)),
                                     .star = place.star,
                                     .level = place.level},
                            .strength = place.strength};
    return team;
}

// Counts the big skills that the player's side uses in the first round.
std::ptrdiff_t openingSkills(const BattleProgress& battle) {
    return std::ranges::count_if(battle.rounds[1].attacks, [](const OneAttack& attack) {
        const S_SkillConfig* skill = SkillConfig::GetInstance()->FindSkill(attack.skill_config_id);
        return attack.from_card_id < kTheirs && skill && skill->type == kBigSkill;
    });
}

// Tries seeds until a battle goes as the story demands (`isAsTold`), and writes it.
bool write(const std::string& file, const BattleSetup& setup,
           const std::function<bool(const BattleProgress&)>& isAsTold) {
    for (std::uint64_t seed = 1; seed <= 10000; ++seed) {
        const BattleProgress battle = fight(setup, seed);
        if (!isAsTold(battle))
            continue;
        WriteStream stream;
        battle.Store(stream);
        std::printf("%s: %zu rounds, %zu bytes\n", file.c_str(), battle.rounds.size() - 1, stream.GetLen());
        return engine::writeFile("assets/battle_file/" + file, stream.bytes());
    }
    std::printf("%s: no battle goes like that\n", file.c_str());
    return false;
}

}  // namespace

int main() {
    engine::setAssetFolders({"assets/"});
    engine::setSearchPaths({"config/"});
    loadAllTables();
    std::filesystem::create_directories("assets/battle_file");

    // The lost battle that the opening story tells of.
    const BattleSetup longNight{
        .mine = team(kMine, {{0, 151014, 75, 3}, {2, 152036, 75, 3}, {7, 153076, 75, 3}}),
        .theirs = team(kTheirs, {{0, 231022, 70, 1, 0.65},
                                 {2, 231026, 70, 1, 0.65},
                                 {3, 233027, 70, 1, 0.65},
                                 {5, 233025, 70, 1, 0.65},
                                 {7, 951506, 80, 1, 1.1}}),
        .bosses = {{.card_id = kTheirs + 7, .card_config_id = 951506}},
        .battleId = 10100101,
        .firstRound = 4};
    bool good = write("tutorial_4_4_1.wv", longNight, [](const BattleProgress& battle) {
        return battle.result.winner_id == 0 && battle.rounds.size() > 5 && openingSkills(battle) >= 2 &&
               battle.kill_record.size() == 7;  // three heroes and four of five enemies have fallen
    });
    // The first stage, once with each hero of `kStarters` (Classes/core/Starters.h) as leader.
    for (const int leader : {121014, 121200, 122036, 122201, 123076}) {
        const BattleSetup stage{
            .mine = team(kMine, {{3, leader, 5, 3}}),
            .theirs = team(kTheirs, {{0, 211028, 1, 1, 0.4}, {2, 212029, 1, 1, 0.4}, {7, 211028, 2, 1, 0.5}}),
            .drops = {{.drop_card_id = kTheirs + 7,
                       .card_drops = {{.drop_type = 2, .drop_count = 60},
                                      {.drop_type = 0, .drop_item = 211028, .drop_count = 1}}}},
            .battleId = 10100101};
        good &= write("tutorial_" + std::to_string(leader) + "_4_10_1.wv", stage,
                      [](const BattleProgress& battle) {
                          return battle.result.battle_star == 3 && battle.rounds.size() >= 4 &&
                                 battle.rounds.size() <= 6;
                      });
    }
    return good ? 0 : 1;
}
