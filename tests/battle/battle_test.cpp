// The requests that start a battle, and the state and the log that a battle's record leaves.
#include "Classes/battle/Battle.h"
#include "Classes/core/state/CampWarState.h"
#include "Classes/core/state/PvpState.h"

#include <gtest/gtest.h>

#include <filesystem>

#include "Classes/battle/BattleRewards.h"
#include "Classes/core/names.h"
#include "Classes/net/SocketClient.h"
#include "Classes/net/records/PveMessages.h"
#include "share/include/LocalLog.h"
#include "tests/support/own_files.h"
#include "tests/support/peer.h"

namespace {

const std::vector<std::uint32_t> kFormation{1, 0, 3, 4, 0, 6, 0, 8, 0};

struct BattleTest : testing::Test {
    BattleTest() {
        useTestFolders();
        ResetBattle();
        std::ranges::copy(kFormation, g_my_battle_array.begin());
    }
    ~BattleTest() override {
        ResetBattle();
        in_battle_enemy_card_data_manager.Clean();
    }
    static BattleCardData cardOf(std::uint32_t id) { return {.card_data = {.id = id, .configId = 7}}; }
};

struct BattleRequestTest : BattleTest {
    Peer peer;
    const Ref<Layer> screen = create<Layer>();
    BattleRequestTest() {
        SocketClient::GetInstance()->setKeys(kKeys);
        EXPECT_TRUE(SocketClient::GetInstance()->changeTo("127.0.0.1", peer.port));
        peer.accept();
    }
    ~BattleRequestTest() override {
        SocketClient::ReleaseInstance();
        g_ancient_battle_info = nullptr;
        g_ancient_attack_tower = 3;
        my_card_data_manager.Clean();
    }
    template <class R>
    void expectNext(e_command command, const R& expected) {
        const auto [received, body] = peer.receive();
        EXPECT_EQ(received, command);
        R record;
        ReadStream stream(body);
        EXPECT_TRUE(record.Restore(stream));
        EXPECT_TRUE(record == expected);
    }
};

}  // namespace

TEST_F(BattleRequestTest, EachKindOfBattleSendsTheFormation) {
    g_battle_friend.leaderCard.id = 77;
    BeginBattle(*screen, 12, 1, {});
    expectNext(e_command::startBattle,
               StartBattle{.battleId = 12, .wave = 1, .formation = kFormation, .helperCardId = 77});
    g_pvp_enemy_id = 5;
    g_pvp_revenge_time_ago = 60;
    const StartPvpBattle pvp{.enemyId = 5, .formation = kFormation};
    BeginPVPBattle(*screen, {});
    expectNext(e_command::startPvpBattle, pvp);
    BeginPVPRevenge(*screen, {});
    expectNext(e_command::startRevenge, ReqRevengeBattle{.battle = pvp, .timeAgo = 60});
    BeginFriendBattle(*screen, {});
    expectNext(e_command::startFriendBattle, pvp);
    BeginNoFriendBattle(*screen, {});
    expectNext(e_command::startStrangerBattle, pvp);
    g_select_LBS_player.targetId = 9;
    g_select_LBS_player.kind = 1;
    BeginLBSPVEBattle(*screen, {});
    expectNext(e_command::startNearbyBattle, ReqLBSBattle{.kind = 1, .targetId = 9, .formation = kFormation});
}

TEST_F(BattleRequestTest, TheCampWarNeedsATowerAndExistingCards) {
    my_card_data_manager.AddByID(1, {.id = 1});
    g_ancient_battle_info = std::make_unique<AncientRuinsBattleInfo>();
    OneTeam& team = g_ancient_battle_info->team;
    team.members = {{.cardId = 1, .equips = {.equipIds = {5}}},
                    {.cardId = 2, .equips = {.equipIds = {6, 7}}}};
    BeginAncientRuinsBattle(*screen, {});  // no tower is chosen: sends nothing
    g_ancient_attack_tower = 2;
    BeginAncientRuinsBattle(*screen, {});
    AncientAttack attack{.targetId = 2, .team = team};
    attack.team.members[1] = {.cardId = 0, .equips = {.equipIds = {0, 0}}};
    expectNext(e_command::attackInCampWar, attack);
    EXPECT_EQ(team.members[1].cardId, 2u) << "missing cards are removed only from the copy that is sent";
}

