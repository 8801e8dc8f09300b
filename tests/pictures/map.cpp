// The map, the stages of its places, and the advice after a defeat.
#include "Classes/core/state/BattleState.h"
#include "Classes/core/state/PveState.h"
#include "engine/base/clock.h"
#include "share/include/PlayerLevelConfig.h"
#include "tests/support/fingers.h"
#include "tests/support/pictures.h"
#include "tests/support/sample_player.h"

namespace {

// Builds chosen states of the story and lists the pictures to take of the map and the stage lists.
// Each setup starts with reach, which makes the sample player, replaces the PveState and marks
// stages as won; further calls then pick the map page, the opened place or another level. That
// order matters, because reach overwrites both the level and the whole PveState. Some entries
// carry a second function with taps or swipes for the opened screen.
constexpr int kLands = 6, kPlaces = 6, kStages = 5;

// Places are counted on across the lands, so the first place of land 2 is number 7 and stageOf(2,
// 1, 1) gives 10200701. Ids grow by land, then place, then stage as long as the stage stays below
// 100, and reach relies on that order.
int stageOf(int land, int place, int stage) {
    return (100 + land) * 100'000 + ((land - 1) * kPlaces + place) * 100 + stage;
}

// Sets the experience along with the level, so that the two agree.
void setLevel(int level) {
    g_my_player_info.level = level;
    g_my_player_info.exp = PlayerLevelConfig::GetInstance()->LevelToExp(level);
}

// All stages up to this one are won, those of the first `mastered` places with all stars.
void reach(int land, int place, int stage, int mastered = 2) {
    becomeSamplePlayer();
    setLevel(30);  // no new feature opens at this level
    // Nothing from an earlier picture may remain. The map page, the map type and the selected
    // field are lost here too, so set them after reach.
    PveState& pve = pveState() = {};
    // Stage 0 means that nothing in this place is won: reach(1, 1, 0) gives 10100100, just below
    // the first stage 10100101, so no stage at all counts as won.
    const int last = stageOf(land, place, stage);
    for (int l = 1; l <= kLands; ++l)
        for (int p = 1; p <= kPlaces; ++p)
            for (int s = 1; s <= kStages; ++s)
                if (const int id = stageOf(l, p, s); id <= last) {
                    pve.finishedBattles.insert(id);
                    // The place number runs across the lands, as in stageOf. Beyond the mastered
                    // places, stages 1 to 5 get 2, 3, 1, 2 and 3 stars, so every star count
                    // appears.
                    pve.stars[id] = (l - 1) * kPlaces + p <= mastered ? 3 : 1 + s % 3;
                    pve.battleCounts[id] = s == 2 ? 12 : s;
                }
}

void openLand(int land, int place, int stage) {
    // For land 2 this masters 8 places: the six of land 1 and the first two of land 2. The other
    // four places of the land keep mixed stars.
    reach(land, place, stage, land * kPlaces - 4);
    // Pages count from 0, lands from 1.
    pveState().mapPages[kOrdinaryMaps] = land - 1;
}

// Shows the events' map on a Saturday afternoon: some events are open, others open later that day or in the
// days after it.
void showEvents() {
    reach(2, 1, 1);
    pveState().mapType = kActivityMaps;
    engine::holdClock(engine::steadySeconds(), 1'400'345'600);
}

void openPlace(int land, int place, int type = kNormalStages) {
    // Uses the same numbers as stageOf, so land 4, place 5 selects 104 and 23.
    pveState().selectField(100 + land, (land - 1) * kPlaces + place);
    pveState().battleType = type;
}

void showEventStages() {
    reach(2, 1, 1);
    pveState().selectField(301, 41);
    pveState().battleType = kActivityStages;
}

void tapRow(int row) {
    // Rows count from 0: row 0 is tapped at y 861, row 1 at 703.
    fingers::tap(engine::Point{500, 861 - 158 * static_cast<float>(row)});
}

// The page opens with random advice: swipes back to the first, then on to the wanted one.
PictureState advice(int page) {
    return {"advice_" + std::to_string(page), SCENE_BATTLE_MENU,
            [] {
                reach(1, 3, 2);
                openPlace(1, 3);
                // Has to follow reach, which sets level 30.
                setLevel(12);
                battleState().isLosed = true;
            },
            1,
            [page] {
                // Four swipes back are enough from any of the five pages. Page 3 then takes two
                // swipes on, page 1 none.
                for (int i = 0; i < 4; ++i)
                    fingers::drag({200, 700}, {400, 700});
                for (int i = 1; i < page; ++i)
                    fingers::drag({400, 700}, {200, 700});
            }};
}

const Pictures kMap{"map",
                    {{"new", SCENE_MAP, [] { reach(1, 1, 0); }, 2},
                     {"wild", SCENE_MAP, [] { reach(1, 4, 2); }, 2},
                     {"wild_won", SCENE_MAP, [] { reach(1, 6, 5); }},
                     {"hearth", SCENE_MAP, [] { openLand(2, 6, 5); }},
                     {"tide", SCENE_MAP, [] { openLand(3, 6, 5); }},
                     {"star", SCENE_MAP, [] { openLand(4, 6, 5); }},
                     {"dusk", SCENE_MAP, [] { openLand(5, 6, 5); }},
                     {"gloom", SCENE_MAP, [] { openLand(6, 6, 5); }},
                     {"events", SCENE_MAP, showEvents}}};

const Pictures kStageLists{"stages",
                           {{"new", SCENE_BATTLE_MENU,
                             [] {
                                 reach(1, 1, 0);
                                 openPlace(1, 1);
                             }},
                            {"under_way", SCENE_BATTLE_MENU,
                             [] {
                                 reach(4, 5, 3);
                                 openPlace(4, 5);
                             }},
                            {"won", SCENE_BATTLE_MENU,
                             [] {
                                 // Progress stands in place 4, so the opened place 3 is won
                                 // completely, but with mixed stars as it is not among the two
                                 // mastered ones.
                                 reach(1, 4, 2);
                                 openPlace(1, 3);
                             }},
                            {"reward", SCENE_BATTLE_MENU,
                             [] {
                                 // Place 2 is mastered, so all five of its stages have three
                                 // stars.
                                 reach(1, 4, 2);
                                 openPlace(1, 2);
                             }},
                            {"elite", SCENE_BATTLE_MENU,
                             [] {
                                 reach(4, 6, 2);
                                 openPlace(4, 5, kEliteStages);
                                 // reach only knows stages 1 to 5, so the elite stages 11 and 12
                                 // are added by hand. They use the same id scheme: stage 11 here
                                 // is 10402311.
                                 pveState().finishedBattles.insert({stageOf(4, 5, 11), stageOf(4, 5, 12)});
                                 pveState().stars[stageOf(4, 5, 11)] = 3;
                                 pveState().stars[stageOf(4, 5, 12)] = 1;
                                 pveState().battleCounts[stageOf(4, 5, 11)] = 9;
                             }},
                            {"elite_none", SCENE_BATTLE_MENU,
                             [] {
                                 reach(1, 1, 2);
                                 openPlace(1, 1, kEliteStages);
                             }},
                            {"events", SCENE_BATTLE_MENU, showEventStages},
                            {"reset", SCENE_BATTLE_MENU,
                             [] {
                                 reach(1, 4, 2);
                                 openPlace(1, 4);
                             },
                             1, [] { tapRow(1); }},
                            {"no_power", SCENE_BATTLE_MENU,
                             [] {
                                 reach(1, 4, 2);
                                 openPlace(1, 4);
                                 CountDown::GetInstance()->up_server_time(0, 0, 2, true);
                             },
                             1, [] { tapRow(0); }},
                            {"story", SCENE_BATTLE_MENU,
                             [] {
                                 reach(1, 1, 0);
                                 openPlace(1, 1);
                             },
                             1, [] { tapRow(0); }},
                            {"unlock", SCENE_BATTLE_MENU,
                             [] {
                                 reach(2, 1, 2);
                                 openPlace(2, 1);
                                 // At the level 30 set by reach no new feature opens, so the level
                                 // is lowered afterwards.
                                 setLevel(18);
                             }},
                            advice(1),
                            advice(2),
                            advice(3),
                            advice(4),
                            advice(5)}};

}  // namespace
