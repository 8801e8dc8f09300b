// A framed line of text input with a cursor. A tap on the frame opens the keyboard, a tap elsewhere closes
// it.
#pragma once

#include <cstdint>
#include <functional>
#include <string>

#include "Classes/core/names.h"
#include "engine/nine_slice.h"
#include "engine/text_field.h"

class SCTextField : public TextField {
public:
    static Ref<SCTextField> textFieldWithPlaceHolder(const std::string& placeholder, const std::string& font,
                                                     float fontSize);
    SCTextField(const std::string& placeholder, const std::string& font, float fontSize);

    void setBgImg(const std::string& picture);
    void setBgImg(const Ref<NineSlice>& frame);
    // Where the text is relative to the field's position. 1: left of it, 2: centred, 4: right of it, 8: right
    // of it and below.
    void setTextCompose(unsigned mode) { m_compose = mode; }
    void setOnTextChanged(std::function<void()> changed) { m_changed = std::move(changed); }
    void setString(const std::string& text);
    // The typed text, with what an input method is still composing.
    std::string getString() const { return m_input + m_composing; }
    std::uint32_t typedId() const;  // the player id that the text begins with; 0 if there is none
    int getTextSize() const { return static_cast<int>(m_input.size()); }
    void setIsPwd(bool isSecret) { m_isSecret = isSecret; }
    void setLimitLength(int bytes) { m_limit = bytes; }
    int getLimitLength() const { return m_limit; }

    void openIME();
    void closeIME();

    void onEnter() override;
    void setColor(Color color) override;
    void insertText(const std::string& text) override;
    void deleteBackward() override;
    void compose(const std::string& text) override;
    bool wantsTouches() const override { return isVisibleWithAncestors(); }
    bool touchBegan(Touch&) override { return true; }
    void touchEnded(Touch& touch) override;

private:
    void show();
    void shownTextChanged() override;
    std::string masked(const std::string& text) const;
    bool hasRoom() const;
    std::string showWithRoom(const std::string& text);

    std::string m_input, m_composing;
    std::function<void()> m_changed;
    Ref<NineSlice> m_frame, m_cursor;
    unsigned m_compose = 1;
    int m_limit = 24;
    bool m_isSecret = false;
};

// Part of the fixed interface, though the game doesn't call them: `getTextSize`, `setIsPwd`,
// `getLimitLength`.
