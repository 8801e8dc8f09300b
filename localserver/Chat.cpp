// Chat messages of made-up players.
#include "localserver/Chat.h"

#include "engine/base/random.h"
#include "engine/base/text_format.h"
#include "share/include/CardConfig.h"
#include "share/include/VIPConfig.h"

using engine::formatText;

namespace {

// Lets a random made-up player say something, to everybody or to one real player. One roll from 0
// to 9 decides both text and channel: 0 to 2 boast of the speaker's best hero, 3 to 8 bring a
// prepared line, and 9 a whisper. Speaker and listener are drawn by the same helper with different
// conditions, and without a speaker nothing is sent.
constexpr const char* kSaid[] = {
    "Anyone up for the Endless Stair tonight? I'm stuck on floor 40.",
    "The Thorn King took my last hero. Any advice?",
    "我也去！八点见。",
    "Good night, all. Leave a lantern on.",
    "Who keeps shouting into a Town Horn at six in the morning?",
    "First orange hero! 终于等到了！",
    "Trade you a Golden Hen for a good story.",
    "Does anybody ever win against Madam Mirror?",
    "My hedgehog just beat a dragon. I have no further questions.",
    "Thank you for the power, whoever you are.",
};
constexpr const char* kWhispered[] = {"Do you have a minute?",
                                      "Your team looks strong. Want to fight one day?",
                                      "Have you met the frog yet?", "明天一起去爬塔吗？"};

// Takes the array by reference, since a pointer would lose its size. The upper bound can be drawn
// too, hence the - 1: ten lines have the indexes 0 to 9.
const char* anyOf(auto& lines) {
    return lines[engine::randomInteger(0, std::ssize(lines) - 1)];
}

// Gathers those who fit and draws one, each with the same chance; null if nobody fits. The pointer
// leads into `world.players`.
template <class Fits>
const Player* anyPlayer(const World& world, Fits fits) {
    std::vector<const Player*> some;
    for (const auto& [id, player] : world.players)
        if (fits(player))
            some.push_back(&player);
    return some.empty() ? nullptr
                        : some[static_cast<std::size_t>(engine::randomInteger(0, std::ssize(some) - 1))];
}

// Returns a message that shows off the player's best hero. The tags at its end make the name a link.
std::string boast(const Player& player) {
    // The player must own a card, or this would read past the end; `talk` picks its speaker
    // accordingly. Among cards of equal quality the first wins.
    const CardData& card = std::ranges::max_element(player.cards, {}, [](const auto& one) {
                               return one.second.quality;
                           })->second;
    const S_CardConfig* const kind =
        CardConfig::GetInstance()->FindCardConfig(static_cast<int>(card.configId));
    // The id is padded to six digits, 42 to 000042. A card that the config doesn't know brings a
    // prepared line instead.
    return kind ? formatText("Look who joined me: [%s]@quality%d@type0@id%06d", kind->m_name, kind->m_quality,
                             kind->m_id)
                : anyOf(kSaid);
}

}  // namespace

void talk(World& world) {
    const Player* const speaker =
        anyPlayer(world, [](const Player& one) { return one.account.empty() && !one.cards.empty(); });
    if (!speaker)
        return;
    const int mood = static_cast<int>(engine::randomInteger(0, 9));
    ChatMessage said{.channel = CHAT_WORLD,
                     .kind = ChatMessage::byPlayer,
                     .senderId = speaker->info.playerId,
                     .senderVip = VIPConfig::GetInstance()->GetLevel(speaker->info.vipExp),
                     .senderName = speaker->info.name,
                     .text = mood < 3 ? boast(*speaker) : anyOf(kSaid)};
    const Player* const listener =
        mood == 9 ? anyPlayer(world, [](const Player& one) { return !one.account.empty(); }) : nullptr;
    // Also reached with a roll of 9 when there is no real player: the line chosen above then goes
    // to everybody.
    if (!listener)
        return world.sendToAll(message(e_command::chatMessage, said));
    said.channel = CHAT_PRIVATE;
    said.text = anyOf(kWhispered);
    said.receiverName = listener->info.name;
    world.sendTo(idOf(*listener), message(e_command::chatMessage, said));
}
