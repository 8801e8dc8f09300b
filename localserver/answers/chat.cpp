// The chat: messages to the whole world, to the player's camp, and to one player.
#include <algorithm>

#include "engine/base/utf8.h"
#include "localserver/Answers.h"
#include "localserver/CampWar.h"
#include "localserver/Chat.h"
#include "localserver/Trade.h"
#include "localserver/WorldClock.h"
#include "share/include/VIPConfig.h"

namespace {

using enum SendChatResult::Verdict;

constexpr int kFreeCalls = 10;  // free messages a day to the whole world; each further one costs a horn
constexpr int kHornsAtOnce = 5;
constexpr int kMostCharacters = 160;

struct Calls {  // today's messages to the whole world
    int made = 0;
    static constexpr const char* kName = "calls";
    static bool fields(auto& io, auto& record) { return io(record.made); }
};

struct Whispers {  // private messages that came while the player was offline
    std::vector<ChatMessage> waiting;
    static constexpr const char* kName = "whispers";
    static bool fields(auto& io, auto& record) { return io(record.waiting); }
};

int freeCallsOf(Player& player) {
    return std::max(0, kFreeCalls - player.own.of<Calls>().made);
}

MyChatInfo infoOf(Player& player) {
    return {.value1 = freeCallsOf(player),
            .speaker = {.itemId = kHorn, .count = countOf(player, kHorn)},
            .speakerBuyCount = kHornsAtOnce};
}

int vipOf(const Player& player) {
    return VIPConfig::GetInstance()->GetLevel(player.info.vipExp);
}

// Whether the text has an "@gm", which marks messages of the staff. The client removes the first "@quality"
// and the first "@type", each with the character after it: an "@gm" that appears only then counts too.
bool speaksForStaff(std::string text) {
    bool isFound = text.find("@gm") != std::string::npos;
    for (const std::string_view tag : {"@quality", "@type"})
        if (const std::size_t at = text.find(tag); at != std::string::npos) {
            const auto value = engine::firstCharacters(std::string_view(text).substr(at + tag.size()), 1);
            text.erase(at, tag.size() + value.size());
        }
    return isFound || text.find("@gm") != std::string::npos;
}

// Cleans a message: removes marks of the staff, turns control characters into spaces, and limits its length.
std::string allowed(std::string text) {
    for (std::size_t at = 0; (at = text.find("@gm")) != std::string::npos;)
        text.erase(at, 1);
    if (speaksForStaff(text))  // the client removes some tags, which may leave an "@gm"
        std::erase(text, '@');
    const auto isControl = [](unsigned char one) { return one < 0x20 || one == 0x7F; };
    std::ranges::replace_if(text, isControl, ' ');  // line breaks could fill the whole chat window
    return std::string(engine::firstCharacters(text, kMostCharacters));
}

// Sends an explanation to this player only.
void explain(Session& session, std::string text) {
    session.send(e_command::chatMessage,
                 ChatMessage{.channel = CHAT_WORLD, .kind = ChatMessage::bySystem, .text = std::move(text)});
}

SendChatResult::Verdict callWorld(World& all, Session& session, const ChatMessage& message) {
    Player& player = *session.player;
    if (freeCallsOf(player) > 0) {
        ++player.own.of<Calls>().made;
    } else if (take(player, {.items = {{.itemId = kHorn, .count = 1}}}) != Lack::nothing) {
        explain(session, "You have used up today's free messages. Each further one takes a Town Horn.");
        return failed;
    }
    all.sendToAll(::message(e_command::chatMessage, message));
    return sent;
}

// Sends a message to all members of the player's camp. Only possible while the camp war is on.
SendChatResult::Verdict callCamp(World& all, const Player& player, const ChatMessage& message) {
    const CampWar& war = all.own.of<CampWar>();
    const auto campOf = [&war](const Player& one) {
        const Warrior& warrior = const_cast<Player&>(one).own.of<Warrior>();
        return war.number > 0 && warrior.war == war.number ? warrior.camp : -1;
    };
    const int camp = campOf(player);
    if (camp < 0)
        return noCamp;
    if (camp != message.channel - CHAT_AUREL)
        return otherCamp;
    if (worldSeconds() < war.begins || worldSeconds() >= war.ends)
        return noCampWar;
    for (const auto& [id, other] : all.players)
        if (!other.account.empty() && campOf(other) == camp)
            all.sendTo(id, ::message(e_command::chatMessage, message));
    return sent;
}

void keepFor(Player& receiver, const ChatMessage& message) {
    constexpr std::size_t kMost = 20;
    auto& waiting = receiver.own.of<Whispers>().waiting;
    waiting.push_back(message);
    if (waiting.size() > kMost)
        waiting.erase(waiting.begin());
}

// Sends a private message to both players. If the receiver is offline, he gets it at his next login.
SendChatResult::Verdict whisper(World& all, Session& session, ChatMessage message, std::uint32_t receiverId) {
    Player* const receiver = all.find(receiverId);
    if (!receiver || receiver == session.player)
        return failed;
    message.receiverName = receiver->info.name;
    message.receiverVip = vipOf(*receiver);
    session.send(e_command::chatMessage, message);
    if (!receiver->account.empty() && !all.isOnline(receiverId))
        keepFor(*receiver, message);
    else
        all.sendTo(receiverId, ::message(e_command::chatMessage, message));
    if (receiver->account.empty())
        session.send(e_command::chatMessage,
                     ChatMessage{.channel = CHAT_PRIVATE,
                                 .kind = ChatMessage::byPlayer,
                                 .senderId = receiver->info.playerId,
                                 .senderVip = vipOf(*receiver),
                                 .senderName = receiver->info.name,
                                 .text = "Good to hear from you! See you on the road.",
                                 .receiverName = message.senderName});
    return sent;
}

void say(World& all, Session& session, const Message& request) {
    const auto wanted = request.as<SendChat>();
    Player& player = *session.player;
    const ChatMessage message{.channel = wanted.channel,
                              .kind = ChatMessage::byPlayer,
                              .senderId = player.info.playerId,
                              .senderVip = vipOf(player),
                              .senderName = player.info.name,
                              .text = allowed(wanted.text)};
    SendChatResult reply{.result = failed};
    if (message.text.empty())
        return session.send(e_command::sendChatResult, reply);
    if (wanted.channel == CHAT_WORLD)
        reply.result = callWorld(all, session, message);
    else if (wanted.channel == CHAT_AUREL || wanted.channel == CHAT_NOXEN)
        reply.result = callCamp(all, player, message);
    else if (wanted.channel == CHAT_PRIVATE)
        reply.result = whisper(all, session, message, static_cast<std::uint32_t>(wanted.receiverId));
    reply.info = infoOf(player);
    session.send(e_command::sendChatResult, reply);
}

}  // namespace

void chatAnswers(Answers& on) {
    on.eachDay([](World&, Player& player) { player.own.of<Calls>() = {}; });
    on(e_command::getChatInfo, [](World&, Session& session, const Message&) {
        session.send(e_command::myChatInfo, infoOf(*session.player));
    });
    on(e_command::sendChat, say);
    on.after(e_command::getPlayerInfo, [](World&, Session& session, const Message&) {
        for (const ChatMessage& whisper : std::exchange(session.player->own.of<Whispers>().waiting, {}))
            session.send(e_command::chatMessage, whisper);
    });
}
