// The window: a picture to draw into, and what fingers, keys and the system have to say.
#pragma once

#include <functional>
#include <memory>
#include <string>

#include "engine/canvas.h"

namespace engine {

class Window {
public:
    virtual ~Window() = default;
    // The window's picture as it stands.
    virtual Image picture() = 0;
    virtual Size size() const = 0;  // pixels
    // What the last frame took.
    virtual const Canvas::Counters& counters() const = 0;
    int drawCalls() const { return counters().drawCalls; }
};

// Opens a window of `pixels` size, or as much of it as the screen holds, and makes the director draw into it
// and hear from it. `hidden` needs no display; without one every window is hidden. Null, with one log line,
// when there is none to be had.
std::unique_ptr<Window> openWindow(const std::string& title, Size pixels, bool hidden);
bool hasDisplay();
// Whether the device may switch its screen off while nobody touches it.
void letScreenSleep(bool allowed);

// What is typed goes to the text field in use (engine/text_field.h); null switches the keyboard off.
struct KeyboardUser {
    virtual ~KeyboardUser() = default;
    virtual void insertText(const std::string& text) = 0;
    virtual void deleteBackward() = 0;
    // What an input method is still putting together, in place of what it told before; empty: nothing more.
    virtual void compose(const std::string& text) = 0;
};
// Lists of characters, and a phone's keyboard, leave the `place` free where he writes.
void useKeyboard(KeyboardUser* user, Rect place = {});
KeyboardUser* keyboardUser();

}  // namespace engine
