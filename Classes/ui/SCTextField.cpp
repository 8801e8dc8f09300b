// The text input for names, codes and searches.
#include "Classes/ui/SCTextField.h"

#include <charconv>

#include "engine/action.h"
#include "engine/base/utf8.h"
#include "engine/touch.h"
#include "share/include/client_res_config.h"

namespace {

constexpr float kMargin = 50;

Point anchorOf(unsigned compose) {
    switch (compose) {
        case 1:
            return {1, 0};
        case 2:
            return {0.5f, 0};
        case 8:
            return {0, 1};
        default:
            return {0, 0};
    }
}

}  // namespace

Ref<SCTextField> SCTextField::textFieldWithPlaceHolder(const std::string& placeholder,
                                                       const std::string& font, float fontSize) {
    return create<SCTextField>(placeholder, font, fontSize);
}

SCTextField::SCTextField(const std::string& placeholder, const std::string& font, float fontSize)
    : TextField(placeholder, font, fontSize) {
    m_cursor = NineSlice::fromFile(client_res_config::GetInstance()->FindByKey("I_png"));
    if (m_cursor) {
        m_cursor->setPreferredSize({m_cursor->originalSize().width, fontSize});
        m_cursor->setVisible(false);
        m_cursor->runAction(forever(sequence({fadeOut(0.25f), fadeIn(0.25f)})));
        addChild(m_cursor, 1);
    }
    listenToTouches(0, false);
}

void SCTextField::setBgImg(const std::string& picture) {
    setBgImg(NineSlice::fromFile(picture));
}

void SCTextField::setBgImg(const Ref<NineSlice>& frame) {
    if (m_frame)
        m_frame->removeFromParent();
    m_frame = frame;
    if (m_frame)
        addChild(m_frame, -10);
}

void SCTextField::onEnter() {
    TextField::onEnter();
    setAnchor(anchorOf(m_compose));
    show();
}

std::string SCTextField::masked(const std::string& text) const {
    return m_isSecret ? std::string(static_cast<std::size_t>(countCharacters(text)), '*') : text;
}

void SCTextField::show() {
    TextField::setText(masked(m_input));
}

// The frame stays in place while the text grows; the cursor follows the text's end.
void SCTextField::shownTextChanged() {
    const Size size = contentSize();
    if (m_frame) {
        m_frame->setAnchor({anchor().x, 0.5f});
        m_frame->setPosition(size.width * anchor().x + (m_compose == 1   ? 10.0f
                                                        : m_compose == 2 ? 0.0f
                                                                         : -10.0f),
                             size.height / 2);
    }
    if (m_cursor)
        m_cursor->setPosition(shownText().empty() ? -3 : size.width + 3, size.height / 2);
}

void SCTextField::setString(const std::string& text) {
    m_input = text;
    show();
    if (m_changed)
        m_changed();
}

std::uint32_t SCTextField::typedId() const {
    const std::string typed = trimmed(m_input);  // pasted text may have spaces around it
    std::uint32_t id = 0;
    std::from_chars(typed.data(), typed.data() + typed.size(), id);
    return id;
}

void SCTextField::setColor(Color color) {
    TextField::setColor(color);
    if (m_cursor)
        m_cursor->setColor(color);
}

bool SCTextField::hasRoom() const {
    return shownText().empty() || !m_frame || contentSize().width <= m_frame->contentSize().width - kMargin;
}

// Shows `text` after the typed text, as far as the frame has room for it, or not at all if both together
// would exceed the limit. Returns the part that is shown.
std::string SCTextField::showWithRoom(const std::string& text) {
    std::string part;
    TextField::compose("");
    if (text.starts_with('\n') || static_cast<int>(m_input.size() + text.size()) > m_limit)
        return part;
    for (std::string_view left = text; !left.empty() && hasRoom(); TextField::compose(masked(part))) {
        const std::string_view next = firstCharacters(left, 1);
        part += next;
        left.remove_prefix(next.size());
    }
    return part;
}

void SCTextField::insertText(const std::string& text) {
    const std::string part = showWithRoom(text);
    TextField::compose("");
    m_composing.clear();
    if (!part.empty())
        setString(m_input + part);
}

void SCTextField::compose(const std::string& text) {
    m_composing = showWithRoom(text);
    if (m_changed)
        m_changed();
}

void SCTextField::deleteBackward() {
    if (!m_input.empty())
        setString(std::string(firstCharacters(m_input, countCharacters(m_input) - 1)));
}

void SCTextField::openIME() {
    attachKeyboard();
    if (m_cursor)
        m_cursor->setVisible(true);
}

void SCTextField::closeIME() {
    detachKeyboard();
    if (m_cursor)
        m_cursor->setVisible(false);
}

void SCTextField::touchEnded(Touch& touch) {
    if (!touch.isNearStart())
        return;  // the touch was a drag
    const Point point = touch.start(*this);
    if (m_frame ? m_frame->boundingBox().contains(point) : Rect({}, contentSize()).contains(point))
        openIME();
    else
        closeIME();
}