TEST_F(BattleTest, TheMostKillsAreReadFromTheLastRecord) {
    EXPECT_EQ(mostKills({.kill_record = {{.killer_record = 3}, {.killer_record = 2}}}), 2);
    EXPECT_EQ(mostKills({}), 0);
}

TEST_F(BattleTest, ARecordFillsTheFieldAndTheLookUps) {
    BattleProgress record{.enemy_team_cards = {cardOf(20), cardOf(0), cardOf(22)},
                          .drops = {{.drop_card_id = 20}, {.drop_card_id = 20, .card_drops = {{}}}},
                          .kill_record = {{.dead_card_id = 20, .killer = 1}},
                          .multi_kill = {{.dead_card_id = 22, .killer = 3}},
                          .result = {.dead_card_ids = {3}},
                          .error_code = 8};
    record.enemy_team_cards.resize(12, cardOf(99));  // more cards than slots
    g_my_card_has_dead = {1};
    EXPECT_EQ(EndBattle(record), 8u);
    EXPECT_TRUE(g_battle_info == record);
    EXPECT_EQ(g_in_battle_enemy_battle_array, (FormationIds{20, 0, 22, 99, 99, 99, 99, 99, 99}));
    EXPECT_NE(in_battle_enemy_card_data_manager.GetByID(22), nullptr);
    EXPECT_EQ(in_battle_enemy_card_data_manager.GetByID(0), nullptr);
    EXPECT_EQ(g_battle_dead_drops.at(20).card_drops.size(), 1u)
        << "of two drops for a card, the later one counts";
    EXPECT_EQ(g_kill_record_array.at(20).killer, 1u);
    EXPECT_EQ(g_multi_kill_array.at(22).killer, 3u);
    EXPECT_EQ(Get_Real_Battle_Array(), (FormationIds{1, 0, 0, 4, 0, 6, 0, 8, 0}));

    // A battle between players adds to the list of dead cards; a stage battle replaces the list.
    record.result.dead_card_ids = {4};
    EndPVPBattle(record);
    EXPECT_EQ(g_my_card_has_dead, (std::set<std::uint32_t>{3, 4}));
    EndPVPBattle({});  // an empty record must not crash

    g_battle_speedup_ratio = 3;
    ResetBattle();
    EXPECT_EQ(g_battle_speedup_ratio, 2);
    EXPECT_EQ(Get_Real_Battle_Array(), FormationIds{});
}

TEST_F(BattleTest, StageBattlesAreLoggedWhereTheFolderExists) {
    const std::string path = testing::TempDir() + "Documents/q9_battle_info.txt";
    flushLocalLogs();  // the log of an earlier test may still be written
    std::filesystem::remove(path);
    const OneAttackTarget target{.to_card_id = 20, .life_changes = {{.card_id = 20, .current_life = 5}}};
    EndBattle(
        {.enemy_user_id = 4,
         .enemy_team_cards = {cardOf(20)},
         .rounds = {{.attacks = {{.skill_config_id = 111, .from_card_id = 1, .attack_targets = {target}}}}},
         .kill_record = {{.dead_card_id = 20, .killer = 1, .killer_record = 2}}});
    EndPVPBattle({});
    flushLocalLogs();
    EXPECT_EQ(readFile(path).value_or(""), std::string(76, '/') + R"(
enemy_user_id=4
enemy_team_cards size=1
enemy_team_cards [0]= max_life=0,card_data:id=20,config_id=7,life=0,exp=0,level=0,star=0
player_team_cards size=0
rounds size=1
rounds [0]=life_recovers size=0
buff_effects size=0
attacks size=1
attacks [0]=skill_config_id=111,from_card_id=1,attack_targets size=1
attack_targets [0]=to_card_id=20
life_changes size=1
life_changes [0]=card_id=20,current_life=5,life_status=0
buff_side_effect size=0


clear_buffs size=0

result = winner_id=0,finish_battle_id=0,attr_update=level=0,exp=0,gold=0,rmb=0,power=0,item_update=items size=0
,battle_star=0

drops size=0
kill_record size=1
kill_record [0]dead_card_id=20,killer=1,killer_record=2

multi_kill size=0

bosses size=0


)");
}
