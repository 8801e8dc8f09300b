// Whatever costs or gives something: its answer may be late, refused, come twice or never, and the finger may
// be nervous. Both sides know the same afterwards.
#include "Classes/core/CountDown.h"
#include "Classes/core/state/ActivityState.h"
#include "Classes/core/state/CardState.h"
#include "Classes/core/state/EquipmentState.h"
#include "Classes/core/state/StoreState.h"
#include "Classes/net/Send.h"
#include "engine/base/clock.h"
#include "localserver/Events.h"
#include "tests/support/game_test.h"
#include "tests/support/possessions.h"
#include "tests/support/warm_spring.h"

namespace {

constexpr engine::Point kBack{52, 954}, kBackAbove{52, 1088}, kHome{65, 66};
constexpr int kTired = 5;

class DeedsTest : public GameTest {
protected:
    static void play(int frames) {
        for (int i = 0; i < frames; ++i)
            frame();
    }
    static void open(SCENE_ID scene) {
        JumpScene(scene);
        play(90);  // rows slide in
    }
    static void open(ActivityType page) {
        activityState().childType = page;
        open(SCENE_ACTIVITIES);
    }
    static void open(STORE_TAB_TYPE tab) {
        storeState().tabType = tab;
        open(SCENE_STORE);
    }
    // Twice, before anybody can know what came of the first tap.
    static void pressAt(engine::Point place) {
        fingers::tap(place);
        fingers::tapAtOnce(place);
    }
    static void press(const std::string& title) {
        ASSERT_TRUE(until([&] { return button(title) != nullptr; })) << title;
        pressAt(fingers::centreOf(*button(title)));
    }
    static void confirm() { press(LocalizedText("alertview_confirm")); }

