// A label that the keyboard writes into. While it is empty it shows its placeholder.
#pragma once

#include <string>

#include "engine/label.h"
#include "engine/window.h"

namespace engine {

class TextField : public TextLabel, public KeyboardUser {
public:
    explicit TextField(std::string placeholder = "", std::string fontName = "Arial", float fontSize = 20);
    ~TextField() override;

    // What was typed, or set with `setText`; never the placeholder.
    const std::string& text() const override { return m_typed; }
    void setText(std::string text) override;
    void setColor(Color color) override;
    int characterCount() const;

    void attachKeyboard();
    void detachKeyboard();
    bool isAttached() const;

    // --- KeyboardUser and Node
    void insertText(const std::string& text) override;
    void deleteBackward() override;
    void compose(const std::string& text) override;
    void onExit() override;

protected:
    // What was typed, followed by what an input method is composing.
    std::string shownText() const { return m_typed + m_composed; }
    // Called when the shown text may have changed, for example to move a cursor to the text's end.
    virtual void shownTextChanged() {}

private:
    void show();
    std::string m_typed, m_composed, m_placeholder;
    Color m_textColor, m_placeholderColor{127, 127, 127};
};

}  // namespace engine
