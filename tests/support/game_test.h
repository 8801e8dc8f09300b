// Plays the whole game against the local server as a player would: reads texts and taps buttons.
#pragma once

#include <gtest/gtest.h>

#include <algorithm>
#include <chrono>
#include <filesystem>
#include <functional>
#include <thread>

#include "Classes/app/AppDelegate.h"
#include "Classes/core/GameSceneManager.h"
#include "Classes/core/JavaCall.h"
#include "Classes/core/Payment.h"
#include "Classes/core/PlayerState.h"
#include "Classes/core/ServerRecord.h"
#include "Classes/core/TeamManager.h"
#include "Classes/core/hooks/EventHooks.h"
#include "Classes/core/hooks/SocialHooks.h"
#include "Classes/core/state/LoginState.h"
#include "Classes/net/SocketClient.h"
#include "Classes/screens/login/ServerListConfig.h"
#include "Classes/ui/WaitProgress.h"
#include "engine/base/files.h"
#include "engine/base/main_queue.h"
#include "engine/director.h"
#include "localserver/LocalServer.h"
#include "share/include/LocaleConfig.h"
#include "share/include/ResVersion.h"
#include "share/include/TableSet.h"
#include "tests/support/afresh.h"
#include "tests/support/fingers.h"
#include "tests/support/java_machine.h"
#include "tests/support/noon.h"
#include "tests/support/patience.h"
#include "tests/support/sight.h"

extern "C" void Java_q_1nine_SocketUtil_callCheckVersion(JNIEnv*, jclass);

class GameTest : protected BeginsAtNoon, public testing::Test {
protected:
    static void SetUpTestSuite() {
        static const bool started = startJavaMachine(folder() + "/java");
        ASSERT_TRUE(started);
        JNIEnv* const env = engine::javaEnvironment();
        JNINativeMethod checkVersion{const_cast<char*>("callCheckVersion"), const_cast<char*>("()V"),
                                     reinterpret_cast<void*>(Java_q_1nine_SocketUtil_callCheckVersion)};
        env->RegisterNatives(env->FindClass("q_nine/SocketUtil"), &checkVersion, 1);
    }
    GameTest() {
        fingers::begin(testing::UnitTest::GetInstance()->current_test_info()->name());
        std::filesystem::remove_all(folder() + "/home/data");
        std::filesystem::create_directories(folder() + "/home/Documents");
        // Copies the shipped tables that name a server's address, and replaces it by the address of `server`.
        std::filesystem::create_directories(folder() + "/assets/config");
        for (const std::string table : {"assets/config/global.xml", "assets/config/connection.xml"}) {
            std::string settings = engine::readFile(SOURCE_FOLDER + table).value_or("");
            for (std::size_t at; (at = settings.find("http://127.0.0.1:8025")) != std::string::npos;)
                settings.replace(at, 21, server.webAddress());
            engine::writeFile(folder() + "/" + table, settings);
        }
        engine::setAssetFolders({folder() + "/assets/", std::string(SOURCE_FOLDER) + "assets/",
                                 std::string(SOURCE_FOLDER) + "build/art/"});
        engine::setWritablePath(folder() + "/home/data/files");
        engine::setSearchPaths({});
        for (auto& [id, player] : server.world()->players)
            player.info.name += '.';  // so that a random name for the new player is never taken
        java::call<std::string>("java/lang/System", "setProperty", std::string("game.payments"),
                                server.webAddress() + "/paid");
    }
    ~GameTest() override {
        forgetPayment();  // an open payment is stored on the device and would reach the next test
        quit();
    }

