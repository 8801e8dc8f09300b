// The friends' pages, with any reply that the server may send.
#include "Classes/battle/Battle.h"
#include "Classes/core/Lander.h"
#include "Classes/core/NewDay.h"
#include "Classes/core/ServerRecord.h"
#include "Classes/core/state/BattleState.h"
#include "Classes/core/state/FriendState.h"
#include "Classes/net/records/PlayerRecords.h"
#include "Classes/net/records/PveMessages.h"
#include "share/include/LocaleConfig.h"
#include "tests/support/pictures.h"
#include "tests/support/screen_test.h"
#include "tests/support/tap_all.h"

namespace {

// kHuge is the largest unsigned 32-bit number, which turns into -1 when it is converted to int.
// The other two are ids in the game's tables.
constexpr std::uint32_t kHuge = 0xFFFFFFFF, kHero = 141047, kPiece = 143065;
// Ages are counted back from this moment: kNow - 60 is a login one minute ago.
const auto kNow = static_cast<std::uint32_t>(noon());

// The name is made of the id, "P7" for 7, so a test can find a person's row by its text. The
// leader's card has the player's id as its own, which keeps the cards of several friends apart.
FriendDetail person(std::uint32_t id, std::uint32_t lastLogin = kNow) {
    return {.playerId = id,
            .exp = 500,
            .lastLoginTime = lastLogin,
            .name = "P" + std::to_string(id),
            .leaderCard = sampleCard(id, kHero, 10)};
}

// Lets the pages run against a scripted server: a test fills the global list of friends, shows a
// page, taps, counts the requests sent and checks what stands on the screen after each answer.
class FriendsScreenTest : public ScreenTest {
protected:
    // The gift tutorial counts as played, so it doesn't step in. Both counters tell what is left
    // for today: one acceptance later the server sends a receiveCount of 4.
    FriendsScreenTest() {
        ServerRecord::GetInstance()->setIntegerForKey("friend_gift_tutorial_played", 1);
        g_giveAndRecivePowerInfo = {.giveCount = 5, .receiveCount = 5};
    }
    // The list and the stored flags are global and would otherwise reach the next test.
    ~FriendsScreenTest() override {
        g_friendList = {};
        ServerRecord::GetInstance()->clear();
    }
    // How often the client has sent this request. Each call, for any request, starts all counts anew.
    int sent(e_command command) {
        return static_cast<int>(
            std::ranges::count(requests(), command, &std::pair<e_command, std::string>::first));
    }
    // The label's text has to match as a whole. World coordinates grow upwards, so a greater
    // number means a higher row; a text that isn't on the screen counts as 0, the bottom edge.
    static float heightOf(const std::string& text) {
        float y = 0;
        sight::visit(*engine::director().runningScene(), [&](engine::Node& node) {
            if (const auto* label = dynamic_cast<engine::Label*>(&node); label && label->text() == text)
                y = fingers::centreOf(node).y;
        });
        return y;
    }
};

TEST_F(FriendsScreenTest, TheListBeginsWithTheLatestLogin) {
    // The ages are 2.5 hours, one minute, and 24 hours 59 minutes. The last is shown as 24 hours,
    // so hours are rounded down, and anything under one hour has its own text. A friend known only
    // by id has no login time and comes last: the order is P2, P1, P3, 77.
    g_friendList = {
        .friends = {person(1, kNow - 9000), person(2, kNow - 60), person(3, kNow - 24 * 3600 - 3540)},
        .idList = {77}};
    friendState().page = 5;  // the list was longer on the last visit
    show(SCENE_FRIENDS);
    EXPECT_GT(heightOf("P2"), heightOf("P1"));
    EXPECT_GT(heightOf("P1"), heightOf("P3"));
    EXPECT_GT(heightOf("P3"), heightOf("77"));
    EXPECT_TRUE(sight::sees("24" + LocalizedText("hoursAgo")));
    EXPECT_TRUE(sight::sees(LocalizedText("inOneHour")));
    EXPECT_TRUE(sight::sees("1/1"));

    FriendsList list{.friends = g_friendList.friends};  // the next day's list
    // One friend has sent power, one has received it today and one neither, so the three rows need
    // the three different buttons. The new list names no bare ids, hence 77 has to vanish.
    list.friends[0].powerWaiting = 1;
    list.friends[1].powerGiven = 1;
    answer(e_command::friendsList, list);
    play(1);
    EXPECT_FALSE(sight::sees("77"));
    EXPECT_TRUE(sight::button("Take"));
    EXPECT_TRUE(sight::button("Given"));
    EXPECT_TRUE(sight::button("Give"));
}

// Helpers are kept in two lists, friends and travellers, and both must follow every change in the
// list of friends without a new question to the server.
TEST_F(FriendsScreenTest, HelpersFollowTheListOfFriends) {
    // Compares the ids including their order, so a helper listed twice fails as well.
    const auto expectHelpers = [](std::vector<std::uint32_t> friends, std::vector<std::uint32_t> travellers) {
        const HelperState& helpers = helperState();
        EXPECT_TRUE(std::ranges::equal(helpers.m_friendList, friends, {}, &FriendDetail::playerId));
        EXPECT_TRUE(std::ranges::equal(helpers.m_randomList, travellers, {}, &FriendDetail::playerId));
    };
    helperState().m_randomList = {person(7), person(8)};
    g_friendList.friends = {person(1)};  // has already helped, so he isn't among the helpers
    // Player 7 was a traveller and is now a friend, so he changes lists; 2 is new and joins; 1 was
    // a friend before and stays out. The second, equal answer must add nobody again.
    for (int times = 0; times < 2; ++times)
        answer(e_command::friendsList, FriendsList{.friends = {person(1), person(2), person(7)}});
    expectHelpers({2, 7}, {8});
    // Player 2 is missing from this list and so is no helper any more. When 7 is deleted
    // afterwards, he isn't put back among the travellers either.
    answer(e_command::friendsList, FriendsList{.friends = {person(1), person(7)}});
    expectHelpers({7}, {8});
    answer(e_command::friendDeleted, DelFriend{.playerId = 7});
    expectHelpers({}, {8});

    g_friendList = {.idList = {77}};  // a friend of whom the client knows only the id
    show(SCENE_CHOOSE_HELPER);
    // The server's own list of helpers names 77 with all details, and he has to be taken as a
    // friend although only his id was known before.
    answerPacked(e_command::pushBattleFriend,
                 PushBattleFriend{.friends = {person(77)}, .randomPlayers = {person(8)}});
    expectHelpers({77}, {8});
}

TEST_F(FriendsScreenTest, ThanksToAHelperFitVictoryOrDefeat) {
    g_battle_friend = person(1);
    for (const bool won : {true, false}) {
        // The bool becomes 1 or 0: the page treats 1 as a victory and 0 as a defeat.
        battleState().result.result.winner_id = won;
        show(SCENE_BEFRIEND_HELPER);
        EXPECT_EQ(sight::sees("Well fought, together!"), won);
        EXPECT_EQ(sight::sees("You did not fight alone"), !won);
    }
}

TEST_F(FriendsScreenTest, PowerIsTakenOnlyWhenThereIsRoomForIt) {
    g_friendList.friends = {person(1)};
    g_friendList.friends[0].powerWaiting = 1;
    show(SCENE_FRIENDS);
    // The third argument is the player's power. 9999 leaves no room for more, so the tap must end
    // in the warning and send nothing; with 5 the same tap sends one request.
    CountDown::GetInstance()->up_server_time(0, 0, 9999);
    fingers::tap(*sight::button("Take"));
    EXPECT_TRUE(sight::sees(LocalizedText("acceptPowerWaring")));
    EXPECT_EQ(sent(e_command::acceptPower), 0);
    CountDown::GetInstance()->up_server_time(0, 0, 5);
    fingers::tap(*sight::button("Take"));
    EXPECT_EQ(sent(e_command::acceptPower), 1);

    // With a result other than 0, value2 is no new power: it stays at 5 and the gift can still be
    // taken.
    answer(e_command::receivePowerFromFriendResult, ReceivePowerFromFriendResult{.result = 1, .value2 = 1});
    EXPECT_EQ(g_my_player_info.power, 5) << "refused";
    EXPECT_TRUE(sight::button("Take"));
    // On success value2 is the new total and not an addition: 5 becomes 7, not 12.
    ReceivePowerFromFriendResult taken{
        .value2 = 7, .counters = {.giveCount = 5, .receiveCount = 4}, .friend_ = person(1)};
    // Power is still marked as waiting, but also as accepted. Acceptance decides, so the row
    // offers Give instead of Take.
    taken.friend_.powerWaiting = taken.friend_.powerAccepted = 1;
    askAndAnswer(e_command::acceptPower, e_command::receivePowerFromFriendResult, taken);
    EXPECT_EQ(g_my_player_info.power, 7);
    EXPECT_TRUE(sight::button("Give"));
}

TEST_F(FriendsScreenTest, OnlyThreeWishesAndOnlyWhatCanBeGiven) {
    g_friendList.friends = {person(1)};
    friendState().selectedId = 1;
    show(SCENE_FRIEND_INFO);
    // This is about the player himself, whose id is 1001. With 9 and 10 as its last values, one
    // gift is left for today, which is why Grant disappears after a single success.
    answer(e_command::ackPlayerRequestItems,
           AckPlayerRequestItems{.playerId = 1001, .value5 = 9, .value6 = 10});
    // Five ids although a player has three wishes, among them one far beyond the others: the page
    // has to cope with a list that is too long.
    AckPlayerRequestItems his{
        .playerId = 1, .wishes = {.itemIds = {9'999'999, kPiece, 51, 127, 21}}, .value4 = 10};
    answer(e_command::ackPlayerRequestItems, his);
    EXPECT_TRUE(sight::sees("Not met yet"));
    fingers::tap(*sight::button("Grant"));
    EXPECT_EQ(sent(e_command::giveItem), 1);
    // A result without a text of its own is shown as the general failure with the number behind
    // it. The gift wasn't given, so the button stays.
    answer(e_command::giveFriendItemResult, GiveFriendItemResult{.result = 7});
    EXPECT_TRUE(sight::sees(LocalizedText("friend_demand_tip_fail_default") + "7"));
    EXPECT_TRUE(sight::button("Grant"));
    askAndAnswer(e_command::giveItem, e_command::giveFriendItemResult, GiveFriendItemResult{});
    EXPECT_FALSE(sight::button("Grant")) << "it was the last gift of the day";
}

TEST_F(FriendsScreenTest, AFriendWithoutDetailsCanBeRemoved) {
    g_friendList = {.friends = {person(1)}, .idList = {77}};
    // Of this friend only the id is known. It stands in place of the name, and the page neither
    // offers power nor asks for his wishes, but he can still be removed.
    friendState().selectedId = 77;
    show(SCENE_FRIEND_INFO);
    EXPECT_TRUE(sight::sees("77"));
    EXPECT_FALSE(sight::button("Give"));
    EXPECT_EQ(sent(e_command::getWishes), 0);
    askAndAnswer(e_command::deleteFriend, e_command::friendDeleted, DelFriend{.playerId = 77});
    EXPECT_TRUE(sight::sees(LocalizedText("delet_friend_success")));
    // By now the page has given way to the list, so the toast must not belong to the page that was
    // closed.
    play(1);
    EXPECT_TRUE(sight::sees(LocalizedText("delet_friend_success")))
        << "the toast must be shown over the list of friends";
    EXPECT_TRUE(g_friendList.idList.empty());

    friendState().battlePlayerId = 77;
    show(SCENE_FRIEND_BATTLE);
    EXPECT_FALSE(sight::find<WaitProgress>()) << "the page must not be covered while the team loads";
}

// Ten requests fit on a page, so the eleventh stands alone on the second, which has to disappear
// together with it.
TEST_F(FriendsScreenTest, RequestsGoPageByPage) {
    for (std::uint32_t id = 1; id <= 11; ++id)
        friendState().requests.friends.push_back(person(id));
    show(SCENE_ADD_FRIEND);
    // A drag of 300 points to the left turns to the next page.
    fingers::drag(engine::Point{500, 500}, engine::Point{200, 500});
    play(1);
    EXPECT_TRUE(sight::sees("2/2"));
    EXPECT_TRUE(sight::sees("P11"));
    // Result 1 says that the player's own list is full. The request must remain, so that it can be
    // accepted later.
    askAndAnswer(e_command::acceptFriend, e_command::agreeAddFriendResult,
                 AgreeAddFriendResult{.result = 1, .playerId = 11});
    EXPECT_TRUE(sight::sees(LocalizedText("self_friends_full")));
    EXPECT_TRUE(sight::sees("P11"));
    // Result 0 removes the request and puts the person from the answer among the friends, where
    // findFriend has to see him.
    askAndAnswer(e_command::acceptFriend, e_command::agreeAddFriendResult,
                 AgreeAddFriendResult{.playerId = 11, .friend_ = person(11)});
    play(1);
    EXPECT_TRUE(sight::sees("1/1")) << "the second page has gone";
    EXPECT_TRUE(findFriend(11));
    askAndAnswer(e_command::refuseFriend, e_command::friendRefused, DenyAddFriend{.playerId = 1});
    play(1);
    EXPECT_FALSE(sight::sees("P1"));
}

TEST_F(FriendsScreenTest, ADoubleTapAcceptsOne) {
    friendState().requests.friends = {person(1), person(2)};
    show(SCENE_ADD_FRIEND);
    // Throws away what the page sent while opening, so that only the taps are counted below.
    sent(e_command::acceptFriend);
    // Starts at 0 and keeps the button with the greatest height, which is the one in the upper
    // row.
    engine::Point accept;  // "Accept" of the upper row: the lower row moves there afterwards
    sight::visit(*engine::director().runningScene(), [&accept](engine::Node& node) {
        const auto* const button = dynamic_cast<engine::ControlButton*>(&node);
        if (button && button->title() == "Accept" && fingers::centreOf(node).y > accept.y)
            accept = fingers::centreOf(node);
    });
    fingers::tap(accept);
    answer(e_command::agreeAddFriendResult, AgreeAddFriendResult{.playerId = 1, .friend_ = person(1)});
    // The first row is gone and the second moves to the same place. A tap during this movement
    // must not reach it: the count of 1 below covers both taps.
    fingers::tapAtOnce(accept);
    EXPECT_EQ(sent(e_command::acceptFriend), 1);
    play(1);
    // Once the rows rest, the same point accepts the second person, so the lock has to end with
    // the animation.
    fingers::tap(accept);
    EXPECT_EQ(sent(e_command::acceptFriend), 1);
}

TEST_F(FriendsScreenTest, WishesAreAskedForAgainAfterALostConnection) {
    g_friendList.friends = {person(1)};
    friendState().selectedId = 1;
    show(SCENE_FRIEND_INFO);
    // Answers both questions that the page asks when it opens, about the player's own wishes and
    // about the friend's, so neither is open when the connection changes.
    for (int i = 0; i < 2; ++i)
        answer(e_command::ackPlayerRequestItems, AckPlayerRequestItems{});
    client.changeTo("127.0.0.1", peer.port);
    peer.accept();
    // The login is the signal to ask anew. Both questions are due again, hence two.
    answer(e_command::loginResult, LoginResult{});
    EXPECT_EQ(sent(e_command::getWishes), 2);
    // The login has changed the global lander, which the fixture's destructor doesn't touch.
    g_lander.Reset();
}

TEST_F(FriendsScreenTest, TheFilterOfWishesIsKept) {
    show(SCENE_FRIEND_WISHES);
    answer(e_command::ackPlayerRequestItems,
           AckPlayerRequestItems{.playerId = 1001, .wishes = {.itemIds = {51}}, .value3 = 2, .value4 = 9});
    EXPECT_TRUE(sight::sees("2/9"));
    // A page beyond the end of the filtered list. When the filter leaves less to show, the page
    // number has to come back into range, as 1/1 proves.
    wishState().page = 3;
    fingers::tap(engine::Point{588, 1084});
    // Switches all three kinds of gifts off, but none of the five qualities.
    for (const float y : {698.f, 618.f, 538.f})
        fingers::tap(engine::Point{460, y});
    fingers::tap(*sight::button("Done"));
    play(1);
    EXPECT_TRUE(sight::sees("1/1"));
    // The filter holds one flag for each kind and each quality. With the three kinds off, just the
    // five qualities are left; opening the page again must not switch anything back on.
    EXPECT_EQ(std::ranges::count(wishState().filter, true), 5);
    show(SCENE_FRIEND_WISHES);
    EXPECT_EQ(std::ranges::count(wishState().filter, true), 5);
}

// A change sends all three wishes, so it has to wait until the client knows the other two.
TEST_F(FriendsScreenTest, AnEarlyWishKeepsTheOthers) {
    const auto wishes = [](std::uint32_t playerId, std::vector<std::uint32_t> ids) {
        return AckPlayerRequestItems{.playerId = playerId, .wishes = {.itemIds = std::move(ids)}};
    };
    friendState().selectedId = 1;
    g_friendList.friends = {person(1)};
    show(SCENE_FRIEND_INFO);
    // Leaves the friend's page while its questions are still open, so their answers reach the
    // wishes page instead.
    JumpScene(SCENE_FRIEND_WISHES);
    play(1);
    // Late answers to requests of the friend's page.
    answer(e_command::ackPlayerRequestItems, wishes(1001, {}));
    // These are the wishes of player 1. If the page took them for the player's own, it would send
    // them back as his.
    answer(e_command::ackPlayerRequestItems, wishes(1, {21}));
    // Chooses the second wish, then a gift for it, and confirms. The player is told nothing is
    // wrong, but the change has to be held back for now.
    fingers::tap(engine::Point{222, 948});
    fingers::tap(engine::Point{400, 780});
    fingers::tap(*sight::button(LocalizedText("alertview_confirm")));
    EXPECT_EQ(sent(e_command::setWishes), 0);
    answer(e_command::ackPlayerRequestItems, wishes(1001, {51, 127, 76}));
    // The check for setWishes above has emptied the queue, so the next request must be the one
    // that the answer sets free.
    const auto [command, body] = peer.receive();
    ASSERT_EQ(command, e_command::setWishes);
    ReadStream stream{body};
    PlayerRequestItems told;
    told.Restore(stream);
    // The body is read back with the record's own Restore. The first and third wishes are those
    // that the server has just named, 51 and 76; only the second differs from the 127 it had.
    ASSERT_EQ(told.itemIds.size(), 3u);
    EXPECT_EQ(told.itemIds[0], 51u);
    EXPECT_NE(told.itemIds[1], 127u);
    EXPECT_EQ(told.itemIds[2], 76u);
}

// A new list arrives while the old rows still slide in.
TEST_F(FriendsScreenTest, AListThatArrivesDuringTheAnimationIsInOrder) {
    g_friendList.friends = {person(1), person(2), person(3)};
    JumpScene(SCENE_FRIENDS);
    // A tenth of a second is too short for the rows to reach their places, so the new list meets
    // them on the way.
    play(0.1);
    // Player 4 logged in later than the others and has to be on top, which pushes every old row
    // down by one.
    FriendsList list{.friends = {person(4, kNow + 9), person(1), person(2), person(3)}};
    answer(e_command::friendsList, list);
    play(1);
    // Exactly four cells: rows of the old list must not remain beside the new ones. Each has to
    // end at x 30, since a row caught in the middle of its slide would keep another x.
    std::vector<engine::Point> places;
    sight::visit(*engine::director().runningScene(), [&places](engine::Node& node) {
        if (dynamic_cast<engine::TableCell*>(&node))
            places.push_back(node.toWorld(engine::Point{}));
    });
    ASSERT_EQ(places.size(), 4u);
    for (const engine::Point place : places)
        EXPECT_EQ(place.x, 30);
    EXPECT_GT(heightOf("P4"), heightOf("P1"));
}

TEST_F(FriendsScreenTest, ATapOnAGiftsPictureIsNoWish) {
    show(SCENE_FRIEND_WISHES);
    play(1);
    // The point lies on the picture in the gift's row. It has to open the item's details and must
    // not also choose the gift, which would bring up the question about the wish.
    fingers::tap(engine::Point{102, 780});
    play(1);
    EXPECT_EQ(GameSceneManager::SharedGameSceneManager()->GetCurrentSceneID(), SCENE_ITEM_DETAIL);
    EXPECT_FALSE(sight::sees(LocalizedText("friend_demand_tip")));
}

// The pages have different questions for a new day: two ask for the power counters, the third for
// the wishes.
TEST_F(FriendsScreenTest, AfterMidnightTheOpenPageAsksAgain) {
    g_friendList.friends = {person(1)};
    friendState().selectedId = 1;
    for (const auto& [scene, question] : {std::pair(SCENE_FRIENDS, e_command::getPowerCounters),
                                          {SCENE_FRIEND_INFO, e_command::getPowerCounters},
                                          {SCENE_FRIEND_WISHES, e_command::getWishes}}) {
        SCOPED_TRACE(scene);
        show(scene);
        renewPages();
        // Only empties the queue, because the page may have asked the same while opening.
        sent(question);
        // On the same day the look must send nothing. After 24 hours it sends the question once.
        // The clock isn't turned back, so each scene moves on by one more day.
        lookForNewDay();
        EXPECT_EQ(sent(question), 0);
        engine::advanceClock(24 * 3600);
        lookForNewDay();
        EXPECT_EQ(sent(question), 1);
    }
}

// There is hardly anything to expect here: the test passes if no page crashes on extreme numbers,
// zeros, repeated entries or ids that no table knows.
TEST_F(FriendsScreenTest, SurviveAnyReply) {
    // The name holds format directives, so a page that used it as a format instead of an argument
    // would read values that don't exist.
    FriendDetail odd{
        .playerId = kHuge, .exp = kHuge, .lastLoginTime = kHuge, .name = "%s%n", .powerWaiting = kHuge};
    odd.leaderCard = {.configId = kHuge, .star = kHuge};
    for (const SCENE_ID scene :
         {SCENE_FRIENDS, SCENE_ADD_FRIEND, SCENE_FRIEND_INFO, SCENE_FRIEND_WISHES, SCENE_BEFRIEND_HELPER}) {
        SCOPED_TRACE(scene);
        // Both lists get the same content: one person twice, one with nothing but defaults, and id
        // 0 twice, so neither the number nor the uniqueness of ids can be relied on.
        g_friendList = friendState().requests = {.friends = {odd, {}, odd}, .idList = {kHuge, 0, 0}};
        friendState().selectedId = kHuge;
        g_battle_friend = odd;
        show(scene);
        fingers::tapAll();
        // The taps may have led to another page, so the scene is shown again before the answers
        // come.
        show(scene);
        GivePowerToFriendResult given{.friend_ = odd};
        ReceivePowerFromFriendResult taken{.value2 = kHuge, .friend_ = odd};
        AgreeAddFriendResult agreed{.playerId = kHuge, .friend_ = odd};
        // The id has to fit the page, or the answer would be ignored: the player's own on the page
        // of wishes, elsewhere that of the selected friend.
        AckPlayerRequestItems wishes{.playerId = scene == SCENE_FRIEND_WISHES ? 1001 : kHuge,
                                     .wishes = {.itemIds = {kHuge, 0, 40, 40, 40}}};
        SetMyRequestItemsResult set{.wishes = {.itemIds = {kHuge, 0, 40, 40, 40}}};
        GiveFriendItemResult sent{.result = kHuge};
        ErrorNo error{.code = kHuge};
        // The answers go straight to the callbacks of the screens. None of them needs a request
        // first, so even a page that asked for nothing has to bear them.
        hear([&](IEventObserver& screen) { screen.OnGivePowerToFriendCallback(given); });
        hear([&](IEventObserver& screen) { screen.OnAcceptPowerFromFriendCallback(taken); });
        hear([&](IEventObserver& screen) { screen.OnAgreeAddFriendCallback(agreed); });
        hear([&](IEventObserver& screen) { screen.OnGetFriendPresentInfoCallback(wishes); });
        hear([&](IEventObserver& screen) { screen.OnSetMyFriendPresentInfoCallback(set); });
        hear([&](IEventObserver& screen) { screen.OnGiveFriendPresentCallback(sent); });
        hear([&](IEventObserver& screen) { screen.OnQuestErrorCallback(error); });
        play(1);
    }
    // The fixture's destructor doesn't reset this one.
    g_battle_friend = {};
}

}  // namespace
