// The text of a web page.
#include "Classes/screens/settings/PageWords.h"

#include <algorithm>

#include "Classes/ui/ScrollLabel.h"
#include "engine/base/utf8.h"
#include "engine/http.h"
#include "share/include/LocaleConfig.h"

namespace {

// Fetches a web page, reduces its HTML to text and lays that out as an optional heading above a
// scrolling body. `onEnter` starts the request, `wordsOfPage` converts the answer, and `show`
// builds the labels, also for the message after a failed request. The empty line that
// `wordsOfPage` puts between paragraphs is what `show` uses to find the heading.
constexpr float kMargin = 24, kTextSizes[] = {30, 26, 22}, kHeadingSize = 36;
constexpr int kLongestHeading = 40;  // characters; a longer first paragraph isn't a heading
constexpr Color kHeadingInk{0x8a, 0x2f, 0x14};

// Trims before it adds the empty line, so several ends in a row, as in "</p></div>", give only
// one. Ends before the first word add nothing.
void endParagraph(std::string& text) {
    while (text.ends_with(' ') || text.ends_with('\n'))
        text.pop_back();
    if (!text.empty())
        text += "\n\n";
}

}  // namespace

std::string wordsOfPage(std::string_view html) {
    constexpr std::pair<std::string_view, char> kEntities[] = {
        {"&amp;", '&'}, {"&lt;", '<'}, {"&gt;", '>'}, {"&quot;", '"'}, {"&nbsp;", ' '}};
    constexpr std::string_view kEnds[] = {"/p", "/h1", "/h2", "/h3", "/div", "/li", "/tr"};
    if (const std::size_t head = html.find("</head>"); head != std::string_view::npos)
        html.remove_prefix(head);
    std::string text;
    while (!html.empty()) {
        if (html.front() == '<') {
            // For "</p>" the tag is "/p", and its size plus the two brackets makes 4 characters to
            // skip. If the ">" is missing, the tag reaches to the end of the page, and the limit
            // below keeps the skip within it.
            const std::string_view tag = html.substr(1, html.find('>') - 1);
            html.remove_prefix(std::min(html.size(), tag.size() + 2));
            // The comparison by prefix also accepts "br/" and "br /". The ends of paragraphs must
            // match exactly.
            if (tag.starts_with("br"))
                text += '\n';
            else if (std::ranges::find(kEnds, tag) != std::end(kEnds))
                endParagraph(text);
            continue;
        }
        // An entity is replaced once and skipped whole, so "&amp;lt;" becomes the text "&lt;" and
        // not "<".
        const auto* const entity =
            std::ranges::find_if(kEntities, [html](const auto& one) { return html.starts_with(one.first); });
        const bool isEntity = entity != std::end(kEntities);
        const char c = isEntity ? entity->second : html.front();
        html.remove_prefix(isEntity ? entity->first.size() : 1);
        const bool isBlank = c == ' ' || c == '\n' || c == '\r' || c == '\t';
        // A run of blanks shrinks to one space, and blanks at the start of the text or after a
        // line break vanish. This also holds for "&nbsp;", which has become a plain space by now.
        if (!isBlank)
            text += c;
        else if (!text.empty() && text.back() != ' ' && text.back() != '\n')
            text += ' ';
    }
    endParagraph(text);
    // Removes the two line breaks that `endParagraph` has just added. A page without words has
    // none, hence the limit.
    text.resize(text.size() - std::min<std::size_t>(2, text.size()));
    return text;
}

void PageWords::onEnter() {
    Node::onEnter();
    // The answer may arrive when this node has been deleted; the weak pointer is then null, and
    // the answer is dropped.
    engine::httpGet(m_address, nullptr, [page = Weak<PageWords>(this)](const engine::HttpAnswer& answer) {
        if (page)
            page->show(answer.succeeded ? wordsOfPage(answer.body) : LocalizedText("notice_unreachable"));
    });
}

void PageWords::show(const std::string& text) {
    removeAllChildren();
    Size room{contentSize().width - 2 * kMargin, contentSize().height - 2 * kMargin};
    // Only a text with at least two paragraphs can have a heading; a single short paragraph is
    // shown as body.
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
        // Measures with a label that is thrown away: the width is fixed, and the height 0 leaves
        // it free to grow. A body too high at 30 but not at 26 is shown at 26.
        if (TextLabel::make(body, "Helvetica", size, {room.width, 0})->contentSize().height <= room.height)
            break;
    }
    const auto words = create<ScrollLabel>(body, "Helvetica", size, HorizontalAlignment::left, room);
    words->setPosition(kMargin, kMargin);
    addChild(words);
}
