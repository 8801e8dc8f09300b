// Replies change the player's state whatever page is open, and no page mistakes the answer to another page's
// request for its own.
#include "Classes/core/state/EquipmentState.h"
#include "Classes/core/state/TaskState.h"
#include "Classes/net/records/ItemMessages.h"
#include "Classes/net/records/StoreMessages.h"
#include "Classes/screens/login/RenameLayer.h"
#include "Classes/ui/Things.h"
#include "share/include/GlobalConfig.h"
#include "share/include/LocaleConfig.h"
#include "share/include/TaskConfig.h"
#include "tests/support/screen_test.h"

namespace {

constexpr std::uint32_t kSword = 900;

// The bag is a global that outlives a test, so each test starts it afresh with a single piece of
// gear.
struct BooksTest : ScreenTest {
    BooksTest() {
        my_equip_data_manager.Clean();
        my_equip_data_manager.AddByID(kSword, EquipData{.id = kSword, .configId = 14});
    }
    static SCENE_ID page() { return GameSceneManager::SharedGameSceneManager()->GetCurrentSceneID(); }
    // This is the live team and not a copy: a swap on it changes the player's state at once. A
    // test that needs the formation as it was must copy it into a OneTeam first.
    static OneTeam& team() { return *g_team_manager.getTeamByType(TEAM_PVE); }
};

TEST_F(BooksTest, ALateFormationLeavesTheChoiceOfGearOpen) {
    show(SCENE_EQUIP_ARMY);
    equipmentState() = {};
    std::swap(team().members[1], team().members[2]);
    g_team_manager.send(TEAM_PVE);
    const OneTeam saved = team();
    JumpScene(SCENE_EQUIP_RELOAD);
    play(1.5);
    // This answers the send made before the jump. A choice of gear is answered by the same kind of
    // message, so the open page must tell the two apart and stay.
    answer(e_command::setTeamResult, SetTeamResult{.team = saved});
    play(0.1);
    ASSERT_EQ(page(), SCENE_EQUIP_RELOAD);
    // From this tap on the page waits for a reply of its own, and the next setTeamResult may close
    // it.
    fingers::tap(engine::Point{400, 826});
    OneTeam armed = saved;
    armed.members[0].equips.equipIds[0] = kSword;
    answer(e_command::setTeamResult, SetTeamResult{.team = armed});
    play(0.5);
    EXPECT_EQ(page(), SCENE_EQUIP_ARMY);
    EXPECT_EQ(team().members[0].equips.equipIds[0], kSword);
    EXPECT_EQ(team().members[1].cardId, saved.members[1].cardId);
}

// The player changes the formation twice: the answer to the first change must not undo the second.
TEST_F(BooksTest, TheNewestFormationCounts) {
    const OneTeam first = team();
    g_team_manager.send(TEAM_PVE);
    std::swap(team().members[0], team().members[1]);
    const std::uint32_t leader = team().members[0].cardId;
    g_team_manager.send(TEAM_PVE);
    // Two requests are out, and this answers the first with the formation from before the swap. If
    // it were applied, the old leader would be back in place 0.
    answer(e_command::setTeamResult, SetTeamResult{.team = first});
    EXPECT_EQ(team().members[0].cardId, leader);
}

TEST_F(BooksTest, BothTeamsAreOneUntilTheSecondOpens) {
    const int opens = GlobalConfig::GetInstance()->FindByKeyAsInt("pvp_team_open_level");
    // Say cards A and B stand in places 1 and 2. One level below the opening, the reply gives both
    // teams B, A. At the opening level the next reply turns the first team back to A, B while the
    // second keeps B, A, so the comparison must then be false. The lower level has to come first
    // for this.
    for (const int level : {opens - 1, opens}) {
        g_my_player_info.level = level;
        OneTeam changed = team();
        std::swap(changed.members[1], changed.members[2]);
        askAndAnswer(e_command::setTeam, e_command::setTeamResult, SetTeamResult{.team = changed});
        EXPECT_EQ(team().members[1].cardId, changed.members[1].cardId);
        EXPECT_EQ(g_team_manager.getTeamByType(TEAM_PVP)->members[1].cardId == changed.members[1].cardId,
                  level < opens);
    }
}

TEST_F(BooksTest, TheFirstNewNameIsFree) {
    show(SCENE_HOME);
    engine::director().runningScene()->addChild(engine::create<RenameLayer>(RENAME_FREE, [] {}), 20);
    play(0.5);
    fingers::tap(*sight::button("Rename"));
    e_command asked{};
    // Requests queued before the renaming are skipped. An empty command ends the loop as well, and
    // the check below then fails.
    do
        asked = peer.receive().first;
    while (asked != e_command::renamePlayer && asked != e_command::renameForGems && asked != e_command{});
    EXPECT_EQ(asked, e_command::renamePlayer);
}

// The home page has two counts of finished tasks: one at the events, one at the chest.
TEST_F(BooksTest, HomeCountsWhatIsFinished) {
    g_taskList.clear();
    int events = 0;
    // The counter rises inside the condition, after the test for fewer than three, so a fourth
    // matching task is neither counted nor added.
    for (const auto& [id, task] : CTaskConfig::GetInstance()->GetAllTaskConfigPtr())
        if (task.Task_entrance == 1 && events < 3 && ++events)
            g_taskList.push_back({.taskId = static_cast<std::uint32_t>(id), .state = 1});
    ASSERT_EQ(events, 3);
    show(SCENE_HOME);
    // A multiset keeps equal numbers apart: two badges that both showed 3 would give a count of 2
    // and fail the check.
    std::multiset<int> counts;
    sight::visit(*engine::director().runningScene(), [&counts](engine::Node& node) {
        if (const auto* const badge = dynamic_cast<CountBadge*>(&node))
            counts.insert(badge->count());
    });
    EXPECT_EQ(counts.count(3), 1u);
    g_taskList.clear();
}

TEST_F(BooksTest, GearSoldElsewhereLeavesTheBag) {
    // The choice is put into the state before the page opens, so no row has to be tapped.
    equipSellState() = {.selected = {kSword}};
    show(SCENE_EQUIP_SELL);
    ASSERT_TRUE(sight::sees("1/60"));
    fingers::tap(*sight::button("Sell"));
    fingers::tap(*sight::button(LocalizedText("alertview_confirm")));
    answer(e_command::sellEquipResult, SellEquipResult{.gold = 77});
    send(e_command::getEquips);
    answerPacked(e_command::ackMyEquip, AckMyEquip{});
    play(0.1);
    EXPECT_TRUE(sight::sees("0/60"));
    EXPECT_EQ(g_my_player_info.gold, 77);
}

TEST_F(BooksTest, AGiftIsBookedThoughItsPageWasLeft) {
    show(SCENE_GIFT_CODE);
    show(SCENE_HOME);
    // The home page is open when the reply comes, so the booking can't depend on the gift page
    // being there to hear it.
    answer(e_command::couponResult, CouponResult{.gold = 5, .gems = 7});
    EXPECT_EQ(g_my_player_info.gold, 5);
    EXPECT_EQ(g_my_player_info.gems, 7);
}

}  // namespace
