// A label that the keyboard writes into.
#include "engine/text_field.h"

#include "engine/base/utf8.h"

namespace engine {

// Keeps typed text, unfinished input and placeholder apart, and lets `show` choose the label's
// text and colour after each change. The keyboard serves one field at a time: `attachKeyboard`
// first detaches another field, and a field that leaves the stage detaches itself.
TextField::TextField(std::string placeholder, std::string fontName, float fontSize)
    : m_placeholder(std::move(placeholder)) {
    setFontName(std::move(fontName));
    setFontSize(fontSize);
    show();
}

TextField::~TextField() {
    // The keyboard must not keep a pointer to a destroyed field.
    if (isAttached())
        useKeyboard(nullptr);
}

void TextField::show() {
    const std::string shown = shownText();
    TextLabel::setText(shown.empty() ? m_placeholder : shown);
    TextLabel::setColor(shown.empty() ? m_placeholderColor : m_textColor);
    shownTextChanged();
}

void TextField::setText(std::string text) {
    m_typed = std::move(text);
    show();
}

void TextField::setColor(Color color) {
    m_textColor = color;
    show();
}

int TextField::characterCount() const {
    return countCharacters(m_typed);
}

bool TextField::isAttached() const {
    return keyboardUser() == this;
}

void TextField::attachKeyboard() {
    if (auto* const other = dynamic_cast<TextField*>(keyboardUser()); other && other != this)
        other->detachKeyboard();
    useKeyboard(this, {toWorld({}), contentSize()});
}

void TextField::detachKeyboard() {
    if (!isAttached())
        return;
    useKeyboard(nullptr);
    // Unfinished input is discarded, not added to the typed text.
    compose("");
}

void TextField::insertText(const std::string& text) {
    // A line break on its own ends the input and isn't stored.
    if (text == "\n")
        detachKeyboard();
    else
        setText(m_typed + text);
}

void TextField::deleteBackward() {
    // Counts characters, not bytes, so a character of several bytes goes as a whole.
    setText(std::string(firstCharacters(m_typed, characterCount() - 1)));
}

void TextField::compose(const std::string& text) {
    m_composed = text;
    show();
}

void TextField::onExit() {
    detachKeyboard();
    TextLabel::onExit();
}

}  // namespace engine
