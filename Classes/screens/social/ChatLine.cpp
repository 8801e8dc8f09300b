// Prepares chat messages for display.
#include "Classes/screens/social/ChatLine.h"

#include <charconv>

#include "Classes/core/Colours.h"
#include "engine/base/text_format.h"
#include "engine/base/utf8.h"
#include "share/include/CardConfig.h"
#include "share/include/EquipConfig.h"
#include "share/include/LocaleConfig.h"

using engine::Color;

namespace {

// Both limits count characters, not bytes, after `readable` has dropped the unwanted ones.
constexpr int kMostCharacters = 300, kMostOfName = 24;
constexpr Color kName{0, 0, 255}, kVip{255, 0, 0}, kStaff{0, 255, 0};
// Colours of a linked hero or piece of gear, by quality from 1 on.
constexpr Color kQualities[] = {{255, 255, 255}, {0, 255, 0}, {0, 0, 255}, {255, 0, 255}, {255, 127, 0}};

// These become spaces in `readable`, so that a message can't break its line. `isInvisible` is true
// for some of them too, so this test has to overrule it.
bool isBlank(char32_t c) {
    return c == '\t' || c == '\n' || c == '\r' || c == 0x2028 || c == 0x2029;
}

// Control characters, and other codes that show nothing.
bool isInvisible(char32_t c) {
    return c < ' ' || (c >= 0x7F && c < 0xA0) || engine::steersLayout(c) || (c >= 0xFFF0 && c <= 0xFFFF) ||
           c >= 0xE0000;
}

// Accents that combine with the character before them.
bool isAccent(char32_t c) {
    return (c >= 0x300 && c < 0x370) || (c >= 0x1AB0 && c < 0x1B00) || (c >= 0x20D0 && c < 0x2100);
}

// Keeps at most one accent in a row: "e" with three accents keeps the first and counts as 2
// characters. A name of exactly 24 characters stays whole. With a 25th, it is cut to 24 and "..."
// is added.
std::string readable(std::string_view text, int most) {
    std::string clean;
    int count = 0, accents = 0;
    while (!text.empty()) {
        const char32_t c = engine::takeCharacter(text);
        // Skips before the accents are counted, so an invisible character between two accents
        // doesn't start a new count.
        if (isInvisible(c) && !isBlank(c))
            continue;
        accents = isAccent(c) ? accents + 1 : 0;
        if (accents > 1)
            continue;
        if (++count > most)
            return clean + "...";
        engine::appendCharacter(clean, isBlank(c) ? U' ' : c);
    }
    return clean;
}

// Removes the first `tag` and up to `length` characters after it, and returns these characters.
std::string takeTag(std::string& text, std::string_view tag, int length) {
    const std::size_t at = text.find(tag);
    if (at == std::string::npos)
        return {};
    // Copies the value, since a view into `text` would not survive the `erase` below. With
    // "@quality3 hi" and length 1, it returns "3" and leaves " hi".
    const std::string value(engine::firstCharacters(std::string_view(text).substr(at + tag.size()), length));
    text.erase(at, tag.size() + value.size());
    return value;
}

// The whole text must be a number that fits an `int`: "000045" gives 45, while "", "12a" and an
// overflow give -1.
int numberOf(const std::string& text) {
    int number = -1;
    const auto [end, error] = std::from_chars(text.data(), text.data() + text.size(), number);
    return error == std::errc() && end == text.data() + text.size() ? number : -1;
}

ChatLine::Target targetOf(const std::string& type, int id) {
    if (type == "0" && CardConfig::GetInstance()->FindCardConfig(id))
        return {ChatLine::Target::card, id};
    if (type == "1" && EquipConfig::GetInstance()->IsCfgIdExist(id))
        return {ChatLine::Target::equipment, id};
    return {};
}

// Takes the tags out before cleaning and cutting the text, so they don't use up its character
// limit. The pieces are then added in display order: name, VIP level, colon, text.
ChatLine readPlayersMessage(const ChatMessage& message, int ownId) {
    ChatLine line;
    std::string text = message.text;
    // Looks for "@gm" first, since removing other tags could create one.
    const bool isStaff = text.find("@gm") != std::string::npos;
    const int quality = numberOf(takeTag(text, "@quality", 1));
    const std::string type = takeTag(text, "@type", 1);
    takeTag(text, "@gm", 0);
    // Takes up to six characters, whatever they are. "@id000045" gives 45, but in "@id45 hey" the
    // value is "45 hey", which is no number.
    line.target = targetOf(type, numberOf(takeTag(text, "@id", 6)));
    takeTag(text, "@remember", 2);
    text = readable(text, kMostCharacters);

    // The player's own private message names its receiver, after "to ", instead of its sender.
    const bool isAnswer = message.channel == CHAT_PRIVATE && message.senderId == ownId;
    const std::string name = readable(isAnswer ? message.receiverName : message.senderName, kMostOfName);
    const auto add = [&](std::string part, Color color, decltype(ChatLine::Piece::role) role) {
        if (!part.empty())
            line.pieces.push_back({std::move(part), color, role});
    };
    const Color plain = isStaff ? kStaff : colours::ink;
    add((isAnswer ? "to " : "") + name, isStaff ? kStaff : kName, ChatLine::Piece::name);
    add(engine::formatText("v%d", isAnswer ? message.receiverVip : message.senderVip),
        isStaff ? kStaff : kVip, ChatLine::Piece::plain);
    add(":", plain, ChatLine::Piece::plain);

    // Only the first bracketed part becomes a link. In "hi [Sword]!", `from` is 3 and `to` is 9,
    // which gives the pieces "hi ", "[Sword]" and "!".
    const std::size_t from = text.find('['), to = from == std::string::npos ? from : text.find(']', from);
    if (to == std::string::npos) {
        add(text, plain, ChatLine::Piece::plain);
        return line;
    }
    // Quality 3 takes `kQualities[2]`. A missing or unreadable quality is -1 and, like 0 or 6,
    // leaves the link in the colour of the text.
    const bool isColoured = quality >= 1 && quality <= static_cast<int>(std::size(kQualities));
    add(text.substr(0, from), plain, ChatLine::Piece::plain);
    add(text.substr(from, to + 1 - from), isColoured ? kQualities[quality - 1] : plain,
        ChatLine::Piece::link);
    add(text.substr(to + 1), plain, ChatLine::Piece::plain);
    return line;
}

}  // namespace

// A system message is cleaned and cut, but its text isn't searched for tags or brackets, so it has
// no link and no target.
ChatLine readChatMessage(const ChatMessage& message, int ownId) {
    if (message.kind == message.byPlayer)
        return readPlayersMessage(message, ownId);
    if (message.kind != message.bySystem)
        return {};
    return {.pieces = {{LocalizedText("chatChannel_1"), kVip},
                       {":", colours::ink},
                       {readable(message.text, kMostCharacters), colours::ink}}};
}
