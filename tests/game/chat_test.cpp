// The chat: public messages, links to heroes and gear, private messages, and a friendly fight.
#include "localserver/Chat.h"
#include "Classes/core/state/CampWarState.h"
#include "Classes/core/state/ChatState.h"
#include "Classes/screens/social/ChatLayer.h"
#include "Classes/ui/PopBox.h"
#include "engine/text_field.h"
#include "tests/support/game_test.h"
#include "tests/support/news.h"
#include "tests/support/tap_all.h"

namespace {

// Drives the chat as a player would: it opens the chat by its button, types through the keyboard's
// current user and watches chatState() for what arrives. Messages from others are sent to everyone
// straight from the server's world, while the player's own go through the text field and "Send".
// Several tests replace the server's answer or fill the list of unsent messages by hand, to show
// which message returns to the text field and which must wait. Most helpers run frames until
// something has changed, so their order within a test matters.
constexpr engine::Point kStart{320, 76}, kAnywhere{320, 900};

class ChatTest : public GameTest {
protected:
    // The button can be moved, so its place is read from the state, and 30 in each direction lands
    // inside it. The wait also covers the camp war's information, not only the chat's layer.
    void openChat() {
        comeHomeWith(
            {.gems = 10, .cards = {{153048, 60, 4}, {152036, 60, 4}}, .equips = {{13, 1}}, .teamSize = 2});
        fingers::tap(chatState().buttonPlace + engine::Point{30, 30});
        ASSERT_TRUE(until([] { return sight::find<ChatLayer>() && g_ancient_ruins_info; }));
        frame();
    }
    // Text can only be inserted once a field has the keyboard. It joins what already stands there,
    // which the tests of returned messages rely on.
    static void type(const std::string& text) {
        ASSERT_TRUE(until([] { return engine::keyboardUser() != nullptr; }));
        engine::keyboardUser()->insertText(text);
    }
    // Sends to the channel that is open. Text that has returned to the field goes out in front of
    // the new words.
    static void say(const std::string& text) {
        look();
        fingers::tap(engine::Point{130, 260});  // the text field itself, not the button "Write"
        type(text);
        tap("Send");
    }
    // The newest visible message.
    static ChatMessageCell* newest() { return sight::find<ChatMessageCell>(); }
    // Accepts more messages than asked for, since others may arrive meanwhile. The extra frame
    // lets the list show the new message before a test looks for its cell.
    static bool untilMessages(std::size_t count) {
        const bool came = until([count] { return chatState().messages.size() >= count; });
        frame();
        return came;
    }
    // The name is at the cell's upper left. Since y grows upwards, the tap goes 12 below the
    // cell's height, and toWorld turns this into a place on the screen.
    static void tapName() {
        ASSERT_NE(newest(), nullptr);
        fingers::tap(newest()->toWorld(engine::Point{8, newest()->contentSize().height - 12}));
    }
    // A message by one of the server's made-up players, who isn't a friend yet.
    ChatMessage stranger(std::string text) {
        const auto world = server.world();
        const Player& me = *world->find(static_cast<std::uint32_t>(g_my_player_info.playerId));
        // A made-up player is known by his empty account. Friends are passed over, so a test that
        // befriends one sender gets another next time.
        for (const auto& [id, player] : world->players)
            if (player.account.empty() && !me.friends.contains(id))
                return {.channel = CHAT_WORLD,
                        .kind = 2,
                        .senderId = player.info.playerId,
                        .senderName = player.info.name,
                        .text = std::move(text)};
        // Reached only when every made-up player is already a friend; the message then has no
        // sender.
        return {};
    }
    // The count is read after sending, which relies on the client taking messages in only while
    // frames run. The wait is then for exactly this message.
    void hear(const ChatMessage& said) {
        server.world()->sendToAll(message(e_command::chatMessage, said));
        ASSERT_TRUE(untilMessages(chatState().messages.size() + 1));
    }
};

TEST_F(ChatTest, ALinkToAHeroOrGearOpensItsDetails) {
    openChat();
    struct {
        const char* button;
        SCENE_ID list, details;
    } const things[] = {{"A hero", SCENE_MY_CARDS, SCENE_CARD_INFO},
                        {"Some gear", SCENE_EQUIP_BAG, SCENE_EQUIP_DETAIL}};
    std::size_t count = 0;
    for (const auto& thing : things) {
        tap("Write");
        // Typed before the hero or gear is chosen, so these words must survive the trip to the
        // list and back.
        type("Look: ");
        tap("Show off");
        tap(thing.button);
        ASSERT_TRUE(untilScene(thing.list));
        // Gives the rows time to slide in, so that the tap hits the first cell where it comes to
        // rest.
        for (int i = 0; i < 40; ++i)
            frame();
        ASSERT_NE(sight::find<engine::TableCell>(), nullptr);
        fingers::tap(fingers::cornerOf(*sight::find<engine::TableCell>()));
        ASSERT_TRUE(untilScene(SCENE_HOME));
        ASSERT_TRUE(until([] { return engine::keyboardUser() != nullptr; }));
        tap("Send");
        ASSERT_TRUE(untilMessages(++count));
        EXPECT_TRUE(chatState().messages.back().text.starts_with("Look: ["));
        const std::string link =
            newest()->target().kind == ChatLine::Target::nothing ? "nothing" : "something";
        EXPECT_EQ(link, "something") << chatState().messages.back().text;

        // A message is drawn as several labels. The one whose text starts with "[" is the link,
        // and only a tap on it opens the details.
        engine::Label* label = nullptr;
        sight::visit(*newest(), [&label](engine::Node& node) {
            if (auto* one = dynamic_cast<engine::Label*>(&node); one && one->text().starts_with("["))
                label = one;
        });
        ASSERT_NE(label, nullptr);
        fingers::tap(*label);
        ASSERT_TRUE(untilScene(thing.details));
        frame();
        // Leaving the details must bring the chat back, which the next round of the loop needs.
        fingers::tap(engine::Point{52, 1088});
        ASSERT_TRUE(until([] { return sight::find<ChatLayer>() != nullptr; }));
        frame();
    }
}

TEST_F(ChatTest, ASenderCanBeWrittenToBefriendedAndFought) {
    openChat();
    const ChatMessage met = stranger("Hello there");
    hear(met);
    tapName();
    const News news;
    tap("Befriend");
    ASSERT_TRUE(until([] { return sees(LocalizedText("add_friend_tip")); }));
    // Waits for answers still under way, so that a second notice would be counted below.
    server.settle();
    frame();
    EXPECT_EQ(news.all.size(), 1u) << "the answer must not repeat the message";
    // Looks from the other side: the stranger must have the player among his friends.
    EXPECT_TRUE(server.world()
                    ->find(static_cast<std::uint32_t>(met.senderId))
                    ->friends.contains(static_cast<std::uint32_t>(g_my_player_info.playerId)));
    tapName();
    tap("Write");
    type("Good evening");
    tap("Send");
    // The three are the stranger's greeting, the player's private message and the reply to it.
    ASSERT_TRUE(untilMessages(3));
    EXPECT_EQ(chatState().messages[1].receiverName, met.senderName);
    EXPECT_EQ(chatState().messages[2].senderName, met.senderName);  // made-up players answer private messages

    tapName();
    tap("Fight");
    ASSERT_TRUE(untilScene(SCENE_FRIEND_BATTLE));
    ASSERT_TRUE(until([&met] { return sees(met.senderName); }));
    tap("Fight");
    ASSERT_TRUE(untilScene(SCENE_FORMATION));
    frame();
    fingers::tap(kStart);
    ASSERT_TRUE(untilScene(SCENE_PVP_BATTLE));
    ASSERT_TRUE(playUntilScene(SCENE_PVP_BATTLE_OVER));
    for (int i = 0; i < 60; ++i)
        frame();
    fingers::tap(kAnywhere);
    ASSERT_TRUE(untilScene(SCENE_PVP_WIN));
    frame();
    EXPECT_TRUE(sees(met.senderName));
    // More than one page may follow the victory, so this taps on until the chat is open again, at
    // most 10 times with 60 frames between taps.
    for (int i = 0; i < 10 && !sight::find<ChatLayer>(); ++i) {
        for (int j = 0; j < 60; ++j)
            frame();
        fingers::tap(kAnywhere);
    }
    EXPECT_TRUE(untilScene(SCENE_HOME));
    EXPECT_NE(sight::find<ChatLayer>(), nullptr);
}

TEST_F(ChatTest, TenMessagesADayAreFreeThenEachCostsAHorn) {
    openChat();
    for (std::size_t i = 1; i <= 10; ++i) {
        say("Hello");
        ASSERT_TRUE(untilMessages(i));
    }
    // The words begin like a link but belong to none, so they must come back unchanged and without
    // a tag.
    say("[Ann] I have no horn");
    ASSERT_TRUE(untilMessages(11));
    EXPECT_EQ(chatState().messages.back().kind, 1);  // the server's message that explains the refusal
    {
        const auto world = server.world();
        // Two horns are given on the server alone. The message sent next uses one, and both the
        // chat's own count and the bag must then show 1.
        world->find(static_cast<std::uint32_t>(g_my_player_info.playerId))->items[kHorn] = 2;
    }
    say(" till now");  // the refused text stands in the field again
    ASSERT_TRUE(untilMessages(12));
    EXPECT_EQ(chatState().messages.back().text, "[Ann] I have no horn till now");
    ASSERT_TRUE(until([] { return chatState().info.speaker.count == 1; }));
    const ItemData* const horns = my_item_data_manager.GetByID(kHorn);
    EXPECT_EQ(horns ? horns->count : 0, 1);
}

TEST_F(ChatTest, AnUnsentMessageReturnsToTheTextField) {
    openChat();
    // A chosen link is kept apart from the typed text; on sending, its name goes in front and its
    // tag to the end.
    chatState().showOff = {.name = "[Boots]", .tag = "@quality1@type1@id000013"};
    server.befall(Mishap::hangUp, e_command::sendChat);
    // Any result but success, here 1, makes the message an unsent one.
    server.answer(e_command::sendChat, [](World&, Session& session, const Message&) {
        session.send(e_command::sendChatResult, SendChatResult{.result = 1});
    });
    say("Look: ");
    EXPECT_TRUE(until([] { return sees(LocalizedText("chat_unsent")); }));
    // The link has moved into the unsent message. If it stayed here too, the next message would
    // carry it twice.
    EXPECT_TRUE(chatState().showOff.tag.empty());
    // Sends the text back as the player's own public message. From "Look: " returned to the field
    // and the added "!" comes "[Boots]" + "Look: !" + the tag.
    server.answer(e_command::sendChat, [](World& world, Session& session, const Message& request) {
        world.sendToAll(message(e_command::chatMessage, ChatMessage{.channel = CHAT_WORLD,
                                                                    .kind = 2,
                                                                    .senderId = session.player->info.playerId,
                                                                    .text = request.as<SendChat>().text}));
    });
    // A private message to player 7, which must neither return to the public field nor be removed
    // when another message arrives.
    chatState().unsent.push_back({.receiverId = 7, .text = "Between us: "});
    say("!");
    ASSERT_TRUE(untilMessages(1));
    EXPECT_EQ(chatState().messages.back().text, "[Boots]Look: !@quality1@type1@id000013");
    EXPECT_EQ(chatState().unsent.size(), 1u) << "the sender has received his own message, so it isn't unsent";
    // Two answers come for one message. "Good night." raises the unsent messages from 1 to 2, and
    // its answer brings them back to 1, the one for player 7.
    server.answer(e_command::sendChat, [](World&, Session& session, const Message&) {
        for (int both = 0; both < 2; ++both)
            session.send(e_command::sendChatResult, SendChatResult{});
    });
    say("Good night.");
    EXPECT_TRUE(until([] { return chatState().unsent.size() == 1; }));
}

TEST_F(ChatTest, AnArrivedMessageLeavesTheSameWordsToOthersUnsent) {
    openChat();
    hear(stranger("Hello there"));
    // Both entries have the very words that are sent to the stranger below, but one is for the
    // world and the other for player 7. An arrived message may clear only an entry for the same
    // receiver, so both must stay.
    chatState().unsent = {
        {.channel = CHAT_WORLD, .text = "Good evening"},
        {.channel = CHAT_PRIVATE, .receiverId = 7, .receiverName = "Pell", .text = "Good evening"}};
    tapName();
    tap("Write");
    type("Good evening");
    tap("Send");
    ASSERT_TRUE(untilMessages(3));
    server.settle();
    frame();
    EXPECT_EQ(chatState().unsent.size(), 2u);
}

TEST_F(ChatTest, TwoUnsentMessagesReturnEachWithItsOwnLink) {
    openChat();
    const std::string boots = "@quality1@type1@id000013", hero = "@quality4@type0@id153048";
    // The world's field takes its entries one at a time and in order. "!" completes the first with
    // the tag of the boots, "." the second with that of the hero, and the entry for the camp stays
    // behind.
    chatState().unsent = {
        {.channel = CHAT_WORLD, .text = "Look: [Boots]", .showOff = {.name = "[Boots]", .tag = boots}},
        {.channel = CHAT_AUREL, .text = "We attack at dawn"},
        {.channel = CHAT_WORLD, .text = "Meet [Ann]", .showOff = {.name = "[Ann]", .tag = hero}}};
    say("!");
    ASSERT_TRUE(untilMessages(1));
    EXPECT_EQ(chatState().messages.back().text, "Look: [Boots]!" + boots);
    say(".");
    ASSERT_TRUE(untilMessages(2));
    EXPECT_EQ(chatState().messages.back().text, "Meet [Ann]." + hero);
    EXPECT_EQ(chatState().unsent.size(), 1u) << "a camp's message mustn't return to the field for the world";
}

TEST_F(ChatTest, ACampsChannelTakesNoMessageFromOutside) {
    openChat();
    // The player has joined no camp here, so the channel must refuse him and nothing may appear in
    // the list.
    tap("Aurel");
    say("Who is there?");
    EXPECT_TRUE(until([] { return sees(LocalizedText("empty_faction")); }));
    EXPECT_TRUE(chatState().messages.empty());
}

// The server answers a friend request with an error number, even on success. The page below the chat must not
// take this number for the answer to its own request.
TEST_F(ChatTest, AFriendRequestOpensNoBoxOnThePageBelow) {
    openChat();
    for (const SCENE_ID page : {SCENE_TOWER, SCENE_LOTTERY_GEM}) {
        JumpScene(page);
        ASSERT_TRUE(untilScene(page));
        frame();
        // The page's own request must be finished first, so that a box found later can only come
        // from the friend request.
        ASSERT_TRUE(until([] { return !sight::find<WaitProgress>(); }));
        fingers::tap(chatState().buttonPlace + engine::Point{30, 30});
        ASSERT_NE(sight::find<ChatLayer>(), nullptr);
        frame();
        // Each page needs a sender who isn't a friend yet, and stranger() passes over the one
        // befriended on the page before.
        hear(stranger("Hello"));
        tapName();
        tap("Befriend");
        server.settle();
        // A box that opens by mistake gets 30 frames to appear.
        for (int i = 0; i < 30; ++i)
            frame();
        EXPECT_EQ(sight::find<PopBox>(), nullptr) << page;
    }
}

}  // namespace
