// Requests that cost or give something, with double taps and with answers that come late, twice or never, or
// are refusals. Afterwards client and server must agree, and what the player was told must be true.
#include <set>

#include "Classes/core/CountDown.h"
#include "Classes/core/state/ActivityState.h"
#include "Classes/core/state/CardState.h"
#include "Classes/core/state/EquipmentState.h"
#include "Classes/core/state/PveState.h"
#include "Classes/core/state/StoreState.h"
#include "Classes/net/Send.h"
#include "engine/base/clock.h"
#include "localserver/Events.h"
#include "share/include/BattleConfigClient.h"
#include "tests/support/game_test.h"
#include "tests/support/news.h"
#include "tests/support/possessions.h"
#include "tests/support/warm_spring.h"

namespace {

// Runs a table of purchases, claims and trades once for each fate that a request can meet. For
// each entry the test prepares server and page, forgets the requests and notices so far, orders
// the mishap, and acts with double taps. When all answers are in, it compares the client's
// possessions with the server's, the last notice with what really changed, and the number of
// requests with one. All entries of a run share one player, so each starts from what the entries
// before it left.
constexpr engine::Point kBack{52, 954}, kBackAbove{52, 1088}, kHome{65, 66};
constexpr int kTired = 5;

// What happens to a request and its answer; without a mishap, the answer only comes late. `isDone`: the
// server carries the request out. `isTold`: the answer reaches the client.
struct Fate {
    // Becomes part of the test's name, so it must be unique and consist of letters, digits or
    // underscores.
    const char* how;
    std::optional<Mishap> mishap;
    bool isDone = true, isTold = true;
};
// The test library prints a parameter with this operator when a case fails.
std::ostream& operator<<(std::ostream& out, const Fate& fate) {
    return out << fate.how;
}

class DeedsTest : public GameTest, public testing::WithParamInterface<Fate> {
protected:
    static void play(int frames) {
        for (int i = 0; i < frames; ++i)
            frame();
    }
    static void open(SCENE_ID scene) {
        JumpScene(scene);
        play(90);  // rows slide in
    }
    // The page is chosen before the jump, because the scene opens with the one that is set then.
    static void open(ActivityType page) {
        activityState().childType = page;
        open(SCENE_ACTIVITIES);
    }
    static void open(STORE_TAB_TYPE tab) {
        storeState().tabType = tab;
        open(SCENE_STORE);
    }
    // Taps twice, the second time before the first tap can have had an answer.
    static void pressAt(engine::Point place) {
        // The second tap lands at the same place without waiting, so a page that doesn't lock
        // itself at once would send its request twice.
        fingers::tap(place);
        fingers::tapAtOnce(place);
    }
    // A missing button ends only this function; the loop over the deeds checks for that after each
    // action.
    static void press(const std::string& title) {
        ASSERT_TRUE(until([&] { return button(title) != nullptr; })) << title;
        pressAt(fingers::centreOf(*button(title)));
    }
    // The confirming tap is doubled too, since for many deeds it is the one that sends the
    // request.
    static void confirm() { press(LocalizedText("alertview_confirm")); }

