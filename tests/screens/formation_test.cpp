// The formation page: its request for each kind of battle, and what it does with the answers.
#include "Classes/core/GetCardProperty.h"
#include "Classes/core/state/BattleState.h"
#include "Classes/core/state/CampWarState.h"
#include "Classes/core/state/FormationState.h"
#include "Classes/core/state/FriendState.h"
#include "Classes/core/state/PveState.h"
#include "Classes/core/state/PvpState.h"
#include "Classes/net/records/BattleRecord.h"
#include "Classes/net/records/PlayerRecords.h"
#include "Classes/net/records/SocialRecords.h"
#include "Classes/ui/PopBox.h"
#include "Classes/ui/Request.h"
#include "Classes/ui/WaitProgress.h"
#include "share/include/LocaleConfig.h"
#include "tests/support/sample_battle.h"
#include "tests/support/screen_test.h"

namespace {

// Points on the formation page where the tests put a finger: one begins the battle, the other
// leaves the page. They are plain coordinates, so moving either control on the page means changing
// them here.
constexpr engine::Point kStart{320, 76}, kBack{52, 1084};

// Opens the page as if coming from a given scene, then plays the server: a test taps, reads the
// requests from the peer in the order they were sent, and hands back answers. The page reports a
// battle that it has taken over through finish_handler, which only counts it in fights, so no
// battle scene is needed.
class FormationScreenTest : public ScreenTest {
protected:
    // The arena's team is the stage team with its first two members swapped. That makes the first
    // card tell the teams apart: 1 for the stages, 2 for the arena. With g_protectSheild at 0, a
    // revenge starts without the question that BuyingSwordsContinuesTheRevenge has to confirm.
    FormationScreenTest() {
        OneTeam team = *g_team_manager.getTeamByType(TEAM_PVE);
        team.teamType = TEAM_PVP;
        std::swap(team.members[0], team.members[1]);
        g_team_manager.setOneTeam(team);
        g_protectSheild = 0;
    }
    // These globals outlive the fixture, so they are put back for the next test. Tower 3 stands
    // for no tower chosen, as WithoutATowerTheDoorsOpenAgain uses it.
    ~FormationScreenTest() override {
        g_battle_friend = {};
        g_ancient_battle_info = nullptr;
        g_ancient_attack_tower = 3;
    }
    // Replaces the whole state, so nothing set for an earlier page remains. The handler holds this
    // and may run only while the fixture lives.
    void open(SCENE_ID from, int type = 0) {
        formationState() = {.previous_scene = from, .m_type = type, .finish_handler = [this] { ++fights; }};
        show(SCENE_FORMATION);
    }
    // The battle's info and the tower have to be set before the page opens. Waiting for
    // getCampBattle also discards what was sent before it, so a test that reads on afterwards gets
    // the attack as the next request.
    void openCampWar(int tower) {
        g_ancient_battle_info = std::make_unique<AncientRuinsBattleInfo>(
            AncientRuinsBattleInfo{.team = *g_team_manager.getTeamByType(TEAM_PVE)});
        g_ancient_attack_tower = tower;
        open(SCENE_CAMP_WAR);
        EXPECT_TRUE(isAsked(e_command::getCampBattle));
        answer(e_command::ancientRuinsBattleInfo, *g_ancient_battle_info);
        play(0.1);
    }
    // Whether this request was sent. Discards the requests before it.
    bool isAsked(e_command command) {
        // An empty command ends the search, as the sign that no request is left. After a hit,
        // later requests stay in the queue; after a miss, the queue has been used up.
        e_command next = peer.receive().first;
        while (next != command && next != e_command{})
            next = peer.receive().first;
        return next == command;
    }
    // Exactly two rounds, whatever the sample holds: resize cuts off the surplus or adds empty
    // rounds.
    static BattleProgress battle() {
        BattleProgress record = sampleBattle();
        record.rounds.resize(2);
        return record;
    }
    // Dereferences what is found, so the button must be on the screen at that moment.
    static void press(const char* key) { fingers::tap(*sight::button(LocalizedText(key))); }
    static bool isWaiting() { return sight::find<WaitProgress>() != nullptr; }
    static bool tells(const char* key) { return sight::sees(LocalizedText(key)); }

