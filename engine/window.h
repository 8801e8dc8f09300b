// The window: shows the frames, and delivers input and system events.
#pragma once

#include <functional>
#include <memory>
#include <string>

#include "engine/canvas.h"

namespace engine {

class Window {
public:
    virtual ~Window() = default;
    // The window's contents.
    virtual Image picture() = 0;
    virtual Size size() const = 0;  // pixels
    // Draw calls and quads of the last frame.
    virtual const Canvas::Counters& counters() const = 0;
    int drawCalls() const { return counters().drawCalls; }
};

// Opens a window of `pixels` size, or as large as fits the screen, and connects it with the director's
// drawing and input. A `hidden` window needs no display; without a display every window is hidden. Returns
// null, and logs one line, if no window can be opened.
std::unique_ptr<Window> openWindow(const std::string& title, Size pixels, bool hidden);
bool hasDisplay();
// Whether the device may switch its screen off while nobody touches it.
void letScreenSleep(bool allowed);

// Gets the typed text; implemented by text fields (engine/text_field.h).
struct KeyboardUser {
    virtual ~KeyboardUser() = default;
    virtual void insertText(const std::string& text) = 0;
    virtual void deleteBackward() = 0;
    // Shows what an input method (for Korean or Chinese, say) is composing, and replaces what the last call
    // has shown. The composed text counts as typed only when it arrives through `insertText`.
    virtual void compose(const std::string& text) = 0;
};
// Opens the keyboard for `user`; null closes it. The keyboard and input methods keep off `place`.
void useKeyboard(KeyboardUser* user, Rect place = {});
KeyboardUser* keyboardUser();

}  // namespace engine