    Player& me(World& world) { return *world.find(g_my_player_info.playerId); }
    // Sets the same low power on both sides and starts its time base now, so that neither side
    // counts power for time already past. If only one side were changed, the comparison afterwards
    // would fail.
    void tire() {
        const auto world = server.world();
        MyPlayerInfo& info = me(*world).info;
        info.power = g_my_player_info.power = kTired;
        info.powerTimeBase = static_cast<std::int32_t>(engine::wallSeconds());
        CountDown::GetInstance()->up_server_time(0, 0, kTired);
    }
    // Takes the named part out of the player's packed state and loads the rest again. That part
    // then starts afresh, whatever earlier deeds did to it.
    void forget(const std::string& what) {
        const auto world = server.world();
        auto all = me(*world).own.packed();
        all.erase(what);
        me(*world).own.unpack(std::move(all));
    }
    // Whether a toast like "Yours now: Gold*50", or the result of a training, fits what has changed on the
    // server.
    bool isTrue(const std::string& told, const Player& before) {
        // This notice names no gains, so there is nothing to compare.
        if (told == LocalizedText("order_done"))
            return true;
        const auto world = server.world();
        const Player& now = me(*world);
        // The sum of all three training levels over all heroes, so it doesn't matter which hero
        // was trained.
        const auto lessons = [](const Player& player) {
            std::uint32_t sum = 0;
            for (const auto& [id, card] : player.cards)
                sum += card.trainLevel1 + card.trainLevel2 + card.trainLevel3;
            return sum;
        };
        // Without a "*" the text is the result of a training. It must contain a "+" exactly when
        // the levels on the server have risen.
        const std::size_t count = told.find('*');
        if (count == std::string::npos)
            return (lessons(now) > lessons(before)) == (told.find('+') != std::string::npos);
        // Collects how much gold, the number of heroes and each item have changed. For "Gold*50"
        // the 50 must be among these differences.
        std::set<std::int64_t> gains{now.info.gold - before.info.gold,
                                     std::ssize(now.cards) - std::ssize(before.cards)};
        // An item that the player didn't have before counts from 0.
        for (const auto& [id, held] : now.items)
            gains.insert(held - (before.items.contains(id) ? before.items.at(id) : 0));
        return gains.contains(std::stoi(told.substr(count + 1)));
    }
    // Power is left out because it changes with time; the callers add or compare it separately.
    static std::string allOf(const Player& player) {
        return engine::formatText("honor %d, friend points %d, bags %d %d, ", player.info.honor,
                                  player.info.friendPoints, player.info.cardBagSize,
                                  player.info.equipBagSize) +
               textOf(player);
    }
    std::string mine() {
        const auto world = server.world();
        return allOf(me(*world)) + engine::formatText(", power %d", me(*world).info.power);
    }
    // One point of difference in power is allowed, since the two sides may count a regained point
    // at different moments.
    void expectSameOnServer() {
        const auto world = server.world();
        EXPECT_EQ(allOf(asTheClientKnows()), allOf(me(*world)));
        EXPECT_NEAR(g_my_player_info.power, me(*world).info.power, 1);
    }
};

TEST_P(DeedsTest, ClientAndServerAgreeAfterwards) {
    const auto& [how, mishap, isDone, isTold] = GetParam();
    // So rich that no deed fails for lack of gold, gems or materials, even after all the deeds
    // before it.
    Possessions his{.level = 60,
                    .gold = 90'000'000,
                    .gems = 900'000,
                    .cards = {{153048, 60}, {151014, 60, 2}},
                    .teamSize = 1};
    // Adds 12 heroes of each kind; 131014 is listed twice and gets 24. With the first two that
    // makes 98, which the bag of 180 set below can hold.
    for (const int kind : {531401, 532402, 541404, 543403, 131014, 131014, 211028, 213098})
        his.cards.insert(his.cards.end(), 12, {kind});
    his.equips.assign(40, {11});
    for (int item = 11; item < 30; ++item)
        his.items[item] = 500;
    const Gains owned = comeHomeWith(his);
    const std::uint32_t hero = owned.cards[0].id, other = owned.cards[1].id;
    {
        const auto world = server.world();
        MyPlayerInfo& info = me(*world).info;
        info.cardBagSize = 180;
        info.honor = info.vipExp = 500'000;
    }
    warmTheSpring(server);
    // The world was changed behind the client's back, so the player logs in again to learn of the
    // larger bag, the honour and the spring.
    quit();
    comeHome();

    News news;
    // "open" prepares and may send requests of its own, which aren't counted; "act" is what the
    // mishap and the checks apply to. "request" must be the command that "act" sends, or the
    // mishap never strikes.
    const struct {
        const char* name;
        e_command request;
        std::function<void()> open, act;
        const char* words = nullptr;  // key of the toast after a lost answer; null: the toast names the gains
    } kDeeds[] = {
        {"exchange", e_command::exchangeCards, [&] { open(SCENE_HALLOWEEN); }, [&] { press("Exchange"); },
         "exchange_sucess"},
        {"break up", e_command::decomposeCard, [&] { open(SCENE_DECOMPOSE); },
         [&] {
             fingers::tap({493, 804});
             confirm();
         }},
        {"sell a card", e_command::sellCards, [&] { open(SCENE_SELL_CARDS); },
         [&] {
             fingers::tap({350, 826});
             tap("Sell");
             confirm();
         }},
        {"feed a hero", e_command::strengthen,
         [&] {
             // The hero is chosen before the scene opens, and the assignment also clears any food
             // left from earlier.
             strengthenState() = {.selectCardId = hero};
             open(SCENE_STRENGTHEN);
         },
         [&] {
             tap("Fill for me");
             press("Strengthen");
         }},
        {"feed a knife", e_command::upgradeEquip,
         [&] {
             equipUpgradeState() = {};
             open(SCENE_EQUIP_UPGRADE);
         },
         [&] {
             tap("Fill for me");
             press("Strengthen");
         }},
        {"train a hero", e_command::trainCard,
         [&] {
             trainState().selectCardId = hero;
             open(SCENE_CARD_TRAIN);
         },
         [&] { press("Train"); }},
        {"teach a hero", e_command::buyMaterials,
         [&] {
             // The tested request is the purchase of materials; the page asks for the better skill
             // by itself afterwards.
             skillState() = {.selectCardId = hero,
                             .selectSkillId = my_card_data_manager.GetByID(hero)->skills[0].skillId};
             open(SCENE_SKILL_UP);
             if (!button("Buy the rest")) {  // uses up materials that the player has already
                 tap("Improve");
                 play(90);
             }
         },
         [&] {
             tap("Buy the rest");
             press(LocalizedText("skill_level_up"));
         }},
        {"trade powers", e_command::transformCards,
         [&] {
             transformState() = {hero, other};
             open(SCENE_TRANSFORM);
         },
         [&] {
             tap("Trade");
             confirm();
         }},
        {"other guests", e_command::changeLotteryPool, [&] { open(SCENE_PUB_ACTIVITY); },
         [&] { press("Now"); }},
        {"ten draws' chest", e_command::claimTenDraws,
         [&] {
             open(SCENE_HOME);
             // Three draws of ten are sent directly, so that there is a chest to claim when the
             // page opens.
             for (int i = 0; i < 3; ++i)
                 send(e_command::drawLottery, LotteryRequest{.lotteryType = 2, .count = 10});
             play(5);
             open(SCENE_LOTTERY_GEM);
         },
         [&] {
             tap("Look");
             press("Take it");
         }},
        {"honour goods", e_command::buyHonorItem,
         [&] {
             // The store is made anew, so goods bought or changed in an earlier deed can't stand
             // in the way.
             forget("honor store");
             open(STORE_TAB_HONOR);
         },
         [&] {
             fingers::tap({231, 620});
             press("Buy");
         },
         "PurchaseSuccess"},
        {"new honour goods", e_command::refreshHonorStore,
         [&] {
             forget("honor store");
             open(STORE_TAB_HONOR);
         },
         [&] {
             fingers::tap({77, 410});
             press("Change them");
         }},
        {"room", e_command::buyCardBag,
         [&] {
             server.world()->find(g_my_player_info.playerId)->cardBagBought = 0;
             open(STORE_TAB_ITEMS);
         },
         [&] {
             fingers::tap({320, 650});
             confirm();
         },
         "buy_bag_success"},
        {"power", e_command::buyPower,
         [&] {
             tire();
             open(STORE_TAB_ITEMS);
         },
         [&] {
             fingers::tap({320, 370});
             confirm();
         },
         "buy_power_success"},
        {"missed power", e_command::buyOfflinePower,
         [&] {
             tire();
             server.world()->find(g_my_player_info.playerId)->own.of<MissedPower>() = {.points = 60};
             open(EVENT_MISSED_POWER);
         },
         [&] { press("Take power"); }, "buy_power_success"},
        {"spent gems", e_command::claimRebate,
         [&] {
             forget("season");
             server.world()->find(g_my_player_info.playerId)->own.of<SpentGems>().count = 600;
             open(EVENT_REBATE);
         },
         [&] { press("Take"); }, "task_success"},
        {"a letter's gift", e_command::takeMailAnnex,
         [&] {
             {
                 const auto world = server.world();
                 // The new letter must be the only one, because the tap below goes to a fixed
                 // place in the list.
                 me(*world).mails.clear();
                 world->sendMail(me(*world), "For you", "Enjoy it.", {{.kind = giftGold, .count = 50}});
             }
             open(SCENE_MAIL);
             fingers::tap({300, 850});
         },
         [&] { press("Take all"); }},
        {"a task's reward", e_command::claimTaskReward,
         [&] {
             {
                 // One task alone remains, so its row is where the tap expects it, and the
                 // recharged gems make it complete.
                 const auto world = server.world();
                 me(*world).tasks = {{.taskId = 2001}};
                 me(*world).own.of<Deeds>().rechargedGems = 60;
             }
             // The client has to ask again, since it can't notice a task that was put straight
             // into the world.
             send(e_command::getTasks);
             play(5);
             open(SCENE_GIFTS);
         },
         [&] {
             pressAt({400, 830});
         },
         "task_success"},
        {"a place's reward", e_command::claimFieldReward,
         [&] {
             {
                 const auto world = server.world();
                 // All five stages get 3 stars and the record of claimed rewards is emptied, which
                 // leaves a reward to take. The client then asks for both lists before the map
                 // opens.
                 for (int stage = 10100101; stage <= 10100105; ++stage)
                     me(*world).finishedBattles[stage] = {.battleId = stage, .stars = 3};
                 me(*world).fieldRewards.clear();
             }
             send(e_command::getFieldsWithReward);
             send(e_command::getFinishedBattles);
             open(SCENE_MAP);
             fingers::tap({159, 244});
             play(90);
         },
         [&] {
             pressAt({500, 861});
         },
         "task_success"},
        {"a bath", e_command::takeHotSpring,
         [&] {
             tire();
             forget("baths");
             open(EVENT_HOT_SPRING);
         },
         [&] { press("Take power"); }, "acticity_hotspring"},
        {"more fights on a stage", e_command::resetBattle,
         [&] {
             constexpr int kStage = 10100101;
             // A count of 99 stands for fights that are used up, so that the page offers to buy
             // more.
             me(*server.world()).finishedBattles = {
                 {kStage, {.battleId = kStage, .stars = 3, .battleCount = 99}}};
             send(e_command::getFinishedBattles);
             play(5);
             const BattleConfigStruct& stage = *BattleConfigClient::GetInstance()->FindBattle(kStage);
             pveState().selectField(stage.mapId, stage.fieldId);
             open(SCENE_BATTLE_MENU);
         },
         [&] {
             fingers::tap({300, 675});
             confirm();
         }},
    };
    for (const auto& [name, request, open, act, words] : kDeeds) {
        SCOPED_TRACE(name);
        open();
        // Answers to the requests made while opening must be in, or they would change the state
        // recorded below.
        ASSERT_TRUE(until([&] { return server.settle(); }));
        play(2);
        // Empties the list of received requests, so that the count at the end covers only this
        // deed.
        server.takeRequests();
        // With no mishap the answer comes 3 seconds late, which leaves time to try leaving the
        // page.
        if (mishap)
            server.befall(*mishap, request);
        else
            server.delayAnswers(std::chrono::seconds(3));
        news.all.clear();
        const std::string before = mine();
        // A full copy from before the deed, needed to work out the gains that the notice claims.
        const Player owned = me(*server.world());
        act();
        // A failed ASSERT inside press() returns from press() alone, so the failure has to be
        // caught here.
        ASSERT_FALSE(HasFatalFailure());
        // A second request sent right behind gives the server an answer that can arrive before the
        // deed's own.
        if (mishap == Mishap::overtaken)
            send(e_command::getTasks);
        // While the answer is awaited, neither of the back buttons nor the home button may lead
        // off the page.
        if (!mishap)
            expectToStay({kBack, kBackAbove, kHome});
        // A tap on a box doesn't end the wait by itself: only a later look that finds neither a
        // box nor the waiting sign does.
        const auto isOver = [] {  // also confirms open boxes
            if (auto* const box = button(LocalizedText("alertview_confirm")))
                fingers::tap(*box);
            return !sight::find<WaitProgress>() && !button(LocalizedText("alertview_confirm"));
        };
        // Frames of a tenth of a second get through the client's waiting time in few steps when no
        // answer comes.
        ASSERT_TRUE(stepUntil(isOver, [] { engine::director().frame(1.0 / 10); }));
        // The delay must end before the next deed opens its page.
        server.delayAnswers({});
        ASSERT_TRUE(until([&] { return server.settle(); }));
        play(30);
        expectSameOnServer();
        // Something must have changed exactly when the server carried out the request, power
        // included.
        EXPECT_EQ(mine() != before, isDone);
        const std::string last = news.last();
        // If nothing was done, the player must hear that the order is lost. A refusal has its own
        // words, and the chest of ten draws yet another.
        if (!isDone)
            EXPECT_EQ(last, LocalizedText(mishap != Mishap::refused             ? "order_lost"
                                          : request == e_command::claimTenDraws ? "reward_gone"
                                                                                : "unknow_error"));
        else if (isTold)
            EXPECT_FALSE(last == LocalizedText("order_lost") || last == LocalizedText("order_done")) << last;
        else if (words)
            EXPECT_EQ(last, LocalizedText(words));
        else
            EXPECT_TRUE(isTrue(last, owned)) << last;
        const std::vector<Message> sent = server.takeRequests();
        // In spite of double taps and lost answers the server may get the request once. If it went
        // unheard it doesn't count, and the client mustn't repeat it by itself.
        EXPECT_EQ(std::ranges::count(sent, request, &Message::command), mishap == Mishap::unheard ? 0 : 1);
    }
}
// The two flags choose the checks. "cut" is done but not told, so the client must find out the
// gains itself; "unheard" is neither, so the notice must be "order_lost" and the state unchanged.
INSTANTIATE_TEST_SUITE_P(, DeedsTest,
                         testing::Values(Fate{"late", {}}, Fate{"refused", Mishap::refused, false},
                                         Fate{"twice", Mishap::twice}, Fate{"cut", Mishap::cut, true, false},
                                         Fate{"unheard", Mishap::unheard, false, false},
                                         Fate{"silence", Mishap::silence, true, false},
                                         Fate{"overtaken", Mishap::overtaken},
                                         Fate{"phoneCall", Mishap::phoneCall, true, false}),
                         [](const auto& info) { return info.param.how; });

}  // namespace
