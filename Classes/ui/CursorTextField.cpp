// Plain text fields with a cursor.
#include "Classes/ui/CursorTextField.h"

#include "engine/action.h"
#include "engine/touch.h"
#include "share/include/client_res_config.h"

namespace {

// Builds two text fields that draw their own blinking cursor and open the keyboard themselves.
// Both accept touches wherever they begin, and on release isInside decides between openIME and
// closeIME. Typed text reaches insertText, which checks the limits before it calls setText;
// shownTextChanged puts the cursor behind the text. The single line closes on a line feed, whereas
// the field with several lines stores line feeds, also for its own line breaks, and cursorPlace
// counts them to find the row.
void blinkForEver(Node& cursor) {
    cursor.runAction(forever(sequence({fadeOut(0.25f), fadeIn(0.25f)})));
}

// Goes by where the touch started, in the field's own coordinates, not by where the finger was
// lifted.
bool isInside(const Node& field, const Touch& touch) {
    return Rect({}, field.contentSize()).contains(touch.start(field));
}

}  // namespace

// --- one line

CursorTextField::CursorTextField(const std::string& placeholder, const std::string& font, float fontSize)
    : TextField(placeholder, font, fontSize), m_cursor(Sprite::fromTexture(&Texture::white())) {
    m_cursor->setScale(4, 50);
    blinkForEver(*m_cursor);
    addChild(m_cursor);
    // The base constructor can't reach this override, so the cursor gets its first place here.
    CursorTextField::shownTextChanged();
    listenToTouches(0, false);
}

void CursorTextField::shownTextChanged() {
    m_cursor->setPosition(shownText().empty() ? 0 : contentSize().width, contentSize().height / 2);
}

void CursorTextField::openIME() {
    m_cursor->setVisible(true);
    attachKeyboard();
}

void CursorTextField::closeIME() {
    m_cursor->setVisible(false);
    detachKeyboard();
}

void CursorTextField::insertText(const std::string& typed) {
    if (typed == "\n")
        return closeIME();
    if (characterCount() >= kMostCharacters)
        return;
    setText(text() + typed);
}

void CursorTextField::touchEnded(Touch& touch) {
    if (!touch.isNearStart())
        return;  // the touch was a drag
    if (isInside(*this, touch))
        openIME();
    else
        closeIME();
}

// --- several lines

MultiLineCursorTextField::MultiLineCursorTextField(const std::string& placeholder, const std::string& font,
                                                   float fontSize, Size dimensions)
    : TextField(placeholder, font, fontSize) {
    setBox(dimensions);
    m_cursor = NineSlice::fromFile(client_res_config::GetInstance()->FindByKey("I_png"));
    if (m_cursor) {
        m_cursor->setPreferredSize({2, fontSize});
        m_cursor->setAnchor({0, 1});
        m_cursor->setPosition(cursorPlace());
        m_cursor->setVisible(false);
        blinkForEver(*m_cursor);
        addChild(m_cursor);
    }
    listenToTouches(0, false);
}

Size MultiLineCursorTextField::getTextDimension(const std::string& text) const {
    return text.empty() ? Size{} : TextLabel::make(text, fontName(), fontSize())->contentSize();
}

Point MultiLineCursorTextField::cursorPlace() const {
    const std::string shown = shownText();
    const auto lineFeeds = static_cast<float>(std::ranges::count(shown, '\n'));
    // Without a line feed rfind gives npos, and npos + 1 is 0, so the whole text is measured. In a
    // box 100 high with font size 20, a text with one line feed puts the cursor at height 80.
    return {getTextDimension(shown.substr(shown.rfind('\n') + 1)).width,
            box().height - lineFeeds * fontSize()};
}

void MultiLineCursorTextField::shownTextChanged() {
    if (m_cursor)
        m_cursor->setPosition(cursorPlace());
}

void MultiLineCursorTextField::openIME() {
    if (m_cursor)
        m_cursor->setVisible(true);
    attachKeyboard();
}

void MultiLineCursorTextField::closeIME() {
    if (m_cursor)
        m_cursor->setVisible(false);
    detachKeyboard();
}

// Appends `typed`. Returns false if that is a line feed and there is no room for another line.
bool MultiLineCursorTextField::append(const std::string& typed) {
    // The new line needs a full font size below the current one: at size 20, a cursor height of 40
    // still allows it, 20 doesn't.
    if (typed == "\n" && cursorPlace().y < 2 * fontSize())
        return false;
    setText(text() + typed);
    return true;
}

void MultiLineCursorTextField::insertText(const std::string& typed) {
    if (static_cast<int>(text().size() + typed.size()) > m_limit)
        return;
    // Typed text that is too wide for the row moves to a new line as a whole. If there is no room
    // for that line, it is dropped.
    const bool wraps = typed != "\n" && cursorPlace().x + getTextDimension(typed).width > box().width;
    if (!wraps || append("\n"))
        append(typed);
}

void MultiLineCursorTextField::touchEnded(Touch& touch) {
    if (isInside(*this, touch))
        openIME();
    else
        closeIME();
}
