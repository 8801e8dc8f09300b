// The texts of broadcasts.
#include "Classes/screens/settings/BroadcastText.h"

#include <algorithm>
#include <charconv>
#include <functional>
#include <optional>

#include "Classes/core/TextHelpers.h"
#include "Classes/core/names.h"
#include "Classes/net/records/TaskMessages.h"
#include "engine/base/log.h"
#include "engine/base/text_format.h"
#include "engine/label.h"
#include "share/include/AnnounceConfig.h"
#include "share/include/CardConfig.h"
#include "share/include/EquipConfig.h"
#include "share/include/LocaleConfig.h"

namespace {

using enum OneBroadcast::Kind;

using Template = std::function<std::string(const char* markedKey, const char* plainKey)>;

// The quality and name of the hero or gear in a broadcast.
struct Thing {
    std::string quality, name;
};

// Empty if the table lacks the hero or no quality text is found. `fill` then returns an empty
// text, which keeps the broadcast out of both chat and strip.
std::optional<Thing> cardOf(const OneBroadcast& news) {
    const int id = static_cast<int>(news.configId);
    const S_CardConfig* const config = CardConfig::GetInstance()->FindCardConfig(id);
    Thing card;
    if (!config || !getCardQualityTextByConfigId(id, card.quality))
        return std::nullopt;
    card.name = config->m_name;
    return card;
}

std::optional<Thing> equipOf(const OneBroadcast& news) {
    const int id = static_cast<int>(news.configId);
    // Both texts are looked up first and checked afterwards; one empty text is enough to give up
    // the broadcast.
    Thing equip{getEquipQualityTextByConfigId(id), EquipConfig::GetInstance()->GetName(id)};
    if (equip.quality.empty() || equip.name.empty())
        return std::nullopt;
    return equip;
}

// The number of the draw is part of the key: the value 3 with "ebt_lottery_card_" looks up
// "ebt_lottery_card_3".
std::string nameOfDraw(const char* key, const OneBroadcast& news) {
    return LocalizedText(formatText("%s%u", key, news.value));
}

// Both public functions share this, so the chat and the strip get the same arguments in the same
// order. `find` receives the marked key and the plain key and uses the one for its own table. The
// placeholders of both texts must therefore follow the order given here. Kinds without a case give
// an empty text.
std::string fill(const OneBroadcast& news, const Template& find) {
    switch (news.kind) {
        case cardDrawn:
            if (const auto card = cardOf(news))
                return formatText(find("ebt_lottery_card_template", "ebt_lottery_card_text"), news.text,
                                  nameOfDraw("ebt_lottery_card_", news), card->quality, card->name);
            break;
        case equipDrawn:
            if (const auto equip = equipOf(news))
                return formatText(find("ebt_lottery_equip_template", "ebt_lottery_equip_text"), news.text,
                                  nameOfDraw("ebt_lottery_equip_", news), equip->quality, equip->name);
            break;
        case evolved:
            if (const auto card = cardOf(news))
                return formatText(find("ebt_evolve_etmplate", "ebt_evolve_text"), news.text, card->quality,
                                  card->name);
            break;
        case plain:
            return formatText(find("ebt_broadcast_template", "ebt_broadcast_text"), news.text);
        case towerClimbed:
            return formatText(find("ebt_babel_tower_template", "ebt_babel_tower_text"), news.text,
                              news.value);
        default:
            break;
    }
    return "";
}

// --- coloured words

constexpr std::string_view kOpening = "<font color=\"#", kOpeningEnd = "\">", kClosing = "</font>";
constexpr std::size_t kDigits = 6;
constexpr Color kPlain{0xf6, 0xe7, 0xc8};

// Reads the colour of a font tag at the start of `text`; empty if there is none.
std::optional<Color> colourAt(std::string_view text) {
    // `substr` throws if it starts beyond the end, so the start is limited to the size of the
    // text. If the end of the tag is found there, six characters surely lie between the two parts
    // and can be read below.
    if (!text.starts_with(kOpening) ||
        !text.substr(std::min(text.size(), kOpening.size() + kDigits)).starts_with(kOpeningEnd))
        return std::nullopt;
    const char* const digits = text.data() + kOpening.size();
    unsigned value = 0;
    // `from_chars` stops at the first character that isn't a hex digit, so the end is compared as
    // well: "12g456" stops after two characters and is no colour.
    if (const auto [end, error] = std::from_chars(digits, digits + kDigits, value, 16);
        error != std::errc() || end != digits + kDigits)
        return std::nullopt;
    // For ff8000 the three shifts give 255, 128 and 0.
    const auto part = [value](int shift) { return static_cast<std::uint8_t>(value >> shift & 0xff); };
    return Color{part(16), part(8), part(0)};
}

// The width of the line so far is the place of the next label, so calls must come in reading
// order. After labels of 40 and 60 the line is 100 wide, and the next label starts at 100. The
// height is that of the highest label. Empty words, as between two adjoining tags, add no label.
void append(Node& line, std::string words, Color color) {
    if (words.empty())
        return;
    const auto label = TextLabel::make(std::move(words), "Helvetica", 20);
    label->setOutline({0x1d, 0x0f, 0x07}, 1.5f);
    label->setColor(color);
    label->setAnchor({0, 0});
    label->setPosition(line.contentSize().width, 0);
    line.addChild(label);
    const Size size = label->contentSize();
    line.setContentSize(
        {line.contentSize().width + size.width, std::max(line.contentSize().height, size.height)});
}

}  // namespace

