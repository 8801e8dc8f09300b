// The device's own text box.
#include "Classes/ui/DeviceTextBox.h"

#include "Classes/core/JNIProxy.h"
#include "engine/action.h"
#include "engine/base/utf8.h"
#include "engine/font.h"
#include "engine/java_host.h"
#include "engine/sprite.h"
#include "engine/text_lines.h"

// Keeps one text in two places, this field and the text box on the Java side. open() asks for the
// box first, then sets the text and attaches the keyboard; close() takes both away, also when the
// node leaves the scene. Typed text passes through fitting() to setText(), which writes to both
// places, while content() reads the Java side if there is one.
DeviceTextBox::DeviceTextBox(Look look, Size size, float fontSize)
    : TextField("", "Arial", fontSize), m_look(std::move(look)) {
    setBox(size);
    const auto cursor = Sprite::fromTexture(&Texture::white());
    cursor->setScale(2 / cursor->contentSize().width, fontSize / cursor->contentSize().height);
    cursor->setAnchor({0, 0});
    cursor->runAction(forever(sequence({fadeOut(0.25f), fadeIn(0.25f)})));
    m_cursor = cursor;
    m_cursor->setVisible(false);
    addChild(m_cursor);
}

void DeviceTextBox::open(const std::string& text) {
    m_isOpen = true;
    JNIProxy::showEditBox(m_look.x, m_look.y, m_look.style, m_look.color, m_look.length);
    setText(text);
    attachKeyboard();
    m_cursor->setVisible(true);
}

void DeviceTextBox::close() {
    // onExit() calls this too, so a box that is already closed must not be removed a second time.
    if (!std::exchange(m_isOpen, false))
        return;
    JNIProxy::removeEditBox();
    detachKeyboard();
    m_cursor->setVisible(false);
}

std::string DeviceTextBox::content() const {
    return engine::javaEnvironment() ? JNIProxy::getEditBoxText() : text();
}

void DeviceTextBox::setText(std::string text) {
    JNIProxy::setEdigBoxText(text);
    TextField::setText(std::move(text));
}

std::string DeviceTextBox::fitting(const std::string& text) const {
    // With a limit of 64 and 60 characters present, the first 4 are kept. The max covers a longer
    // text from setText(), which has no limit.
    return std::string(engine::firstCharacters(text, std::max(0, m_look.most - characterCount())));
}

void DeviceTextBox::insertText(const std::string& typed) {
    if (typed == "\n") {
        if (m_return)
            m_return();
        return;
    }
    if (const std::string part = fitting(typed); !part.empty())
        setText(text() + part);
}

void DeviceTextBox::compose(const std::string& text) {
    TextField::compose(fitting(text));
}

void DeviceTextBox::onExit() {
    close();
    TextField::onExit();
}

// The cursor stands after the last character.
void DeviceTextBox::shownTextChanged() {
    engine::Font& font = engine::Font::find(fontName(), fontSize());
    std::vector<engine::TextLine> lines;
    engine::breakLines(
        shownText(), box().width, [&font](char32_t c) { return font.glyph(c).advance; }, true, lines);
    // An empty text has no lines, yet the cursor belongs on the first. Two lines of 28 in a box 60
    // high give 60 - 56 + 3 = 7.
    const auto count = static_cast<float>(std::max<std::size_t>(1, lines.size()));
    m_cursor->setPosition(lines.empty() ? 0 : lines.back().width + 1,
                          box().height - count * font.lineHeight() + 3);
}
