// War reports, the ranking, the camp war and explorers nearby, with any numbers and texts in the replies.
#include <limits>

#include "Classes/core/PlatformServices.h"
#include "Classes/core/ServerClock.h"
#include "Classes/core/state/CampWarState.h"
#include "Classes/core/state/PvpState.h"
#include "Classes/net/MessageTable.h"
#include "Classes/ui/RowList.h"
#include "Classes/ui/TopPlayerInfo.h"
#include "share/include/LocaleConfig.h"
#include "tests/support/screen_test.h"
#include "tests/support/tap_all.h"
#include "tests/support/tells.h"

namespace {

// Sends war reports, rankings, camp war records and lists of explorers to the screens and checks
// what they then show. A test usually shows a scene, answers with a record built by hand, lets
// time pass and taps. The tests whose names begin with "No" mainly require that the client
// survives extreme numbers and odd texts, so several of them have few expectations or none. The
// others check order, timing and wording. Screens and replies meet in global state, which the
// fixture partly resets. The constants here are the limits of the signed and unsigned number
// fields.
constexpr int kMost = std::numeric_limits<int>::max(), kLeast = std::numeric_limits<int>::min();
constexpr std::uint32_t kAll = std::numeric_limits<std::uint32_t>::max();

class RivalsScreenTest : public ScreenTest {
protected:
    // These globals outlive a test. Without the reset, the next test's screens would open with the
    // records of this one.
    ~RivalsScreenTest() override {
        g_ancient_ruins_info = nullptr;
        g_ancient_battle_info = nullptr;
        g_LBS_list = {};
        g_select_LBS_player = {};
    }
    // Asks the client's own table whether a command travels compressed, so a test can send a
    // record without knowing which form the client expects.
    void tellAny(e_command command, const auto& record) {
        IsMessageCompressed(command) ? answerPacked(command, record) : answer(command, record);
    }
    // An explorer whose numbers lie at the limits of their types. The formation names card 7
    // twice, and its entries 0 and 9 match neither of the two cards listed above it.
    static LBSPlayerInfoData stranger(int kind, const std::string& name) {
        return {.targetId = kLeast,
                .kind = kind,
                .name = name,
                .level = kMost,
                .headConfigId = kLeast,
                .headGrade = kMost,
                .attackValue = kLeast,
                .time = kAll,
                .distance = kAll,
                .needPower = kAll,
                .cards = {{.id = 7, .configId = 153048, .star = kAll, .level = kAll},
                          {.id = 8, .configId = kAll, .star = 3, .level = 1}},
                .formation = {7, 0, 8, 7, 9}};
    }
};

// In turn: format directives, which would misbehave if the name were used as a format string,
// bytes that are not valid UTF-8, line breaks alone, a very long word with no place to wrap, and
// no text.
const std::string kNames[] = {"%s%n%s%n", "\xff\xfe\x80 \xc3", "\n\n\n", std::string(10'000, 'W'), ""};

TEST_F(RivalsScreenTest, NoRecordBreaksReportsAndRanking) {
    AckPvpWarReport reports;
    AckRankList page;
    for (const std::string& name : kNames)
        for (const int number : {kMost, kLeast, 0}) {
            // Five names with three numbers each give 15 reports, and as many players for the
            // ranking.
            reports.reports.push_back(
                {{}, number, name, number, 0, number, number, number, number, number, number, kAll, kAll});
            page.players.push_back({{}, name, number, number, number, number, number, number, number});
        }
    show(SCENE_PVP_LOG);
    // The second, identical reply meets a page that has already handled the first.
    for (int i = 0; i < 2; ++i)
        tellAny(e_command::ackPvpWarReport, reports);
    play(2);
    fingers::tapAll();

    // The player's own rank is set before the page opens. Ranks count from zero and are shown from
    // one, so the largest int tests that addition.
    g_my_player_info.pvpRank = g_my_player_info.pvpScore = kMost;
    show(SCENE_TOP_PLAYERS);
    for (int i = 0; i < 7; ++i)
        tellAny(e_command::ackRankList, page);
    play(2);
    // This is 2147483647 + 1. The sum doesn't fit in an int, so it has to be made in a wider type.
    EXPECT_TRUE(sight::sees("2147483648"));

    fingers::tap(Point{190, 937});
    // The first team is empty. The second names cards but brings none. The third fills 1000 places
    // with one card id, which its card list contains twice with different contents.
    const ResPVPFormat teams[] = {
        {},
        {.name = kNames[3], .rank = kAll, .rankValue = kAll, .formation = {7, 7, kAll}, .power = kAll},
        {.formation = std::vector<std::uint32_t>(1000, 7),
         .cards = {{.id = 7, .configId = kAll, .star = kAll, .level = kAll}, {.id = 7}}}};
    for (const ResPVPFormat& team : teams) {
        tellAny(e_command::resPVPFormat, team);
        play(0.1);
    }
    fingers::tapAll();
    tellAny(e_command::resPVPFormat, teams[1]);  // arrives after the page was left
}

TEST_F(RivalsScreenTest, NoRecordBreaksTheCampWar) {
    // The second record has two lives on one side and 1000 on the other, so code that walks both
    // lists with one index must check both lengths. The later records go through the states 1 and
    // 2, won and lost, and one far outside that range.
    const AncientRuinsBattleInfo records[] = {
        {},
        {.aurelLives = {kMost, kLeast}, .noxenLives = std::vector<std::int32_t>(1000, kMost), .camp = kAll},
        {.aurelLives = {1, 1, 1},
         .noxenLives = {1, 1, 1},
         .reviveSeconds = kAll,
         .endSeconds = kAll,
         .inARow = kLeast,
         .glory = kLeast,
         .camp = 1,
         .fullLife = 1,
         .team = {.members = std::vector<CardEquips>(100, {.cardId = kAll})},
         .power = kLeast},
        {.state = 1},
        {.state = 2, .won = true},
        {.state = 2},
        {.state = kAll, .endSeconds = 1},
    };
    // Both pages get each of the seven records, which makes 14 rounds.
    for (const SCENE_ID scene : {SCENE_CAMP_WAR_ENTRANCE, SCENE_CAMP_WAR})
        for (const AncientRuinsBattleInfo& record : records) {
            // Must come before the page is shown, or the page would open with the record of the
            // round before.
            g_ancient_battle_info = nullptr;
            show(scene);
            answer(e_command::campWar,
                   AncientRuinsInitCamp{.mayJoin = -1, .camp = kLeast, .secondsToStart = kAll});
            answer(e_command::ancientRuinsBattleInfo, record);
            answer(e_command::ancientRuinsBattleInfo, record);
            answer(e_command::reqAncientRevive, ReqAncientRevive{.result = kAll, .gems = kAll});
            play(2.2);
            fingers::tapAll();
            play(1);
        }
}

// When the war starts, the entrance page opens the war by itself, but not while a box or the chat is open.
TEST_F(RivalsScreenTest, TheCampWarStartsOnlyAfterABoxIsClosed) {
    // Looks at the command alone, the first member of each request, and ignores the body.
    const auto hasAsked = [this] {
        return std::ranges::count(requests(), e_command::getCampBattle,
                                  [](const auto& one) { return one.first; }) > 0;
    };
    show(SCENE_CAMP_WAR_ENTRANCE);
    answer(e_command::campWar, AncientRuinsInitCamp{.secondsToStart = 2});
    ShowAlertView("?", {{LocalizedText("alertview_confirm"), nullptr}});
    // The countdown of 2 seconds ends halfway through these 4, while the box is still open.
    play(4);
    EXPECT_FALSE(hasAsked());
    fingers::tap(*sight::button(LocalizedText("alertview_confirm")));
    // The start that was held back isn't lost: once the box is closed, the page asks for the war
    // by itself.
    play(2);
    EXPECT_TRUE(hasAsked());
}

TEST_F(RivalsScreenTest, TheEndOfTheWarCoversItsTowers) {
    show(SCENE_CAMP_WAR);
    // Takes the requests up to and including the page's own question about the war, so that what
    // is received below was sent later.
    while (peer.receive().first != e_command::getCampBattle) {
    }
    answer(e_command::ancientRuinsBattleInfo, AncientRuinsBattleInfo{.state = 2, .won = true});
    play(0.5);
    fingers::tap(Point{320, 766});  // where the upper "Attack" lies, now covered
    // Serves as a marker. Requests arrive in order, so if the tap had reached the covered button,
    // its attack would be received before this one.
    send(e_command::getMails);
    EXPECT_EQ(peer.receive().first, e_command::getMails);
    fingers::tap(*sight::button("To the mail"));
    play(0.5);
    EXPECT_EQ(GameSceneManager::SharedGameSceneManager()->GetCurrentSceneID(), SCENE_MAIL);
}

TEST_F(RivalsScreenTest, ARefusalEndsAnAttackAndTheWaitForAList) {
    const AncientRuinsBattleInfo war{
        .aurelLives = {9, 9, 9}, .noxenLives = {9, 9, 9}, .endSeconds = 600, .fullLife = 9};
    show(SCENE_CAMP_WAR);
    answer(e_command::ancientRuinsBattleInfo, war);
    fingers::tap(*sight::button("Attack"));
    // The refusal stands in for the reply to the attack. The page must then go on as before: it
    // asks for the war again and stays open.
    answer(e_command::errorNo, ErrorNo());
    play(0.5);
    askAndAnswer(e_command::getCampBattle, e_command::ancientRuinsBattleInfo, war);
    play(0.5);
    EXPECT_EQ(GameSceneManager::SharedGameSceneManager()->GetCurrentSceneID(), SCENE_CAMP_WAR);

    show(SCENE_PVP_LOG);
    // The reference is used again after the refusal, so the list itself must survive and only its
    // children may go.
    const engine::Node& list = *sight::find<RowList>();
    EXPECT_FALSE(list.children().empty()) << "a spinner must be shown";
    answer(e_command::errorNo, ErrorNo());
    play(0.1);
    EXPECT_TRUE(list.children().empty());
    // An error record with nothing filled in leads to the general text.
    EXPECT_TRUE(sight::sees(LocalizedText("unknow_error")));
}

// The player taps before the client knows anything about the league, and another request is refused.
TEST_F(RivalsScreenTest, TheLeaguesButtonTellsWhenItOpens) {
    show(SCENE_PVP);
    fingers::tap(Point{104, 290});
    deliver(Peer::message(e_command::errorNo, {}));
    // The league opens one day from now. There is no second tap: the one made before this reply
    // must still lead to the message, and the refusal in between must not cancel it.
    tellAny(e_command::leagureInfo,
            LeagureInfo{.openTime = static_cast<std::int32_t>(serverNow()) + 86'400, .stage = -1});
    play(0.1);
    EXPECT_TRUE(sight::seesFilled(LocalizedText("season_open_tip1")));
}

TEST_F(RivalsScreenTest, RankingsCountFromOneWhateverComesFirst) {
    g_my_player_info.pvpRank = 736;
    show(SCENE_TOP_PLAYERS);
    // The lower place comes first, in a reply of its own. Ranks count from zero, so 541 must
    // appear as "542", below 540, which appears as "541".
    for (const int rank : {541, 540})
        answerPacked(e_command::ackRankList, AckRankList{.players = {{.playerId = rank, .rank = rank}}});
    // With the two replies above, these empty ones make five parts.
    for (int part = 2; part < 5; ++part)
        answerPacked(e_command::ackRankList, AckRankList{});
    play(1);
    // Gives the height of the label with exactly this text, or -1 if there is none. Heights grow
    // upwards, so the greater one is nearer the top, and a comparison with 0 proves that the label
    // exists.
    const auto heightOf = [](const std::string& text) {
        float height = -1;
        sight::visit(*engine::director().runningScene(), [&](engine::Node& node) {
            if (const auto* const label = dynamic_cast<engine::Label*>(&node); label && label->text() == text)
                height = fingers::centreOf(node).y;
        });
        return height;
    };
    EXPECT_TRUE(sight::sees("737")) << "the player's own rank must be shown";
    EXPECT_GT(heightOf("541"), heightOf("542"));
    EXPECT_GT(heightOf("542"), 0);

    show(SCENE_TOWER_RANKING);
    // Unlike the ranking above, this reply counts the player's own rank from one: 736 is shown as
    // 736. The three players are equal and carry no rank, so their numbers come from their places
    // in the list.
    answerPacked(e_command::ackTowerRank,
                 AckTowerRank{.rank = 736, .players = std::vector(3, TowerRankPlayer{.floor = 77})});
    play(1);
    EXPECT_TRUE(sight::sees("736")) << "the player's own rank must be shown";
    EXPECT_GT(heightOf("1"), heightOf("2"));
    EXPECT_GT(heightOf("2"), heightOf("3"));
    EXPECT_GT(heightOf("3"), 0);
}

TEST_F(RivalsScreenTest, NoEntryBreaksTheListOfExplorers) {
    AckLBSList reply{.result = 1, .gold = 5};
    // Four kinds with five names each give 20 explorers. The kind -1 lies below the others.
    for (const int kind : {0, 1, 2, -1})
        for (const std::string& name : kNames)
            reply.players.push_back(stranger(kind, name));
    show(SCENE_EXPLORE);
    answer(e_command::ackLBSList, reply);
    answer(e_command::ackLBSList, reply);
    play(1);
    answer(e_command::ackLBSList, AckLBSList{.result = 7});
    // Still 20 after two equal replies, so a reply replaces the list and doesn't add to it. The
    // reply with result 7 has no players, yet it leaves the list as it was.
    EXPECT_EQ(g_LBS_list.players.size(), 20u);
    fingers::tapAll();
    for (const LBSPlayerInfoData& entry : reply.players) {
        // The formation page takes its explorer from this global, so it has to be set before the
        // page is shown.
        g_select_LBS_player = entry;
        show(SCENE_NEARBY_FORMATION);
        fingers::tapAll();
        play(0.5);
    }
    // Has the result 1 of the full reply but no players, so the list page opens after an answer
    // that found nobody.
    answer(e_command::ackLBSList, AckLBSList{.result = 1});
    show(SCENE_NEARBY_LIST);
    fingers::tapAll();
}

}  // namespace
