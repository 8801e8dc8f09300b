// The tower, its ranking, and the teams of ranked players.
#include "Classes/core/GameSceneManager.h"
#include "Classes/core/state/PveState.h"
#include "Classes/core/state/PvpState.h"
#include "Classes/core/state/TowerState.h"
#include "Classes/screens/pve/BabelTowerAutoBox.h"
#include "Classes/ui/TopPlayerInfo.h"
#include "tests/support/fingers.h"
#include "tests/support/pictures.h"
#include "tests/support/sample_player.h"

namespace {

// Shows the tower at different heights, the ranking and the team of a ranked player. The
// preparations fill the states that the scenes read: stand sets the finished battles and the
// guards, and lookAt sets the ranking and the place in it. Everything that a server would tell
// comes afterwards through the functions that begin with hear, which pass a reply to the open
// screen. hearBattle is the exception, as it also finds the result box in the scene and fills it
// directly.
constexpr const char* kLongName = "Night Queen of Emberhold";

void stand(int climbed, const char* name = "Emberhand") {
    becomeSamplePlayer();
    g_my_player_info.name = name;
    // The guards are appended below, so the list must be emptied first or it would grow with every
    // picture.
    towerState() = {};
    pveState().finishedBattles.clear();
    // For a climb of 8, the battles from kFirstBattle to kFirstBattle + 7 count as finished. With
    // 0 nothing is finished.
    for (int floor = 0; floor < climbed; ++floor)
        pveState().finishedBattles.insert(TowerState::kFirstBattle + floor);
    constexpr std::uint32_t kGuards[] = {212029, 211011, 212012, 213013, 213024, 221016, 212015};
    // Guards are set for the whole tower, whatever the climb, and repeat after seven floors.
    for (std::uint32_t floor = 0; floor < TowerState::kFloors; ++floor)
        towerState().m_floorMonster.push_back(
            {.battleId = TowerState::kFirstBattle + floor, .cardConfigId = kGuards[floor % 7]});
}

void hearInfo() {
    ResponseDeadModeInfo info{.resetsLeft = 2, .resetsAllowed = 3, .resetPrice = 16, .autoVipLevel = 3};
    hear([&info](IEventObserver& screen) { screen.OnGetBabelTowerInfoCallBack(info); });
}

void hearBattle(bool isWon, std::vector<EquipData> equips, std::vector<ItemData> items) {
    // The screen hears the general information first, as it would before a battle.
    hearInfo();
    BattleProgress record;
    record.result.winner_id = isWon ? 1001 : 0;
    record.result.attr_update = {.exp = 1240, .gold = 830};
    record.result.new_equips = std::move(equips);
    record.result.item_update.items = std::move(items);
    // Searches the whole scene, because the test has no pointer to the box. The box is made
    // visible here, since no battle was fought that would open it.
    sight::visit(*engine::director().runningScene(), [&record](engine::Node& node) {
        for (const auto& child : node.children())
            if (auto* const box = dynamic_cast<BabelTowerAutoBox*>(child.get())) {
                box->setVisible(true);
                box->setContent(8, record);
            }
    });
}

std::vector<EquipData> someEquips(std::size_t count) {
    std::vector<EquipData> equips;
    // Takes pieces in the order of the config. If the config has fewer than `count`, the result is
    // shorter.
    for (const auto& [id, config] : EquipConfig::GetInstance()->GetAllEquipConfig())
        if (equips.size() < count)
            equips.push_back({.configId = static_cast<std::uint32_t>(id)});
    return equips;
}

void hearRanking(std::uint32_t players, const char* name) {
    constexpr std::int32_t kLeaders[] = {153048, 141047, 152036, 143034, 121014, 122051};
    // Without players, the player's own rank and best floor are 0 as well.
    AckTowerRank reply{.rank = players == 0 ? 0 : 37u, .bestFloor = players == 0 ? 0 : 48u};
    // The second of every three players gets `name`. Player 1 has level 100 and floor 99, and
    // player 99 has level 51 and floor 1. The floor is 100 - i in unsigned numbers, so keep to a
    // hundred players.
    for (std::uint32_t i = 0; i < players; ++i)
        reply.players.push_back({.playerId = 100 + i,
                                 .name = i % 3 == 1 ? name : "Emberhand",
                                 .level = 100 - i / 2,
                                 .leadConfigId = kLeaders[i % 6],
                                 .floor = 100 - i,
                                 .leadGrade = 1 + i % 4});
    hear([&reply](IEventObserver& screen) { screen.OnGetBabelTowerTop100Callback(reply); });
    for (int i = 0; i < 40; ++i)  // until the rows are there
        fingers::frame();
}

// Prepares the page with the team of the player at this place in a ranking of a hundred.
void lookAt(std::size_t place) {
    becomeSamplePlayer();
    // The hundred places hold the same player id, 7, so `place` must be below 100 but doesn't
    // change whose team is asked for.
    pvpState().rankedPlayers.assign(100, 7);
    pvpState().rankedPlace = place;
}

void hearTeam(ResPVPFormat reply, std::size_t members) {
    constexpr std::uint32_t kTeam[] = {121014, 153048, 143034, 122051, 152036};
    constexpr std::size_t kSlots[] = {3, 7, 5, 0, 2};
    // Makes the nine places first, as the loop writes to them by index. Places that it doesn't
    // reach stay 0.
    reply.formation.resize(9);
    for (std::uint32_t i = 0; i < members; ++i) {
        // A place holds the id of its card, counted from 1. With two members, place 3 holds card 1
        // and place 7 holds card 2. Both tables have five entries, so `members` can be 5 at most.
        reply.formation[kSlots[i]] = i + 1;
        reply.cards.push_back(sampleCard(i + 1, kTeam[i], i == 1 ? 102 : 64 - i, 1 + i % 4));
    }
    hear([&reply](IEventObserver& screen) { screen.OnAckTop100PlayerInfoCallback(reply); });
}

const Pictures kTower{
    "tower",
    {{"usual", SCENE_TOWER, [] { stand(8); }, 1, hearInfo},
     {"entrance", SCENE_TOWER,
      [] {
          stand(8);
          // Leaves for the map during the preparation, so that the tower is entered from there. No
          // information is sent in this picture.
          JumpScene(SCENE_MAP);
      }},
     {"foot", SCENE_TOWER, [] { stand(0); }, 1, hearInfo},
     {"last_floor", SCENE_TOWER, [] { stand(99, kLongName); }, 1, hearInfo},
     {"top", SCENE_TOWER, [] { stand(100); }, 1.5f, hearInfo},
     {"won", SCENE_TOWER, [] { stand(8); }, 1,
      [] { hearBattle(true, someEquips(2), {{.itemId = 58, .count = 1}}); }},
     {"lost", SCENE_TOWER, [] { stand(9); }, 1, [] { hearBattle(false, {}, {}); }},
     {"won_much", SCENE_TOWER, [] { stand(31); }, 1,
      [] {
          hearBattle(true, someEquips(9), {{.itemId = 58, .count = 1}, {.itemId = 40, .count = 3}});
      }},
     {"reset", SCENE_TOWER, [] { stand(8); }, 1,
      [] {
          // The information has to arrive before the tap, because it tells the screen how many
          // resets are left.
          hearInfo();
          tapButton("Begin again");
      }},
     {"bag_full", SCENE_TOWER,
      [] {
          stand(8);
          // Without room in the bag, the sample player's gear is already too much when the tap
          // comes.
          g_my_player_info.equipBagSize = 0;
      },
      1,
      [] {
          hearInfo();
          fingers::tap(engine::Point{488, 600});
      }}}};

const Pictures kRanking{
    "tower_ranking",
    {{"usual", SCENE_TOWER_RANKING, [] { stand(8); }, 1, [] { hearRanking(100, "Windrunner"); }},
     {"long_names", SCENE_TOWER_RANKING, [] { stand(8, kLongName); }, 1, [] { hearRanking(12, kLongName); }},
     {"empty", SCENE_TOWER_RANKING, [] { stand(0); }, 1, [] { hearRanking(0, ""); }}}};

const Pictures kTeams{
    "top_team",
    {{"first", SCENE_TOP_PLAYER_INFO, [] { lookAt(0); }, 1,
      [] { hearTeam({.name = "Night Queen", .rankValue = 9840, .power = 12'840}, 5); }},
     {"last", SCENE_TOP_PLAYER_INFO, [] { lookAt(99); }, 1,
      [] {
          hearTeam({.name = "永恒之火守护者联盟", .rank = 99, .rankValue = 12'840'600, .power = 98'405'100},
                   2);
      }},
     {"asked", SCENE_TOP_PLAYER_INFO, [] { lookAt(5); }}}};

}  // namespace
