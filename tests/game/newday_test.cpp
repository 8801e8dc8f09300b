// What a new day renews appears on the open page by itself: if the player stays on it, comes back from
// another application, or has lost the connection meanwhile.
#include <map>
#include <regex>
#include <set>

#include "Classes/core/Lander.h"
#include "Classes/core/ServerClock.h"
#include "Classes/core/state/DrawState.h"
#include "Classes/core/state/PveState.h"
#include "Classes/core/state/PvpState.h"
#include "Classes/core/state/TowerState.h"
#include "Classes/ui/PowerRefill.h"
#include "Classes/ui/Things.h"
#include "engine/application.h"
#include "localserver/Events.h"
#include "share/include/BattleConfigClient.h"
#include "share/include/PvpConfig.h"
#include "tests/support/game_test.h"
#include "tests/support/tells.h"

namespace {

// Checks what an open page shows and what an order costs when midnight passes. spendTheDay uses up
// the day's limits on the server, after which the tests fetch the player's state so that the
// client knows it too; then the clock is moved, with the client running, in the background or cut
// off. look and textsOf turn a page into a set of texts, which can be compared with those after a
// fresh login. The later tests give paid orders around midnight and watch the gems and the
// requests.
constexpr int kMap = 101, kField = 1;

using Texts = std::multiset<std::string>;

// A page under test: its name serves as the key of the results and in messages, and open does
// whatever is needed to reach it.
struct Page {
    const char* name;
    std::function<void()> open;
    const char* counts = ".*";  // pattern of the texts to compare; other texts change by themselves
};

class NewDayTest : public GameTest {
protected:
    // Changes the server's world alone; the caller must fetch the player's state before the client
    // can show it. It runs again for each page and way, so battle records, swords and gems are set
    // to fixed values instead of being added to.
    void spendTheDay() {
        // Read first: while `world` exists, the server's tables replace the client's.
        const auto stages = BattleConfigClient::GetInstance()->findField(kMap, kField)->battles;
        const auto world = server.world();
        Player& me = *world->find(static_cast<std::uint32_t>(g_my_player_info.playerId));
        // Hands the command straight to the server's own code in a session for this player,
        // without client or connection, so that its effects on the world come about at once.
        const auto order = [&](e_command command, const auto&... record) {
            Session session{.player = &me};
            Answers().give(*world, session, message(command, record...));
        };
        const auto climb = [&me] {
            for (int battle = TowerState::kFirstBattle; battle < TowerState::kFirstBattle + 7; ++battle)
                me.finishedBattles[battle] = {.battleId = battle, .stars = 3, .battleCount = 1};
        };
        me.info.gems = 10'000;
        // The tower is climbed, reset and climbed again, so that the day's reset is used and there
        // is progress once more.
        climb();
        order(e_command::resetTower);
        climb();
        order(e_command::getTasks);
        ++me.own.of<Deeds>().draws;  // counts for a task of the day
        int& swords = me.items[PvpConfig::GetInstance()->need_item_id];
        // The refill is ordered with no swords left; afterwards 3 is set, whatever the refill
        // gave, so the page starts from a known count.
        swords = 0;
        order(e_command::refillSwords);
        swords = 3;
        for (const auto& [id, stage] : stages)
            me.finishedBattles[id] = {.battleId = id, .stars = 3, .battleCount = 99, .resetCount = 1};
        // The orders above may have cost gems, so the balance is set again to the fixed sum.
        me.info.gems = 10'000;
    }
    // After each quarter of an hour a client requests what a new day renews. The player's id sets the delay,
    // so that clients don't all ask together. A tap ends the delay.
    void expectSpreadQuestions() {
        // Seconds to the next quarter: 250 seconds into one, it gives 650; on the border itself it
        // gives the full 900.
        const auto toQuarter = [] { return 900 - static_cast<double>(engine::wallSeconds() % 900); };
        // The first round lets the delay run out, the second taps. Each begins at a new quarter,
        // so the first can't use up the request of the second.
        for (const bool looks : {false, true}) {
            // The client of a player with the id 100 sends its requests about 100 seconds after the quarter.
            const int himself = std::exchange(g_my_player_info.playerId, 100);
            engine::advanceClock(toQuarter() + 10);
            // Clears the requests counted so far, so that sent speaks of this round alone.
            server.takeRequests();
            wait(120);
            // About 10 seconds after the quarter, the delay of about 100 seconds isn't over, so no
            // request may be out yet.
            EXPECT_EQ(sent(e_command::getTasks), 0);
            if (looks)
                fingers::tap(engine::Point{1, 1});
            else
                engine::advanceClock(100);
            wait(120);
            // Either 100 seconds more have passed, which makes about 110, or the tap has ended the
            // delay: in both cases exactly one request.
            EXPECT_EQ(sent(e_command::getTasks), 1) << looks;
            // The real id must come back, because the player is looked up in the world by it.
            g_my_player_info.playerId = himself;
        }
        engine::advanceClock(300);  // past the minutes in which clients request what a new day renews
    }
    static Texts textsOf(const Page& page) {
        // Running clocks would differ between two looks, so 12:34 and 1:05:09 both become the word
        // time before the comparison.
        static const std::regex kTime(R"(\d+:\d\d(:\d\d)?)");
        const std::regex counts(page.counts);
        Texts all;
        sight::visit(*engine::director().runningScene(), [&](engine::Node& node) {
            const auto* const label = dynamic_cast<engine::Label*>(&node);
            // The whole text must fit the pattern: with the arena's pattern 7/10 is kept, while a
            // sentence containing 7/10 is dropped.
            if (label && std::regex_match(label->text(), counts))
                all.insert(std::regex_replace(label->text(), kTime, "time"));
        });
        return all;
    }
    // Whether a box asks this question and names this price in gems.
    static bool isAsked(const char* question, int price) {
        // If the question has no place for the number, formatText gives it back unchanged and the
        // amount is expected after it; otherwise the number stands inside.
        const std::string text = LocalizedText(question), told = engine::formatText(text, price);
        const std::string asked = told == text ? text + amountOf(Thing::gems, price) : told;
        bool isFound = false;
        sight::visit(*engine::director().runningScene(), [&](engine::Node& node) {
            const auto* const label = dynamic_cast<engine::Label*>(&node);
            isFound = isFound || (label && label->text().starts_with(asked));
        });
        return isFound;
    }
    static void wait(int frames) {
        while (frames-- > 0)
            frame();
    }
    static Texts look(const Page& page) {
        page.open();
        wait(200);
        return textsOf(page);
    }
};

TEST_F(NewDayTest, RenewsTheOpenPage) {
    const Page pages[] = {{"stages",
                           [] {
                               pveState().selectField(kMap, kField);
                               pveState().battleType = kEliteStages;
                               JumpScene(SCENE_BATTLE_MENU);
                           }},
                          {"arena",
                           [] {
                               JumpScene(SCENE_PVP);
                               wait(60);
                               JumpScene(SCENE_PVP_FIND);
                           },
                           R"(\d+/10)"},
                          {"tower", [] { JumpScene(SCENE_TOWER); }},
                          {"tasks", [] {
                               JumpScene(SCENE_HOME);
                               wait(60);
                               GameSceneManager::taskPopUp();
                           }}};
    const std::pair<const char*, std::function<void()>> ways[] = {
        {"he stays", [] { engine::advanceClock(86'400); }},
        {"from the background",
         [] {
             engine::enterBackground();
             engine::advanceClock(86'400);
             engine::enterForeground();
         }},
        {"after a lost connection", [this] {
             // Connections are refused before the hang-up, or the client could be back before
             // midnight.
             server.refuseConnections(true);
             server.hangUp();
             wait(30);
             engine::advanceClock(86'400);
             server.refuseConnections(false);
         }}};
    comeHome();
    expectSpreadQuestions();
    std::map<std::string, std::map<std::string, Texts>> seen;
    std::map<std::string, Texts> spent;
    for (const auto& [way, passMidnight] : ways)
        for (const Page& page : pages) {
            spendTheDay();
            g_lander.fetchPlayerState();
            ASSERT_TRUE(until([] { return g_lander.hasPlayerState(); }));
            spent[page.name] = look(page);
            passMidnight();
            // The page isn't opened again here, so whatever has changed on it was renewed without
            // the player's help.
            wait(300);
            seen[page.name][way] = textsOf(page);
            if (page.name == std::string("arena")) {
                // The arena's pattern lets only counts through, so the price of a refill is
                // compared separately; it must be back at the first step.
                EXPECT_EQ(pvpState().m_selfInfo.refillPrice,
                          PvpConfig::GetInstance()->GetFillSwordNeedToken(1))
                    << way;
            }
        }
    quit();
    comeHome();
    for (const Page& page : pages) {
        const Texts fresh = look(page);
        // If the spent day looked like a fresh one, the comparisons below would pass without any
        // renewal.
        EXPECT_NE(spent[page.name], fresh) << page.name;
        for (const auto& [way, texts] : seen[page.name])
            EXPECT_EQ(texts, fresh) << page.name << ", " << way;
    }
}

// Midnight falls while the player thinks about a price, and the server is slow.
TEST_F(NewDayTest, NothingCostsAnythingElseThanItSays) {
    comeHome();
    const auto me = [](LocalServer::HeldWorld& world) -> Player& {
        return *world->find(static_cast<std::uint32_t>(g_my_player_info.playerId));
    };
    const auto gems = [&] {
        auto world = server.world();
        return me(world).info.gems;
    };
    const auto tire = [&] {
        auto world = server.world();
        me(world).info.power = 0;
        me(world).info.powerTimeBase = static_cast<std::int32_t>(engine::wallSeconds());
    };
    const auto passMidnight = [&] {
        // To the next midnight and 10 seconds beyond; from 23:00 that makes 3600 + 10 = 3610
        // seconds.
        engine::advanceClock(
            static_cast<double>(engine::atHour(engine::wallSeconds(), 0, 1) - engine::wallSeconds() + 10));
        tire();  // uses up the power that has grown meanwhile
    };
    const std::string yes = LocalizedText("alertview_confirm");
    const struct {
        const char* name;
        SCENE_ID page;
        std::function<void()> order;
        // A function and not a number, because the price is asked for again after midnight.
        std::function<int()> price;
        const char* question;  // null: the tap pays without a question
    } kCases[] = {
        {"power", SCENE_HOME,
         [] { refillPower(*GameSceneManager::SharedGameSceneManager()->GetCurrentSceneLayer(), [] {}); },
         priceOfPower, "buy_power_confirm_info"},
        {"tower", SCENE_TOWER, [] { tap("Begin again"); }, [] { return 0; }, "babel_tower_battle_reset"},
        {"guests", SCENE_PUB_ACTIVITY, [] { tap("Now"); },
         [] { return static_cast<int>(g_lotteryPool.changePrice()); }, nullptr}};
    for (const auto& one : kCases) {
        SCOPED_TRACE(one.name);
        spendTheDay();
        tire();
        {
            auto world = server.world();
            // With two purchases already made today, the question opened before midnight can name
            // another price than the one due after it.
            me(world).powerBought.boughtToday = 2;
        }
        g_lander.fetchPlayerState();
        ASSERT_TRUE(until([] { return g_lander.hasPlayerState(); }));
        JumpScene(one.page);
        wait(120);
        if (one.question) {
            one.order();
            ASSERT_TRUE(until([&] { return button(yes) != nullptr; }));
            wait(30);
        }
        const int before = gems();
        // Until the delay is lifted, answers take 300 milliseconds, so the tap can come before the
        // client has heard of the new day.
        server.delayAnswers(std::chrono::milliseconds(300));
        passMidnight();
        if (one.question)
            fingers::tap(*button(yes));
        else
            one.order();
        wait(60);
        server.delayAnswers({});
        EXPECT_EQ(gems(), before) << "no gems may be paid before the player confirms the new price";
        if (one.question) {
            EXPECT_TRUE(until([&] { return isAsked(one.question, one.price()); })) << one.price();
        } else {
            EXPECT_TRUE(until([] { return sight::seesFilled(LocalizedText("new_day")); }));
        }
        // Read after midnight, this is what the second order has to cost. For the tower it is 0,
        // so there the gems stay the same.
        const int price = one.price();
        wait(60);
        if (one.question)
            tap(yes);
        else
            one.order();
        EXPECT_TRUE(until([] { return !sight::find<WaitProgress>(); }));
        EXPECT_EQ(gems(), before - price);
    }
}

// An order given without a connection waits for the next login. If the guests have changed by then, it isn't
// sent: the player mustn't pay for guests whom he hasn't seen.
TEST_F(NewDayTest, NothingIsPaidUnseenAfterALostConnection) {
    comeHome();
    spendTheDay();
    g_lander.fetchPlayerState();
    ASSERT_TRUE(until([] { return g_lander.hasPlayerState(); }));
    JumpScene(SCENE_PUB_ACTIVITY);
    wait(120);
    const int gems = g_my_player_info.gems;
    server.refuseConnections(true);
    server.hangUp();
    wait(30);
    engine::advanceClock(86'400);
    // Clears the earlier requests, so that a changeLotteryPool sent after the new login would show
    // in sent.
    server.takeRequests();
    tap("Now");
    server.refuseConnections(false);
    EXPECT_TRUE(until([] { return sight::seesFilled(LocalizedText("new_day")); }));
    EXPECT_EQ(sent(e_command::changeLotteryPool), 0);
    EXPECT_EQ(g_my_player_info.gems, gems);
}

// When answers come late, the client's clock is behind the server's, and reaches midnight too late.
TEST_F(NewDayTest, ASlowLineHidesNoMidnight) {
    comeHome();
    spendTheDay();
    server.delayAnswers(std::chrono::seconds(4));
    JumpScene(SCENE_PUB_ACTIVITY);
    g_lander.fetchPlayerState();
    wait(600);
    ASSERT_TRUE(g_lander.hasPlayerState());
    const int gems = g_my_player_info.gems;
    // Midnight is fixed when the lambda is made; worked out again after midnight, it would be that
    // of the following day. Negative seconds lie before it.
    const auto advanceTo = [midnight = engine::atHour(engine::wallSeconds(), 0, 1)](int second) {
        engine::advanceClock(static_cast<double>(midnight + second - engine::wallSeconds()));
    };
    advanceTo(-600);
    fingers::tap(engine::Point{1, 1});
    wait(600);
    advanceTo(1);
    // The server is 1 second past midnight, but a client 4 seconds behind still stands at 900 + 1
    // - 4 = 897 in the last quarter of the old day. Without this gap the draw below wouldn't test
    // a late clock.
    ASSERT_GT(serverNow() % 900, 890);
    tap("Draw one");
    wait(600);
    EXPECT_EQ(server.world()->find(g_my_player_info.playerId)->info.gems, gems)
        << "the player hasn't seen today's guests";
}

}  // namespace