// Uses the second key of each pair, with the table of plain texts. A missing key is logged.
std::string getDisplayPureTextWithBrocast(const OneBroadcast& news) {
    return fill(news, [](const char*, const char* key) {
        std::string text;
        if (!AnnounceConfig::GetInstance()->getTextWithKey(key, text))
            engine::logInfo("broadcasts: no text %s", key);
        return text;
    });
}

// Uses the first key of each pair, with the table of templates, whose font tags `makeMarkedLine`
// understands.
std::string getDisplayTextWithBrocast(const OneBroadcast& news) {
    return fill(news, [](const char* key, const char*) {
        std::string text;
        if (!AnnounceConfig::GetInstance()->getTemplateWithKey(key, text))
            engine::logInfo("broadcasts: no template %s", key);
        return text;
    });
}

engine::Ref<engine::Node> makeMarkedLine(const std::string& marked) {
    std::string text = marked;
    std::ranges::replace_if(
        text, [](char c) { return c == '\n' || c == '\r' || c == '\t'; }, ' ');
    auto line = create<Node>();
    std::string words;
    Color color = kPlain;
    // Turns the words gathered so far into a label in the old colour, then goes on with no words
    // and the new colour. `std::exchange` hands out the old value while it stores the new one.
    const auto change = [&](Color next) {
        append(*line, std::exchange(words, {}), std::exchange(color, next));
    };
    // `rest` is a view into `text`, which must stay unchanged during the loop. From `Hi <font
    // color="#ff0000">Bob</font>!` come three labels: "Hi " in the plain colour, "Bob" in red and
    // "!" in the plain colour again.
    for (std::string_view rest = text; !rest.empty();) {
        if (const auto next = colourAt(rest)) {
            change(*next);
            rest.remove_prefix(kOpening.size() + kDigits + kOpeningEnd.size());
        } else if (rest.starts_with(kClosing)) {
            // Colours don't nest: a closing tag leads back to the plain colour, even if it ends a
            // tag inside another one.
            change(kPlain);
            rest.remove_prefix(kClosing.size());
        } else {
            // Goes byte by byte. Characters of several bytes in UTF-8 stay whole, as their bytes
            // are added in order and none of them looks like the "<" of a tag.
            words += rest.front();
            rest.remove_prefix(1);
        }
    }
    // Writes the words after the last tag, which no later tag would do.
    change(kPlain);
    return line;
}
