// Two accounts on one device: the second sees nothing of the first. And one account on two devices.
#include <regex>

#include "Classes/app/SceneTable.h"
#include "Classes/core/GameHelpers.h"
#include "Classes/core/JNIProxy.h"
#include "Classes/ui/Request.h"
#include "tests/support/game_test.h"

namespace {

class AccountsTest : public GameTest {
protected:
    // From the next login on, the device's account belongs to this player.
    void useAccountOf(std::uint32_t playerId) {
        const auto world = server.world();
        for (auto& [id, player] : world->players)
            if (player.account == m_account)
                player.account = "away " + std::to_string(id);
        world->find(playerId)->account = m_account;
    }
    void settle() {
        for (int quiet = 0, i = 0; quiet < 5 && i < 500; ++i) {
            server.settle();
            frame();
            quiet = sight::find<WaitProgress>() ? 0 : quiet + 1;
        }
    }
    // Opens all pages with the common frame, except the search for rivals. Returns their texts without times.
    std::string lookEverywhere() {
        std::string texts;
        for (const SceneRow& row : sceneTable()) {
            if (!row.make || row.frame != SceneRow::framed || row.id == SCENE_PVP_FIND)
                continue;  // the search finds another rival each time
            JumpScene(row.id);
            frame();
            settle();
            for (const std::string& text : textsInSight())
                texts += engine::formatText("%s: %s\n", row.name, text);
        }
        return texts;
    }
    static std::vector<std::string> textsInSight() {
        std::vector<std::string> texts;
        sight::visit(*engine::director().runningScene(), [&](engine::Node& node) {
            const auto* label = dynamic_cast<engine::Label*>(&node);
            const auto* button = dynamic_cast<engine::ControlButton*>(&node);
            const std::string text = label ? label->text() : button ? button->title() : "";
            const bool isTime = std::regex_search(text, std::regex(":|[0-9][dhms]( ago)? ?$|^Just now$"));
            if (!text.empty() && !isTime)
                texts.push_back(text);
        });
        return texts;
    }
    // The player loses his strongest hero, who leads the team, and gets another hero and a piece of gear.
    void playElsewhere() {
        const auto world = server.world();
        Player& player = *world->find(g_my_player_info.playerId);
        player.cards.erase(player.teams.at(TEAM_PVE).leaderCardId);
        world->giveCard(player, 121014, 3);
        world->giveEquip(player, static_cast<int>(player.equips.begin()->second.configId));
        World::formTeam(player);
    }
    std::string m_account;
};

TEST_F(AccountsTest, ASecondAccountSeesNothingOfTheFirst) {
    comeHome();
    const std::uint32_t first = g_my_player_info.playerId;
    std::uint32_t second = 0;
    {
        const auto world = server.world();
        m_account = world->find(first)->account;
        Player& other = world->addVeteran("second", "Second");
        second = other.info.playerId;
        world->setPossessions(other, {.level = 40, .gold = 7, .cards = {{121014, 20}}, .teamSize = 1});
        other.info.pvpScore = 9'000;  // so that other players' battles don't change the second player's rank
        other.mails.clear();
        other.friends.clear();
    }
    quit();
    useAccountOf(second);
    comeHome();
    ASSERT_EQ(g_my_player_info.playerId, second);
    lookEverywhere();  // some pages show an introduction on the first visit
    quit();
    comeHome();
    const std::string alone = lookEverywhere();
    quit();

    useAccountOf(first);
    comeHome();
    ASSERT_EQ(g_my_player_info.playerId, first);
    lookEverywhere();
    server.befall(Mishap::lost, e_command::getMails);  // a request is still open at the logout
    request(*engine::director().runningScene(), e_command::getMails);
    frame();
    Logout();
    ASSERT_TRUE(untilScene(SCENE_COVER));
    useAccountOf(second);
    tap("Enter");
    ASSERT_TRUE(untilScene(SCENE_HOME));
    ASSERT_EQ(g_my_player_info.playerId, second);
    EXPECT_EQ(lookEverywhere(), alone);
}

// If the client reconnected with another account, it would overwrite that account's teams and settings.
TEST_F(AccountsTest, ALostConnectionBringsBackTheSamePlayer) {
    comeHome();
    const std::int32_t player = g_my_player_info.playerId;
    JNIProxy::saveDataToSqlite("device_id", "somebody else");
    sent(e_command::login);
    server.hangUp();
    ASSERT_TRUE(until([this] { return sent(e_command::getPlayerInfo) > 0; }));
    server.settle();
    frame();
    EXPECT_EQ(g_my_player_info.playerId, player);

    // The server doesn't know the account any more, and asks for a login with the device's own account.
    server.answer(e_command::login, e_command::loginResult,
                  LoginResult{.result = LoginResult::useDeviceAccount});
    server.hangUp();
    confirm("networkDisconnect");
    EXPECT_TRUE(untilScene(SCENE_COVER));
    EXPECT_EQ(sent(e_command::login), 1);
}

// If this device logged in again by itself, the two devices would log each other out again and again.
TEST_F(AccountsTest, ALoginElsewhereWhileTheHomePageLoadsLeadsBackToTheTitle) {
    server.world()->everybodyIsKnown = true;
    server.answer(e_command::getChatInfo, e_command::loginResult,  // the last request before the home page
                  LoginResult{.result = LoginResult::onAnotherDevice});
    reachTitle();
    tap("Enter");
    ASSERT_TRUE(untilScene(SCENE_HOME));
    for (int i = 0; i < 300; ++i)
        frame();
    EXPECT_EQ(sent(e_command::login), 1);
    confirm("playsOnAnotherDevice");
    EXPECT_TRUE(untilScene(SCENE_COVER));
}

TEST_F(AccountsTest, AReconnectShowsWhatHasChangedOnAnotherDevice) {
    comeHome();
    for (const SCENE_ID page : {SCENE_HOME, SCENE_PVP, SCENE_MY_CARDS, SCENE_SELL_CARDS, SCENE_DECOMPOSE,
                                SCENE_SWALLOW_CARDS, SCENE_EVOLUTION_CARDS, SCENE_TRANSFORM_SELECT,
                                SCENE_EQUIP_ARMY, SCENE_EQUIP_BAG, SCENE_EQUIP_SWALLOW}) {
        const auto open = [this, page] {
            JumpScene(page);
            frame();
            settle();
            std::vector<std::string> texts = textsInSight();
            std::ranges::sort(texts);
            return texts;
        };
        open();
        sent(e_command::getEquips);
        server.hangUp();
        playElsewhere();
        ASSERT_TRUE(until([this] { return sent(e_command::getEquips) > 0; }));
        settle();
        std::vector<std::string> shown = textsInSight();
        std::ranges::sort(shown);
        EXPECT_EQ(shown, open()) << "on screen " << page;
    }
}

}  // namespace
