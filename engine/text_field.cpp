// A label that the keyboard writes into.
#include "engine/text_field.h"

#include "engine/base/utf8.h"

namespace engine {
namespace {

std::string withoutLastCharacter(const std::string& text) {
    return std::string(firstCharacters(text, countCharacters(text) - 1));
}

}  // namespace

TextField::TextField(std::string placeholder, std::string fontName, float fontSize)
    : m_placeholder(std::move(placeholder)) {
    setFontName(std::move(fontName));
    setFontSize(fontSize);
    show();
}

TextField::~TextField() {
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
    m_characters = countCharacters(m_typed);
    show();
}

void TextField::setColor(Color color) {
    m_textColor = color;
    show();
}

bool TextField::isAttached() const {
    return keyboardUser() == this;
}

bool TextField::attachKeyboard() {
    if (!isAttached()) {
        if (auto* other = dynamic_cast<TextField*>(keyboardUser()); other && !other->detachKeyboard())
            return false;
        if (m_delegate && m_delegate->keyboardAttaches(*this))
            return false;
    }
    useKeyboard(this, {toWorld({}), contentSize()});
    return true;
}

bool TextField::detachKeyboard() {
    if (!isAttached() || (m_delegate && m_delegate->keyboardDetaches(*this)))
        return false;
    releaseKeyboard();
    return true;
}

void TextField::releaseKeyboard() {
    useKeyboard(nullptr);
    compose("");
}

void TextField::insertText(const std::string& text) {
    const Ref<TextField> held(this);
    if (m_delegate && m_delegate->textInserted(*this, text))
        return;
    if (text == "\n")
        detachKeyboard();
    else
        setText(m_typed + text);
}

void TextField::deleteBackward() {
    if (m_typed.empty())
        return;
    // The delegate may remove the character itself, so the shorter text is computed first: else a second
    // character would be lost.
    const Ref<TextField> held(this);
    const std::string shorter = withoutLastCharacter(m_typed);
    if (m_delegate && m_delegate->textDeleted(*this, m_typed.substr(shorter.size())))
        return;
    setText(shorter);
}

void TextField::compose(const std::string& text) {
    m_composed = text;
    show();
}

void TextField::onExit() {
    if (isAttached()) {
        if (m_delegate)
            m_delegate->keyboardDetaches(*this);  // the returned value is ignored: the keyboard closes anyway
        releaseKeyboard();
    }
    TextLabel::onExit();
}

}  // namespace engine
