// Two players become friends, give each other power and items, and end the friendship.
#include "Classes/core/CountDown.h"
#include "Classes/core/state/FriendState.h"
#include "Classes/ui/SCTextField.h"
#include "tests/support/game_test.h"

namespace {

// Plays the friends pages of the client against a test server whose world the test can read and
// change. Each test first logs in with comeHome(), because meetBea() needs the player's id, and
// then calls meetBea(), because beaAsks() finds Bea by the id stored there. Taps drive the
// player's side, while beaAsks() drives Bea's without a second client. Results are checked in the
// page's text, the client's globals and the server's world, since one can change before the
// others.
class FriendsTest : public GameTest {
protected:
    // Adds Bea, a player on another device, and removes the test player's friends.
    void meetBea() {
        const auto world = server.world();
        bea = idOf(world->addVeteran("bea", "Bea"));
        world->find(me())->friends.clear();
        world->find(me())->friendRequests.clear();
    }
    template <class Reply>
    Reply beaAsks(e_command command, const auto& record) {
        const auto world = server.world();
        // Bea's session is built by hand and lives for one command, so her answer is read straight
        // from it. The caller must name the `Reply` type that belongs to the command.
        Session session{.player = world->find(bea)};
        Answers().give(*world, session, message(command, record));
        return session.replies.at(0).as<Reply>();
    }
    static std::uint32_t me() { return static_cast<std::uint32_t>(g_my_player_info.playerId); }
    static void wait() {
        for (int i = 0; i < 60; ++i)
            frame();
    }
    static void open(SCENE_ID id) {
        JumpScene(id);
        wait();
    }
    static void tapFirstRow() { fingers::tap(engine::Point{300, 790}); }