    int fights = 0;
};

// Each row names the scene the player comes from, the type, the first card that shows which team
// was chosen, and the request that the start button must send. Two scenes may share a request and
// still differ in the team: a nearby player is fought with the arena's team, a nearby site with
// the stage team.
TEST_F(FormationScreenTest, EachKindOfBattleHasItsTeamAndItsRequest) {
    const struct {
        SCENE_ID from;
        int type;
        std::uint32_t firstCard;
        e_command request;
    } kinds[] = {
        {SCENE_PVE_BATTLE, 0, 1, e_command::startBattle},
        {SCENE_TOWER, 0, 1, e_command::startBattle},
        {SCENE_PVP_BATTLE, 0, 2, e_command::startPvpBattle},
        {SCENE_PVP_REVENGE, 0, 2, e_command::startRevenge},
        {SCENE_FROM_NEARBY_PLAYER, 0, 2, e_command::startNearbyBattle},
        {SCENE_FROM_NEARBY_SITE, 0, 1, e_command::startNearbyBattle},
        {SCENE_FRIEND_BATTLE, 0, 2, e_command::startFriendBattle},
        {SCENE_FROM_CHAT_CHALLENGE, 1, 1, e_command::startStrangerBattle},
    };
    g_battle_friend = {.playerId = 7, .name = "Bea", .leaderCard = {.configId = 152036}};
    for (const auto& [from, type, firstCard, request] : kinds) {
        SCOPED_TRACE(from);
        open(from, type);
        // The helper's line is expected only before a stage. The tower sends the same startBattle,
        // but must not show the line although g_battle_friend is set for every row.
        EXPECT_EQ(sight::sees("Bea:" + formatText(LocalizedText("AddProperty"), "", 0)),
                  from == SCENE_PVE_BATTLE);
        // Checked before the tap, because the page fills the array when it opens.
        EXPECT_EQ(g_my_battle_array[0], firstCard);
        fingers::tap(kStart);
        // The two checks also prove the order: the first discards everything up to setTeam, so the
        // second succeeds only if the battle was requested after the team was saved.
        EXPECT_TRUE(isAsked(e_command::setTeam));
        EXPECT_TRUE(isAsked(request));
        EXPECT_TRUE(isWaiting());
    }
    // The first pass sets auto_start_battle and the page starts alone. The second shows the page
    // again without touching the state, so it stays idle only if the first start has cleared the
    // flag.
    for (const bool isBack : {false, true}) {
        if (!isBack)
            formationState() = {.auto_start_battle = true};
        show(SCENE_FORMATION);
        EXPECT_EQ(isWaiting(), !isBack) << "a mastered stage begins by itself, once";
    }
    open(SCENE_PVE_BATTLE);
    fingers::tap(kBack);
    EXPECT_FALSE(helperState().is_returnIn) << "without helpers, the way back must not open their list";
    // A world boss can't be fought from here: the tap must bring up the message and leave no
    // request waiting.
    open(SCENE_WORLD_BOSS);
    fingers::tap(kStart);
    EXPECT_FALSE(isWaiting());
    EXPECT_TRUE(tells("alertview_system_not_open"));
}

// The page shows the arena's team while the team for stages is the current one.
TEST_F(FormationScreenTest, ThePowerIsThatOfTheTeamShown) {
    // Both teams hold the same cards in a different order, so their powers might not differ. With
    // only its first member left, the arena's team has a power of its own, and showing the stage
    // team's number would fail the test.
    OneTeam alone = *g_team_manager.getTeamByType(TEAM_PVP);
    std::fill(alone.members.begin() + 1, alone.members.end(), CardEquips());
    g_team_manager.setOneTeam(alone);
    open(SCENE_PVP_BATTLE);
    EXPECT_TRUE(sight::sees(formatText("%d", GetCardProperty::getTeamFighting(&alone))));
}

// There are two separate reasons to refuse a record. The first one has rounds but carries error
// code 7; the second has code 0 but no rounds, and its message shows that 0. The enemy's id tells
// whether a record was stored anyway: it must stay 5 and not become 6.
TEST_F(FormationScreenTest, ARecordThatCannotBePlayedIsNotTakenOver) {
    g_battle_info = {.enemy_user_id = 5};
    for (const BattleProgress& record :
         {BattleProgress{.enemy_user_id = 6, .rounds = std::vector<OneBattleRound>(2), .error_code = 7},
          BattleProgress{.enemy_user_id = 6}}) {
        // Opened and started anew for each record, so that each one answers a request of its own
        // and isn't dropped as unasked.
        open(SCENE_FRIEND_BATTLE);
        fingers::tap(kStart);
        answerPacked(e_command::pvpBattleProgress, record);
        fingers::frame();
        EXPECT_TRUE(sight::sees(formatText(LocalizedText("battleDataError"), record.error_code)));
        EXPECT_FALSE(isWaiting());
        EXPECT_EQ(g_battle_info.enemy_user_id, 5u);
    }
    EXPECT_EQ(fights, 0);
}

// A friend request from the chat still waits for its answer when the battle begins.
TEST_F(FormationScreenTest, ABattleStartsThoughAnotherRequestIsRefused) {
    g_selected_battle_id = kTwoWaves;
    send(e_command::addFriend, AddFriend{.playerId = 7});
    open(SCENE_PVE_BATTLE);
    send(e_command::addFriend, AddFriend{.playerId = 7});
    fingers::tap(kStart);
    // The server refuses two requests: the chat's, and the one that saves the formation.
    for (const std::uint32_t code : {10u, 10u}) {
        WriteStream refusal;
        ErrorNo{.code = code}.Store(refusal);
        // The refusal is written as a whole frame and read by processMsg, so it takes the client's
        // own way from the bytes to the page.
        peer.write(peer.frame(Peer::message(e_command::errorNo, refusal.bytes())));
        client.processMsg();
    }
    fingers::frame();
    // Neither refusal concerns the battle, so the page has to go on waiting and show no box.
    EXPECT_TRUE(isWaiting());
    EXPECT_EQ(sight::count<PopBox>(*director().runningScene()), 0);
    // The awaited record still counts after the refusals: the handler runs once and the gold comes
    // from the record's result.
    answerPacked(e_command::battleProgress, battle());
    EXPECT_EQ(fights, 1);
    EXPECT_EQ(g_my_player_info.gold, battle().result.attr_update.gold);
    EXPECT_FALSE(pveState().finishedBattles.contains(kTwoWaves)) << "another wave waits";
}

// The late answer to a formation saved on the previous page must not close the choice of a hero.
TEST_F(FormationScreenTest, TheChoiceOfAHeroReactsOnlyToItsOwnChange) {
    const auto current = [] { return GameSceneManager::SharedGameSceneManager()->GetCurrentSceneID(); };
    const OneTeam team = *g_team_manager.getTeamByType(TEAM_PVE);
    show(SCENE_TEAM_LEADER);
    // This save is sent by the team manager and not by the page. Its answer has the same command
    // as the page's own, so the page can't go by the command alone.
    g_team_manager.send(TEAM_PVE);
    answer(e_command::setTeamResult, SetTeamResult{.team = team});
    play(0.5);
    EXPECT_EQ(current(), SCENE_TEAM_LEADER);

    OneTeam changed = team;
    // Another leader than before, so that the last check can tell whether the answer was stored.
    changed.leaderCardId = team.members[1].cardId;
    // Sent in the name of the open page, which makes the answer its own: now it has to close and
    // lead back to the gear page.
    request(*GameSceneManager::SharedGameSceneManager()->GetCurrentSceneLayer(), e_command::setTeam, changed);
    answer(e_command::setTeamResult, SetTeamResult{.team = changed});
    play(0.5);
    EXPECT_EQ(current(), SCENE_EQUIP_ARMY);
    EXPECT_EQ(g_team_manager.getTeamByType(TEAM_PVE)->leaderCardId, changed.leaderCardId);
}

TEST_F(FormationScreenTest, BuyingSwordsContinuesTheRevenge) {
    constexpr std::uint32_t kSword = 125;
    // A value above zero makes the page ask before a revenge. The team is saved at the tap, but
    // startRevenge goes out only after the player has agreed.
    g_protectSheild = 60;
    open(SCENE_PVP_REVENGE);
    fingers::tap(kStart);
    EXPECT_EQ(peer.receive().first, e_command::setTeam);
    press("protect_sheild_yes");
    EXPECT_EQ(peer.receive().first, e_command::startRevenge);
    // Result 1 means that there are too few swords: the waiting ends and the page offers to buy
    // some.
    answer(e_command::startPvpResult, StartPvpResult{.result = 1, .swordItemId = kSword});
    fingers::frame();
    EXPECT_FALSE(isWaiting());
    EXPECT_EQ(peer.receive().first, e_command::getOwnRank) << "which tells what swords cost by now";
    press("PVPSowrdRechargeBtn2");
    EXPECT_EQ(peer.receive().first, e_command::refillSwords);
    // The same answer comes twice. The first continues the revenge; by the second nothing is
    // awaited any more, so it must not start another one.
    for (int i = 0; i < 2; ++i)
        answer(e_command::ackFillPvpSword,
               AckFillPvpSword{.swordItemId = kSword, .swordCount = 10, .gems = 40, .refillPrice = 90});
    EXPECT_EQ(peer.receive().first, e_command::startRevenge);
    // A marker at the end of the queue: a second startRevenge would have been sent earlier and
    // would be received in its place.
    send(e_command::getMails);
    EXPECT_EQ(peer.receive().first, e_command::getMails) << "the battle must be requested once";
    EXPECT_EQ(g_my_player_info.gems, 40);
    EXPECT_EQ(pvpState().m_selfInfo.refillPrice, 90);
    // Result 0 accepts the battle and brings the new number of swords, 9 after the 10 that were
    // bought.
    answer(e_command::startPvpResult, StartPvpResult{.swordItemId = kSword, .swordCount = 9});
    EXPECT_EQ(my_item_data_manager.GetByID(kSword)->count, 9);
    answerPacked(e_command::pvpBattleProgress, battle());
    EXPECT_EQ(fights, 1);
}

// All three refusals run on the same open page, so each round also proves that the one before left
// it ready for another start.
TEST_F(FormationScreenTest, ARefusedPurchaseLeavesNothingWaiting) {
    open(SCENE_PVP_BATTLE);
    for (const auto& [result, text] : {std::pair{1, "lottery_token_is_not_enough"},
                                       {2, "ReStoreChallengeSwordMax"},
                                       {-1, "PVPSowrdBuyError"}}) {
        fingers::tap(kStart);
        answer(e_command::startPvpResult, StartPvpResult{.result = 1});
        fingers::frame();
        press("PVPSowrdRechargeBtn2");
        answer(e_command::ackFillPvpSword, AckFillPvpSword{.result = result});
        fingers::frame();
        EXPECT_TRUE(tells(text));
        EXPECT_FALSE(isWaiting());
        // The message about missing gems offers a choice and is left with cancel; the other two
        // have only to be confirmed.
        press(result == 1 ? "alertview_cancel" : "alertview_confirm");
        fingers::frame();
    }
}

// The attack isn't sent at the tap. After 2 seconds nothing waits yet, after 2.5 it is out. The
// server then names a cooldown of 2: one second later the page is still idle, at 2.5 seconds it
// has asked again by itself.
TEST_F(FormationScreenTest, ACampWarAttackWaitsForItsCooldown) {
    openCampWar(1);
    fingers::tap(kStart);
    play(2);
    EXPECT_FALSE(isWaiting());
    play(0.5);
    EXPECT_EQ(peer.receive().first, e_command::attackInCampWar);
    answer(e_command::ancientRuinsAttackCD, AncientRuinsAttackCD{.cooldown = 2});
    play(1);
    EXPECT_FALSE(isWaiting());
    play(1.5);
    EXPECT_EQ(peer.receive().first, e_command::attackInCampWar);
    answer(e_command::ancientRuinsBattleProgress,
           AncientRuinsBattleProgress{.value2 = 30, .value4 = 4, .progress = battle()});
    // The number of wins in a row comes from value4 of the answer. The battle itself begins only
    // after the doors' animation, within the next half second.
    EXPECT_EQ(g_ancient_battle_info->inARow, 4);
    EXPECT_EQ(fights, 0) << "the doors open first";
    play(0.5);
    EXPECT_EQ(fights, 1);
}

// Cancelling has to work in both waits: one second after the tap, before the first request, and
// again after result 2 with a cooldown of 2, when the page is about to repeat the attack. Each
// time 3 seconds pass, enough for a request that was still planned to go out.
TEST_F(FormationScreenTest, ACancelledAttackIsNotSent) {
    openCampWar(1);
    fingers::tap(kStart);
    play(1);
    press("alertview_cancel");
    play(3);
    EXPECT_FALSE(isWaiting());
    fingers::tap(kStart);
    play(2.5);
    EXPECT_EQ(peer.receive().first, e_command::attackInCampWar);
    answer(e_command::ancientRuinsBattleProgress, AncientRuinsBattleProgress{.result = 2, .cooldown = 2});
    play(0.5);
    press("alertview_cancel");
    play(3);
    EXPECT_FALSE(isWaiting());
}

// The doors close as for a real attack, with a cancel button, but no request follows; after 3
// seconds the button is gone too.
TEST_F(FormationScreenTest, WithoutATowerTheDoorsOpenAgain) {
    openCampWar(3);
    fingers::tap(kStart);
    EXPECT_TRUE(sight::button(LocalizedText("alertview_cancel")));
    play(3);
    EXPECT_FALSE(isWaiting());
    EXPECT_FALSE(sight::button(LocalizedText("alertview_cancel")));
}

// Answers that nobody asked for must change nothing, though the page that handles them is open.
// The same record is sent again after a real start and then counts, so it was refused for its
// timing and not for its content.
TEST_F(FormationScreenTest, OnlyAwaitedAnswersCount) {
    open(SCENE_PVE_BATTLE);
    answerPacked(e_command::battleProgress, battle());
    answerPacked(e_command::pvpBattleProgress, battle());
    answer(e_command::ackFillPvpSword, AckFillPvpSword{.swordItemId = 125, .swordCount = 10});
    fingers::frame();
    EXPECT_EQ(fights, 0);
    EXPECT_FALSE(isWaiting()) << "nothing was asked for";
    fingers::tap(kStart);
    EXPECT_EQ(peer.receive().first, e_command::setTeam);
    EXPECT_EQ(peer.receive().first, e_command::startBattle);
    answerPacked(e_command::battleProgress, battle());
    EXPECT_EQ(fights, 1);

    openCampWar(1);
    fingers::tap(kStart);
    play(2.5);
    // An error that arrives during the search ends it: the code is shown in the message, and the
    // cancel button goes away with the search.
    answer(e_command::errorNo, ErrorNo{.code = 99});
    play(0.5);
    EXPECT_TRUE(sight::sees(formatText(LocalizedText("battleDataError"), 99)));
    EXPECT_FALSE(sight::button(LocalizedText("alertview_cancel")))
        << "the search must be over, with nothing to cancel";
}

}  // namespace