    // --- the application
    void start() {
        if (engine::director().hasEnded())
            engine::resetDirector();
        // Each frame waits until the server has handled all requests, so a test passes on a busy machine too.
        engine::director().setInput([this] {
            server.settle();
            if (!server.takePhoneCall())
                return;
            engine::enterBackground();
            engine::enterForeground();
        });
        loginState().noticeShown = loginState().activitiesShown = !readsNotices;
        engine::startRenderer(640, 1136, [] { return std::make_unique<AppDelegate>(); });
        frame();
        if (!isAskedToShare)
            socialHooks().share = [](int, int, const std::string&) { return false; };
        if (!isToldOfTasks)
            eventHooks().openTaskList = [](engine::Node*) {};
    }
    // Starts the game and waits for the list of servers, without which "Enter" does nothing.
    void reachTitle() {
        start();
        ASSERT_TRUE(until([] { return loginState().gotServerList; }));
    }
    // Opens the home page as a player who knows the game: no lessons and no introductions.
    void comeHome() {
        server.world()->everybodyIsKnown = true;
        reachTitle();
        tap("Enter");
        ASSERT_TRUE(untilScene(SCENE_HOME));
    }
    // Opens the home page with exactly these possessions; returns cards and gear in the order of `his`.
    Gains comeHomeWith(const Possessions& his) {
        comeHome();
        Gains gains;
        {
            const auto world = server.world();
            gains = world->setPossessions(*world->find(g_my_player_info.playerId), his);
        }
        quit();
        comeHome();
        return gains;
    }
    // Ends the game and resets all its state, as the end of the process would.
    void quit() {
        engine::director().end();
        while (engine::runFrame()) {
        }
        SocketClient::ReleaseInstance();
        ServerListConfig::CleanInstance();
        ResVersion::ReleaseInstance();
        startAfresh();
        TableSet::makeLive(std::make_unique<TableSet>());
    }
    static void frame() {
        engine::director().frame(1.0 / 60);
        std::this_thread::sleep_for(std::chrono::milliseconds(1));
    }
    static bool until(const std::function<bool()>& holds) {
        return stepUntil(holds, [] { engine::director().frame(1.0 / 60); });
    }
    static bool untilScene(SCENE_ID id) {
        if (!until([id] { return GameSceneManager::SharedGameSceneManager()->GetCurrentSceneID() == id; }))
            return false;
        look();
        return true;
    }
    // Steps a longer frame, since battles take minutes; sleeps mostly while the game waits for the server.
    static void quickFrame(int number) {
        engine::director().frame(1.0 / 20);
        if (number % 5 != 0)
            return;
        const bool waits = sight::find<WaitProgress>() != nullptr;
        if (waits || number % 50 == 0)
            std::this_thread::sleep_for(std::chrono::milliseconds(waits ? 50 : 1));
    }
    static bool playUntilScene(SCENE_ID id) {
        for (int i = 0; i < 60'000 && GameSceneManager::SharedGameSceneManager()->GetCurrentSceneID() != id;
             ++i) {
            quickFrame(i);
        }
        return untilScene(id);
    }

    // What the client believes the player owns, to compare with the server's record.
    static Player asTheClientKnows() {
        Player player;
        player.info = g_my_player_info;
        for (const CardData& card : my_card_data_manager.GetAllItemCopy())
            player.cards[card.id] = card;
        for (const EquipData& equip : my_equip_data_manager.GetAllItemCopy())
            player.equips[equip.id] = equip;
        for (const ItemData& item : my_item_data_manager.GetAllItemCopy())
            if (item.count != 0)
                player.items[item.itemId] = item.count;
        return player;
    }

    // How often the server has received this request. Each call, for any request, starts all counts anew.
    int sent(e_command request) {
        server.settle();
        return static_cast<int>(std::ranges::count(server.takeRequests(), request, &Message::command));
    }

    // --- what a player sees and does
    static engine::ControlButton* button(const std::string& title) { return sight::button(title); }
    static bool sees(const std::string& text) { return sight::sees(text); }
    // Waits after a change of screen: at first the game ignores taps, since they were meant for the old page.
    static void look() {
        static engine::Weak<engine::Scene> seen;
        for (int i = 0; seen.get() != engine::director().runningScene() && i < 22; ++i)
            engine::director().frame(1.0 / 60);
        seen = engine::director().runningScene();
        frame();
    }
    // Checks that the page can't be left by taps at `ways` while it waits for the result of a request.
    static void expectToStay(std::initializer_list<engine::Point> ways) {
        const SCENE_ID page = GameSceneManager::SharedGameSceneManager()->GetCurrentSceneID();
        ASSERT_TRUE(sight::find<WaitProgress>());
        for (const engine::Point way : ways)
            fingers::tap(way);
        EXPECT_EQ(GameSceneManager::SharedGameSceneManager()->GetCurrentSceneID(), page);
    }
    static void tap(const std::string& title) {
        ASSERT_TRUE(until([&] { return button(title) != nullptr; })) << "no button " << title;
        look();
        fingers::tap(*button(title));
    }
    // Of several buttons with this title, taps the one that is highest on the page.
    static void tapFirst(const std::string& title) {
        engine::ControlButton* first = nullptr;
        sight::visit(*engine::director().runningScene(), [&](engine::Node& node) {
            auto* const one = dynamic_cast<engine::ControlButton*>(&node);
            if (one && one->title() == title && one->isEnabled() &&
                (!first || fingers::centreOf(*one).y > fingers::centreOf(*first).y))
                first = one;
        });
        ASSERT_TRUE(first) << "no button " << title;
        fingers::tap(*first);
    }
    static void confirm(const char* key) {
        ASSERT_TRUE(until([&] { return sees(LocalizedText(key)); })) << key;
        tap(LocalizedText("alertview_confirm"));
    }

    bool readsNotices = false;    // the notice boards open after the start
    bool isAskedToShare = false;  // the game offers to share great moments
    bool isToldOfTasks = false;   // the list of tasks can open by itself, as when a task is finished
    LocalServer server{{.config = std::string(SOURCE_FOLDER) + "assets/config/"}};

private:
    static std::string folder() { return testing::TempDir() + "game_test"; }
};
