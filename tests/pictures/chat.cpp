// The chat over a screen, and the page before a friendly fight.
#include "Classes/core/state/CampWarState.h"
#include "Classes/core/state/ChatState.h"
#include "Classes/net/records/PvpMessages.h"
#include "Classes/screens/social/ChatHelper.h"
#include "Classes/screens/social/ChatLayer.h"
#include "tests/support/fingers.h"
#include "tests/support/pictures.h"
#include "tests/support/sample_player.h"

namespace {

// Shows the chat over the home screen and the page before a friendly fight. The setups build on
// one another: an empty chat, then a busy one, then the busy one with a private talk, while the
// hostile one starts from the empty chat again. Messages enter through the chat helper before the
// chat is opened, and the follow-up steps open it and press its buttons. The friendly fight gets
// its opponent from a delivered reply instead.
ChatMessage said(std::string name, int vip, std::string text, int channel = CHAT_WORLD) {
    // Initialisers run in the order written, so the name's length is read before the name is moved
    // away. "Windrunner" has 10 bytes and gets the id 2010; the same name keeps its id, and names
    // of equal length share one.
    return {.channel = channel,
            .kind = 2,
            .senderId = static_cast<int>(name.size()) + 2000,
            .senderVip = vip,
            .senderName = std::move(name),
            .text = std::move(text)};
}

void quiet() {
    becomeSamplePlayer();
    chatState() = {};
    // Puts an empty camp record in place of any earlier one, so the chat doesn't depend on the
    // picture before.
    g_ancient_ruins_info = std::make_unique<AncientRuinsInitCamp>();
}

void busy() {
    quiet();
    // A name in brackets is described by the tags at the end of the text: quality, type and id.
    // The examples use type 0 with hero ids, such as 131014, and type 1 for the whistle.
    for (const ChatMessage& message :
         {said("Windrunner", 3, "Anyone up for the tower tonight? I have a seat left in my team."),
          said("青龙传说", 5, "我也去！八点见。带上你的弓箭手，我们一定能爬到五十层，然后一起去喝茶。"),
          ChatMessage{.channel = 1, .kind = 1, .text = "Emberhand drew Crimson Wyrm with gems!"},
          said("Night Queen", 0,
               "Look what I found: [Corva's Answer] on my second try@quality3@type0@id131014"),
          said("Old Harbour", 1, "I'm still missing [Goldbeak] for my front row.@quality4@type0@id141047"),
          said("The Lantern", 0, "The camp war opens at eight. Good luck to both fires!@gm"),
          said("Emberhand", 2, "[Sun Priest] wants to meet you all@quality5@type0@id153048"),
          said("Mossbeard", 0, "Does anyone trade a [Tin Whistle] for a copper pot?@quality1@type1@id000013"),
          said("Pell", 0, "Good night, all")})
        ChatHelper::addMessage(message);
}

void alone() {
    busy();
    // Taken by value, unlike in busy, because one of the messages is changed before it is added.
    for (ChatMessage message :
         {said("Windrunner", 3, "Do you have a minute?", CHAT_PRIVATE),
          said("Emberhand", 2, "Always. What is it?", CHAT_PRIVATE),
          said("Windrunner", 3, "Could you send me a Brass Key? I'll pay you back in power.",
               CHAT_PRIVATE)}) {
        // Turns Emberhand's line into the player's own: it takes the player's id as sender and
        // names Windrunner as receiver. The other two lines stay received ones, so both sides of
        // the talk appear.
        if (message.senderName == "Emberhand") {
            message.senderId = g_my_player_info.playerId;
            message.receiverName = "Windrunner";
            message.receiverVip = 3;
        }
        ChatHelper::addMessage(message);
    }
}

// Messages that try to break the layout or the parser.
void hostile() {
    quiet();
    // Tests width: 60 wide letters as a name, a vip number close to the int limit of
    // 2,147,483,647, and 500 letters without a space to break the line at.
    ChatHelper::addMessage(said(std::string(60, 'W'), 2'000'000'000, std::string(500, 'w')));
    // Format marks must come out as plain text, and the tags carry an id that isn't a number.
    ChatHelper::addMessage(said("%s%n%d", 0, "%s%s%s %n \\n @quality9@type7@idxxxxxx@remember"));
    // The bytes E9 9D are the start of a three-byte UTF-8 character without its end, and FF and FE
    // never occur in UTF-8. Control characters, a line feed and a tab follow.
    ChatHelper::addMessage(
        said("\xe9\x9d", 0, "cut off \xe9\x9d and \xff\xfe, \x01\x02\x1b[31m, line\nfeed\ttab"));
    ChatHelper::addMessage(said("", -1, ""));
    // Stacks combining marks on single letters, then turns the writing direction with U+202E and
    // ends that with U+202C.
    ChatHelper::addMessage(
        said("Zalgo", 0, "h\u0301\u0302\u0303\u0304e\u0301\u0302\u0303 comes \u202Eback\u202C"));
    // With the five above this makes 49 messages. Their brackets are out of order although the
    // tags are present, and the number at the end tells them apart.
    for (int i = 0; i < 44; ++i)
        ChatHelper::addMessage(said("Pell", 0, "][ [[]] @type0@id000007 " + std::to_string(i)));
}

void openChat() {
    ChatHelper::chatButtonCallBack();
}

void meet(std::string name, std::uint32_t level, std::uint32_t power, std::uint32_t members) {
    ResFriendBattleInfo reply{.value1 = 8};
    reply.formation = {.playerId = 2001, .name = std::move(name), .level = level, .power = power};
    // Nine places, where 0 is an empty one and 1 to 5 are the ids given to the cards below.
    reply.formation.formation = {1, 0, 2, 3, 0, 4, 0, 5, 0};
    constexpr std::uint32_t kKinds[] = {153048, 141047, 152036, 143034, 121014};
    // Members may be at most 5, the number of kinds in the table. Ids start at 1, so member 1
    // takes the kind at index 0.
    for (std::uint32_t id = 1; id <= members; ++id)
        reply.formation.cards.push_back(sampleCard(id, kKinds[id - 1], level, 1 + id % 3));
    hear([&reply](IEventObserver& screen) { screen.OnGetFriendArmyCallback(reply); });
}

const Pictures kChat{
    "chat",
    {{"button", SCENE_HOME, quiet},
     {"none", SCENE_HOME, quiet, 1, openChat},
     {"world", SCENE_HOME, busy, 1, openChat},
     {"menu", SCENE_HOME, busy, 1,
      [] {
          openChat();
          // Gives the opened chat a frame before the tap, which aims at a point on the screen and
          // not at a named button.
          fingers::frame();
          fingers::tap(engine::Point{80, 905});
      }},
     {"private", SCENE_HOME, alone, 1,
      [] {
          openChat();
          tapButton("Private");
      }},
     {"input", SCENE_HOME, busy, 1,
      [] {
          openChat();
          tapButton("Write");
          // The text goes to whoever holds the keyboard, so Write has to be pressed before.
          engine::keyboardUser()->insertText("Anyone up for the tower tonight? 我有一个空位");
      }},
     {"whisper", SCENE_HOME, busy, 1,
      [] {
          openChat();
          fingers::frame();
          fingers::tap(engine::Point{80, 905});
          tapButton("Write");
      }},
     {"show", SCENE_HOME, busy, 1,
      [] {
          openChat();
          tapButton("Write");
          tapButton("Show off");
      }},
     {"hostile", SCENE_HOME, hostile, 1, openChat},
     {"hostile_top", SCENE_HOME, hostile, 1, [] {
          openChat();
          shown<ChatChannel>().setOffset(shown<ChatChannel>().smallestOffset());
      }}}};

const Pictures kFriendly{"friendly",
                         {{"fight_unknown", SCENE_FRIEND_BATTLE, quiet},
                          {"fight", SCENE_FRIEND_BATTLE, quiet, 1, [] { meet("Windrunner", 32, 48'211, 5); }},
                          {"fight_extreme", SCENE_FRIEND_BATTLE, quiet, 1,
                           [] { meet("Wanderer Of The Long Night", 120, 2'000'000'000, 2); }}}};

}  // namespace
