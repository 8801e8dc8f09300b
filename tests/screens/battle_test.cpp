// Battles and the pages after them: each battle ends once, and its rewards are booked once, in whatever order
// taps and answers come.
#include <gmock/gmock.h>

#include "Classes/battle/Battle.h"
#include "Classes/battle/BattleRoad.h"
#include "Classes/core/CountDown.h"
#include "Classes/core/state/BattleState.h"
#include "Classes/core/state/PveState.h"
#include "Classes/net/records/PlayerRecords.h"
#include "Classes/net/records/PveMessages.h"
#include "Classes/screens/battle/BattleScene.h"
#include "Classes/ui/LevelProgressBar.h"
#include "share/include/LocaleConfig.h"
#include "share/include/PlayerLevelConfig.h"
#include "share/include/VIPConfig.h"
#include "tests/support/sample_battle.h"
#include "tests/support/screen_test.h"

using testing::ElementsAre;
using testing::IsEmpty;

namespace {

// Plays battles from sample records and follows the player through the pages after them, with the
// test acting as the server. `open` hands over the first wave's record and shows a battle scene;
// further waves are requested by the client, read with battlesAsked or wavesAsked and replied to
// with `answer`. The callbacks in battleState() lead out of a battle or page; those set by the
// fixture count in `ended`, which tests reset before they count again. Reading requests empties
// the queue, so the order of reading and answering matters throughout.
class BattleScreensTest : public ScreenTest {
protected:
    BattleScreensTest() {
        setBattleFormation(*g_team_manager.getTeamByType(TEAM_PVE));
        BattleState& state = battleState();
        state.isAutoEnabled = state.isSkipEnabled = true;
        state.pveFinished = state.pvpFinished = state.replayFinished = [this] { ++ended; };
    }

