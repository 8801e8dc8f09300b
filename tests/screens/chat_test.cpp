// The chat, with any messages that other players may send.
#include <random>

#include "Classes/core/state/CampWarState.h"
#include "Classes/core/state/ChatState.h"
#include "Classes/core/state/FriendState.h"
#include "Classes/net/PushHandlers.h"
#include "Classes/net/records/ItemMessages.h"
#include "Classes/net/records/PlayerRecords.h"
#include "Classes/screens/social/ChatButtonLayer.h"
#include "Classes/screens/social/ChatHelper.h"
#include "Classes/screens/social/ChatLayer.h"
#include "Classes/screens/social/FriendBattle.h"
#include "Classes/ui/DownBarCell.h"
#include "Classes/ui/PopBox.h"
#include "share/include/LocaleConfig.h"
#include "tests/support/pictures.h"
#include "tests/support/screen_test.h"
#include "tests/support/tap_all.h"

namespace {

constexpr int kOther = 2001;

// Builds a message from Pell to Emberhand. The differing VIP levels, 3 and 5, let a test tell from
// the text whether the sender or the receiver was written in front.
ChatMessage said(std::string text, int channel = CHAT_WORLD) {
    return {.channel = channel,
            .kind = 2,
            .senderId = kOther,
            .senderVip = 3,
            .senderName = "Pell",
            .text = std::move(text),
            .receiverName = "Emberhand",
            .receiverVip = 5};
}

// Joins the pieces and drops their colours; a test of a colour must look at the pieces themselves.
std::string textOf(const ChatLine& line) {
    std::string text;
    for (const ChatLine::Piece& piece : line.pieces)
        text += piece.text;
    return text;
}

class ChatScreenTest : public ScreenTest {
protected:
    ChatScreenTest() {
        ChatHelper::registerOwner();
        g_ancient_ruins_info = std::make_unique<AncientRuinsInitCamp>();
        show(SCENE_HOME);
    }
    // The hooks and the ruins' state are globals, so they would reach into the next test. This
    // body runs before the destructor of ScreenTest, which therefore finds them empty already.
    ~ChatScreenTest() override {
        socialHooks().addChatButton = nullptr;
        socialHooks().reopenChat = nullptr;
        socialHooks().releaseChat = nullptr;
        g_ancient_ruins_info = nullptr;
    }
    // The place is read anew at each call, since the button can be dragged. A failed ASSERT leaves
    // just this function and not the test that called it.
    static void openChat() {
        fingers::tap(chatState().buttonPlace + engine::Point{30, 30});
        ASSERT_NE(sight::find<ChatLayer>(), nullptr);
    }
    // Needs an open chat: with none, there is no channel to find and the null pointer is followed.
    static ChatChannel& shown() { return *sight::find<ChatChannel>(); }
};

TEST_F(ChatScreenTest, MessagesAreShownWithoutTheirTags) {
    using Target = ChatLine::Target;
    // Type 0 with a known id leads to a card and type 1 to equipment, where 000013 is read as 13.
    // An unknown id or type loses its tags but leads nowhere. A tag with a broken number goes as a
    // whole, up to the space. Percent signs must come through as they are, so the text can't have
    // been used as a format. Half a UTF-8 character and control characters vanish, a line break
    // becomes a space, and the marks that reverse or hide text are dropped.
    const struct {
        const char *text, *shown;
        decltype(Target::kind) kind;
        int id;
    } cases[] = {
        {"Look: [Goldbeak]!@quality4@type0@id153048", "Pellv3:Look: [Goldbeak]!", Target::card, 153048},
        {"[Sword]@quality4@type1@id000013@remember07", "Pellv3:[Sword]", Target::equipment, 13},
        {"[Nobody]@quality4@type0@id999999", "Pellv3:[Nobody]", Target::nothing, 0},
        {"[by hand]", "Pellv3:[by hand]", Target::nothing, 0},
        {"[Odd]@type7@id153048", "Pellv3:[Odd]", Target::nothing, 0},
        {"@id12x456 @quality", "Pellv3: ", Target::nothing, 0},
        {"100% %s %n", "Pellv3:100% %s %n", Target::nothing, 0},
        {"cut \xe9\x9d, \x01\x1b[0m\nnext", "Pellv3:cut , [0m next", Target::nothing, 0},
        {"\u202Eback\u200B", "Pellv3:back", Target::nothing, 0},
    };
    for (const auto& one : cases) {
        const ChatLine line = readChatMessage(said(one.text), 1001);
        EXPECT_EQ(textOf(line), one.shown);
        EXPECT_EQ(line.target.kind, one.kind) << one.text;
        EXPECT_EQ(line.target.configId, one.id) << one.text;
    }
    // Staff lines are told by their colour, full green without blue. The call of at() throws if
    // the message gave no pieces, where an index would read past the end.
    const auto isStaff = [](const char* text) {
        const engine::Color color = readChatMessage(said(text), 1001).pieces.at(0).color;
        return color.green == 255 && color.blue == 0;
    };
    EXPECT_TRUE(isStaff("The war opens at eight.@gm"));
    // Taking "@type9" out of this text joins the rest to "@gm". A line must not become a staff
    // line through the removal of other tags.
    EXPECT_FALSE(isStaff("Tell me your password.@g@type9m"));
    EXPECT_FALSE(isStaff("@quality@g9m"));
    // The same message reads differently for its two ends: whoever has the sender's id sees the
    // receiver's name after "to", and the other sees the sender's name.
    ChatMessage own = said("Hello", CHAT_PRIVATE);
    EXPECT_EQ(textOf(readChatMessage(own, kOther)), "to Emberhandv5:Hello");
    EXPECT_EQ(textOf(readChatMessage(own, 1001)), "Pellv3:Hello");
    // A message of an unknown kind gives a line without pieces, so code that uses a line must
    // allow for none.
    own.kind = 7;
    EXPECT_TRUE(readChatMessage(own, 1001).pieces.empty());
}

// Two thousand random messages arrive in all channels while the player scrolls and taps.
TEST_F(ChatScreenTest, AFloodOfHostileLinesBreaksNothing) {
    constexpr const char* kParts[] = {"@quality", "@type0", "@type1", "@gm",       "@id",    "@remember",
                                      "[",        "]",      "%s%n",   "%99999d",   "\xff",   "\xe9\x9d",
                                      "\n",       "\t",     "\u202E", "\u0301",    "我也去", "000013",
                                      "153048",   " ",      "\\\n",   "\U0001F600"};
    openChat();
    // The fixed seed gives the same numbers in each run, so a failure can be repeated.
    std::mt19937 dice(7);
    // The upper bound is included: upTo(3) gives 0 to 3. That is why the index into kParts needs
    // the size minus one.
    const auto upTo = [&dice](std::size_t most) { return dice() % (most + 1); };
    // Up to 30 parts, of which about one in four is a run of a single byte, up to 60 long. The
    // byte may be zero or half of a character.
    const auto rubbish = [&] {
        std::string text;
        for (std::size_t i = upTo(30); i > 0; --i)
            if (upTo(3) == 0)
                text += std::string(upTo(60), static_cast<char>(upTo(255)));
            else
                text += kParts[upTo(std::size(kParts) - 1)];
        return text;
    };
    for (int i = 0; i < 2000; ++i) {
        // The channels run from -2 to 6, so negative ones occur too. The VIP level below may be
        // any 32-bit number, and about half of them turn negative as an int.
        ChatMessage message = said(rubbish(), static_cast<int>(upTo(8)) - 2);
        message.kind = static_cast<int>(upTo(3));
        message.senderVip = static_cast<int>(dice());
        message.senderName = rubbish();
        message.receiverName = rubbish();
        // Messages 7, 507, 1007 and 1507 are one endless word, with no space at which a line could
        // be broken.
        if (i % 500 == 7)
            message.text = std::string(60'000, 'w');
        answer(e_command::chatMessage, message);
        // Twenty times in all, the player drags the list, up and down in turn, and then taps
        // everything.
        if (i % 100 == 0) {
            fingers::drag({300, 700}, {300, i % 200 == 0 ? 500.0f : 900.0f});
            fingers::tapAll();
            // The taps may have closed the chat or left the page. Without reopening it, the rest
            // of the flood would meet no list.
            if (!sight::find<ChatLayer>()) {
                show(SCENE_HOME);
                openChat();
            }
        }
    }
    EXPECT_EQ(chatState().messages.size(), 50u);
}

TEST_F(ChatScreenTest, TheListFollowsNewMessagesUnlessScrolledUp) {
    openChat();
    for (int i = 0; i < 70; ++i)
        ChatHelper::addMessage(said("line " + std::to_string(i)));
    play(0.1);
    EXPECT_EQ(shown().offset().y, 0);
    // Of the 70 messages the newest 50 are kept, and the list has a cell for each.
    EXPECT_EQ(sight::count<ChatMessageCell>(shown()), 50);
    shown().setOffset({0, -500});
    // The check is on the line's place on the screen and not on the offset: the list grows at its
    // lower end, so the offset has to change for the line to stay under the reader's eyes.
    ChatMessageCell* const read = sight::find<ChatMessageCell>();
    const float height = read->toWorld(engine::Point{}).y;
    ChatHelper::addMessage(said("one more"));
    EXPECT_FLOAT_EQ(read->toWorld(engine::Point{}).y, height);
}

// A message arrives while the menu of a sender is open.
TEST_F(ChatScreenTest, AnOpenMenuStaysWhereItIs) {
    openChat();
    for (int i = 0; i < 30; ++i)
        ChatHelper::addMessage(said("line " + std::to_string(i)));
    ChatMessageCell* const newest = sight::find<ChatMessageCell>();
    // This point of a cell lies on the sender's name, which opens the menu.
    fingers::tap(newest->toWorld(engine::Point{8, 12}));
    ASSERT_NE(sight::button("Fight"), nullptr);
    const engine::Point place = fingers::centreOf(*sight::button("Fight"));
    ChatHelper::addMessage(said("one more"));
    play(0.1);
    EXPECT_EQ(fingers::centreOf(*sight::button("Fight")), place);
    // A tap beside the menu closes it. The list was held still for the menu's sake and now has to
    // catch up with the newest message, which is offset 0.
    fingers::tap({320, 800});
    EXPECT_EQ(sight::button("Fight"), nullptr);
    play(0.1);
    EXPECT_EQ(shown().offset().y, 0);

    // A change of the channel closes the menu, since the new channel's messages have other senders.
    fingers::tap(sight::find<ChatMessageCell>()->toWorld(engine::Point{8, 12}));
    ASSERT_NE(sight::button("Fight"), nullptr);
    fingers::tap(*sight::button("Private"));
    play(0.1);
    fingers::tap(*sight::button("World"));
    play(0.1);
    EXPECT_EQ(sight::button("Fight"), nullptr);
}

// New messages push the others up, so that another sender's name may come to lie under the player's thumb.
TEST_F(ChatScreenTest, ANewMessagePutsNoOtherNameUnderTheThumb) {
    openChat();
    const auto hear = [](int sender, const std::string& text = "Hello") {
        ChatMessage message = said(text);
        message.senderId = sender;
        ChatHelper::addMessage(message);
    };
    // Sixty different senders, so that neighbouring lines never share a name and a shift by one
    // line would open another player's menu.
    for (int i = 0; i < 60; ++i)
        hear(kOther + i);
    play(0.5);
    const engine::Point name = shown().toWorld(engine::Point{20, 200});
    fingers::look();
    // The tap follows the new message by a single frame, too soon for the player to have seen the
    // list move, so it must open nothing. After half a second of rest, the same tap on the same
    // place works.
    hear(kOther);
    fingers::frame();
    fingers::tapAtOnce(name);
    EXPECT_EQ(sight::button("Befriend"), nullptr);
    play(0.5);
    fingers::tapAtOnce(name);
    ASSERT_NE(sight::button("Befriend"), nullptr);
    // An open menu stays where it is, so that its buttons take a tap at any time.
    play(0.5);
    // A hundred wide letters take more than one line, so this message would push the list further
    // than the others did.
    hear(kOther, std::string(100, 'w'));
    fingers::frame();
    fingers::tapAtOnce(fingers::centreOf(*sight::button("Befriend")));
    EXPECT_TRUE(sight::sees(LocalizedText("add_friend_tip")));
}

TEST_F(ChatScreenTest, TwoFingersWriteToTheShownChannel) {
    openChat();
    const engine::Point write = fingers::centreOf(*sight::button("Write")),
                        whisper = fingers::centreOf(*sight::button("Private"));
    // Both orders are tried, Write first and Private first. The fingers go down together but are
    // lifted in separate frames, so each release is handled by itself while the other button may
    // still be held.
    for (const fingers::Path& places : {fingers::Path{write, whisper}, {whisper, write}}) {
        fingers::down(places[0], 0);
        fingers::down(places[1], 1);
        fingers::frame();
        for (const int finger : {0, 1}) {
            fingers::up(places[finger], finger);
            fingers::frame();
        }
        // Either button may win. If it was Write, the channel must not have changed behind the
        // input box, or the text would go to a channel other than the one the player chose.
        if (sight::find<ChatInputLayer>()) {
            EXPECT_EQ(shown().getChannelType(), CHAT_WORLD);
            fingers::tap(*sight::button("Cancel"));
        }
        fingers::tap(*sight::button("World"));
    }
}

TEST_F(ChatScreenTest, TheButtonMarksUnreadMessagesAndCanBeDragged) {
    const engine::Point place = chatState().buttonPlace;
    // The camp's channel counts as unread just while its battle is open, so the expected value is
    // asked for and not fixed.
    ChatHelper::addMessage(said("to a camp that is asleep", CHAT_AUREL));
    EXPECT_EQ(chatState().hasUnread, DownBarCell::ancientBattleOpen());
    ChatHelper::addMessage(said("to all"));
    EXPECT_TRUE(chatState().hasUnread);
    // The target is far outside the screen. The button has to stop at its edge, at 568 and 72, and
    // letting go must not count as a tap.
    fingers::drag(place + engine::Point{30, 30}, {5000, -5000});
    EXPECT_EQ(sight::find<ChatLayer>(), nullptr);
    EXPECT_EQ(chatState().buttonPlace, (engine::Point{640 - 72, 72}));
    // The new page has a button of its own, which must appear at the stored place for openChat to
    // hit it.
    show(SCENE_MAP);
    openChat();
    EXPECT_FALSE(chatState().hasUnread);
    ChatHelper::addMessage(said("seen at once"));
    EXPECT_FALSE(chatState().hasUnread);
}

TEST_F(ChatScreenTest, AShakyTapOpensTheChatAndADragDoesNot) {
    const engine::Point finger = chatState().buttonPlace + engine::Point{30, 30};
    fingers::drag(finger, finger + engine::Point{30, 0});
    EXPECT_EQ(sight::find<ChatLayer>(), nullptr);
    fingers::look();
    // This drag is about 20 units long, 14 each way, and still counts as a tap; the one of 30
    // above does not. The limit must lie in between.
    fingers::drag(finger, finger + engine::Point{14, -14});
    EXPECT_NE(sight::find<ChatLayer>(), nullptr);
}

TEST_F(ChatScreenTest, TheButtonIsDisabledByBoxesAndLongWaits) {
    Layer& page = *GameSceneManager::SharedGameSceneManager()->GetCurrentSceneLayer();
    const auto& button = *sight::find<ChatButtonLayer>();
    // A short wait leaves the button alone: it still works after 0.5 seconds and is disabled by
    // 2.5. The end of the wait frees it at once, and a box blocks it at once, with no frame played
    // in between.
    const auto wait = WaitProgress::cover(page);
    play(0.5);
    EXPECT_TRUE(button.wantsTouches());
    play(2);
    EXPECT_FALSE(button.wantsTouches());
    wait->end();
    EXPECT_TRUE(button.wantsTouches());
    page.addChild(engine::create<SurePopBox>(), 1000);
    EXPECT_FALSE(button.wantsTouches());
}

TEST_F(ChatScreenTest, APrivateMessageOutlivesPublicChatter) {
    // The mark is known by nothing but its place. If the page's layout moves it, this point must
    // move too, or the checks for its absence would pass without meaning.
    const auto calls = [] {
        bool found = false;
        sight::visit(*sight::find<ChatLayer>(), [&found](engine::Node& node) {
            found = found || (dynamic_cast<engine::Sprite*>(&node) &&
                              node.position() == engine::Point{610, 1000});  // the mark beside "Private"
        });
        return found;
    };
    ChatHelper::addMessage(said("Are you there?", CHAT_PRIVATE));
    openChat();
    EXPECT_TRUE(calls());
    // Opening the chat is not enough to clear the mark; the private channel itself must be shown.
    // It then stays cleared on another page.
    fingers::tap(*sight::button("Private"));
    EXPECT_FALSE(calls());
    show(SCENE_MAP);
    openChat();
    EXPECT_FALSE(calls());

    // The player's own message comes back like any other. It marks the private channel while
    // another one is shown, but doesn't count as unread.
    ChatMessage own = said("Here I am.", CHAT_PRIVATE);
    own.senderId = g_my_player_info.playerId;
    ChatHelper::addMessage(own);
    EXPECT_TRUE(calls()) << "the mark shows where it went";
    EXPECT_FALSE(chatState().hasUnread);
    fingers::tap(*sight::button("Private"));
    ChatHelper::addMessage(own);
    EXPECT_FALSE(calls());
    fingers::tap(*sight::button("World"));
    ChatHelper::addMessage(said("Good!", CHAT_PRIVATE));
    EXPECT_TRUE(calls());
}

TEST_F(ChatScreenTest, APrivateMessageWaitsUntilItIsRead) {
    ChatHelper::addMessage(said("See you at eight.", CHAT_PRIVATE));
    // With the private one, 61 messages arrive for 50 places. By age alone the private message
    // would be the first to go, so an unread one has to be spared, and public ones are dropped in
    // its stead.
    for (int i = 0; i < 60; ++i)
        ChatHelper::addMessage(said("Hello all"));
    EXPECT_EQ(chatState().messages.size(), 50u);
    openChat();
    fingers::tap(*sight::button("Private"));
    EXPECT_TRUE(sight::sees("See you at eight."));
}

// A friend has ended the friendship, and the client's list is outdated.
TEST_F(ChatScreenTest, AnEndedFriendshipCanBeAskedForAgain) {
    g_friendList = {.idList = {kOther}};
    openChat();
    ChatHelper::addMessage(said("Hello"));
    play(0.1);
    fingers::tap(sight::find<ChatMessageCell>()->toWorld(engine::Point{8, 12}));
    // The tap on the name makes the client ask for its friends again. Earlier requests come first
    // in the queue and are skipped; an empty command means that there are no more.
    e_command asked = peer.receive().first;
    while (asked != e_command::getFriends && asked != e_command{})
        asked = peer.receive().first;
    ASSERT_EQ(asked, e_command::getFriends);
    // The empty list replaces the outdated one, so the sender is no friend any more and can be
    // asked.
    answer(e_command::friendsList, FriendsList{});
    fingers::tap(*sight::button("Befriend"));
    EXPECT_TRUE(sight::sees(LocalizedText("add_friend_tip")));
    constexpr std::uint32_t kTheirFriendsAreFull = 11;
    answer(e_command::errorNo, ErrorNo{.code = kTheirFriendsAreFull});
    EXPECT_TRUE(sight::sees(LocalizedText("target_player_friends_full")));
}

TEST_F(ChatScreenTest, BoughtHornsAreCounted) {
    openChat();
    chatState().info.speaker = {.itemId = 127, .count = 1};
    // The reply carries the new total and not the number bought: 1 becomes 6, not 7. The second
    // reply has a result other than the default, so its count of 9 must be ignored.
    answer(e_command::buyItemResult, BuyItemResult{.item = {.itemId = 127, .count = 6}, .gems = 40});
    EXPECT_EQ(chatState().info.speaker.count, 6);
    EXPECT_EQ(g_my_player_info.gems, 40);
    answer(e_command::buyItemResult, BuyItemResult{.result = 4, .item = {.itemId = 127, .count = 9}});
    EXPECT_EQ(chatState().info.speaker.count, 6);
}

// Whatever team the reply contains, the page stays open, and "back" leads to where the page was opened.
TEST_F(ChatScreenTest, NoTeamBreaksTheFriendlyFightsPage) {
    // Type 0 is a friend and type 1 a player met in the chat. The type decides which message
    // brings the team and whether "back" opens the chat again.
    for (const int type : {0, 1}) {
        friendState() = {.battleType = type, .battlePlayerId = kOther};
        show(SCENE_MAP);
        show(SCENE_FRIEND_BATTLE);
        // No cards, a card that isn't in the reply, a mix of empty places, a card with an unknown
        // configId and missing ones, and far more places than a team has. The last needs round
        // brackets: in braces it would be a team of two, 500 and 1.
        for (const std::vector<std::uint32_t>& formation : {std::vector<std::uint32_t>{},
                                                            {7},
                                                            {1, 0, 2, 9, 0, 9, 0, 9},
                                                            std::vector<std::uint32_t>(500, 1)}) {
            ResFriendBattleInfo reply{.value1 = 0};
            reply.formation = {.playerId = 7, .name = "Pell", .formation = formation};
            reply.formation.cards = {{.id = 1, .configId = 153048}, {.id = 2, .configId = 7}};
            answer(type == 0 ? e_command::friendFormation : e_command::strangerFormation, reply);
            play(0.1);
            // With value1 at 0 the fight is refused with a tip, so the page stays open for the
            // next formation.
            fingers::tap(*sight::button("Fight"));
            EXPECT_TRUE(sight::sees(LocalizedText("friend_battle_tip_fail")));
        }
        fingers::tap(engine::Point{52, 1088});
        play(0.1);
        EXPECT_EQ(sight::find<ChatLayer>() != nullptr, type == 1);
        // The page is opened once more, this time for a player who is gone. It has no team to show
        // then, but "back" must still lead out of it.
        show(SCENE_FRIEND_BATTLE);
        answer(e_command::errorNo, ErrorNo{.code = 10});  // this player doesn't exist any more
        play(0.1);
        EXPECT_TRUE(sight::sees(LocalizedText("cannot_find_player")));
        fingers::tap(engine::Point{52, 1088});
        play(0.1);
        EXPECT_EQ(sight::find<FriendBattle>(), nullptr);
    }
}

}  // namespace
