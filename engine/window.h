// The window: a picture to draw into, and what fingers, keys and the system have to say.
#pragma once

#include <functional>
#include <memory>
#include <string>

#include "engine/geometry.h"
#include "engine/texture.h"

namespace engine {

class Window {
public:
    virtual ~Window() = default;
    // The picture as it was last drawn.
    virtual Image picture() = 0;
    virtual int drawCalls() const = 0;
};

// Opens a window of `pixels` size and makes the director draw into it and hear from it. `hidden` needs no
// display. Null, with one log line, when there is none to be had.
std::unique_ptr<Window> openWindow(const std::string& title, Size pixels, bool hidden);
bool hasDisplay();

// What is typed goes to the text field in use (engine/text_field.h); null switches the keyboard off.
struct KeyboardUser {
    virtual ~KeyboardUser() = default;
    virtual void insertText(const std::string& text) = 0;
    virtual void deleteBackward() = 0;
};
void useKeyboard(KeyboardUser* user);
KeyboardUser* keyboardUser();

}  // namespace engine