    // The globals are set before the scene is shown, because it takes them up as it starts: the
    // ratio 3 becomes the director's time scale.
    void open(SCENE_ID id, const BattleProgress& battle, int stage = kTwoWaves) {
        g_selected_battle_id = stage;
        g_battle_speedup_ratio = 3;
        EndBattle(battle);
        show(id);
    }
    // Plays until `holds` returns true, but at most 1000 seconds: longer than any battle.
    static void playUntil(const std::function<bool()>& holds) {
        for (int i = 0; i < 10'000 && !holds(); ++i)
            director().frame(0.1);
    }
    // Plays on for 600 frames of 0.1 seconds, one minute, after the first end.
    void playToTheEnd() {
        playUntil([this] { return ended > 0; });
        for (int i = 0; i < 600; ++i)  // long enough to notice a second end
            director().frame(0.1);
    }
    // The cast to a reference throws if another scene is open, so a test fails there instead of
    // working on the wrong page.
    BattleScene& battle() const {
        return dynamic_cast<BattleScene&>(
            *GameSceneManager::SharedGameSceneManager()->GetCurrentSceneLayer());
    }
    // Sends a record with a new number: for a record that equals the previous one, the client would request
    // the wave again.
    void answer(BattleProgress record) {
        // Changes the parameter, which is a copy, so the caller may send the same record
        // repeatedly. The number goes on rising across the battles of a test.
        record.reserved = ++m_told;
        answerPacked(e_command::battleProgress, record);
    }
    // The battles that the client has asked for since the last call.
    std::vector<StartBattle> battlesAsked() {
        std::vector<StartBattle> battles;
        EXPECT_TRUE(client.isConnectToServer());
        // Everything in front of the marker was sent earlier. Requests other than startBattle are
        // read and dropped, so they can't be checked after this call.
        send(e_command::startPvpBattle);  // marks the end of the requests sent so far
        // A closed connection or an empty command ends the loop too, so a lost client doesn't keep
        // the test waiting for the marker.
        while (client.isConnectToServer()) {
            const auto [command, body] = peer.receive();
            if (command == e_command::startPvpBattle || command == e_command{})
                break;
            ReadStream stream(body);
            StartBattle request;
            if (command == e_command::startBattle && request.Restore(stream))
                battles.push_back(request);
        }
        return battles;
    }
    // Waves count from 0, and the record of wave 0 is there from the start. A stage of two waves
    // thus asks for 1, a stage of three for 1 and 2.
    std::vector<std::uint32_t> wavesAsked() {
        std::vector<std::uint32_t> waves;
        for (const StartBattle& battle : battlesAsked())
            waves.push_back(battle.wave);
        return waves;
    }
    static void confirm() { fingers::tap(*sight::button(LocalizedText("alertview_confirm"))); }
    static bool tellsBadData(unsigned code) {
        return sight::sees(formatText(LocalizedText("battleDataError"), code));
    }
    // A record of two rounds, of which the first holds only passive buffs and isn't played.
    static BattleProgress shortBattle(bool won = true) {
        BattleProgress battle = sampleBattle(won);
        battle.rounds.resize(2);
        return battle;
    }
    // A record with nothing but an error code; the tests look for this 7 in the message to the
    // player.
    static BattleProgress refused() { return {.error_code = 7}; }

    // How often a battle or page has called its finishing callback. A test expects 1 for a proper
    // end and 0 when the player is led out without a result.
    int ended = 0;

private:
    std::uint32_t m_told = 0;
};

// --- stages

TEST_F(BattleScreensTest, WavesFollowOneAnotherUntilTheLastOrALostOne) {
    // Makes the battle ask for the next wave without a tap on "Forward".
    g_battle_auto_forward = true;
    open(SCENE_PVE_BATTLE, shortBattle());
    EXPECT_EQ(director().timeScale(), 3);
    // Empty places in the formation hold 0, so the first other id belongs to a hero on the field.
    const HeroCard& hero = *sight::find<BattleLayer>()->GetHeroCard(
        *std::ranges::find_if(g_my_battle_array, [](auto id) { return id != 0; }));
    const_cast<HeroCard&>(hero).addBuff({.give_or_clear = 1, .buff_uid = 99, .buff_config_id = 102});
    EXPECT_FALSE(hero.getBuffs().empty());
    std::vector<std::uint32_t> asked;
    // Each call of wavesAsked empties the queue, so its result is kept in `asked`; a second call
    // after the loop would find nothing.
    playUntil([&] { return !(asked = wavesAsked()).empty(); });
    EXPECT_THAT(asked, ElementsAre(1));
    EXPECT_TRUE(hero.getBuffs().empty()) << "the buffs of the wave before must be gone";
    answer(shortBattle());
    fingers::tapAtOnce(fingers::centreOf(*sight::find<BattleLayer>()->m_SpeedupBtn));
    EXPECT_EQ(g_battle_speedup_ratio, 1) << "the tap must reach the unchanged speed button";
    answer(shortBattle());  // a wave that was not asked for
    playToTheEnd();
    EXPECT_EQ(ended, 1);
    EXPECT_EQ(director().timeScale(), 1);

    open(SCENE_PVE_BATTLE, shortBattle(false));
    // The battle before has left 1 here; without the reset, playToTheEnd would see an end at once.
    ended = 0;
    playToTheEnd();
    EXPECT_EQ(ended, 1);
    // After a lost wave the battle is over, so the second wave must not be requested.
    EXPECT_THAT(wavesAsked(), IsEmpty());
}

// A record without the player's cards must not overwrite his saved team.
TEST_F(BattleScreensTest, TheOwnSideIsTheFormationWhateverTheRecordSays) {
    // A copy, taken before the battle can change the global array that it is compared with.
    const auto formation = g_my_battle_array;
    BattleProgress record = shortBattle();
    record.player_team_cards.clear();
    open(SCENE_PVE_BATTLE, record);
    playUntil([] { return sight::button("Forward") != nullptr; });
    battle().OnForwardBtnClicked();
    EXPECT_EQ(g_my_battle_array, formation);
    EXPECT_EQ(g_team_manager.getTeamByType(TEAM_PVE)->members.front().cardId, formation.front());
}

// Between two waves, the player drags a card to another place.
TEST_F(BattleScreensTest, TheNextWaveIsFoughtInTheOrderOnTheFieldEvenIfItIsSkipped) {
    for (const bool skips : {false, true}) {
        open(SCENE_PVE_BATTLE, shortBattle(), kThreeWaves);
        playUntil([] { return sight::button("Forward") != nullptr; });
        const BattleLayer& field = *sight::find<BattleLayer>();
        // Copied before the drag, to show afterwards that the card from place 0 stands on place 7.
        const std::vector<std::uint32_t> before = field.selfFormation();
        fingers::look();
        fingers::drag(field.selfField()->getCombatFieldByFieldIdx(0)->position,
                      field.selfField()->getCombatFieldByFieldIdx(7)->position);
        // If the drag had moved nothing, the old and the new order would be equal, and the
        // comparison with the request would prove nothing.
        ASSERT_EQ(field.selfFormation()[7], before[0]);
        skips ? battle().OnSkipBtnClicked() : battle().OnForwardBtnClicked();
        const std::vector<StartBattle> asked = battlesAsked();
        ASSERT_EQ(asked.size(), 1u);
        EXPECT_EQ(asked[0].formation, field.selfFormation());
        answer(shortBattle());
    }
}

TEST_F(BattleScreensTest, SkippingRequestsOnlyWavesThatExist) {
    const struct {
        int stage;
        bool secondIsWon;
        std::vector<std::uint32_t> asked;
    } cases[] = {{kTwoWaves, true, {1}}, {kThreeWaves, true, {1, 2}}, {kThreeWaves, false, {1}}};
    for (const auto& [stage, secondIsWon, expected] : cases) {
        SCOPED_TRACE(testing::PrintToString(expected) + (secondIsWon ? " won" : " lost"));
        ended = 0;
        open(SCENE_PVE_BATTLE, shortBattle(), stage);
        play(3);
        // The second press comes while the first one's request is unanswered, and must not send
        // another.
        battle().OnSkipBtnClicked();
        battle().OnSkipBtnClicked();
        std::vector<std::uint32_t> asked = wavesAsked();
        // The first wave ends before the server answers.
        for (int i = 0; i < 190; ++i)
            director().frame(0.1);
        // After 19 more seconds the battle still waits: the shown wave is over, but the outcome
        // depends on the missing answer.
        EXPECT_EQ(ended, 0);
        // Sends one answer for each expected wave and collects what the client asks for next. A
        // request too many would also land in `asked` and break the comparison.
        for (std::size_t i = 0; i < expected.size(); ++i) {
            answer(shortBattle(secondIsWon));
            play(0.1);
            for (const std::uint32_t wave : wavesAsked())
                asked.push_back(wave);
        }
        playToTheEnd();
        EXPECT_EQ(asked, expected);
        EXPECT_EQ(ended, 1);
    }
}

TEST_F(BattleScreensTest, ARefusedWaveLeadsOutOfTheBattleWithoutAResult) {
    // The next wave is reached by skipping or by "Forward", and refused by a record with an error
    // code or by a plain error message. The four pairs cover each combination.
    for (const auto& [skips, isError] :
         {std::pair(false, false), {true, false}, {false, true}, {true, true}}) {
        open(SCENE_PVE_BATTLE, shortBattle(), kThreeWaves);
        if (skips) {
            battle().OnSkipBtnClicked();
        } else {
            playUntil([&] { return sight::button("Forward") != nullptr; });
            battle().OnForwardBtnClicked();
        }
        // Takes out the request for the next wave, so that the check after the refusal sees just
        // what was sent since.
        wavesAsked();
        if (isError)
            ScreenTest::answer(e_command::errorNo, ErrorNo());  // an error without a reason
        else
            answer(refused());
        EXPECT_THAT(wavesAsked(), IsEmpty());
        play(0.5);
        // The number in the message tells the two refusals apart: 1 for the plain error, 7 for the
        // code in the record.
        EXPECT_TRUE(tellsBadData(isError ? 1 : 7));
        confirm();
        play(0.5);
        // The player leaves without the finishing callback, because a refused wave has no result
        // to show.
        EXPECT_EQ(ended, 0);
        EXPECT_NE(GameSceneManager::SharedGameSceneManager()->GetCurrentSceneID(), SCENE_PVE_BATTLE);
        EXPECT_EQ(director().timeScale(), 1);
    }
}

TEST_F(BattleScreensTest, ALateWaveDoesNotStartTheBattleTwice) {
    g_selected_battle_id = kTwoWaves;
    // Goes to the scene without `open` and plays a mere 0.05 seconds, so that the record arrives
    // before the fight has begun.
    EndBattle(shortBattle());
    JumpScene(SCENE_PVE_BATTLE);
    play(0.05);
    answer(refused());  // arrives while the cards still move to their places
    play(0.5);
    // The early record must be ignored altogether: its error isn't reported, and the battle goes
    // on from the stored record until it asks for wave 1 once.
    EXPECT_FALSE(tellsBadData(7));
    playUntil([] { return sight::button("Forward") != nullptr; });
    battle().OnForwardBtnClicked();
    EXPECT_THAT(wavesAsked(), ElementsAre(1));
}

// --- battles against players, and replays

TEST_F(BattleScreensTest, ALateWaveDisturbsNoOtherBattle) {
    // The replay takes its records from here, the duel from the one given to `open`.
    battleState().replayWaves = {shortBattle()};
    for (const SCENE_ID id : {SCENE_PVP_BATTLE, SCENE_REPLAY}) {
        ended = 0;
        open(id, shortBattle());
        play(2);
        answer(shortBattle());
        playToTheEnd();
        EXPECT_EQ(ended, 1) << id;
        // Skipping a battle that is already over must not call the callback again.
        battle().OnSkipBtnClicked();
        EXPECT_EQ(ended, 1) << id;
    }
}

TEST_F(BattleScreensTest, AReplayWithoutARecordSaysSoAndEnds) {
    battleState().replayWaves = {BattleProgress()};
    // The good record given to `open` doesn't help: the replay reads replayWaves, whose one record
    // is empty, and so reports code 0.
    open(SCENE_REPLAY, shortBattle());
    EXPECT_TRUE(tellsBadData(0));
    EXPECT_EQ(ended, 0);
    // The end waits for the player to close the message, so he is not taken away before he has
    // read it.
    confirm();
    EXPECT_EQ(ended, 1);
}

TEST_F(BattleScreensTest, TheSpeedIsResetWhereverABattleIsLeft) {
    battleState().replayWaves = {shortBattle()};
    for (const SCENE_ID id : {SCENE_PVE_BATTLE, SCENE_PVP_BATTLE, SCENE_REPLAY}) {
        open(id, shortBattle());
        EXPECT_EQ(director().timeScale(), 3) << id;
        // The battle gets no chance to finish here. Leaving the scene must itself restore the time
        // scale, or the next scene would run three times as fast.
        director().run(create<Scene>());  // another scene replaces the battle
        play(0.1);
        EXPECT_EQ(director().timeScale(), 1) << id;
    }
}

TEST_F(BattleScreensTest, TheSpeedButtonNamesTheVipLevelThatItNeeds) {
    g_my_player_info.level = 10;
    g_my_player_info.vipExp = 0;
    for (const SCENE_ID id : {SCENE_PVE_BATTLE, SCENE_PVP_BATTLE}) {
        open(id, shortBattle());
        // From 2 the next speed is 3, which needs a VIP level. Without it the button goes back to
        // 1 and names the level; with exactly the experience of that level, the same press gives
        // 3.
        g_battle_speedup_ratio = 2;
        battle().OnSpeedupBtnClicked();
        EXPECT_EQ(g_battle_speedup_ratio, 1);
        const int level = VIPConfig::GetInstance()->GetPrivilegeNeedVipLevel(kVipBattleSpeed);
        EXPECT_TRUE(sight::sees(formatText(LocalizedText("vip1_open"), level)));
        g_my_player_info.vipExp = VIPConfig::GetInstance()->GetExpNeed(level);
        g_battle_speedup_ratio = 2;
        battle().OnSpeedupBtnClicked();
        EXPECT_EQ(g_battle_speedup_ratio, 3);
        // Takes the privilege away again, for the other scene of the loop.
        g_my_player_info.vipExp = 0;
    }
}

// --- the pages after a battle

TEST_F(BattleScreensTest, ABattleLeadsToThePagesThatItWasStartedWith) {
    constexpr SCENE_ID kResult = SCENE_BATTLE_WIN, kLevel = SCENE_LEVEL_UP, kReward = SCENE_REWARD;
    const auto current = [] { return GameSceneManager::SharedGameSceneManager()->GetCurrentSceneID(); };
    const struct {
        bool won, levelRises, showsRewards;
        std::vector<SCENE_ID> screens;
        std::string end;
    } cases[] = {{true, true, true, {kResult, kLevel, kReward}, "won"},
                 {true, true, false, {kResult, kLevel}, "won"},
                 {true, false, true, {kResult, kReward}, "won"},
                 {false, false, true, {kResult}, "lost"}};
    for (const auto& [won, levelRises, showsRewards, screens, end] : cases) {
        SCOPED_TRACE(testing::PrintToString(screens));
        becomeSamplePlayer();
        BattleProgress record = shortBattle(won);
        // With the experience that the player already has, no level is gained, and the level page
        // must be left out.
        if (!levelRises)
            record.result.attr_update.exp = g_my_player_info.exp;
        g_selected_battle_id = kTwoWaves;
        EndBattle(record);
        // Books the rewards before the battle is played. Power and gold are compared with the
        // record at the end, so the pages must not add anything to them.
        takeBattle(record.result);
        std::string reached;
        startStageBattle({.showsRewardsAfterLevelUp = showsRewards,
                          .won = [&] { reached += "won"; },
                          .lost = [&] { reached += "lost"; }});
        play(1);
        battle().OnSkipBtnClicked();
        if (current() == SCENE_PVE_BATTLE) {  // the page has asked for the second wave
            answer(record);
            play(0.1);
        }
        std::vector<SCENE_ID> seen;  // one tap leaves each page
        // Nine taps are more than the longest path of three pages needs; the limit ends the loop
        // if a page can't be left. A page shown twice would stand twice in `seen`.
        for (int tap = 0; tap < 9 && reached.empty(); ++tap) {
            seen.push_back(current());
            // Long enough for a page to finish its animations, so that one tap leaves it instead
            // of just completing them.
            play(10);
            fingers::tap(Point{320, 70});
            play(0.5);
        }
        EXPECT_EQ(seen, screens);
        EXPECT_EQ(reached, end);
        EXPECT_EQ(g_my_player_info.power, record.result.attr_update.power);
        EXPECT_EQ(g_my_player_info.gold, record.result.attr_update.gold);
        EXPECT_EQ(ended, 0);  // `startStageBattle` has replaced the fixture's callbacks
    }
}

TEST_F(BattleScreensTest, TheRewardPageShowsTheStars) {
    BattleProgress record = shortBattle();
    record.result.battle_star = 2;
    EndBattle(record);
    show(SCENE_REWARD);
    int stars = 0;
    // Finds the stars by their place: nodes at height 960 between x 394 and 550. Three are there
    // whatever the result, and two more stand for the stars won.
    sight::visit(*director().runningScene(), [&stars](engine::Node& node) {
        stars += node.position().y == 960 && node.position().x >= 394 && node.position().x <= 550;
    });
    EXPECT_EQ(stars, 3 + 2);
}

TEST_F(BattleScreensTest, TheArenaIsOfferedAfterTheStory) {
    constexpr int kTold = 10100101;
    EndBattle(shortBattle());
    g_selected_battle_id = pveState().plotDialogueId = kTold;
    battleGains().hasManySwords = true;
    show(SCENE_REWARD);
    // Turns the pages of the story while there is a "Next" button. The offer must stay hidden
    // until the last one is done.
    for (int pages = 0; pages < 9 && sight::button("Next"); ++pages) {
        EXPECT_FALSE(sight::sees(LocalizedText("PVPSowrdHasEnought")));
        fingers::tap(*sight::button("Next"));
        play(0.1);
    }
    EXPECT_TRUE(sight::sees(LocalizedText("PVPSowrdHasEnought")));

    // The player accepts the offer: the page about his helper comes first, then the arena.
    g_battle_friend.leaderCard.id = 1;
    // The page's usual way out leads to the helper. Accepting the offer must not bypass it: the
    // arena comes after "Go on" there.
    battleState().rewardFinished = [] { JumpScene(SCENE_BEFRIEND_HELPER); };
    for (const auto& [title, next] :
         {std::pair(LocalizedText("alertview_confirm"), SCENE_BEFRIEND_HELPER), {"Go on", SCENE_PVP}}) {
        fingers::tap(*sight::button(title));
        play(0.5);
        EXPECT_EQ(GameSceneManager::SharedGameSceneManager()->GetCurrentSceneID(), next);
    }
}

TEST_F(BattleScreensTest, TheResultCanBeLeftOnceItIsShownCompletely) {
    BattleState& state = battleState();
    state.resultFinished = [this] { ++ended; };
    state.result = sampleBattle();
    JumpScene(SCENE_BATTLE_WIN);
    play(1);
    // A tap after one second comes too early to leave, as the page is still building up. Half a
    // second later the number is shown, and the same tap ends the page.
    fingers::tap(Point{320, 900});
    EXPECT_EQ(ended, 0);
    play(0.5);
    EXPECT_TRUE(sight::sees("4210"));
    fingers::tap(Point{320, 900});
    EXPECT_EQ(ended, 1);

    // "See it again" after a defeat plays the battle and returns to the result.
    state.result = sampleBattle(false);
    state.isResultReplayable = true;
    show(SCENE_BATTLE_WIN);
    fingers::tap(*sight::button("See it again"));
    // Watching the battle again is not leaving the result, so the callback must not have run a
    // second time.
    EXPECT_EQ(ended, 1);
    play(0.5);
    battle().OnSkipBtnClicked();
    play(0.5);
    EXPECT_EQ(GameSceneManager::SharedGameSceneManager()->GetCurrentSceneID(), SCENE_BATTLE_WIN);
    EXPECT_TRUE(sight::button("See it again"));
}

TEST_F(BattleScreensTest, ALevelUpFillsTheBarAndBooksNothingTwice) {
    g_selected_battle_id = kTwoWaves;
    BattleProgress won = sampleBattle();
    const int before = PlayerLevelConfig::GetInstance()->GetPlayerLevel(g_my_player_info.exp);
    const int after = PlayerLevelConfig::GetInstance()->GetPlayerLevel(won.result.attr_update.exp);
    // The test needs a battle that raises the level; if the sample data stopped doing so, it would
    // fail here and not further down.
    ASSERT_GT(after, before);
    BattleState& state = battleState();
    state.levelUpFinished = [] { JumpScene(SCENE_REWARD); };
    state.rewardFinished = [this] { ++ended; };

    // Unknown items and cards, more rewards than the page has room for, and more stars than exist.
    won.result.battle_star = 9;
    won.result.item_update.items = {{.itemId = 126, .count = 4}, {.itemId = 999'999, .count = 1}};
    // Twenty cards, 900 to 919: the odd ids are of kind 121014, the even ones of kind 7. Card 919,
    // looked up below, is the last.
    for (std::uint32_t id = 900; id < 920; ++id)
        won.result.new_cards.push_back({.id = id, .configId = id % 2 ? 121014u : 7u, .life = 1, .star = 1});
    // The record's count of 4 is a new total. With one already held, the gain is 3, which the
    // reward page shows as "X3".
    my_item_data_manager.AddByID(126, {.itemId = 126, .count = 1});
    g_my_player_info.gems = 7;

    // The second wave is the last: its rewards are booked before the pages show them.
    battleGains() = {.before = g_my_player_info};
    BeginBattle(*director().runningScene(), kTwoWaves, 1, {});
    for (int i = 0; i < 2; ++i)  // the client has asked once, so the second record doesn't count
        answer(won);
    // The same record is handed over once more; the experience and level checked next must still
    // be those of a single booking.
    EndBattle(won);
    EXPECT_EQ(g_my_player_info.exp, won.result.attr_update.exp);
    EXPECT_EQ(g_my_player_info.level, after);

    JumpScene(SCENE_LEVEL_UP);
    play(0.1);
    EXPECT_TRUE(sight::sees(std::to_string(before)));
    play(10);
    fingers::tap(Point{320, 70});

    for (int visit = 0; visit < 2; ++visit) {  // the second time, as after "back" from a reward's details
        play(0.5);
        EXPECT_EQ(GameSceneManager::SharedGameSceneManager()->GetCurrentSceneID(), SCENE_REWARD);
        EXPECT_TRUE(sight::sees("775  (+775)"));
        EXPECT_TRUE(sight::sees("2900"));
        EXPECT_TRUE(sight::sees("X3"));
        EXPECT_TRUE(sight::sees("200%"));
        EXPECT_EQ(g_my_player_info.gold, 129'950);
        EXPECT_EQ(g_my_player_info.gems, 7);  // the gems named in the record aren't taken over
        EXPECT_EQ(g_my_player_info.level, after);
        EXPECT_NE(my_card_data_manager.GetByID(919), nullptr);
        // Counts one battle, although two records arrived and the reward page is opened twice.
        EXPECT_EQ(pveState().battleCounts[kTwoWaves], 1);
        JumpScene(SCENE_REWARD);
    }
    play(0.5);
    fingers::tap(Point{320, 70});
    EXPECT_EQ(ended, 1);

    // Power has changed since the battle was booked. takeBattle must note the present value as the
    // one before the battle, not the value from the earlier booking.
    const int regrown = g_my_player_info.power + 3;
    CountDown::GetInstance()->up_server_time(0, 0, regrown);
    takeBattle(won.result);
    EXPECT_EQ(battleGains().before.power, regrown);
}

TEST_F(BattleScreensTest, ADuelWhoseRecordWasCutOffLeavesTheScore) {
    g_my_player_info.pvpScore = 1200;
    // An empty record carries a score of 0. Booking it would wipe out the player's 1200, so
    // neither the score nor the gain may change.
    takeDuel({});
    EXPECT_EQ(g_my_player_info.pvpScore, 1200);
    EXPECT_EQ(battleGains().score, 0);
}

TEST_F(BattleScreensTest, InTheHighestLevelTheBarIsFull) {
    g_selected_battle_id = kTwoWaves;
    BattleProgress won = sampleBattle();
    // One point short of level 120; the 10 points of the battle lead 9 past its beginning. No
    // further level exists to measure progress against, so the bar has to be full.
    g_my_player_info.exp = PlayerLevelConfig::GetInstance()->LevelToExp(120) - 1;
    won.result.attr_update.exp = g_my_player_info.exp + 10;
    takeBattle(won.result);
    EndBattle(won);
    for (const SCENE_ID page : {SCENE_LEVEL_UP, SCENE_REWARD}) {
        JumpScene(page);
        play(10);
        // The bar's first child is stretched to show the progress; a scale of 1 is its full width.
        EXPECT_EQ(sight::find<LevelProgressBar>()->children().front()->scaleX(), 1) << page;
    }
}

TEST_F(BattleScreensTest, ATapDuringALevelUpShowsAllOfItBeforeTheNextLeavesIt) {
    g_selected_battle_id = kTwoWaves;
    battleState().levelUpFinished = [this] { ++ended; };
    // The player taps while the bar fills, while the title is shown large, or while the rows appear.
    for (const double tapAfter : {0.05, 0.6, 1.2}) {
        SCOPED_TRACE(tapAfter);
        // The pass before has booked the experience. Without a fresh player, the same record would
        // raise no level the second time.
        becomeSamplePlayer();
        const BattleProgress won = sampleBattle();
        EndBattle(won);
        takeBattle(won.result);
        ended = 0;
        show(SCENE_LEVEL_UP);
        play(tapAfter);
        // Shows that the tap below falls into the animation: the hint appears when the page is
        // complete.
        EXPECT_FALSE(sight::sees("Tap to go on"));
        // The first tap jumps to the finished page without leaving it; the second one, after a
        // short pause, calls the callback once.
        fingers::tap(Point{320, 70});
        EXPECT_EQ(ended, 0);
        EXPECT_TRUE(sight::sees("Level up!"));
        EXPECT_TRUE(sight::sees("Tap to go on"));
        play(0.1);
        fingers::tap(Point{320, 70});
        EXPECT_EQ(ended, 1);
    }
}

}  // namespace
