// The application's life: background and foreground, a lost drawing context, an end and a new start.
#include "engine/application.h"
#include "engine/settings.h"
#include "tests/support/game_test.h"

namespace {

using LifeTest = GameTest;

TEST_F(LifeTest, TheGameComesBackFromAnywhere) {
    server.world()->everybodyIsKnown = true;
    reachTitle();
    tap("Enter");
    ASSERT_TRUE(untilScene(SCENE_HOME));
    for (int round = 0; round < 10; ++round) {
        engine::enterBackground();
        engine::enterBackground();
        frame();
        engine::enterForeground();
        for (int i = 0; i < 5; ++i)
            frame();
    }
    start();  // as after a lost drawing context
    EXPECT_EQ(GameSceneManager::SharedGameSceneManager()->GetCurrentSceneID(), SCENE_HOME);
    EXPECT_TRUE(SocketClient::GetInstance()->isConnectToServer());
    engine::settings().setInteger("remembered", 7);
    engine::settings().flush();
    quit();
    start();
    EXPECT_EQ(engine::settings().getInteger("remembered"), 7);
    EXPECT_EQ(GameSceneManager::SharedGameSceneManager()->GetCurrentSceneID(), SCENE_COVER);
}

}  // namespace