    // Stays 0 until meetBea() stores the id that the server gave to Bea.
    std::uint32_t bea = 0;
};

TEST_F(FriendsTest, FriendsGiveEachOtherPowerAndWhatTheyWishFor) {
    constexpr std::uint32_t kIron = 51, kFeather = 76;
    comeHome();
    meetBea();
    beaAsks<ErrorNo>(e_command::addFriend, AddFriend{.playerId = me()});
    open(SCENE_FRIENDS);
    tap("Add friend");
    // meetBea() has emptied the old requests, so exactly one, Bea's, must arrive.
    ASSERT_TRUE(until([] { return friendState().requests.friends.size() == 1; }));
    wait();
    tap("Accept");
    ASSERT_TRUE(until([] { return sees(LocalizedText("add_friend_success")); }));
    EXPECT_NE(findFriend(bea), nullptr);

    open(SCENE_FRIENDS);
    const int points = g_my_player_info.friendPoints;
    tap("Give");
    ASSERT_TRUE(until([] { return sees("Given"); }));
    EXPECT_GT(g_my_player_info.friendPoints, points);
    EXPECT_EQ(g_giveAndRecivePowerInfo.giveCount, 9u);
    // The server, the client and the countdown all start from 50, so the 52 expected below is 50
    // plus the 2 that Bea's gift brings.
    server.world()->find(me())->info.power = g_my_player_info.power = 50;
    CountDown::GetInstance()->up_server_time(0, 0, 50);
    beaAsks<GivePowerToFriendResult>(e_command::givePower, GivePowerToFriend{.playerId = me()});
    tap("Take");  // the open list shows Bea's gift by itself
    ASSERT_TRUE(until([] { return g_my_player_info.power == 52; }));

    beaAsks<SetMyRequestItemsResult>(e_command::setWishes, PlayerRequestItems{.itemIds = {kIron}});
    tapFirstRow();
    ASSERT_TRUE(untilScene(SCENE_FRIEND_INFO));
    tap("Grant");
    ASSERT_TRUE(until([] { return sees(LocalizedText("friend_demand_tip_success")); }));
    // This check and the later one for the feather both read the front mail, so a newer gift must
    // come to stand before the older one.
    EXPECT_EQ(server.world()->find(bea)->mails.front().annex.cells.at(0).configId, kIron);

    wait();  // until the page has received Bea's wishes again
    // The open page still holds the wish for iron when Bea changes it on the server. The next
    // "Grant" therefore asks for an item that she no longer wants and is refused, and the page
    // must have learned of the feather before the tap after that.
    beaAsks<SetMyRequestItemsResult>(e_command::setWishes, PlayerRequestItems{.itemIds = {kFeather}});
    wait();
    tap("Grant");
    ASSERT_TRUE(until([] { return sees(LocalizedText("friend_demand_tip_fail_nogift")); }));
    wait();
    tap("Grant");  // grants Bea's new wish
    EXPECT_TRUE(until(
        [this] { return server.world()->find(bea)->mails.front().annex.cells.at(0).configId == kFeather; }));

    engine::advanceClock(0.4);
    fingers::tap(engine::Point{588, 1078});
    confirm("delete_friend_tip");
    confirm("delet_friend_success");
    EXPECT_EQ(GameSceneManager::SharedGameSceneManager()->GetCurrentSceneID(), SCENE_FRIENDS);
    // The friendship must end on Bea's side too, though only the player deleted it.
    EXPECT_FALSE(server.world()->find(bea)->friends.contains(me()));
    // A new login loads the friends afresh, which shows that the deletion wasn't merely local.
    quit();
    comeHome();
    EXPECT_EQ(findFriend(bea), nullptr);
}

TEST_F(FriendsTest, AskingByIdAndWishing) {
    comeHome();
    meetBea();
    open(SCENE_ADD_FRIEND);
    // Sets the text field directly, without the keyboard, so each call replaces what the previous
    // one left there.
    const auto askFor = [](const std::string& id) {
        sight::find<SCTextField>()->setString(id);
        tap("Send request");
    };
    askFor("");
    EXPECT_TRUE(until([] { return sees(LocalizedText("empty_user_id")); }));
    askFor("somebody");
    EXPECT_TRUE(until([] { return sees(LocalizedText("cannot_find_player")); }));
    askFor(std::to_string(me()));
    EXPECT_TRUE(until([] { return sees(LocalizedText("can_not_add_self")); }));
    askFor(' ' + std::to_string(bea));  // an id after a blank, as from pasting
    EXPECT_TRUE(until([] { return sees(LocalizedText("request_has_been_sent")); }));
    EXPECT_TRUE(server.world()->find(bea)->friendRequests.contains(me()));
    // Bea accepts on the server while the player's page stays open. The test opens no other page
    // before it looks for her, so the client must hear of the new friend unasked.
    beaAsks<AgreeAddFriendResult>(e_command::acceptFriend, AgreeAddFriend{.playerId = me()});
    EXPECT_TRUE(until([this] { return findFriend(bea) != nullptr; }))
        << "the new friend must be listed at once";

    open(SCENE_FRIEND_WISHES);
    fingers::tap(engine::Point{480, 780});
    confirm("friend_demand_tip");
    // Reads the player's wishes through Bea's eyes, as the server would tell them to a friend. The
    // first entry is 0 as long as nothing is wished for.
    const auto wishes = [this] {
        return beaAsks<AckPlayerRequestItems>(e_command::getWishes, ReqPlayerRequestItems{.playerId = me()})
            .wishes.itemIds;
    };
    ASSERT_TRUE(until([&] { return wishes().at(0) != 0; }));
    EXPECT_EQ(beaAsks<GiveFriendItemResult>(e_command::giveItem,
                                            GiveFriendItem{.playerId = me(), .itemId = wishes()[0]})
                  .result,
              0u);
    EXPECT_TRUE(until([] { return sees("1/10"); })) << "gifts today";
}

// A gift whose answer is lost must not be given again, and the list must show it as given.
TEST_F(FriendsTest, AGiftWhoseAnswerIsLostIsGivenOnce) {
    comeHome();
    meetBea();
    {
        const auto world = server.world();
        // Indexing creates a friend entry with default values. Both sides need one, as no request
        // and acceptance make the friendship here.
        world->find(me())->friends[bea];
        world->find(bea)->friends[me()];
    }
    open(SCENE_FRIENDS);
    // Must be set before the tap, so that the connection breaks on this very gift.
    server.befall(Mishap::hangUp, e_command::givePower);
    tap("Give");
    ASSERT_TRUE(until([] { return sees("Given"); }));
    // The first test expects the same 9 after a gift that was answered normally, so a lost answer
    // must lead to the same count.
    EXPECT_TRUE(until([] { return g_giveAndRecivePowerInfo.giveCount == 9; }));
}

// No wait cover appears when power is taken or given, so the player may be on another page when the answer
// comes.
TEST_F(FriendsTest, PowerCountsThoughThePageWasLeft) {
    comeHome();
    meetBea();
    {
        const auto world = server.world();
        world->find(me())->friends[bea].powerWaiting = true;
        world->find(bea)->friends[me()];
        world->find(me())->info.power = g_my_player_info.power = 50;
        CountDown::GetInstance()->up_server_time(0, 0, 50);
    }
    const int points = g_my_player_info.friendPoints;
    for (const char* const gift : {"Take", "Give"}) {
        // The list loads without delay, and only the answer to the tap is held back. With 400 ms
        // on it, the jump to the home page comes before the answer.
        server.delayAnswers(std::chrono::milliseconds(0));
        open(SCENE_FRIENDS);
        ASSERT_TRUE(until([this] { return findFriend(bea) != nullptr; }));
        server.delayAnswers(std::chrono::milliseconds(400));
        tap(gift);
        open(SCENE_HOME);
    }
    // The points can rise only after "Give" is answered, and the 52 below needs "Take" to have
    // counted as well: 50 plus 2.
    EXPECT_TRUE(until([points] { return g_my_player_info.friendPoints > points; }));
    EXPECT_EQ(g_my_player_info.power, 52);
}

}  // namespace
