// Two plain text fields with a cursor: one with a single short line, and one with several lines. A tap on a
// field opens the keyboard, a tap elsewhere closes it.
#pragma once

#include <string>

#include "Classes/core/names.h"
#include "engine/nine_slice.h"
#include "engine/sprite.h"
#include "engine/text_field.h"

class CursorTextField : public TextField {
public:
    static constexpr int kMostCharacters = 10;

    CursorTextField(const std::string& placeholder, const std::string& font, float fontSize);
    void openIME();
    void closeIME();

    void insertText(const std::string& text) override;
    bool touchBegan(Touch&) override { return true; }
    void touchEnded(Touch& touch) override;

private:
    void shownTextChanged() override;
    Ref<Sprite> m_cursor;
};

class MultiLineCursorTextField : public TextField {
public:
    MultiLineCursorTextField(const std::string& placeholder, const std::string& font, float fontSize,
                             Size dimensions);
    void clearTextField() { setText(""); }
    // The limit in bytes; nothing can be typed before it is set.
    void setLimitLength(int bytes) { m_limit = bytes; }
    void setTouchPriority(int priority) { setTouchNumber(priority); }
    Size getTextDimension(const std::string& text) const;
    void openIME();
    void closeIME();

    void insertText(const std::string& text) override;
    bool touchBegan(Touch&) override { return true; }
    void touchEnded(Touch& touch) override;

private:
    void shownTextChanged() override;
    // The position after the last character.
    Point cursorPlace() const;
    bool append(const std::string& text);

    Ref<NineSlice> m_cursor;
    int m_limit = 0;
};

// Part of the fixed interface, though the game uses neither: `CursorTextField`, `MultiLineCursorTextField`.
