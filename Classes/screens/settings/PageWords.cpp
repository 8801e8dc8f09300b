// The text of a web page.
#include "Classes/screens/settings/PageWords.h"

#include <algorithm>
#include <cctype>
#include <charconv>

#include "Classes/ui/ScrollLabel.h"
#include "engine/base/utf8.h"
#include "engine/http.h"
#include "share/include/LocaleConfig.h"

namespace {

constexpr float kMargin = 24, kTextSizes[] = {30, 26, 22}, kHeadingSize = 36;
constexpr int kLongestHeading = 40;  // characters; a longer first paragraph isn't a heading
constexpr Color kHeadingInk{0x8a, 0x2f, 0x14};

bool isOneOf(std::string_view name, std::initializer_list<std::string_view> names) {
    return std::ranges::find(names, name) != names.end();
}

// Returns a tag's name in small letters. `tag` comes without its "<": "H1 class='x'>" gives "h1".
std::string nameOfTag(std::string_view tag) {
    std::string name(tag.substr(0, tag.find_first_of(" \t\r\n>", 1)));
    for (char& c : name)  // `tolower` depends on the device's language: in Turkish, "I" isn't a large "i"
        c = c >= 'A' && c <= 'Z' ? static_cast<char>(c - 'A' + 'a') : c;
    return name;
}

// Returns where the next closing tag of `name` begins, such as "</style>"; the end of `html` if there is
// none.
std::size_t endOf(std::string_view html, const std::string& name, std::size_t from) {
    std::size_t at = html.find("</", from);
    while (at != std::string_view::npos && nameOfTag(html.substr(at + 1, name.size() + 2)) != "/" + name)
        at = html.find("</", at + 1);
    return std::min(at, html.size());
}

// Decodes an entity such as "&amp;" or "&#8217;". Unknown names are returned unchanged.
std::string characterOf(std::string_view entity) {
    constexpr std::pair<std::string_view, std::string_view> kEntities[] = {
        {"&amp;", "&"},   {"&lt;", "<"},    {"&gt;", ">"},    {"&quot;", "\""},  {"&apos;", "'"},
        {"&nbsp;", " "},  {"&ndash;", "–"}, {"&mdash;", "—"}, {"&hellip;", "…"}, {"&lsquo;", "‘"},
        {"&rsquo;", "’"}, {"&ldquo;", "“"}, {"&rdquo;", "”"}, {"&middot;", "·"}, {"&bull;", "•"}};
    const auto found =
        std::ranges::find(kEntities, entity, &std::pair<std::string_view, std::string_view>::first);
    if (found != std::end(kEntities))
        return std::string(found->second);
    if (!entity.starts_with("&#"))
        return std::string(entity);
    const bool isHex = entity[2] == 'x' || entity[2] == 'X';
    std::uint32_t code = 0;
    std::from_chars(entity.data() + (isHex ? 3 : 2), entity.data() + entity.size(), code, isHex ? 16 : 10);
    std::string text;
    if (code >= ' ')
        engine::appendCharacter(text, code);
    return text;
}

// Returns the end of the entity that begins at `at`; `at + 1` if a mere "&" stands there.
std::size_t endOfEntity(std::string_view html, std::size_t at) {
    std::size_t end = at + 1;
    while (end < html.size() && (std::isalnum(static_cast<unsigned char>(html[end])) || html[end] == '#'))
        ++end;
    return end < html.size() && html[end] == ';' && end > at + 1 ? end + 1 : at + 1;
}

void endParagraph(std::string& text) {
    while (text.ends_with(' ') || text.ends_with('\n'))
        text.pop_back();
    if (!text.empty())
        text += "\n\n";
}

}  // namespace

std::string wordsOfPage(std::string_view html) {
    std::string text;
    for (std::size_t at = 0; at < html.size();) {
        const char c = html[at];
        if (html.substr(at).starts_with("<!--")) {
            const std::size_t end = html.find("-->", at);
            at = end == std::string_view::npos ? html.size() : end + 3;
        } else if (c == '<') {
            const std::size_t end = std::min(html.find('>', at), html.size() - 1);
            const std::string name = nameOfTag(html.substr(at + 1, end - at));
            at = end + 1;
            if (isOneOf(name, {"head", "style", "script", "title"})) {
                at = endOf(html, name, at);
            } else if (name == "br" || name == "br/") {
                text += '\n';
            } else if (isOneOf(name, {"/p", "/h1", "/h2", "/h3", "/div", "/li", "/tr"})) {
                endParagraph(text);
            }
        } else if (c == '&') {
            const std::size_t end = endOfEntity(html, at);
            text += characterOf(html.substr(at, end - at));
            at = end;
        } else {
            const bool isBlank = c == ' ' || c == '\n' || c == '\r' || c == '\t';
            if (!isBlank)
                text += c;
            else if (!text.empty() && text.back() != ' ' && text.back() != '\n')
                text += ' ';
            ++at;
        }
    }
    endParagraph(text);
    text.resize(text.size() - std::min<std::size_t>(2, text.size()));
    return text;
}

void PageWords::onEnter() {
    Node::onEnter();
    engine::httpGet(m_address, nullptr, [page = Weak<PageWords>(this)](const engine::HttpAnswer& answer) {
        if (page)
            page->show(answer.succeeded ? wordsOfPage(answer.body) : LocalizedText("notice_unreachable"));
    });
}

void PageWords::show(const std::string& text) {
    removeAllChildren();
    Size room{contentSize().width - 2 * kMargin, contentSize().height - 2 * kMargin};
    const std::size_t end = text.find("\n\n");
    const bool hasHeading =
        end != std::string::npos && engine::countCharacters(text.substr(0, end)) <= kLongestHeading;
    const std::string body = hasHeading ? text.substr(end + 2) : text;
    if (hasHeading) {
        const auto heading = TextLabel::make(text.substr(0, end), "Helvetica-Bold", kHeadingSize);
        heading->setColor(kHeadingInk);
        heading->setScale(std::min(1.0f, room.width / heading->contentSize().width));
        heading->setPosition(contentSize().width / 2, contentSize().height - kMargin - kHeadingSize / 2);
        addChild(heading);
        room.height -= kHeadingSize * 1.6f;
    }
    // Takes the largest text size that fits. If none does, the text scrolls at the smallest.
    float size = 0;
    for (const float next : kTextSizes) {
        size = next;
        if (TextLabel::make(body, "Helvetica", size, {room.width, 0})->contentSize().height <= room.height)
            break;
    }
    const auto words = create<ScrollLabel>(body, "Helvetica", size, HorizontalAlignment::left, room);
    words->setPosition(kMargin, kMargin);
    addChild(words);
}