    Player& me(World& world) { return *world.find(g_my_player_info.playerId); }
    void tire() {
        const auto world = server.world();
        MyPlayerInfo& info = me(*world).info;
        info.power = g_my_player_info.power = kTired;
        info.powerTimeBase = static_cast<std::int32_t>(engine::wallSeconds());
        CountDown::GetInstance()->up_server_time(0, 0, kTired);
    }
    void forget(const std::string& what) {
        const auto world = server.world();
        auto all = me(*world).own.packed();
        all.erase(what);
        me(*world).own.unpack(std::move(all));
    }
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
    void expectTheTruth() {
        const auto world = server.world();
        EXPECT_EQ(allOf(asTheClientKnows()), allOf(me(*world)));
        EXPECT_NEAR(g_my_player_info.power, me(*world).info.power, 1);
    }
};

TEST_F(DeedsTest, NoMishapPartsTheClientFromTheServer) {
    Possessions his{.level = 60,
                    .gold = 90'000'000,
                    .gems = 900'000,
                    .cards = {{153048, 60}, {151014, 60, 2}},
                    .teamSize = 1};
    for (const int kind : {531401, 532402, 541404, 543403, 131014, 131014, 211028, 213098})
        his.cards.insert(his.cards.end(), 40, {kind});
    his.equips.assign(40, {11});
    for (int item = 11; item < 30; ++item)
        his.items[item] = 500;
    const Gains owned = comeHomeWith(his);
    const std::uint32_t hero = owned.cards[0].id, other = owned.cards[1].id;
    {
        const auto world = server.world();
        MyPlayerInfo& info = me(*world).info;
        info.cardBagSize = 5'000;
        info.honor = info.vipExp = 500'000;
    }
    warmTheSpring(server);
    quit();
    comeHome();

    const struct {
        const char* name;
        e_command request;
        std::function<void()> open, act;
    } kDeeds[] = {
        {"exchange", e_command::exchangeCards, [&] { open(SCENE_HALLOWEEN); }, [&] { press("Exchange"); }},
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
             skillState() = {.selectCardId = hero,
                             .selectSkillId = my_card_data_manager.GetByID(hero)->skills[0].skillId};
             open(SCENE_SKILL_UP);
             if (!button("Buy the rest")) {  // they were bought, but no lesson followed the lost answer
                 tap("Train");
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
             forget("honor store");
             open(STORE_TAB_HONOR);
         },
         [&] {
             fingers::tap({231, 620});
             press("Buy");
         }},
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
         }},
        {"power", e_command::buyPower,
         [&] {
             tire();
             open(STORE_TAB_ITEMS);
         },
         [&] {
             fingers::tap({320, 370});
             confirm();
         }},
        {"missed power", e_command::buyOfflinePower,
         [&] {
             tire();
             server.world()->find(g_my_player_info.playerId)->own.of<MissedPower>() = {.points = 60};
             open(EVENT_MISSED_POWER);
         },
         [&] { press("Take power"); }},
        {"spent gems", e_command::claimRebate,
         [&] {
             forget("season");
             server.world()->find(g_my_player_info.playerId)->own.of<SpentGems>().count = 600;
             open(EVENT_REBATE);
         },
         [&] { press("Take"); }},
        {"a letter's gift", e_command::takeMailAnnex,
         [&] {
             {
                 const auto world = server.world();
                 me(*world).mails.clear();
                 world->sendMail(me(*world), "For you", "Enjoy it.", {{.kind = giftGold, .count = 50}});
             }
             open(SCENE_MAIL);
             fingers::tap({300, 850});
         },
         [&] { press("Take all"); }},
        {"a bath", e_command::takeHotSpring,
         [&] {
             tire();
             forget("baths");
             open(EVENT_HOT_SPRING);
         },
         [&] { press("Take power"); }},
    };
    static std::string lastToast;
    uiHooks().toast = [toast = uiHooks().toast](const std::string& text, int style) {
        lastToast = text;
        toast(text, style);
    };
    for (const auto& [mishap, how] : {std::pair(std::optional<Mishap>(), "late"),
                                      {Mishap::refused, "refused"},
                                      {Mishap::twice, "twice"},
                                      {Mishap::cut, "cut"},
                                      {Mishap::unheard, "never, since nobody heard him"},
                                      {Mishap::silence, "never, and the line is dead"},
                                      {Mishap::overtaken, "after a later question"},
                                      {Mishap::phoneCall, "while the phone rings"}})
        for (const auto& [name, request, open, act] : kDeeds) {
            SCOPED_TRACE(engine::formatText("%s, answered %s", name, how));
            open();
            server.settle();
            server.takeRequests();
            if (mishap)
                server.befall(*mishap, request);
            else
                server.delayAnswers(std::chrono::seconds(3));
            const int told = timesTold();
            const std::string before = mine();
            act();
            ASSERT_FALSE(HasFatalFailure());
            if (mishap == Mishap::overtaken)
                send(e_command::getTasks);
            if (!mishap) {  // he can't leave before he has heard it
                const SCENE_ID page = GameSceneManager::SharedGameSceneManager()->GetCurrentSceneID();
                EXPECT_TRUE(sight::find<WaitProgress>());
                for (const engine::Point way : {kBack, kBackAbove, kHome})
                    fingers::tap(way);
                EXPECT_EQ(GameSceneManager::SharedGameSceneManager()->GetCurrentSceneID(), page);
            }
            ASSERT_TRUE(until([] {  // he confirms what he is told
                if (auto* const box = button(LocalizedText("alertview_confirm")))
                    fingers::tap(*box);
                return !sight::find<WaitProgress>() && !button(LocalizedText("alertview_confirm"));
            }));
            server.delayAnswers({});
            play(30);
            server.settle();
            play(30);
            expectTheTruth();
            const bool isDone = mishap != Mishap::refused && mishap != Mishap::unheard;
            EXPECT_EQ(mine() != before, isDone);
            if (mishap == Mishap::cut || mishap == Mishap::unheard || mishap == Mishap::silence) {
                EXPECT_NE(timesTold(), told) << "nobody has told him";
                EXPECT_EQ(lastToast != LocalizedText("order_lost"), isDone) << lastToast;
            }
            if (mishap == Mishap::refused) {
                EXPECT_NE(timesTold(), told) << "nobody has told him";
            }
            const std::vector<Message> sent = server.takeRequests();
            EXPECT_EQ(std::ranges::count(sent, request, &Message::command),
                      mishap == Mishap::unheard ? 0 : 1);
        }
}

}  // namespace
