// One chat message.
#include "Classes/screens/social/ChatMessageCell.h"

#include <algorithm>

#include "Classes/core/PlayerState.h"
#include "Classes/ui/OnPaper.h"
#include "engine/control_button.h"
#include "engine/font.h"
#include "engine/text_lines.h"

namespace {

// Turns one chat message into coloured labels, with buttons over the name and the link. The
// constructor parses the message into pieces; layOut joins their texts, breaks the joined text
// into lines and cuts each line back into pieces. So a line can break in the middle of a piece,
// while each label still has the colour and role of its piece.
constexpr const char* kFont = "Arial";
constexpr float kSize = 24, kStep = 30;
constexpr float kGap = 6;  // after the name, and after the colon

Ref<TextLabel> makeLabel(std::string text, Color color) {
    auto label = TextLabel::make(std::move(text), kFont, kSize);
    colourOnPaper(*label, color);
    label->setAnchor({0, 0});
    return label;
}

}  // namespace

ChatMessageCell::ChatMessageCell(const ChatMessage& message, float width)
    : m_message(message), m_line(readChatMessage(message, g_my_player_info.playerId)) {
    layOut(width);
}

// Breaks the whole text into lines, then makes a label for each piece's part of a line.
void ChatMessageCell::layOut(float width) {
    std::string whole;
    for (const ChatLine::Piece& piece : m_line.pieces)
        whole += piece.text;
    engine::Font& font = engine::Font::find(kFont, kSize);
    std::vector<engine::TextLine> lines;
    // The gaps after the name and the colon are added below, when the breaks are already fixed, so
    // room for two of them is taken off the width here.
    engine::breakLines(
        whole, width - 2 * kGap, [&font](char32_t c) { return font.glyph(c).advance; }, true, lines);
    // The first line takes kSize and each further one kStep: three lines give 24 + 2 * 30 = 84.
    const float height = kSize + kStep * static_cast<float>(lines.size() - 1);
    setContentSize({width, height});

    float y = height - kSize;
    for (const engine::TextLine& line : lines) {
        // The line's text is a view into `whole`, so the pointer difference is its offset there.
        // `whole` must not change while the lines are in use.
        const auto from = static_cast<std::size_t>(line.text.data() - whole.data());
        const std::size_t to = from + line.text.size();
        std::size_t start = 0;
        float x = 0;
        const ChatLine::Piece* before = nullptr;  // the previous piece in the line
        for (const ChatLine::Piece& piece : m_line.pieces) {
            // Intersects the line with the piece, both as offsets in `whole`. For a line from 10
            // to 30 and a piece from 25 to 40, this label gets 25 to 30.
            const std::size_t first = std::max(from, start), end = std::min(to, start + piece.text.size());
            start += piece.text.size();
            if (first >= end)
                continue;
            if (before && (before->role == ChatLine::Piece::name || before->text == ":"))
                x += kGap;
            before = &piece;
            const auto label = makeLabel(whole.substr(first, end - first), piece.color);
            label->setPosition(x, y - 3);
            const float length = label->contentSize().width;
            if (piece.role == ChatLine::Piece::name) {
                addButton(*label, nameTouched);
                // The maximum covers a name that is broken over several lines.
                m_nameWidth = std::max(m_nameWidth, x + length);
            } else if (piece.role == ChatLine::Piece::link &&
                       m_line.target.kind != ChatLine::Target::nothing) {
                addButton(*label, linkTouched);
            }
            addChild(label);
            x += length;
        }
        y -= kStep;
    }
}

void ChatMessageCell::addButton(const engine::Label& label,
                                const std::function<void(ChatMessageCell&)>& pressed) {
    const auto button = create<ControlButton>();
    button->setPreferredSize({label.contentSize().width, kSize});
    // Half the size leads from the label's lower left corner to its centre, and the 3 takes back
    // the lowering of the label in layOut.
    button->setPosition(label.position() + Point{label.contentSize().width, kSize} * 0.5f + Point{0, 3});
    // `pressed` is held by reference, so a handler set after construction is still found at the
    // tap. The argument must therefore be a member of this cell, not a temporary.
    button->onClick([this, &pressed] {
        if (pressed)
            pressed(*this);
    });
    addChild(button);
}
